namespace Tumbletray.Game;

/// <summary>A chest of the great voyage and the number of anchors that opens it. The rows are in ascending order.</summary>
public class NaviResuDB
{
    /// <summary>Not used, but part of the table.</summary>
    public string ModelName { get; set; } = "";
    /// <summary>The number of anchors that the team needs.</summary>
    public int ModelNum { get; set; }
    public List<ItemAmount> PropsClass { get; set; } = [];
}
