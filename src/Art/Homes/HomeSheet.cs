namespace Tumbletray.Art;

/// <summary>Picture scenes with the homes, finished and unfinished.</summary>
static class HomeSheet
{
    [PictureScene("home")]
    static void Parlour(Host host) => Show(host, new MapleHouse());

    [PictureScene("home-kitchen")]
    static void Kitchen(Host host) => Show(host, new GrandmasKitchen());

    [PictureScene("home-attic")]
    static void Attic(Host host) => Show(host, new AtticBedroom());

    [PictureScene("home-garden")]
    static void Garden(Host host) => Show(host, new WildGarden());

    [PictureScene("home-bakery")]
    static void Bakery(Host host) => Show(host, new BiscuitsBakery());

    [PictureScene("home-lighthouse")]
    static void Lighthouse(Host host) => Show(host, new OldLighthouse());

    [PictureScene("home-cafe")]
    static void Cafe(Host host) => Show(host, new CatCafe());

    [PictureScene("home-terrace")]
    static void Terrace(Host host) => Show(host, new CatTerrace());

    [PictureScene("home-cinema")]
    static void Cinema(Host host) => Show(host, new Cinema());

    [PictureScene("home-theatre")]
    static void Theatre(Host host) => Show(host, new Theatre());

    [PictureScene("home-night")]
    static void Night(Host host) => Show(host, new MapleHouseByNight());

    [PictureScene("home-lighthouse-night")]
    static void LighthouseNight(Host host) => Show(host, new LighthouseByNight());

    [PictureScene("home-site")]
    static void Site(Host host) => Show(host, new BuildingSite());

    /// <summary>All homes before their first step.</summary>
    [PictureScene("homes-unrenovated")]
    static void Unrenovated(Host host)
    {
        Home[] homes = [new MapleHouse(), new GrandmasKitchen(), new AtticBedroom(), new WildGarden(), new BiscuitsBakery(), new OldLighthouse()];
        ShowAll(host, homes, columns: 2);
        foreach (var home in homes) home.Show(built: 0);
    }

    /// <summary>One home before each of its steps, with a preview of that step.</summary>
    [PictureScene("home-previews")]
    static void Previews(Host host)
    {
        Home[] homes = [.. Enumerable.Range(0, 10).Select(static _ => new MapleHouse())];
        ShowAll(host, homes, columns: 3);
        for (int i = 0; i < homes.Length; i++) homes[i].Show(built: i, showsNext: true);
    }

    static void ShowAll(Host host, Home[] homes, int columns)
    {
        host.Screen.Add(new RectNode { Anchor = Anchor.Fill, Order = -1, Children = [new Sky()] });
        // The table of homes begins near the screen's upper left corner.
        const float left = -540, top = 1000;
        float width = 1080f / columns, height = 1.3f * width;
        for (int i = 0; i < homes.Length; i++)
        {
            // So far apart that no home's camera sees another home.
            host.World.Add(homes[i]).Position = new(i * 100, 0, 0);
            homes[i].Shift = new(left + (i % columns + 0.5f) * width, top - (i / columns + 0.5f) * height);
            // Home.Zoom would be relative to each home's size in the hall. Here, all have the same scale.
            foreach (var camera in homes[i].Descendants<Camera>()) camera.Zoom = 0.9f / columns;
        }
    }

    static void Show(Host host, Home home)
    {
        host.Screen.Add(new RectNode { Anchor = Anchor.Fill, Order = -1, Children = [home.Sky ?? new Sky()] });
        host.World.Add(home).Show(built: int.MaxValue);
    }
}
