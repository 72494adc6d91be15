namespace Tumbletray.Game;

/// <summary>
/// The column of event buttons at one edge of the hall. It shows up to four of them, so that the home stays visible. If there are more,
/// three are visible at a time and an arrow scrolls to the rest.
/// </summary>
sealed class EventColumn : RectNode
{
    const int MaxVisible = 4;
    const float Gap = 20, Margin = 14, ArrowHeight = 112, ScrollSeconds = 0.4f;

    /// <summary>The distance by which badges and glows may extend beyond the column.</summary>
    const float Overhang = 50;

    readonly EventButton[] buttons;
    readonly HallButtonInfo[] descriptions;
    readonly ButtonScrollView scrollView;
    readonly GameButton scrollButton;
    readonly Image arrow;
    readonly RedDot hiddenButtonsDot;
    readonly HashSet<string> preloadedNames = [];
    SpritePreloader? preloading;
    bool hasRefreshed;

    public EventColumn(HallSide side, HallQueue queue)
    {
        descriptions =
        [
            .. Participants.Collect<IHallButton, HallButtonInfo>("hall", feature => [DescriptionOf(feature)])
                .Where(description => description.Side == side)
                .OrderBy(static description => description.SortOrder),
        ];
        buttons = [.. descriptions.Select(static description => new EventButton(description) { Active = false })];
        Anchor = side == HallSide.Left ? Anchor.LeftStretch : Anchor.RightStretch;
        Pivot = new(side == HallSide.Left ? 0 : 1, 0.5f);
        Size = new(EventButton.CellSize.X + 2 * Margin, 0);
        Children =
        [
            scrollView = new ButtonScrollView(buttons)
            {
                // Instead of soft ends, the buttons fade out one by one.
                FadeLength = 0, Content = new Stack { Vertical = true, Gap = Gap, Padding = new(0, Overhang, 0, 0), Children = buttons },
            },
            scrollButton = new GameButton(Skins.BlueButton, ScrollOn)
            {
                Anchor = Anchor.Top, Size = new(124, ArrowHeight),
                Children =
                [
                    arrow = new Image { Sprite = Things.SpriteOf("arrow"), Size = new(76), Offset = new(0, 9) },
                    hiddenButtonsDot = new RedDot(CountHiddenPending) { Anchor = Anchor.TopRight, Offset = new(-6, -6) },
                ],
            },
        ];
        this.EachSecond(Refresh);

        HallButtonInfo DescriptionOf(IHallButton feature) =>
            feature is IHallEvent hallEvent ? queue.WithIntroduction(hallEvent, feature.HallButton) : feature.HallButton;
    }

    /// <summary>
    /// Whether the progress bars wait for the rewards of the last level to land. Until then, they show how things were before that level.
    /// </summary>
    public bool HoldsProgress { get; set; }

    static float ButtonSpacing => EventButton.CellSize.Y + Gap;

    bool NeedsScrolling => buttons.Count(static button => button.Active) > Math.Min(MaxVisible, (int)((Height + Gap) / ButtonSpacing));

    /// <summary>The height of the buttons that are visible together with the arrow, including the gap to the next button.</summary>
    float PageHeight => Math.Clamp((int)((Height - ArrowHeight) / ButtonSpacing), 1, MaxVisible - 1) * ButtonSpacing;

    /// <summary>
    /// Returns the place where a reward lands, or null if this column has no button for it. If the button is scrolled out of view, that is
    /// the arrow.
    /// </summary>
    public RectNode? FlightTargetOf(HallPlace place)
    {
        if (ButtonOf(place) is not { } button) return null;
        return IsScrolledIntoView(button) ? button.Icon : scrollButton;
    }

    /// <summary>Relies on <see cref="ButtonScrollView"/>, which fades buttons out as they leave the view.</summary>
    static bool IsScrolledIntoView(EventButton button) => button.Alpha > 0.5f;

    /// <summary>Updates the progress bar of a button on which a reward has landed.</summary>
    public void UpdateProgress(HallPlace place) => ButtonOf(place)?.UpdateProgress();

    EventButton? ButtonOf(HallPlace place)
    {
        int index = Array.FindIndex(descriptions, description => description.FlightTargets.Contains(place));
        return index >= 0 && buttons[index].Active ? buttons[index] : null;
    }

    void Refresh()
    {
        for (int i = 0; i < buttons.Length; i++)
        {
            var button = buttons[i];
            var description = descriptions[i];
            bool wasActive = button.Active;
            Guarded.Run("hall", () => button.Active = description.IsShown());
            if (!button.Active) continue;
            if (!wasActive && hasRefreshed) ShowNewButton(button);
            Guarded.Run("hall", button.Refresh);
            Guarded.Run("hall", () => button.UpdateProgress(HoldsProgress));
        }
        hasRefreshed = true;
        float pageHeight = PageHeight;
        bool needsScrolling = NeedsScrolling;
        scrollButton.Active = needsScrolling;
        scrollButton.Offset = new(0, -pageHeight - ArrowHeight / 2 - 8);
        scrollView.Inset = new(-Overhang, -Overhang, -Overhang, needsScrolling ? Height - pageHeight + Gap / 2 : 0);
        scrollView.SetScrollable(needsScrolling);
        arrow.Angles = new(0, 0, scrollView.IsAtEnd ? -90 : 90);    // up or down
        hiddenButtonsDot.Refresh();
        PreloadScenery();
    }

    /// <summary>Lets a new button grow in the open hall, once its pictures are ready.</summary>
    static void ShowNewButton(EventButton button)
    {
        Host.Current.PendingViews.Add(button);
        button.Scale = Vector3.Zero;
        button.ScaleTo(1, 0.3f, Ease.OutBack);
    }

    /// <summary>
    /// Draws the landscapes to which the buttons lead in advance, one at a time, because each takes some seconds the first time.
    /// </summary>
    void PreloadScenery()
    {
        if (!IsVisible || preloading is { IsReady: false }) return;
        preloading?.Destroy();
        preloading = null;
        for (int i = 0; i < buttons.Length; i++)
        {
            if (!buttons[i].Active || descriptions[i].SceneryToPreload is not { } sceneryName) continue;
            bool isNew = preloadedNames.Add(sceneryName);
            if (!isNew) continue;
            const int orderBehindSky = 0;
            if (Sceneries.Create(sceneryName).Landscape is { } landscape) preloading = Add(new SpritePreloader([landscape]) { Order = orderBehindSky });
            return;
        }
    }

    /// <summary>Scrolls to the next buttons, or from the end back to the top.</summary>
    void ScrollOn()
    {
        scrollView.ScrollTo(scrollView.IsAtEnd ? Vector2.Zero : scrollView.Scroll + new Vector2(0, PageHeight), ScrollSeconds);
        After(ScrollSeconds, Refresh);
    }

    /// <summary>Returns the number of things that wait behind buttons which are out of view.</summary>
    int CountHiddenPending() => buttons.Where(static button => button.Active && !IsScrolledIntoView(button)).Sum(static button => button.PendingCount);

    /// <summary>
    /// The scroll view of the column. It reacts to touches only if there is something to scroll. Otherwise they reach the home behind it.
    /// </summary>
    sealed class ButtonScrollView(EventButton[] buttons) : ScrollView
    {
        const float FadeDistance = 90;

        public bool IsAtEnd => Scroll.Y > ScrollRange.Y - 1;

        public void SetScrollable(bool isScrollable)
        {
            Touchable = ClipsContent = isScrollable;
            if (!isScrollable) Scroll = Vector2.Zero;
            FadeEnds();
        }

        protected override bool AcceptsDrag(Touch touch) => Touchable && base.AcceptsDrag(touch);

        protected override void OnScrolled() => FadeEnds();

        void FadeEnds()
        {
            float from = Scroll.Y, to = from + Height;
            foreach (var button in buttons)
            {
                if (!button.Active) continue;
                float top = -button.Position.Y - button.Height / 2, bottom = top + button.Height;
                button.Alpha = Math.Clamp(1 - MathF.Max(from - top, bottom - to) / FadeDistance, 0, 1);
            }
        }
    }
}
