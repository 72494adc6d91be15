/*
 * Renders named scenes to picture files. Main finds the scenes, reads the options and calls Draw
 * for each scene in turn, while a log handler notes the scenes in which an error was logged; these
 * decide the exit code. Draw builds the scene in a new host and window, runs frames up to each
 * picture and saves it. Normally a frame advances the game by a fixed sixtieth of a second and
 * waits for pending work. With --live, it follows the real clock and waits for nothing.
 */
using System.Diagnostics;
using System.Globalization;
using System.Reflection;
using System.Threading;
using System.Threading.Tasks;
using Tumbletray.Game;

namespace Tumbletray.Tools;

/// <summary>
/// Plays the real game up to a named scene and saves what its window shows: <c>dotnet run --project tools/Pictures -- shop --size 720x1440
/// --after 1.5 --count 4 --every 0.1</c>
/// </summary>
static class Program
{
    const string Usage = """
        usage: Pictures scene… [options]      writes out/scene.png (out/scene-1.png and so on for several in a row); fails when the game logs an error
          --out FILE      another file, or another folder
          --size WxH      window size in pixels (540x1080)
          --after SECONDS game time until the (first) picture (1)
          --count N       several pictures in a row, --every SECONDS apart (0.1)
          --rough         moving things as machines without a graphics card show them
          --live          as players see it: time is real, and no frame waits for pictures that take long (with a fresh XDG_CACHE_HOME
                          as at the very first start); names the pictures that were missing on the screen
          --times         prints how long frames take
        """;

    static int Main(string[] arguments)
    {
        string[] parts = ["Tumbletray.Engine", "Tumbletray.Art", "Tumbletray.Game", "Tumbletray.Features", "Tumbletray.Events"];
        // The assemblies are loaded by name because scenes are found by their attribute, and one
        // that is not loaded yet would not be searched.
        var scenes = PictureSceneAttribute.FindAll(parts.Select(Assembly.Load));
        var options = Options.Read(arguments);
        // Stays null both when all scenes are known and when the options can't be read. The
        // message below tells the two cases apart.
        string? unknown = options?.Scenes.FirstOrDefault(scene => !scenes.ContainsKey(scene));
        if (options is null || unknown is not null)
        {
            Console.Error.WriteLine(unknown is null ? Usage : $"no scene is called \"{unknown}\"");
            Console.Error.WriteLine($"scenes: {string.Join(" ", scenes.Keys)}");
            return 1;
        }
        // The log handler captures this variable, so it has to be set before each scene is drawn
        // for errors to count against the right one.
        string? current = null;
        var failed = new HashSet<string>();
        Log.Target.Threshold = LogLevel.Warning;
        Log.Target.LineWritten += line =>
        {
            if (line.Level == LogLevel.Error) failed.Add(current!);
        };
        foreach (string scene in options.Scenes)
        {
            current = scene;
            Draw(scene, scenes[scene], options);
        }
        if (failed.Count > 0 && options.Scenes.Count > 1) Console.Error.WriteLine($"failed: {string.Join(" ", failed)}");
        return failed.Count > 0 ? 1 : 0;
    }

    static void Draw(string scene, Action<Host> build, Options options)
    {
        // The virtual display ends with its last window, so each scene has to start it again.
        VirtualDisplay.StartIfNeeded();
        using var host = new Host(new() { Seed = 1, Audio = new(GameSounds.All) });
        // Declared after the host and therefore disposed before it.
        using var window = new Window(host, scene, (options.Width, options.Height));
        window.Drawer.WaitsForPictures = !options.Live;
        // Names each late picture once per scene, however many frames miss it.
        var latePictures = new HashSet<string>();
        window.Drawer.PictureMissed = sprite =>
        {
            if (latePictures.Add(sprite.Name)) Console.WriteLine($"late: {sprite.Name}");
        };
        build(host);

        var times = new List<double>();
        // This frame runs before the measurements start, so it is missing from the frame times and
        // from the processor time.
        window.RunFrame(1 / 60f);
        HallScenes.OpenHallBehindPopUp(host);
        var start = Work.Now;
        var saving = new List<Task>();
        long last = Stopwatch.GetTimestamp();
        for (int picture = 0; picture < options.Count; picture++)
        {
            float seconds = picture == 0 ? options.After : options.Every;
            // At least one frame runs before each picture, even with a time of 0. With --after 1.5
            // there are 90, and with --every 0.1 there are 6 between pictures.
            for (int frame = 0; frame < Math.Max(1, MathF.Round(seconds * 60)); frame++)
            {
                // Waits before the timestamp is taken, so waiting doesn't count as frame time.
                if (!options.Live) host.WaitForWork();
                long frameStart = Stopwatch.GetTimestamp();
                // In live mode, the step reaches back to the start of the previous frame. It
                // therefore includes the sleep and, after a picture, the time for capturing it.
                window.RunFrame(options.Live ? (float)Stopwatch.GetElapsedTime(last).TotalSeconds : 1 / 60f);
                last = frameStart;
                times.Add(Stopwatch.GetElapsedTime(frameStart).TotalMilliseconds);
                // Fills the frame up to a sixtieth of a second. A frame of 10 ms leaves 6.67 ms,
                // and the cast makes it sleep for 6. Longer frames don't sleep.
                if (options.Live && 1000 / 60.0 - times[^1] is > 0 and var remaining) Thread.Sleep((int)remaining);
            }
            var shown = window.Capture(!options.Rough);
            string file = options.File(scene, picture);
            // Saves on another thread, so that writing a file doesn't hold up live frames.
            // Otherwise the next line waits for it at once.
            saving.Add(Task.Run(() => shown.Save(file)));
            if (!options.Live) saving[^1].Wait();
            Console.WriteLine(file);
        }
        // Live pictures may still be in the making here. Waiting keeps the program from ending too
        // early and rethrows errors from saving.
        Task.WaitAll(saving);
        if (options.Times) Report(times, start);
    }

    static void Report(List<double> times, Work start)
    {
        // Taken first, so that the sorting below is not counted as work for the frames.
        var end = Work.Now;
        double main = end.MainThread - start.MainThread, all = end.AllThreads - start.AllThreads;
        double[] sorted = times.Order().ToArray();
        // Sorting loses the order of the frames, so IndexOf looks up the number of the frame.
        // Equal times all get the number of the first.
        var longest = sorted.TakeLast(3).Reverse()
            .Select(time => string.Create(CultureInfo.InvariantCulture, $"{time:0.0} ms (frame {times.IndexOf(time) + 1})"));
        // Both values are picked by position without interpolation: of 100 sorted times, those at
        // index 50 and 90.
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{sorted.Length} frames: median {sorted[sorted.Length / 2]:0.0} ms, nine of ten within {sorted[sorted.Length * 9 / 10]:0.0} ms"));
        Console.WriteLine($"longest {string.Join(", ", longest)}");
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"work for a frame: {main / times.Count:0.0} ms in the main thread, {all / times.Count:0.0} ms in all"));
    }

    /// <summary>The processor time in milliseconds. On a busy machine, it says more than the time that has passed.</summary>
    readonly record struct Work(double MainThread, double AllThreads)
    {
        public static Work Now
        {
            get
            {
                // A Process object caches what it has read, so each measurement gets a new one.
                using var process = Process.GetCurrentProcess();
                // Takes the thread with the lowest id for the main thread. On Linux, the main
                // thread's id equals the process id, and later threads normally get higher ones.
                var main = process.Threads.Cast<ProcessThread>().MinBy(thread => thread.Id)!;
                return new(main.TotalProcessorTime.TotalMilliseconds, process.TotalProcessorTime.TotalMilliseconds);
            }
        }
    }

    sealed record Options(IReadOnlyList<string> Scenes)
    {
        public string? Out { get; private set; }
        public int Width { get; private set; } = 540;
        public int Height { get; private set; } = 1080;
        public float After { get; private set; } = 1;
        public float Every { get; private set; } = 0.1f;
        public int Count { get; private set; } = 1;
        public bool Times { get; private set; }
        public bool Rough { get; private set; }
        public bool Live { get; private set; }

        public string File(string scene, int picture)
        {
            // A name with an extension is a file only for a single scene and if no folder has that
            // name. With two scenes, --out a.png is a folder that gets a.png/shop.png.
            bool isFile = Scenes.Count == 1 && Path.HasExtension(Out) && !Directory.Exists(Out);
            string file = isFile ? Out! : Path.Combine(Out ?? "out", scene + ".png");
            // Several pictures get numbers from 1 and always end in .png, whatever the extension
            // in --out.
            return Count == 1 ? file : Path.ChangeExtension(file, null) + $"-{picture + 1}.png";
        }

        public static Options? Read(string[] arguments)
        {
            // Scenes have to come before all options. A bare word after them ends up in the
            // default case and makes the result null.
            string[] scenes = [.. arguments.TakeWhile(static word => !word.StartsWith('-'))];
            if (scenes.Length == 0) return null;
            var options = new Options(scenes);
            try
            {
                for (int i = scenes.Length; i < arguments.Length; i++)
                {
                    // Options with a value move i on to it. If the value is missing, the index
                    // runs past the end, and the catch below turns that into null, as it does for
                    // a malformed number or a size without an x.
                    switch (arguments[i])
                    {
                        case "--out": options.Out = arguments[++i]; break;
                        case "--size":
                            string[] sides = arguments[++i].Split('x');
                            options.Width = int.Parse(sides[0], CultureInfo.InvariantCulture);
                            options.Height = int.Parse(sides[1], CultureInfo.InvariantCulture);
                            break;
                        case "--after": options.After = float.Parse(arguments[++i], CultureInfo.InvariantCulture); break;
                        case "--every": options.Every = float.Parse(arguments[++i], CultureInfo.InvariantCulture); break;
                        case "--count": options.Count = int.Parse(arguments[++i], CultureInfo.InvariantCulture); break;
                        case "--rough": options.Rough = true; break;
                        // Live pictures also switch on Rough, which Draw passes on to Capture.
                        case "--live": options.Live = options.Rough = true; break;
                        case "--times": options.Times = true; break;
                        default: return null;
                    }
                }
            }
            catch (Exception e) when (e is FormatException or IndexOutOfRangeException)
            {
                return null;
            }
            return options;
        }
    }
}
