/*
 * Puts the season pass into set states for pictures; Show begins the host, changes the model and
 * only then opens the view.
 */
namespace Tumbletray.Game;

public sealed partial class UIGatePass
{
    [PictureScene("pass")]
    static void Picture(Host host) => Show(host, 70, isGolden: false);

    [PictureScene("pass-golden")]
    static void Golden(Host host) => Show(host, 130, isGolden: true);

    [PictureScene("pass-top")]
    static void Top(Host host)
    {
        Show(host, 1500, isGolden: true);
        // Show has already opened the view, so OnShow runs again after these values are set.
        Pass.Data.LastLevel = PassModel.MaxLevelData - 1;
        Pass.Data.LastOpenKey = 0;
        OnShow();
    }

    [PictureScene("pass-first")]
    static void First(Host host)
    {
        Begin(host);
        OnShow();
    }

    /// <summary>Keys from the last levels fly to the pass.</summary>
    [PictureScene("pass-home")]
    static void Home(Host host) => BeginAtHome(host, keys: 17);

    static void Show(Host host, int keys, bool isGolden)
    {
        Begin(host);
        if (isGolden) Pass.UnLockPay();
        Pass.AddKey(keys);
        // Levels 1 to 3 on the free track only.
        for (int level = 1; level < 4; level++) Pass.GetReward(level, isFree: true);
        OnShow();
    }
}
