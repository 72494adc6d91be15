namespace Tumbletray.Engine;

/// <summary>Everything live that takes part in 3D pictures; components enter and leave by themselves.</summary>
sealed class Stage
{
    uint dice;

    public List<Camera> Cameras { get; } = [];

    public List<Model> Models { get; } = [];

    public List<ShadowPlane> Planes { get; } = [];

    public List<Particles> Particles { get; } = [];

    /// <summary>A beginning for chance that differs between things but not between two runs of a game.</summary>
    public uint NextDice() => dice += 0x9E3779B9;
}
