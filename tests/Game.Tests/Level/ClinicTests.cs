/*
 * Treats patients with simulated mouse and touch input, and checks progress, payment, locking and
 * the way back to the hall. A test calls Start for a game in the hall, Open for the close-up of a
 * patient, and then Do once for each treatment step until NextStep is null. Rub measures the steps
 * that need rubbing more finely. Progress is kept in the EarGameModel singleton, so what a test
 * has treated or saved earlier decides which patients are open later.
 */
namespace Tumbletray.Game.Tests;

/// <summary>Tests the toy clinic by treating its patients as a player does.</summary>
public class ClinicTests
{
    /// <summary>
    /// Patients are numbered from 1, so the row of patient n is Rows[n - 1].
    /// </summary>
    static List<EarGameConfigDB> Rows => EarGameController.Instance.GetEarGameDB();

    static EarGameModel Clinic => EarGameModel.Instance;

    /// <summary>
    /// The default level is high enough for the unlock level of each patient. Tests about locking
    /// pass a lower one.
    /// </summary>
    static TestGame Start(int level = 300)
    {
        var game = TestGame.AtLevel(level);
        TestGame.OnlyOn();
        UIHallView.OnShow();
        game.Driver.RunSeconds(1);
        return game;
    }

    static PatientCloseUp Open(TestGame game, int patient)
    {
        UIEarGameView.OnShow(Rows[patient - 1]);
        // The patient greets for half a second and then takes three seconds to appear.
        game.Driver.RunSeconds(3.6f);
        return UIManager.Instance.GetUIPanle<UIEarGameView>()!.GetBelow<PatientCloseUp>().Single();
    }

    /// <summary>Carries out the next step of the treatment with the mouse and returns its name.</summary>
    static string Do(TestGame game, PatientCloseUp patient)
    {
        var step = patient.NextStep!;
        var (input, at) = (game.Driver.Host.Input, patient.ToScreen(patient.StepPosition));
        input.Press(at);
        for (int frame = 0; frame < 400 && patient.NextStep == step; frame++)
        {
            input.Move(at + new Vector2(frame % 20 * 3, 0));
            game.Driver.RunFrames(1);
        }
        input.Release();
        // The button is released first, and the time afterwards lets the change to the next step
        // finish before the caller looks at NextStep again.
        game.Driver.RunSeconds(1.5f);
        Assert.NotSame(step, patient.NextStep);
        return step.Name;
    }

    [Fact]
    public void EveryPatientCanBeCuredAndPaysOnlyTheFirstTime()
    {
        using var game = Start();
        HashSet<string> troubles = [], steps = [];
        foreach (var row in Rows)
        {
            // A patient opens only after the one before has been cured, so the rows must be
            // treated in their order.
            Assert.True(Clinic.CanTreat(row));
            long before = UserModel.Instance.Coin;
            // The second round treats a patient who is already cured. The coins are compared after
            // both rounds, so a second payment would show.
            for (int time = 0; time < 2; time++)
            {
                var patient = Open(game, row.Level);
                while (patient.NextStep is not null) steps.Add(Do(game, patient));
                Assert.True(Clinic.ispasslevel(row.Level));
                game.Driver.RunUntil(static () => UIManager.Instance.GetActive<UIOteherWinView>());
                game.Driver.RunSeconds(0.5f);
                UIManager.Instance.GetUIPanle<UIOteherWinView>()!.OnCloseClick();
                game.Driver.RunSeconds(0.5f);
                Assert.Equal(GameState.GameState_Hall, GameController.Instance.GetGameState());
            }
            // Rewards with another ID than 1000 are not coins and must leave the balance as it
            // was.
            Assert.Equal(before + (row.RewardID == 1000 ? row.RewardNum : 0), UserModel.Instance.Coin);
            troubles.UnionWith(row.EarTargetMdl.Select(static part => part.ModelName));
        }
        Assert.Equal(41, troubles.Count);    // forty parts to treat, and the wiping
        // The set holds names, so a step that occurs with several patients counts once.
        Assert.Equal(77, steps.Count);
        Assert.Empty(game.Faults);
    }

    [Fact]
    public void LeavingDuringTheLastStepStillCuresThePatient()
    {
        using var game = Start();
        var patient = Open(game, 7);
        while (patient.NextStep!.Name != "xiyajieshi") Do(game, patient);
        var input = game.Driver.Host.Input;
        // Two frames of pressing are enough to set off this step. It then completes without
        // further input, while the exit dialog is open.
        input.Press(patient.ToScreen(patient.StepPosition));
        game.Driver.RunFrames(2);
        input.Release();
        game.Driver.RunFrames(2);
        input.PressKey(Key.Escape);
        game.Driver.RunSeconds(0.3f);
        Assert.True(UIManager.Instance.GetActive<UIOteherExitView>());
        // The cure must win over the dialog: the win view appears and the dialog closes by itself,
        // though nobody has answered it.
        game.Driver.RunUntil(static () => UIManager.Instance.GetActive<UIOteherWinView>());
        Assert.True(Clinic.ispasslevel(7));
        Assert.False(UIManager.Instance.GetActive<UIOteherExitView>());
        game.Driver.RunSeconds(1);
        // Escape must now close the win view and lead to the hall, which shows that the dialog has
        // left nothing behind that swallows the key.
        input.PressKey(Key.Escape);
        Assert.True(game.Driver.RunUntil(static () => GameController.Instance.GetGameState() == GameState.GameState_Hall, timeout: 2));
    }

    /// <summary>Returns how far rubbing advances in 30 frames with some fingers down, of which the last one moves or rests.</summary>
    static float Rub(TestGame game, PatientCloseUp patient, int fingers, bool isTouchScreen, bool moves = true)
    {
        var input = game.Driver.Host.Input;
        float before = patient.RubProgress!.Value;
        for (int finger = 0; finger < fingers; finger++) input.Press(new(finger * 40, 0), finger, isTouchScreen);
        for (int frame = 0; frame < 30; frame++)
        {
            // The moving pointer is the last one pressed, with index fingers - 1. It runs from x =
            // 0 to 64 in nine frames and starts again, while the others rest.
            if (moves) input.Move(new(frame % 9 * 8, 30), fingers - 1);
            game.Driver.RunFrames(1);
        }
        // All pointers go up, so that the next call starts with none down and its finger count is
        // right.
        for (int finger = 0; finger < fingers; finger++) input.Release(finger);
        game.Driver.RunFrames(2);
        return patient.RubProgress!.Value - before;
    }

    [Fact]
    public void SqueezingNeedsMovementAndTwoFingersOrAMouse()
    {
        using var game = Start();
        var patient = Open(game, 1);
        while (patient.NextStep is { NeedsTwoFingers: false }) Do(game, patient);
        int answers = 0;
        patient.Pressed += () => answers++;
        var words = UIManager.Instance.GetUIPanle<UIEarGameView>()!.GetBelow<TextI18N>().Single(static text => text.Text == I18N.GetText("ID35001"));
        Assert.True(words.IsLive);
        // A single finger on a touch screen must yield exactly nothing, while the same movement
        // with a mouse counts further below.
        Assert.Equal(0, Rub(game, patient, 1, isTouchScreen: true));
        Assert.Equal(1, answers);    // the patient reacts all the same
        Assert.False(words.IsLive, "It still says that one finger is enough.");
        float two = Rub(game, patient, 2, isTouchScreen: true), mouse = Rub(game, patient, 1, isTouchScreen: false);
        // The upper limits matter as much as the lower ones: two such rubs together must not
        // finish the step, or RubProgress could no longer be read.
        Assert.InRange(two, 0.05f, 0.5f);
        Assert.InRange(mouse, 0.05f, 0.5f);
        Assert.InRange(Rub(game, patient, 2, isTouchScreen: true, moves: false), 0, 0.02f);
        Assert.InRange(patient.RubProgress!.Value, two + mouse, 1);    // nothing is lost
    }

    [Fact]
    public void LeavingKeepsTheBestProgressAndTheNextPatientStaysLocked()
    {
        using var game = Start(level: 20);
        Assert.True(Clinic.CanTreat(Rows[0]));
        Assert.False(Clinic.CanTreat(Rows[1]));
        var patient = Open(game, 1);
        for (int step = 0; step < 3; step++) Do(game, patient);
        int best = Clinic.GetEarGameData(1).maxProgress;
        // Integer division, so three of seven tasks give 42 percent.
        Assert.Equal(300 / 7, best);    // three of seven tasks
        game.Driver.Host.Input.PressKey(Key.Escape);
        game.Driver.RunSeconds(0.5f);
        Assert.True(UIManager.Instance.GetActive<UIOteherExitView>());
        game.Driver.Tap(UIManager.Instance.GetUIPanle<UIOteherExitView>()!.GetBelow<TextButton>().Last());
        game.Driver.RunSeconds(1);
        Assert.False(UIManager.Instance.GetActive<UIEarGameView>());
        Assert.Equal(GameState.GameState_Hall, GameController.Instance.GetGameState());
        // A new visit starts the treatment from the beginning. One step is less than the stored
        // best, which therefore has to stay.
        Do(game, Open(game, 1));
        Assert.Equal(best, Clinic.GetEarGameData(1).maxProgress);
        Assert.Equal(1, Clinic.GetEarLevel());
        // 99 is just short of a cure. 120 is cut to 100, counts as cured and unlocks the second
        // patient, although the player's level has not changed.
        Clinic.SaveLevelData(1, 99);
        Assert.False(Clinic.ispasslevel(1));
        Clinic.SaveLevelData(1, 120);
        Assert.Equal(100, Clinic.GetEarGameData(1).maxProgress);
        Assert.True(Clinic.CanTreat(Rows[1]));
    }

    [Fact]
    public void WonLevelsShowTheProgressTowardsTheNextPatient()
    {
        using var game = Start();
        int second = Rows[1].UnLockNum;
        // The first patient has not been cured yet, so there is no progress towards the second to
        // show.
        Assert.Empty(Won(second - 2));
        Clinic.SaveLevelData(1, 100);
        // The level just won counts already. If the two patients unlocked at 10 and 20, winning
        // level 18 would show 9/10.
        Assert.Equal([$"{second - 1 - Rows[0].UnLockNum}/{second - Rows[0].UnLockNum}"], Won(second - 2));
        Assert.Equal([I18N.GetText("ID45")], Won(second - 1));
        Assert.Equal([I18N.GetText("ID45")], Won(second));
        // 44 is no cure, but the second patient has been started, so the card now counts towards
        // the third.
        Clinic.SaveLevelData(2, 44);
        Assert.Equal([$"1/{Rows[2].UnLockNum - second}"], Won(second));

        static IEnumerable<string> Won(int level)
        {
            // Sets the level that counts as just won. LevelWon is then asked directly, without
            // playing.
            UserModel.Instance.SetLevel(level);
            return ((ILevelObserver)Clinic).LevelWon().Select(static card => card.Text);
        }
    }
}
