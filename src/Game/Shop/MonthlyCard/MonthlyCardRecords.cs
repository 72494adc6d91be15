namespace Tumbletray.Game;

/// <summary>A card that pays coins at once and every day.</summary>
public class GoldMonthlyCardConfigDB
{
    public string CommID { get; set; } = "";
    public int normalgold { get; set; }
    public int daygold { get; set; }
    public int CurPrice { get; set; }
    /// <summary>Days the card stays on offer.</summary>
    public int nextgoldnum { get; set; }
    /// <summary>Days a bought card pays.</summary>
    public int curgoldnum { get; set; }
    /// <summary>The card offered next; empty repeats this one.</summary>
    public string ExChangeID { get; set; } = "";
}
