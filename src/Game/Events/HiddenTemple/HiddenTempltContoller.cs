namespace Tumbletray.Game;

/// <summary>A gem and the tiles it lies under, across and down.</summary>
public sealed record GemItemPos(string StrName, int WidthNum, int HightNum);

public sealed class HiddenTempltContoller : BaseController<HiddenTempltContoller>
{
    List<TempleAdventureConfig_1DB> _configDB = [];
    List<TempleAdventureRewardConfigDB> _configAward = [];

    public void LoadHiddleConfig()
    {
        LoadTable<List<TempleAdventureConfig_1DB>>("TempleAdventureConfig_1.json", table => _configDB = table);
        LoadTable<List<TempleAdventureRewardConfigDB>>("TempleAdventureRewardConfig.json", table => _configAward = table);
    }

    public TempleAdventureConfig_1DB? GetConfigByLevel(int level) => _configDB.Find(board => board.Level == level);

    public List<PropsClass> GetHiddenAward(int level) =>
        _configAward.Find(reward => reward.ID == level) is { } reward ? PropsClass.Pair(reward.Reward, reward.RewardCount) : [];

    /// <summary>A gem's name tells its level and its size: "3_2x1g". What isn't one lies under no tile.</summary>
    public static GemItemPos GemPosConfig(string strGemName) =>
        strGemName is [>= '1' and <= '5', '_', >= '1' and <= '5' and var width, 'x', >= '1' and <= '5' and var height, 'g']
            ? new(strGemName, width - '0', height - '0')
            : new("", 0, 0);
}
