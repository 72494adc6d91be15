/*
 * Opens each rating view over the hall as a picture scene.
 */
namespace Tumbletray.Game;

public sealed partial class UIGameRateView
{
    [PictureScene("rate")]
    static void Picture(Host host)
    {
        HallScenes.StartInHall(host);
        OnShow(() => { });
    }
}

public sealed partial class UIGameRatingView
{
    [PictureScene("rate-stars")]
    static void Picture(Host host)
    {
        HallScenes.StartInHall(host);
        OnShow(() => { });
        // Index 3 lights four stars and swaps the hint for the button.
        UIManager.Instance.GetView<UIGameRatingView>()!.ChooseStar(star: 3);
    }
}
