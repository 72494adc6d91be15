/*
 * Plays team battles, rankings, seasons and small teams from the players' side, each test in a
 * TestTown of its own. Players enter by name and call QZGuildAgent; Do and Ask return a result
 * whose Ok yields the answer, and Get serves calls with callbacks of another shape. Tests move
 * Clock.Offset to start on a fixed date and then to jump over the end of a week or month, so the
 * order of calls and jumps matters. Simulated teams and members take part as well, which is why
 * some scores are checked as ranges.
 */
using System.Threading;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk.Tests;

/// <summary>Tests competitions between teams against the real services.</summary>
public class EventScenes
{
    [Fact]
    public void TeamBattleHasStandingsAndAGoodWeekPromotesTheTeam()
    {
        using var town = new TestTown();
        // Adding the difference puts the clock at exactly this time, a Thursday at 13:00 UTC,
        // whatever the real date is.
        town.Clock.Offset += new DateTimeOffset(2027, 3, 11, 13, 0, 0, TimeSpan.Zero) - town.Clock.Now;
        var (ann, ben) = (town.Enter("ann"), town.Enter("ben"));
        string team = ann.Found("Maple Menders");
        ben.Do(call => QZGuildAgent.apply2JoinGuild(team, "", call)).Ok();
        // Now it is Monday, still 13:00, which the calculation of the week's end below relies on.
        town.Clock.Offset += TimeSpan.FromDays(4);
        // Simulated members who should have joined in the meantime all join within the next second.
        while (ann.Ask<List<Player>>(call => QZGuildAgent.getAllMembersWithGuild(team, call)).Ok().Count < 10) Thread.Sleep(20);

        const string battle = "guild.team.battle", level = "guild.team.tevel";
        long end = town.Clock.Seconds + 2 * 86400;
        // An empty text means that the team has no room yet.
        Assert.Equal("", ann.Ask<string>(call => QZGuildAgent.CheckGuildActivity(battle, end, "ann", call)).Ok());
        string room = ann.Ask<string>(call => QZGuildAgent.JoinGuildActivity(battle, end, "ann", call)).Ok();
        // Ben gets the room that Ann joined for the team, even though his end is 5 seconds later.
        // Players who work out the end on their own needn't agree to the second.
        Assert.Equal(room, ben.Ask<string>(call => QZGuildAgent.CheckGuildActivity(battle, end + 5, "ben", call)).Ok());
        ann.Do(call => QZGuildAgent.CommitGuildActivity(battle, "ann", 5, room, call)).Ok();
        // Replaces the 5 instead of adding to it: the score below is 7000, not 7005.
        ann.Do(call => QZGuildAgent.CommitGuildActivity(battle, "ann", 7000, room, call)).Ok();
        ben.Do(call => QZGuildAgent.CommitGuildActivity(battle, "ben", 30, room, call)).Ok();
        var members = ben.Ask<List<PlayerActivity>>(call => QZGuildAgent.FetchPlayerActivity(battle, room, team, call)).Ok();
        Assert.Equal([7000L, 30L], new[] { "ann", "ben" }.Select(uid => members.Single(member => member.Uid == uid).Score));
        // The team has at least 7000 + 30 = 7030 points, and that must be enough for first place
        // in the room.
        var teams = ben.Ask<List<GuildActivity>>(call => QZGuildAgent.FetchGuildActivity(room, call)).Ok();
        Assert.InRange(teams.Count, 4, 10);
        // Simulated members may win something in between.
        Assert.InRange(teams.Single(other => other.Gid == team).Score, members.Sum(member => member.Score), 8000);
        Assert.Equal(team, teams.MaxBy(other => other.Score)!.Gid);

        var rules = ann.Ask<List<SATreasureRule>>(call => QZGuildAgent.SAGetCurrentTreasureRule(level, call)).Ok();
        // All five levels need thresholds in rising order, or a team could reach the upper one
        // before the middle one.
        Assert.Equal(5, rules.Count(rule => 0 < rule.middle_score && rule.middle_score < rule.top_score));
        // Only whole weeks count, and the first one has begun today.
        long monday = town.Clock.Seconds + 7 * 86400 - 13 * 3600;
        // The week ends next Monday at 00:00: seven days from now, less the 13 hours that have
        // passed today.
        room = ann.Ask<string>(call => QZGuildAgent.JoinGuildActivity(level, monday, "ann", call)).Ok();
        ann.Do(call => QZGuildAgent.CommitGuildActivity(level, "ann", 900, room, call)).Ok();
        // The 900 points don't count at once. The team stays on level 1 until the week is over,
        // and the same question a week later gives 2.
        Assert.Equal(1, ann.Ask<int>(call => QZGuildAgent.SAGetCurrentTreasure(level, town.Clock.Seconds, team, call)).Ok());
        town.Clock.Offset += TimeSpan.FromDays(7);
        Assert.Equal(2, ann.Ask<int>(call => QZGuildAgent.SAGetCurrentTreasure(level, town.Clock.Seconds, team, call)).Ok());
    }

    [Fact]
    public void MonthlyTeamRankingKeepsItsThreeWinners()
    {
        using var town = new TestTown();
        // Twelve days before the end of March, so that the jump of 20 days below lands on 9 April.
        town.Clock.Offset += new DateTimeOffset(2027, 3, 20, 10, 0, 0, TimeSpan.Zero) - town.Clock.Now;
        var ann = town.Enter("ann");
        string team = ann.Found("Maple Menders");
        const string board = "world.guild.ranking";
        ann.Do(call => QZGuildAgent.CommitGuildRanking(board, "ann", 1_000_000, "DE", "{\"teamName\":\"Maple Menders\"}", call)).Ok();
        var rows = ann.Ask<List<GuildrankInfo>>(call => QZGuildAgent.FetchGuildRanking(board, 0, 9, "DE", call)).Ok();
        // Both ends of the range count, so 0 to 9 gives ten rows. A million points put the team
        // first, and its extra text comes back unchanged.
        Assert.Equal((10, team, "{\"teamName\":\"Maple Menders\"}"), (rows.Count, rows[0].id, rows[0].extend));
        town.Clock.Offset += TimeSpan.FromDays(20);
        // April starts afresh: had the million been carried over, the best score would be far
        // above 100,000.
        Assert.InRange(ann.Ask<List<GuildrankInfo>>(call => QZGuildAgent.FetchGuildRanking(board, 0, 0, "DE", call)).Ok().Single().score, 1, 100_000);
        var months = ann.Ask<List<HistoryrankInfo>>(call => QZGuildAgent.FetchGuildRankHistory(board, "DE", call)).Ok();
        // A past month is found by its end, which is the first moment of the next one.
        var march = months.Single(month => month.end_time == new DateTimeOffset(2027, 4, 1, 0, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds());
        Assert.Equal((3, team), (march.guildrankInfos.Count, march.guildrankInfos[0].id));
    }

    [Fact]
    public void NegativeContributionsToASeasonAreRefused()
    {
        using var town = new TestTown();
        var ann = town.Enter("ann");
        string team = ann.Found("Maple Menders");
        // The season's number comes from the service and has to be passed along with each
        // contribution.
        int season = (int)ann.Ask<SeasonFlagInfo>(call => QZGuildAgent.SAGetSeasonFlag("harvest", "ann", call)).Ok().flag;
        Give(5).Ok();
        var refused = Give(-1);
        // The result is inspected without Ok, because here the refusal is what is expected.
        Assert.Equal((false, 202), (refused.IsSuccess, refused.Code));
        // Still 5 and not 4, so the refused amount has left no trace. The total is unsigned and
        // couldn't hold a negative sum.
        Assert.Equal(5ul, ann.Ask<SeasonGuildInfo>(call => QZGuildAgent.SAFetchSeasonGuildInfo("harvest", season, team, call)).Ok().contribute);

        ServiceResult Give(long amount) => ann.Do(call => QZGuildAgent.SACommitContribute("harvest", season, amount, "ann", team, "", "", call));
    }

    [Fact]
    public void FriendsAndTeamMatesCanFillASmallTeam()
    {
        using var town = new TestTown();
        TestPlayer ann = town.Enter("ann"), ben = town.Enter("ben"), cat = town.Enter("cat"), dan = town.Enter("dan");
        string team = ann.Found("Maple Menders");
        foreach (var player in new[] { ben, cat }) player.Do(call => QZGuildAgent.apply2JoinGuild(team, "", call)).Ok();
        // Invitations to the team travel through its chat, so the three members must be connected.
        // Dan is in no team and gets his invitation as a letter below.
        foreach (var player in new[] { ann, ben, cat }) player.Connect();
        ann.Do(call => QZGuildAgent.sendFriendApplyAdd("dan", call)).Ok();
        var asked = Assert.Single(dan.Ask<List<PlayerApplyInfo>>(QZGuildAgent.getFriendApplyList).Ok());
        // The request shows the name "ANN", whereas the calls use the identifier "ann".
        Assert.Equal((2, "ANN"), (asked.Type, asked.player.UserName));
        dan.Do(call => QZGuildAgent.FriendApplyHandle([asked.MsgId], 1, call)).Ok();
        Assert.Equal(["dan"], ann.Ask<List<Player>>(QZGuildAgent.getFriendList).Ok().Select(friend => friend.UserId));
        var recommended = ann.Ask<List<RecomPlayer>>(QZGuildAgent.getGuildMemberRecommFriends).Ok();
        // Team mates who aren't friends yet; Ann herself and Dan are left out.
        Assert.Equal(["ben", "cat"], recommended.Select(found => found.player.UserId).Order());

        long end = town.Clock.Seconds + 86400;
        // Only the last of the five values, the identifier of the new small team, is needed.
        string squad = ann.Get<string>(done => QZGuildAgent.CreateTeam("dig", end, "ann", (_, _, _, _, id) => done(id!)));
        var free = ann.Ask<List<NotInTeamInfo>>(call => QZGuildAgent.GetAllNotInTeamList(team, "dig", end, call)).Ok();
        // Type 2 marks the friend and type 1 the team mates. Sorting by falling type and then by
        // name makes the check independent of the order in the answer.
        Assert.Equal([("dan", 2), ("ben", 1), ("cat", 1)],
            free.Select(info => (info.PlayerActivity.Uid, info.InfoType)).OrderBy(info => (-info.InfoType, info.Uid)));
        ann.Run(() => QZGuildAgent.InvitingTeamToAll(4, "dig", end, squad, ""));
        foreach (var player in new[] { ben, cat })
        {
            // The invitation arrives through the chat some time after the call, and Single would
            // fail without it.
            player.Until(() => player.Talk.OfType<QZTeamMessage>().Any());
            player.Do(call => QZGuildAgent.JoinTeamActivity(player.Talk.OfType<QZTeamMessage>().Single(), player.Name, call)).Ok();
            // Once a player has joined, the invitation must vanish from that player's history;
            // this may take up to a minute.
            Assert.True(SpinWait.SpinUntil(() => !player.History().OfType<QZTeamMessage>().Any(), 60_000), "The invitation stays.");
        }
        ann.Until(() => ann.Heard.Contains("ben joined ann"));
        // Wraps the content of the same kind of invitation in a letter, so joining is tested from
        // a friend's letter as well as from the chat.
        var letter = new FdMsgInfo(1, new QZTeamMessage(3, 4, "dig", end, squad, "ann", "").content);
        dan.Do(call => QZGuildAgent.JoinTeamActivity(letter, "dan", call)).Ok();
        var (players, room) = ann.Get<(int, string?)>(done =>
            QZGuildAgent.FetchTeamPlayerList(squad, "dig", (_, _, _, players, room) => done((players!.Count, room))));
        // Ann, Ben, Cat and Dan fill the four places.
        Assert.Equal(4, players);
        // The full team has been given a room to compete in.
        Assert.NotEqual("", room);
    }
}
