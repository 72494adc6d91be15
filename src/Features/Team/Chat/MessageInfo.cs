using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>A message of the team chat, prepared to be shown. Unreadable parts of messages from other players are left out.</summary>
public sealed class MessageInfo
{
    /// <summary>The subject of a message. The numbers are sent to other players, so they must not change.</summary>
    public enum TextType
    {
        /// <summary>A text that the player has written.</summary>
        TEXT,

        /// <summary>The player has bought the golden pass, which brings each teammate a gift.</summary>
        Pass,

        // The player has bought one of the three team packs, which bring each teammate a gift.
        GiftOffer_1,
        GiftOffer_2,
        GiftOffer_3,

        /// <summary>The player has finished all of the day's tasks in a team event.</summary>
        VaultHeist,
    }

    // In seconds
    const long ClaimSeconds = TimeSpan.SecondsPerDay, VisibleSeconds = 7 * TimeSpan.SecondsPerDay, LongestMonth = 31 * TimeSpan.SecondsPerDay;

    public MessageInfo(QZMessage message)
    {
        Message = message;
        IsSelf = message.fid == PlayerData.Id;
        // The card with the sender's name and look. The card of a text message also contains the text.
        string senderCard = message switch
        {
            QZHelpMessage help => help.ExtentInfo,
            QZSystemMessage notice => notice.Extents,
            _ => message.content,
        };
        var card = PlayerCard.Read(senderCard);
        UserName = card?.Text("userName") ?? "";
        Look = card is null ? PlayerLook.Plain : PlayerLook.FromCard(card);
        if (message.msgType != MessageType.TEXT) return;
        if (card is null)
        {
            // The text was sent without a card.
            Content = message.content;
            return;
        }
        Content = card.Text("Content");
        var subject = (TextType)card.Number("TextType");
        Subject = Enum.IsDefined(subject) ? subject : TextType.TEXT;
    }

    public QZMessage Message { get; }

    public string Id => Message.messageid;

    public string UserName { get; }

    public PlayerLook Look { get; }

    /// <summary>
    /// What the player has written. In an announcement, this is a text for versions of the game that don't know its subject.
    /// </summary>
    public string Content { get; } = "";

    public TextType Subject { get; }

    /// <summary>When the message was written, in seconds since 1970.</summary>
    public long SentTime => Message.ctime / 1000;

    /// <summary>The size of the text once it has been measured; zero before.</summary>
    internal Vector2 TextSize { get; set; }

    /// <summary>Whether the player at this machine has sent the message.</summary>
    public bool IsSelf { get; }

    /// <summary>The request for lives; null for any other message.</summary>
    public QZHelpMessage? Help => Message as QZHelpMessage;

    /// <summary>The number of lives that are still missing.</summary>
    public int MissingLives => Help is { } help ? Math.Max(help.Target - help.Received, 0) : 0;

    /// <summary>
    /// The text ID of a notice, for example for "Momo joined the team." The name is the text's argument. Null for other messages and for notices
    /// that aren't shown.
    /// </summary>
    public string? NoticeId => (Message as QZSystemMessage)?.Type switch
    {
        MsgTypes.MSG_NEW_MEMBER or MsgTypes.MSG_APPLY_GUILD => "ID642", // {0} joined the team.
        MsgTypes.MSG_REMOVE_MEMBER or MsgTypes.MSG_QUIT_GUILD => "ID643", // {0} left the team.
        MsgTypes.MSG_TRANSFER_GUILD => "ID34950", // {0} leads the team now.
        _ => null,
    };

    /// <summary>Whether the message brings a gift that teammates can claim.</summary>
    public bool IsGift => Subject is >= TextType.Pass and <= TextType.GiftOffer_3;

    /// <summary>
    /// How many seconds are left to claim the gift. Gifts from a golden pass can be claimed as long as they are shown, so the value is
    /// always 1.
    /// </summary>
    public long SecondsLeft => Subject == TextType.Pass ? 1 : SentTime + ClaimSeconds - GameTime.Seconds;

    /// <summary>Whether there is a gift that the player can claim now.</summary>
    public bool IsClaimable => IsGift && !IsSelf && SecondsLeft > 0 && !TeamChat.Instance.IsGiftClaimed(this);

    /// <summary>Whether a message is so old that the chat never shows it again. Even gifts from a golden pass are hidden after a month.</summary>
    internal static bool IsExpired(QZMessage message) => GameTime.Seconds - message.ctime / 1000 > LongestMonth;

    /// <summary>Whether the chat shows the message. Old messages and those that couldn't be sent are hidden.</summary>
    internal bool IsVisible()
    {
        if (Message.msgState == MessageState.SEND_FAILED) return false;
        bool hasContent = Message.msgType switch
        {
            MessageType.TEXT => true,
            MessageType.SUPPORT_REQUEST => MissingLives > 0,
            MessageType.SYSTEM => NoticeId is not null,
            _ => false,
        };
        if (!hasContent) return false;
        long now = GameTime.Seconds;
        if (Subject != TextType.Pass) return now - SentTime < VisibleSeconds;
        // Gifts from a golden pass are shown until the end of the calendar month in which they were sent. Claimed ones disappear after
        // seven days.
        var sent = Schedule.NumToTime(SentTime);
        var today = GameTime.UtcNow;
        bool isFromThisMonth = sent.Year == today.Year && sent.Month == today.Month;
        if (!isFromThisMonth) return false;
        if (!TeamChat.Instance.IsGiftClaimed(this)) return true;
        // A gift without a saved time counts as just claimed.
        long claimTime = TeamChat.ClaimTimeOf(this) ?? now;
        return now - claimTime <= VisibleSeconds;
    }
}
