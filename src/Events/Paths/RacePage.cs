namespace Tumbletray.Game;

/// <summary>
/// The page of a race. It plays what has happened since the player last looked: the player leaps first, the others follow, some sink, and
/// the camera moves on. The animation is a function of time, so a tap can speed it up. Saving and paying don't depend on it.
/// </summary>
public abstract partial class RacePage : CrossingPage
{
    /// <summary>
    /// The phases of the page. First it plays the news. Then it rests, celebrates a victory or offers a boat, which finally sails.
    /// </summary>
    enum Phase { Playing, Resting, Celebrating, OfferingBoat, Sailing }

    // The timing of a step, in seconds
    const float StartDelay = 0.3f, OwnJumpTime = 0.05f, OtherJumpsTime = 0.6f, JumpInterval = 0.05f;
    const float SinkTime = 2, SinkSeconds = 0.8f, CameraTime = 2.7f, CameraSeconds = 0.7f;

    /// <summary>The speed of the animation after a tap.</summary>
    const float SkipSpeed = 7;

    /// <summary>The text "You and {0} more made it!"</summary>
    const string YouAndOthersMadeIt = "ID805";

    readonly TextButton nextButton;
    readonly Image stepPill;
    readonly GameButton boatButton;
    readonly Label stepText, boatText;
    readonly Button tapArea;
    readonly List<Racer> racers = [];

    RaceNews news;
    Phase phase;

    /// <summary>The time of the animation in seconds. It is negative until the step begins.</summary>
    float time;

    /// <summary>How many times faster than normal the animation runs.</summary>
    float speed;

    /// <summary>The step from which the camera sees the path. It has a fraction while the camera moves.</summary>
    float cameraStep;

    /// <summary>The step at which the next boat waits; 0 if there is none.</summary>
    int nextBoatStep;

    /// <summary>Whether the page has a button for the next level.</summary>
    bool offersNextLevel;

    UIActivityGuideView? tutorial;

    /// <summary>The sounds and effects of the step that haven't started yet, and the time at which each one is due.</summary>
    readonly List<(float Time, Action Start)> pendingEffects = [];

    // The tutorial finds nodes by their names.
    protected RacePage(IHundredRace race) : base(race) => ControlLayer.Children =
    [
        tapArea = new Button { Anchor = Anchor.Fill, Tapped = OnTapped },
        stepPill = new Image(Skins.Pill)
        {
            Name = "LevelText", Anchor = Anchor.Top, Size = new(250, 92), Offset = new(-380, -390),
            Children =
            [
                new Image { Sprite = Things.SpriteOf(race.Theme.Outfit.Boot), Size = new(108), Offset = new(-84, 10) },
                stepText = new Label("", TextStyles.OnBlue with { Size = 54 }) { Offset = new(34, 4) },
            ],
        },
        boatButton = new GameButton(Skins.Pill, ShowBoatRewards)
        {
            Name = "BoatGuideAward", Anchor = Anchor.Top, Size = new(250, 92), Offset = new(-380, -500),
            Children =
            [
                new Image { Sprite = Things.SpriteOf("rowboat"), Size = new(128), Offset = new(-84, 12) },
                boatText = new Label("", TextStyles.OnBlue with { Size = 54 }) { Offset = new(34, 4) },
            ],
        },
        SpeechLayer = new RectNode("speech") { Anchor = Anchor.Bottom },
        nextButton = new TextButton(TextId.Continue, OnNext) { Anchor = Anchor.Bottom, Offset = new(0, 150), Size = new(520, 172) },
    ];

    RectNode SpeechLayer { get; }

    /// <summary>The step to which the racers jump. For racers at the goal, this is the goal itself.</summary>
    int NextStep => Math.Min(news.From + 1, Race.StepCount);

    /// <summary>Whether the step has been played to its end.</summary>
    internal bool IsStepDone => phase != Phase.Playing;

    /// <param name="offersNextLevel">Whether the page has a button for the next level.</param>
    protected static void Open<T>(Action? onClosed, bool isRoundOver, bool offersNextLevel) where T : RacePage, new() =>
        UIManager.Instance.Show<T>(page =>
        {
            page.IsRoundOver = isRoundOver;
            page.offersNextLevel = offersNextLevel;
        }, onClosed);

    protected override void Refresh()
    {
        news = Race.TakeNews();
        time = -StartDelay;
        speed = 1;
        phase = Phase.Playing;
        pendingEffects.Clear();
        tutorial?.Destroy();
        tutorial = null;
        BuildPath(news.From);
        // On the last stone, the racers stand in front of the pot.
        HasCoinsAbove = NextStep == Race.StepCount;
        TitleText.SetText(Theme.TitleId);
        if (FindStone(news.From) is { } stone) stone.IsOccupied = true;
        FrontLayer.DestroyChildren();
        SpeechLayer.DestroyChildren();
        nextButton.Active = false;
        tapArea.Active = true;
        stepText.Text = $"{news.From}/{Race.StepCount}";
        CounterValue = Race.RacersLeftAt(news.From, isPastBoat: true);
        ShowNextBoat(news.From);
        CreateRacers();
        ScheduleEffects();
        CreateBoatAtNextStep();
        if (news is { HasChange: true, HasFallen: false }) PrepareTransition();
        Animate();
        if (Race.PendingTutorial is { } tutorialName && !IsRoundOver)
        {
            Race.MarkTutorialAsSeen();
            Add(tutorial = new UIActivityGuideView(tutorialName, this, FinishIfNoStep));
        }
        else FinishIfNoStep();
    }

    /// <summary>Shows the step at which the next boat waits.</summary>
    /// <param name="ownStep">The player's step. Only boats at later steps count.</param>
    void ShowNextBoat(int ownStep)
    {
        nextBoatStep = Enumerable.Range(ownStep + 1, Race.StepCount - ownStep).FirstOrDefault(step => Race.BoatRewardsAt(step).Count > 0);
        boatButton.Active = nextBoatStep > 0;
        boatText.Text = $"{nextBoatStep}";
    }

    /// <summary>Shows the rewards in the next boat.</summary>
    void ShowBoatRewards() => RewardTooltip.OnShow(boatButton, Race.BoatRewardsAt(nextBoatStep));

    /// <summary>Shows at once how to go on if there is no step to play. Called after the tutorial, if there is one.</summary>
    void FinishIfNoStep()
    {
        if (!news.HasChange) FinishStep();
    }

    // Planning a step

    /// <summary>Places the racers where the last step left them, with the player in front, and decides who drops out now.</summary>
    void CreateRacers()
    {
        // The player is placed separately, so these numbers only include the others.
        int shown = Race.RacersShownAt(news.From, isPastBoat: true) - 1, shownNext = news.HasChange ? Race.RacersShownAt(NextStep) - 1 : shown;
        // No more racers can drop out than are shown. If the player falls, the player is one of the dropouts.
        int dropouts = news.HasChange ? Math.Clamp(Race.ShownDropoutsAt(NextStep) - (news.HasFallen ? 1 : 0), 0, shown) : 0;
        int staying = shown - dropouts;
        var faces = Race.Faces;
        var random = Host.Current.EffectsRandom;
        int[] dropoutIndices = [.. Enumerable.Range(0, shown).OrderBy(_ => random.Next()).Take(dropouts)];
        // Other racers arrive to take the places of some who drop out. The last face stands for the player and isn't used.
        int arriving = news.HasChange ? Math.Clamp(shownNext - staying, 0, faces.Count - 1 - shown) : 0;
        var oldPositions = PositionsOnStone(shown, isGoal: news.From == Race.StepCount);
        var newPositions = PositionsOnStone(staying + arriving, isGoal: NextStep == Race.StepCount);
        racers.Clear();
        int jumps = 0;
        for (int i = 0; i < shown + arriving; i++)
        {
            bool isNew = i >= shown, dropsOut = !isNew && dropoutIndices.Contains(i);
            // New racers leap into the picture from below.
            var oldPosition = isNew ? new((i - shown - 1) * 220, -620) : oldPositions[i];
            var racer = new Racer(new(LookOf(faces[i]), Theme.Outfit, number: i, size: 148), oldPosition, number: i) { DropsOut = dropsOut };
            if (!dropsOut)
            {
                racer.NewPosition = newPositions[jumps];
                jumps++;
                racer.JumpTime = OtherJumpsTime + JumpInterval * jumps;
            }
            racers.Add(racer);
        }
        var player = new Leaper(PlayerLook.Own, Theme.Outfit, number: 0, size: 200, isOwn: true);
        racers.Add(new(player, oldPosition: new(0, -122), number: racers.Count)
        {
            NewPosition = new(0, NextStep == Race.StepCount ? -168 : -122), JumpTime = OwnJumpTime, DropsOut = news.HasFallen, IsOwn = true,
        });
        RacerLayer.Children = [.. racers.Select(static racer => racer.Figure)];
    }

    /// <summary>Returns positions on a stone in rows, from the back to the front. The space in front of them is for the player.</summary>
    static Vector2[] PositionsOnStone(int count, bool isGoal)
    {
        int rows = count switch { > 9 => 3, > 4 => 2, _ => 1 }, placed = 0;
        float spacing = isGoal ? 128 : 118, backRowY = isGoal ? -20 : 74;
        if (rows == 1) backRowY -= 30;
        var positions = new Vector2[count];
        for (int row = 0; row < rows; row++)
        {
            int inRow = (count - placed) / (rows - row);
            for (int i = 0; i < inRow; i++)
            {
                float x = (i - (inRow - 1) / 2f) * spacing;
                // The rows are slightly curved, like the edge of the stone.
                positions[placed++] = new(x, backRowY - row * 62 - MathF.Abs(x) * 0.06f);
            }
        }
        return positions;
    }

    /// <summary>Plans the sounds and effects of the step, and when and where the racers who drop out fall.</summary>
    void ScheduleEffects()
    {
        if (!news.HasChange) return;
        bool isStart = news.From == 0;
        float dropoutTime = isStart ? JumpInterval * racers.Count + 0.6f : SinkTime;
        string hopSound = Theme.HopSound(NextStep, Race.RacersShownAt(NextStep));
        pendingEffects.Add((0, () => SoundManager.Instance.PlaySound($"{hopSound}.mp3")));
        if (!news.HasFallen) pendingEffects.Add((OwnJumpTime + Racer.JumpSeconds, () =>
        {
            stepText.Text = $"{NextStep}/{Race.StepCount}";
            stepPill.Pulse();
            SoundManager.Instance.PlaySound("race_cheer.mp3");
            React(isHappy: true);
        }));
        if (racers.Exists(static racer => racer.DropsOut)) pendingEffects.Add((dropoutTime, () =>
        {
            SoundManager.Instance.PlaySound($"{(isStart || news.HasFallen ? Theme.DrownSound : Theme.SinkSound)}.mp3");
            if (!news.HasFallen) return;
            React(isHappy: false);
            SoundManager.Instance.PlaySound("race_groan.mp3");
        }));
        int before = Race.RacersLeftAt(news.From, isPastBoat: true), after = Race.RacersLeftAt(NextStep);
        pendingEffects.Add((dropoutTime + 0.2f, () =>
        {
            SoundManager.Instance.PlaySound("appear_2.mp3");
            FrontLayer.TweenNumber(before, after, 0.5f, count => CounterValue = (int)MathF.Round(count));
        }));
        foreach (var (i, racer) in racers.Where(static racer => racer.DropsOut).Index())
        {
            // At the start, they jump into the water on both sides. Later, they sink with their stone.
            int side = i % 2 == 0 ? -1 : 1;
            racer.JumpTime = dropoutTime + (isStart ? 0.08f * i : 0);
            racer.NewPosition = new(side * (150 + 60 * i), 250 - 14 * i);
            var splash = FrontLayer.Add(new Image
            {
                Sprite = Things.LargeSpriteOf(Theme.SplashPicture), Size = new(racer.IsOwn ? 340 : 260),
                Active = false, PreloadsWhileInactive = true,
            });
            pendingEffects.Add((racer.JumpTime + (isStart ? Racer.JumpSeconds : 0.3f), () => Splash(racer, splash)));
        }
    }

    void Splash(Racer racer, Image splash)
    {
        var position = racer.Figure.Offset;
        float scale = racer.Figure.Scale.X;
        FrontLayer.Add(new Image(EffectSprites.Glow) { Tint = Theme.SplashGlow, Size = new Vector2(400, 230) * scale, Offset = position }).FadeTo(0, 1.2f);
        splash.MoveToFront();
        splash.Offset = position + new Vector2(0, 56 * scale);
        splash.Active = true;
        new Sequence()
            .Append(splash.ScaleTo(scale, 0.18f, Ease.OutBack).From(0.2f))
            .Append(splash.ScaleTo(new Vector3(scale * 1.1f, 0, 1), 0.6f, Ease.InQuad))
            .Then(() => splash.Active = false);
    }

    // Animation

    /// <summary>Plays the animation, which starts when the page becomes visible.</summary>
    protected override void OnUpdate()
    {
        if (Host.Current.PendingViews.IsHidden(this)) return;
        time += Host.Current.Clock.Delta * speed;
        Animate();
        // If the round ends while the page is open, show its end. Otherwise the player could start a level that doesn't count, or miss the
        // reward in the boat.
        bool offersMore = phase == Phase.OfferingBoat || offersNextLevel && phase == Phase.Resting;
        if (offersMore && IsOpen && !IsRoundOver && Race.RoundSecondsLeft < 1) Race.ShowEnd();
    }

    /// <summary>Shows the step as it is at the current time.</summary>
    void Animate()
    {
        StartDueEffects();
        bool movesOn = news is { HasChange: true, HasFallen: false };
        float cameraProgress = movesOn ? Math.Clamp((time - CameraTime) / CameraSeconds, 0, 1) : 0;
        // Once the camera has arrived, the stones keep their places.
        bool isCameraAtRest = cameraProgress >= 1 && cameraStep == news.From + 1 && IsStepDone;
        if (!isCameraAtRest)
        {
            cameraStep = news.From + Ease.InOutSine.Apply(cameraProgress);
            MoveCamera(cameraStep);
            if (movesOn) ShowTransition(cameraProgress);
        }
        // The stone behind the racers sinks, together with those who drop out.
        float sinkProgress = news is { HasChange: true, From: > 0 } ? Math.Clamp((time - SinkTime) / SinkSeconds, 0, 1) : 0;
        if (sinkProgress > 0) FindStone(news.From)?.Sink(sinkProgress);
        foreach (var racer in racers) Animate(racer, sinkProgress);
        if (!IsStepDone && news.HasChange && time > ContinueTime(movesOn)) FinishStep();
    }

    void StartDueEffects()
    {
        for (int i = 0; i < pendingEffects.Count; i++)
        {
            if (pendingEffects[i].Time > time) continue;
            var start = pendingEffects[i].Start;
            pendingEffects.RemoveAt(i--);
            start();
        }
    }

    /// <summary>Returns the time at which the player can go on.</summary>
    float ContinueTime(bool movesOn)
    {
        if (!movesOn) return SinkTime + 1;
        // A victory or a boat has to wait until the camera has reached the new stone. Without them, the player can go on earlier.
        bool waitsForCamera = Race.Step >= Race.StepCount || Race.BoatRewardsAt(news.To).Count > 0;
        return waitsForCamera ? CameraTime + CameraSeconds : CameraTime;
    }

    void Animate(Racer racer, float sinkProgress)
    {
        if (racer.BoardingTime is { } boardingTime && time > boardingTime)
        {
            BoardBoat(racer, MathF.Min((time - boardingTime) / Racer.JumpSeconds, 1));
            return;
        }
        // On the shore, racers who drop out jump into the water. Later, they stay on their stone and sink with it.
        bool jumpsIntoWater = racer.DropsOut && news.From == 0, staysOnStone = racer.DropsOut && !jumpsIntoWater;
        float sinceJump = time - racer.JumpTime;
        if (staysOnStone || !news.HasChange || sinceJump <= 0) AnimateWaiting(racer, sinkProgress);
        else AnimateJump(racer, sinceJump, jumpsIntoWater);
    }

    /// <summary>Shows a racer who stands on the old stone, or sinks with it.</summary>
    void AnimateWaiting(Racer racer, float sinkProgress)
    {
        const float crouchSeconds = 0.16f;
        var figure = racer.Figure;
        var (top, scale) = StoneTop(news.From, cameraStep);
        figure.Offset = top + racer.OldPosition * scale;
        figure.Scale = new(scale);
        if (racer.DropsOut && sinkProgress > 0)
        {
            figure.Pose = LeaperPose.Falling;
            figure.Sink(sinkProgress * 1.3f);
            return;
        }
        // Racers crouch before a leap, and now and then hop on the spot.
        float untilJump = racer.JumpTime - time;
        float crouch = news.HasChange && untilJump < crouchSeconds ? 1 - untilJump / crouchSeconds : 0;
        figure.Pose = LeaperPose.Standing;
        figure.TransformBody(IdleHop(racer), stretch: 1 - 0.2f * crouch);
    }

    /// <summary>Shows a racer who jumps to the next stone or into the water, and what follows.</summary>
    void AnimateJump(Racer racer, float sinceJump, bool jumpsIntoWater)
    {
        var figure = racer.Figure;
        float jump = MathF.Min(sinceJump / Racer.JumpSeconds, 1);
        var (startTop, startScale) = StoneTop(news.From, cameraStep);
        var (endTop, endScale) = jumpsIntoWater ? (startTop, startScale) : StoneTop(news.From + 1, cameraStep);
        Vector2 start = startTop + racer.OldPosition * startScale, end = endTop + racer.NewPosition * endScale;
        figure.Offset = Vector2.Lerp(start, end, jump);
        figure.Scale = new(float.Lerp(startScale, endScale, jump));
        if (jump < 1)
        {
            float jumpHeight = racer.IsOwn ? 330 : 250;
            figure.Pose = jumpsIntoWater ? LeaperPose.Falling : LeaperPose.Flying;
            figure.TransformBody(
                height: 4 * jumpHeight * jump * (1 - jump),
                tilt: (end.X < start.X ? 14 : -14) * MathF.Sin(jump * MathF.PI),
                stretch: 1 + 0.16f * MathF.Cos(jump * MathF.PI));
        }
        else if (jumpsIntoWater) figure.Sink(Math.Clamp((sinceJump - Racer.JumpSeconds) / 0.9f, 0, 1.2f));
        else AnimateLanding(racer, sinceJump - Racer.JumpSeconds);
    }

    /// <summary>Animates a landing, followed by hops of joy until the page rests.</summary>
    void AnimateLanding(Racer racer, float sinceLanding)
    {
        const float recoverySeconds = 0.3f;
        float bounce = MathF.Exp(-7 * sinceLanding) * MathF.Cos(20 * sinceLanding), height = 0;
        if (sinceLanding > recoverySeconds)
        {
            bool isHappy = !IsStepDone || phase == Phase.Celebrating;
            height = isHappy ? HappyHop(racer, sinceLanding - recoverySeconds) : IdleHop(racer);
        }
        racer.Figure.Pose = sinceLanding < recoverySeconds ? LeaperPose.Standing : LeaperPose.Cheering;
        racer.Figure.TransformBody(height, stretch: 1 - 0.3f * bounce);
    }

    /// <summary>Returns the height of a racer who hops for joy. Each racer has a rhythm of its own.</summary>
    static float HappyHop(Racer racer, float elapsed) =>
        MathF.Abs(MathF.Sin(elapsed * (6 + racer.Number % 3))) * (racer.IsOwn ? 56 : 34);

    /// <summary>Returns the height of a racer who stands and hops now and then.</summary>
    float IdleHop(Racer racer)
    {
        float cycle = (time * 0.31f + racer.Number * 0.37f) % 1;
        return cycle is > 0 and < 0.12f ? 34 * MathF.Sin(cycle / 0.12f * MathF.PI) : 0;
    }

    // After the step

    /// <summary>Shows the result of the step and how to go on.</summary>
    void FinishStep()
    {
        phase = Phase.Resting;
        speed = 1;
        string buttonText = TextId.Continue;
        if (news.HasFallen) ShowSpeech(Theme.LossTextId);
        else if (Race.Step >= Race.StepCount) Celebrate();
        else if (boatNode is not null)
        {
            OfferBoat(boatNode);
            if (IsRoundOver) buttonText = TextId.Claim;
        }
        else
        {
            if (FindStone(news.To) is { } stone) stone.IsOccupied = true;
            if (IsRoundOver) ShowSpeech(TextId.RaceIsOver);
            else ShowSpeech(news.HasChange ? Theme.ProgressTextId : Theme.WinNextLevelTextId);
            if (offersNextLevel && !IsRoundOver) buttonText = TextId.Play;
        }
        ShowNextButton(buttonText);
    }

    void ShowNextButton(string textId)
    {
        nextButton.Text.SetText(textId);
        nextButton.Active = true;
        nextButton.ScaleTo(1, 0.25f, Ease.OutBack).From(0.4f);
    }

    void ShowSpeech(string textId, params object[] args)
    {
        var bubble = new Image(Skins.Bubble)
        {
            Size = new(640, 150), Offset = new(176, 366),
            Children =
            [
                new Image(Skins.Pointer) { Anchor = Anchor.Left, Offset = new(-12, 0), Angles = new(0, 0, -90) },
                new TextI18N(textId, TextStyles.OnPanel with { Size = 44 }, args) { Inset = new(34, 10, 34, 20) },
            ],
        };
        SpeechLayer.Add(bubble);
        bubble.ScaleTo(1, 0.25f, Ease.OutBack).From(0.3f);
    }

    /// <summary>Celebrates the victory and shows the player's share of the pot.</summary>
    void Celebrate()
    {
        int winnerCount = Race.RacersLeftAt(Race.StepCount), share = Race.PotShare;
        phase = Phase.Celebrating;
        SoundManager.Instance.PlaySound("hundredPoople.mp3");
        SoundManager.Instance.PlaySound("common_reward.mp3");
        FrontLayer.Add(new RectNode { Offset = new(0, 1000), Components = [new Particles(ParticleEffects.Confetti)] });
        FrontLayer.Add(new RectNode { Offset = PotNode.Offset, Components = [new Particles(ParticleEffects.Popper)] });
        HasCoinsAbove = true;
        TitleText.SetText(TextId.Congratulations);
        Title.Pulse();
        FrontLayer.TweenNumber(share / 10, share, 1, count => Coins = (int)MathF.Round(count));
        if (winnerCount > 1) ShowSpeech(YouAndOthersMadeIt, winnerCount - 1);
    }

    void OnTapped()
    {
        if (!IsStepDone) speed = SkipSpeed;
        else if (!offersNextLevel && (phase is Phase.Resting or Phase.Celebrating)) OnCloseClick();
    }

    void OnNext()
    {
        if (phase == Phase.OfferingBoat && !IsRoundOver) SendBoatOff();
        else if (offersNextLevel && !IsRoundOver && phase == Phase.Resting && Race.IsRacing) OpenNextLevelPopUp();
        else OnCloseClick();
    }

    /// <summary>
    /// Closes the page. While a step is playing, only speeds it up instead. If a boat still offers its reward after the end of the round,
    /// the player takes the reward first.
    /// </summary>
    public override void OnCloseClick()
    {
        if (phase == Phase.OfferingBoat && IsRoundOver) SailHome();
        else if (IsStepDone && phase != Phase.Sailing) Close();
        else speed = SkipSpeed;
    }

    protected override void OnExit()
    {
        // A boat may have moved the button aside.
        nextButton.Offset = new(0, 150);
        if (IsStepDone) Race.MarkAllAsSeen();
    }

    sealed class Racer(Leaper figure, Vector2 oldPosition, int number)
    {
        public const float JumpSeconds = 0.5f;

        public Leaper Figure => figure;

        public int Number => number;

        /// <summary>The racer's positions before and after the step, relative to the middle of the stone.</summary>
        public Vector2 OldPosition => oldPosition;
        public Vector2 NewPosition { get; set; }

        /// <summary>When the racer jumps, or begins to sink with the stone, in seconds from the start of the step.</summary>
        public float JumpTime { get; set; }

        /// <summary>When the racer hops into the boat, null for never, and the seat in it.</summary>
        public float? BoardingTime { get; set; }
        public Vector2 Seat { get; set; }

        public bool DropsOut { get; init; }

        public bool IsOwn { get; init; }
    }
}
