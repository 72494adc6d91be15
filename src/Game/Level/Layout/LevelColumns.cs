namespace ProtoBufData;

// The columns of the board tables have one-letter names. The game reads them by the names below. Objects are counted in sets of three.

/// <summary>One layout of one level.</summary>
public sealed partial class LevelCnf
{
    public int LevelNumber => (int)L;

    /// <summary>"1" is normal, "2" hard, "3" extremely hard.</summary>
    public string Difficulty => D;

    /// <summary>The time limit.</summary>
    public int Seconds => (int)T;

    /// <summary>The number of starts of the level after which its board is eased: some of the targets then lie on top.</summary>
    public int EasedAfter => (int)E;

    /// <summary>The percentage of the targets that lies on top of an eased board.</summary>
    public int EasedPercent => (int)A;

    public IEnumerable<string> BoxIds => MD;

    public IEnumerable<Fc> Targets => Fcarray;

    /// <summary>Objects that aren't targets.</summary>
    public IEnumerable<LC> Fillers => LCraay;
}

/// <summary>A target of a level. A name with "!" is a group of look-alikes.</summary>
public sealed partial class Fc
{
    public string Name => T;

    public int SetCount => (int)N;
}

/// <summary>An object of a level that isn't a target.</summary>
public sealed partial class LC
{
    public string Name => C;

    public int SetCount => (int)M;
}

/// <summary>A box that opens when enough of its keys have been cleared.</summary>
public sealed partial class LevelBoxConfig
{
    public string Model => Xn;

    /// <summary>Whether the box spills only as much as can be cleared in the time left.</summary>
    public bool FitsTimeLeft => N == 1;

    public string KeyName => Cm;

    /// <summary>The number of sets of keys that open the box.</summary>
    public int KeySetCount => (int)Cn;

    public IEnumerable<FB> Targets => Fcarray;

    /// <summary>Objects that aren't targets.</summary>
    public IEnumerable<LB> Fillers => LCraay;
}

/// <summary>A target in a box.</summary>
public sealed partial class FB
{
    public string Name => T;

    public int SetCount => (int)N;
}

/// <summary>An object in a box that isn't a target.</summary>
public sealed partial class LB
{
    public string Name => C;

    public int SetCount => (int)M;
}
