namespace Tumbletray.Game;

/// <summary>
/// A box on the board. It shows which key it needs and how many. Whenever three of them clear, they fly to the box. With the last ones it
/// bursts and its contents tumble out.
/// </summary>
sealed class MatchBoxModel(RunningLevel level, BoxPlan plan) : BoardObject // alias BoardBox
{
    const float ShrinkSeconds = 0.7f, RoofHalfWidth = 0.95f;

    /// <summary>An invisible, steep roof that leans toward the viewer. Objects that would hide the box slide off it.</summary>
    static readonly CollisionShape roof = CollisionShape.ConvexHull(
    [
        // The corners of its base, and the ends of its ridge
        .. from x in (float[])[-1, 1] from z in (float[])[-1, 1] select new Vector3(RoofHalfWidth * x, 0, RoofHalfWidth * z),
        .. from x in (float[])[-1, 1] select -1.7f * Board.Away + new Vector3(0.1f * x, 0, 0),
    ]);

    readonly List<string> remainingTargets = [.. plan.Targets];

    /// <summary>Created with the box, so that its pictures are ready when the box drops.</summary>
    readonly BoxSign sign = level.Effects.AddOverlay(new BoxSign(plan.Key, plan.KeyCount));

    /// <summary>The number of keys that the box still needs, apart from those that are flying to it.</summary>
    int missingKeys = plan.KeyCount;

    /// <summary>The number on the sign. It goes down when keys arrive.</summary>
    int shownKeys = plan.KeyCount;

    Node? roofNode;
    bool isShaking;

    public BoxPlan Plan => plan;

    /// <summary>Whether the box still needs keys. Keys that are flying to it already count.</summary>
    public bool NeedsKeys => missingKeys > 0;

    public bool HasBurst { get; private set; }

    /// <summary>Drops the box heavily onto its place.</summary>
    internal void DropAt(Vector3 position, float delay)
    {
        const float fallSeconds = 0.22f;
        Node.WorldPosition = position;
        Node.Angles = new(0, 24, 0);
        Node.Scale = Vector3.Zero;
        EnableCollisions();
        roofNode = level.Node.Add(new Node("Roof")
        {
            Position = level.Node.FromWorld(position + 0.6f * Vector3.UnitY), Components = [new Body(roof) { IsKinematic = true }],
        });
        new Sequence()
            .Wait(delay)
            .Call(() => Node.Scale = Size)
            .Append(Node.MoveToWorld(position, fallSeconds, Ease.InQuad).From(position - 9 * Board.Away))
            .Call(() =>
            {
                SoundManager.Instance.PlaySound("land.mp3");
                level.Effects.Burst(level.Effects.PositionOf(position), 1.6f, ParticleEffects.Puff);
                level.Effects.Shake(strength: 8, seconds: 0.2f);
                Glow(seconds: 3);
            })
            .Append(Node.ScaleTo(Size * new Vector3(1.15f, 0.8f, 1.15f), 0.07f))
            .Append(Node.ScaleTo(Size, 0.25f, Ease.OutBack))
            .Join(sign.ScaleTo(1, 0.3f, Ease.OutBack));
    }

    protected override void OnUpdate()
    {
        // The board moves when the window changes its shape.
        if (!sign.IsDestroyed) sign.Position = LevelEffects.ToInterface(level.Effects.PositionOf(Node)) + new Vector3(0, -76, 0);
    }

    /// <summary>Takes a target out of the closed box. Returns false if the box doesn't hold it.</summary>
    internal bool TryTakeOut(string name) => !HasBurst && remainingTargets.Remove(name);

    /// <summary>Counts keys that have cleared and lets them fly to the box.</summary>
    internal void ReceiveKeys(Vector3 from, int count)
    {
        missingKeys -= count;
        var keys = level.Effects.AddOverlay(new FlyingKeys(plan.Key) { Position = LevelEffects.ToInterface(from) });
        keys.FlyTo(sign, () => OnKeysArrived(count));
    }

    /// <summary>Called when keys reach the box.</summary>
    void OnKeysArrived(int count)
    {
        SoundManager.Instance.PlaySound("GetBomb.mp3");
        level.Effects.Burst(level.Effects.PositionOf(sign), 0.9f, ParticleEffects.Landing);
        shownKeys -= count;
        sign.Show(shownKeys);
        if (shownKeys < 1 && !HasBurst) Run(Open());
    }

    IEnumerator<Wait> Open()
    {
        yield return 0.3f;
        Node.ScaleTo(0.85f * Size, ShrinkSeconds, Ease.InSine);
        Node.ShakeAngles(new(0, 9, 4), ShrinkSeconds, swingsPerSecond: 26, fade: false);
        yield return ShrinkSeconds;
        HasBurst = true;
        var position = level.Effects.PositionOf(Node);
        SoundManager.Instance.PlaySound("BombBlowup.mp3");
        level.Effects.Burst(position, 2.2f, ParticleEffects.Flash, ParticleEffects.Wave, ParticleEffects.Merge);
        level.Effects.Burst(position, 1.3f, ParticleEffects.Boards);
        level.Effects.Shake(strength: 26, seconds: 0.55f);
        sign.Destroy();
        roofNode?.Destroy();
        level.OpenBox(this, remainingTargets);
        Vanish(seconds: 0.06f);
    }

    // Boxes can't be picked, so they aren't highlighted under the finger.

    internal override void Highlight() { }

    internal override void EndHighlight() { }

    /// <summary>Shakes the box. A tap does nothing else.</summary>
    internal void Shake()
    {
        if (isShaking || !NeedsKeys) return;
        isShaking = true;
        Node.ShakeAngles(new(0, 8, 5), 0.5f, swingsPerSecond: 9).Finally(() => isShaking = false);
        sign.Pulse();
    }
}
