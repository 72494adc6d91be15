namespace Tumbletray.Game;

/// <summary>
/// The player's running events, shown before a level: the chosen one with its panel, and all of them as tabs with a picture. Events that
/// wait to be started come first. Without any event, a heap of objects is shown instead.
/// </summary>
sealed class UILevelEnterProAcitity : RectNode
{
    /// <summary>The stage that is shown without an event.</summary>
    public const string Heap = "heap";

    const int Most = 4;
    const float TabHeight = 116, TabWide = 132, PanelHeight = 330, AbovePanel = 24, Gap = 12, BelowPanel = 62, WithoutEvents = 416, Wide = UILevelEnterPro.Wide;

    readonly Action shown;
    readonly Stack tabs;
    readonly RectNode place;
    LevelStrip[] strips = [];

    /// <param name="shown">Called when another event is shown.</param>
    public UILevelEnterProAcitity(Action shown)
    {
        this.shown = shown;
        Size = new(Wide, TabHeight);
        Children =
        [
            tabs = new Stack { Anchor = Anchor.Top, Pivot = new(0.5f, 1), Gap = Gap },
            place = new RectNode("panel") { Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Size = new(Wide, PanelHeight), Offset = new(0, BelowPanel) },
        ];
    }

    /// <summary>The chosen event's stage; null if it has none.</summary>
    public string? Stage { get; private set; }

    /// <summary>The height of the stage's ground above this node's lower edge.</summary>
    public static float Ground => BelowPanel + 62;

    public void InitTitle()
    {
        strips =
        [
            .. Features.Ask<ILevelStrip, LevelStrip?>("level", static feature => [feature.Strip])
                .OfType<LevelStrip>()
                .OrderByDescending(static strip => strip.IsWaiting)
                .Take(Most),
        ];
        if (strips.Length > 0) Choose(strips[0]);
        else
        {
            tabs.Active = false;
            place.Children = [];
            (Size, Stage) = (new(Wide, WithoutEvents), Heap);
        }
    }

    void Choose(LevelStrip chosen)
    {
        bool hasTabs = strips.Length > 1 || chosen.Panel is null;
        float above = hasTabs ? TabHeight + Gap : 0;
        tabs.Active = hasTabs;
        tabs.Children = hasTabs ? [.. strips.Select(strip => Tab(strip, strip == chosen))] : [];
        place.Children = chosen.Panel is { } panel ? [panel()] : [];
        Size = new(Wide, chosen.Panel is null ? TabHeight : above + AbovePanel + PanelHeight + BelowPanel);
        Stage = chosen.Panel is null ? null : chosen.Stage;
        shown();
    }

    /// <summary>Makes an event's tab. Only an event without a panel shows its progress there.</summary>
    ButtonAnimation Tab(LevelStrip strip, bool isChosen)
    {
        bool hasNumber = strip.Panel is null;
        return new(isChosen ? Skins.Card : Skins.BlueCard, () => Choose(strip))
        {
            Size = new(hasNumber ? 2 * TabWide : TabWide, TabHeight),
            Children =
            [
                new Image
                {
                    Sprite = Things.Portrait(strip.Thing), Size = new(100),
                    Anchor = hasNumber ? Anchor.Left : Anchor.Centre, Offset = new(hasNumber ? 62 : 0, 4),
                },
                new Label(hasNumber ? strip.Progress : "", Lettering.OnScene with { Size = 50 })
                {
                    Inset = new(112, 8, 10, 14), SmallestSize = 34, Wrap = false,
                },
            ],
        };
    }
}
