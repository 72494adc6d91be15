/*
 * Feeds damaged data to the SDK in two ways, as packages on the message connection and as bodies
 * of HTTP answers, and checks that it keeps working. Both tests start from well-formed data, pick
 * from it with Any and spoil it with Damage. All choices come from one seeded Random, and xUnit
 * creates a new instance for each test, so each test starts the sequence anew.
 */
using System.Net;
using System.Net.Sockets;
using System.Threading.Tasks;
using Com.Calvaro.Guild.P;
using Google.Protobuf;

namespace Tumbletray.Sdk.Tests;

/// <summary>
/// Tests the SDK with a service that returns random nonsense. The environment variable FUZZ sets the number of answers and packages, for
/// example to 300000.
/// </summary>
public class FuzzTests
{
    /// <summary>
    /// A missing or unreadable number gives 3000.
    /// </summary>
    static readonly int repetitions = int.TryParse(Environment.GetEnvironmentVariable("FUZZ"), out int count) ? count : 3000;

    /// <summary>Uses the seed of all tests, so that a failure can be repeated.</summary>
    readonly Random random = new(int.TryParse(Environment.GetEnvironmentVariable("SEED"), out int seed) ? seed : 1);

    /// <summary>
    /// Must stay above the replies, whose initializer reads it: static fields are initialized in
    /// the order of the text, so further down it would still be null there.
    /// </summary>
    static readonly string[] contents =
    [
        "Hello", "", "{}", "[", "{\"messageId\":\"m1\",\"count\":\"2\"}", "{\"messageId\":\"m2\",\"count\":-1,\"teamtid\":\"ann\",\"endtime\":9}",
        new QZHelpMessage(1, 5, "{}").content, new QZSystemMessage("ann", 103, "", "{}").content,
        new QZTeamMessage(1, 3, "a", 9, "t", "ann", "").content,
    ];

    [Fact]
    public void ConnectionSurvivesInvalidPackages()
    {
        using var server = FakeMessageServer.StartWithPlayer();
        uint[] packageTypes = [4, 5, 6, 7, 100];
        uint[] messageTypes = [1, 2, 3, 100, 108, 110, 202, 210, 10001, uint.MaxValue];
        for (int i = 0; i < repetitions; i++)
        {
            // With only five ids, the same id comes up again and again, so repeated messages are
            // tested as well.
            var message = new Message
            {
                Type = Any(messageTypes), Mid = $"m{random.Next(5)}", Fid = Any("ann", "me", ""), Tid = Any("t", "me", "x"), GuildId = "t",
                Content = Any(contents), Ctime = (ulong)random.NextInt64(),
            };
            // About one package in five carries a reply instead. The package type is drawn
            // separately, so type and data often don't match.
            IMessage data = random.Next(5) == 0 ? new MessageReply { Mid = message.Mid, Type = message.Type } : message;
            byte[] package = FakeMessageServer.CreatePackage(Any(packageTypes), data);
            // The length is added after the damage and therefore fits the damaged bytes. Otherwise
            // the reader would lose the start of the next package, and the later ones would test
            // little.
            server.Write(FakeMessageServer.AddLength(Damage(package)));
        }
        // The stream keeps its order, so this intact message can arrive only if the connection has
        // got past everything before it.
        server.Write(FakeMessageServer.TextFromAnn("still here"));
        server.Player.WaitUntil(() => server.Player.Messages.Exists(message => message.content == "still here"));
        Assert.NotNull(server.Player.LoadHistory());
    }

    [Fact]
    public void EveryCallIsAnsweredOnceWhateverTheServiceReturns()
    {
        using var service = StartService(out string address);
        // Answers any request with any reply, whatever was asked for. Closing the listener makes
        // the pending GetContextAsync fail, which ends the task.
        Task.Run(async () =>
        {
            while (service.IsListening)
            {
                var call = await service.GetContextAsync();
                call.Response.StatusCode = random.Next(20) == 0 ? random.Next(200, 999) : 200;
                byte[] body = SignTools.simple_xor(Damage(Any(replies).ToByteArray()), "key");
                call.Response.Close(body, willBlock: true);
            }
        });
        using var player = new TestPlayer("me", new("key", false) { HOST_RELEASE = address });
        int sentCount = 0, answerCount = 0;
        player.Run(() => QZGuildAgent.setMyGuild(new() { Id = "t", OwnerId = "me" }));
        // Calls go out in whole rounds of twelve, and a round starts only when the last one is
        // answered. A setting of 100 therefore makes 9 rounds, or 108 calls.
        while (sentCount < repetitions)
        {
            sentCount += calls.Length;
            player.Run(() =>
            {
                foreach (var call in calls) call(() => answerCount++);
            });
            // Waits for "at least", so that a surplus answer doesn't block the loop but makes the
            // comparison below fail.
            player.WaitUntil(() => answerCount >= sentCount);
        }
        Assert.Equal(sentCount, player.Get(() => answerCount));
    }

    static readonly IMessage[] replies =
    [
        new GuildInfo { Id = "t", Name = "Team", OwnerId = "me", Level = 3, Type = 1 },
        new Player { UserId = "me", GuildId = "t", Role = 2, Level = 40 },
        new GuildGetMembersResponse { Member = { new Player { UserId = "me", Role = 2 }, new Player { UserId = "ann", Level = 7 } } },
        new MessageListResponse
        {
            List =
            {
                contents.Select((content, i) => new Message
                {
                    Mid = $"m{i}", Tid = "t", Fid = "ann", Type = (uint)(108 + i % 4), Content = content, Ctime = 5,
                }),
            },
        },
        new FetchTeamListActivityResp
        {
            List = { new FetchTeamListActivityResp.Types.Team { TeamPlayerList = { new PlayerActivity { Uid = "ann", Score = -1 } } } },
        },
        new GuildCreateResponse { GuildId = "t" },
        new GuildRankHistoryResp { List = { new HistoryRankInfo { EndTime = 1, List = { new GuildRankInfo { Id = "t" } } } } },
    ];

    /// <summary>
    /// Each entry reduces a callback with three or four parameters to a plain signal, so that one
    /// loop can count them all.
    /// </summary>
    static readonly Action<Action>[] calls =
    [
        done => QZGuildAgent.startGuildInit((_, _, _) => done()),
        done => QZGuildAgent.createGuild("Team", "", "", 1, "", "", GuildJoinModle.Public, (_, _, _) => done()),
        done => QZGuildAgent.quitGuild((_, _, _) => done()),
        done => QZGuildAgent.apply2JoinGuild("t", "", (_, _, _) => done()),
        done => QZGuildAgent.getAllMembersWithGuild("t", (_, _, _, _) => done()),
        done => QZGuildAgent.getAllHistoryMessage(7200, 0, (_, _, _, _) => done()),
        done => QZGuildAgent.getGiftsMsgList((_, _, _, _) => done()),
        done => QZGuildAgent.getInvitation2JoinGuildList((_, _, _, _) => done()),
        done => QZGuildAgent.getApply2JoinUserList((_, _, _, _) => done()),
        done => QZGuildAgent.GetSystemOfflineMsgList("t", 0, (_, _, _, _) => done()),
        done => QZGuildAgent.FetchTeamListActivity("a", "r", (_, _, _, _) => done()),
        done => QZGuildAgent.FetchGuildRankHistory("b", "DE", (_, _, _, _) => done()),
    ];

    /// <summary>
    /// Needs at least one choice, as an empty array has no element 0 to return.
    /// </summary>
    T Any<T>(params T[] choices) => choices[random.Next(choices.Length)];

    /// <summary>Changes a few bytes. Sometimes the data is also cut off or doubled.</summary>
    byte[] Damage(byte[] bytes)
    {
        // Overwrites up to three bytes in the given array itself, so callers must pass a fresh
        // array. A byte may by chance get its old value again.
        for (int i = random.Next(4); i > 0 && bytes.Length > 0; i--) bytes[random.Next(bytes.Length)] = (byte)random.Next(256);
        // One time in ten the data is cut to a random length, from nothing to all of it, and one
        // time in ten it is doubled.
        return random.Next(10) switch
        {
            0 => bytes[..random.Next(bytes.Length + 1)],
            1 => [.. bytes, .. bytes],
            _ => bytes,
        };
    }

    /// <summary>Starts a service on a free port.</summary>
    internal static HttpListener StartService(out string address)
    {
        // HttpListener needs a port number in its prefix, so the system first picks a free one for
        // a short-lived TcpListener. That one must be closed before the service can use the port.
        // The caller has to dispose the returned service.
        while (true)
        {
            int port;
            using (var listener = new TcpListener(IPAddress.Loopback, 0))
            {
                listener.Start();
                port = ((IPEndPoint)listener.LocalEndpoint).Port;
            }
            address = $"http://127.0.0.1:{port}";
            var service = new HttpListener { Prefixes = { address + "/" } };
            try
            {
                service.Start();
                return service;
            }
            catch (Exception exception) when (exception is HttpListenerException or SocketException)
            {
                // Another test or program has taken the port in the meantime.
            }
        }
    }
}
