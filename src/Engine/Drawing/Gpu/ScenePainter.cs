using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;

namespace Tumbletray.Engine;

/// <summary>Draws a scene of models with shadows and outlines.</summary>
sealed class ScenePainter : IDisposable
{
    const int Samples = 4;

    readonly GpuProgram clayProgram = new("clay", ClayShaders.ClayVertex, ClayShaders.ClayFragment),
        shadowPlaneProgram = new("plane", ClayShaders.ClayVertex, ClayShaders.PlaneFragment),
        stencilProgram = new("shape", ClayShaders.ShapeVertex, ClayShaders.DepthFragment),
        outlineProgram = new("outline", ClayShaders.OutlineVertex, ClayShaders.OutlineFragment);
    readonly GpuModels models = new();
    readonly GpuShadowMap shadowMap = new();
    readonly uint instanceBuffer;
    GpuTarget? multisampled;
    Matrix4x4 toPicture, pixelToCamera;

    public ScenePainter()
    {
        Scene = new(models);
        instanceBuffer = Gl.GenBuffer();
    }

    /// <summary>The scene to draw next.</summary>
    public ModelSorter Scene { get; }

    /// <summary>Called before each frame.</summary>
    public void BeginFrame() => models.BeginFrame();

    /// <summary>Frees unused models, the shadow map and the target for smooth edges. They are created again when needed.</summary>
    /// <param name="includesVisible">Whether to free models in use as well. They come back little by little
    /// (<see cref="LoadSomeModels"/>) when something changes.</param>
    public void TidyUp(bool includesVisible)
    {
        models.FreeUnused(includesVisible);
        shadowMap.TidyUp();
        multisampled?.Dispose();
        multisampled = null;
    }

    /// <summary>Loads some of the scene's models to the graphics card. Hundreds at once would make the frame too long.</summary>
    /// <returns>Whether all of them are loaded.</returns>
    public bool LoadSomeModels()
    {
        const int maxModels = 20;
        int loaded = 0;
        foreach (ref readonly var group in Scene.Groups)
        {
            if (group.Model.IsReady) continue;
            if (loaded == maxModels) return false;
            group.Model.CreateMeshes();
            loaded++;
        }
        return true;
    }

    public void DrawShadowMap()
    {
        BeginPasses();
        shadowMap.Draw(Scene, instanceBuffer);
        EndPasses();
    }

    /// <summary>Redraws a part of a picture. The shadow map has to be up to date.</summary>
    public void Paint(CameraPicture picture, in PixelArea part)
    {
        (toPicture, pixelToCamera) = GetTransforms(picture);
        // The target has only the rows of this part.
        pixelToCamera = Matrix4x4.CreateTranslation(0, part.Bottom, 0) * pixelToCamera;
        var target = GetMultisampledTarget(picture.Width, part.Height);
        BeginPasses();
        target.Use();
        Gl.Viewport(0, -part.Bottom, (uint)picture.Width, (uint)picture.Height);
        (part with { Bottom = 0 }).ApplyScissor();
        Gl.ClearColor(0, 0, 0, 0);
        Gl.Clear((uint)(ColorBufferBit | DepthBufferBit | StencilBufferBit));
        Draw(ModelSorter.Pass.Solid, clayProgram);
        DrawOutlines();
        Gl.Enable(Blend);
        Draw(ModelSorter.Pass.ShadowPlane, shadowPlaneProgram);
        DrawTransparent();
        Gl.Disable(ScissorTest);
        EndPasses();
        var texturePart = part with { Bottom = part.Bottom - picture.TextureBounds.Bottom };
        // The part has been drawn at the lower edge of this target.
        target.CopyTo(picture.Target, texturePart, sourceOffset: -texturePart.Bottom);
    }

    void BeginPasses()
    {
        Gl.BindBuffer(ArrayBuffer, instanceBuffer);
        Gl.BufferData(ArrayBuffer, Scene.Instances, StreamDraw);
        Gl.Disable(Blend);
        Gl.Enable(DepthTest);
        Gl.Enable(CullFace);
    }

    static void EndPasses()
    {
        Gl.Disable(CullFace);
        Gl.Disable(DepthTest);
    }

    /// <summary>Draws the models slightly expanded, but only outside the models themselves.</summary>
    void DrawOutlines()
    {
        // Mark the models' own pixels in the stencil buffer, without drawing them.
        Gl.Enable(StencilTest);
        Gl.ColorMask(false, false, false, false);
        Gl.DepthMask(false);
        Gl.DepthFunc(Always);
        Gl.StencilFunc(Always, 1, 1);
        Gl.StencilOp(Keep, Keep, Replace);
        Draw(ModelSorter.Pass.Outline, stencilProgram);
        // Draw the expanded models on all other pixels.
        Gl.ColorMask(true, true, true, true);
        Gl.DepthMask(true);
        Gl.DepthFunc(Lequal);
        Gl.StencilFunc(Notequal, 1, 1);
        Gl.StencilOp(Keep, Keep, Keep);
        Draw(ModelSorter.Pass.Outline, outlineProgram);
        Gl.Disable(StencilTest);
    }

    /// <summary>Draws the transparent models. Each one first writes its depth, so that only its nearest surface is visible.</summary>
    void DrawTransparent()
    {
        bool isProgramSet = false;
        foreach (ref readonly var group in Scene.Groups)
        {
            if (group.Pass != ModelSorter.Pass.Transparent) continue;
            if (!isProgramSet) Use(clayProgram);
            isProgramSet = true;
            for (int i = 0; i < group.Count; i++)
            {
                Gl.ColorMask(false, false, false, false);
                group.Model.FullMesh.Draw(instanceBuffer, group.First + i, count: 1);
                Gl.ColorMask(true, true, true, true);
                group.Model.FullMesh.Draw(instanceBuffer, group.First + i, count: 1);
            }
        }
    }

    void Draw(ModelSorter.Pass pass, GpuProgram program)
    {
        bool isProgramSet = false;
        foreach (ref readonly var group in Scene.Groups)
        {
            if (group.Pass != pass) continue;
            if (!isProgramSet) Use(program);
            isProgramSet = true;
            group.Model.FullMesh.Draw(instanceBuffer, group.First, group.Count);
        }
    }

    void Use(GpuProgram program)
    {
        program.Use();
        program.Set("toPicture", toPicture);
        shadowMap.Bind(program, pixelToCamera);
    }

    /// <summary>
    /// Returns the transform from camera space to a picture, from (-1, -1) to (1, 1), and the one from its pixels and their depths back to
    /// camera space.
    /// </summary>
    public (Matrix4x4 ToPicture, Matrix4x4 PixelToCamera) GetTransforms(CameraPicture picture)
    {
        float depthRange = Scene.Far - Scene.Near;
        var scale = new Vector3(picture.ScaleAndShift.X, picture.ScaleAndShift.Y, 2 / depthRange);
        var shift = new Vector3(picture.ScaleAndShift.Z, picture.ScaleAndShift.W, -(Scene.Far + Scene.Near) / depthRange);
        var toPicture = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateTranslation(shift);
        var pixelToPicture = Matrix4x4.CreateScale(new Vector3(2f / picture.Width, 2f / picture.Height, 2)) * Matrix4x4.CreateTranslation(-Vector3.One);
        var pictureToCamera = Matrix4x4.CreateTranslation(-shift) * Matrix4x4.CreateScale(Vector3.One / scale);
        return (toPicture, pixelToPicture * pictureToCamera);
    }

    /// <summary>
    /// Returns the target on which edges are drawn smoothly. It takes eight times the memory of a picture, so it is only as high as needed,
    /// and grows in steps.
    /// </summary>
    GpuTarget GetMultisampledTarget(int width, int height)
    {
        const int step = 128;
        if (multisampled is not null && multisampled.Width == width && multisampled.Height >= height) return multisampled;
        multisampled?.Dispose();
        return multisampled = new GpuTarget(width, (height + step - 1) / step * step).Attach(Rgba8, Samples).Attach(Depth24Stencil8, Samples);
    }

    public void Dispose()
    {
        clayProgram.Dispose();
        shadowPlaneProgram.Dispose();
        stencilProgram.Dispose();
        outlineProgram.Dispose();
        shadowMap.Dispose();
        models.Dispose();
        multisampled?.Dispose();
        Gl.DeleteBuffer(instanceBuffer);
    }
}
