namespace Tumbletray.Game;

public sealed partial class UIEGGHunt
{
    [PictureScene("eggs")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        Hunt.OpenEgg(1);
        Hunt.OpenEgg(3);
        Hunt.Data.EggCdTime -= 200;
        OnShow();
    }
}
