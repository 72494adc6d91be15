using System.Collections.Concurrent;

namespace Tumbletray.Game;

public enum LeaperPose { Standing, Cheering, Flying, Falling }

/// <summary>What the racers of an event wear: boots, gloves and hats in several colours, by the names of their pictures.</summary>
public sealed record LeaperOutfit(string Boot, string Glove, string[] Hats);

/// <summary>
/// A racer on a <see cref="Crossing"/>: a player's picture with feet, hands and a hat. Its offset is the position of the feet. Among
/// siblings, racers further away must come first.
/// </summary>
public sealed class Leaper : RectNode
{
    /// <summary>The width at which combined pictures are drawn, in UI units. Images may scale them.</summary>
    const float PictureSize = 180;

    static readonly Colour shadowColour = new(0.1f, 0.03f, 0.2f, 0.75f);

    static readonly ConcurrentDictionary<(string Hat, int Icon, int Frame), Sprite> combinedPictures = [];

    readonly Image shadow, leftFoot, rightFoot, leftHand, rightHand;
    readonly RectNode body, pictureAndHat;
    readonly Image? combined;
    readonly float size;

    /// <param name="number">Selects the colour of the hat.</param>
    /// <param name="size">The width of the racer's picture in UI units.</param>
    public Leaper(PlayerLook look, LeaperOutfit outfit, int number, float size, LeaperPose pose = LeaperPose.Standing, bool isOwn = false)
    {
        this.size = size;
        string hat = outfit.Hats[number % outfit.Hats.Length];
        var picture = new PlayerPicture { Size = new(size), Offset = new(0, 0.68f * size) };
        picture.Show(look, isMarked: isOwn);
        Children =
        [
            shadow = new Image(EffectSprites.Glow) { Tint = shadowColour, Size = new(1.3f * size, 0.5f * size), Offset = new(0.05f * size, 0.02f * size) },
            body = new RectNode
            {
                Children =
                [
                    leftFoot = CreatePart(outfit.Boot, scale: 0.38f), rightFoot = CreatePart(outfit.Boot, 0.38f),
                    pictureAndHat = new RectNode
                    {
                        Children =
                        [
                            picture,
                            new Image { Sprite = Things.SpriteOf(hat), Size = new(0.76f * size), Offset = new Vector2(0.02f, 1.2f) * size },
                        ],
                    },
                    leftHand = CreatePart(outfit.Glove, 0.25f), rightHand = CreatePart(outfit.Glove, 0.25f),
                ],
            },
        ];
        Pose = pose;
        // Many racers are on screen at once. To save drawing time, a single combined image replaces the racer's picture and hat as soon as
        // it has been drawn. Until then it is almost invisible, because invisible images aren't drawn. The few players with a round frame or
        // a badge have no combined image.
        if (look is { Frame: 0 or 1, Badge: 0 } && int.TryParse(look.Icon, out int icon))
        {
            // On the player's own picture, a blue frame replaces the default one, which has the number 0.
            const int ownFrame = 3;
            int frame = look.Frame == 0 && isOwn ? ownFrame : look.Frame;
            body.Add(combined = new Image(CombinedPicture(hat, icon, frame))
            {
                Size = new Vector2(1, 1.5f) * size, Offset = new(0, 0.93f * size), Alpha = 0.01f,
            });
        }
        leftHand.MoveToFront();
        rightHand.MoveToFront();

        Image CreatePart(string partName, float scale) => new() { Sprite = Things.SpriteOf(partName), Size = new(scale * size) };
    }

    static Sprite CombinedPicture(string hat, int icon, int frame) => combinedPictures.GetOrAdd((hat, icon, frame), static key => Collage.Combine(
        $"{key.Icon} with {key.Hat} {key.Frame}", new(PictureSize, 1.5f * PictureSize),
        [
            .. PlayerPicture.Parts(key.Icon, key.Frame, new(0, -0.25f * PictureSize), PictureSize),
            new() { Sprite = Things.SpriteOf(key.Hat), Size = new(0.76f * PictureSize), Offset = new Vector2(0.02f, 0.27f) * PictureSize },
        ]));

    protected override void OnUpdate()
    {
        if (!pictureAndHat.Active || combined?.Sprite is not { HasFinalPicture: true }) return;
        pictureAndHat.Active = false;
        combined.Alpha = 1;
    }

    public LeaperPose Pose
    {
        get;
        set
        {
            field = value;
            bool raisesHands = value != LeaperPose.Standing, isInAir = value is LeaperPose.Flying or LeaperPose.Falling;
            PlacePart(leftFoot, x: isInAir ? -0.3f : -0.19f, y: isInAir ? 0.1f : 0.17f, angle: isInAir ? -34 : 0);
            PlacePart(rightFoot, isInAir ? 0.26f : 0.19f, isInAir ? 0.02f : 0.15f, isInAir ? 22 : 0);
            PlacePart(leftHand, -0.5f, raisesHands ? 0.98f : 0.56f, raisesHands ? 24 : 150);
            PlacePart(rightHand, 0.5f, raisesHands ? 1.04f : 0.56f, raisesHands ? -24 : -150);
        }
    }

    /// <summary>Returns the images of a racer in the crowd, for use in a <see cref="Collage"/>.</summary>
    /// <param name="number">Selects the colour of the hat and whether the racer raises both hands.</param>
    internal static IEnumerable<Image> CrowdImages(LeaperOutfit outfit, int icon, int frame, int number, Vector2 position, float size)
    {
        bool raisesHands = number % 7 < 3;
        return
        [
            new(EffectSprites.Glow) { Tint = shadowColour, Size = new(1.5f * size, 0.62f * size), Offset = position },
            CreatePart(outfit.Boot, x: -0.19f, y: 0.17f, scale: 0.38f), CreatePart(outfit.Boot, 0.19f, 0.15f, 0.38f),
            .. PlayerPicture.Parts(icon, frame, position + new Vector2(0, 0.68f * size), size),
            CreatePart(outfit.Hats[number % outfit.Hats.Length], 0.02f, 1.2f, 0.76f),
            CreatePart(outfit.Glove, -0.5f, raisesHands ? 0.98f : 0.6f, 0.25f), CreatePart(outfit.Glove, 0.5f, raisesHands ? 1.04f : 0.6f, 0.25f),
        ];

        Image CreatePart(string partName, float x, float y, float scale) =>
            new() { Sprite = Things.SpriteOf(partName), Size = new(scale * size), Offset = position + new Vector2(x, y) * size };
    }

    void PlacePart(Image part, float x, float y, float angle)
    {
        part.Offset = new Vector2(x, y) * size;
        part.Angles = new(0, 0, angle);
    }

    /// <summary>Lifts, tilts and stretches the racer. The shadow stays on the ground.</summary>
    /// <param name="height">The height above the ground in UI units.</param>
    /// <param name="tilt">The tilt in degrees, counterclockwise.</param>
    /// <param name="stretch">Above 1 the racer stretches, below 1 the racer crouches.</param>
    public void TransformBody(float height, float tilt = 0, float stretch = 1)
    {
        body.Offset = new(0, height);
        body.Angles = new(0, 0, tilt);
        body.Scale = new(1 / MathF.Sqrt(stretch), stretch, 1);
        shadow.Alpha = Math.Clamp(1 - height / (2.4f * size), 0, 1);
    }

    /// <param name="depth">How far the racer has sunk. At 0 the racer stands on the surface, and from 1 on the racer is invisible.</param>
    public void Sink(float depth)
    {
        body.Offset = new(0, -depth * size);
        body.Alpha = Math.Clamp(1.6f - 1.6f * depth, 0, 1);
        shadow.Alpha = 0;
    }
}
