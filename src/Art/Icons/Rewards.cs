using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>What players earn and own.</summary>
static class Rewards
{
    const uint Gold = 0xFFC21F, DeepGold = 0xF79A08, PaleGold = 0xFFE480;

    public static readonly Dictionary<string, Func<Clay>> Recipes = new()
    {
        ["coin"] = Coin,
        ["coins"] = Coins,
        ["heart"] = Heart,
        ["heart_infinite"] = () => Heart().Endless(),
        ["star"] = () => Star(Gold),
        ["double_crown"] = () => Crown().Scale(0.6f).Move(-0.32f, 0.34f, -0.3f).Add(Crown().Scale(0.72f).Move(0.2f, -0.26f, 0.3f)),
        ["chest"] = () => Chest(0xB8641F, 0xD98436),
        ["chest_green"] = () => Chest(0x2E8E49, 0x4CC069),
        ["chest_blue"] = () => Chest(0x2C62C4, 0x4C8DF0),
        ["chest_purple"] = () => Chest(0x7A3FC0, 0xA368EC),
        ["chest_red"] = () => Chest(0xB92B3F, 0xEB4F5E),
        ["cup_bronze"] = () => Cup(0xD98A52, 0xB0643A),
        ["cup_silver"] = () => Cup(0xD5DEEC, 0x9DAAC2),
        ["cup_gold"] = () => Cup(Gold, DeepGold),
        ["cup_emerald"] = () => Cup(0x45CE86, 0x1F9A63),
        ["cup_ruby"] = () => Cup(0xF5566B, 0xC02845),
        ["cup_diamond"] = () => Cup(0x7CDDF7, 0x3FA5E8),
        ["ticket_silver"] = () => Ticket(0xDCE4F2, 0x9AA8C4),
        ["ticket_gold"] = () => Ticket(Gold, DeepGold),
        ["noads"] = NoAds,
        ["adfree"] = () => NoAds().Scale(0.86f).Move(-0.1f, 0.1f, 0).Add(Boosters.Clock().Scale(0.42f).Move(0.55f, -0.5f, 0.4f)),
        ["key"] = Key,
    };

    /// <summary>A plump star; its points are rods that melt into each other.</summary>
    public static Clay Star(uint colour)
    {
        var point = Rod(new(0, 0, 0), new(0, 0.72f, 0), 0.46f, 0.17f, colour);
        return Enumerable.Range(1, 4).Aggregate(point, (star, i) => star.Blend(point.Turn(0, 0, 72 * i), 0.1f))
            .Stretch(1, 1, 0.6f).Paint((p, old) => Vector3.Lerp(old, Colour(PaleGold), Math.Clamp(p.Y * 0.55f + 0.1f, 0, 0.7f)));
    }

    static Clay Coin() =>
        Cylinder(0.86f, 0.17f, 0.09f, Gold)
            .Cut(Cylinder(0.66f, 0.1f, 0.03f, DeepGold).Move(0, 0.2f, 0), 0.04f)
            .Turn(90, 0, 0)
            .Add(Star(PaleGold).Scale(0.58f).Stretch(1, 1, 0.5f).Move(0, 0, 0.1f));

    static Clay Coins()
    {
        var coin = Coin().Scale(0.5f);
        var pile = coin.Turn(-90, 0, 0);
        return pile.Move(-0.42f, -0.62f, 0).Add(pile.Move(-0.38f, -0.44f, 0.03f)).Add(pile.Move(-0.44f, -0.26f, 0))
            .Add(pile.Move(0.44f, -0.62f, -0.1f)).Add(pile.Move(0.4f, -0.44f, -0.08f))
            .Add(coin.Turn(-12, 18, 0).Move(0.16f, 0.3f, -0.1f))
            .Add(coin.Turn(-30, -14, 0).Move(0.08f, -0.42f, 0.48f));
    }

    static Clay Heart() =>
        Rod(new(0.36f, 0.3f, 0), new(0.03f, -0.56f, 0), 0.47f, 0.16f, 0xFF3557).MirrorX()
            .Blend(Ball(0.28f, 0xFF3557).Move(0, -0.1f, 0), 0.2f)
            .Stretch(1, 1, 0.85f)
            .Paint((p, old) => Vector3.Lerp(old, Colour(0xFF8095), Math.Clamp(p.Y * 0.9f - 0.1f, 0, 0.6f)));

    static Clay Crown() =>
        Cone(0.6f, 0.7f, 0.2f, 0.06f, Gold).Move(0, -0.34f, 0)
            .Add(Rod(new(0, -0.24f, 0.5f), new(0, 0.42f, 0.72f), 0.27f, 0.07f, Gold).Around(5))
            .Cut(Cone(0.42f, 0.62f, 0.5f, 0.02f, DeepGold).Move(0, 0.3f, 0))
            .Add(Ball(0.13f, 0xFF4B6B).Move(0, 0.52f, 0.75f).Around(5))
            .Add(Ring(0.62f, 0.1f, PaleGold).Move(0, -0.52f, 0));

    static Clay Chest(uint dark, uint light)
    {
        var lid = Cylinder(0.52f, 0.82f, 0.07f, light).Turn(0, 0, 90).Cut(Box(1, 0.6f, 1, 0, dark).Move(0, -0.6f, 0)).Move(0, -0.02f, 0);
        return Box(0.82f, 0.36f, 0.52f, 0.07f, dark).Move(0, -0.36f, 0).Add(lid)
            .Paint(Gold, p => MathF.Abs(MathF.Abs(p.X) - 0.52f) < 0.1f || MathF.Abs(p.Y + 0.02f) < 0.06f)
            .Add(Box(0.17f, 0.2f, 0.1f, 0.06f, PaleGold).Move(0, -0.04f, 0.53f))
            .Add(Ball(0.055f, 0x5A3310).Move(0, -0.02f, 0.63f))
            .Move(0, 0.1f, 0).Scale(0.94f);
    }

    static Clay Cup(uint light, uint dark) =>
        Lathe(0.05f, light, new(0, -0.1f), new(0.3f, 0.02f), new(0.5f, 0.32f), new(0.56f, 0.78f), new(0.46f, 0.78f), new(0.4f, 0.4f), new(0.2f, 0.14f), new(0, 0.08f))
            .Add(Ring(0.24f, 0.085f, dark).Turn(90, 0, 0).Move(0.62f, 0.42f, 0).MirrorX())
            .Add(Rod(new(0, -0.6f, 0), new(0, -0.08f, 0), 0.16f, 0.1f, dark))
            .Add(Cylinder(0.42f, 0.14f, 0.05f, 0x6B4A86).Move(0, -0.72f, 0))
            .Add(Star(PaleGold).Scale(0.34f).Move(0, 0.44f, 0.52f));

    static Clay Ticket(uint light, uint dark) =>
        Box(0.86f, 0.5f, 0.09f, 0.07f, light)
            .Cut(Cylinder(0.17f, 0.4f, 0, dark).Turn(90, 0, 0).Move(0.88f, 0, 0).MirrorX())
            .Paint(dark, p => MathF.Abs(MathF.Abs(p.X) - 0.5f) < 0.035f && MathF.Sin(p.Y * 28) > -0.2f || MathF.Abs(p.Y) > 0.38f && MathF.Abs(p.Y) < 0.43f)
            .Add(Star(PaleGold).Scale(0.36f).Move(0, 0, 0.07f))
            .Turn(0, 0, 16);

    static Clay NoAds() =>
        Box(0.66f, 0.5f, 0.12f, 0.12f, 0x3A4A8C)
            .Add(Box(0.54f, 0.38f, 0.1f, 0.06f, 0x8FD0FF).Move(0, 0, 0.05f))
            .Add(Plate(0.06f, 0.03f, 0xFFFFFF, new(-0.2f, -0.27f), new(0.28f, 0), new(-0.2f, 0.27f)).Move(0, 0, 0.14f))
            .Add(Ring(0.84f, 0.09f, 0xF03A4E).Turn(90, 0, 0).Move(0, 0, 0.22f))
            .Add(Rod(new(-0.58f, 0.58f, 0.22f), new(0.58f, -0.58f, 0.22f), 0.085f, 0.085f, 0xF03A4E))
            .Scale(0.97f);

    static Clay Key() =>
        Ring(0.28f, 0.13f, Gold).Turn(90, 0, 0).Move(0, 0.5f, 0)
            .Add(Rod(new(0, 0.2f, 0), new(0, -0.84f, 0), 0.12f, 0.11f, Gold))
            .Add(Box(0.17f, 0.09f, 0.09f, 0.04f, DeepGold).Move(0.2f, -0.76f, 0))
            .Add(Box(0.13f, 0.08f, 0.09f, 0.04f, DeepGold).Move(0.18f, -0.5f, 0))
            .Turn(0, 0, -32);

    /// <summary>Puts the sign for "no end" on a thing.</summary>
    public static Clay Endless(this Clay thing)
    {
        var bow = Enumerable.Range(0, 25).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 24);
            return new Vector3(0.5f * cos, 0.56f * sin * cos, 0) / (1 + sin * sin);
        }).ToArray();
        return thing.Scale(0.92f).Move(0, 0.06f, 0).Add(Tube(0xFFFFFF, 0.13f, bow).Add(Tube(0x7B4DF0, 0.08f, bow).Move(0, 0, 0.1f)).Move(0.24f, -0.36f, 0.5f));
    }
}
