namespace Tumbletray.Game;

/// <summary>
/// Shows a step of the tutorial: a sentence, a finger, and the thing that is meant, while everything else steps back. The
/// level's clock stands still meanwhile.
/// </summary>
public sealed class UIGuideView : UIPanel
{
    const int MaskOrder = 400, TargetOrder = 403, WordsOrder = 405;

    const int Thing = -1;

    readonly RectNode maskBg, content, fingger;
    readonly Image hand, touch;
    readonly TextI18N des;
    GuideConfigDB step = null!;
    MatchModel? thing;
    (RectNode Control, int? Order)? target;

    public override UILayer UILayer => UILayer.Effect;

    static LevelGameContoller Level => LevelGameContoller.Instance;

    /// <summary>Where it asks for a tap.</summary>
    internal Vector2 Place => fingger.Offset;

    public static void OnShow(GuideConfigDB step) => UIManager.Instance.Show<UIGuideView>(view => view.step = step);

    public static void OnClose() => UIManager.Instance.Hide<UIGuideView>();

    public UIGuideView() => Children =
    [
        maskBg = new Block(Colour.Black.Fade(0.55f))
        {
            Order = MaskOrder,
            Children =
            [
                new Button
                {
                    Anchor = Anchor.Fill, Clicked = GuideModel.Instance.TrySetFinish,
                    Children = [new TextI18N("ID30222", Lettering.OnScene) { Anchor = Anchor.Bottom, Offset = new(0, 420), Size = new(900, 90) }],
                },
            ],
        },
        content = new Image(Skins.Bubble)
        {
            Size = new(880, 210), Order = WordsOrder, TouchThrough = true,
            Children = [des = new TextI18N("", Lettering.Reading with { Size = 56 }) { Inset = new(50, 24, 50, 34) }],
        },
        fingger = new RectNode("finger")
        {
            Order = WordsOrder, TouchThrough = true,
            Children = [touch = new Image(Bits.Ring) { Size = new(170) }, hand = new Image { Sprite = Things.Portrait("hand"), Size = new(230) }],
        },
    ];

    protected override void OnLoadFinish()
    {
        fingger.Repeat(_ => Tap());
        Refresh();
    }

    protected override void OnExit()
    {
        Release();
        Level.SetStopTime(false, this);
    }

    /// <summary>A thing of the board is used when it is on its way to the tray. Without anything to use there is no step.</summary>
    protected override void OnUpdate()
    {
        if (target is null && thing is null or { IsInGameCheckItems: true }) GuideModel.Instance.TrySetFinish();
    }

    protected override void Refresh()
    {
        Release();
        Level.SetStopTime(true, this, covers: step.IsUI != Thing);
        var place = Point();
        // Without a target of its own a tap anywhere leads on.
        maskBg.Active = step.IsUI != Thing;
        des.SetKeyId(step.DialogId);
        content.Offset = new(0, place.Y + Utility.Parse(step.DialogPos).Y);
        content.ScaleTo(1, 0.3f, Ease.OutBack).From(0.6f).Unscaled();
        fingger.Active = step.IsShowFinger == 1;
        fingger.Offset = place;
    }

    /// <summary>Lifts what the step is about out of its surroundings and answers where it is.</summary>
    Vector2 Point()
    {
        if (step.IsUI == Thing)
        {
            Level.Guided = thing = Level.NextGuided();
            return thing is null ? default : GameController.Instance.ItemCamera!.ToScreen(thing.Node.WorldPosition);
        }
        var found = UIManager.Instance.Find(step.Path);
        if (found is null)
        {
            Log.Error("guide", $"Step {step.ID} looks for {step.Path}, which isn't there");
            return default;
        }
        target = (found, found.Order);
        found.Order = TargetOrder;
        return new Vector2(found.WorldPosition.X, found.WorldPosition.Y) * RectNode.UnitsPerWorld;
    }

    /// <summary>Everything is as it was before the step.</summary>
    void Release()
    {
        if (target is var (control, order)) control.Order = order;
        (target, thing, Level.Guided) = (null, null, null);
    }

    /// <summary>The finger comes down and lifts again.</summary>
    Sequence Tap()
    {
        Vector2 away = new(100, -110), near = new(74, -80);
        return new Sequence()
            .Call(0, () => (hand.Offset, touch.Scale, touch.Alpha) = (away, Vector3.Zero, 0))
            .Append(hand.OffsetTo(near, 0.28f, Ease.InQuad))
            .Join(hand.ScaleTo(0.92f, 0.28f, Ease.InQuad))
            .Append(touch.ScaleTo(1, 0.4f))
            .Join(touch.FadeTo(0, 0.4f, Ease.InQuad).From(1))
            .Join(hand.OffsetTo(away, 0.35f, Ease.InOutSine))
            .Join(hand.ScaleTo(1, 0.35f))
            .Wait(0.25f)
            .Unscaled();
    }
}
