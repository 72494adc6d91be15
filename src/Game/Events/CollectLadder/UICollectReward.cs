/*
 * Shows the crown ladder as a scrolling page with the present goal in its header. OnShow picks one
 * of two page classes by the model's look, since the look is built into the page by its
 * constructor. Refresh then fills the goal and the rows through Show and scrolls to a step. A
 * claim goes from the button in a row to OnRecivedReward, which takes the reward from the model
 * and calls Show again. List indices run from the top and ranks from the foot, so each is turned
 * into the other by subtracting from Count.
 */
namespace Tumbletray.Game;

/// <summary>The ladder of crowns in the king's hall: the present goal on top, below it all steps, with the first one at the foot.</summary>
public class UICollectReward : UIListPage
{
    readonly ListView<UICollectRewardItem> rows;
    readonly CollectGoal goal;
    /// <summary>
    /// Set anew by each OnShow, so a wish for tickets doesn't linger; 0 means scroll to the present
    /// step.
    /// </summary>
    int _typeTicket;

    static CollectModel Ladder => CollectModel.Instance;

    protected override bool EntersAgain => true;

    public static void OnShow(Action? callback = null) => OnShow(0, callback);

    /// <param name="typeTicket">Shows the next step that pays tickets: 1 silver, 2 gold.</param>
    public static void OnShow(int typeTicket, Action? callback)
    {
        if (Ladder.Look == CollectLook.Frost) UIManager.Instance.Show<UICollectRewardAct>(view => view._typeTicket = typeTicket, callback);
        else UIManager.Instance.Show<UICollectReward>(view => view._typeTicket = typeTicket, callback);
    }

    public UICollectReward() : this(CollectLook.Velvet)
    {
    }

    private protected UICollectReward(CollectLook look) : base(look.Place, look.Hall, "ID30305", headerHeight: 350, footerHeight: 190, () => Ladder.SecondsLeft, ShowHelp)
    {
        Header.Children = [new RectNode { Size = new(1000, 320), Offset = new(0, 12), Children = [goal = new CollectGoal(look)] }];
        // The last step lies on top: with 30 steps, index 0 shows rank 30 and index 29 shows rank
        // 1.
        List.Children =
        [
            rows = new ListView<UICollectRewardItem>(_ => new(look, OnRecivedReward), (row, i) => row.ScrollCellIndex(Count - i)) { Anchor = Anchor.Fill, RowHeight = UICollectRewardItem.High, Gap = 12, Margin = 10 },
        ];
        Footer.Children = [new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID769", OnClickOpenCollect) { Offset = new(0, 12), Size = new(560, 160) }];
        // The page may stand open when the event runs out, so it closes itself once less than a
        // second is left.
        this.Listen(EventEnum.UpdateAcitityTime, () =>
        {
            if (IsAcitive() && Ladder.SecondsLeft < 1) Close();
        });
    }

    /// <summary>Claims what hasn't come home by itself, and the next step begins.</summary>
    void OnRecivedReward(UICollectRewardItem row)
    {
        // ReciveCollect runs first, as an argument, so the model has already moved on when Show
        // redraws. It isn't told which row was pressed; the row goes to RewardRise only.
        RewardRise.Show(row, Ladder.ReciveCollect(), below: -190);
        Show();
    }

    /// <summary>
    /// Serves as the highest rank too, so the ranks must run from 1 without gaps for the rows to
    /// find their steps.
    /// </summary>
    static int Count => Ladder.Data.CollectDataDic.Count;

    static void ShowHelp() => UIPictureHelpView.OnShow("ID30305", (Ladder.Look.Crown, "ID32610"), ("gift", "ID32611"), ("double_crown", "ID32612"));

    void Show()
    {
        goal.Refresh();
        rows.Count = Count;
        rows.Refresh();
    }

    protected override void Refresh()
    {
        VanteoSdkManager.Instance.OpenActivity(KXCOPSNode.ps_mainTop);
        Show();
        int ticket = _typeTicket > 0 ? Ladder.GetTicketsRewardIndex(_typeTicket) : -1;
        // Rank 5 of 30 lies at index 25. A rank beyond the last step would give a negative index
        // and is held at 0, the top. The inner Max keeps the upper bound from falling to -1 on an
        // empty ladder, where Clamp would throw. Show must come before this, as it sets the number
        // of rows.
        rows.ScrollTo(Math.Clamp(Count - (ticket > 0 ? ticket : Ladder.Data.CurCollectid), 0, Math.Max(Count - 1, 0)));
        // The help comes up by itself only while this flag is unset, half a second after the page.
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

    [PictureScene("crowns-frost")]
    static void Frost(Host host) => Open(host, static () =>
    {
        // Set before Open calls OnShow, which chooses the page by the look.
        VanteoSdkManager.Instance.GetPosItem(KXCOPSNode.ps_mainTop)!.GetInfos()["look"] = CollectLook.Frost.Number;
        Ladder.OnOpenCollectHelpView();
        Ladder.AddModelData("crown", 9);
    });

    /// <summary>
    /// Prepares nothing, so the help isn't marked as seen and opens over the page.
    /// </summary>
    [PictureScene("crowns-help")]
    static void Help(Host host) => Open(host, static () => { });

    [PictureScene("crowns-strip")]
    static void Strip(Host host) => Open(host, static () =>
    {
        Ladder.OnOpenCollectHelpView();
        GameController.Instance.After(0.5f, static () => UIManager.Instance.GetUIPanle<UICollectReward>()!.OnClickOpenCollect());
    });

    /// <summary>
    /// The crowns are added and the reached steps claimed first, so prepare starts from a ladder
    /// already under way and whatever it changes is there when the page opens.
    /// </summary>
    static void Open(Host host, Action prepare) => EventScenes.Begin(host, KXCOPSNode.ps_mainTop, () =>
    {
        Ladder.UnLockCollect();
        Ladder.AddModelData("crown", 17);
        foreach (var reward in Ladder.ReciveCollect()) reward.Land();
        prepare();
        OnShow();
    });
}

/// <summary>The same in the hall of ice.</summary>
public sealed class UICollectRewardAct() : UICollectReward(CollectLook.Frost);

/// <summary>A step of the ladder.</summary>
sealed class UICollectRewardItem : RectNode
{
    public const float High = 172;

    static readonly Colour grey = 0x9AA6C4;
    static readonly Accent gold = Accent.Of(0xF2A21C), later = Accent.Of(grey);
    /// <summary>
    /// White all over, so that the tint alone gives a rail its colour.
    /// </summary>
    static readonly Sprite rail = new Skin { Top = Colour.White, Bottom = Colour.White, Rim = Colour.White, Radius = 4, LipHeight = 0, Shadow = 0, Shine = 0 }.ToSprite("rail");

    readonly Colour velvet;
    readonly Accent hall;
    /// <summary>
    /// The rail between two steps is railUp of the lower and railDown of the upper, and both halves
    /// must agree in colour. If step 5 is present, the halves between 4 and 5 are velvet and those
    /// between 5 and 6 grey. The foot has no railDown and the last step no railUp.
    /// </summary>
    readonly Image card, medal, king, Lock, railUp, railDown;
    readonly Label rankText, need;
    readonly UIAwardLay reward;

    internal TextButton GetBtn { get; }

    /// <param name="claim">The player takes the reward of a step that is reached.</param>
    public UICollectRewardItem(CollectLook look, Action<UICollectRewardItem> claim)
    {
        (velvet, hall) = (look.Hall, Accent.Of(look.Hall));
        Children =
        [
            card = new Image(Skins.Row)
            {
                Inset = new(0),
                Children =
                [
                    // The halves of two steps meet between them.
                    railUp = new Image(rail) { Anchor = Anchor.Left, Offset = new(88, 80), Size = new(26, 42) },
                    railDown = new Image(rail) { Anchor = Anchor.Left, Offset = new(88, -76), Size = new(26, 50) },
                    medal = new Image(hall.Button)
                    {
                        Anchor = Anchor.Left, Offset = new(88, 4), Size = new(124, 120),
                        Children = [rankText = new Label("", Lettering.OnRed with { Size = 60 }) { Inset = new(8, 4, 8, 20), SmallestSize = 30, Wrap = false }],
                    },
                    new Image { Sprite = Things.Portrait(look.Crown), Anchor = Anchor.Left, Offset = new(226, 8), Size = new(104) },
                    need = new Label("", Lettering.OnScene with { Size = 52 }) { Anchor = Anchor.Left, Offset = new(322, 4), Size = new(110, 70), Wrap = false },
                    reward = new UIAwardLay(width: 142) { Offset = new(110, 6) },
                    king = new Image { Sprite = Things.Portrait(look.King), Anchor = Anchor.Right, Offset = new(-106, 10), Size = new(172) },
                    Lock = new Image { Sprite = Things.Portrait("lock"), Anchor = Anchor.Right, Offset = new(-106, 4), Size = new(96) },
                    GetBtn = new TextButton(Skins.GreenButton, Lettering.OnGreen with { Size = 48 }, "ID195", () => claim(this)) { Anchor = Anchor.Right, Offset = new(-136, 4), Size = new(224, 118) },
                ],
            },
        ];
    }

    /// <param name="rank">The number of the step, from 1.</param>
    public void ScrollCellIndex(int rank)
    {
        var ladder = CollectModel.Instance;
        // Without data or config for the rank, the row stays as it was.
        if (ladder.GetCollectData(rank) is not { } step || CollectController.Instance.GetCollectConfigDB(rank) is not { } row) return;
        // The list reuses rows for other ranks, so everything that depends on the step is set each
        // time. The button hangs on the FINSHED state; gold and grey hang on the rank against
        // CurCollectid.
        bool isCurrent = rank == ladder.Data.CurCollectid, isLocked = rank > ladder.Data.CurCollectid, isReached = step.State == CollectState.CollectState_FINSHED;
        card.Sprite = isCurrent ? Skins.OwnRow : Skins.Row;
        // With step 5 present, 5 is gold, 6 and up are grey, and 4 and below wear the hall's
        // colour.
        var look = isCurrent ? gold : isLocked ? later : hall;
        (medal.Sprite, rankText.Style, rankText.Text) = (look.Button, look.Letters with { Size = 60 }, $"{rank}");
        (railUp.Active, railDown.Active) = (ladder.GetCollectData(rank + 1) is not null, rank > 1);
        (railUp.Tint, railDown.Tint) = (rank < ladder.Data.CurCollectid ? velvet : grey, isLocked ? grey : velvet);
        need.Text = $"x{row.ModelNum}";
        reward.Init(new(row.PropID, row.RewardNum));
        reward.IsTaken = step.State == CollectState.CollectState_REWARDED;
        (king.Active, Lock.Active, GetBtn.Active) = (isCurrent && !isReached, isLocked, isReached);
    }
}
