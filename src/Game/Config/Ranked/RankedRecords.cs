namespace Tumbletray.Game;

/// <summary>The arena opponent's pace in matches begun before pacing followed the score.</summary>
public class ArenaConfigDB
{
    public int Id { get; set; }
    public int MatchWeight { get; set; }
    public int[] ScoreTime { get; set; } = [];
    public int[] ScoreWeight { get; set; } = [];
    public int[] AddScore { get; set; } = [];
}

/// <summary>The arena opponent's pace, by the match's lean and by who leads.</summary>
public class ArenaAdvancedConfigDB
{
    public int ID { get; set; }
    /// <summary>Seconds to the next score while the player's own pace is unknown.</summary>
    public int FixedRefreshTime { get; set; }
    /// <summary>1 the player is to win the match, 2 to lose it.</summary>
    public int ScoreType { get; set; }
    /// <summary>1 the player is behind, 2 level, 3 ahead.</summary>
    public int ScoreCompare { get; set; }
    /// <summary>Lowest and highest factor on the player's own pace.</summary>
    public float[] RefreshTime { get; set; } = [];
    public int[] AddPercent { get; set; } = [];
    public int[] AddScore { get; set; } = [];
}

/// <summary>A cup of the weekly league: who rises, who falls, what everybody and the first three win.</summary>
public class WeekRankConfigDB
{
    public int ID { get; set; }
    public int UpRank { get; set; }
    public int DownRank { get; set; }
    public int[] RewardUpIds { get; set; } = [];
    public int[] RewardUpNums { get; set; } = [];
    public int[] RewardIds_1 { get; set; } = [];
    public int[] RewardNums_1 { get; set; } = [];
    public int[] RewardIds_2 { get; set; } = [];
    public int[] RewardNums_2 { get; set; } = [];
    public int[] RewardIds_3 { get; set; } = [];
    public int[] RewardNums_3 { get; set; } = [];
}

public class SkyRaceRewardConfigDB
{
    public int Key { get; set; }
    public int Rank { get; set; }
    public int[] RewardsList { get; set; } = [];
    public int[] RewardsCount { get; set; } = [];
    public int BoxPifu { get; set; }
}

/// <summary>A step of the star cup, in order.</summary>
public class StarCupConfigDB
{
    public int Rank { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}

/// <summary>A step of the racing star. Its <see cref="Rank"/> is its position from 0.</summary>
public class RacingStarConfigDB
{
    public int Rank { get; set; }
    public int Petrol { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}

/// <summary>A box of the great voyage, in rising order of the crew's finds.</summary>
public class NaviResuDB
{
    public string ModelName { get; set; } = "";
    public int ModelNum { get; set; }
    public List<PropsClass> PropsClass { get; set; } = [];
}

/// <summary>A stage of the car race.</summary>
public class RacingCarConfigDB
{
    public int ID { get; set; }
    public int PassLv { get; set; }
    public int PlayerCount { get; set; }
    /// <summary>Seconds the stage lasts.</summary>
    public int Time { get; set; }
    /// <summary>Stars a minute of the simulated racer.</summary>
    public float PreSroce { get; set; }
    public int[] PropID { get; set; } = [];
    public int[] PropNum { get; set; } = [];
}
