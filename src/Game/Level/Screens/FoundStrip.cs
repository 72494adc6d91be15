namespace Tumbletray.Game;

/// <summary>
/// Counters for what the player has found for events in this level. Finds fly here from the board, and a kind's counter appears with its
/// first find. The first four counters stand beside the target cards, so that they hide nothing of the heap.
/// </summary>
sealed class FoundStrip : RectNode
{
    const float Flight = 0.75f, Aside = 448, Upper = -207, Lower = -299, OnBoard = -396;

    static readonly Vector2[] places =
        [new(-Aside, Upper), new(-Aside, Lower), new(Aside, Upper), new(Aside, Lower), new(-Aside, OnBoard), new(Aside, OnBoard)];

    readonly Dictionary<CollectType, Slot> slots = [];

    public FoundStrip()
    {
        TouchThrough = true;
        this.Listen(EventEnum.AddCollectNum, args => FlyCollectTransform((MatchModel)args[0]));
    }

    /// <summary>Removes the counters for a new level.</summary>
    public void Init()
    {
        slots.Clear();
        DestroyChildren();
    }

    void FlyCollectTransform(MatchModel thing)
    {
        if (!slots.TryGetValue(thing.Kind, out var slot)) slots[thing.Kind] = slot = Add(new Slot(thing.Name) { Offset = places[slots.Count] });
        int count = LevelGameContoller.Instance.CollectMgr.CollectItemNum(thing.Kind);
        thing.Run(Fly(thing, slot, count));
    }

    /// <summary>
    /// Flies a find to its counter. It swings out to the other side, turns in front of the player and shrinks into its place.
    /// </summary>
    static IEnumerator<Wait> Fly(MatchModel thing, Slot slot, int count)
    {
        var (node, show) = (thing.Node, LevelGameContoller.Instance.Show);
        Vector3 start = show.PlaceOf(node) with { Z = 2 }, end = show.PlaceOf(slot) with { Z = 2 };
        var over = start + new Vector3(start.X < 0 ? 3.5f : -3.5f, 1.5f, 0);
        var trail = show.Light(new LightTrail(Bursts.Trail));
        try
        {
            yield return Wait.For(node.Count(0, 1, Flight, t =>
            {
                var place = Curve.Bow(start, over, end, t);
                show.Hold(node, place, 360 * t);
                node.Scale = thing.Size * (t < 0.4f ? float.Lerp(1, 1.8f, t / 0.4f) : float.Lerp(1.8f, 0.5f, (t - 0.4f) / 0.6f));
                trail.Position = LevelShow.OnScreen(place);
            }, Ease.InOutSine));
        }
        finally
        {
            trail.End();
        }
        slot.Show(count);
        show.Burst(end, 0.8f, Bursts.Landing);
        node.Destroy();
    }

    sealed class Slot : RectNode
    {
        readonly Image pill;
        readonly Label number;

        public Slot(string thing)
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
                        icon = new Image { Anchor = Anchor.Left, Size = new(102), Offset = new(44, 5), KeepsShape = true },
                        number = new Label("", Lettering.OnBlue with { Size = 54 }) { Offset = new(38, 2), Ticking = true },
                    ],
                },
            ];
            ResLoadMgr.Instance.LoadModel(icon, thing);
        }

        public void Show(int count)
        {
            number.Text = $"{count}";
            if (pill.Scale == Vector3.Zero) pill.ScaleTo(1, 0.3f, Ease.OutBack);
            else pill.Pulse();
        }
    }
}
