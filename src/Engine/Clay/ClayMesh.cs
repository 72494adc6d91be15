namespace Tumbletray.Engine;

/// <summary>
/// The triangles of a model, in arrays that can be uploaded to the GPU as they are. Positions are in world orientation: x to the right, y
/// up, z away from the viewer. Seen from outside, the corners of each triangle run counter-clockwise.
/// </summary>
/// <param name="Colours">Red, green, blue and alpha of each vertex. Alpha isn't transparency but how much of the sky reaches the vertex,
/// the <c>skyVisibility</c> of <see cref="ClayLight.Shade"/>.</param>
public sealed record ClayMesh(Vector3[] Positions, Vector3[] Normals, byte[] Colours, ushort[] Indices)
{
    /// <summary>Whether a straight line passes through any triangle. Those behind its origin count too.</summary>
    public bool IsHitBy(Vector3 origin, Vector3 direction)
    {
        for (int i = 0; i < Indices.Length; i += 3)
        {
            Vector3 a = Positions[Indices[i]] - origin, b = Positions[Indices[i + 1]] - origin, c = Positions[Indices[i + 2]] - origin;
            float ab = Side(a, b), bc = Side(b, c), ca = Side(c, a);
            if (ab >= 0 && bc >= 0 && ca >= 0 || ab <= 0 && bc <= 0 && ca <= 0) return true;
        }
        return false;

        float Side(Vector3 p, Vector3 q) => Vector3.Dot(direction, Vector3.Cross(p, q));
    }
}
