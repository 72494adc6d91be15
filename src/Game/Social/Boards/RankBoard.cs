namespace Tumbletray.Game;

/// <summary>The month's ranking: players or teams, of the world or the player's country, and who was best in the months before.</summary>
public sealed class RankBoard : RectNode
{
    const int RefreshEvery = 180;

    static readonly RankState[] scopes = [RankState.WorldRank, RankState.AreaRank, RankState.Fetch];

    readonly PanelTabs kinds, ranges;
    readonly RankList<PlayerRow> list;
    readonly ListView<SeasonCard> months;
    readonly Podium best = new(isNow: true);
    readonly Spinner waiting;
    readonly TextI18N nothing;
    IReadOnlyList<RankData> rows = [];
    (long End, List<RankData> Best)[] seasons = [];
    int own = -1, seconds;
    long left = long.MaxValue;

    public RankBoard()
    {
        Anchor = Anchor.Fill;
        Children =
        [
            new TimeFinshedAni(static () => HallRankModel.SecondsLeft) { Anchor = Anchor.TopLeft, Offset = new(172, -58) },
            kinds = new PanelTabs(["ID30272", "ID30273"], _ => Open()) { Anchor = Anchor.Top, Size = new(520, 116), Offset = new(44, -58) },
            new ButtonAnimation(Skins.BlueButton, UIRankTipView.OnShow)
            {
                Anchor = Anchor.TopRight, Size = new(112, 116), Offset = new(-90, -58), Children = [new Label("?", Lettering.OnBlue with { Size = 78 }) { Offset = new(0, 8) }],
            },
            ranges = new PanelTabs(["ID33000", "ID33001", "ID1086"], _ => Open()) { Anchor = Anchor.Top, Size = new(980, 100), Offset = new(0, -184) },
            list = new RankList<PlayerRow>(() => new("flag_green") { Touched = static row => row.Open() }, Fill) { Inset = new(24, 250, 24, 0), Head = best, HeadHeight = Podium.High, InHead = 3 },
            months = new ListView<SeasonCard>(_ => new(), (card, i) => card.Show(seasons[i].End, seasons[i].Best)) { Inset = new(24, 250, 24, 0), RowHeight = SeasonCard.High, Gap = 24, Margin = 12 },
            waiting = new Spinner(),
            nothing = new TextI18N("ID164", Lettering.OnScene) { Size = new(800, 200) },
        ];
        kinds.Mark(0, RedDotType.MasterRank);
        kinds.Mark(1, RedDotType.MasterRankGuild);
        ranges.Mark(2, RedDotType.MasterBtn, RedDotType.MasterBtnGuild);
        this.Listen(EventEnum.TeamProfileChange, Load);
        this.Listen(EventEnum.HallRankUpdate, Load);
        this.EachSecond(() =>
        {
            bool isNewMonth = HallRankModel.SecondsLeft > left;
            left = HallRankModel.SecondsLeft;
            if (++seconds >= RefreshEvery || isNewMonth) Load();
            ShowMasters();
        });
    }

    void Fill(PlayerRow row, int i) => row.Show(rows[i].Level < 1 ? 0 : i + 1, rows[i], i == own, rows[i].Level);

    RankType Kind => (RankType)kinds.Chosen;

    RankState Scope => scopes[ranges.Chosen];

    public void Choose(RankType kind, RankState scope)
    {
        kinds.Choose((int)kind);
        ranges.Choose(Array.IndexOf(scopes, scope));
    }

    public void Open()
    {
        list.ScrollTo(0, seconds: 0);
        best.Rise();
        Load();
    }

    /// <summary>Shows what is known at once, and what the service says when it has answered.</summary>
    void Load()
    {
        seconds = 0;
        var (kind, scope) = (Kind, Scope);
        Show(isAnswered: null);
        LeaderBoardService.Instance.ReqRankList(kind, scope, isAnswered =>
        {
            if (!IsDestroyed && (kind, scope) == (Kind, Scope)) Show(isAnswered);
        });
        // A new month has begun, and the best of the last one have to be shown.
        if (AreMastersDue && HallRankModel.Instance.LastMonth(kind == RankType.TeamRank) is null) LeaderBoardService.Instance.ReqRankList(kind, RankState.Fetch, static _ => { });
    }

    /// <param name="isAnswered">Null while the service is being asked.</param>
    void Show(bool? isAnswered)
    {
        bool isPast = Scope == RankState.Fetch;
        (list.Active, months.Active) = (!isPast, isPast);
        int count;
        if (isPast)
        {
            var data = HallRankModel.Instance.Data;
            seasons = [.. ((Kind == RankType.TeamRank ? data.dicplayMaterGuild : data.dicplayMater) ?? []).OrderByDescending(static month => month.Key).Select(static month => (month.Key, month.Value))];
            months.Count = count = seasons.Length;
            HallRankModel.Instance.ChangeTime(isBtn: true, isGuild: Kind == RankType.TeamRank);
        }
        else
        {
            rows = LeaderBoardService.Instance.GetRankDatas(Kind, Scope);
            own = LeaderBoardService.Instance.GetSelfRankData(Kind, Scope);
            best.Show([.. rows.Take(3)]);
            list.Show(count = rows.Count, own);
        }
        waiting.Active = count == 0 && isAnswered is null;
        nothing.Active = count == 0 && isAnswered is not null;
        nothing.SetKeyId(isAnswered != false ? "ID164" : GameController.Instance.netWorkState == NetWorkState.ConnectionLost ? "ID34800" : "ID718");
    }

    bool AreMastersDue => Kind == RankType.TeamRank ? HallRankModel.Instance.CheckShowMasterGuild() : HallRankModel.Instance.CheckShowMaster();

    /// <summary>When a month has ended its best are shown, once to each who has taken part.</summary>
    void ShowMasters()
    {
        var (ranking, isGuild) = (HallRankModel.Instance, Kind == RankType.TeamRank);
        if (!AreMastersDue || ranking.LastMonth(isGuild) is not { } month) return;
        ranking.ChangeTime(isBtn: false, isGuild);
        UIMastersResultView.OnShow(month.Key, month.Value);
    }

    /// <summary>A month that is over and its three best.</summary>
    sealed class SeasonCard : RectNode
    {
        public const float High = Podium.High + 110;

        readonly SeasonLabel month;
        readonly Podium podium;

        public SeasonCard() => Children =
        [
            podium = new Podium { Anchor = Anchor.Bottom, Pivot = new(0.5f, 0) },
            new Image(Skins.Title) { Anchor = Anchor.Top, Size = new(560, 112), Offset = new(0, -56), Children = [month = new SeasonLabel(Lettering.OnOrange with { Size = 54 }) { Inset = new(30, 6, 30, 22), Wrap = false, SmallestSize = 30 }] },
        ];

        public void Show(long end, List<RankData> best)
        {
            month.End = end;
            podium.Show(LeaderBoardService.Instance.AsNow(best));
        }
    }
}
