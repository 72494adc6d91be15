namespace Tumbletray.Game;

/// <summary>
/// The older table of weekly gifts, in several tracks. It is still loaded, but the gifts that players see and get come from the schedule
/// (<see cref="WeeklyGiftModel.Steps"/>).
/// </summary>
public sealed class WeeklyGiftController : BaseController<WeeklyGiftController>
{
    /// <summary>The <see cref="WeeklyGiftConfigDB.Level"/> of gifts that cost money.</summary>
    const int PaidLevel = 1;

    List<List<WeeklyGiftConfigDB>> _itemList = [];

    public void LoadWeeklyConfig() => LoadTable<List<WeeklyGiftConfigDB>>("WeeklyGiftConfig.json", table =>
        _itemList = [.. table.GroupBy(slot => slot.Type).Select(track => track.ToList())]);

    /// <summary>Returns this week's track.</summary>
    public List<WeeklyGiftConfigDB> GetWeeklyDB() =>
        _itemList.ElementAtOrDefault(WeeklyGiftModel.Instance.Data.TypeId - 1) ?? _itemList.FirstOrDefault() ?? [];

    public WeeklyGiftConfigDB? GetWeeklyById(int slot) => GetWeeklyDB().ElementAtOrDefault(slot);

    public List<PropsClass> GetProList(int slot) => GetWeeklyById(slot) is { } gift ? PropsClass.Pair(gift.ProId, gift.ProNum) : [];

    public int GetItemNUm() => GetWeeklyDB().Count;

    /// <summary>Returns the first slot that costs money, or the last slot if there is none.</summary>
    public int FistBuySolt() => FindPaidSlot(from: 0) ?? GetItemNUm() - 1;

    /// <summary>Returns the last slot that can be taken before the next one that costs money.</summary>
    public int GetMaxOpenId() => (FindPaidSlot(from: WeeklyGiftModel.Instance.Data.HasPayId + 1) ?? GetItemNUm()) - 1;

    /// <summary>Returns the first slot from the given one that costs money; null if there is none.</summary>
    int? FindPaidSlot(int from)
    {
        int slot = GetWeeklyDB().FindIndex(Math.Min(from, GetItemNUm()), gift => gift.Level == PaidLevel);
        return slot < 0 ? null : slot;
    }
}
