namespace Tumbletray.Game;

/// <summary>The gift for players who have been away.</summary>
public class WelcomBackData
{
    /// <summary>In ticks, like the next one.</summary>
    public long LastOpenTime { get; set; }
    /// <summary>When the player came back; 0 while there is nothing to win.</summary>
    public long StartTime { get; set; }
    /// <summary>Levels won since coming back.</summary>
    public int SucTime { get; set; }
    /// <summary>The same when the view was last seen.</summary>
    public int BeforeOpenSuc { get; set; }
    public bool IsShowStar { get; set; }
}

/// <summary>Who comes back after some days is welcomed, and three wins bring a little gift.</summary>
public sealed class WelcomBackModel : BaseModel<WelcomBackModel, WelcomBackData>, ILevelFollower, IHallSteps
{
    public const int Wins = 3;

    const int openLimitLevel = 10, LongestBreak = 3;

    static readonly List<PropsClass> awardList = [new(Prop.Lightning, 1), new(Prop.Clock, 1)];

    protected override WelcomBackData NewRecord() => new() { LastOpenTime = GameTime.Now.Ticks };

    static int DaysSince(long ticks) => Math.Abs((GameTime.Now.Date - new DateTime(ticks).Date).Days);

    /// <summary>The player is here today.</summary>
    public void UpdateActiveTime()
    {
        int away = DaysSince(Data.LastOpenTime);
        if (away == 0) return;
        Data.LastOpenTime = GameTime.Now.Ticks;
        if (away > LongestBreak && UserModel.Instance.CurLevel >= openLimitLevel)
            (Data.StartTime, Data.SucTime, Data.BeforeOpenSuc) = (Data.LastOpenTime, 0, -1);
        SaveData();
    }

    /// <summary>The welcome lasts as long as a break may.</summary>
    public bool IsOpenShow() => UserModel.Instance.CurLevel >= openLimitLevel && Data.StartTime != 0 && DaysSince(Data.StartTime) <= LongestBreak;

    /// <summary>The player has just come back, and hasn't been welcomed yet.</summary>
    internal bool IsBack => IsOpenShow() && Data.BeforeOpenSuc < 0;

    /// <summary>There is something that the player hasn't seen yet.</summary>
    public bool IsSucOrAwardShow() => IsOpenShow() && (Data.SucTime >= Wins || Data.SucTime != Data.BeforeOpenSuc);

    public void SaveOpenSuc()
    {
        Data.BeforeOpenSuc = Math.Min(Data.SucTime, Wins);
        SaveData();
    }

    /// <summary>Takes the gift, which the caller grants; nothing if it hasn't been earned or was taken.</summary>
    internal List<PropsClass> GetAward()
    {
        if (!IsOpenShow() || Data.SucTime < Wins) return [];
        (Data.StartTime, Data.SucTime, Data.BeforeOpenSuc) = (0, 0, 0);
        SaveData();
        return awardList;
    }

    IEnumerable<PrizeCard> ILevelFollower.LevelWon()
    {
        UpdateActiveTime();
        if (IsOpenShow())
        {
            Data.SucTime++;
            SaveData();
        }
        return [];
    }

    void IHallSteps.AddSteps(HallPhase phase, AsyncQueue queue)
    {
        if (phase != HallPhase.Earned) return;
        UpdateActiveTime();
        // Once when the player comes, and once for the gift; nobody wants to be welcomed after each level.
        if (IsBack || IsSucOrAwardShow() && Data.SucTime >= Wins) queue.push(UIWelcomBack.OnShow);
    }
}
