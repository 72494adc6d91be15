using System.Security.Cryptography;

namespace Tumbletray.Game;

/// <summary>The player's ids. They are created once and then kept. No account belongs to them.</summary>
public static class PlayerData
{
    const int AUTO_ID_LENGTH = 20, AUTO_UID_LENGTH = 12;
    const string AUTO_ID_ALPHABET = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";

    public static string GetUserID() => Kept("UserData/UserID", GetUID);

    public static string GetUID() => Kept("UserData/UID", () => Drawn(AUTO_UID_LENGTH));

    /// <summary>The id by which leaderboards and teams know the player.</summary>
    public static string GetADID() => Kept("UserData/GetADID", () => Drawn(AUTO_UID_LENGTH));

    /// <summary>The secret by which the services recognise the player. Nobody else may see it.</summary>
    public static string GetOnlineKey() => Kept("UserData/OnlineKey", () => Drawn(AUTO_ID_LENGTH));

    public static string GetDeviceID() => Kept("UserData/DeviceID", () => Drawn(AUTO_ID_LENGTH));

    static string Drawn(int length) => $"{RandomNumberGenerator.GetString(AUTO_ID_ALPHABET, length)}{GameTime.Seconds}";

    static string Kept(string key, Func<string> make)
    {
        var store = Host.Current.Store;
        string id = store.GetString(key);
        if (string.IsNullOrWhiteSpace(id)) store.SetString(key, id = make());
        return id;
    }
}
