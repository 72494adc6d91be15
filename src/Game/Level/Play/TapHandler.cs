namespace Tumbletray.Game;

/// <summary>
/// Handles all taps on objects of the board. An object's kind decides what happens. Objects that don't go into the tray, except boxes, are
/// counted as finds. Features ask for the number of finds when the level is won.
/// </summary>
public sealed class CollectMgr(RunningLevel level) // alias TapHandler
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

    internal void HandleTap(BoardObject boardObject)
    {
        const string nothingToStrike = "ID566";
        // The player has made a move, so the next hint has to wait.
        level.RestartHintDelay();
        EventGlobal.DispatchEvent(EventEnum.HideLevelItemTip);
        switch (boardObject.Kind)
        {
            case ObjectKind.Ordinary or ObjectKind.BoxKey:
                if (level.Tray.HasRoom) level.SendToTray(boardObject, ClearType.ClickClear);
                // Without room in the tray, the object only jumps.
                else boardObject.Jump();
                return;
            case ObjectKind.Box:
                ((BoardBox)boardObject).Shake();
                return;
            case ObjectKind.GiftParcel when !level.Lightning.HasAnySet:
                // The parcel stays on the board until it can help.
                UIToast.OnShow(I18N.GetText(nothingToStrike));
                return;
        }
        found[boardObject.Kind] = (boardObject.Name, FoundCount(boardObject.Kind) + 1);
        SoundManager.Instance.PlaySound("find_specify_model.mp3");
        boardObject.HiddenGroup?.OnFound?.Invoke();
        var position = level.Effects.PositionOf(boardObject.Node);
        level.TakeOffBoard(boardObject);
        switch (boardObject.Kind)
        {
            case ObjectKind.SmallLightning:
                level.Effects.Burst(position, 1, ParticleEffects.Flash, ParticleEffects.Sparks);
                boardObject.Vanish();
                level.Lightning.Strike(new(SetCount: 1, TargetSetCount: 1), position);
                break;
            case ObjectKind.Clock:
                boardObject.Vanish();
                level.AddGameTime(ClockSeconds);
                level.FlyTimeToClock(position, ClockSeconds);
                break;
            case ObjectKind.GiftParcel:
                level.OpenGift(boardObject);
                break;
            case ObjectKind.Anchor:
                boardObject.Vanish();
                level.Lightning.ClearFillerSet(ClearDelay);
                break;
            default:
                if (boardObject.Kind == ObjectKind.MagnifyingGlass) level.Lightning.ClearFillerSet(ClearDelay);
                // The find flies to its counter.
                EventGlobal.DispatchEvent(EventKeys.AddCollectNum, boardObject);
                break;
        }
    }

    [Obsolete("Use FoundCount")] public int CollectItemNum(CollectType type) => FoundCount(type);
}
