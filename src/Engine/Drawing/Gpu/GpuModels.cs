namespace Tumbletray.Engine;

/// <summary>All models that were ever drawn; those that are seen are on the graphics card.</summary>
sealed class GpuModels : IDisposable
{
    static readonly ClayMesh level = new([new(-0.5f, 0, -0.5f), new(0.5f, 0, -0.5f), new(0.5f, 0, 0.5f), new(-0.5f, 0, 0.5f)],
        [Vector3.UnitY, Vector3.UnitY, Vector3.UnitY, Vector3.UnitY], [.. Enumerable.Repeat((byte)255, 16)], [0, 1, 2, 0, 2, 3]);

    /// <summary>Who hasn't been seen for so many frames may go.</summary>
    const int ForgottenFrames = 600;

    readonly Dictionary<ClayModel, GpuModel> known = new(ReferenceEqualityComparer.Instance);
    long frame;

    /// <summary>A square of one unit along x and z.</summary>
    public GpuModel Plane { get; } = new(0, new(level, level, level, level.Positions, 0.71f));

    public GpuModel Of(ClayModel model)
    {
        if (!known.TryGetValue(model, out var found)) known.Add(model, found = new(known.Count + 1, model));
        found.Seen = frame;
        return found;
    }

    /// <summary>Before each frame.</summary>
    public void Begin() => frame++;

    /// <summary>A home that somebody has looked at has hundreds of them.</summary>
    /// <param name="all">Also those that are seen: a picture that is kept needs none.</param>
    public void Forget(bool all)
    {
        foreach (var model in known.Values)
            if (all || frame - model.Seen > ForgottenFrames) model.Dispose();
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

    /// <summary>In which frame it was last drawn.</summary>
    public long Seen { get; set; }

    public bool IsReady => full is not null && shadow is not null;

    public GpuMesh Full => full ??= new(shape.Full);

    public GpuMesh Shadow => shadow ??= new(shape.Shadow);

    public void GetReady() => _ = (Full, Shadow);

    /// <summary>Lets go of the meshes; who draws it once more gets new ones.</summary>
    public void Dispose()
    {
        full?.Dispose();
        shadow?.Dispose();
        full = shadow = null;
    }
}
