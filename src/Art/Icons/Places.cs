/*
 * Builds the icons of places as solids put together from boxes, rods, balls and plates, and offers
 * them by name. A caller picks a recipe from the table and calls it, and only then is the shape
 * built. X runs to the right, Y up and Z towards the viewer. A transform applies to what stands
 * before it in its chain, so a Move or Scale at the end fits the whole icon, while one inside Add
 * places a single piece. Some recipes borrow shapes from Rewards and Signs, so a change there
 * shows here too.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Icons of places to which buttons lead: home, shop, team, album, calendar, letters.</summary>
static class Places
{
    /// <summary>
    /// The getter makes a new dictionary at each read, so keep the result when looking up several
    /// icons.
    /// </summary>
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["album"] = Album,
        ["calendar"] = Calendar,
        ["house"] = House,
        ["mail"] = Mail,
        ["shop"] = Shop,
        ["team"] = Team,
    };

    const uint White = 0xFFFFFF, Red = 0xF5333F, Blue = 0x2F8BFF;

    /// <summary>
    /// The roof is a rod in the plane Z = 0. Stretch widens its radius of 0.13 to about 0.6 along
    /// Z, past the walls at 0.5, and MirrorX gives the second slope.
    /// </summary>
    static Clay House() =>
        Box(0.58f, 0.42f, 0.5f, 0.06f, 0xFFF0D0).Move(0, -0.44f, 0)
            .Add(Plate(0.46f, 0.04f, 0xFFF0D0, new(-0.56f, 0), new(0, 0.54f), new(0.56f, 0)).Move(0, -0.04f, 0)) // gable
            .Add(Rod(new(0, 0.6f, 0), new(0.78f, -0.08f, 0), 0.13f, 0.13f, Red).Stretch(1, 1, 4.6f).MirrorX()) // roof
            .Add(Box(0.13f, 0.26f, 0.13f, 0.04f, White).Move(0.42f, 0.56f, -0.1f)) // chimney
            .Add(Box(0.17f, 0.28f, 0.08f, 0.07f, 0xB0602C).Move(-0.02f, -0.58f, 0.5f)) // door with a knob
            .Add(Ball(0.045f, 0).Gold().Move(0.08f, -0.58f, 0.6f))
            .Add(Rewards.Heart().Scale(0.18f).Move(0, 0.14f, 0.5f))
            .Add(Box(0.07f, 0.16f, 0.16f, 0.05f, 0x5CC8FF).Move(0.57f, -0.4f, 0)) // window in the side wall
            .Add(Ellipsoid(0.22f, 0.2f, 0.2f, 0x48C050).Move(0.48f, -0.72f, 0.54f)) // bushes
            .Add(Ellipsoid(0.2f, 0.17f, 0.18f, 0x48C050).Move(-0.5f, -0.74f, 0.54f))
            .Move(0, 0.04f, 0).Scale(0.91f);

    static Clay Shop()
    {
        // i runs from -2 to 2, and -1 % 2 is -1 in C#, so the test against 0 gives red, white,
        // red, white, red. At the lower ends the radius of 0.19 is more than half the spacing of
        // 0.36, which closes the gaps.
        var awning = Combine(Enumerable.Range(-2, 5)
            .Select(i => Rod(new(i * 0.34f, 0.5f, -0.1f), new(i * 0.36f, 0.14f, 0.5f), 0.14f, 0.19f, i % 2 == 0 ? Red : White)));
        return Box(0.7f, 0.24f, 0.4f, 0.06f, 0xE89A48).Paint(0xB8682C, p => MathF.Abs(MathF.Sin(p.X * 9)) < 0.12f).Move(0, -0.62f, 0.1f)
            .Add(Box(0.78f, 0.07f, 0.48f, 0.05f, 0xFFD08A).Move(0, -0.36f, 0.1f)) // counter
            .Add(Rod(new(0.66f, -0.4f, 0.3f), new(0.66f, 0.2f, 0.3f), 0.07f, 0.07f, White).MirrorX()) // posts
            .Add(Box(0.7f, 0.5f, 0.06f, 0.04f, 0xFFE9A8).Move(0, 0, -0.3f)) // back wall
            .Add(Rewards.Coin().Scale(0.24f).Turn(-10, 10, 0).Move(-0.34f, -0.08f, 0.4f))
            .Add(Rewards.Gift().Scale(0.24f).Move(0.3f, -0.1f, 0.34f))
            .Add(awning.Move(0, 0.16f, 0))
            .Move(0, 0.02f, -0.1f).Scale(0.95f);
    }

    static Clay Team()
    {
        // The cut takes away all below Y = -0.84, so the shoulders end flat. The hair is a larger
        // ball around the head, opened in front by a third ball to free the face.
        static Clay Friend(uint skin, uint hair, uint shirt) =>
            Ellipsoid(0.5f, 0.42f, 0.34f, shirt).Move(0, -0.66f, 0).Cut(Box(1, 0.4f, 1, 0, shirt).Move(0, -1.24f, 0), 0.05f)
                .Add(Ball(0.42f, skin).Face(0, -0.08f, 1.1f))
                .Add(Ball(0.47f, hair).Cut(Ball(0.5f, hair).Move(0, -0.24f, 0.36f), 0.04f));
        return Friend(0xFFD0A0, 0xE87A24, 0xFF4F94)
            .Add(Ball(0.18f, 0xE87A24).Move(0, 0.5f, -0.06f)) // bun
            .Scale(0.92f).Turn(0, 24, 0).Move(-0.44f, 0.2f, -0.34f)
            .Add(Friend(0xB87848, 0x3A2430, Blue).Turn(0, 12, 0).Move(0.32f, 0, 0.24f))
            .Move(0, 0.1f, 0).Scale(0.98f);
    }

    static Clay Album() =>
        Box(0.66f, 0.8f, 0.2f, 0.06f, White).Move(0.04f, 0, 0)
            .Add(Box(0.72f, 0.86f, 0.07f, 0.06f, 0x8A3CF0).Move(0, 0, 0.2f))
            .Add(Box(0.72f, 0.86f, 0.07f, 0.06f, 0x8A3CF0).Move(0, 0, -0.2f))
            .Add(Box(0.1f, 0.86f, 0.27f, 0.08f, 0x6A24C8).Move(-0.66f, 0, 0)) // spine
            .Add(Box(0.46f, 0.5f, 0.05f, 0.04f, White) // photo on the cover
                .Add(Box(0.38f, 0.36f, 0.06f, 0.03f, 0x6CD4FF).Move(0, 0.06f, 0.01f))
                .Turn(0, 0, 6).Move(0.08f, 0.06f, 0.28f))
            .Add(Star(0).Gold().Scale(0.36f).Move(0.08f, 0.12f, 0.34f))
            .Scale(0.9f);

    static Clay Calendar()
    {
        // The limits keep the squares below the red header, which starts at Y = 0.26, and the
        // caller's test of Z keeps them on the front.
        static bool IsDaySquare(float x, float y) =>
            MathF.Abs(x) < 0.56f && y is < 0.14f and > -0.56f
            && GridDistance(x, 0.36f) < 0.1f && GridDistance(y + 0.2f, 0.34f) < 0.1f;
        return Box(0.74f, 0.7f, 0.2f, 0.12f, White).Paint(Red, p => p.Y > 0.26f)
            .Paint(0xB4C0DC, p => p.Z > 0.1f && IsDaySquare(p.X, p.Y))
            .Add(Rod(new(0.38f, 0.6f, 0.1f), new(0.38f, 0.84f, 0.1f), 0.1f, 0.1f, 0).Steel().MirrorX()) // rings that hold the pages
            .Add(Signs.Tick().Scale(0.5f).Move(0.1f, -0.2f, 0.26f))
            .Move(0, -0.08f, 0);
    }

    static Clay Mail() =>
        Box(0.88f, 0.6f, 0.18f, 0.1f, 0xFFF4DC)
            .Add(Plate(0.08f, 0.05f, 0xFFDFA4, new(-0.84f, 0.56f), new(0.84f, 0.56f), new(0, -0.2f)).Move(0, 0, 0.16f)) // flap of the envelope
            .Add(Rewards.Heart().Scale(0.3f).Move(0, -0.02f, 0.26f));
}
