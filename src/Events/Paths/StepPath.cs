namespace Tumbletray.Game;

/// <summary>
/// A path of many steps with rewards on some of them, seen from the step on which a character stands. The next reward is large, later ones
/// are smaller, and the goal is always in sight. The path also changes the landscape of its page.
/// <code>path.StandOn(3);  path.Walk(3, 5, onArrived: () => …)</code>
/// To reach a lower step, the character falls to the ground first. The animation is a function of time, and <see cref="SpeedUp"/> speeds it
/// up.
/// </summary>
public sealed class StepPath : RectNode
{
    const int VisibleSteps = 4;

    /// <summary>The smallest progress with which a <see cref="LandscapeTransition"/> begins.</summary>
    const float TransitionStart = 0.01f;

    /// <summary>The phases of an animation, in seconds.</summary>
    const float CrouchSeconds = 0.25f, WobbleSeconds = 0.5f, FallSeconds = 0.9f, LandingSeconds = 1.2f;

    readonly TrailPlan plan;
    readonly Scenery scenery;
    readonly LandscapeTransition transition;
    readonly RectNode upcoming, stepLayer, character, body;
    readonly Image shadow;
    readonly RectNode? goal;
    readonly List<Step> steps = [];

    int from, to;
    float time, speed = 1;
    bool isFalling, isWalking, isTouring, isTourReady;
    Action? onArrived;

    /// <param name="character">The picture of the character that walks, with its feet at the lower edge. <paramref name="height"/> is its height
    /// in UI units on the current step.</param>
    /// <param name="goal">The node at the end of the path; null for none. It comes nearer in the last steps.</param>
    public StepPath(TrailPlan plan, Scenery scenery, Sprite character, float height, RectNode? goal = null)
    {
        this.plan = plan;
        this.scenery = scenery;
        this.goal = goal;
        Children =
        [
            upcoming = new RectNode("upcoming") { Active = false, PreloadsWhileInactive = true },
            transition = new LandscapeTransition(scenery, plan.GoalPosition) { IsBackground = true, Active = false },
            stepLayer = new RectNode("steps"),
            this.character = new RectNode("character")
            {
                Children =
                [
                    shadow = new Image(EffectSprites.Glow) { Size = new(0.6f * height, 0.24f * height), Tint = new(0.1f, 0.2f, 0.06f, 0.7f) },
                    body = new Image(character) { Pivot = new(0.5f, 0.07f), Size = new(height) },
                ],
            },
        ];
        if (goal is not null) stepLayer.Add(goal);
    }

    public int LastStep { get; set; }

    /// <summary>Returns the rewards on a step; empty if there are none or they have been taken.</summary>
    public Func<int, IReadOnlyList<ItemAmount>> RewardsAt { get; init; } = static _ => [];

    /// <summary>Returns whether the rewards on a step have been taken.</summary>
    public Func<int, bool> AreRewardsTaken { get; init; } = static _ => false;

    /// <summary>Called when the player taps the rewards on a step. Without it, a tooltip shows them.</summary>
    public Action<int, RectNode>? OnRewardsTapped { get; init; }

    /// <summary>Returns the text on a step's sign, by default its number.</summary>
    public Func<int, string> LabelOf { get; init; } = static step => $"{step}";

    public Colour SignColour { get; init; } = 0x2C7A38;

    public bool IsMoving => isWalking || isFalling || isTouring;

    /// <summary>Shows the path with the character on a step, and ends any animation.</summary>
    public void StandOn(int step)
    {
        from = step;
        to = step;
        isWalking = false;
        isFalling = false;
        isTouring = false;
        onArrived = null;
        speed = 1;
        character.Alpha = 1;
        transition.Active = false;
        scenery.Landscape = LandscapeAt(step);
        foreach (var old in steps) old.Destroy();
        steps.Clear();
        MoveCamera(step);
        PlaceCharacter(step, step);
    }

    /// <summary>
    /// Prepares what the character will see on its way to a step. The page then appears only when these pictures are ready, too.
    /// </summary>
    public void PrepareWalk(int from, int to)
    {
        // After a fall, the character walks up from the ground.
        upcoming.Children = [.. to < from ? PicturesBetween(1, to, plan.Start, LandscapeAt(to)) : PicturesBetween(from, to, LandscapeAt(to))];
    }

    /// <summary>Returns the steps that are visible while the camera moves between two steps, and the landscapes behind them.</summary>
    IEnumerable<RectNode> PicturesBetween(int first, int last, params IEnumerable<Sprite> landscapes) =>
    [
        .. landscapes.Distinct().Select(static landscape => new Image(landscape.ForWindow(Host.Current.WindowUnitsWide))),
        .. Enumerable.Range(1, LastStep).Where(step => step >= first && step <= last + VisibleSteps + 1).Select(step => new Step(this, step)),
    ];

    Sprite LandscapeAt(int step)
    {
        if (step == 0) return plan.Start;
        return step >= LastStep && plan.End is { } end ? end : plan.Landscape;
    }

    /// <summary>
    /// Animates the character from one step to another. To reach a lower step, it falls to the ground and walks up from there.
    /// </summary>
    /// <param name="onArrived">Called once, when the character has arrived.</param>
    public void Walk(int from, int to, Action onArrived)
    {
        StandOn(from);
        this.onArrived = onArrived;
        this.to = to;
        time = 0;
        isFalling = to < from;
        isWalking = to > from;
        if (!IsMoving) FinishMove();
    }

    /// <summary>Shows the whole path, from the goal back to the start.</summary>
    public void Tour(Action onArrived)
    {
        StandOn(0);
        this.onArrived = onArrived;
        time = 0;
        isTouring = true;
        scenery.Landscape = LandscapeAt(LastStep);
        character.Alpha = 0;
        // From here, the last step is still ahead.
        MoveCamera(LastStep - 1);
        Run(PrepareTour());
    }

    /// <summary>Draws what the camera will pass, while the page already shows the goal.</summary>
    IEnumerator<Wait> PrepareTour()
    {
        isTourReady = false;
        yield return Wait.Frame;
        yield return Host.Current.PendingViews.Draw(this, PicturesBetween(1, LastStep, plan.Landscape, plan.Start));
        isTourReady = true;
    }

    void UpdateTour()
    {
        const float pause = 0.6f, flight = 2, arrival = 0.4f;
        if (!isTourReady) time = MathF.Min(time, pause);
        if (time < pause + flight)
        {
            float flightProgress = Ease.InOutQuad.Apply(Math.Clamp((time - pause) / flight, 0, 1));
            MoveCamera((LastStep - 1) * (1 - flightProgress));
            transition.Show(Math.Clamp((time - pause) * 2, 0, 1), plan.Landscape);
            return;
        }
        float progress = Math.Clamp((time - pause - flight) / arrival, TransitionStart, 1);
        MoveCamera(0);
        transition.Show(progress, plan.Start);
        character.Alpha = progress;
        if (progress < 1) return;
        isTouring = false;
        FinishMove();
    }

    /// <summary>Plays the rest of the animation faster.</summary>
    public void SpeedUp() => speed = 7;

    void FinishMove()
    {
        var next = onArrived;
        isWalking = false;
        isFalling = false;
        onArrived = null;
        upcoming.DestroyChildren();
        next?.Invoke();
    }

    /// <summary>Plays the animation, which starts when the page becomes visible.</summary>
    protected override void OnUpdate()
    {
        if (Host.Current.PendingViews.IsHidden(this)) return;
        time += Host.Current.Clock.Delta * speed;
        if (isTouring) UpdateTour();
        else if (isFalling) UpdateFall();
        else if (isWalking) UpdateWalk();
        else StretchBody(MathF.Sin(time * 2.4f) * 0.012f);
    }

    // Walking up

    void UpdateWalk()
    {
        int hops = to - from;
        float hopSeconds = hops > 3 ? 0.32f : 0.45f, hopsDone = Math.Clamp((time - CrouchSeconds) / hopSeconds, 0, hops);
        // The camera starts a little later than the character and arrives a little later.
        float cameraProgress = Math.Clamp((time - CrouchSeconds - 0.25f) / (hops * hopSeconds + 0.3f), 0, 1);
        float cameraStep = from + hops * Ease.InOutSine.Apply(cameraProgress);
        MoveCamera(cameraStep);
        transition.Show(cameraProgress, LandscapeAt(to));
        PlaceCharacter(from + hopsDone, cameraStep);
        float hopProgress = hopsDone % 1;
        bool isInAir = hopsDone > 0 && hopProgress > 0;
        if (isInAir)
        {
            const float hopHeight = 230;
            body.Offset = new(0, 4 * hopHeight * hopProgress * (1 - hopProgress));
            StretchBody(0.14f * MathF.Cos(hopProgress * MathF.PI));
        }
        else if (hopsDone <= 0)
        {
            // The character crouches before the first hop.
            body.Offset = default;
            StretchBody(-0.16f * time / CrouchSeconds);
        }
        else
        {
            // When the character lands, it is squashed for a moment.
            float sinceLanding = time - CrouchSeconds - hops * hopSeconds;
            body.Offset = default;
            StretchBody(-0.24f * MathF.Exp(-7 * sinceLanding) * MathF.Cos(18 * sinceLanding));
        }
        if (cameraProgress < 1) return;
        body.Offset = default;
        FinishMove();
    }

    /// <summary>Makes the character taller and thinner or, with a negative amount, shorter and wider.</summary>
    void StretchBody(float amount) => body.Scale = new(1 - amount * 0.6f, 1 + amount, 1);

    // Falling, with the spin of a maple seed

    void UpdateFall()
    {
        if (time < WobbleSeconds)
        {
            character.Angles = new(0, 0, 14 * MathF.Sin(time * 22) * (time / WobbleSeconds));
            return;
        }
        float fallProgress = (time - WobbleSeconds) / FallSeconds;
        float landingProgress = (time - WobbleSeconds - FallSeconds) / LandingSeconds;
        shadow.Alpha = Math.Clamp(landingProgress * 3 - 2, 0, 1);
        float spin = MathF.Cos(time * 15);
        body.Scale = new(spin, 1, 1);
        if (landingProgress < 0)
        {
            // The character is thrown up a little before it falls.
            float height = 130 * MathF.Sin(MathF.Min(fallProgress * 4, 1) * MathF.PI) - 1250 * fallProgress * fallProgress;
            character.Offset = plan.StepPosition(0) + new Vector2(120 * MathF.Sin(fallProgress * 5), height);
            return;
        }
        if (from > 0)
        {
            // The camera moves down to the ground while the character is out of sight.
            from = 0;
            transition.Show(TransitionStart, plan.Start);
            MoveCamera(0);
        }
        transition.Show(Math.Clamp(landingProgress * 2.5f, TransitionStart, 1), plan.Start);
        if (landingProgress < 1)
        {
            float remaining = 1 - landingProgress;
            character.Offset = plan.StartPosition + new Vector2(170 * remaining * MathF.Sin(landingProgress * 9), 1500 * remaining);
            character.Angles = new(0, 0, 16 * remaining * MathF.Sin(landingProgress * 9));
            return;
        }
        transition.Show(1, plan.Start);
        character.Offset = plan.StartPosition;
        character.Angles = default;
        body.Scale = Vector3.One;
        isFalling = false;
        isWalking = to > 0;
        time = 0;
        if (!isWalking) FinishMove();
    }

    // Steps and camera

    /// <summary>Moves the camera to a step, or to a point between two steps.</summary>
    void MoveCamera(float cameraStep)
    {
        int firstVisible = Math.Max((int)cameraStep, 1), lastVisible = Math.Min((int)cameraStep + VisibleSteps + 1, LastStep);
        for (int step = firstVisible; step <= lastVisible; step++)
        {
            if (!steps.Exists(shown => shown.Number == step)) CreateStep(step);
        }
        for (int i = steps.Count - 1; i >= 0; i--)
        {
            float distance = steps[i].Number - cameraStep;
            if (distance is > -1.2f and < VisibleSteps + 1) steps[i].UpdatePosition(plan.StepPosition(distance), distance);
            else
            {
                steps[i].Destroy();
                steps.RemoveAt(i);
            }
        }
        if (goal is null) return;
        float closeness = Math.Clamp(1 - (LastStep - cameraStep) / (VisibleSteps + 0.5f), 0, 1);
        goal.Offset = Vector2.Lerp(plan.GoalPosition, plan.EndGoalPosition, closeness);
        goal.Scale = new(1 + 0.3f * closeness);
    }

    /// <summary>Adds a step behind all nearer ones.</summary>
    void CreateStep(int number)
    {
        var step = new Step(this, number);
        steps.Add(step);
        stepLayer.Add(step);
        foreach (var nearer in steps.Where(shown => shown.Number < number).OrderByDescending(static shown => shown.Number)) nearer.MoveToFront();
    }

    /// <summary>Places the character on a step or between two steps.</summary>
    void PlaceCharacter(float position, float cameraStep)
    {
        int step = (int)position;
        character.Offset = Vector2.Lerp(CharacterPositionOn(step, cameraStep), CharacterPositionOn(step + 1, cameraStep), position - step);
        character.Scale = new(Trail.SizeAt(position - cameraStep));
        character.Angles = default;
        shadow.Alpha = 1;
    }

    /// <summary>Returns the position on a step. The start, step 0, moves down and out of sight as the camera leaves it.</summary>
    Vector2 CharacterPositionOn(int step, float cameraStep) =>
        step > 0 ? plan.StepPosition(step - cameraStep) : plan.StartPosition - new Vector2(0, 900 * cameraStep);

    /// <summary>Updates the rewards on all visible steps.</summary>
    public void UpdateRewards()
    {
        foreach (var step in steps) step.ShowRewards();
    }

    sealed class Step : RectNode
    {
        readonly StepPath path;
        readonly RectNode rewardNode, sign;
        readonly Image ground, tick;
        readonly Label amount;

        public Step(StepPath path, int number)
        {
            this.path = path;
            Number = number;
            Children =
            [
                ground = new Image(path.plan.Step),
                rewardNode = new RectNode("prize"),
                amount = new Label("", TextStyles.OnScene with { Size = 74 }) { Offset = new(0, -14) },
                tick = new Image(Things.SpriteOf("tick")) { Size = new(130), Offset = new(0, 40) },
                // Leaves around a stalk have round signs. Steps on the ground only have a number.
                sign = path.plan.WindsAround
                    ? new Image(EffectSprites.Disc)
                    {
                        Tint = path.SignColour, Size = new(104),
                        Children = [new Label(path.LabelOf(number), TextStyles.OnScene with { Size = 62, OutlineWidth = 0 }) { Offset = new(0, 2) }],
                    }
                    : new Label(path.LabelOf(number), TextStyles.Outlined(path.SignColour) with { Size = 62 }),
            ];
            ShowRewards();
        }

        public int Number { get; }

        public void ShowRewards()
        {
            var rewards = path.RewardsAt(Number);
            tick.Active = rewards.Count == 0 && path.AreRewardsTaken(Number);
            amount.Text = rewards.Count == 1 ? RewardCell.FormatAmount(rewards[0]) : "";
            // A single reward stands in the middle. Of several, the first one is drawn last, so that it is in front.
            rewardNode.Children = rewards.Count == 1
                ? [CreatePicture(rewards[0], side: 0, size: 330)]
                : [.. rewards.Reverse().Take(3).Select(static (reward, i) => CreatePicture(reward, 1 - 2 * i, 250))];
            if (rewards.Count > 0) rewardNode.Add(new Button { Size = new(340, 300), Offset = new(0, 110), Tapped = OnTapped });

            // The side is -1 for left, 0 for the middle and 1 for right. A third reward stands farther left, at -3.
            static Image CreatePicture(ItemAmount reward, int side, float size)
            {
                var image = new Image { Size = new(size), Offset = new(side * 84, 0.42f * size), KeepsAspectRatio = true };
                AssetLoader.Instance.LoadLargeItemIcon(image, reward.ItemId);
                return image;
            }
        }

        void OnTapped()
        {
            if (path.OnRewardsTapped is { } onTapped) onTapped(Number, rewardNode);
            else RewardTooltip.OnShow(rewardNode, path.RewardsAt(Number));
        }

        public void UpdatePosition(Vector2 position, float distance)
        {
            Offset = position;
            Scale = new(Trail.SizeAt(distance));
            // Steps behind the viewer and in the distance fade into the mist.
            Alpha = Math.Clamp(MathF.Min(2 * (VisibleSteps - distance), 1 + 1.2f * distance), 0, 1);
            // Leaf steps wind around a stalk. Halfway to the next step, a leaf is seen from its edge.
            float side = path.plan.WindsAround ? MathF.Cos(distance * MathF.PI) : 1;
            ground.Scale = new(MathF.CopySign(MathF.Max(MathF.Abs(side), 0.4f), side), 1, 1);
            // Distant numbers are enlarged, so that they stay readable.
            sign.Scale = new(MathF.Max(1, 0.62f / Trail.SizeAt(distance)));
            sign.Offset = path.plan.WindsAround ? new(-168 * side, -44) : new(-86 * MathF.Cos(distance * MathF.PI), -92);
            // Only the next step shows the amount of its reward.
            amount.Alpha = Math.Clamp(2 - MathF.Abs(distance - 1) * 2, 0, 1);
        }
    }
}
