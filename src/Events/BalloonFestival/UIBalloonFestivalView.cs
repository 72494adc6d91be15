namespace Tumbletray.Game;

/// <summary>
/// The page of the balloon race. All balloons rise from a meadow, and the finish with the prize is in the clouds. The player can wait or
/// leave while the game looks for rivals. When a racer has arrived, the result opens by itself.
/// </summary>
public sealed partial class UIBalloonFestivalView : UIPage
{
    const float ResultDelay = 3;

    const string StageText = "ID859";

    static readonly (string Scene, string Figure, string TextId)[] help =
    [
        ("race", "airbasket_red", "ID32621"), // Each level you win lifts your balloon.
        ("garden", "anchor", "ID32622"), // Lose a level, and it sinks to the ground.
        ("clouds", "coins", "ID32623"), // The first at the top wins the coins!
    ];

    /// <summary>The chests for the prize, one for each stage.</summary>
    static readonly string[] chests = ["chest_blue", "chest_purple", "chest_gold"];

    readonly RectNode finish, laneGroup, searchingGroup;
    readonly TextBubble roundOverSign;
    readonly Image chest;
    readonly Label rewardText, stageText;
    readonly TextButton playButton, continueButton;
    BalloonLane[] lanes = [];

    /// <summary>Whether the round is over.</summary>
    bool isRoundOver;

    static BalloonFestivalModel Race => BalloonFestivalModel.Instance;

    protected override bool ReplaysEntrance => true;

    /// <param name="onClosed">Called when the player has left the event's views.</param>
    /// <param name="isRoundOver">Whether the round is over.</param>
    public static void OnShow(Action? onClosed = null, bool isRoundOver = false) =>
        UIManager.Instance.Show<UIBalloonFestivalView>(view => view.isRoundOver = isRoundOver, onClosed);

    public UIBalloonFestivalView() : base(
        "balloonrace", 0x3F8FF0, BalloonFestivalModel.BalloonRace,
        secondsLeft: static () => Race.RoundSecondsLeft,
        openHelp: static () => UIPictureHelpView.OnShow(BalloonFestivalModel.BalloonRace, help))
    {
        Content =
        [
            finish = new RectNode("finish")
            {
                Offset = new(0, 638),
                Children =
                [
                    new Image(EffectSprites.Glow) { Size = new(620), Tint = new(1, 0.95f, 0.7f, 0.8f) },
                    chest = new Image { Size = new(270), Offset = new(-190, 10) }.Repeat(Reactions.SlowPulse),
                    rewardText = new Label("", TextStyles.OnOrange with { Size = 104, Fill = 0xFFF7B8, FillBottom = 0xFFC02E })
                    {
                        Offset = new(110, 26), Size = new(360, 120), Wrap = false,
                    },
                    new Stack
                    {
                        Offset = new(110, -62), Gap = 14,
                        Children =
                        [
                            new TextI18N(StageText, TextStyles.OnScene with { Size = 46 }) { Wrap = false },
                            stageText = new Label("", TextStyles.OnScene with { Size = 46 }) { Wrap = false },
                        ],
                    },
                ],
            },
            roundOverSign = new TextBubble(TextId.RaceIsOver) { Offset = finish.Offset },
            laneGroup = new RectNode("lanes"),
            searchingGroup = new RectNode("searching")
            {
                Offset = new(0, -60),
                Children =
                [
                    new Image { Sprite = Things.LargeSpriteOf("airbasket_red"), Size = new(760) }
                        .Repeat(static balloon => new Sequence().Append(balloon.OffsetToY(130, 1, Ease.InOutSine).From(60).Loop(2, pingPong: true))),
                    new TextBubble(TextId.LookingForRivals) { Offset = new(0, -330) },
                ],
            },
            playButton = new TextButton(TextId.Play, OpenNextLevelPopUp)
            {
                Anchor = Anchor.Bottom, Offset = new(0, 160), Size = new(560, 180),
            },
            continueButton = new TextButton(TextId.Continue, ShowResult)
            {
                Anchor = Anchor.Bottom, Offset = new(0, 160), Size = new(560, 180),
            },
        ];
        Race.FollowChanges(this, UpdateBalloons);
        this.EachSecond(() =>
        {
            if (!IsOpen || !Race.HasEndedUndecided) return;
            isRoundOver = true;
            Race.EndRoundDuringRace();
            UpdateBalloons();
        });
    }

    protected override void Refresh()
    {
        StopRoutines();
        lanes = [];
        laneGroup.DestroyChildren();
        playButton.Active = continueButton.Active = false;
        searchingGroup.Active = true;
        ShowFinish();
        rewardText.Text = I18N.FormatNumber(Race.PrizeCoins);
        stageText.Text = $"{Race.Data.Stage}";
        chest.Sprite = Things.LargeSpriteOf(ChestOf(Race.Data.Stage));
        if (Race.Data.BalloonFestivalList.Count > 1) ShowRacers();
        else SoundManager.Instance.PlaySound("3stage_serach.mp3");
        this.AwaitRivals(join: Race.Join, secondsLeft: static () => Race.RoundSecondsLeft, onFound: OnRivalsFound);
    }

    static string ChestOf(int stage) => chests[Math.Clamp(stage, 1, chests.Length) - 1];

    /// <summary>Shows the finish with the prize. If the round has ended before anyone arrived, shows a sign instead.</summary>
    void ShowFinish()
    {
        roundOverSign.Active = isRoundOver && !Race.IsDecided;
        finish.Active = !roundOverSign.Active;
    }

    void OnRivalsFound()
    {
        if (lanes.Length == 0) ShowRacers();
        else UpdateBalloons();
    }

    void ShowRacers()
    {
        searchingGroup.Active = false;
        int target = Race.Stage.PassLv;
        BalloonFestivalItemData[] racers = [.. Race.Racers];
        // The player is the first racer, but has the lane in the middle.
        var (player, rivals) = (racers[0], racers[1..]);
        int middle = racers.Length / 2;
        BalloonFestivalItemData[] racersByLane = [.. rivals[..middle], player, .. rivals[middle..]];
        // The player's balloon is in front of the others.
        lanes = [.. racersByLane.Select(CreateLane).OrderBy(static lane => Race.IsSelf(lane.Racer))];
        laneGroup.Children = lanes;
        // If the player hasn't looked at the race today, its end is replayed from the ground.
        bool isReplay = isRoundOver && Race.IsReshPos;
        foreach (var lane in lanes)
        {
            // If the player's balloon has fallen, it starts at its old height.
            int lastSeen = Race.HasUnseenFall && Race.IsSelf(lane.Racer) ? Race.Data.DropLvCount : lane.Racer.LastPassLvCount;
            lane.SetProgress(isReplay ? 0 : Math.Min(lastSeen, target));
        }
        After(0.8f, UpdateBalloons);

        BalloonLane CreateLane(BalloonFestivalItemData racer, int index)
        {
            // As the first racer, the player always has the first colour.
            int colourIndex = Array.IndexOf(racers, racer);
            return new BalloonLane(colourIndex, lane: index - middle, racer, target, isOwn: Race.IsSelf(racer));
        }
    }

    /// <summary>Moves all balloons to the current heights, and opens the result if the race is decided.</summary>
    void UpdateBalloons()
    {
        if (lanes.Length == 0) return;
        foreach (var lane in lanes)
        {
            lane.AnimateProgress();
            lane.Racer.LastPassLvCount = lane.Racer.Height;
        }
        // If several racers are level, the player leads.
        var leader = lanes.OrderByDescending(static lane => lane.Racer.Height).ThenBy(static lane => !Race.IsSelf(lane.Racer)).First();
        foreach (var lane in lanes) lane.IsLeading = lane == leader && leader.Racer.Height > 0;
        Race.MarkAsSeen();
        bool isDecided = Race.IsDecided;
        // The button appears below, so later calls don't schedule the result again.
        if (isDecided && !continueButton.Active)
        {
            if (Race.HasWon) SoundManager.Instance.PlaySound("3stage_victory.mp3");
            After(ResultDelay, ShowResult);
        }
        continueButton.Active = isDecided || isRoundOver;
        playButton.Active = !continueButton.Active;
        ShowFinish();
    }

    /// <summary>
    /// Closes the race and shows its result. Does this only once for each race, because the model has no result afterwards.
    /// </summary>
    void ShowResult()
    {
        if (!IsOpen) return;
        // After a win, the model moves on to the next stage, which has another prize.
        int coins = Race.PrizeCoins, stage = Race.Data.Stage;
        bool? isWon = Race.TakeResult();
        if (isWon is null)
        {
            Close();
            return;
        }
        // The callbacks wait until the player has closed the result as well.
        var next = CloseForNextView();
        if (isWon == true)
        {
            SoundManager.Instance.PlaySound("ballom_Flower.mp3");
            UIRewardBoxView.OnShow(Race.TakePrize(coins), OfferNextRace, UIRewardBoxView.ChestNumberOf(ChestOf(stage)));
        }
        else
        {
            bool isLast = isRoundOver || !Race.HasTimeToWin;
            var end = new EventEnd(BalloonFestivalModel.BalloonRace, "race", "airbasket_red", isLast ? TextId.RaceIsOver : TextId.SomebodyWasFaster)
            {
                IsFlying = true, IsTimeUp = isRoundOver, SecondsLeft = isLast ? null : static () => Race.ScheduledSecondsLeft,
            };
            UIEventEnd.OnShow(end, OfferNextRace);
        }

        void OfferNextRace()
        {
            if (Race.IsShownInHall() && Race.HasTimeToWin) UIBalloonRaceStartView.OnShow(next);
            else next();
        }
    }

    public override void OnCloseClick()
    {
        if (Race.IsDecided && lanes.Length > 0) ShowResult();
        else Close();
    }

    protected override void OnExit()
    {
        // A race that nobody has won has no result that would clear it.
        if (isRoundOver && !Race.IsDecided) Race.ClearRace();
    }
}
