namespace Tumbletray.Game;

/// <summary>
/// The column of event buttons at one edge of the hall. It shows up to four of them, so that the home stays visible. If there are more,
/// three are visible at a time and an arrow scrolls to the rest.
/// </summary>
sealed class EventColumn : RectNode
{
    const int Most = 4;
    const float Gap = 20, Margin = 14, ArrowHeight = 112, ScrollTime = 0.4f;

    /// <summary>The distance by which badges and glows may extend beyond the column.</summary>
    const float Beyond = 50;

    readonly EventButton[] buttons;
    readonly HallButton[] abouts;
    readonly Roll roll;
    readonly ButtonAnimation more;
    readonly UIReadDot waiting;
    readonly HashSet<string> drawn = [];
    DrawnAhead? drawing;
    bool isOpen;

    public EventColumn(HallSide side, HallQueue queue)
    {
        abouts =
        [
            .. Features.Ask<IHallButton, HallButton>("hall", feature => [AboutOf(feature)])
                .Where(about => about.Side == side)
                .OrderBy(static about => about.Place),
        ];
        buttons = [.. abouts.Select(static about => new EventButton(about) { Active = false })];
        (Anchor, Pivot) = side == HallSide.Left ? (Anchor.LeftStretch, new Vector2(0, 0.5f)) : (Anchor.RightStretch, new(1, 0.5f));
        Size = new(EventButton.Room.X + 2 * Margin, 0);
        Children =
        [
            roll = new Roll(buttons) { Softness = 0, Content = new Stack { Vertical = true, Gap = Gap, Padding = new(0, Beyond, 0, 0), Children = buttons } },
            more = new ButtonAnimation(Skins.BlueButton, Turn)
            {
                Anchor = Anchor.Top, Size = new(124, ArrowHeight),
                Children =
                [
                    new Image { Sprite = Things.Portrait("arrow"), Size = new(76), Offset = new(0, 9) },
                    waiting = new UIReadDot(Hidden) { Anchor = Anchor.TopRight, Offset = new(-6, -6) },
                ],
            },
        ];
        this.EachSecond(Show);

        HallButton AboutOf(IHallButton feature) => feature is IHallEvent one ? queue.Invite(one, feature.HallButton) : feature.HallButton;
    }

    /// <summary>
    /// Whether rewards of the last level are still flying. Until they land, the progress bars show how things were before that level.
    /// </summary>
    public bool IsWaiting { get; set; }

    static float Each => EventButton.Room.Y + Gap;

    bool IsFull => buttons.Count(static button => button.Active) > Math.Min(Most, (int)((Height + Gap) / Each));

    /// <summary>The height of the buttons that are visible together with the arrow, including the gap to the next button.</summary>
    float Page => Math.Clamp((int)((Height - ArrowHeight) / Each), 1, Most - 1) * Each;

    /// <summary>
    /// Returns the place where a reward lands, or null if this column has no button for it. If the button is scrolled out of view, that is
    /// the arrow.
    /// </summary>
    public RectNode? LandingOf(PosType type) => ButtonOf(type) is { } button ? IsInSight(button) ? button.Icon : more : null;

    static bool IsInSight(EventButton button) => button.Alpha > 0.5f;

    /// <summary>Updates the progress bar of a button on which a reward has landed.</summary>
    public void FillUp(PosType type) => ButtonOf(type)?.FillUp();

    EventButton? ButtonOf(PosType type)
    {
        int place = Array.FindIndex(abouts, about => about.Lands.Contains(type));
        return place >= 0 && buttons[place].Active ? buttons[place] : null;
    }

    void Show()
    {
        for (int i = 0; i < buttons.Length; i++)
        {
            var (button, about) = (buttons[i], abouts[i]);
            bool wasThere = button.Active;
            Guarded.Run("hall", () => button.Active = about.IsShown());
            if (!button.Active) continue;
            if (!wasThere && isOpen) Arrive(button);
            Guarded.Run("hall", button.Show);
            if (!IsWaiting) Guarded.Run("hall", button.FillUp);
        }
        isOpen = true;
        float page = Page;
        bool isFull = IsFull;
        more.Active = isFull;
        more.Offset = new(0, -page - ArrowHeight / 2 - 8);
        roll.Inset = new(-Beyond, -Beyond, -Beyond, isFull ? Height - page + Gap / 2 : 0);
        roll.Rest(isFull);
        more.Children[0].Angles = new(0, 0, roll.IsAtEnd ? -90 : 90);
        waiting.Refresh();
        DrawAhead();
    }

    /// <summary>Shows a new button in the open hall only when its picture is ready. Otherwise its plate would appear first.</summary>
    void Arrive(EventButton button)
    {
        if (button.Icon.Sprite is not { } sprite) return;
        button.Scale = Vector3.Zero;
        var picture = Add(new DrawnAhead([sprite]));
        button.Run(Come());

        IEnumerator<Wait> Come()
        {
            // The picture is requested when it is first drawn.
            yield return Wait.Frame;
            yield return Wait.Frame;
            yield return Wait.Until(() => picture.IsReady);
            picture.Destroy();
            button.ScaleTo(1, 0.3f, Ease.OutBack);
        }
    }

    /// <summary>
    /// Draws the landscapes to which the buttons lead in advance, one at a time, because each takes some seconds the first time.
    /// </summary>
    void DrawAhead()
    {
        if (!IsSeen || drawing is { IsReady: false }) return;
        drawing?.Destroy();
        drawing = null;
        var places = abouts.Where((_, i) => buttons[i].Active).Select(static about => about.Opens);
        if (places.FirstOrDefault(place => place is not null && drawn.Add(place)) is not { } next) return;
        if (Moods.Of(next).Landscape is { } landscape) drawing = Add(new DrawnAhead([landscape]) { Order = 0 });
    }

    /// <summary>Scrolls to the next buttons, or from the end back to the top.</summary>
    void Turn()
    {
        roll.ScrollTo(roll.IsAtEnd ? Vector2.Zero : roll.Scroll + new Vector2(0, Page), ScrollTime);
        After(ScrollTime, Show);
    }

    /// <summary>Returns the number of things that wait behind buttons which are out of view.</summary>
    int Hidden() => buttons.Where(static button => button.Active && !IsInSight(button)).Sum(static button => button.Waiting);

    /// <summary>
    /// The scroll view of the column. It reacts to touches only if there is something to scroll. Otherwise they reach the home behind it.
    /// </summary>
    sealed class Roll(EventButton[] buttons) : ScrollView
    {
        const float FadeOver = 90;

        public bool IsAtEnd => Scroll.Y > Range.Y - 1;

        public void Rest(bool scrolls)
        {
            Touchable = Clips = scrolls;
            if (!scrolls) Scroll = Vector2.Zero;
            FadeEnds();
        }

        protected override bool OnDragStart(Touch touch) => Touchable && base.OnDragStart(touch);

        protected override void OnScrolled() => FadeEnds();

        void FadeEnds()
        {
            float from = Scroll.Y, to = from + Height;
            foreach (var button in buttons)
            {
                if (!button.Active) continue;
                float top = -button.Position.Y - button.Height / 2, bottom = top + button.Height;
                button.Alpha = Math.Clamp(1 - MathF.Max(from - top, bottom - to) / FadeOver, 0, 1);
            }
        }
    }
}
