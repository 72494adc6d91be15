namespace Tumbletray.Game;

/// <summary>A card that pays coins at once and then every day.</summary>
public class GoldMonthlyCardConfigDB
{
    public string CommID { get; set; } = "";
    public int normalgold { get; set; }
    public int daygold { get; set; }
    public int CurPrice { get; set; }
    /// <summary>The number of days for which the card is offered.</summary>
    public int nextgoldnum { get; set; }
    /// <summary>The number of days on which a bought card pays.</summary>
    public int curgoldnum { get; set; }
    /// <summary>The ID of the card that is offered next; if empty, this card is offered again.</summary>
    public string ExChangeID { get; set; } = "";
}
