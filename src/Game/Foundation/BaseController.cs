using System.Text;

namespace Tumbletray.Game;

/// <summary>
/// Owns a feature's tables and rules. Derive from it and override what is needed; it is reached as
/// <c>MyController.Instance</c>.
/// </summary>
public abstract class BaseController<T> : Singleton<T> where T : BaseController<T>, new()
{
    /// <summary>Runs once, at the first use.</summary>
    public virtual void Init()
    {
    }

    /// <summary>
    /// Fetches one of the feature's tables; start-up waits for it. One that can't be read is logged and leaves the
    /// controller as it is. A table that needs another one first is fetched in that one's <paramref name="store"/>.
    /// </summary>
    protected static void LoadTable<TTable>(string name, Action<TTable> store) where TTable : class =>
        LoadTable(name, ReadTable<TTable>, store);

    /// <summary>The same for a file of another format. <paramref name="end"/> comes when it has arrived or failed.</summary>
    protected static void LoadTable<TTable>(string name, Func<byte[], TTable> parse, Action<TTable> store, Action? end = null) where TTable : class
    {
        var counter = GameController.Instance.loadingMgr;
        counter.NeedConfig();
        Host.Current.Catalogue.LoadFile("Assets/Res/Config/JsonCnf/" + name, parse, loading =>
        {
            if (loading.Result is TTable table) Guarded.Run("tables", store, table);
            counter.LoadDoneOne();
            end?.Invoke();
        });
    }

    protected static TTable ReadTable<TTable>(byte[] file) => JsonUtil.FormatOnce<TTable>(Encoding.UTF8.GetString(file));

    private protected override void Begin() => Init();
}
