namespace Tumbletray.Sdk;

/// <summary>Where the message socket is and how long things may take there, in milliseconds.</summary>
public sealed class SocketConfigs
{
    public const uint PACKAGE_TYPE_SIGN_IN = 1;
    public const uint PACKAGE_TYPE_HEARTBEAT = 3;
    public const uint PACKAGE_TYPE_MESSAGE = 4;
    public const uint PACKAGE_TYPE_MESSAGE_REPLY = 5;
    public const uint PACKAGE_TYPE_MESSAGE_ONE = 6;
    public const uint PACKAGE_TYPE_SYSTEM_MESSAGE = 100;

    /// <summary>Of a text, in characters.</summary>
    public const int MSG_CONTENT_MAX_LENGTH = 250;

    public string IP { get; set; } = "";

    public int PORT { get; set; } = 51319;

    /// <summary>Travels with every request and message.</summary>
    public int PlatformCode { get; set; } = 2;

    public int SOCKET_CONNECT_TIMEOUT { get; set; } = 15_000;

    public int MESSAGE_SEND_TIMEOUT { get; set; } = 15_000;

    public int HEARTBEAT_MESSAGE_DURATION { get; set; } = 60_000;

    /// <summary>After this long without a sign of life the connection counts as lost.</summary>
    public int HEARTBEAT_TIME_OUT { get; set; } = 180_000;
}
