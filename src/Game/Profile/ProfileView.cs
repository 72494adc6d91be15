/*
 * Shows the player's own facts in a ProfileSheet on a page of the hall, next to a button for
 * sharing. Each redraw goes through Show, which reads ProfileFacts.Own anew, whether an event, the
 * opening of the page or the leaderboard's answer calls it. The static scenes at the end prepare
 * player data and open the page for pictures.
 */
namespace Tumbletray.Game;

/// <summary>The hall page with the player's own profile.</summary>
public sealed class ProfileView : HallPage
{
    readonly ProfileSheet sheet;

    public ProfileView() : base("profile")
    {
        Children =
        [
            Sceneries.Create("profile"),
            sheet = new ProfileSheet(UIUserIconView.OnShow) { Anchor = Anchor.Top, Offset = new(0, -96) },
            ShareBtn = new ButtonAnimation(Skins.BlueButton, () => UIShareView.OnShow(ShareBtn!))
            {
                Anchor = Anchor.TopRight, Size = new(112, 114), Offset = new(-86, -108),
                Children = [new Image { Sprite = Things.SpriteOf("camera"), Size = new(86), Offset = new(0, 8) }],
            },
        ];
        this.KeepUpdated(Show,
            EventEnum.UpdateUserIcon, EventEnum.UpdateUserFrame, EventEnum.UpdateUserName, EventEnum.UpdateUserNameFront, EventEnum.UpdateUserBadge,
            EventEnum.TeamProfileChange);
    }

    /// <summary>
    /// The button's click handler reads this property only when tapped, by which time the
    /// constructor has assigned it.
    /// </summary>
    internal ButtonAnimation ShareBtn { get; }

    public override void OnOpened()
    {
        // Comes before Show, so that the sheet is drawn from the looks that are left.
        Wardrobe.RemoveUnownedLooks();
        // Show the known place in the world immediately, and update it when the service has answered.
        LeaderBoardService.Instance.ReqRankList(RankType.PlayerRank, RankState.WorldRank, _ => Show());
        Show();
        HallRankModel.Instance.SaveMastCurTimeData();
    }

    void Show() => sheet.Show(ProfileFacts.Own);

    [PictureScene("profile")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(128);
        UserModel.Instance.username = "Marmalade";
        UIHallView.OnShow();
        UIHallView.Instance!.Jump(OpenType.Power);
    }

    [PictureScene("profile-proud")]
    internal static void ProudPicture(Host host)
    {
        Picture(host);
        var data = HallRankModel.Instance.Data;
        data.SelfRankNum = 12;
        // The keys are Unix seconds, each the start of a month in UTC, in five successive months.
        data.SelfMasterRankInfor = new() { [1767225600] = 3, [1769904000] = 1, [1772323200] = 2, [1775001600] = 3, [1777593600] = 2 };
        UserModel.Instance.UserBadge = 1;
        UserModel.Instance.UserFarm = 1;
        UserModel.Instance.UserFront = 1;
        (NewDailyModel.Instance.Data.curWinStreak, NewDailyModel.Instance.Data.ProCollectInfor[TaskTypeEnum.WinStreak]) = (7, 23);
        // The page is already open and the data above was written directly. This is one of the
        // events it listens to, so the sheet is drawn again.
        EventGlobal.DispatchEvent(EventEnum.UpdateUserIcon);
    }
}
