namespace Tumbletray.Game;

/// <summary>A progress bar with its numbers: "3/10". A narrow bar with a large goal shows only the current number.</summary>
public sealed class ProgressBar : RectNode
{
    const int Narrow = 200, Large = 1000;

    readonly Slider bar;
    readonly Label number;
    long done, of = 1;
    Tween filling;

    public ProgressBar()
    {
        Size = new(400, 58);
        Children =
        [
            bar = new Slider(Skins.Track, Skins.Bar) { Anchor = Anchor.Fill },
            number = new Label("", Lettering.OnBlue) { Inset = new(10, 0, 10, 3), SmallestSize = 28, Wrap = false },
        ];
    }

    /// <summary>The text that replaces the numbers when the goal is reached.</summary>
    public string? Full
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Put(done);
        }
    }

    /// <param name="seconds">How long the bar takes to fill up, counting along. 0 sets it at once.</param>
    public void Show(long done, long of, float seconds = 0)
    {
        filling.Stop();
        long from = this.done;
        (this.done, this.of) = (done, Math.Max(of, 1));
        number.Style = Lettering.OnBlue with { Size = MathF.Min(Height * 0.8f, 46) };
        if (seconds <= 0) Put(done);
        else filling = this.Count(from, done, seconds, Put, Ease.OutQuad);
    }

    /// <summary>Shows a fraction from 0 to 1 as a percentage: "37%".</summary>
    public void ShowPart(float part)
    {
        Show(0, 1);
        (bar.Value, number.Text) = (part, $"{(int)(part * 100)}%");
    }

    void Put(float count)
    {
        bar.Value = count / of;
        // A ticking label draws each character by itself, but some scripts join their letters.
        number.Ticking = Full is null || count < of;
        string sofar = I18N.Amount((long)MathF.Floor(count + 0.01f));
        number.Text = !number.Ticking ? Full! : Width < Narrow && of >= Large ? sofar : $"{sofar}/{I18N.Amount(of)}";
    }
}

/// <summary>A prize on a <see cref="MilestoneBar"/>: the points it takes, the model that stands for it, and its contents.</summary>
public sealed record Milestone(long At, string Thing, IReadOnlyList<PropsClass> Rewards);

/// <summary>
/// A long progress bar with prizes on it. A tap on a prize shows its contents. A prize that has been reached jumps until a tap claims it.
/// </summary>
public sealed class MilestoneBar : RectNode
{
    readonly Slider bar;
    readonly Image emblem;
    readonly Label number;
    readonly Action<int> claim;
    Milestone[] milestones = [];
    Stop[] stops = [];
    long shown;
    Tween filling;

    /// <param name="thing">The collected item. Its icon stands at the beginning of the bar, with the current number.</param>
    /// <param name="claim">Called with the index of the prize to claim.</param>
    public MilestoneBar(string thing, Action<int> claim)
    {
        this.claim = claim;
        Size = new(900, 58);
        Children =
        [
            bar = new Slider(Skins.Track, Skins.Bar) { Anchor = Anchor.Fill },
            emblem = new Image { Sprite = Things.Portrait(thing), Anchor = Anchor.Left, Size = new(130), Offset = new(0, 4) },
            number = new Label("", Lettering.OnScene with { Size = 48 }) { Anchor = Anchor.Left, Offset = new(0, -64) },
        ];
    }

    /// <summary>The icon that collected things fly to.</summary>
    public RectNode Emblem => emblem;

    /// <param name="claimed">The number of prizes that are already claimed.</param>
    /// <param name="seconds">How long the bar takes to fill up, counting along. 0 sets it at once.</param>
    public void Show(long points, int claimed, IReadOnlyList<Milestone> prizes, float seconds = 0)
    {
        if (!milestones.SequenceEqual(prizes))
        {
            foreach (var stop in stops) stop.Destroy();
            milestones = [.. prizes];
            stops = [.. prizes.Select((prize, i) => Add(new Stop(prize, () => Touch(i)) { Anchor = Anchor.At((i + 1f) / prizes.Count, 0.5f) }))];
        }
        filling.Stop();
        if (seconds > 0) filling = this.Count(shown, points, seconds, Put, Ease.OutQuad);
        else Put(points);
        shown = points;
        for (int i = 0; i < stops.Length; i++) stops[i].Show(points, isTaken: i < claimed);
    }

    void Put(float points) => (number.Text, bar.Value) = (I18N.Amount((long)MathF.Round(points)), PartOf(points));

    /// <summary>Returns how far the bar is filled. The prizes stand at equal distances, whatever points they take.</summary>
    float PartOf(float points)
    {
        long from = 0;
        for (int i = 0; i < milestones.Length; i++)
        {
            if (points < milestones[i].At) return (i + (points - from) / (milestones[i].At - from)) / milestones.Length;
            from = milestones[i].At;
        }
        return 1;
    }

    void Touch(int place)
    {
        if (stops[place].IsWaiting) claim(place);
        else RewardTipsShow.OnShow(stops[place], milestones[place].Rewards);
    }

    sealed class Stop : ButtonAnimation
    {
        readonly Milestone prize;
        readonly Image thing, jumping, tick;

        public Stop(Milestone prize, Action touched)
        {
            this.prize = prize;
            (Clicked, Size) = (touched, new(130));
            Children =
            [
                thing = Picture(),
                jumping = Picture().Repeat(static thing => Journey.Beckon(thing, 10, 44)),
                new Label($"{prize.At}", Lettering.OnScene with { Size = 44 }) { Offset = new(0, -64) },
                tick = new Image { Sprite = Things.Portrait("tick"), Size = new(70), Offset = new(34, -12) },
            ];

            Image Picture() => new() { Sprite = Things.Portrait(prize.Thing), Size = new(130), Offset = new(0, 10) };
        }

        public bool IsWaiting => jumping.Active;

        public void Show(long points, bool isTaken)
        {
            tick.Active = isTaken;
            thing.Alpha = isTaken ? 0.6f : 1;
            jumping.Active = !isTaken && points >= prize.At;
            thing.Active = !jumping.Active;
        }
    }
}
