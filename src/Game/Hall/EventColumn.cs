namespace Tumbletray.Game;

/// <summary>
/// The buttons along one edge of the hall: those that have something to show, from the top down. When there are more than find
/// room, the column scrolls, and its ends fade.
/// </summary>
sealed class EventColumn : ScrollView
{
    const float Gap = 12, Margin = 16, FadeOver = 90;

    readonly EventButton[] buttons;
    readonly HallButton[] abouts;

    public EventColumn(HallSide side)
    {
        abouts = [.. Features.Who<IHallButton>().Select(static feature => feature.HallButton).Where(about => about.Side == side).OrderBy(static about => about.Place)];
        buttons = [.. abouts.Select(static about => new EventButton(about) { Active = false })];
        (Anchor, Pivot) = side == HallSide.Left ? (Anchor.LeftStretch, new Vector2(0, 0.5f)) : (Anchor.RightStretch, new(1, 0.5f));
        Size = new(EventButton.Room.X + 2 * Margin, 0);
        Content = new Stack { Vertical = true, Gap = Gap, Padding = new(Margin, 0, Margin, 0), Children = buttons };
        this.EachSecond(Show);
    }

    /// <summary>While things of the last level are still on their way, bars stay as they were before it.</summary>
    public bool IsWaiting { get; set; }

    public RectNode? LandingOf(PosType type) => ButtonOf(type)?.Icon;

    /// <summary>Something has landed there.</summary>
    public void FillUp(PosType type) => ButtonOf(type)?.FillUp();

    EventButton? ButtonOf(PosType type)
    {
        int place = Array.FindIndex(abouts, about => about.Lands.Contains(type));
        return place >= 0 && buttons[place].Active ? buttons[place] : null;
    }

    /// <summary>Only a full column is there for fingers; else they reach the home behind it.</summary>
    protected override bool OnDragStart(Touch touch) => Range.Y > 0 && base.OnDragStart(touch);

    protected override void OnScrolled() => FadeEnds();

    void FadeEnds()
    {
        float from = Scroll.Y, to = from + Height;
        foreach (var button in buttons)
        {
            if (!button.Active) continue;
            float top = -button.Position.Y - button.Height / 2, bottom = top + button.Height;
            float beyond = MathF.Max(from - top, bottom - to);
            button.Alpha = Math.Clamp(1 - beyond / FadeOver, 0, 1);
        }
    }

    void Show()
    {
        for (int i = 0; i < buttons.Length; i++)
        {
            var (button, about) = (buttons[i], abouts[i]);
            Guarded.Run("hall", () => button.Active = about.IsShown());
            if (!button.Active) continue;
            Guarded.Run("hall", button.Show);
            if (!IsWaiting) Guarded.Run("hall", button.FillUp);
        }
        Touchable = Clips = Range.Y > 0;
        FadeEnds();
    }
}
