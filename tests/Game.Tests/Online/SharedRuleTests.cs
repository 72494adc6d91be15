using Tumbletray.Services;

namespace Tumbletray.Game.Tests;

/// <summary>Tests numbers that both the game and the services have in their code.</summary>
public class SharedRuleTests
{
    [Fact]
    public void GameAndServicesHaveTheSameRules()
    {
        var skyRace = Assert.IsType<CloseRace>(Race.ForActivity("all_skyRace"));
        Assert.Equal(SkyRaceModel.MaxPassLv, skyRace.Goal);
        Assert.Equal(TeamBattleModel.MinMembers, TeamEvents.MinBattleMembers);
        Assert.Equal(TeamModel.unlockLevel, Bots.TeamUnlockLevel);
    }
}
