/*
 * Checks how message contents are written as JSON and read back, without using a service. Deliver
 * copies the type and content of a sent message into a new Message and gives it to QZMessage.From,
 * so a field survives only if the text carries it. The other tests pin the exact text, give broken
 * content to From, and check the limit of a help request.
 */
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk.Tests;

public class MessageTests
{
    /// <summary>
    /// The data has names with quotes, a date that must stay a text, and a text that looks as if it were already escaped.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("{\"userName\":\"Ann \\\"the Nut\\\"\",\"userIcon\":\"3\"}")]
    [InlineData("2026-01-02T03:04:05Z")]
    [InlineData("a\\nb / c\nd")]
    public void ExtensionDataArrivesUnchanged(string extents)
    {
        var help = Deliver<QZHelpMessage>(new QZHelpMessage(3, 5, extents));
        Assert.Equal(3, help.HelpType);
        Assert.Equal(5, help.Target);
        Assert.Equal(0, help.Received);
        Assert.Equal(extents, help.ExtentInfo);

        var notice = Deliver<QZSystemMessage>(new QZSystemMessage("ann", 103, "has left", extents));
        Assert.Equal("ann", notice.SetUserid);
        Assert.Equal(103, notice.Type);
        Assert.Equal("has left", notice.ShowText);
        Assert.Equal(extents, notice.Extents);

        // The sender passes only its own id, so the join count must arrive as 1 and the user list
        // with that one entry.
        var invitation = Deliver<QZTeamMessage>(new QZTeamMessage(1, 3, "dig", 1700, "t1", "ann", extents));
        Assert.Equal(1, invitation.SendType);
        Assert.Equal(3, invitation.TeamCount);
        Assert.Equal(1, invitation.JoinCount);
        Assert.Equal("dig", invitation.ActivityId);
        Assert.Equal(1700, invitation.EndTime);
        Assert.Equal("t1", invitation.TeamId);
        Assert.Equal(extents, invitation.ExtentInfo);
        Assert.Equal(["ann"], invitation.TeamUserList);
    }

    [Fact]
    public void MessageContentsKeepTheirFormat()
    {
        // The extra data is escaped twice. First {"a":1} becomes {\"a\":1}; writing that as a JSON
        // string then escapes each backslash and each quote, which leaves three backslashes before
        // a quote.
        Assert.Equal("""{"type":1,"target":5,"received":0,"extentinfo":"{\\\"a\\\":1}"}""", new QZHelpMessage(1, 5, "{\"a\":1}").content);
        Assert.Equal("""{"sendType":2,"teamid":"t","activityid":"a","endtime":9,"teamcount":3,"joincount":1,"teamUserList":"u","extentinfo":""}""",
            new QZTeamMessage(2, 3, "a", 9, "t", "u", "").content);
    }

    /// <summary>
    /// Invalid messages of other players. Those that can't be shown are dropped; in the rest, invalid fields get their default values.
    /// </summary>
    [Theory]
    [InlineData(2, "", true)]
    [InlineData(2, "no JSON", true)]
    [InlineData(2, "[]", true)]
    [InlineData(2, "{}", false)]
    [InlineData(2, """{"type":1,"target":99999999999,"received":0}""", false)]
    [InlineData(2, """{"type":1,"target":{},"received":0}""", false)]
    [InlineData(202, """{"sendType":1}""", false)]
    [InlineData(100, """{"setUserId":null,"type":"103","showText":7}""", true)]
    [InlineData(4000000000, "text of a type from the future", true)]
    public void InvalidContentAffectsOnlyItsOwnMessage(uint type, string content, bool isShown)
    {
        // From returns null for a message to be dropped. The type 4000000000 is above
        // int.MaxValue, so it also covers a number that fits only a uint.
        var message = QZMessage.From(new Message { Type = type, Content = content });
        Assert.Equal(isShown, message is not null);
    }

    [Theory]
    [InlineData(2, 2, 4)]
    [InlineData(9, 3, 5)]
    [InlineData(-7, 0, 2)]
    [InlineData(int.MinValue, 0, 2)]
    [InlineData(int.MaxValue, 3, 5)]
    public void HelpCountsOnlyUpToTheRequestedAmount(int count, int applied, int received)
    {
        // Two of five lives have arrived, so three are open: Receive(9) applies 3 and ends at 5,
        // while Receive(-7) applies 0 and stays at 2. For int.MaxValue, a plain 2 + count would
        // overflow to a negative number.
        var request = new QZHelpMessage(1, 5, "") { Received = 2 };
        int actuallyApplied = request.Receive(count);
        Assert.Equal(applied, actuallyApplied);
        Assert.Equal(received, request.Received);
    }

    /// <summary>Returns a message as its receiver gets it.</summary>
    static T Deliver<T>(QZMessage message) where T : QZMessage => (T)QZMessage.From(new Message { Type = (uint)message.msgType, Content = message.content })!;
}
