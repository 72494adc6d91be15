namespace Tumbletray.Game;

/// <summary>
/// How much is done of what is to do, with the numbers on it: "3/10". On a narrow one a large number stands alone, and the bar says of
/// how much.
/// </summary>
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

    /// <summary>A word in place of the numbers when all is done.</summary>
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

    /// <param name="seconds">Fills up in this time, counting along.</param>
    public void Show(long done, long of, float seconds = 0)
    {
        filling.Stop();
        long from = this.done;
        (this.done, this.of) = (done, Math.Max(of, 1));
        number.Style = Lettering.OnBlue with { Size = MathF.Min(Height * 0.8f, 46) };
        if (seconds <= 0) Put(done);
        else filling = this.Count(from, done, seconds, Put, Ease.OutQuad);
    }

    /// <summary>How much has come of something that takes its time: "37%".</summary>
    public void ShowPart(float part)
    {
        Show(0, 1);
        (bar.Value, number.Text) = (part, $"{(int)(part * 100)}%");
    }

    void Put(float count)
    {
        bar.Value = count / of;
        // Letters of a word may have to join.
        number.Ticking = Full is null || count < of;
        string sofar = I18N.Amount((long)MathF.Floor(count + 0.01f));
        number.Text = !number.Ticking ? Full! : Width < Narrow && of >= Large ? sofar : $"{sofar}/{I18N.Amount(of)}";
    }
}

/// <summary>Something to win on the way: after so many points, a chest or another thing, and what is in it.</summary>
public sealed record Milestone(long At, string Thing, IReadOnlyList<PropsClass> Rewards);

/// <summary>
/// A long bar with prizes on it. A touch shows what a prize holds; one that has been reached and waits jumps, and a touch claims it.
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

    /// <param name="thing">What is collected; it stands at the beginning with the number there is.</param>
    /// <param name="claim">Called with the place of a prize that is to be given.</param>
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

    /// <summary>Where what is collected flies to.</summary>
    public RectNode Emblem => emblem;

    /// <param name="claimed">How many of the prizes the player has.</param>
    /// <param name="seconds">Fills up in this time, counting along.</param>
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

    /// <summary>The prizes stand at equal distances, however far apart their numbers are.</summary>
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
