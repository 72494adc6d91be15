namespace Tumbletray.Game;

public class FindTreasureDB
{
    public int Rank { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}
