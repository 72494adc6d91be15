namespace Tumbletray.Game;

/// <summary>
/// The player's running events, shown before a level: the chosen one with its panel, and all of them as tabs with a picture. Events that
/// wait to be started come first. Without any event, a heap of objects is shown instead.
/// </summary>
sealed class UILevelEnterProAcitity : RectNode
{
    /// <summary>The stage that is shown without an event.</summary>
    public const string HeapStage = "heap";

    const int MaxTabs = 4;
    const float TabHeight = 116, TabWidth = 132, PanelHeight = 330, AbovePanel = 24, Gap = 12, BelowPanel = 62, HeapHeight = 416, PanelWidth = UILevelEnterPro.RowWidth;

    readonly Action onChosen;
    readonly Stack tabs;
    readonly RectNode panelFrame;
    EventSummary[] strips = [];

    /// <param name="onChosen">Called when another event is shown.</param>
    public UILevelEnterProAcitity(Action onChosen)
    {
        this.onChosen = onChosen;
        Size = new(PanelWidth, TabHeight);
        Children =
        [
            tabs = new Stack { Anchor = Anchor.Top, Pivot = new(0.5f, 1), Gap = Gap },
            panelFrame = new RectNode("panel") { Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Size = new(PanelWidth, PanelHeight), Offset = new(0, BelowPanel) },
        ];
    }

    /// <summary>The chosen event's stage; null if it has none.</summary>
    public string? Stage { get; private set; }

    /// <summary>The height of the stage's ground above this node's lower edge.</summary>
    public static float GroundHeight => BelowPanel + 62;

    public void InitTitle()
    {
        strips =
        [
            .. Features.Collect<ISummaryBeforeLevel, EventSummary?>("level", static feature => [feature.Summary])
                .OfType<EventSummary>()
                .OrderByDescending(static strip => strip.IsStartPending)
                .Take(MaxTabs),
        ];
        if (strips.Length > 0) Choose(strips[0]);
        else
        {
            tabs.Active = false;
            panelFrame.Children = [];
            Size = new(PanelWidth, HeapHeight);
            Stage = HeapStage;
        }
    }

    void Choose(EventSummary chosen)
    {
        bool hasTabs = strips.Length > 1 || chosen.CreatePanel is null;
        float above = hasTabs ? TabHeight + Gap : 0;
        tabs.Active = hasTabs;
        tabs.Children = hasTabs ? [.. strips.Select(strip => Tab(strip, strip == chosen))] : [];
        panelFrame.Children = chosen.CreatePanel is { } panel ? [panel()] : [];
        Size = new(PanelWidth, chosen.CreatePanel is null ? TabHeight : above + AbovePanel + PanelHeight + BelowPanel);
        Stage = chosen.CreatePanel is null ? null : chosen.Stage;
        onChosen();
    }

    /// <summary>Makes an event's tab. Only an event without a panel shows its progress there.</summary>
    ButtonAnimation Tab(EventSummary strip, bool isChosen)
    {
        bool hasNumber = strip.CreatePanel is null;
        return new(isChosen ? Skins.Card : Skins.BlueCard, () => Choose(strip))
        {
            Size = new(hasNumber ? 2 * TabWidth : TabWidth, TabHeight),
            Children =
            [
                new Image
                {
                    Sprite = Things.SpriteOf(strip.Picture), Size = new(100),
                    Anchor = hasNumber ? Anchor.Left : Anchor.Centre, Offset = new(hasNumber ? 62 : 0, 4),
                },
                new Label(hasNumber ? strip.Progress : "", TextStyles.OnScene with { Size = 50 })
                {
                    Inset = new(112, 8, 10, 14), SmallestSize = 34, Wrap = false,
                },
            ],
        };
    }
}
