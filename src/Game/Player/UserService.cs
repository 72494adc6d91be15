using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Tumbletray.Sdk;
using Profile = Com.Calvaro.Guild.P.Player;

namespace Tumbletray.Game;

/// <summary>
/// What others see of the player, as the guild service keeps it, and the lives that team mates have sent. Nothing of it is saved
/// here. Without the service there is a profile all the same, made of what the player has.
/// </summary>
public sealed class UserService : Singleton<UserService>
{
    const int MostGifts = 11;

    /// <summary>The life that is being taken: should the game end between the service's yes and the life, it comes at the next start.</summary>
    const string TakingKey = "TeamLifeTaking";

    readonly Dictionary<string, GiftsMsg> lifeLists = [];
    UserInfo? userInfo;
    bool isTaking;

    static QZGuildAgentMgr Guild => QZGuildAgentMgr.Instance;

    static UserModel Player => UserModel.Instance;

    /// <summary>The profile comes from the service.</summary>
    public bool IsLoadUser { get; private set; }

    private protected override void Begin()
    {
        EventGlobal.AddEvent(EventEnum.UIHomeEvent_LV, _ => UserUpLv());
        GameController.Instance.ReadDotMgr.Follow(RedDotType.LiveBank, GetHelpCount);
        // Mates also send lives while the player is elsewhere, and the line to them is closed.
        GameController.Instance.TimeUpdateMgr.MinutePlayed += () =>
        {
            if (Guild.IsGuildMember()) SyslifeGiftlist();
        };
    }

    public UserInfo GetUserInfo() => userInfo ??= new()
    {
        Name = Player.username, Region = LanguageController.Instance.GetRegion(), Icon = Player.UserIcon ?? "",
    };

    // Profile

    /// <summary>Fetches the profile, or makes it known to the service when the player is new there.</summary>
    /// <param name="call">Whether the service knows the player now.</param>
    internal void InitUser(Action<bool> call)
    {
        string id = Guild.GetUserId;
        Guild.GetPlayerInfo(id, (isAnswered, player) =>
        {
            // Only who surely isn't there is created: a lost answer must not blank what others see.
            if (!isAnswered)
            {
                call(false);
                return;
            }
            if (player is not null) Load(player);
            var info = GetUserInfo();
            info.UID = id;
            if (info.Icon == "") info.Icon = Player.UserIcon is { Length: > 0 } icon ? icon : $"{Host.Current.Random.Next(Utility.HeadIcons) + 1}";
            if (Player.UserIcon != info.Icon) Player.UserIcon = info.Icon;
            EventGlobal.DispatchEvent(EventEnum.UpdateUserIcon);
            SyncPlayerInfo(isTold =>
            {
                IsLoadUser |= isTold;
                call(isTold);
            });
            SyslifeGiftlist();
        });
    }

    void Load(Profile player)
    {
        var info = GetUserInfo();
        (info.TeamID, info.Help, info.UserExtenInfo) = (player.GuildId, (int)player.Help, player.ExtendedInfo);
        // What the player has chosen here may have reached nobody yet.
        if (player.UserIcon != "" && string.IsNullOrEmpty(Player.UserIcon)) info.Icon = player.UserIcon;
    }

    /// <summary>Tells the service how the player is and looks now.</summary>
    public void SyncPlayerInfo(Action<bool>? call = null)
    {
        var info = GetUserInfo();
        var card = Card();
        (info.Level, info.Name, info.UserExtenInfo) = (Player.CurLevel, Player.username, card.ToString(Formatting.None));
        Guild.SyncPlayerInfo(info.Level, info.Icon, info.Region, info.UserExtenInfo, PlayerCard.ActivityIn(card), call);
    }

    /// <summary>What the extension says, brought up to date. Entries of others in it stay.</summary>
    JObject Card()
    {
        JObject card = [];
        try
        {
            if (GetUserInfo().UserExtenInfo is { Length: > 0 } known) card = JObject.Parse(known);
        }
        catch (JsonException)
        {
            Log.Warning("player", "The profile's extension can't be read and begins anew");
        }
        card["UsePassVip"] = PassModel.Instance.Data.IsUnLockPay ? 1 : 0;
        card["HeadFrameIcon"] = Player.UserFarm;
        card["FrontNameSolt"] = Player.UserFront;
        card["UserBadge"] = Player.UserBadge;
        foreach (var entry in Features.Who<IProfileEntry>()) Guarded.Run("player", () => entry.WriteTo(card));
        return card;
    }

    /// <summary>The player has come to another level: that counts for how active the player was today.</summary>
    void UserUpLv()
    {
        if (!IsLoadUser || GetUserInfo().Level == Player.CurLevel) return;
        var card = Card();
        var days = card[PlayerCard.ActiveDays] as JObject ?? [];
        string today = Utility.GetBeforeDayStr(0);
        days[today] = days.Number(today) + 1;
        card[PlayerCard.ActiveDays] = Utility.DeleuserTimeOutData(Consts.PlayerAciveDays, days);
        GetUserInfo().UserExtenInfo = card.ToString(Formatting.None);
        SyncPlayerInfo();
    }

    /// <summary>Pass, frame, name plate or badge may have changed.</summary>
    public void UpdateUserExtenInfo(Action<bool>? call = null)
    {
        if (IsLoadUser && Card().ToString(Formatting.None) != GetUserInfo().UserExtenInfo) SyncPlayerInfo(call);
    }

    public void UpUserName(string name, Action? action = null)
    {
        Player.username = name;
        Guild.SetPlayerName(name);
        SyncPlayerInfo(_ => action?.Invoke());
        QZRankManager.Instance.UpDataSelfData();
    }

    public void UpUserIcon(string icon, Action? action = null)
    {
        GetUserInfo().Icon = icon;
        Player.UserIcon = icon;
        EventGlobal.DispatchEvent(EventEnum.UpdateUserIcon);
        SyncPlayerInfo(_ => action?.Invoke());
    }

    /// <param name="callBack">Null when the service can't be reached.</param>
    public void ReqUserInfo(Action<Profile?> callBack) => Guild.GetPlayerInfo(Guild.GetUserId, (_, player) => callBack(player));

    // Lives from team mates

    public int GetHelpCount() => lifeLists.Count;

    public IReadOnlyCollection<GiftsMsg> GetTeamLifeList() => lifeLists.Values;

    /// <summary>There is room for more, so the player may ask.</summary>
    public bool IsHelp() => lifeLists.Count < MostGifts;

    /// <summary>Asks the service which there are.</summary>
    public void SyslifeGiftlist(Action<bool>? call = null) => Guild.GetGiftsMsgList((isSucess, gifts) =>
    {
        if (isSucess)
        {
            lifeLists.Clear();
            foreach (var gift in gifts) lifeLists.TryAdd(gift.Id, gift);
            BringLost();
            TellOfLives();
        }
        call?.Invoke(isSucess);
    });

    void BringLost()
    {
        string id = Host.Current.Store.GetString(TakingKey);
        if (id == "" || isTaking) return;
        Host.Current.Store.SetString(TakingKey, "");
        if (!lifeLists.ContainsKey(id)) Player.OnAddCurrency(1, RewardType.RewardType_Power, ResChangeType.Lives);
    }

    public void AddLifePower(GiftsMsg giftsMsg)
    {
        if (lifeLists.TryAdd(giftsMsg.Id, giftsMsg)) TellOfLives();
    }

    /// <summary>Takes one. The service counts it first, so that it can't be taken twice; <paramref name="taken"/> comes only then.</summary>
    public void DelTeamLifeByKey(GiftsMsg msg, Action taken)
    {
        // One after another: with the first the player's lives may be full.
        if (isTaking) return;
        if (Host.Current.Store.GetString(TakingKey) is var open && open != "" && open != msg.Id)
        {
            // What became of the one before isn't known yet. The list tells, and brings it if it was counted.
            SyslifeGiftlist(isAnswered =>
            {
                if (isAnswered && lifeLists.ContainsKey(msg.Id) && !Player.IsFullPower()) DelTeamLifeByKey(msg, taken);
                else if (!isAnswered)
                {
                    UITipView.OnShow(I18N.GetText("ID718"));
                    TellOfLives();
                }
            });
            return;
        }
        isTaking = true;
        Host.Current.Store.SetString(TakingKey, msg.Id);
        // In the next frame that is saved.
        Host.Current.MainThread.Post(() => Guild.DelMsg(msg.Id, isSucess =>
        {
            isTaking = false;
            if (isSucess)
            {
                Host.Current.Store.SetString(TakingKey, "");
                lifeLists.Remove(msg.Id);
                taken();
            }
            else
            {
                UITipView.OnShow(I18N.GetText("ID718"));
                SyslifeGiftlist();
            }
            TellOfLives();
        }));
    }

    /// <summary>All of them go, unused.</summary>
    internal void ClearLifePower()
    {
        foreach (string id in lifeLists.Keys) Guild.DelMsg(id, static _ => { });
        lifeLists.Clear();
        TellOfLives();
    }

    /// <summary>Nothing of the player stays on this machine. The game ends, and the next one begins with somebody new.</summary>
    internal static void DeleteUser()
    {
        Host.Current.Store.Forget();
        Host.Current.IsOver = true;
    }

    static void TellOfLives()
    {
        EventGlobal.DispatchEvent(EventEnum.TeamLifeChange);
        GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.LiveBank);
    }
}
