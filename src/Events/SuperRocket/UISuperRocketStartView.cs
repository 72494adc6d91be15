namespace Tumbletray.Game;

/// <summary>
/// The page of the rocket. The rocket itself is the progress bar: each win in a row fills one of its ten bands, and the last band launches
/// it.
/// </summary>
public sealed class UISuperRocketStartView : UIPage
{
    const float RocketSize = 900;

    RectNode rocket = null!, lit = null!;
    int wins;
    bool isStart, isVisit;

    static SuperRocketModel Model => SuperRocketModel.Instance;

    bool IsFlying => wins >= Launchpad.Charges;

    /// <summary>The vertical position of the rocket's middle, from the top edge.</summary>
    float RocketAt => IsFlying ? -790 : -1036;

    public UISuperRocketStartView() : base("rocket", 0xE8443C, SuperRocketModel.Title, static () => Model.RoundLeft, Explain) => this.EachSecond(() =>
    {
        if (!IsAcitive() || !isVisit || Model.RoundLeft > 0) return;
        isVisit = false;
        Refresh();
    });

    /// <param name="callFunc">Called when the page closes. Null if the player has opened the page, which then has a button to play
    /// on.</param>
    /// <param name="isStart">Whether to animate the tenth win and the launch.</param>
    public static void OnShow(Action? callFunc = null, bool isStart = false) =>
        UIManager.Instance.Show<UISuperRocketStartView>(view => (view.isStart, view.isVisit) = (isStart, callFunc is null), callFunc);

    static void Explain() => UIPictureHelpView.OnShow(
        SuperRocketModel.Title, ("stars", "flame", "ID35620"), ("stars", "lightning", "ID35621"), ("stars", "rocket", "ID35622"));

    protected override void Refresh()
    {
        StopRoutines();
        Title.GetBelow<TextI18N>().First().SetKeyId(isStart ? "ID1353" : SuperRocketModel.Title);
        wins = isStart ? Launchpad.Charges - 1 : Model.Data.WinTime;
        Build();
        if (isStart) Run(Start());
    }

    /// <summary>Animates the launch: the last band fills, the rocket shakes and takes off.</summary>
    IEnumerator<Wait> Start()
    {
        yield return 0.5f;
        float from = Launchpad.HeightOf(wins) * RocketSize;
        lit.SizeTo(new(RocketSize, Launchpad.HeightOf(Launchpad.Charges) * RocketSize), 0.4f, Ease.OutQuad).From(new Vector4(RocketSize, from, 0, 0));
        SoundManager.Instance.PlaySound("SuperResult.mp3");
        yield return 0.4f;
        rocket.ShakePosition(new(0.05f, 0.03f, 0), 0.9f, swings: 30, fade: false);
        yield return 0.8f;
        float before = RocketAt;
        wins = Launchpad.Charges;
        Build();
        rocket.OffsetToY(RocketAt, 0.9f, Ease.OutBack).From(new Vector4(before));
        rocket.Add(new RectNode { Components = [new Particles(Bursts.Popper)] });
    }

    void Build()
    {
        RectNode jet;
        Content =
        [
            new Image(Bits.Glow) { Offset = new(0, -40), Size = new(1300), Tint = new(1, 0.6f, 0.4f, 0.6f), Active = IsFlying },
            Hanging("star_front", 402, -470, 110), Hanging("star_front", 440, -830, 76),
            Hanging("star_front", -452, IsFlying ? -1150 : -800, 96), Hanging("moon", -404, -470, 210),
            jet = new RectNode
            {
                Anchor = Anchor.Top, Offset = new(0, -1130), Active = IsFlying,
                Children =
                [
                    new Image(Bits.Glow) { Size = new(760, 860), Offset = new(0, -200), Tint = new(1, 0.55f, 0.2f, 0.8f) },
                    new Image(Launchpad.Jet) { Size = new(330, 640), Offset = new(0, -250) },
                ],
            },
            rocket = new RectNode
            {
                Anchor = Anchor.Top, Offset = new(0, RocketAt), Size = new(RocketSize),
                Children =
                [
                    new Image(Launchpad.Rocket) { Size = new(RocketSize), Active = !IsFlying },
                    lit = new RectNode
                    {
                        Anchor = Anchor.Bottom, Pivot = new(0.5f, 0),
                        Size = new(RocketSize, RocketSize * (IsFlying ? 1 : Launchpad.HeightOf(wins))), Clips = true,
                        Children = [new Image(Launchpad.FullRocket) { Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Size = new(RocketSize) }],
                    },
                ],
            },
            new Image(Launchpad.Smoke) { Anchor = Anchor.Top, Offset = new(0, -1500), Active = IsFlying, IsBackground = true },
            new Image(Bits.Glow) { Anchor = Anchor.Top, Offset = new(0, -1510), Size = new(1000, 560), Tint = new(1, 0.5f, 0.15f, 0.8f), Active = IsFlying },
            Count(),
            new Stack
            {
                Anchor = Anchor.Bottom, Offset = new(0, 440), Gap = 36,
                Children = [Prize(IsFlying, I18N.GetText("ID6")), Prize(IsFlying, "x6", "x3")],
            },
            new TextButton(Skins.GreenButton, Lettering.OnGreen, isVisit ? "ID769" : "ID54", OnNext)
            {
                Anchor = Anchor.Bottom, Offset = new(0, 190), Size = new(640, 190),
            },
        ];
        if (IsFlying)
        {
            rocket.Sway(1, 0.07f);
            jet.Repeat(static burning => new Sequence()
                .Append(burning.ScaleTo(new Vector3(1.05f, 1.08f, 1), 0.09f).From(new Vector4(0.97f, 0.96f, 1, 0)).Loop(2, back: true)));
        }
    }

    void OnNext()
    {
        if (isVisit) PlayOn();
        else Close();
    }

    /// <summary>Creates a star or moon that hangs on a thread, as in a toy theatre.</summary>
    static RectNode Hanging(string thing, float x, float y, float size) => new RectNode
    {
        Anchor = Anchor.Top, Offset = new(x, 0),
        Children =
        [
            new Image(Launchpad.Thread) { Pivot = new(0.5f, 1), Size = new(8, -y - size * 0.3f) },
            new Image { Sprite = size > 200 ? Things.LargePortrait(thing) : Things.Portrait(thing), Size = new(size), Offset = new(0, y) },
        ],
    }.Sway(1.4f, 2.2f + size / 200);

    /// <summary>Creates the counter of wins. It stands beside the last full band, but never beside the rocket's face.</summary>
    RectNode Count() => new Image(Skins.Pill)
    {
        Anchor = Anchor.Top, Size = new(276, 92), Offset = new(-350, RocketAt + RocketSize * (Launchpad.HeightOf(Math.Min(wins, 7)) - 0.5f)),
        Children =
        [
            new Image { Sprite = Things.Portrait("flame"), Size = new(120), Offset = new(-112, 10) },
            new Label($"{wins}/{Launchpad.Charges}", Lettering.OnBlue with { Size = 56 }) { Offset = new(30, 4) },
        ],
    };

    /// <summary>Creates a card with an advantage of ten wins and, crossed out, what it is without them.</summary>
    static RectNode Prize(bool isWon, string now, string? before = null) => new Image(Accent.Of(0xFFC62E).Card)
    {
        Size = new(430, 214),
        Children =
        [
            new Image(Bits.Glow) { Size = new(330), Offset = new(-100, 0), Tint = new(1, 0.78f, 0.2f, 0.9f) },
            // Stronger lightning is shown as several bolts.
            .. before is null ? [Lightning(0)] : (Node[])[Lightning(-1), Lightning(1), Lightning(0)],
            new Label(now, Lettering.Golden with { Size = 80 })
            {
                Plain = true, Size = new(186, 100), SmallestSize = 40, Offset = new(96, before is null ? 0 : -24), Wrap = false,
            },
            .. before is null ? [] : CrossedOut(before),
            new Image { Sprite = Things.Portrait("lock"), Anchor = Anchor.TopRight, Size = new(96), Offset = new(-14, -12), Active = !isWon },
        ],
    };

    /// <param name="side">0 for the large bolt in the middle, -1 and 1 for the small ones.</param>
    static Image Lightning(int side) => new()
    {
        Sprite = Things.LargePortrait("lightning"), Size = new(side == 0 ? 220 : 150),
        Offset = new(-100 + side * 62, side == 0 ? 14 : 0), Angles = new(0, 0, side * -12),
    };

    static Node[] CrossedOut(string text) =>
    [
        new Label(text, Lettering.Reading with { Size = 52, Fill = 0x7A6848 }) { Offset = new(88, 50) },
        new Block(0xE8443C) { Anchor = Anchor.Centre, Offset = new(88, 48), Size = new(84, 6), Angles = new(0, 0, 16) },
    ];

    [PictureScene("rocket")]
    static void Flying(Host host) => Show(host, 10);

    [PictureScene("rocket-waits")]
    static void Waiting(Host host) => Show(host, 7);

    [PictureScene("rocket-starts")]
    static void Starting(Host host) => Show(host, 10, isStart: true);

    static void Show(Host host, int wins, bool isStart = false) => EventScenes.Begin(host, KXCOPSNode.ps_superRocket, () =>
    {
        UserModel.Instance.SetLevel(60);
        VanteoSdkManager.Instance.BackHomeAndInitData();
        Model.Meet();
        (Model.Data.IsUnLock, Model.Data.WinTime) = (true, wins);
        OnShow(isStart: isStart);
    });
}
