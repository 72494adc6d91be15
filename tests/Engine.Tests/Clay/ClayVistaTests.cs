/*
 * Tests that ClayVista draws a model where ToPicture and ScaleAt say it is, and that the model
 * darkens the ground where its shadow falls. Both projections go through the same checks. Points
 * on the screen have their origin in the middle of the picture and Y pointing up, and PixelAt
 * turns them into rows and columns.
 */
namespace Tumbletray.Engine.Tests;

public class ClayVistaTests
{
    static readonly Vector3 ballPosition = new(-1.5f, 1, -2);

    /// <summary>A red ball above green ground, seen in perspective or in a parallel projection as icons are.</summary>
    static ClayVista CreateVista(bool isParallel) => isParallel
        ? new(elevation: 30, unitSize: 50) { Shift = new(0, 20), Objects = Ball, Ground = Grass }
        : new(eye: new(0, 6, 9), target: default, focalLength: 600) { Objects = Ball, Ground = Grass };

    static IEnumerable<VistaObject> Ball() => [new(Clay.Ball(0.9f, 0xFF2010), ballPosition)];

    /// <summary>
    /// The value is the height above the ground, so everything below Y = 0 is solid.
    /// </summary>
    static Clay Grass => Clay.Solid(0x20C020, static p => p.Y);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ModelsAppearAtTheirScreenPositionAndCastShadows(bool isParallel)
    {
        var vista = CreateVista(isParallel);
        // A view of 400 units at scale 0.5 gives 200 pixels per side.
        var picture = vista.Draw(new(400), 0.5f);
        float radius = 0.9f * vista.ScaleAt(ballPosition);

        Assert.True(IsRedAt(ballPosition, Vector2.Zero));
        Assert.True(IsRedAt(ballPosition, new(radius * 0.85f, 0)));
        Assert.False(IsRedAt(ballPosition, new(radius * 1.2f, 0)));

        // The sun is behind the camera, to the upper left.
        Vector3 right = Vector3.UnitX, forward = vista.RayDirection(Vector2.Zero), up = Vector3.Cross(right, forward);
        // SunDirection is given along the axes of the camera, with Z towards the viewer, hence the
        // minus before forward.
        var sun = right * ClayLight.SunDirection.X + up * ClayLight.SunDirection.Y - forward * ClayLight.SunDirection.Z;
        // Goes from the ball away from the sun until the height is used up: Y - sun.Y * (Y /
        // sun.Y) = 0.
        var shadow = ballPosition - sun * (ballPosition.Y / sun.Y);
        Assert.True(GreenAt(shadow) < 0.7f * GreenAt(ballPosition with { X = 1.5f, Y = 0 }));

        float GreenAt(Vector3 p) => PixelAt(vista.ToPicture(p))[1];

        bool IsRedAt(Vector3 p, Vector2 offset)
        {
            byte[] colour = PixelAt(vista.ToPicture(p) + offset);
            return colour[0] > 2 * colour[1];
        }

        byte[] PixelAt(Vector2 point)
        {
            // Shifts -200..200 to 0..400 and halves it, so the middle of the view falls on column
            // 100 and row 100.
            int column = (int)((point.X + 200) / 2);
            int row = (int)((200 - point.Y) / 2);
            return picture.Pixels.AsSpan((row * picture.Width + column) * 4, 4).ToArray();
        }
    }
}
