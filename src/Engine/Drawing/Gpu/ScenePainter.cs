namespace Tumbletray.Engine;

/// <summary>Draws a scene of models with shadows and outlines, carefully or roughly.</summary>
sealed unsafe class ScenePainter : IDisposable
{
    const int Samples = 4, ShadowTaps = 12;

    /// <summary>The shaders that differ between the two ways.</summary>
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

    readonly Way careful = new(ShadowTaps), rough = new(1);
    readonly GpuProgram shape = new("shape", ClayShaders.ShapeVertex, ClayShaders.DepthOnly),
        outline = new("outline", ClayShaders.OutlineVertex, ClayShaders.OutlineFragment);
    readonly GpuModels models = new();
    readonly SunShadow sun = new();
    readonly uint copies;
    GpuTarget? smooth;
    Vector4 view;
    bool roughly;

    public ScenePainter()
    {
        Scene = new(models);
        copies = Gl.Make(Gl.GenBuffers);
    }

    /// <summary>What is drawn next.</summary>
    public ModelSorter Scene { get; }

    /// <param name="height">Of the picture they are for.</param>
    public void CastShadows(int height, bool roughly)
    {
        sun.Resize(height);
        Begin();
        sun.Draw(Scene, copies, roughly);
        End();
    }

    /// <summary>Draws a part of a picture anew; the shadows have to be there already.</summary>
    public void Paint(CameraPicture picture, in CameraPicture.Part part, bool roughly)
    {
        this.roughly = roughly;
        view = picture.View;
        var way = roughly ? rough : careful;
        var target = roughly ? picture.Target : Smooth(picture.Width, picture.Height);
        Begin();
        target.Use();
        Gl.Enable(Gl.SCISSOR_TEST);
        Gl.Scissor(part.Left, part.Bottom, part.Width, part.Height);
        Gl.ClearColor(0, 0, 0, 0);
        Gl.Clear(Gl.COLOR_BUFFER_BIT | Gl.DEPTH_BUFFER_BIT | Gl.STENCIL_BUFFER_BIT);
        Draw(ModelSorter.Part.Solid, way.Clay);
        DrawOutlines();
        Gl.Enable(Gl.BLEND);
        Draw(ModelSorter.Part.Plane, way.Plane);
        DrawClear(way.Clay);
        Gl.Disable(Gl.SCISSOR_TEST);
        End();
        if (target != picture.Target) target.CopyTo(picture.Target, part);
    }

    void Begin()
    {
        Gl.BindBuffer(Gl.ARRAY_BUFFER, copies);
        fixed (ModelCopy* data = Scene.Copies) Gl.BufferData(Gl.ARRAY_BUFFER, Scene.Copies.Length * sizeof(ModelCopy), data, Gl.STREAM_DRAW);
        Gl.Disable(Gl.BLEND);
        Gl.Enable(Gl.DEPTH_TEST);
        Gl.Enable(Gl.CULL_FACE);
    }

    static void End()
    {
        Gl.Disable(Gl.CULL_FACE);
        Gl.Disable(Gl.DEPTH_TEST);
    }

    /// <summary>Models blown up a little, but only where the models themselves aren't.</summary>
    void DrawOutlines()
    {
        Gl.Enable(Gl.STENCIL_TEST);
        Gl.ColorMask(0, 0, 0, 0);
        Gl.DepthMask(0);
        Gl.DepthFunc(Gl.ALWAYS);
        Gl.StencilFunc(Gl.ALWAYS, 1, 1);
        Gl.StencilOp(Gl.KEEP, Gl.KEEP, Gl.REPLACE);
        Draw(ModelSorter.Part.Outline, shape);
        Gl.ColorMask(1, 1, 1, 1);
        Gl.DepthMask(1);
        Gl.DepthFunc(Gl.LEQUAL);
        Gl.StencilFunc(Gl.NOTEQUAL, 1, 1);
        Gl.StencilOp(Gl.KEEP, Gl.KEEP, Gl.KEEP);
        Draw(ModelSorter.Part.Outline, outline);
        Gl.Disable(Gl.STENCIL_TEST);
    }

    /// <summary>Each thing first leaves its depth, so that only its nearest side shines through.</summary>
    void DrawClear(GpuProgram program)
    {
        bool begun = false;
        foreach (ref readonly var group in Scene.Groups)
        {
            if (group.Part != ModelSorter.Part.Clear) continue;
            if (!begun) Use(program);
            begun = true;
            for (int i = 0; i < group.Count; i++)
            {
                Gl.ColorMask(0, 0, 0, 0);
                MeshOf(group).Draw(copies, group.First + i, 1);
                Gl.ColorMask(1, 1, 1, 1);
                MeshOf(group).Draw(copies, group.First + i, 1);
            }
        }
    }

    void Draw(ModelSorter.Part part, GpuProgram program)
    {
        bool begun = false;
        foreach (ref readonly var group in Scene.Groups)
        {
            if (group.Part != part) continue;
            if (!begun) Use(program);
            begun = true;
            MeshOf(group).Draw(copies, group.First, group.Count);
        }
    }

    GpuMesh MeshOf(in ModelSorter.Group group) => roughly ? group.Model.Light : group.Model.Full;

    void Use(GpuProgram program)
    {
        program.Use();
        program.Set("view", view);
        program.Set("depth", new(2 / (Scene.Far - Scene.Near), -(Scene.Far + Scene.Near) / (Scene.Far - Scene.Near), 0, 0));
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
        rough.Dispose();
        shape.Dispose();
        outline.Dispose();
        sun.Dispose();
        models.Dispose();
        smooth?.Dispose();
        fixed (uint* gone = &copies) Gl.DeleteBuffers(1, gone);
    }
}
