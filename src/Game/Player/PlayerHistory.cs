using System.Globalization;
using System.Runtime.CompilerServices;

namespace Tumbletray.Game;

/// <summary>
/// Flags and counters that belong to no feature, and a few of the lucky wheel and of offers that older saved games have here. Those marked
/// as daily are reset on a new day. For a flag that only one place in the code needs, use <see cref="TryFindCommodelDataByKey"/>.
/// </summary>
public sealed class CommonModel : BaseModel<CommonModel, Dictionary<string, string>> // alias PlayerHistory
{
    const string DayKey = "RefreshDayKey", DayFormat = "yyyy-MM-dd", TimeFormat = "yyyy-MM-dd HH:mm:ss";

    [AttributeUsage(AttributeTargets.Property)]
    sealed class DailyAttribute : Attribute;

    // The player's days

    /// <summary>The number of days on which the player has played.</summary>
    public int DaysPlayed { get => LoginDay; set => LoginDay = value; }

    /// <summary>How often the game has been started today.</summary>
    public int GameStartsToday { get => todayLoginCount; set => todayLoginCount = value; }

    /// <summary>
    /// The number of levels started today plus the number of levels won or given up. It decides how often gift packs open by themselves.
    /// </summary>
    public int LevelStartsAndEndsToday { get => TodayGameTimes; set => TodayGameTimes = value; }

    /// <summary>Whether the player has won a level today.</summary>
    public bool HasWonToday { get => IsTodayPassLv; set => IsTodayPassLv = value; }

    /// <summary>The seconds that the player has played in all.</summary>
    public int TotalOnlineTime { get => Get(0); set => Set(value); }

    /// <summary>True until the game has taken over the machine's language, at the very first start.</summary>
    public bool IsNewPlayer { get => Get(true); set => Set(value); }

    /// <summary>When the game was started for the first time.</summary>
    public DateTime RegisterTime { get => Get(GameTime.Now, "register_time"); set => Set(value, "register_time"); }

    /// <summary>Not read at present.</summary>
    public DateTime first_login_time { get => Get(GameTime.Now); set => Set(value); }

    /// <summary>The version of the game that was played last.</summary>
    public string UpdateVersion { get => Get(""); set => Set(value); }

    // Views that have been shown today

    /// <summary>The surprise gift, if the player had already won a level today.</summary>
    public bool HasSeenSurpriseAfterWinToday { get => IsTodayPassLvOpenSupriceGift; set => IsTodayPassLvOpenSupriceGift = value; }

    /// <summary>The surprise gift, with or without a win before it.</summary>
    public bool HasSeenSurpriseToday { get => IsTodayOpenSupriceGift; set => IsTodayOpenSupriceGift = value; }

    /// <summary>The offer of the season pass.</summary>
    public bool HasSeenPassOfferToday { get => IsTodayGatePassAcitive; set => IsTodayGatePassAcitive = value; }

    /// <summary>The offer to play without advertisements.</summary>
    public bool HasSeenNoAdsPackToday { get => IsTodayRomoveAdGift; set => IsTodayRomoveAdGift = value; }

    /// <summary>A gift pack in the hall.</summary>
    public bool HasSeenOfferToday { get => IsTodayOpenGifts; set => IsTodayOpenGifts = value; }

    /// <summary>The news that there is a newer version of the game.</summary>
    public bool HasSeenUpdateToday { get => IsTodayShowUpdateVersionView; set => IsTodayShowUpdateVersionView = value; }

    /// <summary>The offer of the monthly card.</summary>
    public bool HasSeenCoinCardToday { get => IsUIGoldMonthlyCardView; set => IsUIGoldMonthlyCardView = value; }

    // Advertisements. The counters aren't used at present

    [Daily] public int TodayShowADCount { get => Get(0); set => Set(value); }
    [Daily] public int TodayWatchAdCompleteCount { get => Get(0); set => Set(value); }
    public int ShowADCount { get => Get(0); set => Set(value); }
    public int AdRewardLoadingTotaCountl { get => Get(0); set => Set(value); }
    public int OnClickWatchADBtnCount { get => Get(0); set => Set(value); }

    /// <summary>Whether the player has watched a video in the current level or since it ended.</summary>
    public bool HasWatchedVideo { get => IsUserPropPlayGame; set => IsUserPropPlayGame = value; }

    // The agreed names of members above. They are also the keys in saved games

    public int LoginDay { get => Get(0); set => Set(value); }
    [Daily] public int todayLoginCount { get => Get(0); set => Set(value); }
    [Daily] public int TodayGameTimes { get => Get(0); set => Set(value); }
    [Daily] public bool IsTodayPassLv { get => Get(false); set => Set(value); }
    [Daily] public bool IsTodayPassLvOpenSupriceGift { get => Get(false); set => Set(value); }
    [Daily] public bool IsTodayOpenSupriceGift { get => Get(false); set => Set(value); }
    [Daily] public bool IsTodayGatePassAcitive { get => Get(false); set => Set(value); }
    [Daily] public bool IsTodayRomoveAdGift { get => Get(false); set => Set(value); }
    [Daily] public bool IsTodayOpenGifts { get => Get(false); set => Set(value); }
    [Daily] public bool IsTodayShowUpdateVersionView { get => Get(false); set => Set(value); }
    [Daily] public bool IsUIGoldMonthlyCardView { get => Get(false); set => Set(value); }
    public bool IsUserPropPlayGame { get => Get(false); set => Set(value); }

    // The lucky wheel

    /// <summary>The seconds between two free turns.</summary>
    public const int TurnTableCoolTime1 = 900;

    /// <summary>The price of another turn, in coins.</summary>
    public const int TurnTableDiamond = 500;

    /// <summary>When the next free turn is due.</summary>
    public DateTime TurntableCoolEndTime { get => Get(GameTime.Now, "TurntableCoolEndTimeKey"); set => Set(value, "TurntableCoolEndTimeKey"); }
    public bool IsHaveFreeTurntabeTimes => TurntableCoolEndTime <= GameTime.Now;

    /// <summary>Returns false the first time that it is called with a key, and true from then on.</summary>
    public bool TryFindCommodelDataByKey(string key)
    {
        bool isKnown = Data.ContainsKey(key);
        // Only the key counts. Nothing reads this value.
        Set(isKnown, key);
        return isKnown;
    }

    /// <summary>Returns the number that is saved under a key. If there is none, saves <paramref name="number"/> first.</summary>
    internal long GetOrSaveNumber(string key, long number)
    {
        if (!Data.ContainsKey(key)) SaveNumber(key, number);
        return Get(number, key);
    }

    internal void SaveNumber(string key, long number) => Set(number, key);

    /// <summary>Whether the date has changed since the player's day began.</summary>
    internal bool IsAnotherDay
    {
        get
        {
            var today = GameTime.Now.Date;
            bool isKnown = DateTime.TryParseExact(Get("", DayKey), DayFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var day);
            int daysPassed = (today - day).Days;
            // A player who flies west can go back to yesterday's date. That doesn't start another day.
            return !isKnown || daysPassed is not (0 or -1);
        }
    }

    /// <summary>
    /// Starts a new day if the date has changed. Called once during start-up, and then whenever the player is in the hall, because the game
    /// may stay open for weeks.
    /// </summary>
    internal void RefreshDay()
    {
        if (!IsAnotherDay) return;
        Set(GameTime.Now.ToString(DayFormat, CultureInfo.InvariantCulture), DayKey);
        BeginDay();
    }

    protected override Dictionary<string, string> NewRecord() => new()
    {
        ["register_time"] = Text(GameTime.Now),
        [nameof(first_login_time)] = Text(GameTime.Now),
    };

    void BeginDay()
    {
        foreach (var property in typeof(PlayerHistory).GetProperties().Where(property => property.IsDefined(typeof(DailyAttribute), false)))
            Data.Remove(property.Name);
        DaysPlayed++;
        AdjustLog.RecordDay();
        // If the game has been open since yesterday, its time so far still counts in the total.
        AdjustLog.RecordPlayTime();
        GameController.Instance.onlinetime = 0;
        foreach (var feature in Participants.All<INewDay>()) Guarded.Run("player", feature.RefreshDay);
    }

    T Get<T>(T fallback, [CallerMemberName] string key = "") where T : notnull
    {
        if (!Data.TryGetValue(key, out string? text)) return fallback;
        try
        {
            return (T)Convert.ChangeType(text, typeof(T), CultureInfo.InvariantCulture);
        }
        catch (Exception e) when (e is FormatException or OverflowException or InvalidCastException)
        {
            Log.Error("player", $"The saved {key} can't be read: {text}");
            return fallback;
        }
    }

    void Set<T>(T value, [CallerMemberName] string key = "") where T : notnull
    {
        Data[key] = Text(value);
        SaveData();
    }

    static string Text(object value) =>
        value is DateTime time ? time.ToString(TimeFormat, CultureInfo.InvariantCulture) : Convert.ToString(value, CultureInfo.InvariantCulture)!;

    [Obsolete("Use GetOrSaveNumber or SaveNumber")] public long LongTryFindCommodelDataByKey(string key, long number, bool overwrites)
    {
        if (overwrites) SaveNumber(key, number);
        return GetOrSaveNumber(key, number);
    }
}
