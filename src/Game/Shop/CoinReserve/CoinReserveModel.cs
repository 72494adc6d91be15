namespace Tumbletray.Game;

/// <summary>The piggy bank, which won levels fill.</summary>
public class CoinReserveData
{
    /// <summary>What is in it.</summary>
    public int CollectGold { get; set; }
    public bool isUnFirst { get; set; }
    public bool IsUnLock { get; set; }
    /// <summary>It is being filled.</summary>
    public bool IsSart { get; set; }
    public int MaxCollect { get; set; }
    public bool IsSetSdkStart { get; set; }
    /// <summary>Coins that each won level adds.</summary>
    public int PassAdd { get; set; }
}

public sealed class CoinReserveModel : BaseModel<CoinReserveModel, CoinReserveData>;
