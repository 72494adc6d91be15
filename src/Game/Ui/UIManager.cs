namespace Tumbletray.Game;

/// <summary>
/// Opens and closes views by their class. A view is built when it is first shown and then usually kept (<see cref="UIPanel.IsKept"/>), so
/// that it opens at once the next time. A closed view is neither updated nor drawn.
/// </summary>
public sealed class UIManager : Singleton<UIManager>
{
    /// <summary>The layers' places in the global drawing order. Cameras and some parts of views are drawn between them.</summary>
    static readonly (UILayer Layer, int Order)[] drawingOrders =
    [
        (UILayer.Are, 0), (UILayer.Main, 10), (UILayer.Level, 20), (UILayer.Start, 30), (UILayer.EffectBg, 110),
        (UILayer.Dialog, 200), (UILayer.Effect, 300), (UILayer.Tips, 600), (UILayer.Load, 700),
    ];

    readonly Dictionary<UILayer, RectNode> layers = [];
    readonly Dictionary<Type, UIPanel> views = [];

    /// <summary>The node that holds a layer's views. A layer without a place in the drawing order shares that of the main layer.</summary>
    public RectNode CanvasOf(UILayer layer) => layers.GetValueOrDefault(layer) ?? layers[UILayer.Main];

    /// <summary>The height that a banner takes at the lower edge, in units. All views stand above it, except loading screens.</summary>
    internal float BannerHeight
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var (layer, canvas) in layers)
                if (layer != UILayer.Load) canvas.Inset = new(0, 0, 0, value);
        }
    }

    /// <summary>Whether views that open now do so by themselves, not because the player tapped something.</summary>
    internal bool IsOpeningAutomatically { get; private set; }

    /// <summary>Runs an action that opens views.</summary>
    /// <param name="isAutomatic">Whether these views open by themselves, not because the player tapped something. They absorb touches in their
    /// first moment.</param>
    internal void OpenViews(bool isAutomatic, Action action)
    {
        bool wasOpeningAutomatically = IsOpeningAutomatically;
        IsOpeningAutomatically |= isAutomatic;
        try
        {
            action();
        }
        finally
        {
            IsOpeningAutomatically = wasOpeningAutomatically;
        }
    }

    /// <summary>Opens a view, or brings an open one up to date and to the front.</summary>
    /// <param name="setData">Passes the view its data.</param>
    /// <param name="onClosed">Called exactly once: when the view has closed, or at once if it can't be built.</param>
    public void Show<T>(Action<T>? setData = null, Action? onClosed = null) where T : UIPanel, new()
    {
        if (typeof(T) != typeof(UIWait)) CloseWait();
        LoadView<T>();
        if (GetView<T>() is { } view)
        {
            // The new view may cover what an open tooltip points at.
            if (view.UILayer is not (UILayer.Tips or UILayer.Load)) Hide<RewardTooltip>();
            view.Open(() => setData?.Invoke(view), onClosed);
        }
        else if (onClosed is not null) Guarded.Run("view", onClosed);
    }

    public void Hide<T>() where T : UIPanel => GetView<T>()?.Close();

    public bool IsOpen<T>() where T : UIPanel => GetOpenView<T>() is not null;

    public T? GetOpenView<T>() where T : UIPanel => GetView<T>() is { IsOpen: true } view ? view : null;

    public bool HasOpenView(UILayer layer)
    {
        foreach (var child in CanvasOf(layer).Children)
            if (child is UIPanel view && view.IsOpen) return true;
        return false;
    }

    /// <summary>Whether an open view hides everything behind it.</summary>
    internal bool IsAllHidden => views.Values.Any(static view => view.HidesAll);

    /// <summary>Closes all views of a layer, including those that reopen when another one closes.</summary>
    public void CloseAll(UILayer layer)
    {
        // Views that reopen each other must not keep this going forever.
        const int maxAttempts = 5;
        for (int i = 0; i < maxAttempts && HasOpenView(layer); i++)
            foreach (var view in CanvasOf(layer).Children.OfType<UIPanel>().Where(static view => view.IsOpen).ToArray()) view.Close();
    }

    /// <summary>Returns a view if it has been built, open or not; otherwise null.</summary>
    public T? GetView<T>() where T : UIPanel => views.GetValueOrDefault(typeof(T)) as T;

    /// <summary>
    /// Finds a part of a view by a path as the tables write it: the view's name, then names of nodes on the way down. The path may skip
    /// nodes.
    /// </summary>
    public RectNode? Find(string path)
    {
        string[] names = path.Split('/');
        RectNode? found = views.Values.FirstOrDefault(view => view.Name == names[0]);
        foreach (string name in names.Skip(1)) found = found?.Descendants<RectNode>().FirstOrDefault(part => part.Name == name);
        return found;
    }

    /// <summary>Builds a view ahead of time, so that it opens without delay.</summary>
    public void LoadView<T>() where T : UIPanel, new()
    {
        if (views.ContainsKey(typeof(T))) return;
        Guarded.Run("view", () =>
        {
            var view = new T();
            CanvasOf(view.UILayer).Add(view);
            views[typeof(T)] = view;
        });
    }

    /// <summary>Hides the wait overlay. Every other view does the same when it opens.</summary>
    public void CloseWait() => Hide<UIWait>();

    internal void Remove(UIPanel view) => views.Remove(view.GetType());

    /// <summary>Marks views that lie behind one that covers the screen, so that they aren't drawn.</summary>
    internal void UpdateCovered()
    {
        bool isCovered = false;
        for (int i = drawingOrders.Length - 1; i >= 0; i--)
        {
            var children = layers[drawingOrders[i].Layer].Children;
            for (int child = children.Count - 1; child >= 0; child--)
            {
                if (children[child] is not UIPanel view) continue;
                view.IsCovered = isCovered;
                // A view that still waits for its pictures is invisible and covers nothing.
                isCovered |= view.CoversScreen && !Host.Current.PendingViews.Contains(view);
            }
        }
    }

    /// <summary>
    /// Taps the close button of the topmost view, or the pause button of a level. A tap takes two frames, so a second Escape that follows
    /// at once doesn't close the next view as well.
    /// </summary>
    static void TapCloseButton()
    {
        // The mouse and the fingers on a touch screen have the numbers from 0.
        const int escapeFinger = -1;
        var input = Host.Current.Input;
        List<RectNode> hits = [];
        foreach (var button in Host.Current.Screen.Descendants<Button>())
        {
            if (!button.ReactsToEscape || !button.IsLive) continue;
            var centre = button.ToScreen(button.Area.Centre);
            input.HitTest(centre, hits);
            bool isCovered = hits.FirstOrDefault() != button;
            if (isCovered) continue;
            input.Press(centre, escapeFinger);
            input.Release(escapeFinger);
            return;
        }
    }

    private protected override void OnFirstUse()
    {
        Host.Current.Input.BackRequested += TapCloseButton;
        foreach (var (layer, order) in drawingOrders)
            layers[layer] = Host.Current.Screen.Add(new RectNode(layer.ToString()) { Anchor = Anchor.Fill, Order = order, MirrorsForRtl = true });
        Host.Current.Screen.Add(new LoadingSign());
    }

    [Obsolete("Use IsOpen")] public bool GetActive<T>() where T : UIPanel => IsOpen<T>();
    [Obsolete("Use GetView")] public T? GetUIPanle<T>() where T : UIPanel => GetView<T>();
}
