using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;

namespace Tumbletray.Engine;

/// <summary>The sun's shadow map, and a blurred copy of it for ambient occlusion.</summary>
sealed class GpuShadowMap : IDisposable
{
    readonly GpuProgram shadowProgram = new("shadow", ClayShaders.ShapeVertex, ClayShaders.DepthFragment),
        blurProgram = new("shadow blur", GpuProgram.FullTargetVertex, ClayShaders.BlurFragment);
    readonly GpuTexture blurredDepths = new(ShadowProjection.BlurredWidth, ShadowProjection.BlurredHeight, RG16f);
    readonly GpuTarget blurredTarget;
    GpuTexture? depths;
    GpuTarget? depthTarget;

    /// <summary>The transform from camera space to the shadow map, from (-1, -1) to (1, 1).</summary>
    Matrix4x4 cameraToSun;

    public GpuShadowMap() => blurredTarget = new GpuTarget(blurredDepths.Width, blurredDepths.Height).Attach(blurredDepths);

    /// <summary>Frees the shadow map until it is needed again.</summary>
    public void TidyUp()
    {
        depths?.Dispose();
        depthTarget?.Dispose();
        depths = null;
        depthTarget = null;
    }

    /// <summary>Draws the shadow map: everything that casts shadows, as seen from the sun.</summary>
    public void Draw(ModelSorter scene, uint instanceBuffer)
    {
        cameraToSun = ShadowProjection.TransformFor(scene);
        depths ??= new(ShadowProjection.Width, ShadowProjection.Height, DepthComponent24);
        depthTarget ??= new GpuTarget(ShadowProjection.Width, ShadowProjection.Height).Attach(depths, DepthAttachment);
        depthTarget.Use();
        Gl.Clear((uint)DepthBufferBit);
        // Only the back faces of things cast shadows, so that surfaces in the sun never shade themselves.
        Gl.CullFace(Front);
        shadowProgram.Use();
        shadowProgram.Set("toPicture", cameraToSun);
        foreach (ref readonly var group in scene.Groups)
            if (group.ShadowCasters > 0) group.Model.ShadowMesh.Draw(instanceBuffer, group.First, group.ShadowCasters);
        Gl.CullFace(Back);
        BlurDepths(depths);
    }

    void BlurDepths(GpuTexture depths)
    {
        // Comparing with a depth is switched off meanwhile, so that the program can read the depths themselves.
        depths.Bind();
        Gl.TexParameter(Texture2D, TextureCompareMode, (int)None);
        blurredTarget.Use();
        Gl.Disable(DepthTest);
        blurProgram.Use();
        // Half, because the shadow map is two units wide, from -1 to 1.
        blurProgram.Set("blurRadius", new Vector4(cameraToSun.M11, cameraToSun.M22, 0, 0) * ShadowProjection.BlurRadius / 2);
        GpuProgram.DrawFullTarget();
        Gl.Enable(DepthTest);
        depths.Bind();
        Gl.TexParameter(Texture2D, TextureCompareMode, (int)CompareRefToTexture);
    }

    /// <summary>Passes the shadow map to a program.</summary>
    /// <param name="pixelToCamera">The transform from a pixel and its depth to camera space.</param>
    public void Bind(GpuProgram program, in Matrix4x4 pixelToCamera)
    {
        program.Set("pixelToSun", pixelToCamera * cameraToSun * Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(new(0.5f)));
        // From world units to the depths in the texture, which go from 0 to 1.
        float depthScale = cameraToSun.M33 / 2;
        float bias = ShadowProjection.DepthBias * depthScale, minVariance = ShadowProjection.MinVariance * depthScale * depthScale;
        program.Set("shadowSettings", new Vector4(ShadowProjection.Width, ShadowProjection.Height, bias, minVariance));
        program.SetSlot("sunDepths", 0);
        program.SetSlot("blurredDepths", 1);
        blurredDepths.Bind(slot: 1);
        depths!.Bind(slot: 0);
    }

    public void Dispose()
    {
        shadowProgram.Dispose();
        blurProgram.Dispose();
        TidyUp();
        blurredDepths.Dispose();
        blurredTarget.Dispose();
    }
}
