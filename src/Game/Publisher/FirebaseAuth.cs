namespace Tumbletray.Game;

/// <summary>
/// Playing under the account of another service. None can be reached from this machine: players stay who they are
/// (<see cref="PlayerData"/>), and hear that they miss nothing.
/// </summary>
public static class FirebaseAuth
{
    public static void LoginFB()
    {
        // Who has asked for it once will be asked to come in when there is such a service.
        Host.Current.Store.SetString("FacebookLoginToken", "true");
        Log.Info("account", "Could not resolve all Firebase dependencies");
        UINoteView.OnShow("ID34900", "ID34901", "key");
    }
}
