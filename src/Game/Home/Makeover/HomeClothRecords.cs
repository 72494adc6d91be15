namespace Tumbletray.Game;

public enum HomeClothState { HomeClothState_NoUnLock, HomeClothState_UnLock, HomeClothState_Finshed }

/// <summary>A part of a home that is made over.</summary>
public class HomeClothPart
{
    /// <summary>Its place in the home.</summary>
    public int HomeIndex { get; set; }
    public HomeClothState State { get; set; }
    public int CurHomeStage { get; set; }
    public int HomeMaxStage { get; set; }
    /// <summary>Looks before, during and after the work.</summary>
    public string[]? Spines { get; set; }
}

/// <summary>A reward on the way through a makeover: its home and its step there.</summary>
public class AcitityRewardState
{
    public int HomeId { get; set; }
    public int Step { get; set; }
    public string? RewardListId { get; set; }
    public bool IsRecived { get; set; }
}

/// <summary>The makeover that is going on: some homes, decorated for a time.</summary>
public class HomeClothData
{
    /// <summary>The introduction has been shown.</summary>
    public bool IsUnFirst { get; set; }
    public int CurStars { get; set; }
    /// <summary>There is a makeover; false when the last one is over.</summary>
    public bool IsUnLock { get; set; }
    public long ResultTime { get; set; }
    public bool IsStart { get; set; }
    public string? HomeClothAcitityId { get; set; }
    public int CurHomeId { get; set; }
    /// <summary>Of the part in work, from 1.</summary>
    public int CurHomeStage { get; set; }
    public int CurHomeClothId { get; set; }
    /// <summary>The home's place in the makeover, from 1.</summary>
    public int CurHomeClothLv { get; set; }
    /// <summary>The batch of parts in work, from 1.</summary>
    public int CurSort { get; set; }
    /// <summary>Place of the makeover among all.</summary>
    public int CurAcititySortId { get; set; }
    /// <summary>Steps done in the whole makeover, in this home and in those before it.</summary>
    public int CurProcess { get; set; }
    public int CurHomeProcess { get; set; }
    public int LastHomeProcess { get; set; }
    public int Step { get; set; }
    public int BoxStage { get; set; }
    public bool IsOpen { get; set; }
    public bool IsShowDialog { get; set; }
    public List<int> HomeClothIdList { get; set; } = [];
    /// <summary>The parts of the batch, then those of the whole home, by their places.</summary>
    public Dictionary<int, HomeClothPart> CurHomeClothPart { get; set; } = [];
    public Dictionary<int, HomeClothPart> CurHomeALLClothPart { get; set; } = [];
    public List<AcitityRewardState> AcitityRewardStateList { get; set; } = [];
}
