namespace Tumbletray.Game;

/// <summary>
/// The page of the crown ladder: a path through the king's hall, with the first step at the bottom. The king stands in front of the current
/// step.
/// </summary>
public class UICollectReward : UIPage
{
    readonly ListView<UICollectRewardItem> rows;
    int _typeTicket;

    static CollectModel Ladder => CollectModel.Instance;

    protected override bool EntersAgain => true;

    public static void OnShow(Action? callback = null) => OnShow(0, callback);

    /// <param name="typeTicket">Scrolls to the next step that pays tickets: 1 for silver, 2 for gold. 0 scrolls to the current
    /// step.</param>
    public static void OnShow(int typeTicket, Action? callback)
    {
        if (Ladder.Look == CollectLook.Frost) UIManager.Instance.Show<UICollectRewardAct>(view => view._typeTicket = typeTicket, callback);
        else UIManager.Instance.Show<UICollectReward>(view => view._typeTicket = typeTicket, callback);
    }

    public UICollectReward() : this(CollectLook.Velvet)
    {
    }

    private protected UICollectReward(CollectLook look) : base(look.Place, look.Hall, "ID30305", () => Ladder.RoundLeft, ShowHelp)
    {
        Content =
        [
            rows = JourneyStep.List<UICollectRewardItem>(
                () => new(look, OnRecivedReward),
                static (row, i) => row.ScrollCellIndex(Count - i),
                static i => JourneyStep.HighOf(Count - i, Ladder.Data.CurCollectid)),
            new TextButton(Skins.GreenButton, Lettering.OnGreen with { Size = 66 }, "ID769", PlayOn)
            {
                Anchor = Anchor.Bottom, Offset = new(0, 170), Size = new(600, 180),
            },
        ];
        this.Listen(EventEnum.UpdateAcitityTime, () =>
        {
            if (IsAcitive() && Ladder.RoundLeft < 1) Close();
        });
    }

    /// <summary>Pays the reached steps that weren't paid automatically, and shows the next one.</summary>
    void OnRecivedReward(UICollectRewardItem row)
    {
        RewardRise.Show(row, Ladder.ReciveCollect(), below: -190);
        Show();
    }

    static int Count => Ladder.Data.CollectDataDic.Count;

    static void ShowHelp() => UIPictureHelpView.OnShow(
        "ID30305", ("table", Ladder.Look.Crown, "ID32610"), (Ladder.Look.Stage, "gift", "ID32611"), (Ladder.Look.Stage, "double_crown", "ID32612"));

    void Show()
    {
        rows.Count = Count;
        rows.Refresh();
    }

    protected override void Refresh()
    {
        VanteoSdkManager.Instance.OpenActivity(KXCOPSNode.ps_mainTop);
        Show();
        int ticket = _typeTicket > 0 ? Ladder.GetTicketsRewardIndex(_typeTicket) : -1, step = ticket > 0 ? ticket : Ladder.Data.CurCollectid;
        rows.ScrollTo(Math.Clamp(Count - step, 0, Math.Max(Count - 1, 0)), place: JourneyStep.Standing);
        if (Ladder.Data.IsOpenCollectHlep) return;
        Ladder.OnOpenCollectHelpView();
        After(0.5f, ShowHelp);
    }

    [PictureScene("crowns")]
    static void Picture(Host host) => Open(host, static () => Ladder.OnOpenCollectHelpView());

    [PictureScene("crowns-frost")]
    static void Frost(Host host) => Open(host, static () =>
    {
        VanteoSdkManager.Instance.GetPosItem(KXCOPSNode.ps_mainTop)!.GetInfos()["look"] = CollectLook.Frost.Number;
        Ladder.OnOpenCollectHelpView();
        Ladder.AddModelData("crown", 9);
    });

    [PictureScene("crowns-help")]
    static void Help(Host host) => Open(host, static () => { });

    [PictureScene("crowns-strip")]
    static void Strip(Host host) => Open(host, static () =>
    {
        EventScenes.StandAtHome();
        Ladder.OnOpenCollectHelpView();
        GameController.Instance.After(0.5f, static () => UIManager.Instance.GetUIPanle<UICollectReward>()!.PlayOn());
    });

    /// <summary>The hall when new crowns and keys of the season pass reach the next step.</summary>
    [PictureScene("hall-next-stage")]
    static void NextStage(Host host)
    {
        AllEventScenes.Begin(host, static () =>
        {
            PassModel.Instance.AddKey(9);
            CoinReserveModel.Instance.Data.CollectGold = CoinReserveModel.Instance.Data.MaxCollect;
            HallScenes.Quiet();
        });
        new Driver(host).Seconds(6);
        PassModel.Instance.AddKey(2);
        Ladder.AddModelData("crown", 4);
        Ladder.ReciveCollect();
    }

    static void Open(Host host, Action prepare) => EventScenes.Begin(host, KXCOPSNode.ps_mainTop, () =>
    {
        Ladder.UnLockCollect();
        Ladder.AddModelData("crown", 17);
        foreach (var reward in Ladder.ReciveCollect()) reward.Land();
        prepare();
        OnShow();
    });
}

/// <summary>The page with the king's hall in ice.</summary>
public sealed class UICollectRewardAct() : UICollectReward(CollectLook.Frost);

/// <summary>A step with its reward and the crowns that it requires.</summary>
sealed class UICollectRewardItem : JourneyStep
{
    /// <summary>The invisible button over the reward. Only active while the reward can be claimed.</summary>
    internal ButtonAnimation GetBtn { get; }

    /// <param name="claim">Called when the player claims the reward of a reached step.</param>
    public UICollectRewardItem(CollectLook look, Action<UICollectRewardItem> claim) : base(look.Step, look.King, look.Crown, look.Hall)
    {
        Prize.Interactable = false;
        Horizon = 1820;
        GetBtn = Add(new ButtonAnimation { Size = new(JourneyPrize.Broad, JourneyPrize.High), Clicked = () => claim(this) });
    }

    /// <param name="rank">The number of the step, from 1.</param>
    public void ScrollCellIndex(int rank)
    {
        var ladder = CollectModel.Instance;
        if (ladder.GetCollectData(rank) is not { } step || CollectController.Instance.GetCollectConfigDB(rank) is not { } row) return;
        var reward = new PropsClass(row.PropID, row.RewardNum);
        ResLoadMgr.Instance.LoadPro(Prize.Thing, reward.PropID, isGoldChange: true);
        Prize.Amount = UIAwardLay.AmountOf(reward);
        Prize.IsTaken = step.State == CollectState.CollectState_REWARDED;
        Prize.IsWaiting = step.State == CollectState.CollectState_FINSHED;
        Show(rank, ladder.Data.CurCollectid, step.Process, row.ModelNum);
        (GetBtn.Active, GetBtn.Offset) = (Prize.IsWaiting, Prize.Offset);
    }
}
