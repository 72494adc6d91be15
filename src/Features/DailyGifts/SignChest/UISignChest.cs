/*
 * Lets the player claim chests earned by winning levels. Refresh asks SignChestModel which chests
 * to show and gives each row one ID; the row works out its own progress from the table and the win
 * count. A tap on a row's claim button passes the row's current ID back to the view, which claims
 * through the model, shows the rewards and refreshes all rows. The rows are reused, so an ID
 * belongs to a row only until the next refresh.
 */
namespace Tumbletray.Game;

/// <summary>Shows three chests and the wins that open them: those that can be claimed, then the next ones.</summary>
public sealed partial class UISignChest : UIPopUp
{
    const string VictoryChests = "ID33751", ComeEveryDay = "ID33752";

    readonly UISignChestListItem[] chestRows;

    static SignChestModel Chests => SignChestModel.Instance;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UISignChest>(onClosed: onClosed);

    public UISignChest() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(VictoryChests, OnCloseClick)
        {
            Scene = new("corkboard", 360) { Figures = [PopUpScene.Figure("alarmfriend", 250, -170), PopUpScene.Figure("chest_open_gold", 320, 90)] },
            Size = new(980, 1560),
            Content =
            [
                new TextI18N(ComeEveryDay, TextStyles.OnPanel with { Size = 46 })
                {
                    Anchor = Anchor.Top, Offset = new(0, -436), Size = new(840, 110), SmallestSize = 28,
                },
                new Stack
                {
                    Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Vertical = true, Gap = 24,
                    Children = chestRows = [new(Claim), new(Claim), new(Claim)],
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        // GetShowItemArr pads its list to three IDs, so each of the three rows gets one. A fourth
        // row would read past the end of an unpadded list.
        var ids = Chests.GetShowItemArr();
        for (int i = 0; i < chestRows.Length; i++) chestRows[i].UpdateItemShow(ids[i]);
    }

    void Claim(int id)
    {
        // The model returns null for a chest that isn't reached or is already claimed, and then
        // nothing is shown.
        if (Chests.Claim(id) is not { } rewards) return;
        UIRewardBoxView.OnShow(rewards, chest: UIRewardBoxView.ChestNumberOf(UISignChestListItem.PictureOf(id)));
        // The claimed chest leaves the list and the others move up. The claim can also restart the
        // progress after a missed day, so all rows are read again.
        Refresh();
    }
}

/// <summary>A chest with the number of wins that opens it. A tap shows its contents.</summary>
sealed class UISignChestListItem : Image
{
    static readonly string[] pictures = ["chest", "chest_blue", "chest_gold"];

    readonly Image chest;

    /// <summary>The number of the chest, and below it the number of levels to win.</summary>
    readonly TextI18N titleText, goalText;

    readonly ProgressBar bar;
    int shownId = -1;

    public UISignChestListItem(Action<int> claim) : base(Skins.Row)
    {
        Size = new(860, 264);
        Children =
        [
            new GameButton
            {
                Tapped = ShowContents, Anchor = Anchor.Left, Size = new(210), Offset = new(126, 6), Children = [chest = new Image { Size = new(200) }],
            },
            titleText = new TextI18N("", TextStyles.OnPanel with { Size = 54, Weight = TextWeight.Black, Fill = 0xA8480C })
            {
                Inset = new(240, 22, 40, 160), SmallestSize = 30, Align = TextAlign.Start,
            },
            goalText = new TextI18N("", TextStyles.OnPanel with { Size = 42 })
            {
                Inset = new(240, 96, 300, 104), SmallestSize = 28, Align = TextAlign.Start,
            },
            bar = new ProgressBar { Anchor = Anchor.BottomLeft, Pivot = new(0, 0.5f), Size = new(570, 60), Offset = new(240, 66) },
            ClaimButton = new TextButton(TextId.Claim, () => claim(shownId))
            {
                Anchor = Anchor.Right, Size = new(260, 130), Offset = new(-160, 4),
            },
        ];
    }

    internal Button ClaimButton { get; }

    /// <summary>
    /// The pictures repeat every three chests: ID 4 gives 4 % 3 = 1, the blue chest. The ID must
    /// not be negative.
    /// </summary>
    internal static string PictureOf(int id) => pictures[id % pictures.Length];

    public void UpdateItemShow(int id)
    {
        shownId = id;
        var tables = SignChestController.Instance;
        // The bar begins with the wins that opened the previous chest.
        int barStart = id > 0 ? tables.OpenLevel(id - 1) : 0;
        int requiredWins = tables.OpenLevel(id);
        // The bar covers only the wins between two chests. If the previous chest opens at 5 wins
        // and this one at 12, then 8 wins show as 3 of 7.
        int barLength = requiredWins - barStart;
        int wins = SignChestModel.Instance.Data.totalPass;
        bool isReached = wins >= requiredWins;
        chest.Sprite = Things.SpriteOf(PictureOf(id));
        titleText.SetText(SignChestModel.ChestText, id + 1);
        const string winLevels = "ID738";
        goalText.SetText(winLevels, barLength);
        // Clamping keeps the bar empty for a chest after the next one, where the difference is
        // negative, and full when wins exceed the goal.
        bar.Show(Math.Clamp(wins - barStart, 0, barLength), barLength);
        // When the chest can be claimed, the bar leaves room for the button.
        bar.Size = new(isReached ? 300 : 570, 60);
        Sprite = isReached ? Skins.GoldRow : Skins.Row;
        // Being reached is enough here, because the model leaves claimed chests out of the list.
        ClaimButton.Active = isReached;
    }

    void ShowContents()
    {
        if (SignChestController.Instance.GetAwardById(shownId) is { } row) RewardTooltip.OnShow(chest, row.PropsClass);
    }
}
