namespace Tumbletray.Game;

/// <summary>
/// The player's running events before a level, each once: the chosen one with its name in its own place, the others as tabs with one
/// number. One that waits to be started comes first. While there is none, the heap itself invites.
/// </summary>
sealed class UILevelEnterProAcitity : RectNode
{
    const int Most = 4;
    const float TabHeight = 136, PanelHeight = 330, Gap = 12, Narrow = 172, NameHeight = 64, BelowPanel = 62, WithoutEvents = 416, Wide = UILevelEnterPro.Wide;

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
        strips = [.. Features.Ask<ILevelStrip, LevelStrip?>("level", static feature => [feature.Strip]).OfType<LevelStrip>().Take(Most)];
        if (strips.Length > 0) Choose(strips.FirstOrDefault(static strip => strip.IsWaiting) ?? strips[0]);
        else
        {
            sign.Active = tabs.Active = false;
            place.Children = [];
            (Size, Stage) = (new(Wide, WithoutEvents), "heap");
        }
    }

    void Choose(LevelStrip chosen)
    {
        bool isAlone = strips.Length == 1 && chosen.Panel is not null;
        (sign.Active, tabs.Active) = (isAlone, !isAlone);
        name.SetKeyId(chosen.TitleId);
        tabs.Children = isAlone ? [] : [.. strips.Select(strip => Tab(strip, strip == chosen))];
        place.Children = chosen.Panel is { } panel ? [panel()] : [];
        Size = new(Wide, (isAlone ? NameHeight / 2 : TabHeight) + (chosen.Panel is null ? 0 : PanelHeight + BelowPanel + (isAlone ? 0 : Gap)));
        Stage = chosen.Panel is null ? null : chosen.Stage;
        shown();
    }

    /// <summary>The chosen one has its name, and its number only when there is no card to show it.</summary>
    ButtonAnimation Tab(LevelStrip strip, bool isChosen) => new(isChosen ? Skins.Card : Skins.BlueCard, () => Choose(strip))
    {
        Size = new(isChosen ? Wide - (strips.Length - 1) * (Narrow + Gap) : Narrow, TabHeight),
        Children = isChosen && strip.Panel is not null
            ? [new Image { Sprite = Things.Portrait(strip.Thing), Anchor = Anchor.Left, Size = new(124), Offset = new(70, 5) }, new TextI18N(strip.TitleId, Lettering.Reading with { Size = 50 }) { Inset = new(136, 10, 20, 18), SmallestSize = 30 }]
            : [new Image { Sprite = Things.Portrait(strip.Thing), Size = new(116), Offset = new(0, 18) }, new Label(strip.Progress, Lettering.OnScene with { Size = 50 }) { Anchor = Anchor.BottomStretch, Size = new(-16, 60), Offset = new(0, 40), SmallestSize = 34, Wrap = false }],
    };
}
