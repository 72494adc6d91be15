/*
 * Opens the coin ladder at level 20, at rest or during a climb.
 */
namespace Tumbletray.Game;

public sealed partial class UIVideoMeterView // alias UICoinLadderView
{
    [PictureScene("coin-ladder")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(20, () =>
        {
            // Collecting directly skips the video that the second step costs.
            for (int i = 0; i < 2; i++) Ladder.Collect()?.ShowAllInCounter();
            OnShow();
        });
    }

    [PictureScene("coin-ladder-climb")]
    static void Climbing(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(20, () =>
        {
            OnShow();
            // The first step is free, so the climb starts without a video.
            UIManager.Instance.GetView<UICoinLadderView>()!.OnButtonTapped();
        });
    }
}
