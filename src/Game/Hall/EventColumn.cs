namespace Tumbletray.Game;

/// <summary>
/// The buttons along one edge of the hall: those that have something to show, from the top down. Four leave the home in sight; of more
/// three are seen at a time, and an arrow leads to the rest.
/// </summary>
sealed class EventColumn : RectNode
{
    const int Most = 4;
    const float Gap = 20, Margin = 14, ArrowHeight = 112, ScrollTime = 0.4f;

    /// <summary>Badges and light may reach so far beyond their column.</summary>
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

    /// <summary>While things of the last level are still on their way, bars stay as they were before it.</summary>
    public bool IsWaiting { get; set; }

    static float Each => EventButton.Room.Y + Gap;

    bool IsFull => buttons.Count(static button => button.Active) > Math.Min(Most, (int)((Height + Gap) / Each));

    /// <summary>What is seen at a time beside the arrow, with the gap to the next button.</summary>
    float Page => Math.Clamp((int)((Height - ArrowHeight) / Each), 1, Most - 1) * Each;

    /// <summary>For a button that is scrolled away it is the arrow that leads there.</summary>
    public RectNode? LandingOf(PosType type) => ButtonOf(type) is { } button ? IsInSight(button) ? button.Icon : more : null;

    static bool IsInSight(EventButton button) => button.Alpha > 0.5f;

    /// <summary>Something has landed there.</summary>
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

    /// <summary>Into an open hall a button comes with its picture; its plate would be there before that.</summary>
    void Arrive(EventButton button)
    {
        if (button.Icon.Sprite is not { } sprite) return;
        button.Scale = Vector3.Zero;
        var picture = Add(new DrawnAhead([sprite]));
        button.Run(Come());

        IEnumerator<Wait> Come()
        {
            // It is asked when it is first drawn.
            yield return Wait.Frame;
            yield return Wait.Frame;
            yield return Wait.Until(() => picture.IsReady);
            picture.Destroy();
            button.ScaleTo(1, 0.3f, Ease.OutBack);
        }
    }

    /// <summary>One landscape after the other, for they take some seconds the first time.</summary>
    void DrawAhead()
    {
        if (!IsSeen || drawing is { IsReady: false }) return;
        drawing?.Destroy();
        drawing = null;
        var places = abouts.Where((_, i) => buttons[i].Active).Select(static about => about.Opens);
        if (places.FirstOrDefault(place => place is not null && drawn.Add(place)) is not { } next) return;
        if (Moods.Of(next).Landscape is { } landscape) drawing = Add(new DrawnAhead([landscape]) { Order = 0 });
    }

    /// <summary>On to the rest, or back to the top.</summary>
    void Turn()
    {
        roll.ScrollTo(roll.IsAtEnd ? Vector2.Zero : roll.Scroll + new Vector2(0, Page), ScrollTime);
        After(ScrollTime, Show);
    }

    /// <summary>What waits behind buttons that can't be seen.</summary>
    int Hidden() => buttons.Where(static button => button.Active && !IsInSight(button)).Sum(static button => button.Waiting);

    /// <summary>Catches fingers only while there is something to scroll; else they reach the home behind it.</summary>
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
