using Newtonsoft.Json;

namespace Tumbletray.Game;

/// <summary>
/// A document store in the cloud. Writing reports a code, 0 for success, and a message. Reading reports them only if it fails.
/// </summary>
public interface CloudDao
{
    void save(string path, string doc, string json, Action<int, string>? onDone);

    /// <summary>Updates only the members that the JSON contains.</summary>
    void upd(string path, string doc, string json, Action<int, string>? onDone);

    void Get<T>(string path, string doc, Action<T?> onLoaded, Action<int, string>? onFailed);
}

/// <summary>
/// Like a <see cref="BaseModel{TModel, TData}"/>, but with a second copy of the record in the cloud store <see cref="AppSettings.cloudDao"/>. Without
/// a cloud store the record exists only on this machine, and synchronising it reports the code -1. No feature uses this at present.
/// </summary>
public abstract class BaseService<TService, TData> : Singleton<TService>
    where TService : BaseService<TService, TData>, new() where TData : class
{
    const string NoCloudStore = "is not dao", NoRecord = "is not data";

    public TData? Data { get; set; }
    public string CloudPath { get; set; } = "";
    public string CloudDoc { get; set; } = "";

    /// <summary>A part of the save key that distinguishes several records of the same type.</summary>
    public string LocalDataOtherKey { get; set; } = "Default";

    public abstract void Init();

    /// <summary>Creates the first record.</summary>
    public abstract void InitData();

    /// <summary>Reads the record that is saved on this machine, unless there is one in memory already.</summary>
    public void GetLocalData() => Data ??= SavedText.Load<TData>(Key);

    public void SaveLocalData()
    {
        if (Data is { } data) Host.Current.Store.SetString(Key, () => SavedText.Serialize(data));
    }

    /// <summary>Replaces the record with its copy from the cloud.</summary>
    public void SyncCloudAndLocal(Action<int, string>? onDone = null)
    {
        if (Cloud is not { } cloud) onDone?.Invoke(-1, NoCloudStore);
        else cloud.Get<TData>(CloudPath, CloudDoc, data =>
        {
            Data = data;
            if (data is null) onDone?.Invoke(-1, NoRecord);
            else onDone?.Invoke(0, "OK");
        }, onDone);
    }

    /// <summary>Replaces the copy in the cloud with the record.</summary>
    public void SyncLocalAndCloud(Action<int, string>? onDone = null)
    {
        if (Cloud is { } cloud) cloud.save(CloudPath, CloudDoc, JsonUtil.ToJson(Data), onDone);
        else onDone?.Invoke(-1, NoCloudStore);
    }

    /// <summary>Updates the given members, here and in the cloud store if there is one.</summary>
    public void Upd(Dictionary<string, object> data, Action<int, string>? onDone = null)
    {
        if (Data is null)
        {
            onDone?.Invoke(-1, NoRecord);
            return;
        }
        string json = JsonUtil.ToJson(data);
        JsonConvert.PopulateObject(json, Data);
        SaveLocalData();
        if (Cloud is { } cloud) cloud.upd(CloudPath, CloudDoc, json, onDone);
        else onDone?.Invoke(0, "Ok");
    }

    string Key => $"{typeof(TData).Name}_{LocalDataOtherKey}";

    CloudDao? Cloud => CloudPath != "" && CloudDoc != "" ? AppSettings.Instance.cloudDao : null;

    private protected override void OnFirstUse()
    {
        GetLocalData();
        // With a cloud store, the record may exist there already.
        if (Data is null && AppSettings.Instance.cloudDao is null)
        {
            InitData();
            SaveLocalData();
        }
        Init();
    }
}
