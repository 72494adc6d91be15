/*
 * Maps the name of a place to a recipe for its scenery and builds that scenery on request. Each
 * entry of the dictionary is a function that passes two colours and then a list of layers to the
 * constructor, and the layers come from the helpers that the static import brings in. Of looks up
 * the name and runs the function, so each call gives a new Scenery, and an unknown name ends in a
 * KeyNotFoundException. Names hands out the keys, and Picture goes through them to show each place
 * once in a grid.
 */
using static Tumbletray.Art.Scenery;

namespace Tumbletray.Art;

/// <summary>The scenery of each place by its name: <c>Moods.Of("balloonrace")</c>.</summary>
public static class Moods
{
    /// <summary>
    /// Two strengths of white that many entries share. The stronger one is used for rays, the
    /// weaker one for all stripes and for rays that should hardly show. A change here alters each
    /// of those places at once.
    /// </summary>
    static readonly Colour light = Colour.White.Fade(0.35f), faint = Colour.White.Fade(0.16f);

    /// <summary>
    /// The values are functions because a page puts the result into its own tree, so two pages can
    /// show the same place with separate nodes, and nothing is built before it is asked for.
    /// Entries are set through the indexer: a repeated name silently replaces the earlier entry
    /// instead of throwing. The order of the layers matters. Where an entry repeats a kind of
    /// layer, the larger height comes first, as in "fishing" with waves at 820, 600 and 360. Keep
    /// to that when adding one.
    /// </summary>
    static readonly Dictionary<string, Func<Scenery>> all = new()
    {
        // Everyday places
        ["shop"] = () => new(0xFF8FA3, 0xFFD9A0, Stripes(faint), Awning(0xF5465A, 0xFFFFFF), Ledge(0xE8A45C, 330)),
        // The shop's own shelves hang their awning over what scrolls by.
        ["shelves"] = () => new(0xFF8FA3, 0xFFD9A0, Stripes(faint), Ledge(0xE8A45C, 330)),
        ["island"] = () => new(0x59C8F0, 0xE4F8EC, Rays(light, 500), Clouds(), Waves(0x38B8D8, 900), Waves(0x2CA4CC, 740, -20), Dunes(0xFFE2A0, 420)),
        ["pass_autumn"] = () => new(0xFFB74D, 0xFFE3B0, Glow(0xFFF0B0), Hills(0xF08A4A, 760), Hills(0xD8663A, 480), Full(Drifts.Leaves)),
        ["pass_winter"] = () => new(0x7FD6FF, 0xE4F8FF, Peaks(0xBCE4FF, 980), Hills(0xE8F6FF, 620), Hills(0xFFFFFF, 380), Full(Drifts.Snow)),
        ["pass_spring"] = () => new(0x8CD8F0, 0xE4F8C8, Clouds(), Hills(0x9BE07A, 700), Bushes(0x6CC85A, 420), Full(Drifts.Petals)),
        ["pass_summer"] = () => new(0xFFD54F, 0xFFF3C0, Rays(light, 800), Waves(0x4CC8E8, 700), Waves(0x35B0DC, 600, -20), Dunes(0xFFE2A0, 420)),
        ["signin"] = () => new(0xFFE08A, 0xFFF6DC, Dots(Colour.White.Fade(0.5f)), Hills(0xFFCF6A, 420)),
        ["tasks"] = () => new(0xFFD27A, 0xFFF0CC, Stripes(faint), Ledge(0xD8904A, 260)),
        ["wheel"] = () => new(0x8E5BE8, 0x3E2A9C, Rays(new Colour(1, 0.8f, 1, 0.3f)), Full(Drifts.Twinkle), Ledge(0x5A36B8, 300)),
        ["cinema"] = () => new(0x35206A, 0xB8385E, Rays(new Colour(1, 0.9f, 0.7f, 0.22f), 900), Full(Drifts.Motes), Crowd(0x6A2450, 300), Curtains(0xD8304A), Ledge(0x4A1840, 170)),
        ["piggybank"] = () => new(0xFFB3C7, 0xFFE3EA, Rays(light), Dots(Colour.White.Fade(0.3f)), Ledge(0xFF8FB0, 300)),
        ["mailbox"] = () => new(0xA9C4FF, 0xE6EEFF, Dots(Colour.White.Fade(0.35f)), Clouds(0.7f)),
        ["profile"] = () => new(0x6F97EE, 0xB9CEFF, Dots(Colour.White.Fade(0.12f)), Stitches(Colour.White.Fade(0.55f))),
        ["leaderboard"] = () => new(0x16256E, 0x5478F0, Full(Drifts.Twinkle), Hills(0x2E4AB0, 500)),
        ["team"] = () => new(0x8FD694, 0xE2F6D8, Clouds(), Peaks(0x86D09A, 700), Hills(0x5CB86A, 400), Bunting(0xFF5A6C, 0xFFD23E, 0x4A9CFF, 0xFFFFFF)),
        ["makeover"] = () => new(0xF7B7D2, 0xFFF1D6, Stripes(faint), Full(Drifts.Motes), Ledge(0xE8B070, 320)),

        // Collecting
        ["temple"] = () => new(0x2E6B57, 0x123A38, Rays(new Colour(0.8f, 1, 0.6f, 0.22f), 900), Bushes(0x24604C, 900), Bushes(0x1A4A40, 560), Full(Drifts.Motes)),
        ["ladder"] = () => new(0xFFC94D, 0xFF8C42, Rays(light), Curtains(0xD8304A), Ledge(0xB82840, 260)),
        ["ladder1"] = () => new(0x6CC4F8, 0xE4F8FF, Rays(light), Peaks(0xB4E0FA, 900), Curtains(0x3F7FE4), Ledge(0x3468C8, 260), Full(Drifts.Snow)),
        ["vault"] = () => new(0x5C7CFA, 0x1D2B7A, Cogs(Colour.White.Fade(0.1f)), Ledge(0x2E40A0, 300)),
        ["goldvault"] = () => new(0xF2B632, 0x7A4A12, Cogs(Colour.White.Fade(0.12f)), Full(Drifts.Twinkle), Ledge(0xA86A1C, 300)),
        ["balloonrace"] = () => new(0x6EC6FF, 0xFFE9C7, Clouds(), Hills(0xA8DCA0, 520), Hills(0x7CC884, 330)),

        // Paths
        ["lavapath"] = () => new(0x4A1020, 0xFF6A3D, Peaks(0x5C2030, 1100), Peaks(0x3C1424, 760), Waves(0xFF8A2E, 300, 24), Waves(0xFFC23E, 200, -18), Full(Drifts.Embers)),
        ["seedpath"] = () => new(0xA8E063, 0xE8F8B0, Clouds(0.8f), Hills(0x7CC44A, 760), Hills(0x4E9A3A, 520), Dunes(0x8A5A3C, 300)),
        ["dogpath"] = () => new(0xB9E3FF, 0xFFF0CC, Clouds(), Bushes(0x8FD07A, 640), Hills(0xB4E08A, 420)),
        ["treasurehunt"] = () => new(0x35C4B5, 0xD4F4DC, Clouds(), Waves(0x2CB4C0, 820), Waves(0x1E9CB0, 700, -20), Dunes(0xF4D9A0, 460)),
        ["endless"] = () => new(0xB794F6, 0xFFD1EC, Full(Drifts.Twinkle), SeaOfClouds(0xE8C8FF, 900, 80), SeaOfClouds(0xFFE0F4, 640, -60), SeaOfClouds(0xFFFFFF, 380)),
        ["rocket"] = () => new(0x1B2A6B, 0x5B3FC4, Full(Drifts.Twinkle), Glow(new(0.8f, 0.5f, 1, 0.5f), -300), Hills(0x7C5CE0, 420), Hills(0x5C40C0, 260)),
        ["abyssal"] = () => new(0x0E8EB4, 0x06264A, Rays(new Colour(0.6f, 1, 1, 0.2f), 1100), Coral(0x0C5A80, 900), Coral(0x0A4468, 620), Dunes(0x083454, 330), Full(Drifts.Bubbles)),

        // Water and ice
        ["fishing"] = () => new(0x7FD3F7, 0xD8F4FF, Clouds(), Bushes(0x6CB88A, 1080), Waves(0x4CB4DC, 820), Waves(0x3098C4, 600, -18), Waves(0x1E7FA8, 360)),
        ["glacier"] = () => new(0x4B9BD6, 0xD6F3FF, Peaks(0x9CD0F0, 1200), Peaks(0xC4E8FC, 820), Waves(0x4CA0DC, 420), Full(Drifts.Snow)),
        ["voyage"] = () => new(0x3FA7D6, 0xB4E4F4, Clouds(), Waves(0x2C88BC, 760), Waves(0x1C6494, 560, -18), Waves(0x0F3B66, 340)),

        // Races and rankings
        ["weekrank"] = () => new(0xFFD54F, 0xE06A1B, Rays(light), Full(Drifts.Confetti), Ledge(0xB8501C, 280)),
        ["skyrace"] = () => new(0x59B7FF, 0xF3FBFF, Clouds(), SeaOfClouds(0xE4F4FF, 700, -24), SeaOfClouds(0xFFFFFF, 420, -14)),
        ["racecar"] = () => new(0xF2495C, 0xFFB08A, Rays(faint), Hills(0x7A3C5C, 620), Crowd(0x5A3A5C, 460), Ledge(0x3A3F5C, 300)),
        ["arena"] = () => new(0xC7392F, 0x4B1420, Rays(new Colour(1, 0.9f, 0.6f, 0.3f), 700), Crowd(0x6A1C28, 700), Crowd(0x4A1420, 540), Ledge(0x8C2430, 320)),
        ["starcup"] = () => new(0x8CA4D8, 0xE8EEFC, Rays(light), Full(Drifts.Twinkle), Ledge(0x6C84C0, 280)),
        ["racingstar"] = () => new(0x0F3B66, 0x3FA7D6, Full(Drifts.Twinkle), Peaks(0x2A78A8, 560), Hills(0x1C5C8C, 340)),

        // Teams
        ["teambattle"] = () => new(0xE8543F, 0x5A1F4E, Rays(faint), Peaks(0x8C2C50, 960), Crowd(0x6A2450, 520), Hills(0x4A1840, 320)),
        ["teamtreasure"] = () => new(0x4FB286, 0x1F4D3D, Rays(faint, 900), Bushes(0x3C9470, 980), Bushes(0x2C7458, 640), Hills(0x245C48, 340)),
        ["ticketbattle"] = () => new(0xF29F05, 0x8C1C45, Stripes(faint), Crowd(0xA83050, 520), Ledge(0x6C1438, 300), Full(Drifts.Confetti)),
        ["heist"] = () => new(0x0D0F2B, 0x2B2E5E, Glow(new(0.5f, 0.5f, 1, 0.35f)), Lasers(0xFF3A5C), Ledge(0x1A1C44, 280)),
        ["teamleague"] = () => new(0x7C9CFF, 0xF0F4FF, Rays(light), Clouds(0.8f), Ledge(0xA4BCFF, 280)),

        ["minigame"] = () => new(0x9EE6D8, 0xFFF4E0, Tiles(Colour.White.Fade(0.5f)), Full(Drifts.Bubbles), Ledge(0xFFFFFF, 260)),
    };

    /// <summary>
    /// This is a view of the dictionary's own keys, not a copy. The dictionary doesn't change after
    /// it has been initialised, so callers may create scenery while they go through the names.
    /// Dictionary promises no order of its keys, so don't rely on one.
    /// </summary>
    public static IReadOnlyCollection<string> Names => all.Keys;

    /// <summary>A new one for a page to put behind everything else.</summary>
    public static Scenery Of(string place) => all[place]();

    /// <summary>
    /// Shows every place with its name on top, which makes a new entry appear without further work.
    /// The label follows the scenery in the list of children so that the scenery doesn't cover it.
    /// </summary>
    [PictureScene("moods")]
    static void Picture(Host host)
    {
        // The 45 places fill six rows: five full ones and a last one with five pictures.
        const int columns = 8;
        // A cell is 1080 / 8 = 135 units wide and the scale is 135 / 1080 = 0.125. A picture of
        // 1050 by 2160 thus takes 131.25 by 270 units, which leaves narrow gaps in a cell of 135
        // by 288.9.
        const float width = 1080f / columns, scale = width / 1080;
        int place = 0;
        foreach (string name in Names)
        {
            // The remainder gives the column and the whole-number division the row, and the added
            // half leads to the middle of the cell. Place 9 is in column 1 and row 1, so its
            // offset is (1.5 * 135, -1.5 * 288.9) = (202.5, -433.35).
            host.Screen.Add(new RectNode
            {
                Anchor = Anchor.TopLeft, Offset = new((place % columns + 0.5f) * width, -(place / columns + 0.5f) * width * 2.14f), Size = new(1050, 2160), Scale = new(scale),
                Children = [Of(name), new Label(name, Lettering.OnScene with { Size = 150 }) { Size = new(1000, 200), SmallestSize = 60 }],
            });
            place++;
        }
    }
}
