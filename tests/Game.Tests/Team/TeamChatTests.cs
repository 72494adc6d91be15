/*
 * Tests team chat, mostly against simulated online services, from joining a team to sending,
 * storing, reloading and claiming. Requests and messages finish only while the game runs, so the
 * tests wait with WaitUntil or GetAnswer instead of checking at once. Chat.Reset empties the chat
 * in memory, which lets a test load it again as after a restart. The last two tests fill the chat
 * with samples and check scrolling and reused rows without services.
 */
using Com.Calvaro.Guild.P;
using Tumbletray.Sdk;
using static Tumbletray.Game.Tests.TeamSteps;

namespace Tumbletray.Game.Tests;

/// <summary>Tests the chat of a team.</summary>
public class TeamChatTests
{
    /// <summary>
    /// Builds a message that counts as delivered. GameTime.Seconds is multiplied by 1000 because
    /// ctime is in milliseconds: second 5 becomes 5000.
    /// </summary>
    static QZMessage CreateText(string from, string text) =>
        new(PlayerCard.ForChat(text, 0)) { fid = from, ctime = GameTime.Seconds * 1000, msgState = MessageState.SEND_SUCCESS };

    static bool IsSent(MessageInfo info) => info.Message.msgState == MessageState.SEND_SUCCESS;

    [Fact]
    public void TeamMemberCanChatAndFindsTheMessagesAgain()
    {
        using var online = Start();
        var teams = LoadRecommendedTeams(online);
        var team = teams[3];
        // Searching with the first four letters in lower case shows that case does not matter. The
        // name must have at least four characters, or the slice throws.
        string beginning = team.Name[..4].ToLowerInvariant();
        var found = online.GetAnswer<List<GuildInfo>?>(answer => Guild.SearchGuilds(beginning, answer))!;
        Assert.True(teams.Count > 20);
        Assert.All(teams, static recommended => Assert.True(recommended.Help > 0));
        Assert.Contains(found, other => other.Id == team.Id);

        // GetAnswer takes a callback with one value, so the two results are packed into a tuple.
        var (isIn, code) = online.GetAnswer<(bool, int)>(answer => Guild.Apply2JoinGuild(team.Id, (isIn, code) => answer((isIn, code))));
        Assert.True(isIn);
        Assert.Equal(GuildCode.JOINED, code);
        Assert.True(TeamModel.Instance.IsJoinTeam());
        Assert.Equal(team.Id, TeamModel.Instance.Data.TeamID);

        OpenChat(online);
        // Markup and a long run of quotation marks must come back unchanged, both after sending
        // and after loading.
        string[] texts = ["one", "<b>two</b>", new('"', 100)];
        foreach (string text in texts) Chat.SendMessg(text);
        online.WaitUntil(() => OwnMessages().Count(IsSent) == texts.Length);
        Assert.Equal(texts, OwnMessages().Select(static info => info.Content));

        // Clears the messages in memory, so that they have to be loaded from the device and the service again.
        Chat.Reset();
        Assert.Empty(Chat.GetVisibleMessages());
        OpenChat(online);
        Assert.Equal(texts, OwnMessages().Select(static info => info.Content));
        // Exactly one such notice may remain, although messages come from both the device and the
        // service.
        Assert.Single(Chat.GetVisibleMessages(), static info => info.NoticeId == "ID642" && info.UserName == UserModel.Instance.Name);
        Assert.Empty(online.Game.LoggedProblems);

        // Notices can be the player's own messages too, so they are left out by their NoticeId.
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
        // Waits until the message is both visible and sent, so that it is in the local history
        // before that is read.
        online.WaitUntil(() => Chat.GetVisibleMessages().Exists(static info => info.Content == "spring is here" && IsSent(info)));
        var storedBefore = LoadStoredMessages();
        Assert.Contains(storedBefore, static message => message.content.Contains("spring is here"));

        Chat.Reset();
        // Forty days are longer than the month for which messages are kept; opening the chat
        // afterwards must remove the old one from the device.
        online.PassTime(TimeSpan.FromDays(40));
        OpenChat(online);
        var storedAfter = LoadStoredMessages();
        Assert.DoesNotContain(storedAfter, static message => message.content.Contains("spring is here"));

        List<QZMessage> LoadStoredMessages()
        {
            var messages = QZGuildAgent.getLocalHistoryMessages(7200, 0);
            // Lets the game run until the history has been read, because Result would block on an
            // unfinished task.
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
        // Set by the first change without a message and kept by the |= below, so later messages
        // cannot clear it.
        bool isHistoryLoaded = false;
        // Any other change has one message.
        Chat.Changed += message => isHistoryLoaded |= message is null;
        Chat.Load();
        // Arrives after Load has begun and before the wait, so the loaded history has to be merged
        // with it and must not replace it.
        Receive(CreateText("ann", "meanwhile"));
        online.WaitUntil(() => isHistoryLoaded);
        Assert.Single(Chat.GetVisibleMessages(), static info => info.Content == "meanwhile");
    }

    [Fact]
    public void TeamNewsAreSentWithoutOpeningTheTeamPage()
    {
        using var online = Start();
        JoinFirstTeam(online);
        PassModel.Instance.StartPass();
        PassModel.Instance.BuyGoldenPass();
        // Nobody opened the team page, so the chat connects just to send the news and must
        // disconnect again afterwards.
        online.WaitUntil(() => PassModel.Instance.Data.IsSendRewardMessage && !Chat.IsConnected);

        // The game is closed before the services are back. Resetting the chat stands for that, but it also deletes what was saved.
        online.StopServices();
        TeamOfferModel.Instance.Data.IsUnlock = true;
        TeamOfferModel.Instance.Buy(1, static () => { });
        const string announcementsKey = "TeamNewsKey";
        // Has to be read before Chat.Reset, which deletes the saved news; it is written back
        // before the services return.
        string savedAnnouncements = Host.Current.Store.GetString(announcementsKey);
        Chat.Reset();
        Host.Current.Store.SetString(announcementsKey, savedAnnouncements);
        online.StartServices();
        Chat.ResumeAnnouncements();
        // The news about the offer, bought while the services were down, must be sent after all,
        // and the connection closed again.
        online.WaitUntil(() => TeamOfferModel.Instance.Data.SendList.Contains(2) && !Chat.IsConnected);
    }

    [Fact]
    public void SeasonPassOfATeamMateGivesThePlayerCoinsOnce()
    {
        using var online = Start();
        // Joins the largest of the recommended teams, where a purchase by some member is most
        // likely.
        Join(online, LoadRecommendedTeams(online).MaxBy(static team => team.Count)!.Id);
        // Simulated members buy the season pass in the first 20 days of a month.
        online.PassTime(TimeSpan.FromDays(36));
        // From the middle of a month, 36 days reach beyond the 20th of the next one, so a full
        // buying period has passed.
        OpenChat(online);
        online.WaitUntil(() => Chat.GetVisibleMessages().Exists(IsClaimablePassGift));
        var gift = Chat.GetVisibleMessages().Find(IsClaimablePassGift)!;
        long coins = UserModel.Instance.Coin;
        var reward = Chat.Claim(gift);
        // Claims the same gift again: the result must be null and the total gain stay at 50 coins.
        var secondReward = Chat.Claim(gift);
        Assert.NotNull(reward);
        Assert.Null(secondReward);
        Assert.Equal(50, UserModel.Instance.Coin - coins);

        static bool IsClaimablePassGift(MessageInfo info) => info is { IsClaimable: true, Subject: MessageInfo.TextType.Pass };
    }

    [Fact]
    public void TeamChatReconnectsAfterTheServicesWereDown()
    {
        using var online = Start();
        CreateTeam(online);
        UIHallView.OnShow();
        // Opens the chat through the hall as a player would. The test never opens it again, so the
        // later reconnection has to happen by itself.
        UIHallView.Instance!.Jump(HallTab.Team);
        online.WaitUntil(() => Chat is { IsConnected: true, IsLoaded: true });
        Chat.SendMessg("before");
        online.WaitUntil(() => IsTextSent("before"));

        online.StopServices();
        // Waits until the loss is noticed. Otherwise the wait for a connection below could succeed
        // with the old one.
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
    public void ChatStaysAtTheLatestMessageWhenARewardAppearsAboveIt()
    {
        // Uses samples and a fixed clock, so no services are involved.
        using var game = new TestGame(clock: static () => Wednesday);
        HallTeam.ShowTeamPage(game.Driver.Host, HallTeam.SampleTeams[0]);
        Chat.FillWithSamples(extraCount: 20);
        // FindAll returns a separate list, so claiming can change the chat's messages during the
        // loop.
        foreach (var gift in Chat.GetVisibleMessages().FindAll(static info => info.IsClaimable)) Chat.Claim(gift);
        var teamView = UIHallView.Instance!.Descendants<UIOwnTeamView>().Single();
        var chat = teamView.Descendants<ListView<ChatMessage>>().Single();
        teamView.Open();
        game.Driver.FinishTransitions();
        float height = chat.Height;
        Assert.True(IsAtEnd());

        teamView.ShowRank(8);
        game.Driver.RunSeconds(1);
        // Makes sure that the reward really took space from the list; otherwise staying at the end
        // would prove nothing.
        Assert.True(chat.Height < height);
        Assert.True(IsAtEnd());
        Receive(CreateText("3", "Good night!"));
        game.Driver.RunSeconds(1);
        Assert.True(IsAtEnd());

        // If the player has scrolled further up, the list keeps its position.
        chat.ScrollTo(new Vector2(0, chat.ScrollRange.Y - 900));
        // Hides the reward again, so the list regains its old height, while the distance of 900 to
        // the end must not change.
        teamView.ShowRank(-1);
        game.Driver.RunSeconds(1);
        Assert.Equal(height, chat.Height);
        Assert.Equal(900, DistanceToEnd());

        // Rounded, because scroll positions are fractions and the test compares with exactly 900.
        float DistanceToEnd() => MathF.Round(chat.ScrollRange.Y - chat.Scroll.Y);

        // Only an empty margin lies below the last message.
        bool IsAtEnd() => DistanceToEnd() <= chat.Margin;
    }

    [Fact]
    public void ReusedChatRowShowsNothingOfTheOldMessage()
    {
        using var game = new TestGame();
        game.StartUp();
        TeamChat.Instance.FillWithSamples(extraCount: 12);
        // Rows are created for one kind of message, so only messages of the same kind can follow
        // each other in a row.
        var messagesByKind = Chat.GetVisibleMessages().GroupBy(ChatMessage.KindOf);
        // Tries every ordered pair within a kind, including a message with itself: three messages
        // give nine pairs.
        foreach (var messages in messagesByKind)
            foreach (var oldMessage in messages)
                foreach (var newMessage in messages)
                {
                    var reusedRow = ChatMessage.Create(messages.Key);
                    reusedRow.InitMessage(oldMessage);
                    reusedRow.InitMessage(newMessage);
                    var newRow = ChatMessage.Create(messages.Key);
                    newRow.InitMessage(newMessage);
                    // Compares the two rows node by node, including hidden ones. A text, sprite,
                    // transparency or active state left over from the old message makes the
                    // sequences differ, as does an extra child.
                    Assert.Equal(ContentOf(newRow), ContentOf(reusedRow));
                }

        // Returns everything that a row shows.
        static IEnumerable<object> ContentOf(Node node) =>
            [(node.Active, (node as RectNode)?.Alpha, (node as Label)?.Text, (node as Image)?.Sprite), .. node.Children.SelectMany(ContentOf)];
    }
}
