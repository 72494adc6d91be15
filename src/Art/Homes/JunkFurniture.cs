using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Things that others have left behind. Each stands where something better will be built, and disappears then.</summary>
static class JunkFurniture
{
    const uint Wood = 0xC69A62, Dark = 0x9A7448, Grey = 0xA89888, Cloth = 0xF1EBE0;

    /// <summary>The recipes, each with the thing's radius and the height of its centre.</summary>
    public static readonly Dictionary<string, SceneryPiece> All = new()
    {
        ["crate"] = new(() => Crate(isOpen: false), Radius: 0.42f, CentreHeight: 0.23f),
        ["opencrate"] = new(() => Crate(isOpen: true), 0.48f, 0.26f),
        ["dustsheet"] = new(DustSheet, 0.92f, 0.46f),
        ["brokenchair"] = new(BrokenChair, 0.62f, 0.44f),
        ["boardedwindow"] = new(BoardedWindow, 0.84f),
        ["wiltedplant"] = new(WiltedPlant, 0.56f, 0.36f),
        // Stays in front of Maple House for good
        ["doorstep"] = new(() => Box(0.5f, 0.05f, 0.26f, 0.03f, Dark)
                .Add(Box(0.46f, 0.02f, 0.22f, 0.015f, 0xE2574C).Move(0, 0.05f, 0)),
            0.58f),
        ["puddlebucket"] = SceneryPiece.FromBoard("bucket", size: 0.24f, height: 0.2f),
        ["weeds"] = new(Weeds, 0.36f, 0.2f),
    };

    /// <summary>A crate. An open one has old books in it.</summary>
    static Clay Crate(bool isOpen)
    {
        var crate = Box(0.26f, 0.22f, 0.22f, 0.02f, Wood).Paint(Dark, p => MathF.Abs(MathF.Abs(p.Y) - 0.072f) < 0.01f)
            .Add(Box(0.035f, 0.225f, 0.232f, 0.012f, Dark).Move(0.23f, 0, 0).MirrorX());
        if (isOpen)
        {
            crate = crate.Cut(Box(0.21f, 0.12f, 0.17f, 0.02f, Dark).Move(0, 0.16f, 0), 0.01f)
                .Add(Box(0.05f, 0.17f, 0.12f, 0.015f, 0x5F9AD0).Turn(0, 0, 9).Move(-0.1f, 0.12f, 0))
                .Add(Box(0.045f, 0.15f, 0.12f, 0.015f, 0xD8685C).Move(0.02f, 0.1f, 0))
                .Add(Box(0.04f, 0.16f, 0.11f, 0.015f, 0xE8BC54).Turn(0, 0, -12).Move(0.12f, 0.12f, 0.01f));
        }
        return crate.Move(0, 0.22f, 0);
    }

    /// <summary>A dust sheet over an armchair, which can be guessed by its outline.</summary>
    static Clay DustSheet()
    {
        var form = Box(0.5f, 0.24f, 0.36f, 0.1f, Cloth).Move(0, 0.24f, 0)
            .Blend(Box(0.4f, 0.36f, 0.12f, 0.1f, Cloth).Move(0, 0.52f, -0.24f), 0.16f)
            .Blend(Box(0.1f, 0.34f, 0.32f, 0.09f, Cloth).Move(0.42f, 0.32f, 0).MirrorX(), 0.12f);
        return Solid(Cloth, p =>
        {
            // Towards the floor the sheet gets wider and falls into folds.
            float nearnessToFloor = Math.Clamp(1 - p.Y / 0.42f, 0, 1);
            float fold = 0.045f * nearnessToFloor * MathF.Cos(MathF.Atan2(p.Z, p.X * 0.8f) * 15);
            return form.Distance(p) - fold - 0.03f * nearnessToFloor;
        }, distanceScale: 0.72f)
            // A patch in two colours
            .Paint(0xE07A6C, p => p.Y < 0.5f && p.Z > 0.2f && MathF.Abs(p.X - 0.26f) < 0.09f && MathF.Abs(p.Y - 0.26f) < 0.09f)
            .Paint(0xF4C95A, p => p.Z > 0.2f && MathF.Abs(p.X - 0.26f) < 0.055f && MathF.Abs(p.Y - 0.26f) < 0.055f);
    }

    /// <summary>A chair that leans to one side because a leg is broken. The rest of the leg lies beside it.</summary>
    static Clay BrokenChair()
    {
        Clay Leg(float x, float z, float length) => Rod(new(x, 0.34f, z), new(x * 1.12f, 0.34f - length, z * 1.12f), 0.034f, 0.026f, Dark);
        return Box(0.23f, 0.034f, 0.22f, 0.025f, 0x7FB4B0).Move(0, 0.37f, 0)
            .Add(Leg(0.18f, 0.17f, 0.34f)).Add(Leg(-0.18f, -0.17f, 0.3f)).Add(Leg(0.18f, -0.17f, 0.34f)).Add(Leg(-0.18f, 0.17f, 0.1f))
            .Add(Rod(new(0.19f, 0.38f, -0.2f), new(0.2f, 0.86f, -0.27f), 0.03f, 0.03f, Dark))
            .Add(Rod(new(-0.19f, 0.38f, -0.2f), new(-0.2f, 0.72f, -0.25f), 0.03f, 0.03f, Dark))
            .Add(Rod(new(0.2f, 0.78f, -0.26f), new(-0.16f, 0.66f, -0.25f), 0.032f, 0.032f, 0x7FB4B0))
            .Turn(0, 0, 11).Move(0.04f, 0.03f, 0)
            .Add(Rod(new(-0.36f, 0.03f, 0.26f), new(-0.1f, 0.03f, 0.4f), 0.028f, 0.024f, Dark));
    }

    /// <summary>A boarded-up window, with a little light between the boards.</summary>
    public static Clay BoardedWindow()
    {
        Clay Plank(float y, float turn, uint wood) =>
            Box(0.7f, 0.1f, 0.03f, 0.015f, wood).Add(Ball(0.025f, 0x6A6470).Move(0.6f, 0, 0.03f).MirrorX()).Turn(0, 0, turn).Move(0, y, 0.05f);
        return Box(0.54f, 0.44f, 0.03f, 0, 0x4A5A78)
            .Add(Box(0.6f, 0.5f, 0.045f, 0.02f, Grey).Cut(Box(0.52f, 0.42f, 1, 0.02f, Grey), 0.01f))
            .Add(Plank(0.26f, 7, Wood)).Add(Plank(-0.02f, -9, Dark)).Add(Plank(-0.3f, 4, Wood));
    }

    static Clay WiltedPlant()
    {
        var plant = Cone(0.13f, 0.18f, 0.14f, 0.03f, 0xC8785A).Move(0, 0.14f, 0)
            .Add(Cylinder(0.15f, 0.03f, 0.02f, 0x6A4A34).Move(0, 0.27f, 0));
        for (int i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 1.7f);
            plant = plant
                .Add(Tube(0xA89A5A, 0.022f,
                    new(0, 0.28f, 0), new(0.08f * cos, 0.56f, 0.08f * sin), new(0.22f * cos, 0.6f, 0.22f * sin), new(0.3f * cos, 0.44f, 0.3f * sin)))
                .Add(Ellipsoid(0.05f, 0.1f, 0.035f, i % 2 == 0 ? 0xB9A04Au : 0x9AA650u).Move(0.31f * cos, 0.37f, 0.31f * sin));
        }
        return plant;
    }

    static Clay Weeds() =>
        Rod(new(0, 0, 0), new(0.16f, 0.32f, 0), 0.03f, 0.01f, 0x7FA348).RepeatAround(5)
            .Add(Rod(new(0, 0, 0), new(-0.05f, 0.42f, 0.04f), 0.028f, 0.01f, 0x97B858))
            .Add(Ball(0.05f, 0xE8D8F4).Move(-0.05f, 0.43f, 0.04f));
}
