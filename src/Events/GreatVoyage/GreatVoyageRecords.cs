namespace Tumbletray.Game;

/// <summary>A chest of the great voyage and the number of anchors that opens it. The rows are in ascending order.</summary>
public class NaviResuDB
{
    public string ModelName { get; set; } = "";
    public int ModelNum { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}
