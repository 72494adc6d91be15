namespace Tumbletray.Game;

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
    public List<ItemAmount> PropsClass { get; set; } = [];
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
