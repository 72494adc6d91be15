using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Profile = Com.Calvaro.Guild.P.Player;

namespace Tumbletray.Game;

/// <summary>
/// The player's public profile in the guild service, and the lives that other members of the team have sent. Neither is saved on this
/// machine. Without the service, the profile consists of the player's own data.
/// </summary>
public sealed partial class UserService : Singleton<UserService>
{
    UserInfo? userInfo;

    static GuildClient Guild => GuildClient.Instance;

    static UserModel Player => UserModel.Instance;

    /// <summary>Whether the service has received the player's profile since the game was started.</summary>
    public bool IsLoadUser { get; private set; }

    private protected override void OnFirstUse()
    {
        EventGlobal.AddEvent(EventEnum.LevelChanged, _ => SendNewLevel());
        GameController.Instance.RedDots.Register(RedDotType.LiveBank, GetTeamLifeCount);
        // Members can send lives while the chat isn't connected, so ask the service every minute.
        GameController.Instance.TimeUpdateMgr.MinutePlayed += () =>
        {
            if (Guild.IsGuildMember()) LoadTeamLives();
        };
    }

    public UserInfo GetUserInfo() => userInfo ??= new()
    {
        Name = Player.Name, Region = LanguageController.Instance.GetRegion(), Icon = Player.UserIcon ?? "",
    };

    // Profile

    /// <summary>Loads the profile from the service, or creates it there for a new player.</summary>
    /// <param name="onAnswered">Called with whether the service knows the player now.</param>
    internal void LoadProfile(Action<bool> onAnswered)
    {
        string id = PlayerData.Id;
        Guild.GetPlayerInfo(id, (isAnswered, profile) =>
        {
            // A profile is only created if the service has said that there is none. After a lost answer, this would overwrite an existing
            // one.
            if (!isAnswered)
            {
                onAnswered(false);
                return;
            }
            if (profile is not null) ApplyProfile(profile);
            var info = GetUserInfo();
            info.UID = id;
            if (info.Icon == "") info.Icon = Player.UserIcon ?? "";
            if (info.Icon == "") info.Icon = $"{Host.Current.Random.Next(Utility.HeadIconCount) + 1}";
            if (Player.UserIcon != info.Icon) Player.UserIcon = info.Icon;
            EventGlobal.DispatchEvent(EventEnum.UpdateUserIcon);
            SyncPlayerInfo(isSent =>
            {
                IsLoadUser |= isSent;
                onAnswered(isSent);
            });
            LoadTeamLives();
        });
    }

    void ApplyProfile(Profile profile)
    {
        var info = GetUserInfo();
        info.TeamID = profile.GuildId;
        info.Help = (int)profile.Help;
        info.UserExtenInfo = profile.ExtendedInfo;
        // The player's choice on this machine comes first, because the service may not know it yet.
        if (profile.UserIcon != "" && string.IsNullOrEmpty(Player.UserIcon)) info.Icon = profile.UserIcon;
    }

    /// <summary>Sends the player's current level, name and look to the service.</summary>
    public void SyncPlayerInfo(Action<bool>? onAnswered = null)
    {
        var info = GetUserInfo();
        var extension = CreateExtension();
        info.Level = Player.CurLevel;
        info.Name = Player.Name;
        info.UserExtenInfo = extension.ToString(Formatting.None);
        Guild.SyncPlayerInfo(info.Level, info.Icon, info.Region, info.UserExtenInfo, PlayerCard.RecentWinsIn(extension), onAnswered);
    }

    /// <summary>Returns the profile's extension with current values. Unknown entries in it are kept.</summary>
    JObject CreateExtension()
    {
        JObject extension = [];
        try
        {
            if (GetUserInfo().UserExtenInfo is { Length: > 0 } known) extension = JObject.Parse(known);
        }
        catch (JsonException)
        {
            Log.Warning("player", "The profile's extension can't be read and starts again empty");
        }
        extension["UsePassVip"] = UserModel.Instance.HasGoldenPass ? 1 : 0;
        extension["HeadFrameIcon"] = Player.Frame;
        extension["FrontNameSolt"] = Player.NameStyle;
        extension["UserBadge"] = Player.UserBadge;
        foreach (var feature in Participants.All<IProfileWriter>()) Guarded.Run("player", () => feature.WriteTo(extension));
        return extension;
    }

    /// <summary>Called when the player's level has changed. Counts today's won levels in the profile and sends it.</summary>
    void SendNewLevel()
    {
        if (!IsLoadUser || GetUserInfo().Level == Player.CurLevel) return;
        var extension = CreateExtension();
        var days = extension[PlayerCard.ActiveDaysKey] as JObject ?? [];
        string today = Utility.DayKey(daysAgo: 0);
        days[today] = days.Number(today) + 1;
        extension[PlayerCard.ActiveDaysKey] = Utility.DeleuserTimeOutData(Consts.PlayerAciveDays, days);
        GetUserInfo().UserExtenInfo = extension.ToString(Formatting.None);
        SyncPlayerInfo();
    }

    /// <summary>
    /// Call this when the pass, the frame, the style of the name or the badge may have changed. Sends the profile if it is different
    /// now.
    /// </summary>
    public void UpdateUserExtenInfo(Action<bool>? onAnswered = null)
    {
        if (IsLoadUser && CreateExtension().ToString(Formatting.None) != GetUserInfo().UserExtenInfo) SyncPlayerInfo(onAnswered);
    }

    /// <param name="onAnswered">Called when the service has answered or can't be reached.</param>
    public void UpUserName(string name, Action? onAnswered = null)
    {
        Player.Name = name;
        Guild.SetPlayerName(name);
        SyncPlayerInfo(_ => onAnswered?.Invoke());
    }

    /// <summary>Changes the player's picture and sends the whole profile, including the rest of the look.</summary>
    /// <param name="onAnswered">Called when the service has answered or can't be reached.</param>
    public void UpUserIcon(string icon, Action? onAnswered = null)
    {
        GetUserInfo().Icon = icon;
        Player.UserIcon = icon;
        EventGlobal.DispatchEvent(EventEnum.UpdateUserIcon);
        SyncPlayerInfo(_ => onAnswered?.Invoke());
    }

    /// <param name="onAnswered">Called with the profile, or with null if the service can't be reached.</param>
    public void ReqUserInfo(Action<Profile?> onAnswered) => Guild.GetPlayerInfo(PlayerData.Id, (_, profile) => onAnswered(profile));
}
