namespace Tumbletray.Game;

/// <summary>
/// A short animated story with clay models: somebody wants something, something funny happens, and the title ends it. A film describes
/// its actions one after another. Each action starts at <see cref="Now"/> and returns how long it takes, in seconds:
/// <code>
/// Now += Hop(cat, 200, 3);    // waits for it
/// Shake(bird);                // goes on meanwhile
/// </code>
/// </summary>
abstract class Film : RectNode
{
    protected const float HopTime = 0.3f, TitleTime = 1.9f;

    /// <summary>A distance from the middle at which actors are out of sight, even in a wide window.</summary>
    protected const float Away = 3000;

    readonly Sequence line = new Sequence { IsPaused = true }.Unscaled();
    readonly HashSet<Sprite> pictures = [];
    readonly Scenery scenery;
    readonly RectNode stage, curtain;

    /// <param name="place">A name in <see cref="Moods"/>.</param>
    /// <param name="floor">The height of the floor, relative to the middle of the lowest possible screen.</param>
    protected Film(string place, string titleId, float floor)
    {
        Anchor = Anchor.Fill;
        Children =
        [
            scenery = Moods.Of(place),
            stage = new RectNode("stage") { SticksOut = true, Anchor = Anchor.Bottom, Offset = new(0, ScreenFit.LeastUnitsHigh / 2 + floor) },
            curtain = new RectNode("title")
            {
                Offset = new(0, 720), Alpha = 0, SticksOut = true,
                Children =
                [
                    // The rays are wider than the widest window, because beams that end in the air look cut off.
                    new Image(Bits.Rays) { Size = new(2 * Away), Tint = Colour.White.Fade(0.3f) }
                        .Repeat(static rays => new Sequence().Append(rays.TurnTo(360, 24, Ease.Linear).From(0))),
                    new TextI18N(titleId, Lettering.OnScene with { Size = 132, OutlineWidth = 0.1f }) { Size = new(940, 400), SmallestSize = 70 },
                ],
            },
        ];
        Play();
        End();
    }

    public float Seconds => line.Length;

    /// <summary>The pictures that must be drawn before the film starts: the place first, then the actors.</summary>
    public IReadOnlyList<Sprite> Pictures => [.. scenery.GetBelow<Image>().Select(static image => image.Sprite).OfType<Sprite>().Union(pictures)];

    /// <summary>The time of the next action, in seconds from the start of the film.</summary>
    protected float Now { get; set; }

    /// <summary>Whether the film is paused. It is at first.</summary>
    public bool IsPaused
    {
        get => line.IsPaused;
        set => line.IsPaused = value;
    }

    public event Action? Ended;

    /// <summary>Replaces the landscape of the place.</summary>
    protected Sprite Landscape
    {
        set => scenery.Landscape = value;
    }

    protected abstract void Play();

    void End()
    {
        At(Now, curtain.FadeTo(1, 0.12f));
        At(Now, curtain.ScaleTo(1, 0.5f, Ease.OutElastic).From(0.3f));
        Call(() =>
        {
            SoundManager.Instance.PlaySound("dailyBoxOpen.mp3");
            Add(new RectNode { Offset = new(0, 420), Components = [new Particles(Bursts.Popper)] });
        });
        Now += TitleTime;
        line.Call(Now, () => Ended?.Invoke());
    }

    // Actions

    /// <summary>Lets an actor appear. At the start of the film, it is there already.</summary>
    /// <param name="thing">The name of a portrait.</param>
    protected Actor Enter(string thing, float x, float size = 420, float y = 0)
    {
        var actor = stage.Add(new Actor(PictureOf(thing), size, stands: Now == 0) { Offset = new(x, y), Scale = Now > 0 ? Vector3.Zero : Vector3.One });
        if (Now == 0) return actor;
        At(Now, actor.ScaleTo(1, 0.28f, Ease.OutBack).From(0));
        return actor;
    }

    /// <summary>Adds a wooden plank. Its upper edge is at the height <paramref name="y"/> above the floor.</summary>
    protected Actor Plank(float x, float width, float y = 0)
    {
        const float thick = 96;
        return stage.Add(new Actor(new Image(Skins.Tray) { Size = new(width, thick), Offset = new(0, -thick / 2) }, 0) { Offset = new(x, y) });
    }

    /// <summary>Adds a stone that is large enough for all actors.</summary>
    protected void Meadow(string stone, float size) => stage.Add(new Image(PictureOf(stone)) { Size = new(size), Offset = new(0, -0.08f * size) });

    /// <summary>Adds a post that carries a plank and stands in water at the depth <paramref name="deep"/>.</summary>
    protected void Post(float x, float deep)
    {
        stage.Add(new Image(Skins.Tray) { Size = new(84, deep), Offset = new(x, -deep / 2) });
        stage.Add(new Image(Bits.Glow) { Size = new(220, 56), Offset = new(x, -deep), Tint = Colour.White.Fade(0.8f) });
    }

    /// <summary>Lets an actor hop along the floor, or up onto something.</summary>
    protected float Hop(Actor who, float x, int hops = 1, float y = 0, float height = 90)
    {
        float from = Now;
        Squash(who, from, 0.9f);
        At(from, who.JumpTo(new(x, y, 0), height, hops * HopTime, hops));
        for (int i = 1; i <= hops; i++)
        {
            Squash(who, from + i * HopTime - 0.03f, 0.82f);
            Sound("pop", from + i * HopTime);
        }
        return hops * HopTime;
    }

    /// <summary>Lets an actor fly in an arc and turn on the way.</summary>
    protected float Fly(Actor what, float x, float y, float height, float seconds, float turn = 0)
    {
        At(Now, what.JumpTo(new(x, y, 0), height, seconds));
        if (turn != 0) At(Now, what.TurnTo(turn, seconds, Ease.Linear));
        return seconds;
    }

    protected float Slide(Actor who, float x, float seconds, Ease ease = Ease.InOutSine)
    {
        At(Now, who.OffsetToX(x, seconds, ease));
        return seconds;
    }

    protected float Rise(Actor who, float y, float seconds, Ease ease = Ease.InOutSine)
    {
        At(Now, who.OffsetToY(y, seconds, ease));
        return seconds;
    }

    protected float Turn(Actor who, float angle, float seconds = 0.2f, Ease ease = Ease.OutBack)
    {
        At(Now, who.TurnTo(angle, seconds, ease));
        return seconds;
    }

    protected float Grow(Actor who, float scale, float seconds, Ease ease = Ease.OutBack)
    {
        At(Now, who.ScaleTo(scale, seconds, ease));
        return seconds;
    }

    protected float Shake(Actor who, float seconds = 0.5f)
    {
        At(Now, who.ShakeAngles(new(0, 0, 9), seconds, swings: 14));
        return seconds;
    }

    /// <summary>Lets an actor look to the left or to the right.</summary>
    protected void Face(Actor who, bool toLeft) => Call(() => who.Faces(toLeft));

    /// <summary>Shows a thought in a bubble above an actor.</summary>
    protected float Think(Actor who, string thing, float seconds = 1)
    {
        var bubble = stage.Add(new RectNode
        {
            Scale = Vector3.Zero,
            Children =
            [
                new Image(Skins.Bubble) { Size = new(60), Offset = new(-76, -178) },
                new Image(Skins.Bubble) { Size = new(330, 300) },
                new Image { Sprite = PictureOf(thing), Size = new(230), Offset = new(0, 4) },
            ],
        });
        line.Call(Now, () => bubble.Offset = who.Offset + new Vector2(170, who.Tall + 150));
        At(Now, bubble.ScaleTo(1, 0.22f, Ease.OutBack).From(0));
        At(Now + seconds, bubble.ScaleTo(0, 0.15f));
        Sound("toggle", Now);
        return seconds + 0.15f;
    }

    /// <summary>Attaches something to an actor, such as a hat.</summary>
    protected void Hold(Actor who, Actor what, float x, float y) => Call(() =>
    {
        who.Add(what);
        what.Offset = new(x, y);
    });

    protected void Change(Actor who, string thing)
    {
        var picture = PictureOf(thing);
        Call(() => who.Becomes(picture));
    }

    protected void Burst(ParticleRecipe recipe, float x, float y) =>
        Call(() => stage.Add(new RectNode { Offset = new(x, y), Components = [new Particles(recipe)] }));

    protected void Sound(string name) => Sound(name, Now);

    protected void Call(Action what) => line.Call(Now, what);

    /// <summary>Stops the film if the player leaves early.</summary>
    protected override void OnDestroyed() => line.Stop();

    protected void At(float moment, Tween tween) => line.Insert(moment, tween);

    Sprite PictureOf(string thing)
    {
        var picture = Things.LargePortrait(thing);
        pictures.Add(picture);
        return picture;
    }

    void Sound(string name, float at) => line.Call(at, () => SoundManager.Instance.PlaySound(name));

    void Squash(Actor who, float at, float tall)
    {
        line.Insert(at, who.Body.ScaleTo(new Vector3(2 - tall, tall, 1), 0.07f));
        line.Insert(at + 0.07f, who.Body.ScaleTo(1, 0.16f, Ease.OutBack));
    }
}

/// <summary>A person, animal or thing on the stage. Its <see cref="RectNode.Offset"/> is the point on which it stands.</summary>
sealed class Actor : RectNode
{
    /// <summary>The empty part of a portrait below the feet.</summary>
    const float Feet = 0.06f;

    readonly Image picture;
    readonly Image? shadow;
    float ground = float.NaN;

    /// <param name="stands">Whether the actor stands on the ground, where its shadow then stays.</param>
    public Actor(Sprite portrait, float size, bool stands)
        : this(new Image(portrait) { Size = new(size), Pivot = new(0.5f, Feet) }, size * (1 - 2 * Feet))
    {
        if (stands) Insert(0, shadow = new Image(Bits.Glow) { Size = new(size * 0.95f, size * 0.2f) });
    }

    public Actor(Image picture, float tall)
    {
        (this.picture, Tall) = (picture, tall);
        Children = [Body = new RectNode { Children = [picture] }];
    }

    /// <summary>The part of the actor that is squashed when it lands.</summary>
    public RectNode Body { get; }

    public float Tall { get; }

    /// <summary>
    /// Sets whether the portrait is mirrored. Most portraits look to the right. Animals that look to the left, such as the snail, are
    /// turned to the right by <c>toLeft: true</c>.
    /// </summary>
    public void Faces(bool toLeft) => picture.Scale = new(toLeft ? -1 : 1, 1, 1);

    public void Becomes(Sprite other) => picture.Sprite = other;

    protected override void OnLateUpdate()
    {
        if (shadow is null) return;
        if (float.IsNaN(ground)) ground = Offset.Y;
        float high = Offset.Y - ground;
        float dark = 0.5f * Math.Clamp(1 - high / 400, 0, 1);
        (shadow.Offset, shadow.Angles, shadow.Tint) = (new(0, -high), -Angles, new(0.05f, 0.08f, 0.12f, dark));
        // An actor that is carried has no shadow.
        shadow.Active = Parent is not Actor;
    }
}
