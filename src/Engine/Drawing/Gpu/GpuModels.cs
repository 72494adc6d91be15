namespace Tumbletray.Engine;

/// <summary>All models that were ever drawn, on the graphics card.</summary>
sealed class GpuModels : IDisposable
{
    static readonly ClayMesh level = new([new(-0.5f, 0, -0.5f), new(0.5f, 0, -0.5f), new(0.5f, 0, 0.5f), new(-0.5f, 0, 0.5f)],
        [Vector3.UnitY, Vector3.UnitY, Vector3.UnitY, Vector3.UnitY], [.. Enumerable.Repeat((byte)255, 16)], [0, 1, 2, 0, 2, 3]);

    readonly Dictionary<ClayModel, GpuModel> known = new(ReferenceEqualityComparer.Instance);

    /// <summary>A square of one unit along x and z.</summary>
    public GpuModel Plane { get; } = new(0, new(level, level, level, level.Positions, 0.71f));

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
sealed class GpuModel(int number, ClayModel shape) : IDisposable
{
    GpuMesh? full, shadow;

    /// <summary>Tells models apart when copies are put in order.</summary>
    public int Number => number;

    public ClayModel Shape => shape;

    public bool IsReady => full is not null && shadow is not null;

    public GpuMesh Full => full ??= new(shape.Full);

    public GpuMesh Shadow => shadow ??= new(shape.Shadow);

    public void GetReady() => _ = (Full, Shadow);

    public void Dispose()
    {
        full?.Dispose();
        shadow?.Dispose();
    }
}
