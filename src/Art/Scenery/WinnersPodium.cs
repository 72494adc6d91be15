using static Tumbletray.Engine.Clay;

namespace Tumbletray.Art;

/// <summary>A winners' podium: three marble steps between two columns. Each step has a smooth dark board for a name.</summary>
public static class WinnersPodium
{
    /// <summary>The width and height of the picture. The steps continue below it.</summary>
    public const float Size = 1080;

    const float CameraAngle = 13, StepHalfWidth = 0.315f, StepHalfDepth = 0.3f, ColumnX = 0.85f, ColumnZ = -0.46f, ColumnTop = 0.26f;

    const uint Marble = 0xF4F6FF, Shade = 0xB9C4EE, Board = 0x2E3FA8;

    static readonly (float X, float Top, uint Rim)[] steps = [(0, 0.15f, 0xFFC61C), (-0.64f, 0.01f, 0xAEBEE4), (0.64f, -0.07f, 0xDE8046)];

    public static readonly Sprite Picture = Things.FrontViewOf("winners' podium", static () =>
        Step(0).Add(Step(1).Add(Step(2))).Add(Column(-ColumnX).Add(Column(ColumnX))).Turn(CameraAngle, 0, 0), Size);

    /// <summary>Returns the position of a player on a step, from the middle of the picture. Places begin at 0.</summary>
    public static Vector2 PlayerPosition(int place) => ToPicture(new(steps[place].X, steps[place].Top, 0));

    /// <summary>Returns the middle of a step's upper front edge.</summary>
    public static Vector2 EdgePosition(int place) => ToPicture(new(steps[place].X, steps[place].Top, StepHalfDepth));

    /// <summary>Returns the top of a column: -1 is the left one, 1 the right one.</summary>
    public static Vector2 ColumnPosition(int side) => ToPicture(new(side * ColumnX, ColumnTop, ColumnZ));

    static Vector2 ToPicture(Vector3 p) => Dioramas.Project(p, CameraAngle) * Size / 2;

    static Clay Step(int place)
    {
        var (x, top, rim) = steps[place];
        const float foot = -1.3f;
        // The rims of neighbouring steps overlap. Their depths differ slightly, so that one rim clearly covers the other.
        float halfHeight = (top - foot) / 2, halfDepth = StepHalfDepth - place * 0.012f;
        var block = Box(StepHalfWidth, halfHeight, halfDepth, 0.02f, Marble).Move(0, top - halfHeight, 0);
        // The cut gets the hollow's colour. It shows as a rim around the board.
        var hollow = Box(StepHalfWidth - 0.025f, halfHeight, 0.03f, 0.02f, rim).Move(0, top - halfHeight - 0.1f, halfDepth + 0.012f);
        var board = Box(StepHalfWidth - 0.035f, halfHeight, 0.03f, 0.02f, Board).Move(0, top - halfHeight - 0.115f, halfDepth + 0.004f);
        var edge = Box(StepHalfWidth + 0.012f, 0.028f, halfDepth + 0.014f, 0.02f, rim)
            .ShadeByDirection(Darken(rim), rim, 0xFFFFFF).Move(0, top - 0.03f, 0);
        var carpet = Box(StepHalfWidth - 0.05f, 0.012f, halfDepth - 0.04f, 0.012f, 0xD8304A).Move(0, top, 0);
        return block.Cut(hollow, 0.012f).Add(board).Add(edge).Add(carpet).Move(x, 0, 0);
    }

    /// <summary>Returns a colour with three quarters of the brightness.</summary>
    static uint Darken(uint rgb) => (rgb >> 1 & 0x7F7F7F) + (rgb >> 2 & 0x3F3F3F);

    static Clay Column(float x)
    {
        var grooves = Cylinder(0.014f, 1, 0, Shade).Move(0.102f, 0, 0).RepeatAround(14);
        var shaft = Cylinder(0.1f, 0.8f, 0.02f, Marble).Cut(grooves, 0.006f).Move(0, ColumnTop - 0.86f, 0);
        return shaft
            .Add(Cylinder(0.125f, 0.02f, 0.016f, 0).Gold().Move(0, ColumnTop - 0.1f, 0))
            .Add(Box(0.14f, 0.032f, 0.14f, 0.016f, Marble).Move(0, ColumnTop - 0.032f, 0))
            .Move(x, 0, ColumnZ);
    }
}
