namespace Tumbletray.Game;

/// <summary>
/// A path of many steps with rewards on some of them, seen from the step on which a character stands. The next reward is large, later ones
/// are smaller, and the goal is always in sight. The path also changes the landscape of its page.
/// <code>path.Stand(3);  path.Walk(3, 5, arrived: () => …)</code>
/// To reach a lower step, the character falls to the ground first. The animation is a function of time, and <see cref="Hurry"/> speeds it
/// up.
/// </summary>
public sealed class StepPath : RectNode
{
    const int InSight = 4;
    const float Ready = 0.25f, Wobble = 0.5f, FallsOut = 0.9f, FallsIn = 1.2f;

    readonly TrailPlan plan;
    readonly Scenery scenery;
    readonly PassingBy passing;
    readonly RectNode ground, hero, body;
    readonly Image shadow;
    readonly RectNode? goal;
    readonly List<Step> steps = [];

    int from, to;
    float time, speed = 1;
    bool isFalling, isWalking, isTouring;
    Action? arrived;

    /// <param name="hero">The picture of the character that walks, with its feet at the lower edge. <paramref name="high"/> is its height
    /// in UI units on the current step.</param>
    /// <param name="goal">The node at the end of the way; null for none. It comes nearer in the last steps.</param>
    public StepPath(TrailPlan plan, Scenery scenery, Sprite hero, float high, RectNode? goal = null)
    {
        (this.plan, this.scenery, this.goal) = (plan, scenery, goal);
        Children =
        [
            passing = new PassingBy(scenery, plan.Goal) { IsBackground = true, Active = false },
            ground = new RectNode("steps"),
            this.hero = new RectNode("hero")
            {
                Children =
                [
                    shadow = new Image(Bits.Glow) { Size = new(0.6f * high, 0.24f * high), Tint = new(0.1f, 0.2f, 0.06f, 0.7f) },
                    body = new Image(hero) { Pivot = new(0.5f, 0.07f), Size = new(high) },
                ],
            },
        ];
        if (goal is not null) ground.Add(goal);
    }

    /// <summary>The number of the last step.</summary>
    public int Last { get; set; }

    /// <summary>Returns the rewards on a step; empty if there are none or they have been taken.</summary>
    public Func<int, IReadOnlyList<PropsClass>> PrizeOf { get; init; } = static _ => [];

    /// <summary>Returns whether the rewards on a step have been taken.</summary>
    public Func<int, bool> IsTaken { get; init; } = static _ => false;

    /// <summary>Called when the player taps the rewards on a step. Without it, a tooltip shows them.</summary>
    public Action<int, RectNode>? Touched { get; init; }

    public Func<int, string> NameOf { get; init; } = static step => $"{step}";

    public Colour Dark { get; init; } = 0x2C7A38;

    public bool IsMoving => isWalking || isFalling || isTouring;

    public void Stand(int step)
    {
        (from, to, isWalking, isFalling, isTouring, arrived, speed, hero.Alpha) = (step, step, false, false, false, null, 1, 1);
        passing.Active = false;
        scenery.Landscape = LandscapeAt(step);
        foreach (var old in steps) old.Destroy();
        steps.Clear();
        See(step);
        Put(step, step);
    }

    /// <summary>Loads the landscape of a step that the character will reach, so that the page appears only when it is ready.</summary>
    public void Expect(int step) => (passing.Sprite, passing.Alpha, passing.Active) = (LandscapeAt(step), 0.01f, true);

    Sprite LandscapeAt(int step) => step == 0 ? plan.Start : step >= Last && plan.End is { } end ? end : plan.Way;

    /// <summary>
    /// Animates the character from one step to another. To reach a lower step, it falls to the ground and walks up from there.
    /// </summary>
    /// <param name="arrived">Called once, when the character has arrived.</param>
    public void Walk(int from, int to, Action arrived)
    {
        Stand(from);
        this.arrived = arrived;
        (this.to, time) = (to, 0);
        isFalling = to < from;
        isWalking = to > from;
        if (!IsMoving) Arrive();
    }

    /// <summary>Shows the whole way, from the goal back to the start.</summary>
    public void Tour(Action arrived)
    {
        Stand(0);
        (this.arrived, time, isTouring, scenery.Landscape, hero.Alpha) = (arrived, 0, true, LandscapeAt(Last), 0);
        See(Last - 1);
    }

    void Look()
    {
        const float pause = 0.6f, flight = 2, arrival = 0.4f;
        if (time < pause + flight)
        {
            See((Last - 1) * (1 - Ease.InOutQuad.At(Math.Clamp((time - pause) / flight, 0, 1))));
            passing.Show(Math.Clamp((time - pause) * 2, 0, 1), plan.Way);
            return;
        }
        float part = Math.Clamp((time - pause - flight) / arrival, 0.01f, 1);
        See(0);
        passing.Show(part, plan.Start);
        hero.Alpha = part;
        if (part < 1) return;
        isTouring = false;
        Arrive();
    }

    public void Hurry() => speed = 7;

    void Arrive()
    {
        var next = arrived;
        (isWalking, isFalling, arrived) = (false, false, null);
        next?.Invoke();
    }

    /// <summary>Plays the animation, which starts when the page becomes visible.</summary>
    protected override void OnUpdate()
    {
        if (Host.Current.Arrivals.Holds(this)) return;
        time += Host.Current.Clock.Delta * speed;
        if (isTouring) Look();
        else if (isFalling) Fall();
        else if (isWalking) Climb();
        else Breathe(MathF.Sin(time * 2.4f) * 0.012f);
    }

    // Walking up

    void Climb()
    {
        int hops = to - from;
        float hop = hops > 3 ? 0.32f : 0.45f, way = Math.Clamp((time - Ready) / hop, 0, hops);
        float seen = Math.Clamp((time - Ready - 0.25f) / (hops * hop + 0.3f), 0, 1), camera = from + hops * Ease.InOutSine.At(seen);
        See(camera);
        passing.Show(seen, LandscapeAt(to));
        Put(from + way, camera);
        float part = way % 1;
        bool isUp = way > 0 && part > 0;
        if (isUp)
        {
            body.Offset = new(0, 4 * 230 * part * (1 - part));
            Breathe(0.14f * MathF.Cos(part * MathF.PI));
        }
        else
        {
            // The character crouches before the first hop, and is squashed for a moment when it lands.
            float landed = time - Ready - hops * hop;
            body.Offset = default;
            Breathe(way <= 0 ? -0.16f * time / Ready : -0.24f * MathF.Exp(-7 * landed) * MathF.Cos(18 * landed));
        }
        if (seen < 1) return;
        body.Offset = default;
        Arrive();
    }

    void Breathe(float longer) => body.Scale = new(1 - longer * 0.6f, 1 + longer, 1);

    // Falling, with the spin of a maple seed

    void Fall()
    {
        if (time < Wobble)
        {
            hero.Angles = new(0, 0, 14 * MathF.Sin(time * 22) * (time / Wobble));
            return;
        }
        float leaving = (time - Wobble) / FallsOut, landing = (time - Wobble - FallsOut) / FallsIn;
        shadow.Alpha = Math.Clamp(landing * 3 - 2, 0, 1);
        float spin = MathF.Cos(time * 15);
        body.Scale = new(spin, 1, 1);
        if (landing < 0)
        {
            float up = 130 * MathF.Sin(MathF.Min(leaving * 4, 1) * MathF.PI) - 1250 * leaving * leaving;
            hero.Offset = plan.SpotOf(0) + new Vector2(120 * MathF.Sin(leaving * 5), up);
            return;
        }
        if (from > 0)
        {
            // The camera moves down to the ground while the character is out of sight.
            from = 0;
            passing.Show(0.01f, plan.Start);
            See(0);
        }
        passing.Show(Math.Clamp(landing * 2.5f, 0.01f, 1), plan.Start);
        if (landing < 1)
        {
            float left = 1 - landing;
            hero.Offset = plan.Ground + new Vector2(170 * left * MathF.Sin(landing * 9), 1500 * left);
            hero.Angles = new(0, 0, 16 * left * MathF.Sin(landing * 9));
            return;
        }
        passing.Show(1, plan.Start);
        (hero.Offset, hero.Angles, body.Scale) = (plan.Ground, default, Vector3.One);
        (isFalling, isWalking, time) = (false, to > 0, 0);
        if (!isWalking) Arrive();
    }

    // Steps and camera

    /// <summary>Moves the camera to a step, or to a point between two steps.</summary>
    void See(float camera)
    {
        for (int step = Math.Max((int)camera, 1); step <= Math.Min((int)camera + InSight + 1, Last); step++)
            if (!steps.Exists(one => one.Number == step)) Lay(step);
        for (int i = steps.Count - 1; i >= 0; i--)
        {
            float ahead = steps[i].Number - camera;
            if (ahead is > -1.2f and < InSight + 1) steps[i].Put(plan.SpotOf(ahead), ahead);
            else
            {
                steps[i].Destroy();
                steps.RemoveAt(i);
            }
        }
        if (goal is null) return;
        float near = Math.Clamp(1 - (Last - camera) / (InSight + 0.5f), 0, 1);
        (goal.Offset, goal.Scale) = (Vector2.Lerp(plan.Goal, plan.Top, near), new(1 + 0.3f * near));
    }

    /// <summary>Adds a step behind all nearer ones.</summary>
    void Lay(int number)
    {
        var step = new Step(this, number);
        steps.Add(step);
        ground.Add(step);
        foreach (var nearer in steps.Where(one => one.Number < number).OrderByDescending(static one => one.Number)) nearer.MoveToFront();
    }

    /// <summary>Places the character on a step or between two steps.</summary>
    void Put(float at, float camera)
    {
        int step = (int)at;
        var (here, next) = (PlaceOf(step, camera), PlaceOf(step + 1, camera));
        hero.Offset = Vector2.Lerp(here, next, at - step);
        hero.Scale = new(Trail.SizeOf(at - camera));
        (hero.Angles, shadow.Alpha) = (default, 1);
    }

    Vector2 PlaceOf(int step, float camera) => step > 0 ? plan.SpotOf(step - camera) : plan.Ground - new Vector2(0, 900 * camera);

    /// <summary>Updates the rewards on all visible steps.</summary>
    public void Renew()
    {
        foreach (var step in steps) step.ShowPrize();
    }

    sealed class Step : RectNode
    {
        readonly StepPath path;
        readonly RectNode prize, sign;
        readonly Image ground, tick;
        readonly Label amount;

        public Step(StepPath path, int number)
        {
            (this.path, Number) = (path, number);
            Children =
            [
                ground = new Image(path.plan.Step),
                prize = new RectNode("prize"),
                amount = new Label("", Lettering.OnScene with { Size = 74 }) { Offset = new(0, -14) },
                tick = new Image(Things.Portrait("tick")) { Size = new(130), Offset = new(0, 40) },
                sign = path.plan.Turns
                    ? new Image(Bits.Disc)
                    {
                        Tint = path.Dark, Size = new(104),
                        Children = [new Label(path.NameOf(number), Lettering.OnScene with { Size = 62, OutlineWidth = 0 }) { Offset = new(0, 2) }],
                    }
                    : new Label(path.NameOf(number), Lettering.Over(path.Dark) with { Size = 62 }),
            ];
            ShowPrize();
        }

        public int Number { get; }

        public void ShowPrize()
        {
            var rewards = path.PrizeOf(Number);
            tick.Active = rewards.Count == 0 && path.IsTaken(Number);
            amount.Text = rewards.Count == 1 ? UIAwardLay.AmountOf(rewards[0]) : "";
            // The first reward is in front. A single reward stands in the middle.
            prize.Children = rewards.Count == 1
                ? [Picture(rewards[0], 0, 330)]
                : [.. rewards.Reverse().Take(3).Select(static (reward, i) => Picture(reward, 1 - 2 * i, 250))];
            if (rewards.Count > 0) prize.Add(new Button { Size = new(340, 300), Offset = new(0, 110), Clicked = Touch });

            static Image Picture(PropsClass reward, int side, float size)
            {
                var image = new Image { Size = new(size), Offset = new(side * 84, 0.42f * size), KeepsShape = true };
                ResLoadMgr.Instance.LoadLargePro(image, reward.PropID);
                return image;
            }
        }

        void Touch()
        {
            if (path.Touched is { } touched) touched(Number, prize);
            else RewardTipsShow.OnShow(prize, path.PrizeOf(Number));
        }

        public void Put(Vector2 place, float ahead)
        {
            (Offset, Scale) = (place, new(Trail.SizeOf(ahead)));
            // Steps behind the viewer and in the distance fade into the mist.
            Alpha = Math.Clamp(MathF.Min(2 * (InSight - ahead), 1 + 1.2f * ahead), 0, 1);
            // Leaf steps wind around a stalk. Halfway to the next step, a leaf is seen from its edge.
            float side = path.plan.Turns ? MathF.Cos(ahead * MathF.PI) : 1;
            ground.Scale = new(MathF.CopySign(MathF.Max(MathF.Abs(side), 0.4f), side), 1, 1);
            // Distant numbers are enlarged, so that they stay readable.
            sign.Scale = new(MathF.Max(1, 0.62f / Trail.SizeOf(ahead)));
            sign.Offset = path.plan.Turns ? new(-168 * side, -44) : new(-86 * MathF.Cos(ahead * MathF.PI), -92);
            amount.Alpha = Math.Clamp(2 - MathF.Abs(ahead - 1) * 2, 0, 1);
        }
    }
}
