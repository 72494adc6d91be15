namespace Tumbletray.Game;

/// <summary>
/// The page of the current stage: toy cars come round the bend toward the finish, with the leader in front. When the time is up, the page
/// waits for the final stars of all racers and then shows the result.
/// </summary>
public sealed partial class UIRaceCarView : UIPage
{
    const float ResultDelay = 1.6f;

    const string FirstPlace = "ID1063", NotASingleStar = "ID1001", RaceAgain = "ID995", WhoGetsTheFirstStar = "ID32663";

    static readonly Sprite board = new Skin
    {
        Top = 0x3A4272, Bottom = 0x232850, Rim = 0xFFC92E, Radius = 36, RimWidth = 10, LipHeight = 12, Shine = 0,
    }.ToSprite("race board");

    static readonly (string Scene, string Figure, string TextId)[] help =
    [
        ("track", "star", "ID32660"), // Win levels and earn stars before time runs out.
        ("track", "chest_purple", "ID32661"), // Whoever has the most stars at the end wins the chest.
        ("track", "toyracer_red", "ID32662"), // Three stages, each longer and worth more.
    ];

    readonly RectNode carLayer, searchingGroup, previousStage, nextStage;
    readonly Image chest, searchingCar;
    readonly TextI18N stageLabel;
    readonly TextBubble firstStarTip;
    readonly TextButton playButton;
    ToyRacer[] cars = [];
    bool isEnding, isResultKnown;

    static RacingCarModel Race => RacingCarModel.Instance;

    protected override bool ReplaysEntrance => true;

    /// <param name="onClosed">Called when the player has left the race's pages.</param>
    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIRaceCarView>(onClosed: onClosed);

    public UIRaceCarView()
        : base("racecar", 0xF2495C, RacingCarModel.CarRace, static () => Race.RoundSecondsLeft, ShowHelp)
    {
        Content =
        [
            previousStage = new RectNode("before") { Offset = ToyTrack.GateBeam + new Vector2(-372, -8) },
            nextStage = new RectNode("after") { Offset = ToyTrack.GateBeam + new Vector2(372, -8) },
            new Image(board)
            {
                Size = new(430, 190), Offset = ToyTrack.GateBeam - new Vector2(0, 24),
                Children =
                [
                    stageLabel = new TextI18N(RacingCarModel.StageText, TextStyles.OnScene with { Size = 40 })
                    {
                        Offset = new(0, 56), Size = new(380, 50), Wrap = false,
                    },
                    new Countdown(StageSeconds, TextStyles.Golden with { Size = 104 }) { Size = new(390, 110), Offset = new(0, -24) },
                ],
            },
            new Image(EffectSprites.Glow) { Size = new(420, 170), Offset = new(-138, -726), Tint = new(1, 0.9f, 0.5f, 0.9f) },
            new GameButton { Size = new(236), Offset = new(-138, -660), Tapped = ShowPrize, Children = [chest = new Image { Size = new(236) }] },
            new TextI18N(FirstPlace, TextStyles.OnScene with { Size = 54 }) { Offset = new(138, -664), Size = new(270, 130) },
            carLayer = new RectNode("cars"),
            searchingGroup = new RectNode("searching")
            {
                Offset = new(0, -80),
                Children =
                [
                    searchingCar = new Image { Size = new(520), Offset = new(0, 120) }.Wander(x: 60, y: 8, seconds: 0.7f),
                    new TextBubble(TextId.LookingForRivals) { Offset = new(0, -210) },
                ],
            },
            firstStarTip = new TextBubble(WhoGetsTheFirstStar) { Offset = new(0, -496) },
            playButton = new TextButton(TextId.Play, OpenNextLevelPopUp)
            {
                Anchor = Anchor.Bottom, Offset = new(0, 160), Size = new(560, 180),
            },
        ];
        Race.FollowChanges(this, UpdateCars);
        this.EachSecond(AwaitResult);
    }

    static void ShowHelp() => UIPictureHelpView.OnShow(RacingCarModel.CarRace, help);

    /// <summary>Returns the seconds left in the stage or, before its start, its duration.</summary>
    static long StageSeconds() => Race.IsRacing ? Race.StageSecondsLeft : Race.CurrentStage.Time;

    void ShowPrize() => RewardTooltip.OnShow(chest, RacingCarModel.Prize(Race.Data.Stage));

    protected override void Refresh()
    {
        StopRoutines();
        int stage = Race.Data.Stage;
        isEnding = isResultKnown = false;
        cars = [];
        carLayer.DestroyChildren();
        searchingCar.Sprite = Racers.Car(colourIndex: 0, RacerFaces.Own, size: 560, turn: 24);
        searchingGroup.Active = true;
        playButton.Active = false;
        firstStarTip.Active = false;
        stageLabel.SetText(RacingCarModel.StageText, stage);
        chest.Sprite = Things.LargeSpriteOf(RacingCarModel.ChestPictureOf(stage));
        previousStage.Children = stage > 1 ? [CreateStageSign(stage - 1, "tick", 0x2FB85A)] : [];
        nextStage.Children = stage < RacingCarModel.Stages ? [CreateStageSign(stage + 1, "lock", 0x6C78A8)] : [];
        if (Race.Data.RacingCarPlayers.Count > 1) UpdateCars();
        else SoundManager.Instance.PlaySound("3stage_serach.mp3");
        if (Race.IsStageOver()) AwaitResult();
        // If there are rivals already, this only gets their latest stars.
        else this.AwaitRivals(join: Race.JionAcitity, secondsLeft: static () => Race.RoundSecondsLeft, onFound: UpdateCars);
    }

    /// <summary>Creates a sign for the previous or the next stage, which hangs beside the clock.</summary>
    static Image CreateStageSign(int stage, string icon, Colour colour) => new(Accent.Of(colour).Button)
    {
        Size = new(132, 132),
        Children =
        [
            new Label($"{stage}", Accent.Of(colour).TextStyle with { Size = 76 }) { Offset = new(0, 8), Size = new(100, 90) },
            new Image { Sprite = Things.SpriteOf(icon), Size = new(66), Offset = new(46, -44) },
        ],
    };

    /// <summary>Moves all cars to their current places.</summary>
    void UpdateCars()
    {
        if (!IsOpen) return;
        var standings = Race.SortPlayerData;
        if (standings.Count < 2) return;
        searchingGroup.Active = false;
        if (cars.Length != standings.Count)
        {
            // Racers keep their colours, which follow the order in which they joined.
            cars = [.. Race.Data.RacingCarPlayers.Values.Select(static (racer, i) => new ToyRacer(racer, i, Race.IsSelf(racer)))];
            carLayer.Children = cars;
        }
        // The track has room for the best racers. The player's car is always visible, if necessary in the last place.
        var visible = standings.Take(ToyRacer.MaxRacers).ToList();
        if (standings.Skip(ToyRacer.MaxRacers).FirstOrDefault(Race.IsSelf) is { } own) visible[^1] = own;
        foreach (var car in cars)
        {
            int positionIndex = visible.IndexOf(car.Racer);
            car.Active = positionIndex >= 0;
            if (car.Active) car.DriveTo(positionIndex);
        }
        // Nearer cars cover those behind them.
        foreach (var car in cars.OrderByDescending(static car => car.PositionIndex)) car.MoveToFront();
        playButton.Active = !isEnding && Race.StageSecondsLeft > 0;
        firstStarTip.Active = playButton.Active && standings[0].CurStarSorce == 0;
    }

    /// <summary>Waits for the final stars when the stage's time is up, and then shows the result.</summary>
    void AwaitResult()
    {
        if (!IsOpen || isEnding || !Race.IsStageOver()) return;
        isEnding = true;
        playButton.Active = false;
        firstStarTip.Active = false;
        Race.AwaitResult(this, () =>
        {
            isResultKnown = true;
            After(ResultDelay, ShowResult);
        });
    }

    /// <summary>Settles the stage and shows its result.</summary>
    void ShowResult()
    {
        if (!IsOpen) return;
        // Settling a won stage moves on to the next one, so this stage's number is read first.
        int stage = Race.Data.Stage, result = Race.Result();
        // Null if there is no stage to settle any more, and empty if the player hasn't won.
        var prize = Race.Settle();
        var next = CloseForNextView();
        if (prize is null) next();
        else if (prize.Count > 0)
        {
            SoundManager.Instance.PlaySound("3stage_victory.mp3");
            UIRewardBoxView.OnShow(prize, OfferNextStage, chest: UIRewardBoxView.ChestNumberOf(RacingCarModel.ChestPictureOf(stage)));
        }
        else
        {
            string textId = result == RacingCarModel.FirstWithoutStars ? NotASingleStar : RaceAgain;
            UIEventEnd.OnShow(new(RacingCarModel.CarRace, "track", "toyracer_red", Race.CanStartRace ? textId : TextId.RaceIsOver)
            {
                SecondsLeft = static () => Race.CanStartRace ? Race.RoundSecondsLeft : 0,
            }, OfferNextStage);
        }

        void OfferNextStage()
        {
            if (Race.CanStartRace) UIRaceCarStartView.OnShow(next);
            else next();
        }
    }

    /// <summary>Closes the page. A result that is already known is shown at once, any other on the next visit.</summary>
    public override void OnCloseClick()
    {
        if (isResultKnown) ShowResult();
        else Close();
    }
}
