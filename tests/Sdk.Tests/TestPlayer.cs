using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Sdk.Tests;

/// <summary>A player with a minimal game on its own thread, which uses only the SDK.</summary>
sealed class TestPlayer : ConnectStateListener, MessageListener, IDisposable
{
    /// <summary>How long to wait for an answer. The machine may be busy with other things.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(2);

    readonly Thread thread;
    readonly ManualResetEventSlim ready = new();
    readonly QZGuildConfig config;
    readonly LocalSockets? door;
    Host host = null!;
    volatile bool ended;

    /// <param name="door">The local sockets of the services. Null if the services listen at ports.</param>
    public TestPlayer(string name, QZGuildConfig config, LocalSockets? door = null)
    {
        Name = name;
        this.config = config;
        this.door = door;
        thread = new(Play);
        thread.Start();
        ready.Wait();
    }

    public string Name { get; }

    /// <summary>Whether the service has signed the player in. Only after that the player receives the messages of others.</summary>
    public Func<bool> IsOnTheLine { private get; init; } = static () => true;

    /// <summary>The calls of the connection and message listeners, in short.</summary>
    public List<string> Heard { get; } = [];

    public List<QZMessage> Talk { get; } = [];

    void Play()
    {
        using var game = new Host(new());
        var way = game.Service<ServiceHttp>();
        way.Timeout = Patience;
        way.LocalSockets = door;
        way.Proof = $"only {Name} knows this";
        QZGuildAgent.setUserId(Name);
        QZGuildAgent.setUserName(Name.ToUpperInvariant());
        QZGuildAgent.setMonBehaviour(game.World);
        QZGuildAgent.setConfig(config);
        QZFriendWebRequestMgr.Instance.FRIEND = config.HOST_RELEASE + "/";
        QZGuildAgent.setConnectListener(this);
        QZGuildAgent.setMessageListener(this);
        host = game;
        ready.Set();
        for (; !ended; Thread.Sleep(1)) game.RunFrame(0.001f);
    }

    /// <summary>Reads a value on the game's thread.</summary>
    public T Get<T>(Func<T> read) => Get<T>(done => done(read()));

    public void Run(Action action) => Get(() =>
    {
        action();
        return true;
    });

    /// <summary>Starts an operation and waits for its answer, which must come exactly once.</summary>
    public ServiceResult Do(Action<QZCommonCallBack> call) => Get<ServiceResult>(done => call((isSucess, code, msg) => done(new(isSucess, code, msg))));

    /// <inheritdoc cref="Do"/>
    public ServiceResult<T> Ask<T>(Action<QZCallBack<T>> call) =>
        Get<ServiceResult<T>>(done => call((isSucess, code, msg, result) => done(new(isSucess, code, msg, result))));

    public T Get<T>(Action<Action<T>> call)
    {
        var answer = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        host.MainThread.Post(() =>
        {
            try
            {
                call(answer.SetResult);
            }
            catch (Exception e)
            {
                answer.TrySetException(e);
            }
        });
        return answer.Task.WaitAsync(Patience).GetAwaiter().GetResult();
    }

    public void Until(Func<bool> condition)
    {
        for (var end = DateTime.Now + Patience; !Get(condition); Thread.Sleep(5))
            Assert.True(DateTime.Now < end, $"{Name} waits in vain. So far: {string.Join(", ", Get(() => Heard.ToArray()))}");
    }

    public void Connect()
    {
        Run(QZGuildAgent.startConnect);
        Until(() => QZGuildAgent.isConnected() && IsOnTheLine());
    }

    /// <summary>Creates a team that everybody can join.</summary>
    /// <returns>The team's ID.</returns>
    public string Found(string name)
    {
        Do(call => QZGuildAgent.createGuild(name, "ui_gh_gicon_1", "", 31, "DE", "", GuildJoinModle.Public, call)).Ok();
        return Get(QZGuildAgent.getMyGuild)!.Id;
    }

    public List<QZMessage> History() => Ask<List<QZMessage>>(call => QZGuildAgent.getAllHistoryMessage(7200, 0, call)).Value!;

    public void Say(string text) => Run(() => QZGuildAgent.sendMessage(new QZMessage(text)));

    public void Dispose()
    {
        ended = true;
        thread.Join();
    }

    void ConnectStateListener.onStartConnect() => Heard.Add("start");
    void ConnectStateListener.onConnected() => Heard.Add("connected");
    void ConnectStateListener.onConnectFailed(int code, string msg) => Heard.Add($"failed {code}");
    void ConnectStateListener.onDisconnected(int code) => Heard.Add("lost");
    void MessageListener.onStartSend(QZMessage msg) { }
    void MessageListener.onSendSuccess(QZMessage msg) => Heard.Add($"sent {msg.content}");
    void MessageListener.onSendFailed(QZMessage msg, int code, string errorInfo) => Heard.Add($"unsent {code} {msg.content}");
    void MessageListener.onReceived(QZMessage msg) => Talk.Add(msg);
    void MessageListener.onResponseHelp(string msgid, string fid, int count) => Heard.Add($"{fid} helped {count}");
    void MessageListener.onResponseJoinTeam(string msgid, string teamtid, string fid) => Heard.Add($"{fid} joined {teamtid}");
}

static class Answered
{
    public static void Ok(this ServiceResult answer) => Assert.True(answer.IsSuccess, $"{answer.Code}: {answer.Message}");

    public static T Ok<T>(this ServiceResult<T> answer)
    {
        Assert.True(answer.IsSuccess, $"{answer.Code}: {answer.Message}");
        return answer.Value!;
    }

    /// <summary>A message as the chat shows it: "2 of 5" for a request for lives, otherwise its text.</summary>
    public static string Line(QZMessage message) => message is QZHelpMessage help ? $"{help.Received} of {help.Target}" : message.content;
}
