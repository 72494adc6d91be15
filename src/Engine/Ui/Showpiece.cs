namespace Tumbletray.Engine;

/// <summary>
/// A place in the interface for a decorative object from the 3D world, such as scenery. The object is loaded when the place is first drawn,
/// so headless play never waits for it.
/// </summary>
public sealed class Showpiece(Action<Action<Node>> fetch) : RectNode
{
    /// <summary>Whether the object has been requested.</summary>
    public bool IsAsked { get; private set; }

    /// <summary>Whether the object is still loading.</summary>
    public bool IsComing { get; private set; }

    /// <summary>Loads the object now, before the place is drawn.</summary>
    public void Fetch()
    {
        if (IsAsked) return;
        IsAsked = IsComing = true;
        fetch(shown =>
        {
            IsComing = false;
            Scale = new(UnitsPerWorld);
            if (!IsDestroyed) Add(shown);
        });
    }

    protected internal override void OnDraw(Painter painter) => Fetch();
}
