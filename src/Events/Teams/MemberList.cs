using Com.Calvaro.Guild.P;

namespace Tumbletray.Game;

/// <summary>
/// The ranking of the team's members in a team event, best first. The player's own row is always visible. A spinner shows that the list is
/// loading. Dividing lines separate members whose score is too low for a prize, and a player who has left the team.
/// <code>new MemberList(room, "shield") { Anchor = Anchor.Fill, PrizeOf = place => [new(Prop.Coins, 500)] }</code>
/// </summary>
public sealed class MemberList : RectNode
{
    const float AskAgain = 2;
    const int MostQuestions = 21;

    readonly TeamRoom room;
    readonly RankList<PrizedRow> list;
    readonly Spinner waiting;
    int questions;

    /// <param name="thing">The icon of the points.</param>
    public MemberList(TeamRoom room, string thing)
    {
        this.room = room;
        Children =
        [
            list = new RankList<PrizedRow>(NewRow, Fill) { Anchor = Anchor.Fill, LineAbove = LineAbove },
            waiting = new Spinner(),
        ];
        this.WhileLive(
            () =>
            {
                room.Changed += Show;
                // The list may have arrived before the page opened.
                Show();
            },
            () => room.Changed -= Show);

        PrizedRow NewRow() => new(new(thing) { CupTouched = UIRankView.OnShow, Touched = static who => who.Open(staysHere: true) });
    }

    /// <summary>Returns the score that a member needs for a prize.</summary>
    public Func<int> Least { get; init; } = static () => 1;

    /// <summary>Returns the prize for a place, from 1.</summary>
    public Func<int, IReadOnlyList<PropsClass>> PrizeOf { get; init; } = static _ => [];

    /// <summary>Returns the dividing line above the members whose score is below <see cref="Least"/>; null for none.</summary>
    public Func<RankLine?> LeastLine { get; init; } = static () => null;

    /// <summary>Loads the list and tries again if there is no answer. Call it when the page opens.</summary>
    public void Ask()
    {
        questions = 0;
        Show();
        Try();
    }

    void Try()
    {
        if (!IsLive) return;
        room.AskMembers(isNews =>
        {
            if (!isNews && ++questions < MostQuestions) this.After(AskAgain, Try);
            else waiting.Active = false;
        });
        waiting.Active = room.Members.Count == 0;
    }

    void Show()
    {
        var players = room.Members;
        int own = players.TakeWhile(static player => !TeamRows.IsOwn(player)).Count();
        list.Show(players.Count, own < players.Count ? own : -1);
        if (players.Count > 0) waiting.Active = false;
    }

    void Fill(PrizedRow row, int i)
    {
        var player = room.Members[i];
        row.Show(i + 1, TeamRows.Of(player), TeamRows.IsOwn(player), player.Score >= Least() ? PrizeOf(i + 1) : []);
    }

    RankLine? LineAbove(int i)
    {
        var players = room.Members;
        if (i >= players.Count) return null;
        if (i == players.Count - 1 && TeamRows.IsOwn(players[i]) && room.HasLeft) return new("ID32703", 0x7381B5);
        return players[i].Score < Least() && (i == 0 || players[i - 1].Score >= Least()) ? LeastLine() : null;
    }
}

/// <summary>Converts rows of the guild service to ranking rows.</summary>
public static class TeamRows
{
    public static bool IsOwn(PlayerActivity player) => player.Uid != "" && player.Uid == QZGuildAgentMgr.Instance.GetUserId;

    public static RankData Of(PlayerActivity player)
    {
        var look = IsOwn(player) ? PlayerLook.Own : PlayerLook.Read(player.Extents);
        return new()
        {
            UID = player.Uid, Name = player.Name, Icon = player.Icon,
            HeadFrame = look.Frame, NameFront = look.Front, UserBadge = look.Badge,
            Level = (int)Math.Clamp(player.Level, 0, int.MaxValue), Score = (int)Math.Clamp(player.Score, 0, int.MaxValue),
        };
    }

    public static RankData Of(GuildActivity team) => new()
    {
        UID = team.Gid, TeamID = team.Gid, Name = team.Name, Logo = team.Icon, LogoFrameLv = PlayerCard.LeagueOf(team.ExtendedInfo),
        Score = (int)Math.Clamp(team.Score, 0, int.MaxValue),
    };
}
