namespace Tumbletray.Game;

/// <summary>
/// The base of pages on which a hundred racers leap from stone to stone. It shows the numbered stones ahead, the pot at the end, and the
/// event's character with the number of racers left. <see cref="See"/> moves the camera along the way.
/// </summary>
public abstract class CrossingPage : UIPage
{
    const float PotSize = 320;

    const float KeeperPlace = -622;

    readonly RectNode pot, keeper, watchers;
    readonly Label coins, left;
    readonly PassingBy passing;
    readonly List<CrossingStone> stones = [];

    protected CrossingPage(IHundredRace race) : base(race.Look.Place, race.Look.Colour, race.Look.TitleId, null, () => race.Look.Explain())
    {
        Race = race;
        Add(new TimeFinshedAni(() => IsEnd ? 0 : race.RoundLeft) { Anchor = Anchor.TopLeft, Offset = new(172, -86) });
        Content =
        [
            passing = new PassingBy(Scenery, new(0, 452)) { IsBackground = true, Active = false },
            watchers = new RectNode("watchers") { Children = [.. race.Look.Watchers.Select(static who => Watcher(who.Thing, who.Place))] },
            Way = new RectNode("way"),
            pot = new RectNode("OverGold")
            {
                Size = new(PotSize),
                Children =
                [
                    new Image(Bits.Glow) { Tint = new(1, 0.9f, 0.5f, 0.9f), Size = new(560), Offset = new(0, 6) },
                    new Image { Sprite = Things.LargePortrait(race.Look.Pot), Size = new(PotSize) },
                    coins = new Label("", Lettering.Golden with { Size = 88 }) { Offset = new(0, -152) },
                ],
            },
            Crowd = new RectNode("MoveTween") { SticksOut = true },
            Front = new RectNode("front") { SticksOut = true },
            keeper = new RectNode("PlayerText")
            {
                Offset = new(-350, KeeperPlace), Size = new(360, 420),
                Children =
                [
                    new Image(Bits.Glow) { Tint = new(0.1f, 0.03f, 0.2f, 0.7f), Size = new(460, 200), Offset = new(0, -160) },
                    new Image { Sprite = Things.LargePortrait(race.Look.Emblem), Size = new(360), Offset = new(0, 20) }.Stretch(pause: 3),
                    new Image { Sprite = Things.LargePortrait(race.Look.Board), Size = new(310), Offset = new(0, -130) },
                    left = new Label("", Lettering.Over(race.Look.Dark) with { Size = 64 })
                    {
                        Offset = new(0, -126), Size = new(228, 90), Wrap = false, SmallestSize = 40,
                    },
                ],
            },
            Over = new RectNode("over") { Anchor = Anchor.Fill },
        ];
    }

    protected IHundredRace Race { get; }

    protected RaceLook Look => Race.Look;

    /// <summary>Whether the round is over. The page then shows the final state.</summary>
    protected bool IsEnd { get; set; }

    /// <summary>The layers of the page from back to front: stones, racers, things in front of the racers, and texts and buttons.</summary>
    protected RectNode Way { get; }
    protected RectNode Crowd { get; }
    protected RectNode Front { get; }
    protected RectNode Over { get; }

    protected RectNode Pot => pot;

    /// <summary>The number of coins on the pot.</summary>
    protected int Coins
    {
        set => coins.Text = I18N.Amount(value);
    }

    /// <summary>Whether the number of coins stands above the pot. Otherwise it stands on its front, where racers could hide it.</summary>
    protected bool HasCoinsAbove
    {
        set => coins.Offset = new(0, value ? 236 : -152);
    }

    /// <summary>The number of racers left.</summary>
    protected int Left
    {
        set => left.Text = $"{value}/{RacePlan.Racers}";
    }

    /// <summary>Rebuilds the way as seen from a step. At step 0 the viewer stands on the shore.</summary>
    protected void LayWay(int step)
    {
        Scenery.Landscape = step == 0 ? Look.Plan.Shore : Look.Plan.Landscape;
        passing.Active = false;
        stones.Clear();
        for (int stone = Race.Steps; stone >= Math.Max(step, 1); stone--)
        {
            bool isGoal = stone == Race.Steps;
            if (isGoal || stone <= step + CrossingPlan.InSight + 1) stones.Add(new(Look, stone, isGoal));
        }
        Way.Children = [.. stones];
        Coins = Race.Pot;
        See(step);
    }

    protected CrossingStone? StoneOf(int number) => stones.Find(stone => stone.Number == number);

    /// <summary>Moves the camera to a step, or to a point between two steps.</summary>
    protected void See(float step)
    {
        foreach (var stone in stones) stone.Put(stone.Number - step);
        var (top, size) = TopOf(Race.Steps, step);
        // The pot grows less than its stone. Otherwise it would hide everything when it is near.
        float large = 0.6f + size;
        (pot.Offset, pot.Scale) = (top + new Vector2(0, 136 * large), new(large));
    }

    /// <summary>Returns the middle of a stone's top and the scale of things on it, as seen from a step.</summary>
    protected (Vector2 Top, float Size) TopOf(int stone, float from)
    {
        var foot = CrossingPlan.PlaceOf(stone, stone - from, stone == Race.Steps);
        return (foot + Look.Plan.Rise(foot.Y), Crossing.SizeAt(foot.Y));
    }

    /// <param name="part">The progress to the next step, from 0 to 1.</param>
    protected void Pass(float part) => passing.Show(part, Look.Plan.Landscape);

    /// <summary>Animates the event's character. It jumps for joy, together with the watchers, or rocks sadly after a loss.</summary>
    protected void Answer(bool isGlad)
    {
        if (isGlad)
        {
            Jump(keeper, KeeperPlace, 0.16f);
            for (int i = 0; i < watchers.Children.Count; i++) Jump((RectNode)watchers.Children[i], Look.Watchers[i].Place.Y, 0.14f + 0.02f * i);
        }
        else new Sequence().Append(keeper.TurnTo(5, 0.12f)).Append(keeper.TurnTo(-5, 0.24f)).Append(keeper.TurnTo(0, 0.12f)).Loop(2);
    }

    static void Jump(RectNode who, float from, float seconds) =>
        new Sequence().Append(who.OffsetToY(from + 64, seconds, Ease.OutQuad).From(from)).Append(who.OffsetToY(from, 1.2f * seconds, Ease.InQuad)).Loop(3);

    static RectNode Watcher(string thing, Vector2 feet)
    {
        float size = 190 * Crossing.SizeAt(feet.Y);
        return new()
        {
            Offset = feet,
            Children =
            [
                new Image(Bits.Glow) { Tint = new(0.05f, 0.1f, 0.3f, 0.7f), Size = new(size, 0.4f * size) },
                new Image { Sprite = Things.Portrait(thing), Size = new(size), Offset = new(0, 0.42f * size) },
            ],
        };
    }

    protected static PlayerLook LookOf(RaceFace face) => new(face.IconName ?? "1", face.IconFrame, 0, 0);
}

/// <summary>A numbered stone on the way. It moves toward the viewer and can sink.</summary>
public sealed class CrossingStone : RectNode
{
    readonly Image ring, stone;
    readonly Label number;
    readonly bool isGoal;

    public CrossingStone(RaceLook look, int number, bool isGoal)
    {
        (Number, this.isGoal) = (number, isGoal);
        Children =
        [
            ring = new Image(look.Plan.Ring) { Scale = new(isGoal ? CrossingPlan.GoalWide / CrossingPlan.Wide : 1) },
            stone = new Image(isGoal ? look.Plan.Goal : look.Plan.Stones[number % look.Plan.Stones.Length]),
            this.number = new Label($"{number}", Lettering.Over(look.Dark) with { Size = 150 })
            {
                Plain = true, Offset = look.Plan.Rise(0) / Crossing.SizeAt(0), Scale = new(1, 0.72f, 1), Active = !isGoal,
            },
        ];
    }

    public int Number { get; }

    /// <summary>Whether racers stand on the stone, which hides its number.</summary>
    public bool IsTaken
    {
        set => number.Active = !value && !isGoal;
    }

    /// <param name="ahead">The distance from the viewer in steps; negative if the stone lies behind.</param>
    internal void Put(float ahead)
    {
        var place = CrossingPlan.PlaceOf(Number, ahead, isGoal);
        (Offset, Scale) = (place, new(Crossing.SizeAt(place.Y)));
        // Stones in the distance fade into the haze.
        Alpha = isGoal ? 1 : Math.Clamp(CrossingPlan.InSight + 1 - ahead, 0, 1);
    }

    /// <param name="depth">How far the stone has sunk, from 0 to 1.</param>
    internal void Sink(float depth)
    {
        // The whole stone fades, because clipping it at the surface would leave a straight edge on a round stone.
        stone.Offset = new(0, -0.24f * depth * stone.Height);
        stone.Alpha = number.Alpha = ring.Alpha = Math.Clamp(1.3f * (1 - depth), 0, 1);
        stone.Angles = new(0, 0, 7 * MathF.Sin(depth * 3));
    }
}
