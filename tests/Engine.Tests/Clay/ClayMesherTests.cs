using static Tumbletray.Engine.Clay;

namespace Tumbletray.Engine.Tests;

public class ClayMesherTests
{
    public static TheoryData<string, Clay> Shapes => new()
    {
        { "a plain ball", Ball(0.8f, 0xFF0000) },
        { "a thin leaf", Egg(0.8f, 0.035f, 0.4f, 0x00FF00).Turn(10, 20, 30) },
        { "paint with three colours in one point", Ball(0.8f, 0xFF0000).Paint(0x00FF00, p => p.X > 0).Paint(0x0000FF, p => p.Y > 0.1f) },
        { "sharp edges and corners", Box(0.5f, 0.6f, 0.4f, 0, 0xFFFFFF).Turn(20, 30, 40) },
        { "two balls that hardly touch", Ball(0.4f, 0xFF0000).Move(0.4f, 0, 0).Add(Ball(0.4f, 0x0000FF).Move(-0.4f, 0, 0)) },
        { "layers with slits between them", Box(0.7f, 0.2f, 0.7f, 0.02f, 0xFF0000).Add(Box(0.7f, 0.2f, 0.7f, 0.02f, 0x00FF00).Move(0, 0.412f, 0)) },
        { "a piece that is too large", Ball(1.3f, 0xFF0000) },
    };

    [Theory, MemberData(nameof(Shapes))]
    public void EveryEdgeHasTwoTrianglesThatRunTheSameWay(string shape, Clay clay)
    {
        var model = ClayMesher.Bake(clay);
        foreach (var mesh in new[] { model.Full, model.Light })
        {
            var edges = new HashSet<(Vector3, Vector3)>();
            for (int i = 0; i < mesh.Indices.Length; i++)
            {
                Vector3 from = mesh.Positions[mesh.Indices[i]], to = mesh.Positions[mesh.Indices[i % 3 == 2 ? i - 2 : i + 1]];
                Assert.True(edges.Add((from, to)), $"{shape}: two triangles run along the same side of an edge");
            }
            Assert.All(edges, edge => Assert.Contains((edge.Item2, edge.Item1), edges));
        }
    }
}
