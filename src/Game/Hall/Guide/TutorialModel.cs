using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>The player's progress in the tutorials.</summary>
public class GuideData
{
    /// <summary>The id of the step that was shown last.</summary>
    public int GuideId { get; set; }

    // Not used at present
    public int GuideStep { get; set; }
    public bool IsNewGuideCompeleted { get; set; }
    public int TriggerGuideId { get; set; }

    /// <summary>The ids of the steps that are done.</summary>
    public List<int> GuideList { get; set; } = [];
}

/// <summary>
/// The tutorial. Its numbered steps come from a table. Each points at one thing, waits until the player has used it and may lead to another
/// step. To teach something, call <see cref="ShowStep"/>. Steps that the player knows are skipped.
/// </summary>
public sealed class GuideModel : BaseModel<GuideModel, GuideData>, IHallSteps // alias TutorialModel
{
    /// <summary>The step that explains a complete card when the player has collected all objects of one kind.</summary>
    public const int CardStep = 1100005;

    /// <summary>The tutorials of the hall. A visit shows one of them at most, and only if there is nothing new.</summary>
    static readonly (int Step, Func<UserModel, bool> IsDue)[] hallTutorials =
    [
        (NextLevelStep, static player => player.CurLevel < Consts.FirstStarLevel),
        (TeamStep, static player => player.CurLevel >= SharedRules.TeamUnlockLevel && UIHallView.Instance!.HasPage(HallTab.Team)),
        // Due until the player has a name or has seen the dialog for it.
        (NameStep, static player => player.CurLevel >= Consts.SetNameOpenLevel && SettingsModel.Instance.Data is { IsSetNickName: false, IsOpenSetName: false }),
        (ChestStep, static player => player.CurLevel >= Consts.FirstStarLevel && ReachedLevel.Instance.HasUnopenedChest),
    ];

    /// <summary>The step that suggests the next level. The player can dismiss it with a tap anywhere, to look around first.</summary>
    internal const int NextLevelStep = 1000003;

    /// <summary>The step that leads to the team page.</summary>
    const int TeamStep = 1000022;

    /// <summary>The step that points at a chest which the player has reached on the way through the levels.</summary>
    const int ChestStep = 1100015;

    /// <summary>The step that leads from the player's picture to the choice of a name.</summary>
    const int NameStep = 1100008;

    /// <summary>The step that shows how to build with the first star. It comes before everything else that is new in the hall.</summary>
    const int FirstStarStep = 1100014;

    /// <summary>
    /// The steps that were done in the first level. They aren't saved, because that level teaches again each time it is played.
    /// </summary>
    readonly List<int> stepsDoneInFirstLevel = [];

    Action? onDone;
    bool repeatsUntilLevelPassed;

    /// <summary>The step on the screen, or null.</summary>
    public GuideConfigDB? CurrentStep { get; private set; }

    List<int> DoneSteps => UserModel.Instance.CurLevel == 1 ? stepsDoneInFirstLevel : Data.GuideList;

    protected override GuideData NewRecord() =>
        new() { GuideId = TutorialTables.Instance.GetGuideConfigDbs().FirstOrDefault()?.ID ?? 0, GuideStep = 1, TriggerGuideId = -1 };

    /// <summary>Whether the player has done a step or has passed its level.</summary>
    public bool IsDone(int id) =>
        DoneSteps.Contains(id) ||
        TutorialTables.Instance.GetGuideConfigDB(id) is { GuideLevel: >= 1 } step && step.GuideLevel < UserModel.Instance.CurLevel;

    /// <summary>Shows a step and those that follow it; a tutorial that is still running ends.</summary>
    /// <param name="onDone">Called when the last step is done, or at once if there is nothing to show. It is dropped if the level ends
    /// first.</param>
    /// <param name="isRepeated">Whether the step is shown again each time until the player has passed its level.</param>
    public void ShowStep(int id, Action? onDone = null, bool isRepeated = false)
    {
        if (CurrentStep is { } running && running.ID != id) End();
        this.onDone += onDone;
        // The same step is on the screen already, so only the callback is new.
        if (CurrentStep is not null) return;
        repeatsUntilLevelPassed = isRepeated;
        if (!TryShow(id)) End();
    }

    /// <summary>
    /// Called when the player has taken an object in the first level and then hesitates. Shows the next step about that kind of object, if
    /// there is one.
    /// </summary>
    internal void ShowNextStepAbout(string objectName)
    {
        if (CurrentStep is null && TutorialTables.Instance.GetGuideConfigDbs().Find(IsNext) is { } next) ShowStep(next.ID);

        bool IsNext(GuideConfigDB step) =>
            step.GuideLevel == 1 && step.Path.EndsWith($"/{objectName}", StringComparison.Ordinal) && !IsDone(step.ID);
    }

    /// <summary>Called when the player has done what the step asks for. Shows the next step or ends the tutorial.</summary>
    public void CompleteStep()
    {
        if (CurrentStep is not { } step) return;
        if (repeatsUntilLevelPassed)
        {
            // The step isn't marked as done, so it comes again.
            End();
            return;
        }
        DoneSteps.Add(step.ID);
        SaveData();
        if (!TryShow(step.NextStepId)) End();
    }

    /// <summary>Takes the step off the screen, for a question that comes first. <see cref="ShowHiddenStep"/> shows it again.</summary>
    internal void HideStep() => UIGuideView.OnClose();

    /// <summary>Shows the step again, unless the tutorial has ended in the meantime.</summary>
    internal void ShowHiddenStep()
    {
        if (CurrentStep is { } step) UIGuideView.OnShow(step);
    }

    /// <summary>Whether the player is just following a step. What the player chooses then isn't remembered as a preference.</summary>
    public bool IsFollowingStep { get; private set; }

    /// <summary>Runs a tap that a step has asked for. <see cref="IsFollowingStep"/> is true in the meantime.</summary>
    internal void RunGuidedTap(Action tap)
    {
        IsFollowingStep = true;
        try
        {
            tap();
        }
        finally
        {
            IsFollowingStep = false;
        }
    }

    /// <summary>Marks all steps as done, for tests and testers.</summary>
    public void SkipAll()
    {
        Data.GuideList = [.. TutorialTables.Instance.GetGuideConfigDbs().Select(static step => step.ID)];
        stepsDoneInFirstLevel.AddRange(Data.GuideList);
        SaveData();
        End();
    }

    /// <summary>
    /// Called when a level starts, is won or is left. Ends the tutorial without a callback and forgets the steps of the first level.
    /// </summary>
    public void ClearGuide()
    {
        stepsDoneInFirstLevel.Clear();
        onDone = null;
        End();
    }

    void IHallSteps.AddSteps(HallPhase phase, AsyncQueue queue)
    {
        if (phase == HallPhase.Introductions && !IsDone(FirstStarStep)) queue.Add(ShowFirstStarStep);
        if (phase == HallPhase.Tutorials) queue.Add(ShowDueTutorial);
    }

    void ShowFirstStarStep(Action next)
    {
        // The step leads into the home, so the home must have been loaded.
        bool isHomeLoaded = UIHallView.Instance is { Scenery.IsLoading: false };
        var home = HomeModel.Instance;
        bool isUntouched = home.Data is { HomeNumber: 1, BuiltSteps: 0 };
        bool canBuild = home.CanBuild();
        if (isHomeLoaded && isUntouched && canBuild) ShowStep(FirstStarStep, next);
        else next();
    }

    void ShowDueTutorial(Action next)
    {
        var (step, _) = hallTutorials.FirstOrDefault(tutorial => !IsDone(tutorial.Step) && tutorial.IsDue(UserModel.Instance));
        // The player's picture, at which that step points, then leads to the dialog for the name.
        SettingsModel.Instance.IsGuidingSetName = step == NameStep;
        bool isNothingDue = step == 0;
        if (isNothingDue) next();
        // The dialog for the name opens a moment after the tap. If the game ends before that, the step comes again.
        else ShowStep(step, next, isRepeated: step == NameStep);
    }

    bool TryShow(int id)
    {
        if (id <= 0 || IsDone(id)) return false;
        if (TutorialTables.Instance.GetGuideConfigDB(id) is not { } step)
        {
            Log.Error("guide", $"There is no step {id}");
            return false;
        }
        CurrentStep = step;
        Data.GuideId = id;
        SaveData();
        UIGuideView.OnShow(step);
        return true;
    }

    void End()
    {
        var callback = onDone;
        CurrentStep = null;
        onDone = null;
        UIGuideView.OnClose();
        callback?.Invoke();
    }

    [Obsolete("Use IsDone")] public bool CheckFinish(int id) => IsDone(id);
    [Obsolete("Use ShowStep")] public void ShowGuideId(int id, Action? onDone = null, bool isRepeated = false) => ShowStep(id, onDone, isRepeated);
    [Obsolete("Use CompleteStep")] public void TrySetFinish() => CompleteStep();
    [Obsolete("Use SkipAll")] public void SkipGuide() => SkipAll();
}
