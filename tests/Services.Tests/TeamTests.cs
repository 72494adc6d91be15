using System.Threading.Tasks;
using Com.Calvaro.Guild.P;

namespace Tumbletray.Services.Tests;

public class TeamTests
{
    const string Key = TestServices.Key;

    [Fact]
    public async Task ATeamIsFoundedFoundJoinedLedAndLeft()
    {
        await using var services = new TestServices();
        foreach (string? name in new[] { "ann", "ben", "cat" })
            Assert.Equal(200, await services.Do("/v2/guild/user/sync", new GuildSyncUserInfoRequest { AppKey = Key, UserId = name, Level = 40, Name = name.ToUpper(), Geo = "DE" }));

        var founded = await services.Get<GuildCreateResponse>("/v2/guild/create", new GuildCreateRequest { AppKey = Key, UserId = "ann", Name = "The Nutcrackers", Type = 1, Level = 31 });
        var found = await services.Get<GuildSearchGuildResponse>("/v2/guild/search", new GuildSearchGuildRequest { AppKey = Key, UserId = "ben", Keyword = "nutCRACK", Index = 1, Number = 50 });
        Assert.Equal(founded.GuildId, Assert.Single(found.Guild).Id);
        foreach (string? name in new[] { "ben", "cat" })
            Assert.Equal(200, await services.Do("/v2/guild/join", new GuildJoinRequest { AppKey = Key, UserId = name, GuildId = founded.GuildId }));
        Assert.Equal(200, await services.Do("/v2/guild/transfer", new GuildTransferRequest { AppKey = Key, GuildId = founded.GuildId, From = "ann", To = "ben" }));
        Assert.Equal(403, await services.Do("/v2/guild/kickout", new GuildKickoutRequest { AppKey = Key, GuildId = founded.GuildId, FromId = "ann", ToId = "cat" }));
        Assert.Equal(200, await services.Do("/v2/guild/kickout", new GuildKickoutRequest { AppKey = Key, GuildId = founded.GuildId, FromId = "ben", ToId = "ann" }));

        await services.Restart();
        var members = await services.Get<GuildGetMembersResponse>("/v2/guild/members", new GuildGetMembersRequest { AppKey = Key, GuildId = founded.GuildId });
        Assert.Equal([("ben", 2u), ("cat", 4u)], members.Member.Select(member => (member.UserId, member.Role)));
        var ann = await services.Get<Player>("/v2/guild/user/info", new GuildGetUserInfoRequest { AppKey = Key, UserId = "ann" });
        Assert.Equal((1u, "", "ANN", 40u), (ann.Role, ann.GuildId, ann.UserName, ann.Level));

        Assert.Equal(200, await services.Do("/v2/guild/quit", new GuildQuitRequest { AppKey = Key, UserId = "ben", GuildId = founded.GuildId }));
        Assert.Equal(200, await services.Do("/v2/guild/quit", new GuildQuitRequest { AppKey = Key, UserId = "cat", GuildId = founded.GuildId }));
        Assert.Equal(721, await services.Do("/v2/guild/info", new GuildGetInfoRequest { AppKey = Key, GuildId = founded.GuildId }));
    }
}
