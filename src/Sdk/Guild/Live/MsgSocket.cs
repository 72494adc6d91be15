using System.Threading;
using System.Threading.Tasks;
using Com.Calvaro.Guild.P;
using Google.Protobuf;

namespace Tumbletray.Sdk;

/// <summary>
/// The live connection to the player's team. It signs in, sends heartbeats and detects a lost connection, but doesn't reconnect by itself.
/// Packages are sent and received in the background; everything else happens on the main thread.
/// </summary>
sealed partial class MsgSocket(MessageDao store) : IDisposable
{
    const int MaxAttempts = 3;

    /// <summary>How often the connection is checked, in milliseconds.</summary>
    const int CheckInterval = 1000;

    PackageConnection? connection;

    /// <summary>Goes up with each start and each stop. A connection attempt that belongs to an older session is cancelled.</summary>
    int sessionNumber;

    /// <summary>When a package last arrived and when the last heartbeat was sent, as tick counts.</summary>
    long lastReceiveTime, lastHeartbeatTime;

    public ConnectStateListener? ConnectListener { get; set; }

    public MessageListener? MessageListener { get; set; }

    public SocketState State { get; private set; }

    static GuildHandler Guild => GuildHandler.Instance;

    static SocketConfigs Configs => Guild.SocketConfigs;

    public void StartConnect()
    {
        Stop();
        if (!Guild.IsLoggedIn || !Guild.isGuildMember())
        {
            // The code in this text, 307, isn't the one that the listener gets.
            Guild.ReportError(GuildCode.EVEN_USER_ID, "StartConnect", "StartConnect userId is null! onConnectFailed 307");
            NotifyConnectListener(listener => listener.onConnectFailed(304, "current user is null or no guild!"));
            return;
        }
        State = SocketState.Connecting;
        NotifyConnectListener(listener => listener.onStartConnect());
        Connect(sessionNumber).Forget();
    }

    /// <summary>
    /// Asks the service for the address of its socket and connects. If the service doesn't answer, uses the last known address.
    /// </summary>
    async Task Connect(int session)
    {
        var configs = Configs;
        var http = Host.Current.Service<ServiceHttp>();
        var address = await Guild.GuildSocketInfo(Guild.getMyGuildId());
        if (session != sessionNumber) return;
        if (address.Value is { Host: not "" } info)
        {
            configs.IP = info.Host;
            configs.PORT = info.SocketPort;
        }
        for (int attempt = 0; attempt < MaxAttempts; attempt++)
        {
            try
            {
                var opening = Task.Run(() => PackageConnection.Open(http, configs.IP, configs.PORT, configs.SOCKET_CONNECT_TIMEOUT));
                var opened = await Host.Current.TrackWork(opening);
                if (session == sessionNumber) OnConnected(opened);
                else opened.Dispose();
                return;
            }
            catch (Exception e)
            {
                if (session != sessionNumber) return;
                Guild.ReportError(GuildCode.EVEN_SOCKET_ERROR, "startTcpConnection", $"{configs.IP}:{configs.PORT} can't be reached: {e.Message}");
            }
        }
        State = SocketState.Disconnected;
        NotifyConnectListener(listener => listener.onConnectFailed(204, "Can not connect to server"));
    }

    void OnConnected(PackageConnection opened)
    {
        connection = opened;
        State = SocketState.Connected;
        lastHeartbeatTime = Environment.TickCount64;
        lastReceiveTime = lastHeartbeatTime;
        // Until the missed messages are fetched, new ones must not move the start of the next history.
        ConnectionNumber++;
        newestMessageTime = 0;
        // If the team isn't known yet, the service soon ends the connection, because nobody has signed in.
        if (Guild.myGuild is { } guild)
            Send(SocketConfigs.PACKAGE_TYPE_SIGN_IN, new SignIn
            {
                AppKey = Guild.guildConfig?.Appkey ?? "", Platform = (uint)Configs.PlatformCode, GroupId = guild.Id, UserId = Guild.userId,
            });
        ReceivePackages(opened).Forget();
        MonitorConnection(opened).Forget();
        NotifyConnectListener(listener => listener.onConnected());
    }

    async Task ReceivePackages(PackageConnection opened)
    {
        // Limits the packages that a single frame has to handle.
        var limiter = new SemaphoreSlim(100);
        var mainThread = Host.Current.MainThread;
        try
        {
            await Task.Run(() => opened.SendAndReceive(async package =>
            {
                await limiter.WaitAsync();
                mainThread.Post(() =>
                {
                    limiter.Release();
                    if (connection == opened) Handle(package);
                });
            }));
        }
        catch (Exception e)
        {
            if (connection == opened) OnConnectionLost(e.Message);
        }
    }

    /// <summary>Sends heartbeats, and checks whether the service still answers.</summary>
    async Task MonitorConnection(PackageConnection opened)
    {
        while (true)
        {
            await Task.Delay(CheckInterval);
            if (connection != opened) return;
            long now = Environment.TickCount64;
            if (now - lastReceiveTime > Configs.HEARTBEAT_TIME_OUT)
            {
                OnConnectionLost("the service has been silent for too long");
                return;
            }
            FailOverdueMessages(now);
            if (now - lastHeartbeatTime < Configs.HEARTBEAT_MESSAGE_DURATION) continue;
            lastHeartbeatTime = now;
            opened.Send(new() { Type = SocketConfigs.PACKAGE_TYPE_HEARTBEAT });
        }
    }

    void OnConnectionLost(string reason)
    {
        Log.Warning("online", $"The connection to the team is lost: {reason}");
        Stop();
        NotifyConnectListener(listener => listener.onDisconnected(code: 0));
    }

    void Stop()
    {
        sessionNumber++;
        connection?.Dispose();
        connection = null;
        State = SocketState.Disconnected;
        FailAllMessages();
    }

    public void CloseConnection()
    {
        Stop();
        unacknowledged.Clear();
    }

    public void Dispose() => connection?.Dispose();

    void NotifyConnectListener(Action<ConnectStateListener> callback)
    {
        if (ConnectListener is { } listener) Guarded.Run("online", callback, listener);
    }

    void NotifyMessageListener(Action<MessageListener> callback)
    {
        if (MessageListener is { } listener) Guarded.Run("online", callback, listener);
    }

    bool Send(uint type, IMessage data) => connection?.Send(new() { Type = type, Data = data.ToByteString() }) == true;
}
