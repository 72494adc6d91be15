namespace Tumbletray.Engine;

/// <summary>
/// A closed room with thick walls. Its inside is given by the lowest and the highest corner, in this node's coordinates. Bodies can't leave
/// it; any that are outside all the same are moved back, with a warning in the log.
/// </summary>
public sealed class ClosedBox : Node
{
    /// <summary>The thickness of the walls. It is more than the fastest body moves in one step.</summary>
    const float Thickness = 5;

    /// <summary>A body no deeper inside a wall than this is pushed out by the physics library.</summary>
    const float Tolerance = 0.5f;

    readonly float lean;
    Vector3 min, max;

    /// <param name="lean">How far the near and the far wall lean toward the viewer, in units per unit of height. Walls that lean along the
    /// camera's line of sight look like lines, and a high heap stays within them on the screen.</param>
    public ClosedBox(Vector3 min, Vector3 max, float lean = 0) : base("Room")
    {
        this.lean = lean;
        Resize(min, max);
    }

    /// <summary>Moves the walls to a new size.</summary>
    public void Resize(Vector3 min, Vector3 max)
    {
        (this.min, this.max) = (min, max);
        Vector3 size = max - min, middle = Shear((min + max) / 2, -1), outerSize = size + new Vector3(2 * Thickness, 2 * Thickness, 2 * Thickness + lean * size.Y);
        var wallRotation = FromAngles(new(-MathF.Atan(lean) * 180 / MathF.PI, 0, 0));
        Children =
        [
            Wall("left", -Vector3.UnitX), Wall("right", Vector3.UnitX), Wall("floor", -Vector3.UnitY),
            Wall("lid", Vector3.UnitY), Wall("near", -Vector3.UnitZ), Wall("far", Vector3.UnitZ),
        ];

        Node Wall(string name, Vector3 outward)
        {
            var across = Vector3.Abs(outward);
            var turn = across.Z > 0 ? wallRotation : Quaternion.Identity;
            return new(name)
            {
                Position = middle + outward * size / 2 + Vector3.Transform(outward, turn) * Thickness / 2,
                Rotation = turn,
                Components = [new Body(CollisionShape.Box(outerSize * (Vector3.One - across) + across * Thickness)) { IsKinematic = true }],
            };
        }
    }

    /// <summary>Converts a point of the leaning room to the same point of an upright one; with a direction of -1, back.</summary>
    Vector3 Shear(Vector3 point, int direction) => point with { Z = point.Z + direction * lean * (point.Y - min.Y) };

    protected override void OnFixedUpdate()
    {
        foreach (var body in Host.Current.Physics.Bodies)
        {
            if (body.IsKinematic || body.IsAsleep) continue;
            var position = Shear(FromWorld(body.Node.WorldPosition), 1);
            var inside = Vector3.Clamp(position, min, max);
            if ((position - inside).LengthSquared() < Tolerance * Tolerance) continue;
            Log.Warning("physics", $"{body} had left {this} and was brought back");
            body.Node.WorldPosition = ToWorld(Shear(Vector3.Clamp(position, min + new Vector3(Tolerance), max - new Vector3(Tolerance)), -1));
            body.Velocity = Vector3.Zero;
        }
    }
}
