/*
 * Builds the piggy banks, vaults and gold bars, and offers them by name as functions that build a
 * shape when called. The closed and the open vault share RoundDoor, and the bars in the vault are
 * the same GoldBar as in the pile, so a change to either reaches several icons. Coins come from
 * Rewards. Round parts are made lying flat, with their axis along Y, and then turned by 90 degrees
 * to face the viewer.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// Icons of places where treasure is kept, and of gold bars. Colour 0 means that a piece is painted later, for example with
/// <see cref="Parts.Gold"/>.
/// </summary>
static class Savings
{
    /// <summary>
    /// The piggy bank's coin has an outer radius of about 0.29 and its centre at Y = 0.78, so its
    /// lower part sinks into the slot, which is 0.34 long to each side.
    /// </summary>
    public static Dictionary<string, Func<Clay>> Recipes => new()
    {
        ["piggybank"] = () => PiggyBank().Add(Rewards.Coin().Scale(0.3f).Move(0, 0.78f, 0)).Move(0, -0.1f, 0).Scale(0.93f),
        ["piggybank_full"] = FullPiggyBank,
        ["vaultdoor"] = () => VaultDoor(0x5C7CFA),
        ["vaultdoor_gold"] = () => VaultDoor(0xF2A21C),
        ["vault_open"] = OpenVault,
        ["goldbars"] = () => GoldBar().Scale(0.62f).Move(-0.02f, -0.5f, -0.34f).Add(GoldBar().Scale(0.62f).Move(0.04f, -0.5f, 0.34f))
            .Add(GoldBar().Scale(0.62f).Turn(0, 14, 0).Move(0, -0.06f, 0))
            .Move(0, 0.26f, 0).Scale(1.12f),
    };

    /// <summary>A pig of glazed china with white dots. The slot is in its back.</summary>
    static Clay PiggyBank()
    {
        const uint pink = 0xFF9AC0, deep = 0xF05A90, white = 0xFFF6FA;
        // One leg serves for all four: it is placed at the front and back on the right, and
        // MirrorX gives the left pair.
        var leg = Cylinder(0.16f, 0.18f, 0.08f, pink);
        // The dots are set on the right side only and then mirrored. The slot is cut from Y = 0.36
        // up through the top of the back at 0.64, so it is 0.28 deep and has a floor.
        return Ellipsoid(0.74f, 0.64f, 0.72f, pink)
            .Dots(white, 0.13f, new(0.9f, 0.24f, 0.16f), new(0.9f, 0.5f, -0.2f), new(0.9f, 0.2f, -0.4f), new(0.9f, -0.12f, -0.1f)).MirrorX()
            .Cut(Box(0.34f, 0.3f, 0.06f, 0.02f, 0x9C2E54).Move(0, 0.66f, 0))
            .Add(Ellipsoid(0.3f, 0.24f, 0.18f, deep).Move(0, -0.04f, 0.7f)) // snout with nostrils
            .Add(Ellipsoid(0.05f, 0.085f, 0.05f, 0x9C2E54).Move(0.1f, -0.02f, 0.87f).MirrorX())
            .Eyes(0.32f, 0.2f, 1.25f)
            // Ears
            .Add(Rod(new(0, 0, 0), new(0, 0.3f, 0), 0.2f, 0.07f, deep).Stretch(1, 1, 0.5f).Turn(30, 0, -24).Move(0.38f, 0.44f, 0.34f).MirrorX())
            .Add(leg.Move(0.34f, -0.66f, 0.32f).Add(leg.Move(0.34f, -0.66f, -0.32f)).MirrorX())
            .Add(Ring(0.1f, 0.05f, deep).Turn(0, 0, 90).Move(0, 0.1f, -0.76f)); // tail
    }

    static Clay FullPiggyBank()
    {
        // Three of the coins lie on the pig's back. The others lie around its feet, which end at Y
        // = -0.84, so keep their heights in step with the legs.
        var coin = Rewards.Coin().Scale(0.28f);
        return PiggyBank()
            .Add(coin.Move(0, 0.76f, 0))
            .Add(coin.Turn(-50, 20, 0).Move(-0.3f, 0.62f, -0.1f))
            .Add(coin.Turn(-40, -30, 0).Move(0.32f, 0.64f, -0.14f))
            .Add(coin.Turn(-80, 10, 0).Move(-0.62f, -0.78f, 0.5f)).Add(coin.Turn(-80, 60, 0).Move(-0.56f, -0.68f, 0.42f))
            .Add(coin.Turn(-24, -10, 0).Move(0.66f, -0.62f, 0.56f)).Add(coin.Turn(-80, 0, 0).Move(0.3f, -0.8f, 0.74f))
            .Move(0, -0.02f, -0.1f).Scale(0.88f);
    }

    /// <summary>A round vault door with a wheel on it, facing the viewer.</summary>
    internal static Clay RoundDoor(uint rim)
    {
        // RepeatAround turns copies about the Y axis, so the spokes must be repeated while the
        // wheel still lies flat. Five copies stand 72 degrees apart.
        var wheel = Rod(new(0, 0, 0), new(0.3f, 0, 0), 0.05f, 0.05f, 0).RepeatAround(5)
            .Add(Ring(0.3f, 0.065f, 0))
            .Add(Ball(0.11f, 0))
            .Turn(90, 0, 0).Gold();
        // The rivets start 0.1 above the flat ring's centre line, which is the ring's own
        // thickness, and after the turn they sit half sunk in its front.
        return Cylinder(0.68f, 0.14f, 0.05f, 0).Turn(90, 0, 0).Steel()
            .Add(Ring(0.62f, 0.1f, rim).Turn(90, 0, 0).Move(0, 0, 0.08f))
            .Add(Ball(0.055f, 0).Steel().Move(0.62f, 0.1f, 0).RepeatAround(10).Turn(90, 0, 0).Move(0, 0, 0.08f)) // rivets
            .Add(wheel.Move(0, 0, 0.27f)).Add(Cylinder(0.08f, 0.1f, 0.02f, 0x5A6C9C).Turn(90, 0, 0).Move(0, 0, 0.16f));
    }

    /// <summary>
    /// MirrorX copies from right to left only, so the upper and lower rivets need a line each. The
    /// hinges aren't mirrored, as they belong on one side. The plate moves back before the round
    /// door is added, so the door stands out from it.
    /// </summary>
    static Clay VaultDoor(uint colour) =>
        Box(0.86f, 0.86f, 0.2f, 0.12f, colour)
            .Add(Ball(0.07f, 0).Steel().Move(0.7f, 0.7f, 0.18f).MirrorX()) // rivets in the corners
            .Add(Ball(0.07f, 0).Steel().Move(0.7f, -0.7f, 0.18f).MirrorX())
            .Move(0, 0, -0.16f).Add(RoundDoor(colour).Move(0, 0, 0.12f))
            .Add(Box(0.12f, 0.12f, 0.14f, 0.04f, 0).Steel().Move(0.78f, 0.32f, 0.08f)) // hinges
            .Add(Box(0.12f, 0.12f, 0.14f, 0.04f, 0).Steel().Move(0.78f, -0.32f, 0.08f))
            .Scale(0.88f);

    /// <summary>
    /// The hole reaches back to Z = -0.2 and the box to -0.42, which leaves a back wall. The vault
    /// is moved with its contents before the door joins, so the door's position doesn't follow that
    /// move. Turned by 76 degrees, the door stands nearly edge-on at the right.
    /// </summary>
    static Clay OpenVault() =>
        Box(0.78f, 0.78f, 0.42f, 0.12f, 0x5C7CFA)
            .Cut(Cylinder(0.62f, 0.5f, 0.04f, 0x26346E).Turn(90, 0, 0).Move(0, 0, 0.3f), 0.03f)
            .Add(Ring(0.64f, 0.07f, 0).Turn(90, 0, 0).Steel().Move(0, 0, 0.42f))
            .Add(GoldBar().Scale(0.3f).Move(-0.22f, -0.36f, 0.26f))
            .Add(GoldBar().Scale(0.3f).Move(0.28f, -0.36f, 0.26f))
            .Add(GoldBar().Scale(0.3f).Move(0.02f, -0.14f, 0.26f))
            .Add(Rewards.Coin().Scale(0.2f).Turn(0, 0, 10).Move(0.04f, 0.16f, 0.28f))
            .Move(-0.14f, 0, -0.2f).Add(RoundDoor(0x5C7CFA).Scale(0.9f).Turn(0, -76, 0).Move(0.66f, 0, 0.36f))
            .Scale(0.86f);

    /// <summary>
    /// The outline is the bar's end, 0.84 wide below and 0.56 above. Its depth becomes the bar's
    /// length, which the turn lays along X. The star is cut after Gold into the top at Y = 0.3.
    /// </summary>
    static Clay GoldBar() =>
        Plate(0.8f, 0.05f, 0, new(-0.42f, -0.3f), new(0.42f, -0.3f), new(0.28f, 0.3f), new(-0.28f, 0.3f)).Turn(0, 90, 0).Gold()
            .Cut(Star(0xE87E08).Scale(0.3f).Stretch(1, 1, 0.6f).Turn(-90, 0, 0).Move(0, 0.32f, 0), 0.02f);
}
