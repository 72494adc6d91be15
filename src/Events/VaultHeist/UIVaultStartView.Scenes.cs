namespace Tumbletray.Game;

public sealed partial class UIVaultStartView
{
    [PictureScene("heist-start")]
    static void Picture(Host host) => EventScenes.StartGame(host, KXCOPSNode.ps_teamHeist, static () =>
    {
        Heist.BeginRound();
        OnShow();
    });
}
