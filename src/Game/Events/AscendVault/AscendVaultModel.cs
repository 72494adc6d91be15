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

public sealed class AscendVaultModel : BaseModel<AscendVaultModel, AscendVaultData>
{
    protected override AscendVaultData NewRecord() => new() { GetAwardStr = "" };
}

public sealed class AscendVaultGoldModel : BaseModel<AscendVaultGoldModel, AscendVaultGoldData>
{
    protected override AscendVaultGoldData NewRecord() => new() { GetAwardStr = "" };
}
