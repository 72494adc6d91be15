/*
 * Plays treatments through mouse, touch and key input and checks cures, payment, saved progress
 * and the cards shown after a won level. Start sets up a game at a given level with the hall open,
 * Open seats one patient, and TreatStep then carries out one step at a time until NextStep is
 * null. Rub feeds in a fixed amount of rubbing, so that different ways of touching can be
 * compared. The models are reached through static instances, so a test has to call Start before it
 * uses Clinic or a view.
 */
namespace Tumbletray.Game.Tests;

/// <summary>Tests the toy clinic by treating its patients as a player does.</summary>
public class ClinicTests
{
    /// <summary>
    /// The list counts from zero but patients are numbered from 1: patient 7 is Rows[6]. The tests
    /// also pass row.Level as the patient's number, so the table has to stay in level order.
    /// </summary>
    static List<PatientConfig> Rows => PatientTable.Instance.Patients;

    static ClinicModel Clinic => ClinicModel.Instance;

    /// <summary>
    /// The default level is high enough for every patient in the table to be treatable. A test of
    /// locked patients has to pass a lower one.
    /// </summary>
    static TestGame Start(int level = 300)
    {
        var game = TestGame.AtLevel(level);
        TestGame.SetSchedule();
        UIHallView.OnShow();
        game.Driver.FinishTransitions();
        return game;
    }

    /// <summary>
    /// Takes the patient's number, counted from 1, and returns only when the close-up is ready for
    /// input, which may take up to 4 seconds of game time.
    /// </summary>
    static PatientCloseUp Open(TestGame game, int patient)
    {
        UITreatmentView.OnShow(Rows[patient - 1]);
        var closeUp = UIManager.Instance.GetView<UITreatmentView>()!.Descendants<PatientCloseUp>().Single();
        Assert.True(game.Driver.RunUntil(() => closeUp.IsReady, timeout: 4), "The patient doesn't sit down.");
        return closeUp;
    }

    /// <summary>Carries out the next step of the treatment with the mouse and returns its name.</summary>
    static string TreatStep(TestGame game, PatientCloseUp patient)
    {
        var step = patient.NextStep!;
        var input = game.Driver.Host.Input;
        var position = patient.ToScreen(patient.StepPosition);
        input.Press(position);
        // One loop serves taps and rubs: the button stays down and the mouse moves until NextStep
        // changes. The limit of 400 frames turns a step that never ends into a failed assertion
        // instead of an endless loop.
        for (int frame = 0; frame < 400 && patient.NextStep == step; frame++)
        {
            // The offset grows by 3 per frame from 0 to 57 and jumps back to 0 at frame 20, so the
            // mouse never rests.
            var rubbing = new Vector2(frame % 20 * 3, 0);
            input.Move(position + rubbing);
            game.Driver.RunFrames(1);
        }
        input.Release();
        // The check below comes after the release and this pause, so a step that ends only when
        // the button goes up counts as well.
        game.Driver.RunSeconds(1.5f);
        Assert.NotSame(step, patient.NextStep);
        return step.Name;
    }

    [Fact]
    public void EveryPatientCanBeCuredAndPaysOnlyTheFirstTime()
    {
        using var game = Start();
        HashSet<string> ailments = [];
        HashSet<string> steps = [];
        foreach (var row in Rows)
        {
            Assert.True(Clinic.CanTreat(row));
            long coinsBefore = UserModel.Instance.Coin;
            // Coins are compared only after both treatments. With a reward of 50, the player must
            // have 50 more and not 100.
            for (int treatment = 0; treatment < 2; treatment++)
            {
                var patient = Open(game, row.Level);
                while (patient.NextStep is not null) steps.Add(TreatStep(game, patient));
                Assert.True(Clinic.IsCured(row.Level));
                game.Driver.RunUntil(static () => UIManager.Instance.IsOpen<UIPatientCuredView>());
                game.Driver.RunSeconds(0.5f);
                UIManager.Instance.GetView<UIPatientCuredView>()!.OnCloseClick();
                game.Driver.RunSeconds(0.5f);
                Assert.True(GameController.Instance.IsInHall);
            }
            // A reward other than coins counts as 0 here, so the purse must then stay as it was.
            int coinReward = row.RewardID == ItemId.Coin ? row.RewardNum : 0;
            Assert.Equal(coinsBefore + coinReward, UserModel.Instance.Coin);
            ailments.UnionWith(row.EarTargetMdl.Select(static ailment => ailment.ModelName));
        }
        Assert.Equal(41, ailments.Count);    // forty ailments, and wiping the patient
        // Counts distinct step names over all patients. A change to the patient table that adds or
        // drops a kind of step has to change this number too.
        Assert.Equal(77, steps.Count);
        Assert.Empty(game.LoggedProblems);
    }

    [Fact]
    public void LeavingDuringTheLastStepStillCuresThePatient()
    {
        using var game = Start();
        var patient = Open(game, 7);
        while (patient.NextStep!.Name != "xiyajieshi") TreatStep(game, patient);
        var input = game.Driver.Host.Input;
        input.Press(patient.ToScreen(patient.StepPosition));
        // TreatStep would wait 1.5 seconds after the release. Here Escape follows after two
        // frames, while the last step is still finishing.
        game.Driver.RunFrames(2);
        input.Release();
        game.Driver.RunFrames(2);
        input.PressKey(Key.Escape);
        game.Driver.RunSeconds(0.3f);
        Assert.True(UIManager.Instance.IsOpen<UIStopTreatmentView>());
        // The question whether to stop doesn't halt the treatment: the cure still arrives behind
        // it, and the question must be gone by then.
        game.Driver.RunUntil(static () => UIManager.Instance.IsOpen<UIPatientCuredView>());
        Assert.True(Clinic.IsCured(7));
        Assert.False(UIManager.Instance.IsOpen<UIStopTreatmentView>());
        game.Driver.RunSeconds(1);
        input.PressKey(Key.Escape);
        Assert.True(game.Driver.RunUntil(static () => GameController.Instance.IsInHall, timeout: 2));
    }

    /// <summary>Returns how far rubbing advances in 30 frames with some fingers down, of which the last one moves or rests.</summary>
    static float Rub(TestGame game, PatientCloseUp patient, int fingers, bool isTouchScreen, bool moves = true)
    {
        var input = game.Driver.Host.Input;
        // RubProgress must not be null, so callers first treat the patient up to a step that is
        // rubbed.
        float before = patient.RubProgress!.Value;
        for (int finger = 0; finger < fingers; finger++) input.Press(new(finger * 40, 0), finger, isTouchScreen);
        for (int frame = 0; frame < 30; frame++)
        {
            // Only the last finger moves, its x running from 0 to 64 in steps of 8 and starting
            // over after 9 frames. With two fingers, finger 0 rests where it was pressed.
            if (moves) input.Move(new(frame % 9 * 8, 30), fingers - 1);
            game.Driver.RunFrames(1);
        }
        for (int finger = 0; finger < fingers; finger++) input.Release(finger);
        game.Driver.RunFrames(2);
        return patient.RubProgress!.Value - before;
    }

    /// <summary>
    /// Finds the label by its translated text. Single throws if there isn't exactly one, so the
    /// label has to remain in the view even while it isn't live.
    /// </summary>
    static TextI18N HintToRub() =>
        UIManager.Instance.GetView<UITreatmentView>()!.Descendants<TextI18N>().Single(static text => text.Text == I18N.GetText(UITreatmentView.PressAndRub));

    [Fact]
    public void HintToRubReturnsWhenThePlayerStops()
    {
        using var game = Start();
        var patient = Open(game, 1);
        while (patient.NextStep is { Gesture: Gesture.Tap }) TreatStep(game, patient);
        Rub(game, patient, fingers: 1, isTouchScreen: false);
        Assert.False(HintToRub().IsLive);
        Assert.True(game.Driver.RunUntil(() => HintToRub().IsLive, timeout: 2));
    }

    [Fact]
    public void SqueezingNeedsMovementAndTwoFingersOrAMouse()
    {
        using var game = Start();
        var patient = Open(game, 1);
        while (patient.NextStep is { NeedsTwoFingers: false }) TreatStep(game, patient);
        int reactions = 0;
        patient.Pressed += () => reactions++;
        var instruction = HintToRub();
        Assert.True(instruction.IsLive);

        float byOneFinger = Rub(game, patient, fingers: 1, isTouchScreen: true);
        Assert.Equal(0, byOneFinger);
        Assert.Equal(1, reactions);    // the patient reacts all the same
        Assert.False(instruction.IsLive, "It still says that one finger is enough.");

        float byTwoFingers = Rub(game, patient, fingers: 2, isTouchScreen: true);
        float byMouse = Rub(game, patient, fingers: 1, isTouchScreen: false);
        // Progress adds up over these calls, so each result is a difference. Resting fingers may
        // still add up to 0.02, while moving ones must add at least 0.05.
        float byRestingFingers = Rub(game, patient, fingers: 2, isTouchScreen: true, moves: false);
        Assert.InRange(byTwoFingers, 0.05f, 0.5f);
        Assert.InRange(byMouse, 0.05f, 0.5f);
        Assert.InRange(byRestingFingers, 0, 0.02f);
        Assert.InRange(patient.RubProgress!.Value, byTwoFingers + byMouse, 1);    // nothing is lost
    }

    [Fact]
    public void LeavingKeepsTheBestProgressAndTheNextPatientStaysLocked()
    {
        using var game = Start(level: 20);
        Assert.True(Clinic.CanTreat(Rows[0]));
        Assert.False(Clinic.CanTreat(Rows[1]));
        var patient = Open(game, 1);
        for (int step = 0; step < 3; step++) TreatStep(game, patient);
        int best = Clinic.GetEarGameData(1).maxProgress;
        // Integer division cuts the percentage down: 300 / 7 is 42.
        Assert.Equal(300 / 7, best);    // three of seven tasks
        game.Driver.Host.Input.PressKey(Key.Escape);
        game.Driver.RunSeconds(0.5f);
        Assert.True(UIManager.Instance.IsOpen<UIStopTreatmentView>());
        game.Driver.Tap(UIManager.Instance.GetView<UIStopTreatmentView>()!.Descendants<TextButton>().Last());
        game.Driver.FinishTransitions();
        Assert.False(UIManager.Instance.IsOpen<UITreatmentView>());
        Assert.True(GameController.Instance.IsInHall);
        // The second visit starts over. One step of seven is only 14 percent, so the best of 42
        // stays; a resumed treatment would have reached 57.
        TreatStep(game, Open(game, 1));
        Assert.Equal(best, Clinic.GetEarGameData(1).maxProgress);
        Assert.Equal(1, Clinic.GetEarLevel());
        Clinic.SaveLevelData(1, 99);
        Assert.False(Clinic.IsCured(1));
        Clinic.SaveLevelData(1, 120);
        Assert.Equal(100, Clinic.GetEarGameData(1).maxProgress);
        // The player's level is still 20, so it was curing the first patient that unlocked the
        // second.
        Assert.True(Clinic.CanTreat(Rows[1]));
    }

    [Fact]
    public void WonLevelsShowTheProgressTowardsTheNextPatient()
    {
        using var game = Start();
        string unlockedText = I18N.GetText("ID45");
        int[] unlockLevels = [.. Rows.Select(static row => row.UnLockNum)];
        Assert.Empty(CardsAfterWinning(unlockLevels[1] - 2));
        Clinic.SaveLevelData(1, 100);
        // With unlock levels 10 and 20, winning level 18 leads to level 19, so the card reads
        // 9/10. Winning level 19 reaches 20 and unlocks the patient.
        int wins = unlockLevels[1] - 1 - unlockLevels[0];
        int neededWins = unlockLevels[1] - unlockLevels[0];
        Assert.Equal([$"{wins}/{neededWins}"], CardsAfterWinning(unlockLevels[1] - 2));
        Assert.Equal([unlockedText], CardsAfterWinning(unlockLevels[1] - 1));
        Assert.Equal([unlockedText], CardsAfterWinning(unlockLevels[1]));
        Clinic.SaveLevelData(2, 44);
        // Progress of 44 doesn't cure patient 2, but it is enough for the card to move on to the
        // third patient.
        Assert.Equal([$"1/{unlockLevels[2] - unlockLevels[1]}"], CardsAfterWinning(unlockLevels[1]));

        static IEnumerable<string> CardsAfterWinning(int level)
        {
            // This is the level being won, so the cards count one level more than is set here.
            UserModel.Instance.SetLevel(level);
            return ((ILevelObserver)Clinic).LevelWon().Select(static card => card.Text);
        }
    }
}
