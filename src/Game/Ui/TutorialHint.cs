namespace Tumbletray.Game;

/// <summary>
/// A tutorial hint about a part of the screen: a speech bubble with a tail that points at the part, and a tapping finger if wanted. Both
/// stand where they hide least. Lay this over the whole view. Call <see cref="SetText"/> first, then <see cref="PointAt"/> whenever the part
/// may have moved.
/// </summary>
public sealed class TutorialHint : RectNode
{
    const float ScreenMargin = 36, Padding = 48, TailWidth = 92, TailLength = 48, ContinueHeight = 70;

    /// <summary>The area that the hand covers, from its fingertip on.</summary>
    static readonly Vector2 handSize = new(200, 215);

    readonly RectNode bubbleWithTail;
    readonly Image bubble, tail;
    readonly TextI18N text, continueText;
    readonly TapHand hand;
    Area? lastTarget;

    /// <summary>The side of the target on which the bubble stands, as a unit vector. Zero until it has been placed.</summary>
    Vector2 bubbleSide;

    public TutorialHint()
    {
        Anchor = Anchor.Fill;
        LetsTouchesThrough = true;
        Active = false;
        Children =
        [
            bubbleWithTail = new RectNode("words")
            {
                Children =
                [
                    bubble = new Image(Skins.Bubble)
                    {
                        Children =
                        [
                            text = new TextI18N("", TextStyles.OnPanel with { Size = 54 }),
                            continueText = new TextI18N(TextId.TapToContinue, TextStyles.OnPanel with { Size = 42, Fill = 0x4A83F5 })
                            {
                                Anchor = Anchor.Bottom, Offset = new(0, 74), SmallestSize = 28, Wrap = false,
                            },
                        ],
                    },
                    tail = new Image(Skins.Pointer) { Pivot = new(0.5f, 1) },
                ],
            },
            hand = new TapHand(),
        ];
    }

    /// <summary>The maximum width of the text, in units. Choose less where the bubble has to fit beside a character.</summary>
    public float MaxTextWidth { get; init; } = 800;

    /// <param name="textId">The text's id; "" shows only the finger.</param>
    /// <param name="hasHand">Whether a finger taps the target.</param>
    /// <param name="endsAnywhere">Whether a tap anywhere continues. The bubble then says so.</param>
    public void SetText(string textId, bool hasHand, bool endsAnywhere)
    {
        Active = true;
        bubbleWithTail.Active = textId != "";
        hand.Active = hasHand;
        continueText.Active = endsAnywhere;
        lastTarget = null;
        bubbleSide = Vector2.Zero;
        text.SetKeyId(textId);
        // Shrink the bubble around a single line of text.
        text.Size = new(MaxTextWidth, 0);
        text.Size = new(MathF.Min(text.Layout.Size.X + 2, MaxTextWidth), 0);
        float continueHeight = endsAnywhere ? ContinueHeight : 0;
        float minWidth = endsAnywhere ? MathF.Min(new Label(continueText.Text, continueText.Style) { Wrap = false }.OwnSize.X + 2, MaxTextWidth) : 0;
        bubble.Size = new(MathF.Max(text.Width, minWidth) + 2 * Padding, text.Height + 1.6f * Padding + continueHeight);
        (text.Offset, continueText.Size) = (new(0, 4 + continueHeight / 2), new(bubble.Width - 2 * Padding, ContinueHeight));
        // With a fixed size, a longer translation shrinks to fit if the language changes.
        text.Size = text.Area.Size + new Vector2(0, Padding);
        Alpha = 0;
        bubbleWithTail.ScaleTo(1, 0.3f, Ease.OutBack).From(0.6f).Unscaled();
    }

    /// <param name="target">The target's rectangle, in this node's units.</param>
    /// <param name="view">The view whose buttons, pictures and texts should stay visible.</param>
    /// <param name="objects">Further areas to keep visible. All together they count as much as one button.</param>
    /// <param name="mentionedArea">A second area that the text refers to. It must stay visible.</param>
    public void PointAt(Area target, RectNode view, IEnumerable<Area>? objects = null, Area? mentionedArea = null)
    {
        // A target that only pulsates doesn't move its bubble. One that is still growing does.
        bool isSteady = lastTarget is { } last && Vector2.Distance(last.Centre, target.Centre) < 2 && MathF.Abs(last.Width / target.Width - 1) < 0.15f;
        if (isSteady) return;
        lastTarget = target;
        Alpha = 1;
        Area[] more = [.. objects ?? []];
        (Area Place, float Weight)[] others =
        [
            .. view.GetBelow<RectNode>()
                .Where(part => part is Image or Button or Label { Text: not "" } && part.IsLive && part.GetAbove<TutorialHint>() is null)
                .Select(part => (AreaOf(part), part is Button ? 4f : 1f)),
            .. more.Select(thing => (thing, 4f / more.Length)),
            .. mentionedArea is { } seen ? [(seen, 20f)] : ((Area, float)[])[],
        ];
        Area[] taken = bubbleWithTail.Active ? PlaceBubble(target, Hidden, target.Centre.X) : [];
        if (!hand.Active) return;
        var finger = PlaceHand(target, by => Hidden(by) + 20 * taken.Sum(part => CoveredShare(by, part)));
        if (!bubbleWithTail.Active || CoveredShare(finger, taken[0]) <= 0.05f) return;
        // The finger overlaps the bubble. Move the bubble beside the finger if there is room. In a corner of the screen, move it beyond the
        // finger instead; its tail then only shows the direction.
        float half = taken[0].Width / 2, aside = finger.Centre.X > target.Centre.X ? finger.Min.X - half : finger.Max.X + half;
        if (MathF.Abs(aside) < Area.Width / 2 - half - ScreenMargin && MathF.Abs(aside - target.Centre.X) < half) PlaceBubble(target, Hidden, aside);
        else
        {
            float high = taken[0].Height / 2, way = MathF.Sign(taken[0].Centre.Y - target.Centre.Y);
            bubbleWithTail.Offset = bubbleWithTail.Offset with { Y = (way > 0 ? finger.Max.Y : finger.Min.Y) + way * high };
        }

        // Returns how much of the other parts a rectangle would hide, weighted by their importance.
        float Hidden(Area by) => others.Sum(other => other.Weight * CoveredShare(other.Place, by));
    }

    /// <summary>
    /// Places the bubble and its tail where they hide least: above or below the target or, without a finger, also beside it. Keeps the
    /// bubble close, since a long tail would cut across the screen. Returns the areas that both cover.
    /// </summary>
    Area[] PlaceBubble(Area target, Func<Area, float> hiddenBy, float centreX)
    {
        var half = bubble.Area.Size / 2;
        var reach = Vector2.Max(Area.Size / 2 - half - new Vector2(ScreenMargin), Vector2.Zero);
        var foot = Vector2.Max(half - new Vector2(TailWidth), Vector2.Zero);
        Vector2[] sides = [new(0, 1), new(0, -1), new(1, 0), new(-1, 0)];
        // The penalty for changing sides. Text that jumps around can't be read, so the bubble follows a moving target on the same side.
        const float jump = 3;
        (bubbleSide, var body, var stalk) = (
            from way in hand.Active ? sides[..2] : sides
            let along = Vector2.Abs(new(way.Y, way.X))
            // Beside the target, the bubble may also stand a little higher or lower.
            from shift in way.X == 0 ? [0] : new[] { 0, -0.5f, 0.5f }
            let wished = target.Centre + way * (target.Size / 2 + half + new Vector2(TailLength))
                + new Vector2(along.X * (centreX - target.Centre.X), along.Y * shift * half.Y)
            let at = Vector2.Clamp(wished, -reach, reach)
            from part in new[] { 0, 0.4f, -0.4f }
            let tip = target.Centre + way * target.Size / 2 + along * part * target.Size
            let root = Vector2.Clamp(tip, at - foot, at + foot) * along + (tip + way * TailLength / 2) * Vector2.Abs(way)
            let bubble = Area.Around(at, 2 * half)
            let tail = Area.Around(root, along * TailWidth / 2 + Vector2.Abs(way) * TailLength)
            orderby MathF.Max(MathF.Abs(Vector2.Dot(wished - at, way)) - TailLength / 2, 0)
                + hiddenBy(bubble) + hiddenBy(tail)
                + MathF.Abs(part) / 10 + MathF.Abs(shift) / 10 + MathF.Abs(way.X) / 2
                + (bubbleSide != Vector2.Zero && bubbleSide != way ? jump : 0)
            select (way, bubble, tail)).First();

        bubbleWithTail.Offset = body.Centre;
        // The tail overlaps the bubble's rim, which is thicker at the bottom.
        Vector2 toward = Vector2.Abs(bubbleSide), aside = Vector2.One - toward, rim = Vector2.Min(new(20), target.Size / 2);
        Vector2 from = (stalk.Centre - body.Centre) * aside - bubbleSide * (half - new Vector2(bubbleSide.Y > 0 ? 23 : 15));
        Vector2 to = (Vector2.Clamp(stalk.Centre, target.Min + rim, target.Max - rim) * aside + (stalk.Centre - bubbleSide * TailLength / 2) * toward) - body.Centre;
        tail.Offset = from;
        tail.Size = new(TailWidth, (to - from).Length());
        tail.Angles = new(0, 0, MathF.Atan2(to.X - from.X, from.Y - to.Y) * 180 / MathF.PI);
        return [body, stalk];
    }

    /// <summary>
    /// Places the finger at the corner of the target where it hides least, preferably on the right. On large targets it taps further
    /// inside. Returns the area that the hand covers.
    /// </summary>
    Area PlaceHand(Area target, Func<Area, float> hiddenBy)
    {
        var screen = Area.Around(Vector2.Zero, Area.Size);
        var inner = target.Size / 2 - Vector2.Min(Vector2.Clamp(target.Size - new Vector2(160), new(30), new(90)), target.Size * 0.36f);
        var (at, way) = (
            from corner in new Vector2[] { new(1, -1), new(-1, -1), new(1, 1), new(-1, 1) }
            let tip = target.Centre + inner * corner
            let room = Area.Around(tip + handSize * corner / 2, handSize)
            orderby hiddenBy(room) + 60 * (1 - CoveredShare(room, screen)) - corner.X / 2
            select (tip, corner)).First();
        hand.Offset = at;
        hand.Scale = new(way.X, -way.Y, 1);
        return Area.Around(at + handSize * way / 2, handSize);
    }

    /// <summary>The fraction of a rectangle that lies inside another one.</summary>
    static float CoveredShare(Area part, Area cover)
    {
        var common = part.Intersect(cover);
        return common.IsEmpty ? 0 : common.Width * common.Height / (part.Width * part.Height);
    }
}
