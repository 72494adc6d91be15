/*
 * Shows one ranking at a time, chosen by two rows of tabs: players or teams, and world, country or
 * past months. Open resets the view and calls Load, which shows the rows already held by
 * LeaderBoardService or HallRankModel, asks the service, and shows them again when the answer
 * arrives. Show alone decides which parts are visible, from the tabs, the number of rows and the
 * state of the request. A callback each second reloads old data, notices a new month and opens the
 * results of the last one.
 */
namespace Tumbletray.Game;

/// <summary>
/// The monthly leaderboards of players and teams, for the whole world and for the player's country, and the best of past months.
/// </summary>
public sealed class RankBoard : RectNode
{
    /// <summary>
    /// Counted in ticks of the callback that runs each second. Every Load starts the count again,
    /// whatever caused it, so a reload comes after three minutes without one.
    /// </summary>
    const int RefreshInterval = 180;

    /// <summary>The distances from the upper edge to the podium, to the tabs in front of it and to the list below them.</summary>
    const float PodiumTop = 76, TabsTop = PodiumTop + 764, ListTop = TabsTop + 80;

    static readonly Sprite shelf = new Skin
    {
        Top = 0x3D57C8, Bottom = 0x2A3E9E, Rim = 0x8CA8FF, Radius = 8, RimWidth = 0, LipHeight = 12, Shine = 0.4f,
    }.ToSprite("rank shelf");

    /// <summary>
    /// In the order of the scope tabs, because a tab's index is looked up here and Choose searches
    /// here for the index. Past months must stay at index 2, where the constructor puts the red
    /// dots.
    /// </summary>
    static readonly RankState[] scopes = [RankState.WorldRank, RankState.AreaRank, RankState.Fetch];

    /// <summary>
    /// The chosen tabs are the board's only record of what it shows; Kind and Scope are read from
    /// them.
    /// </summary>
    readonly PanelTabs typeTabs, scopeTabs;
    readonly RankList<PlayerRow> list;
    readonly ListView<SeasonCard> pastMonths;
    readonly Podium podium;
    readonly SeasonLabel newestMonth;
    readonly Spinner spinner;
    readonly RectNode content, timeLeft, monthTitle, emptyHint;
    readonly TextI18N emptyText;
    readonly TextButton retryButton;

    /// <summary>The red dots on the tab for past months, one for players and one for teams.</summary>
    readonly UIReadDot[] mastersDots;
    /// <summary>
    /// Replaced together with ownIndex in Show, since Fill compares positions in the one with the
    /// other. Past months leave both untouched and use seasons, newest first.
    /// </summary>
    IReadOnlyList<RankData> rows = [];
    (long End, List<RankData> Best)[] seasons = [];
    int ownIndex = -1, secondsSinceLoad;
    /// <summary>
    /// Starts at the largest value so that the first tick can't look like the start of a month.
    /// </summary>
    long lastSecondsLeft = long.MaxValue;

    public RankBoard()
    {
        Anchor = Anchor.Fill;
        // The spinner and the hint are beside the content, not in it, so they can be seen while
        // Show hides the content.
        Children =
        [
            content = new RectNode("board") { Anchor = Anchor.Fill },
            spinner = new Spinner { Anchor = Anchor.Top, Offset = new(0, -ListTop - 300) },
            emptyHint = new RectNode("nothing")
            {
                Anchor = Anchor.Top,
                Children =
                [
                    new Image(Skins.Row) { Size = new(900, 330), Offset = new(0, -10) },
                    new Image { Sprite = Things.LargeSpriteOf("star_friend"), Size = new(280), Offset = new(0, 190), Angles = new(0, 0, 8) },
                    emptyText = new TextI18N("ID164", TextStyles.OnPanel with { Size = 50, Weight = TextWeight.Black })
                    {
                        Size = new(800, 150), Offset = new(0, -10),
                    },
                    retryButton = new TextButton(Skins.GreenButton, TextStyles.OnGreen, "ID30006", Load) { Size = new(420, 140), Offset = new(0, -170) },
                ],
            },
        ];
        content.Children =
        [
            new Image(EffectSprites.Glow) { Anchor = Anchor.Top, Offset = new(0, -240), Size = new(820, 640), Tint = new(1, 0.9f, 0.6f, 0.6f) },
            podium = new Podium(isCurrent: true) { Anchor = Anchor.Top, Offset = new(0, -Podium.PodiumHeight / 2 - PodiumTop) },
            timeLeft = new TimeFinshedAni(static () => HallRankModel.SecondsLeft) { Anchor = Anchor.TopLeft, Offset = new(172, -58) },
            monthTitle = new Image(Skins.Title)
            {
                Anchor = Anchor.TopLeft, Size = new(330, 104), Offset = new(190, -58),
                Children =
                [
                    newestMonth = new SeasonLabel(TextStyles.OnOrange with { Size = 44 }) { Inset = new(20, 6, 20, 20), Wrap = false, SmallestSize = 28 },
                ],
            },
            new HelpButton(UIRankTipView.OnShow) { Offset = new(-80, -58) },
            new Image(shelf) { Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(0, 150), Offset = new(0, -TabsTop + 75) },
            typeTabs = new PanelTabs([Picture("avatar1"), Picture("team")], _ => Open())
            {
                Anchor = Anchor.TopLeft, Size = new(282, 112), Offset = new(161, -TabsTop),
            },
            scopeTabs = new PanelTabs(["ID33000", "ID33001", "ID1086"], _ => Open())
            {
                Anchor = Anchor.TopStretch, Size = new(-334, 112), Offset = new(147, -TabsTop),
            },
            list = new RankList<PlayerRow>(() => new("flag_green") { Touched = static row => row.Open() }, Fill)
            {
                Inset = new(24, ListTop, 24, 0), Head = new RectNode(), HeadHeight = 1,
            },
            pastMonths = new ListView<SeasonCard>(_ => new(), (card, i) => card.Show(seasons[i + 1].End, seasons[i + 1].Best))
            {
                Inset = new(24, ListTop, 24, 0), RowHeight = SeasonCard.CardHeight, Gap = 36, Margin = 12,
            },
        ];

        static RectNode Picture(string iconName) => new Image { Sprite = Things.SpriteOf(iconName), Size = new(96), Offset = new(0, 6) };

        typeTabs.AddRedDot(0, RedDotType.MasterRank);
        typeTabs.AddRedDot(1, RedDotType.MasterRankGuild);
        // Both dots are on the tab for past months. Their order must match the values of RankType,
        // because Show uses the kind as the index and makes only that dot opaque.
        mastersDots = [scopeTabs.AddRedDot(2, RedDotType.MasterBtn), scopeTabs.AddRedDot(2, RedDotType.MasterBtnGuild)];
        // These call Load and not Open, so an update neither scrolls the list nor repeats the
        // podium's entrance.
        this.Listen(EventEnum.TeamProfileChange, Load);
        this.Listen(EventEnum.HallRankUpdate, Load);
        this.EachSecond(() =>
        {
            // The seconds left fall during a month, so a rise, say from 1 to over two million,
            // means that the next month has begun.
            bool isNewMonth = HallRankModel.SecondsLeft > lastSecondsLeft;
            lastSecondsLeft = HallRankModel.SecondsLeft;
            if (++secondsSinceLoad >= RefreshInterval || isNewMonth) Load();
            ShowMasters();
        });
    }

    /// <summary>
    /// The index counts from the first of all rows, including those on the podium: index 3 is place
    /// 4. A row without a won level gets place 0.
    /// </summary>
    void Fill(PlayerRow row, int i) => row.Show(rows[i].Level < 1 ? 0 : i + 1, rows[i], i == ownIndex, rows[i].Level);

    /// <summary>
    /// The cast needs the type tabs in the order of RankType's values.
    /// </summary>
    RankType Kind => (RankType)typeTabs.Chosen;

    RankState Scope => scopes[scopeTabs.Chosen];

    /// <summary>
    /// Only scopes listed in the array are valid; for others the search gives -1.
    /// </summary>
    public void Choose(RankType kind, RankState scope)
    {
        typeTabs.Choose((int)kind);
        scopeTabs.Choose(Array.IndexOf(scopes, scope));
    }

    /// <summary>
    /// Runs when the page opens and when a tab is tapped. Scrolling to the top and the entrance
    /// belong here, so that the regular reloads don't disturb a player who is reading.
    /// </summary>
    public void Open()
    {
        list.ScrollTo(0, seconds: 0);
        podium.PlayEntrance();
        Load();
    }

    /// <summary>Shows what is known immediately, and updates it when the service has answered.</summary>
    void Load()
    {
        secondsSinceLoad = 0;
        // Remembers what was asked for. If the player changes from players to teams before the
        // answer comes, the answer for players no longer matches the tabs and isn't shown.
        var (kind, scope) = (Kind, Scope);
        Show(isAnswered: null);
        LeaderBoardService.Instance.ReqRankList(kind, scope, isAnswered =>
        {
            if (!IsDestroyed && (kind, scope) == (Kind, Scope)) Show(isAnswered);
        });
        // Early in a month the best of the last one are shown, and their data may still be missing.
        bool isLastMonthKnown = HallRankModel.Instance.LastMonth(kind == RankType.TeamRank) is not null;
        // The answer needs no handling here, because ShowMasters looks for the month again each
        // second.
        if (AreMastersDue && !isLastMonthKnown) LeaderBoardService.Instance.ReqRankList(kind, RankState.Fetch, static _ => { });
    }

    /// <param name="isAnswered">Whether the service has answered; null while it is being asked.</param>
    void Show(bool? isAnswered)
    {
        bool isPast = Scope == RankState.Fetch;
        (list.Active, pastMonths.Active) = (!isPast, isPast);
        for (int kind = 0; kind < mastersDots.Length; kind++) mastersDots[kind].Alpha = kind == (int)Kind ? 1 : 0;
        int count;
        if (isPast)
        {
            var data = HallRankModel.Instance.Data;
            var known = (Kind == RankType.TeamRank ? data.dicplayMaterGuild : data.dicplayMater) ?? [];
            // With five months, index 0 goes to the podium and the list has four cards, where card
            // 0 shows index 1.
            seasons = [.. known.OrderByDescending(static month => month.Key).Select(static month => (month.Key, month.Value))];
            count = seasons.Length;
            // The newest month is on the podium.
            pastMonths.Count = Math.Max(count - 1, 0);
            podium.Show(count == 0 ? [] : LeaderBoardService.Instance.WithCurrentLooks(seasons[0].Best));
            if (count > 0) newestMonth.End = seasons[0].End;
            HallRankModel.Instance.ChangeTime(isBtn: true, isGuild: Kind == RankType.TeamRank);
        }
        else
        {
            rows = LeaderBoardService.Instance.GetRankDatas(Kind, Scope);
            ownIndex = LeaderBoardService.Instance.GetSelfRankData(Kind, Scope);
            podium.Show([.. rows.Take(3)]);
            // With up to three rows, the list below the podium would be empty. It shows them again in that case.
            list.RanksInHead = rows.Count > 3 ? 3 : 0;
            // An own place on the podium isn't passed to the list: index 2 becomes -1, as if the
            // player had no row, while index 7 stays 7.
            list.Show(count = rows.Count, ownIndex < 3 ? -1 : ownIndex);
        }
        // With no rows, either the spinner or the hint is visible, depending on whether the
        // request is still open. With rows, neither is, so a reload happens unnoticed.
        spinner.Active = count == 0 && isAnswered is null;
        emptyHint.Active = count == 0 && isAnswered is not null;
        (timeLeft.Active, monthTitle.Active) = (!isPast || count == 0, isPast && count > 0);
        // The button is part of the hint, so it appears only if the request failed and there are
        // no rows to show.
        retryButton.Active = isAnswered == false;
        // Hide the podium and the tabs until the service has answered, unless rows are known from before.
        content.Active = count > 0 || isAnswered == true || HasKnownRows;
        // Below the tabs if they are visible, 1220 units from the top; otherwise at 42% of the
        // board's height.
        emptyHint.Offset = new(0, content.Active ? -ListTop - 300 : -Height * 0.42f);
        emptyText.SetKeyId(isAnswered != false ? "ID164"
            : GameController.Instance.netWorkState == NetWorkState.ConnectionLost ? "ID34800"
            : TextId.NoConnection);
    }

    /// <summary>
    /// Looks through both kinds and all scopes, not just the chosen ones, so the tabs stay usable
    /// when only another ranking has rows.
    /// </summary>
    static bool HasKnownRows => new[] { RankType.PlayerRank, RankType.TeamRank }
        .Any(static kind => scopes.Any(scope => LeaderBoardService.Instance.GetRankDatas(kind, scope).Count > 0));

    bool AreMastersDue => Kind == RankType.TeamRank ? HallRankModel.Instance.CheckShowMasterGuild() : HallRankModel.Instance.CheckShowMaster();

    /// <summary>Shows the best of a month that has ended, once to each player who has taken part in it.</summary>
    void ShowMasters()
    {
        var (ranking, isGuild) = (HallRankModel.Instance, Kind == RankType.TeamRank);
        // While the month's data are missing, this does nothing and the next tick tries again;
        // Load has asked for them.
        if (!AreMastersDue || ranking.LastMonth(isGuild) is not { } month) return;
        ranking.ChangeTime(isBtn: false, isGuild);
        UIMastersResultView.OnShow(month.Key, month.Value);
    }

    /// <summary>A past month with its three best.</summary>
    sealed class SeasonCard : RectNode
    {
        const float HeaderHeight = 96, Gap = 12;

        /// <summary>
        /// Three rows have only two gaps between them, so the gap after the last is taken off. The
        /// list of past months uses this as its row height.
        /// </summary>
        public const float CardHeight = HeaderHeight + 3 * (PlayerRow.RowHeight + Gap) - Gap;

        readonly SeasonLabel month;
        readonly PlayerRow[] rows;

        /// <summary>
        /// The rows' offsets are those of their centres: the first is half a row below the header,
        /// and each further one a row and a gap lower.
        /// </summary>
        public SeasonCard() => Children =
        [
            month = new SeasonLabel(TextStyles.OnScene with { Size = 56 })
            {
                Anchor = Anchor.Top, Size = new(900, 80), Offset = new(0, -42), Wrap = false, SmallestSize = 30,
            },
            .. rows = [.. Enumerable.Range(0, 3).Select(static i => new PlayerRow("flag_green")
            {
                Anchor = Anchor.TopStretch, Offset = new(0, -HeaderHeight - i * (PlayerRow.RowHeight + Gap) - PlayerRow.RowHeight / 2),
                Touched = static row => row.Open(),
            })],
        ];

        /// <summary>
        /// Sets each row's visibility both ways, so the card can be filled again with another
        /// month. A month with two entries hides the third row.
        /// </summary>
        public void Show(long end, List<RankData> best)
        {
            month.End = end;
            var current = LeaderBoardService.Instance.WithCurrentLooks(best);
            for (int i = 0; i < rows.Length; i++)
            {
                rows[i].Active = i < current.Count;
                if (i < current.Count) rows[i].Show(i + 1, current[i], points: current[i].Level);
            }
        }
    }
}
