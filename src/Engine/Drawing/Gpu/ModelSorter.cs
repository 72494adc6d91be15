using System.Runtime.InteropServices;

namespace Tumbletray.Engine;

/// <summary>Lists what a camera sees in the best order for drawing, with instances of the same model side by side.</summary>
sealed class ModelSorter(GpuModels models)
{
    /// <summary>The kinds of things, in the order in which they are drawn.</summary>
    public enum Part { Solid, Outline, Plane, Clear }

    /// <summary>Neighbouring instances of one model. The first <see cref="Casters"/> of them cast shadows.</summary>
    public record struct Group(Part Part, GpuModel Model, int First, int Count, int Casters);

    /// <summary>Extra space for an outline, in world units.</summary>
    const float LineRoom = 0.1f;

    readonly List<Group> groups = [];
    (ulong Key, int Place)[] order = new (ulong, int)[256];
    ModelCopy[] found = new ModelCopy[256], sorted = new ModelCopy[256];
    GpuModel[] shapes = new GpuModel[256];
    int count;
    Matrix4x4 toCamera;
    Area visible;

    public ReadOnlySpan<Group> Groups => CollectionsMarshal.AsSpan(groups);

    public ReadOnlySpan<ModelCopy> Copies => sorted.AsSpan(0, count);

    /// <summary>The depths between which everything lies, in camera space.</summary>
    public float Near { get; private set; }

    public float Far { get; private set; }

    /// <summary>The area that all things cover, in camera space.</summary>
    public Area Covered { get; private set; }

    /// <param name="visible">The part that matters, in world units from the camera's centre.</param>
    public void Collect(Stage stage, Camera camera, float seconds, in Area visible)
    {
        count = 0;
        groups.Clear();
        (Near, Far) = (float.MaxValue, float.MinValue);
        Covered = new(visible.Max, visible.Min);
        this.visible = visible;
        if (!Matrix4x4.Invert(camera.Node.World, out toCamera)) return;
        foreach (var model in stage.Models)
            if (camera.Sees(model.Node)) Add(model, seconds);
        foreach (var plane in stage.Planes)
            if (camera.Sees(plane.Node)) Add(plane);
        foreach (var particles in stage.Particles)
            if (camera.Sees(particles.Node)) particles.Draw(this, toCamera);
        Sort();
    }

    /// <summary>Collects a single square of one kind, to try out its shaders.</summary>
    public void CollectSample(Part part)
    {
        count = 0;
        groups.Clear();
        (Near, Far) = (-1, 1);
        Add(part, models.Plane, 0, new(Vector4.UnitX, Vector4.UnitY, Vector4.UnitZ, Vector4.One, Vector4.UnitZ));
        Sort();
    }

    void Add(Model model, float seconds)
    {
        if (model.Tint.A <= 0.002f || !Place(Matrix4x4.CreateScale(model.Scale) * model.Node.World * toCamera, model.Shape.Radius, out var copy)) return;
        copy = copy with { Tint = model.Tint.Parts, Look = copy.Look with { X = model.ReceivesShadow ? 1 : 0 } };
        var shape = models.Of(model.Shape);
        Add(shape, copy, model.CastsShadow);
        if (model.Outline is not { } line) return;
        float width = line.Width * (1 + 0.25f * MathF.Sin(seconds * line.Pulse * MathF.Tau)) / RectNode.UnitsPerWorld;
        Add(Part.Outline, shape, (ulong)shape.Number << 20, copy with { Tint = line.Colour.Parts, Look = copy.Look with { Y = width } });
    }

    /// <summary>Adds a model by its matrix to camera space. It casts no shadow.</summary>
    public void Add(ClayModel shape, in Matrix4x4 place, Colour tint)
    {
        if (Place(place, shape.Radius, out var copy)) Add(models.Of(shape), copy with { Tint = tint.Parts }, castsShadow: false);
    }

    void Add(ShadowPlane plane)
    {
        var shape = plane.Shape is null ? models.Plane : models.Of(plane.Shape);
        if (Place(Matrix4x4.CreateScale(plane.Size.X, 1, plane.Size.Y) * plane.Node.World * toCamera, shape.Shape.Radius, out var copy))
            Add(Part.Plane, shape, 0, copy with { Tint = plane.Shade.Parts });
    }

    /// <summary>Creates an instance from its matrix to camera space. Returns false if it is out of sight.</summary>
    bool Place(in Matrix4x4 place, float radius, out ModelCopy copy)
    {
        radius *= MathF.Sqrt(MathF.Max(
            Square(place.M11, place.M12, place.M13),
            MathF.Max(Square(place.M21, place.M22, place.M23), Square(place.M31, place.M32, place.M33))));
        copy = new(
            new(place.M11, place.M21, place.M31, place.M41),
            new(place.M12, place.M22, place.M32, place.M42),
            new(place.M13, place.M23, place.M33, place.M43),
            default, new(0, 0, radius, 0));
        var middle = new Vector2(place.M41, place.M42);
        if (radius == 0 || !visible.Overlaps(Area.Around(middle, new(2 * radius)))) return false;
        (Near, Far) = (MathF.Min(Near, place.M43 - radius), MathF.Max(Far, place.M43 + radius));
        var reach = new Vector2(radius + LineRoom);
        Covered = new(Vector2.Min(Covered.Min, middle - reach), Vector2.Max(Covered.Max, middle + reach));
        return true;

        static float Square(float x, float y, float z) => x * x + y * y + z * z;
    }

    void Add(GpuModel shape, in ModelCopy copy, bool castsShadow)
    {
        // Solid things are sorted by model, transparent ones from the farthest to the nearest.
        if (copy.Tint.W >= 1) Add(Part.Solid, shape, (ulong)shape.Number << 20 | (castsShadow ? 0u : 1u << 19), copy);
        else Add(Part.Clear, shape, (ulong)((1000 - copy.Z.W) * 1000) << 20, copy);
    }

    void Add(Part part, GpuModel shape, ulong key, in ModelCopy copy)
    {
        if (count == found.Length)
        {
            int more = count * 2;
            Array.Resize(ref order, more);
            Array.Resize(ref found, more);
            Array.Resize(ref sorted, more);
            Array.Resize(ref shapes, more);
        }
        order[count] = ((ulong)part << 60 | key | (uint)count, count);
        (found[count], shapes[count]) = (copy with { Look = copy.Look with { W = shape.Number } }, shape);
        count++;
    }

    void Sort()
    {
        order.AsSpan(0, count).Sort(static (a, b) => a.Key.CompareTo(b.Key));
        for (int i = 0; i < count; i++)
        {
            var (key, place) = order[i];
            sorted[i] = found[place];
            var part = (Part)(key >> 60);
            int casts = part == Part.Solid && (key >> 19 & 1) == 0 ? 1 : 0;
            if (groups.Count > 0 && groups[^1] is var last && last.Part == part && last.Model == shapes[place])
                groups[^1] = last with { Count = last.Count + 1, Casters = last.Casters + casts };
            else groups.Add(new(part, shapes[place], i, 1, casts));
        }
    }
}
