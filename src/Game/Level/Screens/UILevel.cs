namespace Tumbletray.Game;

/// <summary>
/// The interface around the board of a level, with clock and targets above and the tray below. It decides where the board lies and where
/// objects fly to.
/// </summary>
public sealed class UILevel : UIPanel
{
    /// <summary>
    /// Drawing orders: the backdrop lies behind the board, frost in front of it, and the red warning in front of the tray's objects.
    /// </summary>
    const int BackdropOrder = 12, FrostOrder = 17, WarningOrder = 28;

    const float CardGap = 16, StripWidth = 1030, BoosterY = 140;

    /// <summary>How far outside the screen the parts wait until the level begins.</summary>
    const float SlideDistance = 620, SlideSeconds = 0.5f;

    readonly List<TargetCard> cards = [];
    readonly RectNode boardFrame, cardRow, top, bottom;
    readonly Image warning, frost;
    readonly LevelBackground background;
    readonly LevelClock clock;
    readonly EventFindCounters findCounters;
    readonly TextI18N levelText;

    /// <summary>Whether the level has been paused since the window lost focus.</summary>
    bool hasPausedForFocus;

    public override UILayer UILayer => UILayer.Level;

    public static UILevel? Instance => UIManager.Instance.GetView<UILevel>();

    public static void OnShow() => UIManager.Instance.Show<UILevel>();

    public static void OnClose() => UIManager.Instance.Hide<UILevel>();

    internal Button PauseButton { get; }

    static RunningLevel Level => RunningLevel.Instance;

    internal BoosterBar Boosters { get; }

    /// <summary>The clock. Added seconds and the freeze booster fly to it.</summary>
    internal RectNode Clock => clock;

    /// <summary>The table for the level that the player has reached.</summary>
    internal static Tabletop CurrentTabletop => Tabletop.Of(HomeModel.Instance.Data.HomeNumber, ReachedLevel.Instance.DifficultyGrade);

    /// <summary>The tray's slots, from left to right.</summary>
    public IReadOnlyList<TraySlot> Slots { get; }

    /// <summary>The area that is left free for the board, in world units.</summary>
    internal Area BoardArea
    {
        get
        {
            var middle = boardFrame.WorldPosition;
            return Area.Around(new(middle.X, middle.Y), boardFrame.Area.Size / RectNode.UnitsPerWorld);
        }
    }

    public UILevel()
    {
        const float slotWidth = 141;
        const int middleSlot = TrayDisplay.SlotCount / 2;
        Slots = [.. Enumerable.Range(0, TrayDisplay.SlotCount).Select(static i => new TraySlot { Offset = new(slotWidth * (i - middleSlot), 8) })];
        Children =
        [
            background = new LevelBackground { Order = BackdropOrder },
            boardFrame = new RectNode("board") { Inset = new(14, 350, 14, 486) },
            top = new RectNode("top")
            {
                Anchor = Anchor.TopStretch,
                Children =
                [
                    PauseButton = new GameButton(Skins.BlueButton, OnPauseTapped)
                    {
                        ReactsToEscape = true, Anchor = Anchor.Left, Offset = new(92, -92), Size = new(124, 130),
                        Children = [new Image { Sprite = Things.SpriteOf("gear"), Size = new(84), Offset = new(0, 9) }],
                    },
                    clock = new LevelClock { Offset = new(20, -80) },
                    new Image(Skins.Pill)
                    {
                        Anchor = Anchor.Right, Offset = new(-156, -80), Size = new(276, 88),
                        Children = [levelText = new TextI18N(TextId.Level, TextStyles.OnBlue with { Size = 50 }) { Inset = new(20, 4, 20, 9) }],
                    },
                ],
            },
            // A tutorial finds this node by its name.
            cardRow = new RectNode("GameCollectTransform")
            {
                Anchor = Anchor.Top, Offset = new(0, -250), Size = new(StripWidth, TargetCard.CardSize.Y),
            },
            bottom = new RectNode("bottom")
            {
                Anchor = Anchor.BottomStretch,
                Children =
                [
                    new Image(Skins.Tray)
                    {
                        Offset = new(0, 368), Size = new(1034, 196), MirrorsForRtl = false, Children = [new Image(Skins.Grain) { Offset = new(0, 8) }, .. Slots],
                    },
                ],
            },
            Boosters = new BoosterBar { Anchor = Anchor.Bottom },
            frost = new Image { Anchor = Anchor.Fill, Order = FrostOrder, Alpha = 0, LetsTouchesThrough = true },
            findCounters = new EventFindCounters { Anchor = Anchor.Top },
            warning = new Image(EffectSprites.Alarm) { Anchor = Anchor.Fill, Order = WarningOrder, Tint = 0xFF2030, Alpha = 0 },
        ];
        this.Listen(EventEnum.UpdateGameTime, ShowTime);
        this.Listen(EventKeys.ShowXuehua, isFrozen => frost.FadeTo(isFrozen ? 1 : 0, 0.5f));
        this.Listen(EventKeys.ShowTimeprocessColor, clock.ShowColour);
        this.Listen(EventEnum.ShowTimeAni_1fenzhong, clock.RingAlarm);
        this.Listen(EventEnum.ShowTimeAni_1fenzhongAfter, clock.ResetAlarm);
        // Cmd is the name of the target whose number has changed.
        this.Listen(UILevelEvent.UpdateProgress, message => cards.Find(card => card.Name == message.Cmd)?.UpdateNum());
    }

    protected override void Refresh()
    {
        // The view may still be open from the last level, behind the cover over the screen.
        Host.Current.PendingViews.Add(this);
        Level.Board.Fit(BoardArea);
        Level.Tray.Slots = Slots;
        var tabletop = CurrentTabletop;
        background.Tabletop = tabletop;
        Level.Board.ShadowColour = tabletop.Shadow;
        int level = UserModel.Instance.CurLevel, coefficient = ReachedLevel.Instance.LevelCoefficient;
        // If a tester has made the boards easier or harder, show that.
        levelText.Args = [coefficient == ReachedLevel.DefaultCoefficient ? level : $"{level} _{coefficient}"];
        clock.Begin(Level.TotalSeconds);
        foreach (var edge in (Image[])[warning, frost])
        {
            edge.StopTweens();
            edge.Alpha = 0;
        }
        Boosters.Init();
        findCounters.Init();
        cardRow.DestroyChildren();
        cards.Clear();
        CreateCards();
        top.Offset = new(0, SlideDistance);
        bottom.Offset = new(0, -SlideDistance);
        Boosters.Offset = new(0, BoosterY - SlideDistance);
    }

    /// <summary>Starts to draw the frost, which fades in when <see cref="EventEnum.ShowXuehua"/> is raised and the picture is ready.</summary>
    internal void PrepareFrost()
    {
        frost.Sprite = EffectSprites.Frost(Host.Current.WindowUnitsWide);
        Host.Current.PendingViews.Add(frost);
    }

    // Targets

    void CreateCards()
    {
        cards.AddRange(Level.Targets.Select(target => new TargetCard(target) { Name = target.Name }));
        for (int i = 0; i < cards.Count; i++)
        {
            cardRow.Add(cards[i]).VisibilityChanged += OnCardVisibilityChanged;
            cards[i].Offset = new(CardX(i, cards.Count), 0);
        }
        cardRow.Scale = new(MathF.Min(1, StripWidth / (cards.Count * (TargetCard.CardSize.X + CardGap))));
    }

    /// <summary>Slides everything in and deals the target cards. Called when the objects are ready.</summary>
    public void StartAni()
    {
        top.OffsetToY(0, SlideSeconds, Ease.OutBack);
        bottom.OffsetToY(0, SlideSeconds, Ease.OutBack);
        Boosters.OffsetToY(BoosterY, SlideSeconds, Ease.OutBack).Delay(0.1f);
        for (int i = 0; i < cards.Count; i++) cards[i].Deal(delay: (cards.Count - 1 - i) * 0.1f);
    }

    static float CardX(int index, int count) => (index - (count - 1) / 2f) * (TargetCard.CardSize.X + CardGap);

    /// <summary>Called when a card has come back or disappeared. Closes the gaps between the cards or, if none is left, shows the win.</summary>
    void OnCardVisibilityChanged()
    {
        var remaining = cards.FindAll(static card => !card.IsGone);
        for (int i = 0; i < remaining.Count; i++) remaining[i].OffsetToX(CardX(i, remaining.Count), 0.35f, Ease.OutBack);
        if (remaining.Count == 0) Level.ShowWin();
    }

    // Time

    void ShowTime()
    {
        clock.Show(Level.SecondsLeft, Level.TotalSeconds);
        if (clock.IsEnding) new Sequence().Append(warning.FadeTo(0.85f, 0.15f)).Append(warning.FadeTo(0.25f, 0.7f));
        else if (warning.Alpha > 0) warning.FadeTo(0, 0.3f);
    }

    // Pause

    /// <summary>
    /// Whether the level can be paused. A tutorial has already stopped the clock, and with a full tray the level is about to end.
    /// </summary>
    static bool CanPause => Level.CanPickObjects && TutorialModel.Instance.CurrentStep is null;

    void OnPauseTapped()
    {
        if (CanPause) UIPauseView.OnShow();
    }

    /// <summary>
    /// Fits the board and the frost around it to the window. Pauses the level when the player switches to another window.
    /// </summary>
    protected override void OnUpdate()
    {
        Level.Board.Fit(BoardArea);
        // The anchor makes the frost as wide as the interface. This adds the rest of the window.
        frost.Size = new(Host.Current.WindowUnitsWide - ScreenFit.UnitsWide, 0);
        // The countdown stops as soon as the freeze booster is used. Ice and frost appear only when the booster has flown to the clock.
        clock.ShowIce(frost.Alpha > 0 ? Level.FrozenSeconds : 0, FreezeBooster.Seconds);
        // The top bar of a pop-up takes the place of the level's own.
        top.Alpha = TopBar.Instance is null ? 1 : 0;
        // Pause only once each time the window loses focus.
        if (Host.Current.Input.HasWindowFocus) hasPausedForFocus = false;
        else if (!hasPausedForFocus && !ADManager.Instance.IsShowingVideo && CanPause)
        {
            hasPausedForFocus = true;
            UIPauseView.OnShow();
        }
    }

    [Obsolete("Use Slots")] public IReadOnlyList<TraySlot> GirdItems => Slots;
}
