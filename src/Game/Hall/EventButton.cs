namespace Tumbletray.Game;

/// <summary>A <see cref="HallButton"/> on the screen. Its column tells it when to look again.</summary>
sealed class EventButton : ButtonAnimation
{
    const float FillTime = 0.5f, FullTime = 0.8f;

    public static readonly Vector2 Room = new(156, 170);

    readonly HallButton about;
    readonly Image? strip, shine, padlock;
    readonly Label? time, badge;
    readonly ProgressBar? bar;
    readonly UIReadDot? count;
    readonly Image? prize;
    readonly Label? prizeCount;
    (long Done, long Of, int Stage)? shown;
    bool isArriving;

    public EventButton(HallButton about)
    {
        this.about = about;
        (Clicked, Size) = (about.Clicked, Room);
        bool hasBar = about.Progress is not null, hasTime = about.SecondsLeft is not null || about.Call is not null;
        float below = (hasTime ? 26 : 0) + (hasBar ? 30 : 0);
        if (about.IsReady is not null) shine = Add(new Image(Bits.Glow) { Size = new(250), Offset = new(0, below / 2), Tint = new(1, 0.95f, 0.6f), Active = false }.Repeat(Reactions.Beat));
        bool hasPrize = about.Prize is not null;
        Icon = Add(new Image { Sprite = Things.Portrait(about.Thing), Size = new(hasPrize ? 112 : hasBar ? 126 : 144), Offset = new(hasPrize ? -28 : 0, below / 2) });
        if (hasTime)
        {
            strip = Add(new Image(Skins.Pill) { Anchor = Anchor.Bottom, Size = new(152, 44), Offset = new(0, 18) });
            time = strip.Add(new Label("", Lettering.OnBlue with { Size = 32 }) { Inset = new(8, 0, 8, 3), SmallestSize = 20, Wrap = false });
        }
        if (hasBar) bar = Add(new ProgressBar { Anchor = Anchor.Bottom, Size = new(140, 34), Offset = new(0, hasTime ? 54 : 18) });
        if (hasPrize)
        {
            prize = Add(new Image { Size = new(66), Offset = new(44, 52), KeepsShape = true });
            prizeCount = prize.Add(new Label("", Lettering.OnScene with { Size = 34 }) { Anchor = Anchor.Bottom, Offset = new(0, -8), Size = new(84, 36), SmallestSize = 20, Wrap = false });
        }
        if (about.IsLocked is not null) padlock = Add(new Image { Sprite = Things.Portrait("lock"), Size = new(92), Offset = new(36, 34) });
        if (about.Badge is not null) badge = Add(new Label("", Lettering.OnScene with { Size = 42 }) { Anchor = Anchor.TopLeft, Pivot = new(0, 1), Wrap = false });
        if (about.Dot is { } dot) Add(new UIReadDot(dot) { Anchor = Anchor.TopRight, Offset = new(-18, -18) });
        if (about.Waiting is { } waiting) count = Add(new UIReadDot(waiting) { Anchor = Anchor.TopRight, Offset = new(-18, -18) });
    }

    /// <summary>Where rewards land.</summary>
    public Image Icon { get; }

    /// <summary>How many things wait for the player behind it.</summary>
    public int Waiting => about.Waiting?.Invoke() ?? (about.Dot is { } dot ? GameController.Instance.ReadDotMgr.Count(dot) : 0);

    /// <summary>Puts everything but the progress up to date.</summary>
    public void Show()
    {
        string? call = about.Call?.Invoke();
        bool isLocked = about.IsLocked?.Invoke() == true;
        if (strip is not null)
        {
            bool isCalm = call is null || isLocked;
            strip.Sprite = isCalm ? Skins.Pill : Skins.GreenButton;
            time!.Style = (isCalm ? Lettering.OnBlue : Lettering.OnGreen) with { Size = 32 };
            time.Text = call ?? (about.SecondsLeft?.Invoke() is >= 1 and var left ? Utility.TimeDayHourStr(left) : I18N.GetText("ID646"));
        }
        if (about.Wears is { } wears) Icon.Sprite = Things.Portrait(wears());
        count?.Refresh();
        if (badge is not null) badge.Text = about.Badge!() ?? "";
        if (shine is not null) shine.Active = about.IsReady!();
        float? part = about.Arriving?.Invoke();
        isArriving = part is not null;
        Icon.Tint = isLocked || isArriving ? new(0.6f, 0.62f, 0.7f) : Colour.White;
        if (padlock is not null) padlock.Active = isLocked;
        if (bar is not null) (bar.Active, bar.Full) = (!isLocked, about.Full?.Invoke());
        if (part is not { } come) return;
        bar?.ShowPart(come);
        shown = null;
    }

    /// <summary>Moves the bar to where the player is now. Into a new stage it goes over the end of the last one, which is worth a cheer.</summary>
    public void FillUp()
    {
        if (bar is null || isArriving) return;
        var (done, of) = about.Progress!();
        var now = (done, of, Stage: about.Stage?.Invoke() ?? 0);
        if (now == shown) return;
        var before = shown;
        shown = now;
        if (before is not { } last) Begin(0);
        else if (about.Stage is null ? last.Of == of || done == 0 : now.Stage <= last.Stage) Begin(FillTime);
        else
        {
            bar.Show(last.Of, last.Of, FillTime);
            After(FillTime, Cheer);
            After(FullTime, () =>
            {
                if (shown != now) return;
                bar.Show(0, of);
                Begin(FillTime);
            });
        }

        void Begin(float seconds)
        {
            bar.Show(done, of, seconds);
            if (prize is null) return;
            var reward = about.Prize!();
            prize.Active = reward is not null;
            if (reward is null) return;
            ResLoadMgr.Instance.LoadPro(prize, reward.PropID, isGoldChange: true);
            prizeCount!.Text = UIAwardLay.AmountOf(reward);
        }
    }

    void Cheer()
    {
        Add(new RectNode { Offset = Icon.Offset, Components = [new Particles(Bursts.Flash), new Particles(Bursts.Merge)] }).Destroy(1);
        Icon.Pulse();
    }
}
