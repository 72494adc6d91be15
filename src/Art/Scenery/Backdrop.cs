namespace Tumbletray.Art;

/// <summary>
/// The table under the things of a level. It fills the window: a table runner covers its middle, and wide windows also show the wood beside
/// the runner and the things on it.
/// </summary>
public sealed class Backdrop : RectNode
{
    readonly Image[] patterns =
    [
        .. Enumerable.Range(-1, 3).Select(static i => new Image { Offset = new(i * Tabletop.Wide, 0), Size = new(Tabletop.Wide, Tabletop.High) }),
    ];
    readonly RectNode beside = new() { Mirrors = false };

    public Backdrop()
    {
        (Anchor, IsBackground) = (Anchor.Fill, true);
        Children = [new RectNode { Repeats = 3 * Tabletop.Wide, Mirrors = false, Children = patterns }, beside];
    }

    public Tabletop Table
    {
        set
        {
            foreach (var pattern in patterns) pattern.Sprite = value.Sprite;
            beside.Children = [.. value.Beside()];
        }
    }
}
