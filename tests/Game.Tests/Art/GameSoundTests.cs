/*
 * Renders the sounds of the game and checks their samples: effects must be loud enough, of
 * sensible length and quiet at both ends, while looping tunes only have to be loud enough and
 * belong to a known place.
 */
using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

public class GameSoundTests
{
    [Fact]
    public void EverySoundEffectIsAudibleAndStartsAndEndsSoftly()
    {
        var badSounds = GameSounds.All.AsParallel().Where(sound => !sound.Value.Loops && !IsAudibleAndSoftAtBothEnds(sound.Value)).Select(sound => sound.Key);
        Assert.Empty(badSounds);
    }

    /// <summary>A mistake in the notes, or in the name of a place, would only be noticed as silence.</summary>
    [Fact]
    public void EveryTuneIsAudibleAndBelongsToAnExistingPlace()
    {
        const string prefix = "place_";
        var tunes = GameSounds.All.Where(sound => sound.Value.Loops).ToArray();
        var places = tunes.Select(tune => tune.Key).Where(name => name.StartsWith(prefix, StringComparison.Ordinal)).Select(name => name[prefix.Length..]);
        // Several names may share one tune, which is then rendered and released only once.
        var silentTunes = tunes.DistinctBy(tune => tune.Value).AsParallel().Where(tune => !IsAudible(tune.Value)).Select(tune => tune.Key);
        // Only one direction is checked: a place without its own tune is allowed.
        Assert.Empty(places.Except(Sceneries.Names));
        Assert.Empty(silentTunes);

        static bool IsAudible(Sound tune)
        {
            bool isLoud = tune.Samples.ToArray().Max(sample => Math.Abs((int)sample)) > 3000;
            tune.ReleaseSamples();
            return isLoud;
        }
    }

    static bool IsAudibleAndSoftAtBothEnds(Sound sound)
    {
        // Widening to int comes first because Math.Abs throws for the lowest value of a narrow
        // type, such as -32768 in 16 bits.
        int[] levels = [.. sound.Samples.ToArray().Select(sample => Math.Abs((int)sample))];
        bool isAudible = sound.Seconds is > 0.03f and < 8 && levels.Max() > 3000;
        bool isSoftAtBothEnds = levels[0] < 200 && levels[^1] < 200;
        return isAudible && isSoftAtBothEnds;
    }
}
