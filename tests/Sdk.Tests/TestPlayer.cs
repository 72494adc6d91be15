using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Sdk.Tests;

/// <summary>A player with a minimal game on its own thread, which uses only the SDK.</summary>
sealed class TestPlayer : ConnectStateListener, MessageListener, IDisposable
{
    /// <summary>How long to wait for an answer. The machine may be busy with other things.</summary>
    static readonly TimeSpan Timeout = TimeSpan.FromMinutes(2);

    readonly Thread thread;
    readonly ManualResetEventSlim ready = new();
    readonly QZGuildConfig config;
    readonly LocalSockets? sockets;
    Host host = null!;
    volatile bool isDisposed;

    /// <param name="sockets">The local sockets of the services. Null if the services listen at ports.</param>
    public TestPlayer(string name, QZGuildConfig config, LocalSockets? sockets = null)
    {
        Name = name;
        this.config = config;
        this.sockets = sockets;
        thread = new(RunGame);
        thread.Start();
        ready.Wait();
    }

    public string Name { get; }

    /// <summary>Whether the service has signed the player in. Only after that the player receives the messages of others.</summary>
    public Func<bool> IsSignedIn { private get; init; } = static () => true;

    /// <summary>The calls of the connection and message listeners, in short, for example "connected" or "sent Hello".</summary>
    public List<string> Events { get; } = [];

    /// <summary>The messages from others.</summary>
    public List<QZMessage> Messages { get; } = [];

    void RunGame()
    {
        using var game = new Host(new());
        var http = game.Service<ServiceHttp>();
        http.Timeout = Timeout;
        http.LocalSockets = sockets;
        http.Proof = $"only {Name} knows this";
        QZGuildAgent.setUserId(Name);
        QZGuildAgent.setUserName(Name.ToUpperInvariant());
        QZGuildAgent.setMonBehaviour(game.World);
        QZGuildAgent.setConfig(config);
        QZFriendWebRequestMgr.Instance.FRIEND = config.HOST_RELEASE + "/";
        QZGuildAgent.setConnectListener(this);
        QZGuildAgent.setMessageListener(this);
        host = game;
        ready.Set();
        while (!isDisposed)
        {
            game.RunFrame(0.001f);
            Thread.Sleep(1);
        }
    }

    /// <summary>Reads a value on the game's thread.</summary>
    public T Get<T>(Func<T> read) => GetAnswer<T>(done => done(read()));

    public string[] EventsSoFar() => Get(() => Events.ToArray());

    /// <summary>Does something on the game's thread.</summary>
    public void Run(Action action) => Get(() =>
    {
        action();
        return true;
    });

    /// <summary>Sends a request and waits for its answer, which must come exactly once and be a success.</summary>
    public void Request(Action<QZCommonCallBack> send)
    {
        var result = TryRequest(send);
        Assert.True(result.IsSuccess, $"{result.Code}: {result.Message}");
    }

    /// <inheritdoc cref="Request"/>
    public T Request<T>(Action<QZCallBack<T>> send)
    {
        var result = TryRequest(send);
        Assert.True(result.IsSuccess, $"{result.Code}: {result.Message}");
        return result.Value!;
    }

    /// <summary>Sends a request that the service may refuse, and waits for its answer, which must come exactly once.</summary>
    public ServiceResult TryRequest(Action<QZCommonCallBack> send) =>
        GetAnswer<ServiceResult>(done => send((isSuccess, code, msg) => done(new(isSuccess, code, msg))));

    /// <inheritdoc cref="TryRequest"/>
    public ServiceResult<T> TryRequest<T>(Action<QZCallBack<T>> send) =>
        GetAnswer<ServiceResult<T>>(done => send((isSuccess, code, msg, result) => done(new(isSuccess, code, msg, result))));

    /// <summary>Starts an operation on the game's thread and waits for its answer, which must come exactly once.</summary>
    public T GetAnswer<T>(Action<Action<T>> start)
    {
        var answer = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        host.MainThread.Post(() =>
        {
            try
            {
                start(answer.SetResult);
            }
            catch (Exception e)
            {
                answer.TrySetException(e);
            }
        });
        return answer.Task.WaitAsync(Timeout).GetAwaiter().GetResult();
    }

    public void WaitUntil(Func<bool> condition)
    {
        var end = DateTime.Now + Timeout;
        while (!Get(condition))
        {
            Assert.True(DateTime.Now < end, $"{Name} waits in vain. So far: {string.Join(", ", EventsSoFar())}");
            Thread.Sleep(5);
        }
    }

    public void Connect()
    {
        Run(QZGuildAgent.startConnect);
        WaitUntil(() => QZGuildAgent.isConnected() && IsSignedIn());
    }

    /// <summary>Creates a team that everybody can join.</summary>
    /// <returns>The team's ID.</returns>
    public string CreateTeam(string name)
    {
        Request(done => QZGuildAgent.createGuild(name, "ui_gh_gicon_1", "", 31, "DE", "", GuildJoinModle.Public, done));
        return Get(QZGuildAgent.getMyGuild)!.Id;
    }

    public void JoinTeam(string team) => Request(done => QZGuildAgent.apply2JoinGuild(team, "", done));

    public List<QZMessage> LoadHistory() => TryRequest<List<QZMessage>>(done => QZGuildAgent.getAllHistoryMessage(7200, 0, done)).Value!;

    /// <summary>Returns the messages of the team chat as the game shows them.</summary>
    public IEnumerable<string> LoadChatLines() => LoadHistory().Select(ToLine);

    /// <summary>Returns a message as the chat shows it: "2 of 5" for a request for lives, otherwise its text.</summary>
    public static string ToLine(QZMessage message) => message is QZHelpMessage help ? $"{help.Received} of {help.Target}" : message.content;

    public void Send(string text) => Run(() => QZGuildAgent.sendMessage(new QZMessage(text)));

    public void Dispose()
    {
        isDisposed = true;
        thread.Join();
    }

    void ConnectStateListener.onStartConnect() => Events.Add("start");
    void ConnectStateListener.onConnected() => Events.Add("connected");
    void ConnectStateListener.onConnectFailed(int code, string msg) => Events.Add($"failed {code}");
    void ConnectStateListener.onDisconnected(int code) => Events.Add("lost");
    void MessageListener.onStartSend(QZMessage msg) { }
    void MessageListener.onSendSuccess(QZMessage msg) => Events.Add($"sent {msg.content}");
    void MessageListener.onSendFailed(QZMessage msg, int code, string errorInfo) => Events.Add($"unsent {code} {msg.content}");
    void MessageListener.onReceived(QZMessage msg) => Messages.Add(msg);
    void MessageListener.onResponseHelp(string messageId, string helperId, int count) => Events.Add($"{helperId} helped {count}");
    void MessageListener.onResponseJoinTeam(string messageId, string inviterId, string joinerId) => Events.Add($"{joinerId} joined {inviterId}");
}
