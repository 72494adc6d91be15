using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>A day of the sign-in calendar.</summary>
public class SignData
{
    /// <summary>The day, from 1.</summary>
    public int Id { get; set; }
    public bool IsSigned { get; set; }
    /// <summary>When the day was signed, in seconds since 1970; 0 if it wasn't.</summary>
    public long SignTime { get; set; }
}

/// <summary>The saved state of the sign-in calendar.</summary>
public class SignListData
{
    public Dictionary<int, SignData>? SignDatas { get; set; }
    public bool IsTodaySigned { get; set; }
    /// <summary>Midnight of the first day, in seconds since 1970.</summary>
    public long StartSinedTime { get; set; }
    public int CurToday { get; set; }
    /// <summary>The number of days signed in a row.</summary>
    [JsonIgnore] public int SignedDays { get => CurToday; set => CurToday = value; }
    /// <summary>Midnight of the last signed day, in seconds since 1970.</summary>
    public long LastSignTime { get; set; }
}

public enum SignState
{
    /// <summary>Not used.</summary>
    SignState_NONE,

    SignState_Signed,

    /// <summary>The next day to sign.</summary>
    SignState_NoCurSign,

    /// <summary>A later day.</summary>
    SignState_UnSign,
}

/// <summary>
/// The sign-in calendar: a gift for each day on which the player comes, with the best on the last day. Missing a day restarts the calendar.
/// <see cref="TryBeginDay"/> notices a new day, even while the game is running.
/// </summary>
public sealed class SignModel : BaseModel<SignModel, SignListData>, IHallPopUps, IPreparedPictures, ITesterCommands
{
    const double SecondsPerDay = TimeSpan.SecondsPerDay;

    /// <summary>Midnight of the day for which the saved state was last updated.</summary>
    long updatedDay;

    IEnumerable<Sprite> IPreparedPictures.PicturesToPrepare() => HallPreloader.PicturesOf<UISignView>();

    protected override SignListData NewRecord() => new()
    {
        SignDatas = SignController.Instance.GetSignConfigDBs().ToDictionary(row => row.ID, row => new SignData { Id = row.ID }),
        StartSinedTime = LastMidnight,
    };

    static long LastMidnight => Utility.ToSeconds(GameTime.Now.Date);

    /// <summary>
    /// The number of days since the last signed one. It is rounded, because daylight saving time makes some days shorter or longer.
    /// </summary>
    int DaysSinceLastSigned => (int)Math.Round((LastMidnight - Data.LastSignTime) / SecondsPerDay);

    /// <summary>
    /// Whether the player has missed a day. A flight to the west can make a day longer by up to two thirds, which doesn't count as a missed
    /// one.
    /// </summary>
    bool HasMissedDay => LastMidnight - Data.LastSignTime > 1.8 * SecondsPerDay;

    public Dictionary<int, SignData> Days => Data.SignDatas ??= [];

    public override void InitData()
    {
        base.InitData();
        TryBeginDay();
    }

    /// <summary>Starts a new day. Returns false if it is still the same one.</summary>
    internal bool TryBeginDay()
    {
        if (updatedDay == LastMidnight) return false;
        updatedDay = LastMidnight;
        bool isComplete = Data.SignedDays >= SignController.Instance.MaxIndex();
        // A calendar without a signed day restarts too, so that its first day is today.
        if (Data.SignedDays == 0 || HasMissedDay || isComplete) RestData();
        else if (Data.IsTodaySigned && DaysSinceLastSigned > 0)
        {
            Data.IsTodaySigned = false;
            SaveData();
        }
        return true;
    }

    /// <summary>Restarts the calendar. Its first day is today, unless today has been signed already.</summary>
    public void RestData()
    {
        Data.SignDatas = NewRecord().SignDatas;
        Data.IsTodaySigned = DaysSinceLastSigned <= 0;
        Data.StartSinedTime = LastMidnight;
        Data.SignedDays = 0;
        SaveData();
    }

    public bool IsCansign()
    {
        TryBeginDay();
        return !Data.IsTodaySigned && Days.GetValueOrDefault(Data.SignedDays + 1) is { IsSigned: false };
    }

    public SignState GetSignState(int day)
    {
        if (Days.GetValueOrDefault(day) is { IsSigned: true }) return SignState.SignState_Signed;
        return day == Data.SignedDays + 1 ? SignState.SignState_NoCurSign : SignState.SignState_UnSign;
    }

    /// <summary>Signs today and grants the gift. Returns an empty list if today was signed before.</summary>
    /// <param name="factor">The factor by which the gift is multiplied.</param>
    public IReadOnlyList<RewardFlight> TrySigned(int factor)
    {
        if (!IsCansign() || SignController.Instance.GetSignConfigDB(Data.SignedDays + 1) is not { } row) return [];
        Data.SignedDays++;
        Days[Data.SignedDays].IsSigned = true;
        Days[Data.SignedDays].SignTime = GameTime.Seconds;
        Data.IsTodaySigned = true;
        Data.LastSignTime = LastMidnight;
        SaveData();
        return RewardFlight.Grant(GiftOf(row).Select(reward => new ItemAmount(reward.ItemId, reward.Amount * factor)), ChangeReason.SignIn);
    }

    /// <summary>Returns the rewards of a day: all that its row lists for the last day, and only the first one for other days.</summary>
    internal static IEnumerable<ItemAmount> GiftOf(SignConfigDB row)
    {
        var all = ItemAmount.Pair(row.PropID, row.PropNum);
        return row.ID == SignController.Instance.MaxIndex() ? all : all.Take(1);
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Open the calendar", static () => UISignView.OnShow(static () => { })) { Picture = "calendar" },
        new("Sign once more today", () => Data.IsTodaySigned = false),
    ];

    IEnumerable<HallPopUp> IHallPopUps.HallPopUps =>
    [
        new("dailyLogin", UISignView.OnShow) { IsDue = () => UserModel.Instance.CurLevel >= Consts.SignStartLevel && IsCansign(), Kind = PopUpKind.VisitGift },
    ];
}
