namespace Tumbletray.Game;

/// <summary>
/// The tray: a row of seven slots. A new thing goes behind the last of its kind, and three alike burst. What belongs to a
/// full group doesn't count any more, so a seventh thing that completes one still fits, and so does the next one after it.
/// </summary>
public sealed class GameCheckItems(LevelGameContoller level) : Component
{
    public const int Slots = 7;

    /// <summary>Size of things in the tray compared with the board, and how they look at the player.</summary>
    internal const float Scale = 0.6f;

    internal static readonly Quaternion Facing = Node.FromAngles(Portraits.ThreeQuarter);

    const float Depth = 6, WaveDelay = 0.04f;

    readonly List<MatchModel> things = [];
    readonly List<ClearList> groups = [];

    /// <summary>From left to right.</summary>
    public IReadOnlyList<MatchModel> Things => things;

    /// <summary>Things that don't belong to a full group.</summary>
    public int CountFail => things.Count(static thing => thing.ClearList is null);

    public bool IsNoFull() => CountFail < Slots;

    static IReadOnlyList<GirdItem> GirdItems => UILevel.Instance!.GirdItems;

    /// <summary>Empties it for another level.</summary>
    internal void ClearShowPos()
    {
        things.Clear();
        groups.Clear();
    }

    /// <summary>Puts a thing in and sends it on its way.</summary>
    internal void ClearAction(MatchModel addModel)
    {
        int place = 1 + things.FindLastIndex(other => other.Name == addModel.Name);
        if (place == 0) place = things.Count;
        things.Insert(place, addModel);
        addModel.Take(Node);
        Number();
        for (int i = place + 1; i < things.Count; i++) things[i].Moves!.Delay = (i - place - 1) * WaveDelay;
        if (place >= 2 && IsFree(things[place - 1]) && IsFree(things[place - 2]))
        {
            var group = new ClearList(addModel, things[place - 1], things[place - 2]);
            foreach (var thing in group.ClearLists) thing.ClearList = group;
            groups.Add(group);
        }
        addModel.Moves = new(addModel, this);
        addModel.Moves.Start();

        bool IsFree(MatchModel other) => other.Name == addModel.Name && other.ClearList is null;
    }

    internal void Landed(MatchModel thing)
    {
        GirdItemOf(thing).DropAni();
        if (!IsNoFull()) level.FailGame();
    }

    /// <summary>Takes the last things out again and hands them over.</summary>
    internal IReadOnlyList<MatchModel> Return(int count)
    {
        var last = things[^Math.Min(count, things.Count)..];
        things.RemoveRange(things.Count - last.Count, last.Count);
        foreach (var thing in last)
            if (thing.ClearList is { } group)
            {
                group.CancleClear();
                groups.Remove(group);
            }
        return last;
    }

    /// <summary>The place of a slot, seen from the board's eye. What has no slot yet waits above the last one.</summary>
    internal Vector3 PlaceOf(int slot) => GirdItems[Math.Min(slot, Slots - 1)].WorldPosition with { Z = Depth };

    static GirdItem GirdItemOf(MatchModel thing) => GirdItems[Math.Min(thing.CurIndex, Slots - 1)];

    protected override void OnUpdate()
    {
        for (int i = 0; i < groups.Count; i++)
            if (groups[i].IsCanClear) Clear(groups[i--]);
    }

    void Clear(ClearList group)
    {
        const float s = 0.8f;
        groups.Remove(group);
        var row = group.ClearLists.OrderBy(thing => thing.CurIndex).ToArray();
        foreach (var thing in row)
        {
            GirdItemOf(thing).DropClearAni();
            thing.Moves!.Stop();
            things.Remove(thing);
        }
        Number();
        SoundManager.Instance.PlaySound($"Merge0{Random.Shared.Next(1, 5)}.mp3");

        Node left = row[0].Node, middle = row[1].Node, right = row[2].Node;
        var meet = middle.Position + new Vector3(0, 0.42f, -1);
        new Sequence()
            .Append(left.MoveTo(left.Position + new Vector3(-0.23f, 0.42f, 0), 0.14f * s, Ease.InSine))
            .Join(right.MoveTo(right.Position + new Vector3(0.23f, 0.42f, 0), 0.14f * s, Ease.InSine))
            .Join(middle.MoveTo(meet, 0.2f * s, Ease.InSine))
            .Insert(0.24f * s, left.MoveTo(meet, 0.1f * s, Ease.InSine))
            .Join(right.MoveTo(meet, 0.1f * s, Ease.InSine))
            .Join(middle.ScaleTo(middle.Scale * 1.5f, 0.1f * s, Ease.InSine))
            .Unscaled().Then(() => level.ClearItem(group));
    }

    void Number()
    {
        for (int i = 0; i < things.Count; i++) things[i].CurIndex = i;
    }
}
