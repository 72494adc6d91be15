using Com.Calvaro.Guild.P;

namespace Tumbletray.Sdk.Tests;

/// <summary>What players do together, through the real services.</summary>
public class TeamScenes
{
    [Fact]
    public void Two_players_meet_talk_help_and_part()
    {
        using var town = new TestTown();
        var (ann, ben) = (town.Enter("ann"), town.Enter("ben"));
        var team = Found(ann, "Maple Menders");
        Assert.Equal(team, Assert.Single(ben.Ask<List<GuildInfo>>(call => QZGuildAgent.searchGuilds("menders", 1, 50, call)).Ok()).Id);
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
        Assert.Equal(("ann", "ANN", 2, false), (gift.Fuid, gift.Funame, gift.Count, gift.HasCollected));
        ben.Do(call => QZGuildAgent.delMsg(gift.Id, call)).Ok();
        Assert.True(ben.Ask<List<GiftsMsg>>(QZGuildAgent.getGiftsMsgList).Result is null or []);
        foreach (var player in new[] { ann, ben }) Assert.Equal(["Hello!", "2 of 5"], player.History().Select(Line));

        var member = ann.Ask<List<Player>>(call => QZGuildAgent.getAllMembersWithGuild(team, call)).Ok().Single(member => member.UserId == "ben");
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

    static string Found(TestPlayer founder, string name)
    {
        founder.Do(call => QZGuildAgent.createGuild(name, "ui_gh_gicon_1", "", 31, "DE", "", GuildJoinModle.Public, call)).Ok();
        return founder.Get(QZGuildAgent.getMyGuild)!.Id;
    }

    static string Line(QZMessage message) => message is QZHelpMessage help ? $"{help.Received} of {help.Target}" : message.content;
}
