namespace Tumbletray.Sdk;

public enum SocketState
{
    Disconnected = 0,
    Connecting = 1,
    Connected = 2,
}

/// <summary>Hears how the connection to the team is. Called on the main thread.</summary>
public interface ConnectStateListener
{
    void onStartConnect();

    void onConnected();

    void onConnectFailed(int code, string msg);

    /// <summary>Not called when the game closes the connection itself.</summary>
    void onDisconnected(int code);
}

/// <summary>Hears what becomes of own messages and what others write. Called on the main thread.</summary>
public interface MessageListener
{
    void onStartSend(QZMessage msg);

    /// <summary>May still come after a failure: then the answer was late.</summary>
    void onSendSuccess(QZMessage msg);

    /// <summary>Once for each message, with one of the codes of <see cref="SendFailure"/>.</summary>
    void onSendFailed(QZMessage msg, int code, string errorInfo);

    void onReceived(QZMessage msg);

    /// <summary>Somebody has helped the player.</summary>
    void onResponseHelp(string msgid, string fid, int count);

    /// <summary>Somebody has joined a small team.</summary>
    void onResponseJoinTeam(string msgid, string teamtid, string fid);
}

public static class SendFailure
{
    public const int TimeOut = 103;
    public const int NotConnected = 104;

    /// <summary>A text that is empty or longer than <see cref="SocketConfigs.MSG_CONTENT_MAX_LENGTH"/>. It isn't stored.</summary>
    public const int BadText = 105;

    /// <summary>Too long for the line.</summary>
    public const int TooLong = 304;
}
