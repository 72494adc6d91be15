/*
 * Drives the tester panel as a tester would: Run opens it, types a search, fills in a number if
 * needed and taps the command's label, and the tests then check the effect on the game. They start
 * in the hall at level 12, which the constructor prepares. The driver has to run for a moment
 * after each input, so that the panel can react before it is read or tapped.
 */
namespace Tumbletray.Game.Tests;

public sealed class TesterPanelTests : IDisposable
{
    /// <summary>
    /// xUnit creates an instance of the class for each test, so no test sees the player or the
    /// clock that another has changed.
    /// </summary>
    readonly TestGame game = new(isTester: true);

    public TesterPanelTests()
    {
        game.StartUp();
        UserModel.Instance.SetLevel(12);
        UIHallView.OnShow();
        game.Driver.FinishTransitions();
    }

    public void Dispose() => game.Dispose();

    UITesterPanel OpenPanel()
    {
        UITesterPanel.OnShow();
        game.Driver.RunSeconds(0.2f);
        return UIManager.Instance.GetView<UITesterPanel>()!;
    }

    /// <summary>Searches for a command, enters its number if there is one, and taps it.</summary>
    void Run(string search, string command, string? number = null)
    {
        var view = OpenPanel();
        var fields = view.Descendants<TextInput>();
        // The first text field is the search field. The tap has to come first, because Type sends
        // its text to the host's input and not to a particular field.
        game.Driver.Tap(fields.First());
        game.Driver.Host.Input.Type(search);
        game.Driver.RunSeconds(0.2f);
        // Takes the first live field other than the search field, so the search must be narrow
        // enough that this one belongs to the wanted command.
        if (number is not null) fields.First(field => field.IsLive && field != fields.First()).Text = number;
        // Fails unless exactly one live label has this text, so a search that finds nothing or an
        // ambiguous name stops the test here.
        game.Driver.Tap(Assert.Single(view.Descendants<Label>(), label => label.IsLive && label.Text == command));
        game.Driver.RunSeconds(0.2f);
    }

    [Fact]
    public void CommandsAreFoundBySearchAndTakeANumber()
    {
        Run("items star", "Stars", "7");
        Assert.Equal(7, UserModel.Instance.Star);
        // A command that changes an amount leaves the panel open, while opening the mailbox below
        // closes it.
        Assert.True(UIManager.Instance.IsOpen<UITesterPanel>());
        Run("all boards", "Check all boards");
        game.Driver.WaitFor<UIToast>();
        Assert.Equal("All levels have their boards", UIManager.Instance.GetView<UIToast>()!.Descendants<Label>().First().Text);
        Run("open mailbox", "Open the mailbox");
        Assert.False(UIManager.Instance.IsOpen<UITesterPanel>());
        Assert.True(UIManager.Instance.IsOpen<UIMailView>());
        Assert.Empty(game.LoggedProblems);
    }

    /// <summary>The game used to end in the next frame, because no date lies that far away.</summary>
    [Fact]
    public void TooManyDaysAreRefusedAndTheGameGoesOn()
    {
        var before = GameTime.UtcNow;
        // Three million days are about 8,200 years, which leads past the year 9999, where .NET
        // dates end.
        Run("days later", "Days later", "3000000");
        Assert.Equal("That failed, see game.log", UIManager.Instance.GetView<UIToast>()!.Descendants<Label>().First().Text);
        game.Driver.RunSeconds(1);
        // Leaves room for the seconds that the driver has run, but not for a move by even one day.
        Assert.InRange(GameTime.UtcNow - before, TimeSpan.Zero, TimeSpan.FromHours(1));
    }

    [Fact]
    public void TestersCanPlayAnyLevelAndUseBoostersForFree()
    {
        Run("play level", "Play level", "15");
        // The level isn't ready at once after the command, so the test waits until it takes
        // touches.
        Assert.True(game.Driver.RunUntil(static () => RunningLevel.Instance.AcceptsTouches));
        Assert.Equal(15, UserModel.Instance.CurLevel);
        Run("free freeze", "Use a free booster: freeze");
        Assert.True(RunningLevel.Instance.FrozenSeconds > 0);
    }

    /// <summary>Picks an object from the board and returns the seconds until it rests in the tray.</summary>
    double SecondsToTray()
    {
        var level = RunningLevel.Instance;
        // Objects without a tap point are skipped, since there is nowhere to tap them.
        var boardObject = level.Objects.First(static boardObject => LevelPlayer.TapPointOf(boardObject) is not null);
        game.Driver.Tap(LevelPlayer.TapPointOf(boardObject)!.Value);
        double start = game.Driver.Host.Clock.Now;
        // Being in the tray isn't enough: the object must also have stopped moving, or the time
        // would come out too short.
        Assert.True(game.Driver.RunUntil(() => boardObject.IsInTray && boardObject.Movement.IsAtRest));
        return game.Driver.Host.Clock.Now - start;
    }

    [Fact]
    public void TestersCanChangeTheSpeedIntoTheTrayAndTheShadows()
    {
        TutorialModel.Instance.SkipAll();
        Run("play level", "Play level", "15");
        var level = RunningLevel.Instance;
        Assert.True(game.Driver.RunUntil(() => level.AcceptsTouches));
        game.Driver.RunSeconds(2);
        double normalSeconds = SecondsToTray();
        Run("into tray", "Speed into the tray, in percent", "20");
        // Closes the panel so that the next tap reaches the board.
        UITesterPanel.OnClose();
        // At 20 percent of the speed the way should take about five times as long. Asking for more
        // than double leaves a wide margin.
        Assert.True(SecondsToTray() > 2 * normalSeconds);

        // Both models are fetched before the first toggle, so the checks follow the same two
        // objects. Turning the shadows on again must not give one to the object in the tray.
        var onBoard = level.Objects[0].Node.Get<Model>()!;
        var inTray = level.Tray.Objects[0].Node.Get<Model>()!;
        Run("shadows cast", "Toggle the shadows that objects cast");
        Assert.False(onBoard.CastsShadow);
        Run("shadows cast", "Toggle the shadows that objects cast");
        Assert.True(onBoard.CastsShadow);
        Assert.False(inTray.CastsShadow);
    }

    [Fact]
    public void DeletingThePlayerEndsTheGameAndClearsTheSave()
    {
        // Gives the next command a life to throw away, as a count of 0 would otherwise prove
        // nothing.
        UserService.Instance.AddLifePower(new() { Id = "1" });
        Run("team lives", "Throw away the lives that team mates have sent");
        Assert.Equal(0, UserService.Instance.GetTeamLifeCount());

        const string command = "Delete this player (enter 1 to confirm)";
        var host = game.Driver.Host;
        // Without the number the command must leave the game running.
        Run("delete player", command);
        Assert.False(host.ShouldClose);
        Run("delete player", command, "1");
        Assert.True(host.ShouldClose);
        // A change of level and another second give the game a chance to save again. The store
        // must still hold a single key.
        UserModel.Instance.SetLevel(13);
        game.Driver.RunSeconds(1);
        Assert.Single(host.Store.Keys);
    }

    [Fact]
    public void ScheduleViewShowsWhenEventsStartAndEnd()
    {
        var fishing = ScheduleTable.Instance.FindEntry("fishing")!;
        Assert.False(UIScheduleView.StateOf(fishing).IsAvailable);
        Run("fish beg", "fishing: begin");
        // The text names the end while the event runs and the next start once it has ended.
        Assert.StartsWith("until ", UIScheduleView.StateOf(fishing).Text);
        Run("fish end", "fishing: end");
        Assert.StartsWith("from ", UIScheduleView.StateOf(fishing).Text);
        Run("show schedule", "Show the schedule");
        Assert.True(UIManager.Instance.IsOpen<UIScheduleView>());
        Assert.False(UIManager.Instance.IsOpen<UITesterPanel>());
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void TestersCanStartAndEndAnEventAgainstTheSchedule()
    {
        // The schedule doesn't have the event running at this time, so the command has to override
        // it.
        Assert.False(IsRunning());
        Run("fish beg", "fishing: begin");
        Assert.True(IsRunning());
        Run("fish end", "fishing: end");
        Assert.False(IsRunning());

        static bool IsRunning() => Schedule.Instance.IsAvailable(ScheduleNode.ps_fishingEvent);
    }
}
