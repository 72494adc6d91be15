namespace Tumbletray.Game;

/// <summary>
/// A player's picture in a frame, with a medal for last month's masters. It looks the same wherever a player is shown. Its parts scale with
/// its size.
/// <code>
/// face = new PlayerPicture { Size = new(116) }    // face.Show(PlayerLook.Of(row)) or face.Show(PlayerLook.FromExtension(extension))
/// new PlayerPicture(isOwn: true)                  // the player's own, always up to date
/// </code>
/// </summary>
public sealed partial class FrameCom : RectNode // alias PlayerPicture
{
    /// <summary>The width in units from which finer pictures are used.</summary>
    const float LargeWidth = 230;

    /// <summary>
    /// The frames' pictures by number. Players can choose the default one and those from the season pass and the fishing event. The last
    /// one is <see cref="MarkedFrame"/>.
    /// </summary>
    static readonly string[] frames = ["frame_white", "frame_festive", "frame_angler", "frame_blue"];

    /// <summary>The round frame from the fishing event. It has the highest number that a player can choose.</summary>
    const int AnglersFrame = 2;

    /// <summary>The frame that replaces the default one where the player's own picture is marked among others.</summary>
    const int MarkedFrame = 3;

    /// <summary>The medals of last month's masters, from the first place to the third. A player's medal is called a badge.</summary>
    public static readonly IReadOnlyList<string> Badges = ["master_gold", "master_silver", "master_bronze"];

    /// <summary>The background colour behind each avatar.</summary>
    static readonly Colour[] colours =
        [0x7CEAEC, 0xFFD27C, 0x90EBA4, 0xC6B2FF, 0xFFB2D6, 0xFFE476, 0xFFC290, 0x98DCFF, 0xCEF27A, 0xFFDA7C, 0x8CEAD4, 0xFFB2DE];

    static readonly Sprite
        squareBackground = new Skin
        {
            Top = Colour.White, Bottom = 0xECECF4, Rim = 0xECECF4, Radius = 22, RimWidth = 0, LipHeight = 0, Shadow = 0, Shine = 0,
        }.ToSprite("face ground"),
        // A disc with a radius of 96 units, brighter towards the top.
        roundBackground = Sprite.Painted("round face ground", new(200), p =>
            Colour.Mix(0xECECF4, Colour.White, p.Y / 200 + 0.5f).Fade(Math.Clamp(96 - p.Length(), 0, 1)));

    readonly Image background, icon, frame, badge;

    public FrameCom(bool isOwn = false)
    {
        Size = new(120);
        Children =
        [
            background = new Image(squareBackground) { Anchor = Anchor.Stretch(0.1f, 0.1f, 0.9f, 0.9f) },
            icon = new Image { Anchor = Anchor.Stretch(0.08f, 0.05f, 0.92f, 0.89f) },
            frame = new Image { Sprite = Things.SpriteOf(frames[0]), Anchor = Anchor.Fill },
            badge = new Image { Anchor = Anchor.Stretch(0.56f, -0.1f, 1.08f, 0.42f), Active = false },
        ];
        if (isOwn) this.KeepUpdated(() => Show(PlayerLook.Own), EventEnum.UpdateUserIcon, EventEnum.UpdateUserFrame, EventEnum.UpdateUserBadge);
    }

    /// <summary>The parts of a player's picture, for a <see cref="Collage"/> of many.</summary>
    internal static IEnumerable<Image> Parts(int icon, int frame, Vector2 position, float size) =>
    [
        new(squareBackground) { Size = new(0.8f * size), Offset = position, Tint = colours[icon - 1] },
        new() { Sprite = Things.SpriteOf($"avatar{icon}"), Size = new(0.84f * size), Offset = position - new Vector2(0, 0.03f * size) },
        new() { Sprite = Things.SpriteOf(frames[frame]), Size = new(size), Offset = position },
    ];

    /// <param name="isMarked">Whether this is the player's own picture among others, which has a different default frame.</param>
    public void Show(PlayerLook look, bool isMarked = false)
    {
        SetIcon(Utility.CheckHeadIconValidity(look.Icon) ? look.Icon : "1");
        SetFrameShow(look.Frame is >= 0 and <= AnglersFrame ? look.Frame : 0, isMarked);
        SetBadgeStatus(look.Badge);
    }

    /// <summary>Sets the avatar, from "1" to "12". Anything else is ignored.</summary>
    public void SetIcon(string iconName)
    {
        if (!Utility.CheckHeadIconValidity(iconName)) return;
        background.Tint = colours[int.Parse(iconName) - 1];
        if (Width >= LargeWidth) icon.Sprite = Things.LargeSpriteOf($"avatar{iconName}");
        else AssetLoader.Instance.LoadHeadIcon(icon, iconName);
    }

    /// <summary>Sets the frame by its number, from 0 to <see cref="AnglersFrame"/>. Anything else is ignored.</summary>
    /// <param name="isMarked">Whether the default frame is replaced by the one that marks the player's own picture.</param>
    public void SetFrameShow(int number, bool isMarked = false)
    {
        if (number is < 0 or > AnglersFrame) return;
        background.Sprite = number == AnglersFrame ? roundBackground : squareBackground;
        string name = frames[number == 0 && isMarked ? MarkedFrame : number];
        frame.Sprite = Width >= LargeWidth ? Things.LargeSpriteOf(name) : Things.SpriteOf(name);
    }

    /// <summary>Shows the medal for a place among last month's masters, from 1 to 3. Any other number hides it.</summary>
    public void SetBadgeStatus(int number)
    {
        badge.Active = number is >= 1 and <= 3;
        if (badge.Active) badge.Sprite = Things.SpriteOf(Badges[number - 1]);
    }

    /// <summary>All pictures that the rows of leaderboards show: of players, of places, and the flag beside the score.</summary>
    internal static IEnumerable<Sprite> AllPictures()
    {
        var faces = Enumerable.Range(1, Utility.HeadIconCount).Select(static i => $"avatar{i}");
        return ((string[])[.. faces, .. frames, .. PlayerRow.Cups, .. Badges, "flag_green"]).Select(Things.SpriteOf);
    }
}
