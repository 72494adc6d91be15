namespace Tumbletray.Game;

/// <summary>What is saved of the player; times are seconds since 1970.</summary>
public class User
{
    public string userName { get; set; } = "";
    public string? userIcon { get; set; }
    public int userFrame { get; set; }
    public int userFront { get; set; }
    public int userPattern { get; set; }
    public int userBadge { get; set; }

    /// <summary>The level to play next.</summary>
    public int lv { get; set; }
    public long gold { get; set; }
    public int power { get; set; }
    public int star { get; set; }
    public string? regTime { get; set; }
    public string? loginTime { get; set; }

    /// <summary>When the next life is due; 0 while none is missing.</summary>
    public long PowerRecoverytime { get; set; }

    /// <summary>Lives are unlimited until <see cref="EndInfiniteTime"/>.</summary>
    public bool OpenInfinite { get; set; }
    public long EndInfiniteTime { get; set; }
    public int MaxPower { get; set; }
    /// <summary>No advertisements until then.</summary>
    public long FreeAdTime { get; set; }
    /// <summary>No advertisements ever again.</summary>
    public bool IsBuyFreeAd { get; set; }

    /// <summary>When this record or the boosters were last saved in play.</summary>
    public long SaveVersion { get; set; }
    public bool IsPurchased { get; set; }
    public float PurchasCoin { get; set; }

    /// <summary>The hint on going on after a loss has been shown.</summary>
    public bool IsReliveFree { get; set; }
    public string? TeamID { get; set; }

    // Seconds of the last grant of each timed item
    public int AddClockTime { get; set; }
    public int AddLIghtTime { get; set; }
    public int AddPowerTime { get; set; }

    /// <summary>The level from which on the next advertisement between levels may come.</summary>
    public int ShowInsterTime { get; set; }

    /// <summary>The player was removed from a team and doesn't know yet.</summary>
    public bool IskictOutGuide { get; set; }
}
