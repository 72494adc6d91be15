namespace Tumbletray.Game;

/// <summary>
/// The number of levels won in a row, from five on, as a flame on the level button. When the player returns from a level, the number goes
/// up, every fifth win is celebrated, and a streak that is over breaks visibly. Unlike that of <see cref="WinningStreakModel"/>, which fills a
/// chest with five wins, this streak has no maximum.
/// </summary>
sealed partial class WinStreak : RectNode // alias StreakFlame
{
    public const int Milestone = 5;

    readonly RectNode badge;
    readonly Image flame;
    readonly Label number;

    /// <summary>The length of the streak that the player has seen last.</summary>
    int shownStreak = Counter?.WinsInARow ?? 0;

    static IWinCounter? Counter => Participants.Find<IWinCounter>();

    public WinStreak()
    {
        Children =
        [
            badge = new RectNode("badge")
            {
                PreloadsWhileInactive = true,
                Children =
                [
                    flame = new Image { Sprite = Things.SpriteOf("flame"), Size = new(170) },
                    number = new Label("", TextStyles.OnRed with { Size = 66 }) { Offset = new(0, -26) },
                ],
            },
        ];
        SetNumber(shownStreak);
    }

    /// <summary>Skips the breaking animation if the streak had already ended before the player's last attempt.</summary>
    protected override void OnEnabled()
    {
        int streak = Counter?.WinsInARow ?? 0, streakBeforeLevel = Counter?.WinsBeforeLevel ?? 0;
        bool hasEnded = streak < shownStreak, hasEndedInLastLevel = streakBeforeLevel >= Milestone;
        if (!hasEnded || hasEndedInLastLevel) return;
        shownStreak = streak;
        SetNumber(streak);
    }

    /// <summary>Shows how the streak has changed since the last visit.</summary>
    public void ShowChange(Action next)
    {
        int before = shownStreak;
        shownStreak = Counter?.WinsInARow ?? 0;
        bool hasGrown = shownStreak > before;
        bool isMilestone = hasGrown && shownStreak / Milestone > before / Milestone;
        bool isBroken = shownStreak < before && before >= Milestone;
        if (isBroken) Break(next);
        else if (isMilestone) Celebrate(next);
        else
        {
            if (hasGrown && shownStreak > Milestone) After(0.5f, () => CountUp(wins: shownStreak - before));
            else SetNumber(shownStreak);
            next();
        }
    }

    void SetNumber(int streak)
    {
        badge.Active = streak >= Milestone;
        number.Text = $"{streak}";
    }

    void CountUp(int wins)
    {
        SetNumber(shownStreak);
        badge.Pulse();
        var gain = Add(new Label($"+{wins}", TextStyles.OnScene with { Size = 64 }) { Offset = new(0, 60) });
        gain.OffsetToY(160, 1.6f, Ease.InSine);
        gain.FadeTo(0, 0.6f).Delay(1).Then(() => gain.Destroy());
    }

    /// <summary>Shows a large flame with the number in the middle of the screen, then moves it to its place.</summary>
    void Celebrate(Action next)
    {
        var target = badge.WorldPosition;
        var largeFlame = UIManager.Instance.CanvasOf(UILayer.Effect).Add(new RectNode("streak")
        {
            LetsTouchesThrough = true, Offset = new(0, 140), Scale = Vector3.Zero,
            Children =
            [
                new Image(EffectSprites.Rays) { Size = new(1300), Tint = new(1, 0.85f, 0.45f, 0.6f) }
                    .Repeat(static rays => new Sequence().Append(rays.TurnTo(360, 30, Ease.Linear).From(0))),
                new Image { Sprite = Things.LargeSpriteOf("flame"), Size = new(560) },
                new Label($"{shownStreak}", TextStyles.OnRed with { Size = 230 }) { Offset = new(0, -80) },
                new TextI18N(TextId.Streak, TextStyles.OnOrange with { Size = 92 }) { Offset = new(0, -330), Size = new(900, 130), Wrap = false },
            ],
        });
        Host.Current.PendingViews.Add(largeFlame);
        largeFlame.Add(new Particles(ParticleEffects.Popper));
        SoundManager.Instance.PlaySound("hallWinFly.mp3");
        new Sequence()
            .Append(largeFlame.ScaleTo(1, 0.5f, Ease.OutBack))
            .Insert(1.2f, largeFlame.MoveToWorld(target, 0.5f, Ease.InQuad)).Join(largeFlame.ScaleTo(0.3f, 0.5f, Ease.InQuad))
            .Call(1.7f, () =>
            {
                largeFlame.Destroy();
                SetNumber(shownStreak);
                badge.Pulse();
                Add(new Particles(ParticleEffects.Landing));
            })
            .Call(2, next);
    }

    /// <summary>Lets the flame tremble, split in two and fall.</summary>
    void Break(Action next)
    {
        badge.ShakeAngles(new(0, 0, 12), 0.5f, 16, fade: false);
        After(0.5f, () =>
        {
            SetNumber(shownStreak);
            badge.Active = false;
            SoundManager.Instance.PlaySound("hallWinBreak.mp3");
            Add(new Particles(ParticleEffects.Puff));
            foreach (int side in (int[])[-1, 1])
            {
                var half = Add(new Image
                {
                    Sprite = flame.Sprite, Size = flame.Size, Tint = new(0.72f, 0.74f, 0.86f),
                    Fill = 0.5f, FillFrom = side < 0 ? FillFrom.Left : FillFrom.Right,
                });
                half.JumpTo(new(side * 130, -260, 0), 200, 0.9f, ease: Ease.InSine);
                half.TurnTo(side * -70, 0.9f);
                half.FadeTo(0, 0.3f).Delay(0.6f).Then(() => half.Destroy());
            }
            After(0.8f, next);
        });
    }
}
