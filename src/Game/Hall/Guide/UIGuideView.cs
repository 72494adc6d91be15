namespace Tumbletray.Game;

/// <summary>
/// Shows a step of the tutorial: a sentence, a finger and the highlighted target. Everything else is dimmed, unless the target is an object
/// on the board. A level pauses in the meantime. If the target doesn't exist yet, the view waits for it.
/// </summary>
public sealed class UIGuideView : UIPanel
{
    const int MaskOrder = 400, TargetOrder = 403, WordsOrder = 405;

    /// <summary>
    /// The seconds after which a step ends if its target doesn't appear. Loading takes longer on a slow machine, so each frame counts for
    /// <see cref="LongFrame"/> at most.
    /// </summary>
    const float LongestSearch = 4, LongFrame = 0.04f;

    /// <summary>The approximate size of a board object on the screen.</summary>
    static readonly Vector2 thingSize = new(170);

    readonly RectNode maskBg;
    readonly Button anywhere, overTarget;
    readonly Image ring;
    readonly LessonWords words;
    GuideConfigDB step = null!;
    Routine? search;
    MatchModel? thing;
    RectNode? control;
    int? controlOrder;
    Action? controlClicked;

    public override UILayer UILayer => UILayer.Effect;

    static LevelGameContoller Level => LevelGameContoller.Instance;

    /// <summary>Whether the target is an object on the board and not a control.</summary>
    bool IsThing => step.IsUI < 0;

    bool EndsAnywhere => !IsThing && step.IsClick != 1;

    /// <summary>The screen position where the step asks for a tap.</summary>
    internal Vector2 Place => ToScreen(ring.Offset);

    public static void OnShow(GuideConfigDB step)
    {
        UIGMView.OnClose();
        UIManager.Instance.Show<UIGuideView>(view => view.step = step);
    }

    public static void OnClose() => UIManager.Instance.Hide<UIGuideView>();

    public UIGuideView() => Children =
    [
        maskBg = new Block(UIEffectPanel.Dusk.Fade(0.6f))
        {
            Order = MaskOrder, Touchable = true,
            Children = [anywhere = new Button { IsWayOut = true, Anchor = Anchor.Fill, Clicked = GuideModel.Instance.TrySetFinish }],
        },
        ring = new Image(Bits.Glow) { Order = MaskOrder + 1, TouchThrough = true, Tint = new(1, 0.95f, 0.6f, 0.8f) }.Repeat(Reactions.Beat),
        overTarget = new Button { Order = WordsOrder, Clicked = GuideModel.Instance.TrySetFinish },
        words = new LessonWords { Order = WordsOrder },
    ];

    protected override void OnLoadFinish() => Refresh();

    protected override void OnExit()
    {
        Release();
        Level.SetStopTime(false, this);
    }

    protected override void OnUpdate()
    {
        // The control may still be sliding into place, and it may disappear together with its view.
        if (control is { IsLive: false }) GuideModel.Instance.TrySetFinish();
        else if (control is not null) PointAt(AreaOf(control), control.GetAbove<UIPanel>()!);
        if (thing is null) return;
        // The step is done when the object is on its way to the tray. Until then it may still be rolling.
        if (!thing.IsOnBoard) GuideModel.Instance.TrySetFinish();
        else PointAt(AreaOf(thing), UILevel.Instance!);
    }

    protected override void Refresh()
    {
        Release();
        // The board is blocked until the target has been found.
        bool isThere = IsThing && Find();
        Level.SetStopTime(true, this, covers: !isThere);
        // The screen isn't dimmed for a board object, because that may never appear.
        (maskBg.Active, maskBg.Alpha) = (!IsThing, 0);
        anywhere.Active = EndsAnywhere || step.ID == GuideModel.GoOn;
        foreach (var part in (RectNode[])[words, ring, overTarget]) part.Active = false;
        search = Run(Show(isThere));
    }

    IEnumerator<Wait> Show(bool isThere)
    {
        for (float time = 0; !isThere && !Find(); time += MathF.Min(Host.Current.Clock.RealDelta, LongFrame))
        {
            if (time > LongestSearch)
            {
                Log.Warning("guide", $"Step {step.ID} looks for {(step.Path == "" ? "a thing" : step.Path)}, which doesn't come");
                GuideModel.Instance.TrySetFinish();
                yield break;
            }
            yield return Wait.Frame;
        }
        // The home is dimmed less while the player builds it.
        maskBg.FadeTo(step.ViewName == nameof(UIAreUpLvView) ? 0.25f : 1, 0.2f).Unscaled();
        Level.SetStopTime(true, this, covers: !IsThing);
        words.Say(step.DialogId, step.IsShowFinger == 1, EndsAnywhere);
    }

    /// <summary>Finds the target and highlights it. Returns false if it doesn't exist yet.</summary>
    bool Find()
    {
        if (IsThing)
        {
            if (Level.Lessons.Find(step) is not { } found) return false;
            Level.Lessons.Guided = thing = found;
            return true;
        }
        if (step.Path == "") return true;
        if (UIManager.Instance.Find(step.Path) is not { IsLive: true } target) return false;
        (control, controlOrder) = (target, target.Order);
        target.Order = TargetOrder;
        (ring.Active, ring.Size, ring.Offset) = (true, 2 * target.Area.Size, AreaOf(target).Centre);
        if (step.IsClick != 1) target.TouchThrough = true;
        else if (target is Button button)
        {
            controlClicked = button.Clicked;
            button.Clicked = () =>
            {
                var clicked = controlClicked!;
                GuideModel.Instance.TrySetFinish();
                GuideModel.Instance.Obey(clicked);
            };
        }
        else (overTarget.Active, overTarget.Size) = (true, target.Area.Size);
        return true;
    }

    Area AreaOf(MatchModel thing) => Area.Around(FromScreen(GameController.Instance.ItemCamera!.ToScreen(thing.Node.WorldPosition)), thingSize);

    void PointAt(Area place, RectNode view)
    {
        ring.Offset = overTarget.Offset = place.Centre;
        if (!words.Active) return;
        var things = view is UILevel ? Level.Items.Select(AreaOf) : [];
        Area? box = Level.Lessons.GuidedBox is { } shown ? Area.Around(AreaOf(shown).Centre, 2 * thingSize) : null;
        words.PointAt(place, view, things, box);
    }

    /// <summary>Restores everything that the step has changed.</summary>
    void Release()
    {
        search?.Stop();
        if (control is not null)
        {
            (control.Order, control.TouchThrough) = (controlOrder, false);
            if (controlClicked is not null) ((Button)control).Clicked = controlClicked;
        }
        (control, controlClicked, thing, Level.Lessons.Guided) = (null, null, null, null);
    }
}
