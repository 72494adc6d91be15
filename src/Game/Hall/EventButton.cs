namespace Tumbletray.Game;

/// <summary>
/// A <see cref="HallButton"/> on the screen: its emblem, a plate with progress and countdown below it, and a badge in the corner. The
/// <see cref="EventColumn"/> updates it.
/// </summary>
sealed class EventButton : ButtonAnimation
{
    const float FillTime = 0.5f, FullTime = 0.8f, PlateWidth = 164, LineHeight = 38, Lip = 16;

    /// <summary>The position of a badge's right end, relative to the upper right corner.</summary>
    static readonly Vector2 corner = new(2, -12);

    public static readonly Vector2 Room = new(164, 220);

    readonly HallButton about;
    readonly float below, aside;
    readonly Image? plate, badge, shine, padlock;
    readonly Label? word, letters, worth;
    readonly ProgressBar? bar;
    readonly UIAwardLay? prize;
    readonly UIReadDot? dot;
    (long Done, long Of, int Stage)? shown;
    int rank;
    bool isArriving, isNew;

    public EventButton(HallButton about)
    {
        this.about = about;
        (Clicked, Size) = (about.Clicked, Room);
        bool hasWord = about.SecondsLeft is not null || about.Call is not null, hasBar = about.Progress is not null || about.Worth is not null;
        int lines = (hasWord ? 1 : 0) + (hasBar ? 1 : 0);
        below = lines > 0 ? lines * LineHeight + Lip : 0;
        float size = MathF.Min(Room.Y - below, 152), up = MathF.Max(below + size / 2 - Room.Y / 2, 0);
        if (about.IsReady is not null)
        {
            shine = new Image(Bits.Glow) { Size = new(210), Offset = new(0, up), Tint = new(1, 0.95f, 0.6f), Active = false };
            Add(shine.Repeat(Reactions.Beat));
        }
        // A text in the corner needs room, so the emblem moves aside.
        bool hasLetters = about.Badge is not null || about.Rank is not null;
        aside = about.Prize is not null ? -34 : hasLetters ? -16 : 0;
        Icon = Add(new Image { Sprite = Things.Portrait(about.Thing), Size = new(size), Offset = new(aside, up) });
        if (about.Prize is not null) prize = Add(new UIAwardLay(width: 104) { Offset = new(42, up + 4) });
        if (lines > 0) plate = Add(new Image { Anchor = Anchor.Bottom });
        Vector2 firstLine = new(0, -Lip / 2 - LineHeight / 2);
        if (about.Progress is not null)
            bar = plate!.Add(new ProgressBar { Anchor = Anchor.Top, Size = new(PlateWidth - 12, LineHeight + 6), Offset = firstLine });
        if (about.Worth is not null)
            worth = plate!.Add(new Label("", Lettering.OnOrange with { Size = 44 }) { Anchor = Anchor.Top, Offset = firstLine, Wrap = false });
        if (hasWord) word = plate!.Add(new Label { SmallestSize = 28, Wrap = false });
        if (about.IsLocked is not null) padlock = Add(new Image { Sprite = Things.Portrait("lock"), Size = new(88), Offset = new(44, up - 38) });
        if (hasLetters)
        {
            badge = Add(new Image { Anchor = Anchor.TopRight, Pivot = new(1, 0.5f), Offset = corner - new Vector2(0, 28) });
            letters = badge.Add(new Label("", Lettering.OnBlue with { Size = 32 }) { Offset = new(0, 4), Wrap = false });
        }
        else if (about.Dot is { } type) dot = Add(new UIReadDot(type) { Anchor = Anchor.TopRight, Pivot = new(1, 0.5f), Offset = corner });
        else if (about.Waiting is { } waiting) dot = Add(new UIReadDot(waiting) { Anchor = Anchor.TopRight, Pivot = new(1, 0.5f), Offset = corner });
    }

    /// <summary>The emblem, on which rewards land.</summary>
    public Image Icon { get; }

    /// <summary>The number of things that wait for the player behind this button.</summary>
    public int Waiting => isNew ? 1
        : about.Waiting is { } waiting ? waiting()
        : about.Dot is { } dot ? GameController.Instance.ReadDotMgr.Count(dot)
        : 0;

    /// <summary>Updates everything except the progress bar.</summary>
    public void Show()
    {
        isNew = about.IsNew?.Invoke() == true;
        string? call = isNew ? I18N.GetText("ID32") : about.Call?.Invoke();
        bool isLocked = !isNew && about.IsLocked?.Invoke() == true;
        float? part = isNew ? null : about.Arriving?.Invoke();
        isArriving = part is not null;
        ShowPlate(call, isLocked);
        if (prize is not null) (prize.Alpha, Icon.Offset) = (isNew ? 0 : 1, Icon.Offset with { X = isNew ? 0 : aside });
        if (badge is not null) badge.Active = false;
        if (isNew) return;
        if (bar is not null) bar.Full = about.Full?.Invoke();
        if (about.Wears is { } wears) Icon.Sprite = Things.Portrait(wears());
        // The dot can change when a new day begins, without a call to UpdateDot.
        dot?.Refresh();
        ShowBadge();
        if (shine is not null) shine.Active = about.IsReady!();
        Icon.Tint = isLocked || isArriving ? new(0.6f, 0.62f, 0.7f) : Colour.White;
        if (padlock is not null) padlock.Active = isLocked;
        if (part is not { } come) return;
        bar?.ShowPart(come);
        shown = null;
    }

    /// <param name="call">The word that replaces everything else on the plate, or null.</param>
    void ShowPlate(string? call, bool isLocked)
    {
        bool invites = call is not null && !isLocked;
        string? next = about.Worth?.Invoke();
        bool isWordOnly = call is not null || next == "", isBelowLine = !isWordOnly && (bar is not null || worth is not null);
        if (plate is not null)
        {
            plate.Sprite = invites ? Skins.GreenButton : Skins.Pill;
            (plate.Size, plate.Offset) = (new(PlateWidth, isWordOnly ? LineHeight + Lip : below), new(0, below / 2));
        }
        if (word is not null)
        {
            word.Style = (invites ? Lettering.OnGreen : Lettering.OnBlue) with { Size = 36, OutlineWidth = 0.11f };
            word.Inset = new(4, isBelowLine ? LineHeight + Lip / 2 : 0, 4, 5);
            word.Text = call ?? (about.SecondsLeft?.Invoke() is >= 1 and var left ? Utility.TimeBriefStr(left) : I18N.GetText("ID646"));
        }
        if (bar is not null) bar.Active = call is null;
        if (worth is not null) (worth.Active, worth.Text) = (!isWordOnly, next!);
    }

    void ShowBadge()
    {
        if (badge is null || letters is null) return;
        letters.Text = about.Rank is { } place ? Ranked(place()) : about.Badge!() ?? "";
        bool calls = Waiting > 0;
        badge.Active = letters.Text != "" || calls;
        // Long words must not extend beyond the screen.
        float small = MathF.Min(1, (Room.X - 16) / MathF.Max(letters.Width, 1));
        letters.Scale = new(small);
        // A number of waiting things is shown as a red dot, as on all other buttons.
        bool isDot = calls && letters.Text is { Length: 1 or 2 } text && text.All(char.IsAsciiDigit);
        letters.Style = (calls ? Lettering.OnRed : Lettering.OnBlue) with { Size = 32 };
        letters.Offset = new(0, isDot ? 0 : 4);
        badge.Sprite = isDot ? Skins.RedDot : calls ? Skins.RedButton : Skins.BlueButton;
        badge.Size = isDot ? new(56) : new(MathF.Max(letters.Width * small + 22, 52), 54);
    }

    /// <summary>
    /// Moves the progress bar to the player's current progress. When a new stage has begun, the bar first runs to the end of the old one,
    /// which is celebrated.
    /// </summary>
    public void FillUp()
    {
        if (bar is null || isArriving || isNew) return;
        var (done, of) = about.Progress!();
        var now = (done, of, Stage: about.Stage?.Invoke() ?? 0);
        if (now == shown) return;
        var before = shown;
        shown = now;
        if (before is not { } last)
        {
            Begin(0);
            return;
        }
        bool isNextStage = about.Stage is null ? last.Of != of && done != 0 : now.Stage > last.Stage;
        if (!isNextStage)
        {
            Begin(FillTime);
            return;
        }
        bar.Show(last.Of, last.Of, FillTime);
        After(FillTime, Cheer);
        After(FullTime, () =>
        {
            if (shown != now) return;
            bar.Show(0, of);
            Begin(FillTime);
        });

        void Begin(float seconds)
        {
            bar.Show(done, of, seconds);
            if (prize is null) return;
            var next = about.Prize!();
            prize.Active = next is not null;
            if (next is not null) prize.Init(next);
        }
    }

    /// <summary>
    /// Returns the text for the player's place. If it has changed since the last update, the button shows by how many places.
    /// </summary>
    string Ranked(int now)
    {
        int by = rank > 0 && now > 0 ? rank - now : 0;
        rank = now;
        if (by != 0)
        {
            var sign = Add(new Image(by > 0 ? Skins.GreenButton : Skins.RedButton)
            {
                Size = new(128, 72), Offset = Icon.Offset,
                Children =
                [
                    new Image(Things.Portrait("arrow")) { Size = new(46), Offset = new(-32, 4), Angles = new(0, 0, by > 0 ? -90 : 90) },
                    new Label($"{Math.Abs(by)}", Lettering.OnGreen with { Size = 42 }) { Offset = new(22, 6) },
                ],
            });
            sign.ScaleTo(1, 0.4f, Ease.OutBack).From(0);
            sign.OffsetToY(Icon.Offset.Y + (by > 0 ? 60 : -60), 1, Ease.InQuad).Delay(0.8f);
            sign.FadeTo(0, 0.5f).Delay(1.3f);
            sign.Destroy(2);
        }
        return now > 0 ? $"#{now}" : "?";
    }

    void Cheer()
    {
        Add(new RectNode { Offset = Icon.Offset, Components = [new Particles(Bursts.Flash), new Particles(Bursts.Merge)] }).Destroy(1);
        Icon.Pulse();
    }
}
