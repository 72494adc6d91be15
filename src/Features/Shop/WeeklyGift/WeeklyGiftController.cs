namespace Tumbletray.Game;

/// <summary>
/// The older table of weekly gifts, in several tracks. It is still loaded, but the gifts that players see and get come from the schedule
/// (<see cref="WeeklyGiftModel.Gifts"/>).
/// </summary>
public sealed class WeeklyGiftController : BaseController<WeeklyGiftController>
{
    /// <summary>The <see cref="WeeklyGiftConfigDB.Level"/> of gifts that cost money.</summary>
    const int PaidLevel = 1;

    List<List<WeeklyGiftConfigDB>> tracks = [];

    public void LoadWeeklyConfig() => LoadTable<List<WeeklyGiftConfigDB>>("WeeklyGiftConfig.json", table =>
        tracks = [.. table.GroupBy(gift => gift.Type).Select(track => track.ToList())]);

    /// <summary>Returns this week's track.</summary>
    public List<WeeklyGiftConfigDB> GetWeeklyDB() =>
        tracks.ElementAtOrDefault(WeeklyGiftModel.Instance.Data.TypeId - 1) ?? tracks.FirstOrDefault() ?? [];

    public WeeklyGiftConfigDB? GetWeeklyById(int index) => GetWeeklyDB().ElementAtOrDefault(index);

    public List<ItemAmount> GetProList(int index) => GetWeeklyById(index) is { } gift ? ItemAmount.Pair(gift.ProId, gift.ProNum) : [];

    public int GetItemNUm() => GetWeeklyDB().Count;

    /// <summary>Returns the index of the first gift that costs money, or of the last gift if all are free.</summary>
    public int FistBuySolt() => FindPaidGift(from: 0) ?? GetItemNUm() - 1;

    /// <summary>Returns the index of the last gift that can be taken before the next one that costs money.</summary>
    public int GetMaxOpenId() => (FindPaidGift(from: WeeklyGiftModel.Instance.Data.HasPayId + 1) ?? GetItemNUm()) - 1;

    /// <summary>Returns the index of the first gift that costs money, from the given index on; null if there is none.</summary>
    int? FindPaidGift(int from)
    {
        int index = GetWeeklyDB().FindIndex(Math.Min(from, GetItemNUm()), gift => gift.Level == PaidLevel);
        return index < 0 ? null : index;
    }
}
