/*
 * Sample scenes that open the two clinic pop-ups without playing a treatment: each starts the
 * game, takes a fixed patient from the table, prepares saved progress where needed and calls the
 * view's own OnShow.
 */
namespace Tumbletray.Game;

public sealed partial class UIOteherWinView // alias UIPatientCuredView
{
    [PictureScene("clinic-won")]
    static void FirstCure(Host host) => Show(host, isFirstCure: true);

    [PictureScene("clinic-won-again")]
    static void CuredAgain(Host host) => Show(host, isFirstCure: false);

    static void Show(Host host, bool isFirstCure)
    {
        GameStart.StartWithoutLoadingScreen(host);
        var patient = PatientTable.Instance.Patients[2];
        // Must come before Pass: with progress already at 100 the patient counts as well, so the
        // view shows its text instead of a reward.
        if (!isFirstCure) ClinicModel.Instance.SaveLevelData(patient.Level, progress: 100);
        OnShow(patient, ClinicModel.Instance.Pass(patient));
    }
}

public sealed partial class UIOteherExitView // alias UIStopTreatmentView
{
    [PictureScene("clinic-leave")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        var patient = PatientTable.Instance.Patients[5];
        ClinicModel.Instance.SaveLevelData(patient.Level, progress: 48);
        OnShow(patient);
    }
}
