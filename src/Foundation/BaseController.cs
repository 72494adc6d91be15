using System.Text;

namespace Tumbletray.Game;

/// <summary>
/// The base class for a feature's tables and rules. Other code reaches a controller through <c>MyController.Instance</c>.
/// </summary>
public abstract class BaseController<T> : Singleton<T> where T : BaseController<T>, new()
{
    /// <summary>The folder of the tables that are shipped with the game, below the content folder.</summary>
    public const string TableFolder = "Assets/Res/Config/JsonCnf/";

    /// <summary>Called once, when the controller is first used.</summary>
    public virtual void Init()
    {
    }

    /// <summary>
    /// Loads one of the feature's tables; start-up waits for it. If the table can't be read, the error is logged and
    /// <paramref name="onLoaded"/> isn't called. A table that depends on another one must be loaded in the <paramref name="onLoaded"/>
    /// callback of that one.
    /// </summary>
    protected static void LoadTable<TTable>(string name, Action<TTable> onLoaded) where TTable : class =>
        LoadTable(name, ReadTable<TTable>, onLoaded);

    /// <summary>
    /// Loads a table from a file in any format, which <paramref name="parse"/> reads. <paramref name="onEnded"/> is called when the file
    /// has been loaded or has failed.
    /// </summary>
    protected static void LoadTable<TTable>(string name, Func<byte[], TTable> parse, Action<TTable> onLoaded, Action? onEnded = null) where TTable : class
    {
        var progress = Host.Current.Service<LoadingMgr>();
        progress.AnnounceTable();
        Host.Current.Assets.LoadFile(TableFolder + name, parse, loading =>
        {
            if (loading.Result is TTable table) Guarded.Run("tables", onLoaded, table);
            progress.LoadDoneOne();
            onEnded?.Invoke();
        });
    }

    protected static TTable ReadTable<TTable>(byte[] file) => JsonUtil.FormatTable<TTable>(Encoding.UTF8.GetString(file));

    private protected override void OnFirstUse() => Init();
}
