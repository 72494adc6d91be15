namespace Tumbletray.Game;

public sealed partial class UIOteherWinView
{
    [PictureScene("clinic-won")]
    static void FirstCure(Host host) => Show(host, isFirstCure: true);

    [PictureScene("clinic-won-again")]
    static void CuredAgain(Host host) => Show(host, isFirstCure: false);

    static void Show(Host host, bool isFirstCure)
    {
        GameStart.StartWithoutLoadingScreen(host);
        var patient = EarGameController.Instance.Patients[2];
        if (!isFirstCure) EarGameModel.Instance.SaveLevelData(patient.Level, progress: 100);
        OnShow(patient, EarGameModel.Instance.Pass(patient));
    }
}

public sealed partial class UIOteherExitView
{
    [PictureScene("clinic-leave")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        var patient = EarGameController.Instance.Patients[5];
        EarGameModel.Instance.SaveLevelData(patient.Level, progress: 48);
        OnShow(patient);
    }
}
