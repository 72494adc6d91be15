/*
 * Shows the hub of the event and leads to dives, tasks, packs, store, album, exchange and ranking.
 * Refresh does the full update, with settlement, ranking and prizes; ShowThings does the light
 * one, which runs each second and is handed to the pages opened from here. Down starts a dive from
 * one of the two doors, and GoOn decides where the big button leads. What is visible follows from
 * two states, whether the event is over and whether a dive is in progress, and wasOver lets the
 * timer notice the end.
 */
namespace Tumbletray.Game;

/// <summary>
/// The main page of the abyssal treasure. The player starts or continues a dive here and opens the pages of the event's harbour. After the
/// event's end the page opens once more, for the exchange and the album.
/// </summary>
public sealed class UIAbyssalTreasureModelView : UIPage
{
    const int Lesson = 1100009;

    /// <summary>The buttons in the bottom row: the distance between them and their vertical position.</summary>
    const float Step = 166, Foot = -940;

    /// <summary>
    /// The doors are visible exactly when the picture and the big button below are not; ShowThings
    /// switches between them.
    /// </summary>
    readonly RectNode best, doors;
    readonly Image what;
    readonly TextButton go;
    readonly Door silver, gold;
    /// <summary>
    /// The stack inside the result panel. While it is empty, ShowResult knows that it still has to
    /// build the prizes.
    /// </summary>
    readonly RectNode result, won;
    readonly PierButton tasks, packs, store, album, exchange, ranks;
    /// <summary>
    /// The value of Activity.IsOver at the last Refresh. The timer compares the two, so the end of
    /// the event causes one full Refresh and not one each second.
    /// </summary>
    bool wasOver;

    static AbyssalActivityModel Activity => AbyssalActivityModel.Instance;

    static AbyssaTreasureModel Dive => AbyssaTreasureModel.Instance;

    /// <summary>Opens the page. If a dive is in progress, continues it at once.</summary>
    /// <param name="nextCall">Called when the player leaves the event.</param>
    public static void OnShow(Action? nextCall = null)
    {
        UIManager.Instance.Show<UIAbyssalTreasureModelView>(closed: nextCall);
        // The page has to be shown first, because GoOn is called on the instance that UIManager
        // then holds.
        if (Dive.IsDiving) UIManager.Instance.GetUIPanle<UIAbyssalTreasureModelView>()!.GoOn();
    }

    public UIAbyssalTreasureModelView() : base("abyssal", 0x1A9CC0, "ID1092", static () => Activity.RoundLeft, UIAbyssalTreasureView.Help)
    {
        // The six bottom buttons are centred on the page: with a step of 166 they run from -2.5 *
        // 166 = -415 to 415. Each hands ShowThings to the page it opens, so that marks and amounts
        // can be brought up to date afterwards.
        Content =
        [
            best = new RectNode("best"),
            new Image(Seabed.Shadow) { Size = new(560, 170), Offset = new(26, -6) },
            new Image { Sprite = Things.LargePortrait("abyss_octopus"), Size = new(630), Offset = new(0, 236) }.Wander(0, 8, 1.6f),
            doors = new RectNode("doors")
            {
                Mirrors = false,
                Children =
                [
                    silver = new Door(AbyssaTreasureModel.Silver, "abyss_silver_shell", "ticket_silver", Down) { Offset = new(-262, -420) },
                    gold = new Door(AbyssaTreasureModel.Gold, "abyss_gold_star", "ticket_gold", Down) { Offset = new(262, -420) },
                ],
            },
            what = new Image { Size = new(360), Offset = new(0, -256) }.Wander(0, 10, 1.3f),
            go = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", GoOn) { Size = new(620, 200), Offset = new(0, -560) },
            result = new Image(Skins.OwnRow)
            {
                Size = new(960, 150), Offset = new(0, -760), Active = false,
                Children = [won = new Stack { Gap = 14, Offset = new(0, 4) }],
            },
            tasks = new PierButton("cork_note", -2.5f * Step, Foot, () => UIContestTasks<AbyssalActivityModel>.OnShow(ShowThings)),
            packs = new PierButton("giftbox", -1.5f * Step, Foot, () => UIContestPacks<AbyssalActivityModel>.OnShow(ShowThings)),
            store = new PierButton("chest_open_gold", -0.5f * Step, Foot, () => UIAblyssalGiftView.OnShow(ShowThings)),
            album = new PierButton("album", 0.5f * Step, Foot, () => UIContestAlbum<AbyssalActivityModel>.OnShow(1, ShowThings)),
            exchange = new PierButton("pearl", 1.5f * Step, Foot, () => UIContestExchange<AbyssalActivityModel>.OnShow(ShowThings)),
            ranks = new PierButton("cup_gold", 2.5f * Step, Foot, () => UIContestBoard<AbyssalActivityModel>.OnShow(ShowThings)),
        ];
        // If the event ends while the page is open, the light update isn't enough, because
        // settlement and the final ranking belong to Refresh.
        this.EachSecond(() =>
        {
            if (!IsAcitive()) return;
            if (Activity.IsOver && !wasOver) Refresh();
            else ShowThings();
        });
    }

    protected override void Refresh()
    {
        // Stored before the rest, so the next tick of the timer doesn't start another Refresh.
        wasOver = Activity.IsOver;
        // Without this, ShowResult would find the old prizes and keep them, even if the place has
        // changed.
        won.DestroyChildren();
        // Runs at each Refresh after the end, also on the return from a dive, so Settle has to
        // bear repeated calls.
        if (wasOver) Activity.Harbour.End.Settle();
        // The callback can come after the page has closed, hence the check inside it. Until then,
        // ShowBest below draws the rows that are already held.
        Activity.Harbour.Board.Refresh(Activity.IsOver, _ =>
        {
            if (IsAcitive()) ShowBest();
        });
        ShowBest();
        ShowThings();
        // Skip the lesson if the player has opened another page by then or has no ticket.
        if (!GuideModel.Instance.CheckFinish(Lesson)) After(0.6f, () =>
        {
            // NorTickets is the count on the silver door, so gold tickets alone don't start the
            // lesson.
            if (doors.Active && !Covered && Dive.Data.NorTickets > 0) GuideModel.Instance.ShowGuideId(Lesson);
        });
    }

    void ShowThings()
    {
        var harbour = Activity.Harbour;
        bool isOver = Activity.IsOver;
        // An unfinished dive can outlast the event. The doors then stay hidden and the big button
        // leads back into the dive.
        doors.Active = !isOver && !Dive.IsDiving;
        go.Active = what.Active = !doors.Active;
        what.Sprite = Things.LargePortrait(Dive.IsDiving ? "abyss_bag" : "pearl");
        // The text must agree with the branches of GoOn: "ID30216" appears only when a tap opens
        // the exchange, and "ID54" when it continues the dive or leaves the page.
        go.Text.SetKeyId(Dive.IsDiving || !harbour.Exchange.HasAffordable ? "ID54" : "ID30216");
        silver.Show(Dive.Data.NorTickets);
        gold.Show(Dive.Data.HighTickets);
        // Tasks and packs lose their marks when the event is over, while album and exchange keep
        // theirs, since they are still of use then.
        tasks.Show(!isOver && harbour.Tasks.HasPrize);
        packs.Show(!isOver && harbour.Packs.HasFree);
        store.Active = AblyssalGiftModel.IsShowGiftIcon();
        album.Show(harbour.Album.FullSets.Count > 0);
        exchange.Show(harbour.Exchange.HasAffordable, I18N.Amount(Dive.Data.PointScore));
        ranks.Show(isWaiting: false, harbour.Board.PlaceText);
        ShowResult();
    }

    /// <summary>Shows the player's final place and its reward. The reward is sent by mail as soon as the place is certain.</summary>
    void ShowResult()
    {
        var harbour = Activity.Harbour;
        // All four conditions are needed: the event has ended, no dive can still add points, the
        // ranking is final, and the player has a place at all.
        result.Active = Activity.IsOver && !Dive.IsDiving && Activity.Data.IsRankResult && harbour.Board.Place > 0;
        // ShowThings comes here each second, so the prizes are built once and then kept until
        // Refresh empties the stack. If the place has no prize, only the place and the mail
        // picture appear.
        if (!result.Active || won.Children.Count > 0) return;
        won.Children =
        [
            new TextI18N("ID1172", Lettering.Reading with { Size = 52, Weight = TextWeight.Black }, harbour.Board.PlaceText)
            {
                Size = new(280, 100), SmallestSize = 32,
            },
            new Image(Things.Portrait("mail")) { Size = new(100) },
            .. (harbour.End.PrizeOf(harbour.Board.Place)?.Rewards ?? []).Select(static reward => new UIAwardLay(reward, 112)),
        ];
    }

    /// <summary>Shows the three best players on buoys, the first one highest.</summary>
    void ShowBest()
    {
        (float X, float Y, float Size, Colour Tint)[] buoys = [(0, 640, 226, 0xFFC62E), (-330, 556, 206, 0xC8DCF0), (330, 536, 196, 0xE89A5C)];
        // Taking three rows before the filter keeps the index within the three buoys. With scores
        // of 900, 400 and 0, only the first two buoys appear.
        var rows = Activity.Harbour.Board.Rows.Take(3).Where(static row => row.Score > 0);
        best.Children = [.. rows.Select((row, i) =>
        {
            // Face and score scale with the buoy: for the size 226 the face measures about 127,
            // and the score sits about 104 below the centre.
            var (x, y, size, tint) = buoys[i];
            var face = new FrameCom { Size = new(size * 0.56f), Offset = new(0, -size * 0.02f) };
            face.Show(PlayerLook.Of(row));
            return new ButtonAnimation(Things.Portrait("abyss_float"), () => UIContestBoard<AbyssalActivityModel>.OnShow(ShowThings))
            {
                Size = new(size), Offset = new(x, y), Tint = tint,
                Children =
                [
                    face,
                    new Label(I18N.Amount(row.Score), Lettering.OnScene with { Size = 42 }) { Plain = true, Offset = new(0, -size * 0.46f) },
                ],
            }.Wander(0, 12, 2.2f + i * 0.4f);
        })];
    }

    // Diving

    /// <summary>Starts a dive. If the player has no ticket, opens the page that offers some.</summary>
    void Down(int type)
    {
        // The order matters: during a dive, OnStartAcitity isn't called and no second dive begins.
        // When it returns false, an ended event gives only a message; otherwise gold leads to the
        // packs and silver to the tasks.
        if (Dive.IsDiving || Dive.OnStartAcitity(type)) GoOn();
        else if (Activity.IsOver) UITipView.OnShow(I18N.GetText("ID524"));
        else if (type == AbyssaTreasureModel.Gold) UIContestPacks<AbyssalActivityModel>.OnShow(ShowThings);
        else UIContestTasks<AbyssalActivityModel>.OnShow(ShowThings);
    }

    /// <summary>
    /// Shared by OnShow, Down and the big button. The dive page receives Refresh and not
    /// ShowThings, because a dive can change the ranking as well as the amounts.
    /// </summary>
    void GoOn()
    {
        if (Dive.IsDiving) UIAbyssalTreasureView.OnShow(Refresh);
        else if (!Activity.Harbour.Exchange.HasAffordable) OnCloseClick();
        else UIContestExchange<AbyssalActivityModel>.OnShow(ShowThings);
    }

    public override void OnCloseClick()
    {
        // During a dive the page closes without a question, as OnExit doesn't leave the event
        // then. Otherwise AskToLeave receives Close and decides when to run it.
        if (Dive.IsDiving) Close();
        else ContestPages.AskToLeave(Activity, Close);
    }

    /// <summary>The player comes back here after an unfinished dive, so the event isn't left yet.</summary>
    protected override void OnExit()
    {
        if (!Dive.IsDiving) Activity.Leave();
    }

    /// <summary>A box that starts one kind of dive. Touching its picture shows the rewards of the deepest level.</summary>
    sealed class Door : RectNode
    {
        readonly Label tickets;

        public Door(int type, string thing, string ticket, Action<int> chosen)
        {
            Size = new(440, 620);
            bool isGolden = type == AbyssaTreasureModel.Gold;
            // Set to null first because the tap handler refers to the variable inside the
            // expression that assigns it. By the time of a tap it holds the button.
            ButtonAnimation box = null!;
            Children =
            [
                new Image(Bits.Glow) { Size = new(720), Offset = new(0, 70), Tint = isGolden ? new(1, 0.8f, 0.4f, 0.6f) : new(0.6f, 0.95f, 1, 0.5f) },
                new Image(Seabed.Shadow) { Size = new(460, 150), Offset = new(16, -60) },
                box = new ButtonAnimation(Things.LargePortrait(thing), () => RewardTipsShow.OnShow(box, Deepest(type)))
                {
                    Size = new(430), Offset = new(0, 80),
                },
                new Image(Skins.Pill)
                {
                    Size = new(190, 76), Offset = new(120, 250),
                    Children =
                    [
                        new Image(Things.Portrait(ticket)) { Size = new(112), Anchor = Anchor.Left, Offset = new(6, 4) },
                        tickets = new Label("", Lettering.OnBlue with { Size = 46 }) { Ticking = true, Offset = new(32, 3) },
                    ],
                },
                new PriceButton("ID36110", () => chosen(type))
                {
                    Name = isGolden ? "GoldStart" : "SilverStart", Size = new(440, 170), Offset = new(0, -214), Thing = ticket, Price = 1,
                },
            ];
        }

        public void Show(int held) => tickets.Text = $"{held}";

        /// <summary>The possible rewards of the deepest level, without the finds, which turn into points after the dive.</summary>
        static IEnumerable<PropsClass> Deepest(int type)
        {
            var tables = AbyssalTreasureController.Instance;
            // The last row counts as the deepest level, so the table must be sorted by level and
            // must not be empty, or the index throws. A missing reward pool gives an empty list.
            return tables.GetAbyssalTreasureRewardsConfigDB(tables.GetAbyssalTreasureConfigDB(type)[^1].RewardsId) is { } pool
                ? PropsClass.Pair(pool.RewardsId, pool.RewarNums).Where(static won => !AbyssaTreasureModel.IsFind(won.PropID))
                : [];
        }
    }

    [PictureScene("abyss-hub")]
    static void Picture(Host host) => AbyssScenes.Begin(host, static () => OnShow());

    [PictureScene("abyss-over")]
    static void Over(Host host) => AbyssScenes.Begin(host, static () =>
    {
        // The clock moves before the page opens, so its first Refresh already finds the event
        // over. The final rank set next is what ShowResult asks for.
        GameTime.Move(TimeSpan.FromDays(8));
        (Activity.Data.IsRankResult, Activity.Data.SelfRank) = (true, 100);
        OnShow();
    });

    /// <summary>
    /// Calls Show directly, because OnShow would go straight on into the dive and cover the page.
    /// </summary>
    [PictureScene("abyss-waits")]
    static void Waiting(Host host) =>
        AbyssScenes.Dive(host, AbyssaTreasureModel.Silver, 4, static () => UIManager.Instance.Show<UIAbyssalTreasureModelView>());
}
