namespace Tumbletray.Game;

/// <summary>How records lie in the preference store: JSON, encrypted.</summary>
static class SavedText
{
    static MVCManager Settings => MVCManager.Instance;

    public static string From<D>(D record) => AESUtil.Encrypt(JsonUtil.ToJson(record), Settings.AesIv, Settings.AesKey);

    /// <summary>Null when there is none. One that can't be read is set aside and costs only itself.</summary>
    public static D? Read<D>(string key) where D : class
    {
        var store = Host.Current.Store;
        if (store.GetString(key) is not { Length: > 0 } text) return null;
        var settings = Settings;
        try
        {
            return JsonUtil.FormatJson<D>(AESUtil.Decrypt(text, settings.AesIv, settings.AesKey));
        }
        catch (Exception e)
        {
            store.SetAside(key, e);
            return null;
        }
    }
}
