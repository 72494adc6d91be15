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

    Vector3 low, high;

    public Room(Vector3 low, Vector3 high) : base("Room") => Fit(low, high);

    /// <summary>Moves the walls.</summary>
    public void Fit(Vector3 low, Vector3 high)
    {
        (this.low, this.high) = (low, high);
        Vector3 middle = (low + high) / 2, size = high - low, all = size + new Vector3(2 * Thickness);
        Children =
        [
            Wall("left", Vector3.UnitX, -1), Wall("right", Vector3.UnitX, 1), Wall("floor", Vector3.UnitY, -1),
            Wall("lid", Vector3.UnitY, 1), Wall("near", Vector3.UnitZ, -1), Wall("far", Vector3.UnitZ, 1),
        ];

        Node Wall(string name, Vector3 axis, int side) => new(name)
        {
            Position = middle + axis * side * (size + new Vector3(Thickness)) / 2,
            Components = [new Body(Solid.Box(all * (Vector3.One - axis) + axis * Thickness)) { Kinematic = true }],
        };
    }

    protected override void OnFixedUpdate()
    {
        foreach (var body in Host.Current.Physics.Bodies)
        {
            if (body.Kinematic || body.IsAsleep) continue;
            var place = FromWorld(body.Node.WorldPosition);
            var inside = Vector3.Clamp(place, low, high);
            if ((place - inside).LengthSquared() < Dent * Dent) continue;
            Log.Warning("physics", $"{body} had left {this} and was brought back");
            body.Node.WorldPosition = ToWorld(Vector3.Clamp(place, low + new Vector3(Dent), high - new Vector3(Dent)));
            body.Velocity = Vector3.Zero;
        }
    }
}
