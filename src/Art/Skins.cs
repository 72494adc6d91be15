/*
 * Builds the surfaces of the interface as shared static sprites. Apart from the dot, the pointer
 * and the grain, each is made from a Skin, a set of colours and measures that ToSprite turns into
 * a named picture, and the buttons get their common shape from Button. The other three are painted
 * by functions that return a colour for a point p, measured from the middle of the picture with Y
 * upwards. The pointer repeats the rim colour and rim width of Bubble, so the two have to change
 * together.
 */
namespace Tumbletray.Art;

/// <summary>
/// The interface's surfaces. Colours have meanings: green continues, blue is neutral, orange is a title or a place, red counts or warns,
/// purple is special.
/// </summary>
public static class Skins
{
    public static readonly Sprite
        GreenButton = Button(0x9BEE6B, 0x55C845, 0x2B8F2B).ToSprite("green button"),
        BlueButton = Button(0x7FB2FF, 0x4A83F5, 0x2C5BCB).ToSprite("blue button"),
        OrangeButton = Button(0xFFC766, 0xFF9D2E, 0xC9610F).ToSprite("orange button"),
        RedButton = Button(0xFF8B8B, 0xF2495C, 0xB92A43).ToSprite("red button"),
        PurpleButton = Button(0xC89BFF, 0x9A62F0, 0x6C35C4).ToSprite("purple button"),
        GreyButton = Button(0xD7DCE8, 0xAEB6C9, 0x7F89A3).ToSprite("grey button");

    /// <summary>
    /// Properties that are left out keep the defaults of Skin, so a change of those defaults
    /// reaches Title, for example, which sets no RimWidth. Skins with a flat bottom have no lip,
    /// and sunken ones have no shadow. Where a Height is given, Radius stays below half of it, as
    /// with 18 and 44 for Bar.
    /// </summary>
    public static readonly Sprite
        Panel = new Skin { Top = 0xFFFFFF, Bottom = 0xE9F0FF, Rim = 0x5B7FF0, Radius = 64, RimWidth = 10, LipHeight = 22, Shine = 0 }.ToSprite("panel"),
        Bubble = new Skin { Top = 0xFFFFFF, Bottom = 0xF1F5FF, Rim = 0x5B7FF0, Radius = 52, RimWidth = 8, LipHeight = 10, Shine = 0 }.ToSprite("bubble"),
        Tip = new Skin { Top = 0x2E3C86, Bottom = 0x232F70, Rim = 0x18225A, Radius = 46, RimWidth = 6, LipHeight = 0, Shine = 0.25f }.ToSprite("tip"),
        Title = new Skin { Top = 0xFFB347, Bottom = 0xFF8B22, Rim = 0xC9580A, Radius = 40, LipHeight = 18 }.ToSprite("title"),
        Card = new Skin { Top = 0xFFF8E8, Bottom = 0xFFE6B8, Rim = 0xE8A33C, Radius = 30, RimWidth = 7, LipHeight = 8, Shine = 0.7f }.ToSprite("card"),
        BlueCard = new Skin { Top = 0xEAF6FF, Bottom = 0xC4E3FF, Rim = 0x6DB4F2, Radius = 30, RimWidth = 7, LipHeight = 8, Shine = 0.7f }.ToSprite("blue card"),
        Row = new Skin
        {
            Top = 0xFFFFFF, Bottom = 0xEDF3FF, Rim = 0xB9CDF7, Radius = 34, RimWidth = 5, LipHeight = 9, Shine = 0, Shadow = 0.16f,
        }.ToSprite("row"),
        GoldRow = new Skin { Top = 0xFFF0A8, Bottom = 0xFFCE4E, Rim = 0xE8922A, Radius = 34, RimWidth = 6, LipHeight = 9, Shine = 0.8f }.ToSprite("gold row"),
        Sheet = new Skin
        {
            Top = 0xF4F8FF, Bottom = 0xD6E4FF, Rim = 0x7E9CF2, Radius = 60, RimWidth = 8, LipHeight = 0, HasFlatBottom = true, Shine = 0,
        }.ToSprite("sheet"),
        Slot = new Skin { Top = 0xF3D9AC, Bottom = 0xEBCB96, Rim = 0xDDB679, Radius = 24, RimWidth = 3, Shadow = 0, IsSunken = true }.ToSprite("slot"),
        Pill = new Skin
        {
            Top = 0x4668DD, Bottom = 0x3A55C9, Rim = 0x2B3FA8, Radius = 38, RimWidth = 6, LipHeight = 6, Height = 92, Shine = 0.35f,
        }.ToSprite("pill"),
        Track = new Skin
        {
            Top = 0x2C3A8C, Bottom = 0x3B4CA8, Rim = 0x222E78, Radius = 24, RimWidth = 5, Height = 58, Shadow = 0, IsSunken = true,
        }.ToSprite("track"),
        TabBar = new Skin
        {
            Top = 0xFFFFFF, Bottom = 0xDDE8FF, Rim = 0x7E9CF2, Radius = 44, RimWidth = 8, LipHeight = 0, HasFlatBottom = true,
        }.ToSprite("tab bar"),
        ChosenTab = new Skin
        {
            Top = 0xFFE28A, Bottom = 0xFFC24A, Rim = 0xE08A1E, Radius = 40, RimWidth = 8, LipHeight = 0, HasFlatBottom = true,
        }.ToSprite("chosen tab"),
        WhitePill = new Skin
        {
            Top = 0xFFFFFF, Bottom = 0xE8F0FF, Rim = 0x5B7FF0, Radius = 28, RimWidth = 6, LipHeight = 0, Height = 68, Shadow = 0, Shine = 0,
        }.ToSprite("white pill"),
        Tray = new Skin
        {
            Top = 0xF9C57A, Bottom = 0xE39A4A, Rim = 0xB5662A, Lip = 0x99501E, Radius = 44, RimWidth = 8, LipHeight = 22, Shine = 0.5f,
        }.ToSprite("tray"),
        TraySlot = new Skin { Top = 0xF6DDB0, Bottom = 0xFBE8C4, Rim = 0xBE7636, Radius = 26, RimWidth = 4, Shadow = 0, IsSunken = true }.ToSprite("tray slot"),
        CardBack = new Skin { Top = 0xFFB95C, Bottom = 0xFF9233, Rim = 0xC9610F, Radius = 30, RimWidth = 7, LipHeight = 8, Shine = 0.6f }.ToSprite("card back"),
        Ice = new Skin
        {
            Top = 0xF2FBFF, Bottom = 0xA9DDF8, Rim = 0x6FB9EA, Radius = 40, RimWidth = 7, LipHeight = 8, Height = 92, Shine = 0.9f,
        }.ToSprite("ice"),
        PlainBar = new Skin
        {
            Top = 0xFFFFFF, Bottom = 0xD8DCE6, Rim = 0xB9BFCE, Radius = 26, RimWidth = 0, LipHeight = 0, Height = 62, Shadow = 0,
        }.ToSprite("plain bar"),
        Bar = new Skin { Top = 0xB8F56E, Bottom = 0x5FCB3A, Rim = 0x3E9F28, Radius = 18, RimWidth = 3, LipHeight = 3, Height = 44, Shadow = 0 }.ToSprite("bar");

    /// <summary>Marks a button that leads to something new or due.</summary>
    public static readonly Sprite RedDot = Sprite.Painted("red dot", new(56), p =>
    {
        float radius = p.Length();
        // From -28 to 28, p.Y becomes a share from 0 to 1, so the red grows lighter towards the
        // top.
        var face = Colour.Mix(0xEB1F3A, 0xFF8A8A, p.Y / 56 + 0.5f);
        // Each Clamp blends over one unit of radius, which smooths the edge: white takes over
        // between 20.5 and 21.5, and the dot ends between 27 and 28, just inside its 56-wide
        // picture.
        return Colour.Mix(face, Colour.White, Math.Clamp(radius - 20.5f, 0, 1)).Fade(Math.Clamp(28 - radius, 0, 1));
    });

    /// <summary>The pointer at the lower edge of a <see cref="Bubble"/>. Its upper part covers the bubble's rim.</summary>
    public static readonly Sprite Pointer = Sprite.Painted("pointer", new(92, 66), p =>
    {
        // A wedge with a round tip. The cosine converts horizontal distances from its slanted sides into the shortest ones.
        const float tipRadius = 10, slantCosine = 0.82f;
        // Here y runs from 0 at the tip to 66 at the top. The half width grows by 46 for each 66
        // of height, which gives the slanted sides their cosine of 0.82, and stops at 46, half the
        // picture's width.
        float y = p.Y + 33, halfWidth = 46 * MathF.Min(1, (y + 4) / 66);
        // The distance to the outline, positive inside. Below y = 10 it is measured to a circle,
        // which rounds the tip. At y = 10 the wedge is about 9.8 wide on each side, so it meets
        // the circle of radius 10 almost without a step.
        float inside = y < tipRadius ? tipRadius - new Vector2(p.X, y - tipRadius).Length() : (halfWidth - MathF.Abs(p.X)) * slantCosine;
        // The outer 8 units are rim and the fill begins at 9, with the same blue and the same
        // width as the rim of Bubble.
        var face = Colour.Mix(0x5B7FF0, 0xF4F7FF, Math.Clamp(inside - 8, 0, 1));
        // The part that covers the bubble's rim has no rim of its own.
        return y > 44 && inside < 9 ? Colour.Clear : face.Fade(Math.Clamp(inside, 0, 1));
    });

    /// <summary>Wood grain, to lay over the tray.</summary>
    public static readonly Sprite Grain = Sprite.Painted("grain", new(1004, 146), p =>
    {
        // Two slow waves bend the horizontal lines by up to 13 units, so that the grain doesn't
        // look ruled.
        float wave = p.Y + 9 * MathF.Sin(p.X / 170) + 4 * MathF.Sin(p.X / 61 + p.Y / 30);
        // The inner sine shifts the phase, which makes the spacing of the lines uneven. The sum
        // stays between 0 and 1, and the cube thins the lines: 0.5 becomes 0.125, while 1 stays 1.
        float line = MathF.Pow(0.5f + 0.5f * MathF.Sin(wave / 3.1f + 2 * MathF.Sin(wave / 17)), 3);
        return new Colour(0.55f, 0.27f, 0.08f, 0.22f * line);
    });

    /// <summary>
    /// Rim width, shine and shadow come from the defaults of Skin. The three colours go from light
    /// to dark in all the buttons.
    /// </summary>
    static Skin Button(Colour top, Colour bottom, Colour rim) => new() { Top = top, Bottom = bottom, Rim = rim, Radius = 44, LipHeight = 20 };
}
