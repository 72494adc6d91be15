namespace Tumbletray.Game;

/// <summary>A chest that opens after <see cref="LvNum"/> won levels.</summary>
public class SignChestConfigDB
{
    /// <summary>The number of the chest, from 1.</summary>
    public int TreaLv { get; set; }
    public int LvNum { get; set; }
    public List<ItemAmount> PropsClass { get; set; } = [];
}
