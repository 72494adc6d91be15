using System.Threading;
using System.Threading.Tasks;

namespace Tumbletray.Sdk.Tests;

public sealed class MessageStoreTests : IDisposable
{
    const long Now = 1_000_000_000;
    const long Minute = 60_000;

    readonly string folder = Directory.CreateTempSubdirectory("store").FullName;
    readonly Host host = new(new());
    MessageDao store;

    public MessageStoreTests() => store = new(folder);

    public void Dispose()
    {
        store.Dispose();
        host.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void MessagesAreSavedForEachPlayerAndTeam()
    {
        var hello = Message("m1", "ann", "Hello 👋 \"all\"", 5);
        Wait(store.saveMessage(hello, "me", "team"));
        Wait(store.saveMessage([hello, Message("m2", "ben", "Hi", 3), Message("m2", "ben", "Hi", 3)], "me", "team"));
        Wait(store.saveMessage(Message("m3", "ann", "Elsewhere", 4), "me", "other"));
        Wait(store.saveMessage(Message("m1", "ann", "Hello", 5), "you", "team"));
        store.Dispose();
        store = new(folder);
        Assert.Equal(["Hi", "Hello 👋 \"all\""], History().Select(message => message.content));
    }

    /// <summary>A request for five lives: how many it had already received, and how many an answer brings.</summary>
    [Theory]
    [InlineData(2, 2, 10, "4 of 5")]
    [InlineData(2, 3, 10, null)]
    [InlineData(0, -9, 10, "0 of 5")]
    [InlineData(0, 0, 11, null)]
    public void RequestForHelpIsShownOnlyWhileItIsOpen(int received, int answered, long minutesAgo, string? shown)
    {
        var request = new QZHelpMessage(1, 5, "") { messageid = "r", fid = "ben", Received = received, ctime = Now - minutesAgo * Minute };
        request.ToJsonContent();
        var answer = new QZMessage(MessageType.SUPPORT_RESPONSE, new QZAnswer("r", answered).ToHelpContent("ANN"));
        var closed = new QZHelpMessage(1, 5, "") { fid = "ben", ctime = Now - 60 * Minute };
        Wait(store.saveMessage([closed, request, answer, Message("m", "ann", "Hello", 1)], "me", "team"));
        string[] lines = shown is null ? ["Hello"] : ["Hello", shown];
        Assert.Equal(lines, History().Select(Answered.Line));
        Wait(store.delRspHelpMsg("me", "team", 10, Now));
        Assert.Equal(lines, History().Select(Answered.Line));
        Assert.Equal(shown is null, Wait(store.getHelpMessageOnlyFid("me", "team")).Count == 0);
    }

    [Fact]
    public void InvitationIsShownOnlyWhileASeatIsFree()
    {
        var invitation = new QZTeamMessage(1, 3, "dig", 9, "t", "ann", "") { messageid = "i", fid = "ann" };
        Wait(store.saveMessage([invitation, Joined("ben")], "me", "team"));
        var shown = Assert.IsType<QZTeamMessage>(Assert.Single(History()));
        Assert.Equal((2, "ann,ben"), (shown.JoinCount, string.Join(",", shown.TeamUserList)));
        Assert.Empty(Wait(store.getHelpMessageOnlyFidAndHelpRep("me", "team", 10, Now, showTeamMsg: false)));
        Wait(store.saveMessage([Joined("cat")], "me", "team"));
        Assert.Empty(History());

        static QZMessage Joined(string who) => new(MessageType.TEAM_JOIN, new QZAnswer("i", 1, "ann", 9).ToJoinContent(who)) { fid = who };
    }

    [Fact]
    public void SimultaneousAnswersToARequestAreEachCountedOnce()
    {
        var request = new QZHelpMessage(1, 50, "") { messageid = "r", ctime = Now };
        Wait(store.saveMessage(request, "me", "team"));
        var answers = Enumerable.Range(0, 40).Select(_ => new QZMessage(MessageType.SUPPORT_RESPONSE, new QZAnswer("r", 1).ToHelpContent("ANN"))).ToList();
        Task Apply(QZMessage answer) => store.answerMessage<QZHelpMessage>(answer, "r", "me", "team", stored => stored.Receive(1));
        foreach (var work in answers.Concat(answers).Select(Apply).ToList()) Wait(work);
        Wait(store.saveMessage(answers, "me", "team"));
        Assert.Equal("40 of 50", Answered.Line(Assert.Single(History())));
    }

    [Fact]
    public void DamagedMessageFileIsReplacedByANewOne()
    {
        Wait(store.saveMessage(Message("m", "ann", "Hello", 1), "me", "team"));
        store.Dispose();
        string file = Path.Combine(folder, "OrrelinDb", "QuarnelData.db");
        File.WriteAllText(file, new string('x', 5000));
        store = new(folder);
        Assert.Empty(History());
        Wait(store.saveMessage(Message("m", "ann", "Again", 1), "me", "team"));
        Assert.Equal(["Again"], History().Select(Answered.Line));
    }

    [Fact]
    public void CachedValuesSurviveARestartAndDamagedOnesAreReset()
    {
        using (var cache = new GuildSDCacheHelper(folder))
        {
            Assert.Equal((-1, true), (cache.getLastMessageTime("me", "team"), cache.ShowTeamMsg));
            cache.updateLastMessageTime("me", "team", 123);
            cache.updateLastHelpMessageTime("me", 456);
            cache.ShowTeamMsg = false;
        }
        using (var cache = new GuildSDCacheHelper(folder))
        {
            Assert.Equal((123, 456), (cache.getLastMessageTime("me", "team"), cache.getLastHelpMessageTime("me")));
            Assert.False(cache.ShowTeamMsg);
        }
        foreach (string file in Directory.GetFiles(Path.Combine(folder, "OrrelinCach"))) File.WriteAllBytes(file, File.ReadAllBytes(file)[..^6]);
        using (var cache = new GuildSDCacheHelper(folder))
        {
            Assert.Equal((-1, true), (cache.getLastMessageTime("me", "team"), cache.ShowTeamMsg));
            cache.Clear();
            Assert.Equal(-1, cache.getLastHelpMessageTime("me"));
        }
        Assert.Empty(Directory.GetFiles(Path.Combine(folder, "OrrelinCach")));
    }

    List<QZMessage> History() => Wait(store.getHelpMessageOnlyFidAndHelpRep("me", "team", 10, Now, showTeamMsg: true));

    static QZMessage Message(string id, string from, string text, long time) => new(text) { messageid = id, fid = from, ctime = time };

    T Wait<T>(Task<T> work)
    {
        Wait((Task)work);
        return work.GetAwaiter().GetResult();
    }

    void Wait(Task work)
    {
        for (; !work.IsCompleted; Thread.Yield()) host.RunFrame(0.01f);
        work.GetAwaiter().GetResult();
    }
}
