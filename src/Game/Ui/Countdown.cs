namespace Tumbletray.Game;

/// <summary>The remaining time, updated once a second: "1d 4h", "02:05" and finally "Ended".</summary>
public sealed class Countdown : Label
{
    readonly Func<long> secondsLeft;

    /// <param name="secondsLeft">Returns the remaining seconds; 0 or less means that the time is up.</param>
    public Countdown(Func<long> secondsLeft, TextStyle style) : base("", style)
    {
        this.secondsLeft = secondsLeft;
        Wrap = false;
        SmallestSize = MathF.Max(style.Size / 2, 28);
        this.EachSecond(Show);
    }

    public Func<long, string> Format { get; init; } = Utility.TimeDayHourStr;

    void Show() => Text = secondsLeft() is >= 1 and var seconds ? Format(seconds) : I18N.GetText(TextId.Ended);
}

/// <summary>A little clock with a <see cref="Countdown"/>. It rings every few seconds once the time is up.</summary>
public sealed class TimeFinshedAni : Image // alias CountdownClock
{
    readonly Func<long> secondsLeft;
    readonly Image clock, ringing;

    public TimeFinshedAni(Func<long> secondsLeft) : base(Skins.Pill)
    {
        this.secondsLeft = secondsLeft;
        Size = new(256, 76);
        Children =
        [
            new Countdown(secondsLeft, TextStyles.OnBlue with { Size = 38 }) { Inset = new(62, 0, 12, 5) },
            clock = CreateClock(),
            ringing = CreateClock().Repeat(Ring),
        ];
        this.EachSecond(Show);

        static Image CreateClock() => new() { Sprite = Things.SpriteOf("clock"), Anchor = Anchor.Left, Size = new(100), Offset = new(16, 4) };
    }

    void Show()
    {
        ringing.Active = secondsLeft() < 1;
        clock.Active = !ringing.Active;
    }

    static Sequence Ring(Image clock)
    {
        var animation = new Sequence().Wait(0.5f).Append(clock.ScaleTo(1.2f, 0.1f));
        foreach (float angle in (float[])[-5, 5, 10, -10, 10, -10, 10, 0]) animation.Append(clock.TurnTo(angle, 0.07f, Ease.InOutSine));
        return animation.Append(clock.ScaleTo(1, 0.1f)).Wait(3.5f);
    }
}
