using System.Diagnostics;
using System.Globalization;
using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;

namespace Tumbletray.Engine;

/// <summary>
/// Measures how fast this machine draws. After each of a dozen frames it draws one mesh as often as a frame's time allows. Then it logs the
/// number of meshes per millisecond.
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
        // So far away that it covers no pixels, because their number depends on the window's size.
        Gl.BindBuffer(ArrayBuffer, copy);
        Gl.BufferData<ModelCopy>(ArrayBuffer, [new(Vector4.UnitX, Vector4.UnitY, new(0, 0, 1, -10_000), Vector4.One, Vector4.Zero)], StaticDraw);
        Log.Info("drawing", "Performance test begin----------------");
    }

    /// <summary>The number of meshes drawn per millisecond.</summary>
    public float TestScore => (float)draws / milliseconds;

    /// <summary>Call this after each frame, until it returns false.</summary>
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
        // The first frame only warms up.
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
