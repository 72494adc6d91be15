namespace Tumbletray.Engine;

/// <summary>
/// A closed room with thick walls. Its inside is given by the lowest and the highest corner, in this node's coordinates. Bodies can't leave
/// it; any that are outside all the same are moved back, with a warning in the log.
/// </summary>
public sealed class Room : Node
{
    /// <summary>The thickness of the walls. It is more than the fastest body moves in one step.</summary>
    const float Thickness = 5;

    /// <summary>A body no deeper inside a wall than this is pushed out by the physics library.</summary>
    const float Dent = 0.5f;

    readonly float lean;
    Vector3 low, high;

    /// <param name="lean">How far the near and the far wall lean toward the viewer, in units per unit of height. Walls that lean along the
    /// camera's line of sight look like lines, and a high heap stays within them on the screen.</param>
    public Room(Vector3 low, Vector3 high, float lean = 0) : base("Room")
    {
        this.lean = lean;
        Fit(low, high);
    }

    /// <summary>Moves the walls to a new size.</summary>
    public void Fit(Vector3 low, Vector3 high)
    {
        (this.low, this.high) = (low, high);
        Vector3 size = high - low, middle = Lean((low + high) / 2, -1), all = size + new Vector3(2 * Thickness, 2 * Thickness, 2 * Thickness + lean * size.Y);
        var leaning = FromAngles(new(-MathF.Atan(lean) * 180 / MathF.PI, 0, 0));
        Children =
        [
            Wall("left", -Vector3.UnitX), Wall("right", Vector3.UnitX), Wall("floor", -Vector3.UnitY),
            Wall("lid", Vector3.UnitY), Wall("near", -Vector3.UnitZ), Wall("far", Vector3.UnitZ),
        ];

        Node Wall(string name, Vector3 outward)
        {
            var across = Vector3.Abs(outward);
            var turn = across.Z > 0 ? leaning : Quaternion.Identity;
            return new(name)
            {
                Position = middle + outward * size / 2 + Vector3.Transform(outward, turn) * Thickness / 2,
                Rotation = turn,
                Components = [new Body(Solid.Box(all * (Vector3.One - across) + across * Thickness)) { Kinematic = true }],
            };
        }
    }

    /// <summary>Converts a point of the leaning room to the same point of an upright one; with a direction of -1, back.</summary>
    Vector3 Lean(Vector3 point, int direction) => point with { Z = point.Z + direction * lean * (point.Y - low.Y) };

    protected override void OnFixedUpdate()
    {
        foreach (var body in Host.Current.Physics.Bodies)
        {
            if (body.Kinematic || body.IsAsleep) continue;
            var place = Lean(FromWorld(body.Node.WorldPosition), 1);
            var inside = Vector3.Clamp(place, low, high);
            if ((place - inside).LengthSquared() < Dent * Dent) continue;
            Log.Warning("physics", $"{body} had left {this} and was brought back");
            body.Node.WorldPosition = ToWorld(Lean(Vector3.Clamp(place, low + new Vector3(Dent), high - new Vector3(Dent)), -1));
            body.Velocity = Vector3.Zero;
        }
    }
}
