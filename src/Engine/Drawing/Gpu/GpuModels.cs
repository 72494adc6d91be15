namespace Tumbletray.Engine;

/// <summary>All models that have been drawn so far. Those in use have their meshes on the graphics card.</summary>
sealed class GpuModels : IDisposable
{
    static readonly ClayMesh level = new([new(-0.5f, 0, -0.5f), new(0.5f, 0, -0.5f), new(0.5f, 0, 0.5f), new(-0.5f, 0, 0.5f)],
        [Vector3.UnitY, Vector3.UnitY, Vector3.UnitY, Vector3.UnitY], [.. Enumerable.Repeat((byte)255, 16)], [0, 1, 2, 0, 2, 3]);

    /// <summary>The number of frames after which an unseen model may lose its meshes.</summary>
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

    /// <summary>Called before each frame.</summary>
    public void Begin() => frame++;

    /// <summary>Frees the meshes of models that haven't been seen for a while. A single home has hundreds of models.</summary>
    /// <param name="all">Whether to free the meshes of visible models too. A picture that is kept doesn't need them.</param>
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

/// <summary>The meshes of one model, each created when it is first needed.</summary>
sealed class GpuModel(int number, ClayModel shape) : IDisposable
{
    GpuMesh? full, shadow;

    /// <summary>A different number for each model, by which instances are sorted.</summary>
    public int Number => number;

    public ClayModel Shape => shape;

    /// <summary>The last frame in which it was drawn.</summary>
    public long Seen { get; set; }

    public bool IsReady => full is not null && shadow is not null;

    public GpuMesh Full => full ??= new(shape.Full);

    public GpuMesh Shadow => shadow ??= new(shape.Shadow);

    public void GetReady() => _ = (Full, Shadow);

    /// <summary>Frees the meshes. They are created again when the model is next drawn.</summary>
    public void Dispose()
    {
        full?.Dispose();
        shadow?.Dispose();
        full = shadow = null;
    }
}
