namespace Tumbletray.Game;

/// <summary>The hall's big button: the next level and its difficulty, with the progress towards the next chest below.</summary>
sealed class LevelButton : RectNode
{
    /// <summary>The colours and names of the difficulty grades, in the hall and in the pop-up before a level.</summary>
    static readonly (ButtonStyle Style, string? NameId)[] looks =
        [(ButtonStyle.Green, null), (ButtonStyle.Red, TextId.Hard), (ButtonStyle.Purple, TextId.SuperHard)];

    readonly Button button;
    readonly Label levelText;
    readonly RectNode difficulty;
    readonly Label difficultyText;

    public LevelButton(Action open) => Children =
    [
        button = new GameButton(Skins.GreenButton, open)
        {
            Name = "OpenLevel", Size = new(600, 220),
            Children =
            [
                levelText = new Label("", TextStyles.OnGreen) { Size = new(480, 150), Offset = new(0, 12), SmallestSize = 50 },
                difficulty = new Image(Skins.Title)
                {
                    Anchor = Anchor.Top, Size = new(330, 84), Offset = new(0, 6),
                    Children =
                    [
                        difficultyText = new Label("", TextStyles.OnOrange with { Size = 44 }) { Size = new(290, 60), Offset = new(0, 7), SmallestSize = 28 },
                    ],
                },
            ],
        },
        Chest = new LevelChest { Offset = new(0, -150) },
        StreakFlame = new StreakFlame { Offset = new(-262, 124) },
    ];

    /// <summary>Returns the look of a difficulty grade, and the id of its name. Normal levels have no name.</summary>
    /// <param name="grade">From <see cref="ReachedLevel.NormalGrade"/> to <see cref="ReachedLevel.HardestGrade"/>.</param>
    public static (ButtonStyle Style, string? NameId) LookOf(int grade) => looks[grade - 1];

    /// <summary>The target for boosters that fly to the level button.</summary>
    public RectNode FlightTarget => button;

    internal LevelChest Chest { get; }

    internal StreakFlame StreakFlame { get; }

    public void Show(int level, ReachedLevel reachedLevel)
    {
        var (style, nameId) = LookOf(reachedLevel.DifficultyGrade);
        const string levelWord = "ID8";
        bool isBeyondLastLevel = level > Consts.LevelMax;
        button.Sprite = style.Skin;
        levelText.Style = style.TextStyle with { Size = isBeyondLastLevel ? 64 : 108 };
        levelText.Text = isBeyondLastLevel ? I18N.GetText(TextId.NewLevelsAreComing) : $"{I18N.GetText(levelWord)} {level}";
        difficulty.Active = nameId is not null && !isBeyondLastLevel;
        if (nameId is not null) difficultyText.Text = I18N.GetText(nameId);
        Chest.Show(reachedLevel);
    }
}

/// <summary>
/// The progress towards the next chest. A tap opens the chest if the player has reached it, and otherwise shows what is in it.
/// </summary>
sealed class LevelChest : GameButton
{
    /// <summary>The numbers of the chest models in <see cref="UIRewardBoxView"/>.</summary>
    const int WoodenChest = 1, GoldenChest = 5;

    readonly Slider progress;
    readonly Label text;
    readonly Image shine, chest;
    readonly RedDot chestCount;

    public LevelChest()
    {
        Size = new(520, 112);
        Tapped = Open;
        Children =
        [
            progress = new Slider(Skins.Track, Skins.Bar) { Size = new(400, 58) },
            text = new Label("", TextStyles.OnBlue with { Size = 38 }) { Offset = new(-20, 3), Size = new(330, 50), Wrap = false },
            shine = new Image(EffectSprites.Glow) { Size = new(230), Offset = new(206, 8), Tint = new(1, 0.95f, 0.6f) }.Repeat(Reactions.Beat),
            chest = new Image { Size = new(112), Offset = new(206, 8) },
            chestCount = new RedDot(static () => ReachedLevel.Instance.PendingChests) { Offset = new(256, 46) },
        ];
    }

    public void Show(ReachedLevel reachedLevel)
    {
        const string claim = "ID704";
        int done = reachedLevel.LevelsTowardChest;
        bool isReached = reachedLevel.HasUnopenedChest;
        progress.Value = (float)done / ReachedLevel.LevelsForAChest;
        text.Text = isReached ? I18N.GetText(claim) : $"{done}/{ReachedLevel.LevelsForAChest}";
        chest.Sprite = Things.SpriteOf(reachedLevel.IsChestLarge ? "chest_gold" : "chest");
        shine.Active = isReached;
        chestCount.Refresh();
    }

    void Open()
    {
        if (ReachedLevel.Instance.HasUnopenedChest) Claim();
        else RewardTooltip.OnShow(chest, ReachedLevel.Instance.ChestRewards);
    }

    /// <summary>Opens a chest that the player has reached.</summary>
    /// <param name="next">Called when the rewards have been shown, or at once if there is no such chest.</param>
    public static void Claim(Action? next = null)
    {
        var levels = ReachedLevel.Instance;
        // Claiming the chest moves on to the next one, so its size must be read first.
        int chestModel = levels.IsChestLarge ? GoldenChest : WoodenChest;
        UIRewardBoxView.OnShow(levels.OpenChest(), next, chest: chestModel);
    }
}
