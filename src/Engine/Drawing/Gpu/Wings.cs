using System.Threading.Tasks;
using SkiaSharp;
using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;

namespace Tumbletray.Engine;

/// <summary>
/// What lies beside the screen in a window of another shape. The colours at the screen's edges go on there, soft, darker and
/// slower than what happens on it, on a paper with the game's motifs (<see cref="Host.Motifs"/>).
/// </summary>
sealed class Wings : IDisposable
{
    /// <summary>Seconds that its colours take to arrive.</summary>
    const float Calm = 0.8f;

    const int Shades = 8, Cells = 24;

    /// <summary>A ladder of cells from the lower to the upper end, each corner coloured smoothly between the few shades there are.</summary>
    const string VertexShader = """
        uniform sampler2D shades;
        uniform vec4 time;
        out vec3 shade;
        vec3 shadeAt(float y) {
            float count = float(textureSize(shades, 0).y), place = y * count - 0.5, cell = floor(place), f = place - cell;
            float first = (1.0 - f) * (1.0 - f) * (1.0 - f) / 6.0, last = f * f * f / 6.0, second = 2.0 / 3.0 - f * f * (1.0 - f / 2.0), low = first + second;
            return low * textureLod(shades, vec2(0.5, (cell - 0.5 + second / low) / count), 0.0).rgb
                + (1.0 - low) * textureLod(shades, vec2(0.5, (cell + 1.5 + last / (1.0 - low)) / count), 0.0).rgb;
        }
        void main() {
            vec2 at = vec2(gl_VertexID & 1, float(gl_VertexID >> 1) / 24.0);
            shade = shadeAt(at.y + 0.05 * sin(time.x * 0.1 + at.x));
            gl_Position = vec4(at * 2.0 - 1.0, 0.0, 1.0);
        }
        """;

    /// <summary>
    /// White turns into a dark blue instead of grey. The screen throws a shadow, and a little noise hides the steps between
    /// dark shades.
    /// </summary>
    const string FragmentShader = """
        in vec3 shade;
        uniform vec4 screen, time;
        uniform sampler2D paper;
        out vec4 shown;
        void main() {
            vec2 beside = max(screen.xy - gl_FragCoord.xy, gl_FragCoord.xy - screen.zw);
            float far = max(beside.x, beside.y) / (screen.z - screen.x), shadow = max(1.0 - far * 8.0, 0.0);
            float noise = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.06711, 0.00584)))) - 0.5;
            float white = min(shade.r, min(shade.g, shade.b));
            vec3 colour = 0.55 * (shade - white) + vec3(0.3, 0.38, 0.52) * white;
            float relief = dot(texture(paper, gl_FragCoord.xy * vec2(1.0, -1.0) / (screen.z - screen.x) + time.x * vec2(0.004, 0.006)).rgb, vec3(0.3, 0.5, 0.2));
            shown = vec4(colour * (1.0 - 0.2 * min(far, 1.5) - 0.3 * shadow * shadow) * (1.0 + 0.3 * time.y * relief) + noise / 255.0, 1.0);
        }
        """;

    const string ArrivingShader = """
        in vec2 at;
        uniform sampler2D colours;
        uniform vec4 amount;
        out vec4 shown;
        void main() { shown = vec4(texture(colours, at).rgb, 1.0) * amount.x; }
        """;

    readonly GpuProgram beside = new("wings", VertexShader, FragmentShader), arriving = new("arriving colours", GpuProgram.WholeVertex, ArrivingShader);

    /// <summary>The screen's edges in ever fewer pixels, and what comes of them over time.</summary>
    readonly GpuTarget[] edges;
    readonly GpuTexture edge = new(1, Shades), shades = new(1, Shades, Rgba16f);
    readonly GpuTarget target;
    Task<Picture>? drawing;
    GpuTexture? paper, picture;
    GpuTarget? canvas;
    ScreenFit drawnFit;
    double drawn = double.NegativeInfinity, looked = double.NegativeInfinity;
    float drift, visible;

    public Wings()
    {
        edges = [new GpuTarget(8, Shades * 16).With(Rgba8, 0), new GpuTarget(2, Shades * 4).With(Rgba8, 0), new GpuTarget(1, Shades).With(edge)];
        target = new GpuTarget(1, Shades).With(shades);
        // Until they have seen the screen it is taken for a sky.
        target.Use();
        Gl.ClearColor(0.4f, 0.65f, 1, 1);
        Gl.Clear((uint)ColorBufferBit);
    }

    /// <summary>
    /// Draws them if the last picture is too old, and tells whether it did. They come to rest some time after the screen.
    /// </summary>
    /// <param name="sameFrames">For how many frames the screen has been the same.</param>
    /// <param name="dear">This machine has no time for it.</param>
    public bool Prepare(Host host, in ScreenFit fit, int sameFrames, bool patient, bool dear)
    {
        double now = host.Clock.RealNow;
        if (fit == drawnFit && (now - drawn < (dear ? 0.4 : 0.05) || sameFrames > (dear ? 200 : 1200))) return false;
        Unroll(host.Motifs, patient);
        float passed = (float)Math.Min(now - drawn, 0.5);
        drift += passed;
        if (paper is not null) visible = MathF.Min(visible + passed, 1);
        (drawnFit, drawn) = (fit, now);
        Draw(fit);
        return true;
    }

    /// <summary>Motifs are drawn in the background; until they are there the paper is plain.</summary>
    void Unroll(IReadOnlyList<Sprite> motifs, bool patient)
    {
        if (drawing is null && motifs.Count > 0) drawing = Task.Run(() => DrawPaper(motifs));
        if (paper is not null || drawing is null || !patient && !drawing.IsCompletedSuccessfully) return;
        var tile = drawing.Result;
        paper = new(tile.Width, tile.Height, wrap: Repeat);
        paper.Write(0, 0, tile.Width, tile.Height, tile.Pixels);
    }

    /// <summary>A square as wide as the screen that repeats in all directions.</summary>
    static Picture DrawPaper(IReadOnlyList<Sprite> motifs)
    {
        const int cells = 4, cell = 180;
        const float size = 0.62f * cell;
        return Pictures.Draw(new(cells * cell), 1, canvas =>
        {
            for (int row = 0; row < cells; row++)
                for (int column = 0; column < cells; column++)
                {
                    var motif = motifs[(row * cells + column) % motifs.Count];
                    var drawn = motif.Draw(size / motif.Size.X);
                    using var image = SKImage.FromPixelCopy(new SKImageInfo(drawn.Width, drawn.Height, SKColorType.Rgba8888, SKAlphaType.Premul), drawn.Pixels);
                    // Every other row is shifted; what sticks out on the right comes in again on the left.
                    for (int turn = 0; turn <= row % 2; turn++)
                    {
                        canvas.Save();
                        canvas.Translate((column + 0.5f + row % 2 * 0.5f - turn * cells) * cell, (row + 0.5f) * cell);
                        canvas.RotateDegrees((row * 7 + column * 5) % 9 * 6 - 24);
                        canvas.DrawImage(image, -drawn.Width / 2f, -drawn.Height / 2f, new SKSamplingOptions(SKFilterMode.Linear));
                        canvas.Restore();
                    }
                }
        });
    }

    void Draw(in ScreenFit fit)
    {
        if (picture is null || (picture.Width, picture.Height) != (fit.WindowWidth, fit.WindowHeight))
        {
            picture?.Dispose();
            canvas?.Dispose();
            picture = new(fit.WindowWidth, fit.WindowHeight, filter: Nearest);
            canvas = new GpuTarget(picture.Width, picture.Height).With(picture);
        }
        canvas!.Use();
        Gl.Disable(Blend);
        beside.Use();
        beside.Set("time", new(drift, visible, 0, 0));
        beside.Set("screen", new(fit.Left, fit.Bottom, fit.Left + fit.Width, fit.Bottom + fit.Height));
        beside.SetSlot("shades", 0);
        beside.SetSlot("paper", 1);
        (paper ?? shades).Bind(1);
        shades.Bind();
        foreach (var (left, bottom, width, height) in Sides(fit))
        {
            Gl.Viewport(left, bottom, (uint)width, (uint)height);
            Gl.DrawArrays(TriangleStrip, 0, 2 * Cells + 2);
        }
    }

    /// <summary>What the window has beside the screen, or above and below.</summary>
    static (int Left, int Bottom, int Width, int Height)[] Sides(in ScreenFit fit)
    {
        int right = fit.Left + fit.Width, top = fit.Bottom + fit.Height;
        return fit.Width < fit.WindowWidth
            ? [(0, 0, fit.Left, fit.WindowHeight), (right, 0, fit.WindowWidth - right, fit.WindowHeight)]
            : [(0, 0, fit.WindowWidth, fit.Bottom), (0, top, fit.WindowWidth, fit.WindowHeight - top)];
    }

    /// <summary>Puts them on whatever is being drawn on.</summary>
    public void Show(in ScreenFit fit, GpuProgram copy)
    {
        Gl.Viewport(0, 0, (uint)fit.WindowWidth, (uint)fit.WindowHeight);
        Gl.Enable(ScissorTest);
        copy.Use();
        picture!.Bind();
        foreach (var (left, bottom, width, height) in Sides(fit))
        {
            Gl.Scissor(left, bottom, (uint)width, (uint)height);
            GpuProgram.DrawWhole();
        }
        Gl.Disable(ScissorTest);
    }

    /// <summary>Takes new colours from the screen that was just drawn.</summary>
    public void Look(in ScreenFit fit)
    {
        if (looked == drawn) return;
        float passed = (float)(drawn - looked);
        looked = drawn;
        // The first ones are wanted at once.
        if (float.IsInfinity(passed)) drawnFit = default;
        int strip = Math.Max(fit.Width / 40, 1), right = fit.Left + fit.Width, top = fit.Bottom + fit.Height;
        edges[0].Take(fit.Left, fit.Bottom, fit.Left + strip, top, 0, 4);
        edges[0].Take(right - strip, fit.Bottom, right, top, 4, 8);
        for (int i = 1; i < edges.Length; i++)
        {
            edges[i - 1].Read();
            edges[i].Take(0, 0, edges[i - 1].Width, edges[i - 1].Height, 0, edges[i].Width);
        }
        target.Use();
        arriving.Use();
        arriving.Set("amount", new(1 - MathF.Exp(-passed / Calm)));
        edge.Bind();
        GpuProgram.DrawWhole();
    }

    public void Dispose()
    {
        beside.Dispose();
        arriving.Dispose();
        edge.Dispose();
        shades.Dispose();
        paper?.Dispose();
        picture?.Dispose();
        canvas?.Dispose();
        target.Dispose();
        foreach (var one in edges) one.Dispose();
    }
}
