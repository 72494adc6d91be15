/*
 * Replaces the chat's messages with made-up ones, so that views can show a filled chat without the
 * service. The method marks the chat as loaded and connected, empties the shared messages, adds
 * extraCount texts and then a fixed set with a notice, requests for lives and announcements. Views
 * are notified once, at the end.
 */
using Tumbletray.Sdk;

namespace Tumbletray.Game;

public sealed partial class TeamChat
{
    static readonly string[] sampleNames = ["Momo", "Ingrid", "Felix", "Valentina", "Otis", "Hugo", "安娜", "Ravi", "Lena"];

    /// <summary>Fills the chat with messages.</summary>
    internal void FillWithSamples(int extraCount = 0)
    {
        IsLoaded = true;
        IsConnected = true;
        messagesById.Clear();
        string ownId = PlayerData.Id;
        for (int i = 0; i < extraCount; i++)
        {
            // The ID and the name on the card both repeat after nine, so sender "1" is Ingrid each
            // time.
            string sender = i % 7 == 0 ? ownId : $"{i % 9}";
            // From 1 to 24 words, so that the rows have different heights.
            string text = string.Join(' ', Enumerable.Repeat("777", 1 + i * 7 % 24));
            Add(sender, new(CreateCard(i, text)));
        }
        Add("1", new QZSystemMessage(userId: "1", MsgTypes.MSG_NEW_MEMBER, text: "", CreateCard(1)));
        Add("2", new(CreateCard(2, "Good morning, camp!")));
        Add("3", new(CreateCard(3, "Level 212 is done at last! Keep two places of the tray free until the clock has come.")));
        Add(ownId, new(CreateCard(4, "Thanks, that helped :)")));
        Add(ownId, new QZHelpMessage(SharedRules.LivesHelpType, SharedRules.LivesPerRequest, CreateCard(4)) { Received = 2 });
        Add("5", new QZHelpMessage(SharedRules.LivesHelpType, SharedRules.LivesPerRequest, CreateCard(5)) { Received = 1 });
        Add("6", new(CreateCard(6, "", MessageInfo.TextType.VaultHeist)));
        Add("7", new(CreateCard(7, "", MessageInfo.TextType.Pass)));
        Add("8", new(CreateCard(8, "", MessageInfo.TextType.GiftOffer_1)));
        NotifyChanged();

        void Add(string sender, QZMessage message)
        {
            // Must be set before the MessageInfo is created, because its constructor compares the
            // sender with the player for IsSelf.
            message.fid = sender;
            // In milliseconds. Each message is a little later than the one before, which keeps them in order.
            message.ctime = (GameTime.Seconds - 9000) * 1000 + messagesById.Count;
            // Load replaces messages in this state, whereas it keeps those still being sent.
            message.msgState = MessageState.SEND_SUCCESS;
            messagesById[message.messageid] = new(message);
        }

        // The text goes into the JSON unescaped, so it must not contain quotes or backslashes.
        static string CreateCard(int index, string text = "", MessageInfo.TextType subject = MessageInfo.TextType.TEXT) => $$"""
            {
                "userName": "{{sampleNames[index % sampleNames.Length]}}", "userIcon": "{{index % 12 + 1}}",
                "Content": "{{text}}", "TextType": {{(int)subject}},
                "FrontNameSolt": {{index % 3}}, "HeadFrameIcon": {{index % 3}}, "UserBadge": 0
            }
            """;
    }
}
