/*
 * Builds the album page from the event's hub and redraws it from the album's current state.
 * Everything goes through ShowSet: the page's refresh, a tapped tab and an opened box all lead
 * there, and it turns the chosen set into a flat array of lines, then updates tabs, list and box.
 * The list knows only line numbers, so its callbacks for kind, height and content look each one up
 * in that array, which must be replaced before the list is told its new length. The title, card,
 * tab and box classes keep no album state of their own; each Show call sets what they display.
 */
namespace Tumbletray.Game;

/// <summary>
/// The album page: all items that can be found in an event, grouped by rarity. Missing items are silhouettes with a question mark. A
/// complete set unlocks its reward box.
/// </summary>
public sealed class UIContestAlbum<T> : UIListPage where T : Singleton<T>, IContest, new()
{
    /// <summary>
    /// Sets both the size of the chunks that ShowSet cuts and the number of cells in each
    /// AlbumLine, so a chunk always fits its line.
    /// </summary>
    const int ItemsPerLine = 4;

    /// <summary>The kinds of lines in the list.</summary>
    const int TitleKind = 0, ItemsKind = 1;

    readonly ListView<RectNode> lines;
    readonly AlbumTabs? tabs;
    readonly AlbumBox box;
    /// <summary>
    /// The set IDs in the order of the tabs. Tabs report a position, which has to be translated
    /// through this array because IDs needn't start at 0 or be consecutive.
    /// </summary>
    readonly int[] sets;

    /// <summary>The content of each line: a title if it has no items, otherwise items of one rarity.</summary>
    (Rarity Rarity, IAlbumItem[] Items)[] lineContents = [];
    /// <summary>
    /// The ID of the set on show. OnShow stores the requested one here, and Refresh checks it
    /// before use.
    /// </summary>
    int set;

    /// <summary>
    /// Static because the constructor passes values from the hub to its base class, where instance
    /// members can't be used yet.
    /// </summary>
    static IContest Contest => Singleton<T>.Instance;

    static EventHub Hub => Contest.Hub;

    /// <param name="set">The set to show first.</param>
    public static void OnShow(int set = 0, Action? onClosed = null) => UIManager.Instance.Show<UIContestAlbum<T>>(view => view.set = set, onClosed);

    /// <summary>
    /// The header's height goes by the number of sets, but the tabs depend on the theme's
    /// NameIdOfSet, so a theme for several sets has to provide that function.
    /// </summary>
    public UIContestAlbum() : base(
        Hub.Theme.PageSceneryName, Hub.Theme.Colour, Hub.Theme.AlbumTitleId,
        headerHeight: Hub.Album.Sets.Count > 1 ? 136 : 20, footerHeight: 300)
    {
        // Must come before the tabs, whose names are looked up from these IDs right away.
        sets = [.. Hub.Album.Sets.Keys];
        if (Hub.Theme.NameIdOfSet is { } nameIdOf)
            Header.Add(tabs = new AlbumTabs([.. sets.Select(nameIdOf)], i => ShowSet(sets[i])) { Anchor = Anchor.Fill });
        lines = List.Add(new ListView<RectNode>(kind => kind == TitleKind ? new AlbumTitle() : new AlbumLine(ItemsPerLine, Hub), Fill)
        {
            Anchor = Anchor.Fill, KindOf = KindOf, HeightOf = HeightOf, Gap = 18, Margin = 16,
        });
        box = Footer.Add(new AlbumBox(OpenBox) { Anchor = Anchor.Fill });
    }

    /// <summary>
    /// An empty item array marks a title. Chunks are never empty, so a line of items can't be
    /// mistaken for one.
    /// </summary>
    int KindOf(int line) => lineContents[line].Items.Length == 0 ? TitleKind : ItemsKind;

    float HeightOf(int line)
    {
        if (KindOf(line) == ItemsKind) return AlbumLine.CardHeight;
        // The ribbon sits at the bottom of its line, so the extra 26 units of later titles become
        // space above them, which separates a rarity from the cards before it.
        bool isFirstLine = line == 0;
        return isFirstLine ? 86 : 112;
    }

    /// <summary>
    /// Falls back to the first set if the requested ID isn't in the album, and to 0 if the album
    /// has no sets, which ShowSet displays as an empty list.
    /// </summary>
    protected override void Refresh() => ShowSet(sets.Contains(set) ? set : sets.FirstOrDefault());

    void ShowSet(int chosen)
    {
        // An open tooltip belongs to the previous set.
        if (chosen != set) UIManager.Instance.Hide<RewardTooltip>();
        set = chosen;
        // The dots are computed in the order of the set IDs, matching the tabs. An unknown set
        // gives position -1, which highlights no tab.
        tabs?.Show(Array.IndexOf(sets, chosen), [.. sets.Select(static eachSet => Hub.Album.BoxStatusOf(eachSet).IsClaimable)]);
        // Each rarity begins with its title, the line without items.
        lineContents =
        [
            .. Hub.Album.Sets.GetValueOrDefault(chosen, [])
                .GroupBy(static item => Hub.Theme.RarityOf(item.ItemLevel))
                .OrderBy(static group => group.Key)
                .SelectMany(static group => group.Chunk(ItemsPerLine).Select(line => (group.Key, line)).Prepend((group.Key, []))),
        ];
        lines.ScrollTo(0);
        lines.Count = lineContents.Length;
        box.Show(chosen, Hub.Album);
    }

    /// <summary>
    /// The cast relies on the list's factory, which creates only these two types, and on KindOf
    /// choosing between them by the same array that is read here.
    /// </summary>
    void Fill(RectNode line, int i)
    {
        if (line is AlbumTitle title) title.Show(lineContents[i].Rarity);
        else ((AlbumLine)line).Show(lineContents[i].Items, lineContents[i].Rarity);
    }

    /// <summary>Opens the box of a complete set. For an incomplete one, shows what the box contains.</summary>
    void OpenBox()
    {
        var album = Hub.Album;
        // The attempt to open comes first, and a null result leads to the preview. ShowSet runs
        // again afterwards so that the tab's dot and the box reflect the claim. Tapping a box that
        // was already claimed does nothing.
        if (album.OpenBox(set) is { } rewards) UIRewardBoxView.OnShow(rewards, () => ShowSet(set), chest: UIRewardBoxView.ChestNumberOf("chest_purple"));
        else if (album.BoxStatusOf(set) == AwardStatus.UnderWay && album.RewardsOf(set) is { Count: > 0 } content)
            RewardTooltip.OnShow(box.Chest, content, seconds: 2);
    }
}

/// <summary>The name and colour of each rarity.</summary>
static class Rarities
{
    public const string Common = "ID1329", Rare = "ID1330", Epic = "ID1331", Legendary = "ID1332";

    /// <summary>
    /// The last case also catches values outside the enum, here and in AccentOf. A new rarity would
    /// therefore look like Legendary until both have a case for it.
    /// </summary>
    public static string TextIdOf(Rarity rarity) =>
        rarity switch { Rarity.Common => Common, Rarity.Rare => Rare, Rarity.Epic => Epic, _ => Legendary };

    public static Accent AccentOf(Rarity rarity) =>
        Accent.Of(rarity switch { Rarity.Common => 0x5CC93C, Rarity.Rare => 0x2EA8EC, Rarity.Epic => 0xB45AF0, _ => 0xF5A81C });
}

/// <summary>The tabs for the album's sets. A red dot marks a set whose box can be opened.</summary>
sealed class AlbumTabs : RectNode
{
    readonly (GameButton Tab, Image Dot)[] tabs;

    public AlbumTabs(string[] nameIds, Action<int> onChosen)
    {
        tabs = [.. nameIds.Select((nameId, i) =>
        {
            // Each tab gets an equal share of the width: with two tabs, the first spans 0 to 0.5
            // and the second 0.5 to 1.
            var tab = new GameButton(Skins.BlueButton, () => onChosen(i))
            {
                Anchor = Anchor.Stretch((float)i / nameIds.Length, 0, (i + 1f) / nameIds.Length, 1), Size = new(-14, -14),
                Children = [new TextI18N(nameId, TextStyles.OnBlue with { Size = 38 }) { Inset = new(12, 6, 12, 22), SmallestSize = 22 }],
            };
            return (tab, tab.Add(new Image(Skins.RedDot) { Anchor = Anchor.TopRight, Offset = new(-14, -10) }));
        })];
        Children = [new RectNode { Inset = new(24, 0, 24, 0), Children = [.. tabs.Select(static tab => tab.Tab)] }];
    }

    /// <summary>
    /// Takes the position of the chosen tab, not its set ID, and needs a dot value for every tab.
    /// </summary>
    public void Show(int chosen, bool[] hasDot)
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            tabs[i].Tab.Sprite = i == chosen ? Skins.OrangeButton : Skins.BlueButton;
            tabs[i].Dot.Active = hasDot[i];
        }
    }
}

sealed class AlbumTitle : RectNode
{
    readonly Image ribbon;
    readonly TextI18N name;

    /// <summary>
    /// The text given here is only a placeholder; Show replaces it along with the style and the
    /// ribbon.
    /// </summary>
    public AlbumTitle() => Children =
    [
        ribbon = new Image
        {
            Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Offset = new(0, 4), Size = new(420, 78),
            Children = [name = new TextI18N(Rarities.Rare, TextStyles.OnBlue) { Inset = new(24, 4, 24, 16), Wrap = false, SmallestSize = 28 }],
        },
    ];

    public void Show(Rarity rarity)
    {
        ribbon.Sprite = Rarities.AccentOf(rarity).Ribbon;
        name.Style = Rarities.AccentOf(rarity).TextStyle with { Size = 44 };
        name.SetText(Rarities.TextIdOf(rarity));
    }
}

sealed class AlbumLine : RectNode
{
    public const float CardHeight = 290;

    readonly Cell[] cells;

    /// <summary>
    /// The hub is handed down to the cells because this class isn't generic and so doesn't know the
    /// event's type.
    /// </summary>
    public AlbumLine(int count, EventHub hub) => Children = cells =
    [
        .. Enumerable.Range(0, count).Select(i =>
            new Cell(hub) { Anchor = Anchor.Stretch((float)i / count, 0, (i + 1f) / count, 1), Size = new(-16, 0) }),
    ];

    /// <summary>Shows one line of items, centred if the line isn't full.</summary>
    public void Show(IAlbumItem[] items, Rarity rarity)
    {
        for (int i = 0; i < cells.Length; i++)
        {
            cells[i].Active = i < items.Length;
            if (i >= items.Length) continue;
            // Half of the free columns go to the left. Two items in four cells get columns 1 and
            // 2, so they span 0.25 to 0.75; three items start at column 0.5. The anchors are set
            // on every call, so a line that was partly filled before is laid out correctly when it
            // is full.
            float column = (cells.Length - items.Length) / 2f + i;
            cells[i].Anchor = Anchor.Stretch(column / cells.Length, 0, (column + 1) / cells.Length, 1);
            cells[i].Show(items[i], rarity);
        }
    }

    sealed class Cell : Image
    {
        readonly EventHub hub;
        readonly Image picture, questionMark;
        readonly TextI18N name;
        readonly Label points;

        public Cell(EventHub hub)
        {
            this.hub = hub;
            Children =
            [
                picture = new Image { Anchor = Anchor.Top, Size = new(200), Offset = new(0, -112), KeepsAspectRatio = true },
                questionMark = new Image { Sprite = Things.SpriteOf("questionmark"), Anchor = Anchor.Bottom, Size = new(84), Offset = new(0, 62) },
                name = new TextI18N("", TextStyles.OnPanel with { Size = 34, Weight = TextWeight.Black })
                {
                    Anchor = Anchor.BottomStretch, Size = new(-24, 76), Offset = new(0, 52), SmallestSize = 28,
                },
                points = new Label("", TextStyles.OnScene with { Size = 46 }) { IsCounter = true, Anchor = Anchor.Bottom, Offset = new(0, 46) },
            ];
        }

        public void Show(IAlbumItem item, Rarity rarity)
        {
            bool isFound = hub.Album.IsFound(item.ID);
            Sprite = isFound ? Rarities.AccentOf(rarity).Card : Skins.BlueCard;
            picture.Sprite = Things.SpriteOf(item.Icon);
            // The dark tint and the lower opacity turn the item's own picture into the silhouette,
            // so no second picture is needed.
            picture.Tint = isFound ? Colour.White : 0x1B3A66;
            picture.Alpha = isFound ? 1 : 0.45f;
            var pointsOf = hub.Theme.PointsOf;
            questionMark.Active = !isFound;
            // A found item shows either its name or its points, depending on whether the theme has
            // PointsOf; a missing item shows neither.
            name.Active = isFound && pointsOf is null;
            points.Active = isFound && pointsOf is not null;
            name.SetText(item.ItemName);
            // Without PointsOf the value is null, which formats as an empty text.
            points.Text = $"{pointsOf?.Invoke(item)}";
        }
    }
}

/// <summary>The reward box of a set, with the number of items found so far.</summary>
sealed class AlbumBox : RectNode
{
    const string CompleteTheSet = "ID1333", TapToClaim = "ID1350";

    readonly ProgressBar bar;
    readonly TextI18N caption;
    readonly Image rays, tick;

    public AlbumBox(Action onTapped) => Children =
    [
        new Image(Skins.Row) { Inset = new(30, 20, 30, 34) },
        rays = new Image(EffectSprites.Rays) { Size = new(420), Offset = new(-330, 6), Tint = new(1, 0.9f, 0.4f, 0.8f) }.Repeat(Reactions.Turn),
        Chest = new GameButton(Things.LargeSpriteOf("chest_purple"), onTapped) { Size = new(270), Offset = new(-330, 20) },
        tick = new Image { Sprite = Things.SpriteOf("tick"), Size = new(120), Offset = new(-250, -40) },
        caption = new TextI18N(CompleteTheSet, TextStyles.OnPanel with { Size = 42 }) { Size = new(600, 110), Offset = new(170, 52), SmallestSize = 28 },
        bar = new ProgressBar { Size = new(520, 64), Offset = new(170, -48) },
    ];

    /// <summary>
    /// Exposed so that the page can attach the tooltip with the box's contents to the chest.
    /// </summary>
    internal GameButton Chest { get; }

    public void Show(int set, Album album)
    {
        var status = album.BoxStatusOf(set);
        caption.SetText(status switch { AwardStatus.UnderWay => CompleteTheSet, AwardStatus.InReceive => TapToClaim, _ => TextId.Claimed });
        // A set that the album doesn't have counts as having 0 items.
        bar.Show(album.CountFound(set), album.Sets.GetValueOrDefault(set, []).Length);
        rays.Active = status.IsClaimable;
        tick.Active = status.IsClaimed;
        Chest.Tint = status.IsClaimed ? new(1, 1, 1, 0.6f) : Colour.White;
    }
}
