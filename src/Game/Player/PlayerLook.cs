using Newtonsoft.Json.Linq;

namespace Tumbletray.Game;

/// <summary>How a player looks, whoever it is. Picture "" is none; frame, name plate and badge 0 are everybody's.</summary>
public sealed record PlayerLook(string Icon, int Frame, int Front, int Badge)
{
    public static readonly PlayerLook Plain = new("", 0, 0, 0);

    /// <summary>As the player at this machine looks now.</summary>
    public static PlayerLook Own
    {
        get
        {
            var player = UserModel.Instance;
            return new(player.UserIcon ?? "", player.UserFarm, player.UserFront, Math.Min(player.UserBadge, 3));
        }
    }

    /// <summary>The player at this machine looks as he does now, whatever a service remembers.</summary>
    public static PlayerLook Of(RankData row) =>
        !row.IsTeam && row.UID == QZRankManager.Instance.AdJustId ? Own : new(row.Icon ?? "", row.HeadFrame, row.NameFront, BadgeOf(row));

    /// <summary>Anybody can say that he has a medal. As soon as it is known who has won them, only that counts.</summary>
    static int BadgeOf(RankData row)
    {
        bool areWinnersKnown = HallRankModel.Instance.Data.resultDataRank.Count > 0;
        return row.UserBadge > 0 && areWinnersKnown ? Math.Max(HallRankModel.Instance.CheckIsMaster(row.UID, isGuild: false), 0) : row.UserBadge;
    }

    /// <summary>From the extension that the other player's game has written, encrypted or not. It may be anything; what can't be read is plain.</summary>
    public static PlayerLook Read(string? extension) => PlayerCard.Read(extension) is { } card ? On(card) : Plain;

    internal static PlayerLook On(JObject card) =>
        new(card.Text("userIcon"), card.Number("HeadFrameIcon"), card.Number("FrontNameSolt"), card.Number("UserBadge"));
}
