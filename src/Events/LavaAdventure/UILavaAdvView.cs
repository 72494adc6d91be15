namespace Tumbletray.Game;

/// <summary>The page of the lava path, on which the racers leap from stone to stone.</summary>
public sealed partial class UILavaAdvView() : RacePage(LavaAdvModel.Instance)
{
    /// <param name="onClosed">Called when the page closes.</param>
    /// <param name="offersNextLevel">Whether the page has a button for the next level.</param>
    public static void OnShow(Action? onClosed = null, bool isRoundOver = false, bool offersNextLevel = false) =>
        Open<UILavaAdvView>(onClosed, isRoundOver, offersNextLevel);
}

/// <summary>The page on which all hundred racers gather at the start.</summary>
public sealed partial class UILavaJoinView() : RaceJoinPage(LavaAdvModel.Instance)
{
    public static void OnShow(Action? onClosed = null) =>
        UIManager.Instance.Show<UILavaJoinView>(onClosed: () => UILavaAdvView.OnShow(onClosed, offersNextLevel: true));
}

/// <summary>The invitation to the race.</summary>
public sealed partial class UILavaStartView() : RaceStartView(LavaAdvModel.Instance)
{
    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UILavaStartView>(onClosed: onClosed);

    private protected override void ShowJoinPage(Action next) => UILavaJoinView.OnShow(next);
}
