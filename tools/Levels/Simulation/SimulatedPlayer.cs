/*
 * Plays a level by repeating one round of looking, choosing and picking until the outcome is no
 * longer Playing. LookAtBoard notes what is in sight, Choose rates the kinds it noted, and
 * MaybeMistake may swap the chosen kind before the pick. All later steps read the collections that
 * LookAtBoard refills, so it has to run first in each round.
 */
namespace Tumbletray.Levels;

/// <summary>
/// Simulates a casual player, who overlooks some objects, takes time to search, confuses look-alikes and sometimes takes a target too
/// early. Uses no boosters.
/// </summary>
sealed class SimulatedPlayer(ObjectCatalogue catalogue)
{
    const float SecondsToTap = 0.7f, SecondsToLookAtObject = 0.05f;
    const float OverlookChance = 0.12f, EagerChance = 0.25f, SlipChance = 0.01f, ConfusionChance = 0.3f;
    const int MaxSinglesWhenEager = 2;

    readonly List<VisibleObject> visibleObjects = [];
    readonly int[] visibleCounts = new int[catalogue.Names.Count];
    /// <summary>
    /// Entries from earlier rounds stay here, so one is valid only while visibleCounts of its kind
    /// is above zero.
    /// </summary>
    readonly VisibleObject[] clearest = new VisibleObject[catalogue.Names.Count];

    public void Play(IPlayedLevel level, ref Dice dice)
    {
        while (level.Outcome == Outcome.Playing)
        {
            LookAtBoard(level, ref dice);
            // With nothing in sight, Choose would return -1 and the confusion below would divide
            // by zero. The outcome is still Playing then.
            if (visibleObjects.Count == 0) return;
            int kind = Choose(level, ref dice);
            int lookAlikes = CountLookAlikes(kind);
            // With 30 objects in sight, 4 look-alikes and 2 of the chosen kind, this is 0.05 * (30
            // + 12) / 3 = 0.7 seconds.
            float search = SecondsToLookAtObject * (visibleObjects.Count + 3 * lookAlikes) / (1 + visibleCounts[kind]);
            float confusion = ConfusionChance * lookAlikes / visibleObjects.Count;
            level.Pick(clearest[MaybeMistake(kind, confusion, ref dice)].Index, SecondsToTap + search * (0.6f + 0.8f * dice.NextShare()));
        }
    }

    void LookAtBoard(IPlayedLevel level, ref Dice dice)
    {
        Array.Clear(visibleCounts);
        visibleObjects.Clear();
        level.FindVisible(visibleObjects);
        foreach (var seen in visibleObjects)
        {
            // The first object of a kind is never overlooked, so each visible kind has a count of
            // at least one and a clearest object.
            if (visibleCounts[seen.Kind] > 0 && dice.Chance(OverlookChance)) continue;
            if (visibleCounts[seen.Kind]++ == 0 || seen.Visibility > clearest[seen.Kind].Visibility) clearest[seen.Kind] = seen;
        }
    }

    int Choose(IPlayedLevel level, ref Dice dice)
    {
        int best = -1, bestWorth = int.MinValue;
        bool isEager = level.SinglesInTray <= MaxSinglesWhenEager && dice.Chance(EagerChance);
        for (int kind = 0; kind < visibleCounts.Length; kind++)
        {
            if (visibleCounts[kind] == 0) continue;
            int missing = 3 - level.CountInTray(kind);
            bool isWanted = level.IsWanted(kind);
            int worth;
            // With 1, 2 or 3 missing, a wanted kind gets 50, 40 or 30 here. An eager start gets 23
            // or 22, which is below that but above the 10 or less of unwanted kinds.
            if (visibleCounts[kind] >= missing) worth = (isWanted ? 60 : 20) - 10 * missing;
            else if (isWanted && isEager) worth = 25 - missing;
            else worth = (isWanted ? 5 : 0) - 20 * missing;
            // Chance decides between kinds of equal worth.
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
        for (int other = 0; other < visibleCounts.Length; other++)
            if (catalogue.AreAlike(kind, other)) count += visibleCounts[other];
        return count;
    }

    int MaybeMistake(int kind, float confusion, ref Dice dice)
    {
        bool isSlip = dice.Chance(SlipChance);
        bool isConfused = dice.Chance(confusion);
        if (!isSlip && !isConfused) return kind;
        int start = dice.Below(visibleCounts.Length);
        for (int step = 0; step < visibleCounts.Length; step++)
        {
            int other = (start + step) % visibleCounts.Length;
            // A slip takes the first visible kind from the random start on, which may be the right
            // one. Confusion takes only a look-alike.
            if (visibleCounts[other] > 0 && (isSlip || catalogue.AreAlike(kind, other))) return other;
        }
        return kind;
    }
}
