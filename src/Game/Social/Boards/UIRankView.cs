namespace Tumbletray.Game;

/// <summary>The ranks on a page of their own, for those who lead there from elsewhere. It begins with the best of last months.</summary>
public sealed class UIRankView : UIPage
{
    readonly RankBoard board;

    /// <summary>From the ranks one comes to a team, and from its members to the ranks again: each time they open in front.</summary>
    public static void OnShow()
    {
        UIManager.Instance.Hide<UIRankView>();
        UIManager.Instance.Show<UIRankView>();
    }

    public UIRankView() : base("leaderboard", 0x4A83F5, "ID30015") =>
        Content = [new RectNode { Inset = new(0, HeadHeight, 0, 0), Children = [board = new RankBoard()] }];

    protected override void Refresh()
    {
        board.Choose(RankType.PlayerRank, RankState.Fetch);
        board.Open();
    }

    [PictureScene("ranks-view")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        OnShow();
    }
}
