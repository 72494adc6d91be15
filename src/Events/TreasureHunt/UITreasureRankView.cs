namespace Tumbletray.Game;

/// <summary>
/// The page of the treasure hunt. The best ten of fifty players stand on the beach, all others in the water. The waterline runs through the
/// ranking and scrolls with it. Above it are five bollards with the numbers of shells that a win can bring. The parrot sits on the one
/// for the next win. After the end, the page shows the player's place and then opens the chest.
/// </summary>
public sealed partial class UITreasureRankView : UIPage
{
    const float RetryDelay = 10, FoamHeight = 62;

    const string FirstWinAChest = "ID33811", NextWin = "ID33812", NoChestThisTime = "ID33815";

    static readonly (string SceneName, string Picture, string TextId)[] help =
    [
        ("beach", "parrot", "ID33813"), // Win a level to join the hunt!
        ("beach", "shell", "ID33810"), // Win in a row, and each win counts up to ten times!
        ("beach", "chest_gold", "ID33817"), // At the end, the first ten win a chest!
    ];

    readonly Label[] bollardNumbers;
    readonly Label nextPoints;
    readonly Image parrot;
    readonly RankList<BeachRow> list;
    readonly RectNode waterline, nearWater, bubble, footer;
    readonly Image pointer, prize;
    readonly Stack result;
    readonly TextI18N place, noPrizeText;
    readonly TextButton play, claim;
    IReadOnlyList<RoomPlayer> players = [];
    IReadOnlyList<RewardFlight> unseenPrizes = [];
    bool isRoundOver;
    float listBottom;

    /// <summary>The bollard on which the parrot sits, from 0; -1 until the page has been shown.</summary>
    int parrotSlot = -1;

    static TreasureHuntModel Hunt => TreasureHuntModel.Instance;

    /// <summary>The distance of the list from the top. The bollards above it keep their distance from the middle of the screen.</summary>
    float ListTop => Height / 2 - 10;

    protected override bool ReplaysEntrance => true;

    /// <param name="isRoundOver">Whether the hunt is over and the page shows the result.</param>
    public static void OnShow(Action? next = null, bool isRoundOver = false) =>
        UIManager.Instance.Show<UITreasureRankView>(view => view.isRoundOver = isRoundOver, next);

    public UITreasureRankView()
        : base("treasurehunt", 0x18A999, TreasureHuntModel.TreasureHunt, static () => Hunt.RoundSecondsLeft, Explain)
    {
        Content =
        [
            // The gold in the crate twinkles.
            new RectNode
            {
                Offset = TreasureBeach.ToScreen(new(-0.3f, 1.4f, -2.7f)),
                Components = [new Particles(AmbientParticles.Twinkle with { EmitterSize = new(360, 160), Rate = 5, Burst = 8 })],
            },
            .. bollardNumbers = [.. Enumerable.Range(0, 5).Select(BollardNumber)],
            parrot = new Image(TreasureBeach.Parrot(390)) { Pivot = new(0.5f, 0.17f) }.Stretch(pause: 3.2f),
            waterline = CreateWater("tide"),
            list = new RankList<BeachRow>(static () => new(), Fill)
            {
                LineAbove = static index => index == TreasureHuntModel.WinnerCount ? new(FirstWinAChest, 0xC8843C, TreasureHuntModel.WinnerCount) : null,
            },
            bubble = new Image(Skins.Bubble)
            {
                Size = new(262, 176), Offset = new(396, 478),
                Children =
                [
                    pointer = new Image(Skins.Pointer),
                    new TextI18N(NextWin, TextStyles.OnPanel with { Size = 36 }) { Offset = new(0, 42), Size = new(208, 50), SmallestSize = 28, Wrap = false },
                    new Stack
                    {
                        Offset = new(0, -22), Gap = 16,
                        Children =
                        [
                            nextPoints = new Label("", TextStyles.Outlined(0x1F7A6E) with { Size = 72, Fill = 0xFFE65C }),
                            new Image { Sprite = Things.SpriteOf("shell"), Size = new(70) },
                        ],
                    },
                ],
            },
            nearWater = CreateWater("near"),
            footer = new RectNode("footer")
            {
                Anchor = Anchor.BottomStretch, Pivot = new(0.5f, 0),
                Children =
                [
                    result = new Stack
                    {
                        Anchor = Anchor.Bottom, Gap = 30,
                        Children =
                        [
                            prize = new Image { Size = new(250) }.Sway(degrees: 4, seconds: 2.4f),
                            place = new TextI18N("", TextStyles.Outlined(0x1F7A6E) with { Size = 110, Fill = 0xFFE65C }) { Wrap = false },
                        ],
                    },
                    noPrizeText = new TextI18N(NoChestThisTime, TextStyles.Outlined(0x1F7A6E) with { Size = 48 })
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 294), Size = new(940, 100), SmallestSize = 34,
                    },
                    play = GreenButton(TextId.Play, OpenNextLevelPopUp),
                    claim = GreenButton(TextId.Claim, OnCloseClick, closesView: true),
                ],
            },
        ];
        Hunt.FollowChanges(this, ShowRows);
        Hunt.Result.WatchForEnd(this, () =>
        {
            if (isRoundOver) return;
            isRoundOver = true;
            Refresh();
        });
        // The help button pulses until the player has opened the help once.
        HelpBtn!.Repeat(static button => Hunt.HasReadHelp ? new Sequence().Wait(1) : Reactions.Beat(button));
    }

    /// <summary>Creates the number on a bollard, which says how many shells a win brings.</summary>
    static Label BollardNumber(int slot) =>
        new($"{Streak.Points(slot)}", TextStyles.OnScene) { Offset = TreasureBeach.ToScreen(TreasureBeach.NumberPosition(slot)) };

    static TextButton GreenButton(string textId, Action onTapped, bool closesView = false) => new(textId, onTapped)
    {
        ReactsToEscape = closesView, Anchor = Anchor.Bottom, Size = new(560, 180), Offset = new(0, 130),
    };

    static void Explain()
    {
        Hunt.ChangeGuideStatus();
        UIPictureHelpView.OnShow(TreasureHuntModel.TreasureHunt, help);
    }

    /// <summary>Returns the name of the chest for a place.</summary>
    static string ChestOf(int place) => place switch { 1 => "chest_red", 2 => "chest_gold", 3 => "chest_purple", _ => "chest" };

    static RectNode CreateWater(string name) => new(name)
    {
        Anchor = Anchor.Fill, IsBackground = true,
        Children =
        [
            new Image(TreasureBeach.Surf) { Anchor = Anchor.Top, Pivot = new(0.5f, 1), RepeatDistance = 1200 },
            new ColourRect(0x1E9CB0) { Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(0, 2600), Offset = new(0, -890) },
        ],
    };

    protected override void Refresh()
    {
        StopRoutines();
        unseenPrizes = [];
        int slot = Math.Clamp(Hunt.WinsInARow, 0, bollardNumbers.Length - 1);
        if (isRoundOver || parrotSlot < 0 || parrotSlot == slot) SeatParrot(slot);
        else
        {
            SeatParrot(parrotSlot);
            After(0.7f, () => Run(HopTo(slot)));
        }
        play.Active = !isRoundOver;
        claim.Active = false;
        result.Active = false;
        noPrizeText.Active = false;
        CloseBtn.Active = true;
        PlaceList(bottom: 230);
        ShowRows();
        list.ScrollTo(Hunt.Place - 1, seconds: 0);
        if (isRoundOver)
        {
            Hunt.Result.Await(this, ShowResult);
            return;
        }
        RequestScores();
    }

    /// <summary>Puts the parrot on the bollard that shows what the next win brings.</summary>
    void SeatParrot(int slot)
    {
        parrotSlot = slot;
        for (int i = 0; i < bollardNumbers.Length; i++)
            bollardNumbers[i].Style = TextStyles.Outlined(0x6A3A18) with { Size = 56 + i * 8, Fill = i == slot ? 0xFFE65C : Colour.White };
        parrot.Offset = TreasureBeach.ToScreen(TreasureBeach.SeatPosition(slot));
        // On the last bollard, the speech bubble is on the other side.
        bool isLast = slot == bollardNumbers.Length - 1;
        bubble.Active = !isRoundOver;
        bubble.Offset = new(isLast ? parrot.Offset.X - 250 : MathF.Min(parrot.Offset.X + 252, 396), parrot.Offset.Y + 200);
        int side = isLast ? 1 : -1;
        pointer.Anchor = isLast ? Anchor.Right : Anchor.Left;
        pointer.Offset = new(side * 10, 6);
        pointer.Angles = new(0, 0, side * 90);
        nextPoints.Text = $"+{Streak.Points(slot)}";
    }

    IEnumerator<Wait> HopTo(int slot)
    {
        const float halfHopSeconds = 0.24f;
        bubble.Active = false;
        SoundManager.Instance.PlaySound("whoosh.mp3");
        Vector2 from = parrot.Offset, to = TreasureBeach.ToScreen(TreasureBeach.SeatPosition(slot));
        new Sequence()
            .Append(parrot.OffsetTo((from + to) / 2 + new Vector2(0, 150), halfHopSeconds, Ease.OutQuad))
            .Append(parrot.OffsetTo(to, halfHopSeconds, Ease.InQuad));
        yield return 2 * halfHopSeconds;
        SeatParrot(slot);
        bubble.ScaleTo(1, 0.3f, Ease.OutBack).From(0);
    }

    /// <summary>Asks for the latest scores until the room answers.</summary>
    void RequestScores() => Hunt.GetSeverRankData(status =>
    {
        if (IsOpenOrPostponed && status != RoomStatus.Success) After(RetryDelay, RequestScores);
    });

    /// <summary>Shows the final place and grants its prize.</summary>
    void ShowResult()
    {
        if (Hunt.Result.Settle() is not { } flights) return;
        unseenPrizes = flights;
        int ownPlace = Hunt.LastHunt!.Place;
        PlaceList(bottom: 510);
        ShowRows();
        list.ScrollTo(ownPlace - 1, seconds: 0);
        CloseBtn.Active = false;
        place.SetText(TextId.Rank, ownPlace);
        bool hasPrize = unseenPrizes.Count > 0;
        result.Active = ownPlace > 0;
        claim.Active = true;
        claim.Text.SetText(hasPrize ? TextId.Claim : TextId.Continue);
        // The chest floats beside the place. Without a prize, there is a short text below instead.
        noPrizeText.Active = !hasPrize;
        prize.Active = hasPrize;
        prize.Sprite = Things.LargeSpriteOf(ChestOf(ownPlace));
        result.Offset = new(0, hasPrize ? 364 : 448);
        result.ScaleTo(1, 0.4f, Ease.OutBack).From(0);
        claim.ScaleTo(1, 0.4f, Ease.OutBack).From(0).Delay(0.4f);
        if (!hasPrize) return;
        SoundManager.Instance.PlaySound("ballom_Flower.mp3");
        footer.Add(new RectNode { Anchor = Anchor.Bottom, Offset = new(0, 700), Components = [new Particles(ParticleEffects.Confetti)] }).Destroy(4);
    }

    void PlaceList(float bottom)
    {
        listBottom = bottom;
        list.Inset = new(36, ListTop, 36, bottom);
    }

    protected override void OnResized() => PlaceList(listBottom);

    void ShowRows()
    {
        bool wereRivalsKnown = players.Count > 1;
        players = Hunt.Standings;
        // A player who is still alone needs no pinned row.
        list.Show(players.Count, players.Count > 1 ? players.ToList().FindIndex(Hunt.IsSelf) : -1);
        if (!wereRivalsKnown) list.ScrollTo(Hunt.Place - 1, seconds: 0);
    }

    void Fill(BeachRow row, int index)
    {
        if (index < players.Count) row.Show(index + 1, players[index], Hunt.IsSelf(players[index]));
    }

    /// <summary>Moves the waterline with the rows, but never up to the bollards.</summary>
    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        const float dividingLineHeight = 84;
        float edge = players.Count > TreasureHuntModel.WinnerCount
            ? list.StartInView(TreasureHuntModel.WinnerCount) + dividingLineHeight
            : Height;
        waterline.Offset = new(0, FoamHeight - ListTop - Math.Clamp(edge, 30, Height));
        // The water in which the buttons float covers the lower end of the list. It gently rises and falls, once every 6.28 seconds.
        float swell = 8 * MathF.Sin((float)(Host.Current.Clock.RealNow % 6.28));
        nearWater.Offset = new(0, FoamHeight - Height + (claim.Active ? 530 : 250) + swell);
    }

    /// <summary>Shows the prize in a chest that opens by itself. The prize has already been granted.</summary>
    public override void OnCloseClick()
    {
        if (unseenPrizes.Count == 0)
        {
            Close();
            return;
        }
        var rewards = unseenPrizes;
        unseenPrizes = [];
        var next = CloseForNextView();
        UIRewardBoxView.OnShow(rewards, next, UIRewardBoxView.ChestNumberOf(ChestOf(Hunt.LastHunt!.Place)), opensByItself: true);
    }

    /// <summary>A player on the beach with a chest to win, or in the water.</summary>
    sealed class BeachRow : RectNode
    {
        readonly PlayerRow row;
        readonly GameButton chest;
        readonly Image chestPicture;
        int place;

        public BeachRow()
        {
            Children = [row = new PlayerRow("shell") { Anchor = Anchor.Fill, Size = default, CupTapped = UIRankView.OnShow }];
            chest = row.End.Add(new GameButton { Size = new(128), Children = [chestPicture = new Image { Size = new(128) }] });
            chest.Tapped = () => RewardTooltip.OnShow(chest, TreasureController.Instance.GetRankAward(place));
        }

        public void Show(int place, RoomPlayer player, bool isOwn)
        {
            this.place = place;
            row.Alpha = place > TreasureHuntModel.WinnerCount && !isOwn ? 0.85f : 1;
            chest.Active = place <= TreasureHuntModel.WinnerCount;
            chestPicture.Sprite = Things.SpriteOf(ChestOf(place));
            row.Show(place, player.Row, isOwn);
        }
    }
}
