namespace Tumbletray.Game;

/// <summary>
/// Shows the player's medal from last month and lets the player put it on or take it off. Without a medal, it says how to win one.
/// </summary>
public sealed partial class UIBadgeChangeView : UIPopUp
{
    const string YourMedal = "ID1378", WearIt = "ID35100", TakeItOff = "ID35101";

    /// <summary>The text "Finish a month in the top three to win a medal!"</summary>
    internal const string HowToWinAMedal = "ID1375";

    readonly Image rays, badgeImage;
    readonly MonthLabel month;
    readonly TextI18N hint;
    readonly TextButton lockedButton, putOnButton, takeOffButton;
    bool isWorn;
    int badgePlace;
    Action? onToggled;

    /// <param name="isWorn">Whether the player wears the medal.</param>
    /// <param name="place">The player's place last month, from 1 to 3; 0 for no medal.</param>
    /// <param name="onToggled">Called when the player puts the medal on or takes it off.</param>
    public static void OnShow(bool isWorn, int place, Action? onToggled) => UIManager.Instance.Show<UIBadgeChangeView>(view =>
    {
        view.isWorn = isWorn;
        view.badgePlace = place;
        view.onToggled = onToggled;
    });

    public UIBadgeChangeView() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(YourMedal, OnCloseClick)
        {
            Scene = new("stars", groundDistance: 540), Size = new(900, 1110),
            Content =
            [
                rays = new Image(EffectSprites.Rays)
                {
                    Anchor = Anchor.Top, Offset = new(0, -226), Size = new(700), Tint = new(1, 0.9f, 0.5f, 0.8f),
                }.Repeat(Reactions.Turn),
                badgeImage = new Image { Anchor = Anchor.Top, Size = new(440), Offset = new(0, -226) },
                month = new MonthLabel(TextStyles.OnPanel with { Size = 56 })
                {
                    Anchor = Anchor.Bottom, Size = new(700, 80), Offset = new(0, 296), Wrap = false,
                },
                hint = new TextI18N(HowToWinAMedal, TextStyles.OnPanel with { Size = 46 })
                {
                    Anchor = Anchor.Bottom, Size = new(740, 130), Offset = new(0, 296),
                },
                lockedButton = CreateButton(ButtonStyle.Grey with { TextStyle = TextStyles.OnBlue }, WearIt, Explain),
                putOnButton = CreateButton(ButtonStyle.Green, WearIt, Toggle),
                takeOffButton = CreateButton(ButtonStyle.Blue, TakeItOff, Toggle),
            ],
        },
    ];

    static TextButton CreateButton(ButtonStyle style, string textId, Action tapped) =>
        new(textId, tapped) { Style = style, Anchor = Anchor.Bottom, Size = new(520, 170), Offset = new(0, 100) };

    static void Explain() => UIToast.OnShow(I18N.GetText(HowToWinAMedal));

    protected override void Refresh()
    {
        bool isOwned = badgePlace > 0;
        // Players without a medal see the gold one, in the dark.
        int shownPlace = Math.Max(badgePlace, 1);
        badgeImage.Sprite = Things.LargeSpriteOf(PlayerPicture.Badges[shownPlace - 1]);
        badgeImage.Tint = isOwned ? Colour.White : new(0.42f, 0.48f, 0.78f);
        rays.Active = isOwned;
        month.Active = isOwned;
        hint.Active = !isOwned;
        // The masters are saved by the time at which their month ended.
        month.End = MonthlyRankingModel.Instance.Data.dicplayMater?.Keys.DefaultIfEmpty().Max() ?? 0;
        lockedButton.Active = !isOwned;
        putOnButton.Active = isOwned && !isWorn;
        takeOffButton.Active = isOwned && isWorn;
    }

    void Toggle()
    {
        onToggled?.Invoke();
        Close();
    }
}
