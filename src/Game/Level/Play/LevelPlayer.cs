namespace Tumbletray.Game;

/// <summary>
/// Plays levels by tapping, by the rules and only with what is visible: for tests, benchmarks and pictures. It does what tutorials ask for.
/// The caller has to handle other views that open over the board.
/// </summary>
public sealed class LevelPlayer(Driver driver)
{
    /// <summary>The points of an object at which a tap is tried, in interface units from the object's middle.</summary>
    static readonly Vector2[] tapOffsets = [new(0, 0), new(0, 50), new(50, 0), new(0, -50), new(-50, 0)];

    static RunningLevel Level => RunningLevel.Instance;

    /// <summary>Seconds between two taps.</summary>
    public float TapInterval { get; init; } = 0.2f;

    /// <summary>Taps until the level is over. Returns whether it was won.</summary>
    public bool Play(float maxSeconds = 600)
    {
        for (float elapsed = 0; elapsed < maxSeconds && !Level.IsWin && !Level.IsFail; elapsed += TapInterval)
        {
            if (LevelPauses.IsBoardCovered && UIManager.Instance.IsOpen<UIGuideView>()) driver.Tap(UIManager.Instance.GetView<UIGuideView>()!.TargetPosition);
            else if (Level.CanPickObjects && ChooseTap() is { } point) driver.Tap(point);
            driver.RunSeconds(TapInterval);
        }
        return Level.IsWin;
    }

    /// <summary>Returns a point of the screen at which a tap picks the object; null if others cover it.</summary>
    public static Vector2? TapPointOf(BoardObject boardObject)
    {
        var middle = GameController.Instance.ObjectCamera!.ToScreen(boardObject.Node.WorldPosition);
        foreach (var offset in tapOffsets)
            if (SelectController.ObjectAt(middle + offset) == boardObject && IsClearOfInterface(middle + offset)) return middle + offset;
        return null;
    }

    /// <summary>Whether no part of the interface lies at a point.</summary>
    static bool IsClearOfInterface(Vector2 point)
    {
        List<RectNode> hits = [];
        Host.Current.Input.HitTest(point, hits);
        return hits.Count == 0;
    }

    /// <summary>
    /// Chooses where to tap next. Completes sets if possible, targets first. Otherwise picks from the set that lacks the fewest objects.
    /// </summary>
    static Vector2? ChooseTap()
    {
        var tray = Level.Tray.Objects.Where(boardObject => !Level.Tray.IsInSet(boardObject)).ToLookup(boardObject => boardObject.Name);
        var targets = Level.Targets.Where(target => !target.IsComplete).Select(target => target.Name).Concat(Level.NeededKeys).ToHashSet();
        int freeSlots = TrayDisplay.SlotCount - Level.Tray.SingleCount;
        var visibleByName = Level.Objects
            .Where(Level.Tutorials.CanPick)
            .Select(boardObject => (boardObject.Name, TapPoint: TapPointOf(boardObject)))
            .Where(visible => visible.TapPoint is not null)
            .GroupBy(visible => visible.Name);
        return visibleByName.MaxBy(alike => ScoreOf(alike.Key, alike.Count()))?.First().TapPoint;

        // Completing a set comes first. Otherwise each object that is missing for a set counts more than being a target.
        int ScoreOf(string name, int visibleCount)
        {
            int missing = Tray<BoardObject>.SetSize - tray[name].Count();
            bool canComplete = visibleCount >= missing && missing <= freeSlots;
            int score = (canComplete, IsTarget: targets.Contains(name)) switch
            {
                (true, true) => 150,
                (true, false) => 100,
                (false, true) => 5,
                _ => 0,
            };
            return score - 10 * missing;
        }
    }
}
