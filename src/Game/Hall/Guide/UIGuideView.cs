namespace Tumbletray.Game;

/// <summary>
/// Shows a step of the tutorial: a sentence, a finger and the highlighted target. Everything else is dimmed, unless the target is an object
/// on the board. A level pauses in the meantime. If a control doesn't exist yet, the view waits for it.
/// </summary>
public sealed class UIGuideView : UIPanel
{
    const int VeilOrder = 400, TargetOrder = 403, HintOrder = 405;

    /// <summary>
    /// The seconds after which a step ends if its target doesn't appear. Loading takes longer on a slow machine, so each frame counts for
    /// <see cref="MaxFrameSeconds"/> at most.
    /// </summary>
    const float SearchTimeout = 4, MaxFrameSeconds = 0.04f;

    /// <summary>The approximate size of a board object on the screen.</summary>
    static readonly Vector2 objectSize = new(170);

    readonly RectNode veil;
    readonly Button screenButton;

    /// <summary>An invisible button over a target that isn't a button itself.</summary>
    readonly Button targetButton;

    readonly Image ring;
    readonly TutorialHint hint;
    GuideConfigDB step = null!;
    Routine? search;
    BoardObject? boardObject;
    RectNode? control;
    int? controlOrder;
    Action? controlTapped;

    public override UILayer UILayer => UILayer.Effect;

    static RunningLevel Level => RunningLevel.Instance;

    /// <summary>Whether the target is an object on the board and not a control.</summary>
    bool IsBoardObject => step.IsUI < 0;

    /// <summary>Whether the player must use the control to end the step.</summary>
    bool MustUseControl => step.IsClick == 1;

    bool EndsWithAnyTap => !IsBoardObject && !MustUseControl;

    /// <summary>The screen position where the step asks for a tap.</summary>
    internal Vector2 TargetPosition => ToScreen(ring.Offset);

    public static void OnShow(GuideConfigDB step)
    {
        // The testers' panel lies above tutorials and would hide the step.
        UITesterPanel.OnClose();
        UIManager.Instance.Show<UIGuideView>(view => view.step = step);
    }

    public static void OnClose() => UIManager.Instance.Hide<UIGuideView>();

    public UIGuideView() => Children =
    [
        veil = new ColourRect(UIPopUp.Shade.Fade(0.6f))
        {
            Order = VeilOrder, Touchable = true,
            Children = [screenButton = new Button { ReactsToEscape = true, Anchor = Anchor.Fill, Tapped = TutorialModel.Instance.CompleteStep }],
        },
        ring = new Image(EffectSprites.Glow) { Order = VeilOrder + 1, LetsTouchesThrough = true, Tint = new(1, 0.95f, 0.6f, 0.8f) }.Repeat(Reactions.Beat),
        targetButton = new Button { Order = HintOrder, Tapped = TutorialModel.Instance.CompleteStep },
        hint = new TutorialHint { Order = HintOrder },
    ];

    protected override void OnLoadFinish() => Refresh();

    protected override void OnExit()
    {
        RestoreTarget();
        LevelPauses.End(this);
    }

    protected override void OnUpdate()
    {
        // The control may still be sliding into place, and it may disappear together with its view.
        if (control is { IsLive: false }) TutorialModel.Instance.CompleteStep();
        else if (control is not null) PointAt(AreaOf(control), control.AncestorOrSelf<UIPanel>()!);
        if (boardObject is null) return;
        // The step is done when the object is on its way to the tray. Until then it may still be rolling.
        if (!boardObject.IsOnBoard) TutorialModel.Instance.CompleteStep();
        else PointAt(AreaOf(boardObject), UILevel.Instance!);
    }

    protected override void Refresh()
    {
        RestoreTarget();
        // A board object is searched for at once, before the player can pick it. The board is blocked until the target has been found.
        bool isFound = IsBoardObject && FindTarget();
        LevelPauses.Begin(this, coversBoard: !isFound);
        // The screen isn't dimmed for a board object, because the player may have taken it.
        veil.Active = !IsBoardObject;
        veil.Alpha = 0;
        // The player may ignore the suggestion to play the next level.
        screenButton.Active = EndsWithAnyTap || step.ID == TutorialModel.NextLevelStep;
        foreach (var part in (RectNode[])[hint, ring, targetButton]) part.Active = false;
        search = Run(SearchAndShow(isFound));
    }

    IEnumerator<Wait> SearchAndShow(bool isFound)
    {
        if (IsBoardObject && !isFound)
        {
            // The player was faster than the tutorial and has taken all of these objects.
            TutorialModel.Instance.CompleteStep();
            yield break;
        }
        for (float time = 0; !isFound && !FindTarget(); time += MathF.Min(Host.Current.Clock.RealDelta, MaxFrameSeconds))
        {
            if (time > SearchTimeout)
            {
                Log.Warning("guide", $"Step {step.ID} ends because its target hasn't appeared: {step.Path}");
                TutorialModel.Instance.CompleteStep();
                yield break;
            }
            yield return Wait.Frame;
        }
        // The home is dimmed less while the player builds it.
        veil.FadeTo(step.ViewName == nameof(UIAreUpLvView) ? 0.25f : 1, 0.2f).Unscaled();
        LevelPauses.Begin(this, coversBoard: !IsBoardObject);
        hint.Show(step.DialogId, hasHand: step.IsShowFinger == 1, endsWithAnyTap: EndsWithAnyTap);
    }

    /// <summary>Finds the target and highlights it. Returns false if it doesn't exist yet.</summary>
    bool FindTarget()
    {
        if (IsBoardObject)
        {
            if (Level.Tutorials.FindTarget(step) is not { } found) return false;
            Level.Tutorials.GuidedObject = boardObject = found;
            return true;
        }
        if (step.Path == "") return true;
        if (UIManager.Instance.Find(step.Path) is not { IsLive: true } target) return false;
        control = target;
        controlOrder = target.Order;
        target.Order = TargetOrder;
        ring.Active = true;
        ring.Size = 2 * target.Area.Size;
        ring.Offset = AreaOf(target).Centre;
        // If any tap ends the step, a tap on the control has to reach the screen button behind it.
        if (!MustUseControl) target.LetsTouchesThrough = true;
        else if (target is Button button)
        {
            controlTapped = button.Tapped;
            button.Tapped = () =>
            {
                // Ending the step resets controlTapped.
                var tapped = controlTapped!;
                TutorialModel.Instance.CompleteStep();
                TutorialModel.Instance.RunGuidedTap(tapped);
            };
        }
        else
        {
            targetButton.Active = true;
            targetButton.Size = target.Area.Size;
        }
        return true;
    }

    Area AreaOf(BoardObject boardObject) => Area.Around(FromScreen(GameController.Instance.ObjectCamera!.ToScreen(boardObject.Node.WorldPosition)), objectSize);

    void PointAt(Area target, RectNode view)
    {
        ring.Offset = targetButton.Offset = target.Centre;
        if (!hint.Active) return;
        var objectAreas = view is UILevel ? Level.Objects.Select(AreaOf) : [];
        // The text about a key also mentions the box that it opens.
        Area? boxArea = Level.Tutorials.GuidedBox is { } box ? Area.Around(AreaOf(box).Centre, 2 * objectSize) : null;
        hint.PointAt(target, view, objectAreas, boxArea);
    }

    /// <summary>Restores everything that the step has changed.</summary>
    void RestoreTarget()
    {
        search?.Stop();
        if (control is not null)
        {
            control.Order = controlOrder;
            control.LetsTouchesThrough = false;
            if (controlTapped is not null) ((Button)control).Tapped = controlTapped;
        }
        control = null;
        controlTapped = null;
        boardObject = null;
        Level.Tutorials.GuidedObject = null;
    }
}
