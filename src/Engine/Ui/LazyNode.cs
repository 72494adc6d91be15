namespace Tumbletray.Engine;

/// <summary>
/// A place in the interface for a decorative object from the 3D world, such as scenery. The object is loaded when the place is first drawn,
/// so headless play never waits for it.
/// </summary>
/// <param name="load">Loads the object and then passes it to the callback.</param>
public sealed class LazyNode(Action<Action<Node>> load) : RectNode
{
    public bool IsRequested { get; private set; }

    public bool IsLoading { get; private set; }

    /// <summary>Loads the object now, before the place is drawn.</summary>
    public void Load()
    {
        if (IsRequested) return;
        IsRequested = IsLoading = true;
        load(node =>
        {
            IsLoading = false;
            Scale = new(UnitsPerWorld);
            if (!IsDestroyed) Add(node);
        });
    }

    protected internal override void OnDraw(Painter painter) => Load();
}
