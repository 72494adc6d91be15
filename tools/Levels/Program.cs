/*
 * Runs one command per call: the first argument picks it, the second is the assets folder, and the
 * rest belong to the command. Making levels passes a generator built on the catalogue to the
 * writer, while the other commands pass the catalogue to a Trial, which reports. An unknown or
 * absent command prints the usage to the error stream and returns 1.
 */
using Tumbletray.Engine;
using Tumbletray.Levels;

// The log messages of hundreds of games would bury the result.
Log.Target.Threshold = LogLevel.Error;
string assets = args.Length > 1 ? args[1] : "content/Assets";
switch (args.FirstOrDefault())
{
    case "make":
        LevelWriter.Write(new LevelGenerator(new ObjectCatalogue(assets)), assets);
        return 0;
    case "simulate":
        new Trial(new ObjectCatalogue(assets)).Report();
        return 0;
    case "play":
        // Numbers are read up to the word "eased", which has to be the last argument to take
        // effect: "play A 100 1 50 eased" gives 100, 1, 50 and true.
        int[] numbers = [.. args.Skip(2).TakeWhile(static word => word != "eased").Select(int.Parse)];
        new Trial(new ObjectCatalogue(assets)).ReportReal(assets, numbers[0], numbers[1], numbers[2], args[^1] == "eased");
        return 0;
    case "sample":
        new Trial(new ObjectCatalogue(assets)).ReportSamples(assets, int.Parse(args[2]), int.Parse(args[3]));
        return 0;
    case "dig":
        new Trial(new ObjectCatalogue(assets)).ReportDepth(assets, int.Parse(args[2]), [.. args.Skip(3).Select(int.Parse)]);
        return 0;
    default:
        Console.Error.WriteLine("""
            make [ASSETS]       writes all levels and boxes; a build does so by itself
            simulate [ASSETS]   lets a simulated player try them and tells how it went
            play ASSETS GAMES FIRST LAST [eased]
                                lets the player play GAMES games on the game's own board, spread over the levels from FIRST to LAST
            sample ASSETS GAMES SEED
                                lets the player play boards of all kinds without a clock, to fit Difficulty.cs again
            dig ASSETS BOARDS LEVEL…
                                tells how much of these levels' heaps is buried, whole and partly taken
            """);
        return 1;
}
