namespace Tumbletray.Game;

/// <summary>The table of the jewel challenge, with the jewels that each reward needs.</summary>
public sealed class JewelChallengeController : BaseController<JewelChallengeController>
{
    List<JewelChallengeConfigDB> _jewelChallengeConfig = [];

    public void LoadJewelChallengeConfigs() => LoadTable<List<JewelChallengeConfigDB>>("JewelChallengeConfig.json", table => _jewelChallengeConfig = table);

    /// <summary>Returns the reward for which the player is collecting. After the last reward, this is still the last one.</summary>
    public JewelChallengeConfigDB? GetJewelChallengeConfig() =>
        _jewelChallengeConfig.ElementAtOrDefault(JewelChallengeModel.Instance.Data.Rewardindex) ?? _jewelChallengeConfig.LastOrDefault();

    public string GetJewelChallengeModelName() => GetJewelChallengeConfig()?.ModelName.ToLowerInvariant() ?? "";

    public int GetNeedCurLevelNum() => GetJewelChallengeConfig()?.ModelNum ?? 0;

    public int GetJewelChallengeNum() => GetNeedCurLevelNum();

    public List<PropsClass> GetJewelChallengeRewards() => GetJewelChallengeConfig()?.PropsClass ?? [];

    public int GetAllCollectNum() => _jewelChallengeConfig.Sum(reward => reward.ModelNum);

    public int GetCurHaveNum() => JewelChallengeModel.Instance.Data.JewelCollectNum;

    public int GetJewelDBCount() => _jewelChallengeConfig.Count;
}
