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
    protected static void LoadTable<TTable>(string name, Action<TTable> store) where TTable : class
    {
        var counter = GameController.Instance.loadingMgr;
        counter.NeedConfig();
        Host.Current.Catalogue.LoadFile("Assets/Res/Config/JsonCnf/" + name, Parse, loading =>
        {
            if (loading.Result is TTable table) Guarded.Run("tables", store, table);
            counter.LoadDoneOne();
        });

        static TTable Parse(byte[] file) => JsonUtil.FormatJson<TTable>(Encoding.UTF8.GetString(file));
    }

    private protected override void Begin() => Init();
}
