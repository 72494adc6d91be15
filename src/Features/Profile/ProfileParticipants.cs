namespace Tumbletray.Game;

// The interfaces through which a feature takes part in the player's profile. As with Participants.cs, implementing one is enough.

/// <summary>The feature that supplies the player's standing in the weekly cup, for the player's profile.</summary>
public interface IWeeklyCup
{
    /// <summary>The player's place, 0 without one, and the stage of the cup, from 0 for bronze to 5 for diamond.</summary>
    (int Place, int Stage) Standing { get; }
}

/// <summary>A feature in which the player can win picture frames.</summary>
public interface IFrameOwner
{
    bool HasFrame(int frame);
}
