namespace Tumbletray.Engine.Tests;

public class ClayVistaTests
{
    static readonly Vector3 place = new(-1.5f, 1, -2);

    /// <summary>A red ball above green ground, seen in perspective or by an orthographic camera as icons are.</summary>
    static ClayVista Seen(bool fromAfar) => fromAfar
        ? new(elevation: 30, unitSize: 50) { Shift = new(0, 20), Things = Ball, Ground = Grass }
        : new(eye: new(0, 6, 9), target: default, focalLength: 600) { Things = Ball, Ground = Grass };

    static IEnumerable<VistaThing> Ball() => [new(Clay.Ball(0.9f, 0xFF2010), place)];

    static Clay Grass => Clay.Solid(0x20C020, static p => p.Y);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ModelsAppearAtTheirScreenPositionAndCastShadows(bool fromAfar)
    {
        var vista = Seen(fromAfar);
        var picture = vista.Draw(new(400), 0.5f);
        float radius = 0.9f * vista.UnitsAt(place);

        Assert.True(IsRed(place, Vector2.Zero));
        Assert.True(IsRed(place, new(radius * 0.85f, 0)));
        Assert.False(IsRed(place, new(radius * 1.2f, 0)));

        // The sun is behind the camera, to the upper left.
        var forward = vista.RayDirection(Vector2.Zero);
        var sun = Vector3.UnitX * ClayLight.SunDirection.X + Vector3.Cross(Vector3.UnitX, forward) * ClayLight.SunDirection.Y - forward * ClayLight.SunDirection.Z;
        var shadow = place - sun * (place.Y / sun.Y);
        Assert.True(Green(shadow) < 0.7f * Green(place with { X = 1.5f, Y = 0 }));

        float Green(Vector3 p) => At(vista.ToScreen(p))[1];

        bool IsRed(Vector3 p, Vector2 aside) => At(vista.ToScreen(p) + aside) is var colour && colour[0] > 2 * colour[1];

        byte[] At(Vector2 point) => picture.Pixels.AsSpan(((int)((200 - point.Y) / 2) * picture.Width + (int)((point.X + 200) / 2)) * 4, 4).ToArray();
    }
}
