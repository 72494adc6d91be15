namespace Tumbletray.Game;

/// <summary>The path up the glacier, from floe to floe.</summary>
public sealed partial class UIGlacierQuestView() : RacePage(GlacierQuestModel.Instance)
{
    /// <param name="onClosed">Called when the player has left the page.</param>
    /// <param name="offersNextLevel">Whether the page has a button for the next level.</param>
    public static void OnShow(Action? onClosed = null, bool isRoundOver = false, bool offersNextLevel = false) =>
        Open<UIGlacierQuestView>(onClosed, isRoundOver, offersNextLevel);
}

/// <summary>Shows all hundred racers at the start.</summary>
public sealed partial class UIGlacierJoinView() : RaceJoinPage(GlacierQuestModel.Instance)
{
    public static void OnShow(Action? onClosed = null) =>
        UIManager.Instance.Show<UIGlacierJoinView>(onClosed: () => UIGlacierQuestView.OnShow(onClosed, offersNextLevel: true));
}

/// <summary>The invitation to the glacier quest.</summary>
public sealed partial class UIGlacierStartView() : RaceStartView(GlacierQuestModel.Instance)
{
    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIGlacierStartView>(onClosed: onClosed);

    private protected override void ShowJoinPage(Action next) => UIGlacierJoinView.OnShow(next);
}
