namespace Tumbletray.Game;

/// <summary>
/// Every tap on a thing of the board comes here: its kind decides what follows. What isn't for the tray is found and counted;
/// features ask for it when the level is won.
/// </summary>
public sealed class CollectMgr(LevelGameContoller level)
{
    readonly Dictionary<CollectType, int> found = [];

    internal void InitData() => found.Clear();

    /// <summary>How many of a kind the player has found in this attempt.</summary>
    public int CollectItemNum(CollectType type) => found.GetValueOrDefault(type);

    internal void AddCollect(MatchModel thing)
    {
        level.RefreshDropTime();
        EventGlobal.DispatchEvent(EventEnum.HideLevelItemTip);
        switch (thing.Kind)
        {
            case CollectType.CollectType_NONE or CollectType.CollectType_BoxContionalModel:
                if (level.GameChechItems.IsNoFull()) level.OnClickItem(thing, ClearType.ClickClear);
                else thing.Addforce();
                break;
            case CollectType.CollectType_Box:
                ((MatchBoxModel)thing).ShowClickAni();
                break;
            default:
                found[thing.Kind] = CollectItemNum(thing.Kind) + 1;
                SoundManager.Instance.PlaySound("find_specify_model.mp3");
                thing.Find?.Found?.Invoke();
                level.TakeAway(thing);
                break;
        }
    }
}
