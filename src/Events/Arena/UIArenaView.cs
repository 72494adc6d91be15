namespace Tumbletray.Game;

/// <summary>
/// The arena before, during and after a duel. The player pays, a rival enters the ring, both score, and the gong ends the duel. Leaving the
/// page after the end closes the duel, just as the button does.
/// </summary>
public sealed class UIArenaView : UIPage
{
    const float Searching = 1.7f;

    static readonly (string, string, string)[] help = [("ring", "gong", "ID32640"), ("ring", "boxer_red_hits", "ID32641"), ("ring", "coins", "ID32642")];

    readonly DuelRing ring;
    readonly Image gong;
    readonly Label time;
    readonly RunAniObj joinAni;
    readonly RectNode prize;
    readonly TextI18N promise, tip;
    readonly Label sum;
    readonly PriceButton startBtn;
    readonly TextButton playBtn;
    bool isInJoin, wasOver;

    static ArenaModel Arena => ArenaModel.Instance;

    /// <param name="closed">Called when the player has left the arena.</param>
    public static void OnShow(Action? closed = null) => UIManager.Instance.Show<UIArenaView>(closed: closed);

    public UIArenaView() : base("arena", 0xC7392F, "ID30310", static () => Arena.RoundLeft, static () => UIPictureHelpView.OnShow("ID30310", help))
    {
        Content =
        [
            gong = new Image { Sprite = Things.LargePortrait("gong"), Size = new(400), Offset = new(0, 546) },
            time = new Label("", Lettering.OnOrange with { Size = 74 }) { Size = new(240, 90), Offset = new(0, 526), Wrap = false },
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
                            promise = new TextI18N("ID1130", Lettering.OnScene with { Size = 42 }, I18N.Amount(ArenaModel.AwardGoldNum)) { Wrap = false },
                            // The coins are at the bottom of their picture, so the picture is moved up.
                            new RectNode
                            {
                                Size = new(104),
                                Children = [new Image { Sprite = Things.Portrait("coins"), Size = new(104), Offset = new(0, 16) }],
                            },
                            sum = new Label(I18N.Amount(ArenaModel.AwardGoldNum), Lettering.Golden with { Size = 76 }) { Wrap = false },
                        ],
                    },
                    tip = new TextI18N("ID32644", Lettering.OnScene with { Size = 44 }) { Anchor = Anchor.Bottom, Offset = new(0, 298), Size = new(980, 110) },
                    startBtn = new PriceButton("ID32", OnStartBtn)
                    {
                        Price = ArenaModel.SpendGoldNum, Anchor = Anchor.Bottom, Offset = new(0, 132), Size = new(560, 180),
                    },
                    playBtn = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID769", OnPlayBtn)
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 132), Size = new(560, 180),
                    },
                ],
            },
        ];
        Sprite[] faces = [.. Enumerable.Range(1, Utility.HeadIcons).Select(static i => Things.Portrait($"avatar{i}"))];
        joinAni = ring.RivalSeat.Add(new RunAniObj(faces) { Size = new(140), Active = false });
        this.EachSecond(UpdateTime);
        this.WhileLive(() => Arena.Changed += OnOtherScored, () => Arena.Changed -= OnOtherScored);
    }

    protected override void Refresh()
    {
        if (isInJoin) return;
        Arena.CheckAndAddScore();
        var data = Arena.Data;
        bool isOver = wasOver = Arena.IsResultShow(), isWon = Arena.CheckIsWin();
        ring.Show(data.SelfScore, data.OtherScore, data.IsStart);
        (joinAni.Active, startBtn.Active, playBtn.Active) = (false, !data.IsStart, data.IsStart);
        playBtn.Text.SetKeyId(!isOver ? "ID769" : isWon ? "ID11" : "ID54");
        (prize.Active, tip.Active, sum.Active) = (!isOver || isWon, isOver && !isWon, isOver);
        promise.SetKeyId(isOver ? "ID32643" : "ID1130", I18N.Amount(ArenaModel.AwardGoldNum));
        tip.SetKeyId(Arena.HasTimeForDuel ? "ID32644" : "ID524");
        if (isOver)
        {
            ring.End(isWon);
            SoundManager.Instance.PlaySound(isWon ? "ballom_Flower.mp3" : "3stage_fail1.mp3");
        }
        UpdateTime();
    }

    void UpdateTime()
    {
        if (!IsAcitive()) return;
        time.Text = Arena.Data.IsStart ? Utility.TimeDayHourStr(Arena.GetLeftTime()) : Utility.TimeDayHourStr(ArenaModel.TimeOneActivity);
        if (!wasOver && Arena.IsResultShow() && !isInJoin)
        {
            Strike();
            Refresh();
        }
    }

    /// <summary>Sounds the gong, at the beginning and at the end of a duel.</summary>
    void Strike()
    {
        SoundManager.Instance.PlaySound("arena_gong.mp3");
        gong.ShakeAngles(new(0, 0, 5), 0.8f, 6);
    }

    void OnOtherScored()
    {
        if (IsAcitive() && !isInJoin && !wasOver && Arena.Data.OtherScore - ring.OtherPoints is > 0 and var points) ring.Hit(isOwn: false, points);
    }

    void OnStartBtn()
    {
        if (!Arena.IsCanOpenStart()) UITipView.OnShow(I18N.GetText("ID996"));
        else if (startBtn.TryPay(ResChangeType.ArenaStart))
        {
            Arena.StartActivity();
            Run(Join());
        }
    }

    /// <summary>Animates the search for a rival: faces roll past until the right one is shown.</summary>
    IEnumerator<Wait> Join()
    {
        bool isFound = false;
        (isInJoin, startBtn.Active, joinAni.Active, prize.Active, tip.Active) = (true, false, true, false, true);
        tip.SetKeyId("ID32624");
        ring.Seek();
        joinAni.InitAndStart(int.TryParse(Arena.Data.OtherIcon, out int icon) ? icon - 1 : 0, () => isFound = true);
        yield return Searching;
        joinAni.CallEndRun();
        yield return Wait.Until(() => isFound);
        isInJoin = false;
        Refresh();
        ring.Enter();
        Strike();
    }

    void OnPlayBtn()
    {
        if (Arena.IsResultShow()) Collect();
        else PlayOn();
    }

    /// <summary>Closes the duel and pays the prize. If there is time, the player can start another duel.</summary>
    void Collect()
    {
        if (Arena.Collect() is { Count: > 0 } prize) UIResultAwardView.OnShow(prize, GoOn);
        else GoOn();
    }

    void GoOn()
    {
        if (Arena.IsCanOpenStart()) Refresh();
        else Close();
    }

    public override void OnCloseClick()
    {
        if (isInJoin) return;
        if (Arena.IsResultShow()) Collect();
        else Close();
    }

    protected override void OnExit() => isInJoin = false;

    [PictureScene("arena")]
    static void Picture(Host host) => Open(host, 34, 27);

    [PictureScene("arena-start")]
    static void Start(Host host) => Open(host);

    [PictureScene("arena-join")]
    static void Joining(Host host)
    {
        Open(host);
        UserModel.Instance.OnAddCurrency(1000, RewardType.RewardType_Coin, ResChangeType.GM);
        UIManager.Instance.GetUIPanle<UIArenaView>()!.OnStartBtn();
    }

    [PictureScene("arena-won")]
    static void Won(Host host) => Open(host, 42, 35, isOver: true);

    [PictureScene("arena-lost")]
    static void Lost(Host host) => Open(host, 20, 35, isOver: true);

    [PictureScene("arena-before-level")]
    static void BeforeLevel(Host host) => Stand(host, 34, 27, UILevelEnterPro.OnShow);

    [PictureScene("arena-invites")]
    static void Invites(Host host) => Stand(host, null, 0, UILevelEnterPro.OnShow);

    /// <summary>The notice at the start of a level that counts for the duel.</summary>
    [PictureScene("arena-level")]
    static void Level(Host host)
    {
        var level = LevelGameContoller.Instance;
        Stand(host, 25, 17, level.Init);
        new Driver(host).Until(() => level.Things.GetBelow<Node>().Any(static node => node.Name == "Notice"));
    }

    static void Open(Host host, int? points = null, int other = 0, bool isOver = false) => Stand(host, points, other, () =>
    {
        if (isOver) Arena.Data.StartTimeLeft += ArenaModel.TimeOneActivity;
        OnShow();
    });

    internal static void Stand(Host host, int? points, int other, Action then) => EventScenes.Begin(host, KXCOPSNode.ps_oneOnOne, () =>
    {
        Arena.Meet();
        Arena.Open();
        if (points is { } own)
        {
            Arena.StartActivity();
            (Arena.Data.SelfScore, Arena.Data.OtherScore, Arena.Data.OtherName, Arena.Data.OtherIcon) = (own, other, "Momo", "4");
        }
        then();
    });
}
