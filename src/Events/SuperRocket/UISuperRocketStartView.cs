namespace Tumbletray.Game;

/// <summary>
/// The page of the rocket. The rocket itself is the progress bar: each win in a row fills one of its ten bands, and the last band launches
/// it.
/// </summary>
public sealed partial class UISuperRocketStartView : UIPage
{
    const float RocketSize = 900;

    /// <summary>The title while the rocket takes off.</summary>
    const string LaunchTitle = "ID1353";

    RectNode rocket = null!, filledBands = null!;

    /// <summary>The number of wins that the page shows. During the launch, this is first one less than the player has.</summary>
    int shownWins;

    bool playsLaunch, isOpenedByPlayer;

    static SuperRocketModel Model => SuperRocketModel.Instance;

    bool IsFlying => shownWins >= Launchpad.ChargeCount;

    /// <summary>The vertical position of the rocket's middle, from the top edge.</summary>
    float RocketY => IsFlying ? -790 : -1036;

    public UISuperRocketStartView()
        : base("rocket", 0xE8443C, SuperRocketModel.SuperRocket, static () => Model.RoundSecondsLeft, ShowHelp)
    {
    }

    /// <param name="onClosed">Called when the page closes. Null if the player has opened the page, which then has a button to play
    /// on.</param>
    /// <param name="playsLaunch">Whether to animate the tenth win and the launch.</param>
    public static void OnShow(Action? onClosed = null, bool playsLaunch = false) =>
        UIManager.Instance.Show<UISuperRocketStartView>(view =>
        {
            view.playsLaunch = playsLaunch;
            view.isOpenedByPlayer = onClosed is null;
        }, onClosed);

    static void ShowHelp() => UIPictureHelpView.OnShow(
        SuperRocketModel.SuperRocket,
        ("stars", "flame", "ID35620"), // Win ten levels in a row to start the rocket!
        ("stars", "lightning", "ID35621"), // While it flies, lightning is free and clears twice as much.
        ("stars", "rocket", "ID35622")); // It flies on until you lose a level.

    protected override void Refresh()
    {
        StopRoutines();
        Title.Descendants<TextI18N>().First().SetText(playsLaunch ? LaunchTitle : SuperRocketModel.SuperRocket);
        shownWins = playsLaunch ? Launchpad.ChargeCount - 1 : Model.Data.WinTime;
        BuildContent();
        if (playsLaunch) Run(PlayLaunch());
    }

    /// <summary>Animates the launch: the last band fills, the rocket shakes and takes off.</summary>
    IEnumerator<Wait> PlayLaunch()
    {
        yield return 0.5f;
        float oldHeight = Launchpad.HeightOfCharges(shownWins) * RocketSize;
        float newHeight = Launchpad.HeightOfCharges(Launchpad.ChargeCount) * RocketSize;
        filledBands.SizeTo(new(RocketSize, newHeight), 0.4f, Ease.OutQuad).From(new Vector2(RocketSize, oldHeight));
        SoundManager.Instance.PlaySound("SuperResult.mp3");
        yield return 0.4f;
        rocket.ShakePosition(new(0.05f, 0.03f, 0), 0.9f, swingsPerSecond: 30, fade: false);
        yield return 0.8f;
        float oldY = RocketY;
        shownWins = Launchpad.ChargeCount;
        BuildContent();
        rocket.OffsetToY(RocketY, 0.9f, Ease.OutBack).From(oldY);
        rocket.Add(new RectNode { Components = [new Particles(ParticleEffects.Popper)] });
    }

    void BuildContent()
    {
        RectNode flame;
        Content =
        [
            new Image(EffectSprites.Glow) { Offset = new(0, -40), Size = new(1300), Tint = new(1, 0.6f, 0.4f, 0.6f), Active = IsFlying },
            CreateHangingPicture("star_front", x: 402, y: -470, size: 110), CreateHangingPicture("star_front", 440, -830, 76),
            CreateHangingPicture("star_front", -452, IsFlying ? -1150 : -800, 96), CreateHangingPicture("moon", -404, -470, 210),
            flame = new RectNode
            {
                Anchor = Anchor.Top, Offset = new(0, -1130), Active = IsFlying, PreloadsWhileInactive = playsLaunch,
                Children =
                [
                    new Image(EffectSprites.Glow) { Size = new(760, 860), Offset = new(0, -200), Tint = new(1, 0.55f, 0.2f, 0.8f) },
                    new Image(Launchpad.Jet) { Size = new(330, 640), Offset = new(0, -250) },
                ],
            },
            rocket = new RectNode
            {
                Anchor = Anchor.Top, Offset = new(0, RocketY), Size = new(RocketSize),
                Children =
                [
                    new Image(Launchpad.Rocket) { Size = new(RocketSize), Active = !IsFlying },
                    filledBands = new RectNode
                    {
                        Anchor = Anchor.Bottom, Pivot = new(0.5f, 0),
                        Size = new(RocketSize, RocketSize * (IsFlying ? 1 : Launchpad.HeightOfCharges(shownWins))), ClipsContent = true,
                        Children = [new Image(Launchpad.FullRocket) { Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Size = new(RocketSize) }],
                    },
                ],
            },
            new Image(Launchpad.Smoke)
            {
                Anchor = Anchor.Top, Offset = new(0, -1500), Active = IsFlying, PreloadsWhileInactive = playsLaunch, IsBackground = true,
            },
            new Image(EffectSprites.Glow)
            {
                Anchor = Anchor.Top, Offset = new(0, -1510), Size = new(1000, 560), Tint = new(1, 0.5f, 0.15f, 0.8f), Active = IsFlying,
            },
            CreateWinCounter(),
            new Stack
            {
                Anchor = Anchor.Bottom, Offset = new(0, 440), Gap = 36,
                // Lightning is free, and it clears six sets instead of three.
                Children = [CreateAdvantageCard(IsFlying, I18N.GetText(TextId.Free)), CreateAdvantageCard(IsFlying, value: "x6", normalValue: "x3")],
            },
            new PlayButton(this, () => isOpenedByPlayer && Model.RoundSecondsLeft > 0)
            {
                Anchor = Anchor.Bottom, Offset = new(0, 190), Size = new(640, 190),
            },
        ];
        if (IsFlying)
        {
            rocket.Sway(degrees: 1, seconds: 0.07f);
            flame.Repeat(static burning => new Sequence()
                .Append(burning.ScaleTo(new Vector3(1.05f, 1.08f, 1), 0.09f).From(new Vector3(0.97f, 0.96f, 1)).Loop(2, pingPong: true)));
        }
    }

    /// <summary>Creates a star or moon that hangs on a thread, as in a toy theatre.</summary>
    static RectNode CreateHangingPicture(string thing, float x, float y, float size) => new RectNode
    {
        Anchor = Anchor.Top, Offset = new(x, 0),
        Children =
        [
            new Image(Launchpad.Thread) { Pivot = new(0.5f, 1), Size = new(8, -y - size * 0.3f) },
            new Image { Sprite = size > 200 ? Things.LargeSpriteOf(thing) : Things.SpriteOf(thing), Size = new(size), Offset = new(0, y) },
        ],
    }.Sway(degrees: 1.4f, seconds: 2.2f + size / 200);

    /// <summary>Creates the counter of wins. It stands beside the last full band, but never beside the rocket's face.</summary>
    RectNode CreateWinCounter() => new Image(Skins.Pill)
    {
        Anchor = Anchor.Top, Size = new(276, 92), Offset = new(-350, RocketY + RocketSize * (Launchpad.HeightOfCharges(Math.Min(shownWins, 7)) - 0.5f)),
        Children =
        [
            new Image { Sprite = Things.SpriteOf("flame"), Size = new(120), Offset = new(-112, 10) },
            new Label($"{shownWins}/{Launchpad.ChargeCount}", TextStyles.OnBlue with { Size = 56 }) { Offset = new(30, 4) },
        ],
    };

    /// <summary>Creates a card with an advantage of ten wins and, crossed out, what it is without them.</summary>
    static RectNode CreateAdvantageCard(bool isActive, string value, string? normalValue = null) => new Image(Accent.Of(0xFFC62E).Card)
    {
        Size = new(430, 214),
        Children =
        [
            new Image(EffectSprites.Glow) { Size = new(330), Offset = new(-100, 0), Tint = new(1, 0.78f, 0.2f, 0.9f) },
            // Stronger lightning is shown as several bolts.
            .. normalValue is null ? [CreateLightningBolt(0)] : (Node[])[CreateLightningBolt(-1), CreateLightningBolt(1), CreateLightningBolt(0)],
            new Label(value, TextStyles.Golden with { Size = 80 })
            {
                IsPlainText = true, Size = new(186, 100), SmallestSize = 40, Offset = new(96, normalValue is null ? 0 : -24), Wrap = false,
            },
            .. normalValue is null ? [] : CrossedOutText(normalValue),
            new Image { Sprite = Things.SpriteOf("lock"), Anchor = Anchor.TopRight, Size = new(96), Offset = new(-14, -12), Active = !isActive },
        ],
    };

    /// <param name="side">0 for the large bolt in the middle, -1 and 1 for the small ones.</param>
    static Image CreateLightningBolt(int side) => new()
    {
        Sprite = Things.LargeSpriteOf("lightning"), Size = new(side == 0 ? 220 : 150),
        Offset = new(-100 + side * 62, side == 0 ? 14 : 0), Angles = new(0, 0, side * -12),
    };

    static Node[] CrossedOutText(string text) =>
    [
        new Label(text, TextStyles.OnPanel with { Size = 52, Fill = 0x7A6848 }) { Offset = new(88, 50) },
        new ColourRect(0xE8443C) { Anchor = Anchor.Centre, Offset = new(88, 48), Size = new(84, 6), Angles = new(0, 0, 16) },
    ];
}
