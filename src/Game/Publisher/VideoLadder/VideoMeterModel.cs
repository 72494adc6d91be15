using System.Globalization;

namespace Tumbletray.Game;

public class VideoMeterData
{
    /// <summary>Steps that were taken before the ladder kept them with its day; they count until the next one.</summary>
    public int watchnum { get; set; }
}

/// <summary>Five steps a day that bring coins. The first is a gift, each of the others takes a video.</summary>
public sealed class VideoMeterModel : BaseModel<VideoMeterModel, VideoMeterData>, INewDay, IHallButton, IHallPopUps
{
    public const int maxWatch = 5;

    const KXCOPSNode Node = KXCOPSNode.ps_v_ladderCoin;

    static readonly int[] targetRewardnum = [100, 100, 100, 100, 900];

    static KXOPSItem? Today => VanteoSdkManager.Instance.GetPosItem(Node);

    /// <summary>The step that comes next, from 0 on; when all are taken, <see cref="maxWatch"/>.</summary>
    public int Step => Today is not { } today ? maxWatch : Data.watchnum > 0 ? Data.watchnum : Taken(today);

    public bool IsVideoShow => VanteoSdkManager.Instance.GetSeverEndTime(Node) > 0;

    /// <summary>There are steps left.</summary>
    public bool IsShwoRed() => IsVideoShow && Step < maxWatch;

    public long SecondsLeft => VanteoSdkManager.Instance.GetSeverEndTime(Node);

    public override void InitData()
    {
        base.InitData();
        GameController.Instance.ReadDotMgr.Follow(RedDotType.HallShopFreeAd, IsShwoRed);
    }

    /// <summary>The coins of a step, as the schedule says.</summary>
    public int CoinsOf(int step)
    {
        string? told = Today?.GetInfos().GetValueOrDefault($"coin{step + 1}");
        return int.TryParse(told, out int coins) ? coins : targetRewardnum[Math.Min(step, targetRewardnum.Length - 1)];
    }

    /// <summary>Takes the next step. Its coins are the player's at once, and on their way to the counter.</summary>
    internal RewardFlight? Collect()
    {
        if (Today is not { } today || Step >= maxWatch) return null;
        var coins = new PropsClass(ItemContoller.Instance.GetPropId(RewardType.RewardType_Coin), CoinsOf(Step));
        if (Data.watchnum > 0) RefreshDay();
        today.SaveExtraParams((Taken(today) + 1).ToString(CultureInfo.InvariantCulture));
        GameController.Instance.ReadDotMgr.UpdateDot(RedDotType.HallShopFreeAd);
        return RewardFlight.Grant([coins], ResChangeType.WatchAdGift)[0];
    }

    public void RefreshDay()
    {
        Data.watchnum = 0;
        SaveData();
    }

    HallButton IHallButton.HallButton => new(HallSide.Left, 60, "clapperboard", () => UIVideoMeterView.OnShow())
    {
        IsShown = IsShwoRed, SecondsLeft = () => SecondsLeft, Progress = () => (Step, maxWatch), Dot = RedDotType.HallShopFreeAd,
    };

    IEnumerable<HallPopUp> IHallPopUps.HallPopUps => [new("video_ladderCoin", UIVideoMeterView.OnShow) { IsDue = IsShwoRed }];

    static int Taken(KXOPSItem today) => int.TryParse(today.GetExtraParams(null), out int taken) ? taken : 0;
}
