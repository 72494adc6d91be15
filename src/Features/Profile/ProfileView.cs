namespace Tumbletray.Game;

/// <summary>The hall page with the player's own profile.</summary>
public sealed partial class ProfileView : HallPage
{
    readonly ProfileSheet sheet;

    public ProfileView() : base("profile")
    {
        Children =
        [
            Sceneries.Create("profile"),
            sheet = new ProfileSheet(edit: UIUserIconView.OnShow) { Anchor = Anchor.Top, Offset = new(0, -96) },
            // The button is passed on so that the photo of the screen can leave it out.
            ShareButton = new GameButton(Skins.BlueButton, () => UIShareView.OnShow(ShareButton!))
            {
                Anchor = Anchor.TopRight, Size = new(112, 114), Offset = new(-86, -108),
                Children = [new Image { Sprite = Things.SpriteOf("camera"), Size = new(86), Offset = new(0, 8) }],
            },
        ];
        this.KeepUpdated(Show,
            EventEnum.UpdateUserIcon, EventEnum.UpdateUserFrame, EventEnum.UpdateUserName, EventEnum.UpdateUserNameFront, EventEnum.UpdateUserBadge,
            EventEnum.TeamProfileChange);
    }

    internal GameButton ShareButton { get; }

    public override void OnOpened()
    {
        Wardrobe.RemoveUnownedLooks();
        // Show the known place in the world immediately, and update it when the service has answered.
        LeaderBoardService.Instance.ReqRankList(RankType.PlayerRank, RankScope.WorldRank, _ => Show());
        Show();
        // The player sees all medals now, so none is new any more.
        MonthlyRankingModel.Instance.MarkMedalsAsSeen();
    }

    void Show() => sheet.Show(ProfileFacts.Own);
}
