namespace Tumbletray.Game;

/// <summary>The table of the gem challenge, with the number of gems that each reward requires.</summary>
public sealed class JewelChallengeController : BaseController<JewelChallengeController>
{
    List<JewelChallengeConfigDB> rewards = [];

    public void LoadJewelChallengeConfigs() => LoadTable<List<JewelChallengeConfigDB>>("JewelChallengeConfig.json", table => rewards = table);

    /// <summary>Returns the reward for which the player is collecting. After the last reward, this is still the last one.</summary>
    public JewelChallengeConfigDB? GetJewelChallengeConfig() =>
        rewards.ElementAtOrDefault(JewelChallengeModel.Instance.Data.Rewardindex) ?? rewards.LastOrDefault();

    /// <summary>Returns the name of the gem model that counts for the current reward.</summary>
    public string GetJewelChallengeModelName() => GetJewelChallengeConfig()?.ModelName.ToLowerInvariant() ?? "";

    /// <summary>Returns the number of gems that the current reward requires.</summary>
    public int GetRequiredGems() => GetJewelChallengeConfig()?.ModelNum ?? 0;

    public List<ItemAmount> GetJewelChallengeRewards() => GetJewelChallengeConfig()?.PropsClass ?? [];

    /// <summary>Returns the number of gems that all rewards require together.</summary>
    public int GetAllCollectNum() => rewards.Sum(reward => reward.ModelNum);

    /// <summary>Returns the number of gems that the player has collected for the current reward.</summary>
    public int GetCurHaveNum() => JewelChallengeModel.Instance.Data.JewelCollectNum;

    /// <summary>Returns the number of rewards.</summary>
    public int GetJewelDBCount() => rewards.Count;

    [Obsolete("Use GetRequiredGems")] public int GetNeedCurLevelNum() => GetRequiredGems();
    [Obsolete("Use GetRequiredGems")] public int GetJewelChallengeNum() => GetRequiredGems();
}
