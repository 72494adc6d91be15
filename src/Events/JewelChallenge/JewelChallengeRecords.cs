namespace Tumbletray.Game;

/// <summary>A reward of the jewel challenge, with the gem and the number of gems that it needs.</summary>
public class JewelChallengeConfigDB
{
    public string ModelName { get; set; } = "";
    public int ModelNum { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}
