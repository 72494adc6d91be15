/*
 * Checks teams from the outside, by comparing the HTTP statuses and replies of requests, and from
 * the inside, by running SQL on the backend's own database. A test that needs services starts its
 * own with TestServices in a fresh temporary folder, so tests share no state. Request fails the
 * test unless the status is 200, while TryRequest returns the status where a refusal is possible.
 * Restart puts new services on the same files, so what is asserted after it was read back from
 * disk.
 */
using System.Threading.Tasks;
using Com.Calvaro.Guild.P;
using Google.Protobuf;
using Microsoft.Data.Sqlite;

namespace Tumbletray.Services.Tests;

/// <summary>Tests teams, the rights of their members, and that the services lose none of their data.</summary>
public class TeamTests
{
    [Fact]
    public async Task TeamCanBeCreatedFoundJoinedLedAndLeft()
    {
        await using var services = new TestServices();
        // Level 40 differs from the helper's default of 100, so the check after the restart proves
        // that the sent level was kept.
        foreach (string name in new[] { "ann", "ben", "cat" }) await services.RegisterPlayer(name, level: 40);
        string team = (await services.Request<GuildCreateResponse>("/v2/guild/create",
            new GuildCreateRequest { UserId = "ann", Name = "The Nutcrackers", Type = 1, Level = 31 })).GuildId;
        // The keyword starts in the middle of the name and has other capitals, so the search has
        // to ignore both position and case.
        var found = await services.Request<GuildSearchGuildResponse>("/v2/guild/search",
            new GuildSearchGuildRequest { UserId = "ben", Keyword = "nutCRACK", Index = 1, Number = 50 });
        Assert.Equal(team, Assert.Single(found.Guild).Id);
        await services.JoinTeam("ben", team);
        await services.JoinTeam("cat", team);
        await services.Request("/v2/guild/transfer", new GuildTransferRequest { GuildId = team, From = "ann", To = "ben" });
        int byFormerLeader = await services.TryRequest("/v2/guild/kickout", new GuildKickoutRequest { GuildId = team, FromId = "ann", ToId = "cat" });
        Assert.Equal(403, byFormerLeader);
        await services.Request("/v2/guild/kickout", new GuildKickoutRequest { GuildId = team, FromId = "ben", ToId = "ann" });

        await services.Restart();
        var members = await services.Request<GuildGetMembersResponse>("/v2/guild/members", new GuildGetMembersRequest { GuildId = team });
        var ann = await services.Request<Player>("/v2/guild/user/info", new GuildGetUserInfoRequest { UserId = "ann" });
        // The sequence is compared in order, so the president has to come before the member. ann
        // is missing because ben removed her, yet her player record keeps its name and level,
        // while team and role are reset.
        Assert.Equal([("ben", (uint)Role.President), ("cat", (uint)Role.Member)], members.Member.Select(member => (member.UserId, member.Role)));
        Assert.Equal((uint)Role.None, ann.Role);
        Assert.Equal("", ann.GuildId);
        Assert.Equal("ANN", ann.UserName);
        Assert.Equal(40u, ann.Level);

        // The last member dissolves the team.
        await services.Request("/v2/guild/quit", new GuildQuitRequest { UserId = "ben", GuildId = team });
        await services.Request("/v2/guild/quit", new GuildQuitRequest { UserId = "cat", GuildId = team });
        int code = await services.TryRequest("/v2/guild/info", new GuildGetInfoRequest { GuildId = team });
        Assert.Equal(721, code);
    }

    /// <summary>
    /// Works only for a team that ann leads, because she is the fixed sender. Request asserts the
    /// status, so a failed promotion stops the test here.
    /// </summary>
    static Task MakeManager(TestServices services, string team, string user) => services.Request(
        "/v2/guild/user/role", new GuildModifyUserRoleRequest { GuildId = team, FromId = "ann", ToId = user, Role = (uint)Role.Manager });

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
        string team = await services.CreateTeam("ann", "ben", "cat", "dan");
        await services.RegisterPlayer("eve");
        await MakeManager(services, team, "ben");
        // eve belongs to no team. Her application has a fixed ID, which the message/handle request
        // refers to.
        await services.Request("/v2/guild/message/send",
            new Message { Mid = "please", Type = Messages.Application, Fid = "eve", Tid = team, GuildId = team, Content = "{}" });
        // A member of another team. Team 1001 has to exist in fresh data and have a member, or the
        // index throws.
        string bot = services.Backend.InTransaction(() => services.Backend.Players.MembersOf("1001")[0].UserId);
        // The first accepted request ends the loop, since it may have dissolved the team or
        // removed dan, who is only a target. For kickout, the bot, eve and cat get 403, ben gets
        // 200 and ann isn't tried.
        foreach (string user in new[] { bot, "eve", "cat", "ben", "ann" })
        {
            int code = await services.TryRequest($"/v2/guild/{action}", CreateRequest(user));
            Assert.Equal((user, user == first ? 200 : 403), (user, code));
            if (user == first) break;
        }

        // The last case serves both update and recommend: the same message goes to two paths, and
        // cat is refused on the first but accepted on the second.
        IMessage CreateRequest(string user) => action switch
        {
            "transfer" => new GuildTransferRequest { GuildId = team, From = user, To = "dan" },
            "dismiss" => new GuildDismissRequest { GuildId = team, UserId = user },
            "user/role" => new GuildModifyUserRoleRequest { GuildId = team, FromId = user, ToId = "dan", Role = (uint)Role.Manager },
            "kickout" => new GuildKickoutRequest { GuildId = team, FromId = user, ToId = "dan" },
            "message/handle" => new MessageHandleRequest { MessageId = "please", UserId = user, Action = 2 },
            "ordinary/update" => new GuildOrdinaryModifyRequest { GuildId = team, UserId = user, ExtendedInfo = "{}" },
            _ => new GuildModifyRequest { GuildId = team, UserId = user, Name = "New", Type = 1, RecommendIndex = 5 },
        };
    }

    [Fact]
    public async Task ManagersCannotRemoveEachOtherOrTheLeader()
    {
        await using var services = new TestServices();
        string team = await services.CreateTeam("ann", "ben", "cat");
        await MakeManager(services, team, "ben");
        await MakeManager(services, team, "cat");
        // The refused attempts come first, because the last request removes ben, who sends the
        // other two.
        int otherManager = await Remove("cat", by: "ben");
        int leader = await Remove("ann", by: "ben");
        int managerByLeader = await Remove("ben", by: "ann");
        Assert.Equal(403, otherManager);
        Assert.Equal(403, leader);
        Assert.Equal(200, managerByLeader);

        Task<int> Remove(string member, string by) =>
            services.TryRequest("/v2/guild/kickout", new GuildKickoutRequest { GuildId = team, FromId = by, ToId = member });
    }

    [Fact]
    public async Task TeamHasRoomForFiftyMembers()
    {
        await using var services = new TestServices(isClockStopped: true);
        // player1 creates the team and the other 49 join, each with a required status of 200, so
        // this also proves that the fiftieth still fits.
        string team = await services.CreateTeam([.. Enumerable.Range(1, 50).Select(static number => $"player{number}")]);
        await services.RegisterPlayer("late");
        int code = await services.TryRequest("/v2/guild/join", new GuildJoinRequest { UserId = "late", GuildId = team });
        Assert.Equal(Refusal.FullOrClosed, code);
    }

    /// <summary>Simulated players and teams have only names that a real player could choose and search for.</summary>
    [Fact]
    public void SimulatedNamesFollowTheRulesForRealOnes()
    {
        var bots = new Bots(7, 0);
        int[] numbers =
        [
            .. Enumerable.Range(0, Bots.TeamPlayerCount),
            .. Enumerable.Range(Bots.FirstLocalNumber("DE"), Bots.PlayersPerCountry),
            .. Enumerable.Range(Bots.FirstLocalNumber("ZZ"), Bots.PlayersPerCountry),
        ];
        var playerNames = numbers.Select(number => bots[number].Name);
        var teamNames = Names.SmallTeams.Concat(Names.LargeTeams).Select(team => team.Name);
        // Letters of any script and decimal digits pass, but spaces, hyphens and apostrophes
        // don't. Only a team's name may have spaces, and it may be one character longer.
        Assert.All(playerNames, name => Assert.Matches(@"^[\p{L}\p{Nd}]{3,13}$", name));
        Assert.All(teamNames, name => Assert.Matches(@"^[\p{L}\p{Nd} ]{3,14}$", name));
    }

    [Fact]
    public async Task KilledServicesLoseNothing()
    {
        await using var services = new TestServices();
        string team = await services.CreateTeam("ann");
        // Restart lists the files before it calls back, so the .killed copies aren't in the list
        // and both callbacks get the same names. In between, the services stop in an orderly way,
        // and the second callback undoes what that did to the files.
        await services.Restart(files =>
        {
            // A killed process leaves the files as they are now.
            foreach (string file in files) File.Copy(file, file + ".killed");
        }, files =>
        {
            // Everything is deleted first, because Move refuses to overwrite. Delete accepts a
            // file that is already gone, as a journal may be after an orderly stop.
            foreach (string file in files) File.Delete(file);
            foreach (string file in files) File.Move(file + ".killed", file);
        });
        await services.Request("/v2/guild/info", new GuildGetInfoRequest { GuildId = team });
    }

    [Fact]
    public async Task FullDiskIsReportedAndLosesNothing()
    {
        const int sqliteFull = 13;
        await using var services = new TestServices();
        string team = await services.CreateTeam("ann");
        var database = services.Backend.Database;
        // The file can't grow, because it already has more than one page.
        SetMaxPages(1);
        var error = Assert.Throws<SqliteException>(() => services.Backend.InTransaction(() =>
        {
            // This statement works, but the next one needs about 245 pages of 4096 bytes and
            // fails. The exception has to undo the deletion too, or ben couldn't join the team
            // below.
            database.Execute("DELETE FROM teams");
            database.Execute("INSERT INTO facts VALUES ($1, 1)", new string('x', 1_000_000));
        }));
        Assert.Equal(sqliteFull, error.SqliteErrorCode);
        SetMaxPages(uint.MaxValue - 1);
        await services.RegisterPlayer("ben");
        await services.JoinTeam("ben", team);

        void SetMaxPages(uint pages) => services.Backend.InTransaction(() => database.QueryNumber($"PRAGMA max_page_count = {pages}"));
    }

    [Fact]
    public void FileIsLeftAsItIsIfTheDiskIsFullDuringItsRepair()
    {
        const string tables = """
            CREATE TABLE IF NOT EXISTS teams (id TEXT PRIMARY KEY, name TEXT);
            CREATE TABLE IF NOT EXISTS players (uid TEXT PRIMARY KEY, team TEXT, role INTEGER, joined INTEGER);
            """;
        string folder = Directory.CreateTempSubdirectory("repair").FullName;
        string file = Path.Combine(folder, "services.db");
        // The text fills about 25 pages of 4096 bytes, too many for a new file that is held to the
        // size of its empty tables. The block closes the database before the bytes are read for
        // the comparison.
        using (var database = Database.Open(file, tables, [])) database.Execute("INSERT INTO teams VALUES ('1', $1)", new string('x', 100_000));
        byte[] content = File.ReadAllBytes(file);
        Assert.Throws<SqliteException>(() => DatabaseRepair.Repair(file, newFile =>
        {
            var newDatabase = Database.Open(newFile, tables, []);
            // The file can't grow any more.
            newDatabase.QueryNumber("PRAGMA max_page_count = 1");
            return newDatabase;
        }));
        // The unfinished new file must be gone, and the old one must be the same byte for byte.
        Assert.Equal([file], Directory.GetFiles(folder));
        Assert.Equal(content, File.ReadAllBytes(file));
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task TeamMatesGreetANewMemberWhoIsAlreadyOffline()
    {
        await using var services = new TestServices(new(2027, 1, 1, 12, 0, 0, TimeSpan.Zero), isClockStopped: true);
        await services.RegisterPlayer("ann");
        var backend = services.Backend;
        string team = backend.InTransaction(() => backend.Database.QueryText("SELECT id FROM teams WHERE type = 1 AND level <= 100 ORDER BY id"))!;
        await services.JoinTeam("ann", team);
        long joined = services.Clock.Milliseconds;
        // Ten steps of a minute instead of one of ten, since the simulation runs once after each
        // step. The count must be exactly 1 after all of them, so a second greeting fails the test
        // just as silence does.
        for (int i = 0; i < 10; i++) services.PassTime(TimeSpan.FromMinutes(1));
        long greetings = backend.InTransaction(() => backend.Database.QueryNumber(
            "SELECT count(*) FROM messages WHERE tid = $1 AND type = 1 AND ctime > $2", team, joined));
        Assert.Equal(1, greetings);
    }

    /// <summary>Whichever page of the file is damaged, its content is restored from the copy.</summary>
    [Fact]
    public async Task DamagedPageIsRestoredFromTheCopy()
    {
        const int pageSize = 4096;
        await using var services = new TestServices();
        string team = await services.CreateTeam("ann", "ben");
        // The chat makes the file longer, so that there are more pages to damage. All 200 replies
        // are awaited before the connection closes, so the services have received each line before
        // they stop.
        using (var ann = new TestConnection(services, "ann", team))
        {
            for (int i = 0; i < 200; i++) ann.Send(Messages.ChatText, $"line {i}");
            for (int i = 0; i < 200; i++) ann.NextReply();
        }
        byte[] data = [];
        // The names are sorted, so files[0] is services.db, and names that extend it come later.
        // It is read after the stop, when the services no longer write to it.
        await services.Restart(between: files => data = File.ReadAllBytes(files[0]));
        long rowCount = CountRows();
        // Tries each seventh page, starting with page 0, which holds the database header. Page 7,
        // for example, is bytes 28,672 to 32,767. Each try costs a restart.
        for (int page = 0; page < data.Length / pageSize; page += 7)
        {
            await services.Restart(between: files =>
            {
                // Starts from the intact bytes each time, so that damage doesn't add up over the
                // rounds.
                byte[] damaged = [.. data];
                damaged.AsSpan(page * pageSize, pageSize).Clear();
                File.WriteAllBytes(files[0], damaged);
            });
            Assert.Equal(rowCount, CountRows());
            var members = await services.Request<GuildGetMembersResponse>("/v2/guild/members", new GuildGetMembersRequest { GuildId = team });
            Assert.Equal(2, members.Member.Count);
        }

        // Gets the backend anew on each call, because Restart replaces it. One transaction covers
        // the four counts, so they belong to the same state.
        long CountRows()
        {
            string[] tables = ["players", "teams", "messages", "facts"];
            var backend = services.Backend;
            return backend.InTransaction(() => tables.Sum(table => backend.Database.QueryNumber($"SELECT count(*) FROM {table}")));
        }
    }
}
