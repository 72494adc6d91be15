using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>Whether a part is built. The first state isn't used: parts that aren't offered yet also count as unlocked.</summary>
public enum HomeClothState { HomeClothState_NoUnLock, HomeClothState_UnLock, HomeClothState_Finshed }

/// <summary>A part of a home in a makeover.</summary>
public class HomeClothPart
{
    /// <summary>The part's position in the home, from 1.</summary>
    public int HomeIndex { get; set; }
    public HomeClothState State { get; set; }

    // Not used at present
    public int CurHomeStage { get; set; }
    public int HomeMaxStage { get; set; }
    public string[]? Spines { get; set; }
}

/// <summary>A reward of a makeover. <see cref="Step"/> is the number of parts built in the whole makeover that earns it.</summary>
public class AcitityRewardState
{
    public int HomeId { get; set; }
    public int Step { get; set; }
    public string? RewardListId { get; set; }
    /// <summary>Whether the player already has the reward.</summary>
    public bool IsRecived { get; set; }
}

/// <summary>The saved state of the current makeover.</summary>
public class HomeClothData
{
    /// <summary>Whether the introduction has been shown.</summary>
    public bool IsUnFirst { get; set; }
    public int CurStars { get; set; }
    /// <summary>Whether there is a makeover. False after one has ended until the next one begins.</summary>
    public bool IsUnLock { get; set; }
    /// <summary>When the makeover ends, in seconds since 1970.</summary>
    public long ResultTime { get; set; }
    /// <summary>Whether the player has started the makeover, so that levels contain stars for it.</summary>
    public bool IsStart { get; set; }
    /// <summary>The <see cref="HomeClothAcitityConfigDB.AcitityId"/> of the current or last makeover.</summary>
    public string? HomeClothAcitityId { get; set; }
    public int CurHomeId { get; set; }
    /// <summary>The current stage of a staged home, from 1.</summary>
    public int CurHomeStage { get; set; }
    /// <summary>Not used at present.</summary>
    public int CurHomeClothId { get; set; }
    /// <summary>The home's place in the makeover, from 1.</summary>
    public int CurHomeClothLv { get; set; }
    /// <summary>The group of parts that is offered now, from 1.</summary>
    public int CurSort { get; set; }
    /// <summary>The makeover's position in the order of all makeovers.</summary>
    public int CurAcititySortId { get; set; }
    /// <summary>
    /// The number of parts built in the whole makeover. <see cref="BuiltSteps"/> is the number in this home,
    /// <see cref="LastHomeProcess"/> that in the homes before it.
    /// </summary>
    public int CurProcess { get; set; }
    public int CurHomeProcess { get; set; }
    [JsonIgnore] public int BuiltSteps { get => CurHomeProcess; set => CurHomeProcess = value; }
    public int LastHomeProcess { get; set; }
    /// <summary>Not used at present.</summary>
    public int Step { get; set; }
    /// <summary>The number of rewards that the player has got in this home.</summary>
    public int BoxStage { get; set; }
    /// <summary>Not read at present.</summary>
    public bool IsOpen { get; set; }
    /// <summary>Whether the owner has told the makeover's story.</summary>
    public bool IsShowDialog { get; set; }
    /// <summary>The ids of the makeover's homes, in order.</summary>
    public List<int> HomeClothIdList { get; set; } = [];
    /// <summary>The parts that are offered now, by their positions. <see cref="CurHomeALLClothPart"/> has all parts of the home.</summary>
    public Dictionary<int, HomeClothPart> CurHomeClothPart { get; set; } = [];
    public Dictionary<int, HomeClothPart> CurHomeALLClothPart { get; set; } = [];
    public List<AcitityRewardState> AcitityRewardStateList { get; set; } = [];
}
