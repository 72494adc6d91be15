namespace Tumbletray.Game;

/// <summary>
/// Counters for what the player has found for events in this level. Finds fly here from the board, and a kind's counter appears with its
/// first find. The first four counters stand beside the target cards, so that they hide nothing of the heap.
/// </summary>
sealed class EventFindCounters : RectNode
{
    const float FlightSeconds = 0.75f, SideX = 448, UpperY = -207, LowerY = -299, OnBoardY = -396;

    /// <summary>The positions of the counters, in order of appearance. Only five kinds of finds fly to a counter.</summary>
    static readonly Vector2[] positions =
        [new(-SideX, UpperY), new(-SideX, LowerY), new(SideX, UpperY), new(SideX, LowerY), new(-SideX, OnBoardY), new(SideX, OnBoardY)];

    readonly Dictionary<CollectType, Counter> counters = [];

    public EventFindCounters()
    {
        LetsTouchesThrough = true;
        this.Listen(EventKeys.AddCollectNum, StartFlight);
    }

    /// <summary>Removes the counters for a new level.</summary>
    public void Init()
    {
        counters.Clear();
        DestroyChildren();
    }

    /// <summary>Starts the flight of a find to its counter. The first find of a kind creates the counter.</summary>
    void StartFlight(BoardObject boardObject)
    {
        if (!counters.TryGetValue(boardObject.Kind, out var counter))
        {
            counter = Add(new Counter(boardObject.Name) { Offset = positions[counters.Count] });
            counters.Add(boardObject.Kind, counter);
        }
        int count = RunningLevel.Instance.TapHandler.FoundCount(boardObject.Kind);
        boardObject.Run(Fly(boardObject, counter, count));
    }

    /// <summary>
    /// Flies a find to its counter. It swings out to the other side, turns in front of the player and shrinks into its place.
    /// </summary>
    static IEnumerator<Wait> Fly(BoardObject boardObject, Counter counter, int count)
    {
        var node = boardObject.Node;
        var effects = RunningLevel.Instance.Effects;
        const float cameraDistance = 2;
        Vector3 start = effects.PositionOf(node) with { Z = cameraDistance }, end = effects.PositionOf(counter) with { Z = cameraDistance };
        var control = start + new Vector3(start.X < 0 ? 3.5f : -3.5f, 1.5f, 0);
        var trail = effects.AddOverlay(new LightTrail(ParticleEffects.Trail));
        try
        {
            yield return Wait.For(node.TweenNumber(0, 1, FlightSeconds, t =>
            {
                var position = Curve.QuadraticBezier(start, control, end, t);
                effects.HoldInFront(node, position, 360 * t);
                node.Scale = boardObject.Size * (t < 0.4f ? float.Lerp(1, 1.8f, t / 0.4f) : float.Lerp(1.8f, 0.5f, (t - 0.4f) / 0.6f));
                trail.Position = LevelEffects.ToInterface(position);
            }, Ease.InOutSine));
        }
        finally
        {
            trail.End();
        }
        counter.Show(count);
        effects.Burst(end, 0.8f, ParticleEffects.Landing);
        node.Destroy();
    }

    sealed class Counter : RectNode
    {
        readonly Image pill;
        readonly Label number;

        public Counter(string modelName)
        {
            Size = new(162, 86);
            Image icon;
            Children =
            [
                pill = new Image(Skins.Pill)
                {
                    Anchor = Anchor.Fill, Scale = Vector3.Zero,
                    Children =
                    [
                        icon = new Image { Anchor = Anchor.Left, Size = new(102), Offset = new(44, 5), KeepsAspectRatio = true },
                        number = new Label("", TextStyles.OnBlue with { Size = 54 }) { Offset = new(38, 2), IsCounter = true },
                    ],
                },
            ];
            AssetLoader.Instance.LoadObjectIcon(icon, modelName);
        }

        public void Show(int count)
        {
            number.Text = $"{count}";
            if (pill.Scale == Vector3.Zero) pill.ScaleTo(1, 0.3f, Ease.OutBack);
            else pill.Pulse();
        }
    }
}
