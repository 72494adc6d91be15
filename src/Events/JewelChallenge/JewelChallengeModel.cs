namespace Tumbletray.Game;

/// <summary>The saved state of the gem challenge.</summary>
public class JewelChallengeData
{
    /// <summary>The number of gems collected for the current reward.</summary>
    public int JewelCollectNum { get; set; }
    /// <summary>The end of the round, in seconds since 1970.</summary>
    public long EndTimes { get; set; }
    /// <summary>The index of the current reward. After the last one, it is the number of rewards.</summary>
    public int Rewardindex { get; set; }
}

/// <summary>
/// An event in which gems from won levels earn a series of rewards. Normal players never see it, because its unlock level lies beyond the
/// last level; only testers can start it. "Jewel" in names means the gems.
/// </summary>
public sealed class JewelChallengeModel : BaseModel<JewelChallengeModel, JewelChallengeData>,
    IHallButton, IHallFlight, IHiddenObjectSource, ILevelObserver, ITesterCommands
{
    /// <summary>Players above this level see the event. Nobody gets that far.</summary>
    const int LastLockedLevel = 99_999_998;

    const int GemsInLevel = 2;

    /// <summary>The key of a setting that exists once a tester has started the event.</summary>
    const string TestedKey = "JewelChallengeTested";

    /// <summary>The number of gems that fly to the event's button on the next visit to the hall.</summary>
    int gemsToFly;

    static JewelChallengeController Tables => JewelChallengeController.Instance;

    // No round has begun yet, so the end isn't in the future.
    protected override JewelChallengeData NewRecord() => new() { EndTimes = GameTime.Seconds };

    public override void InitData()
    {
        base.InitData();
        GameController.Instance.RedDots.Register(RedDotType.JewelChalleng, IsShowRedDot);
    }

    /// <summary>Whether the event is unlocked, by the player's level or by a tester.</summary>
    static bool IsUnlocked => UserModel.Instance.CurLevel > LastLockedLevel || Host.Current.Store.Has(TestedKey);

    /// <summary>The number of gems that the current reward requires.</summary>
    static int RequiredGems => Tables.GetRequiredGems();

    bool HasRewardsLeft => Data.Rewardindex < Tables.GetJewelDBCount();

    /// <summary>Returns whether gems count now.</summary>
    public bool IsOpenJewel() => IsUnlocked && HasRewardsLeft && GameTime.Seconds < Data.EndTimes;

    public bool IsShownInHall() => IsOpenJewel() || CanClaimReward;

    /// <summary>Returns whether the last round is over, so that a new one can start.</summary>
    public bool IsFirestOpen() => Data.EndTimes <= GameTime.Seconds;

    public bool IsShowRedDot() => CanClaimReward;

    /// <summary>Whether a reward can be claimed, which is also possible after the end of the round.</summary>
    bool CanClaimReward => IsUnlocked && HasRewardsLeft && Data.JewelCollectNum >= RequiredGems;

    public void SetJewelEndTime(long end)
    {
        Data.EndTimes = end;
        SaveData();
    }

    /// <summary>Clears the player's progress and ends the round.</summary>
    public void RecoverData()
    {
        Data.JewelCollectNum = 0;
        Data.Rewardindex = 0;
        Data.EndTimes = GameTime.Seconds;
        SaveData();
    }

    public void AddGems(int count)
    {
        Data.JewelCollectNum += count;
        SaveData();
        GameController.Instance.RedDots.UpdateDot(RedDotType.JewelChalleng);
        if (Data.JewelCollectNum < RequiredGems) return;
        // A reward can be claimed. No view listens to these events yet.
        EventGlobal.DispatchEvent(EventEnum.UpdateJewelChallenge);
        EventGlobal.DispatchEvent(EventEnum.UpdateFindTreaAndStarCup);
    }

    /// <summary>Claims the current reward. Surplus gems count toward the next one. Returns false if there is none to claim.</summary>
    public bool ClaimReward()
    {
        if (!CanClaimReward) return false;
        var rewards = Tables.GetJewelChallengeRewards();
        string chest = UIJewelChallengStart.ChestOf(Data.Rewardindex);
        Data.JewelCollectNum -= RequiredGems;
        Data.Rewardindex++;
        SaveData();
        GameController.Instance.RedDots.UpdateDot(RedDotType.JewelChalleng);
        UIRewardBoxView.OnShow(rewards, ChangeReason.Gem, chest: UIRewardBoxView.ChestNumberOf(chest));
        return true;
    }

    IEnumerable<HiddenObjectGroup> IHiddenObjectSource.HiddenObjects() =>
        IsOpenJewel() ? [new(ObjectKind.Gem, Tables.GetJewelChallengeModelName(), GemsInLevel)] : [];

    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        int count = RunningLevel.Instance.TapHandler.FoundCount(ObjectKind.Gem);
        if (count == 0 || !IsOpenJewel()) return [];
        AddGems(count);
        gemsToFly += count;
        return [new(Tables.GetJewelChallengeModelName(), $"+{count}")];
    }

    HallButtonInfo IHallButton.HallButton => new(HallSide.Right, SortOrder: 130, "gem_purple", OnTapped)
    {
        SceneryToPreload = "gemcave",
        IsShown = IsShownInHall,
        SecondsLeft = () => Data.EndTimes - GameTime.Seconds,
        RedDot = RedDotType.JewelChalleng,
        IsGlowing = IsShowRedDot,
        FlightTargets = [HallPlace.JewelObj],
        Progress = () => (Math.Min(Data.JewelCollectNum, RequiredGems), RequiredGems),
    };

    HallFlight? IHallFlight.TakePendingFlight()
    {
        int gems = gemsToFly;
        gemsToFly = 0;
        return gems > 0 && IsOpenJewel() ? new(Tables.GetJewelChallengeModelName(), gems, HallPlace.JewelObj) : null;
    }

    void OnTapped()
    {
        if (!ClaimReward()) UIJewelChallengStart.OnShow();
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Begin a week of gems", () =>
        {
            Host.Current.Store.SetInt(TestedKey, 1);
            // A running round continues as long as it has rewards left. Without any, it is ended here, because it would block a new round
            // until its time is up.
            if (!IsOpenJewel()) RecoverData();
            ActivityManager.Instance.SetJewelChanllgerActivityData([new() { startDay = 1, endDay = 7, endHour = 24 }]);
            UIJewelChallengStart.OnShow();
        }) { Picture = "gem_purple" },
        new("Collect gems", defaultNumber: 10, AddGems),
        new("End it", RecoverData),
    ];

    [Obsolete("Use IsShownInHall")] public bool IsShowIcon() => IsShownInHall();
    [Obsolete("Use AddGems")] public void AddChallengeTimes(int count) => AddGems(count);
    [Obsolete("Use ClaimReward")] public bool RecvieReward() => ClaimReward();
}
