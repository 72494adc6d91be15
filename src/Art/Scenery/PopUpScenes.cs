/*
 * Describes the look of each pop-up scene and models its ground in clay. PopUpScene looks up a
 * PopUpSceneLook in All by name, takes its colours for sky, light and shadow, and has the look's
 * Ground drawn as a picture. The look tilts and lowers what its CreateGround function returns.
 * Such a function joins props with Add and sets them on a slab from Land or WoodenFloor, except
 * for the scenes made of clouds. Props are modelled with their foot at height 0, then scaled,
 * turned and at last moved into place, in that order.
 */
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>How a <see cref="PopUpScene"/> looks.</summary>
/// <param name="Ribbon">The colour of the title above it.</param>
/// <param name="Top">The colour of the air at the top. It changes to <paramref name="Bottom"/>.</param>
sealed record PopUpSceneLook(Colour Ribbon, Colour Top, Colour Bottom, Func<Clay> CreateGround)
{
    /// <summary>
    /// The turn has to come before the move, so that the ground is lowered straight down in the
    /// picture and not along the tilted axis. PopUpScene calculates with the same GroundHeight: at
    /// a width of 900 it raises the picture's middle by 0.36 * 450 = 162 units, which puts the
    /// ground exactly at its ground distance. The function is passed on as the record is created,
    /// so a copy made by a with expression keeps the Ground of its source.
    /// </summary>
    public Clay Ground { get; } = Deferred(() => CreateGround().Turn(PopUpScenes.CameraAngle, 0, 0).Move(0, PopUpScenes.GroundHeight, 0));

    /// <summary>The light behind the thing in the middle.</summary>
    public Colour Light { get; init; } = new(1, 1, 0.9f, 0.9f);

    /// <summary>
    /// The tint of the shadow under the pop-up's subject. The default is a dark green for grass.
    /// Every scene on a wooden floor sets its own.
    /// </summary>
    public Colour ShadowColour { get; init; } = new(0.1f, 0.22f, 0.12f, 0.5f);

    /// <summary>
    /// Adds two drifting clouds to the sky, behind the ground. They are images and have nothing to
    /// do with the clay of the "clouds" scene.
    /// </summary>
    public bool HasClouds { get; init; }
}

/// <summary>
/// The ground of each scene. Positions are measured from its middle, and it reaches from -1 to 1: y up, z towards the viewer. The middle
/// stays free for the pop-up's subject.
/// </summary>
static class PopUpScenes
{
    /// <summary>The height of the ground in its picture, and the camera's angle above it in degrees.</summary>
    public const float GroundHeight = -0.36f, CameraAngle = 13;

    const uint Grass = 0x8ED45A, Wood = 0xE9A45A;

    /// <summary>Shadows on wood and sand are redder than on grass.</summary>
    static readonly Colour onWood = new(0.4f, 0.2f, 0.1f, 0.5f), onSand = new(0.5f, 0.3f, 0.1f, 0.5f);

    /// <summary>
    /// This has to stay below onWood and onSand: static fields are initialised in the order of the
    /// text, and the entries read both colours at once. The functions for the ground run later, so
    /// the trees passed to Season are created only inside its lambda. Several names share a
    /// function and differ in their colours, such as "court" and "court1", so a change to Court
    /// shows in both and also in "stars". A name that isn't here throws in PopUpScene and in
    /// AccentOf.
    /// </summary>
    public static readonly IReadOnlyDictionary<string, PopUpSceneLook> All = new Dictionary<string, PopUpSceneLook>
    {
        ["garden"] = new(Ribbon: 0xFF9A2B, Top: 0x6CC0FF, Bottom: 0xDDF4FF, Garden) { HasClouds = true },
        ["camp"] = new(0x35A868, 0x7CD0E8, 0xE8F8D8, Camp) { HasClouds = true },
        ["woods"] = new(0x35A868, 0x7CD0E8, 0xE8F8D8, Woods) { HasClouds = true },
        ["clouds"] = new(0x3F8FF0, 0x4FB0FF, 0xD8F2FF, Clouds) { HasClouds = true, ShadowColour = new(0.3f, 0.5f, 0.8f, 0.4f) },
        ["race"] = new(0x3F8FF0, 0x4FB0FF, 0xD8F2FF, Race) { HasClouds = true, ShadowColour = new(0.3f, 0.5f, 0.8f, 0.4f) },
        ["track"] = new(0xF2495C, 0xFF9A86, 0xFFE6C8, Track) { ShadowColour = new(0.2f, 0.1f, 0.2f, 0.5f) },
        ["ring"] = new(0xC7392F, 0x8E1E34, 0xE06A5A, BoxingRing) { Light = new(1, 0.9f, 0.7f, 0.8f), ShadowColour = new(0.3f, 0.1f, 0.1f, 0.5f) },
        ["beach"] = new(0x1FA89C, 0x58CCF0, 0xFFF2CC, Beach) { HasClouds = true, ShadowColour = onSand },
        ["shore"] = new(0x1FA89C, 0x58CCF0, 0xFFF2CC, Shore) { HasClouds = true, ShadowColour = onSand },
        ["pond"] = new(0x2FA4CF, 0x5CB8F2, 0xE4F8EC, Pond) { HasClouds = true },
        ["reef"] = new(0x1A9CC0, 0x0E5C8C, 0x4CC8D8, Reefs) { Light = new(0.6f, 1, 1, 0.6f), ShadowColour = new(0, 0.08f, 0.24f, 0.6f) },
        ["shop"] = new(0xF2506A, 0xFF9CB0, 0xFFE6C4, Shop) { ShadowColour = onWood },
        ["clear shop"] = new(0xF2506A, 0xFF9CB0, 0xFFE6C4, ClearShop) { ShadowColour = onWood },
        ["table"] = new(0xFF9A2B, 0x3F8FF0, 0x9CDCFF, Table) { ShadowColour = onWood },
        ["bare table"] = new(0xFF9A2B, 0x3F8FF0, 0x9CDCFF, static () => WoodenFloor(0xF2B76C, 0xB5662A)) { ShadowColour = onWood },
        ["heap"] = new(0xFF9A2B, 0x3F8FF0, 0x9CDCFF, Heap) { ShadowColour = onWood },
        ["room"] = new(0xEE6C9C, 0xBFE4F2, 0xF4FBFF, Room) { ShadowColour = onWood },
        ["court"] = new(0xE8A11C, 0xFFB84A, 0xFFF0C0, static () => Court(0xFFD98A, 0xC9822C, 0xE23A50)) { ShadowColour = onWood },
        // The throne room in winter
        ["court1"] = new(0x4FB4F0, 0x58B4F4, 0xE4F6FF, static () => Court(0xF4FAFF, 0x8CBCEC, 0x4A8CEC)) { ShadowColour = new(0.3f, 0.5f, 0.8f, 0.5f) },
        ["trophies"] = new(0xE8562A, 0xFFC04A, 0xFFF0B8, Cups) { ShadowColour = new(0.4f, 0.1f, 0.05f, 0.5f) },
        ["shelf"] = new(0xE8562A, 0xFFC04A, 0xFFF0B8, static () => WoodenFloor(0xD0703C, 0x8E3618)) { ShadowColour = new(0.4f, 0.1f, 0.05f, 0.5f) },
        ["stars"] = new(0x5C6CF2, 0x2A3CA8, 0x8FA4FF, Stars) { Light = new(1, 0.95f, 0.7f, 0.7f), ShadowColour = new(0.1f, 0.1f, 0.4f, 0.5f) },
        ["corkboard"] = new(0xFF9A2B, 0xFFD060, 0xFFF4D0, Corkboard) { ShadowColour = onWood },
        ["mirror"] = new(0x4A83F5, 0x8FB6FF, 0xE2ECFF, Mirror) { ShadowColour = new(0.3f, 0.2f, 0.3f, 0.5f) },
        ["lava"] = new(0xF0702A, 0x5A1A30, 0xFF9A3A, Basalt) { Light = new(1, 0.8f, 0.4f, 0.8f), ShadowColour = new(0.3f, 0.05f, 0.05f, 0.6f) },
        ["ice"] = new(0x3F8FE0, 0x4B9BD6, 0xE4F8FF, Ice) { ShadowColour = new(0.2f, 0.4f, 0.7f, 0.5f) },
        ["clinic"] = new(0x2FBFAE, 0x8CDCD0, 0xFFF8E4, Clinic) { ShadowColour = new(0.1f, 0.35f, 0.35f, 0.5f) },
        ["jungle"] = new(0x2FA57A, 0x2C8F74, 0xD0F0B0, Jungle),
        ["vault"] = new(0x5C7CFA, 0x4460DC, 0xB8C8FF, static () => Vault(0xA8B8EC, 0x5468C0)) { ShadowColour = new(0.1f, 0.15f, 0.5f, 0.5f) },
        ["goldvault"] = new(0xE8940C, 0xE8A030, 0xFFF0B8, static () => Vault(0xFFD27A, 0xB87420)) { ShadowColour = onWood },
        ["cinema"] = new(0x9A62F0, 0x4A2C9C, 0xD85C9C, Cinema) { Light = new(1, 0.8f, 0.9f, 0.7f), ShadowColour = new(0.3f, 0.1f, 0.1f, 0.5f) },
        ["pass_autumn"] = new(0xE8762A, 0xFFC068, 0xFFF0CC, () => Season(cover: 0xD9B04A, earth: 0xB0702C, RoundTree(0xF28A3C, 0xFFB04A), "pumpkin")),
        ["pass_winter"] = new(0x3C9CE8, 0x6CC4FF, 0xE8F8FF, () => Season(0xFFFFFF, 0x9CC8EC, Pine(0x4FA890, 0xF4FBFF), "snowman"))
            { ShadowColour = new(0.3f, 0.5f, 0.8f, 0.5f) },
        ["pass_spring"] = new(0xF0649C, 0x7CD0F4, 0xFFF0F6, () => Season(Grass, 0xA8744C, RoundTree(0xFFA8CC, 0xFFD0E4), "tulip")) { HasClouds = true },
        ["pass_summer"] = new(0xF2A21C, 0x58CCF0, 0xFFF6D0, Beach) { HasClouds = true, ShadowColour = onSand },
    };

    /// <summary>
    /// Fence, bushes and tree stand behind z = 0, and the flowers in front are at least 0.6 from
    /// the middle, where the subject stands.
    /// </summary>
    static Clay Garden()
    {
        // Box takes half sizes, so a move by 0.1 puts the foot of the 0.2 high picket on the
        // ground. The short rod narrows from 0.022 to 0.008 and forms the tip.
        var picket = Box(0.026f, 0.1f, 0.014f, 0.012f, 0xFFFFFF).Add(Rod(new(0, 0.09f, 0), new(0, 0.115f, 0), 0.022f, 0.008f, 0xFFFFFF)).Move(0, 0.1f, 0);
        // The 20 pickets reach from -0.95 to 0.95, while the two rails run on to 1.1, beyond the
        // edge of the ground. The size of a bush follows a sine of its position, between 0.13 and
        // 0.21. Sines take the place of random numbers in this class, so a scene looks the same
        // each time it is built.
        return RowOf(from: -0.95f, step: 0.1f, count: 20, x => picket.Move(x, 0, -0.5f))
            .Add(Box(1.1f, 0.014f, 0.01f, 0.006f, 0xF0F4FF).Move(0, 0.07f, -0.52f)).Add(Box(1.1f, 0.014f, 0.01f, 0.006f, 0xF0F4FF).Move(0, 0.15f, -0.52f))
            .Add(RowOf(-0.9f, 0.3f, 7, x => Bush(x, -0.84f, 0.17f + 0.04f * MathF.Sin(x * 7))))
            .Add(Thing("house", size: 0.27f, x: -0.7f, z: -0.3f, turn: 18)).Add(RoundTree(0x5CBB58, 0x7CD06A).Scale(0.62f).Move(0.74f, 0, -0.34f))
            .Add(Flower(-0.9f, 0.24f, 0xFF6A8C)).Add(Flower(-0.7f, 0.32f, 0xFFFFFF)).Add(Flower(0.62f, 0.3f, 0xFFD23E)).Add(Flower(0.86f, 0.2f, 0xFF6A8C))
            .Add(Land(Grass, 0x9A6A45));
    }

    /// <summary>The camp without tent and fire, for subjects that need all of the room.</summary>
    static Clay Woods() =>
        RowOf(-0.92f, 0.26f, 8, x => Pine(0x3C9A68, 0x3C9A68).Scale(0.7f + 0.18f * MathF.Sin(x * 9)).Move(x, 0, -0.8f))
            .Add(Flower(-0.94f, 0.3f, 0xFFD23E)).Add(Flower(0.02f, 0.34f, 0xFFFFFF)).Add(Flower(0.94f, 0.26f, 0xFF6A8C))
            .Add(Land(0x84CC62, 0x8A6040));

    /// <summary>
    /// The row of pines is the same as in Woods, with scales from 0.52 to 0.88. Change both if they
    /// should still match. The log is a rod of radius 0.035 at height 0.035, so it just touches the
    /// ground.
    /// </summary>
    static Clay Camp() =>
        RowOf(-0.92f, 0.26f, 8, x => Pine(0x3C9A68, 0x3C9A68).Scale(0.7f + 0.18f * MathF.Sin(x * 9)).Move(x, 0, -0.8f))
            .Add(Thing("tent", 0.27f, -0.68f, -0.2f, 24)).Add(Thing("campfire", 0.15f, 0.7f, 0.1f))
            .Add(Rod(new(0.5f, 0.035f, 0.2f), new(0.62f, 0.035f, 0.34f), 0.035f, 0.035f, 0x9A6238)).Add(Thing("flag_red", 0.2f, 0.84f, -0.4f))
            .Add(Flower(-0.86f, 0.26f, 0xFFD23E)).Add(Flower(-0.5f, 0.34f, 0xFFFFFF))
            .Add(Land(0x84CC62, 0x8A6040));

    /// <summary>Only clouds, without any ground.</summary>
    static Clay Clouds() =>
        CloudBank(z: 0.24f, y: 0, size: 0.15f, seed: 3).Add(CloudBank(-0.14f, 0.05f, 0.19f, 5)).Add(CloudBank(-0.5f, 0.12f, 0.22f, 8))
            // The clouds are flat below.
            .Cut(Box(1.4f, 0.5f, 1.4f, 0, 0xE4F2FF).Move(0, -0.63f, 0), 0.03f);

    /// <summary>
    /// Thing puts the foot of a basket at height 0, and the move lifts it into the air. At z = -0.8
    /// both are behind the last cloud bank, which is at -0.5.
    /// </summary>
    static Clay Race() => Clouds()
        .Add(Thing("airbasket_blue", 0.17f, -0.72f, -0.8f).Move(0, 0.56f, 0))
        .Add(Thing("airbasket_yellow", 0.13f, 0.74f, -0.8f).Move(0, 0.38f, 0));

    /// <summary>A piece of the toy track with its spectators.</summary>
    static Clay Track() =>
        Thing("flag_race", 0.24f, -0.84f, -0.5f).Add(Thing("flag_race", 0.24f, 0.84f, -0.5f, 180))
            .Add(Spectators.Stand(0xF5333F).Scale(0.3f).Move(-0.36f, 0.14f, -0.84f)).Add(Spectators.Stand(0x2F7BF0).Scale(0.3f).Move(0.36f, 0.14f, -0.84f))
            // A red and white kerb, and the road in front of it
            .Add(RowOf(-1, 0.1f, 21, x => Box(0.05f, 0.02f, 0.04f, 0.01f, MathF.Round(x * 10) % 2 == 0 ? 0xF5333Fu : 0xFFFFFFu).Move(x, 0.014f, -0.42f)))
            .Add(Box(1.1f, 0.012f, 0.38f, 0.01f, 0x4A4F76).Move(0, 0.004f, 0)).Add(Land(0x9CD65A, 0x9A6A45));

    /// <summary>The rear side of a boxing ring: two posts with ropes between them, and spectators.</summary>
    static Clay BoxingRing()
    {
        // The cylinder has a half height of 0.22 and reaches from 0 to 0.44. The ball at 0.46
        // covers its upper end.
        var post = Cylinder(0.04f, 0.22f, 0.02f, 0xF5333F).Move(0, 0.22f, 0).Add(Ball(0.055f, 0xFFC92E).Move(0, 0.46f, 0));
        // Ropes at heights 0.14, 0.27 and 0.4, the middle one white.
        var ropes = Parts.Repeat(3, static i => Rope(0.14f + i * 0.13f, i == 1 ? 0xFFFFFFu : 0xFFC92Eu));
        // The right post is the left one with new paint below 0.42. The limit is about where the
        // ball begins to hide the post, so the ball keeps its yellow.
        return post.Move(-0.86f, 0, -0.5f).Add(post.Paint(0x2F7BF0, static p => p.Y < 0.42f).Move(0.86f, 0, -0.5f))
            .Add(ropes)
            .Add(RowOf(-0.8f, 0.53f, 4, static x => Spectators.Stand(0x8C2438).Scale(0.3f).Move(x, 0.2f, -0.9f)))
            .Add(WoodenFloor(0xFFF0D8, 0xB8283C));

        // The ends are the positions of the posts, so move both together.
        static Clay Rope(float y, uint rgb) => Rod(new(-0.86f, y, -0.5f), new(0.86f, y, -0.5f), 0.012f, 0.012f, rgb);
    }

    /// <summary>Balls of cloud that blend into each other and are bluer towards the bottom.</summary>
    static Clay CloudBank(float z, float y, float size, int seed) =>
        Enumerable.Range(0, 10)
            .Select(i => Ball(size * (0.75f + 0.5f * MathF.Abs(MathF.Sin(i * seed))), 0xFFFFFF).Move(-1.06f + i * 0.235f, y - 0.3f * size, z))
            .Aggregate(static (a, b) => a.Blend(b, 0.05f))
            .Paint((p, _) => Vector3.Lerp(Colour(0xB8DCFF), Colour(0xFFFFFF), Math.Clamp((p.Y - y + 0.16f) / 0.16f, 0, 1)));

    /// <summary>
    /// Both palms have the same shape, and the different scale and turn hide that. The boat's z of
    /// -0.85 is within the strip of sea that Shore lays from -1.08 to -0.6. Shore also supplies the
    /// sand, so nothing here needs a slab.
    /// </summary>
    static Clay Beach() =>
        Palm().Scale(0.9f).Turn(0, 20, 0).Move(-0.74f, 0, -0.3f).Add(Palm().Scale(0.7f).Turn(0, 200, 0).Move(0.82f, 0, -0.5f))
            .Add(Thing("sailboat", 0.1f, 0.54f, -0.85f, 20)).Add(Thing("starfish", 0.07f, 0.78f, 0.2f)).Add(Thing("shell", 0.07f, -0.56f, 0.28f))
            .Add(Shore());

    /// <summary>The beach without anything on it.</summary>
    static Clay Shore() =>
        // The sea and its foam
        Box(1.2f, 0.02f, 0.24f, 0.01f, 0x38B8DC).Move(0, 0.015f, -0.84f)
            .Add(RowOf(-0.9f, 0.2f, 10, x => Ellipsoid(0.13f, 0.02f, 0.03f, 0xF4FDFF).Move(x, 0.02f, -0.6f)))
            .Add(Land(0xFFE3A0, 0xE0A860));

    /// <summary>A quiet shore with a rowing boat.</summary>
    static Clay Pond() =>
        Box(1.2f, 0.02f, 0.3f, 0.01f, 0x3CB4D0).Move(0, 0.012f, -0.78f)
            .Add(Thing("cattails", 0.24f, -0.86f, -0.36f, 10)).Add(Thing("cattails", 0.2f, 0.88f, -0.5f, 40))
            .Add(Thing("willow", 0.34f, 0.62f, -0.86f)).Add(Thing("fartree", 0.24f, -0.6f, -0.96f)).Add(Thing("fartree", 0.2f, -0.3f, -1))
            .Add(Thing("rowingboat", 0.15f, -0.42f, -0.72f, 60))
            .Add(Thing("bucket", 0.12f, 0.8f, 0.06f)).Add(Flower(-0.74f, 0.3f, 0xFFD23E)).Add(Flower(0.6f, 0.32f, 0xFF9CC8))
            .Add(Land(0x84CC62, 0x9A6A45));

    /// <summary>Sand between corals.</summary>
    static Clay Reefs()
    {
        // Tall corals stand at the sides or far back. The two nearest to the middle, at x = 0.44
        // and -0.28, are at z = -0.86 and -0.95, well behind the subject.
        return Coral(Reef.FanCoral(0x9A5CF0, 0xE8B8FF), 0.26f, -0.8f, -0.5f, 20)
            .Add(Coral(Reef.StaghornCoral(0xFF5A6E, 0xFFC8B8), 0.2f, -0.56f, -0.7f))
            .Add(Coral(Reef.Kelp(0x3CB070, 1), 0.34f, 0.88f, -0.7f))
            .Add(Coral(Reef.Sponges(0xFF9A3C, 0xA84818), 0.2f, 0.7f, -0.4f, 40))
            .Add(Coral(Reef.BrainCoral(0x5CD0A0, 0x1E7A78), 0.12f, -0.84f, 0.06f))
            .Add(Coral(Reef.Anemone(0xFF7AB0, 0xFFE4F0), 0.11f, 0.84f, 0.08f))
            .Add(Coral(Reef.StaghornCoral(0xFFC03A, 0xFFF0B0, 1), 0.18f, 0.44f, -0.86f))
            .Add(Coral(Reef.Kelp(0x2A8C6A, -1), 0.28f, -0.28f, -0.95f))
            .Add(Thing("starfish", 0.06f, 0.6f, 0.24f)).Add(Thing("shell", 0.06f, -0.6f, 0.28f))
            .Add(Land(0xF4DCA4, 0x8C7098));

        // The lift of 0.82 is for models whose foot is that far below their middle. It comes
        // before the scaling so that it shrinks with the model: at size 0.2 it is 0.164. The turn
        // comes before the last move, or the coral would swing around the middle of the scene.
        static Clay Coral(Clay clay, float size, float x, float z, float turn = 0) => clay.Move(0, 0.82f, 0).Scale(size).Turn(0, turn, 0).Move(x, 0, z);
    }

    /// <summary>
    /// The golden box is 0.03 larger on each side than the red one, but its top is at 0.026 and
    /// that of the red one at 0.04. Only its border therefore shows.
    /// </summary>
    static Clay Cups() =>
        Thing("cup_bronze", 0.13f, -0.84f, -0.1f, 20).Add(Thing("cup_silver", 0.16f, -0.62f, -0.5f, 14))
            .Add(Thing("cup_emerald", 0.17f, 0.6f, -0.5f, -10)).Add(Thing("cup_ruby", 0.14f, 0.84f, -0.1f, -18))
            // A carpet with a golden border
            .Add(Box(0.42f, 0.03f, 0.5f, 0.014f, 0xD82C40).Move(0, 0.01f, 0.1f)).Add(Box(0.45f, 0.02f, 0.53f, 0.014f, 0).Gold().Move(0, 0.006f, 0.1f))
            .Add(WoodenFloor(0xD0703C, 0x8E3618));

    /// <summary>
    /// The heights are the tops of the boards in Shelves: 0.42 + 0.022 and 0.16 + 0.022. The goods
    /// keep at least 0.6 away from the middle, where the subject would hide them.
    /// </summary>
    static Clay Shop() =>
        Shelves()
            .Add(OnShelf(0.442f, ("coinjar", -0.84f), ("gift_blue", -0.6f), ("gift", 0.62f), ("coinbag", 0.84f)))
            .Add(OnShelf(0.182f, ("heart", -0.86f), ("coinbag", -0.62f), ("clock", 0.62f), ("coinjar", 0.86f)))
            .Add(Thing("crate", 0.16f, -0.8f, 0, 16)).Add(Thing("giftbox", 0.15f, 0.8f, 0.02f, -14));

    /// <summary>The shop with things on its upper shelf only, for offers so wide that they would half hide the others.</summary>
    static Clay ClearShop() => Shelves().Add(OnShelf(0.442f, ("coinjar", -0.84f), ("gift", 0.62f), ("coinbag", 0.84f)));

    /// <summary>
    /// Whoever moves a board or changes its half thickness of 0.022 must also change the heights in
    /// Shop and ClearShop, or the goods will float or sink in.
    /// </summary>
    static Clay Shelves() =>
        Box(1.1f, 0.022f, 0.12f, 0.012f, 0xD88A48).Move(0, 0.42f, -0.8f)
            .Add(Box(1.1f, 0.022f, 0.12f, 0.012f, 0xD88A48).Move(0, 0.16f, -0.8f))
            .Add(WoodenFloor(Wood, 0xB4703A));

    /// <summary>The table on which levels are played, with some things from the heap on both sides.</summary>
    static Clay Table() =>
        Thing("basketball", 0.16f, -0.82f, -0.4f).Add(Thing("duck", 0.15f, -0.56f, -0.22f, 24)).Add(Thing("donut", 0.12f, -0.84f, 0.04f, 10))
            .Add(Thing("strawberry", 0.12f, -0.86f, -0.34f).Move(0.04f, 0.27f, 0))
            .Add(Thing("watermelon", 0.17f, 0.8f, -0.4f, -20)).Add(Thing("burger", 0.14f, 0.58f, -0.2f, -10)).Add(Thing("dice", 0.11f, 0.84f, 0.02f, -24))
            .Add(WoodenFloor(0xF2B76C, 0xB5662A));

    /// <summary>The heap of a level.</summary>
    static Clay Heap()
    {
        // The layers below take 8 + 6 + 4 + 1 = 19 names, exactly as many as there are here. With
        // fewer names the index would run past the end. The last name is the top of the heap.
        string[] things =
        [
            "drum", "strawberry", "duck", "watermelon", "dice", "donut", "basketball", "cactus", "burger", "beachball", "lemon", "cupcake", "robot",
            "apple", "penguin", "icecream", "soccerball", "banana", "starfish",
        ];
        // From the lowest layer up
        int[] thingsPerLayer = [8, 6, 4, 1];
        // The floor is the start value, and each thing is added to it.
        var heap = WoodenFloor(0xF2B76C, 0xB5662A);
        int next = 0;
        for (int layer = 0; layer < thingsPerLayer.Length; layer++)
            for (int column = 0; column < thingsPerLayer[layer]; column++)
            {
                int i = next++;
                // Subtracting half of the last column's number centres each layer: eight columns
                // reach from -0.77 to 0.77 before a shift of at most 0.02. Depths alternate
                // between three values, and each layer is 0.05 further back than the one below.
                // The last thing, i = 18 in layer 3, gets x = 0.018 and z = -0.2 - 0 - 0.15 =
                // -0.35.
                float x = (column - (thingsPerLayer[layer] - 1) / 2f) * 0.22f + 0.02f * MathF.Sin(i * 5), z = -0.2f - 0.06f * (i % 3) - 0.05f * layer;
                // The turn is at most 40 degrees to either side. Each layer is only 0.17 higher
                // than the last, so that things nestle between those below.
                heap = heap.Add(Thing(things[i], 0.135f, x, z, 40 * MathF.Sin(i * 7)).Move(0, 0.17f * layer, 0));
            }
        return heap;
    }

    /// <summary>
    /// The view in the window changes from blue to green at y = -0.2 in the window's own measure.
    /// After scaling by 0.34 this is 0.068 below its middle.
    /// </summary>
    static Clay Room() =>
        Box(1.1f, 0.05f, 0.02f, 0.012f, 0xFFFFFF).Move(0, 0.05f, -0.8f) // skirting board
            .Add(SharedFurniture.Window(0xFFFFFF, static (_, y) => Colour(y > -0.2f ? 0xA8E0FFu : 0x9BDC74u)).Scale(0.34f).Move(-0.66f, 0.52f, -0.8f))
            .Add(Thing("ladder", 0.3f, 0.78f, -0.5f, -16)).Add(Thing("paintbucket", 0.13f, 0.64f, 0.02f)).Add(Thing("paintroller", 0.12f, 0.88f, 0.1f, -20))
            .Add(Thing("cactus", 0.17f, -0.78f, -0.2f))
            .Add(WoodenFloor(0xF4BC74, 0xC07A40));

    /// <summary>The throne room of the king with the crowns.</summary>
    static Clay Court(uint floor, uint edge, uint velvet)
    {
        // The sine of nine times the angle paints nine flutes around the shaft. The factor must be
        // a whole number, or the stripes wouldn't meet where Atan2 jumps from pi to -pi.
        var pillar = Cylinder(0.055f, 0.24f, 0.01f, 0xFFFFFF).Paint(0xE4E8F6, p => MathF.Sin(MathF.Atan2(p.Z, p.X) * 9) > 0.2f).Move(0, 0.26f, 0)
            .Add(Box(0.08f, 0.025f, 0.08f, 0.012f, 0).Gold().Move(0, 0.52f, 0)).Add(Box(0.08f, 0.03f, 0.08f, 0.012f, 0).Gold().Move(0, 0.03f, 0));
        // Cloth that sags between two pillars.
        var swag = Ring(0.2f, 0.035f, velvet).Turn(90, 0, 0).Intersect(Box(0.3f, 0.2f, 0.2f, 0, velvet).Move(0, -0.2f, 0)).Stretch(1, 0.6f, 1);
        // Pillars stand from -0.92 to 0.92. The cloth starts half a step later, at -0.69, so each
        // piece hangs midway between two of them. Its outer radius of 0.2 + 0.035 is a little more
        // than half the step of 0.46, so it reaches the pillars.
        return RowOf(-0.92f, 0.46f, 5, x => pillar.Move(x, 0, -0.78f))
            .Add(RowOf(-0.69f, 0.46f, 4, x => swag.Move(x, 0.49f, -0.76f)))
            // A carpet with a golden border
            .Add(Box(1.2f, 0.012f, 0.2f, 0.01f, velvet).Move(0, 0.008f, 0.02f)).Add(Box(1.2f, 0.009f, 0.225f, 0.008f, 0).Gold().Move(0, 0.005f, 0.02f))
            .Add(WoodenFloor(floor, edge));
    }

    /// <summary>A terrace at night, for honouring the best players.</summary>
    static Clay Stars() => Court(0xE4EAFF, 0x6478D8, 0x7A5CF0)
        .Add(Thing("starfriend", 0.17f, -0.76f, -0.16f, 16)).Add(Thing("starfriend", 0.17f, 0.76f, -0.16f, -16));

    /// <summary>A corkboard with several notes.</summary>
    static Clay Corkboard()
    {
        uint[] papers = [0xFFFFFF, 0xFFD9E4, 0xD4F0FF, 0xFFFFFF, 0xE2F6C8, 0xFFF0B0];
        // The cork is smaller than its frame but 0.006 thicker at the front. Otherwise the frame
        // would hide it.
        var board = Box(0.86f, 0.25f, 0.02f, 0.03f, 0xC9803C).Add(Box(0.81f, 0.2f, 0.026f, 0.01f, 0xEFC088)).Move(0, 0.3f, -0.8f);
        // The six notes reach from -0.65 to 0.65, so another colour in the list would hang its
        // note beyond the board. Each is tilted by up to 5 degrees before it is moved, and so
        // turns around its own middle. At z = -0.77 its back is slightly inside the cork.
        return Parts.Repeat(papers.Length, i => Note(papers[i]).Turn(0, 0, 5 * MathF.Sin(i * 4)).Move(-0.65f + 0.26f * i, 0.3f, -0.77f))
            .Add(board).Add(Thing("album", 0.17f, -0.78f, -0.16f, 14)).Add(Thing("cactus", 0.15f, 0.8f, -0.16f))
            .Add(WoodenFloor(Wood, 0xB4703A));

        // The pin is 0.03 below the upper edge of the paper, whose half height is 0.12.
        static Clay Note(uint paper) => Box(0.1f, 0.12f, 0.008f, 0.006f, paper).Add(Ball(0.022f, 0xF2495C).Move(0, 0.09f, 0.012f));
    }

    /// <summary>A mirror with light bulbs, for trying on a new look.</summary>
    static Clay Mirror()
    {
        // The glass is thicker than the frame by 0.006 at the front, which keeps it visible.
        var mirror = Box(0.48f, 0.4f, 0.03f, 0.06f, 0xFF8FB4).Add(Box(0.41f, 0.33f, 0.036f, 0.04f, 0xDFF2FF));
        // The bulbs sit in the middle of the frame's border: 0.365 is halfway between 0.33 and
        // 0.4, and 0.445 halfway between 0.41 and 0.48. MirrorX belongs to the side row only,
        // since the upper row is symmetrical already.
        var bulbs = RowOf(-0.3f, 0.2f, 4, x => Ball(0.034f, 0xFFF6C8).Move(x, 0.365f, 0.04f))
            .Add(RowOf(-0.26f, 0.26f, 3, y => Ball(0.034f, 0xFFF6C8).Move(0.445f, y, 0.04f)).MirrorX());
        // The frame's half height is 0.4 but it is raised by only 0.27, so its lower 0.13 is
        // inside the floor. That border has no bulbs.
        return mirror.Add(bulbs).Move(0, 0.27f, -0.5f).Add(Thing("hat", 0.17f, -0.76f, -0.1f, 20)).Add(Thing("cactus", 0.17f, 0.74f, -0.1f))
            .Add(WoodenFloor(0xF2F6FF, 0xE0A060));
    }

    static Clay Clinic()
    {
        uint[] towels = [0xFF9DB8, 0xFFE08A, 0x9CD4FF, 0xFFFFFF];
        // The eight towels go through the four colours twice; the 4 has to match the length of the
        // list. Their middle is at 0.29 and their half height is 0.15, so the upper edges meet the
        // rail at 0.44.
        return Parts.Repeat(8, i => Towel(towels[i % 4]).Move(-0.9f + 0.257f * i, 0.29f, -0.74f))
            .Add(Rod(new(-1.1f, 0.44f, -0.74f), new(1.1f, 0.44f, -0.74f), 0.016f, 0.016f, 0).Steel())
            .Add(Thing("duck", 0.14f, 0.84f, -0.26f, -20))
            .Add(WoodenFloor(0xE8FAF6, 0x3FC4B2));

        // The stripe is painted before the towel is moved, so its height of -0.09 is measured from
        // the towel's middle.
        static Clay Towel(uint cloth) => Box(0.1f, 0.15f, 0.03f, 0.03f, cloth).Paint(0xFFFFFF, static p => MathF.Abs(p.Y + 0.09f) < 0.014f);
    }

    static Clay Jungle()
    {
        // Moss begins between 0.025 and 0.065, depending on x. The stone's top is at 0.07, so some
        // moss is left everywhere on it.
        var mossyStone = Box(0.2f, 0.07f, 0.12f, 0.025f, 0x9AA89A).Paint(0x6CB45C, static p => p.Y > 0.045f + 0.02f * MathF.Sin(p.X * 23));
        // Two rows of foliage, the darker and larger one behind. Their steps of 0.24 and 0.36
        // differ, so the gaps of one row don't line up with those of the other.
        return RowOf(-0.95f, 0.24f, 9, x => Ball(0.2f + 0.05f * MathF.Sin(x * 9), 0x2F8A58).Move(x, 0.16f, -0.86f))
            .Add(RowOf(-0.86f, 0.36f, 6, x => Ball(0.13f, 0x48A864).Move(x, 0.08f, -0.66f)))
            .Add(Thing("torch", 0.17f, -0.94f, -0.46f)).Add(Thing("torch", 0.17f, 0.94f, -0.46f))
            .Add(mossyStone.Turn(0, 10, 0).Move(-0.2f, 0.06f, -0.5f)).Add(mossyStone.Turn(0, -14, 0).Move(0.86f, 0.06f, -0.5f))
            .Add(Land(0x6CB860, 0x7A6450));
    }

    /// <summary>Basalt columns behind a cracked floor, with glowing lava below.</summary>
    static Clay Basalt()
    {
        // A column is raised by its own half height and thus stands at height 0, however tall it
        // is.
        static Clay Column(float x, float z, float halfHeight) => Cylinder(0.085f, halfHeight, 0.012f, 0x6A5C78).Move(x, halfHeight, z);
        // The square of x makes the columns rise towards the sides and leaves room behind the
        // subject: apart from the sine, the half height is 0.1 in the middle and 0.257 at x =
        // 0.96. The front row is shifted by half a step and covers the gaps of the rear one.
        return RowOf(-0.96f, 0.16f, 13, x => Column(x, -0.8f, 0.1f + 0.17f * x * x + 0.05f * MathF.Sin(x * 23)))
            .Add(RowOf(-0.88f, 0.16f, 12, x => Column(x, -0.62f, 0.03f + 0.14f * x * x + 0.03f * MathF.Sin(x * 31))))
            .Add(Slab(0xF0601C, static x => 0.42f - 0.08f * x * x + 0.014f * MathF.Sin(x * 13), 0.09f).Paint(static (p, old) =>
            {
                // The lower front glows yellow at -0.05 and reaches the slab's orange at about
                // -0.16. It returns here so that the pattern of the floor stays on the top.
                if (p.Y < -0.05f) return Vector3.Lerp(Colour(0xFFC23E), old, Math.Clamp((-0.05f - p.Y) * 9, 0, 1));
                // Scaling by 4.2 sets how large the plates are. Points close to the border of a
                // cell become glowing cracks, the others stone whose brightness depends on the
                // cell's shade.
                var (shade, border) = Noise.Cells(new Vector2(p.X, p.Z) * 4.2f);
                return border < 0.05f ? Colour(0xFF8A2E) : Colour(0x5E5070) * (0.85f + 0.3f * shade);
            }));
    }

    static Clay Ice()
    {
        // The white cap is painted first, so it tilts along with the block. A block has a half
        // height of 0.16 but is raised by only 0.1, both times its size. This keeps the corner
        // that the tilt of 12 degrees lifts below the ground.
        static Clay Block(float x, float z, float size, float turn) => Box(0.11f, 0.16f, 0.1f, 0.02f, 0x8CD0F0)
            .Paint(0xFFFFFF, static p => p.Y > 0.1f).Turn(0, turn, 12).Scale(size).Move(x, 0.1f * size, z);
        // As with the basalt, the square of x makes the outer blocks larger. The turn of x * 130
        // degrees shows a different side of each one.
        return RowOf(-0.96f, 0.24f, 9, x => Block(x, -0.78f, 0.8f + 0.8f * x * x + 0.3f * MathF.Sin(x * 19), x * 130))
            .Add(Block(-0.84f, -0.3f, 0.8f, 30)).Add(Block(0.86f, -0.2f, 0.9f, -20))
            .Add(Land(0xF6FCFF, 0x6CC4EA));
    }

    static Clay Vault(uint floor, uint edge)
    {
        // The door is the part within 0.1 by 0.07 of the middle, which leaves a border of 0.03.
        // The knob is added after the painting, or it would be tinted like the door.
        var depositBox = Box(0.13f, 0.1f, 0.04f, 0.02f, edge)
            // A lighter door
            .Paint((p, old) => MathF.Max(MathF.Abs(p.X) - 0.1f, MathF.Abs(p.Y) - 0.07f) < 0 ? Vector3.Lerp(old, Colour(floor), 0.3f) : old)
            .Add(Ball(0.02f, 0).Gold().Move(0.06f, 0, 0.04f));
        // A box is 0.26 wide and 0.2 high. Steps of 0.28 across and 0.22 up leave the same gap of
        // 0.02 in both directions.
        return RowOf(-0.98f, 0.28f, 8, x => depositBox.Move(x, 0.1f, -0.8f).Add(depositBox.Move(x, 0.32f, -0.8f)).Add(depositBox.Move(x, 0.54f, -0.8f)))
            .Add(WoodenFloor(floor, edge));
    }

    static Clay Cinema()
    {
        var fold = Rod(new(0, 0.04f, 0), new(0, 0.58f, 0), 0.062f, 0.05f, 0xE23A50);
        // The five folds are 0.085 apart and up to 0.124 thick, so they merge into one cloth.
        // MirrorX creates the left curtain and has to come before the rail is added. The
        // footlights follow the same curve as the floor's front edge, 0.02 behind it, so a change
        // to WoodenFloor's edge must be made here too.
        return RowOf(0.68f, 0.085f, 5, x => fold.Move(x, 0, -0.5f + 0.03f * MathF.Sin(x * 60))).MirrorX()
            .Add(Rod(new(-1.1f, 0.6f, -0.5f), new(1.1f, 0.6f, -0.5f), 0.028f, 0.028f, 0).Gold())
            .Add(Box(0.2f, 0.022f, 0.075f, 0.02f, 0).Gold().Move(0.86f, 0.24f, -0.5f).MirrorX()) // tiebacks
            // Footlights
            .Add(RowOf(-0.92f, 0.23f, 9, x => Ball(0.034f, 0xFFF0B0).Move(x, -0.03f, 0.4f - 0.06f * x * x)))
            .Add(WoodenFloor(0xE8A45C, 0x8C3A5C));
    }

    /// <summary>
    /// One tree shape serves for both the row at the back, scaled to between 0.48 and 0.76, and the
    /// full-sized tree on the left.
    /// </summary>
    static Clay Season(uint cover, uint earth, Clay tree, string thing) =>
        RowOf(-0.92f, 0.31f, 7, x => tree.Scale(0.62f + 0.14f * MathF.Sin(x * 9)).Move(x, 0, -0.76f))
            .Add(tree.Move(-0.76f, 0, -0.24f))
            .Add(Thing(thing, 0.19f, 0.74f, 0, -14))
            .Add(Land(cover, earth));

    // Ground

    /// <summary>A slice of land. Its cover hangs over the front edge.</summary>
    static Clay Land(uint cover, uint earth)
    {
        var (light, dark) = (Colour(cover), Colour(cover) * 0.86f);
        // The front edge is at 0.44 in the middle and curves back to about 0.34 at the sides, with
        // small waves. With a half height of 0.09 the slab reaches from 0 down to -0.18.
        return Slab(earth, frontEdge: x => 0.44f - 0.1f * x * x + 0.016f * MathF.Sin(x * 11), halfHeight: 0.09f).Paint((p, old) =>
        {
            // The two sines let the cover hang down to between -0.039 and -0.111, so some earth
            // stays visible below it everywhere.
            float coverEdge = -0.075f - 0.022f * MathF.Sin(p.X * 21) - 0.014f * MathF.Sin(p.X * 47);
            if (p.Y <= coverEdge) return old;
            // The product of two slanted sines gives irregular patches. They go only 35 per cent
            // of the way to the darker colour, which makes them about 5 per cent darker than the
            // rest.
            bool isPatch = MathF.Sin(p.X * 5 + p.Z * 7) * MathF.Sin(p.Z * 11 - p.X * 3) > 0.35f;
            return isPatch ? Vector3.Lerp(light, dark, 0.35f) : light;
        });
    }

    static Clay WoodenFloor(uint boards, uint edge)
    {
        const float boardWidth = 0.2f;
        // Joints are darker than any board, since the boards vary only between 0.92 and 1.
        var joint = Colour(boards) * 0.84f;
        return Slab(edge, static x => 0.42f - 0.06f * x * x, 0.075f).Paint((p, old) =>
        {
            if (p.Y < -0.03f) return old;
            bool isJoint = Parts.GridDistance(p.Z, boardWidth) < 0.008f;
            if (isJoint) return joint;
            // Numbers the boards by depth. The added half makes the number change at multiples of
            // the board's width: z = 0.1 gives 1 and z = 0.3 gives 2. Without it the shade would
            // change in the middle of a board.
            float board = MathF.Round(p.Z / boardWidth + 0.5f);
            return Colour(boards) * (0.96f + 0.04f * MathF.Sin(board * 2.4f));
        });
    }

    /// <summary>A slab with a round front edge. It continues to all other sides.</summary>
    static Clay Slab(uint rgb, Func<float, float> frontEdge, float halfHeight) =>
        Solid(rgb, p => Parts.StepDistance(p.Z - frontEdge(p.X), MathF.Abs(p.Y + halfHeight) - halfHeight, 0.05f), distanceScale: 0.85f);

    // Things on the ground

    /// <summary>Creates <paramref name="count"/> things at x positions that begin at <paramref name="from"/>.</summary>
    static Clay RowOf(float from, float step, int count, Func<float, Clay> create) =>
        Parts.Repeat(count, i => create(from + i * step));

    /// <summary>
    /// The height is that of the board's top, because Thing puts the foot at 0 before the move. The
    /// depth of -0.78 fits the boards in Shelves, which are at -0.8.
    /// </summary>
    static Clay OnShelf(float height, params (string Name, float X)[] things) =>
        Combine(things.Select(thing => Thing(thing.Name, 0.105f, thing.X, -0.78f).Move(0, height, 0)));

    /// <summary>A thing from the catalogue in this size, standing on its foot.</summary>
    static Clay Thing(string name, float size, float x, float z, float turn = 0) =>
        Dioramas.Thing(name, size, x, y: 0, z, turn);

    /// <summary>
    /// The middle is only half a radius above the ground, so the bush is partly sunk in and looks
    /// rooted. The smaller ball makes it reach 1.5 radii to the right.
    /// </summary>
    static Clay Bush(float x, float z, float radius) =>
        Ball(radius, 0x62BC5A).Add(Ball(radius * 0.7f, 0x74CC64).Move(radius * 0.8f, -radius * 0.1f, radius * 0.2f))
            .Move(x, radius * 0.5f, z);

    /// <summary>
    /// The trunk ends at 0.4, inside the crown, which begins at 0.32. Its foot is at the origin, so
    /// callers can scale the tree without lifting it off the ground.
    /// </summary>
    static Clay RoundTree(uint leaves, uint lighterLeaves) =>
        Rod(new(0, 0, 0), new(0, 0.4f, 0), 0.05f, 0.035f, 0x8A5A3C).Add(Ball(0.22f, leaves).Move(0, 0.54f, 0))
            .Add(Ball(0.15f, lighterLeaves).Move(-0.14f, 0.46f, 0.1f)).Add(Ball(0.14f, lighterLeaves).Move(0.15f, 0.5f, 0.08f))
            .Add(Ball(0.12f, lighterLeaves).Move(-0.02f, 0.7f, 0.08f));

    internal static Clay Pine(uint needles, uint tips)
    {
        // The three tiers get narrower from 0.2 to 0.11 and overlap, because each is about 0.22
        // high but only 0.13 or 0.14 above the last.
        return Rod(new(0, 0, 0), new(0, 0.16f, 0), 0.04f, 0.04f, 0x8A5A3C).Add(Branches(0.2f, 0.2f)).Add(Branches(0.16f, 0.34f)).Add(Branches(0.11f, 0.47f));

        // The paint is applied before the move, so it covers the upper half of each tier and not
        // just the top of the tree. With equal colours, as in Woods, it doesn't show.
        Clay Branches(float radius, float y) => Cone(radius, 0.02f, 0.11f, 0.02f, needles).Paint(tips, static p => p.Y > 0.01f).Move(0, y, 0);
    }

    internal static Clay Palm()
    {
        // A thin tube that arches outwards and droops at its end. Stretching it in z makes it a
        // broad leaf.
        var leaf = Tube(0x4FB84A, 0.028f, new(0, 0, 0), new(0.1f, 0.05f, 0), new(0.2f, 0.02f, 0), new(0.27f, -0.08f, 0)).Stretch(1, 1, 2.2f);
        // The leaves are repeated around the origin first and then moved to the trunk's upper end
        // at (0.16, 0.58). In the other order they would circle the foot of the trunk.
        return Tube(0xB07A48, 0.04f, new(0, 0, 0), new(0.03f, 0.2f, 0), new(0.08f, 0.4f, 0), new(0.16f, 0.58f, 0))
            .Add(leaf.RepeatAround(7).Move(0.16f, 0.58f, 0)).Add(Ball(0.045f, 0x7A4E2C).Move(0.2f, 0.53f, 0.06f));
    }

    /// <summary>
    /// The petals are one ball, 0.026 from the stem and repeated five times around it, so the
    /// flower must be moved to its place last.
    /// </summary>
    static Clay Flower(float x, float z, uint petals) =>
        Rod(new(0, 0, 0), new(0, 0.07f, 0), 0.008f, 0.008f, 0x4CA83C)
            .Add(Ball(0.02f, petals).Move(0.026f, 0.08f, 0).RepeatAround(5)).Add(Ball(0.018f, 0xFFD23E).Move(0, 0.09f, 0.01f))
            .Move(x, 0, z);
}
