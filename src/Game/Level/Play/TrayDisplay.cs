namespace Tumbletray.Game;

/// <summary>
/// Shows the tray and times its animations: objects fly to their slots and hop aside for others. A set bursts as soon as its last object
/// has landed and all three stand still. <see cref="Tray{T}"/> decides which object belongs where. All positions here are in camera space,
/// so x and y are the position on the screen.
/// </summary>
public sealed class GameCheckItems(RunningLevel level) : Component // alias TrayDisplay
{
    public const int SlotCount = Tray<BoardObject>.SlotCount;

    /// <summary>The drawing order of bursts: above the objects.</summary>
    const int BurstOrder = 28;

    const float Depth = 6, WaveDelay = 0.04f;

    static readonly Vector3 overflowStep = new(0, 0.45f, -0.6f);

    readonly Tray<BoardObject> tray = new(static (a, b) => a.Name == b.Name);
    readonly ComboSound comboSound = new();

    /// <summary>The size of objects in the tray, relative to the board.</summary>
    internal static float Scale => ObjectSizes.Instance.GetUIModleSize();

    static float ClearSeconds => 0.27f / LevelFeel.Instance.BurstSpeed;

    /// <summary>The slots from left to right. The level's view sets them when it opens.</summary>
    internal IReadOnlyList<TraySlot> Slots { private get; set; } = [];

    /// <summary>The objects in the tray, from left to right.</summary>
    public IReadOnlyList<BoardObject> Objects => tray.Objects;

    /// <summary>The number of objects that don't belong to a complete set.</summary>
    public int SingleCount => tray.SingleCount;

    /// <summary>Whether the tray has room for another object.</summary>
    public bool HasRoom => !tray.IsFull;

    /// <summary>Whether an object is about to burst with two others.</summary>
    public bool IsInSet(BoardObject boardObject) => tray.IsInSet(boardObject);

    /// <summary>Puts an object into the tray and sends it on its way.</summary>
    /// <param name="detour">Where the magnet pulls the object first; null without the magnet.</param>
    internal void Add(BoardObject boardObject, Detour? detour)
    {
        int slot = tray.Add(boardObject);
        // The objects behind it hop aside.
        UpdateSlots(firstSlot: slot + 1);
        boardObject.MoveToTray(this, detour);
    }

    /// <summary>Takes the last objects out of the tray and returns them, the last one first.</summary>
    internal IReadOnlyList<BoardObject> TakeBack(int count)
    {
        var last = tray.TakeBack(count);
        UpdateSlots(firstSlot: 0);
        return last;
    }

    /// <summary>Called when an object has landed on a slot. With a full tray, the player fails.</summary>
    internal void OnLanded(int slot)
    {
        SoundManager.Instance.PlaySound("land.mp3");
        SlotAt(slot).OnLanded();
        if (tray.IsFull) level.OnTrayFull();
    }

    /// <summary>Returns where the object of a slot stands. Objects without a slot wait above the last one until a set bursts.</summary>
    internal Vector3 PositionOf(int slot) =>
        (SlotAt(slot).WorldPosition with { Z = Depth }) + overflowStep * Math.Max(slot - SlotCount + 1, 0);

    TraySlot SlotAt(int slot) => Slots[Math.Min(slot, SlotCount - 1)];

    protected override void OnUpdate()
    {
        comboSound.UpdateTimeDown();
        for (int i = tray.Sets.Count - 1; i >= 0; i--)
            if (Array.TrueForAll(tray.Sets[i], static boardObject => boardObject.Movement.IsAtRest)) BurstSet(tray.Sets[i]);
        for (int slot = 0; slot < SlotCount; slot++)
            Slots[slot].IsOccupied = slot < Objects.Count && Objects[slot].Movement.IsAtRest;
        Slots[^1].IsWarning = SingleCount == SlotCount - 1;
    }

    /// <summary>Bursts a set: the outer two swing up and run into the middle one, then they swell together and burst.</summary>
    void BurstSet(BoardObject[] set)
    {
        tray.RemoveSet(set);
        var row = set.OrderBy(static boardObject => boardObject.SlotIndex).ToArray();
        foreach (var boardObject in row)
        {
            SlotAt(boardObject.SlotIndex).OnLeft();
            boardObject.Movement.Stop();
        }
        UpdateSlots(firstSlot: 0, delay: ClearSeconds / 2);
        bool isComplete = level.IsCompletedTarget(set[0]);
        if (isComplete) SoundManager.Instance.PlaySound("GroupClear.mp3");
        // The set of a complete target counts for the combo, but has a sound of its own.
        comboSound.PlayCombo(playsSound: !isComplete);

        var middle = row[1].Node;
        var meetingPoint = middle.Position + new Vector3(0, 0.5f, -1.5f);
        float seconds = ClearSeconds;
        var animation = new Sequence().Unscaled();
        for (int i = 0; i < row.Length; i++)
        {
            var node = row[i].Node;
            Vector3 start = node.Position, control = start + new Vector3(0.5f * (i - 1), 0.9f, -1.5f);
            animation.Insert(0, node.TweenNumber(0, 1, seconds, t => node.Position = Curve.QuadraticBezier(start, control, meetingPoint, t), Ease.InOutQuad));
            animation.Insert(0.8f * seconds, node.ScaleTo(row[i].Size * Scale * 1.8f, 0.4f * seconds));
            animation.Insert(1.2f * seconds, node.ScaleTo(0, 0.2f * seconds, Ease.InQuad));
        }
        animation.Call(1.15f * seconds, () =>
        {
            ShowBurst(meetingPoint);
            level.OnSetCleared(row[0].Name, meetingPoint, row.Length);
        }).Finally(() =>
        {
            foreach (var boardObject in row) boardObject.Node.Destroy();
        });
    }

    static void ShowBurst(Vector3 position) => AssetLoader.Instance.LoadMergeEffect(effect =>
    {
        var burst = (RectNode)effect;
        burst.Order = BurstOrder;
        burst.WorldPosition = position with { Z = 0 };
    });

    /// <summary>Updates the slot numbers of the row. Objects whose slot has changed hop there, one after another.</summary>
    /// <param name="firstSlot">The slot where this wave of hops begins.</param>
    /// <param name="delay">Seconds until it begins.</param>
    void UpdateSlots(int firstSlot, float delay = 0)
    {
        for (int i = 0; i < Objects.Count; i++)
        {
            if (i >= firstSlot && Objects[i].SlotIndex != i) Objects[i].Movement.Delay = delay + (i - firstSlot) * WaveDelay;
            Objects[i].SlotIndex = i;
        }
    }

    [Obsolete("Use HasRoom")] public bool IsNoFull() => HasRoom;
    [Obsolete("Use IsInSet")] public bool IsCleaing(BoardObject boardObject) => IsInSet(boardObject);
}

/// <summary>The sounds of bursting sets. They get higher when sets burst in quick succession.</summary>
sealed class ComboSound
{
    const int MaxCombo = 8;

    /// <summary>The seconds after a set within which the next one gets a higher sound.</summary>
    const float ComboSeconds = 4;

    int combo;

    /// <summary>The seconds left for the next higher sound.</summary>
    float comboSecondsLeft;

    public void PlayCombo(bool playsSound)
    {
        if (comboSecondsLeft <= 0) combo = 1;
        else if (combo < MaxCombo) combo++;
        // After the highest sound, go on from the middle of the scale.
        else combo = MaxCombo / 2 + 1;
        comboSecondsLeft = ComboSeconds;
        if (playsSound) SoundManager.Instance.PlaySound($"Merge0{combo}.mp3");
    }

    public void UpdateTimeDown() => comboSecondsLeft -= Host.Current.Clock.Delta;

    /// <summary>Starts the scale again. Not used at present, because each level has a new tray.</summary>
    public void initCombo() => comboSecondsLeft = 0;
}
