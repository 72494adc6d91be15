namespace Tumbletray.Game;

public sealed partial class UINoteView
{
    [PictureScene("note")]
    static void Picture(Host host)
    {
        HallScenes.StartInHall(host);
        VanteoSdkManager.Instance.OpenHelpRpa();
    }
}
