namespace Tumbletray.Game.Tests;

public class FishingJourneyTests
{
    static FishModel Fishing => FishModel.Instance;

    /// <summary>Plays from the invitation to the prize in the mail and the start of the next round, against the real services.</summary>
    [Fact]
    public void FishingRoundIsRankedAndPaidOnceAndTheNextStartsClean()
    {
        using var online = new OnlineGame(new(2026, 1, 23, 10, 0, 0, TimeSpan.Zero));
        TestGame.SetSchedule([.. ScheduleTable.Instance.Entries.Where(static entry => entry.Id.StartsWith("fishing", StringComparison.Ordinal))]);
        UserModel.Instance.SetLevel(70);
        UIHallView.OnShow();
        online.Driver.WaitFor<UIFishView>();
        Assert.True(Fishing.IsOpen);

        // Won levels give bait, and bait catches fish.
        for (int i = 0; i < 3; i++)
        {
            ((ILevelObserver)Fishing).LevelStarted();
            PlayerActions.Report(PlayerAction.WonLevel);
        }
        var taskReward = Fishing.Hub.Tasks.Claim((int)EventTask.WinLevels);
        string? refusalTextId = Fishing.StartCast();
        Assert.NotNull(taskReward);
        Assert.Null(refusalTextId);
        Fishing.EndThrow(3);
        Fishing.StartFight();
        Fishing.CurrentCast.Distance = 0.01f;
        var fightEnd = Fishing.StepFight(isReelingIn: true, Clock.Step);
        Assert.Equal(FightEnd.Landed, fightEnd);
        Assert.True(online.GetAnswer<bool>(answered => Fishing.Hub.Leaderboard.Refresh(isFinal: false, answered)));
        Assert.True(Fishing.Hub.Leaderboard.Rows.Count > 100);
        Assert.Equal(Fishing.Score, Fishing.Hub.Leaderboard.Rows[Fishing.Hub.Leaderboard.Place - 1].Score);

        // The services are down when the round ends, so the prize has to wait for them.
        UIManager.Instance.CloseAll(UILayer.Dialog);
        online.StopServices();
        online.PassTime(TimeSpan.FromDays(6));
        Assert.True(online.Driver.VisitUntilOpen<UIFishView>());
        Assert.Empty(MailModel.Instance.Data.Mails);
        online.StartServices();
        // The player closes the page of the old round. Its prize comes with one of the next visits.
        for (int i = 0; i < 3; i++)
        {
            UIManager.Instance.CloseAll(UILayer.Dialog);
            online.Driver.OpenHall();
        }
        var mail = Assert.Single(MailModel.Instance.Data.Mails);
        Assert.Equal(Fishing.Hub.RoundSettlement.PrizeOf(Fishing.Data.SelfRank)!.Rewards[0].Amount, mail.Rewards![0].Amount);
        Assert.False(HallEvents.IsTakingPart(Fishing.Node));
        Assert.False(Fishing.IsShownInHall());
        Assert.Equal(0, Fishing.Score);

        // After such a long absence, the welcome-back pop-up comes first and the invitation on the next visit.
        online.PassTime(TimeSpan.FromDays(21));
        Assert.True(online.Driver.VisitUntilOpen<UIFishView>() || online.Driver.VisitUntilOpen<UIFishView>());
        Assert.True(Fishing.IsOpen);
        Assert.Empty(Fishing.Data.TaskCollect);
        Assert.Empty(Fishing.Data.PropIdList);
        Assert.Empty(MailModel.Instance.Data.Mails);
    }
}
