using static Tumbletray.Art.Dioramas;
using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>A stall with a counter under a striped awning, and two shelves below it. The page puts portraits of its offers there.</summary>
public static class GiftStall
{
    const float CameraAngle = 16, UnitSize = 540, PanelZ = 0.25f, UpperShelfY = -0.06f, LowerShelfY = -0.92f;

    const uint Wood = 0xD98E4E, Dark = 0xB5683A, Cream = 0xFFF2D8, Cloth = 0xF5465A;

    /// <summary>The height of the cabinet's middle. The pieces above and below it are 2 units away.</summary>
    const float CabinetY = -0.55f;

    static readonly ClayVista vista = new(CameraAngle, UnitSize)
    {
        Objects = static () =>
        [
            .. Part(BackWall(), CabinetY + 2).RepeatSideways(distance: 2),
            .. (Part(Awning(), CabinetY + 2) with { CastsNoShadow = true }).RepeatSideways(distance: 2),
            .. Part(Cabinet(), CabinetY).RepeatSideways(distance: 2),
            .. Part(Base(), CabinetY - 2).RepeatSideways(distance: 2),
            .. from column in (int[])[-2, -1, 1, 2] select Part(SideGoods(column), CabinetY, column * 2),
        ],
        // Warm light bulbs under the awning and above each shelf.
        Light = new LampLight(
            new ClayLamp(new(0, 2, 1.8f), Colour: new(2.4f, 2.3f, 2.1f), Range: 3),
            new ClayLamp(new(0.2f, 1.2f, 0.3f), new(1.5f, 1.2f, 0.8f), 2.2f),
            new ClayLamp(new(0, 0, 0.7f), new(1.5f, 1.1f, 0.7f), 1.9f),
            new ClayLamp(new(0, -0.9f, 0.7f), new(1.5f, 1.1f, 0.7f), 1.9f)).Shade,
        Sky = static _ => 0xFFB49C,
    };

    public static readonly Sprite Landscape = Things.SpriteOfVista("gift stall", vista);

    /// <summary>
    /// Returns the position of a thing on the counter or on a shelf, in units from the page's middle.
    /// </summary>
    /// <param name="shelf">0 for the counter, 1 for the upper shelf, 2 for the lower one.</param>
    /// <param name="x">The distance to the right of the middle, in units.</param>
    public static Vector2 ShelfPosition(int shelf, float x)
    {
        float y = shelf switch { 0 => 1, 1 => UpperShelfY, _ => LowerShelfY };
        return vista.ToPicture(new(0, CabinetY + y, 0)) + new Vector2(x, 0);
    }

    /// <summary>The height of the counter's far edge, which hides the feet of characters behind it.</summary>
    public static float CounterBackY => vista.ToPicture(new(0, CabinetY + 1, -0.75f)).Y;

    /// <summary>Returns the position of the price below a thing at the same <see cref="ShelfPosition"/>.</summary>
    public static Vector2 PricePosition(int shelf, float x) => ShelfPosition(shelf, x) - new Vector2(0, shelf == 0 ? 150 : 64);

    static VistaObject Part(Clay recipe, float y, float x = 0) => new(recipe, new(x, y, 0)) { FillsCube = true };

    static Clay Planks(float halfWidth, float halfHeight, float halfDepth, uint rgb, uint joint) =>
        Box(halfWidth, halfHeight, halfDepth, 0, rgb).Paint(joint, static p => Parts.GridDistance(p.X, 0.25f) < 0.006f);

    /// <summary>The wall behind the counter, with striped wallpaper.</summary>
    static Clay BackWall() => Box(1, 1, 0.05f, 0, 0xFFC9A0).Paint(0xFFBE94, static p => Parts.GridDistance(p.X, 0.2f) < 0.05f).Move(0, 0, -0.8f);

    /// <summary>The things on shelves that only wide windows show.</summary>
    static Clay SideGoods(int column)
    {
        string[] goods = column % 2 == 0
            ? ["gift_green", "coinjar", "teapot", "gift", "bear"]
            : ["picnicbasket", "gift_purple", "coinbag", "gift_blue", "duck"];
        // Two things on the upper shelf, three on the lower one. Each is turned by another angle.
        return Combine(goods.Select((thing, i) => i < 2
            ? Thing(thing, 0.2f, (i - 0.5f) * 0.62f, UpperShelfY, 0.08f, turn: i * 37 % 30 - 15)
            : Thing(thing, 0.2f, (i - 3) * 0.62f, LowerShelfY, 0.08f, turn: i * 37 % 30 - 15)));
    }

    /// <summary>An awning that slopes towards the viewer and ends in round flaps.</summary>
    static Clay Awning() => Box(1, 0.03f, 0.7f, 0.01f, Cream).Turn(40, 0, 0).Move(0, 0.47f, -0.34f)
        .Add(Combine(Enumerable.Range(0, 8).Select(static i => Cylinder(0.125f, 0.02f, 0.012f, Cream).Turn(90, 0, 0).Move((i - 3.5f) * 0.25f, 0.04f, 0.2f))))
        .Paint(Cloth, static p => ((int)MathF.Floor(p.X / 0.25f) & 1) == 0);

    static Clay Cabinet()
    {
        var board = Box(1, 0.035f, 0.32f, 0.018f, Wood).Paint(Cream, static p => p.Z > 0.3f).Move(0, -0.035f, -0.04f);
        return Combine(
            // The counter with its cloth, and the panel that carries the price.
            Box(1, 0.035f, 0.56f, 0.02f, Cream).Move(0, 0.965f, -0.2f),
            Combine(Enumerable.Range(0, 16).Select(static i =>
                Cylinder(0.0625f, 0.014f, 0.01f, Cream).Turn(90, 0, 0).Move((i - 7.5f) * 0.125f, 0.93f, 0.34f))),
            Planks(1, 0.2f, 0.05f, Wood, Dark).Move(0, 0.78f, PanelZ),
            Box(1, 0.95f, 0.03f, 0, 0xC9764A).Paint(0xB86640, static p => Parts.GridDistance(p.X, 0.25f) < 0.008f).Move(0, -0.05f, -0.36f),
            board.Move(0, UpperShelfY, 0), board.Move(0, LowerShelfY, 0),
            Planks(1, 0.03f, 0.05f, Wood, Dark).Move(0, -0.98f, 0.1f),
            Box(0.035f, 0.9f, 0.32f, 0.01f, Dark).Move(0.985f, -0.06f, -0.08f).MirrorX());
    }

    static Clay Base() => Planks(1, 1, 0.05f, Wood, Dark).Move(0, 0, 0.1f).Add(Box(1, 0.05f, 0.1f, 0.02f, Dark).Move(0, 0.5f, 0.12f));
}
