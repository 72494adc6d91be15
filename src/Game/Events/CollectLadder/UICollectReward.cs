namespace Tumbletray.Game;

/// <summary>The ladder of crowns in the king's hall: the present goal on top, below it all steps, with the first one at the foot.</summary>
public sealed class UICollectReward : UIListPage
{
    static readonly (string, string)[] help = [("crown", "ID32610"), ("gift", "ID32611"), ("double_crown", "ID32612")];

    readonly ListView<UICollectRewardItem> rows;
    readonly CollectGoal goal;
    int _typeTicket;

    static CollectModel Ladder => CollectModel.Instance;

    protected override bool EntersAgain => true;

    public static void OnShow(Action? callback = null) => OnShow(0, callback);

    /// <param name="typeTicket">Shows the next step that pays tickets: 1 silver, 2 gold.</param>
    public static void OnShow(int typeTicket, Action? callback) => UIManager.Instance.Show<UICollectReward>(view => view._typeTicket = typeTicket, callback);

    public UICollectReward() : base("ladder", 0xD8304A, "ID30305", headerHeight: 350, footerHeight: 190, () => Ladder.SecondsLeft, ShowHelp)
    {
        Header.Children = [new RectNode { Size = new(1000, 320), Offset = new(0, 12), Children = [goal = new CollectGoal()] }];
        List.Children =
        [
            rows = new ListView<UICollectRewardItem>(static _ => new(), (row, i) => row.ScrollCellIndex(Count - i)) { Anchor = Anchor.Fill, RowHeight = UICollectRewardItem.High, Gap = 12, Margin = 10 },
        ];
        Footer.Children = [new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID32", OnClickOpenCollect) { Offset = new(0, 12), Size = new(560, 160) }];
        this.Listen(EventEnum.UpdateAcitityTime, () =>
        {
            if (IsAcitive() && Ladder.SecondsLeft < 1) Close();
        });
    }

    /// <summary>What testers or an earlier visit have left unpaid is paid now.</summary>
    void PayReached()
    {
        if (Ladder.ReciveCollect() is { Count: > 0 } rewards) RewardRise.Show(goal, rewards);
    }

    static int Count => Ladder.Data.CollectDataDic.Count;

    static void ShowHelp() => UIPictureHelpView.OnShow("ID30305", help);

    protected override void Refresh()
    {
        PayReached();
        goal.Refresh();
        rows.Count = Count;
        rows.Refresh();
        int ticket = _typeTicket > 0 ? Ladder.GetTicketsRewardIndex(_typeTicket) : -1;
        rows.ScrollTo(Math.Clamp(Count - (ticket > 0 ? ticket : Ladder.Data.CurCollectid), 0, Math.Max(Count - 1, 0)));
        if (Ladder.Data.IsOpenCollectHlep) return;
        Ladder.OnOpenCollectHelpView();
        After(0.5f, ShowHelp);
    }

    /// <summary>Crowns lie in levels.</summary>
    void OnClickOpenCollect()
    {
        Close();
        UILevelEnterPro.OnShow();
    }

    [PictureScene("crowns")]
    static void Picture(Host host) => Open(host, static () => Ladder.OnOpenCollectHelpView());

    [PictureScene("crowns-help")]
    static void Help(Host host) => Open(host, static () => { });

    [PictureScene("crowns-strip")]
    static void Strip(Host host) => Open(host, static () =>
    {
        Ladder.OnOpenCollectHelpView();
        GameController.Instance.After(0.5f, static () => UIManager.Instance.GetUIPanle<UICollectReward>()!.OnClickOpenCollect());
    });

    static void Open(Host host, Action prepare) => EventScenes.Begin(host, KXCOPSNode.ps_mainTop, () =>
    {
        Ladder.UnLockCollect();
        Ladder.AddModelData("crown", 17);
        foreach (var reward in Ladder.ReciveCollect()) reward.Land();
        prepare();
        OnShow();
    });
}

/// <summary>A step of the ladder.</summary>
sealed class UICollectRewardItem : RectNode
{
    public const float High = 172;

    static readonly Accent velvet = Accent.Of(0xD8304A), gold = Accent.Of(0xF2A21C), grey = Accent.Of(0x9AA6C4);

    readonly Image card, medal, king, Lock;
    readonly Label rankText, need;
    readonly UIAwardLay reward;

    public UICollectRewardItem() => Children =
    [
        card = new Image(Skins.Row)
        {
            Inset = new(0),
            Children =
            [
                medal = new Image(velvet.Button)
                {
                    Anchor = Anchor.Left, Offset = new(88, 4), Size = new(124, 120),
                    Children = [rankText = new Label("", Lettering.OnRed with { Size = 60 }) { Inset = new(8, 4, 8, 20), SmallestSize = 30, Wrap = false }],
                },
                new Image { Sprite = Things.Portrait("crown"), Anchor = Anchor.Left, Offset = new(226, 8), Size = new(104) },
                need = new Label("", Lettering.OnScene with { Size = 52 }) { Anchor = Anchor.Left, Offset = new(322, 4), Size = new(110, 70), Wrap = false },
                reward = new UIAwardLay(width: 142) { Offset = new(110, 6) },
                king = new Image { Sprite = Things.Portrait("king"), Anchor = Anchor.Right, Offset = new(-106, 10), Size = new(172) },
                Lock = new Image { Sprite = Things.Portrait("lock"), Anchor = Anchor.Right, Offset = new(-106, 4), Size = new(96) },
            ],
        },
    ];

    /// <param name="rank">The number of the step, from 1.</param>
    public void ScrollCellIndex(int rank)
    {
        var ladder = CollectModel.Instance;
        if (ladder.GetCollectData(rank) is not { } step || CollectController.Instance.GetCollectConfigDB(rank) is not { } row) return;
        bool isCurrent = rank == ladder.Data.CurCollectid, isLocked = rank > ladder.Data.CurCollectid;
        card.Sprite = isCurrent ? Skins.OwnRow : Skins.Row;
        var look = isCurrent ? gold : isLocked ? grey : velvet;
        (medal.Sprite, rankText.Style, rankText.Text) = (look.Button, look.Letters with { Size = 60 }, $"{rank}");
        need.Text = $"x{row.ModelNum}";
        reward.Init(new(row.PropID, row.RewardNum));
        reward.IsTaken = step.State == CollectState.CollectState_REWARDED;
        (king.Active, Lock.Active) = (isCurrent, isLocked);
    }
}
