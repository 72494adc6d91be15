/*
 * Shows another player's profile with sample data for a picture scene. OnShow opens the view for a
 * leaderboard row, then the scene adds by hand what an answer would bring.
 */
namespace Tumbletray.Game;

public sealed partial class UIOtherProfileView
{
    [PictureScene("profile-other")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow(new()
        {
            UID = "7", Name = "安娜", Icon = "5", Frame = 2, NameStyle = 2, UserBadge = 2,
            TeamID = "9", TeamName = "Night Owls", Logo = "ui_gh_gicon_12", League = 3,
        });
        // The data that the services would send.
        var view = UIManager.Instance.GetView<UIOtherProfileView>()!;
        // The row has a UID, so Refresh turns the spinner on.
        view.spinner.Active = false;
        view.sheet.Show(ProfileFacts.Of(view.shownPlayer) with
        {
            Level = 212, PlayRank = 87, TeamRank = 12, CurrentStreak = 9, BestStreak = 41, CupRank = 3, CupStage = 4,
        });
    }
}
