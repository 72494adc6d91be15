namespace Tumbletray.Game;

/// <summary>
/// The page of the race: five paper planes fly toward a checkered ribbon, with the player's plane nearest to the viewer. While the game
/// looks for a room, the player can wait or leave. When the race is decided, the result follows by itself.
/// </summary>
public sealed partial class UISkyRaceView : UIPage
{
    const float ResultDelay = 2.2f;

    static readonly (string Scene, string Figure, string TextId)[] help =
    [
        ("clouds", SkyRaceModel.PlanePicture, "ID32650"), // Each level you win takes your plane one step further.
        ("clouds", "paperplane", "ID32651"), // Lose a level, and your plane stays where it is.
        ("clouds", "chest_gold", "ID32652"), // The first three at the finish line win a chest!
    ];

    /// <summary>The positions of the chests for the first three places.</summary>
    static readonly Vector2[] chestPositions = [new(-258, 628), new(-420, 600), new(-98, 600)];

    readonly RectNode planeLayer, searchingGroup;
    readonly Image searchingPlane;
    /// <summary>The sign with the number of wins that the player still needs.</summary>
    readonly TextBubble goalBubble;
    readonly TextButton playButton;
    readonly SkyRaceChest[] chests;
    SkyRacer[] planes = [];
    bool isRaceDecided;

    static SkyRaceModel Race => SkyRaceModel.Instance;

    /// <summary>Whether there is time for another race.</summary>
    static bool CanRaceAgain => Race.IsShownInHall() && Race.HasTimeToWin;

    protected override bool ReplaysEntrance => true;

    /// <param name="onClosed">Called when the player has left the race's pages.</param>
    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UISkyRaceView>(onClosed: onClosed);

    public UISkyRaceView()
        : base("skyrace", 0x3F8FF0, SkyRaceModel.SkyRace, static () => Race.RoundSecondsLeft, static () => UIPictureHelpView.OnShow(SkyRaceModel.SkyRace, help))
    {
        Content =
        [
            new Image { Sprite = Things.LargeSpriteOf("cloud"), Size = new(640, 470), Offset = new(-262, 560) },
            planeLayer = new RectNode("planes"),
            .. chests = [new(place: 1, size: 188), new(2, 138), new(3, 128)],
            searchingGroup = new RectNode("searching")
            {
                Offset = new(0, -120),
                Children =
                [
                    searchingPlane = new Image { Size = new(520), Offset = new(0, 60) }.Wander(x: 60, y: 14, seconds: 1.4f),
                    new TextBubble(TextId.LookingForRivals) { Offset = new(0, -300) },
                ],
            },
            goalBubble = new TextBubble(TextId.WinsToFinishLine) { Anchor = Anchor.Bottom, Offset = new(0, 336) },
            playButton = new TextButton(TextId.Play, OpenNextLevelPopUp)
            {
                Anchor = Anchor.Bottom, Offset = new(0, 160), Size = new(560, 180),
            },
        ];
        Race.FollowChanges(this, UpdatePlanes);
        this.Listen(EventGlobal.EverySecond, () =>
        {
            if (IsOpen && !isRaceDecided && Race.HasEndedUndecided) Race.EndUndecided(CloseForNextView());
        });
    }

    protected override void Refresh()
    {
        StopRoutines();
        isRaceDecided = false;
        planes = [];
        planeLayer.DestroyChildren();
        searchingPlane.Sprite = Racers.Plane(lane: 0, RacerFaces.Own, size: 600, turn: 46, elevation: 18);
        searchingGroup.Active = true;
        playButton.Active = false;
        goalBubble.Active = false;
        for (int i = 0; i < chests.Length; i++)
        {
            chests[i].StopTweens();
            chests[i].Offset = chestPositions[i];
            chests[i].Scale = Vector3.One;
        }
        if (Race.Racers.Count > 1) ShowRacers();
        else SoundManager.Instance.PlaySound("3stage_serach.mp3");
        // If there are rivals already, this only gets their latest scores.
        this.AwaitRivals(join: Race.Join, secondsLeft: static () => Race.RoundSecondsLeft, onFound: UpdatePlanes);
    }

    void ShowRacers()
    {
        searchingGroup.Active = false;
        planes = [.. Race.Racers.Take(SkyCourse.LaneCount).Select(static (racer, lane) => new SkyRacer(racer, lane))];
        // Nearer planes cover those behind them.
        planeLayer.Children = [.. planes.Reverse()];
        After(0.5f, UpdatePlanes);
    }

    /// <summary>Moves all planes to their current positions.</summary>
    void UpdatePlanes()
    {
        if (!IsOpen || isRaceDecided) return;
        if (planes.Length < Math.Min(Race.Racers.Count, SkyCourse.LaneCount))
        {
            ShowRacers();
            return;
        }
        var standings = Race.Standings;
        foreach (var plane in planes)
        {
            plane.FlyToCurrentScore();
            int place = standings.TakeWhile(racer => racer.UserId != plane.Racer.UserId).Count() + 1;
            plane.ShowCup(place);
            if (plane.HasArrived && place <= chests.Length) BringChest(chests[place - 1], plane);
        }
        // The next visit starts at the current positions.
        Race.MarkScoresAsSeen();
        isRaceDecided = Race.IsDecided;
        goalBubble.Active = playButton.Active = !isRaceDecided;
        goalBubble.Label.SetText(TextId.WinsToFinishLine, SkyRaceModel.WinsToFinish - Race.Data.Wins);
        if (!isRaceDecided) return;
        // Only the places count now, so the number of wins disappears.
        foreach (var plane in planes) plane.HideWins(delay: 1.2f);
        After(ResultDelay, ShowResult);
    }

    /// <summary>Moves a chest to a racer who has reached the finish.</summary>
    static void BringChest(SkyRaceChest chest, SkyRacer plane)
    {
        var (position, size) = plane.ChestTarget;
        chest.OffsetTo(position, 0.6f, Ease.InOutQuad).Delay(0.8f);
        chest.ScaleTo(size / chest.Width, 0.6f, Ease.InOutQuad).Delay(0.8f);
        plane.HideWins(delay: 1.2f);
    }

    /// <summary>Closes the race and shows its result.</summary>
    void ShowResult()
    {
        if (!IsOpen) return;
        if (Race.TakeResult() is not { } place)
        {
            Close();
            return;
        }
        var next = CloseForNextView();
        if (place is >= 1 and <= SkyRaceModel.WinnerCount)
        {
            SoundManager.Instance.PlaySound("ballom_Flower.mp3");
            int chestNumber = UIRewardBoxView.ChestNumberOf(SkyRaceChest.IconOf(place));
            UIRewardBoxView.OnShow(Race.TakePrize(place), OfferNextRace, chest: chestNumber);
        }
        else UIEventEnd.OnShow(new(SkyRaceModel.SkyRace, "clouds", SkyRaceModel.PlanePicture, CanRaceAgain ? TextId.SomebodyWasFaster : TextId.RaceIsOver)
        {
            IsFlying = true, SecondsLeft = static () => CanRaceAgain ? Race.RoundSecondsLeft : 0,
        }, OfferNextRace);

        void OfferNextRace()
        {
            if (CanRaceAgain) UISkyRaceStartView.OnShow(next);
            else next();
        }
    }

    public override void OnCloseClick()
    {
        if (isRaceDecided) ShowResult();
        else Close();
    }
}
