/*
 * Ties events to the type of their argument, so that the compiler rejects a sender or a listener
 * that uses another type. Each key wraps the EventEnum value of its own name; the enum value alone
 * says nothing about the argument. A new event with an argument needs a value there and a key
 * here, and both sides should then go through the key.
 */
namespace Tumbletray.Game;

/// <summary>
/// The events that carry an argument. <see cref="EventEnum"/> describes them.
/// <code>
/// EventGlobal.DispatchEvent(EventKeys.BuyToUpdateShop, packId);
/// this.Listen(EventKeys.BuyToUpdateShop, packId => …);
/// </code>
/// </summary>
static class EventKeys
{
    public static readonly EventKey<BoosterType> UpdateLevelItemNum = new(EventEnum.UpdateLevelItemNum);
    public static readonly EventKey<string> BuyToUpdateShop = new(EventEnum.BuyToUpdateShop);
    public static readonly EventKey<int> UpdateTaskDailyInfo = new(EventEnum.UpdateTaskDailyInfo);
    public static readonly EventKey<int> UpdateTaskDailyInfolist = new(EventEnum.UpdateTaskDailyInfolist);
    public static readonly EventKey<float> UpdateDisplayStar = new(EventEnum.UpdateDisplayStar);
    public static readonly EventKey<BoardObject> AddCollectNum = new(EventEnum.AddCollectNum);
    public static readonly EventKey<int> UpdateGameTime = new(EventEnum.UpdateGameTime);
    public static readonly EventKey<int> ShowTimeprocessColor = new(EventEnum.ShowTimeprocessColor);
    public static readonly EventKey<bool> ShowXuehua = new(EventEnum.ShowXuehua);
    public static readonly EventKey<BoosterHint> ShowLevelItemTip = new(EventEnum.ShowLevelItemTip);
}
