namespace Tumbletray.Game;

/// <summary>A racer's picture. The last one in a list is the player's.</summary>
public class RaceFace
{
    public int soltNum { get; set; }
    public string? IconName { get; set; }
    public int IconFrame { get; set; }
}

/// <summary>What the records of both races hold, though some of it under other names. Implement it explicitly: public members are saved.</summary>
public interface IRaceRecord
{
    /// <summary>The player knows the present round.</summary>
    bool IsMet { get; set; }

    /// <summary>A round runs for the player.</summary>
    bool IsOpen { get; set; }

    /// <summary>The player is among the racers; never while a level is played that counts.</summary>
    bool IsRacing { get; set; }

    /// <summary>Steps that the player has made, and those that he has seen.</summary>
    int CurProcess { get; set; }
    int LastProcess { get; set; }

    /// <summary>The player has lost and waits, since the round had so many seconds left.</summary>
    bool IsCd { get; set; }
    long WaitsFrom { get; set; }

    /// <summary>The prize has been paid: no more races in this round.</summary>
    bool IsRewardGet { get; set; }

    /// <summary>How many of the hundred each step costs.</summary>
    List<int> SubPlayer { get; set; }

    /// <summary>Some of the racers, for the eye. How many there really are, the plan says.</summary>
    IReadOnlyList<RaceFace> Faces { get; }

    void MakeFaces(int count);
}
