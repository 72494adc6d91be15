namespace Tumbletray.Game;

/// <summary>
/// The page of the heist, with the museum at night. The museum has three floors with a box on each. A burglar on a rope shows the team's
/// progress: each key lowers the burglar a little, down to the box on the current floor. The tasks of the day hang on the plan below. A tap
/// on the player's place opens the list of members.
/// </summary>
public sealed partial class UIVaultHeistView : UIPage
{
    const float CountUpSeconds = 1, ListHeight = 1450;
    const int TutorialId = 1100012;

    internal const string VaultHeist = "ID30316";

    /// <summary>The text "Earn {0} keys yourself to share the prize."</summary>
    const string EarnKeysYourself = "ID1266";

    const string NewTasksIn = "ID1275", OwnRank = "ID1273", KeysToOpenChest = "ID1263";

    static readonly (string SceneName, string Picture, string TextId)[] help =
    [
        ("vault", "groupskey", "ID32706"), // Each level hides three keys. Win it, and they’re yours!
        ("corkboard", "flame", "ID32707"), // Three tasks a day bring even more keys!
        ("vault", "chest_gold", "ID32704"), // Everybody who helps can open the team’s chests!
    ];

    readonly Burglar burglar;
    readonly BoxButton[] boxButtons;
    readonly ProgressBar bar;
    readonly RectNode barHolder, memberPanel;
    readonly HeistCard[] cards;
    readonly TextI18N newTasksText, placeText;
    readonly TeamLogo teamLogo;
    readonly MemberList members;
    readonly TextBubble leftTeamSign;
    readonly PlayerRow ownRow;
    readonly TextButton closeButton;
    bool isRoundOver;

    /// <summary>The prize for the player's place; null until the place is known.</summary>
    IReadOnlyList<RewardFlight>? grantedRewards;

    static VaultHeistModel Heist => VaultHeistModel.Instance;

    static VaultHeistModel.HeistBoxes Boxes => Heist.Boxes;

    protected override bool ReplaysEntrance => true;

    public static void OnShow(Action? onClosed = null, bool isRoundOver = false) =>
        UIManager.Instance.Show<UIVaultHeistView>(view => view.isRoundOver = isRoundOver, onClosed);

    public UIVaultHeistView()
        : base("heist", 0x5A4EE4, VaultHeist, static () => Heist.RoundSecondsLeft,
            openHelp: static () => UIPictureHelpView.OnShow(VaultHeist, help))
    {
        Content =
        [
            new RectNode("museum")
            {
                Anchor = Anchor.Top, Offset = new(0, -890),
                Children =
                [
                    .. Enumerable.Range(0, 6).Select(CreatePawPrint),
                    .. boxButtons = [.. Enumerable.Range(0, TeamBoxes.Count).Select(box => new BoxButton(box, () => OnBoxTapped(box)))],
                    CreateLaser(-5.05f, 7, 5.05f, 5.5f, z: 0), CreateLaser(-5.05f, 4.7f, 5.05f, 7.2f, z: 1.3f),
                    burglar = new Burglar(),
                    CreateLaser(-5.05f, 5.9f, 5.05f, 4.4f, z: 0.6f),
                    barHolder = new RectNode("keys")
                    {
                        MirrorsForRtl = true,
                        Children =
                        [
                            new Image(EffectSprites.Glow) { Size = new(560, 170), Tint = new Colour(1, 0.9f, 0.5f, 0.5f) },
                            bar = new ProgressBar { Size = new(400, 62) },
                            new Image { Sprite = Things.SpriteOf("key"), Size = new(110), Offset = new(-204, 6), Angles = new(0, 0, 14) },
                        ],
                    },
                    CreateSnore(delay: 0), CreateSnore(delay: 1.1f),
                ],
            },
            new Image(Museum.Plan) { Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Offset = new(0, -62) },
            newTasksText = new TextI18N(NewTasksIn, TextStyles.OnBlue with { Size = 38 }, "")
            {
                Anchor = Anchor.Bottom, Offset = new(0, 606), Size = new(700, 60),
            },
            new RectNode("TaskList")
            {
                Anchor = Anchor.Bottom, Offset = new(0, 290), Size = new(1042, 500), MirrorsForRtl = true,
                Children = cards =
                [
                    new(this, x: -351, pinTilt: -14.4f, "pushpin_red"), new(this, x: 0, pinTilt: 0, "pushpin_yellow"),
                    new(this, x: 351, pinTilt: 12.6f, "pushpin_red"),
                ],
            },
            leftTeamSign = new TextBubble(TextId.YouLeftTheTeam) { Anchor = Anchor.Bottom, Offset = new(0, 396) },
            ownRow = new PlayerRow("key") { Anchor = Anchor.Bottom, Size = new(940, PlayerRow.RowHeight), Offset = new(0, 396) },
            closeButton = new TextButton(TextId.Continue, OnCloseClick)
            {
                Anchor = Anchor.Bottom, Size = new(520, 160), Offset = new(0, 190),
            },
            teamLogo = new TeamLogo { Anchor = Anchor.Top, Offset = new(-436, -376), Size = new(150) },
            new GameButton
            {
                Anchor = Anchor.Top, Offset = new(436, -376), Size = new(164), Tapped = () => ShowList(isShown: true),
                Children =
                [
                    new PlayerPicture(isOwn: true) { Size = new(150) },
                    new Image(Skins.Pill)
                    {
                        Offset = new(0, -72), Size = new(170, 60),
                        Children =
                        [
                            placeText = new TextI18N(OwnRank, TextStyles.OnBlue with { Size = 36 }, "")
                            {
                                Inset = new(8, 0, 8, 4), SmallestSize = 28, Wrap = false,
                            },
                        ],
                    },
                ],
            },
            memberPanel = new Image(Skins.Panel)
            {
                Anchor = Anchor.BottomStretch, Pivot = new(0.5f, 0), Size = new(-40, ListHeight), Offset = new(0, -ListHeight),
                Touchable = true, Active = false,
                Children =
                [
                    members = new MemberList(Heist.TeamRoom, "key")
                    {
                        Inset = new(40, 60, 40, 210),
                        MinScore = static () => Math.Max(Boxes.MinOwnScore, 1),
                        NoPrizeDivider = static () => new(EarnKeysYourself, 0x5A4EE4, Boxes.MinOwnScore),
                        PrizeOf = Heist.GetSelfAwardConfig,
                    },
                    new TextButton(TextId.Continue, () => ShowList(isShown: false))
                    {
                        Anchor = Anchor.Bottom, Size = new(480, 150), Offset = new(0, 110),
                    },
                ],
            },
        ];
        this.EachSecond(ShowTime);
        Heist.TeamRoom.FollowChanges(this, Show);
        Heist.Result.WatchForEnd(this, OnRoundEnded);
    }

    /// <summary>The current floor, from 0 at the top: the first one whose box needs more keys.</summary>
    static int CurrentFloor =>
        Enumerable.Range(0, TeamBoxes.Count).FirstOrDefault(static box => !Boxes.IsReached(box), TeamBoxes.Count - 1);

    protected override void Refresh()
    {
        grantedRewards = null;
        closeButton.Text.SetText(TextId.Continue);
        ShowList(isShown: false, seconds: 0);
        var guild = GuildClient.Instance.GetMyGuild();
        teamLogo.Active = guild is not null;
        if (guild is not null) teamLogo.Show(guild.Badge, TeamData.Of(guild).League);
        ShowTasks();
        Show();
        if (isRoundOver)
        {
            Heist.Result.Await(this, OnResultKnown);
            return;
        }
        Heist.TeamRoom.Join(this, RequestScores);
        After(0.4f, static () =>
        {
            if (!Heist.TeamRoom.HasLeft && !TutorialModel.Instance.IsDone(TutorialId)) TutorialModel.Instance.ShowStep(TutorialId);
        });
    }

    void RequestScores()
    {
        members.Load();
        // The numbers of keys that the boxes need depend on the team's level.
        Boxes.LoadTeamLevel(this, Show);
    }

    /// <summary>Opens the boxes that are ready and grants the prize for the player's place, which is shown when the page closes.</summary>
    void OnResultKnown()
    {
        for (int box = 0; box < boxButtons.Length; box++) OnBoxTapped(box);
        grantedRewards = Heist.Result.Settle();
        closeButton.Text.SetText(grantedRewards is { Count: > 0 } ? TextId.Claim : TextId.Continue);
        Show();
    }

    /// <summary>Shows the time until the next tasks, and the new tasks or the end of the round once they are due.</summary>
    void ShowTime()
    {
        if (isRoundOver) newTasksText.SetText(TextId.EventIsOver);
        else newTasksText.SetText(NewTasksIn, Utility.TimeDayHourStr(Heist.SecondsToNextTasks));
        // The close button is there when the player has no more tasks in this round.
        newTasksText.Active = isRoundOver || Heist.SecondsToNextTasks > 0 && !closeButton.Active;
        Heist.UpdateTaskAndSave();
        if (cards.Any(static card => card.IsOutdated)) ShowTasks();
        // Players without keys have no result to wait for, but the event is over for them, too.
        if (IsOpen && Heist.TeamRoom is { IsRoundOver: true, HasScored: false }) OnRoundEnded();
    }

    void OnRoundEnded()
    {
        if (isRoundOver) return;
        isRoundOver = true;
        Refresh();
    }

    /// <summary>Shows the boxes, the places and the team's keys, which are counted up from the number that the player saw last.</summary>
    void Show()
    {
        var data = Heist.Data;
        int floor = CurrentFloor;
        int minKeys = floor == 0 ? 0 : Boxes.RequiredScores[floor - 1];
        int maxKeys = Boxes.RequiredScores[floor];
        int seenKeys = Math.Clamp(Math.Min(data.BeforeScore, data.TeamTotal), minKeys, maxKeys);
        int keys = Math.Clamp(data.TeamTotal, minKeys, maxKeys);
        // The first box is near the left wall, so its bar is further to the right.
        float barX = floor == 0 ? 150 : 0;
        barHolder.Offset = boxButtons[floor].Offset + new Vector2(barX, -Museum.BoxOf(floor).Size * 0.5f - 14);
        barHolder.Active = Boxes.IsTeamLevelKnown;
        bar.Show(seenKeys, maxKeys);
        burglar.PlaceOn(floor, ProgressWith(seenKeys));
        if (keys > seenKeys)
        {
            bar.Show(keys, maxKeys, CountUpSeconds);
            burglar.Lower(ProgressWith(keys), CountUpSeconds);
        }
        if (data.TeamTotal > data.BeforeScore && Boxes.IsTeamLevelKnown)
        {
            data.BeforeScore = data.TeamTotal;
            Heist.SaveData();
        }
        foreach (var button in boxButtons) button.Show(floor);
        placeText.Args = [data.SelfRank > 0 ? $"{data.SelfRank}" : "–"];
        if (ownRow.Active) ownRow.Show(data.SelfRank, LeaderBoardService.CreateOwnRow(), isOwn: true, data.SelfScore);

        float ProgressWith(int keyCount) => (float)(keyCount - minKeys) / Math.Max(maxKeys - minKeys, 1);
    }

    /// <summary>Shows the tasks. After the end, the player's score takes their place; after leaving the team, a note does.</summary>
    void ShowTasks()
    {
        var tasks = Heist.TaskList;
        bool hasTasks = !isRoundOver && !Heist.TeamRoom.HasLeft;
        leftTeamSign.Active = Heist.TeamRoom.HasLeft;
        ownRow.Active = isRoundOver && !Heist.TeamRoom.HasLeft;
        closeButton.Active = !hasTasks;
        for (int i = 0; i < cards.Length; i++) cards[i].SetTask(hasTasks ? tasks.ElementAtOrDefault(i) : null);
        // Next time, the progress bars grow from what the player sees now.
        Heist.ChangeBeforeCollectData();
    }

    /// <summary>Slides the list of members in or out.</summary>
    void ShowList(bool isShown, float seconds = 0.4f)
    {
        if (isShown)
        {
            memberPanel.Active = true;
            Host.Current.PendingViews.Add(memberPanel);
        }
        memberPanel.OffsetToY(isShown ? 0 : -ListHeight, seconds, isShown ? Ease.OutBack : Ease.InQuad).Then(() => memberPanel.Active = isShown);
    }

    /// <summary>Opens a box that is ready. For any other box, shows what it contains or what is missing.</summary>
    void OnBoxTapped(int box)
    {
        if (Boxes.Open(box) is { } rewards)
        {
            RewardRise.Show(boxButtons[box], rewards);
            Statistics.VaultHeistGetBox(Heist.Data.SelfScore, box + 1);
        }
        else if (isRoundOver || Boxes.IsOpened(box)) return;
        else if (Boxes.IsReached(box) && Heist.Data.SelfScore < Boxes.MinOwnScore)
            UIToast.OnShow(I18N.Format(EarnKeysYourself, Boxes.MinOwnScore));
        else if (Boxes.IsTeamLevelKnown)
        {
            int missing = Math.Max(Boxes.RequiredScores[box] - Heist.Data.TeamTotal, 0);
            RewardTooltip.OnShow(boxButtons[box], Boxes.RewardsOf(box), I18N.Format(KeysToOpenChest, missing));
        }
        Show();
    }

    /// <summary>Lets the keys of a task fly to the progress bar. They have already been counted.</summary>
    internal void FlyKeys(RectNode from, int keys)
    {
        const int maxFlying = 8;
        SoundManager.Instance.PlaySound("dailyAwardFly.mp3");
        for (int i = 0; i < Math.Min(keys, maxFlying); i++)
        {
            var key = Add(new Image { Sprite = Things.SpriteOf("key"), Size = new(100) });
            key.WorldPosition = from.WorldPosition;
            key.Alpha = 0;
            After(0.1f * i, () =>
            {
                key.Alpha = 1;
                var end = barHolder.WorldPosition;
                key.MoveOnCurve((key.WorldPosition + end) / 2 + new Vector3(0.8f, 0.4f, 0), end, 0.6f, Ease.InQuad).Then(() =>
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
        var rewards = grantedRewards;
        int place = Heist.Result.Place;
        grantedRewards = null;
        var next = CloseForNextView();
        if (rewards is { Count: > 0 })
            UIRewardBoxView.OnShow(rewards, next, PrizeRow.ChestNumberOf(place), opensByItself: true);
        else next();
    }

    /// <summary>Creates a pulsing laser beam between two walls, with a lamp at each end.</summary>
    static RectNode CreateLaser(float x, float y, float toX, float toY, float z)
    {
        Vector2 from = Museum.ToScreen(x, y, z), to = Museum.ToScreen(toX, toY, z), line = to - from;
        float angle = MathF.Atan2(line.Y, line.X) * 180 / MathF.PI;
        return new RectNode
        {
            Children =
            [
                new Image(EffectSprites.Beam) { Offset = (from + to) / 2, Size = new(line.Length(), 46), Angles = new(0, 0, angle), Tint = new(1, 0.1f, 0.3f, 0.75f) },
                new Image(EffectSprites.Beam) { Offset = (from + to) / 2, Size = new(line.Length(), 12), Angles = new(0, 0, angle), Tint = new(1, 0.82f, 0.86f) },
                .. new[] { from, to }.SelectMany(static end => new[]
                {
                    new Image(EffectSprites.Glow) { Offset = end, Size = new(110), Tint = new(1, 0.2f, 0.35f) },
                    new Image(EffectSprites.Disc) { Offset = end, Size = new(22), Tint = 0xFFD0D8 },
                }),
            ],
        }.Repeat(static beam => new Sequence().Append(beam.FadeTo(1, 0.9f, Ease.InOutSine).From(0.72f).Loop(2, pingPong: true)));
    }

    /// <summary>Creates a paw print on the roof, over which the burglar came.</summary>
    static RectNode CreatePawPrint(int step)
    {
        var ink = new Colour(0.1f, 0.11f, 0.32f, 0.7f);
        return new RectNode
        {
            Offset = Museum.ToScreen(-5 + step * 0.72f, 11.1f, step % 2 == 0 ? 0.75f : 0.15f), Scale = new(1, 0.6f, 1),
            Children =
            [
                new Image(EffectSprites.Disc) { Size = new(26), Tint = ink },
                .. Enumerable.Range(0, 3).Select(toe =>
                    new Image(EffectSprites.Disc) { Size = new(13), Tint = ink, Offset = new(17 - 5 * MathF.Abs(toe - 1), (toe - 1) * 14) }),
            ],
        };
    }

    /// <summary>Creates a "z" that rises from the sleeping guard.</summary>
    static Label CreateSnore(float delay)
    {
        Vector2 from = Museum.ToScreen(2.6f, 9.2f, 0.4f), to = Museum.ToScreen(2.2f, 9.9f, 0.4f);
        return new Label("z", TextStyles.OnScene with { Size = 46 }) { Offset = from }
            .Repeat(z => new Sequence().Wait(delay).Append(z.OffsetTo(to, 2.2f, Ease.OutSine).From(from)));
    }

    /// <summary>The burglar, a cat on a rope, on the current floor. The more keys the team has, the deeper it hangs.</summary>
    sealed class Burglar : RectNode
    {
        /// <summary>The size of the burglar's picture on each floor.</summary>
        static readonly float[] sizes = [230, 430, 330];

        readonly Image rope, cat;
        int floor;

        public Burglar() => Children =
        [
            rope = new Image(EffectSprites.Rope) { Pivot = new(0.5f, 0) },
            new RectNode("swinging") { Children = [cat = new Image(Things.LargeSpriteOf("burglar_rope"))] }.Sway(degrees: 2.4f, seconds: 1.9f),
        ];

        Vector2 PositionAt(float progress)
        {
            var (top, bottom) = Museum.BurglarPathIn(floor);
            return Vector2.Lerp(top, bottom, progress);
        }

        public void PlaceOn(int floor, float progress)
        {
            this.floor = floor;
            this.StopTweens();
            Offset = PositionAt(progress);
            cat.Size = new(sizes[floor]);
            cat.Offset = new(sizes[floor] * 0.05f, -sizes[floor] * 0.33f);
            // The rope always reaches from behind the title to the ring on the burglar's back.
            const float titleY = 660;
            float ring = sizes[floor] * 0.19f;
            rope.Offset = new(0, -ring);
            rope.Size = new(16, titleY - Museum.BurglarPathIn(floor).Bottom.Y + ring);
        }

        public void Lower(float progress, float seconds) => this.OffsetTo(PositionAt(progress), seconds, Ease.InOutSine);
    }

    /// <summary>The box on a floor, with the number of keys that it needs.</summary>
    sealed class BoxButton : GameButton
    {
        static readonly string[] pictures = ["chest", "chest_red", "chest_gold"];

        readonly int floor;
        readonly TreasureChest chest;
        readonly RectNode rays, sign;
        readonly Label requiredKeys;
        readonly Image icon;

        public BoxButton(int floor, Action onTapped)
        {
            this.floor = floor;
            var (position, size) = Museum.BoxOf(floor);
            Offset = position;
            Size = new(size);
            Tapped = onTapped;
            Children =
            [
                rays = new ShiningRays { Scale = new(size / TeamChest.SizeForRays) },
                chest = new TreasureChest(pictures[floor]) { Size = new(size) },
                sign = new Image(Skins.Pill)
                {
                    Offset = new(0, -size * 0.5f - 14), Size = new(180, 62),
                    Children =
                    [
                        icon = new Image { Size = new(70), Offset = new(-62, 4) },
                        requiredKeys = new Label("", TextStyles.OnBlue with { Size = 42 }) { Inset = new(56, 0, 12, 6), SmallestSize = 32, Wrap = false },
                    ],
                },
            ];
        }

        /// <param name="currentFloor">The current floor. Its progress bar replaces the sign with the number of keys.</param>
        public void Show(int currentFloor)
        {
            bool isOpened = Boxes.IsOpened(floor);
            if (isOpened) chest.Open();
            else chest.Close();
            rays.Active = Boxes.CanOpen(floor);
            sign.Active = floor != currentFloor;
            icon.Sprite = Things.SpriteOf(isOpened ? "tick" : "key");
            requiredKeys.Text = Boxes.IsTeamLevelKnown ? I18N.FormatNumber(Boxes.RequiredScores[floor]) : "--";
        }
    }
}
