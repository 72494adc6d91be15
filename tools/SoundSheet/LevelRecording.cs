using Tumbletray.Game;

namespace Tumbletray.Tools;

/// <summary>A level as it is heard, played from start to win, and how loud music, picks, merges and the win are in it.</summary>
static class LevelRecording
{
    const float Moment = 0.25f;

    public static void Write(string folder, int number)
    {
        using var host = new Host(new() { Seed = 1, Audio = new(GameSounds.All) });
        var recorder = new Recorder();
        GameStart.Skip(host);
        // The game is faster than the clock: its music has to be there before.
        _ = GameSounds.All[$"bg_music_in{number % 3}"].Samples;
        GuideModel.Instance.SkipGuide();
        host.World.Add(new Node("Recorder") { Components = [recorder] });
        UserModel.Instance.SetLevel(number, LevelGameContoller.Instance.Init);
        var driver = new Driver(host);
        driver.Until(() => LevelGameContoller.Instance.IsCanClick && host.Physics.AllAsleep);
        bool isWon = new LevelPlayer(driver) { Pace = 0.8f }.Play();
        driver.Seconds(5);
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

    /// <summary>Takes what is heard in each frame.</summary>
    sealed class Recorder : Component
    {
        string[] before = [];
        int quietFor;

        public List<float> Samples { get; } = [];

        /// <summary>What began where.</summary>
        public List<(string Name, int Sample)> Heard { get; } = [];

        /// <summary>Moments in which nothing but music plays.</summary>
        public List<int> Quiet { get; } = [];

        protected override void OnUpdate()
        {
            var audio = Host.Current.Audio;
            float[] frame = new float[2 * (int)(Host.Current.Clock.RealDelta * Tone.Rate)];
            string[] played = [.. audio.Played];
            // Only the latest are remembered: what they share with the last frame's isn't new.
            int old = Math.Min(played.Length, before.Length);
            while (!before.AsSpan(^old..).SequenceEqual(played.AsSpan(..old))) old--;
            foreach (string name in played[old..]) Heard.Add((name, Samples.Count));
            before = played;
            quietFor = audio.HasEffects ? 0 : quietFor + 1;
            if (quietFor > 0 && quietFor % 30 == 0) Quiet.Add(Math.Max(Samples.Count - 2 * (int)(Moment * Tone.Rate), 0));
            audio.Record(frame);
            Samples.AddRange(frame);
        }
    }
}
