namespace Tumbletray.Game;

public enum HomeRewardState { HomRewardState_NONE, HomRewardState_FINSHED, HomRewardState_REWARDED }

/// <summary>The home that is being furnished.</summary>
public class HomeData
{
    public int CurHomeId { get; set; }
    public int CurHomeLv { get; set; }
    /// <summary>Steps built in the home.</summary>
    public int CurHomeProcess { get; set; }
    public HomeRewardState RewardState { get; set; }
}

public sealed class HomeModel : BaseModel<HomeModel, HomeData>
{
    protected override HomeData NewRecord() => new() { CurHomeId = HomeContoller.FirstHome, CurHomeLv = 1 };
}
