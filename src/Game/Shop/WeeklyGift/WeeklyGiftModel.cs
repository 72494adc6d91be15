namespace Tumbletray.Game;

public class WeeklyGiftData
{
    public int ShowId { get; set; }
    /// <summary>Start of the week, in ticks.</summary>
    public long StartTime { get; set; }
    /// <summary>The furthest step taken.</summary>
    public int HasPayId { get; set; }
    public bool IsShow { get; set; }
    /// <summary>Last first opening of a day, in ticks.</summary>
    public long BeforeOpen { get; set; }
    public int TypeId { get; set; }
}

public sealed class WeeklyGiftModel : BaseModel<WeeklyGiftModel, WeeklyGiftData>
{
    protected override WeeklyGiftData NewRecord() => new() { StartTime = GameTime.Now.Ticks, TypeId = 1 };
}
