namespace Tumbletray.Engine;

/// <summary>
/// Keeps parts of the screen, such as a view that opens, invisible until all of their pictures are ready. Their animations wait as well.
/// If that takes longer than a player would wait, the part appears anyway and late pictures fade in. Headless play waits for nothing.
/// <para>
/// A part that opens by itself ignores touches in its first moment, so that a finger on its way to something else presses nothing by
/// mistake. Before it has appeared, it can also make way for the finger (<see cref="YieldToTouch"/>).
/// </para>
/// </summary>
public sealed class PendingViews
{
    /// <summary>The number of seconds after which a part appears even if pictures are missing.</summary>
    const float Timeout = 6;

    /// <summary>The number of seconds in which a player notices a new part and can stop a finger.</summary>
    const float TouchDelay = 0.4f;

    readonly List<(RectNode Part, double Since)> pending = [];

    readonly List<RectNode> hiddenByTouch = [];

    /// <summary>Whether any part is still waiting for its pictures.</summary>
    public bool Any
    {
        get
        {
            if (pending.Count > 0) RemoveCovered();
            return pending.Count > 0;
        }
    }

    /// <summary>
    /// For routines: waits until no part is waiting for its pictures. A view that has just been opened counts only from the next frame on.
    /// </summary>
    public static Wait AllReady => Wait.Until(static () => !Host.Current.PendingViews.Any);

    /// <summary>Stops waiting for parts that nobody sees any more, and for those that are overdue.</summary>
    void RemoveCovered()
    {
        double now = Host.Current.Clock.RealNow;
        pending.RemoveAll(one => !one.Part.IsVisible || now - one.Since > Timeout + 1);
    }

    /// <summary>The number of seconds for which the first waiting part has been waiting; 0 if there is none.</summary>
    public double WaitingSeconds => Any ? Host.Current.Clock.RealNow - pending[0].Since : 0;

    /// <summary>Whether a window shows the game. Without one, no part waits.</summary>
    internal bool HasWindow { private get; set; }

    /// <summary>The number of parts that have appeared so far.</summary>
    public int ShownCount { get; private set; }

    /// <summary>Announces a part that is being shown. It appears only when all of its pictures are ready.</summary>
    /// <param name="isOpenedByPlayer">Whether the player has opened it. Otherwise it ignores touches at first.</param>
    public void Add(RectNode view, bool isOpenedByPlayer = true)
    {
        view.IsPending = true;
        view.YieldsToTouch = false;
        view.IgnoresTouchesUntil = isOpenedByPlayer ? 0 : Host.Current.Clock.RealNow + TouchDelay;
        hiddenByTouch.Remove(view);
    }

    /// <summary>
    /// Lets touches pass through a part until it has appeared. The first such touch hides the part, which is then listed in
    /// <see cref="HiddenByTouch"/>, and all animations in it wait. Its owner activates and expects it again when there is room for it.
    /// </summary>
    public static void YieldToTouch(RectNode view) => view.YieldsToTouch = true;

    /// <summary>The hidden parts that have made way for a touch, from back to front.</summary>
    public IReadOnlyList<RectNode> HiddenByTouch => hiddenByTouch;

    /// <summary>Removes a part from <see cref="HiddenByTouch"/>, because it won't be shown again.</summary>
    public void RemoveHidden(RectNode view) => hiddenByTouch.Remove(view);

    /// <summary>Called when a touch hits a node. Hides the part to which the node belongs, if that makes way.</summary>
    /// <returns>Whether a part has been hidden, so that the touch now hits something else.</returns>
    internal bool TryYieldToTouch(Node? node)
    {
        while (node is not (null or RectNode { YieldsToTouch: true })) node = node.Parent;
        if (node is not RectNode view || !Contains(view)) return false;
        view.Active = false;
        hiddenByTouch.Insert(0, view);
        return true;
    }

    /// <summary>Whether a part has been announced but hasn't appeared yet.</summary>
    public bool Contains(RectNode view) => HasWindow && view.IsPending;

    /// <summary>
    /// Whether a node or component belongs to a part that is waiting or has made way. Animations in such a part have to wait.
    /// </summary>
    public bool IsHidden(object? target)
    {
        if (pending.Count + hiddenByTouch.Count == 0) return false;
        var node = target as Node ?? (target is Component { IsAttached: true } component ? component.Node : null);
        for (; node is not null; node = node.Parent)
            if (node is RectNode { IsPending: true } view && (hiddenByTouch.Contains(view) || pending.Exists(one => one.Part == view))) return true;
        return false;
    }

    /// <summary>Called by the painter when it comes to an expected part.</summary>
    /// <returns>Whether the part can be shown now.</returns>
    internal bool TryShow(RectNode view, bool isComplete)
    {
        double now = Host.Current.Clock.RealNow;
        int index = pending.FindIndex(one => one.Part == view);
        if (!isComplete && index < 0) pending.Add((view, now));
        if (!isComplete && (index < 0 || now - pending[index].Since < Timeout)) return false;
        if (index >= 0) pending.RemoveAt(index);
        view.IsPending = false;
        if (view.IgnoresTouchesUntil > 0) view.IgnoresTouchesUntil = now + TouchDelay;
        ShownCount++;
        return true;
    }
}
