using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>The rooms of the clinic. They are as high as the screen and continue to both sides.</summary>
static class ClinicRooms
{
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["cabindoor"] = CabinDoor,
    };

    /// <summary>The cabins on both floors of the waiting room: the height of their middles, and half their widths and heights.</summary>
    const float
        UpperY = 0.615f, UpperHalfWidth = 0.1f, UpperHalfHeight = 0.15f,
        LowerY = 0.215f, LowerHalfWidth = 0.135f, LowerHalfHeight = 0.185f;

    public static readonly Sprite
        TubView = Things.SpriteOfVista("tub", RepeatableView(Tub), new(ClinicArt.CloseUpSize, 1100)),
        FoamView = Things.SpriteOfVista("foam", RepeatableView(Foam), new(ClinicArt.CloseUpSize)),
        BathroomView = Things.SpriteOfVista("bathroom", new(elevation: 0, unitSize: 1080) { Objects = static () => [], Ground = Bathroom() }),
        WaitingRoomView = Things.SpriteOfVista("waiting room", new(elevation: 0, unitSize: 1080)
        {
            Objects = static () =>
            [
                .. new VistaObject(Cabins(), default) { FillsCube = true }.RepeatSideways(distance: 2),
                .. ClosedDoors(), new(Seats(), default) { FillsCube = true },
            ],
            Ground = Floor(), Sky = static _ => 0xFFF1D8,
        });

    /// <summary>Tiles like cushions, with sunlight from the upper left.</summary>
    static Clay Bathroom() => Tiles(0.2f, 0x9ADFD3, 0x8FD8CB, 0x7CC9BC).Move(0, 0, -0.5f).Paint((p, tile) =>
        Vector3.Lerp(tile, new(1, 0.98f, 0.84f), 0.42f * Math.Clamp(1.1f - new Vector2(p.X + 0.3f, (p.Y - 0.5f) * 0.7f).Length() * 1.5f, 0, 1)));

    /// <summary>
    /// A view as wide as a close-up that can be repeated sideways. The place is built three times, so that light and shadow from its
    /// neighbours are right.
    /// </summary>
    static ClayVista RepeatableView(Func<Clay> recipe) => new(elevation: 0, unitSize: ClinicArt.CloseUpSize / 2)
    {
        Objects = () =>
        {
            var clay = recipe();
            return [.. Enumerable.Range(-1, 3).Select(i => new VistaObject(clay, new(2 * i, 0, 0)) { FillsCube = true })];
        },
    };

    /// <summary>The edge of a tub full of foam. Animals that have moved out of a patient sit behind it.</summary>
    static Clay Tub()
    {
        const uint white = 0xFFFFFF, mint = 0x3FC4B2;
        var foam = Suds(rows: 2, up: 0.08f, forward: -0.08f).Move(0, 0.02f, 0.09f);
        return foam.Add(Box(1.2f, 0.045f, 0.1f, 0.04f, white).Move(0, -0.035f, 0.16f))
            .Add(Box(1.2f, 0.3f, 0.1f, 0.05f, mint).Move(0, -0.36f, 0.13f));
    }

    /// <summary>Foam down to the lower edge, so that several pictures below each other are a wall of foam.</summary>
    static Clay Foam() => Suds(rows: 11, up: -0.095f, forward: 0.012f).Move(0, 0.05f, 0).Add(Box(1.2f, 0.5f, 0.04f, 0.03f, 0xFFFFFF).Move(0, -0.5f, 0));

    /// <summary>Rows of bubbles. Eight bubbles are as wide as half the picture, so the rows continue in the next one.</summary>
    /// <param name="up">How much higher each row is than the one before.</param>
    /// <param name="forward">How much nearer to the viewer each row is than the one before.</param>
    static Clay Suds(int rows, float up, float forward)
    {
        const int bubblesPerRow = 18;
        const float middleBubble = (bubblesPerRow - 1) / 2f;
        float[] radii = [0.1f, 0.066f, 0.086f, 0.058f, 0.094f, 0.074f, 0.062f, 0.09f];
        return Repeat(rows * bubblesPerRow, i =>
        {
            int row = i / bubblesPerRow, along = i % bubblesPerRow;
            float radius = radii[(along + row * 3) % radii.Length];
            return Ellipsoid(radius, radius, 0.6f * radius, 0xFFFFFF).ShadeByDirection(0x62BCEC, 0xCCECFC, 0xFFFFFF)
                .Move((along - middleBubble + 0.5f * (row % 2)) / 8, up * row + 0.3f * (radius - 0.08f), forward * row + 0.5f * radius);
        });
    }

    /// <summary>The floor rises towards the back, where its tiles get smaller. A rug lies where the next patient sits.</summary>
    static Clay Floor()
    {
        Vector3 cream = Colour(0xEBDCC4);
        Vector3 mint = Colour(0x8FCFC4);
        Vector3 rug = Colour(0xF6E8D4);
        Vector3 ring = Colour(0xF29CAE);
        var up = Vector3.Normalize(new(0, 0.85f, 1.04f)); // the floor's normal
        // The floor ends below the wall, so that it isn't visible in the cabins.
        return Solid(0, p => MathF.Max(Vector3.Dot(p - new Vector3(0, 0.02f, -0.35f), up), -0.33f - p.Z)).Paint((p, _) =>
        {
            // The position on the floor as seen in perspective
            float distance = 1 / (0.62f - p.Y);
            float across = p.X * distance;
            float rugDistance = new Vector2(p.X / 0.45f, (p.Y + 0.8f) / 0.215f).Length(); // the distance from the rug's middle, where 1 is its edge
            if (rugDistance < 1) return rugDistance is > 0.93f or < 0.8f and > 0.6f ? ring : rug;
            return (((int)MathF.Floor(across * 9 + 0.5f) + (int)MathF.Floor(distance * 13)) & 1) == 0 ? cream : mint;
        });
    }

    /// <summary>Cabins on two floors. The picture can be repeated sideways.</summary>
    static Clay Cabins()
    {
        const uint wall = 0xFFF1D8, mint = 0x5CCDBD, wood = 0xE2A266;
        var cabins = Box(1.2f, 0.6f, 0.1f, 0.02f, wall).Move(0, 0.55f, -0.42f).Paint(0xFFE6C4, p => GridDistance(p.X, 0.0833333f) < 0.003f);
        for (int i = -5; i < 5; i++) cabins = CutCabin(cabins, i * 0.25f + 0.125f, UpperY, UpperHalfWidth, UpperHalfHeight);
        for (int i = -3; i <= 3; i++) cabins = CutCabin(cabins, i / 3f, LowerY, LowerHalfWidth, LowerHalfHeight);
        var ledge = Box(1.2f, 0.022f, 0.1f, 0.018f, wood).Add(Box(1.2f, 0.012f, 0.09f, 0.01f, mint).Move(0, -0.03f, 0));
        return cabins.Add(ledge.Move(0, 0.44f, -0.28f)).Add(ledge.Move(0, 0.005f, -0.28f))
            // Panelling below the cabins
            .Add(Box(1.2f, 0.14f, 0.06f, 0.02f, 0xF6DDB4).Paint(0xE8C898, p => GridDistance(p.X, 1 / 6f) < 0.004f).Move(0, -0.12f, -0.26f));
    }

    /// <summary>Nobody waits in the cabins beside the screen, so their doors are closed.</summary>
    static IEnumerable<VistaObject> ClosedDoors()
    {
        // Half a door's height in its recipe, which has to fit into a sphere of radius 1
        const float halfHeight = 0.8f;
        Clay upper = Door(UpperHalfWidth / UpperHalfHeight * halfHeight), lower = Door(LowerHalfWidth / LowerHalfHeight * halfHeight);
        for (int i = 2; i < 12; i++)
            foreach (float side in (float[])[-1, 1])
            {
                int tint = i % 2 == 0 ? 0xCDEBDD : 0xF8DEC6;
                yield return new(upper, new(side * (i * 0.25f + 0.125f), UpperY, -0.345f), UpperHalfHeight / halfHeight) { Tint = tint };
                yield return new(lower, new(side * i / 3f, LowerY, -0.345f), LowerHalfHeight / halfHeight) { Tint = tint };
            }

        static Clay Door(float halfWidth) =>
            Box(halfWidth, halfHeight - halfWidth / 2, 0.05f, 0.02f, 0xFFFFFF).Move(0, -halfWidth / 2, 0)
                .Add(Cylinder(halfWidth, 0.05f, 0.02f, 0xFFFFFF).Turn(90, 0, 0).Move(0, halfHeight - halfWidth, 0))
                .Paint(0xD4D8DC, p => GridDistance(p.X, halfWidth / 2) < 0.012f)
                .Add(Ring(0.2f, 0.04f, 0xFFFFFF).Turn(90, 0, 0).Move(0, halfHeight - halfWidth, 0.05f))
                .Add(Cylinder(0.18f, 0.06f, 0.01f, 0x5A8C94).Turn(90, 0, 0).Move(0, halfHeight - halfWidth, 0))
                .Add(Ball(0.07f, 0).Gold().Move(halfWidth * 0.7f, -0.2f, 0.08f));
    }

    /// <summary>A chair for the next patient, and stools for the last two who were cured.</summary>
    static Clay Seats()
    {
        const uint mint = 0x5CCDBD, wood = 0xE2A266, pink = 0xFF8FA8;
        var stool = Cylinder(0.15f, 0.028f, 0.025f, mint)
            .Add(Cone(0.07f, 0.1f, 0.05f, 0.02f, 0xFFFFFF).Move(0, -0.075f, 0))
            .Add(Cylinder(0.11f, 0.014f, 0.012f, wood).Move(0, -0.13f, 0)).Turn(18, 0, 0);
        var chair = Box(0.25f, 0.27f, 0.05f, 0.05f, pink).Turn(-6, 0, 0).Move(0, 0.26f, -0.12f) // back
            .Add(Ellipsoid(0.15f, 0.09f, 0.06f, 0xFFB4C4).Move(0, 0.48f, -0.07f)) // headrest
            .Add(Cylinder(0.31f, 0.05f, 0.045f, pink).Turn(18, 0, 0)) // seat
            // The foot
            .Add(Cylinder(0.2f, 0.05f, 0.02f, 0).Steel().Turn(18, 0, 0).Move(0, -0.08f, -0.02f))
            .Add(Cylinder(0.3f, 0.025f, 0.02f, 0).Steel().Turn(18, 0, 0).Move(0, -0.14f, 0))
            // Armrests on posts
            .Add(Rod(new(0.29f, 0.12f, 0.12f), new(0.27f, 0.18f, -0.1f), 0.04f, 0.04f, 0xFFB4C4)
                .Add(Rod(new(0.285f, 0.12f, 0.06f), new(0.27f, 0, 0.04f), 0.022f, 0.022f, 0xB8C6E4)).MirrorX());
        return stool.Move(0.345f, -0.33f, 0.1f).MirrorX().Add(chair.Move(0, -0.62f, 0.34f));
    }

    /// <summary>Cuts a cabin with a round top into a wall and frames it.</summary>
    static Clay CutCabin(Clay wall, float x, float y, float halfWidth, float halfHeight)
    {
        var opening = Box(halfWidth, halfHeight - halfWidth / 2, 0.2f, 0.02f, 0x3E9E94).Move(0, -halfWidth / 2, 0)
            .Add(Cylinder(halfWidth, 0.2f, 0.01f, 0x3E9E94).Turn(90, 0, 0).Move(0, halfHeight - halfWidth, 0));
        return wall.Cut(opening.Move(x, y, -0.28f), 0.012f)
            .Add(Arc(halfWidth + 0.008f, 0.011f, 0, 180, 0x5CCDBD)
                .Add(Rod(new(halfWidth + 0.008f, 0, 0), new(halfWidth + 0.008f, halfWidth - 2 * halfHeight, 0), 0.011f, 0.011f, 0x5CCDBD).MirrorX())
                .Move(x, y + halfHeight - halfWidth, -0.325f));
    }

    /// <summary>A tiled wall that faces the viewer.</summary>
    static Clay Tiles(float side, uint even, uint odd, uint gaps)
    {
        float halfTile = side / 2 - 0.003f;
        return Solid(even, p => p.Z + 0.006f * MathF.Pow(Math.Clamp(1 - EdgeDistance(p) / 0.012f, 0, 1), 2), distanceScale: 0.7f).Paint((p, _) =>
        {
            if (EdgeDistance(p) < 0.002f) return Colour(gaps);
            int column = (int)MathF.Round(p.X / side);
            int row = (int)MathF.Round(p.Y / side);
            return Colour((column + row) % 2 == 0 ? even : odd);
        });

        // The distance from the nearest edge of the tile at that point.
        float EdgeDistance(Vector3 p) => halfTile - MathF.Max(GridDistance(p.X, side), GridDistance(p.Y, side));
    }

    /// <summary>A door over which a patient can look. It is white, so that it can be tinted.</summary>
    static Clay CabinDoor() =>
        Box(0.84f, 0.62f, 0.08f, 0.06f, 0xFFFFFF).Paint(0xD8DCE4, p => GridDistance(p.X, 0.28f) < 0.014f)
            .Add(Box(0.9f, 0.07f, 0.1f, 0.05f, 0xFFFFFF).Move(0, 0.6f, 0.04f))
            .Add(Box(0.9f, 0.06f, 0.1f, 0.05f, 0xFFFFFF).Move(0, -0.5f, 0.04f));
}
