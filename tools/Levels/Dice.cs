namespace Tumbletray.Levels;

/// <summary>Random numbers that are the same for the same seed on every machine and with every version of .NET.</summary>
struct Dice(ulong seed)
{
    ulong state = seed * 0x9E3779B97F4A7C15 + 0x2545F4914F6CDD1D;

    ulong Next()
    {
        ulong bits = state += 0x9E3779B97F4A7C15;
        bits = (bits ^ (bits >> 30)) * 0xBF58476D1CE4E5B9;
        bits = (bits ^ (bits >> 27)) * 0x94D049BB133111EB;
        return bits ^ (bits >> 31);
    }

    /// <summary>Returns a random number from 0 to <paramref name="count"/> − 1.</summary>
    public int Below(int count) => (int)((Next() >> 32) * (ulong)count >> 32);

    /// <summary>Returns a random number from 0 up to, but not including, 1.</summary>
    public float NextShare() => (Next() >> 40) * (1f / (1 << 24));

    public bool Chance(float share) => NextShare() < share;

    public void Shuffle<T>(Span<T> list)
    {
        for (int i = list.Length - 1; i > 0; i--)
        {
            int other = Below(i + 1);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }
}
