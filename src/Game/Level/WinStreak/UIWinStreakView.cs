/*
 * Shows the length of the streak and one line for each win up to a full chest, with the boosters
 * that it brings. The constructor builds the frame and leaves the number and the lines empty;
 * Refresh fills them from WinningStreakModel. The Play button closes this view and passes the tap
 * on to UIBeforeLevel.
 */
namespace Tumbletray.Game;

/// <summary>Explains the winning streak: what each win in a row brings into the next level.</summary>
public sealed partial class UIWinStreakView : UIPopUp
{
    const string WinsBringHelp = "ID20614";

    readonly RectNode lines;
    readonly Label streak;

    public static void OnShow() => UIManager.Instance.Show<UIWinStreakView>();

    public UIWinStreakView() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(TextId.Streak, OnCloseClick)
        {
            Scene = new("table", groundDistance: 360), Size = new(940, 1668),
            Content =
            [
                new Image
                {
                    Sprite = Things.LargeSpriteOf("flame"), Anchor = Anchor.Top, Size = new(300), Offset = new(0, -130),
                    Children = [streak = new Label("", TextStyles.OnOrange with { Size = 120 }) { Offset = new(0, -34) }],
                }.Repeat(Reactions.Beat),
                lines = new Stack { Anchor = Anchor.Top, Pivot = new(0.5f, 1), Offset = new(0, -386), Vertical = true, Gap = 12 },
                new TextI18N(WinsBringHelp, TextStyles.OnPanel with { Size = 44 }) { Anchor = Anchor.Bottom, Offset = new(0, 284), Size = new(780, 110) },
                new TextButton(TextId.Play, OnPlayTapped) { Anchor = Anchor.Bottom, Offset = new(0, 100), Size = new(560, 180) },
            ],
        },
    ];

    protected override void Refresh()
    {
        int wins = WinningStreakModel.Instance.Data.Wins;
        // Without a streak the flame stays, but has no number.
        streak.Text = wins > 0 ? $"{wins}" : "";
        lines.Children = [.. Enumerable.Range(1, WinningStreakModel.WinsPerChest).Select(step => CreateLine(step, isCurrent: step == wins, isDone: step <= wins))];
        // The lines pop up one after another: the fifth starts after 0.28 seconds.
        for (int i = 0; i < lines.Children.Count; i++) lines.Children[i].ScaleTo(1, 0.3f, Ease.OutBack).From(0).Delay(0.07f * i);
    }

    /// <summary>
    /// If there is no UIBeforeLevel to be found, the tap only closes this view.
    /// </summary>
    void OnPlayTapped()
    {
        OnCloseClick();
        // This view is opened from the pop-up before a level, whose Play button starts the level.
        UIManager.Instance.GetView<UIBeforeLevel>()?.OnPlayTapped();
    }

    /// <summary>
    /// A step without a row in the booster table still gets its line, just without icons, because
    /// BoosterIdsFor then returns an empty array.
    /// </summary>
    static Image CreateLine(int step, bool isCurrent, bool isDone) => new(isCurrent ? Skins.GoldRow : Skins.Row)
    {
        Size = new(820, 136),
        Children =
        [
            new Image
            {
                Sprite = Things.SpriteOf("flame"), Tint = isDone ? Colour.White : new(0.62f, 0.7f, 0.9f),
                Anchor = Anchor.Left, Size = new(116), Offset = new(82, 6),
            },
            new Label($"{step}", TextStyles.OnOrange with { Size = 60 }) { Anchor = Anchor.Left, Offset = new(82, -4) },
            new Stack
            {
                Offset = new(10, 4), Gap = 24,
                Children = [.. WinningStreakModel.BoosterIdsFor(step).Select(static itemId => CreateBoosterIcon(itemId))],
            },
            new Image { Sprite = Things.SpriteOf("tick"), Anchor = Anchor.Right, Size = new(100), Offset = new(-76, 4), Active = isDone },
        ],
    };

    /// <summary>
    /// Expects an item ID from the booster table, not a BoosterType.
    /// </summary>
    static Image CreateBoosterIcon(int itemId)
    {
        var image = new Image { Size = new(112), KeepsAspectRatio = true };
        AssetLoader.Instance.LoadItemIcon(image, itemId);
        return image;
    }
}
