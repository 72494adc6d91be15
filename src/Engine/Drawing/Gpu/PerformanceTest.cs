using System.Diagnostics;
using System.Globalization;
using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;

namespace Tumbletray.Engine;

/// <summary>
/// How fast this machine draws: after each frame of a window it draws one mesh as often as a frame's time allows, a dozen frames long,
/// and logs how many that were for a millisecond.
/// </summary>
public sealed class PerformanceTest : IDisposable
{
    const int Batch = 100, MostBatches = 1000, Frames = 12;
    const long FrameTime = 16;

    readonly GpuProgram program = new("performance test", ClayShaders.OutlineVertex, ClayShaders.OutlineFragment);
    readonly GpuMesh mesh;
    readonly uint copy = Gl.GenBuffer();
    int frames;
    long draws, milliseconds;

    /// <summary>A window has to be open.</summary>
    public PerformanceTest(ClayModel model)
    {
        mesh = new(model.Full);
        // So far away that it costs no pixels: those depend on the window's size.
        Gl.BindBuffer(ArrayBuffer, copy);
        Gl.BufferData<ModelCopy>(ArrayBuffer, [new(Vector4.UnitX, Vector4.UnitY, new(0, 0, 1, -10_000), Vector4.One, Vector4.Zero)], StaticDraw);
        Log.Info("drawing", "Performance test begin----------------");
    }

    /// <summary>Meshes drawn in a millisecond.</summary>
    public float TestScore => (float)draws / milliseconds;

    /// <summary>Call it after each frame, until it answers false.</summary>
    public bool Measure()
    {
        program.Use();
        program.Set("toPicture", Matrix4x4.Identity);
        var watch = new Stopwatch();
        int batches = 0;
        do
        {
            watch.Start();
            for (int i = 0; i < Batch; i++) mesh.Draw(copy, 0, 1);
            Gl.Finish();
            watch.Stop();
        }
        while (++batches < MostBatches && watch.ElapsedMilliseconds <= FrameTime);
        // The first one only warms up.
        if (frames++ > 0)
        {
            draws += batches * Batch;
            milliseconds += watch.ElapsedMilliseconds;
        }
        if (frames < Frames) return true;
        Log.Info("drawing", string.Create(CultureInfo.InvariantCulture,
            $"Performance test draw mesh time(MS): {milliseconds / 10}, draw times: {draws / 10}, score: {TestScore}"));
        return false;
    }

    public void Dispose()
    {
        program.Dispose();
        mesh.Dispose();
        Gl.DeleteBuffer(copy);
    }
}
