/*
 * Times how long sounds take to produce their samples. Each is released before Samples is read,
 * because samples kept from an earlier round would leave nothing to measure.
 */
namespace Tumbletray.Tools;

class SoundEffectBenchmark() : Benchmark("sound effects, all of them", 5)
{
    public override void Run()
    {
        foreach (var sound in GameSounds.All.Values.Where(sound => !sound.Loops))
        {
            sound.ReleaseSamples();
            _ = sound.Samples;
        }
    }
}

class MusicBenchmark() : Benchmark("sound of the hall's music", 5)
{
    public override void Run()
    {
        var music = GameSounds.All["bg_music"];
        music.ReleaseSamples();
        _ = music.Samples;
    }
}
