/*
 * Plays a level pick by pick until its outcome is decided or nothing is visible. Each round,
 * LookOver notes what the player notices, Choose rates the noticed kinds, and Mistake may swap the
 * chosen kind for another. The arrays are indexed by kind and refilled each round, and an entry of
 * clearest is valid only where seen is above 0.
 */
namespace Tumbletray.Levels;

/// <summary>
/// Simulates a casual player, who overlooks some objects, takes time to search, confuses look-alikes and sometimes takes a target too
/// early. Uses no boosters.
/// </summary>
sealed class Player(Models models)
{
    const float SecondsToTap = 0.7f, SecondsToLookAtAThing = 0.05f;
    const float Overlooked = 0.12f, Eager = 0.25f, Slip = 0.01f, Confusion = 0.3f;
    const int HeldWhenEager = 2;

    readonly List<Seen> view = [];
    readonly int[] seen = new int[models.Names.Count];
    readonly Seen[] clearest = new Seen[models.Names.Count];

    public void Play(IPlayed level, ref Dice dice)
    {
        while (level.Outcome == Outcome.Playing)
        {
            LookOver(level, ref dice);
            if (view.Count == 0) return;
            int kind = Choose(level, ref dice);
            int lookAlikes = CountLookAlikes(kind);
            // With 40 objects in view, 5 look-alikes and 2 noticed of the kind, the search is 0.05
            // * 55 / 3, about 0.92 seconds, and the confusion 0.3 * 5 / 40, about 0.04.
            float search = SecondsToLookAtAThing * (view.Count + 3 * lookAlikes) / (1 + seen[kind]);
            float confusion = Confusion * lookAlikes / view.Count;
            level.Pick(clearest[Mistake(kind, confusion, ref dice)].Thing, SecondsToTap + search * (0.6f + 0.8f * dice.Share()));
        }
    }

    void LookOver(IPlayed level, ref Dice dice)
    {
        Array.Clear(seen);
        view.Clear();
        level.Look(view);
        foreach (var thing in view)
        {
            // The first object of a kind is never overlooked, so Choose finds a kind whenever the
            // view isn't empty.
            if (seen[thing.Kind] > 0 && dice.Chance(Overlooked)) continue;
            if (seen[thing.Kind]++ == 0 || thing.Clearness > clearest[thing.Kind].Clearness) clearest[thing.Kind] = thing;
        }
    }

    int Choose(IPlayed level, ref Dice dice)
    {
        int best = -1, bestWorth = int.MinValue;
        bool eager = level.Held <= HeldWhenEager && dice.Chance(Eager);
        for (int kind = 0; kind < seen.Length; kind++)
        {
            if (seen[kind] == 0) continue;
            int missing = 3 - level.InTray(kind);
            bool wanted = level.IsWanted(kind);
            // With 1 to 3 missing, completing a wanted set is worth 30 to 50 and any other set -10
            // to 10. An eager start on a target, worth 22 with 3 missing, falls in between.
            int worth =
                seen[kind] >= missing ? (wanted ? 60 : 20) - 10 * missing
                : wanted && eager ? 25 - missing
                : -20 * missing + (wanted ? 5 : 0);
            // Scaling by 8 leaves room for a random 0 to 7 that only decides between equal worths.
            worth = worth * 8 + dice.Below(8);
            if (worth > bestWorth)
            {
                best = kind;
                bestWorth = worth;
            }
        }
        return best;
    }

    int CountLookAlikes(int kind)
    {
        int count = 0;
        for (int other = 0; other < seen.Length; other++)
            if (models.Alike(kind, other)) count += seen[other];
        return count;
    }

    int Mistake(int kind, float confusion, ref Dice dice)
    {
        // A slip can hit any noticed kind, even the intended one, but confusion only a look-alike.
        bool slip = dice.Chance(Slip), confused = dice.Chance(confusion);
        if (!slip && !confused) return kind;
        int start = dice.Below(seen.Length);
        for (int step = 0; step < seen.Length; step++)
        {
            int other = (start + step) % seen.Length;
            if (seen[other] > 0 && (slip || models.Alike(kind, other))) return other;
        }
        return kind;
    }
}
