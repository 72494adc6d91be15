namespace Tumbletray.Game;

/// <summary>
/// Handles all taps on objects of the board. An object's kind decides what happens. Objects that don't go into the tray, except boxes, are
/// counted as finds. Features ask for the number of finds when the level is won.
/// </summary>
public sealed class CollectMgr(LevelGameContoller level)
{
    const int ClockSeconds = 10;

    readonly Dictionary<CollectType, (string Name, int Count)> found = [];

    /// <summary>Whether crowns count double in this attempt. Decided when the level begins.</summary>
    public bool IsDoubleCollect { get; private set; }

    internal void InitData()
    {
        found.Clear();
        IsDoubleCollect = LevelItemModel.Instance.IsHaveDoubleCollect();
    }

    /// <summary>Returns how many objects of a kind the player has found in this attempt.</summary>
    public int CollectItemNum(CollectType type) => found.GetValueOrDefault(type).Count;

    /// <summary>The finds that would be lost with the level, with their number.</summary>
    internal IEnumerable<(string Name, int Count)> CollectItemlists() =>
        found.Where(static kind => !IsUsedAtOnce(kind.Key) && LevelController.Instance.GetModelName(kind.Key) != "").Select(static kind => kind.Value);

    static bool IsUsedAtOnce(CollectType type) => type
        is CollectType.CollectType_Lihe or CollectType.CollectType_MagnifyingGlass or CollectType.CollectType_Specie
        or CollectType.CollectType_Flash or CollectType.CollectType_Clock or CollectType.CollectType_groupskey;

    internal void AddCollect(MatchModel thing)
    {
        level.RefreshDropTime();
        EventGlobal.DispatchEvent(EventEnum.HideLevelItemTip);
        switch (thing.Kind)
        {
            case CollectType.CollectType_NONE or CollectType.CollectType_BoxContionalModel:
                if (level.GameChechItems.IsNoFull()) level.OnClickItem(thing, ClearType.ClickClear);
                else thing.Addforce();
                return;
            case CollectType.CollectType_Box:
                ((MatchBoxModel)thing).ShowClickAni();
                return;
            case CollectType.CollectType_MagnifyingGlass or CollectType.CollectType_Specie when !level.Lightning.CanSpare:
            case CollectType.CollectType_Lihe when !level.Lightning.CanStrike:
                UITipView.OnShow(I18N.GetText("ID566"));
                return;
        }
        found[thing.Kind] = (thing.Name, CollectItemNum(thing.Kind) + 1);
        SoundManager.Instance.PlaySound("find_specify_model.mp3");
        thing.Find?.Found?.Invoke();
        var place = level.Show.PlaceOf(thing.Node);
        level.Find(thing);
        switch (thing.Kind)
        {
            case CollectType.CollectType_Flash:
                level.Show.Burst(place, 1, Bursts.Flash, Bursts.Sparks);
                thing.Vanish();
                level.Lightning.Strike(1, 1, place);
                break;
            case CollectType.CollectType_Clock:
                thing.Vanish();
                level.AddGameTime(ClockSeconds);
                level.BringTime(place, ClockSeconds);
                break;
            case CollectType.CollectType_Specie:
                thing.Vanish();
                level.Lightning.Clear(2, 0.15f);
                break;
            case CollectType.CollectType_Lihe:
                level.OpenGift(thing);
                break;
            case CollectType.CollectType_MagnifyingGlass or CollectType.CollectType_GreatNavigation:
                thing.Vanish();
                level.Lightning.Clear(1, 0.15f);
                break;
            default:
                if (thing.Kind == CollectType.CollectType_CollectMagnifyingGlass) level.Lightning.Clear(1, 0.15f);
                EventGlobal.DispatchEvent(EventEnum.AddCollectNum, thing);
                break;
        }
    }
}
