using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

public class GameSoundTests
{
    [Fact]
    public void EverySoundIsHeardAndEndsSoftly()
    {
        var faults = GameSounds.All.AsParallel().Where(sound => !sound.Value.Loops && !IsWell(sound.Value)).Select(sound => sound.Key);
        Assert.Empty(faults);
    }

    static bool IsWell(Sound sound)
    {
        int[] levels = [.. sound.Samples.ToArray().Select(sample => Math.Abs((int)sample))];
        return sound.Seconds is > 0.03f and < 8 && levels.Max() > 3000 && levels[0] < 200 && levels[^1] < 200;
    }
}
