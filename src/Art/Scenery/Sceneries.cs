/*
 * Builds the background of a page from the name of its place. A table holds one recipe per name,
 * and Create looks the recipe up and runs it, so that each call returns a Scenery of its own. The
 * recipes reach Scenery's factories, such as Hills and Clouds, unqualified through the static
 * import. They combine these parts with two sky colours and, for many places, a clay landscape and
 * moving things in front of it. The weekrank entries share one helper and differ only in the cup
 * they pass to it. Names exposes the keys, so that the picture scene can go through the whole
 * table.
 */
using static Tumbletray.Art.Scenery;

namespace Tumbletray.Art;

/// <summary>The scenery of each place by its name, such as <c>Sceneries.Create("balloonrace")</c>.</summary>
public static partial class Sceneries
{
    /// <summary>
    /// White at two strengths, shared by many recipes, so a change here shows in several places at
    /// once. The stronger one is used for rays, the weaker one for stripes and for rays that should
    /// stand out less. The recipes read both fields when they run and not when the table is built,
    /// so the order of these fields and the table doesn't matter.
    /// </summary>
    static readonly Colour light = Colour.White.Fade(0.35f), faint = Colour.White.Fade(0.16f);

    /// <summary>
    /// Functions rather than finished sceneries, so that nodes and landscapes are asked for only
    /// when a place is opened. Parts go from back to front, so a nearer ground needs a lower height
    /// or it hides those behind it: pass_winter steps down from 800 to 540 to 320. A height also
    /// sets the sideways shift: 520 gives 364 % 240 - 120 = 4, and 330 gives 111. Parts show until
    /// the landscape has faded in and spans the window, so particles meant to stay visible after
    /// that belong in Foreground. A key written twice raises no error; the later recipe silently
    /// replaces the earlier one.
    /// </summary>
    static readonly Dictionary<string, Func<Scenery>> all = new()
    {
        // Everyday places
        ["shop"] = () => new(top: 0xFF8FA3, bottom: 0xFFD9A0, Stripes(faint), Awning(0xF5465A, 0xFFFFFF), Ledge(0xE8A45C, height: 330)),
        // The shop's shelves have an awning of their own, which hangs over the scrolling list.
        ["shelves"] = () => new(0xFFC0AC, 0xFFD4BC) { MayMirrorPage = true, Landscape = Wallboards.Shop },
        ["giftstall"] = () => new(0xFF8FA3, 0xFFD9A0, Awning(0xF5465A, 0xFFFFFF)) { Landscape = GiftStall.Landscape },
        ["island"] = () => new(0x59C8F0, 0xE4F8EC, Rays(light, 500), Clouds(), Waves(0x38B8D8, 900), Waves(0x2CA4CC, 740, seconds: -20), Dunes(0xFFE2A0, 420))
            { MayMirrorPage = true, Landscape = TreasureIsle.Landscape },
        ["pass_autumn"] = () => new(0xFFB74D, 0xFFE3B0, Glow(0xFFF0B0), Clouds(0.5f),
            Hills(0xF5A25C, 620), StandingThings(("tree_autumn", 430, 600, 300), ("tree_autumn", -440, 560, 360)),
            Hills(0xE07A44, 420), StandingThings(("pumpkin", 400, 330, 260), ("mushroom", -430, 300, 210)),
            FillWith(AmbientParticles.Leaves)),
        ["pass_winter"] = () => new(0x63C2FB, 0xE4F8FF, Glow(new(1, 1, 1, 0.5f), 420), Clouds(0.5f),
            Peaks(0xBCE4FF, 800), StandingThings(("fir", -470, 620, 210), ("fir", -330, 590, 170), ("fir", 380, 600, 190), ("fir", 490, 620, 240)),
            Hills(0xE8F6FF, 540), StandingThings(("fir", -450, 450, 380), ("fir", 470, 430, 330)),
            Hills(0xFFFFFF, 320), FillWith(AmbientParticles.Snow)),
        ["pass_spring"] = () => new(0x8CD8F0, 0xE4F8C8, Clouds(),
            Hills(0xA8E488, 640), StandingThings(("tree_spring", -440, 620, 320), ("tree_spring", 450, 600, 260)),
            Bushes(0x84D46C, 440), StandingThings(("tulip", -440, 360, 230), ("tulip", 420, 330, 190)),
            FillWith(AmbientParticles.Petals)),
        ["pass_summer"] = () => new(0xFFD54F, 0xFFF3C0, Rays(light, 800), Waves(0x4CC8E8, 700), Waves(0x35B0DC, 600, -20), Dunes(0xFFE2A0, 420),
            // The picture of the terrace is a parasol.
            StandingThings(("makeover_terrace", 400, 420, 380), ("pineapple", -430, 350, 230))),
        ["signin"] = () => new(0xFFE08A, 0xFFF6DC, Dots(Colour.White.Fade(0.5f)), Hills(0xFFCF6A, 420)),
        ["tasks"] = () => new(0xFFD27A, 0xFFF0CC, Stripes(faint)) { MayMirrorPage = true, Landscape = Wallboards.Corkboard },
        ["wheel"] = () => new(0x121C54, 0x6A4AC0) { MayMirrorPage = true, Landscape = Festival.Fairground, Foreground = [FillWith(AmbientParticles.Twinkle)] },
        ["party"] = () => new(0x101A4C, 0x2A2A80) { Landscape = Festival.PrizeStage },
        ["cinema"] = () => new(0x35206A, 0xB8385E, Rays(new Colour(1, 0.9f, 0.7f, 0.22f), 900), FillWith(AmbientParticles.Motes),
            Curtains(0xD8304A), Footlights(0xE8A45C, 0x7A2C58, 360)),
        ["piggybank"] = () => new(0xFFB3C7, 0xFFE3EA, Rays(light), Ledge(0xFF8FB0, 300)) { MayMirrorPage = true, Landscape = Wallboards.Dresser },
        ["mailbox"] = () => new(0xA9C4FF, 0xE6EEFF, Stripes(faint)) { MayMirrorPage = true, Landscape = Wallboards.Letters },
        ["profile"] = () => new(0x6F97EE, 0x8CACF4) { MayMirrorPage = true, Landscape = Wallboards.Felt },
        ["leaderboard"] = () => new(0x3A50C4, 0x4A62D8, Stripes(faint))
            { MayMirrorPage = true, Landscape = Wallboards.Cups, Foreground = [FillWith(AmbientParticles.Twinkle)] },
        ["team"] = () => new(0x8FD694, 0xE2F6D8, Clouds(), Peaks(0x86D09A, 700), Hills(0x5CB86A, 400), Bunting(0xFF5A6C, 0xFFD23E, 0x4A9CFF, 0xFFFFFF)),
        ["egghunt"] = () => new(0x6CC8FF, 0xE8FFD0, Glow(new(1, 1, 0.85f, 0.8f), y: 700, size: 1500), Clouds(0.8f), Hills(0xB4E88C, 1570),
            StandingThings(("tree_spring", 440, 1590, 260), ("tree_spring", -1458, 1320, 230), ("tree_spring", -1255, 1275, 180),
                ("tree_spring", 931, 1332, 240), ("tree_spring", -2268, 1320, 230), ("tree_spring", 2551, 1332, 240)),
            Hills(0x9CDC74, 1290),
            StandingThings(("tree_spring", -797, 935, 330), ("tulip", -1566, 840, 130), ("tulip", -1470, 830, 140),
                ("tree_spring", 1606, 950, 360), ("tree_spring", -2376, 950, 360)),
            Hills(0x84CE60, 860),
            StandingThings(("tree_spring", -1540, 480, 430), ("tulip", 864, 385, 180), ("tulip", 990, 370, 200), ("tree_spring", 2480, 480, 430)),
            Hills(0x6CBC4E, 380), StandingThings(("tulip", -460, 360, 210), ("tulip", 470, 330, 180)),
            FillWith(AmbientParticles.Petals)),
        ["gemcave"] = () => new(0x6A4CD0, 0x5A34C4, Glow(new(0.75f, 0.55f, 1, 0.5f), 330, 1700), Peaks(0x6244C8, 1000), Hills(0x5434B8, 620))
            { MayMirrorPage = true, Landscape = GemCave.Landscape, Foreground = [FillWith(AmbientParticles.Twinkle)] },
        ["homes"] = () => new(0x3C9CFA, 0xD6EEFF, Rays(new Colour(1, 1, 0.9f, 0.2f), 900), Glow(new(1, 0.98f, 0.8f, 0.7f), 900, 1500),
            Clouds(0.6f), SeaOfClouds(0xECF6FF, 330, seconds: 0), SeaOfClouds(0xFFFFFF, 190, seconds: 0)),
        ["makeover"] = () => new(0xF7B7D2, 0xFFF1D6, Stripes(faint), FillWith(AmbientParticles.Motes), Ledge(0xE8B070, 320)),

        // Collecting
        ["temple"] = () => new(0x2E6B57, 0x123A38, Rays(new Colour(0.8f, 1, 0.6f, 0.22f), 900), Bushes(0x24604C, 900), Bushes(0x1A4A40, 560))
            { MayMirrorPage = true, AlignsTop = true, Landscape = TempleYard.Landscape, Foreground = [FillWith(AmbientParticles.Motes)] },
        ["ladder"] = () => new(0xFFC94D, 0xFF8C42, Rays(light), Curtains(0xD8304A), Ledge(0xB82840, 260))
            { MayMirrorPage = true, Landscape = ThroneRoom.Landscape, Foreground = [FillWith(AmbientParticles.Motes)] },
        // The throne room in winter
        ["ladder1"] = () => new(0x6CC4F8, 0xE4F8FF, Rays(light), Peaks(0xB4E0FA, 900), Curtains(0x3F7FE4), Ledge(0x3468C8, 260))
            { MayMirrorPage = true, Landscape = ThroneRoom.WinterLandscape, Foreground = [FillWith(AmbientParticles.Snow)] },
        ["vault"] = () => new(0x5C7CFA, 0x1D2B7A, Cogs(Colour.White.Fade(0.1f)), Ledge(0x2E40A0, 300)) { MayMirrorPage = true, Landscape = BankVault.Winners },
        ["goldvault"] = () => new(0xF2B632, 0x7A4A12, Cogs(Colour.White.Fade(0.12f)), Ledge(0xA86A1C, 300))
            { MayMirrorPage = true, Landscape = BankVault.Golden, Foreground = [FillWith(AmbientParticles.Twinkle)] },
        ["balloonrace"] = () => new(0x6EC6FF, 0xFFE9C7, Clouds(), Hills(0xA8DCA0, 520), Hills(0x7CC884, 330)) { Landscape = BalloonMeadow.Landscape },

        // Paths
        ["lavapath"] = () => new(0x4A1020, 0xFF6A3D, Peaks(0x5C2030, 1100), Peaks(0x3C1424, 760), Waves(0xFF8A2E, 300, 24), Waves(0xFFC23E, 200, -18))
            { Landscape = LavaCrossing.Plan.Landscape, Foreground = [FillWith(AmbientParticles.Embers)] },
        ["seedpath"] = () => new(0xA8E063, 0xE8F8B0, Clouds(0.8f), Hills(0x7CC44A, 760), Hills(0x4E9A3A, 520), Dunes(0x8A5A3C, 300))
            { Landscape = BeanStalk.Plan.Landscape },
        ["dogpath"] = () => new(0xB9E3FF, 0xFFF0CC, Clouds(), Bushes(0x8FD07A, 640), Hills(0xB4E08A, 420)) { Landscape = FenceLane.Plan.Landscape },
        ["treasurehunt"] = () => new(0x35C4B5, 0xD4F4DC, Clouds(), Waves(0x2CB4C0, 820), Waves(0x1E9CB0, 700, -20), Dunes(0xF4D9A0, 460))
            { Landscape = TreasureBeach.Landscape },
        ["endless"] = () => new(0xB794F6, 0xFFD1EC, FillWith(AmbientParticles.Twinkle),
            SeaOfClouds(0xE8C8FF, 900, 80), SeaOfClouds(0xFFE0F4, 640, -60), SeaOfClouds(0xFFFFFF, 380)),
        ["rocket"] = () => new(0x101A56, 0x7A4AD8, Glow(new(0.7f, 0.5f, 1, 0.5f), 0, 1900), Hills(0x5C40C0, 420))
            { AlignsTop = true, Landscape = Launchpad.Landscape, Foreground = [FillWith(AmbientParticles.Twinkle)] },
        ["abyssal"] = () => new(0x0E8EB4, 0x06264A, Rays(new Colour(0.6f, 1, 1, 0.2f), 1100),
            Coral(0x0C5A80, 900), Coral(0x0A4468, 620), Dunes(0x083454, 330), FillWith(AmbientParticles.Bubbles))
            { Landscape = Seabed.Landscape, Foreground = Seabed.Foreground() },

        // Water and ice
        // The page replaces the landscape by that of the water in which the player fishes.
        ["fishing"] = () => new(0x7FD3F7, 0xD8F4FF, Clouds(), Bushes(0x6CB88A, 1080),
            Waves(0x4CB4DC, 820), Waves(0x3098C4, 600, -18), Waves(0x1E7FA8, 360))
            { Landscape = FishingWater.LandscapeOf(water: 1) },
        ["glacier"] = () => new(0x4B9BD6, 0xD6F3FF, Peaks(0x9CD0F0, 1200), Peaks(0xC4E8FC, 820), Waves(0x4CA0DC, 420))
            { Landscape = GlacierCrossing.Plan.Landscape, Foreground = [FillWith(AmbientParticles.Snow)] },
        ["voyage"] = () => new(0x3FA7D6, 0xB4E4F4, Clouds(), Waves(0x2C88BC, 760), Waves(0x1C6494, 560, -18), Waves(0x0F3B66, 340))
            { AlignsTop = true, Landscape = VoyageBay.Landscape },

        // Races and rankings
        ["weekrank"] = () => TrophyHall(cup: 0), ["weekrank2"] = () => TrophyHall(cup: 1), ["weekrank3"] = () => TrophyHall(cup: 2),
        ["weekrank4"] = () => TrophyHall(cup: 3), ["weekrank5"] = () => TrophyHall(cup: 4), ["weekrank6"] = () => TrophyHall(cup: 5),
        ["weekclimb"] = () => new(0xFFC84A, 0xE8762A, Rays(light, 420))
            { AlignsTop = true, Landscape = Trophies.Shelves, Foreground = [FillWith(AmbientParticles.Confetti)] },
        ["skyrace"] = () => new(0x59B7FF, 0xF3FBFF, Clouds(), SeaOfClouds(0xE4F4FF, 700, -24), SeaOfClouds(0xFFFFFF, 420, -14))
            { Landscape = SkyCourse.Landscape },
        ["racecar"] = () => new(0xF2495C, 0xFFB08A, Rays(faint), Hills(0x7A3C5C, 620), Crowd(0x5A3A5C, 460), Ledge(0x3A3F5C, 300))
            { Landscape = ToyTrack.Landscape },
        ["arena"] = () => new(0xC7392F, 0x4B1420, Rays(new Colour(1, 0.9f, 0.6f, 0.3f), 700),
            Crowd(0x6A1C28, 700), Crowd(0x4A1420, 540), Ledge(0x8C2430, 320))
            { Landscape = BoxingRing.Landscape },
        ["starcup"] = () => new(0x2A3CA8, 0x8FA4FF, Rays(faint), Ledge(0x262E84, 900))
            { AlignsTop = true, Landscape = StarTerrace.Landscape, Foreground = [FillWith(AmbientParticles.Twinkle)] },
        ["racingstar"] = () => new(0x1A2270, 0x5A78E8, Glow(new(1, 0.96f, 0.8f, 0.5f), 300, 1500), Ledge(0x3E50B8, 700))
            { MayMirrorPage = true, Landscape = CometStairs.Landscape, Foreground = [FillWith(AmbientParticles.Twinkle)] },

        // Teams
        ["teambattle"] = () => new(0xE8543F, 0x5A1F4E, Rays(faint), Peaks(0x8C2C50, 960), Crowd(0x6A2450, 520), Hills(0x4A1840, 320))
            { AlignsTop = true, Landscape = BattleField.Landscape, Foreground = [FillWith(AmbientParticles.Embers)] },
        ["teamtreasure"] = () => new(0x4FB286, 0x1F4D3D, Rays(faint, 900),
            Bushes(0x3C9470, 980), Bushes(0x2C7458, 640), Hills(0x245C48, 340))
            { AlignsTop = true, Landscape = JungleCamp.Landscape, Foreground = [FillWith(AmbientParticles.Motes)] },
        ["ticketbattle"] = () => new(0x6A1C58, 0xFFA64A, Crowd(0x8A2C58, 1330), Crowd(0x6A1E4C, 1210))
            { AlignsTop = true, Landscape = Market.Landscape, Foreground = [FillWith(AmbientParticles.Confetti)] },
        ["heist"] = () => new(0x0D0F2B, 0x2B2E5E, Glow(new(0.5f, 0.5f, 1, 0.35f)), Lasers(0xFF3A5C), Ledge(0x1A1C44, 280))
            { AlignsTop = true, Landscape = Museum.Landscape },
        ["teamleague"] = () => new(0x7C9CFF, 0xF0F4FF, Rays(light), Clouds(0.8f), Ledge(0xA4BCFF, 280)),

        ["minigame"] = () => new(0x9EE6D8, 0xFFF4E0, Tiles(Colour.White.Fade(0.5f)), Ledge(0xFFFFFF, 260)) { Landscape = ClinicRooms.BathroomView },
        ["waitingroom"] = () => new(0xFFF1D8, 0xFFF4E0, Tiles(Colour.White.Fade(0.5f)))
            { Landscape = ClinicRooms.WaitingRoomView, Foreground = [FillWith(AmbientParticles.Motes)] },
    };

    /// <summary>
    /// A view of the table's keys, not a copy, and reading it builds no scenery. Create finds a
    /// recipe for each of these names. It compares them exactly, including upper and lower case,
    /// and throws a KeyNotFoundException for any other name instead of falling back to a plain
    /// background, so a name that comes from elsewhere should be checked against this collection
    /// first. A new entry in the table appears here, and thereby in the picture scene, without
    /// further registration.
    /// </summary>
    public static IReadOnlyCollection<string> Names => all.Keys;

    /// <summary>Creates a scenery, to be put behind everything else on a page.</summary>
    public static Scenery Create(string name) => all[name]();

    /// <summary>The trophy hall, with the cup for which the player competes.</summary>
    static Scenery TrophyHall(int cup) => new(0xFFD54F, 0xE06A1B, Rays(light), FillWith(AmbientParticles.Confetti), Ledge(0xB8501C, 280))
        { AlignsTop = true, Landscape = Trophies.Landscape(cup), Foreground = [FillWith(AmbientParticles.Motes)] };
}
