namespace Tumbletray.Game;

public sealed partial class UIDogAdventureView
{
    [PictureScene("dog-path")]
    static void Picture(Host host) => Show(host, wins: 10);

    [PictureScene("dog-home")]
    static void AtHome(Host host) => Show(host, wins: 40);

    static void Show(Host host, int wins)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(30, () =>
        {
            // The first win unlocks the event.
            Model.PassLevel();
            Model.StartAcitity();
            for (int i = 0; i < wins; i++) Model.PassLevel();
            // The page then shows how the puppy walks to its stone from the one before.
            Model.Data.CatLastLevel = Model.Data.CatLevel - 1;
            Model.Data.CatLastStep = 0;
            OnShow();
        });
    }
}
