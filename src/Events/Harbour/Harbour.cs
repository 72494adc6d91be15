namespace Tumbletray.Game;

/// <summary>An event with a harbour, as the parts and pages of that harbour see it.</summary>
public interface IContest
{
    ContestData Record { get; }

    Harbour Harbour { get; }

    /// <summary>A round runs in which the player takes part.</summary>
    bool IsOpen { get; }

    /// <summary>The player's round is over and not settled: what was won can still be spent.</summary>
    bool IsOver { get; }

    /// <summary>Of the player's round, not of the next one.</summary>
    long RoundLeft { get; }

    /// <summary>What counts on the board.</summary>
    int Score { get; }

    void SaveData();
}

/// <summary>
/// What lies around the play of an event in which all players compete: tasks that pay for deeds all over the game, an album of finds,
/// an exchange for points, packs, a board and the prizes for its places. An event builds one of its tables
/// (see <see cref="ContestEvent{T,D}"/>) and has its pages by that: <see cref="UIContestTasks{T}"/> and its neighbours.
/// </summary>
public sealed class Harbour
{
    public required HarbourLook Look { get; init; }

    public required TaskLadders Tasks { get; init; }

    public required Album Album { get; init; }

    public required ExchangeShop Exchange { get; init; }

    public required EventPacks Packs { get; init; }

    public required ContestBoard Board { get; init; }

    public required ContestEnd End { get; init; }

    /// <summary>Something can be taken or bought.</summary>
    public bool HasNews => Tasks.HasPrize || Packs.HasFree || Album.FullSets.Count > 0 || Exchange.HasAffordable;
}

/// <summary>The same pages in another world.</summary>
/// <param name="Place">Whose scenery (<see cref="Moods"/>) they have.</param>
/// <param name="Stage">The place (<see cref="Stage"/>) of its pop-ups.</param>
/// <param name="TitleId">The event's name.</param>
public sealed record HarbourLook(string Place, string Stage, Colour Colour, string TitleId)
{
    /// <summary>Who lives there and has something to say, calm and glad.</summary>
    public required string Keeper { get; init; }

    public required string GladKeeper { get; init; }

    /// <summary>What is exchanged, then what is played with: their pictures hang from the exchange's upper edge.</summary>
    public required IReadOnlyList<RewardType> Purse { get; init; }

    public required string AlbumId { get; init; }

    /// <summary>What the keeper says about tasks.</summary>
    public required string TasksId { get; init; }

    /// <summary>The names of the album's sets, where there are several.</summary>
    public Func<int, string>? SetNameId { get; init; }

    /// <summary>How rare a find is, by its level in the table.</summary>
    public required Func<int, Rarity> RarityOf { get; init; }

    /// <summary>Points that a find is worth, which are written below it in place of its name.</summary>
    public Func<IAlbumThing, int>? WorthOf { get; init; }

    /// <summary>As the board writes it.</summary>
    public Func<int, string> ScoreText { get; init; } = static score => I18N.Amount(score);

    /// <summary>What the board counts.</summary>
    public required string ScoreThing { get; init; }

    /// <summary>Explains the board.</summary>
    public required (string Place, string Thing, string TextId)[] BoardHelp { get; init; }

    /// <summary>What packs are called, with their number; one that has a name of its own goes without.</summary>
    public required Func<EventPack, string> PackNameId { get; init; }
}

public enum Rarity { Common, Rare, Epic, Legendary }

/// <summary>How something stands that brings a reward.</summary>
public enum AwardStatus { UnderWay = 1, InReceive, ReceiveOver }
