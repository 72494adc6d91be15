namespace Tumbletray.Game;

/// <summary>A progress bar with its numbers: "3/10". A narrow bar with a large goal shows only the current number.</summary>
public sealed class ProgressBar : RectNode
{
    const int NarrowWidth = 200, LargeGoal = 1000;

    readonly Slider bar;
    readonly Label number;
    long done, goal = 1;
    Tween filling;

    public ProgressBar()
    {
        Size = new(400, 58);
        Children =
        [
            bar = new Slider(Skins.Track, Skins.Bar) { Anchor = Anchor.Fill },
            number = new Label("", TextStyles.OnBlue) { Inset = new(10, 0, 10, 3), SmallestSize = 28, Wrap = false },
        ];
    }

    /// <summary>The text that replaces the numbers when the goal is reached.</summary>
    public string? FullText
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            SetCount(done);
        }
    }

    /// <param name="seconds">How long the bar takes to fill up, counting along. 0 sets it at once.</param>
    public void Show(long done, long goal, float seconds = 0)
    {
        filling.Stop();
        long from = this.done;
        this.done = done;
        this.goal = Math.Max(goal, 1);
        number.Style = TextStyles.OnBlue with { Size = MathF.Min(Height * 0.8f, 46) };
        if (seconds <= 0) SetCount(done);
        else filling = this.TweenNumber(from, done, seconds, SetCount, Ease.OutQuad);
    }

    /// <summary>Shows a fraction from 0 to 1 as a percentage: "37%".</summary>
    public void ShowFraction(float fraction)
    {
        // Stops an animation that is still counting.
        Show(done: 0, goal: 1);
        bar.Value = fraction;
        number.Text = $"{(int)(fraction * 100)}%";
    }

    void SetCount(float count)
    {
        bar.Value = count / goal;
        if (FullText is not null && count >= goal)
        {
            // A counter draws each character by itself, but some scripts join their letters.
            number.IsCounter = false;
            number.Text = FullText;
            return;
        }
        number.IsCounter = true;
        // An animated count can be slightly below the whole number that it has reached.
        string countText = I18N.FormatNumber((long)MathF.Floor(count + 0.01f));
        bool hasRoomForGoal = Width >= NarrowWidth || goal < LargeGoal;
        number.Text = hasRoomForGoal ? $"{countText}/{I18N.FormatNumber(goal)}" : countText;
    }
}
