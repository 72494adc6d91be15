namespace Tumbletray.Game;

/// <summary>
/// An event's introduction, which the event's view adds on top of itself. It highlights one part of the view after another and explains
/// it in a sentence. The next step comes when the player taps or when the event sends a <see cref="GuideEvent"/> through
/// <see cref="EventGlobal"/>. The steps are in ActiveGuideActive.json and refer to the parts by the names of their nodes.
/// <code>Add(new UIActivityGuideView("LavaAdvModel", this, ended: () => …));</code>
/// </summary>
public sealed class UIActivityGuideView : RectNode
{
    const float FadeTime = 0.3f;

    readonly List<ActiveGuideConfigDB> steps;
    readonly RectNode view;
    readonly Action? ended;
    readonly Block bkImage;
    readonly Button BtnClick;
    readonly LessonWords words;
    int stepNum = -1, due;
    RectNode? curControlObj;
    int? orgOrder;
    Vector2 room;
    GuideEvent awaited = GuideEvent.NoneGuide;

    /// <param name="guideStr">The name under which the table lists the steps.</param>
    /// <param name="view">The event's view, which contains the parts.</param>
    /// <param name="ended">Called once, when the last step is over.</param>
    public UIActivityGuideView(string guideStr, RectNode view, Action? ended = null)
    {
        (this.view, this.ended, Anchor) = (view, ended, Anchor.Fill);
        steps = GuideController.Instance.GetConfigActiveDB(guideStr) ?? [];
        Children =
        [
            bkImage = new Block(UIEffectPanel.Dusk.Fade(0.45f)) { Touchable = true, Alpha = 0 },
            BtnClick = new Button { IsWayOut = true, Anchor = Anchor.Fill, Clicked = OnClickSend, Active = false },
            words = new LessonWords { WidestLine = 530 },
        ];
        // In another language the page may be mirrored.
        this.Follow(PointAtPart);
    }

    ActiveGuideConfigDB Step => steps[stepNum];

    /// <summary>Starts the introduction, or repeats the current step if the view was closed in between.</summary>
    protected override void OnEnabled()
    {
        stepNum = Math.Max(stepNum - 1, -1);
        Next();
    }

    /// <summary>Restores the highlighted part, however the view is closed.</summary>
    protected override void OnDisabled()
    {
        PutBack();
        Await(GuideEvent.NoneGuide);
    }

    void Next()
    {
        PutBack();
        BtnClick.Active = words.Active = false;
        int before = stepNum < 0 ? 0 : Step.Step;
        if (++stepNum >= steps.Count)
        {
            Active = false;
            ended?.Invoke();
            return;
        }
        due = Math.Max(Step.ReceiveMesNum, 1);
        if (Step.ReceiveMes <= (int)GuideEvent.NoneGuide || Step.Step == before)
        {
            Show();
            return;
        }
        // Until the event sends its signal, nothing covers the view.
        bkImage.Active = false;
        Await((GuideEvent)Step.ReceiveMes);
    }

    void Await(GuideEvent message)
    {
        if (awaited != GuideEvent.NoneGuide) EventGlobal.RemoveEvent(awaited, Heard);
        awaited = message;
        if (awaited != GuideEvent.NoneGuide) EventGlobal.AddEvent(awaited, Heard);
    }

    void Heard(object[] _)
    {
        bool isOver = words.Active;
        if (!isOver && --due > 0) return;
        Await(GuideEvent.NoneGuide);
        After(isOver ? 0 : Step.DelayShow, isOver ? Next : Show);
    }

    void Show()
    {
        bkImage.Active = true;
        bkImage.Order = Step.SelfOrder > 0 ? Step.SelfOrder : null;
        if (Step.AlphaEnd >= 0)
        {
            float alpha = Step.AlphaEnd / 255f;
            if (Step.IsFadeIn) bkImage.FadeTo(alpha, FadeTime).From(Step.AlphaStart / 255f);
            else bkImage.Alpha = alpha;
        }
        BtnClick.Order = words.Order = Math.Max(Step.SelfOrder, Step.TargetOrder) + 2;
        BtnClick.Active = Step.IsClick;
        Lift(Step.TargetObj);
        words.Say(Step.TipsId, Step.IsNeedClick, Step.IsClick);
        PointAtPart();
        if (!Step.IsClick) Await((GuideEvent)Step.NextReceiveMes);
    }

    void PointAtPart()
    {
        if (!words.Active) return;
        var part = (Step.TargetPos == "" ? null : PartOf(Step.TargetPos)) ?? curControlObj;
        words.PointAt(part is null ? default : AreaOf(part), view);
    }

    /// <summary>Moves the text when the size of the window has changed.</summary>
    protected override void OnLateUpdate()
    {
        if (room == Area.Size) return;
        room = Area.Size;
        PointAtPart();
    }

    /// <summary>Raises a part above the dark layer.</summary>
    void Lift(string name)
    {
        if (PartOf(name) is not { } part || Step.TargetOrder < 0) return;
        (curControlObj, orgOrder) = (part, part.Order);
        part.Order = Step.TargetOrder;
    }

    RectNode? PartOf(string name) => view.GetBelow<RectNode>().FirstOrDefault(part => part.Name == name);

    void PutBack()
    {
        if (curControlObj is not null) curControlObj.Order = orgOrder;
        curControlObj = null;
    }

    void OnClickSend()
    {
        if (Step.NextSendMes > (int)GuideEvent.NoneGuide)
        {
            var message = (GuideEvent)Step.NextSendMes;
            Host.Current.Screen.After(Step.DelaySend, () => EventGlobal.DispatchEvent(message));
        }
        Next();
    }
}
