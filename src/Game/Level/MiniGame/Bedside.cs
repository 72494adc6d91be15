namespace Tumbletray.Game;

/// <summary>
/// A patient from near, with all that troubles him, the tool that is due and a hand that shows what to do. It plays the steps; who
/// counts them listens to <see cref="Done"/>.
/// </summary>
sealed class Bedside : RectNode
{
    const float TapTime = 1.3f, RubTime = 2.6f, SlowestRub = 0.6f, FastestRub = 2;

    /// <summary>So near a finger must come to a thing that it taps; whoever rubs or squeezes may do it anywhere.</summary>
    const float Reach = 220;

    readonly Patient patient;
    readonly (Trouble Trouble, Step Step, Image Thing)[] steps;
    readonly Image[] pupils, brows;
    readonly RectNode place, tool, ring;
    readonly Image picture, froth, hand;
    int at;
    float progress, speed;
    bool isRunning;

    /// <param name="troubles">In the order in which they are treated.</param>
    public Bedside(string name, IEnumerable<string> troubles)
    {
        patient = Patient.All[name];
        (Size, Touchable, Mirrors, IsBackground) = (new(ClinicArt.CloseUpSize), true, false, true);
        steps = [.. troubles.Select(trouble => patient.Troubles[trouble]).SelectMany(trouble => trouble.Steps.Select(step => (trouble, step, ThingOf(trouble, step))))];
        Children =
        [
            new Image(ClinicArt.CloseUp(name)),
            .. pupils = [.. ((float[])[-1, 1]).Select(side => new Image(ClinicArt.Pupil) { Size = new(patient.EyeSize) })],
            .. brows = [.. ((float[])[-1, 1]).Select(side => new Image(ClinicArt.CloseUp("brow", patient.EyeSize * 1.5f)) { Tint = patient.Brow })],
            .. steps.Reverse().Select(step => Lodger(new() { Offset = PlaceOf(step.Trouble, step.Step), Children = [step.Thing] }, step.Step)),
            place = new RectNode
            {
                TouchThrough = true,
                Children =
                [
                    ring = new RectNode { Children = [new Image(Bits.Ring) { Size = new(300), Tint = 0xFFE95A }.Repeat(Swell)] },
                    tool = new RectNode
                    {
                        Children =
                        [
                            froth = new Image { Size = new(300), Offset = new(10, 16) },
                            // Its tip is where the work is.
                            picture = new Image { Pivot = new(0.2f, 0.83f), Size = new(430) },
                            hand = new Image { Sprite = Things.LargePortrait("hand"), Size = new(300), Offset = new(262, -330) },
                        ],
                    },
                ],
            },
        ];
        Begin(0);
    }

    /// <summary>Where the next step is done.</summary>
    public Vector2 Aim => place.Offset;

    public string Paw => patient.Paw;

    /// <summary>How far a step is that needs rubbing or squeezing; null for others.</summary>
    public float? Rubbed => at < steps.Length && steps[at].Step.Gesture != Gesture.Tap ? progress : null;

    /// <summary>A step is done.</summary>
    public event Action<Step>? Done;

    static Vector2 PlaceOf(Trouble trouble, Step step) => new(trouble.X + step.X, trouble.Y + step.Y);

    static Image ThingOf(Trouble trouble, Step step) => new() { Active = !step.Hides, Sprite = Things.LargePortrait(step.Thing), Size = new(trouble.Size * step.Size) };

    static Sequence Swell(Image ring) => new Sequence().Append(ring.ScaleTo(1.15f, 0.5f, Ease.InOutSine).From(0.95f)).Append(ring.ScaleTo(0.95f, 0.5f, Ease.InOutSine));

    /// <summary>Who can move out is alive; dirt lies still.</summary>
    static RectNode Lodger(RectNode thing, Step step) => !step.Way.Frees ? thing : thing.Repeat(static lodger =>
        new Sequence().Append(lodger.TurnTo(5, 0.5f, Ease.InOutSine).From(-5)).Append(lodger.TurnTo(-5, 0.5f, Ease.InOutSine)).Wait(0.4f));

    /// <summary>Shows it with so many steps done, and a part of the next one.</summary>
    public void Skip(int done, float part)
    {
        for (int i = 0; i < done; i++)
        {
            steps[i].Thing.Active = false;
            Shine(i);
        }
        Begin(done);
        progress = part;
        Show();
    }

    void Begin(int step)
    {
        (at, progress, isRunning) = (step, 0, false);
        place.Active = step < steps.Length;
        if (!place.Active)
        {
            Look(new(0, 900), worry: -0.5f);
            return;
        }
        var (trouble, next, _) = steps[step];
        place.Offset = PlaceOf(trouble, next);
        steps[step].Thing.Active = true;
        picture.Sprite = Things.LargePortrait(next.Way.Tool);
        froth.Sprite = next.Way.Froth == "" ? null : Things.LargePortrait(next.Way.Froth);
        Show();
    }

    void Show()
    {
        var (_, step, thing) = steps[at];
        step.Way.Move(tool, thing, progress);
        ring.Offset = step.Gesture == Gesture.Drag ? tool.Offset : Vector2.Zero;
        Look(place.Offset + tool.Offset, worry: 1 + 0.5f * MathF.Sin(progress * MathF.PI));
    }

    /// <summary>He watches closely what comes near.</summary>
    /// <param name="worry">1 is some, below 0 he is glad.</param>
    void Look(Vector2 at, float worry)
    {
        for (int i = 0; i < 2; i++)
        {
            Vector2 eye = new(patient.EyeX * (i * 2 - 1), patient.EyeY), way = at - eye;
            pupils[i].Offset = eye + way / MathF.Max(way.Length(), 1) * patient.EyeSize * 0.27f;
            (brows[i].Offset, brows[i].Angles) = (eye + new Vector2(0, patient.EyeSize * (1.26f - 0.06f * worry)), new(0, 0, (1 - 2 * i) * 23 * worry));
        }
    }

    protected override void OnUpdate()
    {
        if (at >= steps.Length) return;
        var step = steps[at].Step;
        var touches = Host.Current.Input.Touches;
        bool isHeld = touches.Any(touch => touch.Target == this && (step.Gesture != Gesture.Tap || Vector2.Distance(FromScreen(touch.Position), place.Offset) < Reach)),
            moves = touches.Any(static touch => touch.Phase == TouchPhase.Moved);
        if (!isRunning && isHeld)
        {
            isRunning = true;
            SoundManager.Instance.PlaySound(step.Way.Sound);
        }
        // A resting finger pauses what it rubs; squeezing goes on for as long as it is held.
        bool goesOn = isRunning && (step.Gesture == Gesture.Tap || isHeld && (moves || step.Gesture == Gesture.Squeeze));
        float passed = Host.Current.Clock.Delta;
        speed = goesOn ? MathF.Min(speed + passed, FastestRub) : SlowestRub;
        ring.Active = hand.Active = !goesOn;
        if (!goesOn) return;
        progress += passed * (step.Gesture == Gesture.Tap ? 1 / TapTime : speed / RubTime);
        Show();
        if (progress >= 1) Finish();
    }

    void Finish()
    {
        var (trouble, step, thing) = steps[at];
        thing.Active = false;
        Add(new RectNode { Offset = PlaceOf(trouble, step), Components = [new Particles(Bursts.Merge)] }).Destroy(delay: 1.5f);
        Shine(at);
        Begin(at + 1);
        Done?.Invoke(step);
        if (at == steps.Length) Cheer();
    }

    /// <summary>What is clean goes on sparkling.</summary>
    void Shine(int step)
    {
        float size = steps[step].Trouble.Size * steps[step].Step.Size;
        Add(new RectNode
        {
            Offset = PlaceOf(steps[step].Trouble, steps[step].Step),
            Components = [new Particles(Bursts.Glitter with { Around = new(size * 0.8f, size * 0.24f), Rate = 2 + size / 100, Burst = 4, Size = (0.8f, 2.4f), Life = (0.9f, 1.5f) })],
        });
    }

    /// <summary>Relieved, he hops in his tub.</summary>
    void Cheer()
    {
        float rest = Offset.Y;
        var hopping = new Sequence();
        for (int i = 0; i < 3; i++) hopping.Append(this.OffsetToY(rest + 36, 0.16f, Ease.OutQuad)).Append(this.OffsetToY(rest, 0.15f, Ease.InQuad));
        Add(new RectNode { Components = [new Particles(Bursts.Confetti)] }).Destroy(delay: 5);
    }
}
