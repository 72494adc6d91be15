using System.Threading;
using Com.Calvaro.Guild.P;
using Tumbletray.Sdk;
using Profile = Com.Calvaro.Guild.P.Player;

namespace Tumbletray.Game.Tests;

/// <summary>Tests teams against the real services.</summary>
public class TeamTests
{
    /// <summary>Two dates in consecutive league weeks, which begin on Monday.</summary>
    static readonly DateTimeOffset aWednesday = new(2027, 3, 17, 12, 0, 0, TimeSpan.Zero), aTuesday = aWednesday.AddDays(6);

    static QZGuildAgentMgr Guild => QZGuildAgentMgr.Instance;

    static TeamChat Chat => TeamChat.Instance;

    static OnlineGame Start(int level = 120)
    {
        var online = new OnlineGame(aWednesday);
        UserModel.Instance.SetLevel(level);
        online.Driver.RunSeconds(1);
        return online;
    }

    static List<GuildInfo> Find(OnlineGame online) => online.Ask<List<GuildInfo>?>(answer => Guild.GetRecommondedGuilds(answer))!;

    static (bool IsIn, int Code) Join(OnlineGame online, string team) =>
        online.Ask<(bool, int)>(answer => Guild.Apply2JoinGuild(team, (isIn, code) => answer((isIn, code))));

    static void Found(OnlineGame online) =>
        Assert.True(online.Ask<bool>(answer => Guild.CreateTeam("ui_gh_gicon_7", "Owls", "We hoot", recruit: true, 0, answer)));

    /// <summary>Waits for a condition in real time, because messages come over the network.</summary>
    static bool Live(OnlineGame online, Func<bool> condition) => online.Driver.RunUntil(() =>
    {
        Thread.Sleep(5);
        return condition();
    });

    /// <summary>The player's score in this league week, as the service has counted it; null if the player isn't in the list.</summary>
    static long? OwnScore => TeamLvModel.Instance.rankList.FirstOrDefault(static row => row.Uid == Guild.GetUserId)?.Score;

    /// <summary>Waits until the league's week has five seconds left. The service knows its result by then.</summary>
    static void WaitForTheWeeksResult(OnlineGame online) =>
        online.Wait(TimeSpan.FromSeconds(TeamLvModel.Instance.Data.Endtime - GameTime.Seconds - 5));

    /// <summary>
    /// Opens the hall and closes all views that it shows before the league result. Returns whether the league result appears.
    /// </summary>
    static bool HallShowsTheResult(OnlineGame online)
    {
        const int mostViews = 5;
        UIHallView.OnShow();
        for (int view = 0; view < mostViews; view++)
        {
            if (online.Driver.RunUntil(UIManager.Instance.GetActive<UITeamLvResultView>, timeout: 4)) return true;
            UIManager.Instance.CloseAll(UILayer.Dialog);
        }
        return false;
    }

    static void OpenChat(OnlineGame online)
    {
        Chat.Open();
        Assert.True(Live(online, () => Chat is { IsConnected: true, IsLoaded: true }));
    }

    [Fact]
    public void TeamMemberCanChatAndFindsTheMessagesAgain()
    {
        using var online = Start();
        var teams = Find(online);
        Assert.True(teams.Count > 20 && teams.TrueForAll(team => team.Help > 0));
        string beginning = teams[3].Name[..4].ToLowerInvariant();
        Assert.Contains(online.Ask<List<GuildInfo>?>(answer => Guild.SearchGuilds(beginning, answer))!, team => team.Id == teams[3].Id);
        Assert.Equal((true, GuildCode.JOINED), Join(online, teams[3].Id));
        Assert.Equal((true, teams[3].Id), (TeamModel.Instance.IsJoinTeam(), TeamModel.Instance.Data.TeamID));

        OpenChat(online);
        string[] said = ["one", "<b>two</b>", new('"', 100)];
        foreach (string line in said) Chat.SendMessg(line);
        Assert.True(Live(online, () => Own().Count(static info => info.Message.msgState == MessageState.SEND_SUCCESS) == said.Length));
        Assert.Equal(said, Own().Select(static info => info.Content));

        // Clears the messages in memory, so that they have to be loaded from the device and the service again.
        Chat.Reset();
        Assert.Empty(Chat.GetMessageAllList());
        OpenChat(online);
        Assert.Equal(said, Own().Select(static info => info.Content));
        Assert.Single(Chat.GetMessageAllList(), static info => info.NoticeId == "ID642" && info.UserName == UserModel.Instance.username);
        Assert.Empty(online.Game.Faults);

        static List<MessageInfo> Own() => Chat.GetMessageAllList().FindAll(static info => info is { IsSelf: true, NoticeId: null });
    }

    /// <summary>Otherwise opening the team's page would take longer every month.</summary>
    [Fact]
    public void ChatMessagesAreDeletedLocallyAfterAMonth()
    {
        using var online = Start();
        Join(online, Find(online)[0].Id);
        OpenChat(online);
        Chat.SendMessg("spring is here");
        Assert.True(Live(online, () => Chat.GetMessageAllList().Exists(static info => info is { Content: "spring is here", Message.msgState: MessageState.SEND_SUCCESS })));
        Assert.Contains(Kept(), static message => message.content.Contains("spring is here"));

        Chat.Reset();
        online.Wait(TimeSpan.FromDays(40));
        OpenChat(online);
        Assert.DoesNotContain(Kept(), static message => message.content.Contains("spring is here"));

        List<QZMessage> Kept()
        {
            var messages = QZGuildAgent.getLocalHistoryMessages(7200, 0);
            Assert.True(online.Driver.RunUntil(() => messages.IsCompleted));
            return messages.Result;
        }
    }

    [Fact]
    public void MessagesReceivedWhileTheHistoryLoadsAreKept()
    {
        using var online = Start();
        Join(online, Find(online)[0].Id);
        OpenChat(online);
        bool isThere = false;
        Chat.Changed += news => isThere |= news is null;
        Chat.Load();
        ((MessageListener)Chat).onReceived(new(PlayerCard.ForChat("meanwhile", 0))
        {
            fid = "ann", ctime = GameTime.Seconds * 1000, msgState = MessageState.SEND_SUCCESS,
        });
        Assert.True(Live(online, () => isThere));
        Assert.Single(Chat.GetMessageAllList(), static info => info.Content == "meanwhile");
    }

    [Fact]
    public void TeamNewsAreSentWithoutOpeningTheTeamPage()
    {
        using var online = Start();
        Join(online, Find(online)[0].Id);
        Chat.Announce(MessageInfo.TextType.Pass);
        Assert.True(Live(online, () => PassModel.Instance.Data.IsSendRewardMessage && !Chat.IsConnected));

        // The game is closed before the services are back.
        online.StopServices();
        Chat.Announce(MessageInfo.TextType.GiftOffer_2);
        const string news = "TeamNewsKey";
        string kept = Host.Current.Store.GetString(news);
        Chat.Reset();
        Host.Current.Store.SetString(news, kept);
        online.StartServices();
        Chat.ResumeAnnouncements();
        Assert.True(Live(online, () => GiftOfferModel.Instance.Data.SendList.Contains(2) && !Chat.IsConnected));
    }

    [Fact]
    public void JoiningAndLeavingWorkEvenIfAnEarlierAnswerWasLost()
    {
        using var online = Start();
        string team = Find(online)[0].Id;
        Join(online, team);
        QZGuildAgent.quitGuildInfo();
        Assert.True(Join(online, team).IsIn);

        var guild = Guild.GetMyGuild()!;
        online.Ask<bool>(answer => QZGuildAgent.quitGuild((isSucess, _, _) => answer(isSucess)));
        QZGuildAgent.setMyGuild(guild);
        QZGuildAgent.setMyGuildRole((uint)PlayerRole.GUILD_MEMBER);
        Assert.True(online.Ask<bool>(Guild.QuitGuild));
        Assert.Equal((false, false), (Guild.IsGuildMember(), TeamModel.Instance.IsJoinTeam()));
    }

    [Fact]
    public void TeamMatesAndPlayerSendEachOtherTheRequestedLives()
    {
        using var online = Start();
        Join(online, Find(online)[0].Id);
        Assert.True(online.Ask<bool>(answer => UserService.Instance.SyslifeGiftlist(answer)));
        OpenChat(online);
        Chat.RequestHelper();
        Chat.RequestHelper();
        Assert.True(Live(online, () => !Chat.IsAsking));
        var own = Assert.Single(Chat.GetMessageAllList(), static info => info is { IsSelf: true, Help: not null });
        Assert.Equal(12 * 3600, TeamModel.Instance.HelpCdTime - GameTime.Seconds, 2.0);

        online.Wait(TimeSpan.FromMinutes(10));
        Assert.True(Live(online, () => own.MissingLives < 5 && UserService.Instance.GetHelpCount() > 0));
        // Even with fast taps, only one life is taken at a time.
        var (lives, taken) = (UserService.Instance, 0);
        int there = lives.GetHelpCount();
        for (int i = 0; i < 2; i++)
            foreach (var gift in lives.GetTeamLifeList().ToArray()) lives.DelTeamLifeByKey(gift, () => taken++);
        Assert.True(online.Driver.RunUntil(() => taken > 0));
        online.Driver.RunSeconds(1);
        Assert.Equal((1, there - 1), (taken, lives.GetHelpCount()));
        ((MessageListener)Chat).onResponseHelp(own.Id, "ann", 5);
        // A completed request is no longer shown.
        Assert.DoesNotContain(own, Chat.GetMessageAllList());

        var theirs = Chat.GetMessageAllList().Find(static info => info is { IsSelf: false, Help: not null })!;
        long coins = UserModel.Instance.Coin;
        int missing = theirs.MissingLives;
        int answers = 0;
        const int helpMates = 106;
        var done = TestGame.StartHeist(helpMates);
        Chat.ResponseHelper(theirs, _ => answers++);
        Chat.ResponseHelper(theirs, _ => answers++);
        Assert.True(online.Driver.RunUntil(() => answers > 0));
        online.Driver.RunSeconds(1);
        Chat.ResponseHelper(theirs, _ => answers++);
        Assert.Equal((1, 5, true), (answers, UserModel.Instance.Coin - coins, Chat.IsHelped(theirs.Id)));
        Assert.Equal(missing - 1, theirs.MissingLives);
        Assert.Equal([1], done);
        Assert.Equal(Chat.GetMessageAllList().Count(static info => info is { IsSelf: false, Help: not null }) - 1, Chat.HelpCount());
        // The tab shows the number of open requests, because the player can't ask for lives again yet.
        Assert.Equal((Chat.HelpCount(), false), (TeamModel.Instance.CountTeammatesInNeed(), TeamModel.Instance.IsShowRed()));

        // All of this is still known when the chat is opened again.
        Chat.Close();
        online.Game.Faults.Clear();
        OpenChat(online);
        theirs = Chat.GetMessageAllList().Find(info => info.Id == theirs.Id)!;
        Assert.Equal((missing - 1, 0), (theirs.MissingLives, online.Game.Faults.Count));

        ((MessageListener)Chat).onReceived(Left(theirs.Message.fid));
        Assert.DoesNotContain(theirs, Chat.GetMessageAllList());

        // A member who has left and rejoined may ask again.
        Chat.SetMessages(Guild.GetMyGuild()!.Id, [], [Request(before: 2), Left("ben"), Request(before: 0)]);
        Assert.Single(Chat.GetMessageAllList(), static info => info.Message.fid == "ben" && info.Help is not null);

        static QZSystemMessage Left(string who) =>
            new(who, MsgTypes.MSG_QUIT_GUILD, "", "") { msgState = MessageState.SEND_SUCCESS, ctime = GameTime.Seconds * 1000 - 1 };

        static QZHelpMessage Request(int before) =>
            new(2, 5, "") { fid = "ben", msgState = MessageState.SEND_SUCCESS, ctime = GameTime.Seconds * 1000 - before };
    }

    /// <summary>Team mates answer after some minutes, and the chat is disconnected while the player is on another page.</summary>
    [Fact]
    public void RequestedLivesArriveWhileTheChatIsDisconnected()
    {
        using var online = Start();
        Join(online, Find(online)[0].Id);
        OpenChat(online);
        Chat.RequestHelper();
        Assert.True(Live(online, () => !Chat.IsAsking));
        Chat.Close();
        online.Wait(TimeSpan.FromMinutes(10));
        Assert.True(Live(online, () => online.Ask<int>(answer => Guild.GetGiftsMsgList((_, gifts) => answer(gifts.Count))) > 1));
        const float aMinute = 61;
        Assert.True(online.Driver.RunUntil(() => UserService.Instance.GetHelpCount() > 1, aMinute));
    }

    [Fact]
    public void LifeWithALostAnswerIsGrantedBeforeTheNextOne()
    {
        using var online = Start();
        Join(online, Find(online)[0].Id);
        OpenChat(online);
        Chat.RequestHelper();
        Assert.True(Live(online, () => !Chat.IsAsking));
        online.Wait(TimeSpan.FromMinutes(10));
        var lives = UserService.Instance;
        Assert.True(Live(online, () => lives.GetHelpCount() > 1));
        UserModel.Instance.OnTryCostCurrency(UserModel.Instance.Power, RewardType.RewardType_Power, ResChangeType.GM);

        // The services have already removed the first life, but stop before the game gets their answer.
        var gifts = lives.GetTeamLifeList().ToArray();
        Assert.True(online.Ask<bool>(answer => Guild.DelMsg(gifts[0].Id, answer)));
        online.StopServices();
        int taken = 0;
        void Take(int gift) => lives.DelTeamLifeByKey(gifts[gift], () =>
        {
            taken++;
            UserModel.Instance.OnAddCurrency(1, RewardType.RewardType_Power, ResChangeType.Lives);
        });
        Take(0);
        online.Driver.RunSeconds(1);
        Take(1);
        online.Driver.RunSeconds(1);
        Assert.Equal((0, 0), (taken, UserModel.Instance.Power));
        online.StartServices();
        Take(1);
        Assert.True(Live(online, () => taken > 0));
        Assert.Equal((1, 2), (taken, UserModel.Instance.Power));
    }

    [Fact]
    public void SeasonPassOfATeamMateGivesThePlayerCoinsOnce()
    {
        using var online = Start();
        Join(online, Find(online).MaxBy(static team => team.Count)!.Id);
        // Simulated members buy the season pass in the first 20 days of a month.
        online.Wait(TimeSpan.FromDays(36));
        OpenChat(online);
        MessageInfo? gift = null;
        Assert.True(Live(online, () =>
            (gift = Chat.GetMessageAllList().Find(static info => info is { IsClaimable: true, Subject: MessageInfo.TextType.Pass })) is not null));
        long coins = UserModel.Instance.Coin;
        Assert.NotNull(Chat.Claim(gift!));
        Assert.Null(Chat.Claim(gift!));
        Assert.Equal(50, UserModel.Instance.Coin - coins);
    }

    [Fact]
    public void LeaderCanRemoveMembersEditTheTeamAndHandItOver()
    {
        using var online = Start();
        Found(online);
        string team = Guild.GetMyGuild()!.Id;
        Assert.True(Guild.IsPresident());
        List<Profile> Members() => online.Ask<List<Profile>?>(answer => Guild.GetAllMembersWithGuild(team, answer))!;

        online.Wait(TimeSpan.FromDays(1));
        Assert.True(Live(online, () => Members().Count > 4));
        // The game learns the new number of members without opening the team's page.
        UserModel.Instance.OnNextLevel();
        Assert.True(Live(online, () => Guild.GetMyGuild()!.Count > 4));
        var members = Members().FindAll(static member => member.UserId != Guild.GetUserId);
        Assert.True(online.Ask<bool>(answer => Guild.KickoutFromGuild(members[0], answer)));
        Assert.DoesNotContain(Members(), member => member.UserId == members[0].UserId);

        var changed = TeamData.Of(Guild.GetMyGuild()!);
        changed.Desc = "We sleep by day";
        changed.RequiredLevel = 50;
        Assert.True(online.Ask<bool>(answer => Guild.UpdateGuildInfo(changed, answer)));
        var now = online.Ask<GuildInfo?>(answer => Guild.GetGuildInfo(team, answer))!;
        Assert.Equal(("We sleep by day", 50u), (now.Description, now.Level));

        Assert.True(online.Ask<bool>(answer => Guild.TransferGuild(members[1], answer)));
        Assert.False(Guild.IsPresident());
        Assert.True(online.Ask<bool>(answer => Guild.QuitGuild(answer)));
        Assert.Equal((false, false, false), (Guild.IsGuildMember(), TeamModel.Instance.IsJoinTeam(), UserModel.Instance.Data.IskictOutGuide));
        Assert.Equal(members[1].UserId, online.Ask<GuildInfo?>(answer => Guild.GetGuildInfo(team, answer))!.OwnerId);
    }

    [Fact]
    public void PlayerIsRegisteredAgainWhenTheServicesHaveLostTheirData()
    {
        using var online = Start();
        online.StopServices();
        online.StartServices("new.db");
        Guild.ResendPlayerInfo();
        Assert.True(Live(online, () => online.Ask<Profile?>(answer => Guild.GetPlayerInfo(Guild.GetUserId, (_, player) => answer(player))) is not null));
    }

    [Fact]
    public void AvatarChosenWhileTheServicesAreDownIsKept()
    {
        using var online = Start();
        UserService.Instance.UpUserIcon("3");
        online.Driver.RunSeconds(1);
        online.StopServices();
        UserService.Instance.UpUserIcon("9");
        online.Driver.RunSeconds(1);
        online.StartServices();
        // This is what the next start of the game does.
        Assert.True(online.Ask<bool>(UserService.Instance.InitUser));
        var known = online.Ask<Profile?>(answer => Guild.GetPlayerInfo(Guild.GetUserId, (_, player) => answer(player)));
        Assert.Equal(("9", "9"), (UserModel.Instance.UserIcon, known?.UserIcon));
    }

    [Fact]
    public void PlayersAreAskedToJoinATeamOnlyWhileOnline()
    {
        using (Start()) Assert.True(TeamModel.Instance.IsShowRed());
        using var alone = TestGame.AtLevel(120);
        Assert.False(TeamModel.Instance.IsShowRed());
    }

    [Fact]
    public void TeamTabHasADotOnOtherPagesWhileLivesAreMissing()
    {
        using var online = Start();
        Found(online);
        UIHallView.OnShow();
        Assert.False(IsReminding());
        UserModel.Instance.OnTryCostCurrency(1, RewardType.RewardType_Power, ResChangeType.PlayGameCost);
        Assert.True(IsReminding());
        UIHallView.Instance!.Jump(OpenType.Team);
        Assert.False(IsReminding());
        UIHallView.Instance.Jump(OpenType.Main);
        Assert.True(IsReminding());

        bool IsReminding()
        {
            online.Driver.RunSeconds(1);
            var tab = UIHallView.Instance!.GetBelow<Button>().Single(static button => button.Name == $"{OpenType.Team}");
            return tab.GetBelow<UIReadDot>().Any(static dot => dot.IsLive);
        }
    }

    [Fact]
    public void PlayerIsToldOnceAboutBeingRemovedFromTheTeam()
    {
        using var online = Start();
        Join(online, Find(online)[0].Id);
        var guild = Guild.GetMyGuild()!;
        // Removes the player without the game noticing, as a leader would.
        online.Ask<bool>(answer => QZGuildAgent.quitGuild((isSucess, _, _) => answer(isSucess)));
        QZGuildAgent.setMyGuild(guild);
        QZGuildAgent.setMyGuildRole((uint)PlayerRole.GUILD_MEMBER);
        Guild.CheckMembership();
        Assert.True(online.Driver.RunUntil(() => !Guild.IsGuildMember()));
        Assert.Equal((true, false), (UserModel.Instance.Data.IskictOutGuide, TeamModel.Instance.IsJoinTeam()));

        UIHallView.OnShow();
        online.Driver.RunSeconds(1);
        UIHallView.Instance!.Jump(OpenType.Team);
        online.Driver.RunSeconds(1);
        Assert.True(UIManager.Instance.GetUIPanle<UIKickOutTipView>()?.IsAcitive());
        Assert.False(UserModel.Instance.Data.IskictOutGuide);
    }

    [Fact]
    public void CreatingATeamCostsCoinsOnlyIfItSucceeds()
    {
        using var online = Start();
        UserModel.Instance.OnAddCurrency(1000, RewardType.RewardType_Coin, ResChangeType.GM);
        long coins = UserModel.Instance.Coin;
        UIHallView.OnShow();
        var page = (HallTeam)UIHallView.Instance!.Jump(OpenType.Team)!;
        online.Driver.RunSeconds(1);
        page.Browser.ShowCreation();
        page.Browser.Form.Show(new() { Name = "Owls", Logo = "ui_gh_gicon_7", Type = 1 });

        // Without enough coins the shop opens, and after it the form still has its text.
        UserModel.Instance.OnTryCostCurrency(coins - 50, RewardType.RewardType_Coin, ResChangeType.GM);
        Create(until: UIManager.Instance.GetActive<UIShopview>);
        online.Driver.Tap(UIManager.Instance.GetUIPanle<UIShopview>()!.CloseBtn);
        UserModel.Instance.OnAddCurrency(coins - 50, RewardType.RewardType_Coin, ResChangeType.GM);
        Assert.Equal("Owls", page.Browser.Form.TeamName);

        var config = GuildHandler.Instance.guildConfig!;
        QZGuildAgent.setConfig(new(config.Appkey, false) { HOST_RELEASE = "http://127.0.0.1:9", DataFolder = config.DataFolder });
        Create(until: () => online.Game.Faults.Count > 0);
        Assert.Equal((false, coins), (Guild.IsGuildMember(), UserModel.Instance.Coin));

        QZGuildAgent.setConfig(config);
        Create(until: () => UserModel.Instance.Coin != coins);
        Assert.Equal((true, coins - 100, "Owls"), (Guild.IsGuildMember(), UserModel.Instance.Coin, Guild.GetMyGuild()?.Name));

        void Create(Func<bool> until)
        {
            online.Driver.RunSeconds(3);
            online.Driver.Tap(page.Browser.CreateBtn);
            online.Driver.Tap(page.Browser.CreateBtn);
            Assert.True(online.Driver.RunUntil(until));
            online.Driver.RunSeconds(1);
        }
    }

    [Fact]
    public void TeamChatReconnectsAfterTheServicesWereDown()
    {
        using var online = Start();
        Found(online);
        UIHallView.OnShow();
        UIHallView.Instance!.Jump(OpenType.Team);
        Assert.True(Live(online, () => Chat is { IsConnected: true, IsLoaded: true }));
        Chat.SendMessg("before");
        Assert.True(Live(online, () => Said("before")));

        online.StopServices();
        Assert.True(Live(online, () => !Chat.IsConnected));
        Assert.True(Said("before"));
        online.StartServices();
        Assert.True(Live(online, () => Chat.IsConnected));
        Chat.SendMessg("after");
        Assert.True(Live(online, () => Said("after")));
        Assert.True(Said("before"));

        static bool Said(string line) => Chat.GetMessageAllList().Exists(info => info.Content == line && info.Message.msgState == MessageState.SEND_SUCCESS);
    }

    [Fact]
    public void WonLevelsCountForTheLeagueUntilTheWeekIsOver()
    {
        using var online = Start();
        Found(online);
        var league = TeamLvModel.Instance;
        UserModel.Instance.OnNextLevel();
        UserModel.Instance.OnNextLevel();
        Assert.True(Live(online, () => OwnScore == 2));

        // Wins that the service has missed are sent again at the next start.
        online.StopServices();
        UserModel.Instance.OnNextLevel();
        online.Driver.RunSeconds(1);
        online.StartServices();
        league.GetTeamLv();
        Assert.True(Live(online, () => OwnScore == 3));

        // Weeks end on Sunday at midnight, the same moment for all players.
        long end = league.Data.Endtime;
        Assert.Equal(new DateTimeOffset(2027, 3, 22, 0, 0, 0, TimeSpan.Zero), DateTimeOffset.FromUnixTimeSeconds(end));
        online.Wait(TimeSpan.FromSeconds(end - GameTime.Seconds));
        league.GetTeamLv();
        Assert.True(Live(online, () => league.IsOpenTeamlvView));
        Assert.Equal(3, league.Data.CurScore);
        league.OpenTeamlvView();
        Assert.Equal((false, 0, end + 7 * 86_400), (league.IsOpenTeamlvView, league.Data.CurScore, league.Data.Endtime));
    }

    [Fact]
    public void WonLevelsCountForTheLeagueBeforeTheServicesAnswer()
    {
        using var game = TestGame.AtLevel(120);
        var league = TeamLvModel.Instance.Data;
        league.Endtime = GameTime.Seconds + 3600;
        UserModel.Instance.OnNextLevel();
        Assert.Equal(0, league.CurScore);
        TeamModel.Instance.SetTeamData(new() { TeamID = "owls" });
        UserModel.Instance.OnNextLevel();
        Assert.Equal(1, league.CurScore);
    }

    [Fact]
    public void LeagueResultIsShownOnlyOnceAWeek()
    {
        using var online = Start();
        Found(online);
        var league = TeamLvModel.Instance;
        WaitForTheWeeksResult(online);
        Assert.True(HallShowsTheResult(online));
        UIManager.Instance.CloseAll(UILayer.Dialog);
        UserModel.Instance.OnNextLevel();
        long end = league.Data.Endtime;
        // The result must not be shown again when the week actually ends.
        online.Wait(TimeSpan.FromSeconds(10));
        Assert.False(HallShowsTheResult(online));
        Assert.Equal((end, 1), (league.Data.Endtime, league.Data.CurScore));
    }

    /// <summary>The hall shows only a few things per visit, and the player may start a level before the league's turn.</summary>
    [Theory]
    [InlineData(0, 2)]
    [InlineData(7, 0)]
    public void WinsBeforeTheLeagueResultIsShownCountForTheirOwnWeek(int daysLater, int counts)
    {
        using var online = Start();
        Found(online);
        var league = TeamLvModel.Instance;
        online.Wait(aTuesday - aWednesday);
        for (int i = 0; i < 2; i++) UserModel.Instance.OnNextLevel();
        online.Wait(TimeSpan.FromDays(daysLater));
        Assert.True(HallShowsTheResult(online));
        Assert.Equal(counts, league.Data.CurScore);
        UserModel.Instance.OnNextLevel();
        Assert.True(Live(online, () => OwnScore == counts + 1));
        Assert.Empty(online.Game.Faults);
    }

    [Fact]
    public void LeagueResultDoesNotWaitForResultsOfEvents()
    {
        using var online = Start();
        Found(online);
        TestGame.OnlyOn(((KXCOPSNode[])[KXCOPSNode.ps_100Race, KXCOPSNode.ps_glacierQuest]).Select(static node =>
            new ScheduleConfigDB { Id = $"{node}", Node = $"{node}", From = "2027-03-16 08:00", Every = "28d", Lasts = "2d" }));
        VanteoSdkManager.Instance.BackHomeAndInitData();
        EventScenes.JoinAllEvents();
        online.Wait(aTuesday - aWednesday);
        Assert.True(HallShowsTheResult(online));
        UserModel.Instance.OnNextLevel();
        Assert.Equal(1, TeamLvModel.Instance.Data.CurScore);
    }

    [Fact]
    public void TeamPageShowsTheLeagueResultIfTheGameStayedOpen()
    {
        using var online = Start();
        Found(online);
        var league = TeamLvModel.Instance;
        UserModel.Instance.OnNextLevel();
        UIHallView.OnShow();
        online.Driver.RunSeconds(4);
        UIManager.Instance.CloseAll(UILayer.Dialog);
        online.Wait(aTuesday - aWednesday);
        UILaborTeam.OnShow();
        Assert.True(Live(online, UIManager.Instance.GetActive<UITeamLvResultView>));
        UIManager.Instance.GetUIPanle<UITeamLvResultView>()!.OnCloseClick();
        UserModel.Instance.OnNextLevel();
        Assert.Equal((true, 1), (league.Data.Endtime > GameTime.Seconds, league.Data.CurScore));
        Assert.True(Live(online, () => OwnScore == 1));
        UILaborTeam.OnShow();
        online.Driver.RunSeconds(3);
        Assert.False(UIManager.Instance.GetActive<UITeamLvResultView>());
        Assert.Empty(online.Game.Faults);
    }

    /// <summary>The hall was about to show the result as well. It must skip it and continue at once.</summary>
    [Fact]
    public void HallStillShowsOtherNewsAfterTheTeamPageShowedTheLeagueResult()
    {
        using var online = Start();
        Found(online);
        TestGame.OnlyOn(KXCOPSNode.ps_100Race, "2027-03-16 08:00", every: "28d", lasts: "2d");
        VanteoSdkManager.Instance.BackHomeAndInitData();
        EventScenes.JoinAllEvents();
        online.Wait(aTuesday - aWednesday);
        UIHallView.OnShow();
        UILaborTeam.OnShow();
        Assert.True(Live(online, UIManager.Instance.GetActive<UITeamLvResultView>));
        // A tap that was meant for the page must not close the result.
        online.Driver.Tap(Driver.CentreOf(UIManager.Instance.GetUIPanle<UITeamLvResultView>()!.GetBelow<TextButton>().Single()));
        Assert.True(UIManager.Instance.GetActive<UITeamLvResultView>());
        UIManager.Instance.CloseAll(UILayer.Dialog);
        Assert.True(online.Driver.RunUntil(static () => UIManager.Instance.HasOpenView(UILayer.Dialog), timeout: 1));
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void RelegationIsShownOnlyToMembersWhoWonALevel(int wins, bool isTold)
    {
        using var online = Start();
        Found(online);
        var league = TeamLvModel.Instance;
        for (int i = 0; i < wins; i++) UserModel.Instance.OnNextLevel();
        WaitForTheWeeksResult(online);
        league.Data.CurTeamLv = 3;
        Assert.Equal(isTold, HallShowsTheResult(online));
        Assert.Equal((1, 0L), (league.Data.CurTeamLv, league.Data.CurScore));
        Assert.Equal("player teamLv=1", KXDEvent.Instance.Latest.Last(static mark => mark.StartsWith("player teamLv", StringComparison.Ordinal)));
    }

    [Fact]
    public void TeamHasOneRoomPerEvent()
    {
        using var online = Start();
        const string battle = "guild.team.battle";
        long end = GameTime.Seconds + 86400;
        (bool, string) Room() =>
            online.Ask<(bool, string)>(answer => Guild.CallAddTeamActivity(end, battle, (isIn, room) => answer((isIn, room))));
        Assert.Equal((false, ""), Room());
        Found(online);
        var (isIn, room) = Room();
        Assert.True(isIn);
        Assert.Equal((true, room), Room());
        Guild.UpdateTeamActivityScore(7, battle, room);
        online.Driver.RunSeconds(1);
        var members = online.Ask<List<PlayerActivity>?>(answer => Guild.TeamActivityRank(room, battle, Guild.GetMyGuild()!.Id, answer))!;
        Assert.Equal(7, Assert.Single(members).Score);
        Assert.True(online.Ask<List<GuildActivity>?>(answer => Guild.TeamActivityTeamRank(room, answer))!.Count > 1);
    }

    [Fact]
    public void BestTeamsRewardIsPaidOncePerPlaceAndDay()
    {
        var date = aWednesday;
        using var game = new TestGame(clock: () => date);
        game.StartUp();
        var daily = TeamDailyReward.Instance;
        daily.SetRank(2);
        Assert.Equal((1, 0), (daily.Recived(2).Count, daily.Recived(2).Count));
        daily.SetRank(0);
        Assert.True(daily.IsShowRed());
        Assert.Equal(3, daily.Recived(0).Count);
        GameTime.Move(TimeSpan.FromDays(1));
        daily.SetRank(2);
        Assert.True(daily.CanClaim(2));
        daily.SetRank(3);
        Assert.Empty(daily.Recived(3));
    }

    /// <summary>A better place is shown with its prize, never beside the team's own place.</summary>
    [Theory]
    [InlineData(8, "9", "World ranking", "3rd place")]
    [InlineData(2, "", "3rd place", "2nd place")]
    public void TeamCardSeparatesTheOwnPlaceFromTheNextGoal(int rank, string number, string title, string goal)
    {
        using var game = new TestGame(clock: static () => aWednesday);
        game.StartUp();
        TeamDailyReward.Instance.SetRank(rank);
        TeamDailyReward.Instance.Recived(rank);
        var card = game.Driver.Host.Screen.Add(new UITeamDailyReward());
        card.Show(rank);
        var prizes = card.GetBelow<UIAwardLay>().First().Parent!;
        Assert.Equal((number, title), (card.GetBelow<Label>().First().Text, card.GetBelow<TextI18N>().First().Text));
        Assert.Equal(goal, prizes.GetBelow<TextI18N>().First().Text);
    }

    [Fact]
    public void OneTapClaimsAllTeamRewards()
    {
        // The date is fixed, because in the first hours of a season the gifts of the last one have expired.
        using var game = new TestGame(clock: static () => aWednesday);
        HallTeam.Show(game.Driver.Host, HallTeam.SampleTeams[0]);
        Chat.FillWithSamples();
        TeamDailyReward.Instance.SetRank(0);
        game.Driver.RunSeconds(1);
        var card = UIHallView.Instance!.GetBelow<UITeamDailyReward>().Single();
        card.Show(0);
        long coins = UserModel.Instance.Coin;
        game.Driver.Tap(card.GetBelow<TextButton>().Single());
        game.Driver.RunSeconds(4);
        Assert.Equal((50, false), (UserModel.Instance.Coin - coins, TeamDailyReward.Instance.CanClaim(0)));
        Assert.DoesNotContain(Chat.GetMessageAllList(), static info => info.IsClaimable);
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void ChatStaysAtTheLatestMessageWhenARewardAppearsAboveIt()
    {
        using var game = new TestGame(clock: static () => aWednesday);
        HallTeam.Show(game.Driver.Host, HallTeam.SampleTeams[0]);
        Chat.FillWithSamples(extraCount: 20);
        foreach (var gift in Chat.GetMessageAllList().FindAll(static info => info.IsClaimable)) Chat.Claim(gift);
        var home = UIHallView.Instance!.GetBelow<UILaborGetLive>().Single();
        var talk = home.GetBelow<ListView<ChatMessage>>().Single();
        home.Open();
        game.Driver.RunSeconds(2);
        float height = talk.Height;
        Assert.True(IsAtEnd());

        home.ShowRank(8);
        game.Driver.RunSeconds(1);
        Assert.True(talk.Height < height);
        Assert.True(IsAtEnd());
        ((MessageListener)Chat).onReceived(
            new(PlayerCard.ForChat("Good night!", 0)) { fid = "3", ctime = GameTime.Seconds * 1000, msgState = MessageState.SEND_SUCCESS });
        game.Driver.RunSeconds(1);
        Assert.True(IsAtEnd());

        // If the player has scrolled further up, the list keeps its position.
        talk.ScrollTo(new Vector2(0, talk.ScrollRange.Y - 900));
        home.ShowRank(-1);
        game.Driver.RunSeconds(1);
        Assert.Equal((height, 900), (talk.Height, Below()));

        float Below() => MathF.Round(talk.ScrollRange.Y - talk.Scroll.Y);

        // Only an empty margin lies below the last message.
        bool IsAtEnd() => Below() <= talk.Margin;
    }

    [Theory]
    [InlineData(3, 0, 0)]
    [InlineData(3, 150, 1 / 6f)]
    [InlineData(3, 300, 1 / 3f)]
    [InlineData(3, 600, 2 / 3f)]
    [InlineData(3, 5000, 1)]
    [InlineData(1, 450, 0.5f)]
    [InlineData(5, 150, 0.5f)]
    public void LeagueBarFillsUpToStayingAndThenToPromotion(int level, long score, float filled) =>
        Assert.Equal(filled, UITeamLv.FillAt(level, score, keep: 300, up: 900), 3);

    [Fact]
    public void ReusedChatRowShowsNothingOfTheOldMessage()
    {
        using var game = new TestGame();
        game.StartUp();
        TeamChat.Instance.FillWithSamples(extraCount: 12);
        var kinds = Chat.GetMessageAllList().GroupBy(ChatMessage.KindOf);
        foreach (var kind in kinds)
            foreach (var (before, now) in kind.SelectMany(before => kind.Select(now => (before, now))))
            {
                var (used, fresh) = (ChatMessage.Create(kind.Key), ChatMessage.Create(kind.Key));
                used.InitMessage(before);
                used.InitMessage(now);
                fresh.InitMessage(now);
                Assert.Equal(Look(fresh), Look(used));
            }

        static IEnumerable<object> Look(Node node) =>
            [(node.Active, (node as RectNode)?.Alpha, (node as Label)?.Text, (node as Image)?.Sprite), .. node.Children.SelectMany(Look)];
    }
}
