namespace Tumbletray.Engine;

/// <summary>
/// Invisible walls, a floor and a lid that keep bodies inside a box. The box is given by its lowest and its highest corner, in this node's
/// coordinates. Bodies that are outside all the same are moved back, with a warning in the log.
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
    public ClosedBox(Vector3 min, Vector3 max, float lean = 0) : base("Closed box")
    {
        this.lean = lean;
        Resize(min, max);
    }

    /// <summary>Moves the walls to a new size.</summary>
    public void Resize(Vector3 min, Vector3 max)
    {
        this.min = min;
        this.max = max;
        Vector3 size = max - min, middle = MakeLeaning((min + max) / 2);
        // Longer by the lean, so that the floor, the lid and the sides reach all corners of the leaning box.
        var outerSize = size + new Vector3(2 * Thickness, 2 * Thickness, 2 * Thickness + lean * size.Y);
        var leaningRotation = FromAngles(new(-MathF.Atan(lean) * 180 / MathF.PI, 0, 0));
        Children =
        [
            Wall("left", -Vector3.UnitX), Wall("right", Vector3.UnitX), Wall("floor", -Vector3.UnitY),
            Wall("lid", Vector3.UnitY), Wall("near", -Vector3.UnitZ), Wall("far", Vector3.UnitZ),
        ];

        Node Wall(string name, Vector3 outward)
        {
            var thicknessAxis = Vector3.Abs(outward);
            var rotation = thicknessAxis.Z > 0 ? leaningRotation : Quaternion.Identity;
            // The thickness along one axis, and the outer size along the other two.
            var wallSize = outerSize * (Vector3.One - thicknessAxis) + thicknessAxis * Thickness;
            return new(name)
            {
                Position = middle + outward * size / 2 + Vector3.Transform(outward, rotation) * Thickness / 2,
                Rotation = rotation,
                Components = [new Body(CollisionShape.Box(wallSize)) { IsKinematic = true }],
            };
        }
    }

    /// <summary>Converts a point of the leaning box to the same point of an upright one.</summary>
    Vector3 MakeUpright(Vector3 point) => point with { Z = point.Z + lean * (point.Y - min.Y) };

    /// <summary>Converts a point of an upright box to the same point of the leaning one.</summary>
    Vector3 MakeLeaning(Vector3 point) => point with { Z = point.Z - lean * (point.Y - min.Y) };

    protected override void OnFixedUpdate()
    {
        foreach (var body in Host.Current.Physics.Bodies)
        {
            if (body.IsKinematic || body.IsAsleep) continue;
            var position = MakeUpright(FromWorld(body.Node.WorldPosition));
            var inside = Vector3.Clamp(position, min, max);
            if ((position - inside).LengthSquared() < Tolerance * Tolerance) continue;
            Log.Warning("physics", $"{body} had left {this} and was brought back");
            var safePosition = Vector3.Clamp(position, min + new Vector3(Tolerance), max - new Vector3(Tolerance));
            body.Node.WorldPosition = ToWorld(MakeLeaning(safePosition));
            body.Velocity = Vector3.Zero;
        }
    }
}
