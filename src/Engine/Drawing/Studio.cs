using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Engine;

/// <summary>When somebody will look at a picture, soonest first.</summary>
enum Haste { Now, Later, NowButLarge, LaterAndLarge }

/// <summary>
/// Draws beside the game whatever takes long, what is needed soonest first. Large pictures take half of all processors by themselves,
/// so they follow one another and begin when nothing small waits.
/// </summary>
sealed class Studio
{
    /// <summary>Each small picture has parts that only one processor can do.</summary>
    const int Desks = 3;

    readonly PriorityQueue<(Action Draw, bool IsLarge), (Haste, long)> waiting = new();
    readonly Lock door = new();
    long order;
    int busy;

    public void Add(Haste haste, Action draw)
    {
        lock (door) waiting.Enqueue((draw, haste >= Haste.NowButLarge), (haste, order++));
        Begin();
    }

    void Begin()
    {
        lock (door)
            while (busy < Desks && waiting.TryPeek(out var next, out _) && (busy == 0 || !next.IsLarge))
            {
                waiting.Dequeue();
                busy++;
                Task.Run(() =>
                {
                    try
                    {
                        next.Draw();
                    }
                    finally
                    {
                        lock (door) busy--;
                        Begin();
                    }
                });
            }
    }
}
