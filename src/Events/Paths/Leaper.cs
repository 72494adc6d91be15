using System.Collections.Concurrent;

namespace Tumbletray.Game;

public enum Leap { Stands, Cheers, Flies, Falls }

/// <summary>What the racers of an event wear: boots, gloves and hats in several colours, by the names of their portraits.</summary>
public sealed record LeapWear(string Boot, string Hand, string[] Hats);

/// <summary>
/// A racer on a <see cref="Crossing"/>: a player's picture with feet, hands and a hat. Its offset is the position of the feet. Among
/// siblings, racers further away must come first.
/// </summary>
public sealed class Leaper : RectNode
{
    /// <summary>The width at which pictures are drawn, in UI units. Images may scale them.</summary>
    const float PictureSize = 180;

    static readonly Colour shade = new(0.1f, 0.03f, 0.2f, 0.75f);

    static readonly ConcurrentDictionary<(string Hat, int Icon, int Frame), Sprite> pictures = [];

    readonly Image shadow, left, right, leftHand, rightHand;
    readonly RectNode body, face;
    readonly Image? whole;
    readonly float size;

    /// <param name="number">Selects the colour of the hat.</param>
    /// <param name="size">The width of the racer's picture in UI units.</param>
    public Leaper(PlayerLook look, LeapWear wear, int number, float size, Leap leap = Leap.Stands, bool isOwn = false)
    {
        this.size = size;
        string hat = wear.Hats[number % wear.Hats.Length];
        var picture = new FrameCom { Size = new(size), Offset = new(0, 0.68f * size) };
        picture.Show(look, isMarked: isOwn);
        Children =
        [
            shadow = new Image(Bits.Glow) { Tint = shade, Size = new(1.3f * size, 0.5f * size), Offset = new(0.05f * size, 0.02f * size) },
            body = new RectNode
            {
                Children =
                [
                    left = Part(wear.Boot, 0.38f), right = Part(wear.Boot, 0.38f),
                    face = new RectNode
                    {
                        Children =
                        [
                            picture,
                            new Image { Sprite = Things.Portrait(hat), Size = new(0.76f * size), Offset = new Vector2(0.02f, 1.2f) * size },
                        ],
                    },
                    leftHand = Part(wear.Hand, 0.25f), rightHand = Part(wear.Hand, 0.25f),
                ],
            },
        ];
        Pose = leap;
        // Many racers are on screen at once. To save drawing time, a single combined image replaces the racer's picture and hat as soon as
        // it has been drawn.
        if (look is { Frame: 0 or 1, Badge: 0 } && int.TryParse(look.Icon, out int icon))
        {
            // The last frame marks the player, unless the player wears another one.
            int frame = look.Frame == 0 && isOwn ? 3 : look.Frame;
            body.Add(whole = new Image(PictureOf(hat, icon, frame))
            {
                Size = new Vector2(1, 1.5f) * size, Offset = new(0, 0.93f * size), Alpha = 0.01f,
            });
        }
        leftHand.MoveToFront();
        rightHand.MoveToFront();

        Image Part(string thing, float part) => new() { Sprite = Things.Portrait(thing), Size = new(part * size) };
    }

    static Sprite PictureOf(string hat, int icon, int frame) => pictures.GetOrAdd((hat, icon, frame), static who => Collage.Of(
        $"{who.Icon} with {who.Hat} {who.Frame}", new(PictureSize, 1.5f * PictureSize),
        [
            .. FrameCom.Parts(who.Icon, who.Frame, new(0, -0.25f * PictureSize), PictureSize),
            new() { Sprite = Things.Portrait(who.Hat), Size = new(0.76f * PictureSize), Offset = new Vector2(0.02f, 0.27f) * PictureSize },
        ]));

    protected override void OnUpdate()
    {
        if (!face.Active || whole?.Sprite is not { IsSharp: true }) return;
        face.Active = false;
        whole.Alpha = 1;
    }

    public Leap Pose
    {
        get;
        set
        {
            field = value;
            bool isUp = value != Leap.Stands, isOff = value is Leap.Flies or Leap.Falls;
            Put(left, isOff ? -0.3f : -0.19f, isOff ? 0.1f : 0.17f, isOff ? -34 : 0);
            Put(right, isOff ? 0.26f : 0.19f, isOff ? 0.02f : 0.15f, isOff ? 22 : 0);
            Put(leftHand, -0.5f, isUp ? 0.98f : 0.56f, isUp ? 24 : 150);
            Put(rightHand, 0.5f, isUp ? 1.04f : 0.56f, isUp ? -24 : -150);
        }
    }

    /// <summary>Returns the images of a racer in the crowd, for use in a <see cref="Collage"/>.</summary>
    internal static IEnumerable<Image> Parts(LeapWear wear, int icon, int frame, int number, Vector2 at, float size)
    {
        bool isUp = number % 7 < 3;
        return
        [
            new(Bits.Glow) { Tint = shade, Size = new(1.5f * size, 0.62f * size), Offset = at },
            Part(wear.Boot, -0.19f, 0.17f, 0.38f), Part(wear.Boot, 0.19f, 0.15f, 0.38f),
            .. FrameCom.Parts(icon, frame, at + new Vector2(0, 0.68f * size), size),
            Part(wear.Hats[number % wear.Hats.Length], 0.02f, 1.2f, 0.76f),
            Part(wear.Hand, -0.5f, isUp ? 0.98f : 0.6f, 0.25f), Part(wear.Hand, 0.5f, isUp ? 1.04f : 0.6f, 0.25f),
        ];

        Image Part(string thing, float x, float y, float part) =>
            new() { Sprite = Things.Portrait(thing), Size = new(part * size), Offset = at + new Vector2(x, y) * size };
    }

    void Put(Image part, float x, float y, float turn) => (part.Offset, part.Angles) = (new Vector2(x, y) * size, new(0, 0, turn));

    /// <param name="up">The height above the ground in UI units.</param>
    /// <param name="lean">The tilt in degrees, counterclockwise.</param>
    /// <param name="stretch">Above 1 the racer stretches, below 1 the racer crouches.</param>
    public void Move(float up, float lean = 0, float stretch = 1)
    {
        (body.Offset, body.Angles, body.Scale) = (new(0, up), new(0, 0, lean), new(1 / MathF.Sqrt(stretch), stretch, 1));
        shadow.Alpha = Math.Clamp(1 - up / (2.4f * size), 0, 1);
    }

    /// <param name="depth">How far the racer has sunk. At 0 the racer stands on the surface, and from 1 on the racer is invisible.</param>
    public void Sink(float depth)
    {
        body.Offset = new(0, -depth * size);
        body.Alpha = Math.Clamp(1.6f - 1.6f * depth, 0, 1);
        shadow.Alpha = 0;
    }
}
