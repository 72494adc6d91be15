/*
 * Draws two pages of the ice crossing: the hop to the next floe, and the harbour where a boat
 * waits. Both derive from CrossingPage and fill its Content with pieces from helpers such as
 * Prize, Numbers and Crowd, adding their own penguins, boat and buttons. Positions, faces and
 * counts come from the constants here and from GlacierSample, EventSample and GlacierCrossing.
 * Parts are listed from back to front, so a shadow comes before what stands on it.
 */
namespace Tumbletray.Game;

/// <summary>The hop to the next floe: who makes it, who goes through the ice, where the boat waits, and how far it still is to the top.</summary>
public sealed class UIGlacierQuestView : CrossingPage
{
    /// <summary>
    /// The harbour page copies this look and replaces only the plan, so a change to boots, caps,
    /// splash or prize here shows on both pages.
    /// </summary>
    internal static readonly CrossingLook Look = new(
        GlacierCrossing.Plan, new("leap_boot_red", "leap_hand_red", ["woolcap_red", "woolcap_blue", "woolcap_green", "woolcap_purple", "woolcap_gold"]),
        "splash_water", 0xE8FCFF, "penguin_cheer_red", "score_wood", "coinpot_ice", Consts.GlacierCoinReward, 0x1A4A80);

    public static void OnShow() => UIManager.Instance.Show<UIGlacierQuestView>();

    /// <summary>
    /// Some offsets belong together: the hole and the fallen rival share (-80, -556), and the
    /// rowboat and its shadow share x = 318. Move one and the other has to follow.
    /// </summary>
    public UIGlacierQuestView() : base("glacier", 0x3F8FE0, "ID1299", Look, EventSample.SecondsLeft, EventSample.Help) => Content =
    [
        .. Prize(),
        .. Numbers(first: GlacierSample.Step),
        new Image(Bits.Glow) { Tint = new(0.04f, 0.2f, 0.4f, 0.8f), Size = new(330, 110), Offset = new(318, 236) },
        new Image { Sprite = Things.LargePortrait("rowboat"), Size = new(270), Offset = new(318, 286) },
        .. Penguins(),
        .. Crowd(1, Leap.Cheers, new(-134, 100), new(0, 116), new(132, 94), new(-200, -10), new(-68, -24), new(66, -20), new(196, -6)),
        Flying(EventSample.Face(10), 4, -36, -236, -14),
        .. Own(new(-190, -460), new(-256, -176), -12),
        .. Crowd(0, Leap.Stands, new(-186, 0), new(186, -16)),
        new Image(GlacierCrossing.Hole) { Offset = new(-80, -556) },
        .. Fallen(EventSample.Face(3), 3, -80, -556, 10),
        .. Keeper(GlacierSample.Left, new(344, -630)),
        new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID769", OnCloseClick) { Anchor = Anchor.Bottom, Offset = new(0, 150), Size = new(520, 172) },
    ];

    /// <summary>On floes of their own along the way, cheering.</summary>
    static IEnumerable<RectNode> Penguins() => GlacierCrossing.Stands.SelectMany(static (stand, i) =>
    {
        // Scales with the height on the page, so that penguins fit the size of the floes around
        // them: a factor of 0.5 gives 95.
        float size = 190 * Crossing.SizeAt(stand.Y);
        // The point where the penguin touches the ice. The shadow is placed right on it and the
        // picture 0.42 of its size higher, so at size 100 it sits 42 above the shadow.
        var feet = new Vector2(stand.X, stand.Y + Crossing.Lift(stand.Y, 0.22f));
        // One colour for each stand, by index; a fifth stand in GlacierCrossing.Stands would need
        // a fifth colour, or this throws.
        string wool = ((string[])["green", "purple", "red", "green"])[i];
        return (RectNode[])
        [
            new Image(Bits.Glow) { Tint = new(0.05f, 0.1f, 0.3f, 0.7f), Size = new(size, 0.4f * size), Offset = feet },
            new Image { Sprite = Things.Portrait($"penguin_cheer_{wool}"), Size = new(size), Offset = feet + new Vector2(0, 0.42f * size) },
        ];
    });

    /// <summary>
    /// Begin sets up a game in which the event is running and hands OnShow on as the step to take
    /// after the level is set.
    /// </summary>
    [PictureScene("glacier")]
    static void Picture(Host host) => EventScenes.Begin(host, KXCOPSNode.ps_glacierQuest, OnShow);
}

/// <summary>Every seventh floe has a boat: take the share that lies in it and sail home, or go on to the top.</summary>
public sealed class UIGlacierMidAwardView : CrossingPage
{
    public static void OnShow() => UIManager.Instance.Show<UIGlacierMidAwardView>();

    /// <summary>
    /// The with expression makes a copy, so the hop page keeps its own plan while this one gets the
    /// harbour.
    /// </summary>
    public UIGlacierMidAwardView() : base("glacier", 0x3F8FE0, "ID1299", UIGlacierQuestView.Look with { Plan = GlacierCrossing.Harbour }, EventSample.SecondsLeft, EventSample.Help) => Content =
    [
        .. Prize(),
        .. Numbers(first: GlacierSample.Harbour, isTaken: false),
        .. Crowd(0, Leap.Cheers, new(-250, 96), new(-110, 130), new(34, 104)),
        .. Boat(),
        .. Standing(new(-160, -400)),
        new Image { Sprite = Things.LargePortrait("penguin_cheer_red"), Size = new(330), Offset = new(-372, -672) },
        new Image(Skins.Bubble)
        {
            Size = new(660, 176), Offset = new(160, -716),
            Children =
            [
                new Image(Skins.Pointer) { Anchor = Anchor.Left, Offset = new(-12, 0), Angles = new(0, 0, -90) },
                new TextI18N("ID20634", Lettering.Reading with { Size = 46 }) { Inset = new(36, 12, 36, 20) },
            ],
        },
        new TextButton(Skins.BlueButton, Lettering.OnBlue, "ID11", OnCloseClick) { Anchor = Anchor.Bottom, Offset = new(-262, 146), Size = new(400, 160) },
        new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", OnCloseClick) { Anchor = Anchor.Bottom, Offset = new(220, 150), Size = new(520, 172) },
    ];

    /// <summary>It rocks a little; the captain waits in it, and what it would take home hangs above.</summary>
    static IEnumerable<RectNode> Boat()
    {
        // The shadow stays outside the swaying node, so it lies still on the water while the boat
        // rocks.
        yield return new Image(Bits.Glow) { Tint = new(0.04f, 0.2f, 0.4f, 0.8f), Size = new(640, 200), Offset = new(300, -372) };
        // Captain and boat share one node and so rock as one. The penguin comes first, which lets
        // the hull cover its lower part.
        yield return new RectNode
        {
            Offset = new(300, -290),
            Children = [new Image { Sprite = Things.LargePortrait("penguin_cheer_purple"), Size = new(210), Offset = new(-70, 96) }, new Image { Sprite = Things.LargePortrait("rowboat"), Size = new(520) }],
        }.Sway(2.5f, 1.6f);
        // The bubble doesn't sway either, so the prizes stay easy to read. Three of them at 128
        // with two gaps of 6 take 396 of its 440; a fourth would need 530 and a wider bubble.
        yield return new Image(Skins.Bubble)
        {
            Size = new(440, 176), Offset = new(290, 6),
            Children =
            [
                new Image(Skins.Pointer) { Anchor = Anchor.Bottom, Offset = new(20, -14) },
                new Stack { Gap = 6, Children = [.. GlacierSample.Share.Select(static prize => new UIAwardLay(prize, 128))] },
            ],
        };
    }

    [PictureScene("glacier-2")]
    static void Picture(Host host) => EventScenes.Begin(host, KXCOPSNode.ps_glacierQuest, OnShow);
}
