namespace Tumbletray.Game;

public static class Connection
{
    extension(Utility)
    {
        /// <summary>Whether the online services can be reached. If not, this closes the waiting screen.</summary>
        public static bool IsNetworkReachability()
        {
            if (GameController.Instance.netWorkState != NetWorkState.ConnectionLost) return true;
            // The log says that there is no connection.
            Log.Info("game", "当前网络异常");
            UIManager.Instance.CloseWait();
            return false;
        }
    }
}
