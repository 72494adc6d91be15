using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>
/// An item and its amount, which is in seconds for timed items. This only describes a reward, for example in a table or an offer. A reward
/// that is already granted is a <see cref="RewardFlight"/>.
/// </summary>
public class PropsClass // alias ItemAmount
{
    /// <summary>Not used at present.</summary>
    public string PropName { get; set; } = "";
    public int PropID { get; set; }
    public int PropNum { get; set; }

    // Plain names for the two members above, which saved games and tables contain

    [JsonIgnore] public int ItemId { get => PropID; set => PropID = value; }
    [JsonIgnore] public int Amount { get => PropNum; set => PropNum = value; }

    public PropsClass()
    {
    }

    public PropsClass(int id, int count, string name = "")
    {
        ItemId = id;
        Amount = count;
        PropName = name;
    }

    /// <summary>Combines an array of item ids with an array of their amounts.</summary>
    public static List<ItemAmount> Pair(int[] ids, int[] amounts) =>
        ids.Zip(amounts, (id, amount) => new ItemAmount(id, amount)).ToList();

    /// <summary>Returns the total for each item, in the order in which the items first appear. The given rewards don't change.</summary>
    public static List<ItemAmount> AddUp(IEnumerable<ItemAmount> rewards) =>
        [.. rewards.GroupBy(reward => reward.ItemId, (id, group) => new ItemAmount(id, group.Sum(reward => reward.Amount)))];
}
