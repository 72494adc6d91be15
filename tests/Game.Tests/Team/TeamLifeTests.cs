using Tumbletray.Sdk;
using static Tumbletray.Game.Tests.TeamSteps;

namespace Tumbletray.Game.Tests;

/// <summary>Tests how the members of a team ask for lives and give them.</summary>
public class TeamLifeTests
{
    /// <summary>Joins a team, asks it for lives and returns them when several have arrived.</summary>
    static GiftsMsg[] ReceiveLives(OnlineGame online)
    {
        JoinFirstTeam(online);
        OpenChat(online);
        Chat.AskForLives();
        online.WaitUntil(() => !Chat.IsAsking);
        online.PassTime(TimeSpan.FromMinutes(10));
        online.WaitUntil(() => UserService.Instance.GetTeamLifeCount() > 1);
        return [.. UserService.Instance.GetTeamLifeList()];
    }

    [Fact]
    public void TeamMatesAndPlayerSendEachOtherTheRequestedLives()
    {
        using var online = Start();
        JoinFirstTeam(online);
        online.Request(answer => UserService.Instance.LoadTeamLives(answer));
        OpenChat(online);

        // The player asks for lives. A second tap does nothing.
        Chat.AskForLives();
        Chat.AskForLives();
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
        Chat.GiveLife(request, _ => answerCount++);
        Chat.GiveLife(request, _ => answerCount++);
        online.WaitUntil(() => answerCount > 0);
        online.Driver.RunSeconds(1);
        Chat.GiveLife(request, _ => answerCount++);
        Assert.Equal(1, answerCount);
        Assert.Equal(5, UserModel.Instance.Coin - coins);
        Assert.True(Chat.IsHelped(request.Id));
        Assert.Equal(missingLives - 1, request.MissingLives);
        Assert.Equal([1], taskProgress);
        Assert.Equal(Chat.GetVisibleMessages().Count(IsRequestOfOther) - 1, Chat.CountAnswerableRequests());
        // The tab shows the number of open requests, because the player can't ask for lives again yet.
        Assert.Equal(Chat.CountAnswerableRequests(), TeamModel.Instance.CountTeammatesInNeed());
        Assert.False(TeamModel.Instance.HasRedDot());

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
        Chat.AskForLives();
        online.WaitUntil(() => !Chat.IsAsking);
        Chat.Close();
        online.PassTime(TimeSpan.FromMinutes(10));
        online.WaitUntil(() => online.GetAnswer<int>(answer => Guild.GetGiftsMsgList((_, gifts) => answer(gifts.Count))) > 1);
        // The game asks for new lives once a minute.
        bool haveArrived = online.Driver.RunUntil(() => UserService.Instance.GetTeamLifeCount() > 1, timeout: 61);
        Assert.True(haveArrived);
    }

    [Fact]
    public void LifeWithALostAnswerIsGrantedBeforeTheNextOne()
    {
        using var online = Start();
        var gifts = ReceiveLives(online);
        UserModel.Instance.TryPay(UserModel.Instance.Lives, ItemType.Life, ChangeReason.GM);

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
        player.TryPay(1, ItemType.Life, ChangeReason.GM);
        online.Request(answer => Guild.DelMsg(gifts[0].Id, answer));
        online.StopServices();
        UserService.Instance.ClaimTeamLife(gifts[0], static _ => { });
        online.Driver.RunSeconds(1);

        player.AddCurrency(1, ItemType.Life, ChangeReason.RecoverStamina);
        online.StartServices();
        online.Request(answer => UserService.Instance.LoadTeamLives(answer));

        // The waiting life comes first and doesn't block the next one.
        player.TryPay(3, ItemType.Life, ChangeReason.GM);
        bool isNextClaimed = false;
        UserService.Instance.ClaimTeamLife(gifts[1], _ => isNextClaimed = true);
        online.WaitUntil(() => isNextClaimed);
        Assert.Equal(player.MaxLives - 1, player.Lives);

        // It is granted only once.
        online.Request(answer => UserService.Instance.LoadTeamLives(answer));
        Assert.Equal(player.MaxLives - 1, player.Lives);
    }

    /// <summary>A time after 19 January 2038 has more seconds than a signed integer of 32 bits can hold.</summary>
    [Fact]
    public void PauseBetweenRequestsForLivesWorksAfter2038()
    {
        DateTimeOffset now = new(2038, 6, 5, 10, 0, 0, TimeSpan.Zero);
        using var game = new TestGame(clock: () => now);
        TeamModel.Instance.SethelpCdTime();
        Assert.Equal(12 * 3600, TeamModel.Instance.HelpCdTime - GameTime.Seconds);
    }

    [Fact]
    public void TeamTabHasADotOnOtherPagesWhileLivesAreMissing()
    {
        using var online = Start();
        CreateTeam(online);
        UIHallView.OnShow();
        online.Driver.FinishTransitions();
        Assert.False(HasDot());

        UserModel.Instance.TryPay(1, ItemType.Life, ChangeReason.PlayGameCost);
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
            var tab = UIHallView.Instance!.Descendants<Button>().Single(static button => button.Name == $"{HallTab.Team}");
            return tab.Descendants<RedDot>().Any(static dot => dot.IsLive);
        }
    }
}
