namespace Tumbletray.Game;

/// <summary>A target: something to collect in a level.</summary>
public sealed class TagetItem(string name, int count) // alias LevelTarget
{
    /// <summary>The name of the object to collect.</summary>
    public string Name => name;

    /// <summary>The number to collect.</summary>
    public int Required => count;

    /// <summary>The number that has been collected.</summary>
    public int Collected { get; set; }

    public bool IsComplete => Collected >= Required;

    [Obsolete("Use Collected")] public int CurNum { get => Collected; set => Collected = value; }
    [Obsolete("Use Required")] public int TagetNum => Required;
    [Obsolete("Use IsComplete")] public bool IsFinshed => IsComplete;
}
