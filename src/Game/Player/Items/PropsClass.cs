namespace Tumbletray.Game;

/// <summary>One item with an amount: the unit of every reward list and every cost. Timed items count in seconds.</summary>
public class PropsClass
{
    public string PropName { get; set; } = "";
    public int PropID { get; set; }
    public int PropNum { get; set; }

    public PropsClass()
    {
    }

    public PropsClass(int propId, int propNum, string propName = "")
    {
        PropID = propId;
        PropNum = propNum;
        PropName = propName;
    }

    /// <summary>Pairs an array of item ids with its array of amounts.</summary>
    public static List<PropsClass> Pair(int[] ids, int[] amounts) =>
        ids.Zip(amounts, (id, amount) => new PropsClass(id, amount)).ToList();

    /// <summary>One for each item, in the order in which they first come; those given stay as they are.</summary>
    public static List<PropsClass> AddUp(IEnumerable<PropsClass> rewards) =>
        [.. rewards.GroupBy(reward => reward.PropID, (id, same) => new PropsClass(id, same.Sum(reward => reward.PropNum)))];
}
