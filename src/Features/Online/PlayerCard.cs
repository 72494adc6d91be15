using System.Security.Cryptography;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>
/// The data about the player that this game sends to other players' games, and how it reads theirs. A card is JSON and can be encrypted.
/// </summary>
static class PlayerCard
{
    /// <summary>
    /// The keys for a player's score: the usual one, and the one of the treasure hunt. The cards made here contain it under both, those of
    /// other games possibly only under one.
    /// </summary>
    const string ScoreKey = "AcityBFProcessKey", TreasureScoreKey = "Content";

    /// <summary>
    /// The key for the number of levels that a player has won on each of the last days. It isn't part of the cards made here:
    /// <see cref="UserService"/> writes it into the extension of the player's profile.
    /// </summary>
    public const string ActiveDaysKey = "PlayerAcive_index";

    public const string TeamLeagueKey = "TeamLvkey";

    /// <summary>Returns the card for a room of an event, which is encrypted.</summary>
    /// <param name="joinTime">When the player joined the room, in seconds since 1970; 0 in all later cards.</param>
    public static string ForRoom(long score, long joinTime)
    {
        var card = CreateCard();
        card["userId"] = PlayerData.Id;
        if (joinTime > 0) card["JionRoomTime"] = joinTime;
        card["SendSorceTime"] = GameTime.Seconds;
        card[ScoreKey] = score;
        card[TreasureScoreKey] = score;
        if (Team is { } team)
        {
            card["teamId"] = team.Id;
            card["teamName"] = team.Name;
        }
        return Encrypt(card);
    }

    /// <summary>The player's country, as a code of two letters. The leaderboard of a country needs one even if this machine doesn't name any.</summary>
    public static string Country => Schedule.Instance.GetGeoStr() is { Length: > 0 } country ? country : "US";

    /// <summary>Returns the card for a leaderboard of players.</summary>
    /// <param name="league">The league of the player's team, from 1 to 5.</param>
    public static string ForLeaderboard(int league)
    {
        var card = CreateCard();
        card["geo"] = Country;
        card[TeamLeagueKey] = league;
        card["teamId"] = Team?.Id ?? "";
        card["teamName"] = Team?.Name ?? "";
        card["teamIcon"] = Team?.Badge ?? "";
        return ToText(card);
    }

    /// <summary>Returns the card for a leaderboard of teams, which adds the number of members.</summary>
    public static string ForTeamLeaderboard(int league)
    {
        var card = JObject.Parse(ForLeaderboard(league));
        card["userId"] = PlayerData.Id;
        card["PlayerLevers"] = UserModel.Instance.CurLevel;
        card["GuildPlayers"] = Team?.Count ?? 0;
        return ToText(card);
    }

    /// <summary>Returns the card for a chat message, which contains its text.</summary>
    /// <param name="subject">The subject of the message, a <see cref="MessageInfo.TextType"/>.</param>
    public static string ForChat(string text, int subject)
    {
        var card = CreateCard();
        card["Content"] = text;
        card["TextType"] = subject;
        return ToText(card);
    }

    /// <summary>Returns the card for asking for lives or giving one, which is encrypted.</summary>
    public static string ForHelp() => Encrypt(CreateCard());

    /// <summary>The player's team; null without one.</summary>
    public static Com.Calvaro.Guild.P.GuildInfo? Team => QZGuildAgent.isGuildMember() ? QZGuildAgent.getMyGuild() : null;

    static JObject CreateCard()
    {
        var look = PlayerLook.Own;
        return new()
        {
            ["userName"] = UserModel.Instance.Name,
            ["userIcon"] = look.Icon,
            ["HeadFrameIcon"] = look.Frame,
            ["FrontNameSolt"] = look.NameStyle,
            ["UserBadge"] = look.Badge,
            ["UsePassVip"] = UserModel.Instance.HasGoldenPass ? 1 : 0,
        };
    }

    static string ToText(JObject card) => card.ToString(Formatting.None);

    static string Encrypt(JObject card) => AESUtil.Encrypt(ToText(card), AppSettings.Instance.AesIv, AppSettings.Instance.AesKey);

    /// <summary>Reads a card, encrypted or not. Returns null for any other text, because other players may have sent anything.</summary>
    public static JObject? Read(string? text)
    {
        if (string.IsNullOrEmpty(text)) return null;
        try
        {
            string json = text.StartsWith('{') ? text : AESUtil.Decrypt(text, AppSettings.Instance.AesIv, AppSettings.Instance.AesKey);
            // Keep texts that look like dates as they are.
            using var reader = new JsonTextReader(new StringReader(json)) { DateParseHandling = DateParseHandling.None };
            return JObject.Load(reader);
        }
        catch (Exception e) when (e is JsonException or FormatException or CryptographicException)
        {
            return null;
        }
    }

    extension(PlayerLook)
    {
        /// <summary>
        /// Reads the look from the profile extension that another player's game has written, encrypted or not. Whatever can't be read gives
        /// the plain look.
        /// </summary>
        public static PlayerLook FromExtension(string? extension) => Read(extension) is { } card ? PlayerLook.FromCard(card) : PlayerLook.Plain;

        public static PlayerLook FromCard(JObject card) =>
            new(card.Text("userIcon"), card.Number("HeadFrameIcon"), card.Number("FrontNameSolt"), card.Number("UserBadge"));
    }

    /// <summary>Returns the number of levels won in the last days, from the extension of a profile.</summary>
    public static int RecentWinsIn(JObject? extension) =>
        extension?[ActiveDaysKey] is JObject days ? Utility.GetuserTimeData(Consts.PlayerAciveDays, days) : 0;

    /// <summary>Returns a team's league from its additional data; 1 if it isn't known.</summary>
    public static int LeagueOf(string? extendedInfo) => Math.Max(Read(extendedInfo)?.Number(TeamLeagueKey) ?? 1, 1);

    /// <summary>Returns a text from a card; empty if it is missing.</summary>
    public static string Text(this JObject card, string key) => card[key] is JValue value ? $"{value}" : "";

    /// <summary>Returns a number from a card; 0 if it is missing or no number.</summary>
    public static int Number(this JObject card, string key) => int.TryParse(card.Text(key), out int number) ? number : 0;

    public static long LongNumber(this JObject card, string key) => long.TryParse(card.Text(key), out long number) ? number : 0;

    /// <summary>Reads the card of a player in a room. Returns null if it isn't that player's card.</summary>
    /// <param name="userId">The player's ID according to the service. The one in the card can't be trusted.</param>
    public static RoomPlayer? ReadRoomPlayer(string userId, string text)
    {
        if (Read(text) is not { } card || card.Text("userId") != userId) return null;
        return new()
        {
            UserId = userId,
            Name = card.Text("userName"),
            Icon = card.Text("userIcon"),
            Frame = card.Number("HeadFrameIcon"),
            NameStyle = card.Number("FrontNameSolt"),
            UserBadge = card.Number("UserBadge"),
            PassVip = card.Number("UsePassVip"),
            TeamID = card.Text("teamId"),
            TeamName = card.Text("teamName"),
            Score = Math.Max(card.Number(card.ContainsKey(ScoreKey) ? ScoreKey : TreasureScoreKey), 0),
            ScoreTime = card.LongNumber("SendSorceTime"),
            JionTime = card.LongNumber("JionRoomTime"),
        };
    }

    /// <summary>Reads the card of a player on a leaderboard, without the score. Returns null if it can't be read.</summary>
    public static RankData? ReadRow(string userId, string text)
    {
        if (Read(text) is not { } card) return ReadOldRow(userId, text);
        return new()
        {
            UID = userId,
            Name = card.Text("userName"),
            Region = card.Text("geo"),
            Icon = IconOrDefault(card.Text("userIcon"), userId),
            Frame = card.Number("HeadFrameIcon"),
            NameStyle = card.Number("FrontNameSolt"),
            UserBadge = card.Number("UserBadge"),
            vipStatus = card.Number("UsePassVip"),
            // Both TeamID and TeamNew are the team's ID.
            TeamID = card.Text("teamId"),
            TeamNew = card.Text("teamId"),
            TeamName = card.Text("teamName"),
            Logo = card.Text("teamIcon"),
            League = card.Number(TeamLeagueKey),
        };
    }

    /// <summary>Reads a card of an old version of the game: the name, the country, the picture and the team's name, separated by slashes.</summary>
    static RankData? ReadOldRow(string userId, string text)
    {
        string[] parts = text.Split('/');
        if (parts.Length < 2) return null;
        return new()
        {
            UID = userId,
            Name = parts[0],
            Region = parts[1],
            Icon = IconOrDefault(parts.ElementAtOrDefault(2), userId),
            TeamName = parts.ElementAtOrDefault(3),
        };
    }

    /// <summary>Returns the player's picture. Players who haven't chosen one get one by their ID, so that it is always the same.</summary>
    static string IconOrDefault(string? icon, string userId)
    {
        if (!string.IsNullOrEmpty(icon)) return icon;
        int sumOfCharacters = userId.Sum(static character => character);
        return $"{sumOfCharacters % Utility.HeadIconCount + 1}";
    }
}
