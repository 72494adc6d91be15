namespace Tumbletray.Game;

/// <summary>
/// Handles all taps on objects of the board. An object's kind decides what happens. Objects that don't go into the tray, except boxes, are
/// counted as finds. Features ask for the number of finds when the level is won.
/// </summary>
public sealed class CollectMgr(RunningLevel level)
{
    const int ClockSeconds = 10;

    /// <summary>Seconds until a set disappears, when the player has found an object that clears one.</summary>
    const float ClearDelay = 0.15f;

    readonly Dictionary<CollectType, (string Name, int Count)> found = [];

    /// <summary>Whether crowns count double in this attempt. Decided when the level begins.</summary>
    public bool IsDoubleCollect { get; internal set; }

    /// <summary>Returns how many objects of a kind the player has found in this attempt.</summary>
    public int FoundCount(CollectType type) => found.GetValueOrDefault(type).Count;

    /// <summary>
    /// The finds that would be lost with the level, with their number. Kinds that are missing from the table of collectibles don't count.
    /// </summary>
    internal IEnumerable<(string Name, int Count)> FindsAtStake() =>
        found.Where(static kind => CanBeLost(kind.Key) && LevelTables.Instance.GetModelName(kind.Key) != "").Select(static kind => kind.Value);

    /// <summary>
    /// Whether finds of a kind are shown as a loss. Some have already had their effect. The keys of the vault heist don't count either,
    /// because their event shows the loss itself.
    /// </summary>
    static bool CanBeLost(CollectType type) => type
        is not (ObjectKind.GiftParcel or ObjectKind.SmallLightning or ObjectKind.Clock or ObjectKind.VaultKey);

    internal void HandleTap(BoardObject item)
    {
        const string nothingToStrike = "ID566";
        // The player has made a move, so the next hint has to wait.
        level.RestartHintDelay();
        EventGlobal.DispatchEvent(EventEnum.HideLevelItemTip);
        switch (item.Kind)
        {
            case ObjectKind.Ordinary or ObjectKind.BoxKey:
                if (level.Tray.HasRoom) level.SendToTray(item, ClearType.ClickClear);
                // Without room in the tray, the object only jumps.
                else item.Jump();
                return;
            case ObjectKind.Box:
                ((MatchBoxModel)item).Shake();
                return;
            case ObjectKind.GiftParcel when !level.Lightning.HasAnySet:
                // The parcel stays on the board until it can help.
                UITipView.OnShow(I18N.GetText(nothingToStrike));
                return;
        }
        found[item.Kind] = (item.Name, FoundCount(item.Kind) + 1);
        SoundManager.Instance.PlaySound("find_specify_model.mp3");
        item.HiddenGroup?.OnFound?.Invoke();
        var position = level.Effects.PositionOf(item.Node);
        level.TakeOffBoard(item);
        switch (item.Kind)
        {
            case ObjectKind.SmallLightning:
                level.Effects.Burst(position, 1, ParticleEffects.Flash, ParticleEffects.Sparks);
                item.Vanish();
                level.Lightning.Strike(new(SetCount: 1, TargetSetCount: 1), position);
                break;
            case ObjectKind.Clock:
                item.Vanish();
                level.AddGameTime(ClockSeconds);
                level.FlyTimeToClock(position, ClockSeconds);
                break;
            case ObjectKind.GiftParcel:
                level.OpenGift(item);
                break;
            case ObjectKind.Anchor:
                item.Vanish();
                level.Lightning.ClearFillerSet(ClearDelay);
                break;
            default:
                if (item.Kind == ObjectKind.MagnifyingGlass) level.Lightning.ClearFillerSet(ClearDelay);
                // The find flies to its counter.
                EventGlobal.DispatchEvent(EventKeys.AddCollectNum, item);
                break;
        }
    }

    [Obsolete("Use FoundCount")] public int CollectItemNum(CollectType type) => FoundCount(type);
}
