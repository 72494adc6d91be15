namespace Tumbletray.Game;

/// <summary>
/// The main page of the abyssal treasure. The player starts or continues a dive here and opens the pages of the <see cref="EventHub"/>.
/// After the event's end the page opens once more, for the exchange and the album.
/// </summary>
public sealed partial class UIAbyssalTreasureModelView : UIPage // alias UIAbyssView
{
    const int TutorialId = 1100009;

    /// <summary>The buttons in the bottom row: the distance between them and their vertical position.</summary>
    const float ButtonSpacing = 166, ButtonY = -940;

    readonly RectNode topPlayers, diveChoices;
    readonly Image statusPicture;
    readonly TextButton continueButton;
    readonly DiveChoice silver, gold;
    readonly RectNode resultPanel, prizeList;
    readonly HubButton tasks, packs, octopusShop, album, exchange, leaderboard;

    /// <summary>Whether the event had already ended when the page was last refreshed.</summary>
    bool wasOver;

    static AbyssalActivityModel Activity => AbyssalActivityModel.Instance;

    static DiveModel Dive => DiveModel.Instance;

    /// <summary>Opens the page. If a dive is in progress, continues it at once.</summary>
    /// <param name="onClosed">Called when the player leaves the event.</param>
    public static void OnShow(Action? onClosed = null)
    {
        UIManager.Instance.Show<UIAbyssView>(onClosed: onClosed);
        if (Dive.IsDiving) UIManager.Instance.GetView<UIAbyssView>()!.ContinueDive();
    }

    public UIAbyssalTreasureModelView()
        : base("abyssal", 0x1A9CC0, AbyssalActivityModel.SunkenTreasure, static () => Activity.RoundSecondsLeft, UIDiveView.Help)
    {
        Content =
        [
            topPlayers = new RectNode("top players"),
            new Image(Seabed.Shadow) { Size = new(560, 170), Offset = new(26, -6) },
            new Image { Sprite = Things.LargeSpriteOf("abyss_octopus"), Size = new(630), Offset = new(0, 236) }.Wander(x: 0, y: 8, seconds: 1.6f),
            diveChoices = new RectNode("dives")
            {
                // The boxes stand in the landscape, which isn't mirrored in languages written from right to left.
                MirrorsForRtl = false,
                Children =
                [
                    silver = new DiveChoice(DiveModel.Silver, "abyss_silver_shell", "ticket_silver", StartDive) { Offset = new(-262, -420) },
                    gold = new DiveChoice(DiveModel.Gold, "abyss_gold_star", "ticket_gold", StartDive) { Offset = new(262, -420) },
                ],
            },
            statusPicture = new Image { Size = new(360), Offset = new(0, -256) }.Wander(x: 0, y: 10, seconds: 1.3f),
            continueButton = new TextButton(TextId.Continue, OnContinueTapped) { Size = new(620, 200), Offset = new(0, -560) },
            resultPanel = new Image(Skins.GoldRow)
            {
                Size = new(960, 150), Offset = new(0, -760), Active = false,
                Children = [prizeList = new Stack { Gap = 14, Offset = new(0, 4) }],
            },
            tasks = new HubButton("cork_note", -2.5f * ButtonSpacing, ButtonY, () => UIContestTasks<AbyssalActivityModel>.OnShow(UpdateControls)),
            packs = new HubButton("giftbox", -1.5f * ButtonSpacing, ButtonY, () => UIContestPacks<AbyssalActivityModel>.OnShow(UpdateControls)),
            octopusShop = new HubButton("chest_open_gold", -0.5f * ButtonSpacing, ButtonY, () => UIAblyssalGiftView.OnShow(UpdateControls)),
            album = new HubButton("album", 0.5f * ButtonSpacing, ButtonY, () => UIContestAlbum<AbyssalActivityModel>.OnShow(set: 1, UpdateControls)),
            exchange = new HubButton("pearl", 1.5f * ButtonSpacing, ButtonY, () => UIContestExchange<AbyssalActivityModel>.OnShow(UpdateControls)),
            leaderboard = new HubButton("cup_gold", 2.5f * ButtonSpacing, ButtonY, () => UIContestLeaderboard<AbyssalActivityModel>.OnShow(UpdateControls)),
        ];
        this.EachSecond(() =>
        {
            if (!IsOpen) return;
            if (Activity.IsOver && !wasOver) Refresh();
            else UpdateControls();
        });
    }

    protected override void Refresh()
    {
        wasOver = Activity.IsOver;
        prizeList.DestroyChildren();
        if (wasOver) Activity.Hub.RoundSettlement.Settle();
        Activity.Hub.Leaderboard.Refresh(isFinal: Activity.IsOver, _ =>
        {
            if (IsOpen) ShowTopPlayers();
        });
        ShowTopPlayers();
        UpdateControls();
        // The tutorial starts a little later, unless the player has opened another page by then or has no ticket.
        if (!TutorialModel.Instance.IsDone(TutorialId)) After(0.6f, () =>
        {
            if (diveChoices.Active && !IsCovered && Dive.Data.SilverTickets > 0) TutorialModel.Instance.ShowStep(TutorialId);
        });
    }

    void UpdateControls()
    {
        var hub = Activity.Hub;
        bool isOver = Activity.IsOver;
        diveChoices.Active = !isOver && !Dive.IsDiving;
        continueButton.Active = !diveChoices.Active;
        statusPicture.Active = !diveChoices.Active;
        statusPicture.Sprite = Things.LargeSpriteOf(Dive.IsDiving ? "abyss_bag" : "pearl");
        continueButton.Text.SetText(Dive.IsDiving || !hub.Exchange.HasAffordableOffer ? TextId.Continue : TextId.Exchange);
        silver.Show(Dive.Data.SilverTickets);
        gold.Show(Dive.Data.GoldTickets);
        tasks.Show(!isOver && hub.Tasks.HasClaimableReward);
        packs.Show(!isOver && hub.Packs.HasFreeOrVideoPack);
        octopusShop.Active = AblyssalGiftModel.IsShowGiftIcon();
        album.Show(hub.Album.SetsWithClaimableBox.Count > 0);
        exchange.Show(hub.Exchange.HasAffordableOffer, I18N.FormatNumber(Dive.Data.PointScore));
        leaderboard.Show(hasDot: false, hub.Leaderboard.PlaceText);
        ShowResult();
    }

    /// <summary>Shows the player's final place and its reward. The reward is sent by mail as soon as the place is certain.</summary>
    void ShowResult()
    {
        var hub = Activity.Hub;
        resultPanel.Active = Activity.IsOver && !Dive.IsDiving && hub.RoundSettlement.IsSettled && hub.Leaderboard.Place > 0;
        if (!resultPanel.Active || prizeList.Children.Count > 0) return;
        prizeList.Children =
        [
            new TextI18N(TextId.Rank, TextStyles.OnPanel with { Size = 52, Weight = TextWeight.Black }, hub.Leaderboard.PlaceText)
            {
                Size = new(280, 100), SmallestSize = 32,
            },
            new Image(Things.SpriteOf("mail")) { Size = new(100) },
            .. (hub.RoundSettlement.PrizeOf(hub.Leaderboard.Place)?.Rewards ?? []).Select(static reward => new RewardCell(reward, 112)),
        ];
    }

    /// <summary>Shows the three best players on buoys, the first one highest.</summary>
    void ShowTopPlayers()
    {
        (float X, float Y, float Size, Colour Tint)[] buoys = [(0, 640, 226, 0xFFC62E), (-330, 556, 206, 0xC8DCF0), (330, 536, 196, 0xE89A5C)];
        var rows = Activity.Hub.Leaderboard.Rows.Take(3).Where(static row => row.Score > 0);
        topPlayers.Children = [.. rows.Select((row, i) =>
        {
            var (x, y, size, tint) = buoys[i];
            var face = new PlayerPicture { Size = new(size * 0.56f), Offset = new(0, -size * 0.02f) };
            face.Show(PlayerLook.Of(row));
            return new GameButton(Things.SpriteOf("abyss_float"), () => UIContestLeaderboard<AbyssalActivityModel>.OnShow(UpdateControls))
            {
                Size = new(size), Offset = new(x, y), Tint = tint,
                Children =
                [
                    face,
                    new Label(I18N.FormatNumber(row.Score), TextStyles.OnScene with { Size = 42 }) { IsPlainText = true, Offset = new(0, -size * 0.46f) },
                ],
            }.Wander(x: 0, y: 12, seconds: 2.2f + i * 0.4f);
        })];
    }

    // Diving

    /// <summary>Starts a dive. If the player has no ticket, opens the page that offers some.</summary>
    void StartDive(int type)
    {
        bool isDiving = Dive.IsDiving || Dive.StartDive(type);
        if (isDiving) ContinueDive();
        else if (Activity.IsOver) UIToast.OnShow(I18N.GetText(TextId.EventIsOver));
        else if (type == DiveModel.Gold) UIContestPacks<AbyssalActivityModel>.OnShow(UpdateControls);
        else UIContestTasks<AbyssalActivityModel>.OnShow(UpdateControls);
    }

    void ContinueDive() => UIDiveView.OnShow(Refresh);

    /// <summary>Continues a dive. After the end of the event, opens the exchange, or closes the page if there is nothing to exchange.</summary>
    void OnContinueTapped()
    {
        if (Dive.IsDiving) ContinueDive();
        else if (!Activity.Hub.Exchange.HasAffordableOffer) OnCloseClick();
        else UIContestExchange<AbyssalActivityModel>.OnShow(UpdateControls);
    }

    public override void OnCloseClick()
    {
        if (Dive.IsDiving) Close();
        else ContestPages.ConfirmLeaving(Activity, Close);
    }

    /// <summary>
    /// After the event's end, the player is done with the event when this page closes, unless a dive is unfinished. The player comes back here
    /// after the dive.
    /// </summary>
    protected override void OnExit()
    {
        if (!Dive.IsDiving) Activity.OnPageClosed();
    }

    /// <summary>A box that starts one kind of dive. A tap on its picture shows the rewards of the deepest level.</summary>
    sealed class DiveChoice : RectNode
    {
        const string DiveText = "ID36110";

        readonly Label tickets;

        public DiveChoice(int type, string boxPicture, string ticketPicture, Action<int> onChosen)
        {
            Size = new(440, 620);
            bool isGolden = type == DiveModel.Gold;
            GameButton box = null!;
            Children =
            [
                new Image(EffectSprites.Glow) { Size = new(720), Offset = new(0, 70), Tint = isGolden ? new(1, 0.8f, 0.4f, 0.6f) : new(0.6f, 0.95f, 1, 0.5f) },
                new Image(Seabed.Shadow) { Size = new(460, 150), Offset = new(16, -60) },
                box = new GameButton(Things.LargeSpriteOf(boxPicture), () => RewardTooltip.OnShow(box, DeepestRewards(type)))
                {
                    Size = new(430), Offset = new(0, 80),
                },
                new Image(Skins.Pill)
                {
                    Size = new(190, 76), Offset = new(120, 250),
                    Children =
                    [
                        new Image(Things.SpriteOf(ticketPicture)) { Size = new(112), Anchor = Anchor.Left, Offset = new(6, 4) },
                        tickets = new Label("", TextStyles.OnBlue with { Size = 46 }) { IsCounter = true, Offset = new(32, 3) },
                    ],
                },
                new PriceButton(DiveText, () => onChosen(type))
                {
                    // The tutorial finds the button by its name.
                    Name = isGolden ? "GoldStart" : "SilverStart", Size = new(440, 170), Offset = new(0, -214), Price = 1,
                    PaidWith = DiveModel.TicketFor(type),
                },
            ];
        }

        public void Show(int count) => tickets.Text = $"{count}";

        /// <summary>Returns the possible rewards of the deepest level, without treasures, which turn into points after the dive.</summary>
        static IEnumerable<ItemAmount> DeepestRewards(int type)
        {
            var tables = AbyssalTreasureController.Instance;
            var deepestLevel = tables.GetAbyssalTreasureConfigDB(type)[^1];
            return tables.GetAbyssalTreasureRewardsConfigDB(deepestLevel.RewardsId) is { } pool
                ? ItemAmount.Pair(pool.RewardsId, pool.RewarNums).Where(static reward => !DiveModel.IsTreasure(reward.ItemId))
                : [];
        }
    }
}
