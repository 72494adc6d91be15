namespace Tumbletray.Game;

/// <summary>
/// The page of the heist, with the museum at night. A burglar on a rope shows the team's progress: each key lowers it a little, until it
/// reaches the box of the room. The tasks of the day hang on the plan below. A tap on the player's place opens the list of members.
/// </summary>
public sealed class UIVaultHeistView : UIPage
{
    const float CountUp = 1, ListHigh = 1450;
    const int Lesson = 1100012;

    static readonly (string, string, string)[] help =
        [("vault", "groupskey", "ID32706"), ("corkboard", "flame", "ID32707"), ("vault", "chest_gold", "ID32704")];

    readonly Burglar burglar;
    readonly Box[] boxes;
    readonly ProgressBar bar;
    readonly RectNode barPlace, list;
    readonly HeistCard[] cards;
    readonly TextI18N newTasks, rank;
    readonly TeamCom team;
    readonly MemberList members;
    readonly SceneSign left;
    readonly PlayerRow own;
    readonly TextButton goOn;
    bool isFinish;

    /// <summary>The prize for the player's place; null until the place is known.</summary>
    IReadOnlyList<RewardFlight>? won;

    static VaultHeistModel Heist => VaultHeistModel.Instance;

    static VaultHeistModel.HeistBoxes Boxes => Heist.Boxes;

    protected override bool EntersAgain => true;

    /// <param name="isFinish">Whether the time is up.</param>
    public static void OnShow(Action? closed = null, bool isFinish = false) =>
        UIManager.Instance.Show<UIVaultHeistView>(view => view.isFinish = isFinish, closed);

    public UIVaultHeistView()
        : base("heist", 0x5A4EE4, "ID30316", static () => Heist.RoundLeft, static () => UIPictureHelpView.OnShow("ID30316", help))
    {
        FrameCom face;
        Content =
        [
            new RectNode("museum")
            {
                Anchor = Anchor.Top, Offset = new(0, -890),
                Children =
                [
                    .. Enumerable.Range(0, 6).Select(Paw),
                    .. boxes = [.. Enumerable.Range(0, TeamBoxes.Count).Select(room => new Box(room, () => OnBoxAwardGet(room)))],
                    Laser(-5.05f, 7, 5.05f, 5.5f, 0), Laser(-5.05f, 4.7f, 5.05f, 7.2f, 1.3f),
                    burglar = new Burglar(),
                    Laser(-5.05f, 5.9f, 5.05f, 4.4f, 0.6f),
                    barPlace = new RectNode("keys")
                    {
                        Children =
                        [
                            new Image(Bits.Glow) { Size = new(560, 170), Tint = new Colour(1, 0.9f, 0.5f, 0.5f) },
                            bar = new ProgressBar { Size = new(400, 62) },
                            new Image { Sprite = Things.Portrait("key"), Size = new(110), Offset = new(-204, 6), Angles = new(0, 0, 14) },
                        ],
                    },
                    Snore(0), Snore(1.1f),
                ],
            },
            new Image(Museum.Plan) { Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Offset = new(0, -62) },
            newTasks = new TextI18N("ID1275", Lettering.OnBlue with { Size = 38 }, "")
            {
                Anchor = Anchor.Bottom, Offset = new(0, 606), Size = new(700, 60),
            },
            new RectNode("TaskList")
            {
                Anchor = Anchor.Bottom, Offset = new(0, 290), Size = new(1042, 500),
                Children = cards = [new(this, -351, -1.6f, "pushpin_red"), new(this, 0, 0, "pushpin_yellow"), new(this, 351, 1.4f, "pushpin_red")],
            },
            left = new SceneSign("ID32703") { Anchor = Anchor.Bottom, Offset = new(0, 396) },
            own = new PlayerRow("key") { Anchor = Anchor.Bottom, Size = new(940, PlayerRow.High), Offset = new(0, 396) },
            goOn = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", OnCloseClick)
            {
                Anchor = Anchor.Bottom, Size = new(520, 160), Offset = new(0, 190),
            },
            team = new TeamCom { Anchor = Anchor.Top, Offset = new(-436, -376), Size = new(150) },
            new ButtonAnimation
            {
                Anchor = Anchor.Top, Offset = new(436, -376), Size = new(164), Clicked = () => ShowList(true),
                Children =
                [
                    face = new FrameCom(isOwn: true) { Size = new(150) },
                    new Image(Skins.Pill)
                    {
                        Offset = new(0, -72), Size = new(170, 60),
                        Children =
                        [
                            rank = new TextI18N("ID1273", Lettering.OnBlue with { Size = 36 }, "")
                            {
                                Inset = new(8, 0, 8, 4), SmallestSize = 28, Wrap = false,
                            },
                        ],
                    },
                ],
            },
            list = new Image(Skins.Panel)
            {
                Anchor = Anchor.BottomStretch, Pivot = new(0.5f, 0), Size = new(-40, ListHigh), Offset = new(0, -ListHigh),
                Touchable = true, Active = false,
                Children =
                [
                    members = new MemberList(Heist.Room, "key")
                    {
                        Inset = new(40, 60, 40, 210),
                        Least = static () => Math.Max(Heist.Data.AwardLimit, 1),
                        LeastLine = static () => new("ID1266", 0x5A4EE4, Heist.Data.AwardLimit),
                        PrizeOf = Heist.GetSelfAwardConfig,
                    },
                    new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", () => ShowList(false))
                    {
                        Anchor = Anchor.Bottom, Size = new(480, 150), Offset = new(0, 110),
                    },
                ],
            },
        ];
        this.EachSecond(ShowTime);
        Heist.Room.Follow(this, Show);
        Heist.Result.Expect(this, End);
    }

    /// <summary>The current room: the first one whose box needs more keys.</summary>
    static int RoomNow => Enumerable.Range(0, TeamBoxes.Count).FirstOrDefault(static box => !Boxes.IsReached(box), TeamBoxes.Count - 1);

    protected override void Refresh()
    {
        won = null;
        goOn.Text.SetKeyId("ID54");
        ShowList(false, seconds: 0);
        var own = QZGuildAgentMgr.Instance.GetMyGuild();
        team.Active = own is not null;
        if (own is not null) team.Show(own.Badge, TeamData.Of(own).LogoFrameLv);
        ShowTasks();
        Show();
        if (isFinish)
        {
            Heist.Result.Await(this, Decide);
            return;
        }
        Heist.Room.Join(this, Ask);
        After(0.4f, static () =>
        {
            if (!Heist.Data.IsLeave && !GuideModel.Instance.CheckFinish(Lesson)) GuideModel.Instance.ShowGuideId(Lesson);
        });
    }

    void Ask()
    {
        members.Ask();
        Boxes.Find(this, Show);
    }

    /// <summary>Opens the boxes that are ready and grants the prize for the player's place, which is shown when the page closes.</summary>
    void Decide()
    {
        for (int box = 0; box < boxes.Length; box++) OnBoxAwardGet(box);
        won = Heist.Result.Settle();
        goOn.Text.SetKeyId(won is { Count: > 0 } ? "ID11" : "ID54");
        Show();
    }

    void ShowTime()
    {
        if (isFinish) newTasks.SetKeyId("ID524");
        else newTasks.SetKeyId("ID1275", Utility.TimeDayHourStr(Heist.NextTasksIn));
        newTasks.Active = isFinish || Heist.NextTasksIn > 0 && !goOn.Active;
        Heist.UpdateTaskAndSave();
        if (cards.Any(static card => card.IsOutdated)) ShowTasks();
        // Players without keys have no result to wait for, but the event is over for them, too.
        if (IsAcitive() && Heist.Room is { IsPast: true, HasPlayed: false }) End();
    }

    void End()
    {
        if (isFinish) return;
        isFinish = true;
        Refresh();
    }

    void Show()
    {
        var data = Heist.Data;
        int room = RoomNow, from = room == 0 ? 0 : Boxes.Limits[room - 1], to = Boxes.Limits[room];
        int seen = Math.Clamp(Math.Min(data.BeforeScore, data.totalNum), from, to), now = Math.Clamp(data.totalNum, from, to);
        barPlace.Offset = boxes[room].Offset - new Vector2(room == 0 ? -150 : 0, Museum.BoxOf(room).Size * 0.5f + 14);
        barPlace.Active = Boxes.IsKnown;
        bar.Show(seen, to);
        burglar.Put(room, (float)(seen - from) / Math.Max(to - from, 1));
        if (now > seen)
        {
            bar.Show(now, to, CountUp);
            burglar.Lower((float)(now - from) / Math.Max(to - from, 1), CountUp);
        }
        if (data.totalNum > data.BeforeScore && Boxes.IsKnown)
        {
            data.BeforeScore = data.totalNum;
            Heist.SaveData();
        }
        foreach (var box in boxes) box.Show(room);
        rank.Args = [data.SelfRank > 0 ? $"{data.SelfRank}" : "–"];
        if (own.Active) own.Show(data.SelfRank, LeaderBoardService.OwnRow(), isOwn: true, data.SelfScore);
    }

    void ShowTasks()
    {
        var tasks = Heist.TaskList;
        // When there is nothing left to do, the plan shows the reason or the player's score instead of the tasks.
        (left.Active, own.Active, goOn.Active) = (Heist.Data.IsLeave, isFinish && !Heist.Data.IsLeave, isFinish || Heist.Data.IsLeave);
        for (int i = 0; i < cards.Length; i++) cards[i].Show(goOn.Active ? null : tasks.ElementAtOrDefault(i));
        Heist.ChangeBeforeCollectData();
    }

    void ShowList(bool isShown, float seconds = 0.4f)
    {
        if (isShown) list.Active = true;
        list.OffsetToY(isShown ? 0 : -ListHigh, seconds, isShown ? Ease.OutBack : Ease.InQuad).Then(() => list.Active = isShown);
    }

    /// <summary>Opens a box that is ready. For any other box, shows what it contains or what is missing.</summary>
    void OnBoxAwardGet(int box)
    {
        if (Boxes.Take(box) is { } rewards)
        {
            RewardRise.Show(boxes[box], rewards);
            VanteoEventMark.VaultHeistGetBox(Heist.Data.SelfScore, box + 1);
        }
        else if (isFinish || Boxes.IsTaken(box)) return;
        else if (Boxes.IsReached(box) && Heist.Data.SelfScore < Heist.Data.AwardLimit)
            UITipView.OnShow(I18N.Format("ID1266", Heist.Data.AwardLimit));
        else if (Boxes.IsKnown)
        {
            int missing = Math.Max(Boxes.Limits[box] - Heist.Data.totalNum, 0);
            RewardTipsShow.OnShow(boxes[box], Boxes.RewardsOf(box), I18N.Format("ID1263", missing));
        }
        Show();
    }

    /// <summary>Lets the keys of a task fly to the progress bar. They have already been counted.</summary>
    internal void FlyKeys(RectNode from, int keys)
    {
        const int most = 8;
        SoundManager.Instance.PlaySound("dailyAwardFly.mp3");
        for (int i = 0; i < Math.Min(keys, most); i++)
        {
            var key = Add(new Image { Sprite = Things.Portrait("key"), Size = new(100) });
            key.WorldPosition = from.WorldPosition;
            key.Alpha = 0;
            After(0.1f * i, () =>
            {
                key.Alpha = 1;
                var end = barPlace.WorldPosition;
                key.MoveInBow((key.WorldPosition + end) / 2 + new Vector3(0.8f, 0.4f, 0), end, 0.6f, Ease.InQuad).Then(() =>
                {
                    key.Destroy();
                    bar.Pulse();
                });
            });
        }
    }

    /// <summary>
    /// Shows the prize in a chest that opens by itself. Players who leave before the final places are known get it on their next visit.
    /// </summary>
    public override void OnCloseClick()
    {
        var next = HandOn();
        var rewards = won;
        int place = Heist.Result.Place;
        won = null;
        Close();
        if (rewards is { Count: > 0 })
            UIRewardBoxView.OnShow(rewards, next, PrizedRow.ChestOf(place), opens: true);
        else next();
    }

    /// <summary>Creates a pulsing laser beam between two walls, with a lamp at each end.</summary>
    static RectNode Laser(float x, float y, float toX, float toY, float z)
    {
        Vector2 from = Museum.SpotOf(x, y, z), to = Museum.SpotOf(toX, toY, z), way = to - from;
        float angle = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
        return new RectNode
        {
            Children =
            [
                new Image(Bits.Beam) { Offset = (from + to) / 2, Size = new(way.Length(), 46), Angles = new(0, 0, angle), Tint = new(1, 0.1f, 0.3f, 0.75f) },
                new Image(Bits.Beam) { Offset = (from + to) / 2, Size = new(way.Length(), 12), Angles = new(0, 0, angle), Tint = new(1, 0.82f, 0.86f) },
                .. new[] { from, to }.SelectMany(static end => new[]
                {
                    new Image(Bits.Glow) { Offset = end, Size = new(110), Tint = new(1, 0.2f, 0.35f) },
                    new Image(Bits.Disc) { Offset = end, Size = new(22), Tint = 0xFFD0D8 },
                }),
            ],
        }.Repeat(static beam => new Sequence().Append(beam.FadeTo(1, 0.9f, Ease.InOutSine).From(0.72f).Loop(2, back: true)));
    }

    /// <summary>Creates a paw print on the roof, over which the burglar came.</summary>
    static RectNode Paw(int step)
    {
        var ink = new Colour(0.1f, 0.11f, 0.32f, 0.7f);
        return new RectNode
        {
            Offset = Museum.SpotOf(-5 + step * 0.72f, 11.1f, step % 2 == 0 ? 0.75f : 0.15f), Scale = new(1, 0.6f, 1),
            Children =
            [
                new Image(Bits.Disc) { Size = new(26), Tint = ink },
                .. Enumerable.Range(0, 3).Select(toe =>
                    new Image(Bits.Disc) { Size = new(13), Tint = ink, Offset = new(17 - 5 * MathF.Abs(toe - 1), (toe - 1) * 14) }),
            ],
        };
    }

    static Label Snore(float after)
    {
        Vector2 from = Museum.SpotOf(2.6f, 9.2f, 0.4f), to = Museum.SpotOf(2.2f, 9.9f, 0.4f);
        return new Label("z", Lettering.OnScene with { Size = 46 }) { Offset = from }
            .Repeat(z => new Sequence().Wait(after).Append(z.OffsetTo(to, 2.2f, Ease.OutSine).From(new Vector4(from, 0, 0))));
    }

    /// <summary>The burglar in the current room. The more keys the team has, the deeper it hangs.</summary>
    sealed class Burglar : RectNode
    {
        static readonly float[] sizes = [230, 430, 330];

        readonly Image rope, cat;
        int room;

        public Burglar() => Children =
        [
            rope = new Image(Bits.Rope) { Pivot = new(0.5f, 0) },
            new RectNode("swinging") { Children = [cat = new Image(Things.LargePortrait("burglar_rope"))] }.Sway(2.4f, 1.9f),
        ];

        Vector2 At(float part)
        {
            var (_, _, from, to) = Museum.BoxOf(room);
            return Vector2.Lerp(from, to, part);
        }

        public void Put(int room, float part)
        {
            this.room = room;
            this.StopTweens();
            Offset = At(part);
            (cat.Size, cat.Offset) = (new(sizes[room]), new(sizes[room] * 0.05f, -sizes[room] * 0.33f));
            // The rope always reaches from behind the title to the ring on the burglar's back.
            float ring = sizes[room] * 0.19f;
            (rope.Offset, rope.Size) = (new(0, -ring), new(16, 660 - Museum.BoxOf(room).To.Y + ring));
        }

        public void Lower(float part, float seconds) => this.OffsetTo(At(part), seconds, Ease.InOutSine);
    }

    /// <summary>The box of a room, with the number of keys that it needs.</summary>
    sealed class Box : ButtonAnimation
    {
        static readonly string[] looks = ["chest", "chest_red", "chest_gold"];

        readonly int room;
        readonly TreasureChest chest;
        readonly RectNode light, sign;
        readonly Label limit;
        readonly Image tick;

        public Box(int room, Action clicked)
        {
            this.room = room;
            var (at, size, _, _) = Museum.BoxOf(room);
            (Offset, Size, Clicked) = (at, new(size), clicked);
            Children =
            [
                light = new ShiningRays { Scale = new(size / 290) },
                chest = new TreasureChest(looks[room]) { Size = new(size) },
                sign = new Image(Skins.Pill)
                {
                    Offset = new(0, -size * 0.5f - 14), Size = new(180, 62),
                    Children =
                    [
                        tick = new Image { Size = new(70), Offset = new(-62, 4) },
                        limit = new Label("", Lettering.OnBlue with { Size = 42 }) { Inset = new(56, 0, 12, 6), SmallestSize = 32, Wrap = false },
                    ],
                },
            ];
        }

        /// <param name="now">The current room. Its progress bar replaces the sign with the number of keys.</param>
        public void Show(int now)
        {
            bool isTaken = Boxes.IsTaken(room);
            if (isTaken) chest.Open();
            else chest.Close();
            light.Active = Boxes.CanTake(room);
            sign.Active = room != now;
            (tick.Sprite, limit.Text) = (Things.Portrait(isTaken ? "tick" : "key"), Boxes.IsKnown ? I18N.Amount(Boxes.Limits[room]) : "--");
        }
    }

    [PictureScene("heist")]
    static void Picture(Host host) => Show(host, static () => { });

    [PictureScene("heist-team")]
    static void TeamPicture(Host host) => Show(host, static () => UIManager.Instance.GetUIPanle<UIVaultHeistView>()!.ShowList(true));

    [PictureScene("heist-lesson")]
    static void Taught(Host host) => Show(host, static () =>
    {
        GuideModel.Instance.Data.GuideList.Remove(Lesson);
        OnShow();
    });

    [PictureScene("heist-over")]
    static void Over(Host host) => Show(host, static () =>
    {
        var view = UIManager.Instance.GetUIPanle<UIVaultHeistView>()!;
        view.isFinish = true;
        view.ShowTasks();
        view.Show();
    });

    [PictureScene("heist-left")]
    static void Left(Host host) => Show(host, static () =>
    {
        ((ITeamEvent)Heist).LeaveTeamChange(isLeave: true);
        OnShow();
    });

    static void Show(Host host, Action then) => EventScenes.Begin(host, KXCOPSNode.ps_teamHeist, () =>
    {
        Heist.Meet();
        Heist.RefData();
        Heist.Room.Pretend(points: 31);
        (Heist.Data.OpenTeamLv, Heist.Data.AwardLimit, Heist.Data.TaskAwardGet) = (5, 20, "0,");
        Heist.Data.CollectActNum = [3, 2, 11];
        Heist.Data.TaskListId = [101, 202, 301];
        OnShow();
        then();
    });
}
