namespace Tumbletray.Art;

/// <summary>The third home: a lilac bedroom under the roof, at night above the clouds, with many small lights.</summary>
public sealed class AtticBedroom : SquareHome
{
    static readonly Colour moonlight = new(0.8f, 0.78f, 1.02f), rosewood = new(0.86f, 0.62f, 0.5f);

    /// <summary>Things that shine themselves, so they aren't tinted by the moonlight. The storey below has lit windows.</summary>
    static readonly string[] luminous = ["bulbs", "skylight", "storey"];

    public AtticBedroom() : base(
    [
        new Node("grounds")
        {
            Children =
            [
                Put("storey", Side / 2, 0, Side / 2), .. Clouds(),
                Put("gable", Side / 2, 0, 0), .. Roof("slope"), Put("rafterend", 0, 0, Side, 90),
                .. Boards(rosewood), .. Cat(2.75f, 0, 3.1f),
            ],
        },
        new HomeStep("skylight", [Put("skylight", 0, 0, 1.85f, 90)])
        {
            OldThings = [Put("boardedskylight", 0, 0, 1.85f, 90), Put("puddlebucket", 0.85f, 0, 1.9f)],
        },
        Step("panels", [Put("gablepaper", Side / 2, 0, 0.02f), .. Roof("slopepaper")]),
        new HomeStep("bed", [Put("bed", 2.02f, 0, 0.92f)]) { OldThings = [Put("dustsheet", 2.1f, 0, 0.6f)] },
        Step("quilt", Put("quilt", 2.02f, 0, 1.02f), Put("moonrug", 1.75f, 0, 2.5f)),
        new HomeStep("wardrobe", [Put("wardrobe", 3.05f, 0, 0.32f)]) { OldThings = [Put("crate", 3, 0, 0.4f, 12)] },
        new HomeStep("desk", [Put("desk", 0.42f, 0, 2.75f, 90), Put("stool", 1, 0, 2.75f)]) { OldThings = [Put("brokenchair", 0.7f, 0, 2.7f, 60)] },
        new HomeStep("toychest", [Put("toychest", 0.5f, 0, 0.95f, 78)])
        {
            OldThings = [Put("crate", 0.5f, 0, 0.6f, 80), Put("opencrate", 0.56f, 0, 1.2f, 104)],
        },
        Step("teddy", Put("teddy", 2.02f, 0.54f, 0.55f)),
        Step("stringlights", Put("bulbs", 0.98f, 1.98f, 0.1f), Put("bulbs", 1.86f, 2.04f, 0.1f), Put("bulbs", 2.7f, 1.8f, 0.1f),
            Put("bulbs", 0.62f, 1.95f, 0.95f, 90), Put("bulbs", 0.62f, 1.95f, 2.8f, 90),
            Glow(1.8f, 1.7f, 0.4f, 5, 0xFFC870), Glow(0.7f, 1.6f, 1.9f, 4, 0xFFC870)),
        Step("telescope", Put("telescope", 0.95f, 0, 1.85f, 84)),
        Step("starmap", Put("starmap", 1.25f, 1.42f, 0.1f)),
    ]) => ApplyLight(moonlight, luminous);

    public override RectNode Sky => new Scenery(0x1E2568, 0x8A6CC8, Art.Sky.Night(), Art.Sky.Clouds(new(0.62f, 0.58f, 0.95f, 0.8f)));

    /// <summary>The low wall on the left and the roof above it, made of strips half a unit wide.</summary>
    static IEnumerable<Node> Roof(string strip)
    {
        // Brighter, because the light comes from the left and only grazes this side
        var tint = new Colour(1.1f, 1.09f, 1.06f);
        for (float at = 0.25f; at < Side; at += 0.5f) yield return Put(strip, Point(0, 0, at), turn: 90, tint: tint);
    }

    /// <summary>Clouds below the two front edges of the floor, in sizes that look random.</summary>
    static IEnumerable<Node> Clouds()
    {
        for (int i = 0; i < 7; i++)
        {
            float at = i * 0.66f - 0.3f, size = 0.9f + i * 3 % 4 * 0.14f;
            yield return Put("puff", Point(at, -1.62f - i % 2 * 0.1f, Side + 0.2f), stretch: new(size));
            yield return Put("puff", Point(Side + 0.2f, -1.62f - i % 3 * 0.07f, at), turn: 90, stretch: new(size));
        }
        yield return Put("puff", Point(Side, -1.9f, Side), turn: 45, stretch: new(1.5f));
    }
}
