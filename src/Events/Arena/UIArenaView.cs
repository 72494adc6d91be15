namespace Tumbletray.Game;

/// <summary>
/// The arena before, during and after a duel. The player pays, an opponent enters the ring, both score, and the gong ends the duel. Leaving the
/// page after the end closes the duel, just as the button does.
/// </summary>
public sealed partial class UIArenaView : UIPage
{
    const float SearchSeconds = 1.7f;

    const string WinTheDuel = "ID1130", YouWonTheDuel = "ID32643", RivalWasStronger = "ID32644";

    static readonly (string SceneName, string Picture, string TextId)[] help =
    [
        ("ring", "gong", "ID32640"), // The duel lasts until the gong sounds.
        ("ring", "boxer_red_hits", "ID32641"), // The fewer tries a level takes, the harder you hit.
        ("ring", "coins", "ID32642"), // The most points win the coins. A draw counts for you!
    ];

    readonly DuelRing ring;
    readonly Image gong;
    readonly Label time;
    readonly Sprite[] faces = [.. Enumerable.Range(1, Utility.HeadIconCount).Select(static i => Things.SpriteOf($"avatar{i}"))];
    /// <summary>The reel on which the faces roll past while an opponent is being searched for.</summary>
    readonly PictureReel faceReel;
    readonly RectNode prize;
    readonly TextI18N prizeText, message;
    readonly Label prizeAmount;
    readonly PriceButton startButton;
    readonly TextButton playButton;
    bool isSearching;

    /// <summary>Whether the duel had already ended when the page was last refreshed.</summary>
    bool wasOver;

    static ArenaModel Arena => ArenaModel.Instance;

    /// <param name="onClosed">Called when the player has left the arena.</param>
    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIArenaView>(onClosed: onClosed);

    public UIArenaView() : base(
        "arena", 0xC7392F, ArenaModel.Arena,
        secondsLeft: static () => Arena.RoundSecondsLeft,
        openHelp: static () => UIPictureHelpView.OnShow(ArenaModel.Arena, help))
    {
        Content =
        [
            gong = new Image { Sprite = Things.LargeSpriteOf("gong"), Size = new(400), Offset = new(0, 546) },
            time = new Label("", TextStyles.OnOrange with { Size = 74 }) { Size = new(240, 90), Offset = new(0, 526), Wrap = false },
            ring = new DuelRing(),
            new RectNode("foot")
            {
                Anchor = Anchor.BottomStretch, Pivot = new(0.5f, 0), Size = new(0, 360),
                Children =
                [
                    prize = new Stack
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 290), Gap = 14,
                        Children =
                        [
                            prizeText = new TextI18N(WinTheDuel, TextStyles.OnScene with { Size = 42 }, I18N.FormatNumber(ArenaModel.AwardGoldNum))
                            {
                                Wrap = false,
                            },
                            // The coins are at the bottom of their picture, so the picture is moved up.
                            new RectNode
                            {
                                Size = new(104),
                                Children = [new Image { Sprite = Things.SpriteOf("coins"), Size = new(104), Offset = new(0, 16) }],
                            },
                            prizeAmount = new Label(I18N.FormatNumber(ArenaModel.AwardGoldNum), TextStyles.Golden with { Size = 76 }) { Wrap = false },
                        ],
                    },
                    message = new TextI18N(RivalWasStronger, TextStyles.OnScene with { Size = 44 })
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 298), Size = new(980, 110),
                    },
                    startButton = new PriceButton(TextId.Start, OnStartTapped)
                    {
                        Price = ArenaModel.SpendGoldNum, Anchor = Anchor.Bottom, Offset = new(0, 132), Size = new(560, 180),
                    },
                    playButton = new TextButton(TextId.Play, OnPlayTapped)
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 132), Size = new(560, 180),
                    },
                ],
            },
        ];
        faceReel = ring.OpponentFaceSlot.Add(new PictureReel(faces) { Size = new(140), Active = false });
        this.EachSecond(UpdateTime);
        this.WhileLive(() => Arena.OpponentScored += OnOpponentScored, () => Arena.OpponentScored -= OnOpponentScored);
    }

    protected override void Refresh()
    {
        if (isSearching) return;
        Arena.CheckAndAddScore();
        var data = Arena.Data;
        bool isOver = Arena.IsDuelOver();
        bool isWon = Arena.CheckIsWin();
        wasOver = isOver;
        ring.Show(data.SelfScore, data.OtherScore, hasOpponent: Arena.HasDuel);
        faceReel.Active = false;
        startButton.Active = !Arena.HasDuel;
        playButton.Active = Arena.HasDuel;
        string resultTextId = isWon ? TextId.Claim : TextId.Continue;
        playButton.Text.SetText(isOver ? resultTextId : TextId.Play);
        prize.Active = !isOver || isWon;
        message.Active = isOver && !isWon;
        prizeAmount.Active = isOver;
        prizeText.SetText(isOver ? YouWonTheDuel : WinTheDuel, I18N.FormatNumber(ArenaModel.AwardGoldNum));
        message.SetText(Arena.HasTimeForDuel ? RivalWasStronger : TextId.EventIsOver);
        if (isOver)
        {
            ring.ShowResult(isWon);
            SoundManager.Instance.PlaySound(isWon ? "ballom_Flower.mp3" : "3stage_fail1.mp3");
        }
        UpdateTime();
    }

    void UpdateTime()
    {
        if (!IsOpen) return;
        time.Text = Utility.TimeDayHourStr(Arena.HasDuel ? Arena.DuelSecondsLeft : ArenaModel.TimeOneActivity);
        if (!wasOver && Arena.IsDuelOver() && !isSearching)
        {
            SoundGong();
            Refresh();
        }
    }

    /// <summary>Sounds the gong, at the beginning and at the end of a duel.</summary>
    void SoundGong()
    {
        SoundManager.Instance.PlaySound("arena_gong.mp3");
        gong.ShakeAngles(new(0, 0, 5), 0.8f, 6);
    }

    void OnOpponentScored()
    {
        if (!IsOpen || isSearching || wasOver) return;
        int points = Arena.Data.OtherScore - ring.OpponentPoints;
        if (points > 0) ring.Hit(isByPlayer: false, points);
    }

    void OnStartTapped()
    {
        const string notEnoughTime = "ID996";
        if (!Arena.CanStartDuel()) UIToast.OnShow(I18N.GetText(notEnoughTime));
        else if (startButton.TryPay(ChangeReason.ArenaStart))
        {
            Arena.StartDuel();
            Run(PlaySearch());
        }
    }

    /// <summary>Animates the search for an opponent: faces roll past until the right one is shown.</summary>
    IEnumerator<Wait> PlaySearch()
    {
        bool isFound = false;
        isSearching = true;
        startButton.Active = false;
        prize.Active = false;
        message.Active = true;
        message.SetText(TextId.LookingForRivals);
        yield return Host.Current.PendingViews.Draw(ring.OpponentFaceSlot, faces.Select(face => new Image(face) { Size = faceReel.Size }));
        faceReel.Active = true;
        ring.HideQuestionMark();
        // The icons count from 1, the faces from 0.
        faceReel.InitAndStart(int.TryParse(Arena.Data.OtherIcon, out int icon) ? icon - 1 : 0, onStopped: () => isFound = true);
        yield return SearchSeconds;
        faceReel.CallEndRun();
        yield return Wait.Until(() => isFound);
        isSearching = false;
        Refresh();
        ring.ShowOpponentEntering();
        SoundGong();
    }

    void OnPlayTapped()
    {
        if (Arena.IsDuelOver()) SettleDuel();
        else OpenNextLevelPopUp();
    }

    /// <summary>Closes the duel and pays the prize. If there is time, the player can start another duel.</summary>
    void SettleDuel()
    {
        if (Arena.SettleDuel() is { Count: > 0 } rewards) UIRewardsView.OnShow(rewards, OfferNextDuel);
        else OfferNextDuel();
    }

    void OfferNextDuel()
    {
        if (Arena.CanStartDuel()) Refresh();
        else Close();
    }

    public override void OnCloseClick()
    {
        if (isSearching) return;
        if (Arena.IsDuelOver()) SettleDuel();
        else Close();
    }

    protected override void OnExit() => isSearching = false;
}
