namespace Tumbletray.Game;

/// <summary>
/// A dive among the boxes of a reef: one of four is opened on each level, and what was won hangs on the line until the diver swims home
/// with it.
/// </summary>
public sealed class UIAbyssalTreasureView : UIPage
{
    /// <summary>The boxes by what is on their lids, and where they stand in the reef; those behind come first.</summary>
    static readonly (string Charm, float X, float Z)[] places = [("star", -1.26f, -0.5f), ("coral", 1.3f, -0.42f), ("shell", -0.98f, 1.95f), ("anemone", 1.06f, 2.05f)];

    public static void OnShow(Action? nextCall = null) => UIManager.Instance.Show<UIAbyssalTreasureView>(static _ => { }, nextCall);

    public UIAbyssalTreasureView() : base("abyssal", 0x1A9CC0, "ID1092", EventSample.SecondsLeft, EventSample.Help) => Content =
    [
        new Image(Seabed.Shadow) { Size = new(420, 130), Offset = new(26, 70) },
        new Image { Sprite = Things.LargePortrait("abyss_octopus_jar"), Size = new(540), Offset = new(10, 296) },
        .. places.Select(static box => new Box($"abyss_gold_{box.Charm}", box.X, box.Z)),
        new Label("Three hold treasure, one holds trouble.", Lettering.Over(0x06264A) with { Size = 46 })
        {
            Plain = true, Anchor = Anchor.Bottom, Offset = new(40, 496), Size = new(900, 70), Wrap = false,
        },
        new DiveLine(AbyssSample.Level, AbyssSample.Levels, AbyssSample.Won) { Offset = new(-466, 60) },
        new Image(Seabed.Plate)
        {
            Anchor = Anchor.Bottom, Offset = new(140, 340), Size = new(720, 176),
            Children = [new Stack { Gap = 6, Offset = new(40, 4), Children = [.. AbyssSample.Bag.Select(static won => new Prize(won, 112))] }],
        },
        new ButtonAnimation(Skins.GreenButton, OnCloseClick)
        {
            Anchor = Anchor.Bottom, Offset = new(160, 146), Size = new(680, 190),
            Children = [new Label("Swim home", Lettering.OnGreen with { Size = 78 }) { Plain = true, Inset = new(36, 10, 36, 30) }],
        },
        new Image(Bits.Glow) { Anchor = Anchor.Bottom, Offset = new(-330, 250), Size = new(520), Tint = new(1, 0.85f, 0.5f, 0.5f) },
        new Image { Sprite = Things.LargePortrait("abyss_bag"), Anchor = Anchor.Bottom, Offset = new(-330, 250), Size = new(370) },
    ];

    /// <summary>A box on its shadow; those further away are smaller.</summary>
    sealed class Box : ButtonAnimation
    {
        public Box(string thing, float x, float z)
        {
            var (spot, unit) = Seabed.SpotOf(x, z);
            float size = 1.72f * unit;
            (Offset, Size) = (spot + new Vector2(0, size * 0.36f), new(size));
            Children =
            [
                new Image(Bits.Glow) { Size = new(size * 1.7f), Tint = new(0.6f, 0.95f, 1, 0.4f) },
                new Image(Seabed.Shadow) { Size = new(size * 1.16f, size * 0.44f), Offset = new(size * 0.06f, -size * 0.3f) },
                new Image { Sprite = Things.LargePortrait(thing), Anchor = Anchor.Fill },
            ];
        }
    }

    /// <summary>Something that was won, also a find.</summary>
    internal sealed class Prize : RectNode
    {
        public Prize(PropsClass won, float size)
        {
            Size = new(size * 1.08f, size);
            var icon = Add(new Image { Size = new(size), KeepsShape = true });
            if (won.PropID > 1999) ResLoadMgr.Instance.LoadRunIconLoadAbyssalIcon(icon, AbyssalTreasureController.Instance.GetConfigItemDB(won.PropID)?.Icon ?? "");
            else ResLoadMgr.Instance.LoadPro(icon, won.PropID);
            if (won.PropNum == 1) return;
            Add(new Label(UIAwardLay.AmountOf(won), Lettering.OnBlue with { Size = MathF.Max(size * 0.36f, 34) }) { Offset = new(size * 0.2f, -size * 0.34f), Wrap = false });
        }
    }

    /// <summary>The line that the diver follows: above hangs what each level brought, below wait the levels to come.</summary>
    sealed class DiveLine : RectNode
    {
        const float Above = 130, Below = 108;

        public DiveLine(int level, int levels, PropsClass[] won)
        {
            Add(new Image(Seabed.Rope) { Offset = new(0, 140) });
            for (int i = 0; i < won.Length; i++)
                Add(new RectNode { Offset = new(0, Above * (won.Length - i) + 10), Children = [Float(76, 0x4FD8E0), new Prize(won[i], 98) { Offset = new(58, 0) }] });
            for (int next = level + 1; next < levels; next++)
                Add(next % 5 == 0 ? Float(96, 0xB070FF) : Float(76, 0x3A78B0), next, 38).Offset = new(0, (level - next) * Below - 24);
            Add(new Image { Sprite = Things.Portrait("chest_open_gold"), Size = new(136) }, levels, 40, -60).Offset = new(0, (level - levels) * Below - 24);
            Add(new Image(Bits.Glow) { Size = new(300), Tint = new(1, 0.85f, 0.4f, 0.8f) });
            Add(Float(136, 0xFFC62E), level, 72);
        }

        Image Add(Image mark, int level, float letters, float y = -4)
        {
            mark.Add(new Label($"{level}", Lettering.OnBlue with { Size = letters }) { Offset = new(0, y) });
            return Add(mark);
        }

        static Image Float(float size, Colour colour) => new() { Sprite = Things.Portrait("abyss_float"), Size = new(size), Tint = colour };
    }

    [PictureScene("abyss")]
    static void Picture(Host host) => EventScenes.Begin(host, KXCOPSNode.ps_4chests, static () => OnShow());
}
