namespace Tumbletray.Engine;

/// <summary>
/// Keeps parts of the screen, such as a view that opens, invisible until all of their pictures are ready. Their animations wait as well.
/// If that takes longer than a player would wait, the part appears anyway and late pictures fade in. Headless play waits for nothing.
/// <para>
/// A part that opens by itself ignores touches in its first moment, so that a finger on its way to something else presses nothing by
/// mistake. Before it has appeared, it can also make way for the finger (<see cref="MakeWay"/>).
/// </para>
/// </summary>
public sealed class Arrivals
{
    /// <summary>The number of seconds after which a part appears even if pictures are missing.</summary>
    const float Patience = 6;

    /// <summary>The number of seconds in which a player notices a new part and can stop a finger.</summary>
    const float Surprise = 0.4f;

    readonly List<(RectNode Part, double Since)> waiting = [];

    readonly List<RectNode> aside = [];

    /// <summary>Whether any part is still waiting for its pictures.</summary>
    public bool IsWaiting
    {
        get
        {
            if (waiting.Count > 0) ForgetCovered();
            return waiting.Count > 0;
        }
    }

    /// <summary>
    /// For routines: waits until no part is waiting for its pictures. A view that has just been opened counts only from the next frame on.
    /// </summary>
    public static Wait AllThere => Wait.Until(static () => !Host.Current.Arrivals.IsWaiting);

    /// <summary>Stops waiting for parts that nobody sees any more, and for those that are overdue.</summary>
    void ForgetCovered()
    {
        double now = Host.Current.Clock.RealNow;
        waiting.RemoveAll(one => !one.Part.IsSeen || now - one.Since > Patience + 1);
    }

    /// <summary>The number of seconds for which the first waiting part has been waiting; 0 if there is none.</summary>
    public double Waited => IsWaiting ? Host.Current.Clock.RealNow - waiting[0].Since : 0;

    /// <summary>Whether a window shows the game. Without one, no part waits.</summary>
    internal bool HasEyes { private get; set; }

    /// <summary>The number of parts that have appeared so far.</summary>
    public int Count { get; private set; }

    /// <summary>Announces a part that is being shown. It appears only when all of its pictures are ready.</summary>
    /// <param name="isAsked">Whether the player has opened it. Otherwise it ignores touches at first.</param>
    public void Expect(RectNode part, bool isAsked = true)
    {
        (part.IsExpected, part.MakesWay) = (true, false);
        part.DeafUntil = isAsked ? 0 : Host.Current.Clock.RealNow + Surprise;
        aside.Remove(part);
    }

    /// <summary>
    /// Lets touches pass through a part until it has appeared. The first such touch hides the part, which is then listed in
    /// <see cref="Aside"/>, and all animations in it wait. Its owner activates and expects it again when there is room for it.
    /// </summary>
    public static void MakeWay(RectNode part) => part.MakesWay = true;

    /// <summary>The hidden parts that have made way for a touch, from back to front.</summary>
    public IReadOnlyList<RectNode> Aside => aside;

    /// <summary>Removes a part from <see cref="Aside"/>, because it won't be shown again.</summary>
    public void Forget(RectNode part) => aside.Remove(part);

    /// <summary>Called when a touch hits a node. Hides the part to which the node belongs, if that makes way.</summary>
    /// <returns>Whether a part has been hidden, so that the touch now hits something else.</returns>
    internal bool HasMadeWay(Node? met)
    {
        while (met is not (null or RectNode { MakesWay: true })) met = met.Parent;
        if (met is not RectNode part || !Expects(part)) return false;
        part.Active = false;
        aside.Insert(0, part);
        return true;
    }

    /// <summary>Whether a part has been announced but hasn't appeared yet.</summary>
    public bool Expects(RectNode part) => HasEyes && part.IsExpected;

    /// <summary>
    /// Whether a node or component belongs to a part that is waiting or has made way. Animations in such a part have to wait.
    /// </summary>
    public bool Holds(object? target)
    {
        if (waiting.Count + aside.Count == 0) return false;
        var node = target as Node ?? (target is Component { IsAttached: true } component ? component.Node : null);
        for (; node is not null; node = node.Parent)
            if (node is RectNode { IsExpected: true } part && (aside.Contains(part) || waiting.Exists(one => one.Part == part))) return true;
        return false;
    }

    /// <summary>Called by the painter when it comes to an expected part.</summary>
    /// <returns>Whether the part can be shown now.</returns>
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
