namespace Tumbletray.Game;

/// <summary>Something on the shop's shelves.</summary>
public abstract class ShopCell : RectNode
{
    private protected const float Wide = 1000;

    private protected ShopCell() => Size = new(Wide, 0);

    /// <param name="packs">What it sells. A shelf of coins has several.</param>
    public abstract void Init(IReadOnlyList<ShopConfigDB> packs);

    /// <summary>Stands where it belongs, whatever it was doing.</summary>
    internal void Stand()
    {
        this.StopTweens();
        (Offset, Scale) = (new(0, Offset.Y), Vector3.One);
    }

    internal void Arrive(float delay)
    {
        Offset = new(1200, Offset.Y);
        this.OffsetToX(0, 0.5f, Ease.OutBack).Delay(delay);
    }

    /// <summary>What it is called, at its upper edge.</summary>
    private protected static Image Ribbon(Accent look, string textId, float x = 0) => new(look.Ribbon)
    {
        Anchor = Anchor.Top, Offset = new(x, -50), Size = new(600, 100),
        Children = [new TextI18N(textId, look.Letters with { Size = 54 }) { Inset = new(36, 6, 36, 20), Wrap = false }],
    };

    /// <summary>Goods stand on it, so high above the cell's lower edge.</summary>
    private protected static Image Counter(float high) => new(Skins.Tray)
    {
        Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Size = new(1056, high),
    };

    /// <summary>Something on a counter of that height.</summary>
    private protected static Image Ware(string thing, float size, float x, float counter) => new()
    {
        Sprite = size < 250 ? Things.Portrait(thing) : Things.LargePortrait(thing),
        Anchor = Anchor.Bottom, Pivot = new(0.5f, 0.06f), Size = new(size), Offset = new(x, counter - 16),
    };

    /// <summary>A price in money that sells when it is tapped.</summary>
    private protected static PriceButton Price(Action buy) => new(null, buy) { Anchor = Anchor.Bottom, Size = new(440, 152) };
}

/// <summary>He stands behind his counter and is glad to see you.</summary>
sealed class ShopKeeper : ShopCell
{
    public ShopKeeper() => Children =
    [
        new SpeechBubble("ID31801") { Size = new(570, 190), Offset = new(180, 74) },
        new Image { Sprite = Things.LargePortrait("shopkeeper"), Size = new(400), Pivot = new(0.5f, 0), Anchor = Anchor.Bottom, Offset = new(-300, 16) }
            .Repeat(static keeper => new Sequence().Append(keeper.ScaleTo(new Vector3(1.015f, 0.975f, 1), 1.1f, Ease.InOutSine).Loop(2, back: true))),
        Counter(76),
    ];

    public override void Init(IReadOnlyList<ShopConfigDB> packs) { }
}

/// <summary>What the shelves below it have in common. It is written on the wall, for each card has a ribbon of its own.</summary>
sealed class ShopHeadline : ShopCell
{
    readonly TextI18N text;

    public ShopHeadline() => Children =
    [
        Line(-1),
        text = new TextI18N("", Lettering.Reading) { Size = new(620, 100), Offset = new(0, 6), Wrap = false },
        Line(1),
    ];

    /// <summary>To both sides of the words.</summary>
    static Block Line(int side) => new(0xE88C78) { Anchor = Anchor.Centre, Size = new(150, 10), Offset = new(side * 400, 0) };

    public override void Init(IReadOnlyList<ShopConfigDB> packs)
    {
        var (colour, textId) = packs[0].PackID switch
        {
            "redTips" => ((Colour)0xC8283C, "ID1098"),
            "blueTips" => (0x2C58C8, "ID31800"),
            _ => (0xB0560A, "ID20001"),
        };
        text.Style = Lettering.Reading with { Size = 62, Weight = TextWeight.Black, Fill = colour };
        text.SetKeyId(textId);
    }
}
