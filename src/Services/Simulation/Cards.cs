using System.Security.Cryptography;
using System.Text;

namespace Tumbletray.Services;

/// <summary>How simulated players introduce themselves, in the texts that the game writes for a real one.</summary>
/// <param name="medalOf">A player's place among last month's best, worn for all to see.</param>
sealed class Cards(Settings settings, Func<string, int> medalOf)
{
    readonly Aes aes = Cipher(settings);
    readonly byte[] vector = Encoding.UTF8.GetBytes(settings.AesIv);

    static Aes Cipher(Settings settings)
    {
        var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(settings.AesKey);
        return aes;
    }

    /// <summary>Readable only for those who have the game's key.</summary>
    public string Hide(string json) => Convert.ToBase64String(aes.EncryptCbc(Encoding.UTF8.GetBytes(json), vector));

    /// <summary>On a board of players.</summary>
    public string OnBoard(Bot bot, (string Id, string Name, string Badge, string Extension) team) => Json.Object(
        ("geo", bot.Geo), ("userIcon", bot.Icon), ("teamName", team.Name ?? ""), ("teamIcon", team.Badge ?? ""), ("userName", bot.Name),
        ("UsePassVip", bot.HasPass ? 1 : 0), ("teamId", team.Id ?? ""), ("HeadFrameIcon", bot.Frame), ("FrontNameSolt", bot.NameStyle),
        ("TeamLvkey", Json.Number(team.Extension ?? "", "TeamLvkey", 1)), ("UserBadge", medalOf(bot.Uid)));

    /// <summary>In a room. One event reads the score under another name than the rest.</summary>
    public string InRoom(Bot bot, (string Id, string Name) team, long score, long since, long joined) => Hide(Json.Object([
        ("userId", bot.Uid), ("JionRoomTime", joined), ("userName", bot.Name), ("AcityBFProcessKey", score), ("Content", score),
        ("UsePassVip", bot.HasPass ? 1 : 0), ("FrontNameSolt", bot.NameStyle), ("HeadFrameIcon", bot.Frame), ("UserBadge", medalOf(bot.Uid)),
        ("userIcon", bot.Icon), ("SendSorceTime", since),
        .. team.Id is null ? [] : new (string, object)[] { ("teamId", team.Id), ("teamName", team.Name) }]));

    /// <summary>A line in the chat.</summary>
    /// <param name="kind">
    /// 0 for talk, 1 for a season pass that brings the team coins, 2 to 4 for a team pack that brings it lives, 5 for the day's tasks in a heist.
    /// </param>
    public string Line(Bot bot, string text, int kind = 0) => Json.Object(
        ("userName", bot.Name), ("userIcon", bot.Icon), ("Content", text), ("TextType", kind),
        ("UsePassVip", bot.HasPass ? 1 : 0), ("FrontNameSolt", bot.NameStyle), ("HeadFrameIcon", bot.Frame), ("UserBadge", medalOf(bot.Uid)));

    /// <summary>Asks the team for five lives.</summary>
    public string HelpRequest(Bot bot) => Json.Object(("type", Life.Lives), ("target", 5), ("received", 0), ("extentinfo", Hide(Json.Object(
        ("userName", bot.Name), ("userIcon", bot.Icon), ("UsePassVip", bot.HasPass ? 1 : 0),
        ("FrontNameSolt", bot.NameStyle), ("HeadFrameIcon", bot.Frame), ("UserBadge", medalOf(bot.Uid))))));

    /// <summary>One life for who asked.</summary>
    public string Gift(Bot bot, long kind) => Json.Object(("type", kind), ("count", 1), ("fname", bot.Name), ("extentinfo", Hide(Json.Object(
        ("UsePassVip", bot.HasPass ? 1 : 0), ("FrontNameSolt", bot.NameStyle), ("userIcon", bot.Icon),
        ("HeadFrameIcon", bot.Frame), ("UserBadge", medalOf(bot.Uid))))));
}
