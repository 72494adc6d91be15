/*
 * Plays through the life of a team's messages: chat, requests for lives, notices and announcements
 * of the simulated members. A test creates players and a team, opens a TestLine for those who are
 * online, and moves the clock with Pass so that the simulated members act. What arrives on a line
 * is compared with the lists that History and Requests load. Tests often read a type 3 package or
 * a type 5 reply first, so that the services have handled one step before the next.
 */
using System.Text.RegularExpressions;
using System.Threading;
using System.Threading.Tasks;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Services.Tests;

public class MailTests
{
    static readonly uint[] chat = [1, 2, 110, 10001, 3, 202, 210];

    /// <summary>
    /// Without a time it loads from the beginning. A message stored exactly at the given time is
    /// left out, so the time of the last known message can be passed.
    /// </summary>
    static Task<MessageListResponse> History(TestServices services, string team, ulong after = 0) =>
        services.Get<MessageListResponse>("/v2/guild/message/list", new MessageGetRequest { Tid = team, Type = { chat }, Ctime = after });

    /// <summary>The open requests for lives, with the number that each has received.</summary>
    static Task<MessageListResponse> Requests(TestServices services, string team) => services.Get<MessageListResponse>(
        "/v2/guild/message/validList", new MessageGetValidRequest { Gid = team, ValidType = { 2 }, Count = 50 });

    [Fact]
    public async Task ChatMessagesReachOthersAtOnceAndAreStoredOnce()
    {
        await using var services = new TestServices();
        string team = await services.Team("ann", "ben");
        using var ann = new TestLine(services, "ann", team);
        using var ben = new TestLine(services, "ben", team);
        // Reading the answers to type 3 makes sure that both lines are signed in before Ann
        // writes.
        ann.Write(3);
        ben.Write(3);
        Assert.Equal((3u, 3u), (ann.Next(3).Type, ben.Next(3).Type));

        string first = ann.Say(1, "one"), second = ann.Say(1, "two");
        // Sending the same ID again must give the time of the first message and store nothing new.
        ann.Say(1, "one", id: first);
        // ToList reads the three replies once; without it, each use of the sequence would read
        // from the line again.
        var replies = Enumerable.Range(0, 3).Select(_ => MessageReply.Parser.ParseFrom(ann.Next(5).Data)).ToList();
        Assert.Equal([first, second, first], replies.Select(reply => reply.Mid));
        Assert.True(replies[0].Ctime < replies[1].Ctime);
        Assert.Equal(replies[0].Ctime, replies[2].Ctime);
        Assert.Equal(("one", "two"), (ben.Hear(1).Content, ben.Hear(1).Content));

        // After the restart, only what was stored can be listed.
        await services.Restart();
        Assert.Equal(["one", "two"], (await History(services, team)).List.Select(line => line.Content));
        Assert.Equal(["two"], (await History(services, team, replies[0].Ctime)).List.Select(line => line.Content));
    }

    [Fact]
    public async Task RequestForLivesGetsFiveWhichCanBeTakenOnce()
    {
        await using var services = new TestServices();
        string team = await services.Team("ann");
        services.Pass(TimeSpan.FromHours(1));
        var mates = await services.Get<GuildGetMembersResponse>("/v2/guild/members", new GuildGetMembersRequest { GuildId = team });
        Assert.Equal(4, mates.Member.Count);

        using var ann = new TestLine(services, "ann", team);
        string request = ann.Say(2, """{"type":2,"target":5,"received":0,"extentinfo":""}""");
        // The reply shows that the request has been handled before the clock moves.
        ann.Next(5);
        services.Pass(TimeSpan.FromSeconds(95));
        Assert.Contains(request, ann.Hear(110).Content);
        // After 95 seconds at least one life has arrived, but fewer than the five that would close
        // the request.
        Assert.Matches("\"received\":[1-4]", Assert.Single((await Requests(services, team)).List, message => message.Mid == request).Content);

        // A later message in the chat must not delay members who would have helped before it.
        long late = services.Clock.Milliseconds + 595_000;
        // The time lies 595 seconds ahead, five seconds before the end of the ten minutes that
        // pass next.
        services.Town.InTransaction(() => services.Town.Database.Execute("UPDATE teams SET said = $2 WHERE id = $1", team, late));
        services.Pass(TimeSpan.FromMinutes(10));
        var gifts = await services.Get<MessageListResponse>("/v2/guild/message/list", new MessageGetRequest { Tid = "ann", Type = { 111 } });
        Assert.Equal(5, gifts.List.Count);
        Assert.DoesNotContain((await Requests(services, team)).List, message => message.Mid == request);
        var history = await History(services, team);
        // The history keeps the text as it was sent; only the list of open requests fills in the
        // number.
        Assert.Contains("\"received\":0", history.List.Single(message => message.Mid == request).Content);
        Assert.Equal(5, history.List.Count(message => message.Type == 110 && message.Content.Contains(request)));

        var take = new MessageHandleRequest { MessageId = gifts.List[0].Mid, Action = 4, UserId = "ann" };
        // Tuple items are evaluated from left to right, so the first take succeeds and the second
        // finds nothing.
        Assert.Equal((200, 404), (await services.Do("/v2/guild/message/handle", take), await services.Do("/v2/guild/message/handle", take)));
    }

    [Fact]
    public async Task TeamMatesHaveChattedWhileThePlayerWasAway()
    {
        await using var services = new TestServices();
        string team = await services.Team("ann");
        services.Pass(TimeSpan.FromHours(1));
        using (var first = new TestLine(services, "ann", team))
        {
            first.Write(3);
            first.Next(3);
        }
        // The services notice a closed line later, and Ann must be offline before the days of her
        // absence begin.
        Assert.True(SpinWait.SpinUntil(() => services.Town.Connections.Count == 0, 60_000), "The first visit doesn't end.");
        ulong left = (ulong)services.Clock.Milliseconds;
        services.Pass(TimeSpan.FromDays(9));
        services.Pass(TimeSpan.FromHours(4));
        services.Town.InTransaction(() => services.Town.Messages.NotifyTeam(team, 101, "ann"));    // a member joined or left an hour ago
        services.Pass(TimeSpan.FromHours(1));
        ulong back = (ulong)services.Clock.Milliseconds;

        // The second visit must find the same messages, so the chat is made up only once.
        for (int visit = 0; visit < 2; visit++)
        {
            // The game loads the history while it signs in, so the earlier chat must exist before that.
            await services.Get<GuildSocketInfoResp>("/v2/guild/system/socket/info", new GuildSocketInfoReq { GuildId = team });
            var said = (await History(services, team, left)).List
                .Where(message => message.Type is 1 or 2 && message.Ctime < back && !IsPurchase(message)).ToList();
            Assert.Equal([1u, 1, 1, 1, 1, 2], said.Select(message => message.Type));
            // Ctime is below back here, so the unsigned difference can't wrap. The limit is three
            // hours, or 10,800,000 milliseconds.
            Assert.All(said, message => Assert.InRange((long)(back - message.Ctime), 0, 3 * 3600 * 1000));
            // Messages from the history don't arrive again as new ones.
            using var ann = new TestLine(services, "ann", team);
            ann.Write(3);
            // A message sent again would arrive before the answer to type 3.
            Assert.Equal(3u, ann.Read()?.Type);
        }
    }

    /// <summary>
    /// The comma keeps numbers such as 10 from matching; 5 stands for a finished task and is no
    /// purchase.
    /// </summary>
    static bool IsPurchase(Message message) => Regex.IsMatch(message.Content, "\"TextType\":[1-4],");

    [Fact]
    public async Task TeamMatesAnnouncePurchasesOnceAMonth()
    {
        // The clock starts on the first of a month with 31 days, so the 29 days that pass stay
        // within it.
        await using var services = new TestServices(new(2027, 3, 1, 0, 0, 0, TimeSpan.Zero));
        var town = services.Town;
        var teams = town.InTransaction(() => town.Database.Query("SELECT id FROM teams ORDER BY name LIMIT 2", static row => row.GetString(0)));
        var passOwners = town.InTransaction(() => town.Players.MembersOf(teams[0]).Select(mate => town.BotOf(mate.UserId)!)
            .Where(static bot => bot.HasPass).Select(static bot => bot.Uid).ToHashSet());
        // With no owner, the later check of their announcements would pass without testing
        // anything.
        Assert.NotEmpty(passOwners);

        await services.Player("ann");
        Assert.Equal(200, await services.Join("ann", teams[0]));
        for (int day = 0; day < 28; day++) services.Pass(TimeSpan.FromDays(1));
        // A player who joins now gets none of the earlier announcements.
        await services.Player("ben");
        Assert.Equal(200, await services.Join("ben", teams[1]));
        services.Pass(TimeSpan.FromDays(1));

        var told = (await History(services, teams[0])).List.Where(IsPurchase)
            .Select(static message => (message.Fid, IsPass: message.Content.Contains("\"TextType\":1,"))).ToList();
        // A member may announce one pass and one other purchase, but no pair twice.
        Assert.Equal(told.Distinct(), told);
        // The first set is the expected superset: each owner must have announced the pass.
        Assert.Subset(told.Where(static news => news.IsPass).Select(static news => news.Fid).ToHashSet(), passOwners);
        Assert.DoesNotContain((await History(services, teams[1])).List, IsPurchase);
    }

    [Fact]
    public async Task TeamMatesAnnounceFinishedTasksOnlyDuringAHeist()
    {
        await using var services = new TestServices(new(2027, 3, 2, 0, 0, 0, TimeSpan.Zero));
        string team = services.Town.InTransaction(() => services.Town.Database.QueryText("SELECT id FROM teams ORDER BY name LIMIT 1"))!;
        await services.Player("ann");
        Assert.Equal(200, await services.Join("ann", team));
        using var ann = new TestLine(services, "ann", team);
        ann.Write(3);
        ann.Next(3);
        Assert.False(await IsTold());
        // Ten visits of five hours take 50 hours, which end before the 72 hours of the heist.
        Assert.Equal(200, await services.Do("/v2/a/guild/join",
            new JoinGuildActivityReq { ActivityId = "guild.team.heist", EndTime = services.Clock.Seconds + 3 * 86400, UserId = "ann" }));
        bool isTold = false;
        for (int visit = 0; visit < 10 && !isTold; visit++) isTold = await IsTold();
        Assert.True(isTold);

        async Task<bool> IsTold()
        {
            // The simulated members write less and less if no real player does.
            ann.Say(1, "keep going");
            for (int turn = 0; turn < 60; turn++) services.Pass(TimeSpan.FromMinutes(5));
            return (await History(services, team)).List.Any(static message => message.Content.Contains("\"TextType\":5,"));
        }
    }

    [Fact]
    public async Task PlayersCannotFakeTheRemovalOfAMember()
    {
        await using var services = new TestServices();
        string team = await services.Team("ann", "ben");
        using var ben = new TestLine(services, "ben", team);
        ben.Say(100, """{"setUserId":"ann","showText":"","type":102}""");
        // The line ends without any package, so the faked notice gets no reply.
        Assert.Null(ben.Read());
    }

    [Fact]
    public async Task RemovedMemberIsNotifiedAndCanNoLongerChat()
    {
        await using var services = new TestServices();
        string team = await services.Team("ann", "ben");
        using var ben = new TestLine(services, "ben", team);
        ben.Write(3);
        ben.Next(3);
        Assert.Equal(200, await services.Do("/v2/guild/kickout", new GuildKickoutRequest { GuildId = team, FromId = "ann", ToId = "ben" }));
        string notice = ben.Hear(100).Content;
        Assert.Contains("\"setUserId\":\"ben\"", notice);
        Assert.Contains("\"type\":102", notice);
        using var ann = new TestLine(services, "ann", team);
        ann.Say(1, "he's gone");
        ann.Next(5);
        // Type 3 must come back first; Ann's message, already answered, would have arrived before
        // it.
        ben.Write(3);
        Assert.Equal(3u, ben.Read()?.Type);
        ben.Say(1, "still here");
        // Reading to the end of the line waits until the services are done with the message,
        // before the history is checked.
        while (ben.Read() is not null) { }
        Assert.DoesNotContain((await History(services, team)).List, line => line.Content == "still here");
    }
}
