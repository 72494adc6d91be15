namespace Tumbletray.Game;

/// <summary>The invitation to the abyssal treasure, with a free first ticket.</summary>
public sealed class UIAbyssalTreasureStartView : UIEventStart
{
    public UIAbyssalTreasureStartView() : base("ID1092", new Stage("reef", 560)
    {
        Crowd =
        [
            Stage.Standing("abyss_octopus", 440),
            Stage.Standing("abyss_gold_star", 230, -290), Stage.Standing("abyss_silver_shell", 230, 290),
        ],
    })
    {
        Room = 640;
        Sentence.SetKeyId("ID20624");
    }

    public static void OnShow(Action? nextCall = null) => UIManager.Instance.Show<UIAbyssalTreasureStartView>(closed: nextCall);

    protected override long SecondsLeft => AbyssalActivityModel.Instance.RoundLeft;

    protected override PropsClass? Gift => new(Prop.SilverTicket, 1);

    protected override void Begin(Action next) => UIAbyssalTreasureModelView.OnShow(next);

    [PictureScene("abyss-start")]
    static void Picture(Host host) => AbyssScenes.Begin(host, static () => OnShow());
}

/// <summary>Shown after a dive: the finds in the bag turn into points one by one, then all rewards are shown.</summary>
public sealed class UIResultAbyssalView : UIEffectPanel
{
    const float Wide = 210, Each = 0.14f, Looked = 0.7f, Counted = 1.1f;

    const int InALine = 4;

    readonly Stack lines;
    readonly Label sum;
    readonly Image sack;
    readonly RectNode total;
    PropsClass[] finds = [];
    bool isHurried;

    protected override bool EntersAgain => true;

    /// <param name="won">The whole content of the bag.</param>
    /// <param name="rewards">The rewards for it, which the player already has.</param>
    /// <param name="destoryCall">Called once at the end, even if the bag was empty.</param>
    public static void OnShow(IReadOnlyList<PropsClass> won, IReadOnlyList<RewardFlight> rewards, Action destoryCall)
    {
        PropsClass[] finds = [.. won.Where(static one => AbyssaTreasureModel.IsFind(one.PropID))];
        if (finds.Length == 0) Celebrate();
        else UIManager.Instance.Show<UIResultAbyssalView>(view => view.finds = finds, Celebrate);

        void Celebrate() => UIResultAwardView.OnShow(rewards, destoryCall, AwardType.concatulation);
    }

    public UIResultAbyssalView() => Children =
    [
        Place("abyssal"),
        new Image(Bits.Rays) { Size = new(1900), Offset = new(0, 120), Tint = new(0.7f, 1, 1, 0.3f) }.Repeat(Reactions.Turn),
        new TextI18N("ID1091", Lettering.OnOrange with { Size = 110, Fill = 0xFFF7B8, FillBelow = 0xFFC02E })
        {
            Offset = new(0, 820), Size = new(960, 170), Wrap = false,
        },
        lines = new Stack { Vertical = true, Gap = 26, Offset = new(0, 250) },
        new Image(Bits.Glow) { Size = new(820), Offset = new(0, -480), Tint = new(1, 0.88f, 0.5f, 0.7f) },
        sack = new Image { Sprite = Things.LargePortrait("abyss_bag"), Size = new(520), Offset = new(0, -480) },
        total = new Stack
        {
            Offset = new(0, -860), Gap = 16,
            Children =
            [
                new Image(Things.Portrait("pearl")) { Size = new(150) },
                sum = new Label("0", Lettering.Golden with { Size = 120 }) { Ticking = true },
            ],
        },
        new Button { Anchor = Anchor.Fill, Clicked = OnCloseClick },
    ];

    protected override void Refresh()
    {
        StopRoutines();
        (isHurried, total.Active, sum.Text) = (false, false, "0");
        lines.Children =
        [
            .. finds.Chunk(InALine).Select(static line => new Stack { Gap = 20, Children = [.. line.Select(static find => new Piece(find))] }),
        ];
        Run(Empty());
    }

    IEnumerator<Wait> Empty()
    {
        Piece[] all = [.. lines.GetBelow<Piece>()];
        for (int i = 0; i < all.Length; i++) all[i].ScaleTo(1, 0.4f, Ease.OutBack).From(0).Delay(0.2f + i * Each);
        SoundManager.Instance.PlaySound("common_reward.mp3");
        sack.Pulse();
        yield return Watch(0.6f + all.Length * Each + Looked);
        total.Active = true;
        int points = 0;
        foreach (var find in all)
        {
            points += find.Change();
            sum.Text = I18N.Amount(points);
            sum.Pulse();
            yield return Watch(Each);
        }
        yield return Watch(Counted);
        Close();
    }

    Wait Watch(float seconds)
    {
        double until = Host.Current.Clock.Now + seconds;
        return Wait.Until(() => isHurried || Host.Current.Clock.Now >= until);
    }

    /// <summary>Speeds up the animation.</summary>
    public override void OnCloseClick() => isHurried = true;

    /// <summary>A find that turns into pearls, one for each point.</summary>
    sealed class Piece : RectNode
    {
        readonly PropsClass find;
        readonly DivePrize prize;

        public Piece(PropsClass find)
        {
            (this.find, Size) = (find, new(Wide));
            Children =
            [
                new Image(Bits.Glow) { Size = new(Wide * 1.5f), Tint = new(0.7f, 1, 1, 0.5f) },
                prize = new DivePrize(find, Wide * 0.9f),
            ];
        }

        public int Change()
        {
            int points = AbyssaTreasureModel.PointsOf(find);
            SoundManager.Instance.PlaySound("pop.mp3");
            prize.ScaleTo(0, 0.12f, Ease.InQuad).Then(() =>
            {
                prize.Show(new(Prop.AbyssPoint, points));
                prize.ScaleTo(1, 0.3f, Ease.OutBack);
            });
            return points;
        }
    }

    [PictureScene("abyss-home")]
    static void Picture(Host host) => AbyssScenes.Dive(host, AbyssaTreasureModel.Gold, 9, static () =>
    {
        var bag = AbyssaTreasureModel.Instance.Data.Props;
        foreach (var (find, count) in (ReadOnlySpan<(int, int)>)[(2003, 2), (2005, 1), (2007, 3), (2010, 1), (2012, 2)])
            bag[find] = new(find, count);
        PropsClass[] won = [.. bag.Values];
        OnShow(won, AbyssaTreasureModel.Instance.TakeHome(), static () => { });
    });
}
