namespace Tumbletray.Game;

/// <summary>
/// Counts the steps of start-up. Announce each step with <see cref="NeedConfig"/> or <see cref="NeedModels"/>, and report its end exactly
/// once with <see cref="LoadDoneOne"/>, even if it failed. Whatever is loaded after start-up isn't counted.
/// </summary>
public sealed class LoadingMgr
{
    int needLoadCount, curConfigCount, curLoadCount;

    public bool _loadingDone { get; private set; }

    /// <summary>The progress of start-up, from 0 to 1.</summary>
    public float _loadingRate
    {
        get
        {
            if (_loadingDone) return 1;
            return needLoadCount == 0 ? 0 : (float)curLoadCount / needLoadCount;
        }
    }

    /// <summary>
    /// Announces one more table. A table that is loaded after another one must be announced before that one is reported as done.
    /// </summary>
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
        // The log says how many steps there are, and how many are done.
        DebugLog.Log($"需要加载：{needLoadCount}-----加载了：{curLoadCount}");
        _loadingDone = curLoadCount >= needLoadCount;
        // The log says that loading is done.
        if (_loadingDone) DebugLog.Log($"加载完成：{needLoadCount}-----加载了：{curLoadCount}");
    }

    /// <summary>Whether all tables have been loaded or have failed.</summary>
    public bool IsLoadConfig() => curLoadCount >= curConfigCount;
}
