using static Tumbletray.Art.Dioramas;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>
/// Walls with a shelf and a board below it. The corkboard of the daily tasks and the pigeonholes for letters carry the rows of a list page,
/// whose header is <see cref="HeaderHeight"/> high. The china pig stands on the drawers.
/// </summary>
public static class Wallboards
{
    public const float HeaderHeight = 440;

    const float CameraAngle = 12, HighShelf = 0.66f, LowShelf = -0.3f;

    public static readonly Sprite
        Corkboard = CreateBoard("corkboard", HighShelf, board: Cork, wall: () => Wall(0xFFEBB0, 0xFFE29A), wood: 0xF0A858, things: Notes),
        Letters = CreateBoard("pigeonholes", HighShelf, Pigeonholes, () => Wall(0xE4EEFF, 0xD4E4FF), 0x8CB0FF,
            Thing("crate", size: 0.15f, x: 0.82f, y: 0, z: -0.3f, turn: -20), Thing("gift_blue", 0.11f, 0.82f, 0.1f, -0.3f, 10),
            Thing("stamp", 0.1f, 0.52f, 0, -0.1f, 20), Letterbox().Move(-0.5f, 0, -0.3f)),
        Dresser = CreateBoard("dresser", LowShelf, Drawers, () => Wall(0xFFC6D6, 0xFFB8CC), 0xFFF4EC,
            Thing("coinjar", 0.2f, -0.8f, 0, -0.36f, 16), Thing("purse", 0.17f, 0.82f, 0, -0.3f, -16), Doily());

    /// <summary>
    /// The wall behind the shop's counters, with more of the shop on both sides, and the felt board of the player's profile.
    /// </summary>
    public static readonly Sprite
        Shop = CreateWall("shop wall", static () => Wall(0xFFDCD0, 0xFFC4B8), ShopShelves),
        Felt = CreateWall("felt board", FeltBoard, Gallery);

    /// <summary>The wall behind the rankings, with other players' trophies on both sides.</summary>
    public static readonly Sprite Cups = CreateWall("cup wall", static () => Wall(0x4A62D8, 0x445AD0), CupShelves);

    /// <summary>The number of different wall pieces, which take turns.</summary>
    const int PieceCount = 4;

    /// <summary>The things on the shelves of each piece.</summary>
    static readonly string[][]
        goods =
        [
            ["coinjar", "gift", "picnicbasket", "gift_blue", "coinbag", "purse"],
            ["teapot", "bear", "gift_purple", "crate", "duck", "lantern"],
            ["gift_green", "beachball", "coinjar", "panda", "picnicbasket", "gift"],
            ["purse", "gift_blue", "teapot", "coinbag", "gift_purple", "drum"],
        ],
        prizes =
        [
            ["cup_gold", "starfriend", "cup_ruby", "medal", "cup_silver", "chest_gold"],
            ["cup_bronze", "cup_emerald", "medal", "cup_gold", "starfriend", "cup_diamond"],
            ["medal", "cup_silver", "chest_purple", "cup_ruby", "cup_gold", "starfriend"],
            ["cup_diamond", "chest_blue", "cup_gold", "starfriend", "cup_bronze", "medal"],
        ];

    /// <summary>A wall that continues from the upper edge of the page to the lower one.</summary>
    /// <param name="createSide">Creates a piece of the wall to the left or right, which only wide windows show.</param>
    static Sprite CreateWall(string name, Func<Clay> createMiddle, Func<int, Clay> createSide) => Things.SpriteOfVista(name, new(elevation: 0, UnitSize)
    {
        Objects = () =>
        {
            var middle = createMiddle();
            Clay[] sides = [.. Enumerable.Range(0, PieceCount).Select(createSide)];
            return from column in Enumerable.Range(-2, 5)
                   from row in Enumerable.Range(-1, 3)
                   // Adding 7 keeps the index from being negative.
                   let clay = column == 0 ? middle : sides[(column * 3 + row + 7) % PieceCount]
                   select new VistaObject(clay, new(column * 2, row * 2, 0)) { FillsCube = true };
        },
        Light = new LampLight(
            new ClayLamp(new(0, 2.2f, 1.6f), Colour: new(4.4f, 4, 3.5f), Range: 3.8f),
            new ClayLamp(new(0, 0, 2.4f), new(3.6f, 3.3f, 2.9f), 4),
            new ClayLamp(new(0, -2.4f, 2), new(3.4f, 3.1f, 2.8f), 3.8f)).Shade,
    });

    static Clay ShopShelves(int piece) => Shelves(0.1f, Wall(0xFFDCD0, 0xFFC4B8), 0xE39A4A, 0xB5662A, goods[piece]);

    /// <summary>The upper board is at the height of the ranking's tabs, so that the cups seem to stand on them.</summary>
    static Clay CupShelves(int piece) => Shelves(0.48f, Wall(0x4A62D8, 0x445AD0), 0x7C96F4, 0x5468DC, prizes[piece]);

    /// <summary>Two boards with three things each. <paramref name="upperHeight"/> is the height of the upper one.</summary>
    static Clay Shelves(float upperHeight, Clay wall, uint wood, uint posts, string[] things)
    {
        var board = Box(1, 0.035f, 0.3f, 0.02f, wood).Move(0, 0, -0.4f);
        return Combine(
            wall,
            board.Move(0, upperHeight, 0), board.Move(0, upperHeight - 1, 0),
            Box(0.04f, 1.04f, 0.3f, 0.02f, posts).Move(0.98f, 0, -0.4f).MirrorX(),
            Combine(things.Select(PlaceOnShelf)));

        Clay PlaceOnShelf(string thing, int i)
        {
            // The upper side of a board is 0.035 above its middle, and the lower board 1 below the upper one.
            float x = (i % 3 - 1) * 0.6f, y = upperHeight + (i < 3 ? 0.035f : -0.965f), turn = i * 37 % 30 - 15;
            return Thing(thing, 0.235f, x, y, -0.36f, turn);
        }
    }

    /// <summary>Pictures of friends, on both sides of the profile's felt board.</summary>
    static Clay Gallery(int piece)
    {
        string[] friends = ["duck", "panda", "cat", "bear", "frog", "penguin", "robot", "biscuit"];
        uint[] grounds = [0xFFD98A, 0xA8E0B8, 0xFFB8C8, 0xB8DCFF];
        return Combine(Wall(0x8CB0FF, 0x80A4F8), FramedPicture(2 * piece, -0.42f, 0.4f, 0.3f), FramedPicture(2 * piece + 1, 0.44f, -0.45f, 0.36f));

        Clay FramedPicture(int friend, float x, float y, float halfSize)
        {
            const uint wood = 0xE0A05C;
            var ground = Box(halfSize, halfSize, 0.03f, 0.01f, grounds[friend % 4]);
            var relief = Things.RecipeOf(friends[friend]).Scale(halfSize * 0.8f).Stretch(1, 1, 0.3f).Move(0, 0, 0.06f);
            var frame = Box(halfSize + 0.05f, halfSize + 0.05f, 0.06f, 0.03f, wood)
                .Cut(Box(halfSize - 0.01f, halfSize - 0.01f, 1, 0.01f, wood));
            return ground.Add(relief).Add(frame).Move(x, y, -0.6f);
        }
    }

    /// <summary>Felt in a wooden frame, with a seam along the frame.</summary>
    static Clay FeltBoard() => Box(1.2f, 1.2f, 0.05f, 0, 0x6C94F0)
        .Paint(static (p, old) =>
        {
            if (MathF.Abs(MathF.Abs(p.X) - 0.88f) < 0.008f && MathF.Sin(p.Y * 63) > -0.3f) return Colour(0xC8DAFF);
            return old * (0.97f + 0.05f * MathF.Sin(p.X * 190 + 3 * MathF.Sin(p.Y * 97)) * MathF.Sin(p.Y * 210 + 3 * MathF.Sin(p.X * 83)));
        })
        .Move(0, 0, -0.2f).Add(Box(0.045f, 1.2f, 0.12f, 0.03f, 0xE0A05C).Move(0.97f, 0, -0.12f).MirrorX());

    static Sprite CreateBoard(string name, float shelf, Func<Clay> board, Func<Clay> wall, uint wood, params Clay[] things) =>
        // The things together fill a cube that stands on the shelf. Its centre is 1 above the shelf.
        CreateBoard(name, shelf, board, wall, wood, () => [new(Combine(things).Move(0, -1, 0), new(0, shelf + 1, 0)) { FillsCube = true }]);

    /// <param name="shelf">The height of the shelf.</param>
    /// <param name="board">Creates the board below the shelf, of which each piece is 2 units high.</param>
    /// <param name="wall">Creates the wall above the shelf.</param>
    static Sprite CreateBoard(string name, float shelf, Func<Clay> board, Func<Clay> wall, uint wood, Func<IEnumerable<VistaObject>> things) =>
        Things.SpriteOfVista(name, new(CameraAngle, UnitSize)
        {
            Objects = () =>
            [
                .. new VistaObject[]
                {
                    new(wall(), new(0, shelf + 3, 0)), new(wall(), new(0, shelf + 1, 0)),
                    // The shelf's plank covers the upper end of the first board.
                    new(board().Intersect(Box(2, 1, 1, 0, wood).Move(0, -0.06f, 0)).Add(Plank(wood)), new(0, shelf - 1, 0)),
                    new(board(), new(0, shelf - 3, 0)),
                }.SelectMany(static piece => (piece with { FillsCube = true }).RepeatSideways(distance: 2)),
                .. things(),
            ],
            Light = new LampLight(
                new ClayLamp(new(0, 2, 1.4f), new(3.4f, 3.2f, 2.9f), 3.8f),
                new ClayLamp(new(0, -0.6f, 2.2f), new(2.8f, 2.7f, 2.5f), 4)).Shade,
            Sky = static _ => 0xFFF0CC,
        });

    /// <summary>Notes that other people have pinned to the left and right of the tasks.</summary>
    static IEnumerable<VistaObject> Notes()
    {
        (float X, float Y, string Thing, uint Paper)[] notes =
        [
            (1.48f, 0.52f, "star", 0xFFF3C4), (2.36f, 0.62f, "duck", 0xC8E6FF), (1.92f, 1.2f, "heart", 0xFFFFFF),
            (1.42f, 1.94f, "cat", 0xD6F2C8), (2.5f, 1.98f, "cup_gold", 0xFFD9DE),
            (-1.44f, 0.58f, "robot", 0xD6F2C8), (-2.4f, 0.5f, "lightning", 0xFFFFFF), (-1.86f, 1.24f, "panda", 0xFFD9DE),
            (-2.46f, 1.94f, "magnet", 0xFFF3C4), (-1.4f, 1.98f, "frog", 0xC8E6FF),
        ];
        return notes.Select(static (note, i) =>
            new VistaObject(Note(note.Thing, note.Paper), new(note.X, HighShelf - note.Y, 0.08f), 0.38f, new Vector3(0, 0, i * 47 % 17 - 8)));
    }

    static Clay Note(string thing, uint paper) => Box(0.62f, 0.7f, 0.02f, 0.01f, paper)
        .Add(Things.RecipeOf(thing).Scale(0.46f).Stretch(1, 1, 0.25f).Move(0, -0.1f, 0.08f)).Add(Ball(0.09f, 0xF2495C).Move(0, 0.58f, 0.08f));

    static Clay Wall(uint paper, uint stripe) =>
        Box(1.2f, 1.2f, 0.05f, 0, paper).Paint(stripe, static p => Parts.GridDistance(p.X, 0.25f) < 0.06f).Move(0, 0, -0.7f);

    static Clay Plank(uint wood) => Box(1.02f, 0.05f, 0.5f, 0.03f, wood).Move(0, 0.95f, -0.2f);

    /// <summary>Cork with lighter and darker specks, in a frame.</summary>
    static Clay Cork() => Box(1, 1, 0.05f, 0, 0xECB878)
        .Paint(static (p, old) => (MathF.Sin(p.X * 71 + MathF.Sin(p.Y * 37) * 3) * MathF.Sin(p.Y * 83 + MathF.Sin(p.X * 41) * 2)) switch
        {
            > 0.7f => Colour(0xD49A5C),
            < -0.74f => Colour(0xF8D09A),
            _ => old,
        })
        .Add(Box(0.03f, 1.1f, 0.05f, 0.015f, 0xB8703A).Move(0.985f, 0, 0.06f).MirrorX());

    /// <summary>The holes are flat and their depth is only painted, so that the shelf's shadow falls on them without a step.</summary>
    static Clay Pigeonholes()
    {
        const float interval = 0.5f, halfThickness = 0.022f;
        Vector3 board = Colour(0xB4CCFF), edge = Colour(0x8CA8F0), dark = Colour(0x5C80DC), light = Colour(0x90AEF8);
        return Box(1.2f, 1.2f, 0.05f, 0, 0x90AEF8).Paint((p, _) =>
        {
            float x = MathF.IEEERemainder(p.X, interval), y = MathF.IEEERemainder(p.Y, interval);
            // The distances from the boards around the hole, negative inside a board.
            float fromSide = interval / 2 - MathF.Abs(x) - halfThickness;
            float fromTop = interval / 2 - y - halfThickness;
            float fromBottom = interval / 2 + y - halfThickness;
            if (MathF.Min(fromSide, MathF.Min(fromTop, fromBottom)) < 0)
            {
                bool isEdge = fromTop is < 0 and > -0.008f || fromBottom is < 0 and > -0.008f;
                return isEdge ? edge : board;
            }
            // Darkest under the upper board.
            float shade = Math.Clamp(fromTop / 0.2f, 0, 1) * (0.7f + 0.3f * Math.Clamp(fromSide / 0.06f, 0, 1));
            return Vector3.Lerp(dark, light, shade * shade * (3 - 2 * shade));
        });
    }

    static Clay Drawers()
    {
        var drawer = Box(0.94f, 0.22f, 0.04f, 0.03f, 0xFF9CB8).Add(Ball(0.05f, 0).Gold().Move(0.8f, 0, 0.08f).MirrorX());
        return Box(1, 1, 0.2f, 0, 0xF27C9E).Add(Combine(Enumerable.Range(0, 4).Select(i => drawer.Move(0, 0.64f - i * 0.5f, 0.2f))));
    }

    /// <summary>A white lace doily under the pig.</summary>
    static Clay Doily() => Cylinder(0.52f, 0.012f, 0.01f, 0xFFFFFF)
        .Add(Cylinder(0.06f, 0.012f, 0.01f, 0xFFFFFF).Move(0.52f, 0, 0).RepeatAround(24))
        .Stretch(1, 1, 0.5f).Move(0, 0.01f, -0.1f);

    /// <summary>A letterbox with its flag up and a letter in its opening.</summary>
    static Clay Letterbox()
    {
        const uint red = 0xF2495C;
        var body = Cylinder(0.17f, 0.3f, 0.04f, red).Turn(90, 0, 0).Add(Box(0.17f, 0.1f, 0.3f, 0.04f, red).Move(0, -0.09f, 0));
        var door = Cylinder(0.14f, 0.02f, 0.01f, 0xFFFFFF).Turn(90, 0, 0).Add(Box(0.14f, 0.08f, 0.02f, 0.01f, 0xFFFFFF).Move(0, -0.08f, 0)).Move(0, 0, 0.3f);
        return body.Add(door)
            .Add(Box(0.1f, 0.012f, 0.02f, 0.008f, 0x8C1B33).Move(0, 0.03f, 0.32f)) // opening
            .Add(ClayIcons.All["mail"].Scale(0.1f).Turn(0, 0, 8).Move(0, -0.06f, 0.36f))
            // The flag
            .Add(Rod(new(0.19f, 0, 0.1f), new(0.19f, 0.3f, 0.1f), 0.014f, 0.014f, 0xFFFFFF))
            .Add(Box(0.012f, 0.05f, 0.08f, 0.01f, 0xFFC93C).Move(0.19f, 0.26f, 0.04f))
            .Turn(0, 22, 0).Move(0, 0.36f, 0)
            // The post and its foot
            .Add(Cylinder(0.05f, 0.1f, 0.01f, 0xD98E4E).Move(0, 0.1f, 0))
            .Add(Cylinder(0.14f, 0.02f, 0.01f, 0xD98E4E).Move(0, 0.02f, 0));
    }
}
