namespace Tumbletray.Game;

/// <summary>
/// The leaderboards as a page of their own, for links from outside the hall's page. It starts with the best of past months.
/// </summary>
public sealed partial class UIRankView : UIPage
{
    readonly RankBoard leaderboards;

    /// <summary>
    /// Players can go from the leaderboards to a team and from its members back to the leaderboards. The page is closed first, so that it
    /// always opens in front.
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
        leaderboards.Choose(RankType.PlayerRank, RankState.Fetch);
        leaderboards.Open();
    }
}
