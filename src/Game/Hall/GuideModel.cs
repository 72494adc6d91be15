namespace Tumbletray.Game;

/// <summary>How far the player is with the tutorials.</summary>
public class GuideData
{
    /// <summary>The tutorial that runs or comes next.</summary>
    public int GuideId { get; set; }
    public int GuideStep { get; set; }
    public bool IsNewGuideCompeleted { get; set; }
    /// <summary>A tutorial that waits for its moment; -1 is none.</summary>
    public int TriggerGuideId { get; set; }
    /// <summary>Tutorials that are over.</summary>
    public List<int> GuideList { get; set; } = [];
}

public sealed class GuideModel : BaseModel<GuideModel, GuideData>
{
    protected override GuideData NewRecord() => new() { GuideId = GuideController.Instance.GetGuideConfigDbs()[0].ID, GuideStep = 1, TriggerGuideId = -1 };
}
