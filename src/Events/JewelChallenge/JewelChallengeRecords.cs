namespace Tumbletray.Game;

/// <summary>A rung of the jewel challenge.</summary>
public class JewelChallengeConfigDB
{
    public string ModelName { get; set; } = "";
    public int ModelNum { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}
