namespace Tumbletray.Game;

/// <summary>
/// The base of pages on which a hundred racers leap from stone to stone. It shows the numbered stones ahead, the pot at the end, and the
/// event's character with the number of racers left. <see cref="MoveCamera"/> moves the camera along the path.
/// </summary>
public abstract class CrossingPage : UIPage
{
    const float PotSize = 320;

    const float CharacterY = -622;

    readonly RectNode character, spectators;
    readonly Label coinCountText, counterText;
    readonly LandscapeTransition transition;
    readonly List<CrossingStone> stones = [];

    protected CrossingPage(IHundredRace race)
        : base(race.Theme.PageSceneryName, race.Theme.Colour, race.Theme.TitleId, secondsLeft: null, openHelp: () => race.Theme.ShowHelp())
    {
        Race = race;
        // The page has a countdown of its own, which shows that the round is over even if the next one has begun.
        Add(new CountdownClock(() => IsRoundOver ? 0 : race.RoundSecondsLeft) { Anchor = Anchor.TopLeft, Offset = new(172, -86) });
        // The tutorial finds nodes by their names.
        Content =
        [
            transition = new LandscapeTransition(Scenery, vanishingPoint: new(0, 452)) { IsBackground = true, Active = false, PreloadsWhileInactive = true },
            spectators = new RectNode("spectators")
            {
                Children = [.. race.Theme.Spectators.Select(static spectator => CreateSpectator(spectator.Picture, spectator.Position))],
            },
            StoneLayer = new RectNode("stones"),
            PotNode = new RectNode("OverGold")
            {
                Size = new(PotSize),
                Children =
                [
                    new Image(EffectSprites.Glow) { Tint = new(1, 0.9f, 0.5f, 0.9f), Size = new(560), Offset = new(0, 6) },
                    new Image { Sprite = Things.LargeSpriteOf(race.Theme.PotPicture), Size = new(PotSize) },
                    coinCountText = new Label("", TextStyles.Golden with { Size = 88 }) { Offset = new(0, -152) },
                ],
            },
            RacerLayer = new RectNode("MoveTween") { ExtendsBeyondScreen = true },
            FrontLayer = new RectNode("front") { ExtendsBeyondScreen = true },
            character = new RectNode("PlayerText")
            {
                Offset = new(-350, CharacterY), Size = new(360, 420),
                Children =
                [
                    new Image(EffectSprites.Glow) { Tint = new(0.1f, 0.03f, 0.2f, 0.7f), Size = new(460, 200), Offset = new(0, -160) },
                    new Image { Sprite = Things.LargeSpriteOf(race.Theme.Emblem), Size = new(360), Offset = new(0, 20) }.Stretch(pause: 3),
                    new Image { Sprite = Things.LargeSpriteOf(race.Theme.CounterPicture), Size = new(310), Offset = new(0, -130) },
                    counterText = new Label("", TextStyles.Outlined(race.Theme.OutlineColour) with { Size = 64 })
                    {
                        Offset = new(0, -126), Size = new(228, 90), Wrap = false, SmallestSize = 40,
                    },
                ],
            },
            ControlLayer = new RectNode("controls") { Anchor = Anchor.Fill },
        ];
    }

    protected IHundredRace Race { get; }

    protected RaceTheme Theme => Race.Theme;

    /// <summary>Whether the round is over. The page then shows the final state.</summary>
    protected internal bool IsRoundOver { get; protected set; }

    /// <summary>The layers of the page from back to front: stones, racers, things in front of the racers, and texts and buttons.</summary>
    protected RectNode StoneLayer { get; }
    protected RectNode RacerLayer { get; }
    protected RectNode FrontLayer { get; }
    protected RectNode ControlLayer { get; }

    protected RectNode PotNode { get; }

    /// <summary>The text on the page's title ribbon.</summary>
    protected TextI18N TitleText => Title.Descendants<TextI18N>().First();

    /// <summary>The number of coins on the pot.</summary>
    protected int Coins
    {
        set => coinCountText.Text = I18N.FormatNumber(value);
    }

    /// <summary>Whether the number of coins stands above the pot. Otherwise it stands on its front, where racers could hide it.</summary>
    protected bool HasCoinsAbove
    {
        set => coinCountText.Offset = new(0, value ? 236 : -152);
    }

    /// <summary>The number below the event's character: racers who have arrived at the shore, later those who are still in the race.</summary>
    protected int CounterValue
    {
        set => counterText.Text = $"{value}/{RacePlan.RacerCount}";
    }

    /// <summary>Rebuilds the path as seen from a step. At step 0 the viewer stands on the shore.</summary>
    protected void BuildPath(int step)
    {
        Scenery.Landscape = step == 0 ? Theme.Plan.Shore : Theme.Plan.Landscape;
        transition.Active = false;
        stones.Clear();
        // One more stone than is visible now, because the camera may move on by a step
        int lastVisible = step + CrossingPlan.VisibleStoneCount + 1;
        // From back to front, because near stones cover those behind them
        for (int number = Race.StepCount; number >= Math.Max(step, 1); number--)
        {
            bool isGoal = number == Race.StepCount;
            if (isGoal || number <= lastVisible) stones.Add(new(Theme, number, isGoal));
        }
        StoneLayer.Children = [.. stones];
        Coins = Race.Pot;
        MoveCamera(step);
    }

    protected CrossingStone? FindStone(int number) => stones.Find(stone => stone.Number == number);

    /// <summary>Moves the camera to a step, or to a point between two steps.</summary>
    protected void MoveCamera(float step)
    {
        foreach (var stone in stones) stone.UpdatePosition(stone.Number - step);
        var (top, size) = StoneTop(Race.StepCount, step);
        // The pot grows less than its stone. Otherwise it would hide everything when it is near.
        float scale = 0.6f + size;
        PotNode.Offset = top + new Vector2(0, 136 * scale);
        PotNode.Scale = new(scale);
    }

    /// <summary>Returns the middle of a stone's top and the scale of things on it, as seen from a step.</summary>
    protected (Vector2 Top, float Scale) StoneTop(int stone, float from)
    {
        var position = CrossingPlan.PositionOf(stone, ahead: stone - from, isGoal: stone == Race.StepCount);
        return (position + Theme.Plan.OffsetToTop(position.Y), Crossing.SizeAt(position.Y));
    }

    /// <summary>Lets the page also wait for the landscape that <see cref="ShowTransition"/> shows.</summary>
    protected void PrepareTransition() => transition.Sprite = Theme.Plan.Landscape.ForWindow(Host.Current.WindowUnitsWide);

    /// <summary>Moves the landscape past the viewer.</summary>
    /// <param name="progress">The progress to the next step, from 0 to 1.</param>
    protected void ShowTransition(float progress) => transition.Show(progress, Theme.Plan.Landscape);

    /// <summary>Animates the event's character. It jumps for joy, together with the spectators, or rocks sadly after a loss.</summary>
    protected void React(bool isHappy)
    {
        if (!isHappy)
        {
            new Sequence().Append(character.TurnTo(5, 0.12f)).Append(character.TurnTo(-5, 0.24f)).Append(character.TurnTo(0, 0.12f)).Loop(2);
            return;
        }
        Jump(character, CharacterY, 0.16f);
        for (int i = 0; i < spectators.Children.Count; i++)
        {
            float y = Theme.Spectators[i].Position.Y;
            Jump((RectNode)spectators.Children[i], y, 0.14f + 0.02f * i);
        }
    }

    /// <summary>Lets a node jump three times.</summary>
    /// <param name="y">The node's vertical position on the ground.</param>
    /// <param name="seconds">The duration of the way up.</param>
    static void Jump(RectNode node, float y, float seconds) => new Sequence()
        .Append(node.OffsetToY(y + 64, seconds, Ease.OutQuad).From(y))
        .Append(node.OffsetToY(y, 1.2f * seconds, Ease.InQuad))
        .Loop(3);

    static RectNode CreateSpectator(string picture, Vector2 position)
    {
        float size = 190 * Crossing.SizeAt(position.Y);
        return new()
        {
            Offset = position,
            Children =
            [
                new Image(EffectSprites.Glow) { Tint = new(0.05f, 0.1f, 0.3f, 0.7f), Size = new(size, 0.4f * size) },
                new Image { Sprite = Things.SpriteOf(picture), Size = new(size), Offset = new(0, 0.42f * size) },
            ],
        };
    }

    protected static PlayerLook LookOf(RaceFace face) => new(face.IconName ?? "1", face.IconFrame, NameStyle: 0, Badge: 0);
}

/// <summary>A numbered stone on the path. It moves toward the viewer and can sink.</summary>
public sealed class CrossingStone : RectNode
{
    readonly Image ring, stone;
    readonly Label numberText;
    readonly bool isGoal;

    public CrossingStone(RaceTheme theme, int number, bool isGoal)
    {
        Number = number;
        this.isGoal = isGoal;
        Children =
        [
            ring = new Image(theme.Plan.Ring) { Scale = new(isGoal ? CrossingPlan.GoalHalfWidth / CrossingPlan.StoneHalfWidth : 1) },
            stone = new Image(isGoal ? theme.Plan.Goal : theme.Plan.Stones[number % theme.Plan.Stones.Length]),
            // The number lies on the stone's top and scales with the stone. OffsetToTop already includes that scale, so it is divided out.
            // The result is the same at any height on the screen, here 0.
            numberText = new Label($"{number}", TextStyles.Outlined(theme.OutlineColour) with { Size = 150 })
            {
                IsPlainText = true, Offset = theme.Plan.OffsetToTop(0) / Crossing.SizeAt(0), Scale = new(1, 0.72f, 1), Active = !isGoal,
            },
        ];
    }

    public int Number { get; }

    /// <summary>Whether racers stand on the stone, which hides its number.</summary>
    public bool IsOccupied
    {
        set => numberText.Active = !value && !isGoal;
    }

    /// <summary>Places the stone at a distance from the viewer.</summary>
    /// <param name="distance">The distance in steps; negative if the stone lies behind the viewer.</param>
    internal void UpdatePosition(float distance)
    {
        var position = CrossingPlan.PositionOf(Number, distance, isGoal);
        Offset = position;
        Scale = new(Crossing.SizeAt(position.Y));
        // Stones in the distance fade into the haze.
        Alpha = isGoal ? 1 : Math.Clamp(CrossingPlan.VisibleStoneCount + 1 - distance, 0, 1);
    }

    /// <param name="depth">How far the stone has sunk, from 0 to 1.</param>
    internal void Sink(float depth)
    {
        // The whole stone fades, because clipping it at the surface would leave a straight edge on a round stone.
        stone.Offset = new(0, -0.24f * depth * stone.Height);
        float opacity = Math.Clamp(1.3f * (1 - depth), 0, 1);
        stone.Alpha = opacity;
        numberText.Alpha = opacity;
        ring.Alpha = opacity;
        stone.Angles = new(0, 0, 7 * MathF.Sin(depth * 3));
    }
}
