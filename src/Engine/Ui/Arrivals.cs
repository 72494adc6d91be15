namespace Tumbletray.Engine;

/// <summary>
/// Parts of the screen that are seen only once all their pictures are there, such as a view that opens. Until then they stay unseen, and
/// with them everything that moves there waits for its beginning. Whatever takes longer than a player would wait comes softly
/// by itself. Headless play has no eyes, and nothing waits.
/// <para>
/// What nobody has asked for is deaf in its first moment: a finger that was on its way to something else gets nowhere. Before that moment it
/// can make way for the finger (<see cref="MakeWay"/>).
/// </para>
/// </summary>
public sealed class Arrivals
{
    /// <summary>Seconds of play after which a part is shown as it is.</summary>
    const float Patience = 6;

    /// <summary>In so many seconds a player sees what has come, and stops a finger.</summary>
    const float Surprise = 0.4f;

    readonly List<(RectNode Part, double Since)> waiting = [];

    readonly List<RectNode> aside = [];

    /// <summary>Something that was to be seen waits for its pictures.</summary>
    public bool IsWaiting
    {
        get
        {
            if (waiting.Count > 0) ForgetCovered();
            return waiting.Count > 0;
        }
    }

    /// <summary>For a routine: until nothing waits for its pictures any more. A view that has just been opened is looked at in the next frame.</summary>
    public static Wait AllThere => Wait.Until(static () => !Host.Current.Arrivals.IsWaiting);

    /// <summary>Nobody looks at what has been covered meanwhile.</summary>
    void ForgetCovered()
    {
        double now = Host.Current.Clock.RealNow;
        waiting.RemoveAll(one => !one.Part.IsSeen || now - one.Since > Patience + 1);
    }

    /// <summary>For how many seconds.</summary>
    public double Waited => IsWaiting ? Host.Current.Clock.RealNow - waiting[0].Since : 0;

    /// <summary>There is a window through which something is seen.</summary>
    internal bool HasEyes { private get; set; }

    /// <summary>How many parts have come.</summary>
    public int Count { get; private set; }

    /// <summary>From now on the part is to be seen, but only as a whole.</summary>
    /// <param name="isAsked">The player's finger has brought it.</param>
    public void Expect(RectNode part, bool isAsked = true)
    {
        (part.IsExpected, part.MakesWay) = (true, false);
        part.DeafUntil = isAsked ? 0 : Host.Current.Clock.RealNow + Surprise;
        aside.Remove(part);
    }

    /// <summary>
    /// Until the part has been seen it doesn't keep a finger from what lies behind, but is hidden by it and stays <see cref="Aside"/>, and all that
    /// moves there waits. Whoever has brought it activates and expects it again when there is room for it.
    /// </summary>
    public static void MakeWay(RectNode part) => part.MakesWay = true;

    /// <summary>Those that have made way for a finger, in the order in which they lay above each other.</summary>
    public IReadOnlyList<RectNode> Aside => aside;

    /// <summary>It won't come back.</summary>
    public void Forget(RectNode part) => aside.Remove(part);

    /// <summary>A finger has met something.</summary>
    /// <returns>Whether that has made way, so that the finger meets something else.</returns>
    internal bool HasMadeWay(Node? met)
    {
        while (met is not (null or RectNode { MakesWay: true })) met = met.Parent;
        if (met is not RectNode part || !Expects(part)) return false;
        part.Active = false;
        aside.Insert(0, part);
        return true;
    }

    /// <summary>It hasn't been seen yet.</summary>
    public bool Expects(RectNode part) => HasEyes && part.IsExpected;

    /// <summary>Whether a node or component is, or belongs to, what waits. Then whatever moves it waits as well.</summary>
    public bool Holds(object? target)
    {
        if (waiting.Count + aside.Count == 0) return false;
        var node = target as Node ?? (target is Component { IsAttached: true } component ? component.Node : null);
        for (; node is not null; node = node.Parent)
            if (node is RectNode { IsExpected: true } part && (aside.Contains(part) || waiting.Exists(one => one.Part == part))) return true;
        return false;
    }

    /// <summary>The painter has looked at it.</summary>
    /// <returns>Whether it can be seen.</returns>
    internal bool Look(RectNode part, bool isWhole)
    {
        double now = Host.Current.Clock.RealNow;
        int place = waiting.FindIndex(one => one.Part == part);
        if (!isWhole && place < 0) waiting.Add((part, now));
        if (!isWhole && (place < 0 || now - waiting[place].Since < Patience)) return false;
        if (place >= 0) waiting.RemoveAt(place);
        part.IsExpected = false;
        if (part.DeafUntil > 0) part.DeafUntil = now + Surprise;
        Count++;
        return true;
    }
}
