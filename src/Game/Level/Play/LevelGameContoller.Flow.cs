namespace Tumbletray.Game;

public sealed partial class LevelGameContoller
{
    /// <summary>Seconds after which the win is shown, even if the last target's card hasn't disappeared by then.</summary>
    const float LongestWinDelay = 3;

    readonly List<MatchModel> itemdesktop = [];
    readonly Dictionary<string, TagetItem> _listTaget = [];
    int _failCount;

    /// <summary>
    /// The number of ordinary objects that have come onto the board, and of those cleared since <see cref="TakeCleared"/> was last called.
    /// </summary>
    int laid, cleared;

    /// <summary>The earnings of a won level, until they have been shown.</summary>
    LevelPrize? prize;

    /// <summary>The objects on the board, without boxes.</summary>
    public IReadOnlyList<MatchModel> Items => itemdesktop;

    public IReadOnlyCollection<TagetItem> ListTaget => _listTaget.Values;

    /// <summary>The number of losses in this attempt. The more there are, the more it costs to go on.</summary>
    public int FailCount => _failCount;

    /// <summary>Called when a finger is lifted over an object.</summary>
    internal void MouseUp(MatchModel thing)
    {
        if (!IsCanCLickSet || !thing.IsOnBoard || !Lessons.IsOffered(thing)) return;
        CollectMgr.AddCollect(thing);
        Lessons.HelpOn(thing.Name);
    }

    /// <summary>Sends an object from the board to the tray.</summary>
    public void OnClickItem(MatchModel obj, ClearType clearType, Detour? detour = null)
    {
        itemdesktop.Remove(obj);
        SoundManager.Instance.PlaySound("select_mode_fly.mp3");
        bool isWanted = _listTaget.TryGetValue(obj.Name, out var target) && !target.IsFinshed;
        if (isWanted && clearType != ClearType.MagnetClear) SoundManager.Instance.PlaySound("CollectGoal.mp3");
        GameChechItems.ClearAction(obj, detour);
        // Nothing can keep a full group from bursting, so it counts now. The last group bursts only after the win.
        if (GameChechItems.IsCleaing(obj)) cleared += Tray<MatchModel>.GroupSize;
        Collect(obj, 1);
    }

    /// <summary>Returns up to <paramref name="count"/> objects of a kind: the highest first, then those in closed boxes.</summary>
    internal IReadOnlyList<MatchModel> Fetch(string name, int count)
    {
        var found = itemdesktop.Where(thing => thing.Name == name).OrderByDescending(static thing => thing.Node.WorldPosition.Y).Take(count).ToList();
        foreach (var box in boxes)
            while (found.Count < count && box.TakeOut(name))
                Make(name, thing =>
                {
                    thing.Node.WorldPosition = box.Node.WorldPosition;
                    found.Add(thing);
                });
        return found;
    }

    /// <summary>Takes an object off the board. It stays where it is until something moves it.</summary>
    internal void Find(MatchModel thing)
    {
        itemdesktop.Remove(thing);
        thing.Leave();
    }

    /// <summary>Called when three alike have burst in the tray. If they are keys, they fly to their box.</summary>
    internal void Cleared(string name, Vector3 place, int count) =>
        boxes.Find(box => box.IsClosed && box.Plan.Key == name)?.LoadFlyToBox(place, count);

    /// <summary>Collects objects directly from the board.</summary>
    internal void Strike(IReadOnlyList<MatchModel> things)
    {
        // Take all of them off first, since collecting any of them may win the level.
        cleared += things.Count;
        foreach (var thing in things) Find(thing);
        foreach (var thing in things) Collect(thing, 1);
    }

    /// <summary>Returns how many ordinary objects have cleared since the last call.</summary>
    internal int TakeCleared()
    {
        int things = cleared;
        cleared = 0;
        return things;
    }

    /// <summary>Whether an object is a target of which all have been collected.</summary>
    internal bool IsClearTaget(MatchModel thing) => _listTaget.GetValueOrDefault(thing.Name) is { IsFinshed: true };

    /// <summary>
    /// Counts an object that left the board, or came back to it. Collecting the last target wins the level, no matter how.
    /// </summary>
    void Collect(MatchModel thing, int number)
    {
        if (!_listTaget.TryGetValue(thing.Name, out var target)) return;
        target.CurNum += number;
        EventConter.Instance.Dispatcher(UILevelEvent.UpdateProgress, new(thing.Name, this, target));
        if (isInGame && _listTaget.Values.All(static target => target.IsFinshed)) SetWin();
    }

    // Boosters

    /// <summary>
    /// Returns whether a booster can be used now. If the board accepts touches but the booster can't help, tells the player why.
    /// </summary>
    internal bool IsCanUseItem(LevelItemType type)
    {
        if (!IsCanCLickSet || !boosters.TryGetValue(type, out var booster)) return false;
        if (booster.Refusal is not { } why) return true;
        UITipView.OnShow(I18N.GetText(why));
        return false;
    }

    /// <summary>Uses a booster if it can help and <paramref name="pay"/> succeeds. Returns whether it did.</summary>
    /// <param name="button">The button that the player has tapped. The effect starts there.</param>
    internal bool UseItem(LevelItemType type, RectNode button, Func<bool> pay)
    {
        if (!IsCanUseItem(type) || !pay()) return false;
        // After a booster, the player looks around first.
        PutHintOff();
        EventGlobal.DispatchEvent(EventEnum.HideLevelItemTip);
        boosters[type].Use(button);
        Deeds.Tell(Deed.UsedBooster);
        return true;
    }

    // The end of a level

    /// <summary>
    /// Wins the level. This happens with the last target, before its group bursts. The earnings are granted at once, but shown only when
    /// all target cards have disappeared, or after <see cref="LongestWinDelay"/>.
    /// </summary>
    internal void SetWin()
    {
        Phase = LevelPhase.Won;
        GuideModel.Instance.ClearGuide();
        prize = Pay();
        After(LongestWinDelay, WinGame);
    }

    /// <summary>Shows the win and its earnings, once.</summary>
    public void WinGame()
    {
        if (prize is not { } won) return;
        prize = null;
        UIPassLevel.Play(LevelMoment.Won, () => UIPassLevel.OnShow(won));
    }

    static LevelPrize Pay()
    {
        var player = UserModel.Instance;
        var prize = new LevelPrize(GameController.Instance.EnterGameByPower, player.CurLevel >= Consts.ContinueLevel ? 1 : 0);
        if (prize.Stars > 0) player.OnAddCurrency(prize.Stars, RewardType.RewardType_Star, ResChangeType.PassLevel);
        if (prize.HasLife) player.OnAddCurrency(1, RewardType.RewardType_Power, ResChangeType.PassLevel);
        CommonModel.Instance.IsTodayPassLv = true;
        CommonModel.Instance.TodayGameTimes++;
        return prize with { Cards = player.OnNextLevel() };
    }

    /// <summary>Called when the tray is full.</summary>
    internal void FailGame()
    {
        if (Fail()) After(0.2f, UILevelContinue.OnShow);
    }

    void GameOverTime()
    {
        if (Fail()) UILevelResurgenceTime.OnShow();
    }

    bool Fail()
    {
        if (Phase != LevelPhase.Playing) return false;
        Phase = LevelPhase.Lost;
        _failCount++;
        GiftModel.Instance.SetIsOpenBigSale(false);
        return true;
    }
}
