/*
 * Plays scenes with one or two players and checks what the SDK and the services make of them
 * together. Each test starts services of its own in a new TestTown, which ends the games, stops
 * the services and deletes their folder when the test is over. In the team scenes, players enter,
 * found or join a team and then connect. Messages arrive on each game's own thread, so a test
 * waits for an entry in Talk or Heard before it goes on to what depends on it.
 */
using Com.Calvaro.Guild.P;
using Google.Protobuf;

namespace Tumbletray.Sdk.Tests;

/// <summary>Tests what the members of a team do together, against the real services.</summary>
public class TeamScenes
{
    [Fact]
    public void TeamMembersCanTalkHelpAndBeRemoved()
    {
        using var town = new TestTown();
        var (ann, ben) = (town.Enter("ann"), town.Enter("ben"));
        string team = ann.Found("Maple Menders");
        Assert.Equal(team, Assert.Single(ben.Ask<List<GuildInfo>>(call => QZGuildAgent.searchGuilds("menders", 1, 50, call)).Ok()).Id);
        // The join works although its code is 8001: Ben gets Ann's chat message below.
        Assert.Equal(8001, ben.Do(call => QZGuildAgent.apply2JoinGuild(team, "", call)).Code);
        ann.Connect();
        ben.Connect();

        ann.Say("Hello!");
        ben.Until(() => ben.Talk.Exists(message => message.content == "Hello!" && message.fid == "ann"));
        ann.Until(() => ann.Heard.Contains("sent Hello!"));
        ben.Run(() => QZGuildAgent.requestHelper(new QZHelpMessage(1, 5, "{\"userName\":\"BEN\"}")));
        ann.Until(() => ann.Talk.Exists(message => message is QZHelpMessage { Target: 5, ExtentInfo: "{\"userName\":\"BEN\"}" }));
        var request = ann.Get(() => ann.Talk.OfType<QZHelpMessage>().Single());
        ann.Do(call => QZGuildAgent.responseHelper(request, 2, call)).Ok();
        ben.Until(() => ben.Heard.Contains("ann helped 2"));
        var gift = Assert.Single(ben.Ask<List<GiftsMsg>>(QZGuildAgent.getGiftsMsgList).Ok());
        // The giver's name is in capitals because each test player sets its user name to its ID in
        // upper case.
        Assert.Equal(("ann", "ANN", 2, false), (gift.Fuid, gift.Funame, gift.Count, gift.HasCollected));
        ben.Do(call => QZGuildAgent.delMsg(gift.Id, call)).Ok();
        Assert.True(ben.Ask<List<GiftsMsg>>(QZGuildAgent.getGiftsMsgList).Value is null or []);
        // Ann gave 2 of the 5 lives asked for, so the request reads "2 of 5" in both histories.
        foreach (var player in new[] { ann, ben }) Assert.Equal(["Hello!", "2 of 5"], player.History().Select(Answered.Line));

        var member = ann.Ask<List<Player>>(call => QZGuildAgent.getAllMembersWithGuild(team, call)).Ok().Single(member => member.UserId == "ben");
        // From here on Ben leads the team. He initializes again before he removes Ann, and she
        // does so afterwards, before her own state is checked.
        ann.Do(call => QZGuildAgent.transferGuild(member, call)).Ok();
        Assert.False(ann.Get(QZGuildAgent.isManager));
        ben.Do(QZGuildAgent.startGuildInit).Ok();
        ann.Talk.Clear();
        ben.Do(call => QZGuildAgent.kickoutFromGuild(new Player { UserId = "ann", GuildId = team }, call)).Ok();
        ann.Until(() => ann.Talk.Exists(message => message is QZSystemMessage { Type: MsgTypes.MSG_REMOVE_MEMBER, SetUserid: "ann" }));
        ann.Do(QZGuildAgent.startGuildInit).Ok();
        Assert.False(ann.Get(QZGuildAgent.isGuildMember));
        Assert.Null(ann.Get(QZGuildAgent.getMyGuild));
    }

    [Fact]
    public void NewTeamGetsMembersAndLivesAndKeepsItsMessages()
    {
        using var town = new TestTown();
        var ann = town.Enter("ann");
        string team = ann.Found("Maple Menders");
        // All members of the next hour join at once, and only a connected player gets the messages about it.
        ann.Connect();
        town.Clock.Offset += TimeSpan.FromHours(1);
        ann.Say("Anybody here?");
        ann.Until(() => ann.Talk.Exists(message => message is QZSystemMessage { Type: MsgTypes.MSG_NEW_MEMBER }));
        // Ann counts too, so three or four others have joined.
        Assert.InRange(ann.Ask<List<Player>>(call => QZGuildAgent.getAllMembersWithGuild(team, call)).Ok().Count, 4, 5);
        ann.Run(() => QZGuildAgent.requestHelper(new QZHelpMessage(2, 5, "")));
        // The first "sent " belongs to the chat message, the second to the request for lives.
        ann.Until(() => ann.Heard.Count(line => line.StartsWith("sent ")) == 2);
        for (int lives = 1; lives <= 5; lives++)
        {
            // Lives come as the clock advances: five steps of 90 seconds, 450 in all, must bring
            // the target of 5. The condition uses >= because more than one life may have arrived
            // in a step.
            town.Clock.Offset += TimeSpan.FromSeconds(90);
            ann.Until(() => ann.Heard.Count(line => line.EndsWith(" helped 1")) >= lives);
        }
        Assert.Equal(5, ann.Ask<List<GiftsMsg>>(QZGuildAgent.getGiftsMsgList).Ok().Sum(gift => gift.Count));

        var said = ann.History().Select(message => message.messageid).ToList();
        // Return ends the game and enters again with the same data folder. The services then
        // restart with the same data file and the same clock object, so the hour and the 450
        // seconds stay passed.
        ann = town.Return(ann);
        town.Close();
        town.Open();
        Assert.Equal(team, ann.Get(QZGuildAgent.getMyGuild)?.Id);
        // Take leaves out whatever came after the IDs were saved. The same check after connecting
        // shows that catching up neither repeats nor reorders messages.
        Assert.Equal(said, ann.History().Select(message => message.messageid).Take(said.Count));
        ann.Connect();
        Assert.Equal(said, ann.History().Select(message => message.messageid).Take(said.Count));
    }

    [Fact]
    public void MissedMessagesArriveOnceEvenIfNewOnesComeMeanwhile()
    {
        using var town = new TestTown();
        var (ann, ben) = (town.Enter("ann"), town.Enter("ben"));
        ben.Do(call => QZGuildAgent.apply2JoinGuild(ann.Found("Maple Menders"), "", call)).Ok();
        foreach (var player in new[] { ann, ben }) player.Connect();
        ben.Run(() => QZGuildAgent.requestHelper(new QZHelpMessage(1, 5, "")));
        ann.Until(() => ann.Talk.Count > 0);
        // Ben's game has loaded the request before it goes offline, so the help he misses has to
        // change a message he already has.
        Assert.Single(ben.History());
        ben.Run(QZGuildAgent.closeConnection);
        ann.Do(call => QZGuildAgent.responseHelper((QZHelpMessage)ann.Talk[0], 1, call)).Ok();
        ann.Say("Missed");
        // Without this wait, "Missed" could reach the service after Ben is back and arrive live.
        ann.Until(() => ann.Heard.Contains("sent Missed"));

        ben.Connect();
        // One life given while Ben was away and one now make the "2 of 5" below.
        ann.Do(call => QZGuildAgent.responseHelper((QZHelpMessage)ann.Talk[0], 1, call)).Ok();
        ann.Say("Live");
        ben.Until(() => ben.Talk.Exists(message => message.content == "Live"));
        // The second round shows that loading again doesn't add the fetched messages twice.
        for (int i = 0; i < 2; i++) Assert.Equal(["2 of 5", "Missed", "Live"], ben.History().Select(Answered.Line));
        Assert.Equal(["2 of 5", "Missed", "Live"], ann.History().Select(Answered.Line));
    }

    [Fact]
    public void DamagedMessageStoreIsRefilledFromTheService()
    {
        using var town = new TestTown();
        var ann = town.Enter("ann");
        ann.Found("Maple Menders");
        ann.Connect();
        ann.Say("Still here");
        ann.Until(() => ann.Heard.Contains("sent Still here"));
        Assert.Single(ann.History());
        // The game has to end before its file is overwritten. TestTown disposes this player again
        // later, which only joins a thread that has already ended.
        ann.Dispose();
        File.WriteAllText(Directory.GetFiles(town.FolderOf("ann"), "*.db", SearchOption.AllDirectories).Single(), "no database");
        ann = town.Enter("ann");
        // The first round has to refill the history, the second has to return it without
        // duplicates.
        for (int i = 0; i < 2; i++) Assert.Equal(["Still here"], ann.History().Select(Answered.Line));
    }

    [Fact]
    public void DeliveredMessageCountsAsSentEvenIfItsConfirmationWasLost()
    {
        using var town = new TestTown();
        var (ann, ben) = (town.Enter("ann"), town.Enter("ben"));
        ben.Do(call => QZGuildAgent.apply2JoinGuild(ann.Found("Maple Menders"), "", call)).Ok();
        foreach (var player in new[] { ann, ben }) player.Connect();
        // All of this runs in one go on Ann's game thread. While it waits for Ben, her game runs
        // no further frame and can't process the confirmation.
        ann.Run(() =>
        {
            QZGuildAgent.sendMessage(new QZMessage("Bye"));
            ben.Until(() => ben.Talk.Count > 0);
            // The connection closes before the service confirms the message.
            QZGuildAgent.closeConnection();
        });
        Assert.Contains("unsent 104 Bye", ann.Get(() => ann.Heard.ToArray()));
        ann.Connect();
        // After reconnecting, the message that was reported as unsent must turn into a sent one,
        // not appear a second time.
        Assert.Equal(MessageState.SEND_SUCCESS, Assert.Single(ann.History()).msgState);
    }

    [Fact]
    public void NothingIsLostWhenTheServicesStopAndRestart()
    {
        using var town = new TestTown();
        var (ann, ben) = (town.Enter("ann"), town.Enter("ben"));
        string team = ann.Found("Maple Menders");
        ben.Do(call => QZGuildAgent.apply2JoinGuild(team, "", call)).Ok();
        foreach (var player in new[] { ann, ben }) player.Connect();
        town.Close();
        foreach (var player in new[] { ann, ben }) player.Until(() => player.Heard.Contains("lost"));
        ann.Say("Into the dark");
        Assert.Contains("unsent 104 Into the dark", ann.Get(() => ann.Heard.ToArray()));
        Assert.Equal(Reply.NoAnswer, ben.Do(QZGuildAgent.quitGuild).Code);
        // A request without an answer must leave the membership as it was.
        Assert.True(ben.Get(QZGuildAgent.isGuildMember));
        Assert.Equal(["Into the dark"], ann.History().Select(Answered.Line));
        // Connect would wait for a connection that can't come about, so the attempt is started
        // directly.
        ann.Run(QZGuildAgent.startConnect);
        ann.Until(() => ann.Heard.Contains("failed 204"));

        town.Open();
        foreach (var player in new[] { ann, ben }) player.Connect();
        ann.Say("Back again");
        ben.Until(() => ben.Talk.Exists(message => message.content == "Back again"));
        ben.Do(QZGuildAgent.quitGuild).Ok();
        var members = ann.Ask<List<Player>>(call => QZGuildAgent.getAllMembersWithGuild(team, call)).Ok();
        Assert.Equal(["ann"], members.Select(member => member.UserId));
    }

    [Fact]
    public void GeneralHttpRequestsAreSignedAndAnswered()
    {
        using var town = new TestTown();
        var ann = town.Enter("ann");
        string address = $"{town.Address}v2/guild/user/info";
        byte[] wish = new GuildGetUserInfoRequest { UserId = "ann", AppKey = TestTown.Key }.ToByteArray();
        Reply Post(string key) => ann.Get<Reply>(done => HttpUtil.HttpPost(address, new() { [HttpUtil.AppKey] = key }, [.. wish], done));
        Reply Get(string url) => ann.Get<Reply>(done => HttpUtil.HttpGet(url, done));
        Assert.Equal("ANN", Player.Parser.ParseFrom(Post(TestTown.Key).Body).UserName);
        Assert.Equal((403, Reply.NoAnswer), (Post("another").Code, Post("").Code));
        // A text that isn't an address must still lead to an answer, or this call would wait until
        // its time is up.
        Assert.Equal((400, Reply.NoAnswer), (Get(address).Code, Get("no address").Code));
    }
}
