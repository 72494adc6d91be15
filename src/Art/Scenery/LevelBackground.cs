namespace Tumbletray.Art;

/// <summary>
/// The table under the things of a level. It fills the window: a table runner covers its middle, and wide windows also show the wood beside
/// the runner and the things on it.
/// </summary>
public sealed class LevelBackground : RectNode
{
    readonly Image[] patterns =
    [
        .. Enumerable.Range(-1, 3).Select(static i => new Image
        {
            Offset = new(i * Tabletop.PatternWidth, 0), Size = new(Tabletop.PatternWidth, Tabletop.PatternHeight),
        }),
    ];
    readonly RectNode sides = new() { MirrorsForRtl = false };

    public LevelBackground()
    {
        Anchor = Anchor.Fill;
        IsBackground = true;
        Children = [new RectNode { RepeatDistance = 3 * Tabletop.PatternWidth, MirrorsForRtl = false, Children = patterns }, sides];
    }

    public Tabletop Tabletop
    {
        set
        {
            foreach (var pattern in patterns) pattern.Sprite = value.Sprite;
            sides.Children = [.. value.CreateSides()];
        }
    }
}
