using Tumbletray.Levels;

string assets = args.Length > 1 ? args[1] : "content/Assets";
switch (args.FirstOrDefault())
{
    case "make":
        LevelMaker.Write(new LevelGenerator(new Models(assets)), assets);
        return 0;
    case "simulate":
        new Trial(new Models(assets)).Report();
        return 0;
    default:
        Console.Error.WriteLine("""
            make [ASSETS]       writes all levels and boxes; a build does so by itself
            simulate [ASSETS]   lets a simulated player try them and tells how it went
            """);
        return 1;
}
