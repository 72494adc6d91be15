namespace Tumbletray.Game;

/// <summary>
/// An object in a level. It is created invisible, at scale 0, and appears when it comes onto the board. It lies there until it is picked,
/// and then stands in the tray.
/// </summary>
public class MatchModel : Component // alias BoardObject
{
    const float HoverGrowth = 0.15f, GrowSeconds = 0.05f, ReturnSeconds = 0.3f;

    /// <summary>
    /// The rotation of an object that faces the player, as on the target cards. The cards count depth the other way, hence the minus.
    /// </summary>
    internal static readonly Quaternion Facing = Node.FromAngles(-ClaySprites.ThreeQuarter);

    static readonly Outline glow = new(0xFFF23D, 10);

    Model model = null!;
    Body body = null!;

    /// <summary>The outline while no finger is on the object: a pulsing glow that catches the player's eye, or null.</summary>
    Outline? restingOutline;

    Vector3 pickPosition;
    bool isOutOfPlay, isGuided;

    /// <summary>Whether the object is in the tray, or on its way there or back.</summary>
    bool hasLeftHeap;

    /// <summary>The name of the object's model. Three objects with the same name make a set.</summary>
    public string Name => Node.Name;

    /// <summary>The object's scale on the board.</summary>
    public Vector3 Size { get; private set; }

    /// <summary>What a tap on the object does; see <see cref="TapHandler"/>. All ordinary objects have the same kind.</summary>
    public CollectType Kind { get; init; }

    /// <summary>
    /// The group with which a feature, such as an event, put this object on the board; null for ordinary objects, keys and boxes.
    /// </summary>
    internal HiddenObjectGroup? HiddenGroup { get; init; }

    public bool IsInTray => SlotIndex >= 0;

    /// <summary>Whether the object lies on the board and can be picked.</summary>
    public bool IsOnBoard => !IsInTray && !isOutOfPlay;

    /// <summary>The object's place in the tray's row; -1 on the board.</summary>
    internal int SlotIndex { get; set; } = -1;

    internal TrayMovement Movement { get; private set; } = null!;

    protected override void OnCreated()
    {
        model = Node.Get<Model>()!;
        body = Node.Get<Body>()!;
        Size = Node.Scale;
        Node.Scale = Vector3.Zero;
        Node.Layer = Board.ObjectLayer;
        body.IsKinematic = true;
        body.Collides = false;
        ApplyShadowSettings();
    }

    /// <summary>Applies the shadow settings. Objects in the tray have no shadows.</summary>
    internal void ApplyShadowSettings()
    {
        var shadows = ObjectShadows.Instance;
        model.CastsShadow = shadows.IsSelfShadow && !hasLeftHeap;
        model.ReceivesShadow = shadows.IsReciveShadow && !hasLeftHeap;
    }

    /// <summary>Lets the object move freely, with the given velocity and spin.</summary>
    internal void Release(Vector3 velocity, Vector3 spin)
    {
        Node.Scale = Size;
        body.IsKinematic = false;
        body.Collides = true;
        body.Velocity = velocity;
        body.AngularVelocity = spin;
    }

    /// <summary>Lets the object grow in the air and fall.</summary>
    internal void GrowAndFall(Vector3 velocity, Vector3 spin) => Node.ScaleTo(Size, 0.2f, Ease.OutBack).From(0.1f).Then(() => Release(velocity, spin));

    /// <summary>Throws the object out of a box that has burst. Each object gets a direction of its own.</summary>
    internal void FlyOutOfBox(Vector3 boxPosition, int index, int count)
    {
        // Turning by the golden angle from object to object spreads the directions evenly.
        const float goldenAngle = 2.3999632f;
        float height = (index + 0.5f) / count, reach = MathF.Sqrt(1 - height * height);
        var (sine, cosine) = MathF.SinCos(goldenAngle * index);
        var direction = new Vector3(reach * cosine, height, reach * sine);
        Node.WorldPosition = boxPosition + 0.5f * direction + 0.4f * Vector3.UnitY;
        Node.ScaleTo(Size, 0.12f).From(0.1f);
        Release(direction * new Vector3(6, 9, 6) + 3 * Vector3.UnitY, 8 * direction);
    }

    /// <summary>Lets other objects lie on this one, which doesn't move itself.</summary>
    private protected void EnableCollisions() => body.Collides = true;

    /// <summary>Lets the object grow where it is. It stays there.</summary>
    internal void Appear(float delay)
    {
        body.Collides = true;
        Node.ScaleTo(Size, 0.35f, Ease.OutBack).Delay(delay);
    }

    /// <summary>Lets the object jump, because the tray has no room for it.</summary>
    internal void Jump()
    {
        body.ApplyForce(new(0, 160, 320));
        body.AngularVelocity = new(5, 0, 0);
    }

    // In the wind

    internal void Throw(Vector3 velocity, Vector3 spin)
    {
        body.Velocity += velocity;
        body.AngularVelocity = spin;
    }

    /// <summary>Lifts the object toward the viewer, through whatever hides it, and lets it fall from there.</summary>
    internal void LiftOut(float speed)
    {
        body.Velocity = -speed * Board.Away;
        body.Collides = false;
        After(0.3f, () =>
        {
            body.Collides = true;
            // Don't let it drift on toward the viewer.
            body.Velocity = body.Velocity with { Z = 0 };
        });
    }

    /// <summary>Pushes the object, unless <see cref="LiftOut"/> is moving it through others.</summary>
    internal void Push(Vector3 force)
    {
        if (body.Collides) body.ApplyForce(force);
    }

    // Under the finger

    /// <summary>Highlights the object: it glows, grows and comes in front of whatever covers it.</summary>
    internal virtual void Highlight()
    {
        model.Outline = glow;
        Node.Layer = Board.FrontLayer;
        Node.ScaleTo(Size + new Vector3(HoverGrowth), GrowSeconds, Ease.OutQuad).Unscaled();
    }

    internal virtual void EndHighlight()
    {
        if (IsInTray) return;
        model.Outline = restingOutline;
        Node.Layer = RestingLayer;
        Node.ScaleTo(Size, GrowSeconds).Unscaled();
    }

    /// <summary>Lets the object glow for some seconds, to catch the player's eye.</summary>
    private protected void Glow(float seconds)
    {
        model.Outline = restingOutline = glow with { Pulse = 1.5f };
        After(seconds, () => model.Outline = restingOutline = null);
    }

    int RestingLayer => isGuided ? Board.FrontLayer : Board.ObjectLayer;

    /// <summary>
    /// Called when a tutorial points at this object, at another one or, with null, at none any more. The object it points at comes in front
    /// of whatever covers it.
    /// </summary>
    internal void UpdateGuidance(BoardObject? guidedObject)
    {
        isGuided = guidedObject == this;
        model.Outline = restingOutline = isGuided ? glow with { Pulse = 1.5f } : null;
        model.Tint = guidedObject is null || isGuided ? Colour.White : new(0.7f, 0.72f, 0.86f);
        Node.Layer = RestingLayer;
    }

    // To the tray and back

    /// <summary>Takes the object from the board to its place in the tray.</summary>
    internal void MoveToTray(TrayDisplay tray, Detour? detour)
    {
        // The object may still be on its way back from the tray. Its first place on the board counts then.
        if (!hasLeftHeap) pickPosition = Node.WorldPosition;
        hasLeftHeap = true;
        StopRoutines();
        body.IsKinematic = true;
        body.Collides = false;
        model.Outline = null;
        ApplyShadowSettings();
        Node.StopTweens();
        Node.Layer = Board.FrontLayer;
        ChangeParent(tray.Node);
        Movement = new(this, tray, detour);
        Movement.Start();
    }

    /// <summary>The point in the air above the place where the object was picked.</summary>
    internal Vector3 DropBackPoint => LevelStage.Instance.Board.DropPointAbove(pickPosition);

    /// <summary>Makes the object part of the board again, but leaves it where it is.</summary>
    internal void LeaveTray()
    {
        Movement.Stop();
        Node.StopTweens();
        SlotIndex = -1;
    }

    /// <summary>Flies the object over the place where it was picked, and drops it onto whatever lies there now.</summary>
    internal void FlyBack(Node parent)
    {
        ChangeParent(parent);
        Node.ScaleTo(Size, ReturnSeconds);
        Node.MoveToWorld(DropBackPoint, ReturnSeconds).Then(() => DropBack(parent));
    }

    /// <summary>Drops the object from the air above the place where it was picked.</summary>
    internal void DropBack(Node parent, float speed = 3)
    {
        ChangeParent(parent);
        Node.WorldPosition = DropBackPoint;
        Node.Layer = Board.ObjectLayer;
        hasLeftHeap = false;
        ApplyShadowSettings();
        Release(speed * Board.Away, Vector3.Zero);
    }

    /// <summary>Takes the object out of play, but leaves it where it is.</summary>
    internal void TakeOutOfPlay()
    {
        isOutOfPlay = true;
        StopRoutines();
        Node.StopTweens();
        body.IsKinematic = true;
        body.Collides = false;
        model.Outline = null;
        Node.Layer = Board.FrontLayer;
    }

    /// <summary>Shrinks the object and then destroys it.</summary>
    internal void Vanish(float seconds = 0.2f)
    {
        if (!isOutOfPlay) TakeOutOfPlay();
        Node.ScaleTo(0, seconds, Ease.InBack).Then(() => Node.Destroy());
    }

    void ChangeParent(Node parent)
    {
        var position = Node.WorldPosition;
        var rotation = Node.WorldRotation;
        parent.Add(Node);
        Node.WorldPosition = position;
        Node.WorldRotation = rotation;
    }

    [Obsolete("Use IsInTray")] public bool IsInGameCheckItems => IsInTray;
}
