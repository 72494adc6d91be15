namespace Tumbletray.Game;

/// <summary>How amounts of items are counted and written.</summary>
public static class ItemAmounts
{
    extension(Utility)
    {
        /// <summary>Whether items of this type are counted in seconds.</summary>
        public static bool IsTimed(RewardType type) => type is RewardType.RewardType_UnlimitedLives or RewardType.RewardType_DoubleCollect
            or RewardType.RewardType_WxGlass or RewardType.RewardType_WuSkilltem or RewardType.RewardType_FreeAdTime;

        /// <summary>
        /// Returns the amount below an item's picture: "2h", "50" for coins, "x3". Returns an empty string for unknown items.
        /// </summary>
        /// <param name="proId">The item's id.</param>
        /// <param name="proNum">The amount, in seconds for timed items.</param>
        public static string GetAwardStr(int proId, int proNum)
        {
            if (ItemContoller.Instance.ItemConfigDB(proId) is not { } item) return "";
            var type = (RewardType)item.ItemType;
            if (Utility.IsTimed(type)) return Utility.TimePowerStr(proNum);
            return type == RewardType.RewardType_Coin ? $"{proNum}" : $"x{proNum}";
        }
    }
}
