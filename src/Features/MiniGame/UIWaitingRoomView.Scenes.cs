/*
 * Stages the waiting room for a picture: patients 1 and 2 are at 100 percent, 3 is at 44, and
 * SetLevel's callback opens the page.
 */
namespace Tumbletray.Game;

public sealed partial class UIOtherGameView // alias UIWaitingRoomView
{
    [PictureScene("clinic-room")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        Clinic.SaveLevelData(patientNumber: 1, progress: 100);
        Clinic.SaveLevelData(patientNumber: 2, progress: 100);
        Clinic.SaveLevelData(patientNumber: 3, progress: 44);
        UserModel.Instance.SetLevel(32, static () => OnShow());
    }
}
