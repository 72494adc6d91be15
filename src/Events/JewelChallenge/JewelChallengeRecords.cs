namespace Tumbletray.Game;

/// <summary>A reward of the gem challenge, with the model and the number of the gems that it requires.</summary>
public class JewelChallengeConfigDB
{
    public string ModelName { get; set; } = "";
    public int ModelNum { get; set; }
    public List<ItemAmount> PropsClass { get; set; } = [];
}
