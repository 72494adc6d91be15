namespace Tumbletray.Game;

/// <summary>
/// An event's introduction, which the event's view adds on top of itself. It highlights one part of the view after another and explains
/// it in a sentence. The next step comes when the player taps or when the event sends a <see cref="GuideEvent"/> through
/// <see cref="EventGlobal"/>. The steps are in ActiveGuideActive.json and refer to the parts by the names of their nodes.
/// <code>Add(new UIActivityGuideView("LavaAdvModel", this, onEnded: () => …));</code>
/// </summary>
public sealed class UIActivityGuideView : RectNode
{
    const float FadeSeconds = 0.3f;

    readonly List<ActiveGuideConfigDB> steps;
    readonly RectNode view;
    readonly Action? onEnded;

    /// <summary>The dark layer between the view and the highlighted part.</summary>
    readonly ColourRect veil;

    /// <summary>Covers the screen while a tap anywhere ends the step.</summary>
    readonly Button screenButton;

    readonly TutorialHint hint;

    /// <summary>The index of the current step in <see cref="steps"/>; -1 before the first.</summary>
    int stepIndex = -1;

    int missingSignals;

    /// <summary>The highlighted part.</summary>
    RectNode? highlighted;

    /// <summary>The part's own drawing order, which it gets back after the step.</summary>
    int? orderBefore;

    Vector2 lastSize;
    GuideEvent awaitedSignal = GuideEvent.NoneGuide;

    /// <param name="guideName">The name under which the table lists the steps.</param>
    /// <param name="view">The event's view, which contains the parts.</param>
    /// <param name="onEnded">Called once, when the last step is over.</param>
    public UIActivityGuideView(string guideName, RectNode view, Action? onEnded = null)
    {
        this.view = view;
        this.onEnded = onEnded;
        Anchor = Anchor.Fill;
        steps = TutorialTables.Instance.GetConfigActiveDB(guideName) ?? [];
        Children =
        [
            veil = new ColourRect(UIPopUp.Shade.Fade(0.45f)) { Touchable = true, Alpha = 0 },
            screenButton = new Button { ReactsToEscape = true, Anchor = Anchor.Fill, Tapped = Continue, Active = false },
            hint = new TutorialHint { MaxTextWidth = 530 },
        ];
        // In another language the page may be mirrored.
        this.KeepUpdated(PointAtPart);
    }

    ActiveGuideConfigDB Step => steps[stepIndex];

    /// <summary>Starts the introduction, or repeats the current step if the view was closed in between.</summary>
    protected override void OnEnabled()
    {
        stepIndex = Math.Max(stepIndex - 1, -1);
        NextStep();
    }

    /// <summary>Restores the highlighted part, however the view is closed.</summary>
    protected override void OnDisabled()
    {
        RestorePart();
        ListenFor(GuideEvent.NoneGuide);
    }

    void NextStep()
    {
        RestorePart();
        screenButton.Active = hint.Active = false;
        int previousNumber = stepIndex < 0 ? 0 : Step.Step;
        stepIndex++;
        if (stepIndex >= steps.Count)
        {
            Active = false;
            onEnded?.Invoke();
            return;
        }
        missingSignals = Math.Max(Step.ReceiveMesNum, 1);
        bool waitsForSignal = Step.ReceiveMes > (int)GuideEvent.NoneGuide && Step.Step != previousNumber;
        if (!waitsForSignal)
        {
            Show();
            return;
        }
        // Until the event sends its signal, nothing covers the view.
        veil.Active = false;
        ListenFor((GuideEvent)Step.ReceiveMes);
    }

    void ListenFor(GuideEvent signal)
    {
        if (awaitedSignal != GuideEvent.NoneGuide) EventGlobal.RemoveEvent(awaitedSignal, OnSignal);
        awaitedSignal = signal;
        if (awaitedSignal != GuideEvent.NoneGuide) EventGlobal.AddEvent(awaitedSignal, OnSignal);
    }

    /// <summary>Called when the event has sent the awaited signal, which either ends the current step or starts the next one.</summary>
    void OnSignal(object[] _)
    {
        // The hint is visible from the beginning of a step to its end.
        bool endsStep = hint.Active;
        if (!endsStep) missingSignals--;
        if (!endsStep && missingSignals > 0) return;
        ListenFor(GuideEvent.NoneGuide);
        // The event may still be changing its view when it sends the signal.
        if (endsStep) After(0, NextStep);
        else After(Step.DelayShow, Show);
    }

    void Show()
    {
        veil.Active = true;
        veil.Order = Step.SelfOrder > 0 ? Step.SelfOrder : null;
        if (Step.AlphaEnd >= 0)
        {
            float alpha = Step.AlphaEnd / 255f;
            if (Step.IsFadeIn) veil.FadeTo(alpha, FadeSeconds).From(Step.AlphaStart / 255f);
            else veil.Alpha = alpha;
        }
        screenButton.Order = hint.Order = Math.Max(Step.SelfOrder, Step.TargetOrder) + 2;
        screenButton.Active = Step.IsClick;
        RaisePart(Step.TargetObj);
        hint.Show(Step.TipsId, hasHand: Step.IsNeedClick, endsWithAnyTap: Step.IsClick);
        PointAtPart();
        if (!Step.IsClick) ListenFor((GuideEvent)Step.NextReceiveMes);
    }

    void PointAtPart()
    {
        if (!hint.Active) return;
        var target = Step.TargetPos == "" ? null : PartOf(Step.TargetPos);
        var part = target ?? highlighted;
        // Without a part, the hint points at the middle of the screen.
        hint.PointAt(part is null ? default : AreaOf(part), view);
    }

    /// <summary>Moves the text when the size of the window has changed.</summary>
    protected override void OnLateUpdate()
    {
        if (lastSize == Area.Size) return;
        lastSize = Area.Size;
        PointAtPart();
    }

    /// <summary>Raises a part above the dark layer.</summary>
    void RaisePart(string name)
    {
        if (PartOf(name) is not { } part || Step.TargetOrder < 0) return;
        highlighted = part;
        orderBefore = part.Order;
        part.Order = Step.TargetOrder;
    }

    RectNode? PartOf(string name) => view.Descendants<RectNode>().FirstOrDefault(part => part.Name == name);

    void RestorePart()
    {
        if (highlighted is not null) highlighted.Order = orderBefore;
        highlighted = null;
    }

    void Continue()
    {
        if (Step.NextSendMes > (int)GuideEvent.NoneGuide)
        {
            var signal = (GuideEvent)Step.NextSendMes;
            // After the last step, a delay on this node would never end.
            Host.Current.Screen.After(Step.DelaySend, () => EventGlobal.DispatchEvent(signal));
        }
        NextStep();
    }
}
