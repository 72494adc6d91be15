using Com.Calvaro.Guild.P;
using Newtonsoft.Json;
using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>The data of a team. That of the player's own team is saved.</summary>
public class TeamData
{
    public string? TeamID { get; set; }
    /// <summary>The country of the player who created the team, as a code of two letters; "city" if it isn't known.</summary>
    public string? Region { get; set; }
    /// <summary>The name of the team's logo, from "ui_gh_gicon_1" to "ui_gh_gicon_69".</summary>
    public string? Logo { get; set; }
    public int LogoFrameLv { get; set; }
    /// <summary>The team's league, which decides the frame around its logo.</summary>
    [JsonIgnore] public int League { get => LogoFrameLv; set => LogoFrameLv = value; }
    public string? Name { get; set; }
    public string? Desc { get; set; }
    /// <summary>How players join the team: a <see cref="GuildJoinModle"/>.</summary>
    public int Type { get; set; }
    /// <summary>The level that players need to join.</summary>
    public int RequiredLevel { get; set; }
    /// <summary>The score on a leaderboard, if the request for the data named one; otherwise 0.</summary>
    public int Score { get; set; }
    /// <summary>The highest possible number of members.</summary>
    public int Capacity { get; set; }
    /// <summary>The present number of members.</summary>
    public int CurCount { get; set; }
    /// <summary>The ID of the team's leader, who isn't always the player who created it.</summary>
    public string? CreateUserId { get; set; }
    /// <summary>When the data was created, in whole seconds since 1970. As an object, it can be read from saved games in any format.</summary>
    public object? Timestamp { get; set; }
    /// <summary>The number of lives that the members have given each other.</summary>
    public int HelpCount { get; set; }
    /// <summary>Additional data about the team, as JSON.</summary>
    public string? ExtendInfo { get; set; }
    /// <summary>The number of levels that the members have won in the last seven days. More active teams are recommended first.</summary>
    public int Recommend_index { get; set; }
    /// <summary>Not used, but part of the saved record.</summary>
    public List<Player> seltTeamuser { get; set; } = [];

    /// <summary>Converts the data of the guild service.</summary>
    public static TeamData Of(GuildInfo guild) => new()
    {
        TeamID = guild.Id, CreateUserId = guild.OwnerId, Timestamp = GameTime.Seconds,
        Name = guild.Name, Desc = guild.Description, Logo = guild.Badge, League = PlayerCard.LeagueOf(guild.ExtendedInfo), Region = guild.Geo,
        Type = (int)guild.Type, RequiredLevel = (int)guild.Level, Capacity = (int)guild.MaxCount, CurCount = (int)guild.Count,
        Score = (int)Math.Clamp(guild.Score, 0, int.MaxValue), HelpCount = (int)guild.Help,
        ExtendInfo = guild.ExtendedInfo, Recommend_index = (int)guild.RecommendIndex,
    };
}

/// <summary>The player's own team, and the cooldown for asking it for lives.</summary>
public sealed class TeamModel : BaseModel<TeamModel, TeamData>, IHallPage, IHallSteps, ITesterCommands
{
    /// <summary>The player's level at which teams unlock.</summary>
    public const int unlockLevel = SharedRules.TeamUnlockLevel;

    /// <summary>The number of seconds between two requests for lives.</summary>
    const int HelpCooldown = 12 * 3600;

    const string HelpKey = "TeamHelpSelfCdTime";

    protected override TeamData NewRecord() => new()
    {
        TeamID = "",
        Region = LanguageController.Instance.GetRegion(),
        Logo = "",
        Name = "",
        Desc = "",
        Type = (int)GuildJoinModle.Public,
        RequiredLevel = unlockLevel,
        CreateUserId = "",
        Timestamp = GameTime.Seconds,
    };

    private protected override void OnFirstUse()
    {
        GameController.Instance.RedDots.Register(RedDotType.Team, HasRedDot);
        GameController.Instance.RedDots.Register(RedDotType.GuideOtherHelpCount, CountTeammatesInNeed);
        EventGlobal.AddEvent(EventEnum.TeamLifeChange, static _ => UpdateDots());
        EventGlobal.AddEvent(EventEnum.UpdateUserName, static _ => UserService.Instance.UpUserName(UserModel.Instance.Name));
        EventGlobal.AddEvent(EventEnum.LivesChanged, static _ => UpdateDots());
    }

    HallTab IHallPage.Tab => HallTab.Team;

    HallPage IHallPage.CreateHallPage() => new HallTeam();

    /// <summary>
    /// Updates the team's data when the player comes to the hall. Members come and go, and events depend on their number.
    /// </summary>
    void IHallSteps.AddSteps(HallPhase phase, AsyncQueue queue)
    {
        if (phase == HallPhase.Rewards) GuildClient.Instance.RefreshMyGuild();
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
        [new("Throw away the lives that team mates have sent", UserService.Instance.DeleteTeamLives) { Picture = "heart" }];

    /// <summary>
    /// When the player may ask for lives again, in seconds since 1970. It is saved in 32 bits. Without a sign, they last until 2106 instead of
    /// 2038.
    /// </summary>
    public long HelpCdTime => (uint)Host.Current.Store.GetInt(HelpKey);

    /// <summary>Starts the cooldown for asking for lives.</summary>
    public void SethelpCdTime() => Host.Current.Store.SetInt(HelpKey, (int)(uint)(GameTime.Seconds + HelpCooldown));

    /// <param name="team">The player's new team; null if the player has left the old one, whose data is kept except for its ID.</param>
    public void SetTeamData(TeamData? team)
    {
        if (team is null) Data.TeamID = "";
        else localData = team;
        SaveData();
    }

    /// <summary>Whether the saved data contains a team, which may be out of date until the service has answered.</summary>
    public bool IsJoinTeam() => !string.IsNullOrEmpty(Data.TeamID);

    /// <summary>
    /// Whether the team tab has a red dot. It appears for players who have no team, and for members who need lives and may ask for some.
    /// There is none until the service has answered.
    /// </summary>
    public bool HasRedDot() => UserModel.Instance.CurLevel >= unlockLevel && GuildClient.Instance.IsInit
        && (!GuildClient.Instance.IsGuildMember() || CanAskForLives);

    /// <summary>
    /// Returns the number of teammates who wait for a life from the player; 0 as long as the player can ask for lives or the daily prize has
    /// a red dot.
    /// </summary>
    internal int CountTeammatesInNeed()
    {
        bool isMember = UserModel.Instance.CurLevel >= unlockLevel && GuildClient.Instance.IsGuildMember();
        if (!isMember || CanAskForLives || TeamDailyReward.Instance.HasRedDot()) return 0;
        return TeamChat.Instance.CountAnswerableRequests();
    }

    /// <summary>Whether the player needs lives, has waited long enough since the last request, and has room for more lives from teammates.</summary>
    bool CanAskForLives => !UserModel.Instance.HasFullLives() && HelpCdTime <= GameTime.Seconds && UserService.Instance.HasRoomForLives;

    internal static void UpdateDots()
    {
        GameController.Instance.RedDots.UpdateDot(RedDotType.Team);
        GameController.Instance.RedDots.UpdateDot(RedDotType.GuideOtherHelpCount);
    }

    [Obsolete("Use HasRedDot")] public bool IsShowRed() => HasRedDot();
}
