namespace Tumbletray.Game;

/// <summary>A target: something to collect in a level.</summary>
public sealed class TagetItem(string name, int count)
{
    /// <summary>The name of the object to collect.</summary>
    public string Name => name;

    /// <summary>The number to collect.</summary>
    public int TagetNum => count;

    /// <summary>The number that has been collected.</summary>
    public int CurNum { get; set; }

    public bool IsFinshed => CurNum >= TagetNum;
}
