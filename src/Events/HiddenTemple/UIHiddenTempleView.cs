namespace Tumbletray.Game;

/// <summary>
/// The page of the hidden temple, on which the player digs. <see cref="HiddenTempleModel"/> decides and pays each dig at once, and the page
/// animates the result. While the end of a board is playing, the page can't be closed.
/// </summary>
public sealed partial class UIHiddenTempltView : UIPage // alias UIHiddenTempleView
{
    const float BoardY = 548, SlideSeconds = 0.5f;

    const string WinPickaxes = "ID32601", FindAllGems = "ID32603", NoPickaxesLeft = "ID1181", UseLastPickaxes = "ID32605",
        BreakStones = "ID32602", BreakAll = "ID32600", AllGemsFound = "ID32604", LeaveForGood = "ID32606";

    static readonly (string SceneName, string Picture, string TextId)[] help =
        [("jungle", "pickaxe", WinPickaxes), ("jungle", "gem", BreakStones), ("jungle", "chest_gold", FindAllGems)];

    readonly HiddenAwardItem[] chests;
    readonly Slider bar;
    readonly Image marker;
    readonly HiddenTemplt gate;
    readonly RectNode ground, finishNode;
    readonly GameButton pickaxes;
    readonly Label pickaxeCount;
    UIActivityGuideView? tutorial;
    bool isAnimating, isTutorialPending;

    /// <summary>Whether the event is over and this is the last chance to dig.</summary>
    bool isRoundOver;

    static HiddenTempleModel Temple => HiddenTempleModel.Instance;

    /// <summary>The saved state. Its <see cref="HiddenTempleData.OpenLevel"/> is the current board, from 0.</summary>
    static HiddenTempleData Data => Temple.Data;

    internal HiddenItem? Board { get; private set; }

    internal GameButton CompleteAllButton { get; }

    protected override bool ReplaysEntrance => true;

    public static void OnShow(Action? onClosed = null, bool isRoundOver = false) =>
        UIManager.Instance.Show<UIHiddenTempleView>(view => view.isRoundOver = isRoundOver, onClosed);

    public UIHiddenTempltView() : base("temple", 0x2FA57A, HiddenTempleModel.HiddenTemple, static () => SecondsLeft, openHelp: ShowHelp) => Content =
    [
        new RectNode("chests")
        {
            Anchor = Anchor.Top, Offset = new(0, -412), Size = new(920, 150),
            Children =
            [
                bar = new Slider(Skins.Track, Skins.Bar) { Size = new(790, 44), Offset = new(0, -58) },
                marker = new Image(Accent.Of(0xFFC62E).Card) { Size = new(178, 176) },
                .. chests = [.. Enumerable.Range(0, HiddenTempleModel.BoardCount).Select(static boardIndex => new HiddenAwardItem(boardIndex))],
            ],
        },
        gate = new HiddenTemplt(ShowGateTip) { Anchor = Anchor.Top, Offset = new(0, -736) },
        pickaxes = new GameButton
        {
            Anchor = Anchor.Top, Offset = new(430, -850), Size = new(200, 230), Tapped = ShowPickaxeTip,
            Children =
            [
                new Image(EffectSprites.Glow) { Size = new(320), Tint = new(1, 0.95f, 0.7f, 0.5f) },
                new Image { Sprite = Things.LargeSpriteOf("pickaxe"), Size = new(200), Offset = new(0, 26) },
                new Image(Skins.Pill)
                {
                    Anchor = Anchor.Bottom, Offset = new(0, 26), Size = new(170, 76),
                    Children = [pickaxeCount = new Label("", TextStyles.OnBlue with { Size = 54 }) { Inset = new(12, 2, 12, 8), SmallestSize = 28, Wrap = false }],
                },
            ],
        },
        ground = new RectNode("ground") { Anchor = Anchor.Bottom, Offset = new(0, BoardY) },
        CompleteAllButton = new TextButton(BreakAll, CompleteAllBoards)
        {
            Anchor = Anchor.Top, Offset = new(426, -660), Size = new(220, 116),
        },
        finishNode = new RectNode("finished")
        {
            Anchor = Anchor.Bottom, Offset = new(0, BoardY),
            Children =
            [
                new Image(EffectSprites.Rays) { Size = new(1100), Offset = new(0, 110), Tint = new Colour(1, 0.86f, 0.4f, 0.9f) }.Repeat(Reactions.Turn),
                new FootShadow(560) { Anchor = Anchor.Centre, Offset = new(0, -56) },
                new Image { Sprite = Things.LargeSpriteOf("chest_open_gold"), Size = new(440), Offset = new(0, 110) },
                new TextI18N(AllGemsFound, TextStyles.OnOrange with { Size = 84, Fill = 0xFFF7B8, FillBottom = 0xFFC02E })
                {
                    Size = new(960, 200), Offset = new(0, -176),
                },
                new TextButton(TextId.Continue, OnCloseClick) { Size = new(520, 180), Offset = new(0, -400) },
            ],
        },
    ];

    /// <summary>
    /// The seconds until the event ends; 0 on the last visit, even if the next round is already running. Static, because the constructor
    /// passes it to the base class.
    /// </summary>
    static long SecondsLeft => UIManager.Instance.GetView<UIHiddenTempleView>() is { isRoundOver: true } ? 0 : Temple.RoundSecondsLeft;

    /// <summary>Returns the horizontal position of a board's chest above the gate.</summary>
    static float ChestX(int boardIndex) => (boardIndex - 2) * 184;

    /// <summary>Returns how full the bar below the chests is when it reaches a board's chest.</summary>
    static float ProgressAt(int boardIndex) => boardIndex / (HiddenTempleModel.BoardCount - 1f);

    /// <summary>The chest of the current board; after the last board, the last chest.</summary>
    static int MarkedChestIndex => Math.Min(Data.OpenLevel, HiddenTempleModel.BoardCount - 1);

    static bool HasBoard => Temple.HasBoard;

    protected override void Refresh()
    {
        StopRoutines();
        isAnimating = false;
        EndTutorial();
        Temple.SetViewOpenStatus();
        // Older versions could be closed between the last gem of a board and its reward. Pay that reward now.
        if (HasBoard && Temple.CollectUncoveredGems() is { Reward: { } reward }) RewardRise.Show(gate, reward);
        ShowBoard();
        ShowPickaxes();
        // Digging is blocked until the tutorial starts, because it needs the pickaxes.
        isTutorialPending = !isRoundOver && SecondsLeft > 0 && Temple.IsTutorialDue;
        if (isTutorialPending) After(0.4f, StartTutorial);
        else if (HasBoard && Temple.Pickaxes > 0 && SecondsLeft < 1)
            After(0.6f, () => RewardTooltip.OnShow(pickaxes, rewards: [], I18N.GetText(UseLastPickaxes), seconds: 5));
    }

    /// <summary>Shows the current state at once. Only the final chest, after the last board, pops up with an animation.</summary>
    void ShowBoard()
    {
        ground.DestroyChildren();
        Board = HasBoard ? ground.Add(MakeBoard()) : null;
        gate.InitView(Data.OpenLevel);
        UpdateChests();
        marker.Offset = new(ChestX(MarkedChestIndex), 0);
        bar.Value = ProgressAt(MarkedChestIndex);
        ShowFinished();
    }

    HiddenItem MakeBoard() =>
        new(Data.OpenLevel, Temple.Gems, Temple.IsDugUp, static slot => Temple.CheckGemCollect(slot, Data.OpenLevel), Dig);

    /// <summary>Creates a board that is only part of an animation, when several boards are completed at once.</summary>
    static HiddenItem MakePassedBoard(int boardIndex) =>
        new(boardIndex, HiddenTempltContoller.Instance.GemsOf(boardIndex + 1, layout: 0),
            isDugUp: static _ => false, isFound: static _ => false, onTapped: static _ => { });

    void UpdateChests()
    {
        foreach (var chest in chests) chest.InitView(Data.OpenLevel);
    }

    /// <summary>Lets the marker and the bar move on to the current chest.</summary>
    void MoveMarker()
    {
        const float seconds = 0.3f;
        marker.OffsetToX(ChestX(MarkedChestIndex), seconds, Ease.OutBack);
        bar.SlideTo(ProgressAt(MarkedChestIndex), seconds);
    }

    void ShowFinished()
    {
        finishNode.Active = !HasBoard;
        marker.Active = HasBoard;
        if (HasBoard) return;
        finishNode.ScaleTo(1, 0.4f, Ease.OutBack).From(0);
        SoundManager.Instance.PlaySound("HiddenFire.mp3");
    }

    /// <summary>Updates the number of pickaxes and the button that completes all boards.</summary>
    void ShowPickaxes()
    {
        bool hasPickaxeForEachStone = Temple.CanCompleteAllBoards();
        pickaxeCount.Text = hasPickaxeForEachStone ? I18N.GetText(TextId.Max) : $"{Temple.Pickaxes}";
        // The button isn't offered on a board on which the player has already dug.
        CompleteAllButton.Active = !isAnimating && hasPickaxeForEachStone && Data.ClickLevel != Data.OpenLevel;
    }

    void ShowGateTip()
    {
        if (!isAnimating && HasBoard) RewardTooltip.OnShow(gate, rewards: [], I18N.GetText(FindAllGems));
    }

    void ShowPickaxeTip() => RewardTooltip.OnShow(pickaxes, rewards: [], I18N.GetText(WinPickaxes));

    void StartTutorial()
    {
        // The tutorial counts as seen as soon as it starts.
        Temple.MarkTutorialAsSeen();
        isTutorialPending = false;
        Add(tutorial = new UIActivityGuideView("HiddenTempleModel", this, EndTutorial));
        Run(WaitForGem(Board!));
    }

    /// <summary>Waits until the player has found the gem of the tutorial, then lets the tutorial go on.</summary>
    static IEnumerator<Wait> WaitForGem(HiddenItem board)
    {
        yield return Wait.Until(() => HiddenTempleModel.TutorialTiles.All(Temple.IsDugUp));
        yield return 0.5f;
        yield return Wait.Until(() => board.HaveGemsArrived);
        EventGlobal.DispatchEvent(GuideEvent.HiddenGemFound);
    }

    void EndTutorial()
    {
        tutorial?.Destroy();
        tutorial = null;
    }

    void Dig(int tile)
    {
        if (isAnimating || isTutorialPending) return;
        if (Temple.Pickaxes < 1)
        {
            UIToast.OnShow(I18N.GetText(NoPickaxesLeft));
            pickaxes.Pulse();
            return;
        }
        if (Temple.Dig(tile) is not { } result) return;
        isAnimating = result.Reward is not null;
        ShowPickaxes();
        Board!.HitStone(tile);
        Board.FlyGems(result.GemSlots);
        EventGlobal.DispatchEvent(GuideEvent.HiddenStoneBroken);
        if (result.Reward is { } reward) Run(ShowCompletedBoards([reward]));
    }

    void CompleteAllBoards()
    {
        if (isAnimating || Temple.CompleteAllBoards() is not { Count: > 0 } rewards) return;
        isAnimating = true;
        ShowPickaxes();
        Run(ShowCompletedBoards(rewards));
    }

    /// <summary>
    /// Animates the end of one board after another: the gate opens, the chest shows its reward and the next board appears.
    /// </summary>
    /// <param name="rewards">The rewards of all boards that have just been completed, the first one first.</param>
    IEnumerator<Wait> ShowCompletedBoards(IReadOnlyList<IReadOnlyList<RewardFlight>> rewards)
    {
        // The model has already gone on to the board after the last completed one.
        int firstBoardIndex = Data.OpenLevel - rewards.Count;
        for (int i = 0; i < rewards.Count; i++)
        {
            int boardIndex = firstBoardIndex + i;
            yield return 0.35f;
            Board!.FlyAllGems();
            yield return Wait.Until(() => Board.HaveGemsArrived);
            Board.BreakAllStones();
            // The board is empty now. It slides away while the gate opens.
            yield return 0.25f;
            Board.OffsetToY(-1500, SlideSeconds, Ease.InQuad);
            Board.Destroy(SlideSeconds);
            yield return Wait.For(gate.UpLevelPlay(chests[boardIndex], isQuick: rewards.Count > 1));
            chests[boardIndex].OpenAwardBox();
            RewardRise.Show(chests[boardIndex], rewards[i]);
            yield return 0.5f;
            gate.InitView(boardIndex + 1);
            bool isLast = i == rewards.Count - 1;
            if (isLast && !HasBoard) break;
            Board = ground.Add(isLast ? MakeBoard() : MakePassedBoard(boardIndex + 1));
            Board.Offset = new(0, 1500);
            Host.Current.PendingViews.Add(Board);
            Board.OffsetToY(0, SlideSeconds, Ease.OutBack);
            SoundManager.Instance.PlaySound("Slingshot2.mp3");
        }
        UpdateChests();
        MoveMarker();
        ShowFinished();
        isAnimating = false;
        ShowPickaxes();
    }

    static void ShowHelp()
    {
        if (UIManager.Instance.GetView<UIHiddenTempleView>() is { isAnimating: false }) UIPictureHelpView.OnShow(HiddenTempleModel.HiddenTemple, help);
    }

    /// <summary>Closes the page. After the end of the event, asks for confirmation if the player would lose pickaxes.</summary>
    public override void OnCloseClick()
    {
        if (isAnimating) return;
        bool isOver = SecondsLeft < 1;
        if (isOver && HasBoard && Temple.Pickaxes > 0)
            UIQuestionView.OnShow(HiddenTempleModel.HiddenTemple, LeaveForGood, EndRound, "jungle", "pickaxe", isWarning: true, args: Temple.Pickaxes);
        else if (isOver) EndRound();
        else Close();
    }

    void EndRound()
    {
        Temple.EndRound();
        Close();
    }

    protected override void OnExit() => EndTutorial();

    /// <summary>One of the five chests above the gate. A tap shows its contents.</summary>
    sealed class HiddenAwardItem : GameButton
    {
        readonly int boardIndex;
        readonly TreasureChest chest;
        readonly Image tick;

        public HiddenAwardItem(int boardIndex)
        {
            this.boardIndex = boardIndex;
            Offset = new(ChestX(boardIndex), 0);
            Size = new(160);
            Tapped = () => RewardTooltip.OnShow(this, HiddenTempltContoller.Instance.GetHiddenAward(boardIndex + 1));
            Children =
            [
                chest = new TreasureChest(HiddenTemplt.ChestOf(boardIndex)) { Size = new(130), Offset = new(0, 12) },
                tick = new Image { Sprite = Things.SpriteOf("tick"), Size = new(64), Offset = new(46, -38), PreloadsWhileInactive = true },
            ];
        }

        /// <param name="currentBoard">The current board, from 0.</param>
        public void InitView(int currentBoard)
        {
            bool isDone = boardIndex < currentBoard;
            if (isDone != chest.IsOpen)
            {
                if (isDone) chest.Open();
                else chest.Close();
            }
            tick.Active = isDone;
            chest.Alpha = boardIndex > currentBoard ? 0.85f : 1;
        }

        public void OpenAwardBox()
        {
            chest.Open();
            tick.Active = true;
        }
    }
}
