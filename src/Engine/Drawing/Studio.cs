using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>When somebody will look at a picture, soonest first. Sketches of whole places take longest of all that is needed now.</summary>
enum Haste { NowAsSketch, Now, Later, NowButLarge, LaterAndLarge }

/// <summary>
/// Draws beside the game whatever takes long, what is needed soonest first. Large pictures take many processors by themselves, so they
/// follow one another and begin when nothing small waits.
/// </summary>
sealed class Studio
{
    /// <summary>The game needs none of its own: whoever works here steps back for it.</summary>
    static readonly int desks = Math.Max(2, Environment.ProcessorCount);

    /// <summary>Pictures for which somebody waits right now.</summary>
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

    /// <summary>Whoever has much to do beside the game lets urgent pictures go first, but not for ever.</summary>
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
                        // Where there is enough for everybody, nobody helps the others: that would only make them wait for each other.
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
