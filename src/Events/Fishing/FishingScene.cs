namespace Tumbletray.Game;

/// <summary>
/// The animated scene of a cast, seen from the end of the pier: rod, reel, line and float, the fish, and a heron who judges the player.
/// While the player aims, the rod is the pointer of a dial; during a fight, it bends with the tension. This class only shows what happens.
/// <see cref="UIFishView"/> controls it, and <see cref="FishModel"/> has the rules.
/// </summary>
sealed class FishingScene : RectNode
{
    /// <summary>The position of the reel, relative to the middle of the screen.</summary>
    public static readonly Vector2 ReelPosition = new(0, -700);

    const float FighterSize = 640;

    /// <summary>The seconds in which the aiming rod swings from one side to the other.</summary>
    const float SwingSeconds = 1.2f;

    /// <summary>The tip of the rod and the point that bends it, relative to the reel, between two casts.</summary>
    static readonly Vector2 idleTip = new(170, 880), idleControlPoint = new(80, 470);

    /// <summary>The same two points of a rod that points straight up.</summary>
    static readonly Vector2 uprightTip = new(0, 894), uprightControlPoint = new(0, 470);

    static readonly Vector3 frontView = Vector3.Zero, sideView = new(2, 26, 0);

    static readonly Colour[] rodColours = [0xE8A24A, 0xB8CC5C, 0x9C5CF0];

    /// <summary>The seconds for one turn of the handle by the fish's mood, while the player reels in and while the line runs out.</summary>
    static readonly float[] reelInPeriods = [0.5f, 2, 3], runOutPeriods = [1.5f, 0.8f, 0.5f];

    static readonly Sprite backSplash = Things.SpriteOf("splash", 620, new(16, 40, 0)), frontSplash = Things.SpriteOf("splash", 620, new(22, 0, 0));

    static readonly string[] moods = ["tired", "lively", "fierce"];

    readonly FishingWater water;
    readonly RectNode boats, shadows, target, swingTrails, biteSign, bestCatch;

    /// <summary>The fish on the line, together with its splashes.</summary>
    readonly RectNode fishWithSplashes;
    readonly BentRod rod;
    readonly Image reel, handle, floatImage, sign, judge, fish, splashBehind, splashInFront, ring;
    readonly Label scoreText;
    readonly Particles spray;

    /// <summary>Faint copies of the swinging rod, where it was a moment ago.</summary>
    readonly BentRod[] trails;
    readonly ReelDial aimDial, tensionDial;

    /// <summary>The current positions of the rod's tip and of the point that bends it.</summary>
    Vector2 tip = idleTip, controlPoint = idleControlPoint;

    /// <summary>The positions to which <see cref="tip"/> and <see cref="controlPoint"/> are moving.</summary>
    Vector2 tipTarget = idleTip, controlTarget = idleControlPoint;
    Vector2 lineEnd, fishPosition;

    /// <summary>
    /// The time of all animations in seconds. It starts again when the player begins to aim, and stands at -1 while the tutorial keeps the
    /// rod still.
    /// </summary>
    float time;

    /// <summary>How far the line sags.</summary>
    float slack;

    /// <summary>1 if the fish swims to the right, -1 if it swims to the left.</summary>
    float fishDirection = 1;

    /// <summary>The fish on the line and its mood, as they are shown now.</summary>
    (string Icon, int Mood) shownFish;

    /// <summary>The cast whose fight is shown now; null before the bite and after the fight.</summary>
    FishingCast? cast;
    bool isReelingIn, isFloatHanging = true;

    public FishingScene()
    {
        Anchor = Anchor.Fill;
        MirrorsForRtl = false;
        trails = [.. Enumerable.Range(1, 3).Select(static i => new BentRod { Alpha = 0.42f - i * 0.1f })];
        Children =
        [
            water = new FishingWater(),
            swingTrails = new RectNode("trails") { Offset = ReelPosition, Active = false, Children = trails },
            // The tutorial highlights "RunBk" and "TensionBk". They cover the dials' arcs, while the dials are centred on the reel.
            new RectNode("RunBk")
            {
                Offset = ReelPosition + new Vector2(0, 400), Size = new(520, 150),
                Children = [aimDial = new ReelDial { Offset = new(0, -400), Active = false }],
            },
            new RectNode("TensionBk")
            {
                Offset = ReelPosition + new Vector2(0, 150), Size = new(560, 330),
                Children = [tensionDial = new ReelDial { Offset = new(0, -150), Active = false }],
            },
            rod = new BentRod { Offset = ReelPosition },
            reel = new Image(Things.SpriteOf("reel", 330, frontView)) { Offset = ReelPosition },
            handle = new Image(Things.SpriteOf("reelhandle", 330, frontView)) { Offset = ReelPosition },
            sign = new Image(Things.SpriteOf("judgessign", 210, frontView))
            {
                Offset = new(-218, -196), Angles = new(0, 0, -12),
                Children =
                [
                    scoreText = new Label("", TextStyles.OnRed with { Size = 92, Fill = 0xF5333F, OutlineWidth = 0 })
                    {
                        IsCounter = true, Offset = new(0, 34),
                    },
                ],
            },
            judge = new Image { Offset = new(-400, -186) },
            floatImage = new Image(Things.SpriteOf("float")) { Size = new(110) },
            biteSign = new Image(Skins.RedDot)
            {
                Size = new(130), Active = false,
                Children = [new Label("!", TextStyles.OnRed with { Size = 96 }) { IsCounter = true, Offset = new(0, 4) }],
            },
            bestCatch = new RectNode("best catch"),
        ];
        water.OnWater.Children =
        [
            shadows = new RectNode("shadows"), boats = new RectNode("boats"), target = CreateTarget(),
            fishWithSplashes = new RectNode("fish")
            {
                Active = false,
                Children =
                [
                    ring = new Image(EffectSprites.Ring) { Size = new(900, 250), Offset = new(0, -250), Alpha = 0.55f },
                    splashBehind = new Image(backSplash) { Size = new(560), Offset = new(0, -150) },
                    fish = new Image { Size = new(FighterSize) },
                    splashInFront = new Image(frontSplash) { Size = new(600), Offset = new(0, -230) },
                    new RectNode
                    {
                        Offset = new(0, -220),
                        Components =
                        [
                            spray = new Particles(ParticleEffects.Splash with { Burst = 10, Rate = 34, Loops = true, EmitterSize = new(380, 40) })
                            {
                                PlaysOnStart = false,
                            },
                        ],
                    },
                ],
            },
        ];
        ShowScore(0);
    }

    /// <summary>The boats of the best players. A tap on a boat opens the leaderboard.</summary>
    public RectNode Boats => boats;

    /// <summary>The mark where a perfect throw lands.</summary>
    static RectNode CreateTarget() => new("target")
    {
        Offset = new(-92, -104), Active = false,
        Children =
        [
            new Image(EffectSprites.Glow) { Size = new(570, 270), Tint = 0xFFF3B8 },
            new Image(EffectSprites.Ring) { Size = new(440, 185), Tint = 0xFFEE9A, Alpha = 0.85f }
                .Repeat(static light => new Sequence().Append(light.ScaleTo(1.06f, 0.9f, Ease.InOutSine).Loop(2, pingPong: true))),
        ],
    };

    // At rest

    /// <summary>Shows an area with its fish, the player's rod and the best catch of the round.</summary>
    public void ShowArea(int area, int rodType, (string Icon, float Weight)? best)
    {
        water.Show(area);
        rod.WoodColour = rodColours[rodType - 1];
        foreach (var trail in trails) trail.WoodColour = rod.WoodColour;
        string[] fishIcons =
        [
            .. FishModel.Instance.Hub.Album.Sets.GetValueOrDefault(area, [])
                .OrderByDescending(static item => item.ItemLevel).Take(3).Select(static item => item.Icon),
        ];
        shadows.Children = [.. fishIcons.Select(static (icon, i) =>
        {
            var shadow = Things.SpriteOf(PortraitName(icon, FishModel.Lively), 370, new(64, 70 - i * 110, 0));
            return new Image(shadow)
            {
                Size = new(350 - i * 80), Offset = i switch { 0 => new(-92, -110), 1 => new(190, 20), _ => new(-120, 140) },
                Scale = new(1, 0.6f, 1), Tint = 0x0A3A5C, Alpha = 0.34f,
            }.Wander(x: 50 - i * 8, y: 14, seconds: 5 + i * 1.3f);
        })];
        bestCatch.Children = best is { } caught
            ?
            [
                new Image(Things.SpriteOf(caught.Icon)) { Size = new(190), Offset = new(-262, -580), Angles = new(0, 0, 82) }.Sway(degrees: 4, seconds: 2.4f),
                new Label(FishModel.FormatWeight(caught.Weight), TextStyles.OnScene with { Size = 34 }) { IsPlainText = true, Offset = new(-262, -694) },
            ]
            : [];
    }

    /// <summary>Ends all animations and shows the scene between two casts.</summary>
    public void ShowIdle()
    {
        StopRoutines();
        this.StopTweens();
        fishWithSplashes.StopTweens();
        cast = null;
        isFloatHanging = true;
        slack = 0;
        rod.Tension = 0;
        tipTarget = idleTip;
        controlTarget = idleControlPoint;
        foreach (var node in (RectNode[])[swingTrails, aimDial, tensionDial, fishWithSplashes, target, biteSign]) node.Active = false;
        floatImage.Active = true;
        spray.Stop();
        water.HasMist = true;
        shadows.Active = true;
        boats.FadeTo(1, 0.3f);
        bestCatch.FadeTo(1, 0.3f);
    }

    /// <summary>Hides the fishing gear and the heron's sign, because the event is over.</summary>
    public void HideGear()
    {
        foreach (var node in (RectNode[])[sign, rod, reel, handle, floatImage]) node.Active = false;
    }

    /// <summary>Shows the heron's score from 1 to 10, or "?" for 0.</summary>
    public void ShowScore(int score)
    {
        scoreText.Text = score > 0 ? $"{score}" : "?";
        judge.Sprite = JudgePortrait(isAmazed: score >= 7);
    }

    internal static Sprite JudgePortrait(bool isAmazed) => Things.SpriteOf(isAmazed ? "judge_amazed" : "judge_bored", 560, new(8, 34, 0));

    // The throw

    /// <summary>The angle of the rod while the player aims, in degrees clockwise from upright.</summary>
    public float Angle { get; private set; }

    /// <summary>Lets the rod swing over the dial.</summary>
    /// <param name="angle">The angle of a perfect throw.</param>
    /// <param name="isStill">Whether the rod stays at this angle instead, for the tutorial.</param>
    public void StartAiming(float angle, bool isStill)
    {
        ShowScore(0);
        time = isStill ? -1 : 0;
        Angle = isStill ? angle : FishModel.MaxAngle;
        aimDial.ShowAim(angle);
        aimDial.Active = true;
        swingTrails.Active = !isStill;
        target.Active = true;
        // Hide the boats, because the rod would swing through them.
        boats.FadeTo(0, 0.3f);
        PointRod();
    }

    void PointRod()
    {
        tip = RotateClockwise(uprightTip, Angle);
        controlPoint = RotateClockwise(uprightControlPoint, Angle);
        aimDial.Angle = Angle;
        for (int i = 0; i < trails.Length; i++)
        {
            // The rod's angle a moment ago.
            float pastAngle = AngleAt(MathF.Max(time - 0.035f * (i + 1), 0));
            trails[i].Tip = RotateClockwise(uprightTip, pastAngle);
            trails[i].ControlPoint = RotateClockwise(uprightControlPoint, pastAngle);
        }
    }

    static float AngleAt(float time) => FishModel.MaxAngle * MathF.Cos(MathF.PI * time / SwingSeconds);

    static Vector2 RotateClockwise(Vector2 vector, float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        return new(vector.X * cos + vector.Y * sin, vector.Y * cos - vector.X * sin);
    }

    /// <summary>Animates the throw. A better throw lands nearer to the large fish.</summary>
    public void Throw(int quality)
    {
        aimDial.Active = false;
        swingTrails.Active = false;
        isFloatHanging = false;
        boats.FadeTo(0, 0.3f);
        bestCatch.FadeTo(0, 0.3f);
        Vector2 offsetFromTarget = quality switch
        {
            FishModel.PerfectThrow => Vector2.Zero,
            FishModel.GreatThrow => new(190, 46),
            _ => new(330, 130),
        };
        Vector2 from = rod.Offset + lineEnd, to = target.Offset + offsetFromTarget;
        // The rod swings back, and a moment later forward.
        tipTarget = new(-160, 700);
        controlTarget = new(-260, 460);
        SoundManager.Instance.StopAllSound();
        SoundManager.Instance.PlaySound("fishPush.mp3");
        After(0.16f, () =>
        {
            tipTarget = new(60, 840);
            controlTarget = new(30, 520);
        });
        this.TweenNumber(0, 1, 0.75f, progress =>
        {
            float heightOfArc = 560 * progress * (1 - progress);
            var position = Vector2.Lerp(from, to, progress) + new Vector2(0, heightOfArc);
            lineEnd = position - rod.Offset;
            slack = 120 * progress;
            if (progress < 1) return;
            fishPosition = to;
            slack = 46;
            target.Active = false;
            Splash(to);
        });
    }

    void Splash(Vector2 position)
    {
        var splash = water.OnWater.Add(new RectNode { Offset = position, Components = [new Particles(ParticleEffects.Splash)] });
        var wave = water.OnWater.Add(new Image(EffectSprites.Ring) { Offset = position - new Vector2(0, 16), Size = new(420, 130) });
        wave.ScaleTo(1, 0.7f).From(0.1f);
        wave.FadeTo(0, 0.7f, Ease.Linear).From(0.9f);
        splash.Destroy(1);
        wave.Destroy(1);
    }

    /// <summary>Animates a fish that touches the bait.</summary>
    public void Nibble()
    {
        Splash(fishPosition);
        SoundManager.Instance.PlaySound("pop.mp3");
        floatImage.ShakePosition(new(0, 16, 0), 0.35f, 6);
    }

    /// <summary>Animates the bite and shows the fish and the tension.</summary>
    public void Bite(FishingCast cast)
    {
        this.cast = cast;
        shownFish = default;
        fishWithSplashes.StopTweens();
        biteSign.Offset = fishPosition + new Vector2(0, 150);
        biteSign.Active = true;
        biteSign.ScaleTo(1, 0.3f, Ease.OutBack).From(0);
        After(0.7f, () => biteSign.Active = false);
        Splash(fishPosition);
        ShowScore(5);
        tensionDial.Active = true;
        fishWithSplashes.Active = true;
        fishWithSplashes.Alpha = 1;
        // A fish that was landed before has tilted this node and hidden the ring.
        fishWithSplashes.Angles = Vector3.Zero;
        ring.Active = true;
        water.HasMist = false;
        shadows.Active = false;
        fishWithSplashes.Scale = new(0.1f);
        UpdateFight(cast, isReelingIn: false);
    }

    // The fight

    /// <summary>
    /// Returns the pictures that appear when the fish bites: its portraits, one for each mood, the splashes around it, and those on the
    /// <see cref="FishDistanceBar"/>.
    /// </summary>
    public static IReadOnlyList<Sprite> PicturesOfFight(FishingCast cast)
    {
        string icon = IconOf(cast);
        var portraits = Enumerable.Range(1, moods.Length).Select(mood => PortraitOf(icon, mood));
        return [.. portraits, backSplash, frontSplash, Things.SpriteOf(icon), Things.SpriteOf("catch")];
    }

    public static Sprite PortraitOf(string icon, int mood) => Things.SpriteOf(PortraitName(icon, mood), FighterSize, sideView);

    /// <summary>Returns the name of the picture of a fish on the line, such as "fighter_minnow_tired" for "fish_minnow".</summary>
    static string PortraitName(string icon, int mood) => $"fighter_{icon["fish_".Length..]}_{moods[mood - 1]}";

    public static string IconOf(FishingCast cast) => FishController.Instance.GetFishById(BestFish(cast).FishConfigID)!.Icon;

    /// <summary>The fish that stands for all fish on the line: the one with the highest level, or the heaviest of these.</summary>
    static ResultFishData BestFish(FishingCast cast) =>
        cast.ListResultFishData.OrderByDescending(static fish => fish.FishTypeId).ThenByDescending(static fish => fish.Weight).First();

    /// <summary>Updates the scene to the state of the fight. If the fish or its mood has changed, shows another picture of it.</summary>
    public void UpdateFight(FishingCast cast, bool isReelingIn)
    {
        this.cast = cast;
        this.isReelingIn = isReelingIn;
        string icon = IconOf(cast);
        int mood = cast.Mood;
        if (shownFish == (icon, mood)) return;
        shownFish = (icon, mood);
        fish.Sprite = PortraitOf(icon, mood);
        bool isFierce = mood == FishModel.Fierce;
        splashInFront.Active = mood > FishModel.Tired;
        splashBehind.Active = isFierce;
        if (isFierce) spray.Play();
        else spray.Stop();
        fish.StopTweens();
        fish.Scale = new(fishDirection * 0.8f, 0.8f, 1);
        fish.ScaleTo(new Vector3(fishDirection, 1, 1), 0.25f, Ease.OutBack);
    }

    /// <summary>Animates the fish flying out of the water.</summary>
    public void ShowLanded()
    {
        cast = null;
        spray.Stop();
        splashInFront.Active = false;
        splashBehind.Active = false;
        ring.Active = false;
        isFloatHanging = false;
        tipTarget = new(120, 930);
        controlTarget = new(60, 520);
        rod.Tension = 0;
        var from = fishWithSplashes.Offset;
        this.TweenNumber(0, 1, 0.5f, progress =>
        {
            float heightOfArc = 900 * progress * (1 - progress);
            fishWithSplashes.Offset = Vector2.Lerp(from, new(0, -250), progress) + new Vector2(0, heightOfArc);
            fishWithSplashes.Angles = new(0, 0, -40 * progress);
            lineEnd = fishWithSplashes.Offset - rod.Offset;
        });
        fishWithSplashes.Add(new RectNode { Components = [new Particles(ParticleEffects.Sparks)] }).Destroy(1);
        tensionDial.Active = false;
        var landedCast = FishModel.Instance.CurrentCast;
        bool wasPerfect = landedCast.ThrowQuality == FishModel.PerfectThrow;
        int level = BestFish(landedCast).FishTypeId;
        ShowScore(Math.Min(10, 5 + 2 * level - (wasPerfect ? 0 : 1)));
    }

    /// <summary>Animates the loss of the fish, because the line has snapped or the fish is too far away.</summary>
    public void ShowLost(bool isSnapped)
    {
        cast = null;
        spray.Stop();
        Splash(fishWithSplashes.Offset - new Vector2(0, 120 * fishWithSplashes.Scale.Y));
        tipTarget = new(-140, 960);
        controlTarget = new(-60, 540);
        rod.Tension = 0;
        if (isSnapped) floatImage.Active = false;
        fishWithSplashes.FadeTo(0, 0.45f);
        fishWithSplashes.OffsetTo(fishWithSplashes.Offset + (isSnapped ? new Vector2(0, -180) : new(160, 110)), 0.45f, Ease.InQuad);
        if (!isSnapped) fishWithSplashes.ScaleTo(0.15f, 0.45f, Ease.InQuad);
        tensionDial.Active = false;
        ShowScore(isSnapped ? 2 : 1);
    }

    /// <summary>Throws the line again after a loss.</summary>
    public void ThrowAgain()
    {
        floatImage.Active = true;
        lineEnd = tip;
        Throw(FishModel.PerfectThrow);
    }

    protected override void OnUpdate()
    {
        float seconds = Host.Current.Clock.Delta;
        bool isAiming = aimDial.Active, isSwinging = isAiming && time >= 0;
        if (!isAiming || isSwinging) time += seconds;
        if (!isAiming)
        {
            if (cast is not null) AnimateFight(cast, seconds);
            float blend = 1 - MathF.Exp(-14 * seconds);
            tip = Vector2.Lerp(tip, tipTarget, blend);
            controlPoint = Vector2.Lerp(controlPoint, controlTarget, blend);
        }
        else if (isSwinging)
        {
            Angle = AngleAt(time);
            PointRod();
        }
        // At rest, the float hangs from the tip of the rod and swings a little.
        if (isFloatHanging) lineEnd = tip - new Vector2(10 * MathF.Sin(time * 1.7f), 220);
        rod.Tip = tip;
        rod.ControlPoint = controlPoint;
        rod.Slack = slack;
        rod.LineEnd = floatImage.Active ? lineEnd : null;
        floatImage.Offset = rod.Offset + lineEnd - new Vector2(0, FloatDepth);
    }

    /// <summary>How far the float is below the end of the line. In the water it bobs, until a fish pulls it.</summary>
    float FloatDepth
    {
        get
        {
            if (isFloatHanging) return 44;
            return cast is null ? 10 + 6 * MathF.Sin(time * 3) : 20;
        }
    }

    void AnimateFight(FishingCast cast, float seconds)
    {
        int moodIndex = cast.MoodIndex;
        float closeness = 1 - cast.Distance / FishModel.MaxDisNum, tension = cast.TensionPart, blend = 1 - MathF.Exp(-5 * seconds);
        var (swimWidth, swimSpeed, leapHeight) = moodIndex switch { 0 => (70f, 0.9f, 6f), 1 => (190f, 1.9f, 44f), _ => (250f, 2.9f, 110f) };
        float x = swimWidth * MathF.Sin(time * swimSpeed) + 60 * MathF.Sin(time * swimSpeed * 0.37f);
        // The fish looks in the direction in which it swims.
        float direction = MathF.Cos(time * swimSpeed) >= 0 ? 1 : -1;
        if (direction != fishDirection)
        {
            fishDirection = direction;
            fish.StopTweens();
            fish.Scale = new(fishDirection, 1, 1);
        }
        // The closer the fish is, the faster it grows.
        float size = float.Lerp(0.34f, 1.16f, closeness * closeness * 0.5f + closeness * 0.5f);
        var destination = new Vector2(x - 30, float.Lerp(235, -20, closeness));
        fishPosition = Vector2.Lerp(fishPosition, destination, blend);
        fishWithSplashes.Offset = fishPosition + new Vector2(0, leapHeight * size * MathF.Abs(MathF.Sin(time * 4.4f)));
        fishWithSplashes.Scale = Vector3.Lerp(fishWithSplashes.Scale, new(size), blend);
        float tilt = moodIndex switch { 0 => -6, 1 => 3 * MathF.Sin(time * 5), _ => 13 * MathF.Sin(time * 11) };
        fish.Angles = new(0, 0, fishDirection * tilt);
        ring.Scale = new(0.8f + 0.2f * MathF.Sin(time * 3));

        // The harder the fish pulls, the further the rod bends.
        rod.Tension = tension;
        float bend = MathF.Min(0.25f + tension * (moodIndex + 1.5f) / 3, 1);
        var shake = tension > 0.7f ? new Vector2(9 * MathF.Sin(time * 61), 7 * MathF.Sin(time * 53)) : Vector2.Zero;
        tipTarget = Vector2.Lerp(new(190, 1080), new(250, 1290), bend) + new Vector2(fishWithSplashes.Offset.X * 0.2f, 0) + shake;
        controlTarget = Vector2.Lerp(new(130, 640), new(590, 1380), bend) + shake;
        slack = isReelingIn ? 0 : 40 * (1 - tension);
        // The line ends at the fish's mouth.
        lineEnd = fishWithSplashes.Offset + new Vector2(fishDirection * 170, -10) * fishWithSplashes.Scale.X - rod.Offset;
        tensionDial.Tension = tension;
        tensionDial.Offset = new Vector2(0, -150) + shake;
        float degreesPerSecond = isReelingIn ? -360 / reelInPeriods[moodIndex] : 360 / runOutPeriods[moodIndex];
        handle.Angles = new(0, 0, (handle.Angles.Z + degreesPerSecond * seconds) % 360);
    }
}
