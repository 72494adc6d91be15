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

    readonly BoosterButton[] buttons =
    [
        new("Magnet", Booster.Magnet, "magnet"),
        new("Undo", Booster.Undo, "undo"),
        new("Wind", Booster.Wind, "wind"),
        new("Freeze", Booster.Freeze, "freeze"),
    ];

    readonly HintBubble tip = new() { Offset = new(0, 380) };

    /// <summary>How often each booster was hinted at in this level, and when last.</summary>
    readonly Dictionary<BoosterButton, (int Times, float Last)> shownHints = [];

    Routine? hideTimer, pauseTimer;
    BoosterButton? hintedButton;

    public BoosterBar() : base("Items")
    {
        Children = [.. buttons, tip];
        for (int i = 0; i < buttons.Length; i++) buttons[i].Offset = new(Spacing * (i - (buttons.Length - 1) / 2f), 0);
        this.Listen(EventKeys.ShowLevelItemTip, hint => ShowItemTip(this[hint.Booster], hint.TextId, hint.IsUrgent));
        this.Listen(EventEnum.HideLevelItemTip, Hide);
    }

    public BoosterButton this[BoosterType type] => Array.Find(buttons, button => button.Type == type)!;

    /// <summary>Resets the boosters and hints for a new level.</summary>
    public void Init()
    {
        pauseTimer?.Stop();
        Hide();
        shownHints.Clear();
        foreach (var button in buttons) button.Init();
    }

    /// <summary>Shows one hint at a time, with a pause after it. Only an urgent hint replaces another one.</summary>
    void ShowItemTip(BoosterButton button, string textId, bool isUrgent)
    {
        if (!BoosterModel.Instance.IsUnLock(button.Type)) return;
        bool isPausing = pauseTimer is { HasEnded: false }, replacesHint = isUrgent && button != hintedButton;
        if (isPausing && !replacesHint) return;
        var (times, last) = shownHints.GetValueOrDefault(button);
        float now = RunningLevel.Instance.PlayedSeconds;
        if (!isUrgent && times >= MaxRepeats && now < last + RepeatPause) return;
        shownHints[button] = (times + 1, now);
        Hide();
        pauseTimer?.Stop();
        hintedButton = button;
        button.ShowEffect(true);
        tip.Init(textId, button.Icon);
        bool isNearEnd = RunningLevel.Instance.SecondsLeft <= LastSeconds;
        hideTimer = After(isNearEnd ? LastSeconds : HintSeconds, Hide);
        pauseTimer = After(isNearEnd ? LastSeconds : HintInterval, () => hintedButton = null);
    }

    void Hide()
    {
        hideTimer?.Stop();
        if (!tip.Active) return;
        tip.Active = false;
        hintedButton?.ShowEffect(false);
    }
}
