/*
 * Stores clinic progress of 100, 100 and 44 for levels 1 to 3 before opening the waiting room.
 */
namespace Tumbletray.Game;

public sealed partial class UIOtherGameView
{
    [PictureScene("clinic-room")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        Clinic.SaveLevelData(1, 100);
        Clinic.SaveLevelData(2, 100);
        Clinic.SaveLevelData(3, 44);
        UserModel.Instance.SetLevel(32, static () => OnShow());
    }
}
