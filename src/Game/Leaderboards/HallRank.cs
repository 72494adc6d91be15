namespace Tumbletray.Game;

/// <summary>The hall page with the leaderboards.</summary>
public sealed partial class HallRank : HallPage
{
    readonly RankBoard board;

    public HallRank() : base("leaderboard") => Children =
    [
        Sceneries.Create("leaderboard"),
        new RectNode { Inset = new(0, 30, 0, TabHeight + 30), Children = [board = new RankBoard()] },
    ];

    public override void OnOpened() => board.Open();

    /// <summary>Shows the best teams of the world.</summary>
    public void RunToTeamWorld() => board.Choose(RankType.TeamRank, RankState.WorldRank);
}
