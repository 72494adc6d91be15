namespace Tumbletray.Game;

/// <summary>
/// The player's running events before a level: a tab for each with its progress, and below them how the chosen one stands. One that
/// waits to be started comes first.
/// </summary>
sealed class UILevelEnterProAcitity : RectNode
{
    const int Most = 4;
    const float TabHeight = 128, PanelHeight = 330, Wide = 860;

    readonly Stack tabs;
    readonly RectNode place;
    LevelStrip[] strips = [];

    public UILevelEnterProAcitity()
    {
        Size = new(Wide, TabHeight);
        Children =
        [
            tabs = new Stack { Anchor = Anchor.Top, Pivot = new(0.5f, 1), Gap = 16 },
            place = new RectNode("panel") { Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Size = new(Wide, PanelHeight) },
        ];
    }

    public void InitTitle()
    {
        strips = [.. Features.Ask<ILevelStrip, LevelStrip?>("level", static feature => [feature.Strip]).OfType<LevelStrip>().Take(Most)];
        Active = strips.Length > 0;
        if (Active) Choose(strips.FirstOrDefault(static strip => strip.IsWaiting) ?? strips[0]);
    }

    void Choose(LevelStrip chosen)
    {
        float width = (Wide - 16 * (strips.Length - 1)) / strips.Length;
        tabs.Children = [.. strips.Select(strip => new ButtonAnimation(strip == chosen ? Skins.Card : Skins.BlueCard, () => Choose(strip))
        {
            Size = new(width, TabHeight),
            Children =
            [
                new Image { Sprite = Things.Portrait(strip.Thing), Anchor = Anchor.Left, Size = new(104), Offset = new(66, 6) },
                new RectNode
                {
                    Inset = new(120, 12, 16, 20),
                    Children =
                    [
                        new TextI18N(strip.TitleId, Lettering.Reading with { Size = 40 }) { Anchor = Anchor.Stretch(0, 0.46f, 1, 1) },
                        new Label(strip.Progress, Lettering.OnScene with { Size = 46 }) { Anchor = Anchor.Stretch(0, 0, 1, 0.5f), SmallestSize = 24 },
                    ],
                },
            ],
        })];
        place.Children = chosen.Panel is { } panel ? [panel()] : [];
        Size = new(Wide, TabHeight + (chosen.Panel is null ? 0 : PanelHeight + 16));
    }
}
