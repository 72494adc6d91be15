namespace Tumbletray.Game;

/// <summary>
/// Props, particles and shaking for an attempt. They all end with it. Positions are in camera space: x and y on the screen in world units, z
/// into it.
/// </summary>
sealed class LevelEffects
{
    /// <summary>
    /// The drawing orders of effects, above the objects in the tray, and of the dimmer between the board and everything else.
    /// </summary>
    const int OverlayOrder = 28, DimmerOrder = 16;

    /// <summary>
    /// Props that must appear without delay when a booster is used or the tray is swept. Making a new shape takes a while, so they are
    /// loaded ahead of time.
    /// </summary>
    static readonly string[] preloadedModels = ["wind_frame", "wind_rotor", "rocket", "sweeper"];

    readonly Board board;
    readonly Node props;
    readonly RectNode overlay;
    readonly ColourRect dimmer;

    public LevelEffects(Board board)
    {
        this.board = board;
        props = board.CameraNode.Add(new Node("Props"));
        overlay = UIManager.Instance.CanvasOf(UILayer.Level).Add(new RectNode("Lights")
        {
            Anchor = Anchor.Fill, Order = OverlayOrder, LetsTouchesThrough = true, MirrorsForRtl = false,
        });
        overlay.Add(dimmer = new ColourRect(0x0C1450) { Order = DimmerOrder, Alpha = 0 });
        foreach (string model in preloadedModels) ResManager.Instance.Load<ClayModel>(GameArt.ModelAddress(model), static _ => { });
    }

    public void End()
    {
        props.Destroy();
        overlay.Destroy();
    }

    /// <summary>
    /// Returns where something on the board or in the interface appears, in camera space. World positions in the interface are in camera space
    /// already.
    /// </summary>
    public Vector3 PositionOf(Node node) => node is RectNode ? node.WorldPosition : board.CameraNode.FromWorld(node.WorldPosition);

    public Vector3 PositionOf(Vector3 onBoard) => board.CameraNode.FromWorld(onBoard);

    /// <summary>Holds an object of the board in front of the player, turned around itself by an angle in degrees.</summary>
    public void HoldInFront(Node node, Vector3 position, float angle)
    {
        node.WorldPosition = board.CameraNode.ToWorld(position);
        node.WorldRotation = board.CameraNode.WorldRotation * Node.FromAngles(new(0, angle, 0)) * BoardObject.Facing;
    }

    /// <summary>Makes a model that is only decoration, as wide as an ordinary object. The caller controls its scale from then on.</summary>
    public void AddProp(string model, Vector3 position, Action<Node> onCreated) => ResManager.Instance.Load<ClayModel>(GameArt.ModelAddress(model), shape =>
    {
        if (props.IsDestroyed) return;
        onCreated(props.Add(new Node(model)
        {
            Position = position, Layer = Board.FrontLayer, Rotation = BoardObject.Facing,
            Components = [new Model(shape) { Scale = BoardModels.ModelRadius, CastsShadow = false, ReceivesShadow = false }],
        }));
    });

    /// <summary>Adds a part of the interface above all objects. Its offset is from the middle of the screen.</summary>
    public T AddOverlay<T>(T part) where T : RectNode => overlay.Add(part);

    public void Burst(Vector3 position, float size, params ParticleSettings[] settings)
    {
        var effect = AddOverlay(new ParticleEffect(settings) { Position = ToInterface(position), Scale = new(size) });
        effect.Ended += () => effect.Destroy();
    }

    /// <summary>Shows a gain in large letters that float up and fade out.</summary>
    public void ShowNumber(string text, Vector3 position)
    {
        var number = AddOverlay(new Label(text, TextStyles.OnGreen with { Size = 150 }) { Position = ToInterface(position) });
        // Keep the text inside the screen.
        float maxOffset = (overlay.Area.Width - number.Area.Width) / 2 - 24;
        number.Offset = number.Offset with { X = Math.Clamp(number.Offset.X, -maxOffset, maxOffset) };
        new Sequence()
            .Append(number.ScaleTo(1, 0.25f, Ease.OutBack).From(0.3f))
            .Join(number.OffsetTo(number.Offset + new Vector2(0, 150), 0.9f))
            .Append(number.FadeTo(0, 0.25f))
            .Then(() => number.Destroy());
    }

    /// <summary>Dims the board for some seconds, behind an animation or a banner.</summary>
    public void Dim(float seconds)
    {
        const float fadeSeconds = 0.2f;
        dimmer.StopTweens();
        new Sequence().Append(dimmer.FadeTo(0.4f, fadeSeconds)).Wait(seconds - 2 * fadeSeconds).Append(dimmer.FadeTo(0, fadeSeconds));
    }

    public static Vector3 ToInterface(Vector3 position) => (position with { Z = 0 }) * RectNode.UnitsPerWorld;

    /// <summary>
    /// Shakes the whole board, by up to <paramref name="strength"/> interface units. Does nothing if the player has switched that off.
    /// </summary>
    public void Shake(float strength, float seconds)
    {
        if (!SettingsModel.Instance.IsShakeOn()) return;
        var random = Host.Current.EffectsRandom;
        props.TweenNumber(1, 0, seconds, remaining =>
        {
            float distance = strength * remaining * remaining;
            board.Shift = distance * new Vector2(random.NextSingle() * 2 - 1, random.NextSingle() * 2 - 1);
        }).Finally(() => board.Shift = Vector2.Zero);
    }
}

/// <summary>A trail behind something that flies over the board. Its creator moves it along and ends it.</summary>
sealed class LightTrail : RectNode
{
    readonly Particles particles;

    public LightTrail(ParticleSettings settings, bool playsAtOnce = true) =>
        Components = [particles = new Particles(settings) { PlaysOnStart = playsAtOnce }];

    public void Begin() => particles.Play();

    /// <summary>Ends the trail. Particles in the air still fade out.</summary>
    public void End()
    {
        particles.Stop();
        Destroy(delay: 1);
    }
}
