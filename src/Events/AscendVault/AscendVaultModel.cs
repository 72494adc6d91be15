namespace Tumbletray.Game;

/// <summary>
/// The saved state of a vault: a ladder of rewards. Each step requires a number of won levels. The player can claim the reached steps after
/// buying the vault.
/// </summary>
public abstract class AscendLadder<TReward>
{
    /// <summary>Whether the player takes part in a round that hasn't been settled yet.</summary>
    public bool IsUnFirst { get; set; }
    /// <summary>Whether the vault is in the hall. It disappears with the end of the round or with the last reward.</summary>
    public bool IsUnLock { get; set; }

    /// <summary>The indices of the claimed steps, in the form "0,2,".</summary>
    public string? GetAwardStr { get; set; }
    /// <summary>The levels won in this round.</summary>
    public int PassLevel { get; set; }
    /// <summary>Whether the player has bought the vault.</summary>
    public bool IsBuy { get; set; }

    /// <summary>The reward of each step.</summary>
    public List<TReward> ConfigListAward { get; set; } = [];
    /// <summary>The number of wins that each step requires.</summary>
    public List<int> ConfigLevelLimit { get; set; } = [];

    /// <summary>The number of reached steps that the player has already seen.</summary>
    public int BeforeOverNum { get; set; }
}

/// <summary>The saved state of the Winner's Vault.</summary>
public class AscendVaultData : AscendLadder<List<ItemAmount>>;

/// <summary>
/// The saved state of the golden vault. Each step has one reward, and some coins are paid at once when the vault is bought.
/// </summary>
public class AscendVaultGoldData : AscendLadder<ItemAmount>
{
    /// <summary>The coins that are paid at once; empty if there are none.</summary>
    public List<ItemAmount> StartBuyAward { get; set; } = [];
    /// <summary>The coins in the whole vault.</summary>
    public int MaxShow { get; set; }
    /// <summary>Whether the player has seen the vault being unlocked.</summary>
    public bool IsPlayLock { get; set; }
}

/// <summary>A step of a vault, with its index on the ladder and the wins that it requires.</summary>
public sealed record VaultStep(int Index, int Wins, IReadOnlyList<ItemAmount> Rewards, bool IsReached, bool IsClaimed);

/// <summary>What distinguishes the vaults: their place in the schedule, their look and their texts.</summary>
/// <param name="SceneryName">The name of the vault's scenery in <see cref="Sceneries"/> and <see cref="PopUpScenes"/>.</param>
public sealed record VaultDefinition(ScheduleNode Node, string Picture, string SceneryName, string TitleId, Colour Colour)
{
    /// <summary>The name by which the schedule opens its pop-up.</summary>
    public required string PopUpName { get; init; }

    /// <summary>The position of its button in the hall.</summary>
    public required int ButtonSortOrder { get; init; }

    public required RedDotType RedDot { get; init; }

    /// <summary>The reason that is recorded for its rewards, and the title under which they are shown.</summary>
    public required (ChangeReason Reason, AwardType Title) RewardLabels { get; init; }
}

/// <summary>A vault, as its page sees it.</summary>
public interface IVault
{
    VaultDefinition Definition { get; }

    int Wins { get; }

    bool IsBought { get; }

    /// <inheritdoc cref="LiveEvent{TModel, TData}.RoundSecondsLeft"/>
    long RoundSecondsLeft { get; }

    /// <summary>All steps, with the claimed ones at the end.</summary>
    IReadOnlyList<VaultStep> Steps { get; }

    /// <summary>Buys the vault with money. The callback gets the rewards that are paid at once, which the player already has.</summary>
    void Buy(Action<IReadOnlyList<RewardFlight>> onBought);

    /// <summary>Claims a step. Returns null if that isn't possible.</summary>
    IReadOnlyList<RewardFlight>? Claim(int step);

    /// <summary>Claims all reached steps and shows their rewards.</summary>
    void ClaimAll(Action next);

    /// <summary>Remembers that the player has seen the reached steps.</summary>
    void MarkStepsAsSeen();

    /// <summary>Ends the round for the player.</summary>
    void EndRound();
}

/// <summary>
/// A vault with a ladder of rewards. Won levels count as soon as the round has started, even before the vault is bought. After buying it,
/// the player can claim every reached step. The ladder comes with the schedule.
/// </summary>
public abstract partial class VaultModel<TModel, TData, TReward>(VaultDefinition definition) : LiveEvent<TModel, TData>,
    IVault, ILevelObserver
    where TModel : VaultModel<TModel, TData, TReward>, new() where TData : AscendLadder<TReward>, new()
{
    public VaultDefinition Definition => definition;

    public override ScheduleNode Node => definition.Node;

    protected override bool IsTakingPart { get => Data.IsUnFirst; set => Data.IsUnFirst = value; }

    public int Wins => Data.PassLevel;

    public bool IsBought => Data.IsBuy;

    public override bool IsShownInHall() => Data.IsUnLock && Data.ConfigListAward.Count > 0 && IsScheduled;

    public IReadOnlyList<VaultStep> Steps =>
    [
        .. Data.ConfigLevelLimit
            .Select((wins, i) => new VaultStep(
                i, wins, RewardsOf(Data.ConfigListAward[i]), IsReached: i < ReachedStepCount, IsClaimed: IsAwardGet(i)))
            .OrderBy(static step => step.IsClaimed),
    ];

    /// <summary>The indices of the steps that are reached but not claimed.</summary>
    public IReadOnlyList<int> GetUnclaimedSteps() => [.. Enumerable.Range(0, ReachedStepCount).Where(step => !IsAwardGet(step))];

    /// <summary>
    /// The number of reached steps. A step that isn't reached also blocks those behind it, even if they require fewer wins.
    /// </summary>
    int ReachedStepCount => Data.ConfigLevelLimit.TakeWhile(wins => wins <= Data.PassLevel).Count();

    /// <summary>Returns whether the player has reached a step since the last visit to the vault's page.</summary>
    public bool HasUnseenSteps() => ReachedStepCount > Data.BeforeOverNum;

    /// <summary>Returns whether the player has bought the vault and can claim something.</summary>
    public bool CheckIsCanShowResult() => Data is { IsUnLock: true, IsBuy: true } && GetUnclaimedSteps().Count > 0;

    /// <summary>Returns whether a step, by its index, has been claimed.</summary>
    public bool IsAwardGet(int step) => NumberList.Contains(Data.GetAwardStr, step);

    protected abstract IReadOnlyList<ItemAmount> RewardsOf(TReward reward);

    protected override TData NewRecord() => new() { GetAwardStr = "" };

    // Rounds

    /// <summary>Starts a new round with the ladder of this occurrence.</summary>
    public void StartRound(ScheduleOccurrence? occurrence)
    {
        Data.IsBuy = false;
        Data.GetAwardStr = "";
        Data.PassLevel = 0;
        Data.IsUnLock = true;
        Data.BeforeOverNum = 0;
        Data.ConfigListAward = [];
        Data.ConfigLevelLimit = [];
        var steps = (occurrence?.Parts ?? []).Where(static step => step.GetInfos().ContainsKey("level"));
        ReadSteps([.. steps.Select(static step => (WinsFor(step), step.Rewards))]);
        SaveData();

        static int WinsFor(ScheduleOccurrence step) => int.TryParse(step.GetInfos()["level"], out int wins) ? wins : -1;
    }

    /// <summary>Adds the steps of an occurrence to the ladder.</summary>
    /// <param name="steps">The wins that each step requires, with its rewards. The number is -1 if the schedule has no valid one.</param>
    protected abstract void ReadSteps(IReadOnlyList<(int Wins, List<ItemAmount> Rewards)> steps);

    protected void AddStep(int wins, TReward reward)
    {
        Data.ConfigLevelLimit.Add(wins);
        Data.ConfigListAward.Add(reward);
    }

    public override void EndRound()
    {
        Data.IsUnLock = false;
        base.EndRound();
    }

    // Playing, buying and claiming

    public void AddWins(int count)
    {
        if (!Data.IsUnLock || Data.ConfigListAward.Count == 0 || IsOver) return;
        Data.PassLevel += count;
        SaveData();
    }

    public void Buy(Action<IReadOnlyList<RewardFlight>> onBought)
    {
        if (!Data.IsBuy) Checkout.Buy(Schedule.Instance.GetOccurrence(Node), () => onBought(BuyStatusChange()));
    }

    /// <summary>Unlocks the vault after the purchase. Returns the rewards that are paid at once.</summary>
    protected virtual IReadOnlyList<RewardFlight> BuyStatusChange()
    {
        Data.IsBuy = true;
        SaveData();
        return [];
    }

    public IReadOnlyList<RewardFlight>? Claim(int step)
    {
        if (!Data.IsBuy || !GetUnclaimedSteps().Contains(step)) return null;
        MarkAsClaimed([step]);
        return RewardFlight.Grant(RewardsOf(Data.ConfigListAward[step]), definition.RewardLabels.Reason);
    }

    public void ClaimAll(Action next)
    {
        var steps = GetUnclaimedSteps();
        if (!Data.IsBuy || steps.Count == 0)
        {
            next();
            return;
        }
        var rewards = ItemAmount.AddUp(steps.SelectMany(step => RewardsOf(Data.ConfigListAward[step])));
        MarkAsClaimed(steps);
        UIRewardsView.OnShow([.. rewards], definition.RewardLabels.Reason, next, definition.RewardLabels.Title);
    }

    /// <summary>Marks steps as claimed. After the last one, the vault disappears.</summary>
    void MarkAsClaimed(IReadOnlyList<int> steps)
    {
        foreach (int step in steps) Data.GetAwardStr = NumberList.Append(Data.GetAwardStr, step);
        if (Enumerable.Range(0, Data.ConfigLevelLimit.Count).All(IsAwardGet)) Data.IsUnLock = false;
        SaveData();
    }

    void IVault.MarkStepsAsSeen() => ChangeOverItemData();

    /// <inheritdoc cref="IVault.MarkStepsAsSeen"/>
    public void ChangeOverItemData()
    {
        if (!HasUnseenSteps()) return;
        Data.BeforeOverNum = ReachedStepCount;
        SaveData();
    }

    // Levels

    /// <summary>Counts the win. Returns a card for the win screen only if the win has reached a step.</summary>
    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        int reachedBefore = ReachedStepCount;
        if (IsShownInHall()) AddWins(1);
        if (ReachedStepCount <= reachedBefore) return [];
        int winsForReachedStep = Data.ConfigLevelLimit[reachedBefore];
        return [new(definition.Picture, $"{Data.PassLevel}/{winsForReachedStep}")];
    }

    [Obsolete("Use GetUnclaimedSteps")] public IReadOnlyList<int> GetAllCanGetList() => GetUnclaimedSteps();
    [Obsolete("Use StartRound")] public void RefData(ScheduleOccurrence? occurrence) => StartRound(occurrence);
    [Obsolete("Use AddWins")] public void PassLevelAndChange(int count) => AddWins(count);
    [Obsolete("Use HasUnseenSteps")] public bool IsShowRed() => HasUnseenSteps();
}

/// <summary>The Winner's Vault. A step can have several rewards.</summary>
public sealed class AscendVaultModel() : VaultModel<AscendVaultModel, AscendVaultData, List<ItemAmount>>(
    new(ScheduleNode.ps_ascentVault, Picture: "vaultdoor", SceneryName: "vault", TitleId: TextId.WinnersVault, Colour: 0x5C7CFA)
    {
        PopUpName = "ascentVault", ButtonSortOrder = 70, RedDot = RedDotType.AscendVault, RewardLabels = (ChangeReason.AsctendVault, AwardType.Ascend),
    })
{
    protected override IReadOnlyList<ItemAmount> RewardsOf(List<ItemAmount> reward) => reward;

    protected override void ReadSteps(IReadOnlyList<(int Wins, List<ItemAmount> Rewards)> steps)
    {
        foreach (var (wins, rewards) in steps)
            if (wins >= 1 && rewards.Count > 0) AddStep(wins, rewards);
    }

    protected override void ShowPage(Action? next, bool isRoundOver) => UIAscendVaultView.OnShow(next, isRoundOver);
}

/// <summary>The golden vault, which also pays some coins as soon as it is bought.</summary>
public sealed class AscendVaultGoldModel() : VaultModel<AscendVaultGoldModel, AscendVaultGoldData, ItemAmount>(
    new(ScheduleNode.ps_goldVault, Picture: "vaultdoor_gold", SceneryName: "goldvault", TitleId: TextId.GoldenVault, Colour: 0xE8940C)
    {
        PopUpName = "goldVault", ButtonSortOrder = 80, RedDot = RedDotType.AscendVaultGold,
        RewardLabels = (ChangeReason.AsctendVaultGold, AwardType.AscendGold),
    })
{
    /// <summary>The page shows the coins that are paid at once, so the vault doesn't appear without any.</summary>
    public override bool IsShownInHall() => Data.StartBuyAward.Count > 0 && base.IsShownInHall();

    protected override IReadOnlyList<ItemAmount> RewardsOf(ItemAmount reward) => [reward];

    /// <summary>Uses only the coins among the rewards. A step that requires no win is paid when the vault is bought.</summary>
    protected override void ReadSteps(IReadOnlyList<(int Wins, List<ItemAmount> Rewards)> steps)
    {
        Data.StartBuyAward = [];
        Data.MaxShow = 0;
        foreach (var (wins, rewards) in steps)
        {
            if (rewards.Find(static reward => reward.ItemId == ItemId.Coin) is not { } coins) continue;
            Data.MaxShow += coins.Amount;
            if (wins >= 1) AddStep(wins, coins);
            else if (Data.StartBuyAward.Count == 0) Data.StartBuyAward.Add(coins);
        }
    }

    protected override IReadOnlyList<RewardFlight> BuyStatusChange()
    {
        base.BuyStatusChange();
        return RewardFlight.Grant(Data.StartBuyAward, Definition.RewardLabels.Reason);
    }

    /// <summary>Remembers that the player has seen the vault being unlocked.</summary>
    public void ChangeLockStatus()
    {
        Data.IsPlayLock = true;
        SaveData();
    }

    protected override void ShowPage(Action? next, bool isRoundOver) => UIAscendVaultGoldView.OnShow(next, isRoundOver);
}
