namespace Tumbletray.Engine;

/// <summary>
/// A place for something in the world that is only there to be seen, such as scenery behind the interface. It is fetched when
/// the place is first drawn, so that headless play never waits for it.
/// </summary>
public sealed class Showpiece(Action<Action<Node>> fetch) : RectNode
{
    /// <summary>Somebody has seen the place.</summary>
    public bool IsAsked { get; private set; }

    /// <summary>It is on its way.</summary>
    public bool IsComing { get; private set; }

    /// <summary>Asks for it ahead of time.</summary>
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
