/*
 * Sends random, damaged, badly signed and foreign input to the services and checks status codes,
 * stored data and whether later requests still work. MessageGenerator fills messages by walking
 * their protobuf descriptors, so the tests need no list of fields. One test hands the bytes
 * straight to Routes.Handle, two go through TestServices, and the last writes framed packages to
 * the socket port. Valid requests beside the bad ones show that the services don't simply refuse
 * everything.
 */
using System.Collections;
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
public class InvalidRequestTests
{
    const string Key = TestServices.Key;

    /// <summary>Creates random messages from known IDs, the names of rankings and races, and values that shouldn't occur.</summary>
    sealed class MessageGenerator(params string[] knownIds)
    {
        /// <summary>
        /// The fixed seed repeats the same sequence in every run, so a failure can be reproduced.
        /// An added draw shifts all values after it.
        /// </summary>
        readonly Random random = new(1);

        static readonly string[] otherTexts =
        [
            "", "'", "\"; DROP TABLE players; --", "{\"messageId\":{},\"count\":1e99,\"target\":-5,\"type\":\"2\"}", "{{{{{{{{{{",
            "\0\u202E\uFFFD", "null", "-1", "guild.team.battle", "guild.team.tevel", "guild.team.level.test",
            "world.player.ranking.New", "area.player.ranking.New", "fishing.masters.ranking", "all_weeklyRanking1", "all_skyRace",
            "DE", new('x', 70_000),
        ];

        public int NextNumber(int end) => random.Next(end);

        /// <summary>
        /// Two of three texts are known IDs on average, so that messages get past the lookups.
        /// Needs at least one known ID.
        /// </summary>
        string CreateText() => random.Next(3) > 0 ? knownIds[random.Next(knownIds.Length)] : otherTexts[random.Next(otherTexts.Length)];

        /// <summary>
        /// The third case gives 2,000,000,000 to 4,147,483,646, which fits in a uint but mostly
        /// exceeds int.MaxValue.
        /// </summary>
        long CreateNumber() => random.Next(6) switch
        {
            0 => 0,
            1 => random.Next(5),
            2 => 2_000_000_000L + random.Next(),
            3 => long.MaxValue,
            4 => -1,
            _ => random.Next(200),
        };

        /// <summary>
        /// The accessor accepts only the field's own CLR type. Casts wrap in C#'s default unchecked
        /// context: -1 becomes 4,294,967,295 as a uint, and long.MaxValue becomes -1 as an int.
        /// About 49 of 50 app keys are right, since a foreign one gets the request refused. The
        /// last case suits only bytes fields, so a new kind of field needs its own.
        /// </summary>
        object CreateValue(FieldDescriptor field) => field.FieldType switch
        {
            FieldType.String => field.Name is "app_key" or "bundle_id" && random.Next(50) > 0 ? Key : CreateText(),
            FieldType.UInt32 => (uint)CreateNumber(),
            FieldType.Int32 => (int)CreateNumber(),
            FieldType.UInt64 => (ulong)CreateNumber(),
            FieldType.Int64 => CreateNumber(),
            FieldType.Message => CreateMessage(field.MessageType),
            _ => ByteString.CopyFrom(CreateBytes(20)),
        };

        public IMessage CreateMessage(MessageDescriptor type)
        {
            var message = type.Parser.ParseFrom(ByteString.Empty);
            // Repeated fields get zero to three items; about one in eight others stays unset, so
            // handlers also meet missing values.
            foreach (var field in type.Fields.InDeclarationOrder())
            {
                if (field.IsRepeated)
                {
                    // GetValue returns the message's own list, so adding to it changes the
                    // message.
                    var list = (IList)field.Accessor.GetValue(message);
                    for (int i = random.Next(4); i > 0; i--) list.Add(CreateValue(field));
                }
                else if (random.Next(8) > 0) field.Accessor.SetValue(message, CreateValue(field));
            }
            return message;
        }

        public byte[] CreateBytes(int maxLength)
        {
            byte[] bytes = new byte[random.Next(maxLength)];
            random.NextBytes(bytes);
            return bytes;
        }

        /// <summary>Changes a byte, and may also cut off or lengthen the data.</summary>
        public byte[] Damage(byte[] bytes)
        {
            if (bytes.Length == 0) return CreateBytes(9);
            // This writes into the caller's array, and the new value can equal the old one.
            bytes[random.Next(bytes.Length)] = (byte)random.Next(256);
            return random.Next(3) switch
            {
                0 => bytes[..random.Next(bytes.Length)],
                1 => [.. bytes, .. CreateBytes(9)],
                _ => bytes,
            };
        }
    }

    [Fact]
    public async Task RandomMessagesBreakNoneOfTheServices()
    {
        const int count = 6000;
        await using var services = new TestServices();
        var backend = services.Backend;
        string team = await services.CreateTeam("ann", "ben");
        string bot = backend.InTransaction(() => backend.Players.MembersOf("1001")[0].UserId);
        var routes = new Routes(backend);
        GuildRoutes.AddRoutes(routes, backend);
        RankingRoutes.AddRoutes(routes, backend);
        Friends.AddRoutes(routes, backend);
        // Sorting makes a drawn number pick the same route in every run.
        var paths = routes.MessageTypes.Keys.Order().ToList();
        var generator = new MessageGenerator("ann", "ben", "cat", team, "1001", "1002", bot);
        int acceptedCount = 0;
        for (int i = 0; i < count; i++)
        {
            string path = paths[generator.NextNumber(paths.Count)];
            var message = generator.CreateMessage(routes.MessageTypes[path]);
            byte[] bytes = message.ToByteArray();
            if (i % 5 == 0) bytes = generator.Damage(bytes);
            try
            {
                // Serializing the reply is part of the test, so a reply that can't be written
                // fails it too.
                routes.Handle(path, bytes, Key)?.ToByteArray();
                acceptedCount++;
            }
            catch (Exception e) when (e is RefusalException or InvalidProtocolBufferException)
            {
                // Refusals are expected.
            }
            catch (Exception e)
            {
                Assert.Fail($"{path} {message} failed: {e}");
            }
            // This happens twelve times, at 0, 500 and so on to 5,500, so the messages run against
            // 60 hours of passing time.
            if (i % 500 == 0) services.PassTime(TimeSpan.FromHours(5));
        }
        // Without more than 1,200 accepted messages, the run would mostly have tested refusals.
        Assert.True(acceptedCount > count / 5, $"Only {acceptedCount} were accepted.");
        await services.Request("/v2/guild/user/info", new GuildGetUserInfoRequest { UserId = bot });
    }

    [Fact]
    public async Task OnlySignedRequestsOfKnownGamesAreAccepted()
    {
        await using var services = new TestServices();
        await services.RegisterPlayer("ann", level: 40);
        var good = CreateEnvelope(appKey: Key, Key);
        // These are 209,715,200 zero bytes, which compress very well. The body is signed
        // correctly, so that only its unpacked size is left to refuse.
        byte[] bomb = SignTools.simple_xor(GZIP.CompressBytes(new byte[200 << 20]), Key);

        int wrongSignature = await Post(good with { Signature = new('0', 32) });
        int wrongId = await Post(good with { RequestId = Guid.NewGuid().ToString() });
        int noBody = await Post(good with { Body = [] });
        // Key and app key agree here but belong to no known game. In the next case only the app
        // key inside is foreign.
        int unknownGame = await Post(CreateEnvelope(appKey: "other", "other"), "other");
        int unknownGameInside = await Post(CreateEnvelope(appKey: "other", Key));
        int notCompressed = await Post(good with { IsCompressed = true });
        int compressionBomb = await Post(new(bomb, "n", SignTools.getMD5Byte(bomb, "n"), true));
        var player = await services.Request<Player>("/v2/guild/user/info", new GuildGetUserInfoRequest { UserId = "ann" });
        Assert.Equal(403, wrongSignature);
        Assert.Equal(403, wrongId);
        Assert.Equal(403, noBody);
        Assert.Equal(403, unknownGame);
        Assert.Equal(403, unknownGameInside);
        Assert.Equal(400, notCompressed);
        Assert.Equal(400, compressionBomb);
        // The sync requests carry level 99, so 40 shows that none was carried out.
        Assert.Equal(40u, player.Level);

        static Envelope CreateEnvelope(string appKey, string key) =>
            Envelope.Seal(new GuildSyncUserInfoRequest { AppKey = appKey, UserId = "ann", Level = 99 }.ToByteArray(), key);

        async Task<int> Post(Envelope envelope, string key = Key) => (await services.Post("/v2/guild/user/sync", envelope, key)).Code;
    }

    /// <summary>Ann's game proves who she is with a text that only it knows.</summary>
    [Fact]
    public async Task PlayersCannotReadOrActForOthers()
    {
        await using var services = new TestServices();
        // The proof must be set before a player is registered, as TestServices sends the current
        // one.
        services.Proof = "secret of ann";
        string team = await services.CreateTeam("ann");
        services.Proof = "secret of eve";
        await services.RegisterPlayer("eve");
        (string Path, IMessage Message)[] requests =
        [
            ("/v2/guild/user/sync", new GuildSyncUserInfoRequest { UserId = "ann", Name = "Stolen", Level = 50 }),
            ("/v2/guild/user/update", new GuildModifyUserRequest { UserId = "ann", Name = "Stolen", Level = 50 }),
            ("/v2/guild/message/list", new MessageGetRequest { Tid = "ann", Type = { Messages.Gift } }),
            ("/v2/guild/message/list", new MessageGetRequest { Tid = team, Type = { Messages.ChatText } }),
            ("/v2/guild/message/validList", new MessageGetValidRequest { Gid = team, ValidType = { Messages.ChatText } }),
            ("/v1/r/commit", new RankingScoreCommitReq { RankingId = "world.player.ranking.New", UserId = "ann", UserGeo = "DE", Score = { 1 } }),
            ("/v2/a/join", new JoinActivityReqV2 { ActivityId = "all_skyRace", UserId = "ann" }),
            ("/v1/user/friend", new UserFriendReq { Uid = "ann" }),
            ("/v1/user/list", new UserListReq { Uid = "ann" }),
            ("/v2/a/s/reward/list", new SeasonClaimRecordReq { Uid = "ann" }),
            ("/v2/guild/quit", new GuildQuitRequest { UserId = "ann", GuildId = team }),
        ];
        foreach (string proof in new[] { "secret of eve", "" })
        {
            services.Proof = proof;
            using (var connection = new TestConnection(services, "ann", team)) Assert.Null(connection.ReadPackage());
            foreach (var (path, message) in requests)
            {
                int code = await services.TryRequest(path, message);
                // The path stands in both tuples so that a failure names the request.
                Assert.Equal((path, 403), (path, code));
            }
        }
        // The same requests now succeed, so nothing but the proof was wrong with them. Leaving the
        // team comes last because earlier ones read its messages.
        services.Proof = "secret of ann";
        foreach (var (path, message) in requests)
        {
            int code = await services.TryRequest(path, message);
            Assert.Equal((path, 200), (path, code));
        }
    }

    /// <summary>Opens many connections that send random packages. Some of them sign in first.</summary>
    [Fact]
    public async Task InvalidPackagesAffectOnlyTheirOwnConnection()
    {
        await using var services = new TestServices();
        string team = await services.CreateTeam("ann", "ben");
        // Ben's connection stays open through all the others, to show whether they harm a
        // bystander.
        using var ben = new TestConnection(services, "ben", team);
        var generator = new MessageGenerator("ann", "ben", team, "1001");
        for (int i = 0; i < 300; i++)
        {
            using var client = new TcpClient("127.0.0.1", services.SocketPort);
            try
            {
                if (i % 3 > 0) SignIn(client);
                for (int packages = generator.NextNumber(20); packages > 0; packages--)
                {
                    byte[] package = CreatePackage();
                    if (packages % 4 == 0) package = generator.Damage(package);
                    Write(client, package);
                }
                // No length precedes these bytes, so the service takes the first two as one and
                // may wait for data that never comes.
                if (i % 7 == 0) client.GetStream().Write(generator.CreateBytes(5000));
            }
            catch (IOException)
            {
                // The service has already closed the connection.
            }
        }
        string last = ben.Send(Messages.ChatText, "still here");
        while (ben.NextReply().Mid != last)
        {
            // Skip replies to messages that others have sent in Ben's name.
        }

        void SignIn(TcpClient client)
        {
            var signIn = new SignIn { AppKey = Key, GroupId = team, UserId = "ann" };
            Write(client, new Package { Type = SocketConfigs.PACKAGE_TYPE_SIGN_IN, Data = signIn.ToByteString() }.ToByteArray());
        }

        byte[] CreatePackage()
        {
            // Only the fields inside stay random: the data is replaced by a well-formed message,
            // which gets past the first parsing.
            var package = (Package)generator.CreateMessage(Package.Descriptor);
            package.Type = (uint)generator.NextNumber(8);
            // The full name is needed because the local function SignIn hides the type in this
            // expression.
            var dataType = package.Type == SocketConfigs.PACKAGE_TYPE_SIGN_IN ? Com.Calvaro.Guild.P.SignIn.Descriptor : Message.Descriptor;
            package.Data = generator.CreateMessage(dataType).ToByteString();
            return package.ToByteArray();
        }
    }

    /// <summary>Sends a package with its length in front, unless it is too long for that.</summary>
    static void Write(TcpClient client, byte[] package)
    {
        // The length takes two bytes, the high one first: 300 becomes 1 and 44. A package over
        // 65,535 bytes, which the text of 70,000 characters can cause, is left out because its
        // length would wrap.
        if (package.Length <= ushort.MaxValue) client.GetStream().Write([(byte)(package.Length >> 8), (byte)package.Length, .. package]);
    }
}
