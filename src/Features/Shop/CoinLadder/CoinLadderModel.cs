using System.Globalization;

namespace Tumbletray.Game;

/// <summary>The saved state of the coin ladder.</summary>
public class VideoMeterData
{
    /// <summary>The steps that were taken today, in records of older versions. The schedule keeps this number now.</summary>
    public int watchnum { get; set; }
}

/// <summary>The coin ladder: five steps a day that bring coins. The first is free, each of the others costs a video.</summary>
public sealed class VideoMeterModel : BaseModel<VideoMeterModel, VideoMeterData>, INewDay, IHallButton, IHallPopUps // alias CoinLadderModel
{
    public const int StepCount = 5;

    const ScheduleNode Node = ScheduleNode.ps_v_ladderCoin;

    /// <summary>The coins for each step, unless the schedule sets others.</summary>
    static readonly int[] defaultCoins = [100, 100, 100, 100, 900];

    static ScheduleOccurrence? Occurrence => Schedule.Instance.GetOccurrence(Node);

    /// <summary>The next step, starting at 0, or <see cref="StepCount"/> if all have been taken.</summary>
    public int Step
    {
        get
        {
            if (Occurrence is not { } occurrence) return StepCount;
            return Data.watchnum > 0 ? Data.watchnum : StepsTaken(occurrence);
        }
    }

    /// <summary>Whether the schedule has the ladder now.</summary>
    public bool IsVideoShow => SecondsLeft > 0;

    /// <summary>Whether there are steps left today.</summary>
    public bool HasStepsLeft() => IsVideoShow && Step < StepCount;

    public long SecondsLeft => Schedule.Instance.GetSecondsLeft(Node);

    public override void InitData()
    {
        base.InitData();
        GameController.Instance.RedDots.Register(RedDotType.HallShopFreeAd, HasStepsLeft);
    }

    /// <summary>Returns the coins for a step. The schedule can set them.</summary>
    public int CoinsOf(int step)
    {
        string? text = Occurrence?.GetInfos().GetValueOrDefault($"coin{step + 1}");
        return int.TryParse(text, out int coins) ? coins : defaultCoins[step];
    }

    /// <summary>Whether the next step costs a video. The first step of each day is free.</summary>
    internal bool CostsVideo => Step is > 0 and < StepCount;

    /// <summary>Lets the player pay for the next step with a video, if it costs one.</summary>
    /// <param name="onPaid">Called after the video, or at once without one. Call <see cref="Collect"/> there.</param>
    internal void PayForStep(Action onPaid)
    {
        if (CostsVideo) ADManager.Instance.ShowRewardVideoAD(Node, onPaid);
        else onPaid();
    }

    /// <summary>
    /// Takes the next step and grants its coins at once. Returns their flight to the counter, or null if no step is left.
    /// </summary>
    internal RewardFlight? Collect()
    {
        if (Occurrence is not { } occurrence || Step >= StepCount) return null;
        var coins = new ItemAmount(ItemTable.Instance.GetItemId(ItemType.Coin), CoinsOf(Step));
        // The schedule doesn't take over the steps from an old record, so the player may repeat some on the day of the update.
        if (Data.watchnum > 0) ClearOldRecord();
        occurrence.SaveExtraParams((StepsTaken(occurrence) + 1).ToString(CultureInfo.InvariantCulture));
        GameController.Instance.RedDots.UpdateDot(RedDotType.HallShopFreeAd);
        return RewardFlight.Grant([coins], ChangeReason.WatchAdGift)[0];
    }

    public void RefreshDay() => ClearOldRecord();

    void ClearOldRecord()
    {
        Data.watchnum = 0;
        SaveData();
    }

    HallButtonInfo IHallButton.HallButton => new(HallSide.Left, SortOrder: 60, "clapperboard", () => UICoinLadderView.OnShow())
    {
        IsShown = HasStepsLeft, SecondsLeft = () => SecondsLeft, Progress = () => (Step, StepCount), RedDot = RedDotType.HallShopFreeAd,
    };

    IEnumerable<HallPopUp> IHallPopUps.HallPopUps => [new("video_ladderCoin", UICoinLadderView.OnShow) { IsDue = HasStepsLeft }];

    /// <summary>Returns the number of steps taken today, which is saved as text in the schedule's record.</summary>
    static int StepsTaken(ScheduleOccurrence occurrence) =>
        int.TryParse(occurrence.GetExtraParams(defaultValue: null), out int taken) ? taken : 0;

    [Obsolete("Use HasStepsLeft")] public bool IsShwoRed() => HasStepsLeft();
    [Obsolete("Use StepCount")] public const int maxWatch = StepCount;
}
