namespace Tumbletray.Game;

/// <summary>
/// The common look of all series of rewards (passes, vaults, streaks): a path upward that a character walks. The rewards on the current
/// step are the largest. Steps that are done are small and pale. Nothing ever covers a reward. A reward that is ready to be claimed jumps
/// and shines, and is itself the button.
/// </summary>
static class RewardPath
{
    /// <summary>
    /// The position of the current step in the visible part of the list, from 0 (top) to 1 (bottom). More of the path is visible ahead than
    /// behind.
    /// </summary>
    public const float CurrentStepPosition = 0.705f;

    /// <summary>The height of the list's lower end that stays free for the page's button.</summary>
    const float ButtonHeight = 300;

    /// <summary>The scale of the rewards on a step. The further ahead the step is, the smaller they are.</summary>
    public static float ScaleOf(int step, int currentStep)
    {
        const float smallest = 0.54f;
        if (step == currentStep) return 1;
        return step < currentStep ? smallest : MathF.Max(0.66f - 0.06f * (step - currentStep - 1), smallest);
    }

    /// <summary>The opacity of a step. Steps that are done are pale, unless a reward still waits there.</summary>
    public static float OpacityOf(int step, int currentStep, bool hasReward) => step >= currentStep || hasReward ? 1 : 0.6f;

    /// <summary>The opacity of a step near the list's lower edge, where it makes room for the page's button.</summary>
    public static float OpacityAboveButton(RectNode step) => OpacityAt(HeightInList(step) - ButtonHeight);

    /// <summary>The opacity of a step near the list's upper edge, where it makes room for a title of the given height.</summary>
    public static float OpacityBelowTitle(RectNode step, float titleHeight) =>
        OpacityAt(step.AncestorOrSelf<ScrollView>()!.Height - HeightInList(step) - step.Height / 2 - titleHeight);

    /// <summary>The height of a step's middle above the list's lower edge.</summary>
    public static float HeightInList(RectNode step)
    {
        var list = step.AncestorOrSelf<ScrollView>()!;
        return list.FromWorld(step.ToWorld(new(step.Area.Centre, 0))).Y - list.Area.Min.Y;
    }

    /// <param name="distance">How far a step is from the line at which it has faded out, in units.</param>
    public static float OpacityAt(float distance)
    {
        const float fadeDistance = 120;
        return Math.Clamp(distance / fadeDistance, 0, 1);
    }

    /// <summary>The animation of a reward that waits to be claimed: it leaps up, lands softly and rests.</summary>
    /// <param name="ground">The vertical offset at which the reward rests.</param>
    /// <param name="height">The highest vertical offset of the leap.</param>
    public static Sequence JumpToAttract(RectNode reward, float ground, float height) => new Sequence()
        .Append(reward.OffsetToY(height, 0.22f, Ease.OutQuad)).Append(reward.OffsetToY(ground, 0.2f, Ease.InQuad))
        .Append(reward.ScaleTo(new Vector3(1.12f, 0.9f, 1), 0.08f)).Append(reward.ScaleTo(1, 0.2f, Ease.OutBack)).Wait(0.7f);
}

/// <summary>A reward on its own stone along a <see cref="RewardPath"/>. Its owner handles taps.</summary>
class PathReward : GameButton
{
    /// <summary>The size in units, at full scale.</summary>
    public const float FullWidth = 420, FullHeight = 470;

    readonly Image rays, claimedTick;
    readonly Padlock padlock;
    readonly RectNode holder;
    readonly Label amount;

    /// <param name="stoneModel">The model that the reward stands on, such as "step_gold".</param>
    public PathReward(string stoneModel)
    {
        Size = new(FullWidth, FullHeight);
        Children =
        [
            rays = new Image(EffectSprites.Rays)
            {
                Size = new(560), Offset = new(0, 60), Tint = new(1, 0.95f, 0.55f, 0.95f), Active = false, PreloadsWhileInactive = true,
            },
            new Image { Sprite = Things.LargeSpriteOf(stoneModel), Size = new(FullWidth), Offset = new(0, -96) },
            holder = new RectNode { Offset = new(0, 70), Children = [Picture = new Image { Size = new(270), KeepsAspectRatio = true }] },
            amount = new Label("", TextStyles.OnScene with { Size = 82 }) { Offset = new(0, -104), Size = new(360, 96), SmallestSize = 40, Wrap = false },
            claimedTick = new Image { Sprite = Things.SpriteOf("tick"), Size = new(150), Offset = new(96, -30), Active = false },
            padlock = new Padlock { Size = new(130), Offset = new(150, 6), Active = false },
        ];
        holder.Repeat(JumpIfClaimable);
    }

    public Image Picture { get; }

    /// <summary>The node that holds the reward, for rewards that are more than a picture.</summary>
    public RectNode Holder => holder;

    public string Amount { set => amount.Text = value; }

    public bool IsClaimable
    {
        get => rays.Active;
        set => rays.Active = value;
    }

    public bool IsClaimed
    {
        get => claimedTick.Active;
        set
        {
            claimedTick.Active = value;
            Picture.Tint = value ? new(1, 1, 1, 0.55f) : Colour.White;
        }
    }

    public Padlock Lock => padlock;

    /// <summary>The next jump or, while there is nothing to claim, half a second of rest.</summary>
    Sequence JumpIfClaimable(RectNode reward) => IsClaimable ? RewardPath.JumpToAttract(reward, ground: 70, height: 110) : new Sequence().Wait(0.5f);
}

/// <summary>
/// A step with one reward, for series such as wins or crowns. A character stands on the current step, with a progress bar below. Later
/// steps show how much they need.
/// </summary>
class PathStep : RectNode
{
    /// <summary>Like <see cref="RewardPath.CurrentStepPosition"/>, for a path of these steps.</summary>
    public const float CurrentStepPosition = 0.574f;

    /// <summary>The height of the current step.</summary>
    const float FullHeight = 640;

    readonly Image numberPlate, character, progressIcon;
    readonly Label number, amountNeeded;
    readonly ProgressBar progress;
    readonly Accent doneAccent;
    float opacity = 1;

    /// <param name="stoneModel">The model that the reward stands on.</param>
    /// <param name="characterModel">The character that walks the path.</param>
    /// <param name="progressPicture">The icon of what the progress counts, such as crowns or wins.</param>
    /// <param name="colour">The colour of steps that are done.</param>
    public PathStep(string stoneModel, string characterModel, string progressPicture, Colour colour)
    {
        doneAccent = Accent.Of(colour);
        Children =
        [
            Reward = new PathReward(stoneModel),
            character = new Image { Sprite = Things.LargeSpriteOf(characterModel), Offset = new(-226, 70), Size = new(460) }.Repeat(Reactions.SlowPulse),
            progress = new ProgressBar { Size = new(570, 84), Offset = new(20, -226) },
            progressIcon = new Image { Sprite = Things.SpriteOf(progressPicture) },
            amountNeeded = new Label("", TextStyles.OnScene with { Size = 64 })
            {
                Offset = new(262, -78), Size = new(180, 76), SmallestSize = 40, Wrap = false,
            },
            numberPlate = new Image
            {
                Size = new(124, 120),
                Children = [number = new Label("", TextStyles.OnRed with { Size = 60 }) { Inset = new(8, 4, 8, 20), SmallestSize = 30, Wrap = false }],
            },
        ];
    }

    public PathReward Reward { get; }

    /// <summary>The height above the list's lower edge at which steps have faded out.</summary>
    public float FadeHeight { get; init; }

    /// <summary>
    /// Creates the list of all steps, the last one at the top. It starts at the page's lower edge and has the same height on all screens.
    /// </summary>
    public static ListView<TStep> CreateList<TStep>(Func<TStep> create, Action<TStep, int> fill, Func<int, float> heightOf) where TStep : PathStep =>
        new(_ => create(), fill) { Anchor = Anchor.BottomStretch, Pivot = new(0.5f, 0), Size = new(0, 1960), Margin = 420, HeightOf = heightOf };

    public static float HeightOf(int step, int currentStep) => FullHeight * (step == currentStep ? 1 : 0.8f * RewardPath.ScaleOf(step, currentStep));

    /// <param name="step">The step's number, from 1.</param>
    /// <param name="currentStep">The number of the step to reach next.</param>
    protected void Show(int step, int currentStep, long done, long goal)
    {
        bool isCurrent = step == currentStep;
        Reward.NormalScale = RewardPath.ScaleOf(step, currentStep);
        Reward.Offset = new(isCurrent ? 196 : 0, isCurrent ? 36 : 0);
        opacity = RewardPath.OpacityOf(step, currentStep, hasReward: Reward.IsClaimable || Reward.Lock.Active);
        var accent = doneAccent;
        if (isCurrent) accent = Accent.Of(0xF2A21C);
        else if (step > currentStep) accent = Accent.Of(0x9AA6C4);
        numberPlate.Sprite = accent.Button;
        number.Style = accent.TextStyle with { Size = 60 };
        number.Text = $"{step}";
        numberPlate.Offset = isCurrent ? new(316, -222) : new(-250, -20);
        character.Active = isCurrent;
        progress.Active = isCurrent;
        amountNeeded.Active = step > currentStep;
        progressIcon.Active = step >= currentStep;
        progressIcon.Size = new(isCurrent ? 150 : 130);
        progressIcon.Offset = isCurrent ? new(-262, -218) : new(250, 6);
        progress.Show(done, goal);
        amountNeeded.Text = $"x{goal}";
    }

    protected override void OnLateUpdate() =>
        Alpha = opacity * MathF.Min(RewardPath.OpacityAt(FadeHeight - RewardPath.HeightInList(this)), RewardPath.OpacityAboveButton(this));
}
