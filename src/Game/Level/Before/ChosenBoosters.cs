namespace Tumbletray.Game;

/// <summary>
/// Lightning and clocks for the coming level: what the player has chosen, which is paid for when the level is entered, and what comes
/// as a gift.
/// </summary>
public sealed class ChosenBoosters
{
    readonly HashSet<LevelItemType> chosen = [];
    readonly List<LevelItemType> gifts = [];

    /// <summary>In the order in which they are offered.</summary>
    public static readonly IReadOnlyList<LevelItemType> Offered = [LevelItemType.LevelItemType_Flash, LevelItemType.LevelItemType_Time];

    static LevelItemModel Stock => LevelItemModel.Instance;

    public static ChosenBoosters Instance => Host.Current.Service<ChosenBoosters>();

    /// <summary>It costs nothing in this level.</summary>
    public static bool IsFree(LevelItemType type) => LevelGifts.IsSuper(type) || Stock.IsFirstFree(type);

    public static bool CanChoose(LevelItemType type) => Stock.IsUnLock(type) && (IsFree(type) || Stock.IsHaveItem(type, 1));

    /// <summary>Begins anew with what the player chose last time, as far as he still has it, and with what a lesson has chosen meanwhile.</summary>
    public void InitBeforeItem()
    {
        chosen.RemoveWhere(static type => !IsFree(type));
        gifts.Clear();
        foreach (var type in Offered)
            if (CanChoose(type) && !Stock.IsWuxianItem(type) && Stock.IsSeletd(type, isSuper: IsFree(type))) chosen.Add(type);
    }

    /// <summary>What is unlimited always comes along. When that ends before the level begins, it stays behind and nobody pays for it.</summary>
    public bool IsSeleled(LevelItemType type) => chosen.Contains(type) || Stock.IsUnLock(type) && Stock.IsWuxianItem(type);

    public void SeletbeforeItem(LevelItemType type)
    {
        if (chosen.Remove(type)) Stock.RemoveSeledItem(type);
        else if (CanChoose(type))
        {
            chosen.Add(type);
            // It comes along the next time, too, unless a lesson chose it.
            if (!GuideModel.Instance.IsObeyed) Stock.SeledItem(type);
        }
    }

    /// <summary>One that was earned for this level only.</summary>
    public void AddAdbeforeItem(LevelItemType type) => gifts.Add(type);

    /// <summary>The level is entered: what was chosen is paid for, and all that comes along is handed over.</summary>
    internal IReadOnlyList<LevelItemType> Take()
    {
        // Nobody pays for what comes as a gift.
        var given = LevelGifts.All.ToHashSet();
        LevelItemType[] all = [.. given, .. Offered.Where(IsSeleled).Except(given).Where(Pay), .. gifts];
        chosen.Clear();
        gifts.Clear();
        return all;

        static bool Pay(LevelItemType type)
        {
            if (!IsFree(type)) return Stock.TryUseItem(type, ResChangeType.PlayGameCost);
            if (!LevelGifts.IsSuper(type)) Stock.UseGuideItem(type);
            return true;
        }
    }
}
