/*
 * Lays out a theatre home and models the clay things that furnish it. The Theatre constructor
 * hands its base one ordered list: a grounds node first, then the building steps, where a HomeStep
 * also carries the old things that belong to the same spot. Small iterators supply the repeated
 * pieces, such as footlights and curtains. Put refers to a thing by name, and the stage's own
 * pieces are keys in TheatreFurniture.All, so a key and its uses must change together. Each recipe
 * there pairs a shape with a radius and centre height, which have to be kept in step with the
 * shape by hand.
 */
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>Makeover: the Stardust Stage, a theatre in the other half of the cinema's building.</summary>
public sealed class Theatre : SquareHome
{
    /// <summary>
    /// Maple colours the new boards and grey the old ones that the first step lists as OldThings.
    /// </summary>
    static readonly Colour maple = new(0.9f, 0.6f, 0.36f), grey = new(0.58f, 0.54f, 0.56f);

    /// <summary>
    /// The list order is the order of the steps, so things that rest on others come later: boards
    /// before the piano, and the curtain before the spotlights. The orchestra's pieces have x or z
    /// near 4 and y at -0.42, which puts them beyond the two open edges and below the boards, in
    /// the pit that Stage models.
    /// </summary>
    public Theatre() : base(
    [
        new Node("grounds") { Children = [Put("podium", Side / 2, -0.1f, Side / 2), .. Walls("stagewall", "post"), Put("stagerabbit", 2.9f, 0, 3, 45)] },
        new HomeStep("boards", [.. Boards(maple), .. Footlights()]) { OldThings = [.. Boards(grey, isOld: true)] },
        Step("curtain", [.. Curtain()]),
        Step("spotlights",
            Put("spotlight", 0.1f, 2.35f, 2.7f, 90), Put("spotlight", 0.1f, 2.35f, 1.5f, 90), Put("spotlight", 2.9f, 2.35f, 0.1f),
            Beam(0.35f, 2.7f, 90), Beam(0.35f, 1.5f, 90), Glow(1.1f, 0.1f, 1.3f, 2, 0xFFEDB0)),
        new HomeStep("piano", [Put("grandpiano", 0.95f, 0, 2.5f, 40), Put("stool", 1.45f, 0, 3)]) { OldThings = [Put("dustsheet", 0.9f, 0, 2.5f, 60)] },
        new HomeStep("backdrop", [Put("papermoon", 1.15f, 1.62f, 0.3f), Put("balconyflat", 2.55f, 0, 0.42f), Put("stageladder", 1.78f, 0, 0.62f, 10)])
        {
            OldThings = [Put("crate", 2.6f, 0, 0.5f, 10), Put("opencrate", 2, 0, 0.55f, -14)],
        },
        new HomeStep("propbox", [Put("propchest", 3.02f, 0, 1.55f, -55)]) { OldThings = [Put("brokenchair", 2.8f, 0, 1.7f, 30)] },
        Step("orchestra",
            Put("bearplayer", 0.9f, -0.42f, 3.98f, 30), Put("orchestradrum", 1.3f, -0.42f, 4.02f),
            Put("frogplayer", 1.85f, -0.42f, 3.98f, 40), Put("orchestraguitar", 2.22f, -0.42f, 4.02f, 20),
            Put("foxplayer", 3.98f, -0.42f, 1.9f, 60), Put("orchestraxylophone", 4.02f, -0.42f, 1.45f, 70)),
        Step("premiere",
            Put("roses", 2.35f, 0, 2.95f, 30), Put("roses", 1.7f, 0, 2.75f, 80),
            Put("starperformer", 2.12f, 0, 2.02f, 45), Put("mask", 0, 2.46f, 0, 45)),
    ])
    {
    }

    /// <summary>
    /// The class is written as Art.Sky because plain Sky inside this type means the property
    /// itself.
    /// </summary>
    public override RectNode Sky => new Scenery(0x14665E, 0xF7D58A,
        Scenery.Glow(new(1, 0.95f, 0.7f, 0.4f), 200), Art.Sky.Clouds(new(0.75f, 0.92f, 0.84f, 0.7f)));

    /// <summary>
    /// Lines the two open edges of the stage with six lights each, just 0.06 inside the edge.
    /// </summary>
    static IEnumerable<Node> Footlights()
    {
        for (int i = 0; i < 6; i++)
        {
            // The lights stand at 0.35, 0.91 and so on up to 3.15. The recipe's bright ball sits
            // on its +z side, so a turn of 180 points it to -z and 270 to -x, both times back at
            // the stage.
            yield return Put("footlight", 0.35f + i * 0.56f, 0, Side - 0.06f, 180);
            yield return Put("footlight", Side - 0.06f, 0, 0.35f + i * 0.56f, 270);
        }
    }

    /// <summary>
    /// Dresses both walls alike: a thing at (at, z 0.14) on one wall has its twin at (x 0.14, at)
    /// on the other, turned by 90.
    /// </summary>
    static IEnumerable<Node> Curtain()
    {
        // A valance is 0.54 wide and they hang 0.5 apart, so neighbours overlap by 0.04 and leave
        // no gap. The count follows from Side.
        for (float at = 0.25f; at < Side; at += 0.5f)
        {
            yield return Put("valance", at, 2.1f, 0.14f);
            yield return Put("valance", 0.14f, 2.1f, at, 90);
        }
        // A drape reaches 1.03 up and down from its centre, so at 1.1 it ends 0.07 above the
        // boards and its top is hidden behind the valance at 2.1. One hangs at the far end of each
        // wall and a single one near the corner they share.
        yield return Put("drape", 3.28f, 1.1f, 0.14f);
        yield return Put("drape", 0.3f, 1.1f, 0.14f);
        yield return Put("drape", 0.14f, 1.1f, 3.28f, 90);
    }

    /// <summary>
    /// The numbers fit the spotlight's lamp. A spotlight at x 0.1 and height 2.35, turned by 90,
    /// has its ball at x 0.46 and height 2.12. A beam placed at x 0.35 and height 2.2 starts at x
    /// 0.45 and height 2.1, right at that ball. Moving a spotlight means moving its beam as well.
    /// </summary>
    static Node Beam(float x, float z, float turn) => Put("spotbeam", Point(x, 2.2f, z), turn, tint: new(1.4f, 1.35f, 1.05f, 0.2f));
}

/// <summary>
/// Most recipes are passed as functions, so filling the dictionary does not model those shapes.
/// </summary>
static class TheatreFurniture
{
    const uint White = 0xFFFFFF, Red = 0xD8304A, Wine = 0xA01F3C, Gold = 0xFFCB45, Wood = 0xB8743E, Dark = 0x2E2A3E, Teal = 0x2F8C84;

    /// <summary>The recipes, each with the thing's radius and the height of its centre.</summary>
    public static readonly Dictionary<string, SceneryPiece> All = new()
    {
        ["podium"] = new(Stage, Radius: 2.8f, CentreHeight: -0.6f),
        ["stagewall"] = new(StageWall, 1.3f, 1.24f),
        ["footlight"] = new(() => Ellipsoid(0.09f, 0.07f, 0.06f, Gold).Add(Ball(0.045f, 0xFFF6C0).Move(0, 0.02f, 0.04f)).Move(0, 0.04f, 0), 0.13f, 0.04f),
        ["valance"] = new(() => Box(0.27f, 0.2f, 0.06f, 0.05f, Red).Paint(Wine, p => MathF.Sin(p.X * 50) > 0.45f)
                .Add(Ellipsoid(0.25f, 0.12f, 0.07f, Red).Move(0, -0.17f, 0))
                .Add(Tube(Gold, 0.03f, new(-0.25f, -0.16f, 0.06f), new(-0.12f, -0.27f, 0.07f), new(0.12f, -0.27f, 0.07f), new(0.25f, -0.16f, 0.06f))),
            0.46f),
        ["drape"] = new(Drape, 1.14f),
        ["spotlight"] = new(() => Rod(new(0, 0, 0), new(0, -0.06f, 0.18f), 0.03f, 0.03f, Dark)
                .Add(Rod(new(0, -0.04f, 0.16f), new(0, -0.2f, 0.32f), 0.1f, 0.13f, Dark))
                .Add(Ball(0.11f, 0xFFF6C0).Move(0, -0.23f, 0.36f)),
            0.52f, -0.1f),
        ["spotbeam"] = new(() => Rod(new(0, -0.1f, 0.1f), new(0, -1.95f, 1.3f), 0.1f, 0.42f, 0xFFF6C8), 2.9f, -0.9f),
        ["grandpiano"] = new(Piano, 0.92f, 0.52f),
        ["papermoon"] = new(() => Cylinder(0.42f, 0.04f, 0.02f, 0xFFE48A).Turn(90, 0, 0)
                .Cut(Cylinder(0.36f, 1, 0.02f, 0xFFE48A).Turn(90, 0, 0).Move(0.2f, 0.1f, 0), 0.01f) // leaves a crescent
                .Add(Rod(new(-0.1f, 0.4f, 0), new(-0.1f, 0.74f, 0), 0.012f, 0.012f, White)) // string
                .Add(Parts.Star(0xFFF3B0).Scale(0.1f).Move(0.22f, 0.06f, 0)),
            0.78f, 0.14f),
        ["balconyflat"] = new(BalconyFlat, 1.08f, 0.8f),
        ["stageladder"] = new(Ladder, 0.68f, 0.58f),
        ["propchest"] = new(PropChest, 0.66f, 0.4f),
        ["bearplayer"] = Musician("bear"), ["frogplayer"] = Musician("frog"), ["foxplayer"] = Musician("fox"),
        ["orchestradrum"] = SceneryPiece.FromBoard("drum", size: 0.2f, height: 0.13f),
        ["orchestraguitar"] = SceneryPiece.FromBoard("guitar", 0.26f, 0.25f),
        ["orchestraxylophone"] = SceneryPiece.FromBoard("xylophone", 0.22f, 0.12f),
        ["roses"] = new(() => Parts.Repeat(5, i => Rod(new(0, 0.03f, 0), new(0.14f, 0.06f, i * 0.06f - 0.12f), 0.014f, 0.014f, 0x4CA83C)
                .Add(Ball(0.05f, Red).Move(0.18f, 0.07f, i * 0.07f - 0.14f))),
            0.28f),
        ["stagerabbit"] = SceneryPiece.FromBoard("rabbit", 0.3f, 0.26f),
        ["starperformer"] = new(() => Biscuit.Portrait().Scale(0.4f).Move(0, 0.36f, 0)
                .Add(ClayModels.All["crown"].Scale(0.14f).Move(0, 0.76f, 0.04f)),
            0.56f, 0.42f),
        ["mask"] = new(Masks, 0.74f, 0.56f),
    };

    /// <summary>
    /// The three players share one size and height, so a change here affects bear, frog and fox
    /// together.
    /// </summary>
    static SceneryPiece Musician(string animal) => SceneryPiece.FromBoard(animal, 0.28f, 0.23f);

    /// <summary>
    /// The recipe gives a centre height of 0.58 and a radius of 0.68. The top of a rail is about
    /// 0.63 from that centre, or 0.66 with its thickness, so a taller ladder needs a larger radius
    /// too.
    /// </summary>
    static Clay Ladder()
    {
        var rungs = Enumerable.Range(1, 6).Select(i =>
        {
            // The rungs must follow the slope of the rails, which lean back 0.34 over a height of
            // 1.15. That is 0.047 for each 0.16 of height. The sixth rung lies at y 0.96 and z
            // -0.182, where the rail is at -0.184.
            float y = i * 0.16f, z = 0.1f - i * 0.047f;
            return Rod(new(-0.13f, y, z), new(0.13f, y, z), 0.02f, 0.02f, Wood);
        });
        // Only one rail is modelled. MirrorX comes before Add because the rungs already span both
        // sides.
        return Rod(new(0.13f, 0, 0.1f), new(0.13f, 1.15f, -0.24f), 0.026f, 0.026f, Wood).MirrorX().Add(Combine(rungs));
    }

    /// <summary>The stage, above the pit where the orchestra sits.</summary>
    static Clay Stage() =>
        Box(1.83f, 0.24f, 1.83f, 0.03f, 0x9C4A34)
            // Pairs of upright lines
            .Paint(Gold, p =>
            {
                // On the faces to the left and right, X hardly changes, so Z has to run along
                // them. The box is 1.83 wide to each side, and beyond 1.78 a point counts as lying
                // on such a face.
                float alongSide = MathF.Abs(p.X) > 1.78f ? p.Z : p.X;
                // Gold appears where the sine's size is between 0.93 and 0.99, which happens once
                // before each peak and once after it. The first pair lies at about 0.35 to 0.42
                // and 0.50 to 0.57, and pairs repeat every 0.92.
                return MathF.Abs(MathF.Abs(MathF.Sin(alongSide * 3.4f)) - 0.96f) < 0.03f;
            })
            .Move(0, -0.22f, 0)
            .Add(Box(1.88f, 0.04f, 1.88f, 0.02f, Gold).Move(0, -0.02f, 0))
            // The floor of the pit
            .Add(Cylinder(2.5f, 0.12f, 0.06f, 0x6A2C50).Paint(0x8C3C68, p => MathF.Abs(Parts.Radius(p) - 2.36f) < 0.05f).Move(0, -0.5f, 0))
            .Add(Cone(1.5f, 2.3f, 0.24f, 0.05f, 0x4C2040).Move(0, -0.84f, 0));

    /// <summary>
    /// The lighter stripe is painted before skirting and moulding are added, so those keep their
    /// own colours.
    /// </summary>
    static Clay StageWall() =>
        SharedFurniture.Bar(1.2f, 0.06f, 0, Teal).Move(0, 1.2f, -0.06f)
            .Paint(0x3CA498, p => MathF.Abs(p.X) < 0.13f)
            .Add(SharedFurniture.Bar(0.06f, 0.05f, 0.02f, 0x1F5C58).Move(0, 0.06f, 0)) // skirting
            .Add(SharedFurniture.Bar(0.07f, 0.12f, 0.04f, Gold).Move(0, 2.42f, -0.05f)) // moulding
            .AsStrip();

    /// <summary>
    /// A cloth described by a distance function: a thin box whose depth is shifted by a wave. The
    /// wave's slope reaches 0.035 * 38 = 1.33, so the function can grow 1.66 times as fast as the
    /// real distance, and distanceScale is about 1 / 1.66. Deeper or narrower folds need a smaller
    /// scale.
    /// </summary>
    static Clay Drape() => Solid(Red, p =>
    {
        // One fold is 2π / 38, or about 0.165, wide, so the drape shows nearly three.
        float fold = 0.035f * MathF.Cos(p.X * 38);
        var outside = Vector3.Abs(new(p.X, p.Y, p.Z - fold)) - new Vector3(0.2f, 1, 0.03f);
        // Subtracting 0.03 rounds the edges and also makes the cloth 0.03 larger on every side, so
        // its half height is 1.03 and not 1.
        return Parts.BoxDistance(outside) - 0.03f;
    }, distanceScale: 0.6f).Paint(Gold, p => p.Y < -0.92f || MathF.Abs(p.Y + 0.2f) < 0.04f); // hem and tie

    static Clay Piano()
    {
        // Blend melts the round tail into the box, so the case looks like one curved piece; Add
        // would leave a crease.
        var body = Box(0.52f, 0.1f, 0.26f, 0.04f, Dark).Move(0, 0.5f, 0.1f)
            .Blend(Cylinder(0.34f, 0.1f, 0.04f, Dark).Move(-0.16f, 0.5f, -0.2f), 0.04f);
        // The player's side is +z. The dark keys repeat every 2π / 60, about 0.105, and are
        // painted before the keyboard is added, so the stripes stay off the case. The front leg is
        // mirrored and the rear one is not, which makes three legs.
        return body
            .Add(Box(0.46f, 0.03f, 0.09f, 0.01f, White).Paint(Dark, p => MathF.Sin(p.X * 60) > 0.75f).Move(0, 0.54f, 0.4f)) // keys
            .Add(Box(0.54f, 0.05f, 0.12f, 0.03f, Dark).Move(0, 0.46f, 0.4f))
            .Add(Box(0.48f, 0.025f, 0.36f, 0.02f, 0x4A4460).Turn(0, 0, 34).Move(0.02f, 0.88f, -0.08f)) // open lid
            .Add(Rod(new(0.38f, 0.02f, 0.34f), new(0.38f, 0.44f, 0.3f), 0.045f, 0.055f, Dark).MirrorX())
            .Add(Rod(new(-0.1f, 0.02f, -0.36f), new(-0.1f, 0.44f, -0.32f), 0.045f, 0.055f, Dark))
            .Add(Box(0.16f, 0.1f, 0.012f, 0.005f, White).Turn(-16, 0, 0).Move(0, 0.7f, 0.26f)) // sheet music
            .Add(Cylinder(0.28f, 0.015f, 0.01f, Gold).Move(-0.12f, 0.6f, -0.12f));
    }

    /// <summary>A flat, which is a painted piece of scenery: the wall of a house with a balcony.</summary>
    static Clay BalconyFlat() =>
        Box(0.52f, 0.78f, 0.04f, 0.02f, 0xF0D8B8).Move(0, 0.78f, 0)
            // Joints between painted stones
            .Paint((p, old) => MathF.Sin(p.Y * 20) > 0.93f || MathF.Sin(p.X * 14 + MathF.Floor(p.Y / 0.314f) * 2) > 0.97f ? Colour(0xD8B890) : old)
            .Add(Box(0.2f, 0.28f, 0.05f, 0.1f, 0x4C5CB8).Move(0, 1.12f, 0.02f)) // doorway
            // The balcony
            .Add(Box(0.36f, 0.03f, 0.15f, 0.02f, White).Move(0, 0.78f, 0.14f))
            .Add(Parts.Repeat(6, i => Rod(new(i * 0.13f - 0.325f, 0.78f, 0.27f), new(i * 0.13f - 0.325f, 1, 0.27f), 0.022f, 0.022f, White)))
            .Add(Rod(new(-0.36f, 1.01f, 0.27f), new(0.36f, 1.01f, 0.27f), 0.03f, 0.03f, White))
            // Ivy
            .Add(Parts.Repeat(7, i => Ball(0.075f, i % 2 == 0 ? 0x5CB848u : 0x7CCB5Cu).Move(-0.44f + i % 2 * 0.08f, 0.1f + i * 0.2f, 0.06f)));

    /// <summary>
    /// The cut reaches from height 0.19 to above the rim at 0.37, so the chest is open at the top
    /// with walls 0.05 thick. The two straps are limited to z above 0.2, which keeps them on the
    /// front. Crowns and hat are scaled before they are moved, so their positions are in the
    /// chest's own measure.
    /// </summary>
    static Clay PropChest() =>
        Box(0.36f, 0.18f, 0.24f, 0.03f, 0x4C6CC8).Move(0, 0.19f, 0)
            .Cut(Box(0.31f, 0.14f, 0.19f, 0.02f, Dark).Move(0, 0.33f, 0), 0.01f)
            .Paint(Gold, p => p.Z > 0.2f && MathF.Abs(MathF.Abs(p.X) - 0.24f) < 0.03f)
            .Add(Box(0.36f, 0.22f, 0.04f, 0.03f, 0x4C6CC8).Turn(-16, 0, 0).Move(0, 0.54f, -0.27f)) // open lid
            .Add(ClayModels.All["crown"].Scale(0.15f).Move(-0.16f, 0.44f, 0.04f))
            .Add(ClayModels.All["crown"].Scale(0.12f).Turn(0, 40, 20).Move(0.04f, 0.4f, 0.1f))
            .Add(ClayModels.All["hat"].Scale(0.16f).Turn(0, 0, -24).Move(0.18f, 0.46f, -0.02f));

    /// <summary>Two masks: one laughs, one cries.</summary>
    static Clay Masks()
    {
        // The mouth is a parabola through seven points. The term i * i / 9f - 0.5f runs from -0.5
        // in the middle to 0.5 at the ends. With mood 1 the ends lie at -0.07 and the middle at
        // -0.17, a smile; with -1 they swap. MirrorX acts on the eye alone, before it joins the
        // face.
        Clay Face(uint colour, float mood) =>
            Ellipsoid(0.27f, 0.33f, 0.1f, colour).Add(Ellipsoid(0.06f, 0.035f, 0.04f, Dark).Move(0.1f, 0.07f, 0.08f).MirrorX())
                // The mouth
                .Add(Tube(Dark, 0.026f, [.. Enumerable.Range(-3, 7).Select(i => new Vector3(i * 0.042f, -0.12f + mood * (i * i / 9f - 0.5f) * 0.1f, 0.095f))]));
        // The masks overlap sideways, so they get different depths, 0.06 and -0.04, to put the
        // laughing one in front.
        return Face(0xFFF3DC, mood: 1).Turn(0, 0, 14).Move(-0.22f, 0.6f, 0.06f)
            .Add(Face(Gold, mood: -1).Turn(0, 0, -14).Move(0.24f, 0.54f, -0.04f))
            .Add(Rod(new(0, 0.4f, -0.05f), new(0, -0.04f, 0), 0.045f, 0.045f, Red)); // handle
    }
}
