/*
 * Sets up two sample states of the player's own profile for picture scenes. Both start the game,
 * fill the shared models and jump to the profile tab. The proud one builds on the plain one and
 * adds medals, looks and winning streaks; the share scene starts from it too.
 */
namespace Tumbletray.Game;

public sealed partial class ProfileView
{
    [PictureScene("profile")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(128);
        UserModel.Instance.Name = "Marmalade";
        UIHallView.OnShow();
        UIHallView.Instance!.Jump(HallTab.Profile);
    }

    [PictureScene("profile-proud")]
    internal static void ProudPicture(Host host)
    {
        Picture(host);
        var data = MonthlyRankingModel.Instance.Data;
        data.SelfRankNum = 12;
        // Medals by the time at which the month ended: 3 is gold, 2 silver, 1 bronze
        data.SelfMasterRankInfor = new() { [1767225600] = 3, [1769904000] = 1, [1772323200] = 2, [1775001600] = 3, [1777593600] = 2 };
        UserModel.Instance.UserBadge = 1;
        UserModel.Instance.Frame = 1;
        UserModel.Instance.NameStyle = 1;
        var winCounter = Participants.Find<IWinCounter>();
        winCounter?.WinsInARow = 7;
        winCounter?.MostWinsInARow = 23;
        // The profile listens for this event, so a dispatch after the last change makes the open
        // page show the values above.
        EventGlobal.DispatchEvent(EventEnum.UpdateUserIcon);
    }
}
