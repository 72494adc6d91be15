namespace Tumbletray.Game;

/// <summary>
/// The common look of all reward ladders (passes, vaults, streaks): a path upward that a character walks. The prizes on the current step
/// are the largest. Steps that are done are small and pale. Nothing ever covers a prize. A prize that is ready to be claimed jumps and
/// shines, and is itself the button.
/// </summary>
static class Journey
{
    /// <summary>
    /// The position of the current step in the visible part of the list, from 0 (top) to 1 (bottom). More of the path is visible ahead than
    /// behind.
    /// </summary>
    public const float Standing = 0.705f;

    /// <summary>The scale of the prizes on a step.</summary>
    public static float SizeOf(int step, int now) =>
        step == now ? 1
        : step < now ? 0.54f
        : MathF.Max(0.66f - 0.06f * (step - now - 1), 0.54f);

    /// <summary>The opacity of a step. Steps that are done are pale, unless a prize still waits there.</summary>
    public static float ClearnessOf(int step, int now, bool isWaiting) => step >= now || isWaiting ? 1 : 0.6f;

    /// <summary>The opacity of a step near the list's lower edge, where it makes room for the page's button.</summary>
    public static float AboveButton(RectNode step) => Fade(HeightOf(step) - 300);

    /// <summary>The opacity of a step near the list's upper edge, where it makes room for a title of the given height.</summary>
    public static float BelowTitle(RectNode step, float high) =>
        Fade(step.GetAbove<ScrollView>()!.Height - HeightOf(step) - step.Height / 2 - high);

    /// <summary>The height of a step's middle above the list's lower edge.</summary>
    public static float HeightOf(RectNode step)
    {
        var list = step.GetAbove<ScrollView>()!;
        return list.FromWorld(step.ToWorld(new(step.Area.Centre, 0))).Y - list.Area.Min.Y;
    }

    public static float Fade(float distance) => Math.Clamp(distance / 120, 0, 1);

    /// <summary>The animation of a prize that waits to be claimed: it leaps up, lands softly and rests.</summary>
    public static Sequence Beckon(RectNode prize, float ground, float high) => new Sequence()
        .Append(prize.OffsetToY(high, 0.22f, Ease.OutQuad)).Append(prize.OffsetToY(ground, 0.2f, Ease.InQuad))
        .Append(prize.ScaleTo(new Vector3(1.12f, 0.9f, 1), 0.08f)).Append(prize.ScaleTo(1, 0.2f, Ease.OutBack)).Wait(0.7f);
}

/// <summary>A prize on its own stone along a <see cref="Journey"/>. A tap claims it or says what is missing.</summary>
class JourneyPrize : ButtonAnimation
{
    /// <summary>The size in units, at full scale.</summary>
    public const float Broad = 420, High = 470;

    readonly Image rays, taken, locked;
    readonly RectNode prize;
    readonly Label amount;

    /// <param name="stone">The model that the prize stands on, such as "step_gold".</param>
    public JourneyPrize(string stone)
    {
        Size = new(Broad, High);
        Children =
        [
            rays = new Image(Bits.Rays) { Size = new(560), Offset = new(0, 60), Tint = new(1, 0.95f, 0.55f, 0.95f), Active = false },
            new Image { Sprite = Things.LargePortrait(stone), Size = new(Broad), Offset = new(0, -96) },
            prize = new RectNode { Offset = new(0, 70), Children = [Thing = new Image { Size = new(270), KeepsShape = true }] },
            amount = new Label("", Lettering.OnScene with { Size = 82 }) { Offset = new(0, -104), Size = new(360, 96), SmallestSize = 40, Wrap = false },
            taken = new Image { Sprite = Things.Portrait("tick"), Size = new(150), Offset = new(96, -30), Active = false },
            locked = new Image { Sprite = Things.Portrait("lock"), Size = new(130), Offset = new(150, 6), Active = false },
        ];
        prize.Repeat(Hop);
    }

    public Image Thing { get; }

    /// <summary>The node that holds the prize, for prizes that are more than a picture.</summary>
    public RectNode Place => prize;

    public string Amount { set => amount.Text = value; }

    public bool IsWaiting
    {
        get => rays.Active;
        set => rays.Active = value;
    }

    public bool IsTaken
    {
        get => taken.Active;
        set
        {
            taken.Active = value;
            Thing.Tint = value ? new(1, 1, 1, 0.55f) : Colour.White;
        }
    }

    public Image Lock => locked;

    Sequence Hop(RectNode thing) => IsWaiting ? Journey.Beckon(thing, 70, 110) : new Sequence().Wait(0.5f);
}

/// <summary>
/// A step with one prize, for ladders such as wins or crowns. A character stands on the current step, with a progress bar below. Later
/// steps show how much they need.
/// </summary>
class JourneyStep : RectNode
{
    /// <summary>Like <see cref="Journey.Standing"/>, for a ladder of these steps.</summary>
    public const float Standing = 0.574f;

    /// <summary>The height of the current step.</summary>
    const float High = 640;

    readonly Image medal, walker, thing;
    readonly Label number, need;
    readonly ProgressBar way;
    readonly Accent place;
    float clearness = 1;

    /// <param name="stone">The model that the prize stands on.</param>
    /// <param name="walker">The character that walks the path.</param>
    /// <param name="thing">The icon of the item that the player collects to advance.</param>
    /// <param name="colour">The colour of steps that are done.</param>
    public JourneyStep(string stone, string walker, string thing, Colour colour)
    {
        place = Accent.Of(colour);
        Children =
        [
            Prize = new JourneyPrize(stone),
            this.walker = new Image { Sprite = Things.LargePortrait(walker), Offset = new(-226, 70), Size = new(460) }.Repeat(UIResultAwardView.Breathe),
            way = new ProgressBar { Size = new(570, 84), Offset = new(20, -226) },
            this.thing = new Image { Sprite = Things.Portrait(thing) },
            need = new Label("", Lettering.OnScene with { Size = 64 }) { Offset = new(262, -78), Size = new(180, 76), SmallestSize = 40, Wrap = false },
            medal = new Image
            {
                Size = new(124, 120),
                Children = [number = new Label("", Lettering.OnRed with { Size = 60 }) { Inset = new(8, 4, 8, 20), SmallestSize = 30, Wrap = false }],
            },
        ];
    }

    public JourneyPrize Prize { get; }

    /// <summary>The height above the list's lower edge at which steps have faded out.</summary>
    public float Horizon { get; init; }

    /// <summary>
    /// Makes the list of all steps, the last one at the top. It starts at the page's lower edge and has the same height on all screens.
    /// </summary>
    public static ListView<TStep> List<TStep>(Func<TStep> make, Action<TStep, int> fill, Func<int, float> highOf) where TStep : JourneyStep =>
        new(_ => make(), fill) { Anchor = Anchor.BottomStretch, Pivot = new(0.5f, 0), Size = new(0, 1960), Margin = 420, HeightOf = highOf };

    public static float HighOf(int step, int now) => High * (step == now ? 1 : 0.8f * Journey.SizeOf(step, now));

    /// <param name="step">The step's number, from 1.</param>
    /// <param name="now">The number of the step to reach next.</param>
    protected void Show(int step, int now, long done, long of)
    {
        bool isNow = step == now;
        (Prize.Scale, Prize.Offset) = (new(Journey.SizeOf(step, now)), new(isNow ? 196 : 0, isNow ? 36 : 0));
        clearness = Journey.ClearnessOf(step, now, Prize.IsWaiting || Prize.Lock.Active);
        var look = isNow ? Accent.Of(0xF2A21C) : step > now ? Accent.Of(0x9AA6C4) : place;
        (medal.Sprite, number.Style, number.Text) = (look.Button, look.Letters with { Size = 60 }, $"{step}");
        medal.Offset = isNow ? new(316, -222) : new(-250, -20);
        (walker.Active, way.Active, need.Active) = (isNow, isNow, step > now);
        (thing.Active, thing.Size, thing.Offset) = (step >= now, new(isNow ? 150 : 130), isNow ? new(-262, -218) : new(250, 6));
        way.Show(done, of);
        need.Text = $"x{of}";
    }

    protected override void OnLateUpdate() =>
        Alpha = clearness * MathF.Min(Journey.Fade(Horizon - Journey.HeightOf(this)), Journey.AboveButton(this));
}
