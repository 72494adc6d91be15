namespace Tumbletray.Game;

/// <summary>The number of keys that a level of the season pass needs.</summary>
public class PassKeyNumDB
{
    public int Level { get; set; }
    public int Key { get; set; }
}

/// <summary>The season pass rewards that everybody gets.</summary>
public class FreePassportDB
{
    public int Level { get; set; }
    public List<ItemAmount> PropsClass { get; set; } = [];
}

/// <summary>The season pass rewards for players with the golden pass.</summary>
public class PayPassportDB
{
    public int Level { get; set; }
    public List<ItemAmount> PropsClass { get; set; } = [];
}
