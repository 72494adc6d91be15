using Com.Calvaro.Guild.P;

namespace Tumbletray.Game;

/// <summary>
/// The ranking of the team's members in a team event, best first. The player's own row is always visible. A spinner shows that the list is
/// loading. Dividing lines separate members whose score is too low for a prize, and a player who has changed teams.
/// <code>new MemberList(room, "shield") { Anchor = Anchor.Fill, PrizeOf = place => [new(ItemId.Coin, 500)] }</code>
/// </summary>
public sealed class MemberList : RectNode
{
    /// <summary>The seconds between two attempts to load the list.</summary>
    const float RetryDelay = 2;
    const int MaxAttempts = 21;

    readonly TeamRoom room;
    readonly RankList<PrizeRow> list;
    readonly Spinner spinner;
    int attempts;

    /// <param name="scorePicture">The name of the picture beside the scores.</param>
    public MemberList(TeamRoom room, string scorePicture)
    {
        this.room = room;
        Children =
        [
            list = new RankList<PrizeRow>(NewRow, Fill) { Anchor = Anchor.Fill, LineAbove = LineAbove },
            spinner = new Spinner(),
        ];
        this.WhileLive(
            () =>
            {
                room.Changed += Show;
                // The list may have arrived before the page opened.
                Show();
            },
            () => room.Changed -= Show);

        PrizeRow NewRow() => new(new PlayerRow(scorePicture) { CupTapped = UIRankView.OnShow, Tapped = static player => player.Open(ignoresOwnRow: true) });
    }

    /// <summary>Returns the score that a member needs for a prize.</summary>
    public Func<int> MinScore { get; init; } = static () => 1;

    /// <summary>Returns the prize for a place, from 1.</summary>
    public Func<int, IReadOnlyList<ItemAmount>> PrizeOf { get; init; } = static _ => [];

    /// <summary>Returns the dividing line above the members whose score is below <see cref="MinScore"/>; null for none.</summary>
    public Func<RankLine?> NoPrizeDivider { get; init; } = static () => null;

    /// <summary>Loads the list and tries again if there is no answer. Call it when the page opens.</summary>
    public void Load()
    {
        attempts = 0;
        Show();
        TryLoad();
    }

    void TryLoad()
    {
        if (!IsLive) return;
        room.LoadMembers(hasMembers =>
        {
            if (!hasMembers && ++attempts < MaxAttempts) this.After(RetryDelay, TryLoad);
            else spinner.Active = false;
        });
        spinner.Active = room.Members.Count == 0;
    }

    void Show()
    {
        var members = room.Members;
        list.Show(members.Count, ownIndex: members.ToList().FindIndex(TeamRows.IsOwn));
        if (members.Count > 0) spinner.Active = false;
    }

    void Fill(PrizeRow row, int i)
    {
        var member = room.Members[i];
        var prize = member.Score >= MinScore() ? PrizeOf(i + 1) : [];
        row.Show(i + 1, TeamRows.ToRankData(member), TeamRows.IsOwn(member), prize);
    }

    RankLine? LineAbove(int i)
    {
        var members = room.Members;
        if (i >= members.Count) return null;
        bool isLast = i == members.Count - 1;
        if (isLast && TeamRows.IsOwn(members[i]) && room.HasLeft) return new(TextId.YouLeftTheTeam, 0x7381B5);
        bool isFirstBelow = members[i].Score < MinScore() && (i == 0 || members[i - 1].Score >= MinScore());
        return isFirstBelow ? NoPrizeDivider() : null;
    }
}

/// <summary>Converts rows of the guild service to ranking rows.</summary>
public static class TeamRows
{
    public static bool IsOwn(PlayerActivity player) => player.Uid != "" && player.Uid == PlayerData.Id;

    public static RankData ToRankData(PlayerActivity player)
    {
        var look = IsOwn(player) ? PlayerLook.Own : PlayerLook.FromExtension(player.Extents);
        return new()
        {
            UID = player.Uid, Name = player.Name, Icon = player.Icon,
            Frame = look.Frame, NameStyle = look.NameStyle, UserBadge = look.Badge,
            Level = (int)Math.Clamp(player.Level, 0, int.MaxValue), Score = (int)Math.Clamp(player.Score, 0, int.MaxValue),
        };
    }

    public static RankData ToRankData(GuildActivity team) => new()
    {
        UID = team.Gid, TeamID = team.Gid, Name = team.Name, Logo = team.Icon, League = PlayerCard.LeagueOf(team.ExtendedInfo),
        Score = (int)Math.Clamp(team.Score, 0, int.MaxValue),
    };
}
