namespace Tumbletray.Game;

/// <summary>Offers a life for watching a video to players who close the shop for lives with hardly any left.</summary>
public sealed partial class UIVideoFreeLiveView : UIPopUp
{
    const int FewLives = 2;

    readonly Image heart;

    /// <summary>
    /// Opens if the player has at most two lives, no lives from the team, and there is a video. Returns whether it has opened.
    /// </summary>
    public static bool TryOffer(Action? onClosed = null)
    {
        var player = UserModel.Instance;
        bool isShort = !player.HasUnlimitedLives && player.Lives <= FewLives && UserService.Instance.GetTeamLifeCount() == 0;
        if (!isShort || !ADManager.Instance.OfferVideo(ScheduleNode.pop_closeBuyLife)) return false;
        OnShow(onClosed);
        return true;
    }

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIVideoFreeLiveView>(onClosed: onClosed);

    public UIVideoFreeLiveView() => Children =
    [
        DarkBackground(),
        new TopBar { Anchor = Anchor.Top, Offset = TopBar.HallOffset },
        PopUp = new PopUpPanel(TextId.FreeGift, OnCloseClick)
        {
            Scene = new("garden", groundDistance: 510), Size = new(800, 900),
            Content =
            [
                heart = new Image { Sprite = Things.LargeSpriteOf("heart"), Size = new(340), Offset = new(0, 100) }.Repeat(Reactions.Beat),
                new Label("+1", TextStyles.OnRed with { Size = 130 }) { Offset = new(0, 108) },
                new VideoButton(TextId.Watch, OnAdTapped) { Anchor = Anchor.Bottom, Offset = new(0, 100), Size = new(560, 180) },
            ],
        },
    ];

    // The picture disappears when the life flies from it.
    protected override void Refresh() => heart.Alpha = 1;

    void OnAdTapped() => ADManager.Instance.ShowRewardVideoAD(ScheduleNode.pop_closeBuyLife, () =>
    {
        RewardAnimator.Instance.FlyFromPicture(RewardFlight.Grant(ItemType.Life, 1, ChangeReason.IncreaseStaminaAd), heart);
        OnCloseClick();
    });
}
