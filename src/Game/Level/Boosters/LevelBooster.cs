namespace Tumbletray.Game;

/// <summary>
/// A booster that is used during a level. The caller checks <see cref="RefusalTextId"/>, lets the player pay and calls <see cref="Use"/>, all in
/// one frame, so that nobody pays for a booster that can't help. The game's state has changed when Use returns; everything after that is
/// animation.
/// </summary>
abstract class LevelBooster(RunningLevel level)
{
    protected RunningLevel Level => level;

    protected LevelEffects Effects => level.Effects;

    /// <summary>The id of the text that says why the booster can't help now; null if it can.</summary>
    public abstract string? RefusalTextId { get; }

    /// <param name="button">The button that the player has tapped. The effect starts there.</param>
    public abstract void Use(RectNode button);
}
