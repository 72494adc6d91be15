/*
 * Takes the team battle, the team treasure and the team heist from joining a team to the payment
 * after the end. Start schedules the events, JoinTeam finds a team, OpenHall brings the
 * invitation, and a win or a call of Join enters the team's room, where points are collected.
 * Answers from the services arrive only while the driver runs, so the tests wait with GetAnswer or
 * RunUntil. After the end a visit to the hall or an open page fetches the result, and
 * HallEvents.IsTakingPart turning false tells the tests that it is settled. One test runs without
 * services and fills in the room by hand.
 */
using Tumbletray.Sdk;
using static Tumbletray.Game.Tests.TeamSteps;

namespace Tumbletray.Game.Tests;

/// <summary>Tests team events against the real services.</summary>
public class TeamEventTests
{
    /// <summary>
    /// Four hours after the start of the round that Start schedules. Its two days end 44 hours from
    /// here, so passing two days goes beyond the end, and passing one day stays within the round.
    /// </summary>
    static readonly DateTimeOffset tuesday = new(2027, 3, 16, 12, 0, 0, TimeSpan.Zero);

    /// <summary>What the battle pays for the first place among the teams together with the first place within the team.</summary>
    const int CoinsForFirstPlaces = 5000;

    static TeamBattleModel Battle => TeamBattleModel.Instance;

    /// <summary>
    /// The next round follows only after 14 days, so a test that passes two days sees the old round
    /// ended and no new one. The second at the end lets the game take in the schedule and the
    /// level.
    /// </summary>
    static OnlineGame Start(params ScheduleNode[] events)
    {
        var online = new OnlineGame(tuesday);
        TestGame.SetSchedule(events.Select(static node => new ScheduleConfigDB
        {
            Id = $"{node}", Node = $"{node}", From = "2027-03-16 08:00", Every = "14d", Lasts = "2d",
        }));
        UserModel.Instance.SetLevel(60);
        online.Driver.RunSeconds(1);
        return online;
    }

    /// <summary>Joins a team that is large enough for the battle, and returns its ID.</summary>
    static string JoinTeam(OnlineGame online, int index = 0)
    {
        // The list is loaded anew on each call, and index picks another suitable team when a test
        // joins a second time. If too few teams are suitable, the indexer throws here.
        string teamId = LoadRecommendedTeams(online).FindAll(static team => team.Count is >= SharedRules.MinBattleMembers and < 50)[index].Id;
        Join(online, teamId);
        return teamId;
    }

    /// <summary>
    /// Closes the dialogs of the last visit first, so that a page found open afterwards was opened
    /// by this visit.
    /// </summary>
    static void OpenHall(OnlineGame online)
    {
        UIManager.Instance.CloseAll(UILayer.Dialog);
        online.Driver.OpenHall();
    }

    /// <summary>
    /// The first win may be what takes the player into the team's room, so the helper waits for the
    /// room and then gives the points a second to reach the service. It doesn't fail if the room is
    /// never entered; the tests check the scores themselves.
    /// </summary>
    static void Win(OnlineGame online)
    {
        UserModel.Instance.WinLevel();
        online.Driver.RunUntil(() => Battle.TeamRoom.IsInRoom);
        online.Driver.RunSeconds(1);
    }

    /// <summary>Starts the battle with so many points that the player's team and the player are both in first place.</summary>
    static OnlineGame StartInFirstPlace()
    {
        var online = Start(ScheduleNode.ps_teamBattle);
        JoinTeam(online);
        OpenHall(online);
        // Has to come before AddPoints, because it waits until the player is in the room that
        // receives the points.
        Win(online);
        Battle.TeamRoom.AddPoints(500);
        online.Driver.RunSeconds(1);
        return online;
    }

    [Fact]
    public void WinsCountForTheTeamAndItsPlacePaysOnce()
    {
        using var online = Start(ScheduleNode.ps_teamBattle);
        string teamId = JoinTeam(online);
        OpenHall(online);
        Assert.True(UIManager.Instance.IsOpen<UITeamBattleStart>());
        Win(online);
        Win(online);
        var data = Battle.Data;
        Assert.Equal(teamId, data.TeamId);
        // A win may be worth more than one point, so two wins give at least 2.
        Assert.True(data.SelfScore >= 2);
        // Loads the members again after the wins, so the next line compares the player's own count
        // with what the service has recorded.
        Assert.True(online.GetAnswer<bool>(Battle.TeamRoom.LoadMembers));
        Assert.Equal(data.SelfScore, Battle.TeamRoom.Members.Single(TeamRows.IsOwn).Score);
        Assert.True(online.GetAnswer<bool>(Battle.TeamRoom.LoadTeams));
        Assert.InRange(Battle.TeamRoom.PlaceOfTeam, 1, 5);

        online.PassTime(TimeSpan.FromDays(2));
        online.Driver.RunSeconds(1);
        var button = ((IHallButton)Battle).HallButton;
        // The last known place isn't the final result, which is still to come.
        Assert.Equal("?", button.Badge!());
        Assert.True(button.IsGlowing!());
        OpenHall(online);
        Assert.True(UIManager.Instance.IsOpen<UITeamBattleView>());
        // Once this is false, the result has been fetched and the prizes paid. The coins are
        // therefore read only after it, and they must not change with the next visit.
        Assert.True(online.Driver.RunUntil(() => !HallEvents.IsTakingPart(Battle.Node)));
        // A place without a prize has no award, which counts as 0. The test accepts any place that
        // wins at least one of the two prizes.
        int teamPrize = TeamBattleModel.GetBattleAward(Battle.Result.TeamPlace)?.Amount ?? 0;
        int ownPrize = TeamBattleModel.GetTeamAward(Battle.Result.OwnPlace)?.Amount ?? 0;
        Assert.True(teamPrize + ownPrize > 0);
        long coins = UserModel.Instance.Coin;
        AssertShowsPrize<UITeamBattleView>(online);
        OpenHall(online);
        Assert.Equal(coins, UserModel.Instance.Coin);
        Assert.False(UIManager.Instance.IsOpen<UITeamBattleView>());
    }

    [Fact]
    public void PointsAreLostWhenThePlayerLeavesTheTeam()
    {
        using var online = Start(ScheduleNode.ps_teamBattle);
        JoinTeam(online);
        OpenHall(online);
        Win(online);
        Assert.True(online.GetAnswer<bool>(answer => Guild.QuitGuild(answer)));
        // Leaving empties the score and the room and sets IsLeave, which outlasts the change to
        // another team.
        Assert.Equal(0, Battle.Data.SelfScore);
        Assert.Equal("", Battle.Data.roomId);
        Assert.True(Battle.Data.IsLeave);
        JoinTeam(online, index: 1);
        ((IHallButton)Battle).HallButton.Tapped();
        online.Driver.FinishTransitions();
        // The invitation offers Continue and no level, because the player left a team during this
        // battle.
        Assert.Equal(I18N.GetText(TextId.Continue), ButtonTextOf(UIManager.Instance.GetView<UITeamBattleStart>()!));
        // The win with which the player enters the new team's room counts. Later ones don't.
        Win(online);
        // Remembers the score after the win that entered the room. The second win must leave it as
        // it is.
        int score = Battle.Data.SelfScore;
        Win(online);
        Assert.True(score > 0);
        Assert.Equal(score, Battle.Data.SelfScore);
        UIManager.Instance.CloseAll(UILayer.Dialog);
        UITeamBattleView.OnShow();
        online.Driver.FinishTransitions();
        // The page doesn't offer a level that won't count.
        Assert.Equal(I18N.GetText(TextId.Continue), ButtonTextOf(UIManager.Instance.GetView<UITeamBattleView>()!));
    }

    [Fact]
    public void PrizeIsPaidEvenIfThePlayerChangesTeamsAfterTheEnd()
    {
        using var online = StartInFirstPlace();
        online.PassTime(TimeSpan.FromDays(2));
        // The points were won in the first team. Neither leaving it, nor joining another, nor
        // saving the new team's ID may turn the pending result into one of the new team.
        Assert.True(online.GetAnswer<bool>(answer => Guild.QuitGuild(answer)));
        JoinTeam(online, index: 1);
        ((ITeamEvent)Battle).SaveTeamId();
        // Read before the visit to the hall, because that visit fetches the result and pays both
        // prizes.
        long coins = UserModel.Instance.Coin;
        OpenHall(online);
        Assert.True(online.Driver.RunUntil(() => !HallEvents.IsTakingPart(Battle.Node)));
        Assert.Equal(1, Battle.Result.TeamPlace);
        Assert.Equal(1, Battle.Result.OwnPlace);
        Assert.Equal(CoinsForFirstPlaces, UserModel.Instance.Coin - coins);
    }

    [Fact]
    public void ResultWaitsWhileTheServicesAreDown()
    {
        using var online = StartInFirstPlace();
        online.StopServices();
        // 1.9 days are 45.6 hours, so the battle, which had 44 hours left, is over.
        online.PassTime(TimeSpan.FromDays(1.9));
        long coins = UserModel.Instance.Coin;
        // Without the services this visit can't learn the places. The result stays due and nothing
        // is paid, neither a prize nor a substitute, until a visit with the services running.
        OpenHall(online);
        Assert.True(Battle.Result.IsResultDue);
        Assert.Equal(coins, UserModel.Instance.Coin);
        online.StartServices();
        OpenHall(online);
        Assert.True(online.Driver.RunUntil(() => !HallEvents.IsTakingPart(Battle.Node)));
        Assert.Equal(CoinsForFirstPlaces, UserModel.Instance.Coin - coins);
    }

    [Fact]
    public void OpenBattlePageShowsTheResultWhenTheBattleEnds()
    {
        using var online = StartInFirstPlace();
        UIManager.Instance.CloseAll(UILayer.Dialog);
        // The page is open before the battle ends, and the hall isn't visited again. The result
        // has to arrive through the open page alone.
        UITeamBattleView.OnShow();
        online.Driver.FinishTransitions();
        Assert.Contains(Battle.TeamRoom.Members, TeamRows.IsOwn);    // The page has loaded the team's members.
        long coins = UserModel.Instance.Coin;
        online.PassTime(TimeSpan.FromDays(2));
        Assert.True(online.Driver.RunUntil(() => !HallEvents.IsTakingPart(Battle.Node)));
        Assert.Equal(CoinsForFirstPlaces, UserModel.Instance.Coin - coins);
        AssertShowsPrize<UITeamBattleView>(online);
    }

    /// <summary>Checks that the prize is shown when the result page closes.</summary>
    static void AssertShowsPrize<TPage>(OnlineGame online) where TPage : UIPage
    {
        var page = UIManager.Instance.GetView<TPage>()!;
        Assert.True(page.IsOpen);
        page.OnCloseClick();
        online.Driver.WaitFor<UIRewardsView>();
    }

    [Fact]
    public void PlayerWithoutPointsWinsNothingInTheTeamBattle()
    {
        using var online = Start(ScheduleNode.ps_teamBattle);
        JoinTeam(online);
        OpenHall(online);
        // Joined by a direct call, because no win takes the player into the room. The player is
        // then a member of the battle with a score of 0, and for such a player no result becomes
        // due.
        Assert.True(online.GetAnswer<bool>(Battle.TeamRoom.Join));
        online.PassTime(TimeSpan.FromDays(2));
        Assert.False(Battle.Result.IsResultDue);
    }

    /// <summary>
    /// Expects exactly one live text button on the page. Single throws if there are none or
    /// several, so the pages must hide the buttons they don't use.
    /// </summary>
    static string ButtonTextOf(UIPanel page) => page.Descendants<TextButton>().Single(static button => button.IsLive).Text.Text;

    /// <summary>After the end, the page must not offer a level, whether it was open at that time or is opened later.</summary>
    [Theory]
    [InlineData(ScheduleNode.ps_teamBattle)]
    [InlineData(ScheduleNode.ps_teamTreasure)]
    public void EndedTeamEventOffersNoLevelToPlayersWithoutPoints(ScheduleNode node)
    {
        using var online = Start(node);
        JoinTeam(online);
        OpenHall(online);
        bool isBattle = node == ScheduleNode.ps_teamBattle;
        Assert.True(online.GetAnswer<bool>(isBattle ? Battle.TeamRoom.Join : TeamTreasureModel.Instance.TeamRoom.Join));
        // The shared interface lets the same steps run for both events, with only the model and
        // the page differing.
        IHallButton model = isBattle ? Battle : TeamTreasureModel.Instance;
        UIManager.Instance.CloseAll(UILayer.Dialog);
        model.HallButton.Tapped();
        online.Driver.FinishTransitions();
        Assert.Equal(I18N.GetText(TextId.Play), ButtonTextOf(Page()));
        // The page stays open across the end. Its button has to change when the countdown runs
        // out, without being opened again.
        online.PassTime(TimeSpan.FromDays(2));
        online.Driver.WaitForCountdowns();
        Assert.Equal(I18N.GetText(TextId.Continue), ButtonTextOf(Page()));
        Page().OnCloseClick();
        online.Driver.FinishTransitions();
        Assert.False(Page().IsOpen);
        // The second way to the page: opened after the end, it must offer Continue from the start.
        model.HallButton.Tapped();
        Assert.Equal(I18N.GetText(TextId.Continue), ButtonTextOf(Page()));

        // Looks the page up on each call. The view can still be found after it was closed, which
        // is why the test can ask it for IsOpen.
        UIPanel Page() => isBattle ? UIManager.Instance.GetView<UITeamBattleView>()! : UIManager.Instance.GetView<UITeamTreasureView>()!;
    }

    [Fact]
    public void WinsCountWhileTheServiceDoesNotAnswer()
    {
        using var game = new TestGame(clock: static () => tuesday);
        game.StartUp();
        TestGame.SetSchedule(ScheduleNode.ps_teamTreasure, "2027-03-16 08:00", every: "14d", lasts: "2d");
        UserModel.Instance.SetLevel(60);
        game.Driver.RunSeconds(1);
        var treasure = TeamTreasureModel.Instance;
        treasure.BeginRound();
        // No service answers in this game, so the room, the team and the end that joining would
        // have brought are written into the data directly.
        treasure.Data.roomId = "7";
        treasure.Data.TeamId = "9";
        treasure.Data.ActEndTime = GameTime.Seconds + treasure.ScheduledSecondsLeft;
        UserModel.Instance.WinLevel();
        // The player isn't in a team yet, so this win gives nothing. The next one counts, because
        // the team set below has the same ID, 9, as the event's data.
        Assert.Equal(0, treasure.Data.SelfScore);
        TeamModel.Instance.SetTeamData(new() { TeamID = "9" });
        UserModel.Instance.WinLevel();
        Assert.True(treasure.Data.SelfScore > 0);
        // The goals of the chests aren't known yet, so there is no progress bar.
        UITeamTreasureView.OnShow();
        game.Driver.FinishTransitions();
        Assert.DoesNotContain(UIManager.Instance.GetView<UITeamTreasureView>()!.Descendants<ProgressBar>(), static bar => bar.IsLive);
    }

    [Fact]
    public void TeamTotalOpensChestsOnlyForMembersWhoContributed()
    {
        using var online = Start(ScheduleNode.ps_teamTreasure);
        var treasure = TeamTreasureModel.Instance;
        JoinTeam(online);
        OpenHall(online);
        Assert.True(UIManager.Instance.IsOpen<UITeamTreasureStart>());
        Assert.True(online.GetAnswer<bool>(treasure.TeamRoom.Join));
        // The goals of the chests come with this answer. RequiredScores and MaxScore are used
        // below, so it has to be awaited first.
        Assert.True(online.GetAnswer<bool>(treasure.Boxes.LoadTeamLevel));
        Assert.True(online.GetAnswer<bool>(treasure.TeamRoom.LoadMembers));
        // The team's total alone opens no chest for a member who hasn't won a level.
        treasure.Data.TeamTotal = treasure.Boxes.RequiredScores[0];
        var rewardsWithoutOwnScore = treasure.Boxes.Open(0);
        Assert.Null(rewardsWithoutOwnScore);

        UserModel.Instance.WinLevel();
        // One win of the player's own is enough for the first chest, since the team's total
        // already stands at its goal.
        Assert.Equal(1, treasure.Boxes.OpenableCount);
        var rewards = treasure.Boxes.Open(0);
        // The chest is open by now, so the second attempt returns null and pays nothing.
        var secondRewards = treasure.Boxes.Open(0);
        Assert.NotNull(rewards);
        Assert.Null(secondRewards);
        // Adds what the last chest needs to a total that is already above zero, so the total goes
        // beyond MaxScore.
        treasure.TeamRoom.AddPoints(treasure.Boxes.MaxScore);
        online.Driver.RunSeconds(1);
        // The event button shows no more progress than the last chest needs, like the page.
        Assert.Equal((treasure.Boxes.MaxScore, treasure.Boxes.MaxScore), ((IHallButton)treasure).HallButton.Progress!());

        online.PassTime(TimeSpan.FromDays(2));
        online.Driver.RunSeconds(1);
        // The player has opened only the first chest. This visit has to open the others, up to the
        // last one with index 2, so that none is left over.
        OpenHall(online);
        Assert.True(online.Driver.RunUntil(() => !HallEvents.IsTakingPart(treasure.Node)));
        Assert.True(treasure.Boxes.IsOpened(2));
        Assert.Equal(0, treasure.Boxes.OpenableCount);
        Assert.True(UserModel.Instance.HasUnlimitedLives);
        AssertShowsPrize<UITeamTreasureView>(online);
    }

    [Theory]
    [InlineData(ScheduleNode.ps_teamBattle)]
    [InlineData(ScheduleNode.ps_teamTreasure)]
    [InlineData(ScheduleNode.ps_teamHeist)]
    public void AnOldResultDoesNotShowTheNextRoundsTime(ScheduleNode node)
    {
        using var online = Start(node);
        JoinTeam(online);
        OpenHall(online);
        // The last arm is the heist, the one event among the cases that isn't named above it.
        var (room, model) = node switch
        {
            ScheduleNode.ps_teamBattle => (Battle.TeamRoom, (IHallButton)Battle),
            ScheduleNode.ps_teamTreasure => (TeamTreasureModel.Instance.TeamRoom, TeamTreasureModel.Instance),
            _ => (Heist.TeamRoom, Heist),
        };
        Assert.True(online.GetAnswer<bool>(room.Join));
        // One point is enough to make the old round worth a result. That result keeps the event
        // button in the hall.
        room.AddPoints(1);
        // One full period, so the next round is already running with time left while the old
        // result is still waiting. The button has to show 0 seconds and glow for that result.
        online.PassTime(TimeSpan.FromDays(14));
        Schedule.Instance.RefreshSchedule();
        Assert.True(Schedule.Instance.GetSecondsLeft(node) > 0);
        var button = model.HallButton;
        Assert.Equal(0, button.SecondsLeft!());
        Assert.True(button.IsGlowing!());
        button.Tapped();
        online.Driver.WaitForCountdowns();
        // Each event has a page of its own, so the test takes whichever page is open. Both calls
        // of Single also require that no second page is open and that the page has just one clock.
        var clock = Host.Current.Screen.Descendants<UIPage>().Single(static page => page.IsOpen).Descendants<CountdownClock>().Single();
        Assert.Equal("Ended", clock.Descendants<Label>().Single().Text);
    }

    /// <summary>
    /// The player may close the invitation, or join a team only after it. At the end, the page shows the points of the team mates.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void PlayerTakesPartAfterClosingTheInvitationOrJoiningATeamLater(bool hasTeam)
    {
        using var online = Start(ScheduleNode.ps_teamTreasure);
        var treasure = TeamTreasureModel.Instance;
        if (hasTeam) JoinTeam(online);
        OpenHall(online);
        // Closes the invitation without accepting it. That must not keep the player out of the
        // event.
        UIManager.Instance.GetView<UITeamTreasureStart>()!.OnCloseClick();
        if (!hasTeam) JoinTeam(online);
        // The test doesn't call Join. The game has to enter the room by itself while it runs,
        // whether the team was there before the invitation or came after it.
        Assert.True(online.Driver.RunUntil(() => treasure.TeamRoom.IsInRoom));
        UserModel.Instance.WinLevel();
        Assert.True(treasure.Data.SelfScore > 0);
        online.Driver.RunSeconds(1);
        online.PassTime(TimeSpan.FromDays(2));
        OpenHall(online);
        Assert.True(UIManager.Instance.IsOpen<UITeamTreasureView>());
        Assert.Contains(UIManager.Instance.GetView<UITeamTreasureView>()!.Descendants<PlayerRow>(), static row => row.IsLive);
        Assert.Empty(online.Game.LoggedProblems);
    }

    [Fact]
    public void OnlyOneOfTeamBattleAndTeamTreasureRuns()
    {
        using var online = Start(ScheduleNode.ps_teamBattle, ScheduleNode.ps_teamTreasure);
        // Each visit could introduce another event.
        for (int visit = 0; visit < 3; visit++) OpenHall(online);
        var treasure = TeamTreasureModel.Instance;
        // Exactly one of the two must hold, in taking part as well as in the hall. Which of the
        // events it is stays open.
        Assert.True(HallEvents.IsTakingPart(Battle.Node) ^ HallEvents.IsTakingPart(treasure.Node));
        Assert.True(Battle.IsShownInHall() ^ treasure.IsShownInHall());
    }

    static VaultHeistModel Heist => VaultHeistModel.Instance;

    /// <summary>Puts a task into a slot of today's tasks and returns a function that reads its counter.</summary>
    static Func<int> SetTask(int slot, int id)
    {
        Heist.Data.TaskListId[slot] = id;
        Heist.Data.TaskProgress[slot] = 0;
        // Looks up the array on each call, so the function still reads the right counter after
        // TaskProgress has been replaced as a whole.
        return () => Heist.Data.TaskProgress[slot];
    }

    static void PlayLevel(bool isWon)
    {
        // Tells all observers about the start, as a real level would. A lost level gets no further
        // message, so a streak has to drop on the start and come back with the win.
        foreach (var observer in Participants.All<ILevelObserver>()) observer.LevelStarted();
        if (isWon) UserModel.Instance.WinLevel();
    }

    /// <summary>
    /// Both answers are needed before a test works with points or boxes: the first for the team's
    /// room, the second for what the boxes require.
    /// </summary>
    static void JoinHeist(OnlineGame online)
    {
        Assert.True(online.GetAnswer<bool>(Heist.TeamRoom.Join));
        Assert.True(online.GetAnswer<bool>(Heist.Boxes.LoadTeamLevel));
    }

    [Fact]
    public void DailyTasksGiveKeysForTheTeamHeist()
    {
        const int threeWinsInARow = 202, eightWins = 201, threeWins = 101;
        using var online = Start(ScheduleNode.ps_teamHeist);
        JoinTeam(online);
        OpenHall(online);
        Assert.True(UIManager.Instance.IsOpen<UIVaultStartView>());
        JoinHeist(online);
        // Known tasks replace those of the day, so that the counts below don't depend on which
        // tasks the day has brought.
        var wins = SetTask(0, threeWins);
        var winsInARow = SetTask(1, threeWinsInARow);
        List<int> streaks = [];
        foreach (bool isWon in (bool[])[true, true, false, true, true, true, false])
        {
            PlayLevel(isWon);
            streaks.Add(winsInARow());
        }
        // Two wins count 1 and 2, the loss takes the streak to 0, and three more wins bring it to
        // 3. The last loss leaves it there, because a task that has reached its goal stays
        // finished.
        Assert.Equal([1, 2, 0, 1, 2, 3, 3], streaks);
        // The plain task counts on beyond its goal of three and isn't set back by a loss.
        Assert.Equal(5, wins());

        // A finished task pays once, and never for another task that has replaced it.
        var finishedTask = Heist.TaskList[0];
        int teamScore = Heist.Data.TeamTotal;
        bool isPaid = Heist.Claim(finishedTask);
        bool isPaidTwice = Heist.Claim(finishedTask);
        Assert.True(isPaid);
        Assert.False(isPaidTwice);
        // The score equals the reward of this one task, so the won levels themselves have given no
        // keys here.
        Assert.Equal(finishedTask.Row.Rewards, Heist.Data.SelfScore);
        Assert.Equal(teamScore + finishedTask.Row.Rewards, Heist.Data.TeamTotal);

        // Taken before its slot receives another task. Its counter has reached the goal, so the
        // claim can only be refused because the slot now holds a different ID.
        var replacedTask = Heist.TaskList[1];
        Heist.Data.TaskListId[1] = eightWins;
        bool isReplacedTaskPaid = Heist.Claim(replacedTask);
        Assert.False(isReplacedTaskPaid);

        // The team gets a message when a member has finished all three tasks.
        Heist.Data.TaskProgress = [99, 99, 99];
        // Counters of 99 make the unpaid tasks ready. The task paid above must not be among them,
        // since its claim would be refused and the check below would fail.
        foreach (var task in Heist.TaskList.Where(static task => task.IsReady))
        {
            bool isClaimed = Heist.Claim(task);
            Assert.True(isClaimed);
        }
        // The message goes through the service, so the flag is set only after the game has run on.
        Assert.True(online.Driver.RunUntil(() => Heist.Data.IsSendTeamMessage));

        // The next day brings new tasks.
        online.PassTime(TimeSpan.FromDays(1));
        online.Driver.RunSeconds(1);
        // 24 of the remaining 44 hours have passed, so the event is still running and the reset
        // below comes from the new day, not from the end.
        Assert.True(Heist.IsShownInHall());
        Assert.Equal(0, Heist.Data.TaskProgress.Sum());
        Assert.Equal("", Heist.Data.OverTaskId);
    }

    /// <summary>After the end, the page must not offer tasks any more, which would no longer give keys.</summary>
    [Fact]
    public void OpenHeistPageHidesItsTasksWhenTheEventEnds()
    {
        using var online = Start(ScheduleNode.ps_teamHeist);
        JoinTeam(online);
        OpenHall(online);
        Assert.True(online.GetAnswer<bool>(Heist.TeamRoom.Join));
        // Removes the invitation, so that the taps and the search below meet only the heist page.
        UIManager.Instance.CloseAll(UILayer.Dialog);
        UIVaultHeistView.OnShow();
        online.Driver.FinishTransitions();
        var page = UIManager.Instance.GetView<UIVaultHeistView>()!;
        Assert.Equal(3, page.Descendants<HeistCard>().Count(static card => card.IsLive));
        online.PassTime(TimeSpan.FromDays(2));
        online.Driver.WaitForCountdowns();
        Assert.DoesNotContain(page.Descendants<HeistCard>(), static card => card.IsLive);
        // The live button that is left closes the page and leads to no level.
        online.Driver.Tap(page.Descendants<TextButton>().First(static button => button.IsLive));
        online.Driver.FinishTransitions();
        Assert.False(page.IsOpen);
    }

    [Fact]
    public void SlowDoubleTapPaysForOneNewHeistTask()
    {
        using var online = Start(ScheduleNode.ps_teamHeist);
        JoinTeam(online);
        OpenHall(online);
        JoinHeist(online);
        UIManager.Instance.CloseAll(UILayer.Dialog);
        UIVaultHeistView.OnShow();
        // Takes the first live button on the first card. Its price is that of slot 0, which is
        // read below.
        var priceButton = online.Driver.WaitForButton<UIVaultHeistView>(static page =>
            page.Descendants<HeistCard>().First().Descendants<GameButton>().FirstOrDefault(static button => button.IsLive));
        long coins = UserModel.Instance.Coin;
        int price = VaultHeistModel.GetRefTaskSpend(slot: 0);
        online.Driver.Tap(priceButton);
        // A second tap after 0.4 seconds must be ignored, so only one price is gone.
        online.Driver.RunSeconds(0.4f);
        online.Driver.Tap(priceButton);
        Assert.Equal(coins - price, UserModel.Instance.Coin);
        // About 0.7 seconds after the first tap the button works again. The next tap is a new
        // purchase at the same price.
        online.Driver.RunSeconds(0.3f);
        online.Driver.Tap(priceButton);
        Assert.Equal(coins - 2 * price, UserModel.Instance.Coin);
    }

    [Fact]
    public void ChestInTheMemberListShowsAllItsRewards()
    {
        using var online = Start(ScheduleNode.ps_teamHeist);
        JoinTeam(online);
        OpenHall(online);
        JoinHeist(online);
        // Gives the player a score, so that the list has a leading member with a chest to show.
        Heist.TeamRoom.AddPoints(500);
        UIManager.Instance.CloseAll(UILayer.Dialog);
        UIVaultHeistView.OnShow();
        online.Driver.FinishTransitions();
        var page = UIManager.Instance.GetView<UIVaultHeistView>()!;
        online.Driver.Tap(page.Descendants<PlayerPicture>().First(static avatar => avatar.IsLive));
        online.Driver.FinishTransitions();
        // Picks the row by its position on the screen, since the order of the descendants needn't
        // be the order of the places. The row with the greatest Y is the first place.
        var firstRow = page.Descendants<PlayerRow>().Where(static row => row.IsLive).MaxBy(static row => Driver.CentreOf(row).Y)!;
        online.Driver.Tap(firstRow.End.Descendants<GameButton>().Single());
        online.Driver.FinishTransitions();
        var tip = UIManager.Instance.GetView<RewardTooltip>()!;
        Assert.True(tip.IsOpen);
        // One cell for each reward of the first place, which is the row whose chest was tapped.
        Assert.Equal(Heist.GetSelfAwardConfig(1).Count, tip.Descendants<RewardCell>().Count());
    }

    [Fact]
    public void KeysFoundInWonLevelsOpenTheHeistBoxes()
    {
        using var online = Start(ScheduleNode.ps_teamHeist);
        JoinTeam(online);
        OpenHall(online);
        JoinHeist(online);
        // Sets the level and starts an attempt at it. RunningLevel is read only afterwards, and
        // the objects can be picked only once the level has run for a while.
        UserModel.Instance.SetLevel(60, RunningLevel.StartAttempt);
        var level = RunningLevel.Instance;
        online.Driver.RunUntil(() => level.CanPickObjects);
        var keys = level.Objects.Where(static boardObject => boardObject.Kind == ObjectKind.VaultKey).ToArray();
        Assert.Equal(3, keys.Length);
        foreach (var key in keys) level.TapHandler.HandleTap(key);
        // Keys that were picked up are only at stake while the level runs: the score is still 0,
        // and the stake is shown as -3. Winning turns them into three points.
        Assert.Equal(0, Heist.Data.SelfScore);
        Assert.Equal("-3", ((IStake)Heist).CurrentStakes().Single().Amount);
        level.Win();
        Assert.Equal(3, Heist.Data.SelfScore);
        level.LeaveForHall();
        // The team's keys alone open no box for a member who has only three.
        Heist.Data.TeamTotal = Heist.Boxes.MaxScore;
        // With a score of three the player's own share is too small for a box, even though the
        // team has reached the highest goal.
        Assert.Equal(0, Heist.Boxes.OpenableCount);
        // Raises the player's own score as well, so that both conditions hold for all boxes when
        // the event ends.
        Heist.TeamRoom.AddPoints(Heist.Boxes.MaxScore);
        online.Driver.RunSeconds(1);

        online.PassTime(TimeSpan.FromDays(2));
        online.Driver.RunSeconds(1);
        // Read before the visit, because the visit itself opens the boxes and pays their coins.
        long coins = UserModel.Instance.Coin;
        OpenHall(online);
        Assert.True(online.Driver.RunUntil(() => !HallEvents.IsTakingPart(Heist.Node)));
        // The box with index 2 is the last one. Together with the count of 0 below it shows that
        // the visit left no box behind.
        Assert.True(Heist.Boxes.IsOpened(2));
        Assert.Equal(0, Heist.Boxes.OpenableCount);
        Assert.True(UserModel.Instance.Coin > coins);
    }
}
