namespace Tumbletray.Engine;

/// <summary>A baked recipe, with everything that the game needs of it.</summary>
/// <param name="FullMesh">The mesh in full quality.</param>
/// <param name="SimpleMesh">A simpler mesh, for moving things on machines without a fast graphics card, and for hit tests.</param>
/// <param name="ShadowMesh">The mesh that casts its shadow, without colours.</param>
/// <param name="Hull">The corners of a convex hull around the model, few enough for physics.</param>
/// <param name="Radius">The radius of the sphere around the origin that contains the model.</param>
public sealed record ClayModel(ClayMesh FullMesh, ClayMesh SimpleMesh, ClayMesh ShadowMesh, Vector3[] Hull, float Radius);
