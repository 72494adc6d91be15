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
