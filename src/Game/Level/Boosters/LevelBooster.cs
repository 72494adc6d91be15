namespace Tumbletray.Game;

/// <summary>
/// A booster that is used while a level runs. Whoever offers it asks for the <see cref="Refusal"/>, lets the player pay and calls
/// <see cref="Use"/>, all in one frame: so nothing is paid for that can't help. What it changes is done when Use returns, and
/// all that follows only shows it.
/// </summary>
abstract class LevelBooster(LevelGameContoller level)
{
    protected LevelGameContoller Level => level;

    protected LevelShow Show => level.Show;

    /// <summary>The text that tells why it can't help now; null when it can.</summary>
    public abstract string? Refusal { get; }

    /// <param name="button">What the player has pressed: it comes from there.</param>
    public abstract void Use(RectNode button);
}
