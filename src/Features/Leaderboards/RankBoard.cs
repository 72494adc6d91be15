namespace Tumbletray.Game;

/// <summary>
/// The monthly leaderboards of players and teams, for the whole world and for the player's country, and the masters of past months.
/// </summary>
public sealed class RankBoard : RectNode
{
    /// <summary>The number of seconds between two updates while the leaderboards are open.</summary>
    const int RefreshInterval = 180;

    /// <summary>The distances from the top to the podium, to the middle of the tabs in front of it and to the list below them.</summary>
    const float PodiumTop = 76, TabsY = PodiumTop + 764, ListTop = TabsY + 80;

    const string World = "ID33000", MyCountry = "ID33001";

    static readonly Sprite shelf = new Skin
    {
        Top = 0x3D57C8, Bottom = 0x2A3E9E, Rim = 0x8CA8FF, Radius = 8, RimWidth = 0, LipHeight = 12, Shine = 0.4f,
    }.ToSprite("rank shelf");

    /// <summary>The scope of the leaderboard behind each tab.</summary>
    static readonly RankScope[] scopes = [RankScope.WorldRank, RankScope.AreaRank, RankScope.Masters];

    const int MastersTab = 2;

    const int PodiumPlaces = 3;

    /// <summary>The text ID of the message for an empty leaderboard.</summary>
    const string NobodyIsRanked = "ID164";

    readonly PanelTabs typeTabs, scopeTabs;
    readonly RankList<PlayerRow> list;
    readonly ListView<MonthCard> masters;
    readonly Podium podium;
    readonly MonthLabel newestMonth;
    readonly Spinner spinner;
    readonly RectNode content, timeLeft, monthTitle, emptyHint;
    readonly TextI18N emptyText;
    readonly TextButton retryButton;

    /// <summary>The red dots on the masters' tab, one for players and one for teams.</summary>
    readonly RedDot[] mastersDots;
    IReadOnlyList<RankData> rows = [];
    (long End, List<RankData> Best)[] months = [];
    int ownIndex = -1, secondsSinceLoad;
    long lastSecondsLeft = long.MaxValue;

    public RankBoard()
    {
        Anchor = Anchor.Fill;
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
                    emptyText = new TextI18N(NobodyIsRanked, TextStyles.OnPanel with { Size = 50, Weight = TextWeight.Black })
                    {
                        Size = new(800, 150), Offset = new(0, -10),
                    },
                    retryButton = new TextButton(TextId.TryAgain, Load) { Size = new(420, 140), Offset = new(0, -170) },
                ],
            },
        ];
        content.Children =
        [
            new Image(EffectSprites.Glow) { Anchor = Anchor.Top, Offset = new(0, -240), Size = new(820, 640), Tint = new(1, 0.9f, 0.6f, 0.6f) },
            podium = new Podium(showsMemberCount: true) { Anchor = Anchor.Top, Offset = new(0, -Podium.PodiumHeight / 2 - PodiumTop) },
            timeLeft = new CountdownClock(static () => MonthlyRankingModel.SecondsLeft) { Anchor = Anchor.TopLeft, Offset = new(172, -58) },
            monthTitle = new Image(Skins.Title)
            {
                Anchor = Anchor.TopLeft, Size = new(330, 104), Offset = new(190, -58),
                Children =
                [
                    newestMonth = new MonthLabel(TextStyles.OnOrange with { Size = 44 }) { Inset = new(20, 6, 20, 20), Wrap = false, SmallestSize = 28 },
                ],
            },
            new HelpButton(UIRankTipView.OnShow) { Offset = new(-80, -58) },
            new Image(shelf) { Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(0, 150), Offset = new(0, -TabsY + 75) },
            typeTabs = new PanelTabs([CreateTabIcon("avatar1"), CreateTabIcon("team")], _ => Open())
            {
                Anchor = Anchor.TopLeft, Size = new(282, 112), Offset = new(161, -TabsY),
            },
            scopeTabs = new PanelTabs([World, MyCountry, TextId.TheMasters], _ => Open())
            {
                Anchor = Anchor.TopStretch, Size = new(-334, 112), Offset = new(147, -TabsY),
            },
            list = new RankList<PlayerRow>(() => new(scorePicture: "flag_green") { Tapped = static row => row.Open() }, ShowRow)
            {
                // The list leaves out the three on the podium. It can only do that if it has a head, so it gets an empty one.
                Inset = new(24, ListTop, 24, 0), Head = new RectNode(), HeadHeight = 1,
            },
            // The newest month is on the podium.
            masters = new ListView<MonthCard>(_ => new(), (card, i) => card.Show(months[i + 1].End, months[i + 1].Best))
            {
                Inset = new(24, ListTop, 24, 0), RowHeight = MonthCard.CardHeight, Gap = 36, Margin = 12,
            },
        ];

        static RectNode CreateTabIcon(string iconName) => new Image { Sprite = Things.SpriteOf(iconName), Size = new(96), Offset = new(0, 6) };

        typeTabs.AddRedDot((int)RankType.PlayerRank, RedDotType.MasterRank);
        typeTabs.AddRedDot((int)RankType.TeamRank, RedDotType.MasterRankGuild);
        mastersDots = [scopeTabs.AddRedDot(MastersTab, RedDotType.MasterBtn), scopeTabs.AddRedDot(MastersTab, RedDotType.MasterBtnGuild)];
        this.Listen(EventEnum.TeamProfileChange, Load);
        this.Listen(EventEnum.HallRankUpdate, Load);
        this.EachSecond(() =>
        {
            bool isNewMonth = MonthlyRankingModel.SecondsLeft > lastSecondsLeft;
            lastSecondsLeft = MonthlyRankingModel.SecondsLeft;
            secondsSinceLoad++;
            if (secondsSinceLoad >= RefreshInterval || isNewMonth) Load();
            ShowMastersOnce();
        });
    }

    void ShowRow(PlayerRow row, int i)
    {
        int score = rows[i].Level;
        // Without a win this month, there is no place yet.
        int place = score < 1 ? 0 : i + 1;
        row.Show(place, rows[i], isOwn: i == ownIndex, score);
    }

    RankType ChosenType => (RankType)typeTabs.Chosen;

    RankScope ChosenScope => scopes[scopeTabs.Chosen];

    public void Choose(RankType type, RankScope scope)
    {
        typeTabs.Choose((int)type);
        scopeTabs.Choose(Array.IndexOf(scopes, scope));
    }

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
        var type = ChosenType;
        var scope = ChosenScope;
        Show(isAnswered: null);
        LeaderBoardService.Instance.ReqRankList(type, scope, isAnswered =>
        {
            bool isStillChosen = type == ChosenType && scope == ChosenScope;
            if (!IsDestroyed && isStillChosen) Show(isAnswered);
        });
        // Early in a month, last month's masters are shown, and their data may still be missing.
        bool isLastMonthKnown = MonthlyRankingModel.Instance.LastMonthsMasters(type == RankType.TeamRank) is not null;
        if (AreMastersDue && !isLastMonthKnown) LeaderBoardService.Instance.ReqRankList(type, RankScope.Masters, static _ => { });
    }

    /// <param name="isAnswered">Whether the service has answered; null while it is being asked.</param>
    void Show(bool? isAnswered)
    {
        bool showsMasters = ChosenScope == RankScope.Masters;
        if (showsMasters) ShowMasters();
        else ShowThisMonth();
        list.Active = !showsMasters;
        masters.Active = showsMasters;
        // The dots set Active themselves, so Alpha hides the one for the other type.
        for (int type = 0; type < mastersDots.Length; type++) mastersDots[type].Alpha = type == (int)ChosenType ? 1 : 0;

        bool isEmpty = showsMasters ? months.Length == 0 : rows.Count == 0;
        monthTitle.Active = showsMasters && !isEmpty;
        timeLeft.Active = !monthTitle.Active;
        spinner.Active = isEmpty && isAnswered is null;
        // Hide the podium and the tabs until the service has answered, unless rows are known from before.
        content.Active = !isEmpty || isAnswered == true || HasKnownRows;
        emptyHint.Active = isEmpty && isAnswered is not null;
        emptyHint.Offset = new(0, content.Active ? -ListTop - 300 : -Height * 0.42f);
        bool hasFailed = isAnswered == false;
        emptyText.SetText(hasFailed ? FailureTextId : NobodyIsRanked);
        retryButton.Active = hasFailed;
    }

    static string FailureTextId => GameController.Instance.netWorkState == NetWorkState.ConnectionLost ? TextId.RestartMayHelp : TextId.NoConnection;

    void ShowMasters()
    {
        bool isTeam = ChosenType == RankType.TeamRank;
        var data = MonthlyRankingModel.Instance.Data;
        var bestByMonth = (isTeam ? data.dicplayMaterGuild : data.dicplayMater) ?? [];
        months = [.. bestByMonth.OrderByDescending(static month => month.Key).Select(static month => (month.Key, month.Value))];
        if (months.Length == 0)
        {
            podium.Show([]);
            masters.Count = 0;
        }
        else
        {
            newestMonth.End = months[0].End;
            podium.Show(LeaderBoardService.Instance.WithCurrentLooks(months[0].Best));
            masters.Count = months.Length - 1;
        }
        MonthlyRankingModel.Instance.RemoveMastersDot(isTeam);
    }

    void ShowThisMonth()
    {
        rows = LeaderBoardService.Instance.GetRankDatas(ChosenType, ChosenScope);
        ownIndex = LeaderBoardService.Instance.GetSelfRankData(ChosenType, ChosenScope);
        podium.Show([.. rows.Take(PodiumPlaces)]);
        // With up to three rows, the list below the podium would be empty. It shows them again in that case.
        list.RanksInHead = rows.Count > PodiumPlaces ? PodiumPlaces : 0;
        bool isOwnRowBelowPodium = ownIndex >= PodiumPlaces;
        list.Show(rows.Count, isOwnRowBelowPodium ? ownIndex : -1);
    }

    static bool HasKnownRows => new[] { RankType.PlayerRank, RankType.TeamRank }
        .Any(static type => scopes.Any(scope => LeaderBoardService.Instance.GetRankDatas(type, scope).Count > 0));

    bool AreMastersDue => MonthlyRankingModel.Instance.AreMastersDue(isTeam: ChosenType == RankType.TeamRank);

    /// <summary>Shows last month's masters, once to each player who has taken part in it.</summary>
    void ShowMastersOnce()
    {
        bool isTeam = ChosenType == RankType.TeamRank;
        if (!AreMastersDue || MonthlyRankingModel.Instance.LastMonthsMasters(isTeam) is not { } month) return;
        MonthlyRankingModel.Instance.MarkMastersAsShown(isTeam);
        UIMastersResultView.OnShow(month.Key, month.Value);
    }

    /// <summary>A past month with its three best.</summary>
    sealed class MonthCard : RectNode
    {
        const float HeaderHeight = 96, Gap = 12;

        public const float CardHeight = HeaderHeight + 3 * (PlayerRow.RowHeight + Gap) - Gap;

        readonly MonthLabel month;
        readonly PlayerRow[] rows;

        public MonthCard() => Children =
        [
            month = new MonthLabel(TextStyles.OnScene with { Size = 56 })
            {
                Anchor = Anchor.Top, Size = new(900, 80), Offset = new(0, -42), Wrap = false, SmallestSize = 30,
            },
            .. rows = [.. Enumerable.Range(0, 3).Select(static i => new PlayerRow(scorePicture: "flag_green")
            {
                Anchor = Anchor.TopStretch, Offset = new(0, -HeaderHeight - i * (PlayerRow.RowHeight + Gap) - PlayerRow.RowHeight / 2),
                Tapped = static row => row.Open(),
            })],
        ];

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
