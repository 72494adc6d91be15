namespace Tumbletray.Game;

public sealed partial class BannerSetManger
{
    /// <summary>To be viewed in a window of 720 x 1600.</summary>
    [PictureScene("banner")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        HomeModel.Instance.Data.CurHomeProcess = 10;
        HallScenes.OpenQuietHall();
    }
}
