/*
 * Tests the MessageDao, which keeps the chat messages of each player and team, and the
 * GuildSDCacheHelper, which keeps single values in files. xUnit creates a new instance for each
 * test, so every test has its own temporary folder. Tasks of the store go through Wait, which runs
 * frames of the Host until they are done. To see what was really written, some tests dispose the
 * object and open a new one on the same folder.
 */
using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Sdk.Tests;

public sealed class MessageStoreTests : IDisposable
{
    /// <summary>
    /// A fixed current time in milliseconds, so that the age of a message doesn't depend on when
    /// the test runs.
    /// </summary>
    const long Now = 1_000_000_000;
    const long Minute = 60_000;

    readonly string folder = Directory.CreateTempSubdirectory("store").FullName;
    readonly Host host = new(new());
    MessageDao store;

    public MessageStoreTests() => store = new(folder);

    /// <summary>
    /// The store must be closed before its folder is deleted, since open files can prevent that.
    /// </summary>
    public void Dispose()
    {
        store.Dispose();
        host.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void MessagesAreSavedForEachPlayerAndTeam()
    {
        var hello = CreateMessage("m1", "ann", "Hello 👋 \"all\"", 5);
        Wait(store.saveMessage(hello, "me", "team"));
        // The message "m1" is already stored and "m2" comes twice in one call, yet each may appear
        // only once in the history.
        Wait(store.saveMessage([hello, CreateMessage("m2", "ben", "Hi", 3), CreateMessage("m2", "ben", "Hi", 3)], "me", "team"));
        Wait(store.saveMessage(CreateMessage("m3", "ann", "Elsewhere", 4), "me", "other"));
        // Has the same id as the first message but belongs to another player, so it must not
        // replace that one.
        Wait(store.saveMessage(CreateMessage("m1", "ann", "Hello", 5), "you", "team"));
        store.Dispose();
        store = new(folder);
        Assert.Equal(["Hi", "Hello 👋 \"all\""], LoadHistory().Select(message => message.content));
    }

    /// <param name="received">How many of five lives have already arrived. An answer brings <paramref name="answered"/> more.</param>
    /// <param name="shown">The request as the chat shows it; null if it isn't shown.</param>
    [Theory]
    [InlineData(2, 2, 10, "4 of 5")]
    [InlineData(2, 3, 10, null)]
    [InlineData(0, -9, 10, "0 of 5")]
    [InlineData(0, 0, 11, null)]
    public void RequestForHelpIsShownOnlyWhileItIsOpen(int received, int answered, long minutesAgo, string? shown)
    {
        // With 2 lives received, 2 more give "4 of 5", while 3 more fill the request and hide it.
        // A negative answer of -9 counts as nothing. At 10 minutes the request is still shown, at
        // 11 no longer.
        var request = new QZHelpMessage(1, 5, "") { messageid = "r", fid = "ben", Received = received, ctime = Now - minutesAgo * Minute };
        request.ToJsonContent();
        var answer = new QZMessage(MessageType.SUPPORT_RESPONSE, new QZAnswer("r", answered).ToHelpContent("ANN"));
        var expired = new QZHelpMessage(1, 5, "") { fid = "ben", ctime = Now - 60 * Minute };
        Wait(store.saveMessage([expired, request, answer, CreateMessage("m", "ann", "Hello", 1)], "me", "team"));
        // The history is loaded here, before the deletion below; only the conversion to lines
        // waits until the comparison.
        var linesBefore = LoadHistory().Select(TestPlayer.ToLine);
        // Deleting must not change what is shown, so reading and deleting have to agree on which
        // requests are over.
        Wait(store.delRspHelpMsg("me", "team", 10, Now));
        var linesAfter = LoadHistory().Select(TestPlayer.ToLine);
        var openRequests = Wait(store.getHelpMessageOnlyFid("me", "team"));
        string[] expectedLines = shown is null ? ["Hello"] : ["Hello", shown];
        Assert.Equal(expectedLines, linesBefore);
        Assert.Equal(expectedLines, linesAfter);
        Assert.Equal(shown is null, openRequests.Count == 0);
    }

    [Fact]
    public void InvitationIsShownOnlyWhileASeatIsFree()
    {
        // Ann's invitation has three seats and she holds one herself, so Ben's acceptance makes
        // the count 2.
        var invitation = new QZTeamMessage(1, 3, "dig", 9, "t", "ann", "") { messageid = "i", fid = "ann" };
        Wait(store.saveMessage([invitation, CreateAcceptance("ben")], "me", "team"));
        var shown = Assert.IsType<QZTeamMessage>(Assert.Single(LoadHistory()));
        var historyWithoutInvitations = Wait(store.getHelpMessageOnlyFidAndHelpRep("me", "team", 10, Now, includesInvitations: false));
        Assert.Equal(2, shown.JoinCount);
        Assert.Equal(["ann", "ben"], shown.TeamUserList);
        Assert.Empty(historyWithoutInvitations);

        // The third player takes the last seat.
        Wait(store.saveMessage([CreateAcceptance("cat")], "me", "team"));
        Assert.Empty(LoadHistory());

        static QZMessage CreateAcceptance(string player) =>
            new(MessageType.TEAM_JOIN, new QZAnswer("i", 1, "ann", 9).ToJoinContent(player)) { fid = player };
    }

    [Fact]
    public void SimultaneousAnswersToARequestAreEachCountedOnce()
    {
        var request = new QZHelpMessage(1, 50, "") { messageid = "r", ctime = Now };
        Wait(store.saveMessage(request, "me", "team"));
        // ToList matters: without it, Concat would create 80 different answers instead of passing
        // the same 40 twice.
        var answers = Enumerable.Range(0, 40).Select(_ => new QZMessage(MessageType.SUPPORT_RESPONSE, new QZAnswer("r", 1).ToHelpContent("ANN"))).ToList();
        // Each answer arrives twice, and all of them at the same time.
        var tasks = answers.Concat(answers).Select(Apply).ToList();
        // By now all 80 tasks have been started, so they compete for the same stored request.
        foreach (var task in tasks) Wait(task);
        // The answers arrive a third time, now as a list, and the count must stay at 40.
        Wait(store.saveMessage(answers, "me", "team"));
        Assert.Equal("40 of 50", TestPlayer.ToLine(Assert.Single(LoadHistory())));

        Task Apply(QZMessage answer) => store.answerMessage<QZHelpMessage>(answer, "r", "me", "team", stored => stored.Receive(1));
    }

    [Fact]
    public void DamagedMessageFileIsReplacedByANewOne()
    {
        Wait(store.saveMessage(CreateMessage("m", "ann", "Hello", 1), "me", "team"));
        // Closes the file so that it can be overwritten.
        store.Dispose();
        string file = Path.Combine(folder, "OrrelinDb", "QuarnelData.db");
        File.WriteAllText(file, new string('x', 5000));
        store = new(folder);
        // Opening the store must succeed in spite of the damage. The old message is gone, and the
        // next lines show that saving works again.
        Assert.Empty(LoadHistory());
        Wait(store.saveMessage(CreateMessage("m", "ann", "Again", 1), "me", "team"));
        Assert.Equal(["Again"], LoadHistory().Select(TestPlayer.ToLine));
    }

    [Fact]
    public void CachedValuesSurviveARestartAndDamagedOnesAreReset()
    {
        using (var cache = new GuildSDCacheHelper(folder))
        {
            // -1 and true are the values for what has never been saved.
            Assert.Equal(-1, cache.getLastMessageTime("me", "team"));
            Assert.True(cache.ReceivesInvitations);
            cache.updateLastMessageTime("me", "team", 123);
            cache.updateLastHelpMessageTime("me", 456);
            cache.ReceivesInvitations = false;
        }
        using (var cache = new GuildSDCacheHelper(folder))
        {
            Assert.Equal(123, cache.getLastMessageTime("me", "team"));
            Assert.Equal(456, cache.getLastHelpMessageTime("me"));
            Assert.False(cache.ReceivesInvitations);
        }
        foreach (string file in Directory.GetFiles(Path.Combine(folder, "OrrelinCach")))
        {
            // Cuts six bytes off the end of each file. The saved false must then turn back into
            // true, which shows that the damaged value isn't used.
            byte[] damaged = File.ReadAllBytes(file)[..^6];
            File.WriteAllBytes(file, damaged);
        }
        using (var cache = new GuildSDCacheHelper(folder))
        {
            Assert.Equal(-1, cache.getLastMessageTime("me", "team"));
            Assert.True(cache.ReceivesInvitations);
            cache.Clear();
            Assert.Equal(-1, cache.getLastHelpMessageTime("me"));
        }
        // Clear has to remove the files too, not only reset the values.
        Assert.Empty(Directory.GetFiles(Path.Combine(folder, "OrrelinCach")));
    }

    /// <summary>
    /// Loads what "me" sees in "team". The 10 is the greatest age in minutes of an open request;
    /// ordinary messages are returned even if they are far older.
    /// </summary>
    List<QZMessage> LoadHistory() => Wait(store.getHelpMessageOnlyFidAndHelpRep("me", "team", 10, Now, includesInvitations: true));

    static QZMessage CreateMessage(string id, string from, string text, long time) => new(text) { messageid = id, fid = from, ctime = time };

    /// <summary>Runs the game until a task of the store is done.</summary>
    T Wait<T>(Task<T> task)
    {
        // The cast selects the other overload; without it the method would call itself forever.
        Wait((Task)task);
        return task.GetAwaiter().GetResult();
    }

    void Wait(Task task)
    {
        // The frames let work go on that the store has left to the game's thread; simply blocking
        // here could wait forever.
        while (!task.IsCompleted)
        {
            host.RunFrame(0.01f);
            Thread.Yield();
        }
        // Throws the task's own exception if it has failed, not an AggregateException around it.
        task.GetAwaiter().GetResult();
    }
}
