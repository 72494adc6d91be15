namespace Tumbletray.Engine;

/// <summary>Bakes recipes into meshes.</summary>
public static class ClayMesher
{
    const int FullTriangles = 2200, SimpleTriangles = 600, ShadowTriangles = 180, HullPoints = 40;

    public static ClayModel Bake(Clay clay)
    {
        using var field = new ClayField(clay);
        var (points, surface) = ClaySurface.Extract(field);
        if (points.Count == 0) throw new InvalidOperationException("The recipe has no surface in the ball of radius 1");
        var (corners, triangles, seams) = ClaySeams.Cut(field, points, surface);
        var simplifier = new ClaySimplifier([.. points], corners, triangles, seams);
        simplifier.Simplify(FullTriangles, invisibleError: 1e-6);
        var fullMesh = ToMesh(points, corners, simplifier);
        simplifier.Simplify(SimpleTriangles, invisibleError: 1e-5);
        var simpleMesh = ToMesh(points, corners, simplifier);
        var shadowMesh = CreateShadowMesh(points, simplifier, corners);
        return new(fullMesh, simpleMesh, shadowMesh, FindHull(fullMesh), fullMesh.Positions.Max(p => p.Length()));
    }

    /// <summary>
    /// Simplifies the mesh further. Without colours and creases there are no seams to keep, so far fewer triangles give the same shape.
    /// </summary>
    static ClayMesh CreateShadowMesh(List<Vector3> allPoints, ClaySimplifier simplified, ClayCorner[] corners)
    {
        ClayCorner[] remaining = [.. simplified.RemainingCorners().Select(corner => corners[corner])];
        // Only a few hundred of many thousand points remain, so they get new indices.
        int[] remainingPoints = [.. remaining.Select(static corner => corner.Point).Distinct().Order()];
        var points = Array.ConvertAll(remainingPoints, point => allPoints[point]);
        int[] triangles = Array.ConvertAll(remaining, corner => Array.BinarySearch(remainingPoints, corner.Point));
        var plainCorners = new ClayCorner[points.Length];
        for (int i = 0; i < triangles.Length; i++) plainCorners[triangles[i]] = new(triangles[i], Vector3.Zero, remaining[i].Normal);
        var simplifier = new ClaySimplifier(points, plainCorners, triangles, seams: []);
        simplifier.Simplify(ShadowTriangles, invisibleError: 1e-4);
        return ToMesh(points, plainCorners, simplifier);
    }

    static ClayMesh ToMesh(IReadOnlyList<Vector3> points, ClayCorner[] corners, ClaySimplifier simplified)
    {
        var vertexOf = new Dictionary<int, ushort>();
        var indices = new List<ushort>();
        foreach (int cornerIndex in simplified.RemainingCorners())
        {
            if (!vertexOf.TryGetValue(cornerIndex, out ushort vertex)) vertexOf.Add(cornerIndex, vertex = (ushort)vertexOf.Count);
            indices.Add(vertex);
        }

        var positions = new Vector3[vertexOf.Count];
        var normals = new Vector3[vertexOf.Count];
        byte[] colours = new byte[vertexOf.Count * 4];
        foreach (var (cornerIndex, vertex) in vertexOf)
        {
            var corner = corners[cornerIndex];
            var colour = new Vector4(corner.Colour, corner.SkyVisibility);
            positions[vertex] = ToWorld(points[corner.Point]);
            normals[vertex] = ToWorld(corner.Normal);
            for (int i = 0; i < 4; i++) colours[vertex * 4 + i] = (byte)(Math.Clamp(colour[i], 0, 1) * 255 + 0.5f);
        }
        return new(positions, normals, colours, [.. indices]);
    }

    /// <summary>
    /// Recipes have z toward the viewer, the game's world has it away from the viewer. A triangle still looks the same from the viewer's
    /// side, so the order of its corners stays.
    /// </summary>
    static Vector3 ToWorld(Vector3 p) => new(p.X, p.Y, -p.Z);

    /// <summary>Returns the outermost vertices in directions spread evenly over a sphere.</summary>
    static Vector3[] FindHull(ClayMesh mesh) =>
        [.. Clay.SphereDirections(HullPoints).Select(direction => mesh.Positions.MaxBy(p => Vector3.Dot(p, direction))).Distinct()];
}
