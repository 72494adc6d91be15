using Newtonsoft.Json;
using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>The part of the team chat for announcements to the team, and for the gifts that they bring.</summary>
public sealed partial class TeamChat
{
    const float AnnouncementRetryDelay = 3;

    /// <summary>The key under which the IDs of unsent announcements are saved.</summary>
    const string AnnouncementsKey = "TeamNewsKey";

    readonly Dictionary<MessageInfo.TextType, QZMessage> announcements = [];

    /// <summary>Announces something to the team as soon as the service can be reached.</summary>
    public void Announce(MessageInfo.TextType subject)
    {
        if (!Guild.IsGuildMember()) return;
        announcements[subject] = CreateAnnouncement(subject);
        SaveAnnouncements();
        OpenConnection();
        SendAnnouncements();
    }

    static QZMessage CreateAnnouncement(MessageInfo.TextType subject)
    {
        string text = AnnouncerOf(subject)?.FallbackText(subject) ?? "";
        return new(PlayerCard.ForChat(text, (int)subject));
    }

    static ITeamNews? AnnouncerOf(MessageInfo.TextType subject) => Participants.All<ITeamNews>().FirstOrDefault(feature => feature.Announces(subject));

    void SaveAnnouncements()
    {
        var ids = announcements.ToDictionary(static announcement => announcement.Key, static announcement => announcement.Value.messageid);
        Host.Current.Store.SetString(AnnouncementsKey, JsonConvert.SerializeObject(ids));
    }

    /// <summary>Resumes the announcements that hadn't been sent when the game was closed.</summary>
    internal void ResumeAnnouncements()
    {
        foreach (var (subject, id) in ReadSaved<Dictionary<MessageInfo.TextType, string>>(AnnouncementsKey))
        {
            var announcement = CreateAnnouncement(subject);
            announcement.messageid = id;
            announcements.TryAdd(subject, announcement);
        }
        if (announcements.Count > 0) OpenConnection();
    }

    /// <summary>
    /// Sends all waiting announcements. A repeated announcement keeps its message ID, so that nobody gets its gift twice.
    /// </summary>
    void SendAnnouncements()
    {
        if (!IsConnected) return;
        foreach (var message in announcements.Values.ToList()) Send(message);
    }

    void OnAnnouncementSent(MessageInfo info)
    {
        announcements.Remove(info.Subject);
        SaveAnnouncements();
        DisconnectIfIdle();
        AnnouncerOf(info.Subject)?.OnSent(info.Subject);
    }

    /// <summary>Whether the player has claimed the gift of a message. Messages without a gift count as claimed.</summary>
    public bool IsGiftClaimed(MessageInfo info) => AnnouncerOf(info.Subject)?.IsGiftClaimed(info.Id) ?? true;

    /// <summary>Returns when the player claimed a message's gift, in seconds since 1970; null if that wasn't saved.</summary>
    internal static long? ClaimTimeOf(MessageInfo info) => AnnouncerOf(info.Subject)?.ClaimTimeOf(info.Id);

    /// <summary>Returns the gift that a message brings to each teammate. Without a gift, the amount is 0.</summary>
    public static ItemAmount GiftOf(MessageInfo info) => AnnouncerOf(info.Subject)?.GiftOf(info.Subject) ?? new(0, 0);

    /// <summary>Grants the gift of a message and returns it for the animation; null if there is nothing to claim.</summary>
    public RewardFlight? Claim(MessageInfo info)
    {
        if (!info.IsClaimable || AnnouncerOf(info.Subject) is not { } announcer) return null;
        announcer.ClaimGift(info.Id);
        return RewardFlight.Grant([GiftOf(info)], announcer.GiftReason)[0];
    }
}
