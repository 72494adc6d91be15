namespace Tumbletray.Game;

/// <summary>A contest event as seen by the parts and pages of its <see cref="EventHub"/>.</summary>
public interface IContest
{
    ContestData Record { get; }

    EventHub Hub { get; }

    /// <summary>Whether the player's round is running.</summary>
    bool IsOpen { get; }

    /// <summary>Whether the time of the player's round is up, but it isn't closed yet. Points can still be spent then.</summary>
    bool IsOver { get; }

    /// <summary>Seconds left in the player's round; 0 after its end, even if the next round is already running.</summary>
    long RoundSecondsLeft { get; }

    /// <summary>The player's score on the leaderboard.</summary>
    int Score { get; }

    void SaveData();
}

/// <summary>
/// Everything around the gameplay of an event in which all players compete: tasks that reward play all over the game, an album of items to
/// find, an exchange shop, packs, a leaderboard and its prizes. An event creates one hub (see <see cref="ContestEvent{T,D}"/>) and so gets
/// all pages for it, such as <see cref="UIContestTasks{T}"/>.
/// </summary>
public sealed class EventHub
{
    public required HubTheme Theme { get; init; }

    public required ContestTasks Tasks { get; init; }

    public required Album Album { get; init; }

    public required ExchangeShop Exchange { get; init; }

    public required EventPacks Packs { get; init; }

    public required ContestLeaderboard Leaderboard { get; init; }

    public required RoundSettlement RoundSettlement { get; init; }

    /// <summary>Whether there is anything to claim or to buy, which a red dot shows.</summary>
    public bool HasRedDot => Tasks.HasClaimableReward || Packs.HasFreeOrVideoPack || Album.SetsWithClaimableBox.Count > 0 || Exchange.HasAffordableOffer;
}

/// <summary>The look and the texts of an event's hub. Its pages are otherwise the same in all events.</summary>
/// <param name="PageSceneryName">The name of the pages' scenery in <see cref="Sceneries"/>.</param>
/// <param name="PopUpSceneName">The name of the <see cref="PopUpScene"/> that the pop-ups show.</param>
/// <param name="TitleId">The text ID of the event's name.</param>
public sealed record HubTheme(string PageSceneryName, string PopUpSceneName, Colour Colour, string TitleId)
{
    /// <summary>The pictures of the event's character, in a calm and in a happy mood.</summary>
    public required string CharacterPicture { get; init; }

    public required string HappyCharacterPicture { get; init; }

    /// <summary>
    /// The event's currencies: first the exchange points, then what pays for playing. The exchange page shows how much the player has of
    /// each.
    /// </summary>
    public required IReadOnlyList<RewardType> Currencies { get; init; }

    public required string AlbumTitleId { get; init; }

    /// <summary>The text ID of what the character says about tasks.</summary>
    public required string TasksTextId { get; init; }

    /// <summary>Returns the text ID of an album set's name. Null if the album has only one set.</summary>
    public Func<int, string>? NameIdOfSet { get; init; }

    /// <summary>Converts an item's level in the table to its rarity.</summary>
    public required Func<int, Rarity> RarityOf { get; init; }

    /// <summary>Returns the points that an item is worth, which the album shows instead of its name. Null if it shows names.</summary>
    public Func<IAlbumItem, int>? PointsOf { get; init; }

    /// <summary>Formats a score for the leaderboard.</summary>
    public Func<int, string> ScoreText { get; init; } = static score => I18N.FormatNumber(score);

    /// <summary>The name of the picture beside the scores.</summary>
    public required string ScorePicture { get; init; }

    /// <summary>
    /// The lines of the leaderboard's help: the name of a <see cref="PopUpScene"/>, the picture on it, and the text.
    /// </summary>
    public required (string SceneName, string Picture, string TextId)[] LeaderboardHelp { get; init; }

    /// <summary>Returns the text ID of a pack's name. The text has a placeholder for the number, unless the pack has a name of its own.</summary>
    public required Func<EventPack, string> NameIdOfPack { get; init; }
}

public enum Rarity { Common, Rare, Epic, Legendary }

/// <summary>The state of something that pays a reward.</summary>
public enum AwardStatus
{
    /// <summary>The goal hasn't been reached yet.</summary>
    UnderWay = 1,

    /// <summary>Ready to be claimed.</summary>
    InReceive,

    /// <summary>Already claimed.</summary>
    ReceiveOver,
}

public static class AwardStatuses
{
    extension(AwardStatus status)
    {
        public bool IsClaimable => status == AwardStatus.InReceive;

        public bool IsClaimed => status == AwardStatus.ReceiveOver;
    }
}
