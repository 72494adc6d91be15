/*
 * Shows one set of an event's album at a time and lets the player open that set's reward box. A
 * tab press, the page's refresh and the end of the reward pop-up all go through one method, which
 * rebuilds a flat array of rows from the album and then updates tabs, list and box. The list's
 * callbacks look up their row by index in that array, so array and list count must change
 * together. What has been found and whether a box may be opened is decided by the album; the nodes
 * here only draw it.
 */
namespace Tumbletray.Game;

/// <summary>
/// The album page: all items that can be found in an event, grouped by rarity. Missing items are silhouettes with a question mark. A
/// complete set unlocks its reward box.
/// </summary>
public sealed class UIContestAlbum<T> : UIListPage where T : Singleton<T>, IContest, new()
{
    const int InALine = 4;

    readonly ListView<RectNode> lines;
    readonly AlbumTabs? tabs;
    readonly AlbumBox box;
    /// <summary>
    /// A row with no things is a rarity's title; one with things is a line of cells.
    /// </summary>
    readonly int[] sets;
    (Rarity Title, IAlbumThing[] Things)[] rows = [];
    /// <summary>
    /// OnShow stores the requested set here, so until Refresh has checked it the album may not
    /// contain it.
    /// </summary>
    int set;

    /// <summary>
    /// Static, because the arguments to the base constructor already read the harbour, before
    /// instance members can be used.
    /// </summary>
    static IContest Contest => Singleton<T>.Instance;

    static Harbour Harbour => Contest.Harbour;

    /// <param name="set">The set to show first.</param>
    public static void OnShow(int set = 0, Action? closed = null) => UIManager.Instance.Show<UIContestAlbum<T>>(view => view.set = set, closed);

    /// <summary>
    /// The header's height goes by the number of sets, but the tabs depend on SetNameId alone, so a
    /// look should name its sets only if there are several.
    /// </summary>
    public UIContestAlbum() : base(
        Harbour.Look.Place, Harbour.Look.Colour, Harbour.Look.AlbumId,
        headerHeight: Harbour.Album.Sets.Count > 1 ? 136 : 20, footerHeight: 300)
    {
        // Tab i stands for sets[i]. This order links the tabs, their dots and the chosen set, so
        // all three must use the same array.
        sets = [.. Harbour.Album.Sets.Keys];
        if (Harbour.Look.SetNameId is { } nameOf)
            Header.Add(tabs = new AlbumTabs([.. sets.Select(nameOf)], i => Choose(sets[i])) { Anchor = Anchor.Fill });
        // KindOf and the factory must agree: 0 makes an AlbumTitle, 1 an AlbumLine, and Fill casts
        // accordingly. A title at the very top is 86 high, later ones 112.
        lines = List.Add(new ListView<RectNode>(kind => kind == 0 ? new AlbumTitle() : new AlbumLine(InALine, Harbour), Fill)
        {
            Anchor = Anchor.Fill,
            KindOf = i => rows[i].Things.Length == 0 ? 0 : 1,
            HeightOf = i => rows[i].Things.Length > 0 ? AlbumLine.High : i == 0 ? 86 : 112,
            Gap = 18, Margin = 16,
        });
        box = Footer.Add(new AlbumBox(Open) { Anchor = Anchor.Fill });
    }

    /// <summary>
    /// Falls back to the first set if the requested one isn't in the album. An empty album gives 0,
    /// which Choose shows as no rows.
    /// </summary>
    protected override void Refresh() => Choose(sets.Contains(set) ? set : sets.FirstOrDefault());

    /// <summary>
    /// Also called with the set that is already shown, to redraw it after its box was opened.
    /// </summary>
    void Choose(int chosen)
    {
        // An open tooltip belongs to the previous set.
        if (chosen != set) UIManager.Instance.Hide<RewardTipsShow>();
        set = chosen;
        tabs?.Show(Array.IndexOf(sets, chosen), [.. sets.Select(static one => Harbour.Album.BoxOf(one) == AwardStatus.InReceive)]);
        // Puts an empty row before each rarity's lines, the lowest rarity first. Six common and
        // one epic thing give five rows: title, 4 things, 2 things, title, 1 thing.
        rows =
        [
            .. Harbour.Album.Sets.GetValueOrDefault(chosen, [])
                .GroupBy(static thing => Harbour.Look.RarityOf(thing.ItemLevel))
                .OrderBy(static group => group.Key)
                .SelectMany(static group => group.Chunk(InALine).Select(line => (group.Key, line)).Prepend((group.Key, []))),
        ];
        lines.ScrollTo(0);
        // Set only after rows has been replaced, because the list's callbacks index into rows.
        lines.Count = rows.Length;
        box.Show(chosen, Harbour.Album);
    }

    void Fill(RectNode line, int i)
    {
        if (line is AlbumTitle title) title.Show(rows[i].Title);
        else ((AlbumLine)line).Show(rows[i].Things, rows[i].Title);
    }

    /// <summary>
    /// OpenBox returns null if there is nothing to grant. Then a touch previews the prize while the
    /// set is incomplete, and does nothing once the box has been emptied.
    /// </summary>
    void Open()
    {
        var album = Harbour.Album;
        if (album.OpenBox(set) is { } rewards) UIRewardBoxView.OnShow(rewards, () => Choose(set), pifu: 4);
        else if (album.BoxOf(set) == AwardStatus.UnderWay && album.PrizeOf(set) is { Count: > 0 } prize)
            RewardTipsShow.OnShow(box.Chest, prize, seconds: 2);
    }
}

/// <summary>The name and colour of each rarity.</summary>
static class Rarities
{
    /// <summary>
    /// Legendary has no case of its own: it takes the default, as would a value outside the enum.
    /// </summary>
    public static string TextOf(Rarity rarity) =>
        rarity switch { Rarity.Common => "ID1329", Rarity.Rare => "ID1330", Rarity.Epic => "ID1331", _ => "ID1332" };

    public static Accent AccentOf(Rarity rarity) =>
        Accent.Of(rarity switch { Rarity.Common => 0x5CC93C, Rarity.Rare => 0x2EA8EC, Rarity.Epic => 0xB45AF0, _ => 0xF5A81C });
}

/// <summary>The tabs for the album's sets. A red dot marks a set whose box can be opened.</summary>
sealed class AlbumTabs : RectNode
{
    readonly (ButtonAnimation Tab, Image Dot)[] tabs;

    public AlbumTabs(string[] nameIds, Action<int> chosen)
    {
        // Each tab takes an equal share of the width: with two names, 0 to 0.5 and 0.5 to 1. The
        // cast to float prevents an integer division, which would give 0 for each left edge.
        tabs = [.. nameIds.Select((nameId, i) =>
        {
            var tab = new ButtonAnimation(Skins.BlueButton, () => chosen(i))
            {
                Anchor = Anchor.Stretch((float)i / nameIds.Length, 0, (i + 1f) / nameIds.Length, 1), Size = new(-14, -14),
                Children = [new TextI18N(nameId, Lettering.OnBlue with { Size = 38 }) { Inset = new(12, 6, 12, 22), SmallestSize = 22 }],
            };
            return (tab, tab.Add(new Image(Skins.RedDot) { Anchor = Anchor.TopRight, Offset = new(-14, -10) }));
        })];
        Children = [new RectNode { Inset = new(24, 0, 24, 0), Children = [.. tabs.Select(static one => one.Tab)] }];
    }

    /// <summary>
    /// The waiting array needs an entry for each tab, in tab order. A chosen index of -1 leaves all
    /// tabs blue.
    /// </summary>
    public void Show(int chosen, bool[] waiting)
    {
        for (int i = 0; i < tabs.Length; i++)
            (tabs[i].Tab.Sprite, tabs[i].Dot.Active) = (i == chosen ? Skins.OrangeButton : Skins.BlueButton, waiting[i]);
    }
}

sealed class AlbumTitle : RectNode
{
    readonly Image ribbon;
    readonly TextI18N name;

    public AlbumTitle() => Children =
    [
        ribbon = new Image
        {
            Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Offset = new(0, 4), Size = new(420, 78),
            Children = [name = new TextI18N("ID1330", Lettering.OnBlue) { Inset = new(24, 4, 24, 16), Wrap = false, SmallestSize = 28 }],
        },
    ];

    public void Show(Rarity rarity)
    {
        ribbon.Sprite = Rarities.AccentOf(rarity).Ribbon;
        name.Style = Rarities.AccentOf(rarity).Letters with { Size = 44 };
        name.SetKeyId(Rarities.TextOf(rarity));
    }
}

sealed class AlbumLine : RectNode
{
    /// <summary>
    /// The page's HeightOf uses this too, so that the list reserves the height for which the cells
    /// are laid out.
    /// </summary>
    public const float High = 290;

    readonly Cell[] cells;

    public AlbumLine(int count, Harbour harbour) => Children = cells =
    [
        .. Enumerable.Range(0, count).Select(i =>
            new Cell(harbour) { Anchor = Anchor.Stretch((float)i / count, 0, (i + 1f) / count, 1), Size = new(-16, 0) }),
    ];

    /// <summary>Shows one line of items, centred if the line isn't full.</summary>
    public void Show(IAlbumThing[] things, Rarity rarity)
    {
        // Cells are placed anew each time, since the previous line may have had another length.
        // With 2 things in 4 cells, left is 1 and then 2, so they cover 0.25 to 0.75 of the width.
        // With 3 things the first starts at 0.125, which is why the division is by 2f.
        for (int i = 0; i < cells.Length; i++)
        {
            cells[i].Active = i < things.Length;
            if (i >= things.Length) continue;
            float left = (cells.Length - things.Length) / 2f + i;
            cells[i].Anchor = Anchor.Stretch(left / cells.Length, 0, (left + 1) / cells.Length, 1);
            cells[i].Show(things[i], rarity);
        }
    }

    sealed class Cell : Image
    {
        readonly Harbour harbour;
        readonly Image picture, riddle;
        readonly TextI18N name;
        readonly Label worth;

        public Cell(Harbour harbour)
        {
            this.harbour = harbour;
            Children =
            [
                picture = new Image { Anchor = Anchor.Top, Size = new(200), Offset = new(0, -112), KeepsShape = true },
                riddle = new Image { Sprite = Things.Portrait("questionmark"), Anchor = Anchor.Bottom, Size = new(84), Offset = new(0, 62) },
                name = new TextI18N("", Lettering.Reading with { Size = 34, Weight = TextWeight.Black })
                {
                    Anchor = Anchor.BottomStretch, Size = new(-24, 76), Offset = new(0, 52), SmallestSize = 28,
                },
                worth = new Label("", Lettering.OnScene with { Size = 46 }) { Ticking = true, Anchor = Anchor.Bottom, Offset = new(0, 46) },
            ];
        }

        public void Show(IAlbumThing thing, Rarity rarity)
        {
            bool isKnown = harbour.Album.Has(thing.ID);
            Sprite = isKnown ? Rarities.AccentOf(rarity).Card : Skins.BlueCard;
            picture.Sprite = Things.Portrait(thing.Icon);
            (picture.Tint, picture.Alpha) = (isKnown ? Colour.White : 0x1B3A66, isKnown ? 1 : 0.45f);
            // A known thing shows either its worth or its name, depending on whether the look has
            // WorthOf; an unknown one shows only the question mark.
            var worthOf = harbour.Look.WorthOf;
            (riddle.Active, name.Active, worth.Active) = (!isKnown, isKnown && worthOf is null, isKnown && worthOf is not null);
            name.SetKeyId(thing.ItemName);
            worth.Text = $"{worthOf?.Invoke(thing)}";
        }
    }
}

/// <summary>The reward box of a set, with the number of items found so far.</summary>
sealed class AlbumBox : RectNode
{
    readonly ProgressBar bar;
    readonly TextI18N words;
    readonly Image rays, tick;

    public AlbumBox(Action touched) => Children =
    [
        new Image(Skins.Row) { Inset = new(30, 20, 30, 34) },
        rays = new Image(Bits.Rays) { Size = new(420), Offset = new(-330, 6), Tint = new(1, 0.9f, 0.4f, 0.8f) }.Repeat(Reactions.Turn),
        Chest = new ButtonAnimation(Things.LargePortrait("chest_purple"), touched) { Size = new(270), Offset = new(-330, 20) },
        tick = new Image { Sprite = Things.Portrait("tick"), Size = new(120), Offset = new(-250, -40) },
        words = new TextI18N("ID1333", Lettering.Reading with { Size = 42 }) { Size = new(600, 110), Offset = new(170, 52), SmallestSize = 28 },
        bar = new ProgressBar { Size = new(520, 64), Offset = new(170, -48) },
    ];

    /// <summary>
    /// Exposed so that the page can attach the prize tooltip to it.
    /// </summary>
    internal ButtonAnimation Chest { get; }

    /// <summary>
    /// Rays mean that the box can be opened; a tick and a weaker tint mean that it has been. A set
    /// that the album doesn't contain counts as having 0 items.
    /// </summary>
    public void Show(int set, Album album)
    {
        var status = album.BoxOf(set);
        words.SetKeyId(status == AwardStatus.UnderWay ? "ID1333" : status == AwardStatus.InReceive ? "ID1350" : "ID196");
        bar.Show(album.FoundOf(set), album.Sets.GetValueOrDefault(set, []).Length);
        (rays.Active, tick.Active) = (status == AwardStatus.InReceive, status == AwardStatus.ReceiveOver);
        Chest.Tint = status == AwardStatus.ReceiveOver ? new(1, 1, 1, 0.6f) : Colour.White;
    }
}
