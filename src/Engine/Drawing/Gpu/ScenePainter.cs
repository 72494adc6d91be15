using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;

namespace Tumbletray.Engine;

/// <summary>Draws a scene of models with shadows and outlines, carefully or roughly.</summary>
sealed class ScenePainter : IDisposable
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
        copies = Gl.GenBuffer();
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
        Gl.Enable(ScissorTest);
        Gl.Scissor(part.Left, part.Bottom, (uint)part.Width, (uint)part.Height);
        Gl.ClearColor(0, 0, 0, 0);
        Gl.Clear((uint)(ColorBufferBit | DepthBufferBit | StencilBufferBit));
        Draw(ModelSorter.Part.Solid, way.Clay);
        DrawOutlines();
        Gl.Enable(Blend);
        Draw(ModelSorter.Part.Plane, way.Plane);
        DrawClear(way.Clay);
        Gl.Disable(ScissorTest);
        End();
        if (target != picture.Target) target.CopyTo(picture.Target, part);
    }

    void Begin()
    {
        Gl.BindBuffer(ArrayBuffer, copies);
        Gl.BufferData(ArrayBuffer, Scene.Copies, StreamDraw);
        Gl.Disable(Blend);
        Gl.Enable(DepthTest);
        Gl.Enable(CullFace);
    }

    static void End()
    {
        Gl.Disable(CullFace);
        Gl.Disable(DepthTest);
    }

    /// <summary>Models blown up a little, but only where the models themselves aren't.</summary>
    void DrawOutlines()
    {
        Gl.Enable(StencilTest);
        Gl.ColorMask(false, false, false, false);
        Gl.DepthMask(false);
        Gl.DepthFunc(Always);
        Gl.StencilFunc(Always, 1, 1);
        Gl.StencilOp(Keep, Keep, Replace);
        Draw(ModelSorter.Part.Outline, shape);
        Gl.ColorMask(true, true, true, true);
        Gl.DepthMask(true);
        Gl.DepthFunc(Lequal);
        Gl.StencilFunc(Notequal, 1, 1);
        Gl.StencilOp(Keep, Keep, Keep);
        Draw(ModelSorter.Part.Outline, outline);
        Gl.Disable(StencilTest);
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
                Gl.ColorMask(false, false, false, false);
                MeshOf(group).Draw(copies, group.First + i, 1);
                Gl.ColorMask(true, true, true, true);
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
        return smooth = new GpuTarget(width, height).With(Rgba8, Samples).With(Depth24Stencil8, Samples);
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
        Gl.DeleteBuffer(copies);
    }
}
