namespace Tumbletray.Game;

/// <summary>A paper tag with a padlock that shows the price of a locked offer.</summary>
sealed class PriceTag : Image
{
    readonly Label price;

    public PriceTag() : base(Skins.Card)
    {
        Size = new(260, 88);
        Children =
        [
            price = new Label("", TextStyles.OnPanel with { Size = 46, Weight = TextWeight.Black, Fill = 0x7A4218 })
            {
                Inset = new(54, 6, 16, 12), SmallestSize = 28, Wrap = false,
            },
            Lock = new Padlock { Anchor = Anchor.Left, Size = new(84), Offset = new(24, 4) },
        ];
        // The word for "free" changes with the language.
        this.KeepUpdated(Show);
    }

    public Padlock Lock { get; }

    /// <summary>The price in money; empty means free.</summary>
    public string Price
    {
        get;
        set
        {
            field = value;
            Show();
        }
    } = "";

    void Show() => price.Text = Price == "" ? I18N.GetText(TextId.Free) : Price;
}
