/*
 * Starts the game for the "loading" picture, with lv set beforehand.
 */
namespace Tumbletray.Game;

public sealed partial class UILoadView
{
    [PictureScene("loading")]
    static void Scene(Host host)
    {
        UserModel.Instance.Data.lv = 12;
        GameStart.Start();
    }
}
