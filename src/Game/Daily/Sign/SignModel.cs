namespace Tumbletray.Game;

public class SignData
{
    public int Id { get; set; }
    public bool IsSigned { get; set; }
    public long SignTime { get; set; }
}

/// <summary>The sign-in calendar.</summary>
public class SignListData
{
    public Dictionary<int, SignData>? SignDatas { get; set; }
    public bool IsTodaySigned { get; set; }
    /// <summary>Midnight of the first day.</summary>
    public long StartSinedTime { get; set; }
    /// <summary>Days signed in a row.</summary>
    public int CurToday { get; set; }
    /// <summary>Midnight of the last signed day.</summary>
    public long LastSignTime { get; set; }
}

public enum SignState { SignState_NONE, SignState_Signed, SignState_NoCurSign, SignState_UnSign }

/// <summary>
/// A gift for each day on which the player comes, the seventh the best. Who leaves a day out begins anew. Whoever asks first on another
/// day begins that.
/// </summary>
public sealed class SignModel : BaseModel<SignModel, SignListData>, IHallPopUps, ITesterCommands
{
    const double Day = 24 * 3600;

    /// <summary>Midnight of the day for which the record is right.</summary>
    long today;

    protected override SignListData NewRecord() => new()
    {
        SignDatas = SignController.Instance.GetSignConfigDBs().ToDictionary(row => row.ID, row => new SignData { Id = row.ID }),
        StartSinedTime = Today,
    };

    static long Today => Utility.ConvertDateTimeInt(GameTime.Now.Date);

    /// <summary>Since the last signed day. Days that a change of the clock makes longer or shorter count as one, too.</summary>
    int DaysAway => (int)Math.Round((Today - Data.LastSignTime) / Day);

    /// <summary>A flight to the west makes a day longer by up to two thirds; that leaves none out.</summary>
    bool HasLeftOut => Today - Data.LastSignTime > 1.8 * Day;

    public Dictionary<int, SignData> Days => Data.SignDatas ??= [];

    public override void InitData()
    {
        base.InitData();
        BeginDay();
    }

    /// <summary>False when it was today before.</summary>
    internal bool BeginDay()
    {
        if (today == Today) return false;
        today = Today;
        if (Data.CurToday == 0 || HasLeftOut || Data.CurToday >= SignController.Instance.MaxIndex()) RestData();
        else if (Data.IsTodaySigned && DaysAway > 0)
        {
            Data.IsTodaySigned = false;
            SaveData();
        }
        return true;
    }

    /// <summary>The calendar begins with its first day, today if that hasn't been signed.</summary>
    public void RestData()
    {
        Data.SignDatas = NewRecord().SignDatas;
        (Data.IsTodaySigned, Data.StartSinedTime, Data.CurToday) = (DaysAway <= 0, Today, 0);
        SaveData();
    }

    public bool IsCansign()
    {
        BeginDay();
        return !Data.IsTodaySigned && Days.GetValueOrDefault(Data.CurToday + 1) is { IsSigned: false };
    }

    public SignState GetSignState(int day) =>
        Days.GetValueOrDefault(day) is { IsSigned: true } ? SignState.SignState_Signed
        : day == Data.CurToday + 1 ? SignState.SignState_NoCurSign
        : SignState.SignState_UnSign;

    /// <summary>Signs today and answers what that brings, which the caller grants at once; nothing if it was signed before.</summary>
    /// <param name="times">So many times the gift.</param>
    public List<PropsClass> TrySigned(int times)
    {
        if (!IsCansign() || SignController.Instance.GetSignConfigDB(Data.CurToday + 1) is not { } gift) return [];
        Data.CurToday++;
        (Days[Data.CurToday].IsSigned, Days[Data.CurToday].SignTime) = (true, GameTime.Seconds);
        (Data.IsTodaySigned, Data.LastSignTime) = (true, Today);
        SaveData();
        return [.. GiftOf(gift).Select(reward => new PropsClass(reward.PropID, reward.PropNum * times))];
    }

    /// <summary>The last day brings all that it has, the others one thing.</summary>
    internal static IEnumerable<PropsClass> GiftOf(SignConfigDB row)
    {
        var all = PropsClass.Pair(row.PropID, row.PropNum);
        return row.ID == SignController.Instance.MaxIndex() ? all : all.Take(1);
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Open the calendar", static () => UISignView.OnShow(static () => { })) { Thing = "calendar" },
        new("Sign once more today", () => Data.IsTodaySigned = false),
    ];

    IEnumerable<HallPopUp> IHallPopUps.HallPopUps =>
    [
        new("dailyLogin", UISignView.OnShow) { IsDue = () => UserModel.Instance.CurLevel >= Consts.SignStartLevel && IsCansign(), IsGreeting = true },
    ];
}
