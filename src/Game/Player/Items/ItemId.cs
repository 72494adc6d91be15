namespace Tumbletray.Game;

/// <summary>The ids of items in ItemConfig.json that the code needs by name: <c>new ItemAmount(ItemId.Coin, 500)</c>.</summary>
public static class ItemId
{
    // The clock is the booster that is chosen before a level. The pocket watch, which players find on the board, is another item.
    public const int Coin = 1000, Star = 1012, Life = 1007, Lightning = 1001, Clock = 1014, Magnet = 1002, Undo = 1003, Wind = 1004, Freeze = 1015;

    /// <summary>Items whose amount is a number of seconds.</summary>
    public const int UnlimitedLives = 1008, UnlimitedLightning = 1016, UnlimitedClock = 1017, DoubleCrowns = 1009, NoAdsForATime = 1020;

    // Items of events
    public const int SilverTicket = 1021, GoldTicket = 1022, Pearl = 1023, FishPoint = 1024, Bait = 1025, EpicRod = 1026;
}
