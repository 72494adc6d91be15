/*
 * Sets up the mini-game in chosen states, each under a scene name, so that a moment of a treatment
 * can be shown without playing up to it. Most scenes go through Show, which starts the game, opens
 * a patient, cuts the entrance short, skips to a step and fills the tub. The entrance scene opens
 * the view itself because Show would end what it wants to display. The play scene starts from Show
 * and then runs Treat, a routine that works the game through its input as a finger would.
 */
namespace Tumbletray.Game;

public sealed partial class UIEarGameView // alias UITreatmentView
{
    /// <summary>
    /// Counted in the order of Patient.All, three done steps lead to "xiya_shang", whose brush uses
    /// Scrub. At 0.48 InSteps gives 11/24, so about 54% of the honey is still there. The snail is
    /// in the tub because it is the only object among the done steps whose tool has FreesObject.
    /// </summary>
    [PictureScene("clinic")]
    static void Bear(Host host) => Show(host, patient: 4, doneSteps: 3, progress: 0.48f, "snail");

    /// <summary>
    /// Leaves the view's routines running, unlike the scenes that use Show, so the patient's
    /// entrance can play.
    /// </summary>
    [PictureScene("clinic-comes")]
    static void Entrance(Host host)
    {
        // Has to come first: Patients is an empty list until the table is loaded, and indexing it
        // would throw.
        GameStart.StartWithoutLoadingScreen(host);
        // The patient's number counts from 1 and the list from 0, hence the subtraction below; it
        // holds as long as the table's rows are in the order of their Level.
        const int bear = 4;
        OnShow(PatientTable.Instance.Patients[bear - 1]);
    }

    /// <summary>
    /// No step is done and the progress stays at its default of 0, so the rabbit is seen with its
    /// treatment still ahead.
    /// </summary>
    [PictureScene("clinic-rabbit")]
    static void Rabbit(Host host) => Show(host, patient: 1, doneSteps: 0);

    /// <summary>
    /// The first three ailments each free an object, and "dustbunny" is passed twice because two of
    /// them use that picture. The fourth done step is the towel, which frees nothing. The comb
    /// follows, and at 0.4 Untangle has shrunk the knot to 0.72 of its width and 0.7 of its height.
    /// </summary>
    [PictureScene("clinic-cat")]
    static void Cat(Host host) => Show(host, patient: 2, doneSteps: 4, progress: 0.4f, "dustbunny", "feather", "dustbunny");

    /// <summary>
    /// The progress of 0 must be written out although it is the default: without it, "ladybug"
    /// would be taken for the float parameter and the call wouldn't compile. Three steps are done
    /// but only two objects are in the tub, since the swab of the first step doesn't free its
    /// object.
    /// </summary>
    [PictureScene("clinic-fox")]
    static void Fox(Host host) => Show(host, patient: 3, doneSteps: 3, progress: 0, "ladybug", "burr");

    /// <summary>
    /// The second step pries off the starfish with Pull. Each of the three tugs lasts 0.8 / 3,
    /// about 0.27, so 0.3 catches the start of the second one.
    /// </summary>
    [PictureScene("clinic-duck")]
    static void Duck(Host host) => Show(host, patient: 5, doneSteps: 1, progress: 0.3f, "crab");

    /// <summary>
    /// After the candle and the lollipop, the spoon is at the cream. At 0.4 Dig has finished one of
    /// its four pecks, which took 0.22 off the scale, and the second peck takes a little more for
    /// the moment.
    /// </summary>
    [PictureScene("clinic-pig")]
    static void Pig(Host host) => Show(host, patient: 6, doneSteps: 2, progress: 0.4f, "birthdaycandle", "lollipop");

    /// <summary>
    /// Four done steps pass both twisted objects and both steps of "wuwu", and so reach
    /// "nangzhong601", the first of the pig's steps made with Squeeze and one that is zoomed.
    /// </summary>
    [PictureScene("clinic-squeeze")]
    static void Squeeze(Host host) => Show(host, patient: 6, doneSteps: 4, progress: 0.3f, "lollipop");

    /// <summary>
    /// Shows the second step, the coil spring, in the middle of Pull: at 0.5 the tug is about 11.5,
    /// which moves tool and spring by roughly (8, -3.4).
    /// </summary>
    [PictureScene("clinic-robot")]
    static void Robot(Host host) => Show(host, patient: 7, doneSteps: 1, progress: 0.5f, "screwnut");

    /// <summary>
    /// Before the first step the frog's mouth is still shut; it is the fifth step that pulls it
    /// open.
    /// </summary>
    [PictureScene("clinic-frog")]
    static void Frog(Host host) => Show(host, patient: 8, doneSteps: 0);

    /// <summary>
    /// Eight done steps lead past the opened mouth and the grown tongue to "shangyaofen809", where
    /// Dab has faded the freckles to an alpha of 0.84 at 0.4. Of the objects treated before, only
    /// the float and the fly were removed with tools that free them, so only they are in the tub.
    /// </summary>
    [PictureScene("clinic-frog-tongue")]
    static void Tongue(Host host) => Show(host, patient: 8, doneSteps: 8, progress: 0.4f, "float", "fly");

    /// <summary>
    /// Shows the whale with all seven steps of its only ailment still to do.
    /// </summary>
    [PictureScene("clinic-whale")]
    static void Whale(Host host) => Show(host, patient: 9, doneSteps: 0);

    /// <summary>
    /// Reaches "jiachong1003", which continues the step before it and therefore has the same
    /// picture, offset and size factor; keep these equal when changing either step. The tub stays
    /// empty because the first step's tool doesn't free its object and the second step adds one.
    /// </summary>
    [PictureScene("clinic-horse")]
    static void Horse(Host host) => Show(host, patient: 10, doneSteps: 2, progress: 0.2f);

    /// <summary>
    /// Shows the end of a treatment without going through the steps.
    /// </summary>
    [PictureScene("clinic-well")]
    static void Cured(Host host)
    {
        // The tub is filled independently of the done steps: one step is skipped, yet these are
        // the five objects that the rabbit's whole treatment frees.
        var view = Show(host, patient: 1, doneSteps: 1, progress: 0, "snail", "burr", "acorn", "carrot", "ladybug");
        view.CureAtOnce();
    }

    /// <summary>A finger treats the frog from beginning to end.</summary>
    [PictureScene("clinic-play")]
    static void Play(Host host)
    {
        // Show stops the view's routines, so the finger's routine can only be started after it has
        // returned.
        var view = Show(host, patient: 8, doneSteps: 0);
        // Calling Treat merely creates the iterator. Its body runs when the view advances the
        // routine, so a missing close-up would fail there and not on this line.
        view.Run(Treat(host.Input, view.closeUp!));
    }

    /// <summary>
    /// Reads the close-up's state but changes it only through the input, so the steps advance by
    /// the same handling as for a player. The routine ends when no next step is left.
    /// </summary>
    static IEnumerator<Wait> Treat(Input finger, PatientCloseUp closeUp)
    {
        // Keeps the current step in a variable, so that the inner loop can tell when the close-up
        // has moved on to another one.
        while (closeUp.NextStep is { } step)
        {
            // Pauses with the finger lifted between two steps.
            yield return 0.6f;
            // Worked out anew for each step, after the pause, and converted because the finger
            // works in screen coordinates.
            var position = closeUp.ToScreen(closeUp.StepPosition);
            finger.Press(position);
            // Holds the finger down until the close-up reports another step or none. There is no
            // limit on the frames: a step that didn't finish would keep the routine here.
            for (int i = 0; closeUp.NextStep == step; i++)
            {
                // Hands control back to the game once per frame. Without this the loop would never
                // end, as the step can't progress while the routine is running.
                yield return Wait.Frame;
                // Keeps the finger moving, since rubbing needs movement. The path starts at (0,
                // 40) from the step's position and stays within 110 sideways and 40 up or down.
                // The two swings take about 25 and 57 frames, so the finger sweeps over an area
                // and not along one line.
                finger.Move(position + new Vector2(110 * MathF.Sin(i / 4f), 40 * MathF.Cos(i / 9f)));
            }
            // Lifts the finger so that the next step begins with a press of its own.
            finger.Release();
        }
    }

    /// <summary>
    /// Opens a patient, counted from 1, at a given step and progress, and returns the view for
    /// further changes. A number outside the table throws at the list's index. The names for the
    /// tub are up to the caller and aren't checked here against the done steps.
    /// </summary>
    static UITreatmentView Show(Host host, int patient, int doneSteps, float progress = 0, params string[] objectsInTub)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow(PatientTable.Instance.Patients[patient - 1]);
        // The view is looked up after OnShow has opened it; if there were none, the next line
        // would throw.
        var view = UIManager.Instance.GetView<UITreatmentView>()!;
        // Stops what OnShow has set going before the state is changed by hand, so that no routine
        // carries on over it.
        view.StopRoutines();
        view.EndEntrance();
        // Comes after the end of the entrance, so that the skipped steps apply to a patient who is
        // already in place for treatment.
        view.Skip(doneSteps, progress);
        foreach (string name in objectsInTub) view.AddToTub(name);
        return view;
    }
}
