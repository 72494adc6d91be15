/*
 * Stages the clinic's pop-ups as named picture scenes: each starts the game, puts a patient's
 * saved progress into the wanted state, then opens the view.
 */
namespace Tumbletray.Game;

public sealed partial class UIOteherWinView
{
    [PictureScene("clinic-won")]
    static void First(Host host) => Show(host, isFirst: true);

    [PictureScene("clinic-won-again")]
    static void Again(Host host) => Show(host, isFirst: false);

    /// <summary>
    /// Saving 100 beforehand makes Pass find the level already passed and return no rewards.
    /// </summary>
    static void Show(Host host, bool isFirst)
    {
        GameStart.StartWithoutLoadingScreen(host);
        var patient = EarGameController.Instance.GetEarGameDB()[2];
        if (!isFirst) EarGameModel.Instance.SaveLevelData(patient.Level, progress: 100);
        OnShow(patient, EarGameModel.Instance.Pass(patient));
    }
}

public sealed partial class UIOteherExitView
{
    [PictureScene("clinic-leave")]
    static void Picture(Host host)
    {
        // The 48 is stored only if it beats the saved best, and leaves the level unpassed.
        GameStart.StartWithoutLoadingScreen(host);
        var patient = EarGameController.Instance.GetEarGameDB()[5];
        EarGameModel.Instance.SaveLevelData(patient.Level, progress: 48);
        OnShow(patient);
    }
}
