namespace Tumbletray.Game;

/// <summary>A home to decorate: a permanent one (10001 and up) or one of a makeover.</summary>
public class HomeConfigDB
{
    public int ID { get; set; }
    public int Level { get; set; }
    public string HomeName { get; set; } = "";
    /// <summary>How many builds complete the home.</summary>
    public int UnlockStarNum { get; set; }
    public string FileName { get; set; } = "";
    public string Icon_1 { get; set; } = "";
    public string Icon_2 { get; set; } = "";
    public int[] RewardsList { get; set; } = [];
    public int[] RewardsCount { get; set; } = [];
    /// <summary>Makeover: 1 is built in stages, anything else batch by batch.</summary>
    public int HomeType { get; set; }
    public int BgStage { get; set; }
    public int RoleStage { get; set; }
    public int HomeClothNum { get; set; }
}

/// <summary>A building step of a home, in building order.</summary>
public class HomesDB
{
    public string icon { get; set; } = "";
    public int HomeId { get; set; }
    public string Name { get; set; } = "";
    /// <summary>The step's position in its home, from 1 without gaps.</summary>
    public int AreaIndex { get; set; }
    /// <summary>Stars, one price for each stage.</summary>
    public int[] Cost { get; set; } = [];
    /// <summary>Makeover: the batch; in a staged home the part's own <see cref="AreaIndex"/>.</summary>
    public int Order { get; set; }
    /// <summary>-1 on the part that closes a stage.</summary>
    public int UnlockOrder { get; set; }
    public string Audio { get; set; } = "";
    public string Desc { get; set; } = "";
    public int MaxStage { get; set; }
    public string[] Spines { get; set; } = [];
    public string DialogId { get; set; } = "";
    public int DialogStage { get; set; }
    /// <summary>1: the speaker shows the look after the makeover.</summary>
    public int Pifu { get; set; }
}

/// <summary>The makeovers, one after another in file order.</summary>
public class HomeUnlockConfigDB
{
    public int Id { get; set; }
    public string AcitityId { get; set; } = "";
    public int HomeTime { get; set; }
}

/// <summary>A makeover's homes and the rewards on the way; the last three arrays stand side by side.</summary>
public class HomeClothAcitityConfigDB
{
    public string AcitityId { get; set; } = "";
    public int[] HomeIds { get; set; } = [];
    /// <summary>Builds over the whole makeover that earn each reward.</summary>
    public int[] RewardStage { get; set; } = [];
    /// <summary>The home of each reward, as a place in <see cref="HomeIds"/> from 1.</summary>
    public int[] stageArea { get; set; } = [];
    public string[] RewardListId { get; set; } = [];
    public string StartIcon { get; set; } = "";
    public string StartTitle { get; set; } = "";
    public string StartDes { get; set; } = "";
    /// <summary>What its owner says when the first home comes into sight.</summary>
    public string[] Story { get; set; } = ["ID1135", "ID1136", "ID1137"];
}
