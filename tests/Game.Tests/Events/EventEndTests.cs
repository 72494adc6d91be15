namespace Tumbletray.Game.Tests;

public class EventEndTests
{
    /// <summary>Whoever is on an event's page when its time is up isn't sent to a level that doesn't count any more.</summary>
    [Fact]
    public void NoPageOffersALevelAfterItsEventHasEnded()
    {
        List<KXCOPSNode> offering = [], offeringStill = [];
        KXCOPSNode[] nodes;
        using (new TestGame()) nodes = [.. Features.Who<IHallEvent>().Where(static one => one is IHallButton).Select(static one => one.Node)];
        foreach (var node in nodes)
        {
            using var game = new TestGame();
            EventScenes.Begin(game.Driver.Host, node, EventScenes.TakePart);
            foreach (var race in Features.Who<IHundredRace>()) race.LearnLesson();
            game.Driver.Seconds(0.5f);
            ((IHallButton)Features.Who<IHallEvent>().Single(one => one.Node == node)).HallButton.Clicked();
            game.Driver.Seconds(4);
            if (IsPlayOffered) offering.Add(node);
            GameTime.Move(TimeSpan.FromDays(2.5));
            game.Driver.Seconds(4);
            if (IsPlayOffered) offeringStill.Add(node);
            Assert.Empty(game.Faults);
        }
        Assert.True(offering.Count > 8, "Hardly any page offers a level at all.");
        Assert.Empty(offeringStill);
    }

    [Theory]
    [InlineData(KXCOPSNode.ps_balloonFestival)]
    [InlineData(KXCOPSNode.ps_3stageTime)]
    [InlineData(KXCOPSNode.ps_oneOnOne)]
    public void WhoSeesAResultInTheNextRoundIsNotToldThatOnesTime(KXCOPSNode node)
    {
        using var game = new TestGame();
        EventScenes.Begin(game.Driver.Host, node, EventScenes.TakePart);
        game.Driver.Seconds(0.5f);
        GameTime.Move(TimeSpan.FromDays(14));
        VanteoSdkManager.Instance.BackHomeAndInitData();
        Assert.True(VanteoSdkManager.Instance.GetSeverEndTime(node) > 0);
        ((IHallButton)Features.Who<IHallEvent>().Single(one => one.Node == node)).HallButton.Clicked();
        game.Driver.Seconds(1);
        var page = Host.Current.Screen.GetBelow<UIPage>().Single(static page => page.IsAcitive());
        Assert.Equal("Ended", page.GetBelow<TimeFinshedAni>().Single().GetBelow<Label>().Single().Text);
    }

    static bool IsPlayOffered => Host.Current.Screen.GetBelow<UIPage>().Where(static page => page.IsAcitive())
        .SelectMany(static page => page.GetBelow<TextButton>()).Any(static button => button.IsLive && button.Text.Text == I18N.GetText("ID769"));
}
