using Tumbletray.Art;

namespace Tumbletray.Game.Tests;

/// <summary>Tests events that testers start and end by hand.</summary>
public class TestedEventTests
{
    static IEnumerable<TesterCommand> Commands => ((ITesterCommands)TestedEvents.Instance).TesterCommands;

    /// <summary>The commands that start an event, such as "fishing: begin".</summary>
    static TesterCommand[] Beginnings => [.. Commands.Where(static command => command.Name.EndsWith(": begin", StringComparison.Ordinal))];

    static void Run(string command) => Commands.Single(entry => entry.Name == command).Run();

    static string? There(string node) => KXOPSMgr.Instance.GetOPSItem(node)?.m_KXOPSItemModel.Id;

    [Fact]
    public void TesterViewsStayClosedToPlayersEvenWithDebugLogging()
    {
        using var game = TestGame.AtLevel(12);
        DebugLog.Init(isDebug: true);
        UIGMView.OnShow();
        UIScheduleView.OnShow();
        Assert.Equal((false, false), (UIManager.Instance.GetActive<UIGMView>(), UIManager.Instance.GetActive<UIScheduleView>()));
    }

    [Fact]
    public void TestersCanStartAndEndEveryEvent()
    {
        using var game = TestGame.AtLevel(1, isTester: true);
        string[] ids = [.. Beginnings.Select(static command => command.Name[..^": begin".Length])];
        Assert.Contains("fishing", ids);
        List<string> deaf = [];
        foreach (string id in ids)
        {
            string node = KXOPSMgr.Instance.FindEntry(id)!.Node;
            Run($"{id}: begin");
            if (There(node) != id) deaf.Add($"{id} doesn't begin");
            Run($"{id}: end");
            if (There(node) == id) deaf.Add($"{id} doesn't end");
            // The event keeps running, so that the next one on the same schedule node has to replace it.
            Run($"{id}: begin");
        }
        Assert.Empty(deaf);
    }

    /// <summary>
    /// The hall hasn't introduced the event yet. It must not do so after the command either, because that would start the event over.
    /// </summary>
    [Theory]
    [InlineData(KXCOPSNode.ps_skyRush, "Begin anew")]
    [InlineData(KXCOPSNode.ps_balloonFestival, "Begin anew")]
    [InlineData(KXCOPSNode.ps_3stageTime, "Go to stage")]
    [InlineData(KXCOPSNode.ps_oneOnOne, "Begin a duel")]
    public void EventStartedByATesterStaysLive(KXCOPSNode node, string command)
    {
        using var game = new TestGame(isTester: true);
        EventScenes.StartGame(game.Driver.Host, node, static () => { });
        var one = Features.Participants<IHallEvent>().Single(one => one.Node == node);
        ((ITesterCommands)one).TesterCommands.Single(entry => entry.Name == command).Run();
        Assert.Equal(ActivityStatus.ActivityLive, VanteoSdkManager.Instance.CheckActivityStatus(node, one.IsTakingPart));
    }

    /// <summary>All events run at the same time, so that their commands can interfere with each other.</summary>
    [Fact]
    public void NoTesterCommandFails()
    {
        using var game = TestGame.AtLevel(300, isTester: true);
        GuideModel.Instance.SkipGuide();
        foreach (var command in Beginnings) command.Run();
        UIHallView.OnShow();
        game.Driver.RunSeconds(1);
        List<string> wrong = [];
        foreach (var feature in Features.Participants<ITesterCommands>())
        {
            foreach (var command in feature.TesterCommands.ToList())
            {
                string name = $"{feature.TesterGroup}, {command.Name}";
                int before = game.Faults.Count;
                // Logs an error if its button would show nothing.
                if (command.Picture is { } thing) Things.SpriteOf(thing);
                var error = Record.Exception(() => (command.RunWithNumber ?? (_ => command.Run()))(command.DefaultNumber));
                if (error is not null) wrong.Add($"{name}: {error.Message}");
                game.Driver.RunFrames(20);
                wrong.AddRange(game.Faults.Skip(before).Select(fault => $"{name}: {fault}"));
                UIManager.Instance.CloseAll(UILayer.Dialog);
            }
        }
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }
}
