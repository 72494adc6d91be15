namespace Tumbletray.Game.Tests;

public sealed class TesterPanelTests : IDisposable
{
    readonly TestGame game = new();

    public TesterPanelTests()
    {
        game.StartUp();
        UserModel.Instance.SetLevel(12);
        UIHallView.OnShow();
        game.Driver.Seconds(1);
    }

    public void Dispose() => game.Dispose();

    UIGMView Open()
    {
        UIGMView.OnShow();
        game.Driver.Seconds(0.2f);
        return UIManager.Instance.GetUIPanle<UIGMView>()!;
    }

    /// <summary>Finds a command by some words, writes its number and taps it.</summary>
    void Run(string words, string command, string? number = null)
    {
        var view = Open();
        var fields = view.GetBelow<TextInput>();
        game.Driver.Tap(fields.First());
        game.Driver.Host.Input.Type(words);
        game.Driver.Seconds(0.2f);
        if (number is not null) fields.First(field => field.IsLive && field != fields.First()).Text = number;
        game.Driver.Tap(Assert.Single(view.GetBelow<Label>(), label => label.IsLive && label.Text == command));
        game.Driver.Seconds(0.2f);
    }

    [Fact]
    public void PlayersHaveNoPanel()
    {
        DebugLog.Init(isDebug: false);
        UIGMView.OnShow();
        Assert.False(UIManager.Instance.GetActive<UIGMView>());
    }

    [Fact]
    public void ACommandIsFoundByWordsAndTakesANumber()
    {
        Run("things star", "Stars", "7");
        Assert.Equal(7, UserModel.Instance.Star);
        Assert.True(UIManager.Instance.GetActive<UIGMView>());
        Run("all boards", "Check all boards");
        Assert.True(game.Driver.Until(static () => UIManager.Instance.GetActive<UITipView>()));
        Assert.Equal("All levels have their boards", UIManager.Instance.GetUIPanle<UITipView>()!.GetBelow<Label>().First().Text);
        Run("open mailbox", "Open the mailbox");
        Assert.False(UIManager.Instance.GetActive<UIGMView>());
        Assert.True(UIManager.Instance.GetActive<UIMailView>());
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void ALevelIsPlayedWithBoostersThatNobodyOwns()
    {
        Run("play level", "Play level", "15");
        Assert.True(game.Driver.Until(static () => LevelGameContoller.Instance.IsCanCLickSet));
        Assert.Equal(15, UserModel.Instance.CurLevel);
        Run("free freeze", "Use it for free: freeze");
        Assert.True(LevelGameContoller.Instance.FrozenTime > 0);
    }

    [Fact]
    public void AnEventBeginsAndEndsWhateverTheScheduleSays()
    {
        bool IsThere() => VanteoSdkManager.Instance.IsExsitGet(KXCOPSNode.ps_fishingEvent);
        Assert.False(IsThere());
        Run("fish beg", "fishing: begin");
        Assert.True(IsThere());
        Run("fish end", "fishing: end");
        Assert.False(IsThere());
    }
}
