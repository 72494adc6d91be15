using System.Diagnostics.CodeAnalysis;
using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;

namespace Tumbletray.Engine;

/// <summary>The world as the sun sees it: how deep its light reaches, and how high things lie around a place.</summary>
sealed class SunShadow : IDisposable
{
    /// <summary>World units: how far shadows' edges are smeared, how much deeper than its caster a shaded thing lies.</summary>
    const float Softness = 0.045f, Distance = 0.06f;

    /// <summary>World units: how far around a place its surroundings reach.</summary>
    const float Surroundings = 0.4f;

    /// <summary>Below 1 shadows are shorter than the light on things suggests; long ones hide what lies beside.</summary>
    const float Length = 0.7f;

    const int Step = 512;

    readonly GpuProgram shadow = new("shadow", ClayShaders.ShadowVertex, ClayShaders.DepthOnly),
        smear = new("surroundings", GpuProgram.WholeVertex, ClayShaders.SurroundingsFragment);
    readonly GpuTexture surroundings = new(64, 128, RG16f);
    readonly GpuTarget surroundingsTarget;
    GpuTexture depths;
    GpuTarget depthTarget;
    Vector4 sun, view;

    public SunShadow()
    {
        surroundingsTarget = new GpuTarget(surroundings.Width, surroundings.Height).With(surroundings);
        MakeDepths(Step);
    }

    /// <summary>Gives shadows about as many pixels as the picture they are for.</summary>
    public void Resize(int pictureHeight)
    {
        int height = Math.Clamp((pictureHeight + Step / 2) / Step, 1, 6) * Step;
        if (height == depths.Height) return;
        depths.Dispose();
        depthTarget.Dispose();
        MakeDepths(height);
    }

    [MemberNotNull(nameof(depths), nameof(depthTarget))]
    void MakeDepths(int height)
    {
        depths = new(height / 2, height, DepthComponent24);
        depthTarget = new GpuTarget(depths.Width, depths.Height).With(depths, DepthAttachment);
    }

    /// <summary>Draws what casts shadows, seen from the sun.</summary>
    public void Draw(ModelSorter scene, uint copies, bool roughly)
    {
        Fit(scene);
        depthTarget.Use();
        Gl.Clear((uint)DepthBufferBit);
        // Only the far sides of things cast shadows: what the sun shines on never darkens itself.
        Gl.CullFace(Front);
        shadow.Use();
        SetView(shadow);
        foreach (ref readonly var group in scene.Groups)
            if (group.Casters > 0) (roughly ? group.Model.Hull : group.Model.Light).Draw(copies, group.First, group.Casters);
        Gl.CullFace(Back);

        depths.Bind();
        Gl.TexParameter(Texture2D, TextureCompareMode, (int)None);
        surroundingsTarget.Use();
        Gl.Disable(DepthTest);
        smear.Use();
        smear.Set("reach", Surroundings * view / 2);
        GpuProgram.DrawWhole();
        Gl.Enable(DepthTest);
        depths.Bind();
        Gl.TexParameter(Texture2D, TextureCompareMode, (int)CompareRefToTexture);
    }

    /// <summary>Lays the sun's picture around all casters.</summary>
    void Fit(ModelSorter scene)
    {
        // The sun is known as seen from the viewer's side, with z toward him.
        var slope = new Vector2(ClayLight.Sun.X, ClayLight.Sun.Y) / -ClayLight.Sun.Z * Length;
        Vector3 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (ref readonly var group in scene.Groups)
            foreach (ref readonly var copy in scene.Copies.Slice(group.First, group.Casters))
            {
                var centre = new Vector3(copy.X.W - slope.X * copy.Z.W, copy.Y.W - slope.Y * copy.Z.W, copy.Z.W);
                var radius = copy.Look.Z * new Vector3(1 + MathF.Abs(slope.X), 1 + MathF.Abs(slope.Y), 1);
                (low, high) = (Vector3.Min(low, centre - radius), Vector3.Max(high, centre + radius));
            }
        if (low.X > high.X) low = high = Vector3.Zero;
        // Whole steps keep shadows from trembling while things move.
        const float step = 0.5f;
        low = Floor(low / step - new Vector3(0.1f)) * step;
        high = -Floor(-high / step - new Vector3(0.1f)) * step;
        var scale = new Vector3(2) / (high - low);
        var shift = -(high + low) / (high - low);
        sun = new(slope, scale.Z, shift.Z);
        view = new(scale.X, scale.Y, shift.X, shift.Y);
    }

    static Vector3 Floor(Vector3 v) => new(MathF.Floor(v.X), MathF.Floor(v.Y), MathF.Floor(v.Z));

    void SetView(GpuProgram program)
    {
        program.Set("sun", sun);
        program.Set("sunView", view);
    }

    /// <summary>Lets a program see the shadows.</summary>
    public void Bind(GpuProgram program)
    {
        SetView(program);
        float deep = sun.Z / 2;
        program.Set("soft", new(Softness * view.X / 2, Softness * view.Y / 2, Distance * deep, 0.02f * deep * deep));
        program.SetSlot("sunDepths", 0);
        program.SetSlot("surroundings", 1);
        surroundings.Bind(1);
        depths.Bind();
    }

    public void Dispose()
    {
        shadow.Dispose();
        smear.Dispose();
        depths.Dispose();
        surroundings.Dispose();
        depthTarget.Dispose();
        surroundingsTarget.Dispose();
    }
}
