namespace Tumbletray.Sdk;

/// <summary>The address of the message socket, its package types and its time limits in milliseconds.</summary>
public sealed class SocketConfigs
{
    public const uint PACKAGE_TYPE_SIGN_IN = 1;
    public const uint PACKAGE_TYPE_HEARTBEAT = 3;

    /// <summary>A message to the whole team.</summary>
    public const uint PACKAGE_TYPE_MESSAGE = 4;

    /// <summary>The service's confirmation that it has stored a message.</summary>
    public const uint PACKAGE_TYPE_MESSAGE_REPLY = 5;

    /// <summary>A message to one player.</summary>
    public const uint PACKAGE_TYPE_MESSAGE_ONE = 6;

    public const uint PACKAGE_TYPE_SYSTEM_MESSAGE = 100;

    /// <summary>The maximum length of a text message, in characters.</summary>
    public const int MSG_CONTENT_MAX_LENGTH = 250;

    public string IP { get; set; } = "";

    public int PORT { get; set; } = 51319;

    /// <summary>Identifies the platform in every request and message.</summary>
    public int PlatformCode { get; set; } = 2;

    public int SOCKET_CONNECT_TIMEOUT { get; set; } = 15_000;

    public int MESSAGE_SEND_TIMEOUT { get; set; } = 15_000;

    /// <summary>The interval between heartbeats.</summary>
    public int HEARTBEAT_MESSAGE_DURATION { get; set; } = 60_000;

    /// <summary>The connection counts as lost if nothing arrives for this long.</summary>
    public int HEARTBEAT_TIME_OUT { get; set; } = 180_000;
}
