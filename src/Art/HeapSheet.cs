namespace Tumbletray.Art;

/// <summary>
/// A picture scene in which all models fall onto a board, to see whether they can be told apart in a heap. One of them is lifted.
/// </summary>
static class HeapSheet
{
    const int ModelCount = 150;
    const float ModelScale = 0.5f;

    [PictureScene("heap")]
    static void Show(Host host)
    {
        var models = Things.AllModels().Values.ToArray();
        var shapes = Array.ConvertAll(models, model => CollisionShape.ConvexHull(model.Hull).Scaled(ModelScale));

        host.Screen.Add(new LevelBackground { Tabletop = Tabletop.Of(home: 1, difficulty: 1) });
        var camera = new Camera { Order = 1, Zoom = 0.9f };
        host.World.Add(new Node("Camera") { Position = new(0, 9, -4.2f), Angles = new(65, 0, 0), Components = [camera] });
        host.World.Add(new Node("Floor") { Components = [new ShadowPlane(new(8, 14))] });
        host.World.Add(new ClosedBox(new(-2.5f, 0, -4), new(2.5f, 9, 3.4f)));
        var random = new Random(5);
        for (int i = 0; i < ModelCount; i++)
        {
            host.World.Add(new Node($"Thing {i}")
            {
                // Layers of 5 × 7 models
                Position = new(i % 5 - 2, 0.5f + i / 35 * 0.9f, i / 5 % 7 - 3.2f),
                Angles = new(random.Next(360), random.Next(360), random.Next(360)),
                Components = [new Model(models[i % models.Length]) { Scale = ModelScale }, new Body(shapes[i % models.Length])],
            });
        }
        host.World.Add(new Node("Lifted")
        {
            Position = camera.FromScreen(new(0, 100), distance: 4),
            Angles = new(40, 30, 0),
            Components = [new Model(models[0]) { Scale = ModelScale * 1.2f, Outline = new(0xF4F33D, 7) }],
        });
    }
}
