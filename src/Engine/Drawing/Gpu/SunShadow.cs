using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;

namespace Tumbletray.Engine;

/// <summary>The sun's shadow map, and a blurred copy of it that shows how high things are around a place.</summary>
sealed class SunShadow : IDisposable
{
    readonly GpuProgram shadow = new("shadow", ClayShaders.ShapeVertex, ClayShaders.DepthOnly),
        smear = new("surroundings", GpuProgram.WholeVertex, ClayShaders.SurroundingsFragment);
    readonly GpuTexture surroundings = new(64, 128, RG16f);
    readonly GpuTarget surroundingsTarget;
    GpuTexture? depths;
    GpuTarget? depthTarget;

    /// <summary>The transform from camera space to the shadow map, from (-1, -1) to (1, 1).</summary>
    Matrix4x4 toSun;

    public SunShadow() => surroundingsTarget = new GpuTarget(surroundings.Width, surroundings.Height).With(surroundings);

    /// <summary>Frees the shadow map until it is needed again.</summary>
    public void TidyUp()
    {
        depths?.Dispose();
        depthTarget?.Dispose();
        (depths, depthTarget) = (null, null);
    }

    /// <summary>Draws the shadow map: everything that casts shadows, as seen from the sun.</summary>
    public void Draw(ModelSorter scene, uint copies)
    {
        toSun = SunView.Of(scene);
        depths ??= new(SunView.Width, SunView.Height, DepthComponent24);
        depthTarget ??= new GpuTarget(SunView.Width, SunView.Height).With(depths, DepthAttachment);
        depthTarget.Use();
        Gl.Clear((uint)DepthBufferBit);
        // Only the back faces of things cast shadows, so that surfaces in the sun never shade themselves.
        Gl.CullFace(Front);
        shadow.Use();
        shadow.Set("toPicture", toSun);
        foreach (ref readonly var group in scene.Groups)
            if (group.Casters > 0) group.Model.Shadow.Draw(copies, group.First, group.Casters);
        Gl.CullFace(Back);

        depths.Bind();
        Gl.TexParameter(Texture2D, TextureCompareMode, (int)None);
        surroundingsTarget.Use();
        Gl.Disable(DepthTest);
        smear.Use();
        smear.Set("reach", new Vector4(toSun.M11, toSun.M22, 0, 0) * SunView.Surroundings / 2);
        GpuProgram.DrawWhole();
        Gl.Enable(DepthTest);
        depths.Bind();
        Gl.TexParameter(Texture2D, TextureCompareMode, (int)CompareRefToTexture);
    }

    /// <summary>Passes the shadow map to a program.</summary>
    /// <param name="pixelToSpace">The transform from a pixel and its depth to camera space.</param>
    public void Bind(GpuProgram program, in Matrix4x4 pixelToSpace)
    {
        program.Set("pixelToSun", pixelToSpace * toSun * Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(new(0.5f)));
        float deep = toSun.M33 / 2;
        program.Set("soft", new Vector4(SunView.Width, SunView.Height, SunView.Distance * deep, 0.02f * deep * deep));
        program.SetSlot("sunDepths", 0);
        program.SetSlot("surroundings", 1);
        surroundings.Bind(1);
        depths!.Bind();
    }

    public void Dispose()
    {
        shadow.Dispose();
        smear.Dispose();
        TidyUp();
        surroundings.Dispose();
        surroundingsTarget.Dispose();
    }
}
