using Tumbletray.Game;

namespace Tumbletray.Tools;

/// <summary>Records the sound of a level from its start to the win, and prints how loud the music, picks, merges and the win are.</summary>
static class LevelRecording
{
    const float Moment = 0.25f;

    public static void Write(string folder, int number)
    {
        using var host = new Host(new() { Seed = 1, Audio = new(GameSounds.All) });
        var recorder = new Recorder();
        GameStart.StartWithoutLoadingScreen(host);
        // The game runs faster than real time, so its music has to be ready before the level starts.
        _ = GameSounds.All[$"bg_music_in{number % 3}"].Samples;
        GuideModel.Instance.SkipGuide();
        host.World.Add(new Node("Recorder") { Components = [recorder] });
        UserModel.Instance.SetLevel(number, LevelGameContoller.Instance.Init);
        var driver = new Driver(host);
        driver.RunUntil(() => LevelGameContoller.Instance.IsCanClick && host.Physics.AllAsleep);
        bool isWon = new LevelPlayer(driver) { TapInterval = 0.8f }.Play();
        driver.RunSeconds(5);
        WaveFile.Write(Path.Combine(folder, $"level-{number}.wav"), [.. recorder.Samples.Select(static sample => (short)(sample * short.MaxValue))]);

        Console.WriteLine($"level {number}, {(isWon ? "won" : "lost")}, {recorder.Samples.Count / 2f / Tone.Rate:0} s");
        Tell("music alone", recorder.Quiet);
        foreach (var (what, name) in new[] { ("picks", "select_mode_fly"), ("merges", "Merge0"), ("the win", "win.") })
            Tell(what, recorder.Heard.Where(sound => sound.Name.StartsWith(name, StringComparison.Ordinal)).Select(static sound => sound.Sample));

        void Tell(string what, IEnumerable<int> moments)
        {
            float[] loudness = [.. moments.Select(from => Loudness(recorder.Samples, from)).Order()];
            if (loudness.Length == 0) return;
            Console.WriteLine($"{what,-12} {loudness[loudness.Length / 2],6:0.0} dB, {loudness[0]:0.0} to {loudness[^1]:0.0} ({loudness.Length})");
        }
    }

    static float Loudness(List<float> samples, int from)
    {
        double sum = 0;
        int count = Math.Min(2 * (int)(Moment * Tone.Rate), samples.Count - from);
        for (int i = 0; i < count; i++) sum += samples[from + i] * samples[from + i];
        return 10 * MathF.Log10(MathF.Max((float)(sum / Math.Max(count, 1)), 1e-10f));
    }

    /// <summary>Records the sound of each frame.</summary>
    sealed class Recorder : Component
    {
        string[] before = [];
        int quietFor;

        public List<float> Samples { get; } = [];

        /// <summary>The effects that were played, each with the sample at which it began.</summary>
        public List<(string Name, int Sample)> Heard { get; } = [];

        /// <summary>The samples at which nothing but music was playing.</summary>
        public List<int> Quiet { get; } = [];

        protected override void OnUpdate()
        {
            var audio = Host.Current.Audio;
            float[] frame = new float[2 * (int)(Host.Current.Clock.RealDelta * Tone.Rate)];
            string[] played = [.. audio.RequestedEffects];
            // The audio player remembers only the latest sounds. Those that it already had in the last frame aren't new.
            int old = Math.Min(played.Length, before.Length);
            while (!before.AsSpan(^old..).SequenceEqual(played.AsSpan(..old))) old--;
            foreach (string name in played[old..]) Heard.Add((name, Samples.Count));
            before = played;
            quietFor = audio.IsPlayingEffects ? 0 : quietFor + 1;
            if (quietFor > 0 && quietFor % 30 == 0) Quiet.Add(Math.Max(Samples.Count - 2 * (int)(Moment * Tone.Rate), 0));
            audio.Record(frame);
            Samples.AddRange(frame);
        }
    }
}
