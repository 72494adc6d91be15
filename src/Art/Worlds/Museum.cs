using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;
using static Tumbletray.Engine.Colour;

namespace Tumbletray.Art;

/// <summary>
/// A museum at night without its front wall: three rooms, one below the other, with a box in each. A rope hangs from the skylight down to
/// the burglar.
/// </summary>
public static class Museum
{
    /// <summary>
    /// Measures inside the museum, where 1 is a hundred UI units. The floor of the lowest room is at 0, and x goes from -5.4 to 5.4.
    /// </summary>
    const float Scale = 1 / 6.3f, MiddleHeight = 5.7f, HalfWidth = 5.4f, HalfDepth = 1.25f, SlabHalfHeight = 0.14f;

    /// <summary>The heights of the upper floors and of the ceiling.</summary>
    const float HallFloor = 3.3f, GalleryFloor = 8.3f, RoofHeight = 10.6f;

    const uint Stone = 0x8088C8, Pale = 0xA8B0E8, White = 0xE4E8FF;

    /// <summary>How far the museum's middle is above the middle of the picture.</summary>
    const float MiddleY = 370;

    static readonly LampLight lamps = new(
        // Moonlight falls through the skylight. The treasury is lit by its own gold.
        Lamp(-1.9f, 7.5f, 1.1f, 0xC8D8FF, strength: 2, range: 5.4f), Lamp(1.9f, 7.5f, 1.1f, 0xC8D8FF, 2, 5.4f),
        Lamp(0, 2.7f, 1.5f, 0xFFBC4A, 5, 6.4f), Lamp(-3.6f, 1.9f, 1, 0xFF9430, 3, 3.6f), Lamp(3.6f, 1.9f, 1, 0xFF9430, 3, 3.6f),
        Lamp(0.7f, 5, 1.7f, 0xFFC890, 3.4f, 2.4f), Lamp(-3.1f, 9.7f, 1, 0xFFC070, 3.6f, 3.6f), Lamp(3.4f, 9.9f, 1, 0x9CB4FF, 1.6f, 3.4f),
        Lamp(-3.2f, 7.3f, 0.5f, 0xB090FF, 2.6f, 3.2f), Lamp(3.2f, 7.3f, 0.5f, 0xB090FF, 2.6f, 3.2f),
        // The lanterns outside, and a light in the street in front of the museum.
        StreetLamp(-1.36f, 0.5f), StreetLamp(1.36f, 0.5f), StreetLamp(-2.5f, -0.5f), StreetLamp(2.5f, -0.5f),
        new(new(0, 0.1f, 2.5f), new(1.5f, 1.2f, 1.5f), 2.2f))
    {
        Sky = new(0.17f, 0.19f, 0.46f), Ground = new(0.11f, 0.08f, 0.24f), Sun = new(0.14f, 0.18f, 0.4f),
    };

    static readonly ClayVista vista = new(elevation: 17, unitSize: 630)
    {
        // The museum's corners are outside its sphere, which FillsCube allows.
        Objects = static () => [PlacePart(Build(), new(0, MiddleHeight, 0), 1 / Scale) with { FillsCube = true }, .. Gold(), .. Town()],
        Shift = new(0, MiddleY), Ground = Street, Light = lamps.Shade, Sky = Sky, Overlay = Moonlight,
    };

    /// <summary>
    /// The height of lawn and pavement, slightly below the lowest floor. Measured from the museum's middle, in units of the landscape.
    /// </summary>
    const float GroundY = -5.86f * Scale;

    /// <summary>The z position where lawn and pavement end, far behind the museum.</summary>
    const float TownEndZ = -2.7f;

    public static readonly Sprite Landscape = Things.SpriteOfVista("museum", vista);

    /// <summary>A plan of the museum, in white chalk on blue paper.</summary>
    public static readonly Sprite Plan = Sprite.Painted("plan of the museum", new(1160, 720), static p =>
    {
        float grid = MathF.Min(GridDistance(p.X, 48), GridDistance(p.Y, 48));
        float outerWalls = MathF.Abs(MathF.Max(MathF.Abs(p.X) - 500, MathF.Abs(p.Y + 10) - 270));
        bool isDoorway = MathF.Abs(p.Y) < 60;
        float innerWalls = isDoorway ? float.MaxValue : MathF.Abs(MathF.Abs(p.X) - 180);
        float walls = MathF.Min(outerWalls, innerWalls);
        var paper = Mix(0x1E3890, 0x2F54BE, p.Y / 720 + 0.5f);
        paper = Mix(paper, 0xFFFFFF, grid < 1.2f ? 0.12f : 0);
        paper = Mix(paper, 0xFFFFFF, walls < 3 ? 0.35f : 0);
        // The upper edge is slightly torn and catches the light.
        float edge = 352 + 5 * MathF.Sin(p.X * 0.021f) + 2 * MathF.Sin(p.X * 0.13f) - p.Y;
        return (edge < 8 ? Mix(paper, 0xFFFFFF, 0.7f) : paper).Fade(Math.Clamp(edge, 0, 1));
    });

    /// <summary>Returns the position of a point of the museum, from the museum's middle.</summary>
    public static Vector2 ToScreen(float x, float y, float z) => vista.ToPicture(new Vector3(x, y - MiddleHeight, z) * Scale) - new Vector2(0, MiddleY);

    /// <summary>Returns the middle and the size of a room's box on the screen. Rooms are counted from 0, from the top down.</summary>
    public static (Vector2 Position, float Size) BoxOf(int room) => room switch
    {
        0 => (ToScreen(-3.3f, GalleryFloor + 0.86f, 0.3f), 190),
        1 => (ToScreen(0, HallFloor + 1.24f, 0.4f), 232),
        _ => (ToScreen(0, 1.42f, 0.4f), 290),
    };

    /// <summary>Returns the two points between which the burglar comes down in a room. Rooms are counted from 0, from the top down.</summary>
    public static (Vector2 Top, Vector2 Bottom) BurglarPathIn(int room) => room switch
    {
        0 => (ToScreen(-1.9f, RoofHeight - 0.1f, 1.35f), ToScreen(-1.9f, GalleryFloor + 1.7f, 1.35f)),
        1 => (ToScreen(0, 8.7f, 1.35f), ToScreen(0, 7.7f, 1.35f)),
        _ => (ToScreen(2.2f, 3.9f, 1.35f), ToScreen(2.2f, 3, 1.35f)),
    };

    /// <summary>A beam of moonlight that falls through the skylight onto the burglar.</summary>
    static Colour Moonlight(Vector2 p)
    {
        // The beam becomes visible below the hole in the gallery's floor.
        var fromHole = p - ToScreen(0, 8.02f, 1.35f) - new Vector2(0, MiddleY + 2);
        float down = -fromHole.Y / 480;
        // The air below the hole glows, too.
        float glowDistance = new Vector2((fromHole.X - 10) / 350, (fromHole.Y + 110) / 165).Length();
        float beam = down is > 0 and < 1
            ? 0.6f * Math.Clamp((1 - MathF.Abs(fromHole.X) / (84 + 270 * down)) * 2.6f, 0, 1) * MathF.Max(1 - down * 1.7f, 0)
            : 0;
        return new(0.76f, 0.84f, 1, beam + 0.4f * MathF.Exp(-glowDistance * glowDistance * 2.5f));
    }

    /// <summary>The moon is right above the skylight.</summary>
    static Colour Sky(Vector2 p)
    {
        float moonDistance = new Vector2(p.X, p.Y - 940).Length();
        float treetops = 590 + 40 * MathF.Abs(MathF.Sin(p.X / 90)) + 26 * MathF.Abs(MathF.Sin(p.X / 41 + 1));
        float moonlight = 0.5f * MathF.Exp(-moonDistance * moonDistance / 120_000);
        var air = Mix(Mix(0x3A3F8C, 0x0B0D2A, Math.Clamp((p.Y - 300) / 960, 0, 1)), new(0.6f, 0.66f, 1), moonlight);
        if (p.Y < treetops) return 0x171A44;
        // About half of the sky's cells have a star.
        var cell = new Vector2(MathF.Floor(p.X / 90), MathF.Floor(p.Y / 90));
        float random = Noise.RandomAt(cell.X, cell.Y);
        var star = (cell + new Vector2(random, random * 7 % 1)) * 90;
        return random > 0.5f && Vector2.Distance(p, star) < 1 + 3 * random ? 0xE4E8FF : air;
    }

    // Squaring the colour makes it deeper.
    static ClayLamp Lamp(float x, float y, float z, uint colour, float strength, float range) =>
        new(new Vector3(x, y - MiddleHeight, z) * Scale, Colour(colour) * Colour(colour) * strength, range * Scale);

    static ClayLamp StreetLamp(float x, float z) => new(new(x, GroundY + 0.56f, z + 0.12f), new(3.2f, 2.2f, 1), 1.3f);

    /// <summary>Pavement in front of the museum, lawn beside it.</summary>
    static Clay Street => Solid(0x3E7E68, static p => MathF.Max(p.Y - GroundY, TownEndZ - p.Z)).Paint(static (p, old) =>
    {
        if (p.Z <= 0.3f) return MathF.Sin(p.X * 7 + MathF.Sin(p.Z * 8) * 1.4f) > 0.4f ? Colour(0x468A70) : old;
        if (p.Z < 0.36f) return Colour(0x9AA2DC);
        if (MathF.Min(GridDistance(p.X, 0.4f), GridDistance(p.Z, 0.4f)) < 0.008f) return Colour(0x5862A8);
        return Colour((MathF.Floor(p.X / 0.4f) + MathF.Floor(p.Z / 0.4f)) % 2 == 0 ? 0x6872B8u : 0x7680C6u);
    });

    /// <summary>The neighbours' houses, which a wide window shows beside the museum. Most lights are off.</summary>
    static IEnumerable<VistaObject> Town()
    {
        SceneryPiece lantern = new(Lantern, Radius: 0.42f, CentreHeight: 0.34f);
        SceneryPiece[] houses =
        [
            new(static () => House(0x7A6CC8, litWindow: (0, 1)), 0.96f, 0.68f),
            new(static () => House(0x5C86C0, litWindow: null), 0.96f, 0.68f),
            new(static () => House(0x9468B0, litWindow: (1, 2)), 0.96f, 0.68f),
        ];
        foreach (int side in (int[])[-1, 1])
        {
            for (int i = 0; i < 4; i++)
            {
                float size = 0.84f + 0.1f * MathF.Sin(i * 2.4f + side);
                yield return houses[(i + (side > 0 ? 1 : 0)) % 3].At(new(side * (1.36f + 0.86f * i), GroundY, -2.1f + 0.12f * (i % 2)), size);
            }
            for (int i = 0; i < 6; i++)
            {
                var position = new Vector3(side * (1.22f + 0.44f * i), GroundY, -1.1f + 0.5f * MathF.Sin(i * 2.3f));
                yield return Trail.Tree.At(position, 0.62f + 0.12f * MathF.Sin(i * 5)) with { Tint = 0x9CA4E8 };
            }
            yield return lantern.At(new(side * 1.36f, GroundY, 0.5f), 1.1f);
            yield return lantern.At(new(side * 2.5f, GroundY, -0.5f), 1.1f);
        }
    }

    static Clay Lantern() =>
        // The bulb's paint is brighter than white, so it glows by itself.
        Rod(default, new(0, 0.5f, 0), 0.022f, 0.016f, 0x343C84)
            .Add(Cylinder(0.07f, 0.03f, 0.01f, 0x343C84).Move(0, 0.03f, 0))
            .Add(Ball(0.075f, 0).Paint(static (_, _) => new(2.5f, 1.8f, 0.8f)).Move(0, 0.56f, 0))
            .Add(Cone(0.09f, 0.02f, 0.03f, 0.01f, 0x343C84).Move(0, 0.65f, 0));

    /// <param name="litWindow">The window in which a light is still on, counted from 0 at the lower left; null if all are dark.</param>
    static Clay House(uint wall, (int Column, int Row)? litWindow) => Box(0.42f, 0.56f, 0.3f, 0.02f, wall).Paint((p, old) =>
        {
            float x = p.X + 0.42f, y = p.Y + 0.56f;
            bool isFront = p.Z >= 0.28f;
            bool isWindow = isFront && GridDistance(x - 0.14f, 0.28f) <= 0.07f && GridDistance(y - 0.2f, 0.36f) <= 0.1f;
            if (!isWindow) return old;
            return ((int)(x / 0.28f), (int)(y / 0.36f)) == litWindow ? new(2.2f, 1.4f, 0.55f) : Colour(0x343C84);
        }).Move(0, 0.56f, 0)
        .Add(Box(0.47f, 0.04f, 0.35f, 0.02f, Pale).Move(0, 1.14f, 0))
        .Add(Box(0.06f, 0.1f, 0.06f, 0.01f, 0x4A52A0).Move(0.24f, 1.26f, 0));

    static Clay Build() => Combine([Frame(), .. Gallery(), .. GreatHall(), .. Treasury()]);

    /// <summary>A piece of the museum. It has to fit into the sphere that <paramref name="middle"/> and <paramref name="radius"/> describe.</summary>
    static VistaObject PlacePart(Clay piece, Vector3 middle, float radius) =>
        new(piece.Move(-middle.X, -middle.Y, -middle.Z).Scale(1 / radius), (middle - new Vector3(0, MiddleHeight, 0)) * Scale, radius * Scale);

    static Clay Floor(float y, uint rgb) => Box(HalfWidth, SlabHalfHeight, HalfDepth + 0.1f, 0.04f, rgb).Move(0, y - SlabHalfHeight, 0);

    static Clay Frame()
    {
        var column = Cylinder(0.24f, RoofHeight / 2, 0.04f, Stone)
            .Paint(0x646CB0, p => MathF.Sin(Angle(p) * 14) > 0.5f).Move(HalfWidth - 0.14f, RoofHeight / 2, HalfDepth - 0.05f);
        var skylightFrame = Ring(0.78f, 0.1f, 0).Gold().Move(0, RoofHeight + 0.56f, 0.2f);
        return Box(HalfWidth, RoofHeight / 2, 0.1f, 0, Stone).Move(0, RoofHeight / 2, -HalfDepth).Paint((p, _) => Wall(p))
            .Add(Box(0.14f, RoofHeight / 2, HalfDepth, 0.02f, 0x4A52A0).Move(HalfWidth - 0.1f, RoofHeight / 2, 0).MirrorX()).Add(column.MirrorX())
            .Add(Floor(0, 0x7A5A34))
            .Add(Floor(HallFloor, Stone).Paint((p, old) => p.Y > HallFloor - 0.05f ? Tiles(p, 0xDDE2FF, 0x7A82CC) : old))
            // The hole in the gallery's floor, through which the burglar comes down
            .Add(Floor(GalleryFloor, Stone).Paint((p, old) => p.Y > GalleryFloor - 0.05f ? Tiles(p, 0xF0C890, 0xB87C50) : old)
                .Cut(Cylinder(0.72f, 1, 0, 0x5A4038).Move(0, GalleryFloor, 0.25f)))
            // The cornice and the roof
            .Add(Box(HalfWidth + 0.14f, 0.2f, HalfDepth + 0.2f, 0.05f, Stone)
                .Paint(0x646CB0, p => p.Z > HalfDepth && GridDistance(p.X, 0.4f) < 0.08f).Move(0, RoofHeight + 0.16f, 0))
            .Add(Box(HalfWidth + 0.26f, 0.09f, HalfDepth + 0.3f, 0.04f, Pale)
                .Paint(0x4A54A4, p => p.Y >= 0.07f)
                .Paint(0x343C84, p => p.Y >= 0.07f && MathF.Min(GridDistance(p.X, 0.9f), GridDistance(p.Z, 0.7f)) < 0.025f)
                .Move(0, RoofHeight + 0.44f, 0))
            .Cut(Cylinder(0.74f, 2, 0, 0x2A2F6A).Move(0, RoofHeight, 0.2f)).Add(skylightFrame);
    }

    static Vector3 Tiles(Vector3 p, uint even, uint odd)
    {
        int column = (int)MathF.Floor(p.X / 0.6f + 0.5f);
        int row = (int)MathF.Floor(p.Z / 0.6f);
        return Colour(((column + row) & 1) == 0 ? even : odd);
    }

    static Vector3 Wall(Vector3 p)
    {
        if (p.Y > GalleryFloor)
        {
            if (p.Y < GalleryFloor + 0.45f) return Colour(0x9A6A4C);
            bool isStripe = GridDistance(p.X, 0.5f) < 0.05f;
            return Colour(isStripe ? 0x4C9CA4u : 0x3C808Cu);
        }
        if (p.Y > HallFloor)
        {
            if (p.Y < HallFloor + 0.8f) return Colour(0x46388C);
            bool isDiamond = GridDistance(p.X, 0.7f) + 0.7f * GridDistance(p.Y, 0.7f) < 0.1f;
            return Colour(isDiamond ? 0x7C70DCu : 0x5A4CB4u);
        }
        bool isJoint = MathF.Min(GridDistance(p.X, 1.1f), GridDistance(p.Y - 0.1f, 1.1f)) < 0.03f;
        return Colour(isJoint ? 0x5A5070u : 0xA89CB8u);
    }

    /// <summary>A thing in this size, standing on a floor.</summary>
    static Clay PlaceOnFloor(Clay thing, float size, float x, float floor, float z, float turn = 0) =>
        thing.Turn(0, turn, 0).Scale(size).Move(x, floor - size * FootOf(thing), z);

    static Clay PlaceOnFloor(string thing, float size, float x, float floor, float z, float turn = 0) =>
        PlaceOnFloor(Things.RecipeOf(thing), size, x, floor, z, turn);

    /// <summary>
    /// Returns the height of a thing's lowest point, from -1 to 0. It moves a horizontal grid of points up until one of them touches the thing.
    /// </summary>
    static float FootOf(Clay thing)
    {
        float y = -1;
        for (float nearest = 0; y < 0; y += MathF.Max(nearest * 0.7f, 0.01f))
        {
            nearest = float.MaxValue;
            for (int i = 0; i < 121; i++) nearest = MathF.Min(nearest, thing.Distance(new(i % 11 * 0.16f - 0.8f, y, i / 11 * 0.16f - 0.8f)));
            if (nearest < 0.02f) break;
        }
        return y;
    }

    static Clay Painting(float x, float y, float halfWidth, float halfHeight, uint background, string thing, float size) =>
        Box(halfWidth, halfHeight, 0.05f, 0.01f, background).Add(Things.RecipeOf(thing).Scale(size).Stretch(1, 1, 0.25f).Move(0, 0, 0.06f))
            // The frame
            .Add(Box(halfWidth + 0.12f, halfHeight + 0.12f, 0.1f, 0.05f, 0).Cut(Box(halfWidth - 0.02f, halfHeight - 0.02f, 1, 0.02f, 0)).Gold())
            .Move(x, y, -HalfDepth + 0.16f);

    static Clay Pedestal(float x, float floor, float z, float halfWidth, float height) =>
        Box(halfWidth, height / 2, halfWidth * 0.7f, 0.04f, Pale).Move(x, floor + height / 2, z)
            .Add(Box(halfWidth + 0.12f, 0.07f, halfWidth * 0.7f + 0.12f, 0.03f, White).Move(x, floor + height, z))
            .Add(Box(halfWidth + 0.12f, 0.08f, halfWidth * 0.7f + 0.12f, 0.03f, White).Move(x, floor + 0.08f, z));

    static Clay[] Gallery() =>
    [
        Pedestal(-3.3f, GalleryFloor, 0.1f, 0.8f, 0.14f),
        Painting(-1.5f, GalleryFloor + 0.95f, 0.42f, 0.42f, 0xF0C070, "fish_goldfish", 0.36f),
        Painting(1.5f, GalleryFloor + 0.95f, 0.42f, 0.42f, 0x8CC8E8, "sailboat", 0.34f),
        PlaceOnFloor(Companions.SleepingGuard(), 0.95f, 3.4f, GalleryFloor, 0.1f),
    ];

    static Clay[] GreatHall() =>
    [
        Pedestal(0, HallFloor, 0.2f, 1.1f, 0.3f),
        Painting(-3.1f, HallFloor + 2.55f, 0.95f, 1.1f, 0x7CB8A0, "duck", 0.8f), Painting(3.1f, HallFloor + 2.55f, 0.95f, 1.1f, 0xE89A8A, "biscuit", 0.8f),
        PlaceOnFloor("column", 0.55f, -4.1f, HallFloor, 0.3f), PlaceOnFloor("teapot", 0.5f, -4.1f, HallFloor + 1, 0.3f, 20),
        PlaceOnFloor("column", 0.55f, 4.1f, HallFloor, 0.3f), PlaceOnFloor("cup_emerald", 0.5f, 4.1f, HallFloor + 1, 0.3f),
    ];

    static Clay[] Treasury() =>
    [
        // A round steel frame with golden rivets on the back wall, like that of a vault's door
        Ring(1.36f, 0.17f, 0).Turn(90, 0, 0).Steel()
            .Add(Ball(0.1f, 0).Gold().Move(1.36f, 0.17f, 0).RepeatAround(12).Turn(90, 0, 0))
            .Move(0, 1.2f, -HalfDepth + 0.15f),
        PlaceOnFloor("goldbars", 0.62f, -2.6f, 0.3f, 0.5f, 20), PlaceOnFloor("double_crown", 0.55f, 2.3f, 0.35f, 0.5f, -14),
        PlaceOnFloor("gemred", 0.34f, -4, 0.95f, 0), PlaceOnFloor("gemblue", 0.34f, 3.5f, 0.85f, 0.1f),
    ];

    /// <summary>One heap in the middle and one on each side. They are separate things, because so many coins take long to draw.</summary>
    static VistaObject[] Gold()
    {
        var side = Combine(Heap(1.4f, 1.1f, 0.7f, 70));
        return
        [
            PlacePart(InsideMuseum(Combine(Heap(3.3f, 0.5f, 0.95f, 200))), default, 3.5f),
            PlacePart(InsideMuseum(side.Move(-4, 0, -0.5f)), new(-4, 0.2f, -0.5f), 1.55f),
            PlacePart(InsideMuseum(side.Move(4, 0, -0.5f)), new(4, 0.2f, -0.5f), 1.55f),
        ];

        static Clay InsideMuseum(Clay heap) => heap.Intersect(Box(HalfWidth - 0.2f, 2, HalfDepth + 0.05f, 0, 0).Move(0, 1.95f, 0));
    }

    static IEnumerable<Clay> Heap(float halfWidth, float height, float halfDepth, int coinCount)
    {
        // The heap is built at half its size and doubled at the end, because coins find the surface only within 2 units of the middle.
        var radii = new Vector3(halfWidth, height, halfDepth) / 2;
        var coin = Cylinder(0.085f, 0.018f, 0.01f, 0xFFC22A).Paint(0xFFE27A, p => Radius(p) < 0.05f).Turn(90, 0, 0);
        Clay[] variants = [coin.Turn(-16, 12, 0), coin.Turn(20, -14, 0), coin.Turn(5, 24, 0)];
        var heap = Ellipsoid(radii.X, radii.Y, radii.Z, 0xE8961A);
        return SphereDirections(coinCount * 2).Where(static direction => direction.Y > 0)
            .Select((direction, i) => PlaceOnSurface(heap, variants[i % 3], direction * radii * 1.1f, to: default, spin: 0))
            .Prepend(heap).Select(static piece => piece.Scale(2));
    }
}
