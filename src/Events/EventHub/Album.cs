namespace Tumbletray.Game;

/// <summary>An item that can be found for an event's album.</summary>
public interface IAlbumItem
{
    int ID { get; }

    /// <summary>1 if the item is in use.</summary>
    int IsUse { get; }

    /// <summary>The rarity as a number, which each event counts in its own way. See <see cref="HubTheme.RarityOf"/>.</summary>
    int ItemLevel { get; }

    /// <summary>The text ID of the item's name.</summary>
    string ItemName { get; }

    string Icon { get; }

    /// <summary>The number of the set that the item belongs to.</summary>
    int SetId { get; }
}

/// <summary>The items found in a round. A complete set unlocks its reward box.</summary>
/// <param name="rewardsOf">Returns the rewards in a set's box, or null if the set has no box.</param>
public sealed class Album(
    IContest contest, Func<IEnumerable<IAlbumItem>> items, Func<int, IReadOnlyList<ItemAmount>?> rewardsOf, ChangeReason reason)
{
    /// <summary>The items in use by set number, in the order of the table.</summary>
    public IReadOnlyDictionary<int, IAlbumItem[]> Sets =>
        field ??= items()
            .Where(static item => item.IsUse == 1)
            .GroupBy(static item => item.SetId)
            .ToDictionary(static set => set.Key, static set => set.ToArray());

    /// <summary>The complete sets whose box hasn't been opened yet.</summary>
    public IReadOnlyList<int> SetsWithClaimableBox => [.. Sets.Keys.Where(set => BoxStatusOf(set).IsClaimable)];

    public bool IsFound(int itemId) => contest.Record.PropIdList.Contains(itemId);

    public int CountFound(int set) => Sets.GetValueOrDefault(set)?.Count(item => IsFound(item.ID)) ?? 0;

    public IReadOnlyList<ItemAmount> RewardsOf(int set) => rewardsOf(set) ?? [];

    /// <summary>Adds found items and returns those that are new.</summary>
    public IReadOnlyList<int> Add(IEnumerable<int> itemIds)
    {
        int[] added = [.. itemIds.Where(itemId => !IsFound(itemId)).Distinct()];
        if (added.Length == 0) return added;
        contest.Record.PropIdList.AddRange(added);
        contest.SaveData();
        return added;
    }

    /// <summary>
    /// Returns the state of a set's box. <see cref="AwardStatus.InReceive"/> means that the set is complete and the box still closed.
    /// </summary>
    public AwardStatus BoxStatusOf(int set)
    {
        if (NumberList.Contains(contest.Record.CollectAwardStr, set)) return AwardStatus.ReceiveOver;
        bool isComplete = Sets.TryGetValue(set, out var items) && items.All(item => IsFound(item.ID));
        return isComplete ? AwardStatus.InReceive : AwardStatus.UnderWay;
    }

    /// <summary>Opens a set's reward box and grants its content. Returns null if the box can't be opened.</summary>
    public IReadOnlyList<RewardFlight>? OpenBox(int set)
    {
        if (rewardsOf(set) is not { } content || !BoxStatusOf(set).IsClaimable) return null;
        contest.Record.CollectAwardStr = NumberList.Append(contest.Record.CollectAwardStr, set);
        var rewards = RewardFlight.Grant(content, reason);
        contest.SaveData();
        return rewards;
    }
}
