namespace Tumbletray.Engine;

/// <summary>
/// Keeps views that open invisible until all of their pictures are ready, however long that takes. Their animations wait as well. This
/// includes pictures of inactive parts that appear a moment later (<see cref="RectNode.PreloadsWhileInactive"/>). A picture that can't be
/// drawn is replaced by a magenta one, so no view waits for ever. Headless play waits for nothing.
/// <para>
/// A view that opens by itself absorbs touches in its first moment, so that a finger on its way to something else presses nothing by
/// mistake. Before it has appeared, a touch can also hide it (<see cref="HideOnTouch"/>).
/// </para>
/// </summary>
public sealed class PendingViews
{
    /// <summary>The number of seconds in which a player notices a new view and can stop a finger.</summary>
    const float TouchDelay = 0.4f;

    /// <summary>
    /// The views that have been drawn while pictures were missing, and when that was first noticed. If all pictures are ready at once, a view
    /// is never listed here.
    /// </summary>
    readonly List<(RectNode View, double Since)> waitingForPictures = [];

    /// <summary>The views in the present frame that still wait for their pictures.</summary>
    readonly List<RectNode> waitingInFrame = [];

    readonly List<RectNode> hiddenByTouch = [];

    /// <summary>Whether a window shows the game. Without one, no view waits.</summary>
    bool hasWindow;

    /// <summary>Whether any view is still waiting for its pictures.</summary>
    public bool AnyWaiting => waitingForPictures.Count > 0;

    /// <summary>
    /// For routines: waits until no view is waiting for its pictures. A view that has just been opened counts only from the next frame on.
    /// </summary>
    public static Wait AllReady => Wait.Until(static () => !Host.Current.PendingViews.AnyWaiting);

    /// <summary>The number of seconds for which the first view has been waiting for its pictures; 0 if none is.</summary>
    public double WaitingSeconds => AnyWaiting ? Host.Current.Clock.RealNow - waitingForPictures[0].Since : 0;

    /// <summary>The number of views that have appeared so far.</summary>
    public int ShownCount { get; private set; }

    /// <summary>Adds a view that is being opened. It appears only when all of its pictures are ready.</summary>
    /// <param name="isOpenedByPlayer">Whether the player has opened it. Otherwise it absorbs touches at first.</param>
    public void Add(RectNode view, bool isOpenedByPlayer = true)
    {
        view.IsPending = true;
        view.HidesOnTouch = false;
        view.AbsorbsTouchesUntil = isOpenedByPlayer ? 0 : Host.Current.Clock.RealNow + TouchDelay;
        hiddenByTouch.Remove(view);
    }

    /// <summary>For routines: adds a part of a view that appears later than the view itself, and waits until the part has appeared.</summary>
    public Wait Show(RectNode part)
    {
        Add(part);
        return Wait.Until(() => !Contains(part));
    }

    /// <summary>For routines: draws pictures that a view shows next, and waits until they are ready.</summary>
    /// <param name="parts">The parts with these pictures. They stay invisible and are destroyed afterwards.</param>
    public Wait Draw(RectNode view, IEnumerable<Node> parts)
    {
        var hidden = view.Add(new RectNode("pictures") { Alpha = 0, Children = [.. parts] });
        Add(hidden);
        return Wait.Until(() =>
        {
            if (Contains(hidden)) return false;
            hidden.Destroy();
            return true;
        });
    }

    /// <summary>
    /// Lets touches pass through a view until it has appeared. The first such touch hides the view, which is then listed in
    /// <see cref="HiddenByTouch"/>, and all animations in it wait. Its owner can activate and add it again later.
    /// </summary>
    public static void HideOnTouch(RectNode view) => view.HidesOnTouch = true;

    /// <summary>The views that a touch has hidden, from back to front.</summary>
    public IReadOnlyList<RectNode> HiddenByTouch => hiddenByTouch;

    /// <summary>Removes a view from <see cref="HiddenByTouch"/>, because it won't be shown again.</summary>
    public void RemoveHidden(RectNode view) => hiddenByTouch.Remove(view);

    /// <summary>Called when a touch hits a node. Hides the view to which the node belongs, if <see cref="HideOnTouch"/> allows it.</summary>
    /// <returns>Whether a view has been hidden, so that the touch now hits something else.</returns>
    internal bool TryHideByTouch(Node? node)
    {
        while (node is not null and not RectNode { HidesOnTouch: true }) node = node.Parent;
        if (node is not RectNode view || !Contains(view)) return false;
        view.Active = false;
        hiddenByTouch.Insert(0, view);
        return true;
    }

    /// <summary>Whether a view has been added but hasn't appeared yet.</summary>
    public bool Contains(RectNode view) => hasWindow && view.IsPending;

    /// <summary>
    /// Whether a node or component belongs to a view that is waiting or that a touch has hidden. Animations in such a view have to wait.
    /// </summary>
    public bool IsHidden(object? target)
    {
        if (waitingForPictures.Count + hiddenByTouch.Count == 0) return false;
        var node = target as Node ?? (target is Component { IsAttached: true } component ? component.Node : null);
        for (; node is not null; node = node.Parent)
            if (node is RectNode { IsPending: true } view && (hiddenByTouch.Contains(view) || IsWaiting(view))) return true;
        return false;

        bool IsWaiting(RectNode view) => waitingForPictures.Exists(entry => entry.View == view);
    }

    /// <summary>Called before the views of a frame are drawn.</summary>
    internal void BeginFrame()
    {
        hasWindow = true;
        waitingInFrame.Clear();
    }

    /// <summary>
    /// Called when all views of a frame are drawn. Stops waiting for views that are closed, covered or out of sight, because their pictures
    /// aren't drawn.
    /// </summary>
    internal void EndFrame()
    {
        if (waitingForPictures.Count > 0) waitingForPictures.RemoveAll(entry => !waitingInFrame.Contains(entry.View));
    }

    /// <summary>Called in every frame for a pending view.</summary>
    /// <returns>Whether the view can be shown now.</returns>
    internal bool TryShow(RectNode view, bool hasAllPictures)
    {
        double now = Host.Current.Clock.RealNow;
        int index = waitingForPictures.FindIndex(entry => entry.View == view);
        if (!hasAllPictures)
        {
            if (index < 0) waitingForPictures.Add((view, now));
            waitingInFrame.Add(view);
            return false;
        }
        if (index >= 0) waitingForPictures.RemoveAt(index);
        view.IsPending = false;
        // For a view that opened by itself, the delay begins only now that the player sees it.
        if (view.AbsorbsTouchesUntil > 0) view.AbsorbsTouchesUntil = now + TouchDelay;
        ShownCount++;
        return true;
    }
}
