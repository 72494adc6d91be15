using System.Security.Cryptography;

namespace Tumbletray.Game;

/// <summary>
/// The player's ids. They are random, created on first use and then kept. Only <see cref="Id"/> and <see cref="GetOnlineKey"/> are used at
/// present.
/// </summary>
public static class PlayerData
{
    const int KeyLength = 20, IdLength = 12;
    const string IdCharacters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";

    /// <summary>The same id as <see cref="GetUID"/>.</summary>
    public static string GetUserID() => GetOrCreate("UserData/UserID", GetUID);

    public static string GetUID() => GetOrCreate("UserData/UID", () => RandomId(IdLength));

    /// <summary>The id by which leaderboards and teams know the player.</summary>
    public static string Id => GetOrCreate("UserData/GetADID", () => RandomId(IdLength));

    /// <summary>The secret by which the services recognise the player. Nobody else may see it.</summary>
    public static string GetOnlineKey() => GetOrCreate("UserData/OnlineKey", () => RandomId(KeyLength));

    public static string GetDeviceID() => GetOrCreate("UserData/DeviceID", () => RandomId(KeyLength));

    static string RandomId(int length) => $"{RandomNumberGenerator.GetString(IdCharacters, length)}{GameTime.Seconds}";

    static string GetOrCreate(string key, Func<string> create)
    {
        var store = Host.Current.Store;
        string id = store.GetString(key);
        if (!string.IsNullOrWhiteSpace(id)) return id;
        id = create();
        store.SetString(key, id);
        return id;
    }

    [Obsolete("Use Id")] public static string GetADID() => Id;
}
