namespace Tumbletray.Game;

/// <summary>Invites a team to the great voyage.</summary>
public sealed class UINaviResu : UIEventStart
{
    static NaviResuModel Voyage => NaviResuModel.Instance;

    public static void OnShow(Action? closed = null) => UIManager.Instance.Show<UINaviResu>(closed: closed);

    public UINaviResu() : base("ID32670", new("beach", 540) { Crowd = [Stage.Standing("sailboat", 430)] })
    {
        Room = 670;
        Sentence.SetKeyId("ID32671");
    }

    protected override long SecondsLeft => Voyage.SecondsLeft;

    protected override void Refresh()
    {
        base.Refresh();
        StartBtn.Text.SetKeyId(!QZGuildAgentMgr.Instance.IsGuildMember() ? "ID427" : SecondsLeft < 1 ? "ID157" : "ID32");
    }

    protected override void Begin(Action next)
    {
        if (!QZGuildAgentMgr.Instance.IsGuildMember()) UIHallView.Instance?.Jump(OpenType.Team);
        else if (Voyage.Data.isLeaveGuide) UITipView.OnShow(I18N.GetText("ID683"));
        else
        {
            Voyage.ChangeStartStatus();
            UINaviRank.OnShow(next);
            return;
        }
        next();
    }

    [PictureScene("voyage-start")]
    static void Picture(Host host)
    {
        HallScenes.Stand(host);
        OnShow();
    }
}

/// <summary>The crew: how far its finds have come, and who has found most. Those who have found nothing stand below a line.</summary>
public sealed class UINaviRank : UIListPage
{
    readonly MilestoneBar boxes;
    readonly RankList<PlayerRow> rows;

    static NaviResuModel Voyage => NaviResuModel.Instance;

    public static void OnShow(Action? closed = null) => UIManager.Instance.Show<UINaviRank>(closed: closed);

    public UINaviRank() : base("voyage", 0x2C88BC, "ID32670", headerHeight: 300, secondsLeft: static () => Voyage.SecondsLeft, help: static () => UINoteView.OnShow("ID32670", "ID32671", "sailboat"))
    {
        Header.Children = [boxes = new MilestoneBar("anchor", Open) { Size = new(800, 58), Offset = new(40, -20) }];
        List.Children =
        [
            rows = new RankList<PlayerRow>(static () => new("anchor"), static (row, i) => row.Show(i + 1, new() { Name = Voyage.Standing[i].Name, Icon = Voyage.Standing[i].Icon }, isOwn: i == Voyage.OwnRow, Voyage.Standing[i].Score))
            {
                Anchor = Anchor.Fill, LineAbove = static i => i > 0 && Voyage.Standing[i].Score == 0 && Voyage.Standing[i - 1].Score > 0 ? new("ID963", 0x2C88BC) : null,
            },
        ];
    }

    protected override void Refresh()
    {
        rows.Show(Voyage.Standing.Count, Voyage.OwnRow);
        ShowBoxes();
    }

    void ShowBoxes()
    {
        var table = NaviResuController.Instance.GetConfigData();
        int taken = Enumerable.Range(1, table.Count).TakeWhile(Voyage.CheckIsGetAward).Count();
        boxes.Show(Voyage.Data.curContri, taken, [.. table.Select(static (row, i) => new Milestone(row.ModelNum, i == 2 ? "chest_gold" : i == 1 ? "chest_purple" : "chest_blue", row.PropsClass))]);
    }

    void Open(int box)
    {
        if (Voyage.GetBoxAward(box + 1) is { } prize) UIRewardBoxView.OnShow(prize, ShowBoxes);
        else UITipView.OnShow(I18N.GetText("ID674"));
    }

    /// <summary>When the voyage is over, leaving settles it.</summary>
    public override void OnCloseClick()
    {
        var next = HandOn();
        Close();
        UIRewardBoxView.OnShow(Voyage.Settle(), next);
    }

    [PictureScene("voyage")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        Voyage.Data.curContri = 340;
        Voyage.SetRankList([new("a", "Aiko", "3", 214), new("b", "Momo", "4", 96), new("c", "Jonas", "5", 30), new("d", "Valentina", "7", 0), new("e", "Felix", "8", 0)]);
        OnShow();
    }
}
