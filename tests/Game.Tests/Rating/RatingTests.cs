/*
 * Follows a player through both rating dialogs and checks after each whether the schedule would
 * ask again. Four stars in the first leave the question due, and only the yes in the second ends
 * it. Each dialog has to continue exactly once, after its note is closed.
 */
namespace Tumbletray.Game.Tests;

public class RatingTests
{
    [Fact]
    public void PlayerWhoLikesTheGameIsNotAskedAgain()
    {
        using var game = TestGame.AtLevel(30);
        // A function, because the due pop-ups have to be looked up anew after each step.
        bool IsAsked() => Schedule.Instance.FindDuePopUps().Exists(static name => name.StartsWith("rateGame", StringComparison.Ordinal));
        int timesContinued = 0;
        Assert.True(IsAsked());
        UIGameRatingView.OnShow(() => timesContinued++);
        var view = UIManager.Instance.GetView<UIGameRatingView>()!;
        game.Driver.RunSeconds(1);
        Assert.False(view.ContinueButton.IsLive);
        game.Driver.Tap(view.StarButtons[4]);
        // The last tap counts, so a player can still correct the choice before continuing.
        game.Driver.Tap(view.StarButtons[3]);    // four stars, not five
        game.Driver.FinishTransitions();
        game.Driver.Tap(view.ContinueButton);
        game.Driver.FinishTransitions();
        Assert.Equal(0, timesContinued);    // a note has to be read first
        UIManager.Instance.Hide<UINoteView>();
        Assert.Equal(1, timesContinued);
        Assert.True(IsAsked());
        game.Driver.RunSeconds(1);
        UIGameRateView.OnShow(() => timesContinued++);
        game.Driver.FinishTransitions();
        game.Driver.Tap(UIManager.Instance.GetView<UIGameRateView>()!.YesButton);
        UIManager.Instance.Hide<UINoteView>();
        Assert.Equal(2, timesContinued);
        Assert.False(IsAsked());
    }
}
