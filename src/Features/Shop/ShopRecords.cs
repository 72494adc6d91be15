namespace Tumbletray.Game;

/// <summary>A pack of the shop. The shop lists packs in the order of this table.</summary>
public class ShopConfigDB
{
    public string PackID { get; set; } = "";
    /// <summary>The ID of the text with the pack's name.</summary>
    public string PackName { get; set; } = "";
    /// <summary>The look of the chest from which the contents come; -1 for the plain reward pop-up.</summary>
    public int Box { get; set; }
    /// <summary>1 if the pack appears only <see cref="RotateTime"/> seconds after the beginner pack was bought.</summary>
    public int Rotate { get; set; }
    public long RotateTime { get; set; }
    /// <summary>Not used at present.</summary>
    public int Bg { get; set; }
    /// <summary>The number of the pack's colour or, for packs of coins, of their picture.</summary>
    public int CoinBg { get; set; }
    /// <summary>The price in dollars.</summary>
    public float Price { get; set; }
    /// <summary>How often the pack can be bought; 0 means without limit.</summary>
    public int Limit { get; set; }
    /// <summary>The previous price in dollars, which is shown struck through; 0 for none.</summary>
    public float Oprice { get; set; }
    /// <summary>The discount on the badge, such as 0.8 for 80 percent; 0 for none.</summary>
    public float Discount { get; set; }
    /// <summary>The ID of the text on the badge of packs without a discount; "ID-1" for no badge.</summary>
    public string DiscountTxt { get; set; } = "";
    public List<ItemAmount> PropsClass { get; set; } = [];
}

/// <summary>A product of the store. Its price is in thousandths of a dollar.</summary>
public class ShopPurchaseConfigDB
{
    /// <summary>The ID by which the game's tables and code refer to the product.</summary>
    public string CommID { get; set; } = "";
    /// <summary>The product's ID in the store.</summary>
    public string ProctID { get; set; } = "";
    public string CommENName { get; set; } = "";
    public string CommZhName { get; set; } = "";
    /// <summary>Not used, because all prices are in dollars.</summary>
    public string PriceType { get; set; } = "";
    public int CurPrice { get; set; }
}
