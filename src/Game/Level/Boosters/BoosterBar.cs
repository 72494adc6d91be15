namespace Tumbletray.Game;

/// <summary>Recommends the booster that would help now.</summary>
/// <param name="IsUrgent">Whether this replaces another hint.</param>
readonly record struct BoosterHint(BoosterType Booster, string TextId, bool IsUrgent = false);

/// <summary>The boosters below the tray, with hints about the one that would help now.</summary>
sealed partial class BoosterBar : RectNode
{
    const float Spacing = 242;

    /// <summary>The seconds for which a hint is shown, and the seconds from its start to the next hint.</summary>
    const float HintSeconds = 3, HintInterval = 8;

    /// <summary>A hint that begins in the level's last seconds stays until the end.</summary>
    const float LastSeconds = 10;

    /// <summary>How often the same hint is shown in a level before it pauses, and for how many seconds.</summary>
    const int MaxRepeats = 3, RepeatPause = 30;

    readonly UIlevelItem[] items =
    [
        new("Magnet", Booster.Magnet, "magnet", tutorialId: 1000010),
        new("Undo", Booster.Undo, "undo", tutorialId: 1000011),
        new("Wind", Booster.Wind, "wind", tutorialId: 1000012),
        new("Freeze", Booster.Freeze, "freeze", tutorialId: 1000013),
    ];

    readonly ItemTip tip = new() { Offset = new(0, 380) };

    /// <summary>How often each booster was hinted at in this level, and when last.</summary>
    readonly Dictionary<UIlevelItem, (int Times, float Last)> shownHints = [];

    Routine? hideTimer, pauseTimer;
    UIlevelItem? hintedItem;

    public BoosterBar() : base("Items")
    {
        Children = [.. items, tip];
        for (int i = 0; i < items.Length; i++) items[i].Offset = new(Spacing * (i - (items.Length - 1) / 2f), 0);
        this.Listen(EventKeys.ShowLevelItemTip, hint => ShowItemTip(this[hint.Booster], hint.TextId, hint.IsUrgent));
        this.Listen(EventEnum.HideLevelItemTip, Hide);
    }

    public UIlevelItem this[BoosterType type] => Array.Find(items, item => item.Type == type)!;

    /// <summary>The booster that this level gives away, if any.</summary>
    public UIlevelItem? FreeBooster => Array.Find(items, static item => item.IsFree);

    /// <summary>Resets the boosters and hints for a new level.</summary>
    public void Init()
    {
        pauseTimer?.Stop();
        Hide();
        shownHints.Clear();
        foreach (var item in items) item.Init();
    }

    /// <summary>Shows one hint at a time, with a pause after it. Only an urgent hint replaces another one.</summary>
    void ShowItemTip(UIlevelItem item, string textId, bool isUrgent)
    {
        if (!BoosterModel.Instance.IsUnLock(item.Type)) return;
        bool isPausing = pauseTimer is { HasEnded: false }, replacesHint = isUrgent && item != hintedItem;
        if (isPausing && !replacesHint) return;
        var (times, last) = shownHints.GetValueOrDefault(item);
        float now = RunningLevel.Instance.PlayedSeconds;
        if (!isUrgent && times >= MaxRepeats && now < last + RepeatPause) return;
        shownHints[item] = (times + 1, now);
        Hide();
        pauseTimer?.Stop();
        hintedItem = item;
        item.ShowEffect(true);
        tip.Init(textId, item.Icon);
        bool isNearEnd = RunningLevel.Instance.SecondsLeft <= LastSeconds;
        hideTimer = After(isNearEnd ? LastSeconds : HintSeconds, Hide);
        pauseTimer = After(isNearEnd ? LastSeconds : HintInterval, () => hintedItem = null);
    }

    void Hide()
    {
        hideTimer?.Stop();
        if (!tip.Active) return;
        tip.Active = false;
        hintedItem?.ShowEffect(false);
    }
}
