namespace Tumbletray.Game;

/// <summary>
/// The animated scene of a cast, seen from the end of the pier: rod, reel, line and float, the fish, and a heron who judges the player.
/// While the player aims, the rod is the pointer of a dial; during a fight, it bends with the tension. This class only shows what happens.
/// <see cref="UIFishView"/> controls it, and <see cref="FishModel"/> has the rules.
/// </summary>
sealed class FishingScene : RectNode
{
    /// <summary>The position of the reel, relative to the middle of the screen.</summary>
    public static readonly Vector2 ReelAt = new(0, -700);

    const float FighterSize = 640, Sweep = 1.2f;

    static readonly Vector3 front = Vector3.Zero, facing = new(2, 26, 0);

    static readonly Colour[] woods = [0xE8A24A, 0xB8CC5C, 0x9C5CF0];

    /// <summary>The seconds for one turn of the handle by the fish's mood, while the player reels in and while the line runs out.</summary>
    static readonly float[] windsIn = [0.5f, 2, 3], runsOut = [1.5f, 0.8f, 0.5f];

    static readonly string[] moods = ["tired", "lively", "fierce"];

    readonly FishingWater pond;
    readonly RectNode boats, shadows, spot, prey, ghosts, alarm, catches;
    readonly BentRod rod;
    readonly Image reel, handle, bobber, sign, judge, fish, crownBehind, crown, ring;
    readonly Label verdict;
    readonly Particles spray;
    readonly BentRod[] trails;
    readonly ReelDial aim, tension;

    Vector2 tip = new(170, 880), lean = new(80, 470), tipTo, leanTo, hook, preyAt;
    float time, slack, side = 1;
    (string Fish, int Mood) shown;
    RodData? cast;
    bool isHeld, isHanging = true;

    public FishingScene()
    {
        (Anchor, Mirrors) = (Anchor.Fill, false);
        (tipTo, leanTo) = (tip, lean);
        trails = [.. Enumerable.Range(1, 3).Select(static i => new BentRod { Alpha = 0.42f - i * 0.1f })];
        Children =
        [
            pond = new FishingWater(),
            ghosts = new RectNode("ghosts") { Offset = ReelAt, Active = false, Children = trails },
            new RectNode("RunBk")
            {
                Offset = ReelAt + new Vector2(0, 400), Size = new(520, 150),
                Children = [aim = new ReelDial { Offset = new(0, -400), Active = false }],
            },
            new RectNode("TensionBk")
            {
                Offset = ReelAt + new Vector2(0, 150), Size = new(560, 330),
                Children = [tension = new ReelDial { Offset = new(0, -150), Active = false }],
            },
            rod = new BentRod { Offset = ReelAt },
            reel = new Image(Things.Portrait("reel", 330, front)) { Offset = ReelAt },
            handle = new Image(Things.Portrait("reelhandle", 330, front)) { Offset = ReelAt },
            sign = new Image(Things.Portrait("judgessign", 210, front))
            {
                Offset = new(-218, -196), Angles = new(0, 0, -12),
                Children =
                [
                    verdict = new Label("", Lettering.OnRed with { Size = 92, Fill = 0xF5333F, OutlineWidth = 0 })
                    {
                        Ticking = true, Offset = new(0, 34),
                    },
                ],
            },
            judge = new Image { Offset = new(-400, -186) },
            bobber = new Image(Things.Portrait("float")) { Size = new(110) },
            alarm = new Image(Skins.RedDot)
            {
                Size = new(130), Active = false,
                Children = [new Label("!", Lettering.OnRed with { Size = 96 }) { Ticking = true, Offset = new(0, 4) }],
            },
            catches = new RectNode("catches"),
        ];
        pond.OnWater.Children =
        [
            shadows = new RectNode("shadows"), boats = new RectNode("boats"), spot = Spot(),
            prey = new RectNode("prey")
            {
                Active = false,
                Children =
                [
                    ring = new Image(Bits.Ring) { Size = new(900, 250), Offset = new(0, -250), Alpha = 0.55f },
                    crownBehind = new Image(Things.Portrait("splash", 620, new(16, 40, 0))) { Size = new(560), Offset = new(0, -150) },
                    fish = new Image { Size = new(FighterSize) },
                    crown = new Image(Things.Portrait("splash", 620, new(22, 0, 0))) { Size = new(600), Offset = new(0, -230) },
                    new RectNode
                    {
                        Offset = new(0, -220),
                        Components =
                        [
                            spray = new Particles(Bursts.Splash with { Burst = 10, Rate = 34, Loops = true, Around = new(380, 40) })
                            {
                                PlaysAtOnce = false,
                            },
                        ],
                    },
                ],
            },
        ];
        Judge(0);
    }

    /// <summary>The boats of the best players. Touching a boat opens the leaderboard.</summary>
    public RectNode Boats => boats;

    /// <summary>The mark where a perfect throw lands.</summary>
    static RectNode Spot() => new("spot")
    {
        Offset = new(-92, -104), Active = false,
        Children =
        [
            new Image(Bits.Glow) { Size = new(570, 270), Tint = 0xFFF3B8 },
            new Image(Bits.Ring) { Size = new(440, 185), Tint = 0xFFEE9A, Alpha = 0.85f }
                .Repeat(static light => new Sequence().Append(light.ScaleTo(1.06f, 0.9f, Ease.InOutSine).Loop(2, back: true))),
        ],
    };

    // At rest

    /// <summary>Shows an area with its fish, the player's rod and the best catch of the round.</summary>
    public void Show(int water, int rodType, (string Icon, float Weight)? best)
    {
        pond.Show(water);
        rod.Wood = woods[rodType - 1];
        foreach (var trail in trails) trail.Wood = rod.Wood;
        string[] lurking =
        [
            .. FishModel.Instance.Harbour.Album.Sets.GetValueOrDefault(water, [])
                .OrderByDescending(static one => one.ItemLevel).Take(3).Select(static one => one.Icon),
        ];
        shadows.Children = [.. lurking.Select(static (icon, i) => new Image(Things.Portrait(Fighter(icon, 2), 370, new(64, 70 - i * 110, 0)))
        {
            Size = new(350 - i * 80), Offset = i switch { 0 => new(-92, -110), 1 => new(190, 20), _ => new(-120, 140) },
            Scale = new(1, 0.6f, 1), Tint = 0x0A3A5C, Alpha = 0.34f,
        }.Wander(50 - i * 8, 14, 5 + i * 1.3f))];
        catches.Children = best is { } one
            ?
            [
                new Image(Things.Portrait(one.Icon)) { Size = new(190), Offset = new(-262, -580), Angles = new(0, 0, 82) }.Sway(4, 2.4f),
                new Label(FishModel.Kilograms(one.Weight), Lettering.OnScene with { Size = 34 }) { Plain = true, Offset = new(-262, -694) },
            ]
            : [];
    }

    public void Rest()
    {
        StopRoutines();
        foreach (var part in (Node[])[this, prey]) part.StopTweens();
        (cast, isHanging, slack, rod.Strain) = (null, true, 0, 0);
        (tipTo, leanTo) = (new(170, 880), new(80, 470));
        foreach (var part in (RectNode[])[ghosts, aim, tension, prey, spot, alarm]) part.Active = false;
        bobber.Active = true;
        spray.Stop();
        pond.IsQuiet = shadows.Active = true;
        boats.FadeTo(1, 0.3f);
        catches.FadeTo(1, 0.3f);
    }

    /// <summary>Hides the fishing gear and the heron's sign, because the event is over.</summary>
    public void End() => sign.Active = rod.Active = reel.Active = handle.Active = bobber.Active = false;

    /// <summary>Shows the heron's score from 1 to 10, or "?" for 0.</summary>
    public void Judge(int points)
    {
        verdict.Text = points > 0 ? $"{points}" : "?";
        judge.Sprite = JudgeOf(isAmazed: points >= 7);
    }

    internal static Sprite JudgeOf(bool isAmazed) => Things.Portrait(isAmazed ? "judge_amazed" : "judge_bored", 560, new(8, 34, 0));

    // The throw

    public float Angle { get; private set; }

    /// <summary>Lets the rod swing over the dial.</summary>
    /// <param name="isStill">Whether the rod stays at the target instead, for the tutorial.</param>
    public void Aim(float goal, bool isStill)
    {
        Judge(0);
        time = isStill ? -1 : 0;
        Angle = isStill ? goal : FishModel.MaxAngle;
        aim.ShowAim(goal);
        (aim.Active, ghosts.Active, spot.Active) = (true, !isStill, true);
        // Hide the boats, because the rod would swing through them.
        boats.FadeTo(0, 0.3f);
        PointRod();
    }

    void PointRod()
    {
        (tip, lean) = (Turn(new(0, 894), Angle), Turn(new(0, 470), Angle));
        aim.Angle = Angle;
        for (int i = 0; i < trails.Length; i++)
        {
            // The rod's angle a moment ago.
            float then = time < 0 ? Angle : AngleAt(MathF.Max(time - 0.035f * (i + 1), 0));
            (trails[i].Tip, trails[i].Lean) = (Turn(new(0, 894), then), Turn(new(0, 470), then));
        }
    }

    static float AngleAt(float time) => FishModel.MaxAngle * MathF.Cos(MathF.PI * time / Sweep);

    static Vector2 Turn(Vector2 way, float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        return new(way.X * cos + way.Y * sin, way.Y * cos - way.X * sin);
    }

    /// <summary>Animates the throw. A better throw lands nearer to the large fish.</summary>
    public void Throw(int quality)
    {
        (aim.Active, ghosts.Active, isHanging) = (false, false, false);
        boats.FadeTo(0, 0.3f);
        catches.FadeTo(0, 0.3f);
        Vector2 from = rod.Offset + hook, to = spot.Offset + quality switch { 3 => Vector2.Zero, 2 => new(190, 46), _ => new(330, 130) };
        (tipTo, leanTo) = (new(-160, 700), new(-260, 460));
        SoundManager.Instance.StopAllSound();
        SoundManager.Instance.PlaySound("fishPush.mp3");
        After(0.16f, () => (tipTo, leanTo) = (new(60, 840), new(30, 520)));
        this.Count(0, 1, 0.75f, part =>
        {
            var at = Vector2.Lerp(from, to, part) + new Vector2(0, 560 * part * (1 - part));
            hook = at - rod.Offset;
            slack = 120 * part;
            if (part < 1) return;
            preyAt = to;
            slack = 46;
            spot.Active = false;
            Splash(to);
        });
    }

    void Splash(Vector2 at)
    {
        var splash = pond.OnWater.Add(new RectNode { Offset = at, Components = [new Particles(Bursts.Splash)] });
        var wave = pond.OnWater.Add(new Image(Bits.Ring) { Offset = at - new Vector2(0, 16), Size = new(420, 130) });
        wave.ScaleTo(1, 0.7f).From(0.1f);
        wave.FadeTo(0, 0.7f, Ease.Linear).From(0.9f);
        splash.Destroy(1);
        wave.Destroy(1);
    }

    /// <summary>Animates a fish that touches the bait.</summary>
    public void Nibble()
    {
        Splash(preyAt);
        SoundManager.Instance.PlaySound("pop.mp3");
        bobber.ShakePosition(new(0, 16, 0), 0.35f, 6);
    }

    /// <summary>Animates the bite and shows the fish and the tension.</summary>
    public void Bite(RodData cast)
    {
        (this.cast, shown) = (cast, default);
        prey.StopTweens();
        alarm.Offset = preyAt + new Vector2(0, 150);
        alarm.Active = true;
        alarm.ScaleTo(1, 0.3f, Ease.OutBack).From(0);
        After(0.7f, () => alarm.Active = false);
        Splash(preyAt);
        Judge(5);
        (tension.Active, prey.Active, prey.Alpha) = (true, true, 1);
        pond.IsQuiet = shadows.Active = false;
        prey.Scale = new(0.1f);
        Follow(cast, isHeld: false);
    }

    // The fight

    /// <summary>Returns the portraits of a fighting fish, one for each mood.</summary>
    public static IReadOnlyList<Sprite> PortraitsOf(string icon) =>
        [.. Enumerable.Range(1, moods.Length).Select(mood => Things.Portrait(Fighter(icon, mood), FighterSize, facing))];

    static string Fighter(string icon, int mood) => $"fighter_{icon["fish_".Length..]}_{moods[mood - 1]}";

    public static string IconOf(RodData cast) => FishController.Instance.GetFishById(Best(cast).FishConfigID)!.Icon;

    /// <summary>The fish that stands for all fish on the line: the one with the highest level, or the heaviest of these.</summary>
    static ResultFishData Best(RodData cast) =>
        cast.ListResultFishData.OrderByDescending(static fish => fish.FishTypeId).ThenByDescending(static fish => fish.ResultWidget).First();

    public void Follow(RodData cast, bool isHeld)
    {
        (this.cast, this.isHeld) = (cast, isHeld);
        var now = (IconOf(cast), cast.MawStatus);
        if (shown == now) return;
        shown = now;
        fish.Sprite = Things.Portrait(Fighter(now.Item1, now.MawStatus), FighterSize, facing);
        bool isFierce = now.MawStatus == 3;
        (crown.Active, crownBehind.Active) = (now.MawStatus > 1, isFierce);
        if (isFierce) spray.Play();
        else spray.Stop();
        fish.StopTweens();
        fish.Scale = new(side * 0.8f, 0.8f, 1);
        fish.ScaleTo(new Vector3(side, 1, 1), 0.25f, Ease.OutBack);
    }

    /// <summary>Animates the fish flying out of the water.</summary>
    public void Land()
    {
        cast = null;
        spray.Stop();
        (crown.Active, crownBehind.Active, ring.Active, isHanging) = (false, false, false, false);
        (tipTo, leanTo, rod.Strain) = (new(120, 930), new(60, 520), 0);
        var from = prey.Offset;
        this.Count(0, 1, 0.5f, part =>
        {
            prey.Offset = Vector2.Lerp(from, new(0, -250), part) + new Vector2(0, 900 * part * (1 - part));
            prey.Angles = new(0, 0, -40 * part);
            hook = prey.Offset - rod.Offset;
        });
        prey.Add(new RectNode { Components = [new Particles(Bursts.Sparks)] }).Destroy(1);
        tension.Active = false;
        var landed = FishModel.Instance.StartRodData;
        bool wasPerfect = landed.StartType == 3;
        Judge(Math.Min(10, 5 + 2 * Best(landed).FishTypeId - (wasPerfect ? 0 : 1)));
    }

    /// <summary>Animates the loss of the fish, because the line has snapped or the fish is too far away.</summary>
    public void Lose(bool isSnapped)
    {
        cast = null;
        spray.Stop();
        Splash(prey.Offset - new Vector2(0, 120 * prey.Scale.Y));
        (tipTo, leanTo, rod.Strain) = (new(-140, 960), new(-60, 540), 0);
        if (isSnapped) bobber.Active = false;
        prey.FadeTo(0, 0.45f);
        prey.OffsetTo(prey.Offset + (isSnapped ? new Vector2(0, -180) : new(160, 110)), 0.45f, Ease.InQuad);
        if (!isSnapped) prey.ScaleTo(0.15f, 0.45f, Ease.InQuad);
        tension.Active = false;
        Judge(isSnapped ? 2 : 1);
    }

    /// <summary>Throws the line again after a loss.</summary>
    public void Cast()
    {
        (ring.Active, bobber.Active, prey.Angles) = (true, true, Vector3.Zero);
        hook = tip;
        Throw(3);
    }

    protected override void OnUpdate()
    {
        float seconds = Host.Current.Clock.Delta;
        if (time >= 0 && aim.Active)
        {
            time += seconds;
            Angle = AngleAt(time);
            PointRod();
        }
        else
        {
            if (cast is not null) Fight(cast, seconds);
            else if (!aim.Active) time += seconds;
            float near = 1 - MathF.Exp(-14 * seconds);
            (tip, lean) = aim.Active ? (tip, lean) : (Vector2.Lerp(tip, tipTo, near), Vector2.Lerp(lean, leanTo, near));
        }
        // At rest, the float hangs from the tip of the rod and swings a little.
        if (isHanging) hook = tip - new Vector2(10 * MathF.Sin(time * 1.7f), 220);
        (rod.Tip, rod.Lean, rod.Slack, rod.Hook) = (tip, lean, slack, bobber.Active ? hook : null);
        bobber.Offset = rod.Offset + hook - new Vector2(0, isHanging ? 44 : cast is null ? 10 + 6 * MathF.Sin(time * 3) : 20);
    }

    void Fight(RodData cast, float seconds)
    {
        time += seconds;
        int mood = cast.MawStatus - 1;
        float near = 1 - cast.FishDis / FishModel.MaxDisNum, strain = cast.Strain, ease = 1 - MathF.Exp(-5 * seconds);
        var (wide, fast, leap) = mood switch { 0 => (70f, 0.9f, 6f), 1 => (190f, 1.9f, 44f), _ => (250f, 2.9f, 110f) };
        float x = wide * MathF.Sin(time * fast) + 60 * MathF.Sin(time * fast * 0.37f);
        // The fish looks in the direction in which it swims.
        float way = MathF.Cos(time * fast) >= 0 ? 1 : -1;
        if (way != side)
        {
            side = way;
            fish.StopTweens();
            fish.Scale = new(side, 1, 1);
        }
        float size = float.Lerp(0.34f, 1.16f, near * near * 0.5f + near * 0.5f);
        var to = new Vector2(x - 30, float.Lerp(235, -20, near));
        preyAt = Vector2.Lerp(preyAt, to, ease);
        prey.Offset = preyAt + new Vector2(0, leap * size * MathF.Abs(MathF.Sin(time * 4.4f)));
        prey.Scale = Vector3.Lerp(prey.Scale, new(size), ease);
        fish.Angles = new(0, 0, side * (mood switch { 0 => -6, 1 => 3 * MathF.Sin(time * 5), _ => 13 * MathF.Sin(time * 11) }));
        ring.Scale = new(0.8f + 0.2f * MathF.Sin(time * 3));

        // The harder the fish pulls, the further the rod bends.
        rod.Strain = strain;
        float bend = MathF.Min(0.25f + strain * (mood + 1.5f) / 3, 1);
        var shake = strain > 0.7f ? new Vector2(9 * MathF.Sin(time * 61), 7 * MathF.Sin(time * 53)) : Vector2.Zero;
        tipTo = Vector2.Lerp(new(190, 1080), new(250, 1290), bend) + new Vector2(prey.Offset.X * 0.2f, 0) + shake;
        leanTo = Vector2.Lerp(new(130, 640), new(590, 1380), bend) + shake;
        slack = isHeld ? 0 : 40 * (1 - strain);
        hook = prey.Offset + new Vector2(side * 170, -10) * prey.Scale.X - rod.Offset;
        tension.Tension = strain;
        tension.Offset = new Vector2(0, -150) + shake;
        float period = (isHeld ? windsIn : runsOut)[mood];
        handle.Angles = new(0, 0, (handle.Angles.Z + (isHeld ? -360 : 360) / period * seconds) % 360);
    }
}
