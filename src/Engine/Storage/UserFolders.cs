namespace Tumbletray.Engine;

/// <summary>
/// The folders for a player's files. They are in the system's usual places. For a second player or a test, the environment variable
/// TUMBLETRAY_HOME can name one folder that holds them all. A folder is created when it is first used.
/// </summary>
public sealed class UserFolders
{
    readonly string data;
    readonly string cache;
    readonly string pictures;

    UserFolders(string data, string cache, string pictures)
    {
        this.data = data;
        this.cache = cache;
        this.pictures = pictures;
    }

    public string Data => EnsureExists(data);
    public string Cache => EnsureExists(cache);
    public string Pictures => EnsureExists(pictures);

    public static UserFolders ForGame(string game)
    {
        if (Environment.GetEnvironmentVariable(game.ToUpperInvariant() + "_HOME") is { Length: > 0 } home)
            return UnderFolder(home);
        return new UserFolders(
            Path.Combine(SystemFolder(Environment.SpecialFolder.LocalApplicationData), game),
            CacheOf(game),
            Path.Combine(SystemFolder(Environment.SpecialFolder.MyPictures), game));
    }

    public static UserFolders UnderFolder(string folder)
    {
        folder = Path.GetFullPath(folder);
        return new UserFolders(
            Path.Combine(folder, "data"), Path.Combine(folder, "cache"), Path.Combine(folder, "pictures"));
    }

    static string CacheOf(string game)
    {
        if (OperatingSystem.IsWindows())
            return Path.Combine(SystemFolder(Environment.SpecialFolder.LocalApplicationData), game, "Cache");
        string home = SystemFolder(Environment.SpecialFolder.UserProfile);
        if (OperatingSystem.IsMacOS()) return Path.Combine(home, "Library", "Caches", game);
        return Environment.GetEnvironmentVariable("XDG_CACHE_HOME") is { } cacheFolder && Path.IsPathRooted(cacheFolder)
            ? Path.Combine(cacheFolder, game)
            : Path.Combine(home, ".cache", game);
    }

    static string SystemFolder(Environment.SpecialFolder folder) =>
        Environment.GetFolderPath(folder, Environment.SpecialFolderOption.DoNotVerify);

    /// <summary>Creates the folder. A failure is only logged, and later writes fail as on a full disk.</summary>
    static string EnsureExists(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("storage", $"The folder {folder} can't be created: {e.Message}");
        }
        return folder;
    }
}
