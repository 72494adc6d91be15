using System.Security.Cryptography;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>What the game tells other players' games about its own player, and how it reads what they tell.</summary>
static class PlayerCard
{
    /// <summary>Keys under which events keep a player's score.</summary>
    const string Score = "AcityBFProcessKey", TreasureScore = "Content";

    /// <summary>How many levels a player has won on each of the last days, and in which league a team plays.</summary>
    public const string ActiveDays = "PlayerAcive_index", TeamLevel = "TeamLvkey";

    /// <summary>For a room, readable only by the game.</summary>
    /// <param name="joined">When the player came into it; 0 in all later cards.</param>
    public static string InRoom(long score, long joined)
    {
        var card = Player();
        card["userId"] = QZRankManager.Instance.AdJustId;
        if (joined > 0) card["JionRoomTime"] = joined;
        card["SendSorceTime"] = GameTime.Seconds;
        card[Score] = card[TreasureScore] = score;
        if (Team is { } team) (card["teamId"], card["teamName"]) = (team.Id, team.Name);
        return AESUtil.Encrypt(Text(card), MVCManager.Instance.AesIv, MVCManager.Instance.AesKey);
    }

    /// <summary>For a board of players or teams.</summary>
    public static string OnBoard(int teamLv)
    {
        var card = Player();
        card["geo"] = QZRankManager.Instance.GeoStr;
        card[TeamLevel] = Math.Clamp(teamLv, 1, 5);
        (card["teamId"], card["teamName"], card["teamIcon"]) = (Team?.Id ?? "", Team?.Name ?? "", Team?.Badge ?? "");
        return Text(card);
    }

    /// <summary>The same with what a board of teams shows.</summary>
    public static string OfTeam(int teamLv)
    {
        var card = JObject.Parse(OnBoard(teamLv));
        card["userId"] = QZRankManager.Instance.AdJustId;
        card["PlayerLevers"] = UserModel.Instance.CurLevel;
        card["GuildPlayers"] = Team?.Count ?? 0;
        return Text(card);
    }

    /// <summary>With what the player says to the team.</summary>
    /// <param name="kind">What it is about, see <see cref="MessageInfo.TextType"/>.</param>
    public static string InChat(string text, int kind)
    {
        var card = Player();
        (card["Content"], card["TextType"]) = (text, kind);
        return Text(card);
    }

    /// <summary>For who asks for lives or gives one, readable only by the game.</summary>
    public static string ForHelp() => AESUtil.Encrypt(Text(Player()), MVCManager.Instance.AesIv, MVCManager.Instance.AesKey);

    /// <summary>The player's, if he is in one.</summary>
    public static Com.Calvaro.Guild.P.GuildInfo? Team => QZGuildAgent.isGuildMember() ? QZGuildAgent.getMyGuild() : null;

    static JObject Player()
    {
        var look = PlayerLook.Own;
        return new()
        {
            ["userName"] = UserModel.Instance.username, ["userIcon"] = look.Icon, ["HeadFrameIcon"] = look.Frame, ["FrontNameSolt"] = look.Front,
            ["UserBadge"] = look.Badge, ["UsePassVip"] = PassModel.Instance.Data.IsUnLockPay ? 1 : 0,
        };
    }

    static string Text(JObject card) => card.ToString(Formatting.None);

    /// <summary>Encrypted or not. Others may have written anything: what is no card is null.</summary>
    public static JObject? Read(string? text)
    {
        if (string.IsNullOrEmpty(text)) return null;
        try
        {
            string json = text.StartsWith('{') ? text : AESUtil.Decrypt(text, MVCManager.Instance.AesIv, MVCManager.Instance.AesKey);
            // What looks like a date stays as it was written.
            using var reader = new JsonTextReader(new StringReader(json)) { DateParseHandling = DateParseHandling.None };
            return JObject.Load(reader);
        }
        catch (Exception e) when (e is JsonException or FormatException or CryptographicException)
        {
            return null;
        }
    }

    /// <summary>Levels won in the last days.</summary>
    public static int ActivityIn(JObject? card) => card?[ActiveDays] is JObject days ? Utility.GetuserTimeData(Consts.PlayerAciveDays, days) : 0;

    /// <summary>The league of a team, from its extension.</summary>
    public static int LeagueOf(string? team) => Math.Max(Read(team)?.Number(TeamLevel) ?? 1, 1);

    public static string Text(this JObject card, string key) => card[key] is JValue value ? $"{value}" : "";

    public static int Number(this JObject card, string key) => int.TryParse(card.Text(key), out int number) ? number : 0;

    public static long LongNumber(this JObject card, string key) => long.TryParse(card.Text(key), out long number) ? number : 0;

    /// <summary>A player in a room; null when the card isn't that player's.</summary>
    /// <param name="userId">Who it is by the service, which alone knows.</param>
    public static AcictyInfo? Member(string userId, string text) => Read(text) is { } card && card.Text("userId") == userId ? new()
    {
        UserId = userId, UseName = card.Text("userName"), TeamID = card.Text("teamId"), TeamName = card.Text("teamName"),
        Icon = card.Text("userIcon"), HeadFram = card.Number("HeadFrameIcon"), Front = card.Number("FrontNameSolt"),
        UserBadge = card.Number("UserBadge"), PassVip = card.Number("UsePassVip"),
        AcititySorce = Math.Max(card.Number(Score), 0), SendTime = card.LongNumber("SendSorceTime"), JionTime = card.LongNumber("JionRoomTime"),
    }
    : null;

    /// <summary>A player on a board, still without a score; null when nobody can be made out. Old games have put slashes between the parts.</summary>
    public static RankData? Row(string userId, string text)
    {
        if (Read(text) is not { } card)
            return text.Split('/') is [var name, var region, .. var more]
                ? new() { UID = userId, Name = name, Region = region, Icon = IconOr(more.ElementAtOrDefault(0), userId), TeamName = more.ElementAtOrDefault(1) }
                : null;
        return new()
        {
            UID = userId, Name = card.Text("userName"), Region = card.Text("geo"),
            Icon = IconOr(card.Text("userIcon"), userId), HeadFrame = card.Number("HeadFrameIcon"), NameFront = card.Number("FrontNameSolt"),
            UserBadge = card.Number("UserBadge"), vipStatus = card.Number("UsePassVip"),
            TeamID = card.Text("teamId"), TeamNew = card.Text("teamId"), TeamName = card.Text("teamName"),
            Logo = card.Text("teamIcon"), LogoFrameLv = card.Number(TeamLevel),
        };
    }

    /// <summary>Who has chosen no picture gets one, always the same.</summary>
    static string IconOr(string? icon, string userId) => icon is { Length: > 0 } ? icon : $"{userId.Sum(static letter => letter) % Utility.HeadIcons + 1}";
}
