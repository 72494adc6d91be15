/*
 * Takes teams through events that last days or weeks: a battle, a weekly league, a monthly
 * ranking, a season and a squad of four. Each test has its own backend, whose clock can start at a
 * fixed date and is moved on with PassTime, so weeks and months end without waiting. Players act
 * through QZGuildAgent, and the tests compare what other players or later requests see. Other
 * teams and members are simulated by the services, so many checks allow a range and not one
 * number.
 */
using System.Threading;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk.Tests;

/// <summary>Tests competitions between teams against the real services.</summary>
public class TeamEventScenarios
{
    const int Day = 86400;

    [Fact]
    public void TeamBattleHasStandingsAndAGoodWeekPromotesTheTeam()
    {
        // A Thursday. Four days later it is Monday, March 15, at 13:00, which the league part
        // below relies on.
        using var backend = new TestBackend(new(2027, 3, 11, 13, 0, 0, TimeSpan.Zero));
        var ann = backend.SignIn("ann");
        var ben = backend.SignIn("ben");
        string team = ann.CreateTeam("Maple Menders");
        ben.JoinTeam(team);
        backend.PassTime(TimeSpan.FromDays(4));
        // Simulated members who should have joined in the meantime all join within the next second.
        while (ann.Request<List<Player>>(done => QZGuildAgent.getAllMembersWithGuild(team, done)).Count < 10) Thread.Sleep(20);

        // The battle: members share a room, and their points add up.
        const string battle = "guild.team.battle";
        long end = backend.Clock.Seconds + 2 * Day;
        // Before anybody of the team has joined, the check gives an empty room. After Ann has
        // joined, it gives Ben her room, though he hasn't joined himself and names an end 5
        // seconds later.
        string roomBefore = ann.Request<string>(done => QZGuildAgent.CheckGuildActivity(battle, end, "ann", done));
        string room = ann.Request<string>(done => QZGuildAgent.JoinGuildActivity(battle, end, "ann", done));
        string roomOfBen = ben.Request<string>(done => QZGuildAgent.CheckGuildActivity(battle, end + 5, "ben", done));
        Assert.Equal("", roomBefore);
        Assert.Equal(room, roomOfBen);

        ann.Request(done => QZGuildAgent.CommitGuildActivity(battle, "ann", 5, room, done));
        // The second commit isn't added to the first: 5 and then 7000 must leave Ann at 7000, not
        // 7005.
        ann.Request(done => QZGuildAgent.CommitGuildActivity(battle, "ann", 7000, room, done));
        ben.Request(done => QZGuildAgent.CommitGuildActivity(battle, "ben", 30, room, done));
        // The members are read before the teams, so their sum is a lower bound for the team's
        // score: at least 7000 + 30 = 7030. Points won between the two requests can only raise the
        // team above it.
        var members = ben.Request<List<PlayerActivity>>(done => QZGuildAgent.FetchPlayerActivity(battle, room, team, done));
        Assert.Equal(7000, members.Single(member => member.Uid == "ann").Score);
        Assert.Equal(30, members.Single(member => member.Uid == "ben").Score);
        var teams = ben.Request<List<GuildActivity>>(done => QZGuildAgent.FetchGuildActivity(room, done));
        Assert.InRange(teams.Count, 4, 10);
        // Simulated members may win something in between.
        Assert.InRange(teams.Single(other => other.Gid == team).Score, members.Sum(member => member.Score), 8000);
        Assert.Equal(team, teams.MaxBy(other => other.Score)!.Gid);

        // The league: only whole weeks count, and the first one has begun today.
        const string league = "guild.team.tevel";
        var rules = ann.Request<List<SATreasureRule>>(done => QZGuildAgent.SAGetCurrentTreasureRule(league, done));
        // Counts only rules with two rising, positive limits; there must be five of them.
        Assert.Equal(5, rules.Count(rule => 0 < rule.middle_score && rule.middle_score < rule.top_score));
        // The end of the current week: it is Monday about 13:00, so seven days minus 13 hours
        // leads to the next Monday at about 00:00 UTC.
        long nextMonday = backend.Clock.Seconds + 7 * Day - 13 * 3600;
        // Uses the variable of the battle again, so from here on it holds the room of the league.
        room = ann.Request<string>(done => QZGuildAgent.JoinGuildActivity(league, nextMonday, "ann", done));
        ann.Request(done => QZGuildAgent.CommitGuildActivity(league, "ann", 900, room, done));
        int leagueThisWeek = ann.Request<int>(done => QZGuildAgent.SAGetCurrentTreasure(league, backend.Clock.Seconds, team, done));
        // Leads to Monday 13:00 of the next week, about 13 hours after the league's week has
        // ended. Only then can the 900 points lift the team from league 1 to 2.
        backend.PassTime(TimeSpan.FromDays(7));
        int leagueNextWeek = ann.Request<int>(done => QZGuildAgent.SAGetCurrentTreasure(league, backend.Clock.Seconds, team, done));
        Assert.Equal(1, leagueThisWeek);
        Assert.Equal(2, leagueNextWeek);
    }

    [Fact]
    public void MonthlyTeamRankingKeepsItsThreeWinners()
    {
        const string board = "world.guild.ranking";
        const string card = "{\"teamName\":\"Maple Menders\"}";
        // Starts late in March, so that the 20 days below lead to April 9 and thus past the end of
        // the month.
        using var backend = new TestBackend(new(2027, 3, 20, 10, 0, 0, TimeSpan.Zero));
        var ann = backend.SignIn("ann");
        string team = ann.CreateTeam("Maple Menders");
        ann.Request(done => QZGuildAgent.CommitGuildRanking(board, "ann", 1_000_000, "DE", card, done));
        var rows = ann.Request<List<GuildrankInfo>>(done => QZGuildAgent.FetchGuildRanking(board, 0, 9, "DE", done));
        // Rows 0 to 9 make ten, both ends included. The test creates only one team, so the others
        // come from the services.
        Assert.Equal(10, rows.Count);
        Assert.Equal(team, rows[0].id);
        Assert.Equal(card, rows[0].extend);

        backend.PassTime(TimeSpan.FromDays(20));
        var rowsInApril = ann.Request<List<GuildrankInfo>>(done => QZGuildAgent.FetchGuildRanking(board, 0, 0, "DE", done));
        var months = ann.Request<List<HistoryrankInfo>>(done => QZGuildAgent.FetchGuildRankHistory(board, "DE", done));
        // A month is stored under the moment it ends, which is the first second of the next month.
        long endOfMarch = new DateTimeOffset(2027, 4, 1, 0, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();
        var bestOfMarch = months.Single(month => month.end_time == endOfMarch).guildrankInfos;
        // The best score in April lies far below Ann's 1,000,000, so points of March aren't
        // carried over.
        Assert.InRange(rowsInApril.Single().score, 1, 100_000);
        Assert.Equal(3, bestOfMarch.Count);
        Assert.Equal(team, bestOfMarch[0].id);
    }

    [Fact]
    public void NegativeContributionsToASeasonAreRefused()
    {
        using var backend = new TestBackend();
        var ann = backend.SignIn("ann");
        string team = ann.CreateTeam("Maple Menders");
        // The contribution and the totals below must name the same season, so its number is asked
        // for first.
        int season = (int)ann.Request<SeasonFlagInfo>(done => QZGuildAgent.SAGetSeasonFlag("harvest", "ann", done)).flag;
        var accepted = Contribute(5);
        var refused = Contribute(-1);
        // Read after both attempts. The total is unsigned, so a -1 that got through could show up
        // as a huge number; exactly 5 proves that only the first amount counted.
        ulong total = ann.Request<SeasonGuildInfo>(done => QZGuildAgent.SAFetchSeasonGuildInfo("harvest", season, team, done)).contribute;
        Assert.True(accepted.IsSuccess);
        Assert.False(refused.IsSuccess);
        Assert.Equal(202, refused.Code);
        Assert.Equal(5ul, total);

        // Gives the whole result and not only a value, because the second call is expected to
        // fail.
        ServiceResult Contribute(long amount) =>
            ann.TryRequest(done => QZGuildAgent.SACommitContribute("harvest", season, amount, "ann", team, "", "", done));
    }

    [Fact]
    public void FriendsAndTeamMatesCanFillASquad()
    {
        using var backend = new TestBackend();
        var ann = backend.SignIn("ann");
        var ben = backend.SignIn("ben");
        var cat = backend.SignIn("cat");
        var dan = backend.SignIn("dan");
        string team = ann.CreateTeam("Maple Menders");
        ben.JoinTeam(team);
        cat.JoinTeam(team);
        // Dan stays unconnected: he isn't in the team and gets no chat, so his invitation takes
        // another way below.
        foreach (var player in new[] { ann, ben, cat }) player.Connect();

        // Dan isn't in the team but becomes Ann's friend.
        ann.Request(done => QZGuildAgent.sendFriendApplyAdd("dan", done));
        var application = Assert.Single(dan.Request<List<PlayerApplyInfo>>(QZGuildAgent.getFriendApplyList));
        Assert.Equal(2, application.Type);
        Assert.Equal("ANN", application.player.UserName);
        dan.Request(done => QZGuildAgent.FriendApplyHandle([application.MsgId], 1, done));
        var friends = ann.Request<List<Player>>(QZGuildAgent.getFriendList);
        var recommended = ann.Request<List<RecomPlayer>>(QZGuildAgent.getGuildMemberRecommFriends);
        Assert.Equal(["dan"], friends.Select(friend => friend.UserId));
        // Only teammates who aren't friends yet are recommended, so neither Ann herself nor Dan
        // appears. The order isn't part of the check, hence the sorting.
        Assert.Equal(["ben", "cat"], recommended.Select(found => found.player.UserId).Order());

        long end = backend.Clock.Seconds + Day;
        // The callback has five parameters, and only the last one, the id of the new squad, is
        // needed.
        string squad = ann.GetAnswer<string>(done => QZGuildAgent.CreateTeam("dig", end, "ann", (_, _, _, _, id) => done(id!)));
        var free = ann.Request<List<NotInTeamInfo>>(done => QZGuildAgent.GetAllNotInTeamList(team, "dig", end, done));
        const int friend = 2, teammate = 1;
        // Ann is missing here because she is in the squad already. Sorting by id makes the check
        // independent of the order in the answer.
        Assert.Equal([("ben", teammate), ("cat", teammate), ("dan", friend)],
            free.Select(info => (info.PlayerActivity.Uid, info.InfoType)).OrderBy(info => info.Uid));

        // The teammates get their invitation in the chat, and Dan gets his as mail.
        ann.Run(() => QZGuildAgent.InvitingTeamToAll(4, "dig", end, squad, ""));
        foreach (var player in new[] { ben, cat })
        {
            player.WaitUntil(() => player.Messages.OfType<QZTeamMessage>().Any());
            player.Request(done => QZGuildAgent.JoinTeamActivity(player.Messages.OfType<QZTeamMessage>().Single(), player.Name, done));
            // The invitation must disappear from the history once its receiver has joined. This
            // may take a moment, so the history is loaded again and again for up to 60 seconds; on
            // a timeout the result is false and the assertion fails.
            bool isInvitationGone = SpinWait.SpinUntil(() => !player.LoadHistory().OfType<QZTeamMessage>().Any(), 60_000);
            Assert.True(isInvitationGone, "The invitation stays.");
        }
        ann.WaitUntil(() => ann.Events.Contains("ben joined ann"));
        // Builds the mail by hand from the same content format as a chat invitation. Type, squad
        // and end must match the squad Ann created.
        var mail = new FdMsgInfo(1, new QZTeamMessage(3, 4, "dig", end, squad, "ann", "").content);
        dan.Request(done => QZGuildAgent.JoinTeamActivity(mail, "dan", done));
        var (playerCount, room) = ann.GetAnswer<(int, string?)>(done =>
            QZGuildAgent.FetchTeamPlayerList(squad, "dig", (_, _, _, players, room) => done((players!.Count, room))));
        // Ann, Ben, Cat and Dan fill the four places, and the full squad must have a room.
        Assert.Equal(4, playerCount);
        Assert.NotEqual("", room);
    }
}
