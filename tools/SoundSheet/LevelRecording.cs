using Tumbletray.Game;

namespace Tumbletray.Tools;

/// <summary>Records the sound of a level from its start to the win, and prints how loud the music, picks, merges and the win are.</summary>
static class LevelRecording
{
    /// <summary>How long a loudness is measured, in seconds.</summary>
    const float MeasuredSeconds = 0.25f;

    public static void Write(string folder, int number)
    {
        using var host = new Host(new() { Seed = 1, Audio = new(GameSounds.All) });
        var recorder = new Recorder();
        GameStart.StartWithoutLoadingScreen(host);
        // The game runs faster than real time, so its music has to be ready before the level starts.
        _ = GameSounds.All[$"bg_music_in{number % 3}"].Samples;
        TutorialModel.Instance.SkipAll();
        host.World.Add(new Node("Recorder") { Components = [recorder] });
        UserModel.Instance.SetLevel(number, RunningLevel.StartAttempt);
        var driver = new Driver(host);
        driver.RunUntil(() => RunningLevel.Instance.CanPickObjects && host.Physics.AllAsleep);
        bool isWon = new LevelPlayer(driver) { TapInterval = 0.8f }.Play();
        driver.RunSeconds(5);
        WaveFile.Write(Path.Combine(folder, $"level-{number}.wav"), [.. recorder.Samples.Select(static sample => (short)(sample * short.MaxValue))]);

        Console.WriteLine($"level {number}, {(isWon ? "won" : "lost")}, {recorder.Samples.Count / 2f / Tone.SampleRate:0} s");
        PrintLoudness("music alone", recorder.MusicOnly);
        PrintLoudness("picks", recorder.StartsOf("select_mode_fly"));
        PrintLoudness("merges", recorder.StartsOf("Merge0"));
        PrintLoudness("the win", recorder.StartsOf("win."));

        void PrintLoudness(string title, IEnumerable<int> starts)
        {
            float[] loudness = [.. starts.Select(start => Loudness(recorder.Samples, start)).Order()];
            if (loudness.Length == 0) return;
            float median = loudness[loudness.Length / 2];
            Console.WriteLine($"{title,-12} {median,6:0.0} dB, {loudness[0]:0.0} to {loudness[^1]:0.0} ({loudness.Length})");
        }
    }

    static float Loudness(List<float> samples, int start)
    {
        double sum = 0;
        int count = Math.Min(2 * (int)(MeasuredSeconds * Tone.SampleRate), samples.Count - start);
        for (int i = 0; i < count; i++) sum += samples[start + i] * samples[start + i];
        return 10 * MathF.Log10(MathF.Max((float)(sum / Math.Max(count, 1)), 1e-10f));
    }

    /// <summary>Records the sound of each frame.</summary>
    sealed class Recorder : Component
    {
        readonly List<(string Name, int Start)> effects = [];
        string[] previousEffects = [];
        int framesWithoutEffects;

        public List<float> Samples { get; } = [];

        /// <summary>The samples at which nothing but music was playing.</summary>
        public List<int> MusicOnly { get; } = [];

        /// <summary>Returns the samples at which effects with this prefix began.</summary>
        public IEnumerable<int> StartsOf(string prefix) =>
            effects.Where(effect => effect.Name.StartsWith(prefix, StringComparison.Ordinal)).Select(static effect => effect.Start);

        protected override void OnUpdate()
        {
            var audio = Host.Current.Audio;
            float[] frame = new float[2 * (int)(Host.Current.Clock.RealDelta * Tone.SampleRate)];
            string[] latestEffects = [.. audio.RequestedEffects];
            // The audio player remembers only the latest effects. Those that it already had in the last frame aren't new.
            int old = Math.Min(latestEffects.Length, previousEffects.Length);
            while (!previousEffects.AsSpan(^old..).SequenceEqual(latestEffects.AsSpan(..old))) old--;
            foreach (string name in latestEffects[old..]) effects.Add((name, Samples.Count));
            previousEffects = latestEffects;
            framesWithoutEffects = audio.IsPlayingEffects ? 0 : framesWithoutEffects + 1;
            if (framesWithoutEffects > 0 && framesWithoutEffects % 30 == 0)
                MusicOnly.Add(Math.Max(Samples.Count - 2 * (int)(MeasuredSeconds * Tone.SampleRate), 0));
            audio.Record(frame);
            Samples.AddRange(frame);
        }
    }
}
