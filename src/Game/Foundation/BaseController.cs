using static Tumbletray.Game.EventConter;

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

    public virtual void Reflash()
    {
    }

    public virtual void Start(params object[] param)
    {
    }

    public void RegEvent(object evn, ListenerDelegate call) => EventConter.Instance.Register(evn, call);

    public void UnRegEvent(object evn, ListenerDelegate call) => EventConter.Instance.UnRegister(evn, call);

    public void DesEvent(object evn) => EventConter.Instance.Destory(evn);

    private protected override void Begin() => Init();
}
