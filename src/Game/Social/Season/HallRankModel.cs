using Newtonsoft.Json.Linq;

namespace Tumbletray.Game;

/// <summary>
/// The months in which players and teams are ranked: what the player has won in this one, who was best in the last one, and the
/// medals that stay. A month turns when somebody looks, not by a clock.
/// </summary>
public sealed partial class HallRankModel : BaseModel<HallRankModel, HallRankData>, ILevelFollower, IProfileEntry, IHallPage, ITesterCommands
{
    /// <summary>Below this level all levels count, not only those of this month; and last month's best are not shown yet.</summary>
    public const int limitLevel = 21;

    /// <summary>Around the turn of a month nothing is reported for so many seconds: it might land in the wrong one.</summary>
    const int Quiet = 180;

    protected override HallRankData NewRecord() => new()
    {
        dicplayMater = [],
        dicTeamMater = [],
        playerCnList = [],
        PlayAreList = [],
        teamCnList = [],
        teamAreList = [],
        IsUnBeforeEnter = true,
    };

    public override void InitData()
    {
        base.InitData();
        var dots = GameController.Instance.ReadDotMgr;
        dots.Follow(RedDotType.RankMaster, () => CheckShowMaster() || CheckShowMasterGuild());
        dots.Follow(RedDotType.MasterRank, CheckShowMaster);
        dots.Follow(RedDotType.MasterRankGuild, CheckShowMasterGuild);
        dots.Follow(RedDotType.MasterBtn, () => CheckShowMasterBtn(isGuild: false));
        dots.Follow(RedDotType.MasterBtnGuild, () => CheckShowMasterBtn(isGuild: true));
        dots.Follow(RedDotType.ProfileMaster, IsSelfMaskRankUpdate);
        CheckIsNeedSaveEndLevel();
    }

    OpenType IHallPage.HallPage => OpenType.Rank;

    HallPage IHallPage.MakeHallPage() => new HallRank();

    string ITesterCommands.TesterGroup => "Ranks";

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Levels won this month", 100, levels =>
        {
            Data.offerLevel += levels - GetCurPlayLevel();
            SaveData();
            QZRankManager.Instance.UpDataSelfData();
        }),
        new("Own place last month, 1 to 3", 1, place =>
        {
            Data.resultDataRank[QZRankManager.Instance.AdJustId] = new() { Score = place };
            SetBadge(place);
        }),
        new("Show last month's best again", () =>
        {
            (Data.BeforeTimeEnter, Data.BeforeShowTime, Data.BeforeShowTimeGuild) = (GameTime.Seconds - Now.Day * 86400, 0, 0);
            UIHallView.Instance?.Jump(OpenType.Rank);
        }),
    ];

    static DateTime Now => GameTime.UtcNow;

    static DateTime MonthEnd => new DateTime(Now.Year, Now.Month, 1).AddMonths(1);

    /// <summary>Until the month ends.</summary>
    public static long SecondsLeft => (long)(MonthEnd - Now).TotalSeconds;

    /// <summary>Scores may be reported: the month's turn is far enough away.</summary>
    public bool GetUtcMonthLeft() => SecondsLeft >= Quiet + 60 && (Now - MonthEnd.AddMonths(-1)).TotalSeconds >= Quiet;

    /// <summary>What players are ranked by: the levels won this month.</summary>
    public int GetCurPlayLevel()
    {
        CheckIsNeedSaveEndLevel();
        return Data.offerLevel + Math.Max(0, UserModel.Instance.CurLevel - Data.endLevel);
    }

    /// <summary>After a jump to another level: the ranking goes on from where it was.</summary>
    public void GMRunLevel(bool isSaveBefore, int offLevel)
    {
        if (isSaveBefore) Data.offerLevel = offLevel;
        Data.endLevel = UserModel.Instance.CurLevel;
        SaveData();
    }

    /// <summary>Begins a new month if one has come.</summary>
    public void CheckIsNeedSaveEndLevel()
    {
        if (Data.IsUnBeforeEnter)
        {
            Data.IsUnBeforeEnter = false;
            Data.endLevel = UserModel.Instance.CurLevel;
            SaveData();
        }
        if (Data.BeforeChange < 1)
        {
            Data.BeforeChange = Data.beforeTime >= 1 ? Data.beforeTime : GameTime.Seconds;
            SaveData();
        }
        if (!IsThisMonth(Data.BeforeChange)) ChangeStatus();
    }

    void ChangeStatus()
    {
        int level = UserModel.Instance.CurLevel;
        Data.BeforeChange = GameTime.Seconds;
        (Data.endLevel, Data.offerLevel) = level < limitLevel ? (0, Data.offerLevel) : (level, 0);
        Data.playerCnList = [];
        Data.PlayAreList = [];
        Data.resultDataRank.Clear();
        Data.resultGuildDataRank.Clear();
        (Data.TeamId, Data.GetSelfMasterTime, Data.SelfRankNum, Data.TeamRankNum) = ("", 0, 0, 0);
        SaveData();
        SetBadge(0);
        LeaderBoardService.Instance.Forget();
        UpdateDots();
    }

    /// <summary>Notes in which months the player has won a level.</summary>
    public void LevelReached()
    {
        if (IsThisMonth(Data.TimeEnter)) return;
        CheckTimeData();
        Data.TimeEnter = GameTime.Seconds;
        SaveData();
    }

    /// <summary>Once the month is over, its wins count for its result.</summary>
    void CheckTimeData()
    {
        if (IsThisMonth(Data.TimeEnter) || Data.BeforeTimeEnter == Data.TimeEnter) return;
        Data.BeforeTimeEnter = Data.TimeEnter;
        SaveData();
    }

    static bool IsThisMonth(long time) => IsIn(time, Now);

    static bool IsIn(long time, DateTime month)
    {
        var date = VanteoSdkManager.NumToTime(time);
        return (date.Year, date.Month) == (month.Year, month.Month);
    }

    // Places on the boards

    public int SelfRankNum
    {
        get => Data.SelfRankNum;
        internal set
        {
            if (Data.SelfRankNum == value) return;
            Data.SelfRankNum = value;
            SaveData();
        }
    }

    internal void SaveTeamRankNum(string teamId, int rankNum)
    {
        if ((Data.TeamId, Data.TeamRankNum) == (teamId, rankNum)) return;
        (Data.TeamId, Data.TeamRankNum) = (teamId, rankNum);
        SaveData();
    }

    /// <summary>0 for any other team than the player's.</summary>
    public int GetTeamRankNum(string? teamId) => !string.IsNullOrEmpty(teamId) && teamId == Data.TeamId ? Data.TeamRankNum : 0;

    void IProfileEntry.WriteTo(JObject profile)
    {
        ProfileFacts.Own.WriteTo(profile);
        profile[PlayerCard.TeamLevel] = GetRankSeverLv(out int level) ? level : -1;
    }
}
