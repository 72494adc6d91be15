namespace Tumbletray.Game;

/// <summary>
/// A long list in which one row is the player's own. While that is out of sight, it stands at the edge behind which it lies; a
/// touch brings the list there. Buttons lead to both ends as long as the player moves about.
/// <code>new RankList&lt;PlayerRow&gt;(() => new("star"), (row, i) => row.Show(i + 1, ranks[i], i == own)) { Anchor = Anchor.Fill }</code>
/// A <see cref="Head"/> lies above the first row, moves along with the rows and may show the best in its own way.
/// </summary>
public sealed class RankList<TRow> : RectNode where TRow : RectNode
{
    const float Jump = 0.5f, ButtonsStay = 5;

    /// <summary>So much of the last row is cut off while it would look out below the pinned one's round corners.</summary>
    const float Corner = 30;

    readonly ListView<RectNode> list;
    readonly TRow ownRow;
    readonly Button pinned, up, down;
    readonly Action<TRow, int> fill;
    int count, own = -1;
    float seen;
    double movedAt = double.MinValue;

    public RankList(Func<TRow> make, Action<TRow, int> fill, float rowHeight = PlayerRow.High)
    {
        this.fill = fill;
        Children =
        [
            list = new ListView<RectNode>(kind => kind == 1 ? Head! : make(), Fill)
            {
                Anchor = Anchor.Fill, KindOf = line => IsHead(line) ? 1 : 0, HeightOf = line => IsHead(line) ? HeadHeight : rowHeight, Gap = 12, Margin = 12,
            },
            pinned = new ButtonAnimation { Clicked = ScrollToOwn, Size = new(0, rowHeight), Active = false, Children = [ownRow = make()] },
            up = Arrow(-90, () => ScrollTo(0)),
            down = Arrow(90, () => ScrollTo(Count - 1)),
        ];
        ownRow.Anchor = Anchor.Fill;
        ownRow.Size = Vector2.Zero;
        ownRow.TouchThrough = true;
    }

    public RectNode? Head { get; init; }

    public float HeadHeight { get; init; }

    /// <summary>So many of the best are shown by the head, not in rows.</summary>
    public int InHead { get; init; }

    /// <summary>How many there are.</summary>
    public int Count => count;

    bool IsHead(int line) => line == 0 && Head is not null;

    /// <summary>On which line of the list one of them is.</summary>
    int LineOf(int index) => Head is null ? index : Math.Max(index - InHead + 1, 0);

    void Fill(RectNode row, int line)
    {
        if (row is TRow shown && row != Head) fill(shown, Head is null ? line : line + InHead - 1);
    }

    /// <param name="own">The player's row, if it is among them.</param>
    public void Show(int count, int own = -1)
    {
        (this.count, this.own) = (count, own);
        list.Count = count == 0 ? 0 : LineOf(count - 1) + 1;
        if (own >= 0) fill(ownRow, own);
        Place();
    }

    public void ScrollTo(int index, float seconds = Jump) => list.ScrollTo(LineOf(index), seconds);

    void ScrollToOwn() => ScrollTo(own);

    static Button Arrow(float angle, Action clicked) => new ButtonAnimation(Skins.BlueButton, clicked)
    {
        Anchor = angle < 0 ? Anchor.TopRight : Anchor.BottomRight, Size = new(110, 112), Offset = new(-70, angle < 0 ? -80 : 80), Active = false,
        Children = [new Image { Sprite = Things.Portrait("arrow"), Size = new(76), Offset = new(0, 8), Angles = new(0, 0, angle) }],
    };

    protected override void OnLateUpdate()
    {
        double now = Host.Current.Clock.RealNow;
        if (seen != list.Scroll.Y) movedAt = now;
        seen = list.Scroll.Y;
        Place();
        bool isMoving = now - movedAt < ButtonsStay && list.Range.Y > Height;
        up.Active = isMoving && seen > Height / 2;
        down.Active = isMoving && seen < list.Range.Y - Height / 2;
    }

    void Place()
    {
        int line = LineOf(own);
        pinned.Active = own >= 0 && own < count && (IsHead(line) ? list.Scroll.Y > HeadHeight / 2 : !list.IsInSight(line));
        bool isAbove = pinned.Active && list.IsBefore(line);
        list.Inset = new(0, 0, 0, pinned.Active && !isAbove ? Corner : 0);
        if (!pinned.Active) return;
        pinned.Anchor = isAbove ? Anchor.TopStretch : Anchor.BottomStretch;
        pinned.Pivot = new(0.5f, isAbove ? 1 : 0);
    }
}
