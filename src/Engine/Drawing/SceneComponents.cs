namespace Tumbletray.Engine;

/// <summary>All live components that take part in 3D pictures. They add and remove themselves.</summary>
sealed class SceneComponents
{
    uint seed;

    public List<Camera> Cameras { get; } = [];

    public List<Model> Models { get; } = [];

    public List<ShadowPlane> Planes { get; } = [];

    public List<Particles> Particles { get; } = [];

    /// <summary>Returns a seed for random looks. It differs between things, but not between two runs of a game.</summary>
    public uint NextSeed() => seed += 0x9E3779B9;
}
