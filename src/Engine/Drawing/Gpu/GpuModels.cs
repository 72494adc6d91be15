namespace Tumbletray.Engine;

/// <summary>All models that have been drawn so far. Those in use have their meshes on the graphics card.</summary>
sealed class GpuModels : IDisposable
{
    static readonly ClayMesh flatSquare = new(
        Positions: [new(-0.5f, 0, -0.5f), new(0.5f, 0, -0.5f), new(0.5f, 0, 0.5f), new(-0.5f, 0, 0.5f)],
        Normals: [Vector3.UnitY, Vector3.UnitY, Vector3.UnitY, Vector3.UnitY],
        Colours: [.. Enumerable.Repeat((byte)255, 16)],
        Indices: [0, 1, 2, 0, 2, 3]);

    /// <summary>The number of frames after which an unseen model may lose its meshes.</summary>
    const int UnusedFrames = 600;

    readonly Dictionary<ClayModel, GpuModel> models = new(ReferenceEqualityComparer.Instance);
    long frame;

    /// <summary>A square of one unit along x and z.</summary>
    public GpuModel Plane { get; } = new(
        number: 0, new(FullMesh: flatSquare, SimpleMesh: flatSquare, ShadowMesh: flatSquare, Hull: flatSquare.Positions, Radius: 0.71f));

    public GpuModel Get(ClayModel model)
    {
        if (!models.TryGetValue(model, out var found)) models.Add(model, found = new(models.Count + 1, model));
        found.LastSeenFrame = frame;
        return found;
    }

    /// <summary>Called before each frame.</summary>
    public void BeginFrame() => frame++;

    /// <summary>Frees the meshes of models that haven't been seen for a while. A single home has hundreds of models.</summary>
    /// <param name="includesVisible">Whether to free the meshes of visible models too. A picture that is kept doesn't need them.</param>
    public void FreeUnused(bool includesVisible)
    {
        foreach (var model in models.Values)
            if (includesVisible || frame - model.LastSeenFrame > UnusedFrames) model.Dispose();
    }

    public void Dispose()
    {
        Plane.Dispose();
        foreach (var model in models.Values) model.Dispose();
    }
}

/// <summary>The meshes of one model, each created when it is first needed.</summary>
sealed class GpuModel(int number, ClayModel shape) : IDisposable
{
    GpuMesh? fullMesh, shadowMesh;

    /// <summary>A different number for each model, by which instances are sorted.</summary>
    public int Number => number;

    public ClayModel Shape => shape;

    /// <summary>The last frame in which it was drawn.</summary>
    public long LastSeenFrame { get; set; }

    public bool IsReady => fullMesh is not null && shadowMesh is not null;

    public GpuMesh FullMesh => fullMesh ??= new(shape.FullMesh);

    public GpuMesh ShadowMesh => shadowMesh ??= new(shape.ShadowMesh);

    public void CreateMeshes()
    {
        fullMesh ??= new(shape.FullMesh);
        shadowMesh ??= new(shape.ShadowMesh);
    }

    /// <summary>Frees the meshes. They are created again when the model is next drawn.</summary>
    public void Dispose()
    {
        fullMesh?.Dispose();
        shadowMesh?.Dispose();
        fullMesh = shadowMesh = null;
    }
}
