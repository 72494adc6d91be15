using System.Security.Cryptography;
using System.Text;
using Tumbletray.Sdk;

namespace Tumbletray.Services;

/// <summary>
/// The kinds of chat messages, with the numbers that the game uses. For all but the first, games show texts of their own instead of the message's.
/// </summary>
enum ChatKind
{
    Text = 0,

    /// <summary>A member has bought the season pass, which brings teammates coins.</summary>
    SeasonPass = 1,

    /// <summary>A member has bought one of the three team packs, which bring teammates unlimited lives for some time.</summary>
    LargePack = 2, MediumPack = 3, SmallPack = 4,

    /// <summary>A member has completed all daily tasks in a heist.</summary>
    HeistTasks = 5,
}

/// <summary>
/// Creates the JSON with which simulated players introduce themselves. The keys, misspelt ones included, are those that the game uses for real ones.
/// </summary>
/// <param name="medalOf">Returns a player's place among last month's top three, which all others see as a medal.</param>
sealed class BotJson(Settings settings, Func<string, int> medalOf)
{
    readonly Aes aes = CreateAes(settings);
    readonly byte[] initialisationVector = Encoding.UTF8.GetBytes(settings.AesIv);

    static Aes CreateAes(Settings settings)
    {
        var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(settings.AesKey);
        return aes;
    }

    /// <summary>Encrypts a text so that only games can read it.</summary>
    public string Encrypt(string json) => Convert.ToBase64String(aes.EncryptCbc(Encoding.UTF8.GetBytes(json), initialisationVector));

    /// <summary>Returns the player's card on a leaderboard.</summary>
    /// <param name="team">The default value if the player has no team.</param>
    public string ForLeaderboard(Bot bot, (string Id, string Name, string Badge, string Extension) team) => Json.Object(
        ("geo", bot.Geo), ("userIcon", bot.Icon), ("teamName", team.Name ?? ""), ("teamIcon", team.Badge ?? ""), ("userName", bot.Name),
        ("UsePassVip", bot.HasPass ? 1 : 0), ("teamId", team.Id ?? ""), ("HeadFrameIcon", bot.Frame), ("FrontNameSolt", bot.NameStyle),
        ("TeamLvkey", Json.Number(team.Extension ?? "", "TeamLvkey", 1)), ("UserBadge", medalOf(bot.Uid)));

    /// <summary>
    /// Returns the player's card in a race room. It contains the score twice, because one event reads it under another name.
    /// </summary>
    /// <param name="team">The default value if the player has no team.</param>
    /// <param name="scoredAt">When the player reached the score, in Unix seconds, like <paramref name="joinedAt"/>.</param>
    public string ForRoom(Bot bot, (string Id, string Name) team, long score, long scoredAt, long joinedAt)
    {
        (string, object)[] teamPairs = team.Id is null ? [] : [("teamId", team.Id), ("teamName", team.Name)];
        return Encrypt(Json.Object([
            ("userId", bot.Uid), ("JionRoomTime", joinedAt), ("userName", bot.Name), ("AcityBFProcessKey", score), ("Content", score),
            ("UsePassVip", bot.HasPass ? 1 : 0), ("FrontNameSolt", bot.NameStyle), ("HeadFrameIcon", bot.Frame), ("UserBadge", medalOf(bot.Uid)),
            ("userIcon", bot.Icon), ("SendSorceTime", scoredAt), .. teamPairs]));
    }

    public string ChatMessage(Bot bot, string text, ChatKind kind = ChatKind.Text) => Json.Object(
        ("userName", bot.Name), ("userIcon", bot.Icon), ("Content", text), ("TextType", (int)kind),
        ("UsePassVip", bot.HasPass ? 1 : 0), ("FrontNameSolt", bot.NameStyle), ("HeadFrameIcon", bot.Frame), ("UserBadge", medalOf(bot.Uid)));

    /// <summary>Returns a request for lives.</summary>
    public string HelpRequest(Bot bot)
    {
        string player = Json.Object(
            ("userName", bot.Name), ("userIcon", bot.Icon), ("UsePassVip", bot.HasPass ? 1 : 0),
            ("FrontNameSolt", bot.NameStyle), ("HeadFrameIcon", bot.Frame), ("UserBadge", medalOf(bot.Uid)));
        return Json.Object(("type", SharedRules.LivesHelpType), ("target", SharedRules.LivesPerRequest), ("received", 0), ("extentinfo", Encrypt(player)));
    }

    /// <summary>Returns one life for a player who asked for it.</summary>
    /// <param name="helpType">The kind of help that was asked for.</param>
    public string HelpGift(Bot bot, long helpType)
    {
        string player = Json.Object(
            ("UsePassVip", bot.HasPass ? 1 : 0), ("FrontNameSolt", bot.NameStyle), ("userIcon", bot.Icon),
            ("HeadFrameIcon", bot.Frame), ("UserBadge", medalOf(bot.Uid)));
        return Json.Object(("type", helpType), ("count", 1), ("fname", bot.Name), ("extentinfo", Encrypt(player)));
    }
}
