namespace Tumbletray.Game;

/// <summary>
/// The player's running events before a level, each once: one in its own place, all as tabs with their picture. Those that wait to be
/// started come first. While there is none, the heap itself invites.
/// </summary>
sealed class UILevelEnterProAcitity : RectNode
{
    /// <summary>The place that invites as long as there is no event.</summary>
    public const string Heap = "heap";

    const int Most = 4;
    const float TabHeight = 116, TabWide = 132, PanelHeight = 330, AbovePanel = 24, Gap = 12, BelowPanel = 62, WithoutEvents = 416, Wide = UILevelEnterPro.Wide;

    readonly Action shown;
    readonly Stack tabs;
    readonly RectNode place;
    LevelStrip[] strips = [];

    /// <param name="shown">Another event is in sight.</param>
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

    /// <summary>Where the chosen event takes place; null when it has none.</summary>
    public string? Stage { get; private set; }

    /// <summary>How far above its lower edge the ground lies.</summary>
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

    /// <summary>How it stands is said by its panel; only one without any has its number here.</summary>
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
