using System.Threading.Tasks;

namespace Tumbletray.Art;

/// <summary>All models thrown together, to see whether they can be told apart in a crowd.</summary>
static class HeapSheet
{
    [PictureScene("heap")]
    static void Show(Host host)
    {
        var recipes = ClayModels.All.Values.ToArray();
        var models = new ClayModel[recipes.Length];
        Parallel.For(0, models.Length, i => models[i] = ClayMesher.Bake(recipes[i]));

        host.Screen.Add(new Ground { Anchor = Anchor.Fill });
        host.World.Add(new Node("Camera") { Position = new(0, 0, -10), Components = [new Camera { Order = 1 }] });
        host.World.Add(new Node("Floor") { Angles = new(-90, 0, 0), Components = [new ShadowPlane(new(6, 12))] });
        var random = new Random(5);
        for (int i = 0; i < 150; i++)
        {
            host.World.Add(new Node($"Thing {i}")
            {
                Position = new(random.NextSingle() * 4.6f - 2.3f, random.NextSingle() * 7 - 3.5f, -0.3f - random.NextSingle() * 0.8f),
                Angles = new(random.Next(360), random.Next(360), random.Next(360)),
                Components = [new Model(models[i % models.Length]) { Scale = 0.42f }],
            });
        }
    }

    sealed class Ground : RectNode
    {
        protected override void OnDraw(Painter painter) => painter.Fill(Area, 0x5F7FE8);
    }
}
