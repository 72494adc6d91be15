namespace Tumbletray.Game;

/// <summary>What a gift pack costs and holds.</summary>
public class GiftConfigDB
{
    public string ID { get; set; } = "";
    public string GiftName { get; set; } = "";
    public string CommID { get; set; } = "";
    public float NewPrice { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}

public enum GiftType
{
    GiftType_NONE = 0,
    GiftType_BigSale = 1,
    GiftType_IsLandTreasure = 2,
    GiftType_SurpriseGift = 3,
    GiftType_RemoveAd = 4,
}

/// <summary>A timed offer. Sales and islands follow one another through <see cref="NextGiftId"/>.</summary>
public class GiftAllConfigDB
{
    public string ID { get; set; } = "";
    public string NextGiftId { get; set; } = "";
    public string CommID { get; set; } = "";
    /// <summary>A <see cref="Game.GiftType"/>.</summary>
    public int GiftType { get; set; }
    public int UnlcokLevel { get; set; }
    /// <summary>Days the offer stays open; -1 is without end.</summary>
    public int Time { get; set; }
    public string GiftName { get; set; } = "";
    public float NewPrice { get; set; }
    public string[] GiftIds { get; set; } = [];
    /// <summary>The surprise gift's packs for players who have not bought for a while.</summary>
    public string[] GiftIds_1 { get; set; } = [];
}
