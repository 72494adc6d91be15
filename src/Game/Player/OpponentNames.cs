namespace Tumbletray.Game;

/// <summary>A table row with a name for an invented opponent.</summary>
public class UserNameConfigDB
{
    /// <summary>The name itself.</summary>
    public string DefaultID { get; set; } = "";
}

/// <summary>The table of names for invented opponents in events.</summary>
public sealed class UserController : BaseController<UserController> // alias OpponentNames
{
    List<UserNameConfigDB> nameRows = [];

    public void LoadUserNameConfigDB() => LoadTable<List<UserNameConfigDB>>("UserNameConfig.json", table => nameRows = table);

    /// <summary>Returns a random name.</summary>
    public string GetUserName()
    {
        string name = nameRows.PickRandom()?.DefaultID ?? "";
        // The log says: "Name of the player".
        DebugLog.Log("玩家名：" + name);
        return name;
    }

    /// <summary>
    /// Returns up to <paramref name="count"/> different names in random order, without the name in <paramref name="excludedName"/>.
    /// </summary>
    public List<string> GetuserNames(int count, string excludedName)
    {
        string[] names = [.. nameRows.Select(row => row.DefaultID).Distinct().Where(name => name != excludedName)];
        Host.Current.Random.Shuffle(names);
        return [.. names.Take(count)];
    }
}
