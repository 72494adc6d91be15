namespace Tumbletray.Game;

public sealed partial class UIEGGHunt
{
    [PictureScene("eggs")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        Hunt.OpenEgg(1);
        Hunt.OpenEgg(3);
        // Skips the two minutes after which the next egg can be opened.
        Hunt.Data.EggCdTime -= 200;
        OnShow();
    }
}
