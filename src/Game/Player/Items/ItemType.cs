namespace Tumbletray.Game;

#pragma warning disable CS0618 // Only this class uses the agreed names.

/// <summary>Plain names for the types of items: <c>UserModel.Instance.TryPay(50, ItemType.Coin, reason)</c>.</summary>
public static class ItemType
{
    // Players collect these and pay with them.
    public const RewardType Coin = RewardType.RewardType_Coin, Life = RewardType.RewardType_Life, Star = RewardType.RewardType_Star;

    public const RewardType Booster = RewardType.RewardType_Skilltem, NoAds = RewardType.RewardType_FreeAd;

    // These last for a number of seconds. Lightning and the clock can be unlimited.
    public const RewardType UnlimitedLives = RewardType.RewardType_UnlimitedLives, UnlimitedBooster = RewardType.RewardType_WuSkilltem;
    public const RewardType DoubleCrowns = RewardType.RewardType_DoubleCollect, NoAdsForATime = RewardType.RewardType_FreeAdTime;

    // The season pass
    public const RewardType PassKey = RewardType.RewardType_PassKey;

    // The Sunken Treasure
    public const RewardType SilverTicket = RewardType.RewardType_ATNorTicket, GoldTicket = RewardType.RewardType_ATHighTicket;
    public const RewardType Pearl = RewardType.RewardType_ActivePoint;

    // The fishing event
    public const RewardType FishPoint = RewardType.RewardType_FishPoint, Bait = RewardType.RewardType_FishBait;
    public const RewardType EpicRod = RewardType.RewardType_FishRod, PictureFrame = RewardType.RewardType_FishFrame;
}
