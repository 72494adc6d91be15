namespace Tumbletray.Game;

/// <summary>
/// The page of the treasure hunt. The best ten of fifty players stand on the beach, all others in the water. The waterline runs through the
/// ranking and scrolls with it. After the end, the page shows the player's place and then opens the chest.
/// </summary>
public sealed class UITreasureRankView : UIPage
{
    const float ListTop = 1070, AskAgain = 10, Foam = 62;

    static readonly (string, string, string)[] help =
        [("beach", "parrot", "ID33813"), ("beach", "shell", "ID33810"), ("beach", "chest_gold", "ID33817")];

    readonly Label[] numbers;
    readonly Label next;
    readonly Image parrot;
    readonly RankList<BeachRow> list;
    readonly RectNode tide, near, bubble, foot;
    readonly Image pointer, prize;
    readonly Stack result;
    readonly TextI18N place, none;
    readonly TextButton play, claim;
    IReadOnlyList<AcictyInfo> rows = [];
    IReadOnlyList<RewardFlight> won = [];
    bool isEnd;
    int sat = -1;

    static TreasureHuntModel Hunt => TreasureHuntModel.Instance;

    protected override bool EntersAgain => true;

    /// <param name="isEnd">Whether the hunt is over and the page shows the result.</param>
    public static void OnShow(Action? next = null, bool isEnd = false) =>
        UIManager.Instance.Show<UITreasureRankView>(view => view.isEnd = isEnd, next);

    public UITreasureRankView()
        : base("treasurehunt", 0x18A999, "ID1088", static () => Hunt.RoundLeft, Explain)
    {
        Content =
        [
            new RectNode
            {
                Offset = TreasureBeach.SpotOf(new(-0.3f, 1.4f, -2.7f)),
                Components = [new Particles(Drifts.Twinkle with { Around = new(360, 160), Rate = 5, Burst = 8 })],
            },
            .. numbers = [.. Enumerable.Range(0, 5).Select(NumberOn)],
            parrot = new Image(TreasureBeach.Parrot(390)) { Pivot = new(0.5f, 0.17f) }.Stretch(pause: 3.2f),
            tide = Sea("tide"),
            list = new RankList<BeachRow>(static () => new(), Fill)
            {
                LineAbove = static index => index == TreasureHuntModel.Winners ? new("ID33811", 0xC8843C, TreasureHuntModel.Winners) : null,
            },
            bubble = new Image(Skins.Bubble)
            {
                Size = new(262, 176), Offset = new(396, 478),
                Children =
                [
                    pointer = new Image(Skins.Pointer),
                    new TextI18N("ID33812", Lettering.Reading with { Size = 36 }) { Offset = new(0, 42), Size = new(208, 50), SmallestSize = 28, Wrap = false },
                    new Stack
                    {
                        Offset = new(0, -22), Gap = 16,
                        Children =
                        [
                            next = new Label("", Lettering.Over(0x1F7A6E) with { Size = 72, Fill = 0xFFE65C }),
                            new Image { Sprite = Things.Portrait("shell"), Size = new(70) },
                        ],
                    },
                ],
            },
            near = Sea("near"),
            foot = new RectNode("foot")
            {
                Anchor = Anchor.BottomStretch, Pivot = new(0.5f, 0),
                Children =
                [
                    result = new Stack
                    {
                        Anchor = Anchor.Bottom, Gap = 30,
                        Children =
                        [
                            prize = new Image { Size = new(250) }.Sway(4, 2.4f),
                            place = new TextI18N("", Lettering.Over(0x1F7A6E) with { Size = 110, Fill = 0xFFE65C }) { Wrap = false },
                        ],
                    },
                    none = new TextI18N("ID33815", Lettering.Over(0x1F7A6E) with { Size = 48 })
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 294), Size = new(940, 100), SmallestSize = 34,
                    },
                    play = GreenButton("ID769", PlayOn),
                    claim = GreenButton("ID11", OnCloseClick, isWayOut: true),
                ],
            },
        ];
        Hunt.Follow(this, ShowRows);
        Hunt.Result.Expect(this, () =>
        {
            if (isEnd) return;
            isEnd = true;
            Refresh();
        });
        HelpBtn!.Repeat(static button => Hunt.Data.isShowGuide ? new Sequence().Wait(1) : Reactions.Beat(button));
    }

    /// <summary>Creates the number on a bollard, which says how many shells a win brings.</summary>
    static Label NumberOn(int slot) =>
        new($"{Streak.Points(slot)}", Lettering.OnScene) { Offset = TreasureBeach.SpotOf(TreasureBeach.NumberOn(slot)) };

    static TextButton GreenButton(string textId, Action clicked, bool isWayOut = false) => new(Skins.GreenButton, Lettering.OnGreen, textId, clicked)
    {
        IsWayOut = isWayOut, Anchor = Anchor.Bottom, Size = new(560, 180), Offset = new(0, 130),
    };

    /// <summary>Explains the hunt. The help button pulses until the player has opened it once.</summary>
    static void Explain()
    {
        Hunt.ChangeGuideStatus();
        UIPictureHelpView.OnShow("ID1088", help);
    }

    /// <summary>Returns the chest for a place, as numbered by <see cref="UIRewardBoxView"/>.</summary>
    static int ChestOf(int place) => place switch { 1 => 6, 2 => 5, 3 => 4, _ => 1 };

    static RectNode Sea(string name) => new(name)
    {
        Anchor = Anchor.Fill, IsBackground = true,
        Children =
        [
            new Image(TreasureBeach.Surf) { Anchor = Anchor.Top, Pivot = new(0.5f, 1), Repeats = 1200 },
            new Block(0x1E9CB0) { Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(0, 2600), Offset = new(0, -890) },
        ],
    };

    protected override void Refresh()
    {
        StopRoutines();
        won = [];
        int slot = Math.Clamp(Hunt.Data.AddSolt, 0, numbers.Length - 1);
        if (isEnd || sat < 0 || sat == slot) Sit(slot);
        else
        {
            Sit(sat);
            After(0.7f, () => Run(Hop(slot)));
        }
        (play.Active, claim.Active, result.Active, none.Active) = (!isEnd, false, false, false);
        CloseBtn.Active = true;
        list.Inset = new(36, ListTop, 36, 230);
        ShowRows();
        list.ScrollTo(Hunt.Place - 1, 0);
        if (isEnd)
        {
            Hunt.Result.Await(this, Tell);
            return;
        }
        Ask();
    }

    /// <summary>Puts the parrot on the bollard that shows what the next win brings.</summary>
    void Sit(int slot)
    {
        sat = slot;
        for (int i = 0; i < numbers.Length; i++)
            numbers[i].Style = Lettering.Over(0x6A3A18) with { Size = 56 + i * 8, Fill = i == slot ? 0xFFE65C : Colour.White };
        parrot.Offset = TreasureBeach.SpotOf(TreasureBeach.SeatOf(slot));
        // On the last bollard, the speech bubble is on the other side.
        bool isLast = slot == numbers.Length - 1;
        bubble.Active = !isEnd;
        bubble.Offset = new(isLast ? parrot.Offset.X - 250 : MathF.Min(parrot.Offset.X + 252, 396), parrot.Offset.Y + 200);
        (pointer.Anchor, pointer.Offset, pointer.Angles) = isLast
            ? (Anchor.Right, new Vector2(10, 6), new Vector3(0, 0, 90))
            : (Anchor.Left, new Vector2(-10, 6), new Vector3(0, 0, -90));
        next.Text = $"+{Streak.Points(slot)}";
    }

    IEnumerator<Wait> Hop(int slot)
    {
        const float half = 0.24f;
        bubble.Active = false;
        SoundManager.Instance.PlaySound("whoosh.mp3");
        var (from, to) = (parrot.Offset, TreasureBeach.SpotOf(TreasureBeach.SeatOf(slot)));
        new Sequence()
            .Append(parrot.OffsetTo((from + to) / 2 + new Vector2(0, 150), half, Ease.OutQuad))
            .Append(parrot.OffsetTo(to, half, Ease.InQuad));
        yield return 2 * half;
        Sit(slot);
        bubble.ScaleTo(1, 0.3f, Ease.OutBack).From(0);
    }

    /// <summary>Asks for the latest scores until the room answers.</summary>
    void Ask() => Hunt.GetSeverRankData(news =>
    {
        if (!IsAwaited) return;
        if (news != RoomNews.Fresh) After(AskAgain, Ask);
        else if (rows.Count <= TreasureHuntModel.Winners) list.ScrollTo(Hunt.Place - 1, 0);
    });

    /// <summary>Shows the final place and grants its prize.</summary>
    void Tell()
    {
        if (Hunt.Result.Settle() is not { } flights) return;
        won = flights;
        int own = Hunt.LastHunt!.Place;
        list.Inset = new(36, ListTop, 36, 510);
        ShowRows();
        list.ScrollTo(own - 1, 0);
        CloseBtn.Active = false;
        place.SetKeyId("ID1172", own);
        (result.Active, none.Active, claim.Active) = (own > 0, won.Count == 0, true);
        claim.Text.SetKeyId(won.Count == 0 ? "ID54" : "ID11");
        // The chest floats beside the place. Without a prize, there is a short text below instead.
        (prize.Active, prize.Sprite) = (won.Count > 0, Things.LargePortrait(UIRewardBoxView.ChestOf(ChestOf(own))));
        result.Offset = new(0, won.Count > 0 ? 364 : 448);
        result.ScaleTo(1, 0.4f, Ease.OutBack).From(0);
        claim.ScaleTo(1, 0.4f, Ease.OutBack).From(0).Delay(0.4f);
        if (won.Count == 0) return;
        SoundManager.Instance.PlaySound("ballom_Flower.mp3");
        foot.Add(new RectNode { Anchor = Anchor.Bottom, Offset = new(0, 700), Components = [new Particles(Bursts.Confetti)] }).Destroy(4);
    }

    void ShowRows()
    {
        rows = Hunt.Racers;
        list.Show(rows.Count, rows.Count > 1 ? rows.ToList().FindIndex(Hunt.IsSelf) : -1);
    }

    void Fill(BeachRow row, int index)
    {
        if (index < rows.Count) row.Show(index + 1, rows[index], Hunt.IsSelf(rows[index]));
    }

    /// <summary>Moves the waterline with the rows, but never up to the bollards.</summary>
    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        float edge = rows.Count > TreasureHuntModel.Winners ? list.StartOf(TreasureHuntModel.Winners) + 84 : Height;
        tide.Offset = new(0, Foam - ListTop - Math.Clamp(edge, 30, Height));
        // The water in which the buttons float covers the lower end of the list.
        near.Offset = new(0, Foam - Height + (claim.Active ? 530 : 250) + 8 * MathF.Sin((float)(Host.Current.Clock.RealNow % 6.28)));
    }

    /// <summary>Shows the prize in a chest that opens by itself. The prize has already been granted.</summary>
    public override void OnCloseClick()
    {
        if (won.Count == 0)
        {
            Close();
            return;
        }
        var (rewards, then) = (won, HandOn());
        won = [];
        Close();
        UIRewardBoxView.OnShow(rewards, then, ChestOf(Hunt.LastHunt!.Place), opens: true);
    }

    /// <summary>A player on the beach with a chest to win, or in the water.</summary>
    sealed class BeachRow : RectNode
    {
        readonly PlayerRow row;
        readonly ButtonAnimation chest;
        readonly Image look;
        int place;

        public BeachRow()
        {
            Children = [row = new PlayerRow("shell") { Anchor = Anchor.Fill, Size = default, CupTouched = UIRankView.OnShow }];
            chest = row.End.Add(new ButtonAnimation { Size = new(128), Children = [look = new Image { Size = new(128) }] });
            chest.Clicked = () => RewardTipsShow.OnShow(chest, TreasureController.Instance.GetRankAward(place));
        }

        public void Show(int place, AcictyInfo who, bool isOwn)
        {
            this.place = place;
            row.Alpha = place > TreasureHuntModel.Winners && !isOwn ? 0.85f : 1;
            chest.Active = place <= TreasureHuntModel.Winners;
            look.Sprite = Things.Portrait(UIRewardBoxView.ChestOf(ChestOf(place)));
            row.Show(place, who.Row, isOwn);
        }
    }

    [PictureScene("treasure-hunt")]
    static void Picture(Host host) => Begin(host, place: 9, static () => OnShow());

    [PictureScene("treasure-hunt-water")]
    static void Water(Host host) => Begin(host, place: 31, static () =>
    {
        Hunt.Data.AddSolt = 4;
        OnShow();
    });

    [PictureScene("treasure-hunt-won")]
    static void Won(Host host) => Begin(host, place: 2, End);

    [PictureScene("treasure-hunt-over")]
    static void Over(Host host) => Begin(host, place: 23, End);

    [PictureScene("treasure-hunt-help")]
    static void Help(Host host) => Begin(host, place: 9, static () => UIPictureHelpView.OnShow("ID1088", help));

    /// <summary>Shows what leaving a level does to the streak.</summary>
    [PictureScene("treasure-hunt-loss")]
    static void Loss(Host host)
    {
        Begin(host, place: 9, LevelGameContoller.Instance.Init);
        LevelScenes.Await(host);
        UILevelExitView.OnShow();
    }

    [PictureScene("treasure-hunt-strip")]
    static void Strip(Host host) => Begin(host, place: 9, UILevelEnterPro.OnShow);

    static void End()
    {
        Hunt.Data.startTime = GameTime.Seconds;
        Hunt.Result.Know();
        OnShow(isEnd: true);
    }

    /// <summary>Opens a room of fifty players, with the player at the given place.</summary>
    internal static void Begin(Host host, int place, Action then) => EventScenes.Begin(host, KXCOPSNode.ps_treasureHunt, () =>
    {
        Hunt.Opened(new());
        Hunt.Data.startTime = GameTime.Seconds + Hunt.SecondsLeft;
        Hunt.Play([.. Enumerable.Range(1, 49).Select(static i => EventScenes.Rival(i, 201 - i * 4))]);
        Hunt.SetScore(199 - (place - 1) * 4);
        Hunt.Data.AddSolt = 3;
        then();
    });
}
