namespace Tumbletray.Engine;

/// <summary>Everything live that takes part in 3D pictures; components enter and leave by themselves.</summary>
sealed class Stage
{
    public List<Camera> Cameras { get; } = [];

    public List<Model> Models { get; } = [];

    public List<ShadowPlane> Planes { get; } = [];
}
