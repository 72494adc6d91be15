namespace Tumbletray.Game;

/// <summary>
/// The player's running events before a level, each once: one in its own place with its name, all as tabs with one number. Those that
/// wait to be started come first. While there is none, the heap itself invites.
/// </summary>
sealed class UILevelEnterProAcitity : RectNode
{
    const int Most = 4;
    const float TabHeight = 136, PanelHeight = 330, Gap = 12, NameHeight = 64, BelowPanel = 62, WithoutEvents = 416, Wide = UILevelEnterPro.Wide;

    readonly Action shown;
    readonly Stack tabs;
    readonly RectNode place;
    readonly Image sign;
    readonly TextI18N name;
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
            sign = new Image(Skins.Pill) { Anchor = Anchor.Top, Size = new(440, NameHeight), Offset = new(0, -NameHeight / 2), Children = [name = new TextI18N("", Lettering.OnBlue with { Size = 40 }) { Inset = new(24, 4, 24, 8), Wrap = false }] },
        ];
    }

    /// <summary>Where the chosen event takes place; null when it has none.</summary>
    public string? Stage { get; private set; }

    /// <summary>How far above its lower edge the ground lies.</summary>
    public static float Ground => BelowPanel + 62;

    public void InitTitle()
    {
        strips = [.. Features.Ask<ILevelStrip, LevelStrip?>("level", static feature => [feature.Strip]).OfType<LevelStrip>().OrderByDescending(static strip => strip.IsWaiting).Take(Most)];
        if (strips.Length > 0) Choose(strips[0]);
        else
        {
            sign.Active = tabs.Active = false;
            place.Children = [];
            (Size, Stage) = (new(Wide, WithoutEvents), "heap");
        }
    }

    void Choose(LevelStrip chosen)
    {
        bool hasTabs = strips.Length > 1 || chosen.Panel is null;
        float above = hasTabs ? TabHeight + Gap : 0;
        (sign.Active, tabs.Active) = (chosen.Panel is not null, hasTabs);
        name.SetKeyId(chosen.TitleId);
        sign.Offset = new(0, -above - NameHeight / 2);
        tabs.Children = hasTabs ? [.. strips.Select(strip => Tab(strip, strip == chosen))] : [];
        place.Children = chosen.Panel is { } panel ? [panel()] : [];
        Size = new(Wide, chosen.Panel is null ? TabHeight : above + NameHeight / 2 + PanelHeight + BelowPanel);
        Stage = chosen.Panel is null ? null : chosen.Stage;
        shown();
    }

    ButtonAnimation Tab(LevelStrip strip, bool isChosen) => new(isChosen ? Skins.Card : Skins.BlueCard, () => Choose(strip))
    {
        Size = new((Wide - (strips.Length - 1) * Gap) / Math.Max(strips.Length, 3), TabHeight),
        Children =
        [
            new Image { Sprite = Things.Portrait(strip.Thing), Anchor = Anchor.Left, Size = new(112), Offset = new(66, 4) },
            new Label(strip.Progress, Lettering.OnScene with { Size = 50 }) { Inset = new(122, 8, 10, 14), SmallestSize = 34, Wrap = false },
        ],
    };
}
