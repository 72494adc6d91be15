namespace Tumbletray.Game;

public sealed partial class UIEventEnd
{
    [PictureScene("balloon-fail")]
    static void Lost(Host host)
    {
        HallScenes.StartInHall(host);
        OnShow(new(TitleId: "ID1085", SceneName: "race", Picture: "airbasket_red", TextId.SomebodyWasFaster)
        {
            IsFlying = true, SecondsLeft = static () => 90_000,
        });
    }
}
