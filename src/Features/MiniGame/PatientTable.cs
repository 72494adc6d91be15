namespace Tumbletray.Game;

/// <summary>The table of patients in the toy clinic, in the order in which the player's level unlocks them.</summary>
public sealed class EarGameController : BaseController<EarGameController> // alias PatientTable
{
    public void LoadPatients() => LoadTable<List<PatientConfig>>("EarGameConfig.json", table => Patients = table);

    public List<PatientConfig> Patients { get; private set; } = [];

    /// <summary>The player's level that unlocks the second patient.</summary>
    public int OpenLevel() => Patients.Find(patient => patient.Level == 2)?.UnLockNum ?? int.MaxValue;

    /// <summary>The number of steps that the table gives for treating an ailment; 0 if the ailment isn't shown as a task.</summary>
    public int GetEarTaskNum(int patientNumber, string ailmentName) =>
        Patients.Find(patient => patient.Level == patientNumber)?.EarTargetMdl.Find(ailment => ailment.ModelName == ailmentName)?.ModelNum ?? 0;

    // The player's levels that unlocked the last patient and will unlock the next one. Both are the same when all are unlocked.

    public int GetLastUnLockProgress() => Patients.FindLast(patient => patient.UnLockNum <= UserModel.Instance.CurLevel)?.UnLockNum ?? 0;

    public int GetCurNeedProgress() => Patients.FindOrLast(patient => patient.UnLockNum > UserModel.Instance.CurLevel)?.UnLockNum ?? 0;

    [Obsolete("Use Patients")] public List<PatientConfig> GetEarGameDB() => Patients;
    [Obsolete("Use LoadPatients")] public void LoadAreasConfigs() => LoadPatients();
}
