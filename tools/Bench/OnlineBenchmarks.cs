/*
 * Times calls of the static QZGuildAgent against services that the base constructor starts. That
 * constructor also points the agent at them and syncs a player, so a derived constructor can
 * already send requests. Wait turns an operation with a callback into a blocking call by running
 * frames until the callback comes.
 */
using System.Threading.Tasks;
using Tumbletray.Sdk;
using Tumbletray.Services;

namespace Tumbletray.Tools;

/// <summary>A benchmark with a player who is signed in at the real services, which run in the same process.</summary>
abstract class OnlineBenchmark : GameBenchmark
{
    const string Key = "bench";

    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("tumbletray-bench-");
    readonly OnlineServices services;

    protected string Folder => folder.FullName;

    protected OnlineBenchmark(string name, int rounds = 99) : base("online: " + name, rounds)
    {
        // Task.Run keeps the start off this thread, so blocking on Result can't hold up a
        // continuation that needs this thread.
        services = Task.Run(() => OnlineServices.Start(new()
        {
            Keys = [Key], AesKey = new('k', 32), AesIv = new('v', 16), DataFile = Path.Combine(folder.FullName, "services.db"),
        })).Result;
        QZGuildAgent.setUserId("bench");
        QZGuildAgent.setMonBehaviour(Host.World);
        // The key must be one of the Keys given to the services above. The address of a Uri ends
        // in a slash, which is cut off here.
        QZGuildAgent.setConfig(new(Key, false) { HOST_RELEASE = services.Address.ToString().TrimEnd('/'), DataFolder = Folder });
        Wait(done => QZGuildAgent.syncPlayerInfo(40, "1", "DE", "", 0, (_, _, _) => done()));
    }

    /// <summary>Starts an operation and lets the game run until it calls back.</summary>
    protected void Wait(Action<Action> call)
    {
        // The operation has to call done even when it fails, because nothing else ends the loop.
        // If it calls back at once, no frame is run.
        bool done = false;
        call(() => done = true);
        while (!done) Host.RunFrame(0);
    }

    public override void Dispose()
    {
        base.Dispose();
        // The services have to be gone before their folder, which holds their data file, is
        // deleted.
        Task.Run(async () => await services.DisposeAsync()).Wait();
        folder.Delete(recursive: true);
    }
}

class RequestBenchmark() : OnlineBenchmark("one request and its answer", 999)
{
    public override void Run() => Wait(done => QZGuildAgent.getPlayerInfo("bench", (_, _, _, _) => done()));
}

class ManyRequestsBenchmark() : OnlineBenchmark("2000 requests, 20 at a time", 9)
{
    public override void Run()
    {
        for (int i = 0; i < 100; i++)
            Wait(done =>
            {
                // Counts the answers still to come in this batch, so the last one calls done
                // whatever their order. 100 batches of 20 make the 2000 requests.
                int open = 20;
                for (int j = 0; j < 20; j++) QZGuildAgent.getPlayerInfo("bench", (_, _, _, _) =>
                {
                    if (--open == 0) done();
                });
            });
    }
}

class HistoryBenchmark : OnlineBenchmark
{
    public HistoryBenchmark() : base("opening a team's history of 10,000 messages")
    {
        Wait(done => QZGuildAgent.createGuild("Bench", "", "", 1, "DE", "", GuildJoinModle.Private, (_, _, _) => done()));
        using var store = new MessageDao(Folder);
        // Puts the messages straight into the store in the agent's DataFolder instead of sending
        // them. The team must have been created by now, because its id is needed.
        store.saveMessage([.. Enumerable.Range(0, 10_000).Select(Message)], "bench", QZGuildAgent.getMyGuild()!.Id).Wait();
    }

    /// <summary>
    /// Every fiftieth message, starting with 0, asks for help: 200 of the 10,000.
    /// </summary>
    static QZMessage Message(int i) => i % 50 == 0
        ? new QZHelpMessage(2, 5, "{\"userName\":\"Ann\"}") { fid = $"{i}" }
        : new QZMessage($"{{\"userName\":\"Ann\",\"Content\":\"This is line {i} of our talk\"}}");

    public override void Run() => Wait(done => QZGuildAgent.getAllHistoryMessage(7200, 0, (_, _, _, _) => done()));
}
