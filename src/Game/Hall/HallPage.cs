namespace Tumbletray.Game;

/// <summary>
/// A page of the hall beside the home: the shop, the player's own, the team, the ranks. It fills the screen, scenery included; the lower
/// <see cref="TabHeight"/> units lie under the tabs. Others lead there with <see cref="UIHallView.Jump"/>.
/// </summary>
public abstract class HallPage : RectNode
{
    public const float TabHeight = TabBar.High;

    /// <param name="place">Whose tune it plays.</param>
    protected HallPage(string place) => (Anchor, Tune) = (Anchor.Fill, $"place_{place}");

    internal string Tune { get; }

    /// <summary>The player has turned to it.</summary>
    public virtual void Open() { }

    /// <summary>The player has turned to another one or left the hall.</summary>
    public virtual void Leave() { }
}
