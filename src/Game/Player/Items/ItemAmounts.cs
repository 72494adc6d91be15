namespace Tumbletray.Game;

/// <summary>How amounts of items are counted and written.</summary>
public static class ItemAmounts
{
    extension(Utility)
    {
        /// <summary>Whether items of this type are counted in seconds.</summary>
        public static bool IsTimed(RewardType type) => type is ItemType.UnlimitedLives or ItemType.DoubleCrowns
            or RewardType.RewardType_WxGlass or ItemType.UnlimitedBooster or ItemType.NoAdsForATime;

        /// <summary>
        /// Returns the amount below an item's picture: "2h", "50" for coins, "x3". Returns an empty string for unknown items.
        /// </summary>
        /// <param name="amount">The amount, in seconds for timed items.</param>
        public static string GetAwardStr(int id, int amount)
        {
            if (ItemTable.Instance.ItemConfigDB(id) is not { } item) return "";
            var type = (RewardType)item.ItemType;
            if (Utility.IsTimed(type)) return Utility.TimePowerStr(amount);
            return type == ItemType.Coin ? $"{amount}" : $"x{amount}";
        }
    }
}
