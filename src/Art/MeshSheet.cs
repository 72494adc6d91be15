namespace Tumbletray.Art;

/// <summary>Picture scenes with all models as the board draws them, to see which details were lost between recipe and mesh.</summary>
static class MeshSheet
{
    [PictureScene("meshes")]
    static void FullMeshes(Host host) => Show(host, static model => model.FullMesh);

    [PictureScene("lightmeshes")]
    static void SimpleMeshes(Host host) => Show(host, static model => model.SimpleMesh);

    static void Show(Host host, Func<ClayModel, ClayMesh> chooseMesh)
    {
        const int columns = 8;
        // The camera shows 5 × 10 world units.
        const float cellSize = 5f / columns;
        var models = Things.AllModels();
        host.World.Add(new Node("Camera") { Position = new(0, 0, -10), Components = [new Camera { Order = 1 }] });
        int index = 0;
        // The dictionary has all models of this list, but in no fixed order.
        foreach (string name in ClayModels.All.Keys)
        {
            // Fast and slow machines draw different meshes of a model. Here they are the same.
            var mesh = chooseMesh(models[name]);
            host.World.Add(new Node(name)
            {
                Position = new((index % columns + 0.5f) * cellSize - 2.5f, 5 - (index / columns + 0.5f) * cellSize, 0),
                Angles = new(-18, 28, 0),
                Components = [new Model(models[name] with { FullMesh = mesh, SimpleMesh = mesh }) { Scale = cellSize / 2 }],
            });
            index++;
        }
    }
}
