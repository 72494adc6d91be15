namespace Tumbletray.Game;

/// <summary>
/// The look of any player. An empty icon means no picture. 0 means the plain frame, the plain style of the name, or no badge. A badge is
/// the medal for a place among last month's masters, from 1 to 3.
/// </summary>
public sealed record PlayerLook(string Icon, int Frame, int NameStyle, int Badge)
{
    /// <summary>The frame that comes with the golden pass.</summary>
    public const int PassFrame = 1;

    public static readonly PlayerLook Plain = new("", Frame: 0, NameStyle: 0, Badge: 0);

    /// <summary>The current look of the player at this machine.</summary>
    public static PlayerLook Own
    {
        get
        {
            var player = UserModel.Instance;
            // A damaged record could have a badge for which there is no picture.
            int badge = Math.Min(player.UserBadge, PlayerPicture.Badges.Count);
            return new(player.UserIcon ?? "", player.Frame, player.NameStyle, badge);
        }
    }

    /// <summary>
    /// Returns the look of a player in a leaderboard. The player at this machine has the current look, whatever the service remembers.
    /// </summary>
    public static PlayerLook Of(RankData row)
    {
        bool isOwnRow = !row.IsTeam && row.UID == PlayerData.Id;
        return isOwnRow ? Own : new(row.Icon ?? "", row.Frame, row.NameStyle, BadgeOf(row));
    }

    /// <summary>
    /// Returns a player's badge, which is the place among last month's masters. Each player's game reports its own badge and could cheat, so as
    /// soon as the masters are known, nobody else has one.
    /// </summary>
    static int BadgeOf(RankData row)
    {
        if (row.UserBadge <= 0 || Participants.Find<IMonthlyRanking>() is not { AreMastersKnown: true } ranking) return row.UserBadge;
        return Math.Max(ranking.GetPlaceLastMonth(row.UID, isTeam: false), 0);
    }
}
