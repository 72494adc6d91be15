using System.Runtime.InteropServices;

namespace Tumbletray.Engine;

/// <summary>Lists what a camera sees in the best order for drawing, with instances of the same model side by side.</summary>
sealed class ModelSorter(GpuModels models)
{
    /// <summary>The kinds of things, in the order in which they are drawn.</summary>
    public enum Pass { Solid, Outline, ShadowPlane, Transparent }

    /// <summary>Neighbouring instances of one model. The first <see cref="ShadowCasters"/> of them cast shadows.</summary>
    public record struct Group(Pass Pass, GpuModel Model, int First, int Count, int ShadowCasters);

    /// <summary>
    /// Sort keys have the pass in their highest bits, then the model or the distance, then whether the instance casts no shadow, and last
    /// the order of adding.
    /// </summary>
    const int PassShift = 60, ModelShift = 20;

    const ulong NoShadow = 1 << 19;

    /// <summary>The depth behind which transparent things are no longer sorted, and the number of steps that are told apart per unit.</summary>
    const float MaxSortedDepth = 1000, DepthSteps = 1000;

    /// <summary>Extra space for an outline, in world units.</summary>
    const float OutlineMargin = 0.1f;

    readonly List<Group> groups = [];
    (ulong Key, int Index)[] order = new (ulong, int)[256];
    ModelInstance[] unsorted = new ModelInstance[256], sorted = new ModelInstance[256];
    GpuModel[] unsortedModels = new GpuModel[256];
    int count;
    Matrix4x4 toCamera;
    Area visible;

    public ReadOnlySpan<Group> Groups => CollectionsMarshal.AsSpan(groups);

    public ReadOnlySpan<ModelInstance> Instances => sorted.AsSpan(0, count);

    /// <summary>The depths between which everything lies, in camera space.</summary>
    public float Near { get; private set; }

    public float Far { get; private set; }

    /// <summary>The area that all things cover, in camera space.</summary>
    public Area Bounds { get; private set; }

    /// <param name="visible">The part that matters, in world units from the camera's centre.</param>
    public void Collect(SceneComponents scene, Camera camera, float time, in Area visible)
    {
        count = 0;
        groups.Clear();
        (Near, Far) = (float.MaxValue, float.MinValue);
        // Begin with reversed bounds, so that the first instance replaces both corners.
        Bounds = new(visible.Max, visible.Min);
        this.visible = visible;
        if (!Matrix4x4.Invert(camera.Node.WorldTransform, out toCamera)) return;
        foreach (var model in scene.Models)
            if (camera.Sees(model.Node)) Add(model, time);
        foreach (var plane in scene.Planes)
            if (camera.Sees(plane.Node)) Add(plane);
        foreach (var particles in scene.Particles)
            if (camera.Sees(particles.Node)) particles.Draw(this, toCamera);
        Sort();
    }

    /// <summary>Collects a single square of one kind, to try out its shaders.</summary>
    public void CollectSample(Pass pass)
    {
        count = 0;
        groups.Clear();
        (Near, Far) = (-1, 1);
        AddToPass(pass, models.Plane, key: 0, new(Vector4.UnitX, Vector4.UnitY, Vector4.UnitZ, Tint: Vector4.One, Parameters: default) { Radius = 1 });
        Sort();
    }

    void Add(Model model, float time)
    {
        var transform = Matrix4x4.CreateScale(model.Scale) * model.Node.WorldTransform * toCamera;
        if (model.Tint.A <= 0.002f || !TryCreateInstance(transform, model.Shape.Radius, out var instance)) return;
        instance = instance with { Tint = model.Tint.Vector, ReceivesShadow = model.ReceivesShadow };
        var gpuModel = models.Get(model.Shape);
        AddInstance(gpuModel, instance, model.CastsShadow);
        if (model.Outline is not { } outline) return;
        float width = outline.Width * (1 + 0.25f * MathF.Sin(time * outline.Pulse * MathF.Tau)) / RectNode.UnitsPerWorld;
        instance = instance with { Tint = outline.Colour.Vector, OutlineWidth = width };
        AddToPass(Pass.Outline, gpuModel, (ulong)gpuModel.Number << ModelShift, instance);
    }

    /// <summary>Adds a model by its matrix to camera space. It casts no shadow.</summary>
    public void Add(ClayModel shape, in Matrix4x4 transform, Colour tint)
    {
        if (TryCreateInstance(transform, shape.Radius, out var instance))
            AddInstance(models.Get(shape), instance with { Tint = tint.Vector }, castsShadow: false);
    }

    void Add(ShadowPlane plane)
    {
        var gpuModel = plane.Shape is null ? models.Plane : models.Get(plane.Shape);
        var transform = Matrix4x4.CreateScale(plane.Size.X, 1, plane.Size.Y) * plane.Node.WorldTransform * toCamera;
        if (TryCreateInstance(transform, gpuModel.Shape.Radius, out var instance))
            AddToPass(Pass.ShadowPlane, gpuModel, key: 0, instance with { Tint = plane.ShadowColour.Vector });
    }

    /// <summary>Creates an instance from its matrix to camera space. Returns false if it is out of sight.</summary>
    bool TryCreateInstance(in Matrix4x4 transform, float radius, out ModelInstance instance)
    {
        // The largest of the three scales decides how far the model reaches.
        radius *= MathF.Sqrt(MathF.Max(
            Square(transform.M11, transform.M12, transform.M13),
            MathF.Max(Square(transform.M21, transform.M22, transform.M23), Square(transform.M31, transform.M32, transform.M33))));
        instance = new(
            new(transform.M11, transform.M21, transform.M31, transform.M41),
            new(transform.M12, transform.M22, transform.M32, transform.M42),
            new(transform.M13, transform.M23, transform.M33, transform.M43),
            Tint: default, Parameters: default) { Radius = radius };
        var centre = new Vector2(transform.M41, transform.M42);
        if (radius == 0 || !visible.Overlaps(Area.Around(centre, new(2 * radius)))) return false;
        Near = MathF.Min(Near, transform.M43 - radius);
        Far = MathF.Max(Far, transform.M43 + radius);
        var reach = new Vector2(radius + OutlineMargin);
        Bounds = new(Vector2.Min(Bounds.Min, centre - reach), Vector2.Max(Bounds.Max, centre + reach));
        return true;

        static float Square(float x, float y, float z) => x * x + y * y + z * z;
    }

    void AddInstance(GpuModel model, in ModelInstance instance, bool castsShadow)
    {
        // Solid things are sorted by model, transparent ones from the farthest to the nearest.
        if (instance.Tint.W >= 1) AddToPass(Pass.Solid, model, (ulong)model.Number << ModelShift | (castsShadow ? 0 : NoShadow), instance);
        else AddToPass(Pass.Transparent, model, (ulong)(MathF.Max(MaxSortedDepth - instance.Centre.Z, 0) * DepthSteps) << ModelShift, instance);
    }

    void AddToPass(Pass pass, GpuModel model, ulong key, in ModelInstance instance)
    {
        if (count == unsorted.Length)
        {
            int capacity = count * 2;
            Array.Resize(ref order, capacity);
            Array.Resize(ref unsorted, capacity);
            Array.Resize(ref sorted, capacity);
            Array.Resize(ref unsortedModels, capacity);
        }
        order[count] = ((ulong)pass << PassShift | key | (uint)count, count);
        unsorted[count] = instance with { ModelNumber = model.Number };
        unsortedModels[count] = model;
        count++;
    }

    void Sort()
    {
        order.AsSpan(0, count).Sort(static (a, b) => a.Key.CompareTo(b.Key));
        for (int i = 0; i < count; i++)
        {
            var (key, index) = order[i];
            sorted[i] = unsorted[index];
            var pass = (Pass)(key >> PassShift);
            int casters = pass == Pass.Solid && (key & NoShadow) == 0 ? 1 : 0;
            if (groups.Count > 0 && groups[^1] is var last && last.Pass == pass && last.Model == unsortedModels[index])
                groups[^1] = last with { Count = last.Count + 1, ShadowCasters = last.ShadowCasters + casters };
            else groups.Add(new(pass, unsortedModels[index], First: i, Count: 1, casters));
        }
    }
}
