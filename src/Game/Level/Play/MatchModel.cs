namespace Tumbletray.Game;

/// <summary>A thing of a level: it lies on the board until it is taken, then stands in the tray.</summary>
public sealed class MatchModel : Component
{
    const float Grown = 0.15f, GrowTime = 0.05f;

    static readonly Outline glow = new(0xF4F33D, 7);

    Model look = null!;
    Body body = null!;
    Vector3 size;
    Vector3 boardPlace;
    Quaternion boardTurn;

    /// <summary>All things of a kind share it.</summary>
    public string Name => Node.Name;

    public ClearType ClearType { get; set; }

    /// <summary>Its place in the tray's row; -1 on the board.</summary>
    public int CurIndex { get; set; } = -1;

    public bool IsInGameCheckItems => CurIndex >= 0;

    /// <summary>The group with which it will burst.</summary>
    public ClearList? ClearList { get; set; }

    internal MatchModeSeqController? Moves { get; set; }

    public Vector3 Size => size;

    protected override void OnCreated()
    {
        look = Node.Get<Model>()!;
        body = Node.Get<Body>()!;
        size = Node.Scale;
    }

    /// <summary>Lets it fall, or keeps it where it is.</summary>
    public void UpdateKinematic(bool isKinematic) => body.Kinematic = isKinematic;

    /// <summary>A tray without room refuses it.</summary>
    public void Addforce() => body.Push(new(0, 150, 300));

    // Under the finger

    public void OnMouseOvers()
    {
        look.Outline = glow;
        Node.ScaleTo(size + new Vector3(Grown), GrowTime).Unscaled();
    }

    public void OnMouseExits()
    {
        look.Outline = null;
        if (!IsInGameCheckItems) Node.ScaleTo(size, GrowTime).Unscaled();
    }

    // To the tray and back

    internal void Take(Node tray)
    {
        (boardPlace, boardTurn) = (Node.WorldPosition, Node.WorldRotation);
        body.Kinematic = true;
        body.Collides = false;
        look.CastsShadow = false;
        look.ReceivesShadow = false;
        look.Outline = null;
        Node.StopTweens();
        Node.Layer = Board.TrayLayer;
        Move(tray);
    }

    /// <summary>Flies to where it was taken from and is a thing of the board again.</summary>
    internal void ReturnPos(Node board)
    {
        const float seconds = 0.3f;
        Moves?.Stop();
        (Moves, ClearList, CurIndex) = (null, null, -1);
        Node.StopTweens();
        Move(board);
        Node.Rotation = boardTurn;
        Node.ScaleTo(size, 0.2f);
        Node.MoveTo(boardPlace, seconds).Then(() =>
        {
            Node.Layer = Board.ItemLayer;
            look.CastsShadow = look.ReceivesShadow = true;
            body.Collides = true;
            body.Kinematic = false;
        });
    }

    void Move(Node parent)
    {
        var (place, turn) = (Node.WorldPosition, Node.WorldRotation);
        parent.Add(Node);
        (Node.WorldPosition, Node.WorldRotation) = (place, turn);
    }
}
