namespace Tumbletray.Game.Tests;

/// <summary>This test takes longer than all others. It has a class of its own because the tests of a class run one after another.</summary>
public class JourneyTests
{
    [Fact]
    public void NewPlayerCanPlayThroughThirtyLevels() => Journey.Play(30);
}
