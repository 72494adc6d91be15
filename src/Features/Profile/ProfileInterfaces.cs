namespace Tumbletray.Game;

// The interfaces through which a feature takes part in the player's profile. As with Interfaces.cs, implementing one is enough.

/// <summary>The feature that supplies the player's standing in the weekly cup, for the player's profile.</summary>
public interface IWeeklyCup
{
    /// <summary>The player's place, 0 without one, and the stage of the cup, from 0 for bronze to 5 for diamond.</summary>
    (int Place, int Stage) Standing { get; }
}

/// <summary>A feature that has looks for players, such as picture frames. <see cref="Wardrobe"/> has their numbers.</summary>
public interface ILookSource
{
    /// <summary>Whether the player owns a frame of this feature.</summary>
    bool HasFrame(int frame);

    /// <summary>Whether the player owns one of this feature's styles for the name.</summary>
    bool HasNameStyle(int style) => false;
}
