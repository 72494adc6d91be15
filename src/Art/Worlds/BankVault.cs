/*
 * Draws two vault rooms and their doors from one set of models, with a Theme supplying colours,
 * metal and contents. Draw gives the shared Stairway a room's objects, paint and wall relief, and
 * the Stairway makes the sprite. The door is a sprite of its own, so the page can place it at
 * Doorway, over the frame that Room puts at the same height. Static fields are initialised from
 * top to bottom, so the stairway and the themes must stay above the sprites that use them.
 */
using static Tumbletray.Art.Parts;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>The room in front of a vault: steps lead up between lockers to its round door. The golden room is full of gold bars.</summary>
public static class BankVault
{
    /// <summary>
    /// DoorY and DoorRadius set the frame, and DoorY also sets Doorway. The scale in Door isn't
    /// derived from them, so adjust it by hand when the radius changes.
    /// </summary>
    const float CarpetHalfWidth = 1.85f, DoorY = 2.38f, DoorRadius = 1.24f;

    static readonly Stairway stairs = new(rise: 0.06f);

    /// <summary>
    /// Contents must not be empty, because Room takes a remainder by its length. A name listed
    /// twice appears twice as often.
    /// </summary>
    sealed record Theme(uint Floor, uint Joint, uint Carpet, uint Wall, uint Rim, Colour Haze, Func<Clay, Clay> Metal, string[] Contents);

    static readonly Theme
        steel = new(Floor: 0x34489C, Joint: 0x25357C, Carpet: 0x7690EC, Wall: 0x2F4396, Rim: 0x5C7CFA, Haze: 0x4C66C8,
            Parts.Steel, ["coinbag", "goldbars", "chest_blue"]),
        gold = new(0x7C4A20, 0x5A3214, 0xF4BC4C, 0x704018, 0xF2A21C, 0xA86A2C, Parts.Gold, ["goldbars", "coinbag", "goldbars"]);

    /// <summary>The rooms of the winners' vault and of the golden one.</summary>
    public static readonly Sprite Winners = Draw("steel vault", steel), Golden = Draw("golden vault", gold);

    /// <summary>The doors of both vaults, to be placed at <see cref="Doorway"/>.</summary>
    public static readonly Sprite WinnersDoor = Door("door of the steel vault", steel), GoldenDoor = Door("door of the golden vault", gold);

    /// <summary>The middle of the door, from the page's middle.</summary>
    public static readonly Vector2 Doorway = Stairway.ToScreen(0, DoorY);

    /// <summary>
    /// Relief takes no theme, since both rooms have the same plates; Paint repeats its grid of 2.4
    /// and offset of 1.4 to place the rivets.
    /// </summary>
    static Sprite Draw(string name, Theme theme) => stairs.Draw(name, () => Room(theme), p => Paint(p, theme), Relief, theme.Haze);

    /// <summary>Returns the relief of the wall, which consists of plates with joints between them.</summary>
    static float Relief(Vector3 p) => MathF.Min(GridDistance(p.X, 2.4f), GridDistance(p.Y - 1.4f, 2.4f)) < 0.05f ? 0 : 0.06f;

    static Sprite Door(string name, Theme theme) => Things.SpriteOf(name, _ => Savings.RoundDoor(theme.Rim).Scale(1.28f), size: 400, angles: Vector3.Zero);

    static IEnumerable<VistaObject> Room(Theme theme)
    {
        // Lockers and shelves both stand with their foot at 0 and their middle at 1.35, hence the
        // shared centre height.
        SceneryPiece lockers = new(() => Lockers(theme), Radius: 1.75f, CentreHeight: 1.35f),
            shelves = new(() => Shelves(theme), 1.75f, 1.35f),
            frame = new(() => Frame(theme), 1.3f);
        SceneryPiece[] contents = [.. theme.Contents.Select(static thing => SceneryPiece.FromCatalogue(thing))];
        yield return frame.At(new(0, DoorY, Stairway.WallZ + 0.15f), DoorRadius);
        // Twice the half height of the lockers and shelves, so that the upper tier stands exactly
        // on the lower one.
        const float lockerHeight = 2.7f;
        int thingCount = 0;
        for (int column = 0; column < 6; column++)
            for (int side = -1; side <= 1; side += 2)
            {
                // The innermost cabinets end at least 1.95 from the middle, just clear of the
                // carpet's 1.85.
                var backRow = stairs.PointAt(side * (3 + column * 2.2f), -15.6f);
                var frontRow = stairs.PointAt(side * (3.25f + column * 2.2f), -12.2f);
                for (int tier = 0; tier < 2; tier++)
                {
                    yield return lockers.At(backRow + new Vector3(0, tier * lockerHeight, 0));
                    // Farther out, which only wide windows show, there are only closed lockers.
                    bool isOpen = column == 0;
                    yield return (isOpen ? shelves : lockers).At(frontRow + new Vector3(0, tier * lockerHeight, 0));
                    if (!isOpen) continue;
                    for (int slot = 0; slot < 6; slot++)
                    {
                        // The count runs on from shelf to shelf, so neighbouring shelves don't
                        // repeat each other. It gives seven angles, 15, -5, -25, 25, 5, -15 and
                        // -35, before they start again.
                        thingCount++;
                        // Two things stand on each of three boards. Slot 5 gets x 0.43 and height
                        // 0.12 + 2 * 0.88 = 1.88, the top of the third board in Shelves, so both
                        // must change together.
                        var offset = new Vector3(slot % 2 * 0.86f - 0.43f, tier * lockerHeight + 0.12f + slot / 2 * 0.88f, 0.24f);
                        // Each thing is turned by another angle.
                        yield return contents[thingCount % contents.Length].At(frontRow + offset, 0.37f, new(0, thingCount * 50 % 70 - 35, 0));
                    }
                }
            }
    }

    static Vector3 Paint(Vector3 p, Theme theme)
    {
        if (Stairway.IsWall(p))
        {
            // The distance to a joint is the same on either side of it, so one test puts a rivet
            // into each corner of a plate, 0.2 from both joints.
            bool isRivet = new Vector2(GridDistance(p.X, 2.4f) - 0.2f, GridDistance(p.Y - 1.4f, 2.4f) - 0.2f).Length() < 0.06f;
            return Colour(isRivet ? theme.Carpet : theme.Wall);
        }
        if (MathF.Abs(p.X) > CarpetHalfWidth) return Colour(stairs.IsRiser(p) || GridDistance(p.X, 0.8f) < 0.015f ? theme.Joint : theme.Floor);
        var carpet = Colour(theme.Carpet);
        // Returning here, before the edge is tested, keeps the pale border off the upright faces
        // of the steps.
        if (stairs.IsRiser(p)) return carpet * 0.8f;
        bool isEdge = MathF.Abs(p.X) > CarpetHalfWidth - 0.07f || Stairway.EdgeDistance(p) < 0.05f;
        return isEdge ? Vector3.Lerp(carpet, Vector3.One, 0.45f) : carpet;
    }

    /// <summary>Three columns of small doors, each with a knob.</summary>
    static Clay Lockers(Theme theme)
    {
        const float width = 0.62f, height = 0.52f;
        // Each door is 0.06 smaller than its cell, which leaves a gap that shows the darker box.
        var door = Box(width / 2 - 0.03f, height / 2 - 0.03f, 0.04f, 0.03f, theme.Floor).Add(Ball(0.05f, 0).Gold().Move(0.18f, 0, 0.05f));
        // Door 7 falls into the middle column and the third row, at 0.3 + 2 * 0.52 = 1.34. The top
        // row ends at 2.61, just below the metal slab, which starts at 2.62.
        return Box(1, 1.35f, 0.6f, 0.05f, theme.Joint).Move(0, 1.35f, 0)
            .Add(Repeat(15, i => door.Move((i % 3 - 1) * width, 0.3f + i / 3 * height, 0.6f)))
            .Add(theme.Metal(Box(1.05f, 0.06f, 0.66f, 0.04f, 0).Move(0, 2.68f, 0)));
    }

    /// <summary>
    /// The cutter is shifted forward by 0.12, so it opens the front and leaves a back wall of that
    /// thickness. Everything is built around the middle and lifted last.
    /// </summary>
    static Clay Shelves(Theme theme) => Box(1, 1.35f, 0.6f, 0.05f, theme.Floor).Cut(Box(0.9f, 1.25f, 0.6f, 0.03f, theme.Joint).Move(0, 0, 0.12f))
        .Add(theme.Metal(Repeat(3, static i => Box(0.94f, 0.05f, 0.5f, 0.03f, 0).Move(0, -1.28f + i * 0.88f, 0.06f)))).Move(0, 1.35f, 0);

    /// <summary>
    /// Built with radius 1, as Room scales it by DoorRadius. The knobs are repeated while the ring
    /// lies flat and then turned upright with it, so their height of 0.14 becomes their distance in
    /// front.
    /// </summary>
    static Clay Frame(Theme theme) => theme.Metal(Ring(1, 0.16f, 0).Turn(90, 0, 0)).Add(Cylinder(1, 0.05f, 0, theme.Joint).Turn(90, 0, 0))
        .Add(Ball(0.07f, 0).Gold().Move(1, 0.14f, 0).RepeatAround(16).Turn(90, 0, 0));
}
