namespace Tumbletray.Game;

/// <summary>How much a strike of lightning clears.</summary>
/// <param name="SetCount">The number of sets to clear.</param>
/// <param name="TargetSetCount">The number of sets to clear if only targets are left.</param>
public readonly record struct StrikeSize(int SetCount, int TargetSetCount);

/// <summary>
/// Clears whole sets of three from the board, the highest first, and spares targets as long as there is anything else. The objects are
/// collected at once; rockets and bolts are only animation. Boxes and their keys are never struck.
/// </summary>
sealed class Lightning(RunningLevel level)
{
    /// <summary>Seconds between two rockets, and the additional pause between two sets.</summary>
    const float RocketDelay = 0.1f, SetGap = 0.15f;

    const float FlightSeconds = 0.8f;

    static readonly ParticleSettings[] boltEffects = [ParticleEffects.Bolt, ParticleEffects.Flash, ParticleEffects.Sparks];
    static readonly ParticleSettings[] rocketEffects = [ParticleEffects.Flash, ParticleEffects.Sparks, ParticleEffects.Puff];

    LevelEffects Effects => level.Effects;

    /// <summary>Strikes each object with a rocket.</summary>
    /// <param name="source">Where the rockets start, in camera space.</param>
    /// <returns>The seconds until the last rocket hits.</returns>
    public float Strike(StrikeSize size, Vector3 source)
    {
        var struck = CollectSets(size);
        float delay = 0;
        for (int i = 0; i < struck.Count; i++)
        {
            if (i > 0) delay += i % Tray<BoardObject>.SetSize == 0 ? RocketDelay + SetGap : RocketDelay;
            struck[i].Run(FireRocket(struck[i], source, delay));
        }
        return struck.Count == 0 ? 0 : delay + FlightSeconds + 0.1f;
    }

    /// <summary>Strikes with bolts from the sky.</summary>
    public void Storm(int sets)
    {
        const float gap = 0.12f;
        var struck = CollectSets(new(sets, TargetSetCount: sets));
        if (struck.Count == 0) return;
        SoundManager.Instance.PlaySound("Item_Flash.mp3");
        Effects.Dim(seconds: 1 + gap * struck.Count);
        for (int i = 0; i < struck.Count; i++) struck[i].Run(DestroyObject(struck[i], boltEffects, delay: gap * i));
    }

    /// <summary>Whether there is a whole set on the board to strike, targets included.</summary>
    public bool HasAnySet => ChooseSets(1, withTargets: true).Count > 0;

    /// <summary>Clears a set that isn't a target, without rockets or bolts.</summary>
    public void ClearFillerSet(float delay)
    {
        foreach (var boardObject in CollectSets(new(SetCount: 1, TargetSetCount: 0)))
            boardObject.After(delay, () =>
            {
                Effects.Burst(Effects.PositionOf(boardObject.Node), 0.8f, ParticleEffects.Flash, ParticleEffects.Landing);
                boardObject.Vanish();
            });
    }

    IReadOnlyList<BoardObject> CollectSets(StrikeSize size)
    {
        var struck = ChooseSets(size.SetCount, withTargets: false);
        if (struck.Count == 0) struck = ChooseSets(size.TargetSetCount, withTargets: true);
        level.CollectFromBoard(struck);
        return struck;
    }

    IReadOnlyList<BoardObject> ChooseSets(int sets, bool withTargets)
    {
        const int setSize = Tray<BoardObject>.SetSize;
        var targets = level.Targets.Select(static target => target.Name).ToHashSet();
        // Sets are sorted by their lowest object, the highest first.
        return [.. level.Objects
            .Where(boardObject => boardObject.Kind == ObjectKind.Ordinary && (withTargets || !targets.Contains(boardObject.Name)))
            .OrderByDescending(static boardObject => boardObject.Node.WorldPosition.Y)
            .GroupBy(static boardObject => boardObject.Name)
            .SelectMany(static kind => kind.Chunk(setSize))
            .Where(static objects => objects.Length == setSize)
            .OrderByDescending(static objects => objects[^1].Node.WorldPosition.Y)
            .Take(sets)
            .SelectMany(static objects => objects)];
    }

    IEnumerator<Wait> FireRocket(BoardObject boardObject, Vector3 source, float delay)
    {
        yield return delay;
        SoundManager.Instance.PlaySound("PropRocketShot.mp3");
        Node? rocket = null;
        Effects.AddProp("rocket", source with { Z = 2 }, created => rocket = created);
        yield return Wait.Until(() => rocket is not null);
        var trail = Effects.AddOverlay(new LightTrail(ParticleEffects.Fire));
        try
        {
            var start = rocket!.Position;
            yield return Wait.For(rocket.TweenNumber(0, 1, FlightSeconds, t =>
            {
                var next = RocketPosition(start, Effects.PositionOf(boardObject.Node) with { Z = 2 }, t);
                var movement = next - rocket.Position;
                float heading = MathF.Atan2(movement.Y, movement.X) * 180 / MathF.PI - 90;
                if (movement.LengthSquared() > 1e-6f) rocket.Rotation = Node.FromAngles(new(0, 0, heading)) * BoardObject.Facing;
                rocket.Position = next;
                rocket.Scale = new(1.1f + 0.15f * MathF.Abs(next.Y));
                trail.Position = LevelEffects.ToInterface(next);
            }, Ease.InSine));
        }
        finally
        {
            // If the level ends before the rocket hits, this still runs.
            rocket!.Destroy();
            trail.End();
        }
        yield return Wait.For(DestroyObject(boardObject, rocketEffects));
    }

    /// <summary>
    /// Returns a point on a rocket's path: up one side, in a high arc over the board, and down on the object from outside. The rocket never
    /// leaves the screen.
    /// </summary>
    static Vector3 RocketPosition(Vector3 start, Vector3 end, float t)
    {
        const float highest = 4.9f, edge = 2.6f, minWidth = 3.2f;
        float side = end.X > 0 ? 1 : -1;
        float top = MathF.Min(MathF.Max(start.Y, end.Y) + 2.8f, highest), climb = top - start.Y;
        float upX = start.X + side * climb / 4, downX = end.X + side * climb * 0.29f;
        // Widens the arc if its two sides are closer together than minWidth.
        float spread = side * MathF.Max(minWidth - MathF.Abs(downX - upX), 0) / 2;
        return Curve.Bezier([start, At(upX - spread, (start.Y + top) / 2), At((upX + end.X) / 2, top), At(downX + spread, top), end], t);

        Vector3 At(float x, float y) => new(Math.Clamp(x, -edge, edge), y, end.Z);
    }

    IEnumerator<Wait> DestroyObject(BoardObject boardObject, ParticleSettings[] effects, float delay = 0)
    {
        yield return delay;
        Effects.Burst(Effects.PositionOf(boardObject.Node), 1, effects);
        Effects.Shake(strength: 7, seconds: 0.15f);
        SoundManager.Instance.PlaySound("pop.mp3");
        yield return Wait.For(boardObject.Node.ScaleTo(1.45f * boardObject.Size, 0.08f));
        boardObject.Vanish(seconds: 0.14f);
    }
}
