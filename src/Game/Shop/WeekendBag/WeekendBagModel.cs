namespace Tumbletray.Game;

public class WeekendBagData
{
    /// <summary>Start of the weekend for which it was taken, in ticks.</summary>
    public long BeforeBuy { get; set; }
    public bool IsShow { get; set; }
    public bool IsBig { get; set; }
    /// <summary>When it first opened this week, in ticks.</summary>
    public long WeekFirst { get; set; }
}

public sealed class WeekendBagModel : BaseModel<WeekendBagModel, WeekendBagData>;
