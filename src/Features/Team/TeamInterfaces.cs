namespace Tumbletray.Game;

// The interfaces through which a feature takes part in teams. As with Interfaces.cs, implementing one is enough.

/// <summary>An event that is played for a team. The player's progress in it belongs to that team.</summary>
public interface ITeamEvent
{
    /// <summary>Whether the event is running and the player would lose something in it by leaving the team.</summary>
    bool HasProgressToLose { get; }

    /// <summary>A button on the team page that also opens the event, or null.</summary>
    HallButtonInfo? TeamButton => null;

    /// <summary>
    /// Called before the player is asked whether to leave the team. It is the last chance to save the team for which the event was played.
    /// </summary>
    void SaveTeamId() { }

    /// <summary>
    /// Called when the player has left or joined a team. Leaving a team ends the running round for the player, even if another team follows.
    /// </summary>
    /// <param name="hasLeft">True after leaving a team, false after joining one.</param>
    void OnTeamChanged(bool hasLeft);
}

/// <summary>
/// A feature that announces something in the team chat, with messages on subjects of its own (<see cref="TeamChat.Announce"/>).
/// A message can bring each member of the team a gift.
/// </summary>
public interface ITeamNews
{
    bool Announces(MessageInfo.TextType subject);

    /// <summary>The text for versions of the game that don't know this subject.</summary>
    string FallbackText(MessageInfo.TextType subject);

    void OnSent(MessageInfo.TextType subject);

    ItemAmount? GiftOf(MessageInfo.TextType subject) => null;

    /// <summary>The reason under which statistics list the gift.</summary>
    ChangeReason GiftReason => default;

    /// <summary>Whether the player has claimed the gift of another member's message.</summary>
    bool IsGiftClaimed(string messageId) => true;

    /// <summary>When the player claimed that gift, in seconds since 1970; null if this isn't saved.</summary>
    long? ClaimTimeOf(string messageId) => null;

    void ClaimGift(string messageId) { }
}
