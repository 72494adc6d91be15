namespace Tumbletray.Game;

/// <summary>
/// A box on the board. It shows which key it needs and how many. Whenever three of them clear, they fly to the box. With the last ones it
/// bursts and its contents tumble out.
/// </summary>
sealed class MatchBoxModel(LevelGameContoller level, BoxPlan plan) : MatchModel
{
    const float Swell = 0.7f, Half = 0.95f;

    /// <summary>An invisible, steep roof that leans toward the viewer. Objects that would hide the box slide off it.</summary>
    static readonly Solid roof = Solid.Around(
    [
        .. from x in (float[])[-1, 1] from z in (float[])[-1, 1] select new Vector3(Half * x, 0, Half * z),
        .. from x in (float[])[-1, 1] select -1.7f * Board.Away + new Vector3(0.1f * x, 0, 0),
    ]);

    readonly List<string> hidden = [.. plan.Targets];
    BoxSign sign = null!;
    int _curNum = plan.Keys, shownNum = plan.Keys;
    Node? cap;
    bool isKnocked;

    public BoxPlan Plan => plan;

    /// <summary>Whether the box still needs keys. Keys that are flying to it already count.</summary>
    public bool IsClosed => _curNum > 0;

    /// <summary>Whether the box has burst.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>Drops the box onto its place, with all its weight.</summary>
    internal void Stand(Vector3 place, float delay)
    {
        const float fall = 0.22f;
        Node.WorldPosition = place;
        Node.Angles = new(0, 24, 0);
        Node.Scale = Vector3.Zero;
        Solidify();
        cap = level.Things.Add(new Node("Roof")
        {
            Position = level.Things.FromWorld(place + 0.6f * Vector3.UnitY), Components = [new Body(roof) { Kinematic = true }],
        });
        sign = level.Show.Light(new BoxSign(plan.Key, _curNum) { Order = BoxSign.Place, Scale = Vector3.Zero });
        new Sequence()
            .Wait(delay)
            .Call(() => Node.Scale = Size)
            .Append(Node.MoveToWorld(place, fall, Ease.InQuad).From(new Vector4(place - 9 * Board.Away, 0)))
            .Call(() =>
            {
                SoundManager.Instance.PlaySound("land.mp3");
                level.Show.Burst(level.Show.PlaceOf(place), 1.6f, Bursts.Puff);
                level.Show.Shake(8, 0.2f);
                Shine(3);
            })
            .Append(Node.ScaleTo(Size * new Vector3(1.15f, 0.8f, 1.15f), 0.07f))
            .Append(Node.ScaleTo(Size, 0.25f, Ease.OutBack))
            .Join(sign.ScaleTo(1, 0.3f, Ease.OutBack));
    }

    protected override void OnUpdate()
    {
        // The board moves when the window changes its shape.
        if (sign is { IsDestroyed: false }) sign.Position = LevelShow.OnScreen(level.Show.PlaceOf(Node)) + new Vector3(0, -76, 0);
    }

    /// <summary>Takes a target out of the closed box. Returns false if the box doesn't hold it.</summary>
    internal bool TakeOut(string name) => !IsOpen && hidden.Remove(name);

    /// <summary>Counts keys that have cleared and lets them fly to the box.</summary>
    internal void LoadFlyToBox(Vector3 from, int count)
    {
        _curNum -= count;
        var key = level.Show.Light(new KeyTrail(plan.Key) { Position = LevelShow.OnScreen(from) });
        key.FlyTo(sign, () => UpdateMatchBoxModel(count));
    }

    void UpdateMatchBoxModel(int num)
    {
        SoundManager.Instance.PlaySound("GetBomb.mp3");
        level.Show.Burst(level.Show.PlaceOf(sign), 0.9f, Bursts.Landing);
        shownNum -= num;
        sign.Show(shownNum);
        if (shownNum < 1 && !IsOpen) Run(Open());
    }

    IEnumerator<Wait> Open()
    {
        yield return 0.3f;
        Node.ScaleTo(0.85f * Size, Swell, Ease.InSine);
        Node.ShakeAngles(new(0, 9, 4), Swell, swings: 26, fade: false);
        yield return Swell;
        IsOpen = true;
        var place = level.Show.PlaceOf(Node);
        SoundManager.Instance.PlaySound("BombBlowup.mp3");
        level.Show.Burst(place, 2.2f, Bursts.Flash, Bursts.Wave, Bursts.Merge);
        level.Show.Burst(place, 1.3f, Bursts.Boards);
        level.Show.Shake(26, 0.55f);
        sign.Destroy();
        cap?.Destroy();
        level.OpenBox(this, hidden);
        Vanish(0.06f);
    }

    internal override void OnMouseOvers() { }

    internal override void OnMouseExits() { }

    /// <summary>Shakes the box. A tap does nothing else.</summary>
    internal void ShowClickAni()
    {
        if (isKnocked || !IsClosed) return;
        isKnocked = true;
        Node.ShakeAngles(new(0, 8, 5), 0.5f, swings: 9).Finally(() => isKnocked = false);
        sign.Pulse();
    }
}
