/*
 * Shows the streak as a bar with one numbered flame per win and a chest at its end, or a card with
 * the unlock level. The constructor builds both, and Init chooses one and fills it from
 * WinningStreakModel, so call Init again whenever the streak has changed. Init only reads the
 * record: until MarkAsSeen is called on the model, each Init plays the animation for the unseen
 * wins again.
 */
namespace Tumbletray.Game;

/// <summary>The player's winning streak, step by step toward the chest.</summary>
sealed class EndAdvShowA : RectNode // alias StreakProgress
{
    /// <summary>
    /// BarWidth sets both the slider's size and the spacing of the flames, which keeps them
    /// aligned. StepSeconds is the time of the whole slide, however many wins it covers.
    /// </summary>
    const float BarWidth = 660, StepSeconds = 0.4f;

    /// <summary>
    /// The steps are numbered from 1, so that a step's number can be compared directly with the
    /// number of wins.
    /// </summary>
    readonly Step[] steps = [.. Enumerable.Range(1, WinningStreakModel.WinsPerChest).Select(static number => new Step(number))];
    readonly Slider bar;
    readonly RectNode running, locked;
    readonly Image glow, claimLabel;

    /// <param name="onChestTapped">Called when the chest is tapped, full or not.</param>
    public EndAdvShowA(Action onChestTapped) : base("endAdvShowA")
    {
        Size = new(860, 144);
        Children =
        [
            running = new Image(Skins.Row)
            {
                Name = "running", Anchor = Anchor.Fill,
                Children =
                [
                    bar = new Slider(Skins.Track, Skins.Bar) { Size = new(BarWidth, 40), Offset = new(-66, 4) },
                    .. steps,
                    glow = new Image(EffectSprites.Glow) { Anchor = Anchor.Right, Offset = new(-86, 14), Size = new(300), Tint = new(1, 0.6f, 0.1f) }
                        .Repeat(Reactions.Beat),
                    new GameButton
                    {
                        Anchor = Anchor.Right, Offset = new(-86, 14), Size = new(176), Sprite = Things.SpriteOf("chest_purple"), Tapped = onChestTapped,
                        Children =
                        [
                            // A lost level takes a full chest away, so this reminds the player to claim it first.
                            claimLabel = new Image(Skins.GreenButton)
                            {
                                Anchor = Anchor.Bottom, Size = new(196, 74), Offset = new(-10, 26),
                                Children =
                                [
                                    new TextI18N(TextId.ClaimShort, TextStyles.OnGreen with { Size = 42 }) { Inset = new(8, 2, 8, 10), SmallestSize = 28, Wrap = false },
                                ],
                            },
                        ],
                    },
                ],
            },
            locked = new Image(Skins.BlueCard)
            {
                Anchor = Anchor.Fill,
                Children =
                [
                    new Image
                    {
                        Sprite = Things.SpriteOf("chest_purple"), Tint = new(0.75f, 0.8f, 0.95f),
                        Anchor = Anchor.Left, Size = new(130), Offset = new(90, 4),
                    },
                    new TextI18N(TextId.UnlocksAtLevel, TextStyles.OnPanel with { Size = 46 }, WinningStreakModel.LockLevel)
                    {
                        Inset = new(170, 14, 40, 24), Align = TextAlign.Start,
                    },
                ],
            },
        ];
        // Puts each step in the middle of its fifth of the bar; -66 is the bar's own offset. With
        // five steps they are 132 apart, from -330 for the first to 198 for the last.
        for (int i = 0; i < steps.Length; i++) steps[i].Offset = new(-66 + BarWidth * ((i + 0.5f) / steps.Length - 0.5f), 4);
    }

    /// <summary>Shows the streak. Wins that the player hasn't seen yet are added with an animation.</summary>
    public void Init()
    {
        var streak = WinningStreakModel.Instance.Data;
        // Testers can go back below that level after the first streak has started.
        locked.Active = !streak.IsStart && UserModel.Instance.CurLevel < WinningStreakModel.LockLevel;
        running.Active = !locked.Active;
        // Wins can also be lower than SeenWins, because starting a level sets only Wins to 0. The
        // current number is then shown at once, without an animation.
        bool hasUnseenWins = streak.SeenWins < streak.Wins;
        int shownWins = hasUnseenWins ? streak.SeenWins : streak.Wins;
        Show(shownWins);
        bar.Value = FractionOf(shownWins);
        // These follow the saved streak, not the animation, so a full chest glows before the last
        // flame is lit.
        glow.Active = claimLabel.Active = WinningStreakModel.Instance.IsChestFull;
        // With 2 wins seen out of 3, the bar waits at 0.3, slides to 0.5, and only then does the
        // third flame light up.
        if (hasUnseenWins) bar.SlideTo(FractionOf(streak.Wins), StepSeconds).Delay(0.4f).Then(() => Show(streak.Wins));
    }

    /// <summary>Returns how far the bar is filled: up to the middle of the last flame that is lit.</summary>
    static float FractionOf(int wins) => wins == 0 ? 0 : (wins - 0.5f) / WinningStreakModel.WinsPerChest;

    /// <summary>
    /// Each step gets the total and decides for itself whether it is lit.
    /// </summary>
    void Show(int wins)
    {
        foreach (var step in steps) step.Show(wins);
    }

    sealed class Step : RectNode
    {
        readonly int number;
        readonly Image flame;
        readonly Label text;

        public Step(int number)
        {
            this.number = number;
            Children =
            [
                new Image(Skins.WhitePill) { Size = new(84) },
                flame = new Image { Sprite = Things.SpriteOf("flame"), Size = new(120), Offset = new(0, 10), Active = false },
                text = new Label($"{number}", TextStyles.OnBlue with { Size = 46 }) { Offset = new(0, 2) },
            ];
        }

        public void Show(int wins)
        {
            bool isLit = number <= wins;
            // This must come before Active is set, because the old value tells whether the flame
            // is only now being lit. Flames that already burn don't pop up again when Show is
            // repeated.
            if (isLit && !flame.Active) flame.ScaleTo(1, 0.35f, Ease.OutBack).From(0.2f);
            flame.Active = isLit;
            text.Style = (isLit ? TextStyles.OnOrange : TextStyles.OnBlue) with { Size = 46 };
        }
    }
}
