namespace Tumbletray.Game;

/// <summary>How far the player is with the tutorials.</summary>
public class GuideData
{
    /// <summary>The step that was shown last.</summary>
    public int GuideId { get; set; }
    public int GuideStep { get; set; }
    public bool IsNewGuideCompeleted { get; set; }
    /// <summary>A tutorial that waits for its moment; -1 is none.</summary>
    public int TriggerGuideId { get; set; }
    /// <summary>Steps that are over.</summary>
    public List<int> GuideList { get; set; } = [];
}

/// <summary>
/// The tutorial: numbered steps from a table, each of which points at one thing and waits until the player has used it. A step
/// may bring the next one. Who has something to teach calls <see cref="ShowGuideId"/>; what is known already is passed over.
/// </summary>
public sealed class GuideModel : BaseModel<GuideModel, GuideData>, IHallSteps
{
    /// <summary>The first thing to collect is complete.</summary>
    public const int FirstClear = 1100005;

    /// <summary>What the hall teaches, when there is nothing else that is new: one thing a visit.</summary>
    static readonly (int Step, Func<UserModel, bool> IsDue)[] inHall =
    [
        (GoOn, static player => player.CurLevel < Consts.ContinueLevel),
        (1000022, static player => player.CurLevel >= TeamModel.unlockLevel && UIHallView.Instance!.IsOpen(OpenType.Team)),
        (SetName, static player => player.CurLevel >= Consts.SetNameOpenLevel && SetModel.Instance.Data is { IsSetNickName: false, IsOpenSetName: false }),
        (1100015, static player => player.CurLevel >= Consts.ContinueLevel && LevelModel.Instance.IsCanRecivedLevelReward()),
    ];

    /// <summary>The next level is only proposed: who came to look around may.</summary>
    internal const int GoOn = 1000003;

    /// <summary>The player's picture leads to a name.</summary>
    const int SetName = 1100008;

    /// <summary>There is something to build with for the first time. It comes before all that is new around the home.</summary>
    const int FirstStar = 1100014;

    /// <summary>The first level teaches anew each time it is played.</summary>
    readonly List<int> learntInFirstLevel = [];

    Action? notify;
    bool comesAgain;

    /// <summary>The step on the screen.</summary>
    public GuideConfigDB? CurGuide { get; private set; }

    List<int> Learnt => UserModel.Instance.CurLevel == 1 ? learntInFirstLevel : Data.GuideList;

    protected override GuideData NewRecord() =>
        new() { GuideId = GuideController.Instance.GetGuideConfigDbs().FirstOrDefault()?.ID ?? 0, GuideStep = 1, TriggerGuideId = -1 };

    /// <summary>The player has done a step or is past its level.</summary>
    public bool CheckFinish(int id) =>
        Learnt.Contains(id) ||
        GuideController.Instance.GetGuideConfigDB(id) is { GuideLevel: >= 1 } step && step.GuideLevel < UserModel.Instance.CurLevel;

    /// <summary>Shows a step and those that follow it; a tutorial that is still running ends.</summary>
    /// <param name="notify">Called once in any case: when the last step is done, or at once when there is nothing to show.</param>
    /// <param name="isLevelpass">It comes again until the player is past its level.</param>
    public void ShowGuideId(int id, Action? notify = null, bool isLevelpass = false)
    {
        if (CurGuide is { } running && running.ID != id) End();
        this.notify += notify;
        if (CurGuide is not null) return;
        comesAgain = isLevelpass;
        if (!TryShow(id)) End();
    }

    /// <summary>The player has taken such a thing in the first level and doesn't know how to go on.</summary>
    internal void LevelGuid(string thing)
    {
        if (CurGuide is null && GuideController.Instance.GetGuideConfigDbs().Find(IsNext) is { } next) ShowGuideId(next.ID);

        bool IsNext(GuideConfigDB step) =>
            step.GuideLevel == 1 && step.Path.EndsWith($"/{thing}", StringComparison.Ordinal) && !CheckFinish(step.ID);
    }

    /// <summary>The player has done what the step asked for.</summary>
    public void TrySetFinish()
    {
        if (CurGuide is not { } step) return;
        if (comesAgain)
        {
            End();
            return;
        }
        Learnt.Add(step.ID);
        SaveData();
        if (!TryShow(step.NextStepId)) End();
    }

    /// <summary>The player is doing what a step asked for: that tells nothing about what he likes.</summary>
    public bool IsObeyed { get; private set; }

    /// <summary>Does what a step asked the player to do.</summary>
    internal void Obey(Action clicked)
    {
        IsObeyed = true;
        try
        {
            clicked();
        }
        finally
        {
            IsObeyed = false;
        }
    }

    /// <summary>For trying things out: the player knows everything.</summary>
    public void SkipGuide()
    {
        Data.GuideList = [.. GuideController.Instance.GetGuideConfigDbs().Select(static step => step.ID)];
        learntInFirstLevel.AddRange(Data.GuideList);
        SaveData();
        End();
    }

    /// <summary>The first level begins anew or is left.</summary>
    public void ClearGuide()
    {
        learntInFirstLevel.Clear();
        notify = null;
        End();
    }

    void IHallSteps.AddSteps(HallPhase phase, AsyncQueue queue)
    {
        if (phase == HallPhase.Opened && !CheckFinish(FirstStar))
            queue.push(next =>
            {
                // It leads into the home: that must be there.
                bool isHomeThere = UIHallView.Instance is { Scenery.IsComing: false };
                var home = HomeModel.Instance;
                bool isUntouched = home.Data is { CurHomeLv: 1, CurHomeProcess: 0 };
                if (isHomeThere && isUntouched && home.IsCanShowRedDot()) ShowGuideId(FirstStar, next);
                else next();
            });
        if (phase != HallPhase.Lessons) return;
        queue.push(next =>
        {
            var (step, _) = inHall.FirstOrDefault(lesson => !CheckFinish(lesson.Step) && lesson.IsDue(UserModel.Instance));
            SetModel.Instance.IsGuidingSetName = step == SetName;
            if (step == 0) next();
            else ShowGuideId(step, next);
        });
    }

    bool TryShow(int id)
    {
        if (id <= 0 || CheckFinish(id)) return false;
        if (GuideController.Instance.GetGuideConfigDB(id) is not { } step)
        {
            Log.Error("guide", $"There is no step {id}");
            return false;
        }
        (CurGuide, Data.GuideId) = (step, id);
        SaveData();
        UIGuideView.OnShow(step);
        return true;
    }

    void End()
    {
        var call = notify;
        (CurGuide, notify) = (null, null);
        UIGuideView.OnClose();
        call?.Invoke();
    }
}
