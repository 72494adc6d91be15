namespace Tumbletray.Game;

/// <summary>The player's best result in a level of the touch mini-game.</summary>
public class EarGameData
{
    /// <summary>The number of the patient; 1 is the first one.</summary>
    public int curlevel { get; set; }

    /// <summary>Whether the patient has been cured.</summary>
    public bool isPassLevel { get; set; }

    /// <summary>The most that has been treated, in percent.</summary>
    public int maxProgress { get; set; }
}

/// <summary>The touch mini-game. Its levels are the patients of the toy clinic, and each patient pays once.</summary>
public sealed class EarGameModel : BaseModel<EarGameModel, Dictionary<int, EarGameData>>, // alias ClinicModel
    IHallButton, ILevelObserver, ITesterCommands
{
    static List<PatientConfig> Patients => PatientTable.Instance.Patients;

    HallButtonInfo IHallButton.HallButton => new(HallSide.Left, SortOrder: 150, "doctorscase", () => UIWaitingRoomView.OnShow())
    {
        IsShown = static () => Patients.Exists(static patient => patient.UnLockNum <= UserModel.Instance.CurLevel),
        SceneryToPreload = "waitingroom",
        PendingCount = () => HasPatientToCure ? 1 : 0,
        IsGlowing = () => HasPatientToCure,
    };

    string ITesterCommands.TesterGroup => "Toy clinic";

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Open the waiting room", static () => OpenFromHall(static () => UIWaitingRoomView.OnShow())) { Picture = "doctorscase" },
        new("Treat patient", GetEarLevel(), static patientNumber =>
        {
            var patient = Patients.Find(patient => patient.Level == patientNumber);
            if (patient is not null) OpenFromHall(() => UITreatmentView.OnShow(patient));
            else UIToast.OnShow($"There are patients 1 to {Patients.Count}");
        }),
        new("This patient is well", static () =>
        {
            UITesterPanel.OnClose();
            if (UIManager.Instance.GetView<UITreatmentView>() is { } view && view.IsOpen) view.CureAtOnce();
            else UIToast.OnShow("Nobody is being treated");
        }) { Picture = "tick" },
        new("All are as ill as at first", () =>
        {
            Data.Clear();
            SaveData();
            UITesterPanel.ShowChangesInHall();
        }),
    ];

    /// <summary>Opens a view of the mini-game for a tester. It leads back to the hall, so it can't open during a level.</summary>
    static void OpenFromHall(Action open)
    {
        UITesterPanel.OnClose();
        if (GameController.Instance.GetGameState() == GameState.GameState_Level) UIToast.OnShow("Please do it in the hall");
        else open();
    }

    /// <summary>Whether a patient can be cured for the first time.</summary>
    bool HasPatientToCure => Patients.Exists(patient => CanTreat(patient) && !IsCured(patient.Level));

    /// <summary>Returns the best result with a patient.</summary>
    public EarGameData GetEarGameData(int patientNumber) => Data.GetValueOrDefault(patientNumber) ?? new() { curlevel = patientNumber };

    /// <summary>Saves the progress if it is the best so far.</summary>
    public void SaveLevelData(int patientNumber, int progress)
    {
        progress = Math.Clamp(progress, 0, 100);
        if (progress <= GetEarGameData(patientNumber).maxProgress) return;
        Data[patientNumber] = new() { curlevel = patientNumber, maxProgress = progress, isPassLevel = progress == 100 };
        SaveData();
    }

    /// <summary>Marks a patient as cured. The first time, grants the reward and returns it, so that it can be shown.</summary>
    public IReadOnlyList<RewardFlight> Pass(PatientConfig patient)
    {
        bool isFirstCure = !IsCured(patient.Level);
        SaveLevelData(patient.Level, progress: 100);
        if (!isFirstCure) return [];
        var reason = patient.Level == 1 ? ChangeReason.WinMiniGameFirstLevel : ChangeReason.MiniGame;
        return RewardFlight.Grant([new(patient.RewardID, patient.RewardNum)], reason);
    }

    public bool IsCured(int patientNumber) => GetEarGameData(patientNumber).isPassLevel;

    /// <summary>Whether the patient before the given one has been cured.</summary>
    public bool IsLastPassLEvel(int patientNumber) => patientNumber == 1 || IsCured(patientNumber - 1);

    /// <summary>Whether the player has cured the first patient.</summary>
    public bool IsOldPlayer() => IsCured(1);

    /// <summary>Whether the patient before this one is well and the player's level is high enough.</summary>
    public bool CanTreat(PatientConfig patient) => IsLastPassLEvel(patient.Level) && patient.UnLockNum <= UserModel.Instance.CurLevel;

    /// <summary>Whether the given player's level has unlocked a patient who has never been treated.</summary>
    bool HasNewPatient(int playerLevel) => Patients.Exists(patient => patient.UnLockNum <= playerLevel && GetEarGameData(patient.Level).maxProgress == 0);

    /// <summary>The number of the next patient to treat; the last one when all are well.</summary>
    public int GetEarLevel() => Patients.Find(patient => !IsCured(patient.Level))?.Level ?? Patients.Count;

    /// <summary>Players who know the clinic see with each win that a new patient waits there, or how far away the next one is.</summary>
    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        const string unlocked = "ID45";
        // The player's level rises only after this.
        int newLevel = UserModel.Instance.CurLevel + 1;
        int lastUnlock = PatientTable.Instance.GetLastUnLockProgress(), nextUnlock = PatientTable.Instance.GetCurNeedProgress();
        if (!IsOldPlayer()) yield break;
        if (HasNewPatient(newLevel)) yield return new("doctorscase", I18N.GetText(unlocked));
        else if (nextUnlock > lastUnlock) yield return new("doctorscase", $"{newLevel - lastUnlock}/{nextUnlock - lastUnlock}");
    }

    [Obsolete("Use IsCured")] public bool ispasslevel(int patientNumber) => IsCured(patientNumber);
}
