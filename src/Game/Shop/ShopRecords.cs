namespace Tumbletray.Game;

/// <summary>One pack of the shop tab, in the order of the file.</summary>
public class ShopConfigDB
{
    public string PackID { get; set; } = "";
    public string PackName { get; set; } = "";
    /// <summary>Skin of the reward box that opens with the pack; -1 for the plain reward pop-up.</summary>
    public int Box { get; set; }
    /// <summary>1: the pack stays away until the beginner pack was bought and <see cref="RotateTime"/> seconds have passed.</summary>
    public int Rotate { get; set; }
    public long RotateTime { get; set; }
    public int Bg { get; set; }
    public int CoinBg { get; set; }
    public float Price { get; set; }
    /// <summary>How often the pack may be bought; 0 is without limit.</summary>
    public int Limit { get; set; }
    public float Oprice { get; set; }
    public float Discount { get; set; }
    public string DiscountTxt { get; set; } = "";
    public List<PropsClass> PropsClass { get; set; } = [];
}

/// <summary>A store product and its price in thousandths.</summary>
public class ShopPurchaseConfigDB
{
    public string CommID { get; set; } = "";
    public string ProctID { get; set; } = "";
    public string CommENName { get; set; } = "";
    public string CommZhName { get; set; } = "";
    public string PriceType { get; set; } = "";
    public int CurPrice { get; set; }
}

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

/// <summary>One step of a weekly gift track. The rows of one <see cref="Type"/> form a track.</summary>
public class WeeklyGiftConfigDB
{
    public int ID { get; set; }
    /// <summary>1: the step is bought; anything else: it is free.</summary>
    public int Level { get; set; }
    public string CommID { get; set; } = "";
    public int[] ProId { get; set; } = [];
    public int[] ProNum { get; set; } = [];
    public int Type { get; set; }
}
