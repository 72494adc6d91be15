namespace Tumbletray.Engine;

/// <summary>
/// Triangles of one model, in arrays that go to the GPU as they are. Positions are in the game's world: x to the
/// right, y up, z away from the viewer. Seen from outside, the corners of each triangle run counter-clockwise.
/// </summary>
/// <param name="Colours">
/// Red, green, blue and alpha of each vertex. Alpha isn't transparency: it tells how much of the sky reaches the
/// vertex, the <c>open</c> of <see cref="ClayLight.Shade"/>.
/// </param>
public sealed record ClayMesh(Vector3[] Positions, Vector3[] Normals, byte[] Colours, ushort[] Indices)
{
    /// <summary>Whether a ray passes through any triangle.</summary>
    public bool IsMetBy(Vector3 from, Vector3 along)
    {
        for (int i = 0; i < Indices.Length; i += 3)
        {
            Vector3 a = Positions[Indices[i]] - from, b = Positions[Indices[i + 1]] - from, c = Positions[Indices[i + 2]] - from;
            float ab = Side(a, b), bc = Side(b, c), ca = Side(c, a);
            if (ab >= 0 && bc >= 0 && ca >= 0 || ab <= 0 && bc <= 0 && ca <= 0) return true;
        }
        return false;

        float Side(Vector3 p, Vector3 q) => Vector3.Dot(along, Vector3.Cross(p, q));
    }
}

/// <summary>Everything the game needs of a baked recipe.</summary>
/// <param name="Full">For machines with a GPU.</param>
/// <param name="Light">For machines that draw in software, and for small things.</param>
/// <param name="Shadow">Casts its shadow: the shape without its colours.</param>
/// <param name="Hull">Corners of a convex body around the model, few enough for physics.</param>
/// <param name="Radius">Of the ball around the origin that holds the model.</param>
public sealed record ClayModel(ClayMesh Full, ClayMesh Light, ClayMesh Shadow, Vector3[] Hull, float Radius);
