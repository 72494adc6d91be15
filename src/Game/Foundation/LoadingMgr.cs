namespace Tumbletray.Game;

/// <summary>
/// Counts start-up's steps. Whoever begins one says so with <see cref="NeedConfig"/> or <see cref="NeedModels"/> and
/// reports its end with <see cref="LoadDoneOne"/>, exactly once, also when it failed. What is loaded after start-up
/// changes nothing here.
/// </summary>
public sealed class LoadingMgr
{
    int needLoadCount, curConfigCount, curLoadCount;

    public bool _loadingDone { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public float _loadingRate => _loadingDone ? 1 : needLoadCount == 0 ? 0 : (float)curLoadCount / needLoadCount;

    /// <summary>One more table is on its way. A table that another one brings along is announced before that one ends.</summary>
    public void NeedConfig()
    {
        if (_loadingDone) return;
        curConfigCount++;
        needLoadCount++;
    }

    public void NeedModels(int count) => needLoadCount += count;

    public void LoadDoneOne()
    {
        if (_loadingDone) return;
        curLoadCount++;
        DebugLog.Log($"需要加载：{needLoadCount}-----加载了：{curLoadCount}");
        _loadingDone = curLoadCount >= needLoadCount;
        if (_loadingDone) DebugLog.Log($"加载完成：{needLoadCount}-----加载了：{curLoadCount}");
    }

    /// <summary>True when all tables have come or failed.</summary>
    public bool IsLoadConfig() => curLoadCount >= curConfigCount;
}
