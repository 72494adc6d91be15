namespace Tumbletray.Game;

/// <summary>
/// Props, lights and shaking for an attempt. They all end with it. Positions are in camera space: x and y on the screen in world units, z
/// into it.
/// </summary>
sealed class LevelShow
{
    /// <summary>
    /// The drawing orders of lights, above the objects in the tray, and of the veil between the board and everything else.
    /// </summary>
    const int LightOrder = 28, DuskOrder = 16;

    /// <summary>
    /// Models that are needed at once, but that nothing else shows before. Making a new shape takes a while, so they are loaded ahead of
    /// time.
    /// </summary>
    static readonly string[] sudden = ["wind_frame", "wind_rotor", "rocket", "sweeper"];

    readonly Board board;
    readonly Node props;
    readonly RectNode lights;
    readonly Block dusk;

    public LevelShow(Board board)
    {
        this.board = board;
        props = board.Eye.Add(new Node("Props"));
        lights = UIManager.Instance.CanvasOf(UILayer.Level).Add(new RectNode("Lights")
        {
            Anchor = Anchor.Fill, Order = LightOrder, TouchThrough = true, Mirrors = false,
        });
        lights.Add(dusk = new Block(0x0C1450) { Order = DuskOrder, Alpha = 0 });
        foreach (string thing in sudden) ResManager.Instance.Load<ClayModel>(GameArt.ShapeOf(thing), static _ => { });
    }

    public void End()
    {
        props.Destroy();
        lights.Destroy();
    }

    /// <summary>Returns where something on the board or in the interface appears, in camera space.</summary>
    public Vector3 PlaceOf(Node node) => node is RectNode ? node.WorldPosition : board.Eye.FromWorld(node.WorldPosition);

    public Vector3 PlaceOf(Vector3 onBoard) => board.Eye.FromWorld(onBoard);

    /// <summary>Holds an object of the board in front of the player, turned around itself by an angle in degrees.</summary>
    public void Hold(Node thing, Vector3 place, float angle)
    {
        thing.WorldPosition = board.Eye.ToWorld(place);
        thing.WorldRotation = board.Eye.WorldRotation * Node.FromAngles(new(0, angle, 0)) * MatchModel.Facing;
    }

    /// <summary>Makes a model that is only decoration, as wide as an ordinary object. The caller controls its scale from then on.</summary>
    public void Prop(string thing, Vector3 place, Action<Node> made) => ResManager.Instance.Load<ClayModel>(GameArt.ShapeOf(thing), shape =>
    {
        if (props.IsDestroyed) return;
        made(props.Add(new Node(thing)
        {
            Position = place, Layer = Board.TrayLayer, Rotation = MatchModel.Facing,
            Components = [new Model(shape) { Scale = ResLoadMgr.ModelRadius, CastsShadow = false, ReceivesShadow = false }],
        }));
    });

    /// <summary>Adds a part of the interface above all objects. Its offset is from the middle of the screen.</summary>
    public T Light<T>(T part) where T : RectNode => lights.Add(part);

    public void Burst(Vector3 place, float size, params ParticleRecipe[] recipes)
    {
        var effect = Light(new ParticleEffect(recipes) { Position = OnScreen(place), Scale = new(size) });
        effect.Ended += () => effect.Destroy();
    }

    /// <summary>Shows a gain in large letters that float up and fade out.</summary>
    public void Number(string text, Vector3 place)
    {
        var number = Light(new Label(text, Lettering.OnGreen with { Size = 150 }) { Position = OnScreen(place) });
        // Keep the text inside the screen.
        float room = (lights.Area.Width - number.Area.Width) / 2 - 24;
        number.Offset = number.Offset with { X = Math.Clamp(number.Offset.X, -room, room) };
        new Sequence()
            .Append(number.ScaleTo(1, 0.25f, Ease.OutBack).From(0.3f))
            .Join(number.OffsetTo(number.Offset + new Vector2(0, 150), 0.9f))
            .Append(number.FadeTo(0, 0.25f))
            .Then(() => number.Destroy());
    }

    /// <summary>Dims the board for some seconds, behind an animation or a banner.</summary>
    public void Dim(float seconds)
    {
        const float fade = 0.2f;
        dusk.StopTweens();
        new Sequence().Append(dusk.FadeTo(0.4f, fade)).Wait(seconds - 2 * fade).Append(dusk.FadeTo(0, fade));
    }

    public static Vector3 OnScreen(Vector3 place) => (place with { Z = 0 }) * RectNode.UnitsPerWorld;

    /// <summary>
    /// Shakes the whole board, by up to <paramref name="strength"/> interface units. Does nothing if the player has switched that off.
    /// </summary>
    public void Shake(float strength, float seconds)
    {
        if (!SetModel.Instance.IsShakeOn()) return;
        var random = Host.Current.LooksRandom;
        props.Count(1, 0, seconds, left =>
        {
            float reach = left > 0 ? strength * left * left : 0;
            board.Shift = reach * new Vector2(random.NextSingle() * 2 - 1, random.NextSingle() * 2 - 1);
        }).Finally(() => board.Shift = Vector2.Zero);
    }
}

/// <summary>A trail behind something that flies over the board. Its creator moves it along and ends it.</summary>
sealed class LightTrail : RectNode
{
    readonly Particles particles;

    public LightTrail(ParticleRecipe recipe, bool playsAtOnce = true) =>
        Components = [particles = new Particles(recipe) { PlaysAtOnce = playsAtOnce }];

    public void Begin() => particles.Play();

    /// <summary>Ends the trail. Particles in the air still fade out.</summary>
    public void End()
    {
        particles.Stop();
        Destroy(delay: 1);
    }
}
