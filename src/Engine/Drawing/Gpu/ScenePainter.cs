using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;

namespace Tumbletray.Engine;

/// <summary>Draws a scene of models with shadows and outlines.</summary>
sealed class ScenePainter : IDisposable
{
    const int Samples = 4;

    readonly GpuProgram clay = new("clay", ClayShaders.Vertex, ClayShaders.Fragment),
        plane = new("plane", ClayShaders.Vertex, ClayShaders.PlaneFragment),
        shape = new("shape", ClayShaders.ShapeVertex, ClayShaders.DepthOnly),
        outline = new("outline", ClayShaders.OutlineVertex, ClayShaders.OutlineFragment);
    readonly GpuModels models = new();
    readonly SunShadow sun = new();
    readonly uint copies;
    GpuTarget? smooth;
    Matrix4x4 toPicture, pixelToSpace;

    public ScenePainter()
    {
        Scene = new(models);
        copies = Gl.GenBuffer();
    }

    /// <summary>The scene to draw next.</summary>
    public ModelSorter Scene { get; }

    /// <summary>Called before each frame.</summary>
    public void BeginFrame() => models.Begin();

    /// <summary>Frees unused models, the shadow map and the target for smooth edges. They are created again when needed.</summary>
    /// <param name="all">Whether to free models in use as well. They come back little by little (<see cref="GetReady"/>) when something
    /// changes.</param>
    public void TidyUp(bool all)
    {
        models.Forget(all);
        sun.TidyUp();
        smooth?.Dispose();
        smooth = null;
    }

    /// <summary>Loads some of the scene's models to the graphics card. Hundreds at once would make the frame too long.</summary>
    /// <returns>Whether all of them are loaded.</returns>
    public bool GetReady()
    {
        int left = 20;
        foreach (ref readonly var group in Scene.Groups)
        {
            if (group.Model.IsReady) continue;
            if (left-- == 0) return false;
            group.Model.GetReady();
        }
        return true;
    }

    public void CastShadows()
    {
        Begin();
        sun.Draw(Scene, copies);
        End();
    }

    /// <summary>Redraws a part of a picture. The shadow map has to be up to date.</summary>
    public void Paint(CameraPicture picture, in PixelArea part)
    {
        (toPicture, pixelToSpace) = Place(picture);
        // The target has only the rows of this part.
        pixelToSpace = Matrix4x4.CreateTranslation(0, part.Bottom, 0) * pixelToSpace;
        var target = Smooth(picture.Width, part.Height);
        Begin();
        target.Use();
        Gl.Viewport(0, -part.Bottom, (uint)picture.Width, (uint)picture.Height);
        (part with { Bottom = 0 }).Cut();
        Gl.ClearColor(0, 0, 0, 0);
        Gl.Clear((uint)(ColorBufferBit | DepthBufferBit | StencilBufferBit));
        Draw(ModelSorter.Part.Solid, clay);
        DrawOutlines();
        Gl.Enable(Blend);
        Draw(ModelSorter.Part.Plane, plane);
        DrawClear(clay);
        Gl.Disable(ScissorTest);
        End();
        var place = part with { Bottom = part.Bottom - picture.Rows.Bottom };
        target.CopyTo(picture.Target, place, -place.Bottom);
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

    /// <summary>Draws the models slightly expanded, but only outside the models themselves.</summary>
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

    /// <summary>Draws the transparent models. Each one first writes its depth, so that only its nearest surface is visible.</summary>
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
                group.Model.Full.Draw(copies, group.First + i, 1);
                Gl.ColorMask(true, true, true, true);
                group.Model.Full.Draw(copies, group.First + i, 1);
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
            group.Model.Full.Draw(copies, group.First, group.Count);
        }
    }

    void Use(GpuProgram program)
    {
        program.Use();
        program.Set("toPicture", toPicture);
        sun.Bind(program, pixelToSpace);
    }

    /// <summary>
    /// Returns the transform from camera space to a picture, from (-1, -1) to (1, 1), and the one from its pixels and their depths back to
    /// camera space.
    /// </summary>
    public (Matrix4x4 ToPicture, Matrix4x4 PixelToSpace) Place(CameraPicture picture)
    {
        float deep = Scene.Far - Scene.Near;
        var scale = new Vector3(picture.View.X, picture.View.Y, 2 / deep);
        var shift = new Vector3(picture.View.Z, picture.View.W, -(Scene.Far + Scene.Near) / deep);
        var fromPixel = Matrix4x4.CreateScale(new Vector3(2f / picture.Width, 2f / picture.Height, 2)) * Matrix4x4.CreateTranslation(-Vector3.One - shift);
        return (Matrix4x4.CreateScale(scale) * Matrix4x4.CreateTranslation(shift), fromPixel * Matrix4x4.CreateScale(Vector3.One / scale));
    }

    /// <summary>
    /// Returns the target on which edges are drawn smoothly. It takes eight times the memory of a picture, so it is only as high as needed,
    /// and grows in steps.
    /// </summary>
    GpuTarget Smooth(int width, int height)
    {
        const int step = 128;
        if (smooth is not null && smooth.Width == width && smooth.Height >= height) return smooth;
        smooth?.Dispose();
        return smooth = new GpuTarget(width, (height + step - 1) / step * step).With(Rgba8, Samples).With(Depth24Stencil8, Samples);
    }

    public void Dispose()
    {
        clay.Dispose();
        plane.Dispose();
        shape.Dispose();
        outline.Dispose();
        sun.Dispose();
        models.Dispose();
        smooth?.Dispose();
        Gl.DeleteBuffer(copies);
    }
}
