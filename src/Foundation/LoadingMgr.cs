namespace Tumbletray.Game;

/// <summary>
/// Counts the steps of start-up. Announce each step with <see cref="AnnounceTable"/> or <see cref="AnnounceSteps"/>, and report its end
/// exactly once with <see cref="LoadDoneOne"/>, even if it failed. Whatever is loaded after start-up isn't counted.
/// </summary>
public sealed class LoadingMgr
{
    int announcedSteps, announcedTables, endedSteps;

    /// <summary>Whether all steps have ended. This is final.</summary>
    public bool _loadingDone { get; private set; }

    /// <summary>The progress of start-up, from 0 to 1.</summary>
    public float _loadingRate
    {
        get
        {
            if (_loadingDone) return 1;
            return announcedSteps == 0 ? 0 : (float)endedSteps / announcedSteps;
        }
    }

    /// <summary>
    /// Announces one more table. A table that is loaded after another one must be announced before that one is reported as done.
    /// </summary>
    public void AnnounceTable()
    {
        if (_loadingDone) return;
        announcedTables++;
        announcedSteps++;
    }

    public void AnnounceSteps(int count) => announcedSteps += count;

    /// <summary>Reports the end of one step.</summary>
    public void LoadDoneOne()
    {
        if (_loadingDone) return;
        endedSteps++;
        // The log says how many steps there are, and how many are done.
        DebugLog.Log($"需要加载：{announcedSteps}-----加载了：{endedSteps}");
        _loadingDone = endedSteps >= announcedSteps;
        // The log says that loading is done.
        if (_loadingDone) DebugLog.Log($"加载完成：{announcedSteps}-----加载了：{endedSteps}");
    }

    /// <summary>Whether all tables have been loaded or have failed. No other step ends before that, so it is enough to count.</summary>
    public bool IsLoadConfig() => endedSteps >= announcedTables;
}
