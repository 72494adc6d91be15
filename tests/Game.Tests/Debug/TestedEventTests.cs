using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

/// <summary>Tests events that testers start and end by hand.</summary>
public class TestedEventTests
{
    static IEnumerable<TesterCommand> Commands => ((ITesterCommands)TestedEvents.Instance).TesterCommands;

    /// <summary>The commands that start an event, such as "fishing: begin".</summary>
    static TesterCommand[] StartCommands => [.. Commands.Where(static command => command.Name.EndsWith(": begin", StringComparison.Ordinal))];

    static void Run(string command) => Commands.Single(candidate => candidate.Name == command).Run();

    static string? RunningEventAt(string node) => ScheduleTable.Instance.FindOccurrence(node)?.Entry.Id;

    [Fact]
    public void TesterViewsStayClosedToPlayersEvenWithDebugLogging()
    {
        using var game = TestGame.AtLevel(12);
        DebugLog.Init(isDebug: true);
        UITesterPanel.OnShow();
        UIScheduleView.OnShow();
        Assert.False(UIManager.Instance.IsOpen<UITesterPanel>());
        Assert.False(UIManager.Instance.IsOpen<UIScheduleView>());
    }

    [Fact]
    public void TestersCanStartAndEndEveryEvent()
    {
        using var game = TestGame.AtLevel(1, isTester: true);
        string[] ids = [.. StartCommands.Select(static command => command.Name[..^": begin".Length])];
        Assert.Contains("fishing", ids);
        List<string> failures = [];
        foreach (string id in ids)
        {
            string node = ScheduleTable.Instance.FindEntry(id)!.Node;
            Run($"{id}: begin");
            if (RunningEventAt(node) != id) failures.Add($"{id} doesn't begin");
            Run($"{id}: end");
            if (RunningEventAt(node) == id) failures.Add($"{id} doesn't end");
            // The event keeps running, so that the next one on the same schedule node has to replace it.
            Run($"{id}: begin");
        }
        Assert.Empty(failures);
    }

    [Theory]
    [InlineData("fishing", ScheduleNode.ps_fishingEvent_giftPack)]
    [InlineData("abyssal", ScheduleNode.ps_abyssalTreasure_giftPack)]
    public void PacksOfAnEventBeginAndEndWithIt(string id, ScheduleNode packs)
    {
        using var game = TestGame.AtLevel(90, isTester: true);
        Run($"{id}: begin");
        Assert.True(Schedule.Instance.IsAvailable(packs));
        Run($"{id}: end");
        Assert.False(Schedule.Instance.IsAvailable(packs));
    }

    /// <summary>
    /// The hall hasn't introduced the event yet. It must not do so after the command either, because that would start the event over.
    /// </summary>
    [Theory]
    [InlineData(ScheduleNode.ps_skyRush, "Begin anew")]
    [InlineData(ScheduleNode.ps_balloonFestival, "Begin anew")]
    [InlineData(ScheduleNode.ps_3stageTime, "Go to stage")]
    [InlineData(ScheduleNode.ps_oneOnOne, "Begin a duel")]
    public void EventStartedByATesterStaysLive(ScheduleNode node, string command)
    {
        using var game = new TestGame(isTester: true);
        EventScenes.StartGame(game.Driver.Host, node, static () => { });
        var hallEvent = Participants.All<IHallEvent>().Single(hallEvent => hallEvent.Node == node);
        ((ITesterCommands)hallEvent).TesterCommands.Single(candidate => candidate.Name == command).Run();
        Assert.Equal(ActivityStatus.ActivityLive, Schedule.Instance.CheckActivityStatus(node, hallEvent.IsTakingPart));
    }

    /// <summary>All events run at the same time, so that their commands can interfere with each other.</summary>
    [Fact]
    public void NoTesterCommandFails()
    {
        using var game = TestGame.AtLevel(300, isTester: true);
        TutorialModel.Instance.SkipAll();
        foreach (var command in StartCommands) command.Run();
        UIHallView.OnShow();
        game.Driver.FinishTransitions();
        List<string> failures = [];
        foreach (var feature in Participants.All<ITesterCommands>())
        {
            foreach (var command in feature.TesterCommands.ToList())
            {
                string name = $"{feature.TesterGroup}, {command.Name}";
                int before = game.LoggedProblems.Count;
                // Logs an error if its button would show nothing.
                if (command.Picture is { } picture) Things.SpriteOf(picture);
                var error = Record.Exception(command.Run);
                if (error is not null) failures.Add($"{name}: {error.Message}");
                game.Driver.RunFrames(20);
                failures.AddRange(game.LoggedProblems.Skip(before).Select(fault => $"{name}: {fault}"));
                UIManager.Instance.CloseAll(UILayer.Dialog);
            }
        }
        Assert.True(failures.Count == 0, string.Join('\n', failures));
    }
}
