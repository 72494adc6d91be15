/*
 * Shows the bean stalk in one of two states, chosen by hasFallen: the climb, or the foot of the
 * stalk after a fall. OnShow sets the flag through the callback it gives to Show, and Refresh then
 * picks the landscape and the matching nodes. Up and Down place everything by BeanStalk's scene
 * coordinates, which SpotOf turns into page offsets.
 */
namespace Tumbletray.Game;

/// <summary>The seed's way up its bean stalk, seen from the leaf on which it stands.</summary>
public sealed class UISeedView : UIPage
{
    static readonly TextStyle numbers = Lettering.Over(0x2A6A24);

    bool hasFallen;

    public UISeedView() : base("seedpath", 0x57B531, "", EventSample.SecondsLeft, EventSample.Help) =>
        Title.Children = [EventSample.Title("Bean Stalk", Accent)];

    /// <summary>
    /// Sets the flag on each call, false included, so a view that is shown again can't keep an
    /// earlier fall. The callback has to run before Refresh reads the flag.
    /// </summary>
    public static void OnShow(bool hasFallen) => UIManager.Instance.Show<UISeedView>(view => view.hasFallen = hasFallen);

    protected override void Refresh()
    {
        // Landscape and nodes must follow the same flag, or the seed would stand in the wrong
        // scenery.
        Scenery.Landscape = hasFallen ? BeanStalk.Bottom : BeanStalk.Landscape;
        Content =
        [
            new RectNode { Offset = BeanStalk.SpotOf(new(0, 3.4f, 1)), Components = [new Particles(Drifts.Twinkle with { Around = new(420, 240), Rate = 5, Burst = 8 })] },
            .. hasFallen ? Down() : Up(),
            new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID769", OnCloseClick) { Anchor = Anchor.Bottom, Size = new(560, 180), Offset = new(0, 190) },
        ];
    }

    /// <summary>
    /// The lean turns the whole node, so the dark glow under the seed tilts with it.
    /// </summary>
    static RectNode Seed(Vector3 place, float lean = 0) => new()
    {
        Offset = BeanStalk.SpotOf(place), Angles = new(0, 0, lean),
        Children =
        [
            new Image(Bits.Glow) { Size = new(320, 130), Tint = new(0.1f, 0.25f, 0.06f, 0.7f) },
            new Image(BeanStalk.Hero(540)) { Pivot = new(0.5f, 0.07f) }.Stretch(pause: 2.6f),
        ],
    };

    /// <summary>
    /// With Step 7, the leaves 0 to 3 ahead get the numbers 7 to 10. The prize lies on leaf 1,
    /// which is step 8, and 14 has a fixed place.
    /// </summary>
    static IEnumerable<RectNode> Up() =>
    [
        Seed(BeanStalk.LeafAt(0) + new Vector3(0, 0.08f, 0.1f)),
        .. Enumerable.Range(0, 4).Select(ahead => Number(SeedSample.Step + ahead, BeanStalk.SpotOf(TipOf(ahead)), Trail.SizeOf(ahead))),
        Number(SeedSample.Top, BeanStalk.SpotOf(new(0, 2.62f, 2.1f)), 0.7f),
        new Label(SeedSample.Prize, Lettering.OnScene with { Size = 58 }) { Offset = BeanStalk.SpotOf(BeanStalk.LeafAt(1) + new Vector3(0.1f, -0.12f, 0.8f)) },
    ];

    static IEnumerable<RectNode> Down() =>
    [
        Seed(BeanStalk.Fallen, -12),
        Number(1, BeanStalk.SpotOf(TipOf(1)), Trail.SizeOf(1)), Number(3, BeanStalk.SpotOf(TipOf(3)), Trail.SizeOf(3)),
        new Image(Skins.Bubble) { Anchor = Anchor.Bottom, Size = new(820, 150), Offset = new(0, 390), Children = [new TextI18N("ID1017", Lettering.Reading with { Size = 42 }) { Inset = new(36, 12, 36, 16) }] },
    ];

    /// <summary>
    /// Moves from the leaf's middle outwards, to the side its X points to, and scales the shift
    /// with the leaf. At size 0.5 and a negative X the shift is (-0.39, 0, 0.21); an X of 0 gives
    /// none sideways.
    /// </summary>
    static Vector3 TipOf(int ahead) => BeanStalk.LeafAt(ahead) + new Vector3(MathF.Sign(BeanStalk.LeafAt(ahead).X) * 0.78f, 0, 0.42f) * Trail.SizeOf(ahead);

    /// <summary>
    /// Disc and digits shrink together: size 0.7 gives a disc of 72.8 and digits of 43.4.
    /// </summary>
    static Image Number(int step, Vector2 place, float size) =>
        new(Bits.Disc) { Tint = 0x2C7A38, Offset = place, Size = new(104 * size), Children = [new Label($"{step}", numbers with { Size = 62 * size, OutlineWidth = 0 }) { Offset = new(0, 2) }] };

    [PictureScene("seed-path")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        OnShow(hasFallen: false);
    }

    /// <summary>
    /// Differs from the climb scene only in the flag, so each branch of Refresh has its picture.
    /// </summary>
    [PictureScene("seed-falls")]
    static void Falling(Host host)
    {
        GameStart.Skip(host);
        OnShow(hasFallen: true);
    }
}
