namespace Tumbletray.Game;

/// <summary>
/// Signing in with an account of another service. No such service can be reached from this machine, so players keep their local ids
/// (<see cref="PlayerData"/>) and are told that they miss nothing.
/// </summary>
public static class FirebaseAuth
{
    public static void LoginFB()
    {
        const string noAccountNeeded = "ID34901";
        // Remembers the player's wish, for a version of the game that has such a service.
        Host.Current.Store.SetString("FacebookLoginToken", "true");
        Log.Info("account", "Could not resolve all Firebase dependencies");
        UINoteView.OnShow(titleId: TextId.Account, textId: noAccountNeeded, picture: "key");
    }
}
