using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Sdk.Tests;

/// <summary>A game of its own on a thread of its own that knows nothing but the guild SDK.</summary>
sealed class TestPlayer : ConnectStateListener, MessageListener, IDisposable
{
    /// <summary>Other things may keep the machine busy.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(2);

    readonly Thread thread;
    readonly ManualResetEventSlim ready = new();
    readonly QZGuildConfig config;
    readonly LocalDoor? door;
    Host host = null!;
    volatile bool ended;

    /// <param name="door">Without one the services have ports.</param>
    public TestPlayer(string name, QZGuildConfig config, LocalDoor? door = null)
    {
        (Name, this.config, this.door) = (name, config, door);
        thread = new(Play);
        thread.Start();
        ready.Wait();
    }

    public string Name { get; }

    /// <summary>The service has understood who that is; only then the player hears what others say.</summary>
    public Func<bool> IsOnTheLine { private get; init; } = static () => true;

    /// <summary>What the listeners heard.</summary>
    public List<string> Heard { get; } = [];

    public List<QZMessage> Talk { get; } = [];

    void Play()
    {
        using var game = new Host(new());
        var way = game.Service<ServiceHttp>();
        (way.Patience, way.Door, way.Proof) = (Patience, door, $"only {Name} knows this");
        QZGuildAgent.setUserId(Name);
        QZGuildAgent.setUserName(Name.ToUpperInvariant());
        QZGuildAgent.setMonBehaviour(game.World);
        QZGuildAgent.setConfig(config);
        QZFriendWebRequestMgr.Instance.FRIEND = config.HOST_RELEASE + "/";
        QZGuildAgent.setConnectListener(this);
        QZGuildAgent.setMessageListener(this);
        host = game;
        ready.Set();
        for (; !ended; Thread.Sleep(1)) game.Frame(0.001f);
    }

    /// <summary>Does something on the game's thread.</summary>
    public T Get<T>(Func<T> read) => Get<T>(done => done(read()));

    public void Run(Action action) => Get(() =>
    {
        action();
        return true;
    });

    /// <summary>Calls an operation and waits for its answer, which must come once.</summary>
    public Answer Do(Action<QZCommonCallBack> call) => Get<Answer>(done => call((isSucess, code, msg) => done(new(isSucess, code, msg))));

    /// <inheritdoc cref="Do"/>
    public Answer<T> Ask<T>(Action<QZCallBack<T>> call) =>
        Get<Answer<T>>(done => call((isSucess, code, msg, result) => done(new(isSucess, code, msg, result))));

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

    /// <summary>A team that everybody may join.</summary>
    /// <returns>Its id.</returns>
    public string Found(string name)
    {
        Do(call => QZGuildAgent.createGuild(name, "ui_gh_gicon_1", "", 31, "DE", "", GuildJoinModle.Public, call)).Ok();
        return Get(QZGuildAgent.getMyGuild)!.Id;
    }

    public List<QZMessage> History() => Ask<List<QZMessage>>(call => QZGuildAgent.getAllHistoryMessage(7200, 0, call)).Result!;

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
    public static void Ok(this Answer answer) => Assert.True(answer.IsSucess, $"{answer.Code}: {answer.Msg}");

    public static T Ok<T>(this Answer<T> answer)
    {
        Assert.True(answer.IsSucess, $"{answer.Code}: {answer.Msg}");
        return answer.Result!;
    }

    /// <summary>What is read in the talk: "2 of 5" for a request, else the text.</summary>
    public static string Line(QZMessage message) => message is QZHelpMessage help ? $"{help.Received} of {help.Target}" : message.content;
}
