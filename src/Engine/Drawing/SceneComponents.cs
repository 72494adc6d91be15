namespace Tumbletray.Engine;

/// <summary>All live components that take part in 3D pictures. They add and remove themselves.</summary>
sealed class SceneComponents
{
    /// <summary>2^32 divided by the golden ratio, which spreads successive seeds evenly.</summary>
    const uint SeedStep = 0x9E3779B9;

    uint seed;

    public List<Camera> Cameras { get; } = [];

    public List<Model> Models { get; } = [];

    public List<ShadowPlane> Planes { get; } = [];

    public List<Particles> Particles { get; } = [];

    /// <summary>Returns a seed for a random effect. It differs from effect to effect, but not from one run of a game to the next.</summary>
    public uint NextSeed() => seed += SeedStep;
}
