namespace Tumbletray.Engine;

/// <summary>The meshes that were ever drawn, on the graphics card.</summary>
sealed class GpuMeshes(bool light) : IDisposable
{
    static readonly ClayMesh level = new([new(-0.5f, 0, -0.5f), new(0.5f, 0, -0.5f), new(0.5f, 0, 0.5f), new(-0.5f, 0, 0.5f)],
        [Vector3.UnitY, Vector3.UnitY, Vector3.UnitY, Vector3.UnitY], [.. Enumerable.Repeat((byte)255, 16)], [0, 1, 2, 0, 2, 3]);

    readonly Dictionary<ClayModel, GpuMesh> byModel = new(ReferenceEqualityComparer.Instance);

    /// <summary>A square of one unit along x and z.</summary>
    public GpuMesh Plane { get; } = new(level, 0);

    public GpuMesh Of(ClayModel model)
    {
        if (!byModel.TryGetValue(model, out var mesh)) byModel.Add(model, mesh = new(light ? model.Light : model.Full, byModel.Count + 1));
        return mesh;
    }

    public void Dispose()
    {
        Plane.Dispose();
        foreach (var mesh in byModel.Values) mesh.Dispose();
    }
}
