/*
 * Tests the chat connection of the SDK against a FakeTeam, and the repetition of a gift over HTTP.
 * The player notes events as text in Heard, in the order in which they come, and received chat
 * messages in Talk. Tests hand their actions to the player with Run or Say, wait with Until for
 * the effect, and then compare these lists. Several tests end with a marker message or a full list
 * of events to show that nothing else has happened.
 */
using System.Net;
using System.Threading;
using System.Threading.Tasks;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk.Tests;

public class LineTests
{
    [Fact]
    public void UnreachableServerIsTriedThreeTimes()
    {
        using var team = new FakeTeam();
        // The player already knows the port, but nobody listens there any more.
        team.Close();
        int events = 0;
        team.Player.Run(() => QZGuildAgent.setQZEvenCallBack((code, _, _) => events += code == GuildCode.EVEN_SOCKET_ERROR ? 1 : 0));
        team.Player.Run(QZGuildAgent.startConnect);
        team.Player.Until(() => team.Player.Heard.Count == 2);
        // Each of the three attempts raises an error event, but the player hears of a single
        // failure at the end.
        Assert.Equal((3, "start, failed 204"), (events, string.Join(", ", team.Player.Heard)));
        // Without a team, connecting is refused at once with 304, so no waiting is needed.
        team.Player.Run(QZGuildAgent.quitGuildInfo);
        team.Player.Run(QZGuildAgent.startConnect);
        Assert.Equal("failed 304", team.Player.Heard[2]);
    }

    [Fact]
    public void PackagesArriveHoweverTheStreamIsSplit()
    {
        using var team = new FakeTeam().Connected();
        // Between the texts are an empty package (length 0) and two bytes that aren't a valid
        // package. Both must be passed over without losing the start of the next one.
        byte[] bytes =
        [
            .. FakeTeam.Frame(FakeTeam.Text("one")), 0, 0, .. FakeTeam.Frame([255, 255]),
            .. FakeTeam.Frame(FakeTeam.Text("two")), .. FakeTeam.Frame(FakeTeam.Text("three")),
        ];
        // Parts of seven bytes cut through lengths and packages alike. The pause makes it likely
        // that they arrive separately.
        foreach (byte[] part in bytes.Chunk(7))
        {
            team.Write(part);
            Thread.Sleep(1);
        }
        // The opposite case: two packages in one write. The second is longer than 255 bytes, so
        // both bytes of its length count.
        team.Write([.. FakeTeam.Frame(FakeTeam.Text("four")), .. FakeTeam.Frame(FakeTeam.Text(new string('x', 300)))]);
        team.Player.Until(() => team.Player.Talk.Count == 5);
        Assert.Equal(["one", "two", "three", "four"], team.Player.Talk.Select(message => message.content).SkipLast(1));
    }

    [Fact]
    public void MessagesForOthersAndInvalidOnesAreIgnored()
    {
        using var team = new FakeTeam().Connected();
        foreach (var message in new Message[]
        {
            new() { Type = 1, Tid = "old team", Content = "wrong team" }, new() { Type = 1, Content = "to nobody" },
            new() { Type = 108, Tid = "t", Content = "{}" }, new() { Type = 2, Tid = "t", Content = "{}" },
        }) team.Write(FakeTeam.Frame(FakeTeam.Pack(SocketConfigs.PACKAGE_TYPE_MESSAGE, message)));
        // Arrives after the four messages above, so if it is alone in Talk, they have been
        // ignored.
        team.Write(FakeTeam.Frame(FakeTeam.Text("end")));
        team.Player.Until(() => team.Player.Talk.Count > 0);
        Assert.Equal("end", Assert.Single(team.Player.Talk).content);
    }

    [Fact]
    public void OwnMessageFailsOnceAndMayStillBeConfirmedLater()
    {
        using var team = new FakeTeam().Connected();
        // Short enough for the message to fail before the test confirms it.
        team.Player.Run(() => GuildHandler.Instance.SocketConfigs.MESSAGE_SEND_TIMEOUT = 100);
        team.Player.Say("slow");
        var message = team.ReadMessage();
        Assert.Equal(("me", "t", "t", "slow"), (message.Fid, message.Tid, message.GuildId, message.Content));
        team.Player.Until(() => team.Player.Heard.Contains("unsent 103 slow"));
        // From here on only the loss of the connection can make a message fail, so "lost" must get
        // 104 and not 103.
        team.Player.Run(() => GuildHandler.Instance.SocketConfigs.MESSAGE_SEND_TIMEOUT = int.MaxValue);
        team.Acknowledge(message);
        team.Player.Until(() => team.Player.Heard.Contains("sent slow"));
        team.Player.Say("lost");
        // Makes sure that the message has left the player and is waiting for its confirmation when
        // the connection ends.
        team.ReadMessage();
        team.HangUp();
        team.Player.Until(() => team.Player.Heard.Contains("lost"));
        team.Player.Say("offline");
        Assert.Equal(["start", "connected", "unsent 103 slow", "sent slow", "unsent 104 lost", "lost", "unsent 104 offline"],
            team.Player.Get(() => team.Player.Heard.ToArray()));
    }

    [Theory]
    [InlineData(0, 105)]
    [InlineData(250, 0)]
    [InlineData(251, 105)]
    public void LengthOfTextsIsLimited(int length, int code)
    {
        using var team = new FakeTeam().Connected();
        string text = new string('x', length);
        team.Player.Say(text);
        // The limit of 250 is inclusive: 250 characters are sent, while 0 and 251 are refused with
        // 105.
        if (code > 0) Assert.Contains($"unsent {code} {text}", team.Player.Get(() => team.Player.Heard.ToArray()));
        else Assert.Equal(text, team.ReadMessage().Content);
        // 70,000 characters exceed the 65,535 bytes that the two-byte length can express.
        team.Player.Run(() => QZGuildAgent.sendEmoteMessage(new(new string('y', 70_000))));
        Assert.Contains("unsent 304 y", string.Join(", ", team.Player.Get(() => team.Player.Heard.ToArray())));
    }

    [Fact]
    public void HeartbeatsAreSentAndSilenceEndsTheConnection()
    {
        using var team = new FakeTeam().Connected();
        team.Player.Run(() =>
        {
            // The fake server never answers a heartbeat, so after the first one the silence is
            // bound to reach the time limit.
            var times = GuildHandler.Instance.SocketConfigs;
            times.HEARTBEAT_MESSAGE_DURATION = 10;
            times.HEARTBEAT_TIME_OUT = 1500;
        });
        Assert.True(team.Read(SocketConfigs.PACKAGE_TYPE_HEARTBEAT).IsEmpty);
        team.Player.Until(() => team.Player.Heard.Contains("lost"));
        Assert.True(team.Player.Get(QZGuildAgent.isDisconnected));
        // The listener is still open and accepts a second connection. Closing it on purpose adds
        // no "lost" to the list.
        team.Connected().Player.Run(QZGuildAgent.closeConnection);
        Assert.Equal(["start", "connected", "lost", "start", "connected"], team.Player.Get(() => team.Player.Heard.ToArray()));
    }

    [Fact]
    public void UnconfirmedGiftIsSentAgainWithTheSameId()
    {
        string address = $"http://127.0.0.1:{FuzzTests.FreePort()}";
        using var service = new HttpListener { Prefixes = { address + "/" } };
        service.Start();
        List<string> gifts = [];
        Task.Run(async () =>
        {
            while (service.IsListening)
            {
                var call = await service.GetContextAsync();
                bool isGift = call.Request.Url!.AbsolutePath == "/v2/guild/message/send";
                var body = new MemoryStream();
                await call.Request.InputStream.CopyToAsync(body);
                // XOR with the same key undoes itself, so the function that encodes the body also
                // decodes it.
                if (isGift) gifts.Add(Message.Parser.ParseFrom(SignTools.simple_xor(body.ToArray(), "key")).Mid);
                // The first gift fails with 500 and later ones succeed. Requests to other
                // addresses get 500 as well.
                call.Response.StatusCode = isGift && gifts.Count != 1 ? 200 : 500;
                call.Response.Close();
            }
        });
        using var team = new FakeTeam(address).Connected();
        var request = new QZHelpMessage(2, 5, "") { fid = "ann" };
        ServiceResult Help() => team.Player.Do(call => QZGuildAgent.responseHelper(request, 1, call));
        Assert.Equal(500, Help().Code);
        Help().Ok();
        Help().Ok();
        // The second try repeats the id of the failed first one. After its success the same
        // request counts as a new gift and gets a new id.
        Assert.Equal(gifts[0], gifts[1]);
        Assert.NotEqual(gifts[1], gifts[2]);
    }
}
