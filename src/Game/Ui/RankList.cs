namespace Tumbletray.Game;

/// <summary>
/// A long list in which one row is the player's own. While that is out of sight, it stands at the edge behind which it lies; a
/// touch brings the list there. Buttons lead to both ends as long as the player moves about.
/// <code>new RankList&lt;PlayerRow&gt;(() => new("star"), (row, i) => row.Show(i + 1, ranks[i], i == own)) { Anchor = Anchor.Fill }</code>
/// </summary>
public sealed class RankList<TRow> : RectNode where TRow : RectNode
{
    const float Jump = 0.5f, ButtonsStay = 5;

    readonly ListView<TRow> list;
    readonly TRow ownRow;
    readonly Button pinned, up, down;
    readonly Action<TRow, int> fill;
    int own = -1;
    float seen;
    double movedAt = double.MinValue;

    public RankList(Func<TRow> make, Action<TRow, int> fill, float rowHeight = PlayerRow.High)
    {
        this.fill = fill;
        Children =
        [
            list = new ListView<TRow>(_ => make(), fill) { Anchor = Anchor.Fill, RowHeight = rowHeight, Gap = 12, Margin = 12 },
            pinned = new ButtonAnimation { Clicked = ScrollToOwn, Size = new(0, rowHeight), Active = false, Children = [ownRow = make()] },
            up = Arrow(-90, () => ScrollTo(0)),
            down = Arrow(90, () => ScrollTo(Count - 1)),
        ];
        ownRow.Anchor = Anchor.Fill;
        ownRow.Size = Vector2.Zero;
    }

    /// <summary>How many rows there are.</summary>
    public int Count => list.Count;

    /// <param name="own">The player's row, if it is among them.</param>
    public void Show(int count, int own = -1)
    {
        this.own = own;
        list.Count = count;
        if (own >= 0) fill(ownRow, own);
        Place();
    }

    public void ScrollTo(int index, float seconds = Jump) => list.ScrollTo(index, seconds);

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
        pinned.Active = own >= 0 && !list.IsInSight(own);
        if (!pinned.Active) return;
        bool isAbove = list.IsBefore(own);
        pinned.Anchor = isAbove ? Anchor.TopStretch : Anchor.BottomStretch;
        pinned.Pivot = new(0.5f, isAbove ? 1 : 0);
    }
}
