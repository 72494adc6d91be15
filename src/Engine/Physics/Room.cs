namespace Tumbletray.Engine;

/// <summary>
/// A closed room with thick walls, given by its inside from the lowest to the highest corner, seen from this node.
/// Nothing gets out; what is put outside all the same is brought back and logged.
/// </summary>
public sealed class Room : Node
{
    /// <summary>Thicker than the way of the fastest body in a step.</summary>
    const float Thickness = 5;

    /// <summary>What has run into a wall no deeper than this is pushed out by the wall itself.</summary>
    const float Dent = 0.5f;

    readonly float lean;
    Vector3 low, high;

    /// <param name="lean">
    /// How far near and far wall come toward the viewer with each unit of height. Walls that lean as a camera looks down are
    /// seen as lines, and what is piled up inside stays within them on the screen too.
    /// </param>
    public Room(Vector3 low, Vector3 high, float lean = 0) : base("Room")
    {
        this.lean = lean;
        Fit(low, high);
    }

    /// <summary>Moves the walls.</summary>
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

    /// <summary>Moves a point as the walls lean at its height, or back.</summary>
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
