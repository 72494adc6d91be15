namespace Tumbletray.Game;

/// <summary>
/// A thing of a level. It waits unseen until <see cref="Release"/> lets it fall or <see cref="Appear"/> shows it, lies on the
/// board until it is taken, and stands in the tray then.
/// </summary>
public class MatchModel : Component
{
    const float Grown = 0.15f, GrowTime = 0.05f, ReturnTime = 0.3f;

    /// <summary>How a thing stands before the player: as on the target cards, whose depth runs the other way.</summary>
    internal static readonly Quaternion Facing = Node.FromAngles(-Portraits.ThreeQuarter);

    static readonly Outline glow = new(0xFFF23D, 10);

    Model look = null!;
    Body body = null!;
    Outline? atRest;
    Vector3 takenFrom;
    bool isGone, isTaken, isShown;

    /// <summary>All things of a kind share it.</summary>
    public string Name => Node.Name;

    /// <summary>Its scale on the board.</summary>
    public Vector3 Size { get; private set; }

    /// <summary>Decides what a tap on it does; see <see cref="CollectMgr"/>.</summary>
    public CollectType Kind { get; init; }

    /// <summary>What it is to the event that laid it here.</summary>
    internal LevelFind? Find { get; init; }

    public bool IsInGameCheckItems => CurIndex >= 0;

    /// <summary>It can be taken.</summary>
    public bool IsOnBoard => !IsInGameCheckItems && !isGone;

    /// <summary>Its place in the tray's row; -1 on the board.</summary>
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

    /// <summary>Things have shadows on the board and none in the tray.</summary>
    internal void SetShadom()
    {
        var shadows = ShadomMgr.Instance;
        look.CastsShadow = shadows.IsSelfShadow && !isTaken;
        look.ReceivesShadow = shadows.IsReciveShadow && !isTaken;
    }

    /// <summary>From now on it moves on its own.</summary>
    internal void Release(Vector3 velocity, Vector3 spin)
    {
        Node.Scale = Size;
        body.Kinematic = false;
        body.Collides = true;
        (body.Velocity, body.Spin) = (velocity, spin);
    }

    /// <summary>Grows in the air and falls.</summary>
    internal void Join(Vector3 velocity, Vector3 spin) => Node.ScaleTo(Size, 0.2f, Ease.OutBack).From(0.1f).Then(() => Release(velocity, spin));

    /// <summary>Tumbles out of a box that has burst at a place, in a direction of its own.</summary>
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

    /// <summary>Nothing moves it, and things lie on it.</summary>
    private protected void Solidify() => body.Collides = true;

    /// <summary>Grows where it is and stays there.</summary>
    internal void Appear(float delay)
    {
        body.Collides = true;
        Node.ScaleTo(Size, 0.35f, Ease.OutBack).Delay(delay);
    }

    /// <summary>A tray without room refuses it.</summary>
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

    /// <summary>Comes toward the viewer through whatever hides it, and falls from there.</summary>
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

    /// <summary>It glows, grows and comes before whatever covers it.</summary>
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

    /// <summary>It draws the eye for a while.</summary>
    private protected void Shine(float seconds)
    {
        look.Outline = atRest = glow with { Pulse = 1.5f };
        After(seconds, () => look.Outline = atRest = null);
    }

    int LayerAtRest => isShown ? Board.TrayLayer : Board.ItemLayer;

    /// <summary>A tutorial points at this thing, which comes before whatever covers it, at another one or, with null, at none any more.</summary>
    internal void SetGuideEffect(MatchModel? shown)
    {
        isShown = shown == this;
        look.Outline = atRest = isShown ? glow with { Pulse = 1.5f } : null;
        look.Tint = shown is null || isShown ? Colour.White : new(0.7f, 0.72f, 0.86f);
        Node.Layer = LayerAtRest;
    }

    // To the tray and back

    /// <summary>Leaves the board for its place in the tray.</summary>
    internal void Take(GameCheckItems tray, Detour? detour)
    {
        // It may still be on its way back from the last time.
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

    /// <summary>In the air above the place where it was taken.</summary>
    internal Vector3 ReturnPlace => LevelGameContoller.Instance.Above(takenFrom);

    /// <summary>It belongs to the board again, though it still is where the tray had it.</summary>
    internal void LeaveTray()
    {
        Moves.Stop();
        Node.StopTweens();
        CurIndex = -1;
    }

    /// <summary>Flies over the place where it was taken and falls onto whatever lies there now.</summary>
    internal void ReturnPos(Node things)
    {
        MoveTo(things);
        Node.ScaleTo(Size, ReturnTime);
        Node.MoveToWorld(ReturnPlace, ReturnTime).Then(() => Fall(things));
    }

    /// <summary>Falls from the air above the place where it was taken.</summary>
    internal void Fall(Node things, float speed = 3)
    {
        MoveTo(things);
        Node.WorldPosition = ReturnPlace;
        Node.Layer = Board.ItemLayer;
        isTaken = false;
        SetShadom();
        Release(speed * Board.Away, Vector3.Zero);
    }

    /// <summary>Nobody can take it any more, though it still is where it was.</summary>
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

    /// <summary>Shrinks away.</summary>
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
