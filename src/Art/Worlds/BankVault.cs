using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>The room in front of a vault: steps lead up between lockers to its round door. The golden room is full of gold bars.</summary>
public static class BankVault
{
    const float Runner = 1.85f, DoorHigh = 2.38f, DoorWide = 1.24f;

    static readonly Stairway stairs = new(rise: 0.06f);

    sealed record Look(uint Floor, uint Joint, uint Runner, uint Wall, uint Rim, uint Air, Func<Clay, Clay> Metal, string[] Kept);

    static readonly Look
        steel = new(0x34489C, 0x25357C, 0x7690EC, 0x2F4396, 0x5C7CFA, 0x4C66C8, Parts.Steel, ["coinbag", "goldbars", "chest_blue"]),
        gold = new(0x7C4A20, 0x5A3214, 0xF4BC4C, 0x704018, 0xF2A21C, 0xA86A2C, Parts.Gold, ["goldbars", "coinbag", "goldbars"]);

    /// <summary>The rooms of the winners' vault and of the golden one.</summary>
    public static readonly Sprite Winners = Of("steel vault", steel), Golden = Of("golden vault", gold);

    /// <summary>The doors of both vaults, to be placed at <see cref="Doorway"/>.</summary>
    public static readonly Sprite WinnersDoor = Door("door of the steel vault", steel), GoldenDoor = Door("door of the golden vault", gold);

    /// <summary>The middle of the door, from the page's middle.</summary>
    public static readonly Vector2 Doorway = Stairway.ToScreen(0, DoorHigh);

    static Sprite Of(string name, Look look) => stairs.Hall(name, () => Room(look), p => Paint(p, look), Relief, (int)look.Air);

    /// <summary>Returns the relief of the wall, which consists of plates with joints between them.</summary>
    static float Relief(Vector3 p) => MathF.Min(FromLine(p.X, 2.4f), FromLine(p.Y - 1.4f, 2.4f)) < 0.05f ? 0 : 0.06f;

    static Sprite Door(string name, Look look) => Things.Portrait(name, _ => Savings.Door(look.Rim).Scale(1.28f), 400, Vector3.Zero);

    static IEnumerable<VistaThing> Room(Look look)
    {
        Furniture lockers = new(() => Lockers(look), 1.75f, 1.35f),
            shelves = new(() => Shelves(look), 1.75f, 1.35f),
            frame = new(() => Frame(look), 1.3f);
        Furniture[] kept = [.. look.Kept.Select(static thing => Furniture.Of(thing))];
        yield return frame.At(new(0, DoorHigh, Stairway.Wall + 0.15f), DoorWide);
        int next = 0;
        for (int i = 0; i < 6; i++)
            for (int side = -1; side <= 1; side += 2)
            {
                Vector3 far = stairs.At(side * (3 + i * 2.2f), -15.6f), near = stairs.At(side * (3.25f + i * 2.2f), -12.2f);
                for (int up = 0; up < 2; up++)
                {
                    yield return lockers.At(far + new Vector3(0, up * 2.7f, 0));
                    // Farther out, which only wide windows show, there are only closed lockers.
                    yield return (i == 0 ? shelves : lockers).At(near + new Vector3(0, up * 2.7f, 0));
                    for (int place = 0; i == 0 && place < 6; place++)
                    {
                        var spot = new Vector3(place % 2 * 0.86f - 0.43f, up * 2.7f + 0.12f + place / 2 * 0.88f, 0.24f);
                        yield return kept[++next % 3].At(near + spot, 0.37f, new(0, next * 50 % 70 - 35, 0));
                    }
                }
            }
    }

    static Vector3 Paint(Vector3 p, Look look)
    {
        if (Stairway.IsWall(p))
        {
            bool isRivet = new Vector2(FromLine(p.X, 2.4f) - 0.2f, FromLine(p.Y - 1.4f, 2.4f) - 0.2f).Length() < 0.06f;
            return Colour(isRivet ? look.Runner : look.Wall);
        }
        if (MathF.Abs(p.X) > Runner) return Colour(stairs.IsRiser(p) || FromLine(p.X, 0.8f) < 0.015f ? look.Joint : look.Floor);
        var runner = Colour(look.Runner);
        if (stairs.IsRiser(p)) return runner * 0.8f;
        bool isEdge = MathF.Abs(p.X) > Runner - 0.07f || Stairway.FromEdge(p) < 0.05f;
        return isEdge ? Vector3.Lerp(runner, Vector3.One, 0.45f) : runner;
    }

    /// <summary>Three columns of small doors, each with a knob.</summary>
    static Clay Lockers(Look look)
    {
        const float wide = 0.62f, high = 0.52f;
        var door = Box(wide / 2 - 0.03f, high / 2 - 0.03f, 0.04f, 0.03f, look.Floor).Add(Ball(0.05f, 0).Gold().Move(0.18f, 0, 0.05f));
        return Box(1, 1.35f, 0.6f, 0.05f, look.Joint).Move(0, 1.35f, 0)
            .Add(Many(15, i => door.Move((i % 3 - 1) * wide, 0.3f + i / 3 * high, 0.6f)))
            .Add(look.Metal(Box(1.05f, 0.06f, 0.66f, 0.04f, 0).Move(0, 2.68f, 0)));
    }

    static Clay Shelves(Look look) => Box(1, 1.35f, 0.6f, 0.05f, look.Floor).Cut(Box(0.9f, 1.25f, 0.6f, 0.03f, look.Joint).Move(0, 0, 0.12f))
        .Add(look.Metal(Many(3, static i => Box(0.94f, 0.05f, 0.5f, 0.03f, 0).Move(0, -1.28f + i * 0.88f, 0.06f)))).Move(0, 1.35f, 0);

    static Clay Frame(Look look) => look.Metal(Ring(1, 0.16f, 0).Turn(90, 0, 0)).Add(Cylinder(1, 0.05f, 0, look.Joint).Turn(90, 0, 0))
        .Add(Ball(0.07f, 0).Gold().Move(1, 0.14f, 0).Around(16).Turn(90, 0, 0));
}
