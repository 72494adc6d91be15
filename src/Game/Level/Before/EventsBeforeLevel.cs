namespace Tumbletray.Game;

/// <summary>
/// The player's running events, shown before a level: the chosen one with its panel, and all of them as tabs with a picture. Events that
/// wait to be started come first. Without any event, a heap of objects is shown instead.
/// </summary>
sealed class UILevelEnterProAcitity : RectNode // alias EventsBeforeLevel
{
    /// <summary>The scene that is shown without an event.</summary>
    public const string HeapScene = "heap";

    const int MaxTabs = 4;
    const float TabHeight = 116, TabWidth = 132, HeapHeight = 476, Gap = 12;
    const float PanelWidth = UIBeforeLevel.RowWidth, PanelHeight = 330, AbovePanel = 24, BelowPanel = 62;

    /// <summary>The height of the scene's ground above the panel's lower edge.</summary>
    const float GroundInPanel = 62;

    readonly Action onChosen;
    readonly Stack tabs;
    readonly RectNode panelFrame;
    EventSummary[] summaries = [];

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

    /// <summary>The name of the chosen event's scene; null if it has none.</summary>
    public string? SceneName { get; private set; }

    /// <summary>The height of the scene's ground above this node's lower edge.</summary>
    public static float GroundHeight => BelowPanel + GroundInPanel;

    /// <summary>Finds the running events and chooses the first one.</summary>
    public void InitTitle()
    {
        summaries =
        [
            .. Participants.Collect<ISummaryBeforeLevel, EventSummary?>("level", static feature => [feature.Summary])
                .OfType<EventSummary>()
                .OrderByDescending(static summary => summary.IsStartPending)
                .Take(MaxTabs),
        ];
        if (summaries.Length > 0) Choose(summaries[0]);
        else
        {
            tabs.Active = false;
            panelFrame.Children = [];
            Size = new(PanelWidth, HeapHeight);
            SceneName = HeapScene;
        }
    }

    void Choose(EventSummary chosen)
    {
        // A single event needs no tab, unless only the tab shows its progress.
        bool hasTabs = summaries.Length > 1 || chosen.CreatePanel is null;
        tabs.Active = hasTabs;
        tabs.Children = hasTabs ? [.. summaries.Select(summary => CreateTab(summary, summary == chosen))] : [];
        if (chosen.CreatePanel is { } createPanel)
        {
            float tabsHeight = hasTabs ? TabHeight + Gap : 0;
            panelFrame.Children = [createPanel()];
            Size = new(PanelWidth, tabsHeight + AbovePanel + PanelHeight + BelowPanel);
            SceneName = chosen.SceneName;
        }
        else
        {
            panelFrame.Children = [];
            Size = new(PanelWidth, TabHeight);
            SceneName = null;
        }
        onChosen();
    }

    /// <summary>Makes an event's tab. Only an event without a panel shows its progress there.</summary>
    GameButton CreateTab(EventSummary summary, bool isChosen)
    {
        bool showsProgress = summary.CreatePanel is null;
        return new(isChosen ? Skins.Card : Skins.BlueCard, () => Choose(summary))
        {
            Size = new(showsProgress ? 2 * TabWidth : TabWidth, TabHeight),
            Children =
            [
                new Image
                {
                    Sprite = Things.SpriteOf(summary.Picture), Size = new(100),
                    Anchor = showsProgress ? Anchor.Left : Anchor.Centre, Offset = new(showsProgress ? 62 : 0, 4),
                },
                new Label(showsProgress ? summary.Progress : "", TextStyles.OnScene with { Size = 50 })
                {
                    Inset = new(112, 8, 10, 14), SmallestSize = 34, Wrap = false,
                },
            ],
        };
    }
}
