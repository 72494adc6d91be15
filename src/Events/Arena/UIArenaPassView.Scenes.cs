namespace Tumbletray.Game;

public sealed partial class UIArenaPassView
{
    [PictureScene("arena-hit")]
    static void Picture(Host host) => UIArenaView.BeginScene(host, 24, 27, static () => OnShow(new(24, 20, 10, 0), static () => { }));
}
