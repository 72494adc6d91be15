namespace Tumbletray.Game;

/// <summary>The player's saved data. Times are in seconds since 1970.</summary>
public class User
{
    public string userName { get; set; } = "";
    public string? userIcon { get; set; }

    /// <summary>The frame around the picture, as in <see cref="PlayerLook"/>.</summary>
    public int userFrame { get; set; }

    /// <summary>The style of the name, as in <see cref="PlayerLook"/>.</summary>
    public int userFront { get; set; }

    /// <summary>Not used at present.</summary>
    public int userPattern { get; set; }

    /// <summary>The badge, as in <see cref="PlayerLook"/>.</summary>
    public int userBadge { get; set; }

    /// <summary>The level to play next.</summary>
    public int lv { get; set; }

    /// <summary>The number of coins.</summary>
    public long gold { get; set; }

    /// <summary>The number of lives.</summary>
    public int power { get; set; }
    public int star { get; set; }

    // Not read at present
    public string? regTime { get; set; }
    public string? loginTime { get; set; }

    /// <summary>When the next life is due; 0 while none is missing.</summary>
    public long PowerRecoverytime { get; set; }

    /// <summary>Whether lives are unlimited until <see cref="EndInfiniteTime"/>.</summary>
    public bool OpenInfinite { get; set; }
    public long EndInfiniteTime { get; set; }

    /// <summary>The number of lives up to which missing lives return.</summary>
    public int MaxPower { get; set; }

    /// <summary>When advertisements return.</summary>
    public long FreeAdTime { get; set; }

    /// <summary>Whether advertisements are switched off for good.</summary>
    public bool IsBuyFreeAd { get; set; }

    /// <summary>When this record was last saved during play.</summary>
    public long SaveVersion { get; set; }

    /// <summary>Whether the player has ever bought something for money.</summary>
    public bool IsPurchased { get; set; }

    /// <summary>The dollars that the player has paid in all.</summary>
    public float PurchasCoin { get; set; }

    /// <summary>Whether the player has seen the hint that continuing after failing is free.</summary>
    public bool IsReliveFree { get; set; }

    /// <summary>Not used at present.</summary>
    public string? TeamID { get; set; }

    // For the statistics: rewards can make clocks, lightning or lives unlimited for some time. These are the durations of the latest such
    // rewards, in seconds. If several overlap, the longest duration is kept.
    public int AddClockTime { get; set; }
    public int AddLIghtTime { get; set; }
    public int AddPowerTime { get; set; }

    /// <summary>The level from which on the next advertisement between levels is allowed.</summary>
    public int ShowInsterTime { get; set; }

    /// <summary>Whether the player was removed from a team and hasn't been told yet.</summary>
    public bool IskictOutGuide { get; set; }
}
