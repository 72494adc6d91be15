namespace Tumbletray.Engine;

/// <summary>All models that were ever drawn, on the graphics card.</summary>
sealed class GpuModels : IDisposable
{
    static readonly ClayMesh level = new([new(-0.5f, 0, -0.5f), new(0.5f, 0, -0.5f), new(0.5f, 0, 0.5f), new(-0.5f, 0, 0.5f)],
        [Vector3.UnitY, Vector3.UnitY, Vector3.UnitY, Vector3.UnitY], [.. Enumerable.Repeat((byte)255, 16)], [0, 1, 2, 0, 2, 3]);

    readonly Dictionary<ClayModel, GpuModel> known = new(ReferenceEqualityComparer.Instance);

    /// <summary>A square of one unit along x and z.</summary>
    public GpuModel Plane { get; } = new(0, new(level, level, level.Positions, 0.71f));

    public GpuModel Of(ClayModel model)
    {
        if (!known.TryGetValue(model, out var found)) known.Add(model, found = new(known.Count + 1, model));
        return found;
    }

    public void Dispose()
    {
        Plane.Dispose();
        foreach (var model in known.Values) model.Dispose();
    }
}

/// <summary>The meshes of one model, each made when it is first needed.</summary>
sealed class GpuModel(int number, ClayModel model) : IDisposable
{
    GpuMesh? full, light, hull;

    /// <summary>Tells models apart when copies are put in order.</summary>
    public int Number => number;

    public GpuMesh Full => full ??= new(model.Full);

    public GpuMesh Light => light ??= new(model.Light);

    /// <summary>Good enough for the shadow of a moving thing.</summary>
    public GpuMesh Hull => hull ??= new(HullOf(model.Hull));

    public void Dispose()
    {
        full?.Dispose();
        light?.Dispose();
        hull?.Dispose();
    }

    /// <summary>
    /// The body around some points: each triangle of them that has all others on one side. Where more than three lie in
    /// a plane some triangles overlap, which a shadow doesn't mind.
    /// </summary>
    static ClayMesh HullOf(Vector3[] points)
    {
        const float flat = 1e-4f;
        var indices = new List<ushort>();
        for (int a = 0; a < points.Length; a++)
            for (int b = a + 1; b < points.Length; b++)
                for (int c = b + 1; c < points.Length; c++)
                {
                    var across = Vector3.Cross(points[b] - points[a], points[c] - points[a]);
                    if (across.LengthSquared() < 1e-10f) continue;
                    across = Vector3.Normalize(across);
                    bool before = false, behind = false;
                    for (int i = 0; i < points.Length && !(before && behind); i++)
                    {
                        float side = Vector3.Dot(points[i] - points[a], across);
                        before |= side > flat;
                        behind |= side < -flat;
                    }
                    // With z away from the viewer, a triangle whose corners run counter-clockwise has the others before it.
                    if (!behind) indices.AddRange([(ushort)a, (ushort)b, (ushort)c]);
                    else if (!before) indices.AddRange([(ushort)a, (ushort)c, (ushort)b]);
                }
        return new(points, new Vector3[points.Length], new byte[points.Length * 4], [.. indices]);
    }
}
