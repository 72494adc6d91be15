/*
 * Follows a team through chat, requests for lives, changes of leader, lost connections and
 * restarts. Players join a team first and then connect; after that, chat messages collect in
 * Messages, and lines such as "sent Hello!" or "lost" in Events. As answers and messages arrive on
 * their own time, the tests wait for such a line or message before the next step that depends on
 * it. Histories are loaded repeatedly, since messages can come from the device or from the service
 * and must not get lost or doubled.
 */
using Com.Calvaro.Guild.P;
using Google.Protobuf;

namespace Tumbletray.Sdk.Tests;

/// <summary>Tests what the members of a team do together, against the real services.</summary>
public class TeamScenarios
{
    [Fact]
    public void TeamCanBeFoundAndItsMembersCanTalk()
    {
        using var backend = new TestBackend();
        var ann = backend.SignIn("ann");
        var ben = backend.SignIn("ben");
        string team = ann.CreateTeam("Maple Menders");
        // The search text is in lower case and only part of the name, so neither case nor the full
        // name may matter.
        var found = ben.Request<List<GuildInfo>>(done => QZGuildAgent.searchGuilds("menders", 1, 50, done));
        // The code matters here, not just the success: JOINED means that Ben is in the team at
        // once, without waiting for approval.
        var joined = ben.TryRequest(done => QZGuildAgent.apply2JoinGuild(team, "", done));
        Assert.Equal(team, Assert.Single(found).Id);
        Assert.Equal(GuildCode.JOINED, joined.Code);
        ann.Connect();
        ben.Connect();

        ann.Send("Hello!");
        ben.WaitUntil(() => ben.Messages.Exists(message => message.content == "Hello!" && message.fid == "ann"));
        ann.WaitUntil(() => ann.Events.Contains("sent Hello!"));
    }

    [Fact]
    public void LivesFromATeamMateArriveAsAGift()
    {
        const string card = "{\"userName\":\"BEN\"}";
        using var backend = new TestBackend();
        var (ann, ben) = backend.SignInTeammates();
        ann.Send("Hello!");
        // Waits for the confirmation, so that the greeting surely comes before Ben's request in
        // the chat lines compared at the end.
        ann.WaitUntil(() => ann.Events.Contains("sent Hello!"));

        // Ben asks for five lives and gets two from Ann.
        ben.Run(() => QZGuildAgent.requestHelper(new QZHelpMessage(1, 5, card)));
        ann.WaitUntil(() => ann.Messages.Exists(message => message is QZHelpMessage { Target: 5, ExtentInfo: card }));
        // Ann answers the copy of the request that reached her, because responseHelper takes the
        // message itself.
        var request = ann.Get(() => ann.Messages.OfType<QZHelpMessage>().Single());
        ann.Request(done => QZGuildAgent.responseHelper(request, 2, done));
        ben.WaitUntil(() => ben.Events.Contains("ann helped 2"));
        var gift = Assert.Single(ben.Request<List<GiftsMsg>>(QZGuildAgent.getGiftsMsgList));
        Assert.Equal("ann", gift.Fuid);
        Assert.Equal("ANN", gift.Funame);
        Assert.Equal(2, gift.Count);
        Assert.False(gift.HasCollected);
        ben.Request(done => QZGuildAgent.delMsg(gift.Id, done));
        // An empty list may arrive as null, so this asks for the whole result and treats null as
        // empty.
        var remainingGifts = ben.TryRequest<List<GiftsMsg>>(QZGuildAgent.getGiftsMsgList).Value;
        Assert.Empty(remainingGifts ?? []);
        // The request stays a single line in the chat: the two lives change its count to 2 of 5
        // and add no further line, for Ann and Ben alike.
        Assert.Equal(["Hello!", "2 of 5"], ann.LoadChatLines());
        Assert.Equal(["Hello!", "2 of 5"], ben.LoadChatLines());
    }

    [Fact]
    public void NewLeaderCanRemoveTheFormerOne()
    {
        using var backend = new TestBackend();
        var (ann, ben) = backend.SignInTeammates();
        string team = ann.Get(QZGuildAgent.getMyGuild)!.Id;
        var members = ann.Request<List<Player>>(done => QZGuildAgent.getAllMembersWithGuild(team, done));
        // The new leader is passed as the Player from the member list, not just as an id.
        ann.Request(done => QZGuildAgent.transferGuild(members.Single(member => member.UserId == "ben"), done));
        Assert.False(ann.Get(QZGuildAgent.isManager));
        // Ann's call made Ben the leader, so his game loads its team data again before he uses his
        // new rights.
        ben.Request(QZGuildAgent.startGuildInit);
        // Drops older messages, so that the wait below can end only with one that arrives from now
        // on.
        ann.Messages.Clear();
        ben.Request(done => QZGuildAgent.kickoutFromGuild(new Player { UserId = "ann", GuildId = team }, done));
        ann.WaitUntil(() => ann.Messages.Exists(message => message is QZSystemMessage { Type: MsgTypes.MSG_REMOVE_MEMBER, SetUserid: "ann" }));
        // After loading again, Ann's game must know neither a team nor a membership.
        ann.Request(QZGuildAgent.startGuildInit);
        Assert.False(ann.Get(QZGuildAgent.isGuildMember));
        Assert.Null(ann.Get(QZGuildAgent.getMyGuild));
    }

    [Fact]
    public void MemberWithTheHighestLevelLeadsTheTeamWhenItsLeaderLeaves()
    {
        using var backend = new TestBackend();
        var ann = backend.SignIn("ann");
        string team = ann.CreateTeam("Maple Menders");
        // Ben's level is just high enough for the team.
        foreach (var (name, level) in ((string, int)[])[("ben", 31), ("cat", 33), ("dan", 32)]) backend.SignIn(name, level).JoinTeam(team);
        // Cat has the highest level but was neither the first nor the last to join, so the order
        // of joining can't explain the result. Ann can still read the member list after leaving.
        ann.Request(QZGuildAgent.quitGuild);
        var members = ann.Request<List<Player>>(done => QZGuildAgent.getAllMembersWithGuild(team, done));
        Assert.Equal("cat", members.Single(member => member.Role == (uint)PlayerRole.GUILD_PRESIDENT).UserId);
    }

    [Fact]
    public void NewTeamGetsMembersAndLivesAndKeepsItsMessages()
    {
        using var backend = new TestBackend();
        var ann = backend.SignIn("ann");
        string team = ann.CreateTeam("Maple Menders");
        // All members of the next hour join at once, and only a connected player gets the messages about it.
        ann.Connect();
        backend.PassTime(TimeSpan.FromHours(1));
        ann.Send("Anybody here?");
        ann.WaitUntil(() => ann.Messages.Exists(message => message is QZSystemMessage { Type: MsgTypes.MSG_NEW_MEMBER }));
        var members = ann.Request<List<Player>>(done => QZGuildAgent.getAllMembersWithGuild(team, done));
        // Ann counts too, so three or four simulated members have joined within the hour.
        Assert.InRange(members.Count, 4, 5);

        ann.Run(() => QZGuildAgent.requestHelper(new QZHelpMessage(2, 5, "")));
        // Two confirmations are needed, for the chat text and for the request, before time moves
        // on.
        ann.WaitUntil(() => ann.Events.Count(line => line.StartsWith("sent ")) == 2);
        // Moves the clock by 90 seconds a round and waits until the number of helpers has caught
        // up. More than one may help in a round, hence "at least"; after five rounds, 450 seconds
        // have passed.
        for (int lives = 1; lives <= 5; lives++)
        {
            backend.PassTime(TimeSpan.FromSeconds(90));
            ann.WaitUntil(() => ann.Events.Count(line => line.EndsWith(" helped 1")) >= lives);
        }
        var gifts = ann.Request<List<GiftsMsg>>(QZGuildAgent.getGiftsMsgList);
        // Five gifts of one life fill the request for 5, and no more may be given.
        Assert.Equal(5, gifts.Sum(gift => gift.Count));

        // The game and the services are restarted. The messages come from the device, and after connecting also from the service.
        var messageIds = ann.LoadHistory().Select(message => message.messageid).ToList();
        // RestartGame returns a new player, so the variable must be replaced before the next step.
        ann = backend.RestartGame(ann);
        backend.Stop();
        backend.Start();
        Assert.Equal(team, ann.Get(QZGuildAgent.getMyGuild)?.Id);
        // New messages may follow, so only the beginning is compared: the same ids in the same
        // order. Before connecting, this shows that the device kept them; the same check after
        // connecting shows that none is doubled or moved.
        Assert.Equal(messageIds, ann.LoadHistory().Select(message => message.messageid).Take(messageIds.Count));
        ann.Connect();
        Assert.Equal(messageIds, ann.LoadHistory().Select(message => message.messageid).Take(messageIds.Count));
    }

    [Fact]
    public void MissedMessagesArriveOnceEvenIfNewOnesComeMeanwhile()
    {
        using var backend = new TestBackend();
        var (ann, ben) = backend.SignInTeammates();
        ben.Run(() => QZGuildAgent.requestHelper(new QZHelpMessage(1, 5, "")));
        ann.WaitUntil(() => ann.Messages.Count > 0);
        var request = (QZHelpMessage)ann.Messages[0];
        // Ben loads his history once before he goes offline, so his own request is already known
        // when the missed messages come later.
        Assert.Single(ben.LoadHistory());
        ben.Run(QZGuildAgent.closeConnection);
        // Ben is offline and misses this first life, the text after it and Cat's request.
        ann.Request(done => QZGuildAgent.responseHelper(request, 1, done));
        ann.Send("Missed");
        ann.WaitUntil(() => ann.Events.Contains("sent Missed"));
        var cat = backend.SignIn("cat");
        cat.JoinTeam(ann.Get(QZGuildAgent.getMyGuild)!.Id);
        cat.Connect();
        cat.Run(() => QZGuildAgent.requestHelper(new QZHelpMessage(1, 5, "")));
        ann.WaitUntil(() => ann.Messages.Exists(message => message.fid == "cat" && message is QZHelpMessage));
        var missedRequest = ann.Get(() => ann.Messages.OfType<QZHelpMessage>().Last());

        ben.Connect();
        // Ben is connected again but hasn't loaded his history, so he gets news about requests
        // whose earlier state he doesn't have. His own goes from 1 to 2 of 5, and Cat's, which he
        // has not seen, goes straight to 3 of 5.
        ann.Request(done => QZGuildAgent.responseHelper(request, 1, done));
        ann.Request(done => QZGuildAgent.responseHelper(missedRequest, 3, done));
        ann.Send("Live");
        ben.WaitUntil(() => ben.Messages.Exists(message => message.content == "Live"));
        // The second time, the messages come from the device.
        for (int i = 0; i < 2; i++) Assert.Equal(["2 of 5", "Missed", "3 of 5", "Live"], ben.LoadChatLines());
        Assert.Equal(["2 of 5", "Missed", "3 of 5", "Live"], ann.LoadChatLines());
    }

    [Fact]
    public void DamagedMessageStoreIsRefilledFromTheService()
    {
        using var backend = new TestBackend();
        var ann = backend.SignIn("ann");
        ann.CreateTeam("Maple Menders");
        ann.Connect();
        ann.Send("Still here");
        ann.WaitUntil(() => ann.Events.Contains("sent Still here"));
        Assert.Single(ann.LoadHistory());

        // Closes the player before the file is overwritten, so that the running game doesn't use
        // it any more.
        ann.Dispose();
        // Single makes sure that there is just one store; with several, the test could damage the
        // wrong one.
        string messageFile = Directory.GetFiles(backend.FolderOf("ann"), "*.db", SearchOption.AllDirectories).Single();
        File.WriteAllText(messageFile, "no database");
        ann = backend.SignIn("ann");
        // The text must come back although the store can't be read, and a second load must show it
        // once and not twice.
        for (int i = 0; i < 2; i++) Assert.Equal(["Still here"], ann.LoadChatLines());
    }

    [Fact]
    public void DeliveredMessageCountsAsSentEvenIfItsConfirmationWasLost()
    {
        using var backend = new TestBackend();
        var (ann, ben) = backend.SignInTeammates();
        // Sending, waiting and closing share one Run call, so no other step for Ann comes between
        // them. Ben's copy proves that the service had the message before the connection closed.
        ann.Run(() =>
        {
            QZGuildAgent.sendMessage(new QZMessage("Bye"));
            ben.WaitUntil(() => ben.Messages.Count > 0);
            // The connection closes before the service confirms the message.
            QZGuildAgent.closeConnection();
        });
        Assert.Contains("unsent 104 Bye", ann.EventsSoFar());
        ann.Connect();
        // The message was reported as unsent, but after connecting again the history must show it
        // as sent, and only once.
        Assert.Equal(MessageState.SEND_SUCCESS, Assert.Single(ann.LoadHistory()).msgState);
    }

    [Fact]
    public void NothingIsLostWhenTheServicesStopAndRestart()
    {
        using var backend = new TestBackend();
        var (ann, ben) = backend.SignInTeammates();
        string team = ann.Get(QZGuildAgent.getMyGuild)!.Id;
        backend.Stop();
        // Both games must have noticed the loss first; otherwise the next message could still go
        // to the old connection.
        ann.WaitUntil(() => ann.Events.Contains("lost"));
        ben.WaitUntil(() => ben.Events.Contains("lost"));
        ann.Send("Into the dark");
        var unanswered = ben.TryRequest(QZGuildAgent.quitGuild);
        Assert.Contains("unsent 104 Into the dark", ann.EventsSoFar());
        // A message that couldn't be sent stays visible to its sender.
        Assert.Equal(["Into the dark"], ann.LoadChatLines());
        Assert.Equal(Reply.NoAnswer, unanswered.Code);
        // Quitting got no answer, so Ben's game must not act as if he had left.
        Assert.True(ben.Get(QZGuildAgent.isGuildMember));
        ann.Run(QZGuildAgent.startConnect);
        ann.WaitUntil(() => ann.Events.Contains("failed 204"));

        backend.Start();
        ann.Connect();
        ben.Connect();
        ann.Send("Back again");
        ben.WaitUntil(() => ben.Messages.Exists(message => message.content == "Back again"));
        // The same call as before, now with the services running: this time Ben leaves, and only
        // Ann remains.
        ben.Request(QZGuildAgent.quitGuild);
        var members = ann.Request<List<Player>>(done => QZGuildAgent.getAllMembersWithGuild(team, done));
        Assert.Equal(["ann"], members.Select(member => member.UserId));
    }

    [Fact]
    public void GeneralHttpRequestsAreSignedAndAnswered()
    {
        using var backend = new TestBackend();
        var ann = backend.SignIn("ann");
        string address = $"{backend.Address}v2/guild/user/info";
        byte[] request = new GuildGetUserInfoRequest { UserId = "ann", AppKey = TestBackend.Key }.ToByteArray();
        // The body has the valid key in each post, and only the header changes. So the 403 for the
        // wrong key must come from the check of the header.
        var good = Post(TestBackend.Key);
        var wrongKey = Post("another");
        var noKey = Post("");
        var wrongMethod = Get(address);
        var noAddress = Get("no address");
        Assert.Equal("ANN", Player.Parser.ParseFrom(good.Body).UserName);
        Assert.Equal(403, wrongKey.Code);
        // Without a key the caller gets the code for no answer, not a refusal such as 403. Text
        // that is no address ends the same way and not with an exception.
        Assert.Equal(Reply.NoAnswer, noKey.Code);
        Assert.Equal(400, wrongMethod.Code);
        Assert.Equal(Reply.NoAnswer, noAddress.Code);

        // Spreads the bytes into a new collection for each call, so the posts start with the same
        // body whatever an earlier call did with its own.
        Reply Post(string key) => ann.GetAnswer<Reply>(done => HttpUtil.HttpPost(address, new() { [HttpUtil.AppKeyHeader] = key }, [.. request], done));
        Reply Get(string url) => ann.GetAnswer<Reply>(done => HttpUtil.HttpGet(url, done));
    }
}
