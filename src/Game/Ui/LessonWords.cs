namespace Tumbletray.Game;

/// <summary>
/// A tutorial hint about a part of the screen: a speech bubble with a tail that points at the part, and a tapping finger if wanted. Both
/// stand where they hide least. Lay this over the whole view. Call <see cref="Say"/> first, then <see cref="PointAt"/> whenever the part
/// may have moved.
/// </summary>
public sealed class LessonWords : RectNode
{
    const float Edge = 36, Padding = 48, TailWidth = 92, Tail = 48, GoOnHeight = 70;

    /// <summary>The area that the hand covers, from its fingertip on.</summary>
    static readonly Vector2 handSize = new(200, 215);

    readonly RectNode words;
    readonly Image bubble, tail;
    readonly TextI18N text, goOn;
    readonly TapHand hand;
    Area? pointedAt;

    /// <summary>The side of the target on which the bubble stands, as a unit vector. Zero until it has been placed.</summary>
    Vector2 side;

    public LessonWords()
    {
        (Anchor, TouchThrough, Active) = (Anchor.Fill, true, false);
        Children =
        [
            words = new RectNode("words")
            {
                Children =
                [
                    bubble = new Image(Skins.Bubble)
                    {
                        Children =
                        [
                            text = new TextI18N("", Lettering.Reading with { Size = 54 }),
                            goOn = new TextI18N("ID30222", Lettering.Reading with { Size = 42, Fill = 0x4A83F5 })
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
    public float WidestLine { get; init; } = 800;

    /// <param name="textId">The text's id; "" shows only the finger.</param>
    /// <param name="hasHand">Whether a finger taps the target.</param>
    /// <param name="endsAnywhere">Whether a tap anywhere continues. The bubble then says so.</param>
    public void Say(string textId, bool hasHand, bool endsAnywhere)
    {
        (Active, words.Active, hand.Active, goOn.Active, pointedAt, side) = (true, textId != "", hasHand, endsAnywhere, null, Vector2.Zero);
        text.SetKeyId(textId);
        // Shrink the bubble around a single line of text.
        text.Size = new(WidestLine, 0);
        text.Size = new(MathF.Min(text.Layout.Size.X + 2, WidestLine), 0);
        float below = endsAnywhere ? GoOnHeight : 0;
        float least = endsAnywhere ? MathF.Min(new Label(goOn.Text, goOn.Style) { Wrap = false }.OwnSize.X + 2, WidestLine) : 0;
        bubble.Size = new(MathF.Max(text.Width, least) + 2 * Padding, text.Height + 1.6f * Padding + below);
        (text.Offset, goOn.Size) = (new(0, 4 + below / 2), new(bubble.Width - 2 * Padding, GoOnHeight));
        // With a fixed size, a longer translation shrinks to fit if the language changes.
        text.Size = text.Area.Size + new Vector2(0, Padding);
        Alpha = 0;
        words.ScaleTo(1, 0.3f, Ease.OutBack).From(0.6f).Unscaled();
    }

    /// <param name="place">The target's rectangle, in this node's units.</param>
    /// <param name="view">The view whose buttons, pictures and texts should stay visible.</param>
    /// <param name="things">Further areas to keep visible. All together they count as much as one button.</param>
    /// <param name="meant">A second area that the text refers to. It must stay visible.</param>
    public void PointAt(Area place, RectNode view, IEnumerable<Area>? things = null, Area? meant = null)
    {
        // A target that only pulsates doesn't move its bubble. One that is still growing does.
        bool isSteady = pointedAt is { } last && Vector2.Distance(last.Centre, place.Centre) < 2 && MathF.Abs(last.Width / place.Width - 1) < 0.15f;
        if (isSteady) return;
        pointedAt = place;
        Alpha = 1;
        Area[] more = [.. things ?? []];
        (Area Place, float Weight)[] others =
        [
            .. view.GetBelow<RectNode>()
                .Where(part => part is Image or Button or Label { Text: not "" } && part.IsLive && part.GetAbove<LessonWords>() is null)
                .Select(part => (AreaOf(part), part is Button ? 4f : 1f)),
            .. more.Select(thing => (thing, 4f / more.Length)),
            .. meant is { } seen ? [(seen, 20f)] : ((Area, float)[])[],
        ];
        Area[] taken = words.Active ? PlaceWords(place, Hidden, place.Centre.X) : [];
        if (!hand.Active) return;
        var finger = PlaceHand(place, by => Hidden(by) + 20 * taken.Sum(part => Share(by, part)));
        if (!words.Active || Share(finger, taken[0]) <= 0.05f) return;
        // The finger overlaps the bubble. Move the bubble beside the finger if there is room. In a corner of the screen, move it beyond the
        // finger instead; its tail then only shows the direction.
        float half = taken[0].Width / 2, aside = finger.Centre.X > place.Centre.X ? finger.Min.X - half : finger.Max.X + half;
        if (MathF.Abs(aside) < Area.Width / 2 - half - Edge && MathF.Abs(aside - place.Centre.X) < half) PlaceWords(place, Hidden, aside);
        else
        {
            float high = taken[0].Height / 2, way = MathF.Sign(taken[0].Centre.Y - place.Centre.Y);
            words.Offset = words.Offset with { Y = (way > 0 ? finger.Max.Y : finger.Min.Y) + way * high };
        }

        // Returns how much of the other parts a rectangle would hide, weighted by their importance.
        float Hidden(Area by) => others.Sum(other => other.Weight * Share(other.Place, by));
    }

    /// <summary>
    /// Places the bubble and its tail where they hide least: above or below the target or, without a finger, also beside it. Keeps the
    /// bubble close, since a long tail would cut across the screen. Returns the areas that both cover.
    /// </summary>
    Area[] PlaceWords(Area place, Func<Area, float> hidden, float middle)
    {
        var half = bubble.Area.Size / 2;
        var reach = Vector2.Max(Area.Size / 2 - half - new Vector2(Edge), Vector2.Zero);
        var foot = Vector2.Max(half - new Vector2(TailWidth), Vector2.Zero);
        Vector2[] sides = [new(0, 1), new(0, -1), new(1, 0), new(-1, 0)];
        // The penalty for changing sides. Text that jumps around can't be read, so the bubble follows a moving target on the same side.
        const float jump = 3;
        (side, var body, var stalk) = (
            from way in hand.Active ? sides[..2] : sides
            let along = Vector2.Abs(new(way.Y, way.X))
            // Beside the target, the bubble may also stand a little higher or lower.
            from shift in way.X == 0 ? [0] : new[] { 0, -0.5f, 0.5f }
            let wished = place.Centre + way * (place.Size / 2 + half + new Vector2(Tail))
                + new Vector2(along.X * (middle - place.Centre.X), along.Y * shift * half.Y)
            let at = Vector2.Clamp(wished, -reach, reach)
            from part in new[] { 0, 0.4f, -0.4f }
            let tip = place.Centre + way * place.Size / 2 + along * part * place.Size
            let root = Vector2.Clamp(tip, at - foot, at + foot) * along + (tip + way * Tail / 2) * Vector2.Abs(way)
            let bubble = Area.Around(at, 2 * half)
            let tail = Area.Around(root, along * TailWidth / 2 + Vector2.Abs(way) * Tail)
            orderby MathF.Max(MathF.Abs(Vector2.Dot(wished - at, way)) - Tail / 2, 0)
                + hidden(bubble) + hidden(tail)
                + MathF.Abs(part) / 10 + MathF.Abs(shift) / 10 + MathF.Abs(way.X) / 2
                + (side != Vector2.Zero && side != way ? jump : 0)
            select (way, bubble, tail)).First();

        words.Offset = body.Centre;
        // The tail overlaps the bubble's rim, which is thicker at the bottom.
        Vector2 toward = Vector2.Abs(side), aside = Vector2.One - toward, rim = Vector2.Min(new(20), place.Size / 2);
        Vector2 from = (stalk.Centre - body.Centre) * aside - side * (half - new Vector2(side.Y > 0 ? 23 : 15));
        Vector2 to = (Vector2.Clamp(stalk.Centre, place.Min + rim, place.Max - rim) * aside + (stalk.Centre - side * Tail / 2) * toward) - body.Centre;
        (tail.Offset, tail.Size) = (from, new(TailWidth, (to - from).Length()));
        tail.Angles = new(0, 0, MathF.Atan2(to.X - from.X, from.Y - to.Y) * 180 / MathF.PI);
        return [body, stalk];
    }

    /// <summary>
    /// Places the finger at the corner of the target where it hides least, preferably on the right. On large targets it taps further
    /// inside. Returns the area that the hand covers.
    /// </summary>
    Area PlaceHand(Area place, Func<Area, float> hidden)
    {
        var screen = Area.Around(Vector2.Zero, Area.Size);
        var inner = place.Size / 2 - Vector2.Min(Vector2.Clamp(place.Size - new Vector2(160), new(30), new(90)), place.Size * 0.36f);
        var (at, way) = (
            from corner in new Vector2[] { new(1, -1), new(-1, -1), new(1, 1), new(-1, 1) }
            let tip = place.Centre + inner * corner
            let room = Area.Around(tip + handSize * corner / 2, handSize)
            orderby hidden(room) + 60 * (1 - Share(room, screen)) - corner.X / 2
            select (tip, corner)).First();
        hand.Offset = at;
        hand.Scale = new(way.X, -way.Y, 1);
        return Area.Around(at + handSize * way / 2, handSize);
    }

    /// <summary>The fraction of a rectangle that lies inside another one.</summary>
    static float Share(Area part, Area of)
    {
        var common = part.Common(of);
        return common.IsEmpty ? 0 : common.Width * common.Height / (part.Width * part.Height);
    }
}
