namespace Tumbletray.Game;

/// <summary>
/// A short animated story with clay models: somebody wants something, something funny happens, and the title ends it. A film describes
/// its actions one after another. Each action starts at <see cref="Time"/> and returns how long it takes, in seconds:
/// <code>
/// Time += Hop(cat, 200, 3);    // the next action starts after this one
/// Shake(bird);                 // the next action starts together with this one
/// </code>
/// </summary>
abstract class Film : RectNode
{
    protected const float HopSeconds = 0.3f, TitleSeconds = 1.9f;

    /// <summary>The sound of something heavy that lands.</summary>
    protected const string ThudSound = "fangzhi";

    /// <summary>A distance from the middle at which actors are out of sight, even in a wide window.</summary>
    protected const float OffScreen = 3000;

    readonly Sequence timeline = new Sequence { IsPaused = true }.Unscaled();
    readonly HashSet<Sprite> pictures = [];
    readonly Scenery scenery;
    readonly RectNode stage, title;

    /// <param name="sceneryName">A name in <see cref="Sceneries"/>.</param>
    /// <param name="floorHeight">The height of the floor, relative to the middle of the lowest possible screen.</param>
    protected Film(string sceneryName, string titleId, float floorHeight)
    {
        Anchor = Anchor.Fill;
        Children =
        [
            scenery = Sceneries.Create(sceneryName),
            stage = new RectNode("stage")
            {
                ExtendsBeyondScreen = true, Anchor = Anchor.Bottom, Offset = new(0, ScreenFit.MinUnitsHigh / 2 + floorHeight),
            },
            title = new RectNode("title")
            {
                Offset = new(0, 720), Alpha = 0, ExtendsBeyondScreen = true,
                Children =
                [
                    // The rays are wider than the widest window, because beams that end in the air look cut off.
                    new Image(EffectSprites.Rays) { Size = new(2 * OffScreen), Tint = Colour.White.Fade(0.3f) }
                        .Repeat(static rays => new Sequence().Append(rays.TurnTo(360, 24, Ease.Linear).From(0))),
                    new TextI18N(titleId, TextStyles.OnScene with { Size = 132, OutlineWidth = 0.1f }) { Size = new(940, 400), SmallestSize = 70 },
                ],
            },
        ];
        AddActions();
        AddTitle();
    }

    public float Seconds => timeline.Length;

    /// <summary>The pictures that must be drawn before the film starts: the scenery first, then the actors.</summary>
    public IReadOnlyList<Sprite> Pictures => [.. scenery.Descendants<Image>().Select(static image => image.Sprite).OfType<Sprite>().Union(pictures)];

    /// <summary>The time of the next action, in seconds from the start of the film.</summary>
    protected float Time { get; set; }

    /// <summary>Whether the film is paused. A new film is paused at first.</summary>
    public bool IsPaused
    {
        get => timeline.IsPaused;
        set => timeline.IsPaused = value;
    }

    public event Action? Ended;

    /// <summary>Replaces the landscape of the scenery.</summary>
    protected Sprite Landscape
    {
        set => scenery.Landscape = value;
    }

    /// <summary>Adds all actions to the timeline. Called once, by the constructor.</summary>
    protected abstract void AddActions();

    void AddTitle()
    {
        StartAt(Time, title.FadeTo(1, 0.12f));
        StartAt(Time, title.ScaleTo(1, 0.5f, Ease.OutElastic).From(0.3f));
        Call(() =>
        {
            SoundManager.Instance.PlaySound("dailyBoxOpen.mp3");
            Add(new RectNode { Offset = new(0, 420), Components = [new Particles(ParticleEffects.Popper)] });
        });
        Time += TitleSeconds;
        Call(() => Ended?.Invoke());
    }

    // Actions

    /// <summary>Lets an actor appear with a short animation. Actors that enter at time 0 are visible from the first frame.</summary>
    /// <param name="thing">The name of a picture in <see cref="Things"/>.</param>
    protected Actor Enter(string thing, float x, float size = 420, float y = 0)
    {
        bool isThereFromStart = Time == 0;
        // Actors that enter later are in the air at first, so they have no ground to cast a shadow on.
        var actor = stage.Add(new Actor(PictureOf(thing), size, hasShadow: isThereFromStart) { Offset = new(x, y) });
        if (isThereFromStart) return actor;
        actor.Scale = Vector3.Zero;
        StartAt(Time, actor.ScaleTo(1, 0.28f, Ease.OutBack).From(0));
        return actor;
    }

    /// <summary>Adds a wooden plank. Its upper edge is at the height <paramref name="y"/> above the floor.</summary>
    protected Actor AddPlank(float x, float width, float y = 0)
    {
        const float thickness = 96;
        var plank = new Image(Skins.Tray) { Size = new(width, thickness), Offset = new(0, -thickness / 2) };
        return stage.Add(new Actor(plank, topHeight: 0) { Offset = new(x, y) });
    }

    /// <summary>Adds a stone that is large enough for all actors. They stand on its top, which is a little above the middle of the picture.</summary>
    protected void AddStone(string stone, float size) => stage.Add(new Image(PictureOf(stone)) { Size = new(size), Offset = new(0, -0.08f * size) });

    /// <summary>Adds a post that carries a plank and stands in water at the depth <paramref name="depth"/>.</summary>
    protected void AddPost(float x, float depth)
    {
        stage.Add(new Image(Skins.Tray) { Size = new(84, depth), Offset = new(x, -depth / 2) });
        // The foam around the post
        stage.Add(new Image(EffectSprites.Glow) { Size = new(220, 56), Offset = new(x, -depth), Tint = Colour.White.Fade(0.8f) });
    }

    /// <summary>Lets an actor hop along the floor, or up onto something.</summary>
    protected float Hop(Actor actor, float x, int hops = 1, float y = 0, float height = 90)
    {
        float start = Time;
        // The actor is squashed when it takes off and each time it lands.
        Squash(actor, start, height: 0.9f);
        StartAt(start, actor.JumpTo(new(x, y, 0), height, hops * HopSeconds, hops));
        for (int i = 1; i <= hops; i++)
        {
            Squash(actor, start + i * HopSeconds - 0.03f, height: 0.82f);
            PlaySound("pop", start + i * HopSeconds);
        }
        return hops * HopSeconds;
    }

    /// <summary>Lets an actor fly in an arc and turn on the way.</summary>
    protected float Fly(Actor actor, float x, float y, float height, float seconds, float turn = 0)
    {
        StartAt(Time, actor.JumpTo(new(x, y, 0), height, seconds));
        if (turn != 0) StartAt(Time, actor.TurnTo(turn, seconds, Ease.Linear));
        return seconds;
    }

    protected float Slide(Actor actor, float x, float seconds, Ease ease = Ease.InOutSine)
    {
        StartAt(Time, actor.OffsetToX(x, seconds, ease));
        return seconds;
    }

    protected float MoveToHeight(Actor actor, float y, float seconds, Ease ease = Ease.InOutSine)
    {
        StartAt(Time, actor.OffsetToY(y, seconds, ease));
        return seconds;
    }

    protected float Turn(Actor actor, float angle, float seconds = 0.2f, Ease ease = Ease.OutBack)
    {
        StartAt(Time, actor.TurnTo(angle, seconds, ease));
        return seconds;
    }

    protected float Resize(Actor actor, float scale, float seconds, Ease ease = Ease.OutBack)
    {
        StartAt(Time, actor.ScaleTo(scale, seconds, ease));
        return seconds;
    }

    protected float Shake(Actor actor, float seconds = 0.5f)
    {
        StartAt(Time, actor.ShakeAngles(new(0, 0, 9), seconds, swingsPerSecond: 14));
        return seconds;
    }

    /// <summary>Lets an actor look to the other side; see <see cref="Actor.SetMirrored"/>.</summary>
    protected void SetMirrored(Actor actor, bool isMirrored) => Call(() => actor.SetMirrored(isMirrored));

    /// <summary>Shows a thought in a bubble above an actor.</summary>
    protected float ShowThought(Actor actor, string thing, float seconds = 1)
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
        Call(() => bubble.Offset = actor.Offset + new Vector2(170, actor.TopHeight + 150));
        StartAt(Time, bubble.ScaleTo(1, 0.22f, Ease.OutBack).From(0));
        StartAt(Time + seconds, bubble.ScaleTo(0, 0.15f));
        PlaySound("toggle", Time);
        return seconds + 0.15f;
    }

    /// <summary>Attaches something to an actor, such as a hat.</summary>
    protected void Attach(Actor actor, Actor attached, float x, float y) => Call(() =>
    {
        actor.Add(attached);
        attached.Offset = new(x, y);
    });

    protected void ChangePicture(Actor actor, string thing)
    {
        var picture = PictureOf(thing);
        Call(() => actor.SetPicture(picture));
    }

    protected void AddParticles(ParticleSettings settings, float x, float y) =>
        Call(() => stage.Add(new RectNode { Offset = new(x, y), Components = [new Particles(settings)] }));

    protected void PlaySound(string name) => PlaySound(name, Time);

    protected void Call(Action action) => timeline.Call(Time, action);

    /// <summary>Stops the film if the player leaves early.</summary>
    protected override void OnDestroyed() => timeline.Stop();

    protected void StartAt(float time, Tween tween) => timeline.Insert(time, tween);

    Sprite PictureOf(string thing)
    {
        var picture = Things.LargeSpriteOf(thing);
        pictures.Add(picture);
        return picture;
    }

    void PlaySound(string name, float time) => timeline.Call(time, () => SoundManager.Instance.PlaySound(name));

    /// <param name="height">The actor's lowest height, as a fraction of the normal one. The actor becomes wider by the same fraction.</param>
    void Squash(Actor actor, float time, float height)
    {
        StartAt(time, actor.Body.ScaleTo(new Vector3(2 - height, height, 1), 0.07f));
        StartAt(time + 0.07f, actor.Body.ScaleTo(1, 0.16f, Ease.OutBack));
    }
}

/// <summary>A person, animal or thing on the stage. Its <see cref="RectNode.Offset"/> is the point on which it stands.</summary>
sealed class Actor : RectNode
{
    /// <summary>The empty part of a picture below the feet, and also above the head, as a fraction of its height.</summary>
    const float FeetHeight = 0.06f;

    readonly Image picture;
    readonly Image? shadow;

    /// <summary>The height at which the actor was in its first frame, and at which its shadow stays. Not a number before that frame.</summary>
    float groundY = float.NaN;

    /// <param name="hasShadow">Whether the actor has a shadow, which stays on the ground when the actor jumps.</param>
    public Actor(Sprite sprite, float size, bool hasShadow)
        : this(new Image(sprite) { Size = new(size), Pivot = new(0.5f, FeetHeight) }, size * (1 - 2 * FeetHeight))
    {
        if (hasShadow) Insert(0, shadow = new Image(EffectSprites.Glow) { Size = new(size * 0.95f, size * 0.2f) });
    }

    public Actor(Image picture, float topHeight)
    {
        this.picture = picture;
        TopHeight = topHeight;
        Children = [Body = new RectNode { Children = [picture] }];
    }

    /// <summary>The part of the actor that is squashed when it lands.</summary>
    public RectNode Body { get; }

    /// <summary>The height of the actor's top above the point on which it stands.</summary>
    public float TopHeight { get; }

    /// <summary>
    /// Sets whether the picture is mirrored. Most characters look to the right in their pictures, but some animals, such as the snail, look to
    /// the left.
    /// </summary>
    public void SetMirrored(bool isMirrored) => picture.Scale = new(isMirrored ? -1 : 1, 1, 1);

    public void SetPicture(Sprite sprite) => picture.Sprite = sprite;

    protected override void OnLateUpdate()
    {
        if (shadow is null) return;
        if (float.IsNaN(groundY)) groundY = Offset.Y;
        float heightAboveGround = Offset.Y - groundY;
        float opacity = 0.5f * Math.Clamp(1 - heightAboveGround / 400, 0, 1);
        shadow.Offset = new(0, -heightAboveGround);
        shadow.Angles = -Angles;
        shadow.Tint = new(0.05f, 0.08f, 0.12f, opacity);
        // An actor that is carried has no shadow.
        shadow.Active = Parent is not Actor;
    }
}
