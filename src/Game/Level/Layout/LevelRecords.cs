namespace Tumbletray.Game;

/// <summary>
/// The kind of an object on the board. It decides what a tap on it does (<see cref="CollectMgr"/>). Kinds without a comment never occur.
/// </summary>
public enum CollectType
{
    /// <summary>The gift parcel, which offers a lightning storm for a video.</summary>
    CollectType_Lihe = -2,
    CollectType_MagnifyingGlass = -1,

    /// <summary>An ordinary object. It goes into the tray.</summary>
    CollectType_NONE = 0,

    /// <summary>A box, which opens when its keys have been cleared.</summary>
    CollectType_Box = 1,

    /// <summary>A key of a box. It goes into the tray like an ordinary object.</summary>
    CollectType_BoxContionalModel = 2,

    /// <summary>A crown of Crown Collection.</summary>
    CollectType_Collect = 3,
    CollectType_Star = 4,
    CollectType_Specie = 5,

    /// <summary>A magnifying glass of the treasure search. It also clears a set of other objects.</summary>
    CollectType_CollectMagnifyingGlass = 6,

    /// <summary>A gem of the jewel challenge.</summary>
    CollectType_Jewel = 7,

    /// <summary>An anchor of Great Voyage. It also clears a set of other objects.</summary>
    CollectType_GreatNavigation = 8,

    /// <summary>A small lightning, which strikes a set.</summary>
    CollectType_Flash = 9,

    /// <summary>A clock, which adds ten seconds.</summary>
    CollectType_Clock = 10,

    /// <summary>A star for the running makeover of a home.</summary>
    CollectType_HomeStar = 11,
    CollectType_None = 12,

    /// <summary>A key of the vault heist.</summary>
    CollectType_groupskey = 13,
}

/// <summary>An object that can lie on a board. Ordinary objects come first, in the order in which players meet them.</summary>
public class LevelModeConfigDB
{
    public int Id { get; set; }
    public string ModelName { get; set; } = "";
    /// <summary>A factor on the common size of objects on the board.</summary>
    public float ModelSize { get; set; }
}

/// <summary>The common sizes of objects on the board and in the tray.</summary>
public class CommonConfigDB
{
    public int Id { get; set; }
    /// <summary>The size on the board.</summary>
    public float ModeSize { get; set; }
    /// <summary>The size in the tray, as a fraction of the size on the board.</summary>
    public float UIModelSize { get; set; }
}

/// <summary>The object and the icon that stand for a kind of collectible.</summary>
public class CollectModelConfigDB
{
    public int Id { get; set; }
    public CollectType Type { get; set; }
    /// <summary>The object's id in <see cref="LevelModeConfigDB"/>.</summary>
    public int ModelId { get; set; }
    public string ModelIcon { get; set; } = "";
}

/// <summary>A level past the last designed one. It has no board of its own, but repeats that of an earlier level.</summary>
public class LevelWuxianConfigDB
{
    public int Level { get; set; }
    /// <summary>The earlier level.</summary>
    public int LevelIndex { get; set; }
}

/// <summary>The contents of the chest at a level. The last row serves all later chests.</summary>
public class LevelChallengeConfigDB
{
    public int Level { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}

/// <summary>The kinds and numbers of objects in random levels of a difficulty. The table is loaded, but has no effect.</summary>
public class LevelDiffGradeDB
{
    public int Id { get; set; }
    public int DiffGrade { get; set; }
    public int[] NormalKind { get; set; } = [];
    public int[] NormalNum { get; set; } = [];
    public int[] TargetKind { get; set; } = [];
    public int[] TargetNum { get; set; } = [];
}

/// <summary>An object that random levels would use from the start. The table is loaded, but has no effect.</summary>
public class LeveDefaultModeConfigDB
{
    public int Id { get; set; }
    public string ModelName { get; set; } = "";
}

/// <summary>The objects that random levels would add at a certain step. The table is loaded, but has no effect.</summary>
public class LeveLunckModeConfigDB
{
    public int UnlockOrder { get; set; }
    public int[] UnlockIDs { get; set; } = [];
}

/// <summary>A level of an endless series. The table is loaded, but has no effect.</summary>
public class EndlessLevelConfigDB
{
    public int Level { get; set; }
    public int DiffGrade { get; set; }
    public int TargetLevelID { get; set; }
}

/// <summary>Factors on the number of objects in a range of levels. The table is loaded, but has no effect.</summary>
public class ElementCoeffsDB
{
    public int Id { get; set; }
    public int LevelStart { get; set; }
    public int LevelEnd { get; set; }
    public float ModelCoeff0 { get; set; }
    public float ModelCoeff1 { get; set; }
    public float ModelCoeff2 { get; set; }
    public float ModelCoeff3 { get; set; }
}
