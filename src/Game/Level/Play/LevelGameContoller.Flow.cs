namespace Tumbletray.Game;

public sealed partial class LevelGameContoller
{
    /// <summary>When the card of the last target hasn't shown the win by then, it shows itself.</summary>
    const float LongestWinDelay = 3;

    readonly List<MatchModel> itemdesktop = [];
    readonly Dictionary<string, TagetItem> _listTaget = [];
    int _failCount;

    /// <summary>Ordinary things that have come onto the board, and that have cleared since the level began.</summary>
    int laid, cleared;

    /// <summary>Of a won level, until it has been shown.</summary>
    LevelPrize? prize;

    /// <summary>Things on the board.</summary>
    public IReadOnlyList<MatchModel> Items => itemdesktop;

    public IReadOnlyCollection<TagetItem> ListTaget => _listTaget.Values;

    /// <summary>Losses of this attempt; going on gets dearer with them.</summary>
    public int FailCount => _failCount;

    /// <summary>A finger was lifted over a thing.</summary>
    internal void MouseUp(MatchModel thing)
    {
        if (!IsCanCLickSet || !thing.IsOnBoard || !Lessons.IsOffered(thing)) return;
        CollectMgr.AddCollect(thing);
        Lessons.HelpOn(thing.Name);
    }

    /// <summary>Sends a thing from the board to the tray.</summary>
    public void OnClickItem(MatchModel obj, ClearType clearType, Detour? detour = null)
    {
        itemdesktop.Remove(obj);
        SoundManager.Instance.PlaySound("select_mode_fly.mp3");
        bool isWanted = _listTaget.TryGetValue(obj.Name, out var target) && !target.IsFinshed;
        if (isWanted && clearType != ClearType.MagnetClear) SoundManager.Instance.PlaySound("CollectGoal.mp3");
        GameChechItems.ClearAction(obj, detour);
        // Nothing keeps a full group from bursting any more. The last one does so after the win.
        if (GameChechItems.IsCleaing(obj)) cleared += Tray<MatchModel>.GroupSize;
        Collect(obj, 1);
    }

    /// <summary>So many things of a kind, or as many as there are: the highest first, then out of closed boxes.</summary>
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

    /// <summary>A thing is no longer of the board, though it still is where it was.</summary>
    internal void Find(MatchModel thing)
    {
        itemdesktop.Remove(thing);
        thing.Leave();
    }

    /// <summary>Three alike have burst in the tray. If they are keys, their box hears of it.</summary>
    internal void Cleared(string name, Vector3 place, int count) =>
        boxes.Find(box => box.IsClosed && box.Plan.Key == name)?.LoadFlyToBox(place, count);

    /// <summary>Things are collected where they lie.</summary>
    internal void Strike(IReadOnlyList<MatchModel> things)
    {
        // All are gone before one of them wins the level.
        cleared += things.Count;
        foreach (var thing in things) Find(thing);
        foreach (var thing in things) Collect(thing, 1);
    }

    /// <summary>How many ordinary things have cleared. Asked for once.</summary>
    internal int TakeCleared()
    {
        int things = cleared;
        cleared = 0;
        return things;
    }

    /// <summary>It is a target, and all of it has been collected.</summary>
    internal bool IsClearTaget(MatchModel thing) => _listTaget.GetValueOrDefault(thing.Name) is { IsFinshed: true };

    /// <summary>Counts a thing that came off the board, or back to it. The last one wins the level, however it was collected.</summary>
    void Collect(MatchModel thing, int number)
    {
        if (!_listTaget.TryGetValue(thing.Name, out var target)) return;
        target.CurNum += number;
        EventConter.Instance.Dispatcher(UILevelEvent.UpdateProgress, new(thing.Name, this, target));
        if (isInGame && _listTaget.Values.All(static target => target.IsFinshed)) SetWin();
    }

    // Boosters

    /// <summary>Tells the player why not, if it can't help now.</summary>
    internal bool IsCanUseItem(LevelItemType type)
    {
        if (!IsCanCLickSet || !boosters.TryGetValue(type, out var booster)) return false;
        if (booster.Refusal is not { } why) return true;
        UITipView.OnShow(I18N.GetText(why));
        return false;
    }

    /// <summary>Uses a booster if it can help and is paid for.</summary>
    /// <param name="button">Where it comes from.</param>
    internal bool UseItem(LevelItemType type, RectNode button, Func<bool> pay)
    {
        if (!IsCanUseItem(type) || !pay()) return false;
        // Who has just been helped looks around first.
        PutHintOff();
        EventGlobal.DispatchEvent(EventEnum.HideLevelItemTip);
        boosters[type].Use(button);
        Deeds.Tell(Deed.UsedBooster);
        return true;
    }

    // How it ends

    /// <summary>
    /// The level is won with the last target, before its group bursts. What it earns is the player's from here on; it is shown when
    /// the board has come to rest.
    /// </summary>
    internal void SetWin()
    {
        Phase = LevelPhase.Won;
        GuideModel.Instance.ClearGuide();
        prize = Pay();
        After(LongestWinDelay, WinGame);
    }

    /// <summary>Shows that the level is won.</summary>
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

    /// <summary>The tray is full.</summary>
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
