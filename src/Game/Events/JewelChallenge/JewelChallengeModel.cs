/*
 * Keeps the saved progress of the jewel challenge; a new record ends at the current second, so it
 * starts with no time left.
 */
namespace Tumbletray.Game;

public class JewelChallengeData
{
    public int JewelCollectNum { get; set; }
    public long EndTimes { get; set; }
    public int Rewardindex { get; set; }
}

public sealed class JewelChallengeModel : BaseModel<JewelChallengeModel, JewelChallengeData>
{
    protected override JewelChallengeData NewRecord() => new() { EndTimes = GameTime.Seconds };
}
