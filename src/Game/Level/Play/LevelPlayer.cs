namespace Tumbletray.Game;

/// <summary>
/// Plays levels by tapping, by the rules and only with what is visible: for tests, benchmarks and pictures. It does what tutorials ask for.
/// The caller has to handle other views that open over the board.
/// </summary>
public sealed class LevelPlayer(Driver driver)
{
    /// <summary>The points of an object that are tried as places for a tap, in interface units from the object's middle.</summary>
    static readonly Vector2[] spots = [new(0, 0), new(0, 50), new(50, 0), new(0, -50), new(-50, 0)];

    static LevelGameContoller Level => LevelGameContoller.Instance;

    /// <summary>Seconds between two taps.</summary>
    public float Pace { get; init; } = 0.2f;

    /// <summary>Taps until the level is over. Returns whether it was won.</summary>
    public bool Play(float atMost = 600)
    {
        for (float passed = 0; passed < atMost && !Level.IsWin && !Level.IsFail; passed += Pace)
        {
            if (Level.IsCovered && UIManager.Instance.GetActive<UIGuideView>()) driver.Tap(UIManager.Instance.GetUIPanle<UIGuideView>()!.Place);
            else if (Level.IsCanClick && Choose() is { } spot) driver.Tap(spot);
            driver.Seconds(Pace);
        }
        return Level.IsWin;
    }

    /// <summary>Returns a point of the screen at which a tap picks the object; null if others cover it.</summary>
    public static Vector2? SpotOf(MatchModel thing)
    {
        var middle = GameController.Instance.ItemCamera!.ToScreen(thing.Node.WorldPosition);
        foreach (var spot in spots)
            if (SelectController.Pick(middle + spot) == thing && IsFree(middle + spot)) return middle + spot;
        return null;
    }

    /// <summary>Whether no part of the interface lies at a point.</summary>
    static bool IsFree(Vector2 spot)
    {
        List<RectNode> hits = [];
        Host.Current.Input.Hit(spot, hits);
        return hits.Count == 0;
    }

    /// <summary>
    /// Chooses where to tap next. Completes groups if possible, targets first. Otherwise picks the kind that is closest to a group.
    /// </summary>
    static Vector2? Choose()
    {
        var tray = Level.GameChechItems.Things.Where(thing => !Level.GameChechItems.IsCleaing(thing)).ToLookup(thing => thing.Name);
        var targets = Level.ListTaget.Where(target => !target.IsFinshed).Select(target => target.Name).Concat(Level.KeysWanted).ToHashSet();
        int free = GameCheckItems.Slots - Level.GameChechItems.CountFail;
        return Level.Items
            .Where(Level.Lessons.IsOffered)
            .Select(thing => (thing.Name, Spot: SpotOf(thing)))
            .Where(found => found.Spot is not null)
            .GroupBy(found => found.Name)
            .MaxBy(kind =>
            {
                int missing = 3 - tray[kind.Key].Count();
                bool completes = kind.Count() >= missing && missing <= free, isTarget = targets.Contains(kind.Key);
                int worth = (completes, isTarget) switch { (true, true) => 150, (true, false) => 100, (false, true) => 5, _ => 0 };
                return worth - 10 * missing;
            })?.First().Spot;
    }
}
