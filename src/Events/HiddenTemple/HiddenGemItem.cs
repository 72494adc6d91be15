namespace Tumbletray.Game;

/// <summary>A row with all gems of a board. Gems that haven't been found yet are dark silhouettes.</summary>
sealed class HiddenGemItem : Stack
{
    static readonly Colour shadow = new(0.16f, 0.28f, 0.25f, 0.6f);

    readonly float height;
    readonly Dictionary<int, Image> slots = [];

    public HiddenGemItem(float height)
    {
        this.height = height;
        Gap = height * 0.45f;
    }

    public void Show(IReadOnlyList<BuriedGem> gems, Func<int, bool> isFound)
    {
        slots.Clear();
        Children = [.. gems.OrderBy(static gem => gem.Slot).Select(gem =>
        {
            // Tall gems lie on their side, so that all gems look about equally large.
            var size = new Vector2(gem.Shape.WidthNum, gem.Shape.HightNum);
            bool isTall = size.Y > size.X;
            var room = isTall ? new(size.Y, size.X) : size;
            float unit = MathF.Min(height / room.Y, height * 1.7f / room.X);
            var slot = slots[gem.Slot] = new Image
            {
                Size = size * unit, Angles = new(0, 0, isTall ? 90 : 0), Tint = isFound(gem.Slot) ? Colour.White : shadow,
            };
            ResLoadMgr.Instance.LoadHiddleIcon(slot, gem.Shape.StrName);
            return new RectNode("slot") { Size = room * unit, Children = [slot] };
        })];
    }

    /// <summary>Returns a gem's picture in the row, into which the gem from the board flies.</summary>
    public Image? GetEndTrans(int slot) => slots.GetValueOrDefault(slot);

    /// <summary>Shows a gem as found.</summary>
    public void ChangeGemShow(int slot)
    {
        if (GetEndTrans(slot) is not { } gem) return;
        gem.Tint = Colour.White;
        gem.Pulse();
        gem.Add(new RectNode { Components = [new Particles(ParticleEffects.Landing)] }).Destroy(1);
    }
}

/// <summary>The temple's panel before a level: the gems of the current board and the number of pickaxes.</summary>
sealed class TempleSummaryCard : SummaryCard
{
    public TempleSummaryCard() : base("stonemonkey")
    {
        var temple = HiddenTempleModel.Instance;
        Add(new Image(Skins.Row) { Offset = new(136, 40), Size = new(520, 132) });
        var gems = Add(new HiddenGemItem(84) { Offset = new(136, 44) });
        Add(new Stack
        {
            Offset = new(136, -84), Gap = 12,
            Children =
            [
                new Image { Sprite = Things.SpriteOf("pickaxe"), Size = new(110) },
                new Label($"{temple.Pickaxes}", TextStyles.OnScene with { Size = 64 }),
            ],
        });
        gems.Show(temple.Gems, slot => temple.CheckGemCollect(slot, temple.Data.OpenLevel));
    }
}
