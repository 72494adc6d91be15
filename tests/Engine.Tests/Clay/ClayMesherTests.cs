/*
 * Tests the geometry that ClayMesher bakes from recipes: closed surfaces, sharp paint borders,
 * positions, normals, winding and thin parts. Most checks run on both the full and the simple mesh
 * of a model. Each three entries of Indices form a triangle, and they select entries of the
 * position, normal and colour arrays.
 */
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Engine.Tests;

public class ClayMesherTests
{
    /// <summary>
    /// Shapes that are hard to mesh. The two balls have radius 0.4 and centres at 0.4 and -0.4, for
    /// example, so they meet in a single point.
    /// </summary>
    public static TheoryData<string, Clay> Shapes => new()
    {
        { "a plain ball", Ball(0.8f, 0xFF0000) },
        { "a thin leaf", Ellipsoid(0.8f, 0.035f, 0.4f, 0x00FF00).Turn(10, 20, 30) },
        { "paint with three colours in one point", Ball(0.8f, 0xFF0000).Paint(0x00FF00, p => p.X > 0).Paint(0x0000FF, p => p.Y > 0.1f) },
        { "sharp edges and corners", Box(0.5f, 0.6f, 0.4f, 0, 0xFFFFFF).Turn(20, 30, 40) },
        { "two balls that hardly touch", Ball(0.4f, 0xFF0000).Move(0.4f, 0, 0).Add(Ball(0.4f, 0x0000FF).Move(-0.4f, 0, 0)) },
        { "layers with slits between them", Box(0.7f, 0.2f, 0.7f, 0.02f, 0xFF0000).Add(Box(0.7f, 0.2f, 0.7f, 0.02f, 0x00FF00).Move(0, 0.412f, 0)) },
        { "a piece that is too large", Ball(1.3f, 0xFF0000) },
    };

    [Theory, MemberData(nameof(Shapes))]
    public void MeshesAreClosedAndConsistentlyWound(string shape, Clay clay)
    {
        var model = ClayMesher.Bake(clay);
        foreach (var mesh in new[] { model.FullMesh, model.SimpleMesh })
        {
            // Edges are compared by position and not by index, because vertices at one place can
            // differ in colour or normal and then have separate indices.
            var edges = new HashSet<(Vector3, Vector3)>();
            for (int i = 0; i < mesh.Indices.Length; i++)
            {
                // The third corner leads back to the first: the triangle at 3, 4, 5 gives the
                // edges 3 to 4, 4 to 5 and, as 5 % 3 is 2, 5 to 3.
                Vector3 from = mesh.Positions[mesh.Indices[i]], to = mesh.Positions[mesh.Indices[i % 3 == 2 ? i - 2 : i + 1]];
                Assert.True(edges.Add((from, to)), $"{shape}: two triangles run along the same side of an edge");
            }
            // In a closed surface, the neighbour across an edge runs along it in the opposite
            // direction. A missing partner means a hole or a triangle that is wound the wrong way.
            Assert.All(edges, edge => Assert.Contains((edge.Item2, edge.Item1), edges));
        }
    }

    [Fact]
    public void PaintBordersAreSharpAndInTheRightPlace()
    {
        const float border = 0.123f;
        Vector3 red = new(255, 0, 0), blue = new(0, 0, 255);
        var model = ClayMesher.Bake(Ball(0.8f, 0xFF0000).Paint(0x0000FF, p => p.Y > border));
        foreach (var mesh in new[] { model.FullMesh, model.SimpleMesh })
        {
            Vector3 ColourOf(int vertex) => new(mesh.Colours[vertex * 4], mesh.Colours[vertex * 4 + 1], mesh.Colours[vertex * 4 + 2]);
            for (int i = 0; i < mesh.Indices.Length; i += 3)
            {
                ushort[] vertices = mesh.Indices[i..(i + 3)];
                var colour = ColourOf(vertices[0]);
                Assert.True(colour == red || colour == blue);
                // Corners of one colour keep the renderer from blending red into blue across a
                // triangle.
                Assert.All(vertices, vertex => Assert.Equal(colour, ColourOf(vertex)));
                // Blue is above the border, red below.
                float side = colour == blue ? 1 : -1;
                // The sign turns both sides into one comparison with a tolerance of 0.002: blue
                // vertices need Y above 0.121, red ones Y below 0.125.
                Assert.All(vertices, vertex => Assert.True((mesh.Positions[vertex].Y - border) * side > -0.002f));
            }
        }
    }

    [Fact]
    public void VerticesLieOnTheSurfaceWithNormalsPointingOutward()
    {
        // Off centre and close to the camera, which looks along z from the negative side.
        var middle = new Vector3(0.1f, 0.2f, -0.3f);
        // Z changes its sign between recipe and mesh, so the ball is moved to 0.3 to end up at
        // -0.3.
        var model = ClayMesher.Bake(Ball(0.5f, 0xFF0000).Move(middle.X, middle.Y, -middle.Z));
        foreach (var mesh in new[] { model.FullMesh, model.SimpleMesh })
        {
            for (int i = 0; i < mesh.Positions.Length; i++)
            {
                var outward = mesh.Positions[i] - middle;
                Assert.Equal(0.5f, outward.Length(), 0.002f);
                Assert.True(Vector3.Dot(Vector3.Normalize(outward), mesh.Normals[i]) > 0.99f);
            }
            for (int i = 0; i < mesh.Indices.Length; i += 3)
            {
                // Triangles seen at a steep angle are left out, since their outline on the screen
                // is too narrow to tell the winding reliably.
                bool facesViewer = mesh.Normals[mesh.Indices[i]].Z <= -0.5f;
                if (!facesViewer) continue;
                Vector3 a = mesh.Positions[mesh.Indices[i]], b = mesh.Positions[mesh.Indices[i + 1]], c = mesh.Positions[mesh.Indices[i + 2]];
                // This is twice the signed area in the XY plane. The corners (0, 0), (1, 0) and
                // (0, 1) give 1, which is counterclockwise with Y pointing up.
                bool isCounterclockwise = (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X) > 0;
                Assert.True(isCounterclockwise);
            }
        }
        // The radius is measured from the origin and not from the middle of the ball: about 0.374
        // + 0.5 = 0.874.
        Assert.Equal(middle.Length() + 0.5f, model.Radius, 0.01f);
    }

    [Fact]
    public void ThinPartsSurviveInTheSimpleMesh()
    {
        var flower = Rod(new(0, -0.8f, 0), new(0, 0.5f, 0), 0.035f, 0.035f, 0x00A000)
            .Add(Ellipsoid(0.5f, 0.04f, 0.2f, 0x00FF00).Move(0.5f, 0, 0));
        var positions = ClayMesher.Bake(flower).SimpleMesh.Positions;
        // The leaf reaches from 0 to 1 along X and the stem goes slightly beyond 0.5 and -0.8
        // along Y, so the limits let the tips shrink only a little.
        Assert.True(positions.Max(p => p.X) > 0.96f);
        Assert.True(positions.Max(p => p.Y) > 0.51f);
        Assert.True(positions.Min(p => p.Y) < -0.81f);
    }
}
