using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>
/// The priority of a picture, highest first. Sketches of large pictures come first, because they take longer than the small pictures that
/// are needed now.
/// </summary>
enum Haste { NowAsSketch, Now, Later, NowButLarge, LaterAndLarge }

/// <summary>
/// Draws slow pictures in the background, the most urgent ones first. Large pictures use many processors by themselves, so they are drawn
/// one at a time, when no small ones are waiting.
/// </summary>
sealed class Studio
{
    /// <summary>
    /// The number of pictures drawn at a time. The game needs no processor of its own, because these threads have a lower priority.
    /// </summary>
    static readonly int desks = Math.Max(2, Environment.ProcessorCount);

    /// <summary>The number of pictures that are needed right now.</summary>
    static int urgent;

    readonly PriorityQueue<(Action Draw, Haste Haste), (Haste, long)> waiting = new();
    readonly Lock door = new();
    long order;
    int busy;

    public void Add(Haste haste, Action draw)
    {
        if (haste <= Haste.Now) Interlocked.Increment(ref urgent);
        lock (door) waiting.Enqueue((draw, haste), (haste, order++));
        Begin();
    }

    /// <summary>Waits while urgent pictures are being drawn, but for three seconds at most. For long work in the background.</summary>
    public static void GiveWay()
    {
        const int glance = 10, most = 300;
        for (int i = 0; i < most && Volatile.Read(ref urgent) > 0; i++) Thread.Sleep(glance);
    }

    void Begin()
    {
        lock (door)
            while (busy < desks && waiting.TryPeek(out var next, out _) && (busy == 0 || next.Haste < Haste.NowButLarge))
            {
                waiting.Dequeue();
                busy++;
                Task.Factory.StartNew(() =>
                {
                    try
                    {
                        // If there is enough work for all processors, each picture gets only one: helping each other would only make the
                        // threads wait.
                        bool isAlone;
                        lock (door) isAlone = next.Haste is Haste.Now or Haste.Later && busy + waiting.Count >= desks;
                        if (isAlone) SpareTime.Alone(next.Draw);
                        else next.Draw();
                    }
                    finally
                    {
                        if (next.Haste <= Haste.Now) Interlocked.Decrement(ref urgent);
                        lock (door) busy--;
                        Begin();
                    }
                }, CancellationToken.None, TaskCreationOptions.DenyChildAttach, Assistants.All);
            }
    }
}
