/*
 * Builds the containers for coins and goods. Recipes links each name to a method, which runs only
 * when its entry is called. Purse, CoinJar and CoinBag lay loose coins at their feet through
 * SpilledCoin, and all their coins are scaled from Rewards.Coin. Patterns are painted on a single
 * piece before it joins the rest, so they can't spill onto its neighbours.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// The containers in which the shop sells coins and other things. Colour 0 means that a piece is painted later, for example with
/// <see cref="Parts.Gold"/>.
/// </summary>
static class Wares
{
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["purse"] = Purse,
        ["coinjar"] = CoinJar,
        ["coinbag"] = CoinBag,
        ["crate"] = Crate,
        ["picnicbasket"] = PicnicBasket,
    };

    const uint Wood = 0xD8924C, DarkWood = 0x9C5A2C, Red = 0xF5333F, White = 0xFFFFFF;

    /// <summary>
    /// The height is fixed at -0.72, so a container needs its underside near there; the three in
    /// use end between -0.76 and -0.84.
    /// </summary>
    static Clay SpilledCoin(float x, float z, float turn) => Rewards.Coin().Scale(0.3f).Turn(-62, turn, 0).Move(x, -0.72f, z);

    static Clay Purse() =>
        Ellipsoid(0.78f, 0.56f, 0.46f, 0xE83E7C).Paint(0xFF7AA8, p => MathF.Sin(p.X * 13) > 0.8f).Move(0, -0.2f, 0)
            // Metal clasp with two balls
            .Add(Arc(0.6f, 0.085f, 16, 164, 0).Move(0, -0.02f, 0).Add(Ball(0.13f, 0).Move(0.1f, 0.64f, 0).MirrorX()).Gold())
            .Add(Rewards.Coin().Scale(0.34f).Turn(0, 0, 12).Move(-0.2f, 0.36f, -0.1f))
            .Add(Rewards.Coin().Scale(0.34f).Turn(0, 0, -16).Move(0.24f, 0.32f, -0.14f))
            .Add(SpilledCoin(0.44f, 0.5f, 20)).Add(SpilledCoin(-0.4f, 0.54f, -20));

    static Clay CoinJar() =>
        Cylinder(0.62f, 0.62f, 0.2f, 0xDCF4FF)
            .Paint((p, glass) =>
            {
                // Heights still count from the jar's middle, because it moves down only later. The
                // glass runs from -0.62 to 0.62, so a level of 0.26 fills 71 % of it.
                bool isAboveCoins = p.Y > 0.26f;
                if (isAboveCoins) return glass;
                // Wavy stripes that look like layers of coins
                return Vector3.Lerp(Colour(0xF2A21C), Colour(0xFFDC5A), 0.5f + 0.5f * MathF.Sin(p.Y * 26 + MathF.Sin(Angle(p) * 5) * 2));
            })
            .Paint(White, p => MathF.Abs(Angle(p) - 2.1f) < 0.1f && MathF.Abs(p.Y) < 0.42f) // reflection on the glass
            .Move(0, -0.2f, 0)
            .Add(Cylinder(0.56f, 0.08f, 0.05f, 0xB8DCF0).Move(0, 0.46f, 0)) // rim
            .Add(Cylinder(0.46f, 0.15f, 0.07f, 0xC88A4A).Move(0, 0.62f, 0)) // cork
            .Add(SpilledCoin(0.6f, 0.44f, 24)).Add(SpilledCoin(0.24f, 0.66f, -12));

    static Clay CoinBag() =>
        Ellipsoid(0.74f, 0.62f, 0.64f, 0xC98C4E)
            .Blend(Cone(0.2f, 0.44f, 0.2f, 0.06f, 0xC98C4E).Move(0, 0.6f, 0), 0.14f)
            .Move(0, -0.22f, 0)
            .Add(Ring(0.27f, 0.075f, Red).Move(0, 0.22f, 0)) // cord
            .AttachFront(Rewards.Coin().Scale(0.36f), 0, -0.24f)
            .Add(Rewards.Coin().Scale(0.26f).Turn(-30, 20, 0).Move(-0.14f, 0.6f, 0))
            .Add(Rewards.Coin().Scale(0.26f).Turn(-24, -20, 0).Move(0.16f, 0.62f, 0.02f))
            .Add(SpilledCoin(0.66f, 0.4f, 24)).Add(SpilledCoin(-0.62f, 0.44f, -24)).Add(SpilledCoin(0.4f, 0.66f, 0));

    static Clay Crate()
    {
        // One post gives four: a mirror adds the other front corner, and a half turn with a mirror
        // gives the back two.
        var post = Box(0.09f, 0.5f, 0.09f, 0.03f, DarkWood).Move(0.76f, 0, 0.56f);
        // The hollow starts at 0.22 - 0.4 = -0.18 and ends above the rim at 0.44, which leaves an
        // open top, a floor 0.26 thick and walls of 0.11.
        return Box(0.8f, 0.44f, 0.6f, 0.05f, Wood).Paint(DarkWood, p => MathF.Abs(MathF.Sin(p.Y * 10.5f)) < 0.16f)
            .Cut(Box(0.69f, 0.4f, 0.49f, 0.03f, 0x6A3C1C).Move(0, 0.22f, 0))
            .Add(post.MirrorX()).Add(post.Turn(0, 180, 0).MirrorX())
            .AttachFront(Star(0).Gold().Scale(0.24f), 0, -0.02f).Move(0, -0.2f, 0);
    }

    /// <summary>
    /// The cloth joins before the basket moves down by 0.34 and goes along with it; the handle
    /// joins afterwards, so its height is already the final one.
    /// </summary>
    static Clay PicnicBasket() =>
        Box(0.78f, 0.4f, 0.56f, 0.12f, 0xE0A45C).Paint(0xB8743C, p => MathF.Sin(p.Y * 26) * MathF.Sin((p.X + p.Z) * 17) > 0.12f)
            // Checked cloth
            .Add(Box(0.84f, 0.1f, 0.62f, 0.07f, White).Paint(Red, p => MathF.Sin(p.X * 15) * MathF.Sin(p.Z * 15) > 0).Move(0, 0.4f, 0))
            .Move(0, -0.34f, 0).Add(Arc(0.62f, 0.075f, 0, 180, DarkWood).Move(0, 0.02f, 0)); // handle
}
