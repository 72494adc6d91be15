namespace Tumbletray.Game;

/// <summary>How records lie in the preference store: JSON, encrypted.</summary>
static class SavedText
{
    public static string From<D>(D record) =>
        AESUtil.Encrypt(JsonUtil.ToJson(record), MVCManager.Instance.AesIv, MVCManager.Instance.AesKey);

    /// <summary>Null when there is none. One that can't be read is set aside and costs only itself.</summary>
    public static D? Read<D>(string key) where D : class
    {
        // Without its settings the game must not touch a record.
        var settings = MVCManager.Instance;
        var store = Host.Current.Store;
        if (store.GetString(key) is not { Length: > 0 } text) return null;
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
