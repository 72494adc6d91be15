/*
 * Stages the calendar for pictures by starting the hall, signing some days through the model and
 * opening the view.
 */
namespace Tumbletray.Game;

public sealed partial class UISignView
{
    [PictureScene("sign-in")]
    static void Picture(Host host) => Show(host, signed: 3);

    [PictureScene("sign-in-last")]
    static void Last(Host host) => Show(host, signed: 6);

    [PictureScene("sign-in-stamp")]
    static void Stamping(Host host)
    {
        Show(host, signed: 3);
        new Driver(host).RunSeconds(0.8f);
        UIManager.Instance.GetView<UISignView>()?.SignButton.Tapped();
    }

    /// <param name="signed">The number of days that are signed already.</param>
    static void Show(Host host, int signed)
    {
        HallScenes.StartInHall(host);
        for (int i = 0; i < signed; i++)
        {
            // TrySigned grants nothing while IsTodaySigned is set, so clearing it after each pass
            // lets the loop sign several days.
            Model.TrySigned(factor: 1);
            Model.Data.IsTodaySigned = false;
        }
        OnShow(() => { });
    }
}
