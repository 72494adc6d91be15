namespace Tumbletray.Tools;

/// <summary>
/// Writes sounds as WAV files, draws their waveforms and spectra into one picture and prints their measurements: <c>dotnet run --project
/// tools/SoundSheet -- out/sounds [name ...]</c> A name may end in *. With <c>--level 12</c> instead of names, it records a whole level and
/// prints how loud its parts are.
/// </summary>
static class Program
{
    static int Main(string[] arguments)
    {
        if (arguments.Length == 0)
        {
            Console.Error.WriteLine("usage: SoundSheet folder [name ...]");
            return 1;
        }
        string folder = arguments[0];
        Directory.CreateDirectory(folder);
        if (arguments is [_, "--level", var level])
        {
            LevelRecording.Write(folder, int.Parse(level));
            return 0;
        }
        string[] patterns = arguments.Length == 1 ? ["*"] : arguments[1..];
        var sounds = GameSounds.All.Where(sound => patterns.Any(pattern => Matches(sound.Key, pattern)))
            .OrderBy(sound => sound.Key, StringComparer.OrdinalIgnoreCase).ToArray();
        if (sounds.Length == 0)
        {
            Console.Error.WriteLine($"no sound is called {string.Join(" or ", patterns)}");
            return 1;
        }

        Console.WriteLine($"{"",-28}{"seconds",8}{"loudness",9}{"peak",7}{"offset",9}{"start",8}{"end",8}{"seam",8}{"centre",8}{"highs",8}");
        var allMeasurements = new List<SoundMeasurements>();
        foreach (var (name, sound) in sounds)
        {
            var measurements = new SoundMeasurements(name, sound);
            allMeasurements.Add(measurements);
            Console.WriteLine(measurements);
            WaveFile.Write(Path.Combine(folder, name + ".wav"), sound.Samples);
        }
        Sheet.Draw(Path.Combine(folder, "sheet.png"), allMeasurements);
        return 0;
    }

    static bool Matches(string name, string pattern) => pattern.EndsWith('*')
        ? name.StartsWith(pattern[..^1], StringComparison.OrdinalIgnoreCase)
        : name.Equals(pattern, StringComparison.OrdinalIgnoreCase);
}
