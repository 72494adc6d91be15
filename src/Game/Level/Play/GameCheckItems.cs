namespace Tumbletray.Game;

/// <summary>
/// The tray: a row of seven slots. A new thing goes behind the last of its kind, and three alike burst. What belongs to a
/// full group doesn't count any more, so a seventh thing that completes one still fits, and so does the next one after it.
/// All places in here are seen from the board's eye, so x and y are places on the screen.
/// </summary>
public sealed class GameCheckItems(LevelGameContoller level) : Component
{
    public const int Slots = 7;

    /// <summary>Things in the tray compared with the board.</summary>
    internal static float Scale => CommonController.Instance.GetUIModleSize();

    /// <summary>Its place in the drawing order: above the things.</summary>
    const int BurstOrder = 28;

    const float Depth = 6, WaveDelay = 0.04f, ClearTime = 0.27f;

    static readonly Vector3 aboveLast = new(0, 0.45f, -0.6f);

    readonly List<MatchModel> things = [];
    readonly List<ClearList> groups = [];
    readonly ComboSound comboSound = new();

    /// <summary>From left to right.</summary>
    public IReadOnlyList<MatchModel> Things => things;

    /// <summary>Things that don't belong to a full group.</summary>
    public int CountFail => things.Count(static thing => thing.ClearList is null);

    public bool IsNoFull() => CountFail < Slots;

    /// <summary>Empties it for another level.</summary>
    internal void ClearShowPos()
    {
        Node.DestroyChildren();
        things.Clear();
        groups.Clear();
        comboSound.initCombo();
    }

    /// <summary>Puts a thing in and sends it on its way.</summary>
    internal void ClearAction(MatchModel addModel)
    {
        int place = things.FindLastIndex(other => other.Name == addModel.Name) + 1;
        if (place == 0) place = things.Count;
        things.Insert(place, addModel);
        Move(from: place + 1);
        if (place >= 2 && IsFree(things[place - 1]) && IsFree(things[place - 2]))
            groups.Add(new(addModel, things[place - 1], things[place - 2]));
        addModel.Take(this);

        bool IsFree(MatchModel other) => other.Name == addModel.Name && other.ClearList is null;
    }

    /// <summary>Takes the last things out again and hands them over, the last one first.</summary>
    internal IReadOnlyList<MatchModel> Return(int count)
    {
        var last = things[^Math.Min(count, things.Count)..];
        things.RemoveRange(things.Count - last.Count, last.Count);
        last.Reverse();
        foreach (var thing in last)
            if (thing.ClearList is { } group)
            {
                group.CancleClear();
                groups.Remove(group);
            }
        return last;
    }

    /// <summary>A thing has come down on a slot.</summary>
    internal void Landed(int slot)
    {
        SoundManager.Instance.PlaySound("land.mp3");
        GirdItemAt(slot).DropAni();
        if (!IsNoFull()) level.FailGame();
    }

    /// <summary>Where a thing of this slot stands. What has no slot until a group leaves waits above the last one.</summary>
    internal static Vector3 PlaceOf(int slot) =>
        (GirdItemAt(slot).WorldPosition with { Z = Depth }) + aboveLast * Math.Max(slot - Slots + 1, 0);

    static IReadOnlyList<GirdItem> GirdItems => UILevel.Instance!.GirdItems;

    static GirdItem GirdItemAt(int slot) => GirdItems[Math.Min(slot, Slots - 1)];

    protected override void OnUpdate()
    {
        comboSound.UpdateTimeDown();
        for (int i = groups.Count - 1; i >= 0; i--)
            if (groups[i].IsCanClear) Clear(groups[i]);
        for (int slot = 0; slot < Slots; slot++)
            GirdItems[slot].IsTaken = slot < things.Count && things[slot].Moves.IsAtRest;
        GirdItems[^1].IsWarning = CountFail == Slots - 1;
    }

    /// <summary>The outer two swing up and run into the middle one; they swell together and burst.</summary>
    void Clear(ClearList group)
    {
        groups.Remove(group);
        var row = group.ClearLists.OrderBy(static thing => thing.CurIndex).ToArray();
        foreach (var thing in row)
        {
            GirdItemAt(thing.CurIndex).DropClearAni();
            thing.Moves.Stop();
            things.Remove(thing);
        }
        Move(from: 0, after: ClearTime / 2);
        bool isComplete = level.IsClearTaget(group.ClearLists[0]);
        if (isComplete) SoundManager.Instance.PlaySound("GroupClear.mp3");
        comboSound.PlayCombo(isSound: !isComplete);

        var middle = row[1].Node;
        var meet = middle.Position + new Vector3(0, 0.5f, -1.5f);
        var run = new Sequence().Unscaled();
        for (int i = 0; i < row.Length; i++)
        {
            var node = row[i].Node;
            Vector3 start = node.Position, over = start + new Vector3(0.5f * (i - 1), 0.9f, -1.5f);
            run.Insert(0, node.Count(0, 1, ClearTime, t => node.Position = Curve.Bow(start, over, meet, t), Ease.InOutQuad));
            run.Insert(0.8f * ClearTime, node.ScaleTo(row[i].Size * Scale * 1.8f, 0.4f * ClearTime));
            run.Insert(1.2f * ClearTime, node.ScaleTo(0, 0.2f * ClearTime, Ease.InQuad));
        }
        run.Call(1.15f * ClearTime, () => Burst(meet)).Finally(() =>
        {
            foreach (var thing in row) thing.Node.Destroy();
        });
    }

    static void Burst(Vector3 place) => ResLoadMgr.Instance.LoadMergeEffect(effect =>
    {
        var burst = (RectNode)effect;
        (burst.Order, burst.Position) = (BurstOrder, new Vector3(place.X, place.Y, 0) * RectNode.UnitsPerWorld);
    });

    /// <summary>Numbers the row anew; whoever stands elsewhere hops to his slot, one after the other.</summary>
    void Move(int from, float after = 0)
    {
        for (int i = 0; i < things.Count; i++)
        {
            if (i >= from && things[i].CurIndex != i) things[i].Moves.Delay = after + (i - from) * WaveDelay;
            things[i].CurIndex = i;
        }
    }
}

/// <summary>Three alike in the tray. They burst as soon as the last of them has come down and all stand still.</summary>
public sealed class ClearList
{
    readonly MatchModel[] things;

    internal ClearList(params MatchModel[] things)
    {
        this.things = things;
        foreach (var thing in things) thing.ClearList = this;
    }

    public IReadOnlyList<MatchModel> ClearLists => things;

    internal bool IsCanClear => Array.TrueForAll(things, static thing => thing.Moves.IsAtRest);

    /// <summary>They are single things again.</summary>
    internal void CancleClear()
    {
        foreach (var thing in things) thing.ClearList = null;
    }
}

/// <summary>Groups that burst soon after each other sound higher and higher.</summary>
sealed class ComboSound
{
    const int MaxComBo = 8, Sounds = 4;
    const float ComboTimeNum = 4;

    int _comboNum;
    float _comboTime;

    public void initCombo() => _comboTime = 0;

    public void PlayCombo(bool isSound)
    {
        _comboNum = _comboTime > 0 ? Math.Min(_comboNum + 1, MaxComBo) : 1;
        _comboTime = ComboTimeNum;
        if (!isSound) return;
        // Past the highest of the sounds it goes on in whole tones.
        float pitch = MathF.Pow(2, Math.Max(_comboNum - Sounds, 0) / 6f);
        Host.Current.Audio.PlayEffect($"Merge0{Math.Min(_comboNum, Sounds)}", pitch: pitch);
    }

    public void UpdateTimeDown() => _comboTime -= Host.Current.Clock.Delta;
}
