namespace Tumbletray.Game;

/// <summary>
/// Owns a feature's state: a record of type <typeparamref name="D"/> that is saved and there again after a restart.
/// <code>
/// public class DiaryModel : BaseModel&lt;DiaryModel, DiaryData&gt;
/// {
///     public void Write(string page)
///     {
///         Data.Pages.Add(page);
///         SaveData();
///     }
/// }
/// </code>
/// Others call <c>DiaryModel.Instance</c>. Change <see cref="Data"/> in place, then call <see cref="SaveData"/>, as often
/// as you like: the record is written once, at the frame's end. It is saved under the model's name, and all of its public
/// members under theirs: none of these may ever change.
/// </summary>
public abstract class BaseModel<T, D> : Singleton<T>, IModel where T : BaseModel<T, D>, new() where D : class, new()
{
    protected D? localData;
    bool isInitialising;

    /// <summary>Read when first asked for. Inside <see cref="NewRecord"/> it is still null.</summary>
    public D Data
    {
        get
        {
            if (localData is null && !isInitialising) Init();
            return localData!;
        }
    }

    /// <summary>The name that the record is saved under; with an empty one it is forgotten with the game.</summary>
    public virtual string GetLocalDataKey() => typeof(T).Name;

    /// <summary>The first record of a new player. Override it to start with other values.</summary>
    protected virtual D NewRecord() => new();

    /// <summary>Brings the record into shape after it was read; may run again later. Override it to mend old ones.</summary>
    public virtual void InitData()
    {
        if (localData is not null) return;
        localData = NewRecord();
        SaveData();
    }

    /// <summary>Reads the record if that hasn't happened yet, then brings it into shape.</summary>
    public void Init()
    {
        isInitialising = true;
        try
        {
            if (GetLocalDataKey() is { Length: > 0 } key) localData ??= SavedText.Read<D>(key);
            InitData();
        }
        finally
        {
            isInitialising = false;
        }
    }

    public void SaveData()
    {
        string key = GetLocalDataKey();
        if (key == "") return;
        if (localData is null)
        {
            Log.Error("model", $"local data is null, key: {key}");
            return;
        }
        BeforeSave();
        Host.Current.Store.SetString(key, Write);
    }

    /// <summary>For what has to change whenever this record is saved.</summary>
    protected virtual void BeforeSave()
    {
    }

    string Write() => SavedText.From(localData!);
}

/// <summary>What start-up needs to know of a model.</summary>
public interface IModel
{
    void Init();
}
