namespace Tumbletray.Game;

/// <summary>
/// The close-up of a patient, with all his ailments, the current tool, and a hand that shows what to do. It plays the treatment and raises
/// <see cref="StepDone"/> after each step. Every step begins with a touch. A tap plays the whole step. Rubbing plays it for as long as the
/// finger moves, and the last part plays by itself.
/// </summary>
sealed class PatientCloseUp : RectNode
{
    /// <summary>The seconds that a tapped step takes, and a rubbed one at speed 1.</summary>
    const float TapSeconds = 1.5f, RubSeconds = 10;

    /// <summary>The progress from which a rubbed step finishes by itself, and the seconds that this takes.</summary>
    const float AutoFinishProgress = 0.8f, AutoFinishSeconds = 0.6f;

    /// <summary>The seconds for which the patient is happy after a rubbed step, before the next one.</summary>
    const float HappySeconds = 1.4f;

    /// <summary>The speed of a rubbed step when the finger starts to move, and its maximum.</summary>
    const float MinSpeed = 1.2f, MaxSpeed = 4.8f;

    /// <summary>How much faster a step gets with each second of rubbing or squeezing.</summary>
    const float RubGain = 12, SqueezeGain = 24;

    /// <summary>
    /// Seconds after which a finger that doesn't move counts as resting. Some mice report a movement only every other frame.
    /// </summary>
    const float RestSeconds = 0.07f;

    /// <summary>How close to its target a tap must be, in units. Rubbing and squeezing work anywhere.</summary>
    const float TapDistance = 220;

    /// <summary>A step with the image of the object that it treats.</summary>
    readonly record struct PlacedStep(Ailment Ailment, TreatmentStep Step, Image Image)
    {
        public Vector2 Position => new(Ailment.X + Step.X, Ailment.Y + Step.Y);
    }

    readonly Patient patient;
    readonly PlacedStep[] steps;
    readonly Image[] pupils, brows;
    readonly RectNode treatedObjects, stepNode, tool;
    readonly Image toolPicture, spray, hand, secondHand, ring;
    readonly Image limb;
    readonly Image? closedMouth;

    /// <summary>Touches from before the current step. Only a new touch can start the step.</summary>
    readonly List<Touch> oldTouches = [];

    Vector3 placement = new(0, 0, 1);
    int stepIndex;
    float progress, speed, restedSeconds, happySecondsLeft;
    bool hasBegun, isReady = true;

    /// <param name="ailments">The names of his ailments, in the order of treatment.</param>
    public PatientCloseUp(string name, IEnumerable<string> ailments)
    {
        patient = Patient.All[name];
        Size = new(ClinicArt.CloseUpSize);
        Touchable = true;
        MirrorsForRtl = false;
        IsBackground = true;
        steps = [.. CreateSteps(patient, ailments)];
        var body = new Image(ClinicArt.CloseUp(name));
        limb = CreateLimb(patient.Limb);
        Children =
        [
            .. patient.Limb.IsBehind ? (Node[])[limb, body] : [body, limb],
            .. pupils = [.. Enumerable.Range(0, 2).Select(_ => new Image(ClinicArt.Pupil) { Size = new(patient.EyeSize) })],
            .. brows = [.. Enumerable.Range(0, 2).Select(_ => new Image(ClinicArt.CloseUp("brow", patient.EyeSize * 1.5f)) { Tint = patient.BrowColour })],
            treatedObjects = new RectNode("objects")
            {
                // The first object to be treated lies on top.
                Children = [.. steps.Where(static placed => placed.Step.ContinuedStep is null).Reverse().Select(CreateObject)],
            },
            stepNode = new RectNode("step")
            {
                LetsTouchesThrough = true, PreloadsWhileInactive = true,
                Children =
                [
                    ring = new Image(EffectSprites.Ring) { Tint = 0xFFE95A },
                    tool = new RectNode("tool")
                    {
                        Children =
                        [
                            spray = new Image { Size = new(300), Offset = new(10, 16) },
                            // The pivot is the tool's tip, where the work is done.
                            toolPicture = new Image { Pivot = new(0.2f, 0.83f), Size = new(430) },
                        ],
                    },
                    hand = new Image { Sprite = Things.LargeSpriteOf("hand"), Size = new(300), Pivot = new(0.22f, 0.86f) },
                    secondHand = new Image { Sprite = Things.LargeSpriteOf("hand"), Size = new(300), Pivot = new(0.22f, 0.86f), Scale = new(-1, 1, 1) },
                ],
            },
        ];
        if (patient.ClosedMouth is { } mouth)
        {
            closedMouth = CreateLimb(mouth);
            closedMouth.Active = false;
            treatedObjects.Add(closedMouth);
        }
        BeginStep(0);
    }

    /// <summary>The position of the next step of the treatment.</summary>
    public Vector2 StepPosition => stepNode.Offset;

    public string Paw => patient.Paw;

    /// <summary>The next step; null when the patient is well.</summary>
    public TreatmentStep? NextStep => stepIndex < steps.Length ? steps[stepIndex].Step : null;

    /// <summary>
    /// The progress of a step that needs rubbing or squeezing, from 0 to 1; null for taps. It stays 1 while the patient is happy about the
    /// step.
    /// </summary>
    public float? RubProgress
    {
        get
        {
            if (happySecondsLeft > 0) return 1;
            return NextStep is { Gesture: not Gesture.Tap } ? progress : null;
        }
    }

    /// <summary>The number of seconds since the current step last advanced.</summary>
    public float IdleSeconds { get; private set; }

    public int StepCount => steps.Length;

    /// <summary>Whether the patient can be treated. He has to sit down first.</summary>
    public bool IsReady
    {
        get => isReady;
        set
        {
            isReady = value;
            ForgetTouches();
            UpdateStepVisibility();
            if (closedMouth is null) return;
            // He opens his mouth when he is ready.
            closedMouth.Scale = Vector3.One;
            closedMouth.Active = true;
            if (value) closedMouth.ScaleTo(new Vector3(1.04f, 0, 1), 0.35f, Ease.InBack).Then(() => closedMouth.Active = false);
        }
    }

    /// <summary>The patient's position (X, Y) and scale (Z), unless the view zooms in on something.</summary>
    public Vector3 Placement
    {
        get => placement;
        set
        {
            placement = value;
            ZoomToStep(seconds: 0);
        }
    }

    /// <summary>Raised when a step is done, with the point on the screen where it happened.</summary>
    public event Action<TreatmentStep, Vector2>? StepDone;

    /// <summary>Raised when a finger touches the patient for a step that needs rubbing or squeezing.</summary>
    public event Action? Pressed;

    /// <summary>Raised when the player begins a step.</summary>
    public event Action<TreatmentStep>? StepBegun;

    static Image CreateLimb(Limb part) => new(ClinicArt.CloseUp(part.Name, part.Size)) { Pivot = part.Pivot, Offset = new(part.X, part.Y) };

    static IEnumerable<PlacedStep> CreateSteps(Patient patient, IEnumerable<string> ailments)
    {
        Dictionary<string, Image> images = [];
        foreach (string name in ailments)
        {
            if (!patient.Ailments.TryGetValue(name, out var ailment))
            {
                Log.Error("clinic", $"Unknown ailment \"{name}\" is left out");
                continue;
            }
            foreach (var step in ailment.Steps)
            {
                var image = step.ContinuedStep is { } earlier ? images[earlier] : ailment.CreateImage(step);
                images[step.Name] = image;
                yield return new(ailment, step, image);
            }
        }
    }

    /// <summary>
    /// Makes the node of a treated object. Objects that come out whole are alive and wriggle; dirt lies still. They wriggle one after
    /// another, since everything that moves has to be redrawn.
    /// </summary>
    static RectNode CreateObject(PlacedStep placed, int number)
    {
        const float interval = 4;
        float delay = 0.8f * (number % 5);
        var node = new RectNode { Offset = placed.Position, Children = [placed.Image] };
        if (!placed.Step.Motion.FreesObject) return node;
        return node.Repeat(wriggling => new Sequence()
            .Wait(delay)
            .Append(wriggling.TurnTo(8, 0.3f, Ease.InOutSine).From(0))
            .Append(wriggling.TurnTo(-8, 0.4f, Ease.InOutSine))
            .Append(wriggling.TurnTo(0, 0.2f, Ease.InOutSine))
            .Wait(interval - delay));
    }

    /// <summary>Shows the patient with the given number of steps done, and the next one partly.</summary>
    public void SkipTo(int doneSteps, float nextProgress = 0)
    {
        while (stepIndex < Math.Min(doneSteps, steps.Length))
        {
            ShowStepResult(stepIndex);
            Sparkle(stepIndex);
            BeginStep(stepIndex + 1);
        }
        ZoomToStep(seconds: 0);
        if (NextStep is null) return;
        progress = nextProgress;
        ShowProgress();
    }

    void BeginStep(int index)
    {
        stepIndex = index;
        progress = 0;
        hasBegun = false;
        IdleSeconds = 0;
        UpdateStepVisibility();
        LookHappy();
        if (NextStep is not { } next) return;
        var image = steps[index].Image;
        stepNode.Offset = steps[index].Position;
        if (!image.Active)
        {
            image.Active = true;
            // An object that appears lies above those that were there.
            image.Parent!.MoveToFront();
        }
        toolPicture.Sprite = Things.LargeSpriteOf(next.Motion.Tool);
        spray.Sprite = next.Motion.Spray == "" ? null : Things.LargeSpriteOf(next.Motion.Spray);
        ring.Size = new(Math.Clamp(image.Width * 0.9f, 250, 340));
        ShowProgress();
    }

    void ZoomToStep(float seconds)
    {
        float zoom = placement.Z * (NextStep?.Zoom?.Z ?? 1);
        // Centre the point to zoom in on, but don't raise the close-up's lower edge.
        var offset = NextStep?.Zoom is { } target
            ? new Vector2(-target.X * zoom, MathF.Min(-target.Y * zoom, placement.Y + (zoom - 1) * Height / 2))
            : new Vector2(placement.X, placement.Y);
        if (seconds == 0)
        {
            Scale = new(zoom);
            Offset = offset;
        }
        else if (Offset != offset)
        {
            this.ScaleTo(zoom, seconds, Ease.OutCubic);
            this.OffsetTo(offset, seconds, Ease.OutCubic);
        }
    }

    void UpdateStepVisibility() => stepNode.Active = isReady && happySecondsLeft <= 0 && NextStep is not null;

    void ShowProgress()
    {
        var (_, step, image) = steps[stepIndex];
        tool.Angles = Vector3.Zero;
        step.Motion.Move(tool, image, progress);
        limb.Angles = new(0, 0, patient.Limb.Angle + 7 * MathF.Sin(progress * 6 * MathF.PI));
        if (happySecondsLeft <= 0) LookAt(stepNode.Offset + tool.Offset, worry: 1 + 0.5f * MathF.Sin(progress * MathF.PI));
    }

    /// <summary>Makes the patient look happily at the player.</summary>
    void LookHappy() => LookAt(new(0, 900), worry: -0.5f);

    /// <summary>Turns the patient's eyes toward a point and shows his mood in his eyebrows.</summary>
    /// <param name="worry">1 is a little worried, below 0 is happy.</param>
    void LookAt(Vector2 point, float worry)
    {
        for (int i = 0; i < 2; i++)
        {
            Vector2 eye = new(patient.EyeX * (i * 2 - 1), patient.EyeY), direction = point - eye;
            pupils[i].Offset = eye + direction / MathF.Max(direction.Length(), 1) * patient.EyeSize * 0.27f;
            brows[i].Offset = eye + new Vector2(0, patient.EyeSize * (1.26f - 0.06f * worry));
            brows[i].Angles = new(0, 0, (1 - 2 * i) * 23 * worry);
        }
    }

    protected override void OnUpdate()
    {
        if (happySecondsLeft > 0)
        {
            happySecondsLeft -= Host.Current.Clock.Delta;
            if (happySecondsLeft <= 0) UpdateStepVisibility();
        }
        if (!isReady || happySecondsLeft > 0 || NextStep is not { } step) return;
        var view = AncestorOrSelf<UIPanel>();
        var touches = Host.Current.Input.Touches.Where(IsOnPatient).ToList();
        var newTouches = touches.FindAll(touch => !oldTouches.Contains(touch));
        if (!hasBegun && newTouches.Exists(touch => step.Gesture != Gesture.Tap || IsNear(touch)))
        {
            hasBegun = true;
            speed = MinSpeed;
            StepBegun?.Invoke(step);
        }
        if (step.Gesture != Gesture.Tap && progress < AutoFinishProgress && newTouches.Exists(static touch => touch.Phase == TouchPhase.Began))
        {
            // The object reacts, but a touch alone isn't enough.
            ((RectNode)steps[stepIndex].Image.Parent!).Pulse();
            Pressed?.Invoke();
        }
        touches.RemoveAll(static touch => touch.Phase is TouchPhase.Ended or TouchPhase.Cancelled);
        bool playsByItself = step.Gesture == Gesture.Tap || progress >= AutoFinishProgress;
        bool isAdvancing = hasBegun && (playsByItself || UpdateRubbing(touches));
        IdleSeconds = isAdvancing ? 0 : IdleSeconds + Host.Current.Clock.Delta;
        // A finger that rests during a step needs no hint.
        ShowHint(step, isVisible: !isAdvancing && (touches.Count == 0 || !hasBegun));
        if (isAdvancing) AdvanceStep(step, touches);

        // Touches on buttons don't treat the patient.
        bool IsOnPatient(Touch touch) => touch.Target is { } target && target.AncestorOrSelf<UIPanel>() == view && target.AncestorOrSelf<IPressable>() is null;

        bool IsNear(Touch touch) => Vector2.Distance(FromScreen(touch.Position), stepNode.Offset) < TapDistance;
    }

    /// <summary>
    /// Updates the speed and returns whether the player is rubbing or squeezing. Squeezing takes two fingers, but a mouse may do it alone.
    /// </summary>
    bool UpdateRubbing(List<Touch> touches)
    {
        float elapsed = Host.Current.Clock.Delta;
        bool hasEnoughFingers = touches.Count > 1 || touches.Count == 1 && (!steps[stepIndex].Step.NeedsTwoFingers || !touches[0].IsFinger);
        restedSeconds = hasEnoughFingers && touches.Exists(static touch => touch.Phase == TouchPhase.Moved) ? 0 : restedSeconds + elapsed;
        if (hasEnoughFingers && restedSeconds < RestSeconds)
        {
            speed = MathF.Min(speed + elapsed * (steps[stepIndex].Step.NeedsTwoFingers ? SqueezeGain : RubGain), MaxSpeed);
            return true;
        }
        speed = MinSpeed;
        return false;
    }

    void AdvanceStep(TreatmentStep step, List<Touch> touches)
    {
        float elapsed = Host.Current.Clock.Delta, oldProgress = progress;
        bool isRubbed = step.Gesture != Gesture.Tap && progress < AutoFinishProgress;
        if (isRubbed) progress += elapsed * speed / RubSeconds;
        else if (step.Gesture == Gesture.Tap) progress += elapsed / TapSeconds;
        else progress += elapsed * (1 - AutoFinishProgress) / AutoFinishSeconds;
        PlayStepSounds(step, oldProgress);
        if (isRubbed && touches.Count > 0 && !step.NeedsTwoFingers)
        {
            // The tool follows the finger. ShowProgress needs its position, to remove the nearest crumbs, but then moves it.
            var reach = steps[stepIndex].Image.Area.Size * 0.6f + new Vector2(40);
            var toolOffset = Vector2.Clamp(FromScreen(touches[0].Position) - stepNode.Offset, -reach, reach);
            tool.Offset = toolOffset;
            ShowProgress();
            tool.Offset = toolOffset;
            LookAt(stepNode.Offset + toolOffset, worry: 1.3f);
        }
        else ShowProgress();
        if (step.NeedsTwoFingers) Pinch(1 - progress);
        if (progress >= 1) FinishStep();
    }

    /// <summary>Plays each of the step's sounds when its part begins. While the player rubs, the current sound repeats.</summary>
    void PlayStepSounds(TreatmentStep step, float oldProgress)
    {
        string[] sounds = step.Sounds.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (sounds.Length == 0) return;
        int current = (int)(MathF.Min(progress, 0.999f) * sounds.Length);
        bool isNew = oldProgress == 0 || current > (int)(oldProgress * sounds.Length);
        if (isNew) SoundManager.Instance.PlaySound($"Ear_{sounds[current]}.mp3");
        else if (step.Gesture != Gesture.Tap) SoundManager.Instance.PlayLoop();
    }

    /// <summary>Shows with a ring and a hand what to do: tap, rub, or squeeze with two fingers.</summary>
    void ShowHint(TreatmentStep step, bool isVisible)
    {
        // When two fingers squeeze, the hands are the tool and stay visible.
        bool handsAreTool = step.NeedsTwoFingers && hasBegun;
        ring.Active = isVisible;
        hand.Active = isVisible || handsAreTool;
        secondHand.Active = step.NeedsTwoFingers && hand.Active;
        // Some tools are themselves pictures of a hand. They are hidden while another hand is visible.
        toolPicture.Active = step.Motion.Tool != "hand" || !hand.Active;
        if (!isVisible) return;
        float beat = MathF.Sin(IdleSeconds * 4.4f);
        ring.Scale = new(1.05f + 0.09f * beat);
        switch (step.Gesture)
        {
            case Gesture.Tap:
                float lift = MathF.Max(beat, 0);
                hand.Offset = tool.Offset + new Vector2(110, -120) + new Vector2(34, -40) * lift;
                hand.Scale = new(1 + 0.08f * lift);
                break;
            case Gesture.Rub:
                // The tool demonstrates the movement.
                float reach = MathF.Min(steps[stepIndex].Image.Width * 0.3f, 170);
                tool.Offset = new(reach * beat, 0);
                hand.Offset = tool.Offset + new Vector2(120, -150);
                hand.Scale = Vector3.One;
                break;
            case Gesture.Squeeze:
                Pinch(0.55f + 0.45f * beat);
                break;
        }
    }

    /// <summary>Places one finger on each side of the object.</summary>
    void Pinch(float spread)
    {
        float halfWidth = steps[stepIndex].Image.Width * (0.2f + 0.22f * spread);
        hand.Offset = new(halfWidth, -20);
        secondHand.Offset = new(-halfWidth, -20);
        hand.Scale = Vector3.One;
    }

    void FinishStep()
    {
        var step = steps[stepIndex].Step;
        var position = steps[stepIndex].Position;
        ShowStepResult(stepIndex);
        Add(new RectNode { Offset = position, Components = [new Particles(ParticleEffects.Merge)] }).Destroy(delay: 1.5f);
        Sparkle(stepIndex);
        var screenPosition = ToScreen(position);
        ForgetTouches();
        happySecondsLeft = step.Gesture == Gesture.Tap ? 0 : HappySeconds;
        BeginStep(stepIndex + 1);
        ZoomToStep(seconds: NextStep?.Zoom is null ? 0.3f : 0.2f);
        StepDone?.Invoke(step, screenPosition);
    }

    void ForgetTouches()
    {
        oldTouches.Clear();
        oldTouches.AddRange(Host.Current.Input.Touches);
    }

    /// <summary>
    /// Ends a step: hides the object that it removes, or leaves the one that it adds. Then shows the objects that have waited for it.
    /// </summary>
    void ShowStepResult(int index)
    {
        var (_, finished, image) = steps[index];
        image.Active = finished.Motion.AddsObject;
        if (finished.Motion.AddsObject) finished.Motion.Move(tool, image, 1);
        foreach (var (_, waiting, waitingImage) in steps)
            if (waiting.RevealingStep == finished.Name) waitingImage.Active = true;
    }

    /// <summary>Lets the treated spot sparkle for a while.</summary>
    void Sparkle(int index)
    {
        var (ailment, step, _) = steps[index];
        float size = ailment.Size * step.Size;
        var glitter = ParticleEffects.Glitter with
        {
            EmitterSize = new(size * 0.8f, size * 0.24f), Rate = 2 + size / 100, Burst = 4, Size = (0.8f, 2.4f), Lifetime = (0.9f, 1.5f),
        };
        treatedObjects.Add(new RectNode
        {
            Offset = steps[index].Position, Components = [new Particles(glitter)],
        }).Destroy(delay: 5);
    }
}
