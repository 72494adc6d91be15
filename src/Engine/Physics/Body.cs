using Jitter2.Dynamics;

namespace Tumbletray.Engine;

/// <summary>
/// Makes its node a rigid body, which falls, rolls and pushes others. If other code moves the node, the body follows. Set
/// <see cref="IsKinematic"/> before moving it by hand or with a tween. The size of its shape doesn't depend on the node's scale. While it
/// is kinematic or not live, it has no speed and can't be pushed.
/// </summary>
public sealed class Body(CollisionShape shape) : Component
{
    /// <summary>
    /// Movements too small to be seen aren't shown, so that the picture of a heap that hardly moves stays the same. A turn is measured as 1
    /// minus the dot product of both rotations.
    /// </summary>
    const float MinVisibleMove = 0.001f, MinVisibleTurn = 1e-6f;

    /// <summary>The friction, from 0 (ice) to 1 (rubber).</summary>
    const float Friction = 0.4f;

    /// <summary>
    /// The speed, in units per second, from which continuous collision detection is used. Without it, a fast body could be deep inside a
    /// wall after one step. It is too expensive for all bodies.
    /// </summary>
    const float ContinuousDetectionSpeed = 20;

    RigidBody? rigid;

    /// <summary>The centre of mass and the rotation before the last physics step.</summary>
    Vector3 previousPosition;
    Quaternion previousRotation;

    /// <summary>The node's position and rotation when this body last moved or followed it.</summary>
    Vector3 shownPosition;
    Quaternion shownRotation;
    Matrix4x4 shownTransform;

    /// <summary>Whether only the node moves the body, not forces or collisions: for walls, and for things that are carried.</summary>
    public bool IsKinematic { get; set => Set(ref field, value); }

    public bool HasGravity { get; set => Set(ref field, value); } = true;

    /// <summary>Whether it collides with others and can be hit by casts.</summary>
    public bool Collides { get; set => Set(ref field, value); } = true;

    /// <summary>The axes along which it can't move. It still rotates.</summary>
    public Axes FrozenAxes { get; set => Set(ref field, value); }

    /// <summary>
    /// How strongly the air slows its movement and spin; 0 for not at all. After one second, about <c>exp(-Damping)</c> of both is left.
    /// </summary>
    public float Damping { get; set => Set(ref field, value); } = 0.25f;

    /// <summary>The velocity, in world units per second.</summary>
    public Vector3 Velocity
    {
        get => rigid is null ? default : rigid.Velocity;
        set => DynamicBody?.Velocity = value;
    }

    /// <summary>The angular velocity: its direction is the axis, and its length the speed in radians per second.</summary>
    public Vector3 AngularVelocity
    {
        get => rigid is null ? default : rigid.AngularVelocity;
        set => DynamicBody?.AngularVelocity = value;
    }

    RigidBody? DynamicBody => IsKinematic ? null : rigid;

    public bool IsAsleep => rigid is not { IsActive: true };

    /// <summary>Applies a force for one physics step.</summary>
    public void ApplyForce(Vector3 force) => DynamicBody?.ApplyImpulse(force * Clock.Step);

    protected override void OnEnabled()
    {
        rigid = Host.Current.Physics.Add(this);
        Teleport(Node.WorldPosition, Node.WorldRotation);
        ApplySettings(rigid);
    }

    protected override void OnDisabled()
    {
        Host.Current.Physics.Remove(this, rigid!);
        rigid = null;
    }

    void Set<T>(ref T setting, T value)
    {
        setting = value;
        if (rigid is not null) ApplySettings(rigid);
    }

    void ApplySettings(RigidBody rigid)
    {
        if (!Collides) rigid.ClearShapes(MassInertiaUpdateMode.Preserve);
        else if (rigid.Shapes.Count == 0) rigid.AddShape(shape.CreateShape(), MassInertiaUpdateMode.Preserve);
        rigid.MotionType = IsKinematic ? MotionType.Static : MotionType.Dynamic;
        rigid.AffectedByGravity = HasGravity;
        // Both enums use the same bits for X, Y and Z.
        rigid.AllowedMotion = MotionAxes.All & ~((MotionAxes)FrozenAxes & MotionAxes.Linear);
        rigid.SetMassInertia(shape.Inertia, mass: 1);
        rigid.Friction = Friction;
        rigid.Damping = (linear: Damping * Clock.Step, angular: Damping * Clock.Step);
        rigid.SetActivationState(true);
    }

    internal void BeginStep()
    {
        FollowNode();
        previousPosition = rigid!.Position;
        previousRotation = rigid.Orientation;
        rigid.EnableCcd = Velocity.LengthSquared() > ContinuousDetectionSpeed * ContinuousDetectionSpeed;
    }

    /// <summary>Moves the node to the body's place between its last two steps.</summary>
    internal void MoveNode(float fraction)
    {
        FollowNode();
        var rotation = Quaternion.Slerp(previousRotation, rigid!.Orientation, fraction);
        var position = Vector3.Lerp(previousPosition, rigid.Position, fraction) - Vector3.Transform(shape.Centre, rotation);
        bool hasMoved = (position - shownPosition).LengthSquared() >= MinVisibleMove * MinVisibleMove;
        bool hasTurned = MathF.Abs(Quaternion.Dot(rotation, shownRotation)) <= 1 - MinVisibleTurn;
        if (!hasMoved && !hasTurned) return;
        Node.WorldPosition = position;
        Node.WorldRotation = rotation;
        RememberShown();
    }

    /// <summary>Moves the body to its node, if other code has moved that since the last step.</summary>
    void FollowNode()
    {
        if (Node.WorldTransform == shownTransform) return;
        bool hasMoved = Node.WorldPosition != shownPosition || Node.WorldRotation != shownRotation;
        if (hasMoved) Teleport(Node.WorldPosition, Node.WorldRotation);
        else shownTransform = Node.WorldTransform; // only the scale has changed
    }

    void Teleport(Vector3 position, Quaternion rotation)
    {
        rigid!.Orientation = previousRotation = rotation;
        rigid.Position = previousPosition = position + Vector3.Transform(shape.Centre, rotation);
        RememberShown();
    }

    void RememberShown()
    {
        shownTransform = Node.WorldTransform;
        shownPosition = Node.WorldPosition;
        shownRotation = Node.WorldRotation;
    }
}
