namespace Tumbletray.Game;

/// <summary>
/// The time left in a level. Its bar turns yellow at half time and red toward the end. The alarm rings when a minute is left, and the last
/// seconds blink.
/// </summary>
sealed class LevelClock : RectNode
{
    const int LastSeconds = 9;

    static readonly Colour[] colours = [0x62D94A, 0xF5B731, 0xF54848];

    readonly Image bar, bell, ice, iceBar;
    readonly Label time, iceTime;
    readonly RectNode endless;
    float shownFraction;
    int shownSeconds, colourIndex;
    bool hasRung;
    Tween barTween, numberTween;

    public LevelClock()
    {
        Size = new(380, 88);
        Children =
        [
            new Image(Skins.Pill) { Anchor = Anchor.Fill },
            new RectNode("track") { Inset = new(60, 12, 12, 18), Children = [bar = new Image(Skins.PlainBar)] },
            time = new Label("", TextStyles.OnBlue with { Size = 60 }) { Inset = new(60, 0, 10, 5), IsCounter = true },
            endless = new Label("∞", TextStyles.OnBlue with { Size = 90 }) { Offset = new(20, 2) },
            ice = new Image(Skins.Ice)
            {
                Inset = new(-4), Active = false,
                Children =
                [
                    new RectNode("iceTrack") { Inset = new(66, 16, 18, 22), Children = [iceBar = new Image(Skins.PlainBar) { Tint = 0x8FDCFF }] },
                    iceTime = new Label("", TextStyles.OnBlue with { Size = 64 }) { Inset = new(60, 0, 10, 5), IsCounter = true },
                ],
            },
            bell = new Image { Sprite = Things.SpriteOf("clock"), Anchor = Anchor.Left, Offset = new(8, 6), Size = new(130) },
        ];
    }

    /// <summary>Whether the last seconds are running.</summary>
    public bool IsEnding => shownSeconds is > 0 and <= LastSeconds;

    /// <summary>Resets the clock for a new level.</summary>
    /// <param name="seconds">The level's seconds; 0 or less means that there is no limit.</param>
    public void Begin(int seconds)
    {
        bool isLimited = seconds >= 1;
        bar.Active = isLimited;
        time.Active = isLimited;
        endless.Active = !isLimited;
        numberTween.Stop();
        bar.StopTweens();
        bar.Tint = colours[0];
        colourIndex = 0;
        hasRung = false;
        ShowSeconds(seconds);
        MoveBar(fraction: 1, duration: 0);
    }

    /// <summary>Shows the remaining seconds. Seconds that the player has gained are counted up.</summary>
    /// <param name="total">The level's seconds, which fill the bar.</param>
    public void Show(int seconds, int total)
    {
        MoveBar(Math.Clamp((float)seconds / total, 0, 1), duration: 1);
        numberTween.Stop();
        if (seconds > shownSeconds)
        {
            bell.Pulse();
            numberTween = this.TweenNumber(shownSeconds, seconds, 0.8f, value => ShowSeconds((int)value), Ease.OutQuad);
            return;
        }
        ShowSeconds(seconds);
        if (IsEnding) Blink();
    }

    /// <summary>Sets the bar's colour: 0 while there is plenty of time, 1 after half of it, 2 toward the end.</summary>
    public void ShowColour(int index)
    {
        if (colourIndex == index) return;
        colourIndex = index;
        bar.TintTo(colours[index], 1);
    }

    /// <summary>Rings the alarm, once, when a minute or less is left.</summary>
    public void RingAlarm()
    {
        if (hasRung) return;
        hasRung = true;
        SoundManager.Instance.PlaySound("levelTime.mp3");
        new Sequence()
            .Append(bell.ScaleTo(1.6f, 0.2f, Ease.OutBack))
            .Append(bell.ShakeAngles(new(0, 0, 16), 1.4f, swingsPerSecond: 16, fade: false))
            .Append(bell.ScaleTo(1, 0.25f, Ease.OutBack));
    }

    /// <summary>Allows the alarm to ring again, because there is more than a minute left.</summary>
    public void ResetAlarm() => hasRung = false;

    /// <summary>Shows how long the countdown is still frozen; 0 shows the normal clock.</summary>
    public void ShowIce(float remaining, float total)
    {
        bool isFrozen = remaining > 0;
        if (ice.Active != isFrozen)
        {
            ice.Active = isFrozen;
            bell.Sprite = Things.SpriteOf(isFrozen ? "freeze" : "clock");
            ice.ScaleTo(1, 0.35f, Ease.OutBack).From(1.4f);
            bell.Pulse();
        }
        if (!isFrozen) return;
        iceBar.Anchor = Anchor.Stretch(0, 0, Math.Clamp(remaining / total, 0, 1), 1);
        iceTime.Text = $"{(int)MathF.Ceiling(remaining)}";
    }

    void ShowSeconds(int seconds)
    {
        shownSeconds = seconds;
        time.Text = Utility.TimeStr(seconds);
    }

    void MoveBar(float fraction, float duration)
    {
        barTween.Stop();
        barTween = this.TweenNumber(shownFraction, fraction, duration, value =>
        {
            shownFraction = value;
            bar.Anchor = Anchor.Stretch(0, 0, value, 1);
        });
    }

    void Blink()
    {
        SoundManager.Instance.PlaySound(shownSeconds > 3 ? "tick.mp3" : "countdown.mp3");
        time.TintTo(Colour.White, 0.8f, Ease.InQuad).From(colours[^1].Vector);
        new Sequence().Append(time.ScaleTo(1.18f, 0.08f)).Append(time.ScaleTo(1, 0.25f));
    }
}
