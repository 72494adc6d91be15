/*
 * Runs QZGuildAgent against a FakeMessageServer, which plays the other end of the socket, and in
 * one test against a small web service that fails on demand. The player of the server makes the
 * calls and records what the game would be told as short lines such as "unsent 105 text", where
 * the number is the error code. What comes over the network needs WaitUntil before it is checked,
 * while refusals by the agent itself are there when the call returns. Tests shorten or lengthen
 * the time limits in SocketConfigs to choose which failure comes first.
 */
using System.Threading;
using System.Threading.Tasks;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk.Tests;

/// <summary>Tests the connection to the message server.</summary>
public class ConnectionTests
{
    [Fact]
    public void UnreachableServerIsTriedThreeTimes()
    {
        using var server = new FakeMessageServer();
        var player = server.Player;
        // The server gives up its port before the player connects, so every attempt is refused.
        server.StopListening();
        int failures = 0;
        player.Run(() => QZGuildAgent.setQZEvenCallBack((code, _, _) =>
        {
            if (code == GuildCode.EVEN_SOCKET_ERROR) failures++;
        }));
        player.Run(QZGuildAgent.startConnect);
        player.WaitUntil(() => player.Events.Count == 2);
        // Each attempt raises a socket error, but the game hears of a single failure after the
        // last one.
        Assert.Equal(3, failures);
        Assert.Equal(["start", "failed 204"], player.Events);

        // Without a team, the game doesn't even try.
        player.Run(QZGuildAgent.quitGuildInfo);
        player.Run(QZGuildAgent.startConnect);
        // The third event follows directly, with no other "start" before it.
        Assert.Equal("failed 304", player.Events[2]);
    }

    [Fact]
    public void PackagesArriveHoweverTheStreamIsSplit()
    {
        using var server = FakeMessageServer.StartWithPlayer();
        // One package has no content and the other none that can be read. Both must be skipped
        // without losing the place where the next package begins.
        byte[] emptyPackage = [0, 0], invalidPackage = FakeMessageServer.AddLength([255, 255]);
        byte[] stream =
        [
            .. FakeMessageServer.TextFromAnn("one"), .. emptyPackage, .. invalidPackage,
            .. FakeMessageServer.TextFromAnn("two"), .. FakeMessageServer.TextFromAnn("three"),
        ];
        // Parts of 7 bytes cut through lengths and contents alike; the pause makes it likely that
        // they are received one by one.
        foreach (byte[] part in stream.Chunk(7))
        {
            server.Write(part);
            Thread.Sleep(1);
        }
        // The opposite case: two packages in one write, the second with a length that doesn't fit
        // into one byte.
        server.Write([.. FakeMessageServer.TextFromAnn("four"), .. FakeMessageServer.TextFromAnn(new string('x', 300))]);
        server.Player.WaitUntil(() => server.Player.Messages.Count == 5);
        Assert.Equal(["one", "two", "three", "four"], server.Player.Messages.Select(message => message.content).SkipLast(1));
    }

    [Fact]
    public void MessagesForOthersAndInvalidOnesAreIgnored()
    {
        // The first two have the wrong team or none. The last two are for the player's team, but
        // their content lacks what their types need.
        Message[] messages =
        [
            new() { Type = 1, Tid = "old team", Content = "wrong team" },
            new() { Type = 1, Content = "to nobody" },
            new() { Type = 108, Tid = "t", Content = "{}" },
            new() { Type = 2, Tid = "t", Content = "{}" },
        ];
        using var server = FakeMessageServer.StartWithPlayer();
        foreach (var message in messages) server.SendPackage(SocketConfigs.PACKAGE_TYPE_MESSAGE, message);
        // The stream keeps its order, so once "end" has arrived the messages before it have been
        // handled, and being alone proves that they were dropped.
        server.Write(FakeMessageServer.TextFromAnn("end"));
        server.Player.WaitUntil(() => server.Player.Messages.Count > 0);
        Assert.Equal("end", Assert.Single(server.Player.Messages).content);
    }

    [Fact]
    public void OwnMessageFailsOnceAndMayStillBeConfirmedLater()
    {
        using var server = FakeMessageServer.StartWithPlayer();
        var player = server.Player;
        // Short enough for the message to fail before the server confirms it.
        player.Run(() => GuildHandler.Instance.SocketConfigs.MESSAGE_SEND_TIMEOUT = 100);
        player.Send("slow");
        var message = server.ReadMessage();
        Assert.Equal("me", message.Fid);
        Assert.Equal("t", message.Tid);
        Assert.Equal("t", message.GuildId);
        Assert.Equal("slow", message.Content);
        player.WaitUntil(() => player.Events.Contains("unsent 103 slow"));

        // From here on no message can run out of time, so the failures below come from the lost
        // connection: code 104 instead of 103.
        player.Run(() => GuildHandler.Instance.SocketConfigs.MESSAGE_SEND_TIMEOUT = int.MaxValue);
        server.Acknowledge(message);
        player.WaitUntil(() => player.Events.Contains("sent slow"));
        player.Send("lost");
        // Waits until the message has left the player; otherwise the disconnection could come
        // before it was sent.
        server.ReadMessage();
        server.Disconnect();
        player.WaitUntil(() => player.Events.Contains("lost"));
        player.Send("offline");
        // Comparing the whole list shows that no text is reported as unsent twice, and that
        // waiting messages fail before the loss is announced.
        Assert.Equal(
            ["start", "connected", "unsent 103 slow", "sent slow", "unsent 104 lost", "lost", "unsent 104 offline"], player.EventsSoFar());
    }

    /// <param name="code">The code with which the text is refused; 0 if it is sent.</param>
    [Theory]
    [InlineData(0, 105)]
    [InlineData(250, 0)]
    [InlineData(251, 105)]
    public void LengthOfTextsIsLimited(int length, int code)
    {
        using var server = FakeMessageServer.StartWithPlayer();
        string text = new string('x', length);
        server.Player.Send(text);
        // A refused text never reaches the server, so the event is checked at once. 250 letters
        // are the most that pass; none at all is refused with the same code as 251.
        if (code > 0) Assert.Contains($"unsent {code} {text}", server.Player.EventsSoFar());
        else Assert.Equal(text, server.ReadMessage().Content);
    }

    [Fact]
    public void EmoteThatFitsIntoNoPackageIsRefused()
    {
        using var server = FakeMessageServer.StartWithPlayer();
        // 70,000 letters exceed 65,535, the largest length that two bytes can hold.
        server.Player.Run(() => QZGuildAgent.sendEmoteMessage(new(new string('y', 70_000))));
        Assert.Contains(server.Player.EventsSoFar(), line => line.StartsWith("unsent 304 y"));
    }

    [Fact]
    public void HeartbeatsAreSentAndSilenceEndsTheConnection()
    {
        using var server = FakeMessageServer.StartWithPlayer();
        var player = server.Player;
        player.Run(() =>
        {
            // Heartbeats come quickly and the limit for silence is far longer, so one can be read
            // before the connection ends. The server never answers.
            GuildHandler.Instance.SocketConfigs.HEARTBEAT_MESSAGE_DURATION = 10;
            GuildHandler.Instance.SocketConfigs.HEARTBEAT_TIME_OUT = 1500;
        });
        var heartbeat = server.ReadPackage(SocketConfigs.PACKAGE_TYPE_HEARTBEAT);
        player.WaitUntil(() => player.Events.Contains("lost"));
        Assert.True(heartbeat.IsEmpty);
        Assert.True(player.Get(QZGuildAgent.isDisconnected));

        server.ConnectPlayer();
        player.Run(QZGuildAgent.closeConnection);
        // Closing on purpose adds no second "lost", unlike the silence before.
        Assert.Equal(["start", "connected", "lost", "start", "connected"], player.EventsSoFar());
    }

    [Fact]
    public void UnconfirmedGiftIsSentAgainWithTheSameId()
    {
        using var service = FuzzTests.StartService(out string address);
        List<string> giftIds = [];
        // A service that fails at the first gift and at everything that isn't a gift.
        Task.Run(async () =>
        {
            while (service.IsListening)
            {
                var call = await service.GetContextAsync();
                var body = new MemoryStream();
                await call.Request.InputStream.CopyToAsync(body);
                bool isGift = call.Request.Url!.AbsolutePath == "/v2/guild/message/send";
                // Noted before the answer is chosen, so the identifier of the refused gift is in
                // the list too.
                if (isGift) giftIds.Add(Message.Parser.ParseFrom(SignTools.simple_xor(body.ToArray(), "key")).Mid);
                // The first gift makes the count 1 and gets 500; the second makes it 2 and gets
                // 200.
                bool isAccepted = isGift && giftIds.Count != 1;
                call.Response.StatusCode = isAccepted ? 200 : 500;
                call.Response.Close();
            }
        });
        using var server = FakeMessageServer.StartWithPlayer(address);
        var request = new QZHelpMessage(2, 5, "") { fid = "ann" };
        var failed = server.Player.TryRequest(done => QZGuildAgent.responseHelper(request, 1, done));
        server.Player.Request(done => QZGuildAgent.responseHelper(request, 1, done));
        server.Player.Request(done => QZGuildAgent.responseHelper(request, 1, done));
        Assert.Equal(500, failed.Code);
        Assert.Equal(giftIds[0], giftIds[1]);
        // After the failure the same identifier is used again, so that a gift which did arrive can
        // be recognized. Once confirmed, the same request counts as a new gift.
        Assert.NotEqual(giftIds[1], giftIds[2]);
    }
}
