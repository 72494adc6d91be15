namespace Tumbletray.Game;

/// <summary>A row with all gems of a board. Gems that haven't been found yet are dark silhouettes.</summary>
sealed class HiddenGemItem : Stack
{
    static readonly Colour silhouetteTint = new(0.16f, 0.28f, 0.25f, 0.6f);

    readonly float height;

    /// <summary>The pictures of the gems, by their slots.</summary>
    readonly Dictionary<int, Image> pictures = [];

    public HiddenGemItem(float height)
    {
        this.height = height;
        Gap = height * 0.45f;
    }

    public void Show(IReadOnlyList<BuriedGem> gems, Func<int, bool> isFound)
    {
        pictures.Clear();
        Children = [.. gems.OrderBy(static gem => gem.Slot).Select(gem =>
        {
            // Tall gems lie on their side, so that all gems look about equally large.
            var size = new Vector2(gem.Shape.WidthNum, gem.Shape.HightNum);
            bool isTall = size.Y > size.X;
            var shownSize = isTall ? new(size.Y, size.X) : size;
            float maxWidth = height * 1.7f;
            float tileSize = MathF.Min(height / shownSize.Y, maxWidth / shownSize.X);
            var picture = pictures[gem.Slot] = new Image
            {
                Size = size * tileSize, Angles = new(0, 0, isTall ? 90 : 0), Tint = isFound(gem.Slot) ? Colour.White : silhouetteTint,
            };
            AssetLoader.Instance.LoadGemIcon(picture, gem.Shape.StrName);
            return new RectNode("slot") { Size = shownSize * tileSize, Children = [picture] };
        })];
    }

    /// <summary>Returns a gem's picture in the row, into which the gem from the board flies.</summary>
    public Image? GetEndTrans(int slot) => pictures.GetValueOrDefault(slot);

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
