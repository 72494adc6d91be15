namespace Tumbletray.Game;

/// <summary>A box of the great voyage, in rising order of the crew's finds.</summary>
public class NaviResuDB
{
    public string ModelName { get; set; } = "";
    public int ModelNum { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}
