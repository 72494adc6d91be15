/*
 * Starts the game with the tables, models and warm-ups of CoreFeatures alone. One test plays the
 * first 15 levels that way, the other spends all lives and reads the message shown when Play is
 * tapped.
 */
namespace Tumbletray.Game.Tests;

/// <summary>The core game must not rely on features, so that each of them can be deleted.</summary>
public class CoreGameTests
{
    [Fact]
    public void CoreGameIsPlayableWithoutFeatures() => Journey.Play(15, prepare: LeaveOutFeatures);

    [Fact]
    public void PlayerWithoutLivesLearnsWhenTheNextOneComesEvenWithoutFeatures()
    {
        using var game = new TestGame();
        LeaveOutFeatures();
        game.StartUp();
        UserModel.Instance.SetLevel(Consts.FirstStarLevel, UIBeforeLevel.OnShow);
        Assert.True(UserModel.Instance.TryPay(UserModel.Instance.Lives, ItemType.Life, ChangeReason.GM));
        game.Driver.RunUntil(UIManager.Instance.IsOpen<UIBeforeLevel>);
        UIManager.Instance.GetView<UIBeforeLevel>()!.OnPlayTapped();
        Assert.Equal("Next life in 30:00", UIManager.Instance.GetView<UIToast>()!.Descendants<Label>().First().Text);
    }

    /// <summary>
    /// Must run after the TestGame has been created and before the game starts up, because the
    /// startup works with these three lists.
    /// </summary>
    static void LeaveOutFeatures()
    {
        CoreFeatures core = new();
        GameController.Instance.Tables = core.Tables;
        GameController.Instance.Models = core.Models;
        GameController.Instance.WarmUps = core.WarmUps;
    }
}
