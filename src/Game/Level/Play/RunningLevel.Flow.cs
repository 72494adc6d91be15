namespace Tumbletray.Game;

public sealed partial class LevelGameContoller // alias RunningLevel
{
    /// <summary>Seconds after which the win is shown, even if the last target's card hasn't disappeared by then.</summary>
    const float MaxWinDelay = 3;

    /// <summary>The objects on the board, without boxes.</summary>
    readonly List<BoardObject> objects = [];

    /// <summary>The targets by the names of their objects.</summary>
    readonly Dictionary<string, LevelTarget> targetsByName = [];

    /// <summary>The number of ordinary objects that have come onto the board in this attempt.</summary>
    int addedCount;

    /// <summary>The number of ordinary objects cleared since <see cref="TakeClearedCount"/> was last called.</summary>
    int clearedCount;

    /// <summary>The earnings of a won level, until they have been shown.</summary>
    LevelPrize? unseenPrize;

    public IReadOnlyList<BoardObject> Objects => objects;

    public IReadOnlyCollection<LevelTarget> Targets => targetsByName.Values;

    /// <summary>How often the player has failed in this attempt. Each time, it costs more to go on.</summary>
    public int FailCount { get; private set; }

    /// <summary>Called when a finger is lifted over an object.</summary>
    internal void OnObjectTapped(BoardObject boardObject)
    {
        if (!AcceptsTouches || !boardObject.IsOnBoard || !Tutorials.CanPick(boardObject)) return;
        TapHandler.HandleTap(boardObject);
        Tutorials.HelpAfterHesitation(boardObject.Name);
    }

    /// <param name="detour">Where the magnet pulls the object first; null without the magnet.</param>
    public void SendToTray(BoardObject boardObject, ClearType clearType, Detour? detour = null)
    {
        objects.Remove(boardObject);
        SoundManager.Instance.PlaySound("select_mode_fly.mp3");
        bool isWanted = targetsByName.TryGetValue(boardObject.Name, out var target) && !target.IsComplete;
        // The magnet has a sound of its own.
        if (isWanted && clearType != ClearType.MagnetClear) SoundManager.Instance.PlaySound("CollectGoal.mp3");
        Tray.Add(boardObject, detour);
        // Nothing can keep a complete set from bursting, so it counts now. The last set bursts only after the win.
        if (Tray.IsInSet(boardObject)) clearedCount += Tray<BoardObject>.SetSize;
        CountTarget(boardObject, change: 1);
    }

    /// <summary>Returns up to <paramref name="count"/> objects with a name: the highest first, then those in closed boxes.</summary>
    internal IReadOnlyList<BoardObject> FetchObjects(string name, int count)
    {
        var found = objects.Where(boardObject => boardObject.Name == name).OrderByDescending(static boardObject => boardObject.Node.WorldPosition.Y).Take(count).ToList();
        foreach (var box in boxes)
            // The contents of boxes are already loaded, so the callback runs at once, before the loop checks the count again.
            while (found.Count < count && box.TryTakeOut(name))
                CreateOrdinaryObject(name, boardObject =>
                {
                    boardObject.Node.WorldPosition = box.Node.WorldPosition;
                    found.Add(boardObject);
                });
        return found;
    }

    /// <summary>Takes an object off the board. It stays where it is until something moves it.</summary>
    internal void TakeOffBoard(BoardObject boardObject)
    {
        objects.Remove(boardObject);
        boardObject.TakeOutOfPlay();
    }

    /// <summary>Called when a set has burst in the tray. If they are keys, they fly to their box.</summary>
    internal void OnSetCleared(string name, Vector3 position, int count) =>
        boxes.Find(box => box.NeedsKeys && box.Plan.Key == name)?.ReceiveKeys(position, count);

    /// <summary>Collects objects directly from the board.</summary>
    internal void CollectFromBoard(IReadOnlyList<BoardObject> objects)
    {
        // Take all of them off first, since collecting any of them may win the level.
        clearedCount += objects.Count;
        foreach (var boardObject in objects) TakeOffBoard(boardObject);
        foreach (var boardObject in objects) CountTarget(boardObject, change: 1);
    }

    /// <summary>Returns how many ordinary objects have cleared since the last call.</summary>
    internal int TakeClearedCount()
    {
        int count = clearedCount;
        clearedCount = 0;
        return count;
    }

    /// <summary>Whether an object is a target of which all have been collected.</summary>
    internal bool IsCompletedTarget(BoardObject boardObject) => targetsByName.GetValueOrDefault(boardObject.Name) is { IsComplete: true };

    /// <summary>
    /// Counts an object that left the board, or came back to it. Collecting the last target wins the level, no matter how.
    /// </summary>
    void CountTarget(BoardObject boardObject, int change)
    {
        if (!targetsByName.TryGetValue(boardObject.Name, out var target)) return;
        target.Collected += change;
        EventConter.Instance.Dispatcher(UILevelEvent.UpdateProgress, new(boardObject.Name, target));
        if (IsInProgress && targetsByName.Values.All(static target => target.IsComplete)) Win();
    }

    // Boosters

    /// <summary>
    /// Returns whether a booster can be used now. If the board accepts touches but the booster can't help, tells the player why.
    /// </summary>
    internal bool CanUseBooster(BoosterType type)
    {
        if (!AcceptsTouches || !boosters.TryGetValue(type, out var booster)) return false;
        if (booster.RefusalTextId is not { } reasonId) return true;
        UIToast.OnShow(I18N.GetText(reasonId));
        return false;
    }

    /// <summary>Uses a booster if it can help and <paramref name="pay"/> succeeds. Returns whether it did.</summary>
    /// <param name="button">The button that the player has tapped. The effect starts there.</param>
    internal bool UseBooster(BoosterType type, RectNode button, Func<bool> pay)
    {
        if (!CanUseBooster(type) || !pay()) return false;
        // After a booster, the player looks around first.
        DelayHint();
        EventGlobal.DispatchEvent(EventEnum.HideLevelItemTip);
        boosters[type].Use(button);
        PlayerActions.Report(PlayerAction.UsedBooster);
        return true;
    }

    // The end of a level

    /// <summary>
    /// Wins the level. This happens with the last target, before its set bursts. The earnings are granted at once, but shown only when
    /// all target cards have disappeared, or after <see cref="MaxWinDelay"/>.
    /// </summary>
    internal void Win()
    {
        Phase = LevelPhase.Won;
        TutorialModel.Instance.ClearGuide();
        unseenPrize = GrantPrize();
        After(MaxWinDelay, ShowWin);
    }

    /// <summary>Shows the win and its earnings, once.</summary>
    internal void ShowWin()
    {
        if (unseenPrize is not { } prize) return;
        unseenPrize = null;
        UILevelWonView.PlayFeatureSteps(LevelMoment.Won, () => UILevelWonView.OnShow(prize));
    }

    static LevelPrize GrantPrize()
    {
        var player = UserModel.Instance;
        // The first levels bring no star.
        var prize = new LevelPrize(HasLife: GameController.Instance.HasLevelCostLife, Stars: player.CurLevel >= Consts.FirstStarLevel ? 1 : 0);
        if (prize.Stars > 0) player.AddCurrency(prize.Stars, ItemType.Star, ChangeReason.PassLevel);
        if (prize.HasLife) player.AddCurrency(1, ItemType.Life, ChangeReason.PassLevel);
        PlayerHistory.Instance.HasWonToday = true;
        PlayerHistory.Instance.LevelStartsAndEndsToday++;
        // This moves the player on to the next level. The cards are the ones that features, such as events, add to the win screen.
        return prize with { Cards = player.WinLevel() };
    }

    internal void OnTrayFull()
    {
        if (Fail()) After(0.2f, UITrayFullView.OnShow);
    }

    void OnTimeUp()
    {
        if (Fail()) UITimeUpView.OnShow();
    }

    bool Fail()
    {
        if (Phase != LevelPhase.Playing) return false;
        Phase = LevelPhase.Failed;
        FailCount++;
        PlayerActions.Report(PlayerAction.FailedLevel);
        return true;
    }

    [Obsolete("Use Targets")] public IReadOnlyCollection<LevelTarget> ListTaget => Targets;
    [Obsolete("Use ShowWin")] public void WinGame() => ShowWin();
    [Obsolete("Use TapHandler")] public TapHandler CollectMgr { get => TapHandler; }
    [Obsolete("Use SendToTray")] public void OnClickItem(BoardObject boardObject, ClearType clearType, Detour? detour = null) => SendToTray(boardObject, clearType, detour);
}
