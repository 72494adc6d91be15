/*
 * Shows a lost balloon race over the hall.
 */
namespace Tumbletray.Game;

public sealed partial class UIEventEnd
{
    [PictureScene("balloon-fail")]
    static void Lost(Host host)
    {
        const string balloonRace = "ID1085";
        HallScenes.StartInHall(host);
        // The fixed 90,000 seconds (25 hours) exceed zero, so Refresh adds the clock.
        OnShow(new(TitleId: balloonRace, SceneName: "race", Picture: "airbasket_red", TextId.SomebodyWasFaster)
        {
            IsFlying = true, SecondsLeft = static () => 90_000,
        });
    }
}
