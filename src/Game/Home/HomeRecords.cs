using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>A home to decorate. IDs from 10001 to 10006 are the permanent homes; those from 20001 belong to makeovers.</summary>
public class HomeConfigDB
{
    public int ID { get; set; }
    /// <summary>The number of a permanent home, from 1.</summary>
    public int Level { get; set; }
    public string HomeName { get; set; } = "";
    public int UnlockStarNum { get; set; }
    /// <summary>The number of building steps that complete the home.</summary>
    [JsonIgnore] public int StepCount { get => UnlockStarNum; set => UnlockStarNum = value; }
    public string FileName { get; set; } = "";
    // Not used at present
    public string Icon_1 { get; set; } = "";
    public string Icon_2 { get; set; } = "";

    /// <summary>For permanent homes: the ids of the items in the chest of a complete home. <see cref="RewardsCount"/> has their amounts.</summary>
    public int[] RewardsList { get; set; } = [];
    public int[] RewardsCount { get; set; } = [];
    /// <summary>For makeovers: 1 if the home is repaired in several stages, any other value if it is built group by group.</summary>
    public int HomeType { get; set; }
    /// <summary>In a home with several stages: the stage with which the surroundings get their new look.</summary>
    public int BgStage { get; set; }
    /// <summary>The same for the owner.</summary>
    public int RoleStage { get; set; }
    /// <summary>The number of parts. Not used at present.</summary>
    public int HomeClothNum { get; set; }
}

/// <summary>A building step, which builds or repairs one part of a home. The steps are in building order.</summary>
public class HomesDB
{
    /// <summary>Not used at present.</summary>
    public string icon { get; set; } = "";
    public int HomeId { get; set; }
    public string Name { get; set; } = "";
    /// <summary>The step's position in its home, from 1 without gaps.</summary>
    public int AreaIndex { get; set; }
    /// <summary>The prices in stars, one for each stage.</summary>
    public int[] Cost { get; set; } = [];
    /// <summary>
    /// For makeovers: the group to which the part belongs. In a home with several stages, this is the part's own <see cref="AreaIndex"/>.
    /// </summary>
    public int Order { get; set; }
    /// <summary>-1 for the part that ends a stage, 0 for all others.</summary>
    public int UnlockOrder { get; set; }
    /// <summary>The sound of the work.</summary>
    public string Audio { get; set; } = "";
    /// <summary>What the step is about. Not used at present.</summary>
    public string Desc { get; set; } = "";
    /// <summary>The number of stages in which the part is worked on.</summary>
    public int MaxStage { get; set; }
    /// <summary>The names of the part's models. Not used at present.</summary>
    public string[] Spines { get; set; } = [];
    /// <summary>The text ID of what is said after the stage <see cref="DialogStage"/> of this part. Empty if nothing is said.</summary>
    public string DialogId { get; set; } = "";
    public int DialogStage { get; set; }
    /// <summary>1 if the speaker looks as after the makeover.</summary>
    public int Pifu { get; set; }
}

/// <summary>The makeovers, in the order in which they take turns.</summary>
public class HomeUnlockConfigDB
{
    public int Id { get; set; }
    public string AcitityId { get; set; } = "";
    /// <summary>The duration in days.</summary>
    public int HomeTime { get; set; }
}

/// <summary>
/// A makeover with its homes and its rewards. <see cref="RewardStage"/>, <see cref="stageArea"/> and <see cref="RewardListId"/> have one
/// entry for each reward.
/// </summary>
public class HomeClothAcitityConfigDB
{
    public string AcitityId { get; set; } = "";
    public int[] HomeIds { get; set; } = [];
    /// <summary>For each reward, the number of parts that have to be built in the whole makeover.</summary>
    public int[] RewardStage { get; set; } = [];
    /// <summary>For each reward, the position of its home in <see cref="HomeIds"/>, from 1.</summary>
    public int[] stageArea { get; set; } = [];
    public string[] RewardListId { get; set; } = [];
    public string StartIcon { get; set; } = "";
    public string StartTitle { get; set; } = "";
    public string StartDes { get; set; } = "";
    /// <summary>The text IDs of what the owner says when the player first sees the home.</summary>
    public string[] Story { get; set; } =
    [
        "ID1135", // Oh my, look at this place!
        "ID1136", // It has seen better days. And it would love to see some again.
        "ID1137", // Win levels, bring stars, and we’ll make it shine together!
    ];
}
