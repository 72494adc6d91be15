namespace Tumbletray.Game;

/// <summary>A level of the touch mini-game: the patient's model, how it is shown, and the parts to treat, in order.</summary>
public class EarGameConfigDB
{
    public int Level { get; set; }
    /// <summary>The player's level that unlocks it.</summary>
    public int UnLockNum { get; set; }
    public int RewardID { get; set; }
    public int RewardNum { get; set; }
    public string ShowModelName { get; set; } = "";
    /// <summary>The name of the patient's final animation. The game doesn't use it.</summary>
    public string EndSpineName { get; set; } = "";
    public float[] ShowModelStartPos { get; set; } = [];
    public float StartScals { get; set; }
    public float[] ShowModelEndPos { get; set; } = [];
    public float EndScals { get; set; }
    /// <summary>0 in every row. The game doesn't use it.</summary>
    public int ShowTaskState { get; set; }
    public List<EarTargetMdl> EarTargetMdl { get; set; } = [];
}

/// <summary>A part of the model, or "mabu" for wiping it with a cloth.</summary>
public class EarTargetMdl
{
    public string ModelName { get; set; } = "";
    public int ModelNum { get; set; }
}
