using System.Diagnostics;
using System.Globalization;
using static Silk.NET.OpenGL.GLEnum;
using static Tumbletray.Engine.Gpu;

namespace Tumbletray.Engine;

/// <summary>
/// Measures how fast this machine draws. After each of a dozen frames it draws one mesh as often as a frame's time allows. Then it logs the
/// number of meshes per millisecond. The log texts stay as they are, so that logs of different versions can be compared.
/// </summary>
public sealed class PerformanceTest : IDisposable
{
    const int BatchSize = 100, MaxBatches = 1000, FrameCount = 12;
    const long FrameMilliseconds = 16;

    readonly GpuProgram program = new("performance test", ClayShaders.OutlineVertex, ClayShaders.OutlineFragment);
    readonly GpuMesh mesh;
    readonly uint instanceBuffer = Gl.GenBuffer();
    int finishedFrames;
    long draws, milliseconds;

    /// <summary>A window has to be open.</summary>
    public PerformanceTest(ClayModel model)
    {
        mesh = new(model.FullMesh);
        // So far away that it covers no pixels, because their number depends on the window's size.
        Gl.BindBuffer(ArrayBuffer, instanceBuffer);
        Gl.BufferData<ModelInstance>(ArrayBuffer, [new(Vector4.UnitX, Vector4.UnitY, new(0, 0, 1, -10_000), Vector4.One, Vector4.Zero)], StaticDraw);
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
            for (int i = 0; i < BatchSize; i++) mesh.Draw(instanceBuffer, first: 0, count: 1);
            Gl.Finish();
            watch.Stop();
        }
        while (++batches < MaxBatches && watch.ElapsedMilliseconds <= FrameMilliseconds);
        // The first frame only warms up.
        if (finishedFrames++ > 0)
        {
            draws += batches * BatchSize;
            milliseconds += watch.ElapsedMilliseconds;
        }
        if (finishedFrames < FrameCount) return true;
        // The time and the number of draws are logged as tenths of their totals, although eleven frames are measured. The score is exact.
        Log.Info("drawing", string.Create(CultureInfo.InvariantCulture,
            $"Performance test draw mesh time(MS): {milliseconds / 10}, draw times: {draws / 10}, score: {TestScore}"));
        return false;
    }

    public void Dispose()
    {
        program.Dispose();
        mesh.Dispose();
        Gl.DeleteBuffer(instanceBuffer);
    }
}
