/*
 * Sends the services random, damaged, wrongly signed and unauthorized input and checks that they
 * refuse it or carry on. Nonsense creates the random part from a seed: Ask passes it straight to
 * the route handlers, and Talk sends it as frames over TCP connections. Both end with an ordinary
 * request or message that must still be answered. The other two tests use fixed requests and
 * compare the exact codes.
 */
using System.Net.Sockets;
using System.Threading.Tasks;
using Com.Calvaro.Friend.P;
using Com.Calvaro.Guild.P;
using Com.Calvaro.Rankinglist.R;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Tumbletray.Sdk;

namespace Tumbletray.Services.Tests;

/// <summary>Tests that the services refuse or process whatever arrives, and keep running.</summary>
public class HostileTests
{
    const string Key = TestServices.Key;

    /// <summary>Creates random messages from known IDs and from values that shouldn't occur.</summary>
    sealed class Nonsense(int seed, params string[] known)
    {
        /// <summary>
        /// The same seed gives the same series of choices as long as the calls keep their order, so
        /// a failed run can be repeated.
        /// </summary>
        readonly Random random = new(seed);

        /// <summary>
        /// The last text, with 70,000 characters, is longer than a frame's two-byte length can
        /// express, so Talk leaves out packages that contain it.
        /// </summary>
        static readonly string[] texts =
        [
            "", "'", "\"; DROP TABLE players; --", "{\"messageId\":{},\"count\":1e99,\"target\":-5,\"type\":\"2\"}", "{{{{{{{{{{",
            "\0\u202E\uFFFD", "null", "-1", "guild.team.battle", "guild.team.tevel", "guild.team.level.test",
            "world.player.ranking.New", "area.player.ranking.New", "fishing.masters.ranking", "all_weeklyRanking1", "all_skyRace",
            "DE", new('x', 70_000),
        ];

        public int Next(int end) => random.Next(end);

        /// <summary>
        /// Takes a known ID two times out of three, so that many messages get past the first
        /// lookup. At least one known ID is required.
        /// </summary>
        public string Text() => random.Next(3) > 0 ? known[random.Next(known.Length)] : texts[random.Next(texts.Length)];

        /// <summary>
        /// Mixes usual values with limits. Case 2 yields 2,000,000,000 to 4,147,483,646, which fits
        /// into a uint but mostly not into an int. The casts in Value wrap around: -1 becomes
        /// 4,294,967,295 as a uint, and long.MaxValue becomes -1 as an int.
        /// </summary>
        long Number() => random.Next(6) switch
        {
            0 => 0, 1 => random.Next(5), 2 => 2_000_000_000L + random.Next(), 3 => long.MaxValue, 4 => -1, _ => random.Next(200),
        };

        /// <summary>
        /// Each number is cast to the exact type of its field, because the accessor unboxes it. The
        /// key fields get the valid key 49 times out of 50; otherwise nearly all messages would
        /// fail at the key and test nothing behind it. Types without a case of their own get bytes,
        /// so a bool or enum field would need a new case.
        /// </summary>
        object Value(FieldDescriptor field) => field.FieldType switch
        {
            FieldType.String => field.Name is "app_key" or "bundle_id" && random.Next(50) > 0 ? Key : Text(),
            FieldType.UInt32 => (uint)Number(), FieldType.Int32 => (int)Number(), FieldType.UInt64 => (ulong)Number(), FieldType.Int64 => Number(),
            FieldType.Message => Message(field.MessageType),
            _ => ByteString.CopyFrom(Bytes(20)),
        };

        /// <summary>
        /// Fills a message of any kind by its descriptor, nested messages included. A single field
        /// stays unset one time in eight, so that missing values occur too.
        /// </summary>
        public IMessage Message(MessageDescriptor kind)
        {
            var message = kind.Parser.ParseFrom(ByteString.Empty);
            foreach (var field in kind.Fields.InDeclarationOrder())
            {
                if (field.IsRepeated)
                {
                    // A repeated field can't be set, only changed in place. It gets 0 to 3
                    // elements.
                    var list = (System.Collections.IList)field.Accessor.GetValue(message);
                    for (int i = random.Next(4); i > 0; i--) list.Add(Value(field));
                }
                else if (random.Next(8) > 0) field.Accessor.SetValue(message, Value(field));
            }
            return message;
        }

        public byte[] Bytes(int most)
        {
            byte[] bytes = new byte[random.Next(most)];
            random.NextBytes(bytes);
            return bytes;
        }

        /// <summary>Changes a byte, and may also cut off or lengthen the data.</summary>
        public byte[] Damage(byte[] bytes)
        {
            if (bytes.Length == 0) return Bytes(9);
            // This changes the caller's array itself. The result below is that array, a shorter
            // copy or one with up to 8 more bytes.
            bytes[random.Next(bytes.Length)] = (byte)random.Next(256);
            return random.Next(3) switch { 0 => bytes[..random.Next(bytes.Length)], 1 => [.. bytes, .. Bytes(9)], _ => bytes };
        }
    }

    [Fact]
    public async Task RandomMessagesBreakNoneOfTheServices() => await Ask(6000, seed: 1);

    /// <summary>
    /// Sends count random requests to random routes. Only a Refusal or a protobuf parsing error may
    /// come out of a handler; any other exception fails the test.
    /// </summary>
    internal static async Task Ask(int count, int seed)
    {
        await using var services = new TestServices();
        string team = await services.Team("ann", "ben");
        // The routes are called directly, without HTTP and signatures, so that an exception
        // reaches the test instead of turning into a status code.
        var routes = new Routes(services.Town);
        GuildRoutes.AddRoutes(routes, services.Town);
        RankingRoutes.AddRoutes(routes, services.Town);
        Friends.AddRoutes(routes, services.Town);
        string bot = services.Town.InTransaction(() => services.Town.Players.MembersOf("1001")[0].UserId);
        var nonsense = new Nonsense(seed, "ann", "ben", "cat", team, "1001", "1002", bot);
        // Sorted, because the order of the keys isn't guaranteed and the same seed should pick the
        // same paths.
        var paths = routes.MessageTypes.Keys.Order().ToList();
        int good = 0;
        for (int i = 0; i < count; i++)
        {
            string path = paths[nonsense.Next(paths.Count)];
            var message = nonsense.Message(routes.MessageTypes[path]);
            byte[] bytes = message.ToByteArray();
            if (i % 5 == 0) bytes = nonsense.Damage(bytes);
            try
            {
                // Serializing the answer is part of the test. A handler may also return null.
                routes.Handle(path, bytes, Key)?.ToByteArray();
                good++;
            }
            catch (Exception e) when (e is Refusal or InvalidProtocolBufferException)
            {
                // Refusals are expected.
            }
            catch (Exception e)
            {
                Assert.Fail($"{path} {message} failed: {e}");
            }
            // Moves the clock 12 times in 6000 requests, 60 hours in all, so that the requests
            // also meet data that has aged.
            if (i % 500 == 0) services.Pass(TimeSpan.FromHours(5));
        }
        // Of 6000 requests, more than 1200 must succeed. Otherwise the run would have tested
        // little but refusals.
        Assert.True(good > count / 5, $"Only {good} were understood.");
        Assert.Equal(200, await services.Do("/v2/guild/user/info", new GuildGetUserInfoRequest { UserId = bot }));
    }

    [Fact]
    public async Task OnlySignedRequestsOfKnownGamesAreAccepted()
    {
        await using var services = new TestServices();
        await services.Player("ann", 40);
        // Each request below tries to raise Ann's level to 99. The last line checks that it is
        // still 40.
        byte[] Wish(string key = Key) => new GuildSyncUserInfoRequest { AppKey = key, UserId = "ann", Level = 99 }.ToByteArray();
        var good = Envelope.Seal(Wish(), Key);
        Assert.Equal(403, (await services.Post("/v2/guild/user/sync", good with { Sn = new('0', 32) })).Code);
        Assert.Equal(403, (await services.Post("/v2/guild/user/sync", good with { Nid = Guid.NewGuid().ToString() })).Code);
        Assert.Equal(403, (await services.Post("/v2/guild/user/sync", good with { Body = [] })).Code);
        Assert.Equal(403, (await services.Post("/v2/guild/user/sync", Envelope.Seal(Wish("other"), "other"), "other")).Code);
        // The envelope is validly signed, but the request inside names another key than the one it
        // was signed with.
        Assert.Equal(403, (await services.Post("/v2/guild/user/sync", Envelope.Seal(Wish("other"), Key))).Code);
        // The signature covers the body and the nonce but not this flag, so the request gets as
        // far as unpacking and fails there with 400 instead of 403.
        Assert.Equal(400, (await services.Post("/v2/guild/user/sync", good with { IsCompressed = true })).Code);
        // 200 << 20 is 209,715,200 bytes, which compress to a small fraction of that. The
        // signature is right, so the refusal has to come from a later step.
        byte[] bomb = SignTools.simple_xor(GZIP.CompressBytes(new byte[200 << 20]), Key);
        Assert.Equal(400, (await services.Post("/v2/guild/user/sync", new(bomb, "n", SignTools.getMD5Byte(bomb, "n"), true))).Code);
        Assert.Equal(40u, (await services.Get<Player>("/v2/guild/user/info", new GuildGetUserInfoRequest { UserId = "ann" })).Level);
    }

    [Fact]
    public async Task PlayersCannotReadOrActForOthers()
    {
        await using var services = new TestServices();
        // Ann registers with this proof and Eve with hers, which ties each name to its proof for
        // the requests below.
        services.Proof = "ann";
        string team = await services.Team("ann");
        services.Proof = "eve";
        await services.Player("eve");
        (string Path, IMessage Wish)[] wishes =
        [
            ("/v2/guild/user/sync", new GuildSyncUserInfoRequest { UserId = "ann", Name = "Stolen", Level = 50 }),
            ("/v2/guild/user/update", new GuildModifyUserRequest { UserId = "ann", Name = "Stolen", Level = 50 }),
            ("/v2/guild/message/list", new MessageGetRequest { Tid = "ann", Type = { 111 } }),
            ("/v2/guild/message/list", new MessageGetRequest { Tid = team, Type = { 1 } }),
            ("/v2/guild/message/validList", new MessageGetValidRequest { Gid = team, ValidType = { 1 } }),
            ("/v1/r/commit", new RankingScoreCommitReq { RankingId = "world.player.ranking.New", UserId = "ann", UserGeo = "DE", Score = { 1 } }),
            ("/v2/a/join", new JoinActivityReqV2 { ActivityId = "all_skyRace", UserId = "ann" }),
            ("/v1/user/friend", new UserFriendReq { Uid = "ann" }),
            ("/v1/user/list", new UserListReq { Uid = "ann" }),
            ("/v2/a/s/reward/list", new SeasonClaimRecordReq { Uid = "ann" }),
            ("/v2/guild/quit", new GuildQuitRequest { UserId = "ann", GuildId = team }),
        ];
        // Ann's own proof must come last: her requests succeed, and the final one takes her out of
        // the team that the earlier ones need.
        foreach (string proof in new[] { "eve", "", "ann" })
        {
            services.Proof = proof;
            using (var line = new TestLine(services, "ann", team)) Assert.True(proof == "ann" || line.Read() is null);
            // Proof and path are part of the comparison only so that a failure shows which request
            // it was.
            foreach (var (path, wish) in wishes)
                Assert.Equal((proof, path, proof == "ann" ? 200 : 403), (proof, path, await services.Do(path, wish)));
        }
    }

    [Fact]
    public async Task InvalidFramesAffectOnlyTheirOwnConnection() => await Talk(300, seed: 1);

    /// <summary>Opens many connections that send random packages. Some of them sign in first.</summary>
    internal static async Task Talk(int lines, int seed)
    {
        await using var services = new TestServices();
        string team = await services.Team("ann", "ben");
        using var ben = new TestLine(services, "ben", team);
        var nonsense = new Nonsense(seed, "ann", "ben", team, "1001");
        for (int i = 0; i < lines; i++)
        {
            using var line = new TcpClient("127.0.0.1", services.SocketPort);
            try
            {
                var signIn = new SignIn { AppKey = Key, GroupId = team, UserId = "ann" };
                // Two of three connections sign in first; the others send their frames without it.
                if (i % 3 > 0) Write(line, new Package { Type = 1, Data = signIn.ToByteString() }.ToByteArray());
                for (int frames = nonsense.Next(20); frames > 0; frames--)
                {
                    // The random package gets a type from 0 to 7 and data that parses as a
                    // message, so that the frames get past the outer layer.
                    var package = (Package)nonsense.Message(Package.Descriptor);
                    package.Type = (uint)nonsense.Next(8);
                    package.Data = nonsense.Message(package.Type == 1 ? SignIn.Descriptor : Message.Descriptor).ToByteString();
                    byte[] bytes = package.ToByteArray();
                    // The damage is done before Write adds the length, so the service still finds
                    // the start of the next frame.
                    if (bytes.Length < 65536) Write(line, frames % 4 == 0 ? nonsense.Damage(bytes) : bytes);
                }
                // These bytes have no length in front and upset the framing itself, so they come
                // after all regular frames.
                if (i % 7 == 0) line.GetStream().Write(nonsense.Bytes(5000));
            }
            catch (IOException)
            {
                // The service has already closed the connection.
            }
        }
        string last = ben.Say(1, "still here");
        // Ben's connection was open all the time. Replies with other IDs are skipped until the one
        // to his last message arrives.
        while (MessageReply.Parser.ParseFrom(ben.Next(5).Data).Mid != last) { }
    }

    /// <summary>
    /// Puts the length in front as two bytes, the high one first: 300 bytes give 1 and 44. Higher
    /// bits are dropped, so a package must stay below 65,536 bytes.
    /// </summary>
    static void Write(TcpClient line, byte[] package) =>
        line.GetStream().Write([(byte)(package.Length >> 8), (byte)package.Length, .. package]);
}
