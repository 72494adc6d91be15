using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>A message of the team's talk as it is shown. What others have sent may be anything: what can't be read is left out.</summary>
public sealed class MessageInfo
{
    /// <summary>What a line is about. The numbers travel.</summary>
    public enum TextType { TEXT, Pass, GiftOffer_1, GiftOffer_2, GiftOffer_3, VaultHeist }

    const int OfferLasts = 86400, ShownFor = 7 * 86400, LongestMonth = 31 * 86400;

    public MessageInfo(QZMessage message)
    {
        Message = message;
        IsSelf = message.fid == QZGuildAgentMgr.Instance.GetUserId;
        var card = PlayerCard.Read(message switch
        {
            QZHelpMessage help => help.ExtentInfo,
            QZSystemMessage notice => notice.Extents,
            _ => message.content,
        });
        UserName = card?.Text("userName") ?? "";
        Look = card is null ? PlayerLook.Plain : PlayerLook.On(card);
        if (message.msgType != MessageType.TEXT) return;
        Content = card is null ? message.content : card.Text("Content");
        Text = card is not null && Enum.IsDefined((TextType)card.Number("TextType")) ? (TextType)card.Number("TextType") : TextType.TEXT;
    }

    public QZMessage Message { get; }

    public string Id => Message.messageid;

    public string UserName { get; }

    public PlayerLook Look { get; }

    public string Content { get; } = "";

    public TextType Text { get; }

    /// <summary>When it was written, in seconds.</summary>
    public long Time => Message.ctime / 1000;

    /// <summary>How much room its text takes, once somebody has measured it.</summary>
    internal Vector2 TextSize { get; set; }

    public bool IsSelf { get; }

    /// <summary>Null for all but requests for lives.</summary>
    public QZHelpMessage? Help => Message as QZHelpMessage;

    /// <summary>Lives that are still missing.</summary>
    public int Missing => Help is { } help ? Math.Max(help.Target - help.Received, 0) : 0;

    /// <summary>The text for something that happened in the team, which needs the name; null when it needs no telling.</summary>
    public string? NoticeId => (Message as QZSystemMessage)?.Type switch
    {
        MsgTypes.MSG_NEW_MEMBER or MsgTypes.MSG_APPLY_GUILD => "ID642",
        MsgTypes.MSG_REMOVE_MEMBER or MsgTypes.MSG_QUIT_GUILD => "ID643",
        MsgTypes.MSG_TRANSFER_GUILD => "ID34950",
        _ => null,
    };

    /// <summary>Brings something to those who claim it.</summary>
    public bool IsGift => Text is >= TextType.Pass and <= TextType.GiftOffer_3;

    /// <summary>How long a gift can still be claimed; the season pass's as long as it is shown.</summary>
    public long SecondsLeft => Text == TextType.Pass ? 1 : Time + OfferLasts - GameTime.Seconds;

    /// <summary>Something to claim waits for the player.</summary>
    public bool IsPending => IsGift && !IsSelf && SecondsLeft > 0 && !TeamChat.Instance.IsRecived(this);

    /// <summary>Whatever it says, it is never shown again.</summary>
    internal static bool IsPast(QZMessage message) => GameTime.Seconds - message.ctime / 1000 > LongestMonth;

    /// <summary>Old messages go, and so do those that were never sent.</summary>
    internal bool IsShown(long now)
    {
        if (Message.msgState == MessageState.SEND_FAILED) return false;
        bool isKnown = Message.msgType switch
        {
            MessageType.TEXT => true,
            MessageType.SUPPORT_REQUEST => Missing > 0,
            MessageType.SYSTEM => NoticeId is not null,
            _ => false,
        };
        if (!isKnown) return false;
        if (Text != TextType.Pass) return now - Time < ShownFor;
        // It belongs to its season, which is a month.
        var (then, today) = (VanteoSdkManager.NumToTime(Time), GameTime.UtcNow);
        return (then.Year, then.Month) == (today.Year, today.Month)
            && (!TeamChat.Instance.IsRecived(this) || now - PassModel.Instance.Data.MessageTime.GetValueOrDefault(Id, now) <= ShownFor);
    }
}
