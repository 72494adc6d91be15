namespace Tumbletray.Game;

/// <summary>
/// A page of the hall beside the home: the shop, the player's own page, the team or the leaderboards. It fills the screen and has its own
/// scenery. The tabs cover the lowest <see cref="TabHeight"/> units. To open a page from elsewhere, use <see cref="UIHallView.Jump"/>.
/// </summary>
public abstract class HallPage : RectNode
{
    public const float TabHeight = TabBar.BarHeight;

    /// <param name="sceneryName">The name of the scenery whose music the page plays.</param>
    protected HallPage(string sceneryName)
    {
        Anchor = Anchor.Fill;
        MusicName = $"place_{sceneryName}";
    }

    internal string MusicName { get; }

    /// <summary>Called when the player opens this page.</summary>
    public virtual void OnOpened() { }

    /// <summary>Called when the player opens another page or leaves the hall.</summary>
    public virtual void OnLeft() { }
}
