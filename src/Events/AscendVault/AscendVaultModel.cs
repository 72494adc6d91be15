namespace Tumbletray.Game;

/// <summary>A ladder of rewards that won levels open once it has been bought.</summary>
public abstract class AscendLadder<TStep>
{
    public bool IsUnFirst { get; set; }
    public bool IsUnLock { get; set; }

    /// <summary>The steps whose reward was taken.</summary>
    public string? GetAwardStr { get; set; }
    public int PassLevel { get; set; }
    public bool IsBuy { get; set; }

    /// <summary>The reward of each step, and the won levels it takes.</summary>
    public List<TStep> ConfigListAward { get; set; } = [];
    public List<int> ConfigLevelLimit { get; set; } = [];

    /// <summary>The steps that the player has seen done.</summary>
    public int BeforeOverNum { get; set; }
}

public class AscendVaultData : AscendLadder<List<PropsClass>>;

/// <summary>The same in gold: one reward a step, and some at once.</summary>
public class AscendVaultGoldData : AscendLadder<PropsClass>
{
    public List<PropsClass> StartBuyAward { get; set; } = [];
    public int MaxShow { get; set; }
    public bool IsPlayLock { get; set; }
}

/// <summary>A step of a vault, by its place on the ladder.</summary>
public sealed record VaultStep(int Index, int Wins, IReadOnlyList<PropsClass> Rewards, bool IsReached, bool IsClaimed);

/// <summary>In what the vaults differ.</summary>
/// <param name="Mood">Its place among <see cref="Moods"/> and <see cref="Stages"/>.</param>
public sealed record VaultLook(KXCOPSNode Node, string Thing, string Mood, string TitleId, Colour Colour)
{
    /// <summary>By which the schedule lets it pop up.</summary>
    public required string PopUpName { get; init; }

    /// <summary>Of its button in the hall.</summary>
    public required int Place { get; init; }

    public required RedDotType Dot { get; init; }

    /// <summary>Why the player gets what is in it, and how it is called then.</summary>
    public required (ResChangeType Reason, AwardType Title) Awards { get; init; }
}

/// <summary>What a vault's page needs of it.</summary>
public interface IVault
{
    VaultLook Look { get; }

    int Wins { get; }

    bool IsBought { get; }

    /// <inheritdoc cref="LiveEvent{T, D}.RoundLeft"/>
    long RoundLeft { get; }

    /// <summary>Those to come first, those claimed last.</summary>
    IReadOnlyList<VaultStep> Steps { get; }

    /// <summary>Unlocks it for money. What that brings at once is the player's when this answers.</summary>
    void Buy(Action<IReadOnlyList<RewardFlight>> bought);

    /// <summary>Null when the step can't be claimed.</summary>
    IReadOnlyList<RewardFlight>? Claim(int step);

    /// <summary>Claims all that can be and congratulates on it.</summary>
    void ClaimAll(Action next);

    /// <summary>The player has seen what there is.</summary>
    void ChangeOverItemData();

    /// <summary>The round is over for the player.</summary>
    void Leave();
}

/// <summary>
/// Levels won while a vault is there climb its ladder, whether it is bought or not; who buys it can claim every step that is reached.
/// The schedule brings the ladder along.
/// </summary>
public abstract class VaultModel<T, D, TStep>(VaultLook look) : LiveEvent<T, D>,
    IVault, IHallButton, IHallPopUps, ILevelFollower, ILevelStrip, ITesterCommands
    where T : VaultModel<T, D, TStep>, new() where D : AscendLadder<TStep>, new()
{
    public VaultLook Look => look;

    public override KXCOPSNode Node => look.Node;

    protected override RedDotType? Dot => look.Dot;

    protected static VanteoSdkManager Schedule => VanteoSdkManager.Instance;

    protected override bool IsMet { get => Data.IsUnFirst; set => Data.IsUnFirst = value; }

    protected override int Waiting => GetAllCanGetList().Count;

    public int Wins => Data.PassLevel;

    public bool IsBought => Data.IsBuy;

    public override bool IsShowIcon() => Data.IsUnLock && Data.ConfigListAward.Count > 0 && Schedule.IsExsitGet(Node);

    public IReadOnlyList<VaultStep> Steps =>
    [
        .. Data.ConfigLevelLimit
            .Select((wins, i) => new VaultStep(i, wins, RewardsOf(Data.ConfigListAward[i]), IsReached: i < OverItemNum, IsClaimed: IsAwardGet(i)))
            .OrderBy(static step => step.IsClaimed),
    ];

    /// <summary>Reached and not claimed yet.</summary>
    public IReadOnlyList<int> GetAllCanGetList() => [.. Enumerable.Range(0, OverItemNum).Where(step => !IsAwardGet(step))];

    /// <summary>The steps that are reached; one that is still ahead holds up those behind it.</summary>
    int OverItemNum => Data.ConfigLevelLimit.TakeWhile(wins => wins <= Data.PassLevel).Count();

    public bool IsShowRed() => OverItemNum > Data.BeforeOverNum;

    public bool CheckIsCanShowResult() => Data is { IsUnLock: true, IsBuy: true } && GetAllCanGetList().Count > 0;

    public bool IsAwardGet(int AwardId) => Ticked.Has(Data.GetAwardStr, AwardId);

    protected abstract IReadOnlyList<PropsClass> RewardsOf(TStep step);

    protected override D NewRecord() => new() { GetAwardStr = "" };

    // Rounds

    /// <summary>A new round, with the ladder that its entry of the schedule has.</summary>
    public void RefData(KXOPSItem? itemNode)
    {
        (Data.IsBuy, Data.GetAwardStr, Data.PassLevel, Data.IsUnLock, Data.BeforeOverNum) = (false, "", 0, true, 0);
        Data.ConfigListAward = [];
        Data.ConfigLevelLimit = [];
        var steps = (itemNode?.GetKXOPSItemList() ?? []).Where(static step => step.GetInfos().ContainsKey("level"));
        ReadLadder([.. steps.Select(static step => (int.TryParse(step.GetInfos()["level"], out int level) ? level : -1, step.Rewards))]);
        SaveData();
    }

    protected abstract void ReadLadder(IReadOnlyList<(int Level, List<PropsClass> Rewards)> steps);

    protected void AddStep(int level, TStep reward)
    {
        Data.ConfigLevelLimit.Add(level);
        Data.ConfigListAward.Add(reward);
    }

    public void Leave()
    {
        (Data.IsUnLock, Data.IsUnFirst) = (false, false);
        SaveData();
    }

    // Playing, buying, claiming

    public void PassLevelAndChange(int addNum)
    {
        if (!Data.IsUnLock || Data.ConfigListAward.Count == 0 || RoundLeft < 1) return;
        Data.PassLevel += addNum;
        SaveData();
    }

    public void Buy(Action<IReadOnlyList<RewardFlight>> bought)
    {
        if (!Data.IsBuy) Checkout.Buy(Schedule.GetPosItem(Node), () => bought(BuyStatusChange()));
    }

    protected virtual IReadOnlyList<RewardFlight> BuyStatusChange()
    {
        Data.IsBuy = true;
        SaveData();
        return [];
    }

    public IReadOnlyList<RewardFlight>? Claim(int step)
    {
        if (!Data.IsBuy || !GetAllCanGetList().Contains(step)) return null;
        ChangeAwardBuyId([step]);
        return RewardFlight.Grant(RewardsOf(Data.ConfigListAward[step]), look.Awards.Reason);
    }

    public void ClaimAll(Action next)
    {
        var steps = GetAllCanGetList();
        if (!Data.IsBuy || steps.Count == 0)
        {
            next();
            return;
        }
        var rewards = PropsClass.AddUp(steps.SelectMany(step => RewardsOf(Data.ConfigListAward[step])));
        ChangeAwardBuyId(steps);
        UIResultAwardView.OnShow([.. rewards], look.Awards.Reason, next, look.Awards.Title);
    }

    /// <summary>With its last step the vault is empty, and gone.</summary>
    void ChangeAwardBuyId(IReadOnlyList<int> awardList)
    {
        foreach (int step in awardList) Data.GetAwardStr = Ticked.With(Data.GetAwardStr, step);
        if (Enumerable.Range(0, Data.ConfigLevelLimit.Count).All(IsAwardGet)) Data.IsUnLock = false;
        SaveData();
    }

    public void ChangeOverItemData()
    {
        if (!IsShowRed()) return;
        Data.BeforeOverNum = OverItemNum;
        SaveData();
    }

    // Around levels

    /// <summary>Speaks up when a win has reached a step.</summary>
    IEnumerable<PrizeCard> ILevelFollower.LevelWon()
    {
        int before = OverItemNum;
        if (IsShowIcon()) PassLevelAndChange(1);
        return OverItemNum > before ? [new(look.Thing, $"{Data.PassLevel}/{Data.ConfigLevelLimit[before]}")] : [];
    }

    LevelStrip? ILevelStrip.Strip => IsShowIcon() && RoundLeft > 0
        ? new(look.Thing, look.TitleId, $"{Progress.Done}/{Progress.Of}") { Stage = look.Mood, Panel = Card }
        : null;

    /// <summary>What comes next; when there is nothing more to reach, what waits to be claimed.</summary>
    StripCard Card()
    {
        var steps = Steps;
        var next = steps.FirstOrDefault(static step => !step.IsReached) ?? steps.FirstOrDefault(static step => !step.IsClaimed);
        if (next is null) return new(look.Thing);
        return new(look.Thing)
        {
            Counted = "cup_gold", Bar = (Math.Min(Data.PassLevel, next.Wins), next.Wins),
            Prize = new Stack { Gap = 10, Children = [.. next.Rewards.Take(2).Select(static reward => new UIAwardLay(reward, 150))] },
        };
    }

    /// <summary>On the way to the next step; above the last one all is done.</summary>
    (long Done, long Of) Progress
    {
        get
        {
            int next = Data.ConfigLevelLimit.Find(wins => wins > Data.PassLevel);
            return (Data.PassLevel, next > 0 ? next : Math.Max(Data.PassLevel, 1));
        }
    }

    // In the hall

    protected abstract void Show(Action? next, bool isFinishOpen);

    HallButton IHallButton.HallButton => new(HallSide.Right, look.Place, look.Thing, () => Show(null, false))
    {
        Opens = look.Mood,
        IsShown = IsShowIcon,
        SecondsLeft = () => RoundLeft,
        Progress = () => Progress,
        Waiting = () => GetAllCanGetList().Count,
    };

    /// <summary>Not while the last round waits to be paid: the next one begins after that.</summary>
    IEnumerable<HallPopUp> IHallPopUps.HallPopUps => [new(look.PopUpName, next => Show(next, false)) { IsDue = () => IsShowIcon() && RoundLeft > 0 }];

    /// <summary>Wins count from now on, however long its page waits for its turn to pop up.</summary>
    public override void Opened(AsyncQueue queue)
    {
        this.Meet();
        RefData(Schedule.GetPosItem(Node));
    }

    public override void Ended(AsyncQueue queue)
    {
        if (CheckIsCanShowResult()) queue.push(next => Show(next, true));
        else Leave();
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Win levels", 5, PassLevelAndChange) { Thing = look.Thing },
        new("Begin anew", () =>
        {
            Opened(new());
            Show(null, false);
        }),
    ];
}

public sealed class AscendVaultModel() : VaultModel<AscendVaultModel, AscendVaultData, List<PropsClass>>(
    new(KXCOPSNode.ps_ascentVault, "vaultdoor", "vault", "ID1251", 0x5C7CFA)
    {
        PopUpName = "ascentVault", Place = 70, Dot = RedDotType.AscendVault, Awards = (ResChangeType.AsctendVault, AwardType.Ascend),
    })
{
    protected override IReadOnlyList<PropsClass> RewardsOf(List<PropsClass> step) => step;

    protected override void ReadLadder(IReadOnlyList<(int Level, List<PropsClass> Rewards)> steps)
    {
        foreach (var (level, rewards) in steps)
            if (level >= 1 && rewards.Count > 0) AddStep(level, rewards);
    }

    protected override void Show(Action? next, bool isFinishOpen) => UIAscendVaultView.OnShow(next, isFinishOpen);
}

public sealed class AscendVaultGoldModel() : VaultModel<AscendVaultGoldModel, AscendVaultGoldData, PropsClass>(
    new(KXCOPSNode.ps_goldVault, "vaultdoor_gold", "goldvault", "ID1297", 0xE8940C)
    {
        PopUpName = "goldVault", Place = 80, Dot = RedDotType.AscendVaultGold, Awards = (ResChangeType.AsctendVaultGold, AwardType.AscendGold),
    })
{
    public override bool IsShowIcon() => Data.StartBuyAward.Count > 0 && base.IsShowIcon();

    protected override IReadOnlyList<PropsClass> RewardsOf(PropsClass step) => [step];

    /// <summary>Only coins count. What takes no win is paid with the purchase.</summary>
    protected override void ReadLadder(IReadOnlyList<(int Level, List<PropsClass> Rewards)> steps)
    {
        (Data.StartBuyAward, Data.MaxShow) = ([], 0);
        foreach (var (level, rewards) in steps)
        {
            if (rewards.Find(static reward => reward.PropID == Prop.Coins) is not { } coins) continue;
            Data.MaxShow += coins.PropNum;
            if (level >= 1) AddStep(level, coins);
            else if (Data.StartBuyAward.Count == 0) Data.StartBuyAward.Add(coins);
        }
    }

    protected override IReadOnlyList<RewardFlight> BuyStatusChange()
    {
        base.BuyStatusChange();
        return RewardFlight.Grant(Data.StartBuyAward, Look.Awards.Reason);
    }

    /// <summary>The player has seen the locks spring open.</summary>
    public void ChangeLockStatus()
    {
        Data.IsPlayLock = true;
        SaveData();
    }

    protected override void Show(Action? next, bool isFinishOpen) => UIAscendVaultGoldView.OnShow(next, isFinishOpen);
}
