namespace Tumbletray.Game;

/// <summary>
/// Opens and closes views by their class. A view is built when it is first shown and then kept, so that it opens at once
/// the next time; while it is closed it costs nothing.
/// </summary>
public sealed class UIManager : Singleton<UIManager>
{
    /// <summary>Places of the layers in the one drawing order. Cameras and single parts of views stand between them.</summary>
    static readonly (UILayer Layer, int Order)[] orders =
    [
        (UILayer.Are, 0), (UILayer.Main, 10), (UILayer.Level, 20), (UILayer.Start, 30), (UILayer.EffectBg, 110),
        (UILayer.Dialog, 200), (UILayer.Effect, 300), (UILayer.Tips, 600), (UILayer.Load, 700),
    ];

    readonly Dictionary<UILayer, RectNode> layers = [];
    readonly Dictionary<Type, UIPanel> views = [];

    /// <summary>The part of the screen that a layer's views lie on.</summary>
    public RectNode CanvasOf(UILayer layer) => layers.GetValueOrDefault(layer) ?? layers[UILayer.Main];

    /// <summary>Opens a view or brings an open one up to date; <paramref name="completed"/> hands it its data.</summary>
    public void Show<T>(Action<T>? completed = null) where T : UIPanel, new()
    {
        if (typeof(T) != typeof(UIWait)) CloseWait();
        LoadView<T>();
        if (GetUIPanle<T>() is not { } view) return;
        bool opens = !view.IsAcitive();
        if (opens)
        {
            view.Root.MoveToFront();
            view.Root.Active = true;
        }
        if (view.IsNew)
        {
            view.IsNew = false;
            Hand(view, completed);
            Guarded.Run("view", view.OnLoadFinish);
            Guarded.Run("view", view.OnEnter);
            return;
        }
        if (opens || view.EntersAgain) Guarded.Run("view", view.OnEnter);
        Hand(view, completed);
        Guarded.Run("view", view.OnRefreshView);
    }

    public void Hide<T>() where T : UIPanel
    {
        if (GetUIPanle<T>() is { } view) Guarded.Run("view", view.OnExit);
    }

    public bool GetActive<T>() where T : UIPanel => GetUIPanle<T>() is { } view && view.IsAcitive();

    /// <summary>The view if it has been built, open or not.</summary>
    public T? GetUIPanle<T>() where T : UIPanel => views.GetValueOrDefault(typeof(T)) as T;

    /// <summary>A part of a view by the path that tables use: the view, then the names down to the part.</summary>
    public RectNode? Find(string path) => layers.Values.Select(layer => layer.Find(path)).FirstOrDefault(static found => found is not null) as RectNode;

    /// <summary>Builds a view ahead of time, so that it opens without any delay.</summary>
    public void LoadView<T>() where T : UIPanel, new()
    {
        if (views.ContainsKey(typeof(T))) return;
        var root = new RectNode(typeof(T).Name) { Anchor = Anchor.Fill, Active = false };
        var view = root.Add(new T());
        Guarded.Run("view", () =>
        {
            root.Children = view.Build();
            CanvasOf(view.Layer).Add(root);
            views[typeof(T)] = view;
        });
    }

    /// <summary>Hides the wait overlay, as every other view does when it opens.</summary>
    public void CloseWait() => Hide<UIWait>();

    internal void OnExitView(UIPanel view)
    {
        // Closed twice, it still ends once.
        if (view.PlaneType != PlaneType.Destory || views.GetValueOrDefault(view.GetType()) != view) return;
        views.Remove(view.GetType());
        Guarded.Run("view", view.OnDestoryCall);
        view.Root.Destroy(delay: 1);
    }

    static void Hand<T>(T view, Action<T>? completed)
    {
        if (completed is not null) Guarded.Run("view", completed, view);
    }

    private protected override void Begin()
    {
        foreach (var (layer, order) in orders)
            layers[layer] = Host.Current.Screen.Add(new RectNode(layer.ToString()) { Anchor = Anchor.Fill, Order = order });
    }
}
