namespace Tumbletray.Game;

/// <summary>The hall page with the leaderboards.</summary>
public sealed partial class HallRank : HallPage
{
    readonly RankBoard leaderboards;

    public HallRank() : base("leaderboard") => Children =
    [
        Sceneries.Create("leaderboard"),
        new RectNode { Inset = new(0, 30, 0, TabHeight + 30), Children = [leaderboards = new RankBoard()] },
    ];

    public override void OnOpened() => leaderboards.Open();

    /// <summary>Shows the best teams of the world.</summary>
    public void RunToTeamWorld() => leaderboards.Choose(RankType.TeamRank, RankScope.WorldRank);
}
