using Newtonsoft.Json.Linq;

namespace Tumbletray.Game;

/// <summary>
/// The monthly rankings of players and teams: what the player has won this month, who was best in past months, and the player's medals.
/// There is no timer for the end of a month; the next one begins when the game asks for this data.
/// </summary>
public sealed partial class HallRankModel : BaseModel<HallRankModel, HallRankData>, // alias MonthlyRankingModel
    ILevelObserver, IProfileWriter, IHallPage, IMonthlyRanking, IPreparedPictures, ITesterCommands
{
    /// <summary>The level from which only wins of the current month count, and from which last month's masters are shown.</summary>
    public const int limitLevel = 21;

    /// <summary>
    /// The number of seconds before and after the end of a month in which no scores are sent, because they might count for the wrong month.
    /// </summary>
    const int PauseBeforeMonthEnd = 240, PauseAfterMonthEnd = 180;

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
        var dots = GameController.Instance.RedDots;
        dots.Register(RedDotType.RankMaster, () => AreMastersDue(isTeam: false) || AreMastersDue(isTeam: true));
        dots.Register(RedDotType.MasterRank, () => AreMastersDue(isTeam: false));
        dots.Register(RedDotType.MasterRankGuild, () => AreMastersDue(isTeam: true));
        dots.Register(RedDotType.MasterBtn, () => HasMastersDot(isTeam: false));
        dots.Register(RedDotType.MasterBtnGuild, () => HasMastersDot(isTeam: true));
        dots.Register(RedDotType.ProfileMaster, HasUnseenMedal);
        BeginMonthIfDue();
    }

    private protected override void OnFirstUse() => GuildClient.Instance.TeamJoined += OnTeamJoined;

    HallTab IHallPage.Tab => HallTab.Rank;

    HallPage IHallPage.CreateHallPage() => new HallRank();

    bool IMonthlyRanking.AreMastersKnown => Data.resultDataRank.Count > 0;

    /// <summary>Returns the logos of the top ten teams, and all frames.</summary>
    IEnumerable<Sprite> IPreparedPictures.PicturesToPrepare()
    {
        const int topTeams = 10;
        var teams = LeaderBoardService.Instance.GetRankDatas(RankType.TeamRank, RankScope.WorldRank).Take(topTeams).ToList();
        var logos = Atlases.All[Atlases.Common];
        var frames = Atlases.All[Atlases.TeamFrames];
        return teams.Select(team => logos.GetValueOrDefault(team.Logo ?? "")).OfType<Sprite>().Concat(frames.Values).Distinct();
    }

    string ITesterCommands.TesterGroup => "Ranks";

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Levels won this month", 100, levels =>
        {
            Data.offerLevel += levels - GetWinsThisMonth();
            SaveData();
            RankingClient.Instance.SendScores();
        }),
        new("Own place last month, 1 to 3", 1, place =>
        {
            Data.resultDataRank[PlayerData.Id] = new() { Score = place };
            SetBadge(place);
        }),
        new("Show last month's best again", () =>
        {
            // A time in the month before this one
            Data.BeforeTimeEnter = GameTime.Seconds - Now.Day * TimeSpan.SecondsPerDay;
            Data.BeforeShowTime = 0;
            Data.BeforeShowTimeGuild = 0;
            UIHallView.Instance?.Jump(HallTab.Rank);
        }),
    ];

    static DateTime Now => GameTime.UtcNow;

    static DateTime MonthEnd => new DateTime(Now.Year, Now.Month, 1).AddMonths(1);

    /// <summary>The number of seconds until the month ends.</summary>
    public static long SecondsLeft => (long)(MonthEnd - Now).TotalSeconds;

    /// <summary>Whether scores can be sent, because the end of a month is far enough away.</summary>
    public bool CanSendScores => SecondsLeft >= PauseBeforeMonthEnd && (Now - MonthEnd.AddMonths(-1)).TotalSeconds >= PauseAfterMonthEnd;

    /// <summary>Returns the number of levels won this month, by which players are ranked.</summary>
    public int GetWinsThisMonth()
    {
        BeginMonthIfDue();
        return Data.offerLevel + Math.Max(0, UserModel.Instance.CurLevel - Data.endLevel);
    }

    void IMonthlyRanking.KeepResult(Action changeLevel)
    {
        int winsThisMonth = GetWinsThisMonth();
        changeLevel();
        SetWinsThisMonth(winsThisMonth);
    }

    internal void SetWinsThisMonth(int wins)
    {
        Data.offerLevel = wins;
        Data.endLevel = UserModel.Instance.CurLevel;
        SaveData();
    }

    /// <summary>Begins a new month in the rankings if there is one.</summary>
    internal void BeginMonthIfDue()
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
        if (!IsThisMonth(Data.BeforeChange)) BeginMonth();
    }

    /// <summary>Begins a new month: the player's score starts anew, and last month's places and medals end.</summary>
    void BeginMonth()
    {
        int level = UserModel.Instance.CurLevel;
        Data.BeforeChange = GameTime.Seconds;
        // For beginners, all levels count, not only those of this month.
        if (level < limitLevel) Data.endLevel = 0;
        else
        {
            Data.endLevel = level;
            Data.offerLevel = 0;
        }
        // The saved leaderboards of teams stay until the service sends new ones.
        Data.playerCnList = [];
        Data.PlayAreList = [];
        Data.resultDataRank.Clear();
        Data.resultGuildDataRank.Clear();
        Data.TeamId = "";
        Data.GetSelfMasterTime = 0;
        Data.SelfRankNum = 0;
        Data.TeamRankNum = 0;
        SaveData();
        SetBadge(place: 0);
        LeaderBoardService.Instance.Clear();
        UpdateDots();
    }

    /// <summary>Saves that the player has won a level this month.</summary>
    public void NextLevelUnlocked()
    {
        if (IsThisMonth(Data.TimeEnter)) return;
        UpdateMonthToShow();
        Data.TimeEnter = GameTime.Seconds;
        SaveData();
    }

    /// <summary>Once a month in which the player has won a level is over, makes it the month whose best can be shown.</summary>
    void UpdateMonthToShow()
    {
        if (IsThisMonth(Data.TimeEnter) || Data.BeforeTimeEnter == Data.TimeEnter) return;
        Data.BeforeTimeEnter = Data.TimeEnter;
        SaveData();
    }

    static bool IsThisMonth(long time) => IsInMonth(time, Now);

    static bool IsInMonth(long time, DateTime month)
    {
        var date = Schedule.NumToTime(time);
        return date.Year == month.Year && date.Month == month.Month;
    }

    // Places on the leaderboards

    /// <summary>The player's place in the world; 0 for none.</summary>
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

    internal void SaveTeamPlace(string teamId, int place)
    {
        if (Data.TeamId == teamId && Data.TeamRankNum == place) return;
        Data.TeamId = teamId;
        Data.TeamRankNum = place;
        SaveData();
    }

    /// <summary>Returns the place of the player's own team; 0 for any other team.</summary>
    public int GetTeamRankNum(string? teamId) => !string.IsNullOrEmpty(teamId) && teamId == Data.TeamId ? Data.TeamRankNum : 0;

    /// <summary>Adds the league of the player's team; -1 if it isn't known.</summary>
    void IProfileWriter.WriteTo(JObject extension) => extension[PlayerCard.TeamLeagueKey] = TryGetLeague(out int league) ? league : -1;

    [Obsolete("Use BeginMonthIfDue")] public void CheckIsNeedSaveEndLevel() => BeginMonthIfDue();
    [Obsolete("Use CanSendScores")] public bool GetUtcMonthLeft() => CanSendScores;
    [Obsolete("Use GetWinsThisMonth")] public int GetCurPlayLevel() => GetWinsThisMonth();
    [Obsolete("Use SetWinsThisMonth")] public void GMRunLevel(bool setsScore, int score) => SetWinsThisMonth(setsScore ? score : Data.offerLevel);
}
