/*
 * Puts the glacier quest's pages into fixed states, one static method for each named picture
 * scene. The scenes share the singleton model and hand it to RaceScenes, either with a step to
 * show or with a callback that changes the model first and then opens the page.
 */
namespace Tumbletray.Game;

public sealed partial class UIGlacierQuestView
{
    static GlacierQuestModel Model => GlacierQuestModel.Instance;

    /// <summary>
    /// Step 7 ends the short path, so scenes that stop there on the way, or go on to step 21, need
    /// the long one.
    /// </summary>
    static void ChooseLongPath() => Model.Data.IsSevenConfig = false;

    [PictureScene("glacier")]
    static void Hopping(Host host) => RaceScenes.Show(host, Model, step: 5);

    [PictureScene("glacier-tutorial")]
    static void Tutorial(Host host) => RaceScenes.Begin(host, Model, static () =>
    {
        Model.Join();
        OnShow();
    });

    [PictureScene("glacier-falls")]
    static void Falling(Host host) => RaceScenes.Show(host, Model, step: 3, isLost: true);

    [PictureScene("glacier-boat")]
    static void Boat(Host host) => RaceScenes.Show(host, Model, step: 7, prepare: ChooseLongPath);

    /// <summary>
    /// The delayed call needs the quest view to be open still, as a null from GetView would throw.
    /// </summary>
    [PictureScene("glacier-sails")]
    static void Sailing(Host host) => RaceScenes.Show(host, Model, step: 7, prepare: static () =>
    {
        ChooseLongPath();
        // By then, the player has reached the boat.
        Host.Current.Screen.After(5, static () => UIManager.Instance.GetView<UIGlacierQuestView>()!.SailHome());
    });

    [PictureScene("glacier-summary")]
    static void Summary(Host host) => RaceScenes.Begin(host, Model, static () =>
    {
        Model.MarkTutorialAsSeen();
        Model.Join();
        // Current and last step are both 3, which leaves no progress between them.
        Model.Data.CurProcess = 3;
        Model.Data.LastProcess = 3;
        UIBeforeLevel.OnShow();
    });

    /// <summary>
    /// Leaves out Join, so the page meets a player who hasn't joined.
    /// </summary>
    [PictureScene("glacier-summary-waits")]
    static void SummaryBeforeJoining(Host host) => RaceScenes.Begin(host, Model, static () =>
    {
        Model.MarkTutorialAsSeen();
        UIBeforeLevel.OnShow();
    });

    [PictureScene("glacier-help")]
    static void Help(Host host)
    {
        // The page comes first, so that the help opens over it.
        RaceScenes.Show(host, Model, step: 7, prepare: ChooseLongPath);
        RaceTheme.LongGlacier.ShowHelp();
    }

    /// <summary>
    /// 21 is the last step of the long path.
    /// </summary>
    [PictureScene("glacier-won")]
    static void Winning(Host host) => RaceScenes.Show(host, Model, step: 21, prepare: ChooseLongPath);
}

public sealed partial class UIGlacierJoinView
{
    [PictureScene("glacier-join")]
    static void Picture(Host host) => RaceScenes.Begin(host, GlacierQuestModel.Instance, static () =>
    {
        GlacierQuestModel.Instance.Join();
        OnShow();
    });
}

public sealed partial class UIGlacierStartView
{
    [PictureScene("glacier-invites")]
    static void Picture(Host host) => RaceScenes.Begin(host, GlacierQuestModel.Instance, static () => OnShow());
}
