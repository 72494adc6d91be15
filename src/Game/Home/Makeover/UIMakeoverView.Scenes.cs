namespace Tumbletray.Game;

public sealed partial class UIHomeClothView // alias UIMakeoverView
{
    [PictureScene("makeover")]
    static void Picture(Host host) => BeginScene(host, "act_001", built: 3);

    [PictureScene("makeover-step")]
    static void StepPicture(Host host)
    {
        BeginScene(host, "act_001", built: 3);
        new Driver(host).RunUntil(static () => UIManager.Instance.GetView<UIMakeoverView>() is { IsBusy: false });
        UIManager.Instance.GetView<UIMakeoverView>()!.OnBuildTapped(part: 5);
    }

    [PictureScene("makeover-boat")]
    static void BoatPicture(Host host) => BeginScene(host, "act_002", built: 8);

    [PictureScene("makeover-boat-new")]
    static void NewBoatPicture(Host host) => BeginScene(host, "act_002", built: 0);

    internal static void BeginScene(Host host, string makeover, int built)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(12);
        // Makeovers come in a fixed order, so this skips those before the wanted one.
        do Model.BeginNextMakeover();
        while (Model.Data.HomeClothAcitityId != makeover);
        Model.Start();
        Model.MarkStoryAsTold();
        for (int i = 0; i < built; i++)
        {
            Model.AddStars(30);
            Model.TryBuild(Model.Choices.First());
        }
        // Otherwise the next step would also show the rewards for these parts.
        Model.TakeUnseenRewards(out _);
        OnShow();
    }
}
