namespace Tumbletray.Game;

/// <summary>
/// A racer's random picture. The last one in a list stands for the player and is never shown, because pages show the player's current
/// picture.
/// </summary>
public class RaceFace
{
    /// <summary>The index in the list.</summary>
    public int soltNum { get; set; }
    /// <summary>The number of the avatar.</summary>
    public string? IconName { get; set; }
    /// <summary>The number of the frame around the avatar; 0 for the plain one.</summary>
    public int IconFrame { get; set; }
}

/// <summary>
/// The state that the records of the lava path and the glacier quest share. Where a record uses another name, implement the member
/// explicitly: public members would be saved twice.
/// </summary>
public interface IRaceRecord
{
    /// <summary>
    /// Whether the player has been introduced to a round that isn't settled yet. This is also true before the player joins the race, and
    /// during the wait after a loss.
    /// </summary>
    bool IsTakingPart { get; set; }

    /// <summary>
    /// Whether the player is in the race. False during a level that counts, because that is saved as lost until it is won.
    /// </summary>
    bool IsRacing { get; set; }

    /// <summary>The player's step.</summary>
    int Step { get; set; }

    /// <summary>The step up to which the player has watched the race on its page.</summary>
    int SeenStep { get; set; }

    /// <summary>Whether the player has to wait after a loss.</summary>
    bool IsWaiting { get; set; }

    /// <summary>The seconds that the round had left when the wait began.</summary>
    long SecondsLeftAtLoss { get; set; }

    /// <summary>Whether the prize has been paid. The player can't race again in this round.</summary>
    bool HasPrize { get; set; }

    /// <summary>How many racers drop out in each group. There is a group for each step and for each boat.</summary>
    List<int> DropoutCounts { get; set; }

    /// <summary>The pictures of some racers, for display only. How many racers are left follows from <see cref="DropoutCounts"/>.</summary>
    IReadOnlyList<RaceFace> Faces { get; }

    /// <summary>Replaces the pictures by new, empty ones.</summary>
    void MakeFaces(int count);
}
