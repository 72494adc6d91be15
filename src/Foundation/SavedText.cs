using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>Reads and writes records as they are saved: as encrypted JSON.</summary>
static class SavedText
{
    public static string Serialize<T>(T record) =>
        AESUtil.Encrypt(JsonUtil.ToJson(record), AppSettings.Instance.AesIv, AppSettings.Instance.AesKey);

    /// <summary>
    /// Returns null if there is no record. Values that this version doesn't know are skipped. A record that can't be read at all is moved
    /// aside.
    /// </summary>
    public static T? Load<T>(string key) where T : class
    {
        // Throws if the settings are missing. Without their keys, every record would seem damaged and be moved aside.
        var settings = AppSettings.Instance;
        var store = Host.Current.Store;
        if (store.GetString(key) is not { Length: > 0 } text) return null;
        try
        {
            string json = AESUtil.Decrypt(text, settings.AesIv, settings.AesKey);
            try
            {
                return JsonUtil.FormatJson<T>(json);
            }
            catch (JsonException)
            {
                return JsonUtil.FormatTolerant<T>(json, (path, error) => Log.Warning("storage", $"{key} goes on without {path}: {error}"));
            }
        }
        catch (Exception e)
        {
            store.Quarantine(key, e);
            return null;
        }
    }
}
