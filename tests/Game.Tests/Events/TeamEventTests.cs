using Com.Calvaro.Guild.P;

namespace Tumbletray.Game.Tests;

/// <summary>Tests team events against the real services.</summary>
public class TeamEventTests
{
    static readonly DateTimeOffset tuesday = new(2027, 3, 16, 12, 0, 0, TimeSpan.Zero);

    static QZGuildAgentMgr Guild => QZGuildAgentMgr.Instance;

    static TeamBattleModel Battle => TeamBattleModel.Instance;

    static OnlineGame Start(params KXCOPSNode[] events)
    {
        var online = new OnlineGame(tuesday);
        TestGame.OnlyOn(events.Select(static node => new ScheduleConfigDB
        {
            Id = $"{node}", Node = $"{node}", From = "2027-03-16 08:00", Every = "14d", Lasts = "2d",
        }));
        UserModel.Instance.SetLevel(60);
        online.Driver.RunSeconds(1);
        return online;
    }

    /// <summary>Joins a team that is large enough for the battle, and returns its ID.</summary>
    static string JoinTeam(OnlineGame online, int which = 0)
    {
        var teams = online.Ask<List<GuildInfo>?>(answer => Guild.GetRecommondedGuilds(answer))!
            .FindAll(static team => team.Count is >= TeamBattleModel.MinMembers and < 50);
        Assert.True(online.Ask<(bool IsIn, int)>(answer => Guild.Apply2JoinGuild(teams[which].Id, (isIn, code) => answer((isIn, code)))).IsIn);
        return teams[which].Id;
    }

    static void ComeHome(OnlineGame online)
    {
        UIManager.Instance.CloseAll(UILayer.Dialog);
        UIHallView.OnShow();
        online.Driver.RunSeconds(4);
    }

    static void Win(OnlineGame online)
    {
        UserModel.Instance.OnNextLevel();
        online.Driver.RunUntil(() => Battle.Room.IsInRoom);
        online.Driver.RunSeconds(1);
    }

    [Fact]
    public void WinsCountForTheTeamAndItsPlacePaysOnce()
    {
        using var online = Start(KXCOPSNode.ps_teamBattle);
        string team = JoinTeam(online);
        ComeHome(online);
        Assert.True(UIManager.Instance.GetActive<UITeamBattleStart>());
        Win(online);
        Win(online);
        var data = Battle.Data;
        Assert.Equal((team, true), (data.TeamId, data.SelfScore >= 2));
        Assert.True(online.Ask<bool>(Battle.Room.LoadMembers));
        Assert.Equal(data.SelfScore, Battle.Room.Members.Single(TeamRows.IsOwn).Score);
        Assert.True(online.Ask<bool>(Battle.Room.LoadTeams));
        Assert.InRange(Battle.Room.PlaceOfTeam, 1, 5);

        online.Wait(TimeSpan.FromDays(2));
        online.Driver.RunSeconds(1);
        var button = ((IHallButton)Battle).HallButton;
        Assert.Equal(("?", true), (button.Badge!(), button.IsGlowing!()));    // The last known place isn't the final result, which is still to come.
        ComeHome(online);
        Assert.True(UIManager.Instance.GetActive<UITeamBattleView>());
        Assert.True(online.Driver.RunUntil(() => !data.IsUnFirst));
        int forTeam = TeamBattleModel.GetBattleAward(Battle.Result.TeamPlace)?.PropNum ?? 0;
        int forPlace = TeamBattleModel.GetTeamAward(Battle.Result.OwnPlace)?.PropNum ?? 0;
        Assert.True(forTeam + forPlace > 0);
        long after = UserModel.Instance.Coin;
        AssertTells<UITeamBattleView>(online);
        online.Driver.RunSeconds(2);
        ComeHome(online);
        Assert.Equal((after, false), (UserModel.Instance.Coin, UIManager.Instance.GetActive<UITeamBattleView>()));
    }

    [Fact]
    public void PointsAreLostWhenThePlayerLeavesTheTeam()
    {
        using var online = Start(KXCOPSNode.ps_teamBattle);
        JoinTeam(online);
        ComeHome(online);
        Win(online);
        Assert.True(online.Ask<bool>(answer => Guild.QuitGuild(answer)));
        Assert.Equal((0, "", true), (Battle.Data.SelfScore, Battle.Data.roomId, Battle.Data.IsLeave));
        JoinTeam(online, which: 1);
        ((IHallButton)Battle).HallButton.Clicked();
        online.Driver.RunSeconds(1);
        Assert.Equal(I18N.GetText("ID54"), Offer(UIManager.Instance.GetUIPanle<UITeamBattleStart>()!));
        Win(online);
        int once = Battle.Data.SelfScore;
        Win(online);
        Assert.Equal((true, once), (once > 0, Battle.Data.SelfScore));
        UIManager.Instance.CloseAll(UILayer.Dialog);
        UITeamBattleView.OnShow();
        online.Driver.RunSeconds(1);
        Assert.Equal(I18N.GetText("ID54"), Offer(UIManager.Instance.GetUIPanle<UITeamBattleView>()!));    // Levels don't count any more.
    }

    [Fact]
    public void PrizeIsPaidEvenIfThePlayerChangesTeamsAfterTheEnd()
    {
        using var online = Start(KXCOPSNode.ps_teamBattle);
        JoinTeam(online);
        ComeHome(online);
        Win(online);
        Battle.Room.AddPoints(500);
        online.Driver.RunSeconds(1);
        online.Wait(TimeSpan.FromDays(2));
        Assert.True(online.Ask<bool>(answer => Guild.QuitGuild(answer)));
        JoinTeam(online, which: 1);
        ((ITeamEvent)Battle).SaveTeamId();
        long coins = UserModel.Instance.Coin;
        ComeHome(online);
        Assert.True(online.Driver.RunUntil(() => !Battle.Data.IsUnFirst));
        Assert.Equal((1, 1, 5000), (Battle.Result.TeamPlace, Battle.Result.OwnPlace, UserModel.Instance.Coin - coins));
    }

    [Fact]
    public void ResultWaitsWhileTheServicesAreDown()
    {
        using var online = Start(KXCOPSNode.ps_teamBattle);
        JoinTeam(online);
        ComeHome(online);
        Win(online);
        Battle.Room.AddPoints(500);
        online.Driver.RunSeconds(1);
        online.StopServices();
        online.Wait(TimeSpan.FromDays(1.9));
        long coins = UserModel.Instance.Coin;
        ComeHome(online);
        Assert.Equal((true, coins), (Battle.Result.IsResultDue, UserModel.Instance.Coin));
        online.StartServices();
        ComeHome(online);
        Assert.True(online.Driver.RunUntil(() => !Battle.Data.IsUnFirst));
        Assert.Equal(5000, UserModel.Instance.Coin - coins);
    }

    [Fact]
    public void OpenBattlePageShowsTheResultWhenTheBattleEnds()
    {
        using var online = Start(KXCOPSNode.ps_teamBattle);
        JoinTeam(online);
        ComeHome(online);
        Win(online);
        Battle.Room.AddPoints(500);
        online.Driver.RunSeconds(1);
        UIManager.Instance.CloseAll(UILayer.Dialog);
        UITeamBattleView.OnShow();
        online.Driver.RunSeconds(1);
        Assert.Contains(Battle.Room.Members, TeamRows.IsOwn);    // The page has loaded the team's members.
        long coins = UserModel.Instance.Coin;
        online.Wait(TimeSpan.FromDays(2));
        Assert.True(online.Driver.RunUntil(() => !Battle.Data.IsUnFirst));
        Assert.Equal(5000, UserModel.Instance.Coin - coins);
        AssertTells<UITeamBattleView>(online);
    }

    /// <summary>Checks that the prize is shown when the result page closes.</summary>
    static void AssertTells<TPage>(OnlineGame online) where TPage : UIPage
    {
        var page = UIManager.Instance.GetUIPanle<TPage>()!;
        Assert.True(page.IsAcitive());
        page.OnCloseClick();
        Assert.True(online.Driver.RunUntil(UIManager.Instance.GetActive<UIResultAwardView>));
    }

    [Fact]
    public void PlayerWithoutPointsWinsNothingInTheTeamBattle()
    {
        using var online = Start(KXCOPSNode.ps_teamBattle);
        JoinTeam(online);
        ComeHome(online);
        Assert.True(online.Ask<bool>(Battle.Room.Join));
        online.Wait(TimeSpan.FromDays(2));
        Assert.False(Battle.Result.IsResultDue);
    }

    static string Offer(UIPanel page) => page.GetBelow<TextButton>().Single(static button => button.IsLive).Text.Text;

    /// <summary>After the end, the page must not offer a level, whether it was open at that time or is opened later.</summary>
    [Theory]
    [InlineData(KXCOPSNode.ps_teamBattle)]
    [InlineData(KXCOPSNode.ps_teamTreasure)]
    public void EndedTeamEventOffersNoLevelToPlayersWithoutPoints(KXCOPSNode node)
    {
        using var online = Start(node);
        JoinTeam(online);
        ComeHome(online);
        bool isBattle = node == KXCOPSNode.ps_teamBattle;
        Assert.True(online.Ask<bool>(isBattle ? Battle.Room.Join : TeamTreasureModel.Instance.Room.Join));
        IHallButton owner = isBattle ? Battle : TeamTreasureModel.Instance;
        UIPanel Page() => isBattle ? UIManager.Instance.GetUIPanle<UITeamBattleView>()! : UIManager.Instance.GetUIPanle<UITeamTreasureView>()!;
        UIManager.Instance.CloseAll(UILayer.Dialog);
        owner.HallButton.Clicked();
        online.Driver.RunSeconds(1);
        Assert.Equal(I18N.GetText("ID769"), Offer(Page()));
        online.Wait(TimeSpan.FromDays(2));
        online.Driver.RunSeconds(2);
        Assert.Equal(I18N.GetText("ID54"), Offer(Page()));
        Page().OnCloseClick();
        online.Driver.RunSeconds(1);
        Assert.False(Page().IsAcitive());
        owner.HallButton.Clicked();
        Assert.Equal(I18N.GetText("ID54"), Offer(Page()));
    }

    [Fact]
    public void WinsCountWhileTheServiceDoesNotAnswer()
    {
        using var game = new TestGame(clock: static () => tuesday);
        game.StartUp();
        TestGame.OnlyOn(KXCOPSNode.ps_teamTreasure, "2027-03-16 08:00", every: "14d", lasts: "2d");
        UserModel.Instance.SetLevel(60);
        game.Driver.RunSeconds(1);
        var treasure = TeamTreasureModel.Instance;
        ((IHallEvent)treasure).MarkAsIntroduced();
        treasure.UnLockAndStart();
        (treasure.Data.roomId, treasure.Data.TeamId, treasure.Data.ActEndTime) = ("7", "9", GameTime.Seconds + treasure.SecondsLeft);
        UserModel.Instance.OnNextLevel();
        Assert.Equal(0, treasure.Data.SelfScore);
        TeamModel.Instance.SetTeamData(new() { TeamID = "9" });
        UserModel.Instance.OnNextLevel();
        Assert.True(treasure.Data.SelfScore > 0);
        // The goals of the chests aren't known yet, so there is no progress bar.
        UITeamTreasureView.OnShow();
        game.Driver.RunSeconds(1);
        Assert.DoesNotContain(UIManager.Instance.GetUIPanle<UITeamTreasureView>()!.GetBelow<ProgressBar>(), static bar => bar.IsLive);
    }

    [Fact]
    public void TeamTotalOpensChestsOnlyForMembersWhoContributed()
    {
        using var online = Start(KXCOPSNode.ps_teamTreasure);
        var treasure = TeamTreasureModel.Instance;
        JoinTeam(online);
        ComeHome(online);
        Assert.True(UIManager.Instance.GetActive<UITeamTreasureStart>());
        Assert.True(online.Ask<bool>(treasure.Room.Join) && online.Ask<bool>(treasure.Boxes.LoadLevel));
        Assert.True(online.Ask<bool>(treasure.Room.LoadMembers));
        // The team's total alone opens no chest for a member who hasn't won a level.
        treasure.Data.totalNum = treasure.Boxes.RequiredScores[0];
        Assert.Null(treasure.Boxes.Open(0));
        UserModel.Instance.OnNextLevel();
        Assert.Equal(1, treasure.Boxes.OpenableCount);
        Assert.NotNull(treasure.Boxes.Open(0));
        Assert.Null(treasure.Boxes.Open(0));
        treasure.Room.AddPoints(treasure.Boxes.MaxScore);
        online.Driver.RunSeconds(1);
        // The event button shows no more progress than the last chest needs, like the page.
        Assert.Equal((treasure.Boxes.MaxScore, treasure.Boxes.MaxScore), ((IHallButton)treasure).HallButton.Progress!());

        online.Wait(TimeSpan.FromDays(2));
        online.Driver.RunSeconds(1);
        ComeHome(online);
        Assert.True(online.Driver.RunUntil(() => !treasure.Data.IsUnFirst));
        Assert.Equal((true, 0), (treasure.Boxes.IsOpened(2), treasure.Boxes.OpenableCount));
        Assert.True(UserModel.Instance.OpenInfinite);
        AssertTells<UITeamTreasureView>(online);
    }

    [Theory]
    [InlineData(KXCOPSNode.ps_teamBattle)]
    [InlineData(KXCOPSNode.ps_teamTreasure)]
    [InlineData(KXCOPSNode.ps_teamHeist)]
    public void AnOldResultDoesNotShowTheNextRoundsTime(KXCOPSNode node)
    {
        using var online = Start(node);
        JoinTeam(online);
        ComeHome(online);
        var (room, owner) = node switch
        {
            KXCOPSNode.ps_teamBattle => (Battle.Room, (IHallButton)Battle),
            KXCOPSNode.ps_teamTreasure => (TeamTreasureModel.Instance.Room, TeamTreasureModel.Instance),
            _ => (Heist.Room, Heist),
        };
        Assert.True(online.Ask<bool>(room.Join));
        room.AddPoints(1);
        online.Wait(TimeSpan.FromDays(14));
        VanteoSdkManager.Instance.BackHomeAndInitData();
        Assert.True(VanteoSdkManager.Instance.GetSeverEndTime(node) > 0);
        var button = owner.HallButton;
        Assert.Equal((0, true), (button.SecondsLeft!(), button.IsGlowing!()));
        button.Clicked();
        online.Driver.RunSeconds(1.1f);
        var clock = Host.Current.Screen.GetBelow<UIPage>().Single(static page => page.IsAcitive()).GetBelow<TimeFinshedAni>().Single();
        Assert.Equal("Ended", clock.GetBelow<Label>().Single().Text);
    }

    /// <summary>
    /// The player may close the invitation, or join a team only after it. At the end, the page shows the points of the team mates.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void PlayerTakesPartAfterClosingTheInvitationOrJoiningATeamLater(bool hasTeam)
    {
        using var online = Start(KXCOPSNode.ps_teamTreasure);
        var treasure = TeamTreasureModel.Instance;
        if (hasTeam) JoinTeam(online);
        ComeHome(online);
        UIManager.Instance.GetUIPanle<UITeamTreasureStart>()!.OnCloseClick();
        if (!hasTeam) JoinTeam(online);
        Assert.True(online.Driver.RunUntil(() => treasure.Room.IsInRoom));
        UserModel.Instance.OnNextLevel();
        Assert.True(treasure.Data.SelfScore > 0);
        online.Driver.RunSeconds(1);
        online.Wait(TimeSpan.FromDays(2));
        ComeHome(online);
        Assert.True(UIManager.Instance.GetActive<UITeamTreasureView>());
        Assert.Contains(UIManager.Instance.GetUIPanle<UITeamTreasureView>()!.GetBelow<PlayerRow>(), static row => row.IsLive);
        Assert.Empty(online.Game.Faults);
    }

    [Fact]
    public void OnlyOneOfTeamBattleAndTeamTreasureRuns()
    {
        using var online = Start(KXCOPSNode.ps_teamBattle, KXCOPSNode.ps_teamTreasure);
        // Each visit could introduce another event.
        for (int visit = 0; visit < 3; visit++) ComeHome(online);
        var treasure = TeamTreasureModel.Instance;
        Assert.True(Battle.Data.IsUnFirst ^ treasure.Data.IsUnFirst);
        Assert.True(Battle.IsShowIcon() ^ treasure.IsShowIcon());
    }

    static VaultHeistModel Heist => VaultHeistModel.Instance;

    /// <summary>Puts a task into a slot of today's tasks and returns a function that reads its counter.</summary>
    static Func<int> Task(int slot, int id)
    {
        (Heist.Data.TaskListId[slot], Heist.Data.CollectActNum[slot]) = (id, 0);
        return () => Heist.Data.CollectActNum[slot];
    }

    static void Play(bool isWon)
    {
        foreach (var one in Features.Participants<ILevelObserver>()) one.LevelStarted();
        if (isWon) UserModel.Instance.OnNextLevel();
    }

    [Fact]
    public void DailyTasksGiveKeysForTheTeamHeist()
    {
        const int threeInARow = 202, eightLevels = 201, threeLevels = 101;
        using var online = Start(KXCOPSNode.ps_teamHeist);
        JoinTeam(online);
        ComeHome(online);
        Assert.True(UIManager.Instance.GetActive<UIVaultStartView>());
        Assert.True(online.Ask<bool>(Heist.Room.Join) && online.Ask<bool>(Heist.Boxes.LoadLevel));
        var levels = Task(0, threeLevels);
        var inARow = Task(1, threeInARow);
        int[] seen = [.. new[] { true, true, false, true, true, true, false }.Select(isWon =>
        {
            Play(isWon);
            return inARow();
        })];
        Assert.Equal([1, 2, 0, 1, 2, 3, 3], seen);
        Assert.Equal(5, levels());

        // A finished task pays once, and never for another task that has replaced it.
        var done = Heist.TaskList[0];
        int total = Heist.Data.totalNum;
        Assert.True(Heist.Claim(done));
        Assert.False(Heist.Claim(done));
        Assert.Equal((done.Row.Rewards, total + done.Row.Rewards), (Heist.Data.SelfScore, Heist.Data.totalNum));
        var shown = Heist.TaskList[1];
        Heist.Data.TaskListId[1] = eightLevels;
        Assert.False(Heist.Claim(shown));

        // The team gets a message when a member has finished all three tasks.
        Heist.Data.CollectActNum = [99, 99, 99];
        foreach (var task in Heist.TaskList.Where(static task => task.IsReady)) Assert.True(Heist.Claim(task));
        Assert.True(online.Driver.RunUntil(() => Heist.Data.IsSendTeamMessage));

        // The next day brings new tasks.
        online.Wait(TimeSpan.FromDays(1));
        online.Driver.RunSeconds(1);
        Assert.True(Heist.IsShowIcon());
        Assert.Equal((0, ""), (Heist.Data.CollectActNum.Sum(), Heist.Data.OverTaskId));
    }

    /// <summary>After the end, the page must not offer tasks any more, which would no longer give keys.</summary>
    [Fact]
    public void OpenHeistPageHidesItsTasksWhenTheEventEnds()
    {
        using var online = Start(KXCOPSNode.ps_teamHeist);
        JoinTeam(online);
        ComeHome(online);
        Assert.True(online.Ask<bool>(Heist.Room.Join));
        UIManager.Instance.CloseAll(UILayer.Dialog);
        UIVaultHeistView.OnShow();
        online.Driver.RunSeconds(1);
        var page = UIManager.Instance.GetUIPanle<UIVaultHeistView>()!;
        Assert.Equal(3, page.GetBelow<HeistCard>().Count(static card => card.IsLive));
        online.Wait(TimeSpan.FromDays(2));
        online.Driver.RunSeconds(2);
        Assert.DoesNotContain(page.GetBelow<HeistCard>(), static card => card.IsLive);
        online.Driver.Tap(page.GetBelow<TextButton>().First(static button => button.IsLive));
        online.Driver.RunSeconds(1);
        Assert.False(page.IsAcitive());
    }

    [Fact]
    public void ChestInTheMemberListShowsAllItsRewards()
    {
        using var online = Start(KXCOPSNode.ps_teamHeist);
        JoinTeam(online);
        ComeHome(online);
        Assert.True(online.Ask<bool>(Heist.Room.Join) && online.Ask<bool>(Heist.Boxes.LoadLevel));
        Heist.Room.AddPoints(500);
        UIManager.Instance.CloseAll(UILayer.Dialog);
        UIVaultHeistView.OnShow();
        online.Driver.RunSeconds(2);
        var page = UIManager.Instance.GetUIPanle<UIVaultHeistView>()!;
        online.Driver.Tap(page.GetBelow<FrameCom>().First(static face => face.IsLive));
        online.Driver.RunSeconds(1);
        var winner = page.GetBelow<PlayerRow>().Where(static row => row.IsLive).MaxBy(static row => Driver.CentreOf(row).Y)!;
        online.Driver.Tap(winner.End.GetBelow<ButtonAnimation>().Single());
        online.Driver.RunSeconds(1);
        var shown = UIManager.Instance.GetUIPanle<RewardTipsShow>()!;
        Assert.Equal((true, Heist.GetSelfAwardConfig(1).Count), (shown.IsAcitive(), shown.GetBelow<UIAwardLay>().Count()));
    }

    [Fact]
    public void KeysFoundInWonLevelsOpenTheHeistBoxes()
    {
        using var online = Start(KXCOPSNode.ps_teamHeist);
        JoinTeam(online);
        ComeHome(online);
        Assert.True(online.Ask<bool>(Heist.Room.Join) && online.Ask<bool>(Heist.Boxes.LoadLevel));
        var level = LevelGameContoller.Instance;
        UserModel.Instance.SetLevel(60, level.Init);
        online.Driver.RunUntil(() => level.IsCanClick);
        var keys = level.Items.Where(static thing => thing.Kind == CollectType.CollectType_groupskey).ToArray();
        Assert.Equal(3, keys.Length);
        foreach (var key in keys) level.CollectMgr.AddCollect(key);
        Assert.Equal((0, "-3"), (Heist.Data.SelfScore, ((IStake)Heist).PointsAtStake().Single().Amount));
        level.SetWin();
        Assert.Equal(3, Heist.Data.SelfScore);
        level.ExitLevelGame();
        Heist.Room.AddPoints(Heist.Boxes.MaxScore);
        online.Driver.RunSeconds(1);

        online.Wait(TimeSpan.FromDays(2));
        online.Driver.RunSeconds(1);
        long coins = UserModel.Instance.Coin;
        ComeHome(online);
        Assert.True(online.Driver.RunUntil(() => !Heist.Data.IsUnFirst));
        Assert.Equal((true, 0, true), (Heist.Boxes.IsOpened(2), Heist.Boxes.OpenableCount, UserModel.Instance.Coin > coins));
    }
}
