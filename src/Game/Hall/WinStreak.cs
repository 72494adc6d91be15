namespace Tumbletray.Game;

/// <summary>
/// The number of levels won in a row, from five on, as a flame on the level button. When the player returns from a level, the number goes
/// up, every fifth win is celebrated, and a streak that is over breaks visibly.
/// </summary>
sealed class WinStreak : RectNode
{
    public const int Milestone = 5;

    readonly RectNode badge;
    readonly Image flame;
    readonly Label number;

    /// <summary>The length of the streak that the player has seen last.</summary>
    int shown = NewDailyModel.Instance.Data.curWinStreak;

    public WinStreak()
    {
        Children =
        [
            badge = new RectNode("badge")
            {
                Children =
                [
                    flame = new Image { Sprite = Things.Portrait("flame"), Size = new(170) },
                    number = new Label("", Lettering.OnRed with { Size = 66 }) { Offset = new(0, -26) },
                ],
            },
        ];
        Put(shown);
    }

    /// <summary>Skips the breaking animation if the streak had already ended before the player's last attempt.</summary>
    protected override void OnEnabled()
    {
        var (now, atStart) = (NewDailyModel.Instance.Data.curWinStreak, NewDailyModel.Instance.EnterWinCount);
        if (now < shown && atStart < Milestone) Put(shown = now);
    }

    /// <summary>Shows how the streak has changed since the last visit.</summary>
    public void Play(Action next)
    {
        int before = shown;
        shown = NewDailyModel.Instance.Data.curWinStreak;
        if (shown < before && before >= Milestone) Break(next);
        else if (shown > before && shown / Milestone > before / Milestone) Celebrate(next);
        else
        {
            if (shown > before && shown > Milestone) After(0.5f, CountOn);
            else Put(shown);
            next();
        }
    }

    void Put(int streak)
    {
        badge.Active = streak >= Milestone;
        number.Text = $"{streak}";
    }

    void CountOn()
    {
        Put(shown);
        badge.Pulse();
        var more = Add(new Label("+1", Lettering.OnScene with { Size = 64 }) { Offset = new(0, 60) });
        more.OffsetToY(160, 1.6f, Ease.InSine);
        more.FadeTo(0, 0.6f).Delay(1).Then(() => more.Destroy());
    }

    /// <summary>Shows a large flame with the number in the middle of the screen, then moves it to its place.</summary>
    void Celebrate(Action next)
    {
        var place = badge.WorldPosition;
        var hero = UIManager.Instance.CanvasOf(UILayer.Effect).Add(new RectNode("streak")
        {
            TouchThrough = true, Offset = new(0, 140), Scale = Vector3.Zero,
            Children =
            [
                new Image(Bits.Rays) { Size = new(1300), Tint = new(1, 0.85f, 0.45f, 0.6f) }
                    .Repeat(static rays => new Sequence().Append(rays.TurnTo(360, 30, Ease.Linear).From(0))),
                new Image { Sprite = Things.LargePortrait("flame"), Size = new(560) },
                new Label($"{shown}", Lettering.OnRed with { Size = 230 }) { Offset = new(0, -80) },
                new TextI18N("ID69", Lettering.OnOrange with { Size = 92 }) { Offset = new(0, -330), Size = new(900, 130), Wrap = false },
            ],
        });
        Host.Current.Arrivals.Expect(hero);
        hero.Add(new Particles(Bursts.Popper));
        SoundManager.Instance.PlaySound("hallWinFly.mp3");
        new Sequence()
            .Append(hero.ScaleTo(1, 0.5f, Ease.OutBack))
            .Insert(1.2f, hero.MoveToWorld(place, 0.5f, Ease.InQuad)).Join(hero.ScaleTo(0.3f, 0.5f, Ease.InQuad))
            .Call(1.7f, () =>
            {
                hero.Destroy();
                Put(shown);
                badge.Pulse();
                Add(new Particles(Bursts.Landing));
            })
            .Call(2, next);
    }

    /// <summary>Lets the flame tremble, split in two and fall.</summary>
    void Break(Action next)
    {
        badge.ShakeAngles(new(0, 0, 12), 0.5f, 16, fade: false);
        After(0.5f, () =>
        {
            Put(shown);
            badge.Active = false;
            SoundManager.Instance.PlaySound("hallWinBreak.mp3");
            Add(new Particles(Bursts.Puff));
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

    [PictureScene("hall-streak")]
    static void Won(Host host) => Show(host, 4, 5);

    [PictureScene("hall-streak-goes-on")]
    static void GoesOn(Host host) => Show(host, 11, 12);

    [PictureScene("hall-streak-ends")]
    static void Lost(Host host) => Show(host, 12, 0);

    static void Show(Host host, int before, int now)
    {
        HallScenes.Begin(host);
        NewDailyModel.Instance.Data.curWinStreak = before;
        UIManager.Instance.LoadView<UIHallView>();
        NewDailyModel.Instance.LevelStarted();
        NewDailyModel.Instance.Data.curWinStreak = now;
        HallScenes.Quiet();
    }
}
