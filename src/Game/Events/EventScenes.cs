using System.Globalization;

namespace Tumbletray.Game;

/// <summary>For picture scenes: a game in which one event has begun yesterday and lasts two more days, and nothing else happens.</summary>
static class EventScenes
{
    public static void Begin(Host host, KXCOPSNode node, Action then)
    {
        GameStart.Skip(host);
        GuideModel.Instance.SkipGuide();
        List<ScheduleConfigDB> entries = [.. KXOPSMgr.Instance.Entries.Where(entry => entry.Node == node.ToString() || entry.Node == "")];
        foreach (var entry in entries.Where(static entry => entry.Node != ""))
        {
            (entry.Every, entry.Lasts) = ("14d", "3d");
            entry.From = VanteoSdkManager.Instance.GetNowDateTime().AddDays(-1).ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);
        }
        KXOPSMgr.Instance.Use(entries);
        VanteoSdkManager.Instance.BackHomeAndInitData();
        UserModel.Instance.SetLevel(40, then);
    }
}
