namespace Tumbletray.Game;

/// <summary>
/// Shows a step of the tutorial: a sentence, a finger, and the thing or control that is meant, while everything else steps back.
/// A level waits meanwhile. What isn't there yet is waited for.
/// </summary>
public sealed class UIGuideView : UIPanel
{
    const int MaskOrder = 400, TargetOrder = 403, WordsOrder = 405;

    /// <summary>A step whose target doesn't come by then is over. Where frames take long, so does loading: no frame counts for more than a short one.</summary>
    const float LongestSearch = 4, LongFrame = 0.04f;

    readonly RectNode maskBg, content, tail, fingger, tip, touchToGoOn;
    readonly Button anywhere, overTarget;
    readonly Image ring;
    readonly TextI18N des;
    GuideConfigDB step = null!;
    Routine? search;
    MatchModel? thing;
    RectNode? control;
    int? controlOrder;
    Action? controlClicked;

    public override UILayer UILayer => UILayer.Effect;

    static LevelGameContoller Level => LevelGameContoller.Instance;

    /// <summary>It is about a thing of the board and not about a control.</summary>
    bool IsThing => step.IsUI < 0;

    /// <summary>Where it asks for a tap.</summary>
    internal Vector2 Place => fingger.Offset;

    public static void OnShow(GuideConfigDB step)
    {
        UIGMView.OnClose();
        UIManager.Instance.Show<UIGuideView>(view => view.step = step);
    }

    public static void OnClose() => UIManager.Instance.Hide<UIGuideView>();

    public UIGuideView() => Children =
    [
        maskBg = new Block(Colour.Black.Fade(0.55f))
        {
            Order = MaskOrder, Touchable = true,
            Children =
            [
                anywhere = new Button { Anchor = Anchor.Fill, Clicked = GuideModel.Instance.TrySetFinish },
                touchToGoOn = new TextI18N("ID30222", Lettering.OnScene) { Anchor = Anchor.Bottom, Size = new(900, 90), TouchThrough = true },
            ],
        },
        ring = new Image(Bits.Glow) { Order = MaskOrder + 1, TouchThrough = true, Tint = new(1, 0.95f, 0.6f, 0.8f) }.Repeat(Reactions.Beat),
        overTarget = new Button { Order = WordsOrder, Clicked = GuideModel.Instance.TrySetFinish },
        content = new Image(Skins.Bubble)
        {
            Size = new(880, 210), Order = WordsOrder, TouchThrough = true,
            Children =
            [
                tail = new Image(Skins.Bubble) { Size = new(84), Angles = new(0, 0, 45) },
                new Image(Skins.Bubble) { Anchor = Anchor.Fill },
                des = new TextI18N("", Lettering.Reading with { Size = 56 }) { Inset = new(50, 24, 50, 34) },
            ],
        },
        fingger = new TapHand { Order = WordsOrder },
        tip = new Image { Sprite = Things.Portrait("arrow"), Size = new(190), Order = WordsOrder, TouchThrough = true }
            .Repeat(static tip => new Sequence().Append(tip.ScaleTo(1.15f, 0.4f, Ease.InOutSine)).Append(tip.ScaleTo(1, 0.4f, Ease.InOutSine))),
    ];

    protected override void OnLoadFinish() => Refresh();

    protected override void OnExit()
    {
        Release();
        Level.SetStopTime(false, this);
    }

    protected override void OnUpdate()
    {
        // It may still slide to its place, and it may go with its view.
        if (control is { IsLive: false }) GuideModel.Instance.TrySetFinish();
        else if (control is not null) PointAt(MiddleOf(control));
        if (thing is null) return;
        // It is used when it is on its way to the tray; until then it may still roll.
        if (!thing.IsOnBoard) GuideModel.Instance.TrySetFinish();
        else PointAt(GameController.Instance.ItemCamera!.ToScreen(thing.Node.WorldPosition));
    }

    protected override void Refresh()
    {
        Release();
        // Nobody takes a thing while it is looked for.
        bool isThere = IsThing && Find();
        Level.SetStopTime(true, this, covers: !isThere);
        bool endsAnywhere = !IsThing && step.IsClick != 1;
        maskBg.Active = !IsThing;
        anywhere.Active = touchToGoOn.Active = endsAnywhere;
        // Above the tray, or below the pop-up.
        touchToGoOn.Offset = new(0, Level.Node.IsLive ? 540 : 300);
        foreach (var part in (RectNode[])[content, fingger, tip, ring, overTarget]) part.Active = false;
        search = Run(Show(isThere));
    }

    IEnumerator<Wait> Show(bool isThere)
    {
        // Nothing goes dark for a thing that may not come.
        maskBg.Alpha = 0;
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
        maskBg.FadeTo(1, 0.2f).Unscaled();
        Level.SetStopTime(true, this, covers: !IsThing);
        des.SetKeyId(step.DialogId);
        content.Active = step.DialogId != "";
        content.ScaleTo(1, 0.3f, Ease.OutBack).From(0.6f).Unscaled();
        fingger.Active = step.IsShowFinger == 1;
        fingger.Scale = new(step.FinggerDir is 1 or 4 ? -1 : 1, step.FinggerDir is 4 or 6 ? -1 : 1, 1);
        tip.Active = step.IsShowArrow == 1;
        tip.Angles = new(0, 0, step.ArrowDir == 1 ? 180 : 0);
    }

    /// <summary>Lifts what the step is about out of its surroundings; false while it isn't there.</summary>
    bool Find()
    {
        if (IsThing)
        {
            if (Level.FindGuided(step) is not { } found) return false;
            Level.Guided = thing = found;
            return true;
        }
        if (step.Path == "") return true;
        if (UIManager.Instance.Find(step.Path) is not { IsLive: true } target) return false;
        (control, controlOrder) = (target, target.Order);
        target.Order = TargetOrder;
        (ring.Active, ring.Size) = (true, 2 * target.Area.Size);
        if (step.IsClick != 1) target.TouchThrough = true;
        else if (target is Button button)
        {
            controlClicked = button.Clicked;
            button.Clicked = () =>
            {
                var clicked = controlClicked!;
                GuideModel.Instance.TrySetFinish();
                clicked();
            };
        }
        else (overTarget.Active, overTarget.Size) = (true, target.Area.Size);
        return true;
    }

    static Vector2 MiddleOf(RectNode node) => node.ToWorld(new(node.Area.Centre, 0)).AsVector2() * UnitsPerWorld;

    void PointAt(Vector2 place)
    {
        const float edge = 40;
        fingger.Offset = ring.Offset = overTarget.Offset = place;
        tip.Offset = place + Utility.Parse(step.ArrowPos).AsVector2();
        // Above what it is about or below, but always on the screen.
        float reach = Area.Max.Y - content.Height / 2 - edge, away = Utility.Parse(step.DialogPos).Y;
        if (MathF.Abs(place.Y + away) > reach) away = -away;
        content.Offset = new(0, Math.Clamp(place.Y + away, -reach, reach));
        tail.Offset = new(Math.Clamp(place.X, -360, 360), away > 0 ? -96 : 96);
    }

    /// <summary>Everything is as it was before the step.</summary>
    void Release()
    {
        search?.Stop();
        if (control is not null)
        {
            (control.Order, control.TouchThrough) = (controlOrder, false);
            if (controlClicked is not null) ((Button)control).Clicked = controlClicked;
        }
        (control, controlClicked, thing, Level.Guided) = (null, null, null, null);
    }
}
