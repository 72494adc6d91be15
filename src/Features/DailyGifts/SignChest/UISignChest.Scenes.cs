namespace Tumbletray.Game;

public sealed partial class UISignChest
{
    [PictureScene("sign-chests")]
    static void Picture(Host host)
    {
        HallScenes.StartInHall(host);
        // The wins are set before opening, because the rows read them then.
        Chests.Data.totalPass = 8;
        OnShow();
    }
}
