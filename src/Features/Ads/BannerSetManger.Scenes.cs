namespace Tumbletray.Game;

public sealed partial class BannerSetManger
{
    /// <summary>To be viewed in a window of 720 x 1600.</summary>
    [PictureScene("banner")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        // Ten parts of the first home are built.
        HomeModel.Instance.Data.BuiltSteps = 10;
        HallScenes.OpenQuietHall();
    }
}
