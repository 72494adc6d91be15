namespace Tumbletray.Game;

/// <summary>The keys that finish a level of the season pass.</summary>
public class PassKeyNumDB
{
    public int Level { get; set; }
    public int Key { get; set; }
}

/// <summary>The season pass rewards that everybody gets.</summary>
public class FreePassportDB
{
    public int Level { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}

/// <summary>The season pass rewards of the premium track.</summary>
public class PayPassportDB
{
    public int Level { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}
