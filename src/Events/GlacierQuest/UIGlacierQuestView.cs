namespace Tumbletray.Game;

/// <summary>The path up the glacier, from floe to floe.</summary>
public sealed partial class UIGlacierQuestView() : RacePage(GlacierQuestModel.Instance)
{
    /// <param name="onClosed">Called when the player has left the page.</param>
    /// <param name="isEndShow">Whether the round is over.</param>
    /// <param name="isVisit">Whether the player has opened the page to go on from there.</param>
    public static void OnShow(Action? onClosed = null, bool isEndShow = false, bool isVisit = false) => Open<UIGlacierQuestView>(onClosed, isEndShow, isVisit);
}

/// <summary>Shows all hundred racers at the start.</summary>
public sealed partial class UIGlacierJoinView() : RaceJoinPage(GlacierQuestModel.Instance)
{
    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIGlacierJoinView>(onClosed: () => UIGlacierQuestView.OnShow(onClosed, isVisit: true));
}

/// <summary>The invitation to the glacier quest.</summary>
public sealed partial class UIGlacierStartView() : RaceStartView(GlacierQuestModel.Instance)
{
    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIGlacierStartView>(onClosed: onClosed);

    private protected override void ShowJoinPage(Action next) => UIGlacierJoinView.OnShow(next);
}
