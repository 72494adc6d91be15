namespace Tumbletray.Game;

/// <summary>
/// Rewards shown large in front of the player, in a layout for any number of them. They spring up, sway a little, and fly to where they are
/// counted.
/// </summary>
sealed class RewardDisplay : RectNode
{
    /// <summary>The number of rewards in each row, from the top, for 1 to 12 rewards. More rewards are spread evenly.</summary>
    static readonly int[][] floatingLayouts =
        [[1], [2], [1, 2], [2, 2], [2, 3], [3, 3], [2, 3, 2], [3, 2, 3], [3, 3, 3], [3, 4, 3], [4, 3, 4], [4, 4, 4]],
        // On a podium, the lowest row is never wider than the podium's top.
        podiumLayouts = [[1], [2], [1, 2], [2, 2], [3, 2], [1, 3, 2], [2, 3, 2], [3, 3, 2], [2, 4, 3], [3, 4, 3], [4, 4, 3], [2, 3, 4, 3]];

    /// <summary>The seconds from one reward to the next.</summary>
    const float DelayBetween = 0.12f;

    /// <summary>The most seconds from the first reward to the last. Many rewards follow each other faster.</summary>
    const float MaxTotalDelay = 1.4f;

    /// <summary>The distance between two rows, relative to the distance between neighbours in a row.</summary>
    const float RowSpacing = 1.04f;

    /// <summary>The size of each reward when there are twelve, the most that have a fixed layout.</summary>
    const float SmallestFixedSize = 225;

    IReadOnlyList<RewardFlight> flights = [];
    Piece[] pieces = [];

    /// <summary>The height on which the lowest row stands, in this node's units. Null lets all rewards float.</summary>
    public float? Floor { get; init; }

    /// <summary>Darkens the scenery behind three or more rewards. Put it between the scenery and this node.</summary>
    public RectNode Shade { get; } = new Image(Festival.PrizeShade)
    {
        Anchor = Anchor.HorizontalStretch, Size = new(0, Festival.PrizeShade.Size.Y), IsBackground = true, LetsTouchesThrough = true, Alpha = 0,
    };

    /// <summary>The height of the rewards' upper edge, in this node's units.</summary>
    public float Top { get; private set; }

    public void SetRewards(IReadOnlyList<RewardFlight> rewards)
    {
        // The previous rewards may still be on their way.
        AddAllToCounters();
        Shade.Alpha = 0;
        flights = rewards;
        var (layout, size) = rewards.Count > floatingLayouts.Length ? EvenLayout(rewards.Count) : FixedLayout(rewards.Count);
        float spacing = size * 1.13f;
        // From the middle of the layout to the feet of the lowest row.
        float halfHeight = (layout.Length - 1) / 2f * spacing * RowSpacing + size * 0.37f;
        float centreY = Floor is { } floor ? floor + halfHeight : 0;
        Top = centreY + halfHeight;
        Vector2[] positions = [.. PositionsIn(layout, spacing)];
        float lowestY = positions[^1].Y;
        Children = pieces = [.. positions.Zip(rewards, CreatePiece)];

        Piece CreatePiece(Vector2 position, RewardFlight flight)
        {
            bool isInLowestRow = position.Y == lowestY;
            return new(flight, position + new Vector2(0, centreY), size, hasShadow: Floor is not null && isInLowestRow);
        }
    }

    (int[] Layout, float Size) FixedLayout(int count)
    {
        int[] layout = (Floor is null ? floatingLayouts : podiumLayouts)[count - 1];
        // Fewer rewards are larger.
        float size = layout.Max() switch { 1 => 460, 2 => Floor is null ? 390 : 320, 3 => 300, _ => SmallestFixedSize };
        return (layout, layout.Length > 2 ? MathF.Min(size, 280) : size);
    }

    /// <summary>Spreads more than twelve rewards over the area that twelve take.</summary>
    (int[] Layout, float Size) EvenLayout(int count)
    {
        // The podium is narrower, so its rewards stand in more rows.
        var area = (Floor is null ? new Vector2(4, 3) : new Vector2(3, 4)) * SmallestFixedSize;
        int columns = (int)MathF.Ceiling(MathF.Sqrt(count * area.X / area.Y));
        int rows = (count + columns - 1) / columns;
        // If the rows can't be equal, the lower ones have one reward more.
        int[] layout = [.. Enumerable.Range(0, rows).Select(row => (count + row) / rows)];
        return (layout, MathF.Min(area.X / columns, area.Y / rows));
    }

    float DelayPerReward => MathF.Min(DelayBetween, MaxTotalDelay / pieces.Length);

    /// <summary>Returns the positions in a layout around (0, 0), row by row from the top.</summary>
    static IEnumerable<Vector2> PositionsIn(int[] layout, float spacing)
    {
        for (int row = 0; row < layout.Length; row++)
            for (int i = 0; i < layout[row]; i++)
            {
                float fromMiddle = i - (layout[row] - 1) / 2f;
                yield return new(fromMiddle * spacing, ((layout.Length - 1) / 2f - row) * spacing * RowSpacing);
            }
    }

    /// <summary>Shows the rewards one after another. Returns how many seconds that takes.</summary>
    /// <param name="origin">The point that the rewards spring from; without it they grow in place.</param>
    public float Appear(Vector2? origin = null)
    {
        Shade.FadeTo(pieces.Length > 2 ? 1 : 0, 0.4f);
        for (int i = 0; i < pieces.Length; i++) pieces[i].Appear(i * DelayPerReward, origin, hasRays: pieces.Length == 1, sways: pieces.Length > 2);
        return (pieces.Length - 1) * DelayPerReward + 0.5f;
    }

    /// <summary>Lets the rewards fly off. Ends when they have landed and the player could read the final numbers.</summary>
    /// <param name="targets">A target for each reward; null sends them to where they are counted.</param>
    public IEnumerator<Wait> FlyOff(IReadOnlyList<RectNode>? targets)
    {
        bool haveLanded = false;
        Shade.FadeTo(0, 0.3f);
        var onPieceLanded = AsyncQueue.CreateCallCounter(calls: pieces.Length, onLastCall: () => haveLanded = true);
        float delay = 0;
        for (int i = pieces.Length - 1; i >= 0; i--)
        {
            // Coins start at once, because they leave one by one.
            bool isCoin = ItemTable.Instance.GetRewardType(pieces[i].Flight.Reward.ItemId) == ItemType.Coin;
            pieces[i].FadeOutAllButIcon();
            RewardAnimator.Instance.FlyFromPicture(
                pieces[i].Flight, source: pieces[i].Icon, onPieceLanded, target: targets?.ElementAtOrDefault(i), delay: isCoin ? 0 : delay);
            if (!isCoin) delay += DelayPerReward;
        }
        double deadline = Host.Current.Clock.Now + RewardAnimator.MaxFlightSeconds + 2;
        yield return Wait.Until(() => haveLanded && !TopBar.IsCounting || Host.Current.Clock.Now > deadline);
        yield return 0.3f;
    }

    /// <summary>Lets the counters include all rewards that haven't landed yet, however the view ended.</summary>
    public void AddAllToCounters()
    {
        foreach (var flight in flights) flight.ShowAllInCounter();
    }

    sealed class Piece : RectNode
    {
        readonly RectNode rays, swaying;
        readonly Image? shadow;
        readonly Vector2 restPosition;

        public Piece(RewardFlight flight, Vector2 restPosition, float size, bool hasShadow)
        {
            Flight = flight;
            this.restPosition = restPosition;
            Offset = restPosition;
            Active = false;
            PreloadsWhileInactive = true;
            if (hasShadow)
            {
                shadow = new Image(EffectSprites.Glow)
                {
                    Size = new Vector2(1.1f, 0.3f) * size, Offset = new(0, -size * 0.36f), Tint = new(0.14f, 0.04f, 0.3f, 0.75f),
                };
            }
            float textSize = MathF.Min(MathF.Max(size * 0.27f, 62), size * 0.36f);
            Children =
            [
                .. shadow is null ? (Node[])[] : [shadow],
                rays = new ShiningRays { Scale = new(size / 300), Active = false },
                swaying = new RectNode("swaying")
                {
                    Children =
                    [
                        new Image(EffectSprites.Glow) { Size = new(size * 1.5f), Tint = new(1, 0.93f, 0.65f, 0.5f) },
                        Icon = new Image { Size = new(size * 0.86f), Offset = new(0, size * 0.05f), KeepsAspectRatio = true },
                        new Label(RewardCell.FormatAmount(flight.Reward), TextStyles.OnScene with { Size = textSize }) { Offset = new(0, -size * 0.48f) },
                    ],
                },
            ];
            AssetLoader.Instance.LoadLargeItemIcon(Icon, flight.Reward.ItemId);
        }

        public RewardFlight Flight { get; }

        public Image Icon { get; }

        public void Appear(float delay, Vector2? origin, bool hasRays, bool sways)
        {
            Active = true;
            // Invisible until the delay is over.
            Scale = Vector3.Zero;
            this.ScaleTo(1, 0.45f, Ease.OutBack).Delay(delay);
            if (origin is { } start)
            {
                Offset = start;
                var above = (start + restPosition) / 2 + new Vector2(0, 260);
                this.MoveOnCurve(Parent!.ToWorld(new(above, 0)), Parent.ToWorld(new(restPosition, 0)), 0.55f, Ease.OutSine).Delay(delay);
            }
            After(delay, () => SoundManager.Instance.PlaySound("pop.mp3"));
            rays.Active = hasRays;
            // Each reward sways at its own pace, so that they don't move in step.
            float seconds = 1.1f + 0.3f * Host.Current.EffectsRandom.NextSingle();
            // Rewards with a shadow stand on the podium.
            if (sways && shadow is null)
                swaying.Repeat(node => new Sequence().Append(node.OffsetToY(18, seconds, Ease.InOutSine).From(-6).Loop(2, pingPong: true)));
        }

        /// <summary>Fades out everything but the picture, which flies off by itself.</summary>
        public void FadeOutAllButIcon()
        {
            rays.Active = false;
            shadow?.FadeTo(0, 0.15f);
            foreach (var part in swaying.Children)
                if (part != Icon) ((RectNode)part).FadeTo(0, 0.15f);
        }
    }
}
