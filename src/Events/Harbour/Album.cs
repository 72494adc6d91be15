namespace Tumbletray.Game;

/// <summary>An item that can be found for an event's album.</summary>
public interface IAlbumThing
{
    int ID { get; }
    int IsUse { get; }
    int ItemLevel { get; }
    string ItemName { get; }
    string Icon { get; }

    /// <summary>The number of the set that the item belongs to.</summary>
    int Set { get; }
}

/// <summary>The items found in a round. A complete set unlocks its reward box.</summary>
/// <param name="prizeOf">Returns the rewards in a set's box, or null if the set has no box.</param>
public sealed class Album(
    IContest contest, Func<IEnumerable<IAlbumThing>> things, Func<int, IReadOnlyList<PropsClass>?> prizeOf, ResChangeType reason)
{
    /// <summary>The items in use by set number, in the order of the table.</summary>
    public IReadOnlyDictionary<int, IAlbumThing[]> Sets =>
        field ??= things()
            .Where(static thing => thing.IsUse == 1)
            .GroupBy(static thing => thing.Set)
            .ToDictionary(static set => set.Key, static set => set.ToArray());

    /// <summary>The complete sets whose box hasn't been opened yet.</summary>
    public IReadOnlyList<int> FullSets => [.. Sets.Keys.Where(set => BoxOf(set) == AwardStatus.InReceive)];

    public bool Has(int thing) => contest.Record.PropIdList.Contains(thing);

    public int FoundOf(int set) => Sets.GetValueOrDefault(set)?.Count(thing => Has(thing.ID)) ?? 0;

    public IReadOnlyList<PropsClass> PrizeOf(int set) => prizeOf(set) ?? [];

    /// <summary>Adds found items and returns those that are new.</summary>
    public IReadOnlyList<int> Add(IEnumerable<int> found)
    {
        int[] added = [.. found.Where(thing => !Has(thing)).Distinct()];
        if (added.Length == 0) return added;
        contest.Record.PropIdList.AddRange(added);
        contest.SaveData();
        return added;
    }

    public AwardStatus BoxOf(int set) =>
        Ticked.Has(contest.Record.CollectAwardStr, set) ? AwardStatus.ReceiveOver
        : Sets.TryGetValue(set, out var wanted) && wanted.All(thing => Has(thing.ID)) ? AwardStatus.InReceive
        : AwardStatus.UnderWay;

    public IReadOnlyList<RewardFlight>? OpenBox(int set)
    {
        if (prizeOf(set) is not { } prize || BoxOf(set) != AwardStatus.InReceive) return null;
        contest.Record.CollectAwardStr = Ticked.With(contest.Record.CollectAwardStr, set);
        var rewards = RewardFlight.Grant(prize, reason);
        contest.SaveData();
        return rewards;
    }
}
