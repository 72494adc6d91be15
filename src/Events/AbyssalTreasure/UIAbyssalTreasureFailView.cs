/*
 * Builds the panel on which the octopus offers to let go for coins. The constructor creates the
 * whole picture once: ink, octopus, speech bubble, three open boxes, the bag with its prizes, and
 * the buttons. Price and bag contents are read from AbyssSample at that moment, so later changes
 * don't reach an open panel. OnShow opens the panel through UIManager, and the scene at the end
 * calls OnShow in turn.
 */
namespace Tumbletray.Game;

/// <summary>The octopus has the box and the bag. For some coins it lets go, and then the other three boxes are safe.</summary>
public sealed class UIAbyssalTreasureFailView : UIEffectPanel
{
    /// <summary>
    /// Offsets and sizes of the ink clouds: eight big ones from 330 to 480, then six small ones
    /// from 60 to 110. The position in the array also sets the angle and the pace of a cloud, so a
    /// reordering changes both.
    /// </summary>
    static readonly (float X, float Y, float Size)[] puffs =
    [
        (-400, 560, 420), (-130, 730, 460), (240, 700, 480), (460, 460, 430), (-500, 180, 440), (500, 60, 400), (-420, -160, 360), (390, -200, 330),
        (-250, 420, 90), (330, 262, 70), (-330, 30, 80), (-60, 560, 60), (460, 250, 110), (-500, 400, 100),
    ];

    /// <summary>
    /// The empty action leaves the panel as the constructor built it.
    /// </summary>
    public static void OnShow(Action? nextCall = null) => UIManager.Instance.Show<UIAbyssalTreasureFailView>(static _ => { }, nextCall);

    /// <summary>
    /// Cloud i is turned by i * 47 degrees and swells from 0.97 to 1.06 and back in steps of 1.6,
    /// 1.9 or 2.2 seconds, depending on i % 3, so that neighbours don't pulse together: cloud 4 has
    /// 188 degrees and 1.9 seconds. The boxes stand at x = -320, 0 and 320, the middle one 24 lower
    /// at -448. The bubble and the price button both read AbyssSample.Price, which keeps the two
    /// amounts equal.
    /// </summary>
    public UIAbyssalTreasureFailView() => Children =
    [
        Moods.Of("abyssal"), new Block(Dusk.Fade(0.5f)) { Touchable = true },
        new RectNode
        {
            Anchor = Anchor.Fill, IsBackground = true,
            Children =
            [
                .. puffs.Select(static (puff, i) => new Image
                {
                    Sprite = Things.LargePortrait("abyss_ink"), Size = new(puff.Size), Offset = new(puff.X, puff.Y), Angles = new(0, 0, i * 47), Tint = new(0.66f, 0.62f, 0.9f, 0.94f),
                }.Repeat(ink => new Sequence().Append(ink.ScaleTo(1.06f, 1.6f + i % 3 * 0.3f, Ease.InOutSine).From(0.97f).Loop(2, back: true)))),
            ],
        },
        new Image(Bits.Glow) { Size = new(1300), Offset = new(0, 300), Tint = new(0.55f, 0.75f, 1, 0.75f) },
        new Image { Sprite = Things.Portrait("abyss_octopus_thief", 900, Portraits.ThreeQuarter), Size = new(1040), Offset = new(0, 186) }.Wander(0, 10, 1.4f),
        new Image(Bits.Glow) { Size = new(300), Offset = new(-420, 420), Tint = new(1, 0.85f, 0.4f, 0.9f) },
        new Image { Sprite = Things.Portrait("coin"), Size = new(130), Offset = new(-420, 426) }.Wander(0, 16, 0.7f),
        new Image(Skins.Bubble)
        {
            Offset = new(0, 818), Size = new(820, 214),
            Children =
            [
                new Image(Skins.Pointer) { Anchor = Anchor.Bottom, Offset = new(40, -16) },
                new Label("Gotcha!", Lettering.OnOrange with { Size = 92, Fill = 0xFFB03A, FillBelow = 0xFF6A2A }) { Plain = true, Offset = new(0, 42) },
                new Label($"For {AbyssSample.Price} coins I never saw you.", Lettering.Reading with { Size = 50 }) { Plain = true, Offset = new(0, -44) },
            ],
        },
        .. ((string[])["coral", "shell", "anemone"]).Select(static (charm, i) => new RectNode
        {
            Offset = new(i * 320 - 320, -424 - i % 2 * 24),
            Children =
            [
                new Image(Bits.Glow) { Size = new(620), Tint = new(1, 0.86f, 0.45f) },
                new Image(Seabed.Shadow) { Size = new(300, 110), Offset = new(14, -76) },
                new Image { Sprite = Things.LargePortrait($"abyss_gold_{charm}"), Size = new(300) },
                // Light leaks out below the lid.
                new Image(Bits.Glow) { Size = new(330, 84), Offset = new(-4, 14), Tint = new(1, 0.9f, 0.5f) },
                new RectNode { Size = new(270), Components = [new Particles(Bursts.Glitter)] },
            ],
        }),
        new Label("All the others hold treasure!", Lettering.Over(0x06264A) with { Size = 52, Fill = 0xFFF3B0 }) { Plain = true, Offset = new(0, -618), Size = new(960, 80), Wrap = false },
        new Image(Seabed.Plate)
        {
            Anchor = Anchor.Bottom, Offset = new(40, 344), Size = new(880, 150),
            Children = [new Stack { Gap = 26, Offset = new(44, 0), Children = [.. AbyssSample.Bag.Select(static won => new UIAbyssalTreasureView.Prize(won, 112))] }],
        },
        new Image { Sprite = Things.Portrait("abyss_bag"), Anchor = Anchor.Bottom, Offset = new(-400, 354), Size = new(190) },
        new TextButton(Skins.BlueButton, Lettering.OnBlue, "ID30220", OnCloseClick) { Anchor = Anchor.Bottom, Offset = new(-320, 150), Size = new(330, 160) },
        new PriceButton("ID54", static () => { }) { Anchor = Anchor.Bottom, Offset = new(184, 150), Size = new(620, 190), Price = AbyssSample.Price },
        new TopBar { Anchor = Anchor.Top, Offset = TopBar.Place },
    ];

    /// <summary>
    /// Begins through EventScenes with the ps_4chests node, while the scenes of the main page begin
    /// through AbyssScenes.
    /// </summary>
    [PictureScene("abyss-octopus")]
    static void Picture(Host host) => EventScenes.Begin(host, KXCOPSNode.ps_4chests, static () => OnShow());
}
