namespace Tumbletray.Game;

/// <summary>A card that pays coins at once and then every day.</summary>
public class GoldMonthlyCardConfigDB
{
    public string CommID { get; set; } = "";
    /// <summary>The coins that the card pays at once.</summary>
    public int normalgold { get; set; }
    /// <summary>The coins that the card pays each day, also on the first one.</summary>
    public int daygold { get; set; }
    /// <summary>The price in thousandths of a dollar.</summary>
    public int CurPrice { get; set; }
    internal float PriceInDollars => CurPrice / 1000f;
    /// <summary>The number of days for which the card is offered.</summary>
    public int nextgoldnum { get; set; }
    /// <summary>The number of days on which a bought card pays.</summary>
    public int curgoldnum { get; set; }
    /// <summary>The ID of the card that is offered next; if empty, this card is offered again.</summary>
    public string ExChangeID { get; set; } = "";
}
