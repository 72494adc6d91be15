namespace Tumbletray.Game;

/// <summary>
/// A tutorial hint about a part of the screen: a speech bubble with a tail that points at the part, and a tapping finger if wanted. Both
/// stand where they hide least. Lay this over the whole view. Call <see cref="Show"/> first, then <see cref="PointAt"/> whenever the
/// part may have moved.
/// </summary>
public sealed class TutorialHint : RectNode
{
    const float ScreenMargin = 36, Padding = 48, TailWidth = 92, TailLength = 48, ContinueHeight = 70;

    /// <summary>Spare width for a line of text, so that rounding never wraps its last word.</summary>
    const float SpareWidth = 2;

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
            bubbleWithTail = new RectNode("bubble")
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
    /// <param name="endsWithAnyTap">Whether a tap anywhere on the screen continues. The bubble then says so.</param>
    public void Show(string textId, bool hasHand, bool endsWithAnyTap)
    {
        Active = true;
        Host.Current.PendingViews.Add(this);
        bubbleWithTail.Active = textId != "";
        hand.Active = hasHand;
        continueText.Active = endsWithAnyTap;
        lastTarget = null;
        bubbleSide = Vector2.Zero;
        text.SetText(textId);
        // Shrink the bubble around a single line of text.
        text.Size = new(MaxTextWidth, 0);
        text.Size = new(MathF.Min(text.Layout.Size.X + SpareWidth, MaxTextWidth), 0);
        float continueHeight = endsWithAnyTap ? ContinueHeight : 0;
        float minWidth = 0;
        if (endsWithAnyTap)
        {
            var oneLine = new Label(continueText.Text, continueText.Style) { Wrap = false };
            minWidth = MathF.Min(oneLine.UnstretchedSize.X + SpareWidth, MaxTextWidth);
        }
        bubble.Size = new(MathF.Max(text.Width, minWidth) + 2 * Padding, text.Height + 1.6f * Padding + continueHeight);
        text.Offset = new(0, 4 + continueHeight / 2);
        continueText.Size = new(bubble.Width - 2 * Padding, ContinueHeight);
        // With a fixed size, a longer translation shrinks to fit if the language changes.
        text.Size = text.Area.Size + new Vector2(0, Padding);
        // PointAt shows the hint as soon as it has a place.
        Alpha = 0;
        bubbleWithTail.ScaleTo(1, 0.3f, Ease.OutBack).From(0.6f).Unscaled();
    }

    /// <param name="target">The target's rectangle, in this node's units.</param>
    /// <param name="view">The view whose buttons, pictures and texts should stay visible.</param>
    /// <param name="objectAreas">The areas of board objects, to keep visible. All together they count as much as one button.</param>
    /// <param name="mentionedArea">A second area that the text refers to. It must stay visible.</param>
    public void PointAt(Area target, RectNode view, IEnumerable<Area>? objectAreas = null, Area? mentionedArea = null)
    {
        // A target that only pulsates doesn't move its bubble. One that is still growing does.
        bool isSteady = lastTarget is { } last && Vector2.Distance(last.Centre, target.Centre) < 2 && MathF.Abs(last.Width / target.Width - 1) < 0.15f;
        if (isSteady) return;
        lastTarget = target;
        Alpha = 1;
        var obstacles = ObstaclesIn(view, [.. objectAreas ?? []], mentionedArea);
        Area[] coveredAreas = bubbleWithTail.Active ? PlaceBubble(target, HiddenBy, target.Centre.X) : [];
        if (!hand.Active) return;
        const float bubbleWeight = 20;
        var handArea = PlaceHand(target, area => HiddenBy(area) + bubbleWeight * coveredAreas.Sum(covered => CoveredShare(area, covered)));
        if (!bubbleWithTail.Active) return;
        // The second area is that of the tail.
        var bubbleArea = coveredAreas[0];
        bool isHandOnBubble = CoveredShare(handArea, bubbleArea) > 0.05f;
        if (isHandOnBubble) MoveBubbleOffHand(target, bubbleArea, handArea, HiddenBy);

        // Returns how much of the obstacles a rectangle would hide, weighted by their importance.
        float HiddenBy(Area area) => obstacles.Sum(obstacle => obstacle.Weight * CoveredShare(obstacle.Area, area));
    }

    /// <summary>Returns the areas that should stay visible, with their importance.</summary>
    List<(Area Area, float Weight)> ObstaclesIn(RectNode view, Area[] objectAreas, Area? mentionedArea)
    {
        const float buttonWeight = 4, otherWeight = 1, mentionedWeight = 20;
        List<(Area, float)> obstacles = [];
        foreach (var part in view.Descendants<RectNode>())
            if (part is Image or Button or Label { Text: not "" } && part.IsLive && part.AncestorOrSelf<TutorialHint>() is null)
                obstacles.Add((AreaOf(part), part is Button ? buttonWeight : otherWeight));
        foreach (var area in objectAreas) obstacles.Add((area, buttonWeight / objectAreas.Length));
        if (mentionedArea is { } mentioned) obstacles.Add((mentioned, mentionedWeight));
        return obstacles;
    }

    /// <summary>
    /// Moves the bubble beside the hand if there is room. In a corner of the screen, moves it beyond the hand instead; its tail then only
    /// shows the direction.
    /// </summary>
    void MoveBubbleOffHand(Area target, Area bubbleArea, Area handArea, Func<Area, float> hiddenBy)
    {
        float halfWidth = bubbleArea.Width / 2;
        float besideHandX = handArea.Centre.X > target.Centre.X ? handArea.Min.X - halfWidth : handArea.Max.X + halfWidth;
        bool isOnScreen = MathF.Abs(besideHandX) < Area.Width / 2 - halfWidth - ScreenMargin;
        bool isAboveOrBelowTarget = MathF.Abs(besideHandX - target.Centre.X) < halfWidth;
        if (isOnScreen && isAboveOrBelowTarget)
        {
            PlaceBubble(target, hiddenBy, besideHandX);
            return;
        }
        bool isAboveTarget = bubbleArea.Centre.Y > target.Centre.Y;
        float beyondHandY = isAboveTarget ? handArea.Max.Y + bubbleArea.Height / 2 : handArea.Min.Y - bubbleArea.Height / 2;
        bubbleWithTail.Offset = bubbleWithTail.Offset with { Y = beyondHandY };
    }

    /// <summary>A possible position of the bubble and its tail.</summary>
    /// <param name="Side">The side of the target, as a unit vector.</param>
    /// <param name="Cost">The lower, the better.</param>
    readonly record struct Placement(Vector2 Side, Area Bubble, Area Tail, float Cost);

    /// <summary>
    /// Places the bubble and its tail where they hide least: above or below the target or, without a hand, also beside it. Keeps the bubble
    /// close, since a long tail would cut across the screen. Returns the area of the bubble, then that of the tail.
    /// </summary>
    /// <param name="centreX">The preferred centre of a bubble above or below the target.</param>
    Area[] PlaceBubble(Area target, Func<Area, float> hiddenBy, float centreX)
    {
        var best = Placements(target, hiddenBy, centreX).MinBy(static placement => placement.Cost);
        bubbleSide = best.Side;
        bubbleWithTail.Offset = best.Bubble.Centre;
        DrawTail(target, best);
        return [best.Bubble, best.Tail];
    }

    IEnumerable<Placement> Placements(Area target, Func<Area, float> hiddenBy, float centreX)
    {
        Vector2 up = new(0, 1), down = new(0, -1), right = new(1, 0), left = new(-1, 0);
        Vector2[] sides = hand.Active ? [up, down] : [up, down, right, left];
        foreach (var side in sides)
        {
            // Beside the target, the bubble may also stand a little higher or lower.
            float[] shifts = side.X == 0 ? [0] : [0, -0.5f, 0.5f];
            foreach (float shift in shifts)
                foreach (float tailShift in (float[])[0, 0.4f, -0.4f])
                    yield return PlacementAt(target, side, shift, tailShift, hiddenBy, centreX);
        }
    }

    /// <param name="shift">How far the bubble is moved up, relative to half its height.</param>
    /// <param name="tailShift">How far the tail is moved from the middle of the target's edge, relative to the length of that edge.</param>
    Placement PlacementAt(Area target, Vector2 side, float shift, float tailShift, Func<Area, float> hiddenBy, float centreX)
    {
        // Text that jumps around can't be read, so the bubble follows a moving target on the same side.
        const float sideChangeCost = 3;
        // Each is (1, 0) or (0, 1). As a factor, it keeps only the coordinate in its direction.
        Vector2 towardTarget = Vector2.Abs(side), alongEdge = Vector2.One - towardTarget;
        var halfSize = bubble.Area.Size / 2;
        // The bubble stays on the screen, and its tail doesn't begin at one of its corners.
        var maxCentre = Vector2.Max(Area.Size / 2 - halfSize - new Vector2(ScreenMargin), Vector2.Zero);
        var maxTailOffset = Vector2.Max(halfSize - new Vector2(TailWidth), Vector2.Zero);

        var preferredCentre = target.Centre + side * (target.Size / 2 + halfSize + new Vector2(TailLength))
            + new Vector2(alongEdge.X * (centreX - target.Centre.X), alongEdge.Y * shift * halfSize.Y);
        var centre = Vector2.Clamp(preferredCentre, -maxCentre, maxCentre);
        var tip = target.Centre + side * target.Size / 2 + alongEdge * tailShift * target.Size;
        var tailCentre = Vector2.Clamp(tip, centre - maxTailOffset, centre + maxTailOffset) * alongEdge + (tip + side * TailLength / 2) * towardTarget;
        var bubbleArea = Area.Around(centre, 2 * halfSize);
        // The tail is a wedge and covers only half its width on average.
        var tailArea = Area.Around(tailCentre, alongEdge * TailWidth / 2 + towardTarget * TailLength);

        // At the edge of the screen, the bubble can't keep its distance and may overlap the target.
        float overlap = MathF.Max(MathF.Abs(Vector2.Dot(preferredCentre - centre, side)) - TailLength / 2, 0);
        // The last three terms are small. Among equally good placements, they prefer a centred one above or below the target.
        float cost = overlap + hiddenBy(bubbleArea) + hiddenBy(tailArea)
            + MathF.Abs(tailShift) / 10 + MathF.Abs(shift) / 10 + MathF.Abs(side.X) / 2;
        bool changesSide = bubbleSide != Vector2.Zero && bubbleSide != side;
        return new(side, bubbleArea, tailArea, changesSide ? cost + sideChangeCost : cost);
    }

    /// <summary>Stretches the tail from the bubble's edge to the target.</summary>
    void DrawTail(Area target, Placement placement)
    {
        var side = placement.Side;
        Vector2 towardTarget = Vector2.Abs(side), alongEdge = Vector2.One - towardTarget;
        // The tail overlaps the bubble's rim, which is thicker at the bottom.
        float rimWidth = side.Y > 0 ? 23 : 15;
        var from = (placement.Tail.Centre - placement.Bubble.Centre) * alongEdge - side * (bubble.Area.Size / 2 - new Vector2(rimWidth));
        // The tip keeps a distance from the target's corners.
        var corner = Vector2.Min(new(20), target.Size / 2);
        var tip = Vector2.Clamp(placement.Tail.Centre, target.Min + corner, target.Max - corner) * alongEdge
            + (placement.Tail.Centre - side * TailLength / 2) * towardTarget;
        var to = tip - placement.Bubble.Centre;
        tail.Offset = from;
        tail.Size = new(TailWidth, (to - from).Length());
        tail.Angles = new(0, 0, MathF.Atan2(to.X - from.X, from.Y - to.Y) * 180 / MathF.PI);
    }

    /// <summary>
    /// Places the hand so that it taps the corner of the target where it hides least, preferably on the right. On large targets it taps
    /// further inside. Returns the area that the hand covers.
    /// </summary>
    Area PlaceHand(Area target, Func<Area, float> hiddenBy)
    {
        var screen = Area.Around(Vector2.Zero, Area.Size);
        var margin = Vector2.Min(Vector2.Clamp(target.Size - new Vector2(160), new(30), new(90)), target.Size * 0.36f);
        var toCorner = target.Size / 2 - margin;
        Vector2[] corners = [new(1, -1), new(-1, -1), new(1, 1), new(-1, 1)];
        var best = corners.MinBy(CostOf);
        hand.Offset = target.Centre + toCorner * best;
        // The hand is drawn for the lower right corner, (1, -1), and mirrored for the others.
        hand.Scale = new(best.X, -best.Y, 1);
        return HandAreaAt(best);

        float CostOf(Vector2 corner)
        {
            // Above all, the hand has to be on the screen.
            const float offScreenCost = 60;
            var handArea = HandAreaAt(corner);
            float preferenceForRight = corner.X / 2;
            return hiddenBy(handArea) + offScreenCost * (1 - CoveredShare(handArea, screen)) - preferenceForRight;
        }

        Area HandAreaAt(Vector2 corner) => Area.Around(target.Centre + toCorner * corner + handSize * corner / 2, handSize);
    }

    /// <summary>The fraction of a rectangle that lies inside another one.</summary>
    static float CoveredShare(Area part, Area cover)
    {
        var common = part.Intersect(cover);
        return common.IsEmpty ? 0 : common.Width * common.Height / (part.Width * part.Height);
    }
}
