using Com.Calvaro.Guild.P;

namespace Tumbletray.Game;

/// <summary>A team.</summary>
public class TeamData
{
    public string? TeamID { get; set; }
    public string? Region { get; set; }
    public string? Logo { get; set; }
    /// <summary>The team's level.</summary>
    public int LogoFrameLv { get; set; }
    public string? Name { get; set; }
    public string? Desc { get; set; }
    public int Type { get; set; }
    public int RequiredLevel { get; set; }
    public int Score { get; set; }
    public int Capacity { get; set; }
    public int CurCount { get; set; }
    public string? CreateUserId { get; set; }
    /// <summary>Whole seconds.</summary>
    public object? Timestamp { get; set; }
    public int HelpCount { get; set; }
    /// <summary>What else the team tells, as JSON.</summary>
    public string? ExtendInfo { get; set; }
    public int Recommend_index { get; set; }
    public List<Player> seltTeamuser { get; set; } = [];

    /// <summary>As the guild service tells of it.</summary>
    public static TeamData Of(GuildInfo guild) => new()
    {
        TeamID = guild.Id, CreateUserId = guild.OwnerId, Timestamp = GameTime.Seconds,
        Name = guild.Name, Desc = guild.Description, Logo = guild.Badge, LogoFrameLv = PlayerCard.LeagueOf(guild.ExtendedInfo), Region = guild.Geo,
        Type = (int)guild.Type, RequiredLevel = (int)guild.Level, Capacity = (int)guild.MaxCount, CurCount = (int)guild.Count,
        Score = (int)Math.Clamp(guild.Score, 0, int.MaxValue), HelpCount = (int)guild.Help,
        ExtendInfo = guild.ExtendedInfo, Recommend_index = (int)guild.RecommendIndex,
    };
}

/// <summary>The player's own team, and when the player may ask it for lives again.</summary>
public sealed class TeamModel : BaseModel<TeamModel, TeamData>, IHallPage, IHallSteps, ITesterCommands
{
    /// <summary>The player's level from which there are teams.</summary>
    public const int unlockLevel = 31;

    const int OpenToAll = 1, HelpEvery = 12 * 3600;
    const string HelpKey = "TeamHelpSelfCdTime";

    protected override TeamData NewRecord() => new()
    {
        TeamID = "",
        Region = LanguageController.Instance.GetRegion(),
        Logo = "",
        Name = "",
        Desc = "",
        Type = OpenToAll,
        RequiredLevel = unlockLevel,
        CreateUserId = "",
        Timestamp = GameTime.Seconds,
    };

    private protected override void Begin()
    {
        GameController.Instance.ReadDotMgr.Follow(RedDotType.Team, IsShowRed);
        GameController.Instance.ReadDotMgr.Follow(RedDotType.GuideOtherHelpCount, MatesInNeed);
        EventGlobal.AddEvent(EventEnum.TeamLifeChange, static _ => UpdateDots());
        EventGlobal.AddEvent(EventEnum.UpdatePowerNum, static _ => UpdateDots());
        EventGlobal.AddEvent(EventEnum.SendPassMessage, static _ => TeamChat.Instance.Announce(MessageInfo.TextType.Pass));
        EventGlobal.AddEvent(EventEnum.SendVaultHeistMessage, static _ => TeamChat.Instance.Announce(MessageInfo.TextType.VaultHeist));
        EventGlobal.AddEvent(EventEnum.SendGiftOfferMessage, static args =>
        {
            if (args is [int and >= 1 and <= 3 and var slot]) TeamChat.Instance.Announce(MessageInfo.TextType.Pass + slot);
        });
    }

    OpenType IHallPage.HallPage => OpenType.Team;

    HallPage IHallPage.MakeHallPage() => new HallTeam();

    /// <summary>Others come and go while the player plays, and events ask how many members there are.</summary>
    void IHallSteps.AddSteps(HallPhase phase, AsyncQueue queue)
    {
        if (phase == HallPhase.Earned) QZGuildAgentMgr.Instance.RefreshMyGuild();
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
        [new("Throw away the lives that team mates have sent", UserService.Instance.ClearLifePower) { Thing = "heart" }];

    /// <summary>Until then the player can't ask for lives.</summary>
    public long HelpCdTime => Host.Current.Store.GetInt(HelpKey);

    public void SethelpCdTime() => Host.Current.Store.SetInt(HelpKey, (int)(GameTime.Seconds + HelpEvery));

    /// <param name="team">Null keeps what is known of the old one, but the player isn't in it any more.</param>
    public void SetTeamData(TeamData? team)
    {
        if (team is null) Data.TeamID = "";
        else localData = team;
        SaveData();
    }

    public bool IsJoinTeam() => !string.IsNullOrEmpty(Data.TeamID);

    /// <summary>
    /// Who is in no team is asked to join one, and a member who lacks lives may ask for some again. Who of both the player is, the service tells.
    /// </summary>
    public bool IsShowRed() => UserModel.Instance.CurLevel >= unlockLevel && QZGuildAgentMgr.Instance.IsInit
        && (!QZGuildAgentMgr.Instance.IsGuildMember() || CanAsk);

    /// <summary>Mates who wait for a life from the player, when nothing of his own waits there.</summary>
    internal int MatesInNeed()
    {
        bool isMember = UserModel.Instance.CurLevel >= unlockLevel && QZGuildAgentMgr.Instance.IsGuildMember();
        return isMember && !CanAsk && !TeamDailyReward.Instance.IsShowRed() ? TeamChat.Instance.HelpCount() : 0;
    }

    bool CanAsk => !UserModel.Instance.IsFullPower() && HelpCdTime <= GameTime.Seconds && UserService.Instance.IsHelp();

    internal static void UpdateDots()
    {
        GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.Team);
        GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.GuideOtherHelpCount);
    }
}
