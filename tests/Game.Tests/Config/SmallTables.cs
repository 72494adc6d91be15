namespace Tumbletray.Game.Tests;

/// <summary>A game that ships with the given tables only, such as <c>("LavaConfig", "[{WinPlayer: 5}]")</c>.</summary>
sealed class SmallTables : IDisposable
{
    readonly DirectoryInfo content = Directory.CreateTempSubdirectory("tumbletray-tables-");
    readonly Host host;

    public SmallTables(params (string Name, string Json)[] tables)
    {
        Log.Target = new(usesConsole: false);
        string folder = content.CreateSubdirectory("Assets/Res/Config/JsonCnf").FullName;
        foreach (var (name, json) in tables) File.WriteAllText(Path.Combine(folder, name + ".json"), json);
        File.Copy(Path.Combine(TableTests.Content, "settings.json"), Path.Combine(content.FullName, "settings.json"));
        host = new(new() { ContentFolder = content.FullName });
    }

    /// <summary>Runs the given loaders and waits until their tables are loaded. Missing tables stay empty.</summary>
    public void Load(params Action[] loaders)
    {
        foreach (var load in loaders) load();
        Assert.True(new Driver(host).RunUntil(GameController.Instance.loadingMgr.IsLoadConfig));
    }

    public void Dispose()
    {
        host.Dispose();
        content.Delete(recursive: true);
    }
}
