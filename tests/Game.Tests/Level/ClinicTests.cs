namespace Tumbletray.Game.Tests;

/// <summary>The patients of the toy clinic, treated as a player does it.</summary>
public class ClinicTests
{
    static List<EarGameConfigDB> Rows => EarGameController.Instance.GetEarGameDB();

    static EarGameModel Clinic => EarGameModel.Instance;

    static TestGame Start(int level = 300)
    {
        var game = TestGame.AtLevel(level);
        TestGame.OnlyOn();
        UIHallView.OnShow();
        game.Driver.Seconds(1);
        return game;
    }

    static Bedside Open(TestGame game, int patient)
    {
        UIEarGameView.OnShow(Rows[patient - 1]);
        // Half a second of greeting and three on the way.
        game.Driver.Seconds(3.6f);
        return UIManager.Instance.GetUIPanle<UIEarGameView>()!.GetBelow<Bedside>().Single();
    }

    /// <summary>Does what is due with a mouse; answers its name.</summary>
    static string Do(TestGame game, Bedside patient)
    {
        var step = patient.Next!;
        var (input, at) = (game.Driver.Host.Input, patient.ToScreen(patient.Aim));
        input.Press(at);
        for (int frame = 0; frame < 400 && patient.Next == step; frame++)
        {
            input.Move(at + new Vector2(frame % 20 * 3, 0));
            game.Driver.Frames(1);
        }
        input.Release();
        game.Driver.Seconds(0.4f);
        Assert.NotSame(step, patient.Next);
        return step.Name;
    }

    [Fact]
    public void EveryPatientLeavesWellAndTheFirstTimePaysOnce()
    {
        using var game = Start();
        HashSet<string> troubles = [], steps = [];
        foreach (var row in Rows)
        {
            Assert.True(Clinic.CanTreat(row));
            long before = UserModel.Instance.Coin;
            for (int time = 0; time < 2; time++)
            {
                var patient = Open(game, row.Level);
                while (patient.Next is not null) steps.Add(Do(game, patient));
                Assert.True(Clinic.ispasslevel(row.Level));
                game.Driver.Until(static () => UIManager.Instance.GetActive<UIOteherWinView>());
                game.Driver.Seconds(0.5f);
                UIManager.Instance.GetUIPanle<UIOteherWinView>()!.OnCloseClick();
                game.Driver.Seconds(0.5f);
                Assert.Equal(GameState.GameState_Hall, GameController.Instance.GetGameState());
            }
            Assert.Equal(before + (row.RewardID == 1000 ? row.RewardNum : 0), UserModel.Instance.Coin);
            troubles.UnionWith(row.EarTargetMdl.Select(static part => part.ModelName));
        }
        Assert.Equal((41, 77), (troubles.Count, steps.Count));    // forty and the wiping
        Assert.Empty(game.Faults);
    }
}
