namespace Tumbletray.Game;

public enum RewardState { RewardState_NoFinshed = 1, RewardState_CanRecive = 2, RewardState_Recived = 3 }

/// <summary>The rewards of the levels.</summary>
public sealed partial class PassModel
{
    /// <summary>
    /// Returns whether a level's reward is out of reach, ready or claimed. This doesn't consider whether the player has the golden pass.
    /// </summary>
    public RewardState IsReward(int level, bool isFree)
    {
        // A level is complete when the player reaches the next one. The last level is complete when its keys are collected.
        bool isComplete = level < Data.Level || level == Data.Level && level == MaxLevel && Data.Keys >= KeysOf(level);
        if (!isComplete || Data.PassDatas.GetValueOrDefault(level) is not { } record) return RewardState.RewardState_NoFinshed;
        bool isClaimed = isFree ? record.IsRecivedFreeReward : record.IsRecivedPayReward;
        return isClaimed ? RewardState.RewardState_Recived : RewardState.RewardState_CanRecive;
    }

    /// <summary>
    /// Whether a reward can be claimed now. The first reward of the golden pass comes with its purchase, and the last level has the box of
    /// coins instead.
    /// </summary>
    internal bool IsClaimable(int level, bool isFree) =>
        level < MaxLevel && IsReward(level, isFree) == RewardState.RewardState_CanRecive && (isFree || Data.HasGoldenPass && level > 1);

    internal static IReadOnlyList<ItemAmount> RewardsOf(int level, bool isFree) =>
        (isFree ? Tables.getFreePassportDB(level)?.PropsClass : Tables.getPayPassportDB(level)?.PropsClass) ?? [];

    /// <summary>Claims the rewards of a level and grants them. Returns an empty list if they can't be claimed.</summary>
    /// <param name="isSeasonOver">Whether the season has ended. Its style for the player's name isn't put on any more.</param>
    public IReadOnlyList<RewardFlight> GetReward(int level, bool isFree, bool isSeasonOver = false)
    {
        if (!IsClaimable(level, isFree)) return [];
        if (isFree) Data.PassDatas[level].IsRecivedFreeReward = true;
        else Data.PassDatas[level].IsRecivedPayReward = true;
        SaveData();
        bool hasNameStyle = !isFree && level == SpecialFrontLevel;
        if (hasNameStyle && !isSeasonOver)
        {
            // An empty icon keeps the player's picture.
            Wardrobe.SetLook(PlayerLook.Own with { Icon = "", NameStyle = Wardrobe.SpecialNameStyle });
        }
        UpdateDot();
        // The name style isn't an item. Its id in the table is -1.
        var items = RewardsOf(level, isFree).Where(static reward => reward.ItemId > 0);
        return RewardFlight.Grant(items, isFree ? ChangeReason.WendlePassFree : ChangeReason.WendlePassPay);
    }

    /// <summary>Claims and grants all rewards that are ready. Returns one flight for each item.</summary>
    internal IReadOnlyList<RewardFlight> ClaimAll(bool isSeasonOver = false)
    {
        var levels = Enumerable.Range(1, MaxLevel);
        return RewardFlight.AddUp([
            .. levels.SelectMany(level => GetReward(level, isFree: true, isSeasonOver)), .. levels.SelectMany(level => GetReward(level, isFree: false, isSeasonOver)),
        ]);
    }

    /// <summary>Returns the number of rewards that can be claimed.</summary>
    public int GetPassAwardNum() =>
        Data.PassDatas.Keys.Sum(level => (IsClaimable(level, isFree: true) ? 1 : 0) + (IsClaimable(level, isFree: false) ? 1 : 0));

    public bool HasRedDot() => Data.IsUnLock && GetPassAwardNum() > 0;

    /// <summary>Whether there is still something to earn, to claim or to buy.</summary>
    public bool IsCanGet => !Data.HasGoldenPass || !IsBoxFull() || GetPassAwardNum() > 0 || CheckHasBoxAward();

    [Obsolete("Use HasRedDot")] public bool IsShowRed() => HasRedDot();
}
