using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>How records lie in the preference store: JSON, encrypted.</summary>
static class SavedText
{
    public static string From<D>(D record) =>
        AESUtil.Encrypt(JsonUtil.ToJson(record), MVCManager.Instance.AesIv, MVCManager.Instance.AesKey);

    /// <summary>
    /// Null when there is none. A part that this version doesn't know costs only itself; a record that is no JSON is set aside.
    /// </summary>
    public static D? Read<D>(string key) where D : class
    {
        // Without its settings the game must not touch a record.
        var settings = MVCManager.Instance;
        var store = Host.Current.Store;
        if (store.GetString(key) is not { Length: > 0 } text) return null;
        try
        {
            string json = AESUtil.Decrypt(text, settings.AesIv, settings.AesKey);
            try
            {
                return JsonUtil.FormatJson<D>(json);
            }
            catch (JsonException)
            {
                return JsonUtil.FormatReadable<D>(json, (place, fault) => Log.Warning("storage", $"{key} goes on without {place}: {fault}"));
            }
        }
        catch (Exception e)
        {
            store.SetAside(key, e);
            return null;
        }
    }
}
