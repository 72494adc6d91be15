namespace Tumbletray.Game;

/// <summary>For picture scenes: a game in which one event has begun yesterday and lasts two more days.</summary>
static class EventScenes
{
    public static void Begin(Host host, KXCOPSNode node, Action then, ScheduleConfigDB? like = null)
    {
        GameStart.Skip(host);
        var entry = like ?? new ScheduleConfigDB();
        (entry.Id, entry.Node, entry.Every, entry.Lasts) = ("scene", node.ToString(), "14d", "3d");
        entry.From = VanteoSdkManager.Instance.GetNowDateTime().AddDays(-1).ToString("yyyy-MM-dd HH:mm", System.Globalization.CultureInfo.InvariantCulture);
        KXOPSMgr.Instance.Use([entry]);
        VanteoSdkManager.Instance.BackHomeAndInitData();
        UserModel.Instance.SetLevel(40, then);
    }
}
