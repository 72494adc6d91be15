namespace Tumbletray.Game;

/// <summary>
/// The page of the race: five paper planes fly toward a checkered ribbon, with the player's plane nearest to the viewer. While the game
/// looks for a room, the player can wait or leave. When the race is decided, the result follows by itself.
/// </summary>
public sealed class UISkyRaceView : UIPage
{
    const float ResultAfter = 2.2f;

    static readonly (string, string, string)[] help =
        [("clouds", "skyracer_red", "ID32650"), ("clouds", "paperplane", "ID32651"), ("clouds", "chest_gold", "ID32652")];

    /// <summary>The positions of the chests for the first three places.</summary>
    static readonly Vector2[] cloud = [new(-258, 628), new(-420, 600), new(-98, 600)];

    readonly RectNode racers, waitMask;
    readonly Image seeker;
    readonly SceneSign des;
    readonly TextButton playBtn;
    readonly SkyRaceChest[] chests;
    SkyRacer[] shown = [];
    bool isClosing;

    static SkyRaceModel Race => SkyRaceModel.Instance;

    /// <summary>Whether there is time for another race.</summary>
    static bool IsOn => Race.IsShowIcon() && Race.HasTime;

    protected override bool EntersAgain => true;

    /// <param name="call">Called when the player has left the race's pages.</param>
    public static void OnShow(Action? call = null) => UIManager.Instance.Show<UISkyRaceView>(closed: call);

    public UISkyRaceView()
        : base("skyrace", 0x3F8FF0, "ID30308", static () => Race.RoundLeft, static () => UIPictureHelpView.OnShow("ID30308", help))
    {
        Content =
        [
            new Image { Sprite = Things.LargePortrait("cloud"), Size = new(640, 470), Offset = new(-262, 560) },
            racers = new RectNode("racers"),
            .. chests = [new(1, 188), new(2, 138), new(3, 128)],
            waitMask = new RectNode("searching")
            {
                Offset = new(0, -120),
                Children =
                [
                    seeker = new Image { Size = new(520), Offset = new(0, 60) }.Wander(60, 14, 1.4f),
                    new SceneSign("ID32624") { Offset = new(0, -300) },
                ],
            },
            des = new SceneSign("ID906") { Anchor = Anchor.Bottom, Offset = new(0, 336) },
            playBtn = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID769", PlayOn)
            {
                Anchor = Anchor.Bottom, Offset = new(0, 160), Size = new(560, 180),
            },
        ];
        Race.Follow(this, Step);
        this.Listen(EventEnum.UpdateAcitityTime, () =>
        {
            if (!IsAcitive() || isClosing || !Race.IsCutOff) return;
            var next = HandOn();
            Close();
            Race.TellEnd(next);
        });
    }

    protected override void Refresh()
    {
        StopRoutines();
        isClosing = false;
        shown = [];
        racers.DestroyChildren();
        seeker.Sprite = Racers.Plane(0, Drivers.Own, 600, 46, 18);
        (waitMask.Active, playBtn.Active, des.Active) = (true, false, false);
        for (int i = 0; i < chests.Length; i++)
        {
            chests[i].StopTweens();
            (chests[i].Offset, chests[i].Scale) = (cloud[i], Vector3.One);
        }
        if (Race.Racers.Count > 1) ShowRacers();
        else SoundManager.Instance.PlaySound("3stage_serach.mp3");
        this.AwaitRivals(Race.Join, static () => Race.SecondsLeft, Step);
    }

    void ShowRacers()
    {
        waitMask.Active = false;
        shown = [.. Race.Racers.Take(SkyCourse.Lanes).Select(static (racer, lane) => new SkyRacer(racer, lane))];
        // Nearer planes cover those behind them.
        racers.Children = [.. shown.Reverse()];
        After(0.5f, Step);
    }

    /// <summary>Moves all planes to their current positions.</summary>
    void Step()
    {
        if (!IsAcitive() || isClosing) return;
        if (shown.Length < Math.Min(Race.Racers.Count, SkyCourse.Lanes))
        {
            ShowRacers();
            return;
        }
        var standing = Race.Standing;
        foreach (var racer in shown)
        {
            racer.Move();
            int place = standing.TakeWhile(one => one.UserId != racer.Who.UserId).Count() + 1;
            racer.ShowPlace(place);
            // Racers who have reached the finish get their chest.
            if (!racer.HasArrived || place > chests.Length) continue;
            var (chest, prize) = (chests[place - 1], racer.Prize);
            chest.OffsetTo(prize.At, 0.6f, Ease.InOutQuad).Delay(0.8f);
            chest.ScaleTo(prize.Size / chest.Width, 0.6f, Ease.InOutQuad).Delay(0.8f);
            racer.MakeRoom(1.2f);
        }
        Race.OnOpenView();
        bool isDecided = Race.IsDecided;
        (des.Active, playBtn.Active) = (!isDecided, !isDecided);
        des.Words.SetKeyId("ID906", SkyRaceModel.MaxPassLv - Race.Data.Process);
        if (!isDecided) return;
        isClosing = true;
        // Only the places count now, so the number of wins disappears.
        foreach (var racer in shown) racer.MakeRoom(1.2f);
        After(ResultAfter, ShowResult);
    }

    /// <summary>Closes the race and shows its result.</summary>
    void ShowResult()
    {
        if (!IsAcitive()) return;
        if (Race.TakeResult() is not { } place)
        {
            Close();
            return;
        }
        var next = HandOn();
        Close();
        if (place is >= 1 and <= SkyRaceModel.Winners)
        {
            SoundManager.Instance.PlaySound("ballom_Flower.mp3");
            int chest = UIRewardBoxView.PifuOf(SkyRaceChest.Look(place));
            UIRewardBoxView.OnShow(Race.TakePrize(place), GoOn, chest);
        }
        else UIEventEnd.OnShow(new("ID30308", "clouds", "skyracer_red", IsOn ? "ID32620" : "ID33816")
        {
            IsFree = true, SecondsLeft = static () => IsOn ? Race.RoundLeft : 0,
        }, GoOn);

        void GoOn()
        {
            if (IsOn) UISkyRaceStartView.OnShow(next);
            else next();
        }
    }

    public override void OnCloseClick()
    {
        if (isClosing) ShowResult();
        else Close();
    }

    [PictureScene("sky-race")]
    static void Picture(Host host) => Open(host, 8, [7, 4, 6, 2]);

    [PictureScene("sky-won")]
    static void Won(Host host) => Open(host, 10, [10, 8, 6, 5]);

    [PictureScene("sky-lost")]
    static void Lost(Host host) => Open(host, 7, [10, 10, 10, 5]);

    [PictureScene("sky-search")]
    static void Searching(Host host) => EventScenes.Begin(host, KXCOPSNode.ps_skyRush, static () =>
    {
        Race.Meet();
        Race.RefreshData();
        Race.OnClickStart();
        OnShow();
    });

    [PictureScene("sky-before-level")]
    static void BeforeLevel(Host host) => Stand(host, 5, [7, 4, 6, 2], EventScenes.PrepareLevel);

    [PictureScene("sky-invites")]
    static void Invites(Host host) => Stand(host, 0, [], EventScenes.PrepareLevel);

    static void Open(Host host, int wins, int[] rivals) => Stand(host, wins, rivals, static () => OnShow());

    static void Stand(Host host, int wins, int[] rivals, Action then) => EventScenes.Begin(host, KXCOPSNode.ps_skyRush, () =>
    {
        string[] names = ["Momo", "Jonas", "Aiko", "Valentina"];
        Race.Meet();
        Race.RefreshData();
        if (rivals.Length > 0)
        {
            Race.Start([.. rivals.Select((score, i) => new AcictyInfo
            {
                UserId = names[i], UseName = names[i], Icon = $"{i + 4}", AcititySorce = Math.Max(score - 1, 0),
            })]);
            Race.OnAddProcess(Math.Max(wins - 1, 1));
            Race.OnOpenView();
            foreach (var racer in Race.Racers.Skip(1)) racer.AcititySorce++;
            int arrived = Race.Racers.Count(static racer => racer.AcititySorce >= SkyRaceModel.MaxPassLv);
            if (arrived >= SkyRaceModel.Winners) Race.Data.RecivedStates = ResultState.ResultState_Other;
            else Race.OnAddProcess(1);
        }
        then();
    });
}
