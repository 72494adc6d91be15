namespace Tumbletray.Game.Tests;

public class SeedTests
{
    /// <summary>Otherwise a failed run couldn't be reproduced.</summary>
    [Fact]
    public void SameSeedGivesTheSameGame()
    {
        var outcomes = ParallelEnumerable.Range(0, 4).Select(static _ => Journey.Play(3)).ToArray();
        Assert.Single(outcomes.Distinct());
    }
}
