namespace Tumbletray.Sdk;

public enum SocketState
{
    Disconnected = 0,
    Connecting = 1,
    Connected = 2,
}

/// <summary>Called on the main thread when the state of the connection to the team changes.</summary>
public interface ConnectStateListener
{
    void onStartConnect();

    void onConnected();

    /// <param name="code">304 if the player isn't logged in or has no team, 204 if the service can't be reached.</param>
    void onConnectFailed(int code, string msg);

    /// <summary>Called when the connection is lost, but not when the game closes it.</summary>
    /// <param name="code">Always 0.</param>
    void onDisconnected(int code);
}

/// <summary>Called on the main thread for messages that the player sends or receives.</summary>
public interface MessageListener
{
    void onStartSend(QZMessage msg);

    /// <summary>
    /// Called when the service has acknowledged a message. If that happens late, <see cref="onSendFailed"/> was called before.
    /// </summary>
    void onSendSuccess(QZMessage msg);

    /// <summary>Called at most once each time a message is sent, with one of the codes of <see cref="SendFailure"/>.</summary>
    void onSendFailed(QZMessage msg, int code, string errorInfo);

    void onReceived(QZMessage msg);

    /// <summary>
    /// Called when another member has answered a help request in the team's chat. The request can be the player's own or anybody else's.
    /// </summary>
    /// <param name="messageId">The id of the help request.</param>
    /// <param name="helperId">The user id of the helper.</param>
    /// <param name="count">The amount of help, for example the number of lives.</param>
    void onResponseHelp(string messageId, string helperId, int count);

    /// <summary>Called when a player has joined a squad.</summary>
    /// <param name="messageId">The id of the invitation.</param>
    /// <param name="inviterId">The user id of the inviter.</param>
    /// <param name="joinerId">The user id of the player who has joined.</param>
    void onResponseJoinTeam(string messageId, string inviterId, string joinerId);
}

public static class SendFailure
{
    public const int TimeOut = 103;
    public const int NotConnected = 104;

    /// <summary>The text is empty or longer than <see cref="SocketConfigs.MSG_CONTENT_MAX_LENGTH"/>. The message isn't stored.</summary>
    public const int BadText = 105;

    /// <summary>The message is too long for the connection.</summary>
    public const int TooLong = 304;
}
