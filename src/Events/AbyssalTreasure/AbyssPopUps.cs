namespace Tumbletray.Game;

/// <summary>The invitation to the abyssal treasure, with a free first ticket.</summary>
public sealed partial class UIAbyssalTreasureStartView : UIEventStart
{
    const string DareToOpenAChest = "ID20624";

    public UIAbyssalTreasureStartView() : base(AbyssalActivityModel.SunkenTreasure, new PopUpScene("reef", groundDistance: 560)
    {
        Figures =
        [
            PopUpScene.Figure("abyss_octopus", 440),
            PopUpScene.Figure("abyss_gold_star", 230, -290), PopUpScene.Figure("abyss_silver_shell", 230, 290),
        ],
    })
    {
        // Below the figures, a strip of the sea floor stays visible.
        PictureHeight = 640;
        Sentence.SetText(DareToOpenAChest);
    }

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIAbyssalTreasureStartView>(onClosed: onClosed);

    protected override long SecondsLeft => AbyssalActivityModel.Instance.RoundSecondsLeft;

    protected override ItemAmount? Gift => new(ItemId.SilverTicket, 1);

    protected override void OnAccepted(Action next) => UIAbyssView.OnShow(next);
}

/// <summary>Shown after a dive: the treasures in the bag turn into points one by one, then all rewards are shown.</summary>
public sealed partial class UIResultAbyssalView : UIPopUp
{
    const float PieceSize = 210, PieceInterval = 0.14f, PiecesSeconds = 0.7f, SumSeconds = 1.1f;

    const int PiecesPerLine = 4;

    readonly Stack lines;
    readonly Label sum;
    readonly Image bag;
    readonly RectNode sumWithPearl;
    ItemAmount[] treasures = [];
    bool isSkipping;

    protected override bool ReplaysEntrance => true;

    /// <param name="won">The whole content of the bag.</param>
    /// <param name="rewards">The rewards for it, which the player already has.</param>
    /// <param name="onClosed">Called once at the end, even if the bag was empty.</param>
    public static void OnShow(IReadOnlyList<ItemAmount> won, IReadOnlyList<RewardFlight> rewards, Action onClosed)
    {
        ItemAmount[] treasures = [.. won.Where(static reward => DiveModel.IsTreasure(reward.ItemId))];
        if (treasures.Length == 0) Celebrate();
        else UIManager.Instance.Show<UIResultAbyssalView>(view => view.treasures = treasures, Celebrate);

        void Celebrate() => UIRewardsView.OnShow(rewards, onClosed, AwardType.concatulation);
    }

    public UIResultAbyssalView() => Children =
    [
        SceneryBackground("abyssal"),
        new Image(EffectSprites.Rays) { Size = new(1900), Offset = new(0, 120), Tint = new(0.7f, 1, 1, 0.3f) }.Repeat(Reactions.Turn),
        new TextI18N(TextId.Congratulations, TextStyles.OnOrange with { Size = 110, Fill = 0xFFF7B8, FillBottom = 0xFFC02E })
        {
            Offset = new(0, 820), Size = new(960, 170), Wrap = false,
        },
        lines = new Stack { Vertical = true, Gap = 26, Offset = new(0, 250) },
        new Image(EffectSprites.Glow) { Size = new(820), Offset = new(0, -480), Tint = new(1, 0.88f, 0.5f, 0.7f) },
        bag = new Image { Sprite = Things.LargeSpriteOf("abyss_bag"), Size = new(520), Offset = new(0, -480) },
        sumWithPearl = new Stack
        {
            Offset = new(0, -860), Gap = 16,
            Children =
            [
                new Image(Things.SpriteOf("pearl")) { Size = new(150) },
                sum = new Label("0", TextStyles.Golden with { Size = 120 }) { IsCounter = true },
            ],
        },
        new Button { Anchor = Anchor.Fill, Tapped = OnCloseClick },
    ];

    protected override void Refresh()
    {
        StopRoutines();
        isSkipping = false;
        sumWithPearl.Active = false;
        sum.Text = "0";
        lines.Children =
        [
            .. treasures.Chunk(PiecesPerLine).Select(static line => new Stack { Gap = 20, Children = [.. line.Select(static treasure => new TreasurePiece(treasure))] }),
        ];
        Run(EmptyBag());
    }

    /// <summary>Plays the animation: all treasures appear, turn into points one by one, and the sum stays for a moment.</summary>
    IEnumerator<Wait> EmptyBag()
    {
        TreasurePiece[] pieces = [.. lines.Descendants<TreasurePiece>()];
        for (int i = 0; i < pieces.Length; i++) pieces[i].ScaleTo(1, 0.4f, Ease.OutBack).From(0).Delay(0.2f + i * PieceInterval);
        SoundManager.Instance.PlaySound("common_reward.mp3");
        bag.Pulse();
        yield return WaitOrSkip(0.6f + pieces.Length * PieceInterval + PiecesSeconds);
        sumWithPearl.Active = true;
        int points = 0;
        foreach (var piece in pieces)
        {
            points += piece.TurnIntoPoints();
            sum.Text = I18N.FormatNumber(points);
            sum.Pulse();
            yield return WaitOrSkip(PieceInterval);
        }
        yield return WaitOrSkip(SumSeconds);
        Close();
    }

    /// <summary>Waits for this time, unless a tap skips the rest of the animation.</summary>
    Wait WaitOrSkip(float seconds)
    {
        double end = Host.Current.Clock.Now + seconds;
        return Wait.Until(() => isSkipping || Host.Current.Clock.Now >= end);
    }

    /// <summary>Skips the animation, after which the view closes by itself.</summary>
    public override void OnCloseClick() => isSkipping = true;

    /// <summary>A treasure that turns into pearls, one for each point.</summary>
    sealed class TreasurePiece : RectNode
    {
        readonly ItemAmount treasure;
        readonly DiveReward picture;

        public TreasurePiece(ItemAmount treasure)
        {
            this.treasure = treasure;
            Size = new(PieceSize);
            Children =
            [
                new Image(EffectSprites.Glow) { Size = new(PieceSize * 1.5f), Tint = new(0.7f, 1, 1, 0.5f) },
                picture = new DiveReward(treasure, PieceSize * 0.9f),
            ];
        }

        /// <summary>Animates the change and returns the points.</summary>
        public int TurnIntoPoints()
        {
            int points = DiveModel.PointsOf(treasure);
            SoundManager.Instance.PlaySound("pop.mp3");
            picture.ScaleTo(0, 0.12f, Ease.InQuad).Then(() =>
            {
                picture.Show(new(ItemId.Pearl, points));
                picture.ScaleTo(1, 0.3f, Ease.OutBack);
            });
            return points;
        }
    }
}
