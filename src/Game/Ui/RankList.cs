namespace Tumbletray.Game;

/// <summary>
/// A long list in which one row is the player's own. While that row is out of sight, it is pinned to the edge behind which it lies, and a
/// tap on it scrolls the list there. While the player scrolls, buttons lead to both ends of the list.
/// <code>new RankList&lt;PlayerRow&gt;(() => new("star"), (row, i) => row.Show(i + 1, ranks[i], i == own)) { Anchor = Anchor.Fill }</code>
/// A <see cref="Head"/> above the first row scrolls along and may show the top ranks in its own way. <see cref="LineAbove"/> adds dividing
/// lines, for example below those who are promoted or win something.
/// </summary>
public sealed class RankList<TRow> : RectNode where TRow : RectNode
{
    const float ScrollSeconds = 0.5f, ArrowsStaySeconds = 5, LineHeight = 76, ArrowDistance = 46;

    /// <summary>The kinds of items in the list: a row for each rank, and the head.</summary>
    const int RowKind = 0, HeadKind = 1;

    readonly ListView<RectNode> list;
    readonly TRow ownRow;
    readonly Button pinned, up, down;
    readonly Action<TRow, int> fillRow;
    int count, ownIndex = -1;
    float lastScroll;
    double movedAt = double.MinValue;

    public RankList(Func<TRow> createRow, Action<TRow, int> fillRow, float rowHeight = PlayerRow.RowHeight)
    {
        this.fillRow = fillRow;
        Children =
        [
            list = new ListView<RectNode>(kind => kind == HeadKind ? Head! : new Slot(createRow(), rowHeight), Fill)
            {
                Anchor = Anchor.Fill, KindOf = item => IsHead(item) ? HeadKind : RowKind, Gap = 12, Margin = 12,
                HeightOf = item => IsHead(item) ? HeadHeight : rowHeight + (LineAbove?.Invoke(IndexOf(item)) is null ? 0 : LineHeight),
            },
            pinned = new GameButton
            {
                Tapped = ScrollToOwn, Size = new(0, rowHeight), Active = false, MirrorsForRtl = true, Children = [ownRow = createRow()],
            },
            up = CreateArrow(isUp: true, () => ScrollTo(0)),
            down = CreateArrow(isUp: false, () => ScrollTo(Count - 1)),
        ];
        ownRow.Anchor = Anchor.Fill;
        ownRow.Size = Vector2.Zero;
        ownRow.LetsTouchesThrough = true;
    }

    public RectNode? Head { get; init; }

    public float HeadHeight { get; init; }

    /// <summary>The number of top ranks that the head shows instead of rows.</summary>
    public int RanksInHead { get; set; }

    /// <summary>Returns the dividing line above a row, or null. Called again with each <see cref="Show"/>.</summary>
    public Func<int, RankLine?>? LineAbove { get; init; }

    /// <summary>The number of ranks, including those that the head shows.</summary>
    public int Count => count;

    bool IsHead(int item) => item == 0 && Head is not null;

    /// <summary>Returns the item that shows a rank. The head is item 0 and shows several.</summary>
    /// <param name="index">The index of the rank, from 0.</param>
    int ItemOf(int index) => Head is null ? index : Math.Max(index - RanksInHead + 1, 0);

    /// <summary>Returns the index of the rank that an item shows; for the head, that of its last one.</summary>
    int IndexOf(int item) => Head is null ? item : item + RanksInHead - 1;

    void Fill(RectNode row, int item)
    {
        // The head shows its content by itself.
        if (row is not Slot slot) return;
        int index = IndexOf(item);
        slot.SetLineAbove(LineAbove?.Invoke(index));
        fillRow(slot.Row, index);
    }

    /// <param name="ownIndex">The index of the player's own row; -1 if it isn't in the list.</param>
    public void Show(int count, int ownIndex = -1)
    {
        this.count = count;
        this.ownIndex = ownIndex;
        list.Count = count == 0 ? 0 : ItemOf(count - 1) + 1;
        if (ownIndex >= 0) fillRow(ownRow, ownIndex);
        UpdatePinnedRow();
    }

    /// <summary>How far below the upper edge a row currently begins, including the dividing line above it.</summary>
    public float StartInView(int index) => list.StartInView(ItemOf(index));

    public void ScrollTo(int index, float seconds = ScrollSeconds)
    {
        list.ScrollTo(ItemOf(index), seconds);
        // A jump isn't scrolling by the player, so it doesn't bring up the arrow buttons.
        if (seconds <= 0) lastScroll = list.Scroll.Y;
    }

    void ScrollToOwn() => ScrollTo(ownIndex);

    static Button CreateArrow(bool isUp, Action onTapped) => new GameButton(Skins.BlueButton, onTapped)
    {
        Anchor = isUp ? Anchor.Top : Anchor.Bottom, Size = new(170, 84), Offset = new(140, isUp ? -ArrowDistance : ArrowDistance), Active = false,
        Children = [new Image { Sprite = Things.SpriteOf("arrow"), Size = new(60), Offset = new(0, 6), Angles = new(0, 0, isUp ? -90 : 90) }],
    };

    protected override void OnLateUpdate()
    {
        double now = Host.Current.Clock.RealNow;
        if (lastScroll != list.Scroll.Y) movedAt = now;
        lastScroll = list.Scroll.Y;
        UpdatePinnedRow();
        bool areArrowsVisible = now - movedAt < ArrowsStaySeconds && list.ScrollRange.Y > Height;
        up.Active = areArrowsVisible && lastScroll > Height / 2;
        down.Active = areArrowsVisible && lastScroll < list.ScrollRange.Y - Height / 2;
    }

    void UpdatePinnedRow()
    {
        bool isInList = ownIndex >= 0 && ownIndex < count;
        int item = ItemOf(ownIndex);
        pinned.Active = isInList && IsOutOfView(item);
        if (!pinned.Active)
        {
            list.CoveredInsets = default;
            return;
        }
        bool isAbove = list.BeginsBeforeView(item);
        list.CoveredInsets = isAbove ? (pinned.Height, 0) : (0, pinned.Height);
        pinned.Anchor = isAbove ? Anchor.TopStretch : Anchor.BottomStretch;
        pinned.Pivot = new(0.5f, isAbove ? 1 : 0);
        // Keep the arrow buttons off the pinned row.
        up.Offset = up.Offset with { Y = -ArrowDistance - (isAbove ? pinned.Height : 0) };
        down.Offset = down.Offset with { Y = ArrowDistance + (isAbove ? 0 : pinned.Height) };
    }

    bool IsOutOfView(int item) => IsHead(item) ? list.Scroll.Y > HeadHeight / 2 : !list.IsFullyVisible(item);

    /// <summary>A row with room for a dividing line above it.</summary>
    sealed class Slot : RectNode
    {
        readonly RectNode lineArea;
        RankLine? shownLine;

        public Slot(TRow row, float rowHeight)
        {
            Row = row;
            row.Anchor = Anchor.BottomStretch;
            row.Pivot = new(0.5f, 0);
            row.Size = new(0, rowHeight);
            row.Offset = Vector2.Zero;
            Children =
            [
                row,
                lineArea = new RectNode("line") { Anchor = Anchor.TopStretch, Offset = new(0, -LineHeight / 2 + 4), Size = new(0, LineHeight) },
            ];
        }

        public TRow Row { get; }

        public void SetLineAbove(RankLine? line)
        {
            if (shownLine == line) return;
            shownLine = line;
            lineArea.Children = line is null ? [] : [CreateRibbon(line)];
        }

        static Image CreateRibbon(RankLine line)
        {
            var accent = Accent.Of(line.Colour);
            var text = new TextI18N(line.TextId, accent.TextStyle with { Size = 38 }, line.Args)
            {
                Inset = new(60, 4, 60, 14), SmallestSize = 32, Wrap = false,
            };
            return new(accent.Ribbon) { Anchor = Anchor.Fill, Children = [text] };
        }
    }
}

/// <summary>
/// A dividing line with text in a <see cref="RankList{TRow}"/>. The text explains the ranks above or below the line, for example who wins a
/// reward or moves up.
/// </summary>
public sealed record RankLine(string TextId, Colour Colour, params object[] Args)
{
    /// <summary>Compares the arguments one by one, so that refreshing the list doesn't rebuild an unchanged line.</summary>
    public bool Equals(RankLine? other) => other is not null && (TextId, Colour) == (other.TextId, other.Colour) && Args.SequenceEqual(other.Args);

    public override int GetHashCode() => HashCode.Combine(TextId, Colour);
}
