namespace Tumbletray.Game;

/// <summary>
/// An object in a level. It is created invisible, at scale 0, and appears when it comes onto the board. It lies there until it is picked,
/// and then stands in the tray.
/// </summary>
public class MatchModel : Component
{
    const float Grown = 0.15f, GrowTime = 0.05f, ReturnTime = 0.3f;

    /// <summary>
    /// The rotation of an object that faces the player, as on the target cards. The cards count depth the other way, hence the minus.
    /// </summary>
    internal static readonly Quaternion Facing = Node.FromAngles(-Portraits.ThreeQuarter);

    static readonly Outline glow = new(0xFFF23D, 10);

    Model look = null!;
    Body body = null!;
    Outline? atRest;
    Vector3 takenFrom;
    bool isGone, isTaken, isShown;

    /// <summary>The kind of the object. All objects of a kind have the same name.</summary>
    public string Name => Node.Name;

    /// <summary>The object's scale on the board.</summary>
    public Vector3 Size { get; private set; }

    /// <summary>Decides what a tap on the object does; see <see cref="CollectMgr"/>.</summary>
    public CollectType Kind { get; init; }

    /// <summary>
    /// The entry with which a feature, such as an event, put this object on the board; null for ordinary objects, keys and boxes.
    /// </summary>
    internal LevelFind? Find { get; init; }

    public bool IsInGameCheckItems => CurIndex >= 0;

    /// <summary>Whether the object lies on the board and can be picked.</summary>
    public bool IsOnBoard => !IsInGameCheckItems && !isGone;

    /// <summary>The object's place in the tray's row; -1 on the board.</summary>
    internal int CurIndex { get; set; } = -1;

    internal MatchModeSeqController Moves { get; private set; } = null!;

    protected override void OnCreated()
    {
        (look, body) = (Node.Get<Model>()!, Node.Get<Body>()!);
        Size = Node.Scale;
        Node.Scale = Vector3.Zero;
        Node.Layer = Board.ItemLayer;
        body.Kinematic = true;
        body.Collides = false;
        SetShadom();
    }

    /// <summary>Applies the shadow settings. Objects in the tray have no shadows.</summary>
    internal void SetShadom()
    {
        var shadows = ShadomMgr.Instance;
        look.CastsShadow = shadows.IsSelfShadow && !isTaken;
        look.ReceivesShadow = shadows.IsReciveShadow && !isTaken;
    }

    /// <summary>Lets the object move freely, with the given velocity and spin.</summary>
    internal void Release(Vector3 velocity, Vector3 spin)
    {
        Node.Scale = Size;
        body.Kinematic = false;
        body.Collides = true;
        (body.Velocity, body.Spin) = (velocity, spin);
    }

    /// <summary>Lets the object grow in the air and fall.</summary>
    internal void Join(Vector3 velocity, Vector3 spin) => Node.ScaleTo(Size, 0.2f, Ease.OutBack).From(0.1f).Then(() => Release(velocity, spin));

    /// <summary>Throws the object out of a box that has burst. Each object gets a direction of its own.</summary>
    internal void Burst(Vector3 place, int number, int of)
    {
        const float golden = 2.3999632f;
        float height = (number + 0.5f) / of, reach = MathF.Sqrt(1 - height * height);
        var (sine, cosine) = MathF.SinCos(golden * number);
        var way = new Vector3(reach * cosine, height, reach * sine);
        Node.WorldPosition = place + 0.5f * way + 0.4f * Vector3.UnitY;
        Node.ScaleTo(Size, 0.12f).From(0.1f);
        Release(way * new Vector3(6, 9, 6) + 3 * Vector3.UnitY, 8 * way);
    }

    /// <summary>Lets other objects lie on this one, which doesn't move itself.</summary>
    private protected void Solidify() => body.Collides = true;

    /// <summary>Lets the object grow where it is. It stays there.</summary>
    internal void Appear(float delay)
    {
        body.Collides = true;
        Node.ScaleTo(Size, 0.35f, Ease.OutBack).Delay(delay);
    }

    /// <summary>Lets the object jump, because the tray has no room for it.</summary>
    internal void Addforce()
    {
        body.Push(new(0, 160, 320));
        body.Spin = new(5, 0, 0);
    }

    // In the wind

    internal void Throw(Vector3 velocity, Vector3 spin)
    {
        body.Velocity += velocity;
        body.Spin = spin;
    }

    /// <summary>Lifts the object toward the viewer, through whatever hides it, and lets it fall from there.</summary>
    internal void Rise(float speed)
    {
        body.Velocity = -speed * Board.Away;
        body.Collides = false;
        After(0.3f, () =>
        {
            body.Collides = true;
            body.Velocity = body.Velocity with { Z = 0 };
        });
    }

    internal void Push(Vector3 force)
    {
        if (body.Collides) body.Push(force);
    }

    // Under the finger

    /// <summary>Highlights the object: it glows, grows and comes in front of whatever covers it.</summary>
    internal virtual void OnMouseOvers()
    {
        look.Outline = glow;
        Node.Layer = Board.TrayLayer;
        Node.ScaleTo(Size + new Vector3(Grown), GrowTime, Ease.OutQuad).Unscaled();
    }

    internal virtual void OnMouseExits()
    {
        if (IsInGameCheckItems) return;
        look.Outline = atRest;
        Node.Layer = LayerAtRest;
        Node.ScaleTo(Size, GrowTime).Unscaled();
    }

    /// <summary>Lets the object glow for some seconds, to catch the player's eye.</summary>
    private protected void Shine(float seconds)
    {
        look.Outline = atRest = glow with { Pulse = 1.5f };
        After(seconds, () => look.Outline = atRest = null);
    }

    int LayerAtRest => isShown ? Board.TrayLayer : Board.ItemLayer;

    /// <summary>
    /// Called when a tutorial points at this object, at another one or, with null, at none any more. The object it points at comes in front
    /// of whatever covers it.
    /// </summary>
    internal void SetGuideEffect(MatchModel? shown)
    {
        isShown = shown == this;
        look.Outline = atRest = isShown ? glow with { Pulse = 1.5f } : null;
        look.Tint = shown is null || isShown ? Colour.White : new(0.7f, 0.72f, 0.86f);
        Node.Layer = LayerAtRest;
    }

    // To the tray and back

    /// <summary>Takes the object from the board to its place in the tray.</summary>
    internal void Take(GameCheckItems tray, Detour? detour)
    {
        // The object may still be on its way back from the tray. Its first place on the board counts then.
        if (!isTaken) takenFrom = Node.WorldPosition;
        isTaken = true;
        StopRoutines();
        body.Kinematic = true;
        body.Collides = false;
        look.Outline = null;
        SetShadom();
        Node.StopTweens();
        Node.Layer = Board.TrayLayer;
        MoveTo(tray.Node);
        Moves = new(this, tray, detour);
        Moves.Start();
    }

    /// <summary>The point in the air above the place where the object was picked.</summary>
    internal Vector3 ReturnPlace => LevelGameContoller.Instance.Above(takenFrom);

    /// <summary>Makes the object part of the board again, but leaves it where it is.</summary>
    internal void LeaveTray()
    {
        Moves.Stop();
        Node.StopTweens();
        CurIndex = -1;
    }

    /// <summary>Flies the object over the place where it was picked, and drops it onto whatever lies there now.</summary>
    internal void ReturnPos(Node things)
    {
        MoveTo(things);
        Node.ScaleTo(Size, ReturnTime);
        Node.MoveToWorld(ReturnPlace, ReturnTime).Then(() => Fall(things));
    }

    /// <summary>Drops the object from the air above the place where it was picked.</summary>
    internal void Fall(Node things, float speed = 3)
    {
        MoveTo(things);
        Node.WorldPosition = ReturnPlace;
        Node.Layer = Board.ItemLayer;
        isTaken = false;
        SetShadom();
        Release(speed * Board.Away, Vector3.Zero);
    }

    /// <summary>Takes the object out of play, but leaves it where it is.</summary>
    internal void Leave()
    {
        isGone = true;
        StopRoutines();
        Node.StopTweens();
        body.Kinematic = true;
        body.Collides = false;
        look.Outline = null;
        Node.Layer = Board.TrayLayer;
    }

    /// <summary>Shrinks the object and then destroys it.</summary>
    internal void Vanish(float time = 0.2f)
    {
        if (!isGone) Leave();
        Node.ScaleTo(0, time, Ease.InBack).Then(() => Node.Destroy());
    }

    void MoveTo(Node parent)
    {
        var (place, turn) = (Node.WorldPosition, Node.WorldRotation);
        parent.Add(Node);
        (Node.WorldPosition, Node.WorldRotation) = (place, turn);
    }
}
