namespace Tumbletray.Game;

/// <summary>
/// The touch mini-game, with the close-up of a patient in a tub of foam. Everything that has come out of him sits there as well and waves.
/// </summary>
public sealed partial class UIEarGameView : UIPage // alias UITreatmentView
{
    /// <summary>The patient's entrance, in seconds: first he waits, then he rises.</summary>
    const float EntranceDelay = 0.5f, RiseSeconds = 3;

    /// <summary>The ending, in seconds: the foam rises, rests, and sinks as fast. Then the patient cheers.</summary>
    const float FoamSeconds = 1, FoamRest = 0.1f, CheerSeconds = 2;

    /// <summary>The progress that hides the hint to rub. Pressing alone doesn't get that far.</summary>
    const float RubHintProgress = 0.08f;

    /// <summary>The number of seconds without progress after which the hint to rub returns.</summary>
    const float RubHintDelay = 1.5f;

    /// <summary>The id of the word "Level" without a number.</summary>
    const string LevelWord = "ID8";

    internal const string PressAndRub = "ID35001";

    /// <summary>The maximum number of tasks that are shown at a time.</summary>
    const int MaxVisibleTasks = 5;

    readonly RectNode taskCards, room, freedObjects, paws, foam;
    readonly Slider taskBar, rubBar;
    readonly TextI18N rubHint;
    readonly Label percent;
    readonly Image shakeOff;
    PatientConfig patient = null!;
    PatientCloseUp? closeUp;
    TreatmentTask[] tasks = [];
    IReadOnlyList<RewardFlight> rewardFlights = [];

    /// <summary>The number of finished steps, including those that belong to no task.</summary>
    int doneSteps;

    /// <summary>Whether the player uses a touch screen.</summary>
    bool usesTouchScreen;

    /// <summary>A task with a picture of its own above the patient.</summary>
    /// <param name="FirstStep">The index of the task's first step.</param>
    readonly record struct TreatmentTask(string Picture, int FirstStep, int StepCount);

    protected override bool ReplaysEntrance => true;

    /// <summary>Opens the mini-game in place of the hall.</summary>
    public static void OnShow(PatientConfig patient) => UIManager.Instance.Show<UITreatmentView>(view => view.patient = patient);

    public UIEarGameView() : base("minigame", 0x2FBFAE, titleId: LevelWord)
    {
        Title.Size = new(420, 124);
        Title.Offset = new(0, -88);
        Content =
        [
            // On tall screens, the patient keeps his distance from the tub.
            room = new RectNode("room") { Anchor = Anchor.Bottom, Offset = new(0, ScreenFit.MinUnitsHigh / 2) },
            freedObjects = new RectNode("freed objects") { Anchor = Anchor.Bottom, Offset = new(0, 330) },
            new Image(ClinicArt.Tub)
            {
                Anchor = Anchor.Bottom, Offset = new(0, 190), LetsTouchesThrough = true, IsBackground = true, RepeatDistance = ClinicArt.CloseUpSize,
            },
            new RectNode("bubbles")
            {
                Anchor = Anchor.Bottom, Offset = new(0, 380),
                Components = [new Particles(AmbientParticles.Bubbles with { EmitterSize = new(900, 40), Rate = 1.2f, Burst = 2, Lifetime = (1.2f, 2.4f) })],
            },
            paws = new RectNode("paws") { Anchor = Anchor.Bottom, Offset = new(0, 196) },
            percent = new Label("", TextStyles.OnScene with { Size = 56 }) { Anchor = Anchor.Bottom, Offset = new(0, 68) },
            rubBar = new Slider(Skins.Track, Skins.Bar) { Anchor = Anchor.Bottom, Offset = new(0, 68), Size = new(600, 76), MirrorsForRtl = true },
            rubHint = new TextI18N(PressAndRub, TextStyles.OnBlue with { Size = 50 })
            {
                Anchor = Anchor.Bottom, Offset = new(0, 70), Size = new(560, 70), Wrap = false, SmallestSize = 28,
            },
            taskBar = new Slider(Skins.Track, Skins.Bar) { Anchor = Anchor.Top, Offset = new(0, -240), Size = new(560, 40), MirrorsForRtl = true },
            taskCards = new RectNode("tasks") { Anchor = Anchor.Top, Offset = new(0, -246), MirrorsForRtl = true },
            foam = new RectNode("foam")
            {
                Anchor = Anchor.BottomStretch, Pivot = new(0.5f, 1), IsBackground = true, Active = false,
                Children =
                [
                    new ColourRect(0xF4FCFF) { Anchor = Anchor.Fill },
                    .. Enumerable.Range(0, 4).Select(static i => new Image(ClinicArt.Foam)
                    {
                        Anchor = Anchor.Top, Offset = new(0, -740 * i), IsBackground = true, RepeatDistance = ClinicArt.CloseUpSize,
                    }),
                ],
            },
        ];
        Add(new GameButton(Skins.BlueButton, OnShakeTapped)
        {
            Anchor = Anchor.TopLeft, Size = new(112, 116), Offset = new(90, -86),
            Children =
            [
                new Image { Sprite = Things.SpriteOf("vibration"), Size = new(84), Offset = new(0, 8) },
                shakeOff = new Image { Sprite = Things.SpriteOf("cross"), Size = new(60), Offset = new(26, -18) },
            ],
        });
    }

    protected override void Refresh()
    {
        StopRoutines();
        GameController.Instance.SetGameState(GameState.GameState_XiaoGame);
        UIHallView.OnClose();
        foreach (var part in (RectNode[])[room, freedObjects, paws]) part.DestroyChildren();
        foam.Active = false;
        rewardFlights = [];
        doneSteps = 0;
        closeUp = room.Add(new PatientCloseUp(patient.ShowModelName, patient.EarTargetMdl.Select(static ailment => ailment.ModelName)) { IsReady = false });
        closeUp.StepBegun += ShakeRoom;
        closeUp.StepDone += OnStepDone;
        closeUp.Pressed += () => rubHint.Pulse();
        room.Add(new SpritePreloader([HealthyPicture(patient)]));
        tasks = [.. TasksOf(patient)];
        foreach (int side in (int[])[-1, 1])
            paws.Add(new Image(ClinicArt.CloseUp(closeUp.Paw, Patient.PawSize)) { Offset = new(side * 420, 0), Angles = new(0, 0, side * -8) });
        // Add the patient's number to the title, as in "Level 3".
        Title.Descendants<TextI18N>().First().SetText(TextId.Level, patient.Level);
        shakeOff.Active = !SettingsModel.Instance.IsShakeOn();
        ShowTasks(isAnimated: false);
        Run(PlayEntrance());
    }

    /// <summary>
    /// Makes one task for each ailment, except those that the table doesn't count, such as some wipes with a towel. A patient with a single
    /// large ailment gets one task for each step.
    /// </summary>
    static IEnumerable<TreatmentTask> TasksOf(PatientConfig patient)
    {
        var ailments = Patient.All[patient.ShowModelName].Ailments;
        int firstStep = 0;
        foreach (var row in patient.EarTargetMdl)
        {
            if (!ailments.TryGetValue(row.ModelName, out var ailment)) continue;
            var steps = ailment.Steps;
            if (patient.EarTargetMdl.Count == 1)
            {
                for (int i = 0; i < steps.Length; i++) yield return new(steps[i].Picture, FirstStep: i, StepCount: 1);
            }
            else if (row.ModelNum > 0)
            {
                var pictured = steps.LastOrDefault(static step => step.Motion.FreesObject) ?? steps[0];
                yield return new(pictured.Picture, firstStep, steps.Length);
            }
            firstStep += steps.Length;
        }
    }

    /// <summary>Combines a position and a scale of the table for <see cref="PatientCloseUp.Placement"/>.</summary>
    static Vector3 ToPlacement(float[] position, float scale) => new(position[0], position[1], scale);

    /// <summary>The patient's entrance: first only his paws are visible, then he rises out of the foam. A touch skips this.</summary>
    IEnumerator<Wait> PlayEntrance()
    {
        Vector3 from = ToPlacement(patient.ShowModelStartPos, patient.StartScals), to = ToPlacement(patient.ShowModelEndPos, patient.EndScals);
        closeUp!.Placement = from;
        if (from != to)
        {
            double startTime = Host.Current.Clock.Now + EntranceDelay;
            for (float t = 0; t < 1 && !IsTouched();)
            {
                yield return Wait.Frame;
                t = Math.Clamp((float)(Host.Current.Clock.Now - startTime) / RiseSeconds, 0, 1);
                closeUp.Placement = Vector3.Lerp(from, to, 1 - MathF.Pow(1 - t, 3));
            }
        }
        EndEntrance();

        bool IsTouched() => Host.Current.Input.Touches.Any(touch => touch.Phase == TouchPhase.Began && touch.Target?.AncestorOrSelf<UITreatmentView>() == this);
    }

    void EndEntrance()
    {
        closeUp!.Placement = ToPlacement(patient.ShowModelEndPos, patient.EndScals);
        closeUp.IsReady = true;
        // Draw what appears during the treatment. Any earlier, the patient himself would stay blurred for longer.
        var laterPictures = Patient.All[patient.ShowModelName].PicturesToPreload(patient.ShowModelName).Distinct();
        room.Add(new SpritePreloader([Things.SpriteOf("tick"), .. laterPictures, ClinicArt.Foam]));
    }

    protected override void OnUpdate()
    {
        float? rubProgress = closeUp is { IsReady: true } ? closeUp.RubProgress : null;
        rubBar.Active = rubProgress is not null;
        rubBar.Value = rubProgress ?? 0;
        // The hint tells players to rub. On a touch screen it would be wrong for squeezing, which takes two fingers. Two hands show that.
        if (Host.Current.Input.Touches is [.., var last]) usesTouchScreen = last.IsFinger;
        bool squeezesByFinger = usesTouchScreen && closeUp?.NextStep is { NeedsTwoFingers: true };
        rubHint.Active = (rubProgress < RubHintProgress || rubProgress < 1 && closeUp!.IdleSeconds > RubHintDelay) && !squeezesByFinger;
        percent.Active = rubProgress is null && closeUp?.NextStep is not null;
    }

    void ShakeRoom(TreatmentStep step)
    {
        if (step.Gesture == Gesture.Tap && SettingsModel.Instance.IsShakeOn()) room.ShakePosition(new(9, 5, 0), 0.3f, swingsPerSecond: 24);
    }

    void OnStepDone(TreatmentStep step, Vector2 position)
    {
        doneSteps++;
        if (step.Motion.FreesObject) AddToTub(step.Picture, position);
        ShowTasks();
        if (closeUp!.NextStep is null) FinishTreatment();
        else ClinicModel.Instance.SaveLevelData(patient.Level, Percentage);
    }

    void FinishTreatment()
    {
        // The player may just have been asked whether to leave the patient.
        UIManager.Instance.Hide<UIStopTreatmentView>();
        rewardFlights = ClinicModel.Instance.Pass(patient);
        Run(PlayEnding());
    }

    int DoneTasks => tasks.TakeWhile(task => doneSteps >= task.FirstStep + task.StepCount).Count();

    /// <summary>
    /// The progress of the treatment in percent. Some wipes belong to no task. If one comes last, all tasks are done before the patient is
    /// well, and that isn't 100 percent yet.
    /// </summary>
    int Percentage => closeUp!.NextStep is null ? 100 : Math.Min(DoneTasks * 100 / tasks.Length, 99);

    /// <summary>Shows the tasks and the progress. The bar ends at the current task, whose card is larger.</summary>
    void ShowTasks(bool isAnimated = true)
    {
        int doneTasks = DoneTasks;
        // Tasks finished long ago make room for the next ones.
        int visibleTasks = Math.Min(tasks.Length, MaxVisibleTasks), first = Math.Clamp(doneTasks - 1, 0, tasks.Length - visibleTasks);
        const float cardDistance = 190;
        float barProgress = visibleTasks > 1 ? Math.Min((float)(doneTasks - first) / (visibleTasks - 1), 1) : 1;
        taskBar.Size = new(cardDistance * (visibleTasks - 1) + 60, 40);
        if (isAnimated) taskBar.SlideTo(barProgress, 0.4f, Ease.OutQuad);
        else taskBar.Value = barProgress;
        percent.Text = $"{Percentage}%";
        taskCards.DestroyChildren();
        for (int i = first; i < first + visibleTasks; i++)
        {
            bool isCurrent = i == doneTasks;
            var card = taskCards.Add(new Image(isCurrent ? Skins.GoldRow : Skins.Row)
            {
                Offset = new((i - first - (visibleTasks - 1) / 2f) * cardDistance, 0), Size = new(150), Scale = new(isCurrent ? 1.2f : 1),
                Children = i < doneTasks ? Done(tasks[i]) : Due(tasks[i]),
            });
            if (isCurrent) card.MoveToFront();
        }

        static Node[] Done(TreatmentTask task) =>
        [
            new Image { Sprite = PictureOf(task.Picture), Size = new(112), Offset = new(0, 4), Alpha = 0.45f },
            new Image { Sprite = Things.SpriteOf("tick"), Size = new(92), Offset = new(0, 10) },
        ];

        Node[] Due(TreatmentTask task)
        {
            if (task.StepCount == 1) return [new Image { Sprite = PictureOf(task.Picture), Size = new(112), Offset = new(0, 4) }];
            return
            [
                new Image { Sprite = PictureOf(task.Picture), Size = new(112), Offset = new(0, 18) },
                new Label($"{Math.Max(doneSteps - task.FirstStep, 0)}/{task.StepCount}", TextStyles.OnScene with { Size = 44 }) { Offset = new(0, -42) },
            ];
        }
    }

    static Sprite PictureOf(string name) => ClinicArt.HasCloseUp(name) ? ClinicArt.CloseUp(name, 160) : Things.SpriteOf(name);

    /// <summary>The picture of the patient in the tub after the treatment.</summary>
    static Sprite HealthyPicture(PatientConfig patient) => Things.SpriteOf(UIWaitingRoomView.ModelOf(patient), 960, Things.AnglesFrom(-12, 8));

    /// <summary>Lets an object that has come out of the patient join the others in the tub.</summary>
    void AddToTub(string picture, Vector2? screenPosition = null)
    {
        const float spread = 118;
        int index = freedObjects.Children.Count;
        // Fill the seats from the middle toward the paws, then a second, higher row.
        float x = (index % 2 == 0 ? -1 : 1) * spread * (0.5f + index / 2 % 3);
        var node = freedObjects.Add(new RectNode(picture) { Offset = new(x, 30 + 60 * (index / 6)) });
        var image = node.Add(new Image { Sprite = Things.LargeSpriteOf(picture), Size = new(186) });
        if (screenPosition is not { } start) image.Repeat(Wave(index));
        else
        {
            image.Offset = node.FromScreen(start);
            image.JumpTo(Vector3.Zero, height: 260, seconds: 0.7f).Then(() =>
            {
                node.Add(new RectNode { Components = [new Particles(ParticleEffects.Splash)] }).Destroy(delay: 1.5f);
                SoundManager.Instance.PlaySound("pop.mp3");
                image.Repeat(Wave(index));
            });
        }
    }

    /// <summary>The objects wave one after another, again and again.</summary>
    static Func<Image, Sequence> Wave(int index) => image => new Sequence()
        .Wait(0.7f * (index % 4))
        .Append(image.TurnTo(14, 0.2f, Ease.InOutSine).From(0))
        .Append(image.TurnTo(-14, 0.3f, Ease.InOutSine))
        .Append(image.TurnTo(14, 0.3f, Ease.InOutSine))
        .Append(image.TurnTo(0, 0.2f, Ease.InOutSine))
        .Wait(2.8f - 0.7f * (index % 4));

    /// <summary>
    /// Foam rises over everything. When it has gone, the patient sits in the tub with everything that has come out of him, and feels well.
    /// </summary>
    IEnumerator<Wait> PlayEnding()
    {
        yield return 0.4f;
        // The foam's uneven upper edge has to leave the screen.
        float height = Height + 500;
        foam.Active = true;
        foam.Size = new(0, height);
        foam.Offset = Vector2.Zero;
        foam.MoveToFront();
        foam.OffsetToY(height, FoamSeconds, Ease.InOutSine).From(0);
        yield return FoamSeconds;
        SoundManager.Instance.PlaySound("Ear_gameend.mp3");
        room.DestroyChildren();
        paws.DestroyChildren();
        var healthy = room.Add(new Image { Sprite = HealthyPicture(patient), Size = new(960), Offset = new(0, -350) });
        room.Add(new RectNode { Components = [new Particles(ParticleEffects.Glitter with { EmitterSize = new(800, 900), Rate = 14, Size = (0.8f, 2.2f) })] });
        yield return FoamRest;
        foam.OffsetToY(0, FoamSeconds, Ease.InOutSine);
        yield return FoamSeconds;
        foam.Active = false;
        healthy.Hop(height: 70, riseSeconds: 0.24f, pause: 0.3f);
        Add(new RectNode { Components = [new Particles(ParticleEffects.Confetti)], Anchor = Anchor.Top }).Destroy(delay: 6);
        SoundManager.Instance.PlaySound("win.mp3");
        yield return CheerSeconds;
        UIPatientCuredView.OnShow(patient, rewardFlights);
    }

    /// <summary>Closes the mini-game and opens the hall.</summary>
    internal static void Leave()
    {
        UIManager.Instance.Hide<UITreatmentView>();
        UIHallView.OnShow();
        EventGlobal.DispatchEvent(EventEnum.UpdateEarGame);
    }

    public override void OnCloseClick()
    {
        // A patient who is well leaves by himself.
        if (closeUp?.NextStep is not null) UIStopTreatmentView.OnShow(patient);
    }

    void OnShakeTapped()
    {
        SettingsModel.Instance.ChangeShake();
        shakeOff.Active = !SettingsModel.Instance.IsShakeOn();
    }

    /// <summary>Finishes the treatment at once, for testers.</summary>
    internal void CureAtOnce()
    {
        if (closeUp is not { NextStep: not null }) return;
        StopRoutines();
        EndEntrance();
        Skip(closeUp.StepCount);
        FinishTreatment();
    }

    void Skip(int steps, float nextProgress = 0)
    {
        closeUp!.SkipTo(steps, nextProgress);
        doneSteps = steps;
        ShowTasks(isAnimated: false);
    }
}
