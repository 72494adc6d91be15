namespace Tumbletray.Game;

/// <summary>
/// Clears whole sets of three from the board, the highest first, and spares targets as long as there is anything else. The objects are
/// collected at once; rockets and bolts are only animation. Boxes and their keys are never struck.
/// </summary>
sealed class Lightning(LevelGameContoller level)
{
    /// <summary>Seconds between two rockets, and the additional pause between two sets.</summary>
    const float Gap = 0.1f, SetGap = 0.15f;

    const float Flight = 0.8f;

    LevelShow Show => level.Show;

    /// <summary>Strikes each object with a rocket.</summary>
    /// <param name="targetSets">The number of sets to clear if only targets are left.</param>
    /// <param name="source">Where the rockets start, in camera space.</param>
    /// <returns>The seconds until the last rocket hits.</returns>
    public float Strike(int sets, int targetSets, Vector3 source)
    {
        var struck = Remove(sets, targetSets);
        float delay = 0;
        for (int i = 0; i < struck.Count; i++)
        {
            if (i > 0) delay += i % Tray<MatchModel>.GroupSize == 0 ? Gap + SetGap : Gap;
            struck[i].Run(Fire(struck[i], source, delay));
        }
        return struck.Count == 0 ? 0 : delay + Flight + 0.1f;
    }

    /// <summary>Strikes with bolts from the sky.</summary>
    public void Storm(int sets)
    {
        const float gap = 0.12f;
        var struck = Remove(sets, sets);
        if (struck.Count == 0) return;
        SoundManager.Instance.PlaySound("Item_Flash.mp3");
        Show.Dim(1 + gap * struck.Count);
        for (int i = 0; i < struck.Count; i++) struck[i].Run(Hit(struck[i], gap * i));
    }

    /// <summary>Whether there is a whole set on the board to strike, even of a target.</summary>
    public bool CanStrike => Choose(1, withTargets: true).Count > 0;

    /// <summary>Whether there is a whole set on the board that isn't a target.</summary>
    public bool CanSpare => Choose(1, withTargets: false).Count > 0;

    /// <summary>Clears sets that aren't targets, without rockets or bolts.</summary>
    public void Clear(int sets, float delay)
    {
        foreach (var thing in Remove(sets, 0))
            thing.After(delay, () =>
            {
                Show.Burst(Show.PlaceOf(thing.Node), 0.8f, Bursts.Flash, Bursts.Landing);
                thing.Vanish();
            });
    }

    IReadOnlyList<MatchModel> Remove(int sets, int targetSets)
    {
        var struck = Choose(sets, withTargets: false);
        if (struck.Count == 0) struck = Choose(targetSets, withTargets: true);
        level.Strike(struck);
        return struck;
    }

    IReadOnlyList<MatchModel> Choose(int sets, bool withTargets)
    {
        const int set = Tray<MatchModel>.GroupSize;
        var wanted = level.ListTaget.Select(static target => target.Name).ToHashSet();
        // Seen from the top of the heap, the set that is complete first comes first.
        return [.. level.Items
            .Where(thing => thing.Kind == CollectType.CollectType_NONE && (withTargets || !wanted.Contains(thing.Name)))
            .OrderByDescending(static thing => thing.Node.WorldPosition.Y)
            .GroupBy(static thing => thing.Name)
            .SelectMany(static kind => kind.Chunk(set))
            .Where(static things => things.Length == set)
            .OrderByDescending(static things => things[^1].Node.WorldPosition.Y)
            .Take(sets)
            .SelectMany(static things => things)];
    }

    IEnumerator<Wait> Fire(MatchModel thing, Vector3 source, float delay)
    {
        yield return delay;
        SoundManager.Instance.PlaySound("PropRocketShot.mp3");
        Node? rocket = null;
        Show.Prop("rocket", source with { Z = 2 }, made => rocket = made);
        yield return Wait.Until(() => rocket is not null);
        var trail = Show.Light(new LightTrail(Bursts.Fire));
        try
        {
            var start = rocket!.Position;
            yield return Wait.For(rocket.Count(0, 1, Flight, t =>
            {
                var next = OnItsWay(start, Show.PlaceOf(thing.Node) with { Z = 2 }, t);
                var way = next - rocket.Position;
                float heading = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI - 90;
                if (way.LengthSquared() > 1e-6f) rocket.Rotation = Node.FromAngles(new(0, 0, heading)) * MatchModel.Facing;
                rocket.Position = next;
                rocket.Scale = new(1.1f + 0.15f * MathF.Abs(next.Y));
                trail.Position = LevelShow.OnScreen(next);
            }, Ease.InSine));
        }
        finally
        {
            rocket!.Destroy();
            trail.End();
        }
        yield return Wait.For(Hit(thing, 0));
    }

    /// <summary>
    /// Returns a point on a rocket's path: up one side, in a high arc over the board, and down on the object from outside. The rocket never
    /// leaves the screen.
    /// </summary>
    static Vector3 OnItsWay(Vector3 start, Vector3 end, float t)
    {
        const float highest = 4.9f, edge = 2.6f, wide = 3.2f;
        float outside = end.X > 0 ? 1 : -1;
        float top = MathF.Min(MathF.Max(start.Y, end.Y) + 2.8f, highest), climb = top - start.Y;
        float up = start.X + outside * climb / 4, down = end.X + outside * climb * 0.29f;
        float spread = outside * MathF.Max(wide - MathF.Abs(down - up), 0) / 2;
        return Curve.Bezier([start, At(up - spread, (start.Y + top) / 2), At((up + end.X) / 2, top), At(down + spread, top), end], t);

        Vector3 At(float x, float y) => new(Math.Clamp(x, -edge, edge), y, end.Z);
    }

    IEnumerator<Wait> Hit(MatchModel thing, float delay)
    {
        yield return delay;
        var place = Show.PlaceOf(thing.Node);
        Show.Burst(place, 1, delay > 0 ? [Bursts.Bolt, Bursts.Flash, Bursts.Sparks] : [Bursts.Flash, Bursts.Sparks, Bursts.Puff]);
        Show.Shake(7, 0.15f);
        SoundManager.Instance.PlaySound("pop.mp3");
        yield return Wait.For(thing.Node.ScaleTo(1.45f * thing.Size, 0.08f));
        thing.Vanish(0.14f);
    }
}
