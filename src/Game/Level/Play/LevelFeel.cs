namespace Tumbletray.Game;

/// <summary>Settings for how all levels feel. Only testers change them, and only until the game is closed.</summary>
sealed class LevelFeel : Singleton<LevelFeel>
{
    /// <summary>How far from an object a finger still picks it when nothing lies directly under it, in world units.</summary>
    public float TouchTolerance { get; set; } = 0.3f;

    /// <summary>Seconds without a touch after which the gift parcel may drop.</summary>
    public float GiftIdleSeconds { get; set; } = 3;

    /// <summary>The speed at which objects fly into the tray; 1 is normal.</summary>
    public float FlightSpeed { get; set; } = 1;

    /// <summary>The speed at which sets run together and burst; 1 is normal.</summary>
    public float BurstSpeed { get; set; } = 1;
}
