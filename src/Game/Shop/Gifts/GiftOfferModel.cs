namespace Tumbletray.Game;

/// <summary>The offer of three packs, of which each also brings something to the team.</summary>
public class GiftOfferData
{
    public bool IsUnlock { get; set; }
    public bool IsUnFirst { get; set; }
    /// <summary>The numbers of the taken slots, one after another: "02".</summary>
    public string? BuyStr { get; set; }
    /// <summary>Team messages whose reward was taken.</summary>
    public List<string> ListMess { get; set; } = [];
    /// <summary>Levels that the team was told of.</summary>
    public List<int> SendList { get; set; } = [];
}

public sealed class GiftOfferModel : BaseModel<GiftOfferModel, GiftOfferData>
{
    protected override GiftOfferData NewRecord() => new() { BuyStr = "" };
}
