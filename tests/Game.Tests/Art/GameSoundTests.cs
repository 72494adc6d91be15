using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

public class GameSoundTests
{
    [Fact]
    public void EverySoundEffectIsAudibleAndStartsAndEndsSoftly()
    {
        var faults = GameSounds.All.AsParallel().Where(sound => !sound.Value.Loops && !IsWell(sound.Value)).Select(sound => sound.Key);
        Assert.Empty(faults);
    }

    /// <summary>A mistake in the notes, or in the name of a place, would only be noticed as silence.</summary>
    [Fact]
    public void EveryTuneIsAudibleAndBelongsToAnExistingPlace()
    {
        var tunes = GameSounds.All.Where(sound => sound.Value.Loops).ToArray();
        Assert.DoesNotContain(tunes, tune => tune.Key.StartsWith("place_", StringComparison.Ordinal) && !Sceneries.Names.Contains(tune.Key["place_".Length..]));
        Assert.Empty(tunes.DistinctBy(tune => tune.Value).AsParallel().Where(tune => !IsHeard(tune.Value)).Select(tune => tune.Key));

        static bool IsHeard(Sound tune)
        {
            bool isLoud = tune.Samples.ToArray().Max(sample => Math.Abs((int)sample)) > 3000;
            tune.ReleaseSamples();
            return isLoud;
        }
    }

    static bool IsWell(Sound sound)
    {
        int[] levels = [.. sound.Samples.ToArray().Select(sample => Math.Abs((int)sample))];
        return sound.Seconds is > 0.03f and < 8 && levels.Max() > 3000 && levels[0] < 200 && levels[^1] < 200;
    }
}
