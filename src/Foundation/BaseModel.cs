namespace Tumbletray.Game;

/// <summary>
/// The base class for a feature's state: a record of type <typeparamref name="TData"/> that is saved and read again after a restart.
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
/// Other code reaches the model through <c>DiaryModel.Instance</c>. Change <see cref="Data"/> in place, then call
/// <see cref="SaveData"/> as often as you like: the record is written once, at the end of the frame. The names of the model
/// and of the record's public members are part of the saved data, so they must never change.
/// </summary>
public abstract class BaseModel<TModel, TData> : Singleton<TModel>, IModel
    where TModel : BaseModel<TModel, TData>, new() where TData : class, new()
{
    protected TData? localData;
    bool isInitialising;

    /// <summary>The record, which is read at the first access. Inside <see cref="NewRecord"/> it is still null.</summary>
    public TData Data
    {
        get
        {
            if (localData is null && !isInitialising) Init();
            return localData!;
        }
    }

    /// <summary>The key under which the record is saved. With an empty key it isn't saved.</summary>
    public virtual string GetLocalDataKey() => typeof(TModel).Name;

    /// <summary>Creates the record of a new player. Override it for other initial values.</summary>
    protected virtual TData NewRecord() => new();

    /// <summary>
    /// Called after the record was read, and possibly again later. Creates a new record if there was none. Override it to repair records of
    /// older versions.
    /// </summary>
    public virtual void InitData()
    {
        if (localData is not null) return;
        localData = NewRecord();
        SaveData();
    }

    /// <summary>Reads the record if necessary, then calls <see cref="InitData"/>.</summary>
    public void Init()
    {
        isInitialising = true;
        try
        {
            if (GetLocalDataKey() is { Length: > 0 } key) localData ??= SavedText.Load<TData>(key);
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
        Host.Current.Store.SetString(key, ToSavedText);
    }

    /// <summary>Called each time the record is saved.</summary>
    protected virtual void BeforeSave()
    {
    }

    string ToSavedText() => SavedText.Serialize(localData!);
}

/// <summary>The non-generic interface of all models.</summary>
public interface IModel
{
    void Init();
}
