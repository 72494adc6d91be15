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
    const float Jump = 0.5f, ButtonsStay = 5, LineHigh = 76, ArrowAt = 46;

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
            list = new ListView<RectNode>(kind => kind == 1 ? Head! : new Slot(make(), rowHeight), Fill)
            {
                Anchor = Anchor.Fill, KindOf = line => IsHead(line) ? 1 : 0, Gap = 12, Margin = 12,
                HeightOf = line => IsHead(line) ? HeadHeight : rowHeight + (LineAbove?.Invoke(IndexOf(line)) is null ? 0 : LineHigh),
            },
            pinned = new ButtonAnimation
            {
                Clicked = ScrollToOwn, Size = new(0, rowHeight), Active = false, Mirrors = true, Children = [ownRow = make()],
            },
            up = Arrow(-90, () => ScrollTo(0)),
            down = Arrow(90, () => ScrollTo(Count - 1)),
        ];
        ownRow.Anchor = Anchor.Fill;
        ownRow.Size = Vector2.Zero;
        ownRow.TouchThrough = true;
    }

    public RectNode? Head { get; init; }

    public float HeadHeight { get; init; }

    /// <summary>The number of top ranks that the head shows instead of rows.</summary>
    public int InHead { get; set; }

    /// <summary>Returns the dividing line above a row, or null. Called again with each <see cref="Show"/>.</summary>
    public Func<int, RankLine?>? LineAbove { get; init; }

    /// <summary>The number of ranks, including those that the head shows.</summary>
    public int Count => count;

    bool IsHead(int line) => line == 0 && Head is not null;

    /// <summary>Returns the list's line for a rank.</summary>
    int LineOf(int index) => Head is null ? index : Math.Max(index - InHead + 1, 0);

    int IndexOf(int line) => Head is null ? line : line + InHead - 1;

    void Fill(RectNode row, int line)
    {
        if (row is not Slot slot) return;
        int index = IndexOf(line);
        slot.Part(LineAbove?.Invoke(index));
        fill(slot.Row, index);
    }

    /// <param name="own">The index of the player's own row; -1 if it isn't in the list.</param>
    public void Show(int count, int own = -1)
    {
        (this.count, this.own) = (count, own);
        list.Count = count == 0 ? 0 : LineOf(count - 1) + 1;
        if (own >= 0) fill(ownRow, own);
        Place();
    }

    /// <summary>How far below the upper edge a row currently begins, including the dividing line above it.</summary>
    public float StartOf(int index) => list.StartOf(LineOf(index));

    public void ScrollTo(int index, float seconds = Jump)
    {
        list.ScrollTo(LineOf(index), seconds);
        // A jump isn't scrolling by the player, so it doesn't bring up the arrow buttons.
        if (seconds <= 0) seen = list.Scroll.Y;
    }

    void ScrollToOwn() => ScrollTo(own);

    static Button Arrow(float angle, Action clicked) => new ButtonAnimation(Skins.BlueButton, clicked)
    {
        Anchor = angle < 0 ? Anchor.Top : Anchor.Bottom, Size = new(170, 84), Offset = new(140, angle < 0 ? -ArrowAt : ArrowAt), Active = false,
        Children = [new Image { Sprite = Things.Portrait("arrow"), Size = new(60), Offset = new(0, 6), Angles = new(0, 0, angle) }],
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
        list.Behind = !pinned.Active ? default : isAbove ? (pinned.Height, 0) : (0, pinned.Height);
        if (!pinned.Active) return;
        pinned.Anchor = isAbove ? Anchor.TopStretch : Anchor.BottomStretch;
        pinned.Pivot = new(0.5f, isAbove ? 1 : 0);
        // Keep the arrow buttons off the player's own score.
        up.Offset = up.Offset with { Y = -ArrowAt - (isAbove ? pinned.Height : 0) };
        down.Offset = down.Offset with { Y = ArrowAt + (isAbove ? 0 : pinned.Height) };
    }

    /// <summary>A row with room for a dividing line above it.</summary>
    sealed class Slot : RectNode
    {
        readonly RectNode above;
        RankLine? shown;

        public Slot(TRow row, float high)
        {
            Row = row;
            row.Anchor = Anchor.BottomStretch;
            (row.Pivot, row.Size, row.Offset) = (new(0.5f, 0), new(0, high), Vector2.Zero);
            Children =
            [
                row,
                above = new RectNode("line") { Anchor = Anchor.TopStretch, Offset = new(0, -LineHigh / 2 + 4), Size = new(0, LineHigh) },
            ];
        }

        public TRow Row { get; }

        public void Part(RankLine? line)
        {
            if (shown == line) return;
            shown = line;
            above.Children = line is null ? [] : [Ribbon(line)];
        }

        static Image Ribbon(RankLine line)
        {
            var accent = Accent.Of(line.Colour);
            var word = new TextI18N(line.TextId, accent.Letters with { Size = 38 }, line.Args) { Inset = new(60, 4, 60, 14), SmallestSize = 32, Wrap = false };
            return new(accent.Ribbon) { Anchor = Anchor.Fill, Children = [word] };
        }
    }
}

/// <summary>
/// A dividing line with text in a <see cref="RankList{TRow}"/>. The text explains the ranks above or below the line, for example who wins a
/// prize or moves up.
/// </summary>
public sealed record RankLine(string TextId, Colour Colour, params object[] Args)
{
    /// <summary>Compares the arguments one by one, so that refreshing the list doesn't rebuild an unchanged line.</summary>
    public bool Equals(RankLine? other) => other is not null && (TextId, Colour) == (other.TextId, other.Colour) && Args.SequenceEqual(other.Args);

    public override int GetHashCode() => HashCode.Combine(TextId, Colour);
}
