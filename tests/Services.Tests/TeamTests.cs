using System.Threading.Tasks;
using Com.Calvaro.Guild.P;
using Google.Protobuf;
using Microsoft.Data.Sqlite;

namespace Tumbletray.Services.Tests;

public class TeamTests
{
    [Fact]
    public async Task TeamCanBeCreatedFoundJoinedLedAndLeft()
    {
        await using var services = new TestServices();
        foreach (string name in new[] { "ann", "ben", "cat" }) await services.Player(name, level: 40);
        string team = (await services.Get<GuildCreateResponse>("/v2/guild/create",
            new GuildCreateRequest { UserId = "ann", Name = "The Nutcrackers", Type = 1, Level = 31 })).GuildId;
        var found = await services.Get<GuildSearchGuildResponse>("/v2/guild/search",
            new GuildSearchGuildRequest { UserId = "ben", Keyword = "nutCRACK", Index = 1, Number = 50 });
        Assert.Equal(team, Assert.Single(found.Guild).Id);
        Assert.Equal((200, 200), (await services.Join("ben", team), await services.Join("cat", team)));
        Assert.Equal(200, await services.Do("/v2/guild/transfer", new GuildTransferRequest { GuildId = team, From = "ann", To = "ben" }));
        Assert.Equal(403, await services.Do("/v2/guild/kickout", new GuildKickoutRequest { GuildId = team, FromId = "ann", ToId = "cat" }));
        Assert.Equal(200, await services.Do("/v2/guild/kickout", new GuildKickoutRequest { GuildId = team, FromId = "ben", ToId = "ann" }));

        await services.Restart();
        var members = await services.Get<GuildGetMembersResponse>("/v2/guild/members", new GuildGetMembersRequest { GuildId = team });
        Assert.Equal([("ben", 2u), ("cat", 4u)], members.Member.Select(member => (member.UserId, member.Role)));
        var ann = await services.Get<Player>("/v2/guild/user/info", new GuildGetUserInfoRequest { UserId = "ann" });
        Assert.Equal((1u, "", "ANN", 40u), (ann.Role, ann.GuildId, ann.UserName, ann.Level));

        Assert.Equal(200, await services.Do("/v2/guild/quit", new GuildQuitRequest { UserId = "ben", GuildId = team }));
        Assert.Equal(200, await services.Do("/v2/guild/quit", new GuildQuitRequest { UserId = "cat", GuildId = team }));
        Assert.Equal(721, await services.Do("/v2/guild/info", new GuildGetInfoRequest { GuildId = team }));
    }

    static Task<int> MakeManager(TestServices services, string team, string user) => services.Do("/v2/guild/user/role",
        new GuildModifyUserRoleRequest { GuildId = team, FromId = "ann", ToId = user, Role = 3 });

    /// <summary>
    /// Everybody sends the same request in turn, starting with those who have the fewest rights. <paramref name="first"/> is the first one
    /// who is allowed to.
    /// </summary>
    [Theory]
    [InlineData("transfer", "ann")]
    [InlineData("dismiss", "ann")]
    [InlineData("user/role", "ann")]
    [InlineData("kickout", "ben")]
    [InlineData("update", "ben")]
    [InlineData("message/handle", "ben")]
    [InlineData("recommend", "cat")]
    [InlineData("ordinary/update", "cat")]
    public async Task RightsAreCheckedByTheService(string action, string first)
    {
        await using var services = new TestServices();
        string team = await services.Team("ann", "ben", "cat", "dan");
        await services.Player("eve");
        Assert.Equal(200, await MakeManager(services, team, "ben"));
        Assert.Equal(200, await services.Do("/v2/guild/message/send",
            new Message { Mid = "please", Type = 108, Fid = "eve", Tid = team, GuildId = team, Content = "{}" }));
        IMessage Wish(string user) => action switch
        {
            "transfer" => new GuildTransferRequest { GuildId = team, From = user, To = "dan" },
            "dismiss" => new GuildDismissRequest { GuildId = team, UserId = user },
            "user/role" => new GuildModifyUserRoleRequest { GuildId = team, FromId = user, ToId = "dan", Role = 3 },
            "kickout" => new GuildKickoutRequest { GuildId = team, FromId = user, ToId = "dan" },
            "message/handle" => new MessageHandleRequest { MessageId = "please", UserId = user, Action = 2 },
            "ordinary/update" => new GuildOrdinaryModifyRequest { GuildId = team, UserId = user, ExtendedInfo = "{}" },
            _ => new GuildModifyRequest { GuildId = team, UserId = user, Name = "New", Type = 1, RecommendIndex = 5 },
        };
        string bot = services.Town.InTransaction(() => services.Town.Players.MembersOf("1001")[0].UserId);
        foreach (string user in new[] { bot, "eve", "cat", "ben", "ann" })
        {
            int code = await services.Do($"/v2/guild/{action}", Wish(user));
            Assert.Equal((user, user == first ? 200 : 403), (user, code));
            if (user == first) break;
        }
    }

    [Fact]
    public async Task ManagersCannotRemoveEachOtherOrTheLeader()
    {
        await using var services = new TestServices();
        string team = await services.Team("ann", "ben", "cat");
        Assert.Equal((200, 200), (await MakeManager(services, team, "ben"), await MakeManager(services, team, "cat")));
        Task<int> Remove(string by, string whom) =>
            services.Do("/v2/guild/kickout", new GuildKickoutRequest { GuildId = team, FromId = by, ToId = whom });
        Assert.Equal((403, 403, 200), (await Remove("ben", "cat"), await Remove("ben", "ann"), await Remove("ann", "ben")));
    }

    /// <summary>Simulated players and teams have only names that a real player could choose and search for.</summary>
    [Fact]
    public void SimulatedNamesFollowTheRulesForRealOnes()
    {
        var bots = new Bots(7, 0);
        var numbers = Enumerable.Range(0, Bots.TeamPlayers)
            .Concat(Enumerable.Range(Bots.FirstLocalNumber("DE"), Bots.LocalPlayers)).Concat(Enumerable.Range(Bots.FirstLocalNumber("ZZ"), Bots.LocalPlayers));
        string[] people = [.. numbers.Select(number => bots[number].Name)];
        Assert.DoesNotContain(people, name => name.Length is < 3 or > 13 || !name.All(char.IsLetterOrDigit));
        Assert.DoesNotContain(Names.Teams, team => team.Name.Length is < 3 or > 14 || !team.Name.All(sign => char.IsLetterOrDigit(sign) || sign == ' '));
    }

    [Fact]
    public async Task KilledServicesLoseNothing()
    {
        await using var services = new TestServices();
        string team = await services.Team("ann");
        await services.Restart(files =>
        {
            // A killed process leaves the files as they are now.
            foreach (string file in files) File.Copy(file, file + ".killed");
        }, files =>
        {
            foreach (string file in files) File.Delete(file);
            foreach (string file in files) File.Move(file + ".killed", file);
        });
        Assert.Equal(200, await services.Do("/v2/guild/info", new GuildGetInfoRequest { GuildId = team }));
    }

    [Fact]
    public async Task FullDiskIsReportedAndLosesNothing()
    {
        const int full = 13;
        await using var services = new TestServices();
        string team = await services.Team("ann");
        var data = services.Town.Database;
        void Allow(uint pages) => services.Town.InTransaction(() => data.QueryNumber($"PRAGMA max_page_count = {pages}"));

        // No more pages than the file already has.
        Allow(1);
        var error = Assert.Throws<SqliteException>(() => services.Town.InTransaction(() =>
        {
            data.Execute("DELETE FROM teams");
            data.Execute("INSERT INTO facts VALUES ($1, 1)", new string('x', 1_000_000));
        }));
        Assert.Equal(full, error.SqliteErrorCode);
        Allow(uint.MaxValue - 1);
        await services.Player("ben");
        Assert.Equal(200, await services.Join("ben", team));
    }

    [Fact]
    public void DamagedFileIsLeftAsItIsIfItsRepairFails()
    {
        string folder = Directory.CreateTempSubdirectory("rescue").FullName, file = Path.Combine(folder, "services.db");
        File.WriteAllText(file, "damaged");
        Assert.Throws<IOException>(() => DatabaseRepair.Repair(file, _ => throw new IOException("The disk is full.")));
        Assert.Equal([file], Directory.GetFiles(folder));
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task TeamMatesGreetANewMemberWhoIsAlreadyOffline()
    {
        await using var services = new TestServices(new(2027, 1, 1, 12, 0, 0, TimeSpan.Zero), isStill: true);
        await services.Player("ann");
        var town = services.Town;
        string team = town.InTransaction(() => town.Database.QueryText("SELECT id FROM teams WHERE type = 1 AND level <= 100 ORDER BY id"))!;
        Assert.Equal(200, await services.Join("ann", team));
        long joined = services.Clock.Milliseconds;
        for (int i = 0; i < 10; i++) services.Pass(TimeSpan.FromMinutes(1));
        Assert.Equal(1, town.InTransaction(() => town.Database.QueryNumber("SELECT count(*) FROM messages WHERE tid = $1 AND type = 1 AND ctime > $2", team, joined)));
    }

    /// <summary>Whichever page of the file is damaged, its content is restored from the copy.</summary>
    [Fact]
    public async Task DamagedPageIsRestoredFromTheCopy()
    {
        const int pageSize = 4096;
        await using var services = new TestServices();
        string team = await services.Team("ann", "ben");
        using (var ann = new TestLine(services, "ann", team))
        {
            for (int i = 0; i < 200; i++) ann.Say(1, $"line {i}");
            for (int i = 0; i < 200; i++) ann.Next(5);
        }
        string[] tables = ["players", "teams", "messages", "facts"];
        long Rows() => services.Town.InTransaction(() => tables.Sum(table => services.Town.Database.QueryNumber($"SELECT count(*) FROM {table}")));
        byte[] whole = [];
        await services.Restart(null, files => whole = File.ReadAllBytes(files[0]));
        long all = Rows();
        for (int page = 0; page < whole.Length / pageSize; page += 7)
        {
            await services.Restart(null, files =>
            {
                byte[] damaged = [.. whole];
                damaged.AsSpan(page * pageSize, pageSize).Clear();
                File.WriteAllBytes(files[0], damaged);
            });
            Assert.Equal(all, Rows());
            var members = await services.Get<GuildGetMembersResponse>("/v2/guild/members", new GuildGetMembersRequest { GuildId = team });
            Assert.Equal(2, members.Member.Count);
        }
    }
}
