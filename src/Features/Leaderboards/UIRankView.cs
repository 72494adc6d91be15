namespace Tumbletray.Game;

/// <summary>
/// The leaderboards as a page of their own, for links from outside the hall's page. It starts with the masters.
/// </summary>
public sealed partial class UIRankView : UIPage
{
    readonly RankBoard leaderboards;

    /// <summary>
    /// Opens the page in front. It may already be open behind others, if the player went from the leaderboards to a team and from a member back
    /// to the leaderboards, so it is closed first.
    /// </summary>
    public static void OnShow()
    {
        UIManager.Instance.Hide<UIRankView>();
        UIManager.Instance.Show<UIRankView>();
    }

    public UIRankView() : base("leaderboard", 0x4A83F5, TextId.Ranks) =>
        Content = [new RectNode { Inset = new(0, HeadHeight, 0, 0), Children = [leaderboards = new RankBoard()] }];

    protected override void Refresh()
    {
        leaderboards.Choose(RankType.PlayerRank, RankScope.Masters);
        leaderboards.Open();
    }
}
