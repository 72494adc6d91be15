namespace Tumbletray.Game;

/// <summary>
/// The close-up of a patient, with all his troubles, the current tool, and a hand that shows what to do. It plays the treatment and raises
/// <see cref="Done"/> after each step. Every step begins with a touch. A tap plays the whole step. Rubbing plays it for as long as the
/// finger moves, and the last part plays by itself.
/// </summary>
sealed class Bedside : RectNode
{
    const float TapTime = 1.5f, RubTime = 10;

    /// <summary>
    /// The progress from which a rubbed step finishes by itself, the seconds that takes, and the seconds for which the patient is happy
    /// before the next step.
    /// </summary>
    const float Enough = 0.8f, EndTime = 0.6f, GladTime = 1.4f;

    /// <summary>
    /// How fast a rubbed step plays when the finger starts to move, how fast at most, and how much faster with each second of rubbing or
    /// squeezing.
    /// </summary>
    const float Slowest = 1.2f, Fastest = 4.8f, DragGain = 12, SqueezeGain = 24;

    /// <summary>
    /// Seconds after which a finger that doesn't move counts as resting. Some mice report a movement only every other frame.
    /// </summary>
    const float Rest = 0.07f;

    /// <summary>How close to its target a tap must be, in units. Rubbing and squeezing work anywhere.</summary>
    const float Reach = 220;

    readonly Patient patient;
    readonly (Trouble Trouble, Step Step, Image Thing)[] steps;
    readonly Image[] pupils, brows;
    readonly RectNode things, place, tool;
    readonly Image picture, froth, hand, other, ring;
    readonly Image limb;
    readonly Image? lid;

    /// <summary>Touches from before the current step. Only a new touch can start the step.</summary>
    readonly List<Touch> used = [];

    Vector3 seat = new(0, 0, 1);
    int at;
    float progress, speed, rested, shown, glad;
    bool isRunning, isAwake = true;

    /// <param name="troubles">The names of his troubles, in the order of treatment.</param>
    public Bedside(string name, IEnumerable<string> troubles)
    {
        patient = Patient.All[name];
        (Size, Touchable, Mirrors, IsBackground) = (new(ClinicArt.CloseUpSize), true, false, true);
        steps = [.. Lay(patient, troubles)];
        var part = patient.Limb;
        limb = new Image(ClinicArt.CloseUp(part.Name, part.Size)) { Pivot = part.Pivot, Offset = new(part.X, part.Y) };
        Children =
        [
            .. part.IsBehind ? [limb, new Image(ClinicArt.CloseUp(name))] : (Node[])[new Image(ClinicArt.CloseUp(name)), limb],
            .. pupils = [.. ((float[])[-1, 1]).Select(_ => new Image(ClinicArt.Pupil) { Size = new(patient.EyeSize) })],
            .. brows = [.. ((float[])[-1, 1]).Select(_ => new Image(ClinicArt.CloseUp("brow", patient.EyeSize * 1.5f)) { Tint = patient.Brow })],
            things = new RectNode("things")
            {
                // The first object to be treated lies on top.
                Children = [.. steps.Where(static step => step.Step.Of is null).Reverse().Select(Lodger)],
            },
            place = new RectNode("place")
            {
                TouchThrough = true,
                Children =
                [
                    ring = new Image(Bits.Ring) { Tint = 0xFFE95A },
                    tool = new RectNode("tool")
                    {
                        Children =
                        [
                            froth = new Image { Size = new(300), Offset = new(10, 16) },
                            // The pivot is the tool's tip, where the work is done.
                            picture = new Image { Pivot = new(0.2f, 0.83f), Size = new(430) },
                        ],
                    },
                    hand = new Image { Sprite = Things.LargePortrait("hand"), Size = new(300), Pivot = new(0.22f, 0.86f) },
                    other = new Image { Sprite = Things.LargePortrait("hand"), Size = new(300), Pivot = new(0.22f, 0.86f), Scale = new(-1, 1, 1) },
                ],
            },
        ];
        if (patient.Lid is { } shut)
        {
            lid = new Image(ClinicArt.CloseUp(shut.Name, shut.Size)) { Pivot = shut.Pivot, Offset = new(shut.X, shut.Y), Active = false };
            things.Add(lid);
        }
        Begin(0);
    }

    /// <summary>The position of the next step of the treatment.</summary>
    public Vector2 Aim => place.Offset;

    public string Paw => patient.Paw;

    /// <summary>The next step; null when the patient is well.</summary>
    public Step? Next => at < steps.Length ? steps[at].Step : null;

    /// <summary>The progress of a step that needs rubbing or squeezing, from 0 to 1; null for taps.</summary>
    public float? Rubbed => glad > 0 ? 1 : Next is { Gesture: not Gesture.Tap } ? progress : null;

    public int StepCount => steps.Length;

    /// <summary>Whether the patient can be treated. He has to sit down first.</summary>
    public bool IsAwake
    {
        get => isAwake;
        set
        {
            isAwake = value;
            ForgetTouches();
            ShowPlace();
            if (lid is null) return;
            lid.Scale = Vector3.One;
            lid.Active = true;
            if (value) lid.ScaleTo(new Vector3(1.04f, 0, 1), 0.35f, Ease.InBack).Then(() => lid.Active = false);
        }
    }

    /// <summary>The patient's position (X, Y) and scale (Z), unless the view zooms in on something.</summary>
    public Vector3 Seat
    {
        get => seat;
        set
        {
            seat = value;
            Approach(0);
        }
    }

    /// <summary>Raised when a step is done, with the point on the screen where it happened.</summary>
    public event Action<Step, Vector2>? Done;

    /// <summary>Raised when a finger touches the patient for a step that needs rubbing or squeezing.</summary>
    public event Action? Pressed;

    /// <summary>Raised when the player begins a step.</summary>
    public event Action<Step>? Begun;

    static IEnumerable<(Trouble, Step, Image)> Lay(Patient patient, IEnumerable<string> troubles)
    {
        Dictionary<string, Image> brought = [];
        foreach (string name in troubles)
        {
            if (!patient.Troubles.TryGetValue(name, out var trouble))
            {
                Log.Error("clinic", $"Nobody knows what \"{name}\" is; the next one is treated");
                continue;
            }
            foreach (var step in trouble.Steps)
            {
                var thing = step.Of is { } earlier ? brought[earlier] : trouble.Lay(step);
                brought[step.Name] = thing;
                yield return (trouble, step, thing);
            }
        }
    }

    static Vector2 PlaceOf(Trouble trouble, Step step) => new(trouble.X + step.X, trouble.Y + step.Y);

    /// <summary>
    /// Makes the node of a treated object. Objects that can move out are alive and wriggle; dirt lies still. They wriggle one after
    /// another, since everything that moves has to be redrawn.
    /// </summary>
    static RectNode Lodger((Trouble Trouble, Step Step, Image Thing) step, int number)
    {
        const float round = 4;
        float turn = 0.8f * (number % 5);
        var place = new RectNode { Offset = PlaceOf(step.Trouble, step.Step), Children = [step.Thing] };
        return !step.Step.Way.Frees ? place : place.Repeat(lodger => new Sequence()
            .Wait(turn)
            .Append(lodger.TurnTo(8, 0.3f, Ease.InOutSine).From(0))
            .Append(lodger.TurnTo(-8, 0.4f, Ease.InOutSine))
            .Append(lodger.TurnTo(0, 0.2f, Ease.InOutSine))
            .Wait(round - turn));
    }

    /// <summary>Shows the patient with the given number of steps done, and the next one partly.</summary>
    public void Skip(int done, float part = 0)
    {
        while (at < Math.Min(done, steps.Length))
        {
            Clear(at);
            Shine(at);
            Begin(at + 1);
        }
        Approach(0);
        if (Next is null) return;
        progress = part;
        Show();
    }

    void Begin(int step)
    {
        (at, progress, isRunning, shown) = (step, 0, false, 0);
        ShowPlace();
        Look();
        if (Next is not { } next) return;
        var thing = steps[step].Thing;
        place.Offset = PlaceOf(steps[step].Trouble, next);
        if (!thing.Active)
        {
            thing.Active = true;
            // An object that appears lies above those that were there.
            thing.Parent!.MoveToFront();
        }
        picture.Sprite = Things.LargePortrait(next.Way.Tool);
        froth.Sprite = next.Way.Froth == "" ? null : Things.LargePortrait(next.Way.Froth);
        ring.Size = new(Math.Clamp(thing.Width * 0.9f, 250, 340));
        Show();
    }

    void Approach(float seconds)
    {
        float zoom = seat.Z * (Next?.View?.Z ?? 1);
        // Centre what the view zooms in on.
        var offset = Next?.View is { } view
            ? new Vector2(-view.X * zoom, MathF.Min(-view.Y * zoom, seat.Y + (zoom - 1) * Height / 2))
            : new Vector2(seat.X, seat.Y);
        if (seconds == 0) (Scale, Offset) = (new(zoom), offset);
        else if (Offset != offset)
        {
            this.ScaleTo(zoom, seconds, Ease.OutCubic);
            this.OffsetTo(offset, seconds, Ease.OutCubic);
        }
    }

    void ShowPlace() => place.Active = isAwake && glad <= 0 && Next is not null;

    void Show()
    {
        var (_, step, thing) = steps[at];
        tool.Angles = Vector3.Zero;
        step.Way.Move(tool, thing, progress);
        limb.Angles = new(0, 0, patient.Limb.Turn + 7 * MathF.Sin(progress * 6 * MathF.PI));
        if (glad <= 0) Look(place.Offset + tool.Offset, worry: 1 + 0.5f * MathF.Sin(progress * MathF.PI));
    }

    /// <summary>Makes the patient look happily at the player.</summary>
    void Look() => Look(new(0, 900), worry: -0.5f);

    /// <summary>Turns the patient's eyes toward a point and shows his mood in his eyebrows.</summary>
    /// <param name="worry">1 is a little worried, below 0 is happy.</param>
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
        if (glad > 0 && (glad -= Host.Current.Clock.Delta) <= 0) ShowPlace();
        if (!isAwake || glad > 0 || Next is not { } step) return;
        var view = GetAbove<UIPanel>();
        var touches = Host.Current.Input.Touches.Where(IsForHim).ToList();
        var unused = touches.FindAll(touch => !used.Contains(touch));
        if (!isRunning && unused.Exists(touch => step.Gesture != Gesture.Tap || IsNear(touch)))
        {
            isRunning = true;
            speed = Slowest;
            Begun?.Invoke(step);
        }
        if (step.Gesture != Gesture.Tap && progress < Enough && unused.Exists(static touch => touch.Phase == TouchPhase.Began))
        {
            // The object reacts, but a touch alone isn't enough.
            ((RectNode)steps[at].Thing.Parent!).Pulse();
            Pressed?.Invoke();
        }
        touches.RemoveAll(static touch => touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled);
        bool plays = isRunning && (step.Gesture == Gesture.Tap || progress >= Enough || Moves(touches));
        shown = plays ? 0 : shown + Host.Current.Clock.Delta;
        // A finger that rests during a step needs no hint.
        Teach(step, !plays && (touches.Count == 0 || !isRunning));
        if (plays) Play(step, touches);

        // Touches on buttons don't treat the patient.
        bool IsForHim(Touch touch) => touch.Target is { } target && target.GetAbove<UIPanel>() == view && target.GetAbove<IPressable>() is null;

        bool IsNear(Touch touch) => Vector2.Distance(FromScreen(touch.Position), place.Offset) < Reach;
    }

    /// <summary>Returns whether the player is rubbing or squeezing. Squeezing takes two fingers, but a mouse may do it alone.</summary>
    bool Moves(List<Touch> touches)
    {
        float passed = Host.Current.Clock.Delta;
        bool isEnough = touches.Count > 1 || touches.Count == 1 && (!steps[at].Step.IsSqueezed || !touches[0].IsFinger);
        rested = isEnough && touches.Exists(static touch => touch.Phase == TouchPhase.Moved) ? 0 : rested + passed;
        if (isEnough && rested < Rest)
        {
            speed = MathF.Min(speed + passed * (steps[at].Step.IsSqueezed ? SqueezeGain : DragGain), Fastest);
            return true;
        }
        speed = Slowest;
        return false;
    }

    void Play(Step step, List<Touch> touches)
    {
        float passed = Host.Current.Clock.Delta, before = progress;
        bool isRubbed = step.Gesture != Gesture.Tap && progress < Enough;
        progress += isRubbed ? passed * speed / RubTime : step.Gesture == Gesture.Tap ? passed / TapTime : passed * (1 - Enough) / EndTime;
        Sound(step, before);
        if (isRubbed && touches.Count > 0 && !step.IsSqueezed)
        {
            // The tool follows the finger.
            var reach = steps[at].Thing.Area.Size * 0.6f + new Vector2(40);
            tool.Offset = Vector2.Clamp(FromScreen(touches[0].Position) - place.Offset, -reach, reach);
            var hand = tool.Offset;
            Show();
            tool.Offset = hand;
            Look(place.Offset + hand, worry: 1.3f);
        }
        else Show();
        if (step.IsSqueezed) Pinch(1 - progress);
        if (progress >= 1) Finish();
    }

    /// <summary>Plays each of the step's sounds when its part begins. While the player rubs, the current sound repeats.</summary>
    void Sound(Step step, float before)
    {
        string[] sounds = step.Sounds.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        int due = (int)(MathF.Min(progress, 0.999f) * sounds.Length);
        if (sounds.Length > 0 && (before == 0 || due > (int)(before * sounds.Length))) SoundManager.Instance.PlaySound($"Ear_{sounds[due]}.mp3");
        else if (sounds.Length > 0 && step.Gesture != Gesture.Tap) SoundManager.Instance.PlayLoop();
    }

    /// <summary>Shows with a ring and a hand what to do: tap, rub, or squeeze with two fingers.</summary>
    void Teach(Step step, bool teaches)
    {
        ring.Active = hand.Active = teaches;
        // If the tool is a hand itself, show only one of them.
        picture.Active = step.Way.Tool != "hand" || !teaches && !step.IsSqueezed;
        other.Active = step.IsSqueezed && (teaches || isRunning);
        if (step.IsSqueezed && isRunning) hand.Active = true;
        if (!teaches) return;
        float beat = MathF.Sin(shown * 4.4f);
        ring.Scale = new(1.05f + 0.09f * beat);
        switch (step.Gesture)
        {
            case Gesture.Tap:
                float lift = MathF.Max(beat, 0);
                (hand.Offset, hand.Scale) = (tool.Offset + new Vector2(110, -120) + new Vector2(34, -40) * lift, new(1 + 0.08f * lift));
                break;
            case Gesture.Drag:
                // The tool demonstrates the movement.
                float reach = MathF.Min(steps[at].Thing.Width * 0.3f, 170);
                tool.Offset = new(reach * beat, 0);
                (hand.Offset, hand.Scale) = (tool.Offset + new Vector2(120, -150), Vector3.One);
                break;
            case Gesture.Squeeze:
                Pinch(0.55f + 0.45f * beat);
                break;
        }
    }

    /// <summary>Places one finger on each side of the object.</summary>
    void Pinch(float apart)
    {
        float half = steps[at].Thing.Width * (0.2f + 0.22f * apart);
        (hand.Offset, other.Offset, hand.Scale) = (new(half, -20), new(-half, -20), Vector3.One);
    }

    void Finish()
    {
        var (trouble, step, _) = steps[at];
        var here = PlaceOf(trouble, step);
        Clear(at);
        Add(new RectNode { Offset = here, Components = [new Particles(Bursts.Merge)] }).Destroy(delay: 1.5f);
        Shine(at);
        var seen = ToScreen(here);
        ForgetTouches();
        glad = step.Gesture == Gesture.Tap ? 0 : GladTime;
        Begin(at + 1);
        Approach(Next?.View is null ? 0.3f : 0.2f);
        Done?.Invoke(step, seen);
    }

    void ForgetTouches()
    {
        used.Clear();
        used.AddRange(Host.Current.Input.Touches);
    }

    /// <summary>
    /// Ends a step: hides the object that it removes, or leaves the one that it adds. Then shows the objects that have waited for it.
    /// </summary>
    void Clear(int step)
    {
        var (_, done, thing) = steps[step];
        thing.Active = done.Way.Brings;
        if (done.Way.Brings) done.Way.Move(tool, thing, 1);
        foreach (var (_, waiting, appears) in steps)
            if (waiting.Since == done.Name && waiting.Name != done.Name) appears.Active = true;
    }

    /// <summary>Lets the treated spot sparkle for a while.</summary>
    void Shine(int step)
    {
        float size = steps[step].Trouble.Size * steps[step].Step.Size;
        var glitter = Bursts.Glitter with
        {
            Around = new(size * 0.8f, size * 0.24f), Rate = 2 + size / 100, Burst = 4, Size = (0.8f, 2.4f), Life = (0.9f, 1.5f),
        };
        things.Add(new RectNode
        {
            Offset = PlaceOf(steps[step].Trouble, steps[step].Step), Components = [new Particles(glitter)],
        }).Destroy(delay: 5);
    }
}
