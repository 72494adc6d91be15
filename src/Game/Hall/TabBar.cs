/*
 * Lays out the hall's row of tabs and animates the change from one to another. A tap only calls
 * the callback given to the constructor; the hall then decides whether the page exists and calls
 * Choose, so a tab without a page never becomes the chosen one. Positions are computed from the
 * chosen tab, which the constructor and Choose both rely on. The nested button class handles the
 * look of a single tab.
 */
namespace Tumbletray.Game;

/// <summary>The tabs of the hall's pages. The chosen one is wider and stands out.</summary>
sealed class TabBar : RectNode
{
    public const float BarHeight = 196;

    /// <summary>
    /// Four plain tabs and the chosen one take up 4 × 182.5 + 350 = 1080 units, whichever is
    /// chosen. Another tab would need new widths to keep that sum.
    /// </summary>
    const float TabWidth = 182.5f, ChosenTabWidth = 350;

    const string OwnProfile = "ID30013";

    /// <summary>
    /// The order must match the values of HallTab, because tabs are looked up by casting the enum
    /// to an index.
    /// </summary>
    static readonly (HallTab Type, string TextId, string Icon, RedDotType? Dot)[] definitions =
    [
        (HallTab.Shop, TextId.Shop, "shop", null),
        (HallTab.Profile, OwnProfile, "avatar1", RedDotType.ProfileMaster),
        (HallTab.Main, TextId.Home, "house", null),
        (HallTab.Team, TextId.Team, "team", null),
        (HallTab.Rank, TextId.Ranks, "cup_gold", RedDotType.RankMaster),
    ];

    static readonly Vector2 markerSize = new(268, 237);

    readonly Tab[] tabs;
    readonly RectNode marker;

    /// <summary>The red dots for the team. They are hidden while the team page is open.</summary>
    readonly RectNode teamDots;

    /// <summary>
    /// Must equal the hall's initial CurrentPage. ShowPage returns early for the page that is
    /// already current, so Choose isn't called for the first one and the constructor sets up its
    /// look.
    /// </summary>
    HallTab chosen = HallTab.Main;

    public TabBar(Action<HallTab> open)
    {
        Name = "BottomTab";
        Anchor = Anchor.BottomStretch;
        Pivot = new(0.5f, 0);
        Size = new(0, BarHeight);
        Touchable = true;
        tabs = Array.ConvertAll(definitions, tab => new Tab(tab.TextId, tab.Icon, tab.Dot, () => open(tab.Type))
        {
            Name = $"{tab.Type}",
            ReactsToEscape = tab.Type == HallTab.Main,    // returns from any other page
        });
        Children =
        [
            // The lower edge is soft and must lie below the window.
            new Image(Skins.TabBar) { Inset = new(-12, 0, -12, -10) },
            marker = new Image(Skins.ChosenTab) { Anchor = Anchor.BottomLeft, Pivot = new(0.5f, 0), Size = markerSize },
            .. tabs,
        ];
        for (int i = 0; i < tabs.Length; i++) tabs[i].Offset = new(PositionOf(i), 0);
        marker.Offset = new(PositionOf((int)chosen), 0);
        tabs[(int)chosen].SetChosen(true);
        // These dots hang on the tab, not on its icon, so they neither rise nor grow with it and
        // can be hidden as a group.
        tabs[(int)HallTab.Team].Add(teamDots = new RectNode
        {
            Anchor = Anchor.TopRight, Offset = new(-36, -30),
            Children =
            [
                new RedDot(RedDotType.Team, RedDotType.GuideRankDailyReward),
                new RedDot(RedDotType.GuideOtherHelpCount) { ShowsCount = true },
            ],
        });
        this.KeepUpdated(() => TextI18N.MatchSizes([.. tabs.Select(static tab => tab.Text)], Tab.LargestText, width: TabWidth - 28));
        this.KeepUpdated(() => AssetLoader.Instance.LoadHeadIcon(tabs[(int)HallTab.Profile].Icon, UserModel.Instance.UserIcon ?? ""), EventEnum.UpdateUserIcon);
    }

    public void Choose(HallTab tab)
    {
        tabs[(int)chosen].SetChosen(false);
        // Must be set before the positions are computed below, since PositionOf reads it.
        chosen = tab;
        tabs[(int)chosen].SetChosen(true);
        teamDots.Active = tab != HallTab.Team;
        for (int i = 0; i < tabs.Length; i++) tabs[i].OffsetToX(PositionOf(i), 0.3f);
        marker.OffsetToX(PositionOf((int)tab), 0.3f, Ease.OutBack);
        // The marker's height goes from 237 to 262, then 228, and back to 237, while its width
        // stays the same.
        new Sequence().Append(Stretch(taller: 25, 0.12f)).Append(Stretch(taller: -9, 0.1f)).Append(Stretch(taller: 0, 0.1f));

        Tween Stretch(float taller, float seconds) => marker.SizeTo(markerSize + new Vector2(0, taller), seconds, Ease.OutSine);
    }

    /// <summary>Returns the horizontal position of a tab's middle.</summary>
    float PositionOf(int tab)
    {
        // With Main (2) chosen, the middles are at 91.25, 273.75, 540, 806.25 and 988.75.
        float leftEdge = TabWidth * tab;
        if (tab == (int)chosen) return leftEdge + ChosenTabWidth / 2;
        // The tabs to the right of the chosen one are shifted by its extra width.
        return leftEdge + TabWidth / 2 + (tab > (int)chosen ? ChosenTabWidth - TabWidth : 0);
    }

    sealed class Tab : Button
    {
        public const float LargestText = 36;

        static readonly TextStyle plain = TextStyles.OnPanel with { Weight = TextWeight.Black };

        readonly Image icon;
        readonly TextI18N text;

        public Tab(string textId, string picture, RedDotType? dot, Action open)
        {
            Anchor = Anchor.BottomLeft;
            Pivot = new(0.5f, 0);
            Size = new(TabWidth, BarHeight);
            Tapped = open;
            Children =
            [
                icon = new Image { Sprite = Things.SpriteOf(picture), Size = new(118), Offset = new(0, 26) },
                text = new TextI18N(textId, plain) { Size = new(TabWidth + 8, 50), Offset = new(0, -60), Wrap = false, SmallestSize = 28 },
            ];
            // As a child of the icon, the dot moves and scales with it.
            if (dot is { } type) icon.Add(new RedDot(type) { Anchor = Anchor.TopRight, Offset = new(-14, -14) });
        }

        public Image Icon => icon;

        public TextI18N Text => text;

        public void SetChosen(bool isChosen)
        {
            // The resting height of 26 repeats the icon's offset in the constructor; change both
            // together.
            icon.OffsetToY(isChosen ? 58 : 26, 0.2f, Ease.OutBack);
            icon.ScaleTo(isChosen ? 1.4f : 1, 0.25f, Ease.OutBack);
            // Keeps the current text size, which is matched across all tabs. The new style would
            // otherwise bring its own.
            text.Style = (isChosen ? TextStyles.OnOrange : plain) with { Size = text.Style.Size };
            text.ScaleTo(isChosen ? 1.2f : 1, 0.2f, Ease.OutBack);
        }
    }
}
