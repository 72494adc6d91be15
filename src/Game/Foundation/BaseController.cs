using System.Text;

namespace Tumbletray.Game;

/// <summary>
/// The base class for a feature's tables and rules. Other code reaches a controller through <c>MyController.Instance</c>.
/// </summary>
public abstract class BaseController<T> : Singleton<T> where T : BaseController<T>, new()
{
    /// <summary>Called once, when the controller is first used.</summary>
    public virtual void Init()
    {
    }

    /// <summary>
    /// Loads one of the feature's tables; start-up waits for it. If the table can't be read, the error is logged and
    /// <paramref name="store"/> isn't called. A table that depends on another one must be loaded in the <paramref name="store"/> callback
    /// of that one.
    /// </summary>
    protected static void LoadTable<TTable>(string name, Action<TTable> store) where TTable : class =>
        LoadTable(name, ReadTable<TTable>, store);

    /// <summary>
    /// Loads a table from a file in any format, which <paramref name="parse"/> reads. <paramref name="end"/> is called when the file has
    /// been loaded or has failed.
    /// </summary>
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
