namespace Tumbletray.Game.Tests;

public class AbyssJourneyTests
{
    const int TutorialId = 1100009;

    static AbyssalActivityModel Activity => AbyssalActivityModel.Instance;

    static DiveModel Dive => DiveModel.Instance;

    static bool IsOpen<T>() where T : UIPanel => UIManager.Instance.IsOpen<T>();

    /// <summary>
    /// Plays from the invitation to the prize in the mail and the start of the next round, against the real services. The round ends in the
    /// middle of a dive.
    /// </summary>
    [Fact]
    public void DiveOutlivesItsRoundWhichIsPaidOnce()
    {
        using var online = new OnlineGame(new(2026, 1, 9, 10, 0, 0, TimeSpan.Zero));
        TestGame.SetSchedule([.. ScheduleTable.Instance.Entries.Where(static entry => entry.Id.StartsWith("abyssal", StringComparison.Ordinal))]);
        UserModel.Instance.SetLevel(70);
        UIHallView.OnShow();
        online.Driver.Press<UIAbyssalTreasureStartView>(static view => view.MainButton());
        online.Driver.WaitFor<UIAbyssView>();

        // The first ticket is free, and a tutorial comes with the first dive.
        TutorialModel.Instance.ShowStep(TutorialId);
        online.Driver.Press<UIAbyssView>(static _ => (Button)UIManager.Instance.Find("UIAbyssalTreasureModelView/SilverStart")!);
        online.Driver.WaitFor<UIDiveView>();
        Assert.Equal(0, Dive.Data.SilverTickets);
        Assert.True(Dive.IsDiving);
        Assert.Equal(1, Activity.Data.TaskInCollect[(int)EventTask.StartDives]);

        // Treasures that are brought home count on the leaderboard.
        Dive.Data.CurLevel = 5;
        Dive.Data.Bag = new() { [2008] = new(2008, 2) };
        Dive.SwimHome();
        UIManager.Instance.CloseAll(UILayer.Dialog);
        Assert.True(online.GetAnswer<bool>(answered => Activity.Hub.Leaderboard.Refresh(isFinal: false, answered)));
        Assert.Equal(160, Activity.Score);
        Assert.Equal(160, Activity.Hub.Leaderboard.Rows[Activity.Hub.Leaderboard.Place - 1].Score);

        // The round ends during a dive.
        UserModel.Instance.AddCurrency(1, ItemType.GoldTicket, ChangeReason.GM);
        bool hasStarted = Dive.StartDive(DiveModel.Gold);
        Assert.True(hasStarted);
        Dive.Data.CurLevel = 5;
        Dive.Data.Bag = new() { [ItemId.Coin] = new(ItemId.Coin, 500), [2001] = new(2001, 1) };
        online.PassTime(TimeSpan.FromDays(7));
        Assert.True(online.Driver.VisitUntilOpen<UIDiveView>());
        Assert.True(Activity.IsOver);
        Assert.True(Dive.IsDiving);
        // After the dive's page was closed, a button in the hall leads back to it.
        UIManager.Instance.CloseAll(UILayer.Dialog);
        online.Driver.WaitForNews();
        online.Driver.Tap(UIHallView.Instance!.Descendants<EventButton>().Single(static button => button.IsLive && button.Descendants<Label>().Any(IsContinue)));
        online.Driver.WaitFor<UIDiveView>();
        long coins = UserModel.Instance.Coin;
        Dive.SwimHome();
        // Too late for the leaderboard
        Assert.Equal(coins + 500, UserModel.Instance.Coin);
        Assert.Equal(162, Dive.Data.PointScore);
        Assert.Equal(160, Activity.Score);
        for (int i = 0; i < 4; i++)
        {
            UIManager.Instance.CloseAll(UILayer.Dialog);
            online.Driver.OpenHall();
        }
        var mail = Assert.Single(MailModel.Instance.Data.Mails);
        Assert.Equal(AbyssalActivityModel.PrizeMailTitle, mail.TitleId);
        Assert.False(HallEvents.IsTakingPart(Activity.Node));
        Assert.False(Activity.IsShownInHall());
        Assert.Equal(0, Dive.Data.PointScore);
        Assert.Equal(0, Activity.Score);

        // After such a long absence, the welcome-back pop-up comes first.
        online.PassTime(TimeSpan.FromDays(21));
        Assert.True(online.Driver.VisitUntilOpen<UIAbyssalTreasureStartView>() || online.Driver.VisitUntilOpen<UIAbyssalTreasureStartView>());
        Assert.True(Activity.IsOpen);
        Assert.Equal(1, Dive.Data.SilverTickets);
        Assert.Empty(Activity.Data.PropIdList);
        Assert.Equal(0, Dive.Data.UserTick);

        static bool IsContinue(Label label) => label.IsLive && label.Text == I18N.GetText(TextId.Continue);
    }
}
