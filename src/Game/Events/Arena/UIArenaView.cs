/*
 * Draws the duel as a fixed scene with the values of ArenaSample, not those of a running match.
 * The constructor lays out the page and leaves its repeated or computed parts to three helpers:
 * Corner makes a player's banner, Boxer a moving glove, and Balance the bar that compares the
 * points.
 */
namespace Tumbletray.Game;

/// <summary>The duel: two gloves in the ring, both players' points in their corners, and a gong that will end it.</summary>
public sealed class UIArenaView : UIPage
{
    /// <summary>
    /// Red stands for the player and blue for the opponent, in the banners as well as in the
    /// balance.
    /// </summary>
    static readonly Colour red = 0xF5333F, blue = 0x2F7BF0;

    /// <summary>
    /// The three stars form a shallow arc: they lie at x 110, 202 and 294 and at heights 134, 168
    /// and 134, and shrink from 74 to 58. The cast before the division for Balance is needed, since
    /// dividing the whole numbers 34 and 61 would give 0.
    /// </summary>
    public UIArenaView() : base("arena", 0xC7392F, "ID30310", EventSample.SecondsLeft, EventSample.Help)
    {
        Content =
        [
            Corner(ArenaSample.Own, red, -1),
            Corner(ArenaSample.Rival, blue, 1),
            new Image { Sprite = Things.LargePortrait("gong"), Size = new(400), Offset = new(0, 546) },
            new Label(ArenaSample.TimeLeft, Lettering.OnOrange with { Size = 74 }) { Size = new(240, 90), Offset = new(0, 526), Wrap = false },
            Boxer("boxer_blue_reels", -38, 0.4f, 0.02f),
            Boxer("boxer_red_hits", 40, -0.3f, -0.05f),
            new Image(Bits.Spark) { Size = new(420), Offset = new(64, -96), Tint = 0xFFE23A, Angles = new(0, 0, 20) },
            new Image(Bits.Spark) { Size = new(300), Offset = new(64, -96), Angles = new(0, 0, 62) },
            .. Enumerable.Range(0, 3).Select(static i => new Image { Sprite = Things.Portrait("star"), Size = new(74 - i * 8), Offset = new(110 + i * 92, 168 - MathF.Abs(i - 1) * 34), Angles = new(0, 0, 20 - i * 24) }),
            Balance((float)ArenaSample.Own.Points / (ArenaSample.Own.Points + ArenaSample.Rival.Points)),
            new Stack
            {
                Anchor = Anchor.Bottom, Offset = new(0, 306), Gap = 14,
                Children = [new Image { Sprite = Things.Portrait("coins"), Size = new(104) }, new TextI18N("ID1130", Lettering.OnScene with { Size = 42 }, ArenaSample.Coins) { Wrap = false }],
            },
            new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID769", OnCloseClick) { Anchor = Anchor.Bottom, Offset = new(0, 160), Size = new(560, 180) },
        ];
    }

    static RectNode Boxer(string name, float side, float x, float depth)
    {
        // Measured at depth 0 for both gloves, so they are equally large although they stand at
        // slightly different depths. The glow and the bobbing, between 0.40 and 0.42 of this size,
        // scale with it.
        float size = BoxingRing.UnitsAt(0) * 4.9f;
        return new RectNode(name)
        {
            Offset = BoxingRing.SpotOf(x, depth),
            Children =
            [
                new Image(Bits.Glow) { Size = new(size * 0.8f, size * 0.3f), Tint = new(0.2f, 0.05f, 0.1f, 0.8f) },
                new Image(Things.Portrait(name, size, Things.From(side, 20))) { Size = new(size) }
                    .Repeat(boxer => new Sequence().Append(boxer.OffsetToY(size * 0.42f, 0.35f, Ease.OutSine).From(size * 0.4f).Loop(2, back: true))),
            ],
        };
    }

    /// <summary>A banner with who fights there.</summary>
    static Image Corner((string Name, string Face, int Points) who, Colour colour, int side)
    {
        var face = new FrameCom { Size = new(176), Offset = new(0, 96) };
        face.Show(new(who.Face, 0, 0, 0));
        // The side is -1 for the left banner and 1 for the right, which puts them 388 from the
        // middle.
        return new Image(Accent.Of(colour).Ribbon)
        {
            Size = new(256, 430), Offset = new(side * 388, 520),
            Children =
            [
                face,
                new Label(who.Name, Accent.Of(colour).Letters with { Size = 42 }) { Plain = true, Offset = new(0, -24), Size = new(230, 54), Wrap = false },
                new Label($"{who.Points}", Lettering.Golden with { Size = 132 }) { Offset = new(0, -118), Size = new(230, 140), Wrap = false },
            ],
        };
    }

    /// <summary>On the ring's edge: whose points push the glove away.</summary>
    static RectNode Balance(float part)
    {
        const float width = 860, least = 0.3f;
        // Maps a share from 0 to 1 to between 30 and 70 percent of the width, so that neither
        // colour disappears. With 34 to 27 points the share is about 0.557 and the red part about
        // 450 of 860 wide. Its centre moves to -205, which keeps its left end on the bar's, and
        // the glove sits at its right end, at 20.
        float own = width * (least + part * (1 - 2 * least));
        return new RectNode("balance")
        {
            Offset = new(0, -650),
            Children =
            [
                new Image(Accent.Of(blue).Button) { Size = new(width, 84) },
                new Image(Accent.Of(red).Button) { Size = new(own, 84), Offset = new((own - width) / 2, 0) },
                new Image { Sprite = Things.Portrait("glove"), Size = new(136), Offset = new(own - width / 2, 8), Angles = new(0, 0, -60) },
            ],
        };
    }

    [PictureScene("arena")]
    static void Picture(Host host) => EventScenes.Begin(host, KXCOPSNode.ps_oneOnOne, static () => UIManager.Instance.Show<UIArenaView>());
}
