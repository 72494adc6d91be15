using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// The equipment of the hundred racers who cross lava or ice, other things along their path, and the seedling that climbs the bean stalk.
/// </summary>
static class LeaperEquipment
{
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["leap_boot"] = () => Boot(0xFFC21F, 0x3A2A3C, 0xFFF0B0),
        ["leap_boot_red"] = () => Boot(0xF5333F, 0x7A1C34, 0xFFFFFF),
        ["leap_hand"] = () => Mitten(0xFFC21F, 0xFFF0B0),
        ["leap_hand_red"] = () => Mitten(0xF5333F, 0xFFFFFF),
        ["helmet_red"] = () => Helmet(0xF5333F),
        ["helmet_blue"] = () => Helmet(0x2F8BFF),
        ["helmet_green"] = () => Helmet(0x2FB85A),
        ["helmet_purple"] = () => Helmet(0x8A5AF0),
        ["helmet_gold"] = () => Helmet(0xFFC21F),
        ["woolcap_red"] = () => Cap(0xF5333F, 0xFFFFFF),
        ["woolcap_blue"] = () => Cap(0x2F7BF0, 0xFFE23A),
        ["woolcap_green"] = () => Cap(0x22A854, 0xFFFFFF),
        ["woolcap_purple"] = () => Cap(0x8A3CF0, 0xFFB8E0),
        ["woolcap_gold"] = () => Cap(0xFF9A1F, 0xFFFFFF),
        ["seedling"] = BeanStalk.Seedling,
        ["coinpot"] = () => CoinPot(0x5A3CD8, 0x7C5CF8),
        ["coinpot_ice"] = () => CoinPot(0xE8304A, 0xFF5A6C),
        ["splash_lava"] = () => Splash(0xFF7A1E, 0xFFD24A),
        ["splash_water"] = () => Splash(0x4CB8E8, 0xDCF4FF),
        ["rowboat"] = RowBoat,
        ["score_stone"] = () => Board(0x3A2A48, 0x9C8CAC),
        ["score_wood"] = () => Board(0x8A5630, 0xE0A868),
    };

    /// <summary>Like <see cref="Parts.TurnToPlayer"/>, but the piece is still seen a little from the side and from above.</summary>
    static Clay TurnAlmostToPlayer(this Clay piece) => piece.Turn(0, 18, 0).Turn(-8, 0, 0);

    static Clay Boot(uint rubber, uint sole, uint cuff) =>
        Rod(new(0, 0.4f, -0.1f), new(0, -0.4f, -0.1f), 0.38f, 0.34f, rubber)
            .Blend(Ellipsoid(0.4f, 0.34f, 0.6f, rubber).Move(0, -0.5f, 0.2f), 0.12f)
            // Open at the top, flat below
            .Cut(Box(1, 0.3f, 1, 0, 0x3A2A3C).Move(0, 0.86f, 0)).Cut(Box(1, 0.3f, 1.4f, 0, sole).Move(0, -1.06f, 0))
            .Add(Ring(0.37f, 0.11f, cuff).Move(0, 0.52f, -0.1f))
            .Add(Ellipsoid(0.46f, 0.12f, 0.66f, sole).Move(0, -0.74f, 0.18f)).TurnAlmostToPlayer();

    static Clay Mitten(uint wool, uint cuff) =>
        Ball(0.56f, wool).Move(0, 0.12f, 0)
            .Add(Ellipsoid(0.2f, 0.3f, 0.22f, wool).Turn(0, 0, -40).Move(0.5f, 0.06f, 0.1f)) // thumb
            .Add(Ring(0.36f, 0.17f, cuff).Move(0, -0.46f, 0));

    /// <summary>A fire helmet, with a brim that is longer at the back, a ridge and a badge.</summary>
    static Clay Helmet(uint colour) =>
        Ellipsoid(0.66f, 0.66f, 0.7f, colour).Cut(Box(1, 0.5f, 1, 0, colour).Move(0, -0.56f, 0))
            .Add(Ellipsoid(0.94f, 0.09f, 1, colour).Move(0, -0.08f, -0.06f))
            // The ridge, a half circle. 0.39 is an eighth of it.
            .Add(Tube(colour, 0.09f,
                [.. Enumerable.Range(0, 9).Select(static i => new Vector3(0, 0.7f * MathF.Sin(i * 0.39f), 0.72f * MathF.Cos(i * 0.39f)))]))
            .Add(Ellipsoid(0.22f, 0.26f, 0.08f, 0xFFE27A).Turn(-20, 0, 0).Move(0, 0.24f, 0.7f))
            .Add(Star(0xFFFFFF).Scale(0.1f).Turn(-20, 0, 0).Move(0, 0.25f, 0.78f))
            .Move(0, -0.14f, 0).TurnAlmostToPlayer();

    static Clay Cap(uint wool, uint trim) =>
        Ellipsoid(0.74f, 0.8f, 0.7f, wool).Cut(Box(1, 0.5f, 1, 0, wool).Move(0, -0.6f, 0))
            .Paint(trim, static p => MathF.Abs(p.Y - 0.36f + 0.05f * MathF.Sin(Angle(p) * 12)) < 0.07f) // a zigzag line
            .Add(Rod(new(0.68f, -0.1f, 0), new(0.68f, 0.06f, 0), 0.13f, 0.13f, trim).RepeatAround(16)) // ribbed edge
            .Add(Ball(0.2f, trim).Scatter(SphereDirections(18), _ => Ball(0.075f, trim)).Move(0, 0.8f, 0)) // bobble
            .Move(0, -0.22f, 0).Scale(0.95f).TurnAlmostToPlayer();

    /// <summary>A round pot that is too small for its coins.</summary>
    static Clay CoinPot(uint dark, uint light)
    {
        var coin = Rewards.Coin().Scale(0.21f);
        var heap = Ellipsoid(0.6f, 0.44f, 0.6f, 0xE88A0C)
            .Scatter(SphereDirections(44).Where(static direction => direction.Y > 0), i => coin.Turn(i * 37 % 50 - 25, i * 53 % 40 - 20, 0), spin: 40)
            .Move(0, 0.12f, 0);
        return Ellipsoid(0.8f, 0.62f, 0.8f, dark).Move(0, -0.32f, 0).Cut(Box(1, 0.4f, 1, 0, dark).Move(0, 0.5f, 0))
            .Paint((p, old) => p.Y is > -0.44f and < -0.2f ? Colour(light) : old)
            .Add(Ring(0.66f, 0.1f, 0).Gold().Move(0, 0.1f, 0)) // rim
            .Add(heap)
            .Add(coin.Turn(-20, 20, 0).Move(0.74f, -0.72f, 0.4f))
            .Add(coin.Turn(-80, 0, 0).Move(-0.66f, -0.86f, 0.48f))
            .TurnAlmostToPlayer();
    }

    /// <summary>The splash around somebody who falls in. It hides the lower part of the racer.</summary>
    static Clay Splash(uint deep, uint light)
    {
        const float ninthOfCircle = 0.698f;
        var splash = Ellipsoid(0.9f, 0.16f, 0.6f, deep).Move(0, -0.5f, 0);
        for (int i = 0; i < 9; i++)
        {
            var (sin, cos) = MathF.SinCos(i * ninthOfCircle + 0.2f);
            bool isInFront = sin > 0.3f;
            float height = 0.1f + 0.36f * MathF.Abs(MathF.Sin(i * 2.3f)) * (isInFront ? 0.5f : 1);
            splash = splash.Blend(Rod(new(0.58f * cos, -0.5f, 0.4f * sin), new(0.84f * cos, -0.46f + height, 0.56f * sin), 0.2f, 0.1f, deep), 0.16f);
        }
        return splash.Paint((p, old) => Vector3.Lerp(old, Colour(light), Math.Clamp((p.Y + 0.5f) * 2.4f, 0, 1)))
            .Add(Ball(0.09f, light).Move(0.88f, 0.12f, 0.2f))
            .Add(Ball(0.07f, light).Move(-0.9f, 0.16f, 0.1f))
            .Add(Ball(0.06f, light).Move(-0.62f, 0.3f, 0.3f));
    }

    /// <summary>The rowing boat in which racers can go home early, with their share of the prize.</summary>
    static Clay RowBoat()
    {
        var hull = Ellipsoid(0.94f, 0.5f, 0.44f, 0xF0444A)
            .Cut(Box(1, 0.5f, 1, 0, 0xB87A48).Move(0, 0.5f, 0))
            .Cut(Ellipsoid(0.82f, 0.42f, 0.34f, 0xB87A48).Move(0, 0.06f, 0), 0.03f)
            .Paint((p, old) => p.Y > -0.12f && MathF.Abs(p.Z) > 0.02f && new Vector2(p.X / 0.9f, p.Z / 0.4f).Length() > 0.9f ? Colour(0xFFFFFF) : old);
        return hull.Add(Box(0.09f, 0.03f, 0.36f, 0.02f, 0xE0A868).Move(-0.42f, -0.06f, 0)) // bench
            .Add(Things.RecipeOf("chest_gold").Scale(0.3f).Turn(0, 10, 0).Move(0.2f, 0.08f, 0))
            // A lantern on a pole
            .Add(Rod(new(0.78f, 0, 0), new(0.84f, 0.62f, 0), 0.035f, 0.03f, 0x8A5630))
            .Add(Ball(0.1f, 0xFFE27A).Move(0.8f, 0.56f, 0.06f))
            .Add(Cone(0.1f, 0.03f, 0.05f, 0.01f, 0x3A4A7C).Move(0.8f, 0.68f, 0.06f))
            // An oar
            .Add(Rod(new(-0.5f, 0, 0.34f), new(-0.7f, -0.36f, 0.66f), 0.035f, 0.035f, 0xE0A868))
            .Add(Ellipsoid(0.09f, 0.14f, 0.04f, 0xE0A868).Move(-0.73f, -0.42f, 0.7f))
            .Turn(0, 14, 0);
    }

    /// <summary>A board for a number.</summary>
    static Clay Board(uint dark, uint rim) =>
        Box(0.9f, 0.46f, 0.12f, 0.1f, rim).Cut(Box(0.76f, 0.33f, 0.06f, 0.06f, dark).Move(0, 0, 0.12f), 0.02f)
            .TurnToPlayer();
}
