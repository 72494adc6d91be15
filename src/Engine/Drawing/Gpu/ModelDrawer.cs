namespace Tumbletray.Engine;

/// <summary>
/// Draws what cameras see: models with their shadows and outlines, into one picture for each camera. A picture in which
/// nothing changes isn't drawn again. Machines without a graphics card draw moving things in a plainer way and the
/// careful picture once everything lies still.
/// </summary>
sealed unsafe class ModelDrawer : IDisposable
{
    const int Samples = 4, ShadowTaps = 12, StillFrames = 3;

    /// <summary>The shaders of one way of drawing.</summary>
    sealed class Way(int shadowTaps) : IDisposable
    {
        public GpuProgram Clay { get; } = new("clay", ClayShaders.Vertex, ClayShaders.Fragment(shadowTaps));
        public GpuProgram Plane { get; } = new("plane", ClayShaders.Vertex, ClayShaders.PlaneFragment(shadowTaps));

        public void Dispose()
        {
            Clay.Dispose();
            Plane.Dispose();
        }
    }

    readonly bool plain;
    readonly Way careful = new(ShadowTaps), quick;
    readonly GpuProgram shape = new("shape", ClayShaders.ShapeVertex, ClayShaders.DepthOnly),
        outline = new("outline", ClayShaders.OutlineVertex, ClayShaders.OutlineFragment);
    readonly Dictionary<Camera, CameraPicture> pictures = [];
    readonly GpuMeshes meshes;
    readonly ModelSorter sorter;
    readonly SunShadow sun;
    readonly uint copies;
    GpuTarget? smooth;

    public ModelDrawer(bool plain)
    {
        this.plain = plain;
        quick = plain ? new(1) : careful;
        meshes = new(light: plain);
        sorter = new(meshes);
        sun = new(plain ? 1024 : 2048);
        uint made;
        Gl.GenBuffers(1, &made);
        copies = made;
    }

    /// <summary>The camera's picture of this moment.</summary>
    public CameraPicture Draw(Host host, Camera camera, in ScreenFit fit, bool carefully)
    {
        var half = new Vector2(ScreenFit.UnitsWide, fit.UnitsHigh) / 2;
        float units = RectNode.UnitsPerWorld * camera.Zoom;
        sorter.Collect(host.Service<Stage>(), camera, (float)host.Clock.RealNow, half / units);

        var picture = PictureOf(camera, fit.Width, fit.Height);
        var view = new Vector4(units / half.X, units / half.Y, camera.Shift.X / half.X, camera.Shift.Y / half.Y);
        var scale = new Vector2(view.X, view.Y);
        var shift = new Vector2(view.Z, view.W);
        picture.Update(sorter.Copies, view, new(sorter.Covered.Min * scale + shift, sorter.Covered.Max * scale + shift));
        if (picture.Drawn.Width == 0 || picture.Drawn.Height == 0) return picture;
        if (carefully || plain && picture.StillFrames == StillFrames) Draw(picture, view, careful);
        else if (picture.StillFrames == 0) Draw(picture, view, plain ? quick : careful);
        return picture;
    }

    CameraPicture PictureOf(Camera camera, int width, int height)
    {
        if (pictures.TryGetValue(camera, out var picture) && picture.Texture.Width == width && picture.Texture.Height == height) return picture;
        picture?.Dispose();
        foreach (var gone in pictures.Keys.Where(other => !other.IsLive).ToArray())
            if (pictures.Remove(gone, out var old)) old.Dispose();
        return pictures[camera] = new(width, height);
    }

    void Draw(CameraPicture picture, Vector4 view, Way way)
    {
        Gl.BindBuffer(Gl.ARRAY_BUFFER, copies);
        fixed (ModelCopy* data = sorter.Copies) Gl.BufferData(Gl.ARRAY_BUFFER, sorter.Copies.Length * sizeof(ModelCopy), data, Gl.STREAM_DRAW);
        Gl.Disable(Gl.BLEND);
        Gl.Enable(Gl.DEPTH_TEST);
        Gl.Enable(Gl.CULL_FACE);
        sun.Draw(sorter);

        var target = way == careful ? Smooth(picture.Target.Width, picture.Target.Height) : picture.Target;
        target.Use();
        Gl.Enable(Gl.SCISSOR_TEST);
        Gl.Scissor(picture.Drawn.Left, picture.Drawn.Bottom, picture.Drawn.Width, picture.Drawn.Height);
        Gl.Clear(Gl.COLOR_BUFFER_BIT | Gl.DEPTH_BUFFER_BIT | Gl.STENCIL_BUFFER_BIT);
        Draw(ModelSorter.Part.Solid, way.Clay, view);
        DrawOutlines(view);
        Gl.Enable(Gl.BLEND);
        Draw(ModelSorter.Part.Plane, way.Plane, view);
        DrawClear(way.Clay, view);
        Gl.Disable(Gl.CULL_FACE);
        Gl.Disable(Gl.DEPTH_TEST);
        Gl.Disable(Gl.SCISSOR_TEST);
        if (target != picture.Target) target.CopyTo(picture.Target, picture.Drawn);
    }

    /// <summary>Models blown up a little, but only where the models themselves aren't.</summary>
    void DrawOutlines(Vector4 view)
    {
        Gl.Enable(Gl.STENCIL_TEST);
        Gl.ColorMask(0, 0, 0, 0);
        Gl.DepthMask(0);
        Gl.DepthFunc(Gl.ALWAYS);
        Gl.StencilFunc(Gl.ALWAYS, 1, 1);
        Gl.StencilOp(Gl.KEEP, Gl.KEEP, Gl.REPLACE);
        Draw(ModelSorter.Part.Outline, shape, view);
        Gl.ColorMask(1, 1, 1, 1);
        Gl.DepthMask(1);
        Gl.DepthFunc(Gl.LEQUAL);
        Gl.StencilFunc(Gl.NOTEQUAL, 1, 1);
        Gl.StencilOp(Gl.KEEP, Gl.KEEP, Gl.KEEP);
        Draw(ModelSorter.Part.Outline, outline, view);
        Gl.Disable(Gl.STENCIL_TEST);
    }

    /// <summary>Each thing first leaves its depth, so that only its nearest side shines through.</summary>
    void DrawClear(GpuProgram program, Vector4 view)
    {
        bool begun = false;
        foreach (ref readonly var group in sorter.Groups)
        {
            if (group.Part != ModelSorter.Part.Clear) continue;
            if (!begun) Begin(program, view);
            begun = true;
            for (int i = 0; i < group.Count; i++)
            {
                Gl.ColorMask(0, 0, 0, 0);
                group.Mesh.Draw(group.First + i, 1);
                Gl.ColorMask(1, 1, 1, 1);
                group.Mesh.Draw(group.First + i, 1);
            }
        }
    }

    void Draw(ModelSorter.Part part, GpuProgram program, Vector4 view)
    {
        bool begun = false;
        foreach (ref readonly var group in sorter.Groups)
        {
            if (group.Part != part) continue;
            if (!begun) Begin(program, view);
            begun = true;
            group.Mesh.Draw(group.First, group.Count);
        }
    }

    void Begin(GpuProgram program, Vector4 view)
    {
        program.Use();
        program.Set("view", view);
        program.Set("depth", new(2 / (sorter.Far - sorter.Near), -(sorter.Far + sorter.Near) / (sorter.Far - sorter.Near), 0, 0));
        sun.Bind(program);
    }

    /// <summary>What edges are drawn smoothly on.</summary>
    GpuTarget Smooth(int width, int height)
    {
        if (smooth is not null && smooth.Width == width && smooth.Height == height) return smooth;
        smooth?.Dispose();
        return smooth = new GpuTarget(width, height).With(Gl.RGBA8, Samples).With(Gl.DEPTH24_STENCIL8, Samples);
    }

    public void Dispose()
    {
        careful.Dispose();
        quick.Dispose();
        shape.Dispose();
        outline.Dispose();
        sun.Dispose();
        meshes.Dispose();
        smooth?.Dispose();
        foreach (var picture in pictures.Values) picture.Dispose();
        fixed (uint* gone = &copies) Gl.DeleteBuffers(1, gone);
    }
}
