using System.Threading;
using System.Threading.Tasks;
using Com.Calvaro.Guild.P;
using Google.Protobuf;

namespace Tumbletray.Sdk;

/// <summary>
/// The live connection to the player's team. It signs in, sends heartbeats and detects a lost connection, but doesn't reconnect by itself.
/// Packages are sent and received in the background; everything else happens on the main thread.
/// </summary>
sealed partial class MsgSocket(MessageDao messageDao) : IDisposable
{
    const int Attempts = 3;
    const int TickLength = 1000;

    PackageLine? line;

    /// <summary>Counts starts and stops. A connection attempt with an older number is cancelled.</summary>
    int starts;

    long lastReceiveTime, lastHeartbeatTime;

    public ConnectStateListener? ConnectListener { get; set; }

    public MessageListener? MessageListener { get; set; }

    public SocketState State { get; private set; }

    static GuildHandler Player => GuildHandler.Instance;

    static SocketConfigs Configs => Player.SocketConfigs;

    public void StartConnect()
    {
        Stop();
        if (!Player.IsLoggedIn || !Player.isGuildMember())
        {
            Player.CallEven(GuildCode.EVEN_USER_ID, "StartConnect", "StartConnect userId is null! onConnectFailed 307");
            TellState(listener => listener.onConnectFailed(304, "current user is null or no guild!"));
            return;
        }
        State = SocketState.Connecting;
        TellState(listener => listener.onStartConnect());
        Connect(starts).Forget();
    }

    /// <summary>
    /// Asks the service for the address of its socket and connects. If the service doesn't answer, uses the last known address.
    /// </summary>
    async Task Connect(int start)
    {
        var (place, way) = (Configs, Host.Current.Service<ServiceHttp>());
        var address = await Player.GuildSocketInfo(Player.getMyGuildId());
        if (start != starts) return;
        if (address.Result is { Host: not "" } told) (place.IP, place.PORT) = (told.Host, told.SocketPort);
        for (int attempt = 0; attempt < Attempts; attempt++)
        {
            try
            {
                var opened = await Host.Current.Expect(Task.Run(() => PackageLine.Open(way, place.IP, place.PORT, place.SOCKET_CONNECT_TIMEOUT)));
                if (start == starts) Begin(opened);
                else opened.Dispose();
                return;
            }
            catch (Exception e)
            {
                if (start != starts) return;
                Player.CallEven(GuildCode.EVEN_SOCKET_ERROR, "startTcpConnection", $"{place.IP}:{place.PORT} can't be reached: {e.Message}");
            }
        }
        State = SocketState.Disconnected;
        TellState(listener => listener.onConnectFailed(204, "Can not connect to server"));
    }

    void Begin(PackageLine opened)
    {
        line = opened;
        State = SocketState.Connected;
        lastReceiveTime = lastHeartbeatTime = Environment.TickCount64;
        (connections, newest) = (connections + 1, 0);
        if (Player.myGuild is { } guild)
            Send(SocketConfigs.PACKAGE_TYPE_SIGN_IN, new SignIn
            {
                AppKey = Player.guildConfig?.Appkey ?? "", Platform = (uint)Configs.PlatformCode, GroupId = guild.Id, UserId = Player.userId,
            });
        Listen(opened).Forget();
        Beat(opened).Forget();
        TellState(listener => listener.onConnected());
    }

    async Task Listen(PackageLine opened)
    {
        // Limits the packages that a single frame has to handle.
        var (main, room) = (Host.Current.MainThread, new SemaphoreSlim(100));
        try
        {
            await Task.Run(() => opened.Carry(async package =>
            {
                await room.WaitAsync();
                main.Post(() =>
                {
                    room.Release();
                    if (line == opened) Hear(package);
                });
            }));
        }
        catch (Exception e)
        {
            if (line == opened) Lose(e.Message);
        }
    }

    async Task Beat(PackageLine opened)
    {
        while (true)
        {
            await Task.Delay(TickLength);
            if (line != opened) return;
            long now = Environment.TickCount64;
            if (now - lastReceiveTime > Configs.HEARTBEAT_TIME_OUT)
            {
                Lose("there is no sign of life");
                return;
            }
            FailLate(now);
            if (now - lastHeartbeatTime < Configs.HEARTBEAT_MESSAGE_DURATION) continue;
            lastHeartbeatTime = now;
            opened.Send(new() { Type = SocketConfigs.PACKAGE_TYPE_HEARTBEAT });
        }
    }

    void Lose(string reason)
    {
        Log.Warning("online", $"The line to the team is lost: {reason}");
        Stop();
        TellState(listener => listener.onDisconnected(0));
    }

    void Stop()
    {
        starts++;
        line?.Dispose();
        line = null;
        State = SocketState.Disconnected;
        FailAll();
    }

    public void CloseConnection()
    {
        Stop();
        sending.Clear();
    }

    public void Dispose() => line?.Dispose();

    void TellState(Action<ConnectStateListener> news)
    {
        if (ConnectListener is { } listener) Guarded.Run("online", news, listener);
    }

    void Tell(Action<MessageListener> news)
    {
        if (MessageListener is { } listener) Guarded.Run("online", news, listener);
    }

    bool Send(uint type, IMessage data) => line?.Send(new() { Type = type, Data = data.ToByteString() }) == true;
}
