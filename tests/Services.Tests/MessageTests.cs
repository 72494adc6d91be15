/*
 * Checks how a team's messages travel and are kept, from a player's TestConnection through the
 * backend to other connections and to the lists that LoadHistory and LoadOpenRequests fetch. The
 * simulated members act while PassTime moves the clock, so the tests alternate between sending,
 * passing time and reading. Waiting for a sign-in, reply or heartbeat often comes before the next
 * step, since packages are handled in the background. Small helpers classify announcements by the
 * TextType in their content.
 */
using System.Text.RegularExpressions;
using System.Threading;
using System.Threading.Tasks;
using Com.Calvaro.Guild.P;
using Tumbletray.Sdk;

namespace Tumbletray.Services.Tests;

/// <summary>Tests the team chat, lives that team mates send, and notices about members.</summary>
public class MessageTests
{
    /// <summary>The types of messages that the game loads for the chat.</summary>
    static readonly uint[] chatTypes = [1, 2, 110, 10001, 3, 202, 210];

    /// <summary>
    /// The limit is exclusive: given the time of "one", it returns only "two". The default 0 loads
    /// from the start.
    /// </summary>
    static async Task<List<Message>> LoadHistory(TestServices services, string team, ulong after = 0)
    {
        var request = new MessageGetRequest { Tid = team, Type = { chatTypes }, Ctime = after };
        var history = await services.Request<MessageListResponse>("/v2/guild/message/list", request);
        return [.. history.List];
    }

    /// <summary>Loads the open requests for lives, with the number that each has received.</summary>
    static async Task<List<Message>> LoadOpenRequests(TestServices services, string team)
    {
        var request = new MessageGetValidRequest { Gid = team, ValidType = { Messages.HelpRequest }, Count = 50 };
        var requests = await services.Request<MessageListResponse>("/v2/guild/message/validList", request);
        return [.. requests.List];
    }

    [Fact]
    public async Task ChatMessagesReachOthersAtOnceAndAreStoredOnce()
    {
        await using var services = new TestServices();
        string team = await services.CreateTeam("ann", "ben");
        using var ann = new TestConnection(services, "ann", team);
        using var ben = new TestConnection(services, "ben", team);
        // Without this wait, Ann could write before Ben's connection belongs to the team, and he
        // might miss the message.
        ann.WaitUntilSignedIn();
        ben.WaitUntilSignedIn();

        string first = ann.Send(Messages.ChatText, "one");
        string second = ann.Send(Messages.ChatText, "two");
        // A game may repeat a message whose reply it missed. The same ID must give back the first
        // time, without a second copy for Ben or in the history.
        ann.Send(Messages.ChatText, "one", id: first);
        MessageReply[] replies = [ann.NextReply(), ann.NextReply(), ann.NextReply()];
        string[] received = [ben.NextMessage(Messages.ChatText).Content, ben.NextMessage(Messages.ChatText).Content];
        Assert.Equal([first, second, first], replies.Select(reply => reply.Mid));
        // Times must differ within a team, or a history loaded from the first one would lose the
        // second.
        Assert.True(replies[0].Ctime < replies[1].Ctime);
        Assert.Equal(replies[0].Ctime, replies[2].Ctime);
        Assert.Equal(["one", "two"], received);

        await services.Restart();
        var history = await LoadHistory(services, team);
        var laterHistory = await LoadHistory(services, team, after: replies[0].Ctime);
        Assert.Equal(["one", "two"], history.Select(message => message.Content));
        Assert.Equal(["two"], laterHistory.Select(message => message.Content));
    }

    [Fact]
    public async Task RequestForLivesGetsFiveWhichCanBeTakenOnce()
    {
        await using var services = new TestServices();
        string team = await services.CreateTeam("ann");
        services.PassTime(TimeSpan.FromHours(1));
        var members = await services.Request<GuildGetMembersResponse>("/v2/guild/members", new GuildGetMembersRequest { GuildId = team });
        Assert.Equal(4, members.Member.Count);

        // After a minute and a half, the first lives have arrived.
        using var ann = new TestConnection(services, "ann", team);
        string request = ann.Send(Messages.HelpRequest, """{"type":2,"target":5,"received":0,"extentinfo":""}""");
        ann.NextReply();
        services.PassTime(TimeSpan.FromSeconds(95));
        var answer = ann.NextMessage(Messages.HelpAnswer);
        var openRequests = await LoadOpenRequests(services, team);
        Assert.Contains(request, answer.Content);
        Assert.Matches("\"received\":[1-4]", Assert.Single(openRequests, message => message.Mid == request).Content);

        // A later message in the chat must not delay members who would have helped before it.
        long late = services.Clock.Milliseconds + 595_000;
        // The time written here is 595 of the 600 seconds that pass next, so help that waited for
        // it would come too late.
        services.Backend.InTransaction(() => services.Backend.Database.Execute("UPDATE teams SET said = $2 WHERE id = $1", team, late));
        services.PassTime(TimeSpan.FromMinutes(10));
        var gifts = (await services.Request<MessageListResponse>(
            "/v2/guild/message/list", new MessageGetRequest { Tid = "ann", Type = { Messages.Gift } })).List;
        openRequests = await LoadOpenRequests(services, team);
        var history = await LoadHistory(services, team);
        Assert.Equal(5, gifts.Count);
        // The fifth life closes the request, which takes it off the open list but not out of the
        // history.
        Assert.DoesNotContain(openRequests, message => message.Mid == request);
        // The stored text still holds the 0 that Ann sent, since the number is filled in only for
        // open requests.
        Assert.Contains("\"received\":0", history.Single(message => message.Mid == request).Content);
        Assert.Equal(5, history.Count(message => message.Type == Messages.HelpAnswer && message.Content.Contains(request)));

        const uint delete = 4;
        // The first handling removes the gift, so the second finds no message and gets 404. This
        // keeps a life from being taken twice.
        var take = new MessageHandleRequest { MessageId = gifts[0].Mid, Action = delete, UserId = "ann" };
        int firstTake = await services.TryRequest("/v2/guild/message/handle", take);
        int secondTake = await services.TryRequest("/v2/guild/message/handle", take);
        Assert.Equal(200, firstTake);
        Assert.Equal(404, secondTake);
    }

    [Fact]
    public async Task TeamMatesHaveChattedWhileThePlayerWasAway()
    {
        await using var services = new TestServices();
        string team = await services.CreateTeam("ann");
        services.PassTime(TimeSpan.FromHours(1));
        using (var firstVisit = new TestConnection(services, "ann", team)) firstVisit.WaitUntilSignedIn();
        // The services notice the closing in the background. Ann must count as away before the
        // clock moves, with a minute of real time as the limit.
        bool hasEnded = SpinWait.SpinUntil(() => services.Backend.Connections.Count == 0, 60_000);
        Assert.True(hasEnded, "The first visit doesn't end.");
        ulong left = (ulong)services.Clock.Milliseconds;
        services.PassTime(TimeSpan.FromDays(9));
        services.PassTime(TimeSpan.FromHours(4));
        // Somebody joined an hour before the player comes back.
        services.Backend.InTransaction(() => services.Backend.Messages.NotifyTeam(team, MsgTypes.MSG_NEW_MEMBER, "ann"));
        services.PassTime(TimeSpan.FromHours(1));
        ulong returned = (ulong)services.Clock.Milliseconds;

        // Two visits show that the absence is filled with chat only once.
        for (int visit = 0; visit < 2; visit++)
        {
            // The game loads the history while it signs in, so the earlier chat must exist before that.
            await services.Request<GuildSocketInfoResp>("/v2/guild/system/socket/info", new GuildSocketInfoReq { GuildId = team });
            var history = await LoadHistory(services, team, left);
            // The or belongs to the type pattern, so the time and purchase checks apply to both
            // types. Announcements and messages from Ann's return on are left out, which leaves a
            // fixed number.
            var chat = history.FindAll(message =>
                message.Type is Messages.ChatText or Messages.HelpRequest && message.Ctime < returned && !IsPurchase(message));
            Assert.Equal([1u, 1, 1, 1, 1, 2], chat.Select(message => message.Type));
            // Although Ann was away for nine days, the chat lies within the last three hours. The
            // cast follows the subtraction, which can't go below zero because of the filter on
            // Ctime.
            Assert.All(chat, message => Assert.InRange((long)(returned - message.Ctime), 0, 3 * 3600 * 1000));

            // Messages from the history don't arrive again as new ones.
            using var ann = new TestConnection(services, "ann", team);
            ann.SendHeartbeat();
            var firstPackage = ann.ReadPackage();
            // A repeated message would arrive ahead of the answer to the heartbeat.
            Assert.Equal(SocketConfigs.PACKAGE_TYPE_HEARTBEAT, firstPackage?.Type);
        }
    }

    /// <summary>
    /// Matches the types 1 to 4 of announcements, of which 1 is a pass. The comma ends the number,
    /// so 12 doesn't count as 1.
    /// </summary>
    static bool IsPurchase(Message message) => Regex.IsMatch(message.Content, "\"TextType\":[1-4],");

    static bool IsPass(Message message) => message.Content.Contains("\"TextType\":1,");

    static bool IsFinishedTask(Message message) => message.Content.Contains("\"TextType\":5,");

    [Fact]
    public async Task TeamMatesAnnouncePurchasesOnceAMonth()
    {
        // Starting on the first of a 31-day month keeps the 28 days and the one after Ben joins in
        // the same month.
        await using var services = new TestServices(new(2027, 3, 1, 0, 0, 0, TimeSpan.Zero));
        var backend = services.Backend;
        var teams = backend.InTransaction(() =>
            backend.Database.Query("SELECT id FROM teams ORDER BY name LIMIT 2", static row => row.GetString(0)));
        // At this point the team has only simulated members, so BotOf finds each of them.
        var members = backend.InTransaction(() => backend.Players.MembersOf(teams[0]).Select(member => backend.BotOf(member.UserId)!).ToList());
        var passOwners = members.Where(static bot => bot.HasPass).Select(static bot => bot.Uid).ToHashSet();
        Assert.NotEmpty(passOwners);

        await services.RegisterPlayer("ann");
        await services.JoinTeam("ann", teams[0]);
        for (int day = 0; day < 28; day++) services.PassTime(TimeSpan.FromDays(1));
        // A player who joins now gets none of the earlier announcements.
        await services.RegisterPlayer("ben");
        await services.JoinTeam("ben", teams[1]);
        services.PassTime(TimeSpan.FromDays(1));

        var purchases = (await LoadHistory(services, teams[0])).FindAll(IsPurchase);
        var announcements = purchases.ConvertAll(static message => (message.Fid, IsPass: IsPass(message)));
        var announcedPassOwners = purchases.Where(IsPass).Select(static message => message.Fid).ToHashSet();
        var historyOfBen = await LoadHistory(services, teams[1]);
        // Distinct keeps the order, so the lists are equal only if no member announced the same
        // kind twice.
        Assert.Equal(announcements.Distinct(), announcements);
        // Assert.Subset takes the expected superset first, so each owner of a pass must be among
        // those who announced it; others may be there too.
        Assert.Subset(announcedPassOwners, passOwners);
        Assert.DoesNotContain(historyOfBen, IsPurchase);
    }

    [Fact]
    public async Task TeamMatesAnnounceFinishedTasksOnlyDuringAHeist()
    {
        await using var services = new TestServices(new(2027, 3, 2, 0, 0, 0, TimeSpan.Zero));
        string team = services.Backend.InTransaction(() => services.Backend.Database.QueryText("SELECT id FROM teams ORDER BY name LIMIT 1"))!;
        await services.RegisterPlayer("ann");
        await services.JoinTeam("ann", team);
        using var ann = new TestConnection(services, "ann", team);
        ann.WaitUntilSignedIn();
        bool isAnnouncedBefore = await PlayFiveHours();
        // The history holds everything so far, so a task announced before the heist would make the
        // later check worthless.
        Assert.False(isAnnouncedBefore);

        await services.Request("/v2/a/guild/join",
            new JoinGuildActivityReq { ActivityId = "guild.team.heist", EndTime = services.Clock.Seconds + 3 * 86400, UserId = "ann" });
        bool isAnnounced = false;
        // Up to ten rounds cover 50 hours and stay within the three days until EndTime. The loop
        // stops at the first announcement.
        for (int i = 0; i < 10 && !isAnnounced; i++) isAnnounced = await PlayFiveHours();
        Assert.True(isAnnounced);

        // Returns whether a member has announced finished tasks so far.
        async Task<bool> PlayFiveHours()
        {
            // The simulated members write less and less if no real player does.
            ann.Send(Messages.ChatText, "keep going");
            for (int i = 0; i < 60; i++) services.PassTime(TimeSpan.FromMinutes(5));
            var history = await LoadHistory(services, team);
            return history.Exists(IsFinishedTask);
        }
    }

    [Fact]
    public async Task PlayersCannotFakeTheRemovalOfAMember()
    {
        await using var services = new TestServices();
        string team = await services.CreateTeam("ann", "ben");
        using var ben = new TestConnection(services, "ben", team);
        ben.Send(Messages.SystemNotice, """{"setUserId":"ann","showText":"","type":102}""");
        var answer = ben.ReadPackage();
        // ReadPackage gives null when the connection ends, so the faked notice gets no reply.
        Assert.Null(answer);
    }

    [Fact]
    public async Task RemovedMemberIsNotifiedAndCanNoLongerChat()
    {
        await using var services = new TestServices();
        string team = await services.CreateTeam("ann", "ben");
        using var ben = new TestConnection(services, "ben", team);
        ben.WaitUntilSignedIn();
        await services.Request("/v2/guild/kickout", new GuildKickoutRequest { GuildId = team, FromId = "ann", ToId = "ben" });
        string notice = ben.NextMessage(Messages.SystemNotice).Content;
        Assert.Contains("\"setUserId\":\"ben\"", notice);
        Assert.Contains("\"type\":102", notice);

        // Ben doesn't receive messages any more, and the team doesn't receive his.
        using var ann = new TestConnection(services, "ann", team);
        ann.Send(Messages.ChatText, "he's gone");
        // Ann's reply shows that her message has been dealt with, so a copy for Ben would reach
        // him before the answer to his heartbeat.
        ann.NextReply();
        ben.SendHeartbeat();
        var nextPackage = ben.ReadPackage();
        Assert.Equal(SocketConfigs.PACKAGE_TYPE_HEARTBEAT, nextPackage?.Type);
        ben.Send(Messages.ChatText, "still here");
        // The history must not be read before the service has handled Ben's message, and the end
        // of the connection shows that.
        while (ben.ReadPackage() is not null)
        {
            // Wait until the service closes the connection.
        }
        var history = await LoadHistory(services, team);
        Assert.DoesNotContain(history, message => message.Content == "still here");
    }
}
