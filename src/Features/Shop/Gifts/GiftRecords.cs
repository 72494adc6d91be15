namespace Tumbletray.Game;

/// <summary>A gift pack with its price and contents.</summary>
public class GiftConfigDB
{
    public string ID { get; set; } = "";
    public string GiftName { get; set; } = "";
    /// <summary>The <see cref="ShopPurchaseConfigDB.CommID"/> of the product that the player buys.</summary>
    public string CommID { get; set; } = "";
    public float NewPrice { get; set; }
    public List<ItemAmount> PropsClass { get; set; } = [];
}

public enum GiftType
{
    GiftType_NONE = 0,
    [Obsolete("Use ShopGift.BigSale")] GiftType_BigSale = 1,
    [Obsolete("Use ShopGift.IslandTreasure")] GiftType_IsLandTreasure = 2,
    [Obsolete("Use ShopGift.Surprise")] GiftType_SurpriseGift = 3,
    [Obsolete("Use ShopGift.NoAds")] GiftType_RemoveAd = 4,
}

/// <summary>A timed offer. When it ends, the offer with the ID <see cref="NextGiftId"/> follows.</summary>
public class GiftAllConfigDB
{
    public string ID { get; set; } = "";
    public string NextGiftId { get; set; } = "";
    /// <summary>The <see cref="ShopPurchaseConfigDB.CommID"/> of the product that the player buys.</summary>
    public string CommID { get; set; } = "";
    /// <summary>A <see cref="Game.GiftType"/>.</summary>
    public int GiftType { get; set; }
    /// <summary>The lowest player level for the offer.</summary>
    public int UnlcokLevel { get; set; }
    /// <summary>How many days the offer lasts; -1 means without end.</summary>
    public int Time { get; set; }
    public string GiftName { get; set; } = "";
    public float NewPrice { get; set; }
    /// <summary>The IDs of the packs. Offers with a single pack use the first one.</summary>
    public string[] GiftIds { get; set; } = [];
    /// <summary>The surprise gift's packs from the fourth day after the player's start.</summary>
    public string[] GiftIds_1 { get; set; } = [];
}
