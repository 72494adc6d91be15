namespace Tumbletray.Game;

/// <summary>The hall's big button: the level to play next, how hard it is, and the way to the next chest.</summary>
sealed class LevelButton : RectNode
{
    /// <summary>By grade: normal, hard, extremely hard.</summary>
    static readonly (Sprite Skin, TextStyle Letters, string? Mark)[] grades =
        [(Skins.GreenButton, Lettering.OnGreen, null), (Skins.RedButton, Lettering.OnRed, "ID30017"), (Skins.PurpleButton, Lettering.OnPurple, "ID30018")];

    readonly Button button;
    readonly Label levelnum;
    readonly RectNode mark;
    readonly Label markText;
    readonly Slider chest;
    readonly Label chestText;

    public LevelButton(Action open) => Children =
    [
        button = new ButtonAnimation(Skins.GreenButton, open)
        {
            Size = new(600, 220),
            Children =
            [
                levelnum = new Label("", Lettering.OnGreen) { Size = new(540, 150), Offset = new(0, 12), SmallestSize = 50 },
                mark = new Image(Skins.Title)
                {
                    Anchor = Anchor.Top, Size = new(330, 84), Offset = new(0, 6),
                    Children = [markText = new Label("", Lettering.OnOrange with { Size = 44 }) { Size = new(290, 60), Offset = new(0, 7), SmallestSize = 24 }],
                },
            ],
        },
        chest = new Slider(Skins.Track, Skins.Bar) { Size = new(400, 58), Offset = new(0, -150) },
        chestText = new Label("", Lettering.OnBlue with { Size = 38 }) { Offset = new(0, -147) },
        new Image { Sprite = Things.Portrait("chest"), Size = new(104), Offset = new(206, -142) },
    ];

    /// <summary>Where boosters land.</summary>
    public RectNode Landing => button;

    public void Show(int level, LevelModel levels)
    {
        var (skin, letters, markId) = grades[levels.GetDiffGrade() - 1];
        bool isOver = level > Consts.LevelMax;
        button.Sprite = skin;
        levelnum.Style = letters with { Size = isOver ? 64 : 108 };
        levelnum.Text = isOver ? I18N.GetText("ID880") : $"{I18N.GetText("ID8")} {level}";
        mark.Active = markId is not null && !isOver;
        if (markId is not null) markText.Text = I18N.GetText(markId);
        if (isOver) return;
        int played = levels.LevelsTowardChest;
        chest.Value = (float)played / LevelModel.LevelsForAChest;
        chestText.Text = levels.IsCanRecivedLevelReward() ? I18N.GetText("ID704") : $"{played}/{LevelModel.LevelsForAChest}";
    }
}
