using Com.Calvaro.Guild.P;
using Tumbletray.Sdk;
using Profile = Com.Calvaro.Guild.P.Player;

namespace Tumbletray.Game.Tests;

/// <summary>Tests teams against the real services.</summary>
public class TeamTests
{
    /// <summary>Two dates in consecutive league weeks, which begin on Monday.</summary>
    static readonly DateTimeOffset aWednesday = new(2027, 3, 17, 12, 0, 0, TimeSpan.Zero), aTuesday = aWednesday.AddDays(6);

    static GuildClient Guild => GuildClient.Instance;

    static TeamChat Chat => TeamChat.Instance;

    static OnlineGame Start(int level = 120)
    {
        var online = new OnlineGame(aWednesday);
        UserModel.Instance.SetLevel(level);
        online.Driver.RunSeconds(1);
        return online;
    }

    static List<GuildInfo> LoadRecommendedTeams(OnlineGame online) =>
        online.GetAnswer<List<GuildInfo>?>(answer => Guild.GetRecommondedGuilds(answer))!;

    static void Join(OnlineGame online, string team) => online.Request(answer => Guild.Apply2JoinGuild(team, (isIn, _) => answer(isIn)));

    static void JoinFirstTeam(OnlineGame online) => Join(online, LoadRecommendedTeams(online)[0].Id);

    static void CreateTeam(OnlineGame online) =>
        online.Request(answer => Guild.CreateTeam("ui_gh_gicon_7", "Owls", "We hoot", recruit: true, 0, answer));

    /// <summary>Takes the player out of the team without the game noticing, as if a leader had removed them or an answer was lost.</summary>
    static void LeaveUnnoticed(OnlineGame online)
    {
        var guild = Guild.GetMyGuild()!;
        online.Request(answer => QZGuildAgent.quitGuild((isSucess, _, _) => answer(isSucess)));
        QZGuildAgent.setMyGuild(guild);
        QZGuildAgent.setMyGuildRole((uint)PlayerRole.GUILD_MEMBER);
    }

    static Profile? LoadOwnProfile(OnlineGame online) =>
        online.GetAnswer<Profile?>(answer => Guild.GetPlayerInfo(PlayerData.Id, (_, player) => answer(player)));

    /// <summary>Lets the chat receive a message as if it had just come from the service.</summary>
    static void Receive(QZMessage message) => ((MessageListener)Chat).onReceived(message);

    static QZMessage CreateText(string from, string text) =>
        new(PlayerCard.ForChat(text, 0)) { fid = from, ctime = GameTime.Seconds * 1000, msgState = MessageState.SEND_SUCCESS };

    static bool IsSent(MessageInfo info) => info.Message.msgState == MessageState.SEND_SUCCESS;

    /// <summary>The player's score in this league week, as the service has counted it; null if the player isn't in the list.</summary>
    static long? OwnScore => TeamLeagueModel.Instance.rankList.FirstOrDefault(static row => row.Uid == PlayerData.Id)?.Score;

    /// <summary>Waits until the league's week has five seconds left. The service knows its result by then.</summary>
    static void WaitForLeagueResult(OnlineGame online) =>
        online.PassTime(TimeSpan.FromSeconds(TeamLeagueModel.Instance.Data.Endtime - GameTime.Seconds - 5));

    /// <summary>
    /// Opens the hall and closes all views that it shows before the league result. Returns whether the league result appears.
    /// </summary>
    static bool OpenHallUntilLeagueResult(OnlineGame online)
    {
        const int maxViews = 5;
        UIHallView.OnShow();
        for (int view = 0; view < maxViews; view++)
        {
            if (online.Driver.RunUntil(UIManager.Instance.IsOpen<UITeamLvResultView>, timeout: 4)) return true;
            UIManager.Instance.CloseAll(UILayer.Dialog);
        }
        return false;
    }

    static void OpenChat(OnlineGame online)
    {
        Chat.Open();
        online.WaitUntil(() => Chat is { IsConnected: true, IsLoaded: true });
    }

    [Fact]
    public void TeamMemberCanChatAndFindsTheMessagesAgain()
    {
        using var online = Start();
        var teams = LoadRecommendedTeams(online);
        var team = teams[3];
        string beginning = team.Name[..4].ToLowerInvariant();
        var found = online.GetAnswer<List<GuildInfo>?>(answer => Guild.SearchGuilds(beginning, answer))!;
        Assert.True(teams.Count > 20);
        Assert.All(teams, static recommended => Assert.True(recommended.Help > 0));
        Assert.Contains(found, other => other.Id == team.Id);

        var (isIn, code) = online.GetAnswer<(bool, int)>(answer => Guild.Apply2JoinGuild(team.Id, (isIn, code) => answer((isIn, code))));
        Assert.True(isIn);
        Assert.Equal(GuildCode.JOINED, code);
        Assert.True(TeamModel.Instance.IsJoinTeam());
        Assert.Equal(team.Id, TeamModel.Instance.Data.TeamID);

        OpenChat(online);
        string[] texts = ["one", "<b>two</b>", new('"', 100)];
        foreach (string text in texts) Chat.SendMessg(text);
        online.WaitUntil(() => OwnMessages().Count(IsSent) == texts.Length);
        Assert.Equal(texts, OwnMessages().Select(static info => info.Content));

        // Clears the messages in memory, so that they have to be loaded from the device and the service again.
        Chat.Reset();
        Assert.Empty(Chat.GetVisibleMessages());
        OpenChat(online);
        Assert.Equal(texts, OwnMessages().Select(static info => info.Content));
        Assert.Single(Chat.GetVisibleMessages(), static info => info.NoticeId == "ID642" && info.UserName == UserModel.Instance.Name);
        Assert.Empty(online.Game.LoggedProblems);

        static List<MessageInfo> OwnMessages() => Chat.GetVisibleMessages().FindAll(static info => info is { IsSelf: true, NoticeId: null });
    }

    /// <summary>Otherwise opening the team's page would take longer every month.</summary>
    [Fact]
    public void ChatMessagesAreDeletedLocallyAfterAMonth()
    {
        using var online = Start();
        JoinFirstTeam(online);
        OpenChat(online);
        Chat.SendMessg("spring is here");
        online.WaitUntil(() => Chat.GetVisibleMessages().Exists(static info => info.Content == "spring is here" && IsSent(info)));
        var storedBefore = LoadStoredMessages();
        Assert.Contains(storedBefore, static message => message.content.Contains("spring is here"));

        Chat.Reset();
        online.PassTime(TimeSpan.FromDays(40));
        OpenChat(online);
        var storedAfter = LoadStoredMessages();
        Assert.DoesNotContain(storedAfter, static message => message.content.Contains("spring is here"));

        List<QZMessage> LoadStoredMessages()
        {
            var messages = QZGuildAgent.getLocalHistoryMessages(7200, 0);
            online.WaitUntil(() => messages.IsCompleted);
            return messages.Result;
        }
    }

    [Fact]
    public void MessagesReceivedWhileTheHistoryLoadsAreKept()
    {
        using var online = Start();
        JoinFirstTeam(online);
        OpenChat(online);
        bool isHistoryLoaded = false;
        // Any other change has one message.
        Chat.Changed += message => isHistoryLoaded |= message is null;
        Chat.Load();
        Receive(CreateText("ann", "meanwhile"));
        online.WaitUntil(() => isHistoryLoaded);
        Assert.Single(Chat.GetVisibleMessages(), static info => info.Content == "meanwhile");
    }

    [Fact]
    public void TeamNewsAreSentWithoutOpeningTheTeamPage()
    {
        using var online = Start();
        JoinFirstTeam(online);
        Chat.Announce(MessageInfo.TextType.Pass);
        online.WaitUntil(() => PassModel.Instance.Data.IsSendRewardMessage && !Chat.IsConnected);

        // The game is closed before the services are back. Resetting the chat stands for that, but it also deletes what was saved.
        online.StopServices();
        Chat.Announce(MessageInfo.TextType.GiftOffer_2);
        const string announcementsKey = "TeamNewsKey";
        string savedAnnouncements = Host.Current.Store.GetString(announcementsKey);
        Chat.Reset();
        Host.Current.Store.SetString(announcementsKey, savedAnnouncements);
        online.StartServices();
        Chat.ResumeAnnouncements();
        online.WaitUntil(() => GiftOfferModel.Instance.Data.SendList.Contains(2) && !Chat.IsConnected);
    }

    [Fact]
    public void JoiningAndLeavingWorkEvenIfAnEarlierAnswerWasLost()
    {
        using var online = Start();
        string team = LoadRecommendedTeams(online)[0].Id;
        // The player is in the team already, but the game doesn't know it.
        Join(online, team);
        QZGuildAgent.quitGuildInfo();
        Join(online, team);
        Assert.True(Guild.IsGuildMember());

        LeaveUnnoticed(online);
        online.Request(Guild.QuitGuild);
        Assert.False(Guild.IsGuildMember());
        Assert.False(TeamModel.Instance.IsJoinTeam());
    }

    [Fact]
    public void TeamMatesAndPlayerSendEachOtherTheRequestedLives()
    {
        using var online = Start();
        JoinFirstTeam(online);
        online.Request(answer => UserService.Instance.LoadTeamLives(answer));
        OpenChat(online);

        // The player asks for lives. A second tap does nothing.
        Chat.RequestHelper();
        Chat.RequestHelper();
        online.WaitUntil(() => !Chat.IsAsking);
        var ownRequest = Assert.Single(Chat.GetVisibleMessages(), static info => info is { IsSelf: true, Help: not null });
        Assert.Equal(12 * 3600, TeamModel.Instance.HelpCdTime - GameTime.Seconds, 2.0);

        // Even with fast taps, only one life is taken at a time.
        online.PassTime(TimeSpan.FromMinutes(10));
        var lives = UserService.Instance;
        online.WaitUntil(() => ownRequest.MissingLives < 5 && lives.GetTeamLifeCount() > 0);
        int lifeCount = lives.GetTeamLifeCount(), takenCount = 0;
        for (int i = 0; i < 2; i++)
            foreach (var gift in lives.GetTeamLifeList().ToArray()) lives.ClaimTeamLife(gift, _ => takenCount++);
        online.WaitUntil(() => takenCount > 0);
        online.Driver.RunSeconds(1);
        Assert.Equal(1, takenCount);
        Assert.Equal(lifeCount - 1, lives.GetTeamLifeCount());

        // A completed request is no longer shown.
        ((MessageListener)Chat).onResponseHelp(ownRequest.Id, "ann", 5);
        Assert.DoesNotContain(ownRequest, Chat.GetVisibleMessages());

        // The player gives a life to a team mate. Further taps do nothing.
        var request = Chat.GetVisibleMessages().Find(IsRequestOfOther)!;
        long coins = UserModel.Instance.Coin;
        int missingLives = request.MissingLives, answerCount = 0;
        const int helpTask = 106;
        var taskProgress = TestGame.StartHeist(helpTask);
        Chat.ResponseHelper(request, _ => answerCount++);
        Chat.ResponseHelper(request, _ => answerCount++);
        online.WaitUntil(() => answerCount > 0);
        online.Driver.RunSeconds(1);
        Chat.ResponseHelper(request, _ => answerCount++);
        Assert.Equal(1, answerCount);
        Assert.Equal(5, UserModel.Instance.Coin - coins);
        Assert.True(Chat.IsHelped(request.Id));
        Assert.Equal(missingLives - 1, request.MissingLives);
        Assert.Equal([1], taskProgress);
        Assert.Equal(Chat.GetVisibleMessages().Count(IsRequestOfOther) - 1, Chat.HelpCount());
        // The tab shows the number of open requests, because the player can't ask for lives again yet.
        Assert.Equal(Chat.HelpCount(), TeamModel.Instance.CountTeammatesInNeed());
        Assert.False(TeamModel.Instance.IsShowRed());

        // All of this is still known when the chat is opened again.
        Chat.Close();
        online.Game.LoggedProblems.Clear();
        OpenChat(online);
        request = Chat.GetVisibleMessages().Find(info => info.Id == request.Id)!;
        Assert.Equal(missingLives - 1, request.MissingLives);
        Assert.Empty(online.Game.LoggedProblems);

        // Requests of members who have left disappear. A member who has rejoined may ask again.
        Receive(CreateLeaveNotice(request.Message.fid));
        Assert.DoesNotContain(request, Chat.GetVisibleMessages());
        Chat.SetMessages(Guild.GetMyGuild()!.Id, [], [CreateRequest(millisecondsAgo: 2), CreateLeaveNotice("ben"), CreateRequest(millisecondsAgo: 0)]);
        Assert.Single(Chat.GetVisibleMessages(), static info => info.Message.fid == "ben" && info.Help is not null);

        static bool IsRequestOfOther(MessageInfo info) => info is { IsSelf: false, Help: not null };

        static QZSystemMessage CreateLeaveNotice(string member) =>
            new(member, MsgTypes.MSG_QUIT_GUILD, "", "") { msgState = MessageState.SEND_SUCCESS, ctime = GameTime.Seconds * 1000 - 1 };

        static QZHelpMessage CreateRequest(int millisecondsAgo) =>
            new(2, 5, "") { fid = "ben", msgState = MessageState.SEND_SUCCESS, ctime = GameTime.Seconds * 1000 - millisecondsAgo };
    }

    /// <summary>Team mates answer after some minutes, and the chat is disconnected while the player is on another page.</summary>
    [Fact]
    public void RequestedLivesArriveWhileTheChatIsDisconnected()
    {
        using var online = Start();
        JoinFirstTeam(online);
        OpenChat(online);
        Chat.RequestHelper();
        online.WaitUntil(() => !Chat.IsAsking);
        Chat.Close();
        online.PassTime(TimeSpan.FromMinutes(10));
        online.WaitUntil(() => online.GetAnswer<int>(answer => Guild.GetGiftsMsgList((_, gifts) => answer(gifts.Count))) > 1);
        // The game asks for new lives once a minute.
        bool haveArrived = online.Driver.RunUntil(() => UserService.Instance.GetTeamLifeCount() > 1, timeout: 61);
        Assert.True(haveArrived);
    }

    /// <summary>Joins a team, asks it for lives and returns them when several have arrived.</summary>
    static GiftsMsg[] ReceiveLives(OnlineGame online)
    {
        JoinFirstTeam(online);
        OpenChat(online);
        Chat.RequestHelper();
        online.WaitUntil(() => !Chat.IsAsking);
        online.PassTime(TimeSpan.FromMinutes(10));
        online.WaitUntil(() => UserService.Instance.GetTeamLifeCount() > 1);
        return [.. UserService.Instance.GetTeamLifeList()];
    }

    [Fact]
    public void LifeWithALostAnswerIsGrantedBeforeTheNextOne()
    {
        using var online = Start();
        var gifts = ReceiveLives(online);
        UserModel.Instance.TryPay(UserModel.Instance.Lives, RewardType.RewardType_Life, ChangeReason.GM);

        // The services have already removed the first life, but stop before the game gets their answer.
        online.Request(answer => Guild.DelMsg(gifts[0].Id, answer));
        online.StopServices();
        int takenCount = 0;
        Take(gifts[0]);
        online.Driver.RunSeconds(1);
        Take(gifts[1]);
        online.Driver.RunSeconds(1);
        Assert.Equal(0, takenCount);
        Assert.Equal(0, UserModel.Instance.Lives);

        online.StartServices();
        Take(gifts[1]);
        online.WaitUntil(() => takenCount > 0);
        Assert.Equal(1, takenCount);
        Assert.Equal(2, UserModel.Instance.Lives);

        void Take(GiftsMsg gift) => UserService.Instance.ClaimTeamLife(gift, _ => takenCount++);
    }

    [Fact]
    public void LifeWithALostAnswerWaitsWhileLivesAreFull()
    {
        using var online = Start();
        var gifts = ReceiveLives(online);
        var player = UserModel.Instance;
        player.TryPay(1, RewardType.RewardType_Life, ChangeReason.GM);
        online.Request(answer => Guild.DelMsg(gifts[0].Id, answer));
        online.StopServices();
        UserService.Instance.ClaimTeamLife(gifts[0], static _ => { });
        online.Driver.RunSeconds(1);

        player.AddCurrency(1, RewardType.RewardType_Life, ChangeReason.RecoverStamina);
        online.StartServices();
        online.Request(answer => UserService.Instance.LoadTeamLives(answer));

        // The waiting life comes first and doesn't block the next one.
        player.TryPay(3, RewardType.RewardType_Life, ChangeReason.GM);
        bool isNextClaimed = false;
        UserService.Instance.ClaimTeamLife(gifts[1], _ => isNextClaimed = true);
        online.WaitUntil(() => isNextClaimed);
        Assert.Equal(player.MaxLives - 1, player.Lives);

        // It is granted only once.
        online.Request(answer => UserService.Instance.LoadTeamLives(answer));
        Assert.Equal(player.MaxLives - 1, player.Lives);
    }

    [Fact]
    public void SeasonPassOfATeamMateGivesThePlayerCoinsOnce()
    {
        using var online = Start();
        Join(online, LoadRecommendedTeams(online).MaxBy(static team => team.Count)!.Id);
        // Simulated members buy the season pass in the first 20 days of a month.
        online.PassTime(TimeSpan.FromDays(36));
        OpenChat(online);
        online.WaitUntil(() => Chat.GetVisibleMessages().Exists(IsClaimablePassGift));
        var gift = Chat.GetVisibleMessages().Find(IsClaimablePassGift)!;
        long coins = UserModel.Instance.Coin;
        var reward = Chat.Claim(gift);
        var secondReward = Chat.Claim(gift);
        Assert.NotNull(reward);
        Assert.Null(secondReward);
        Assert.Equal(50, UserModel.Instance.Coin - coins);

        static bool IsClaimablePassGift(MessageInfo info) => info is { IsClaimable: true, Subject: MessageInfo.TextType.Pass };
    }

    [Fact]
    public void LeaderCanRemoveMembersEditTheTeamAndHandItOver()
    {
        using var online = Start();
        CreateTeam(online);
        string team = Guild.GetMyGuild()!.Id;
        Assert.True(Guild.IsPresident());
        online.PassTime(TimeSpan.FromDays(1));
        online.WaitUntil(() => LoadMembers().Count > 4);
        // The game learns the new number of members without opening the team's page.
        UserModel.Instance.WinLevel();
        online.WaitUntil(() => Guild.GetMyGuild()!.Count > 4);
        var others = LoadMembers().FindAll(static member => member.UserId != PlayerData.Id);
        Profile removed = others[0], newLeader = others[1];
        online.Request(answer => Guild.KickoutFromGuild(removed, answer));
        var remaining = LoadMembers();
        Assert.DoesNotContain(remaining, member => member.UserId == removed.UserId);

        var newSettings = TeamData.Of(Guild.GetMyGuild()!);
        newSettings.Desc = "We sleep by day";
        newSettings.RequiredLevel = 50;
        online.Request(answer => Guild.UpdateGuildInfo(newSettings, answer));
        var updatedTeam = LoadTeam();
        Assert.Equal("We sleep by day", updatedTeam.Description);
        Assert.Equal(50u, updatedTeam.Level);

        online.Request(answer => Guild.TransferGuild(newLeader, answer));
        Assert.False(Guild.IsPresident());
        online.Request(Guild.QuitGuild);
        var abandonedTeam = LoadTeam();
        Assert.False(Guild.IsGuildMember());
        Assert.False(TeamModel.Instance.IsJoinTeam());
        Assert.False(UserModel.Instance.Data.IskictOutGuide);
        Assert.Equal(newLeader.UserId, abandonedTeam.OwnerId);

        List<Profile> LoadMembers() => online.GetAnswer<List<Profile>?>(answer => Guild.GetAllMembersWithGuild(team, answer))!;

        GuildInfo LoadTeam() => online.GetAnswer<GuildInfo?>(answer => Guild.GetGuildInfo(team, answer))!;
    }

    [Fact]
    public void PlayerIsRegisteredAgainWhenTheServicesHaveLostTheirData()
    {
        using var online = Start();
        online.StopServices();
        online.StartServices("new.db");
        Guild.ResendPlayerInfo();
        online.WaitUntil(() => LoadOwnProfile(online) is not null);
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
        online.Request(UserService.Instance.LoadProfile);
        var profile = LoadOwnProfile(online);
        Assert.Equal("9", UserModel.Instance.UserIcon);
        Assert.Equal("9", profile?.UserIcon);
    }

    [Fact]
    public void PlayersAreAskedToJoinATeamOnlyWhileOnline()
    {
        using (Start()) Assert.True(TeamModel.Instance.IsShowRed());
        using var offline = TestGame.AtLevel(120);
        Assert.False(TeamModel.Instance.IsShowRed());
    }

    [Fact]
    public void TeamTabHasADotOnOtherPagesWhileLivesAreMissing()
    {
        using var online = Start();
        CreateTeam(online);
        UIHallView.OnShow();
        online.Driver.FinishTransitions();
        Assert.False(HasDot());

        UserModel.Instance.TryPay(1, RewardType.RewardType_Life, ChangeReason.PlayGameCost);
        online.Driver.RunSeconds(1);
        Assert.True(HasDot());

        UIHallView.Instance!.Jump(HallTab.Team);
        online.Driver.FinishTransitions();
        Assert.False(HasDot());

        UIHallView.Instance.Jump(HallTab.Main);
        online.Driver.FinishTransitions();
        Assert.True(HasDot());

        static bool HasDot()
        {
            var tab = UIHallView.Instance!.GetBelow<Button>().Single(static button => button.Name == $"{HallTab.Team}");
            return tab.GetBelow<UIReadDot>().Any(static dot => dot.IsLive);
        }
    }

    [Fact]
    public void PlayerIsToldOnceAboutBeingRemovedFromTheTeam()
    {
        using var online = Start();
        JoinFirstTeam(online);
        LeaveUnnoticed(online);
        Guild.CheckMembership();
        online.WaitUntil(() => !Guild.IsGuildMember());
        Assert.True(UserModel.Instance.Data.IskictOutGuide);
        Assert.False(TeamModel.Instance.IsJoinTeam());

        UIHallView.OnShow();
        online.Driver.FinishTransitions();
        UIHallView.Instance!.Jump(HallTab.Team);
        online.Driver.FinishTransitions();
        Assert.True(UIManager.Instance.GetView<UIKickOutTipView>()?.IsOpen);
        Assert.False(UserModel.Instance.Data.IskictOutGuide);
    }

    [Fact]
    public void CreatingATeamCostsCoinsOnlyIfItSucceeds()
    {
        using var online = Start();
        UserModel.Instance.AddCurrency(1000, RewardType.RewardType_Coin, ChangeReason.GM);
        long coins = UserModel.Instance.Coin;
        UIHallView.OnShow();
        var page = (HallTeam)UIHallView.Instance!.Jump(HallTab.Team)!;
        online.Driver.FinishTransitions();
        page.Browser.ShowCreation();
        page.Browser.Form.Show(new() { Name = "Owls", Logo = "ui_gh_gicon_7", Type = 1 });

        // Without enough coins the shop opens, and after it the form still has its text.
        UserModel.Instance.TryPay(coins - 50, RewardType.RewardType_Coin, ChangeReason.GM);
        TapCreate(waitFor: UIManager.Instance.IsOpen<UIShopview>);
        online.Driver.Tap(UIManager.Instance.GetView<UIShopview>()!.CloseBtn);
        UserModel.Instance.AddCurrency(coins - 50, RewardType.RewardType_Coin, ChangeReason.GM);
        Assert.Equal("Owls", page.Browser.Form.TeamName);

        // The service can't be reached, so the coins stay.
        var config = GuildHandler.Instance.guildConfig!;
        QZGuildAgent.setConfig(new(config.Appkey, false) { HOST_RELEASE = "http://127.0.0.1:9", DataFolder = config.DataFolder });
        TapCreate(waitFor: () => online.Game.LoggedProblems.Count > 0);
        Assert.False(Guild.IsGuildMember());
        Assert.Equal(coins, UserModel.Instance.Coin);

        QZGuildAgent.setConfig(config);
        TapCreate(waitFor: () => UserModel.Instance.Coin != coins);
        Assert.True(Guild.IsGuildMember());
        Assert.Equal(coins - 100, UserModel.Instance.Coin);
        Assert.Equal("Owls", Guild.GetMyGuild()?.Name);

        void TapCreate(Func<bool> waitFor)
        {
            online.Driver.RunSeconds(3);
            online.Driver.Tap(page.Browser.CreateBtn);
            online.Driver.Tap(page.Browser.CreateBtn);
            online.WaitUntil(waitFor);
            online.Driver.RunSeconds(1);
        }
    }

    [Fact]
    public void TeamChatReconnectsAfterTheServicesWereDown()
    {
        using var online = Start();
        CreateTeam(online);
        UIHallView.OnShow();
        UIHallView.Instance!.Jump(HallTab.Team);
        online.WaitUntil(() => Chat is { IsConnected: true, IsLoaded: true });
        Chat.SendMessg("before");
        online.WaitUntil(() => IsTextSent("before"));

        online.StopServices();
        online.WaitUntil(() => !Chat.IsConnected);
        Assert.True(IsTextSent("before"));
        online.StartServices();
        online.WaitUntil(() => Chat.IsConnected);
        Chat.SendMessg("after");
        online.WaitUntil(() => IsTextSent("after"));
        Assert.True(IsTextSent("before"));

        static bool IsTextSent(string text) => Chat.GetVisibleMessages().Exists(info => info.Content == text && IsSent(info));
    }

    [Fact]
    public void WonLevelsCountForTheLeagueUntilTheWeekIsOver()
    {
        using var online = Start();
        CreateTeam(online);
        var league = TeamLeagueModel.Instance;
        UserModel.Instance.WinLevel();
        UserModel.Instance.WinLevel();
        online.WaitUntil(() => OwnScore == 2);

        // Wins that the service has missed are sent again at the next start.
        online.StopServices();
        UserModel.Instance.WinLevel();
        online.Driver.RunSeconds(1);
        online.StartServices();
        league.UpdateWeek();
        online.WaitUntil(() => OwnScore == 3);

        // Weeks end on Sunday at midnight, the same moment for all players.
        long end = league.Data.Endtime;
        Assert.Equal(new DateTimeOffset(2027, 3, 22, 0, 0, 0, TimeSpan.Zero), DateTimeOffset.FromUnixTimeSeconds(end));
        online.PassTime(TimeSpan.FromSeconds(end - GameTime.Seconds));
        league.UpdateWeek();
        online.WaitUntil(() => league.IsResultReady);
        Assert.Equal(3, league.Data.CurScore);
        league.StartNextWeek();
        Assert.False(league.IsResultReady);
        Assert.Equal(0, league.Data.CurScore);
        Assert.Equal(end + 7 * 86_400, league.Data.Endtime);
    }

    [Fact]
    public void MemberWhoComesBackKeepsThePointsOfTheWeek()
    {
        const int weekTab = 1, wins = 150;
        using var online = Start();
        string team = LoadRecommendedTeams(online)[0].Id;
        Join(online, team);
        for (int win = 0; win < wins; win++) UserModel.Instance.WinLevel();
        online.WaitUntil(() => OwnScore == wins);
        online.Request(Guild.QuitGuild);
        Join(online, team);
        UILaborTeam.OnShow();
        var page = UIManager.Instance.GetView<UILaborTeam>()!;
        page.GetBelow<PanelTabs>().Single().Choose(weekTab);
        online.Driver.FinishTransitions();
        var ownRow = page.GetBelow<PlayerRow>().First(static row => row.IsLive);
        Assert.Contains(ownRow.GetBelow<Label>(), static label => label.Text == $"{wins}");
    }

    [Fact]
    public void WonLevelsCountForTheLeagueBeforeTheServicesAnswer()
    {
        using var game = TestGame.AtLevel(120);
        var league = TeamLeagueModel.Instance.Data;
        league.Endtime = GameTime.Seconds + 3600;
        UserModel.Instance.WinLevel();
        Assert.Equal(0, league.CurScore);
        TeamModel.Instance.SetTeamData(new() { TeamID = "owls" });
        UserModel.Instance.WinLevel();
        Assert.Equal(1, league.CurScore);
    }

    [Fact]
    public void LeagueResultIsShownOnlyOnceAWeek()
    {
        using var online = Start();
        CreateTeam(online);
        var league = TeamLeagueModel.Instance;
        WaitForLeagueResult(online);
        bool isShown = OpenHallUntilLeagueResult(online);
        Assert.True(isShown);

        // The result must not be shown again when the week actually ends.
        UIManager.Instance.CloseAll(UILayer.Dialog);
        UserModel.Instance.WinLevel();
        long end = league.Data.Endtime;
        online.PassTime(TimeSpan.FromSeconds(10));
        bool isShownAgain = OpenHallUntilLeagueResult(online);
        Assert.False(isShownAgain);
        Assert.Equal(end, league.Data.Endtime);
        Assert.Equal(1, league.Data.CurScore);
    }

    /// <summary>The hall shows only a few things per visit, and the player may start a level before the league's turn.</summary>
    /// <param name="daysLater">How many days after the wins the result is shown.</param>
    /// <param name="countedWins">How many of the two wins count for the week that begins then.</param>
    [Theory]
    [InlineData(0, 2)]
    [InlineData(7, 0)]
    public void WinsBeforeTheLeagueResultIsShownCountForTheirOwnWeek(int daysLater, int countedWins)
    {
        using var online = Start();
        CreateTeam(online);
        var league = TeamLeagueModel.Instance;
        online.PassTime(aTuesday - aWednesday);
        for (int i = 0; i < 2; i++) UserModel.Instance.WinLevel();
        online.PassTime(TimeSpan.FromDays(daysLater));
        bool isShown = OpenHallUntilLeagueResult(online);
        Assert.True(isShown);
        Assert.Equal(countedWins, league.Data.CurScore);
        UserModel.Instance.WinLevel();
        online.WaitUntil(() => OwnScore == countedWins + 1);
        Assert.Empty(online.Game.LoggedProblems);
    }

    [Fact]
    public void LeagueResultDoesNotWaitForResultsOfEvents()
    {
        using var online = Start();
        CreateTeam(online);
        TestGame.SetSchedule(((ScheduleNode[])[ScheduleNode.ps_100Race, ScheduleNode.ps_glacierQuest]).Select(static node =>
            new ScheduleConfigDB { Id = $"{node}", Node = $"{node}", From = "2027-03-16 08:00", Every = "28d", Lasts = "2d" }));
        Schedule.Instance.RefreshSchedule();
        EventScenes.JoinAllEvents();
        online.PassTime(aTuesday - aWednesday);
        bool isShown = OpenHallUntilLeagueResult(online);
        UserModel.Instance.WinLevel();
        Assert.True(isShown);
        Assert.Equal(1, TeamLeagueModel.Instance.Data.CurScore);
    }

    [Fact]
    public void TeamPageShowsTheLeagueResultIfTheGameStayedOpen()
    {
        using var online = Start();
        CreateTeam(online);
        var league = TeamLeagueModel.Instance;
        UserModel.Instance.WinLevel();
        UIHallView.OnShow();
        online.Driver.RunSeconds(4);
        UIManager.Instance.CloseAll(UILayer.Dialog);
        online.PassTime(aTuesday - aWednesday);
        UILaborTeam.OnShow();
        online.WaitUntil(UIManager.Instance.IsOpen<UITeamLvResultView>);
        UIManager.Instance.GetView<UITeamLvResultView>()!.OnCloseClick();
        UserModel.Instance.WinLevel();
        Assert.True(league.Data.Endtime > GameTime.Seconds);
        Assert.Equal(1, league.Data.CurScore);
        online.WaitUntil(() => OwnScore == 1);
        UILaborTeam.OnShow();
        online.Driver.RunSeconds(3);
        Assert.False(UIManager.Instance.IsOpen<UITeamLvResultView>());
        Assert.Empty(online.Game.LoggedProblems);
    }

    /// <summary>The hall was about to show the result as well. It must skip it and continue at once.</summary>
    [Fact]
    public void HallStillShowsOtherNewsAfterTheTeamPageShowedTheLeagueResult()
    {
        using var online = Start();
        CreateTeam(online);
        TestGame.SetSchedule(ScheduleNode.ps_100Race, "2027-03-16 08:00", every: "28d", lasts: "2d");
        Schedule.Instance.RefreshSchedule();
        EventScenes.JoinAllEvents();
        online.PassTime(aTuesday - aWednesday);
        UIHallView.OnShow();
        UILaborTeam.OnShow();
        online.WaitUntil(UIManager.Instance.IsOpen<UITeamLvResultView>);
        // A tap that was meant for the page must not close the result.
        online.Driver.Tap(Driver.CentreOf(UIManager.Instance.GetView<UITeamLvResultView>()!.GetBelow<TextButton>().Single()));
        Assert.True(UIManager.Instance.IsOpen<UITeamLvResultView>());
        UIManager.Instance.CloseAll(UILayer.Dialog);
        bool isNextViewOpen = online.Driver.RunUntil(static () => UIManager.Instance.HasOpenView(UILayer.Dialog), timeout: 1);
        Assert.True(isNextViewOpen);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void RelegationIsShownOnlyToMembersWhoWonALevel(int wins, bool isShown)
    {
        using var online = Start();
        CreateTeam(online);
        var league = TeamLeagueModel.Instance;
        for (int i = 0; i < wins; i++) UserModel.Instance.WinLevel();
        WaitForLeagueResult(online);
        league.Data.CurTeamLv = 3;
        bool isActuallyShown = OpenHallUntilLeagueResult(online);
        string reportedLeague = KXDEvent.Instance.Latest.Last(static report => report.StartsWith("player teamLv", StringComparison.Ordinal));
        Assert.Equal(isShown, isActuallyShown);
        Assert.Equal(1, league.Data.CurTeamLv);
        Assert.Equal(0, league.Data.CurScore);
        Assert.Equal("player teamLv=1", reportedLeague);
    }

    [Fact]
    public void TeamHasOneRoomPerEvent()
    {
        using var online = Start();
        const string battle = "guild.team.battle";
        long end = GameTime.Seconds + 86400;
        var withoutTeam = JoinRoom();
        CreateTeam(online);
        var first = JoinRoom();
        var second = JoinRoom();
        Assert.Equal((false, ""), withoutTeam);
        Assert.True(first.IsIn);
        Assert.Equal(first, second);

        Guild.UpdateTeamActivityScore(7, battle, first.Room);
        online.Driver.RunSeconds(1);
        var members = online.GetAnswer<List<PlayerActivity>?>(answer => Guild.FetchMemberPoints(battle, first.Room, Guild.GetMyGuild()!.Id, answer))!;
        var teams = online.GetAnswer<List<GuildActivity>?>(answer => Guild.FetchTeamPoints(first.Room, answer))!;
        Assert.Equal(7, Assert.Single(members).Score);
        Assert.True(teams.Count > 1);

        (bool IsIn, string Room) JoinRoom() =>
            online.GetAnswer<(bool, string)>(answer => Guild.CallAddTeamActivity(end, battle, (isIn, room) => answer((isIn, room))));
    }

    [Fact]
    public void BestTeamsRewardIsPaidOncePerPlaceAndDay()
    {
        using var game = new TestGame(clock: static () => aWednesday);
        game.StartUp();
        var daily = TeamDailyReward.Instance;
        daily.SetRank(2);
        var thirdPrize = daily.ClaimPrize(2);
        var thirdPrizeAgain = daily.ClaimPrize(2);
        Assert.Single(thirdPrize);
        Assert.Empty(thirdPrizeAgain);

        daily.SetRank(0);
        Assert.True(daily.IsShowRed());
        var firstPrize = daily.ClaimPrize(0);
        Assert.Equal(3, firstPrize.Count);

        GameTime.Move(TimeSpan.FromDays(1));
        daily.SetRank(2);
        Assert.True(daily.CanClaim(2));
        daily.SetRank(3);
        var fourthPrize = daily.ClaimPrize(3);
        Assert.Empty(fourthPrize);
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
        TeamDailyReward.Instance.ClaimPrize(rank);
        var card = game.Driver.Host.Screen.Add(new UITeamDailyReward());
        card.Show(rank);
        var prizes = card.GetBelow<RewardCell>().First().Parent!;
        Assert.Equal(number, card.GetBelow<Label>().First().Text);
        Assert.Equal(title, card.GetBelow<TextI18N>().First().Text);
        Assert.Equal(goal, prizes.GetBelow<TextI18N>().First().Text);
    }

    [Fact]
    public void OneTapClaimsAllTeamRewards()
    {
        // The date is fixed, because in the first hours of a season the gifts of the last one have expired.
        using var game = new TestGame(clock: static () => aWednesday);
        HallTeam.ShowTeamPage(game.Driver.Host, HallTeam.SampleTeams[0]);
        Chat.FillWithSamples();
        TeamDailyReward.Instance.SetRank(0);
        game.Driver.RunSeconds(1);
        var card = UIHallView.Instance!.GetBelow<UITeamDailyReward>().Single();
        card.Show(0);
        long coins = UserModel.Instance.Coin;
        game.Driver.Tap(card.GetBelow<TextButton>().Single());
        game.Driver.RunSeconds(4);
        Assert.Equal(50, UserModel.Instance.Coin - coins);
        Assert.False(TeamDailyReward.Instance.CanClaim(0));
        Assert.DoesNotContain(Chat.GetVisibleMessages(), static info => info.IsClaimable);
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void ChatStaysAtTheLatestMessageWhenARewardAppearsAboveIt()
    {
        using var game = new TestGame(clock: static () => aWednesday);
        HallTeam.ShowTeamPage(game.Driver.Host, HallTeam.SampleTeams[0]);
        Chat.FillWithSamples(extraCount: 20);
        foreach (var gift in Chat.GetVisibleMessages().FindAll(static info => info.IsClaimable)) Chat.Claim(gift);
        var home = UIHallView.Instance!.GetBelow<UILaborGetLive>().Single();
        var chat = home.GetBelow<ListView<ChatMessage>>().Single();
        home.Open();
        game.Driver.RunSeconds(2);
        float height = chat.Height;
        Assert.True(IsAtEnd());

        home.ShowRank(8);
        game.Driver.RunSeconds(1);
        Assert.True(chat.Height < height);
        Assert.True(IsAtEnd());
        Receive(CreateText("3", "Good night!"));
        game.Driver.RunSeconds(1);
        Assert.True(IsAtEnd());

        // If the player has scrolled further up, the list keeps its position.
        chat.ScrollTo(new Vector2(0, chat.ScrollRange.Y - 900));
        home.ShowRank(-1);
        game.Driver.RunSeconds(1);
        Assert.Equal(height, chat.Height);
        Assert.Equal(900, DistanceToEnd());

        float DistanceToEnd() => MathF.Round(chat.ScrollRange.Y - chat.Scroll.Y);

        // Only an empty margin lies below the last message.
        bool IsAtEnd() => DistanceToEnd() <= chat.Margin;
    }

    [Theory]
    [InlineData(3, 0, 0)]
    [InlineData(3, 150, 1 / 6f)]
    [InlineData(3, 300, 1 / 3f)]
    [InlineData(3, 600, 2 / 3f)]
    [InlineData(3, 5000, 1)]
    [InlineData(1, 450, 0.5f)]
    [InlineData(5, 150, 0.5f)]
    public void LeagueBarFillsUpToStayingAndThenToPromotion(int level, long score, float fill)
    {
        float actualFill = UITeamLv.FillAt(level, score, keep: 300, up: 900);
        Assert.Equal(fill, actualFill, 3);
    }

    [Fact]
    public void ReusedChatRowShowsNothingOfTheOldMessage()
    {
        using var game = new TestGame();
        game.StartUp();
        TeamChat.Instance.FillWithSamples(extraCount: 12);
        var messagesByKind = Chat.GetVisibleMessages().GroupBy(ChatMessage.KindOf);
        foreach (var messages in messagesByKind)
            foreach (var oldMessage in messages)
                foreach (var newMessage in messages)
                {
                    var reusedRow = ChatMessage.Create(messages.Key);
                    reusedRow.InitMessage(oldMessage);
                    reusedRow.InitMessage(newMessage);
                    var newRow = ChatMessage.Create(messages.Key);
                    newRow.InitMessage(newMessage);
                    Assert.Equal(ContentOf(newRow), ContentOf(reusedRow));
                }

        // Returns everything that a row shows.
        static IEnumerable<object> ContentOf(Node node) =>
            [(node.Active, (node as RectNode)?.Alpha, (node as Label)?.Text, (node as Image)?.Sprite), .. node.Children.SelectMany(ContentOf)];
    }
}
