namespace Tumbletray.Game;

/// <summary>A patient of the touch mini-game: the model, how it is shown, and the ailments to treat.</summary>
public class EarGameConfigDB // alias PatientConfig
{
    /// <summary>The number of the patient; 1 is the first one.</summary>
    public int Level { get; set; }
    /// <summary>The player's level that unlocks the patient.</summary>
    public int UnLockNum { get; set; }
    /// <summary>The item that the player gets for the first cure.</summary>
    public int RewardID { get; set; }
    public int RewardNum { get; set; }
    /// <summary>The patient's name in <see cref="Patient.All"/>.</summary>
    public string ShowModelName { get; set; } = "";
    /// <summary>The name of the patient's final animation. The game doesn't use it.</summary>
    public string EndSpineName { get; set; } = "";
    /// <summary>The position (x, y, unused) and the scale at which the patient's entrance begins.</summary>
    public float[] ShowModelStartPos { get; set; } = [];
    public float StartScals { get; set; }
    /// <summary>The position (x, y, unused) and the scale at which the patient is treated.</summary>
    public float[] ShowModelEndPos { get; set; } = [];
    public float EndScals { get; set; }
    /// <summary>0 in every row. The game doesn't use it.</summary>
    public int ShowTaskState { get; set; }
    /// <summary>The ailments to treat, in order.</summary>
    public List<EarTargetMdl> EarTargetMdl { get; set; } = [];
}

/// <summary>An ailment to treat, or "mabu" for wiping the patient with a towel.</summary>
public class EarTargetMdl
{
    /// <summary>The name of the ailment in <see cref="Patient.Ailments"/>.</summary>
    public string ModelName { get; set; } = "";
    /// <summary>The number of steps that the treatment takes; 0 if the ailment isn't shown as a task.</summary>
    public int ModelNum { get; set; }
}
