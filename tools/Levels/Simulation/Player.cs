namespace Tumbletray.Levels;

/// <summary>
/// Somebody who plays now and then: misses some of what shows, takes time to search, confuses look-alikes and
/// sometimes takes a target too early. Uses no boosters.
/// </summary>
sealed class Player(Models models)
{
    const float SecondsToTap = 0.7f, SecondsToLookAtAThing = 0.05f;
    const float Overlooked = 0.12f, Eager = 0.25f, Slip = 0.01f, Confusion = 0.3f;
    const int HeldWhenEager = 2;

    readonly int[] seen = new int[models.Names.Count];
    readonly int[] clearest = new int[models.Names.Count];
    int looks;

    public void Play(Attempt attempt, ref Dice dice)
    {
        while (attempt.Outcome == Outcome.Playing)
        {
            LookOver(attempt.Heap, ref dice);
            int kind = Choose(attempt, ref dice);
            int lookAlikes = CountLookAlikes(kind);
            float search = SecondsToLookAtAThing * (looks + 3 * lookAlikes) / (1 + seen[kind]);
            float confusion = Confusion * lookAlikes / looks;
            attempt.Pick(clearest[Mistake(kind, confusion, ref dice)], SecondsToTap + search * (0.6f + 0.8f * dice.Share()), ref dice);
        }
    }

    void LookOver(Heap heap, ref Dice dice)
    {
        Array.Clear(seen);
        looks = 0;
        var things = heap.Things;
        for (int thing = 0; thing < things.Length; thing++)
        {
            if (!things[thing].InSight) continue;
            looks++;
            int kind = things[thing].Kind;
            if (seen[kind] > 0 && dice.Chance(Overlooked)) continue;
            if (seen[kind]++ == 0 || things[thing].CellsInSight > things[clearest[kind]].CellsInSight)
                clearest[kind] = thing;
        }
    }

    int Choose(Attempt attempt, ref Dice dice)
    {
        int best = -1, bestWorth = int.MinValue;
        bool eager = attempt.Held <= HeldWhenEager && dice.Chance(Eager);
        for (int kind = 0; kind < seen.Length; kind++)
        {
            if (seen[kind] == 0) continue;
            int missing = 3 - attempt.InTray(kind);
            bool wanted = attempt.IsWanted(kind);
            int worth =
                seen[kind] >= missing ? (wanted ? 60 : 20) - 10 * missing
                : wanted && eager ? 25 - missing
                : -20 * missing + (wanted ? 5 : 0);
            worth = worth * 8 + dice.Below(8);
            if (worth > bestWorth) (best, bestWorth) = (kind, worth);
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
