/*
 * Shows one ranking at a time, picked by two rows of tabs: players or teams, and world, country or
 * past months. Choosing a tab runs Open, which goes through Load to Show; Load calls Show once
 * with the rows already known and again when the service answers. Show replaces rows, own and
 * seasons, which the list callbacks then read by index. A tick every second reloads old data,
 * notices a new month and opens the results of the last one when they are due.
 */
namespace Tumbletray.Game;

/// <summary>
/// The monthly leaderboards of players and teams, for the whole world and for the player's country, and the best of past months.
/// </summary>
public sealed class RankBoard : RectNode
{
    /// <summary>
    /// Counted in ticks of EachSecond, so 180 is three minutes since the last Load, whatever caused
    /// that Load.
    /// </summary>
    const int RefreshEvery = 180;

    /// <summary>The distances from the upper edge to the podium, to the tabs in front of it and to the list below them.</summary>
    const float PodiumAt = 76, TabsAt = PodiumAt + 764, ListAt = TabsAt + 80;

    static readonly Sprite shelf = new Skin
    {
        Top = 0x3D57C8, Bottom = 0x2A3E9E, Rim = 0x8CA8FF, Radius = 8, RimWidth = 0, LipHeight = 12, Shine = 0.4f,
    }.ToSprite("rank shelf");

    /// <summary>
    /// The order is that of the tabs in ranges: Scope reads this by tab index and Choose searches
    /// it. Past months must stay at index 2, where the red dots are attached.
    /// </summary>
    static readonly RankState[] scopes = [RankState.WorldRank, RankState.AreaRank, RankState.Fetch];

    readonly PanelTabs kinds, ranges;
    readonly RankList<PlayerRow> list;
    readonly ListView<SeasonCard> months;
    readonly Podium best;
    readonly SeasonLabel newest;
    readonly Spinner waiting;
    /// <summary>
    /// left (the countdown) and month (the newest past month) share the upper left corner, so Show
    /// activates exactly one of them.
    /// </summary>
    readonly RectNode board, left, month, nothing;
    readonly TextI18N reason;
    readonly TextButton again;

    /// <summary>The red dots on the tab for past months, one for players and one for teams.</summary>
    readonly UIReadDot[] mastersNews;
    IReadOnlyList<RankData> rows = [];
    (long End, List<RankData> Best)[] seasons = [];
    /// <summary>
    /// own is the player's zero-based index in rows, compared with the row number in Fill.
    /// </summary>
    int own = -1, seconds;
    /// <summary>
    /// Starts at the largest value so that the first tick can't look like a new month.
    /// </summary>
    long secondsLeft = long.MaxValue;

    public RankBoard()
    {
        Anchor = Anchor.Fill;
        Children =
        [
            board = new RectNode("board") { Anchor = Anchor.Fill },
            waiting = new Spinner { Anchor = Anchor.Top, Offset = new(0, -ListAt - 300) },
            nothing = new RectNode("nothing")
            {
                Anchor = Anchor.Top,
                Children =
                [
                    new Image(Skins.Row) { Size = new(900, 330), Offset = new(0, -10) },
                    new Image { Sprite = Things.LargePortrait("star_friend"), Size = new(280), Offset = new(0, 190), Angles = new(0, 0, 8) },
                    reason = new TextI18N("ID164", Lettering.Reading with { Size = 50, Weight = TextWeight.Black })
                    {
                        Size = new(800, 150), Offset = new(0, -10),
                    },
                    again = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID30006", Load) { Size = new(420, 140), Offset = new(0, -170) },
                ],
            },
        ];
        board.Children =
        [
            new Image(Bits.Glow) { Anchor = Anchor.Top, Offset = new(0, -240), Size = new(820, 640), Tint = new(1, 0.9f, 0.6f, 0.6f) },
            best = new Podium(isNow: true) { Anchor = Anchor.Top, Offset = new(0, -Podium.High / 2 - PodiumAt) },
            left = new TimeFinshedAni(static () => HallRankModel.SecondsLeft) { Anchor = Anchor.TopLeft, Offset = new(172, -58) },
            month = new Image(Skins.Title)
            {
                Anchor = Anchor.TopLeft, Size = new(330, 104), Offset = new(190, -58),
                Children =
                [
                    newest = new SeasonLabel(Lettering.OnOrange with { Size = 44 }) { Inset = new(20, 6, 20, 20), Wrap = false, SmallestSize = 28 },
                ],
            },
            new HelpButton(UIRankTipView.OnShow) { Offset = new(-80, -58) },
            new Image(shelf) { Anchor = Anchor.TopStretch, Pivot = new(0.5f, 1), Size = new(0, 150), Offset = new(0, -TabsAt + 75) },
            kinds = new PanelTabs([Picture("avatar1"), Picture("team")], _ => Open())
            {
                Anchor = Anchor.TopLeft, Size = new(282, 112), Offset = new(161, -TabsAt),
            },
            ranges = new PanelTabs(["ID33000", "ID33001", "ID1086"], _ => Open())
            {
                Anchor = Anchor.TopStretch, Size = new(-334, 112), Offset = new(147, -TabsAt),
            },
            list = new RankList<PlayerRow>(() => new("flag_green") { Touched = static row => row.Open() }, Fill)
            {
                // The upper inset is 76 + 764 + 80 = 920, which puts the list below the tabs. The
                // past months use the same space, and Show activates one of the two.
                Inset = new(24, ListAt, 24, 0), Head = new RectNode(), HeadHeight = 1,
            },
            months = new ListView<SeasonCard>(_ => new(), (card, i) => card.Show(seasons[i + 1].End, seasons[i + 1].Best))
            {
                Inset = new(24, ListAt, 24, 0), RowHeight = SeasonCard.High, Gap = 36, Margin = 12,
            },
        ];

        static RectNode Picture(string thing) => new Image { Sprite = Things.Portrait(thing), Size = new(96), Offset = new(0, 6) };

        kinds.Mark(0, RedDotType.MasterRank);
        kinds.Mark(1, RedDotType.MasterRankGuild);
        // Players first, then teams, because Show compares the index with Kind.
        mastersNews = [ranges.Mark(2, RedDotType.MasterBtn), ranges.Mark(2, RedDotType.MasterBtnGuild)];
        this.Listen(EventEnum.TeamProfileChange, Load);
        this.Listen(EventEnum.HallRankUpdate, Load);
        this.EachSecond(() =>
        {
            // The countdown only falls within a month, so a rise, say from 1 to over two million,
            // means that the next month has begun.
            bool isNewMonth = HallRankModel.SecondsLeft > secondsLeft;
            secondsLeft = HallRankModel.SecondsLeft;
            if (++seconds >= RefreshEvery || isNewMonth) Load();
            ShowMasters();
        });
    }

    /// <summary>
    /// The index starts at 0, so row 4 is shown as rank 5. Without a single level won, the rank
    /// passed on is 0 instead.
    /// </summary>
    void Fill(PlayerRow row, int i) => row.Show(rows[i].Level < 1 ? 0 : i + 1, rows[i], i == own, rows[i].Level);

    /// <summary>
    /// The cast needs the tabs to be in the order of the RankType values.
    /// </summary>
    RankType Kind => (RankType)kinds.Chosen;

    RankState Scope => scopes[ranges.Chosen];

    public void Choose(RankType kind, RankState scope)
    {
        kinds.Choose((int)kind);
        ranges.Choose(Array.IndexOf(scopes, scope));
    }

    /// <summary>
    /// The regular reload calls Load directly, so the podium doesn't rise again every three minutes
    /// while somebody is reading.
    /// </summary>
    public void Open()
    {
        list.ScrollTo(0, seconds: 0);
        best.Rise();
        Load();
    }

    /// <summary>Shows what is known immediately, and updates it when the service has answered.</summary>
    void Load()
    {
        seconds = 0;
        // Remembered for the answer, which may come after another tab was chosen.
        var (kind, scope) = (Kind, Scope);
        Show(isAnswered: null);
        LeaderBoardService.Instance.ReqRankList(kind, scope, isAnswered =>
        {
            // Drops an answer that comes too late. If world players were requested and teams are
            // open by then, showing it would report success or failure for the wrong ranking.
            if (!IsDestroyed && (kind, scope) == (Kind, Scope)) Show(isAnswered);
        });
        // Early in a month the best of the last one are shown, and their data may still be missing.
        bool isLastMonthKnown = HallRankModel.Instance.LastMonth(kind == RankType.TeamRank) is not null;
        // The answer needs no handling here, since ShowMasters looks for the last month again
        // every second.
        if (AreMastersDue && !isLastMonthKnown) LeaderBoardService.Instance.ReqRankList(kind, RankState.Fetch, static _ => { });
    }

    /// <param name="isAnswered">Whether the service has answered; null while it is being asked.</param>
    void Show(bool? isAnswered)
    {
        bool isPast = Scope == RankState.Fetch;
        (list.Active, months.Active) = (!isPast, isPast);
        // Both dots sit on the same tab, so the one for the other kind is made transparent.
        for (int kind = 0; kind < mastersNews.Length; kind++) mastersNews[kind].Alpha = kind == (int)Kind ? 1 : 0;
        int count;
        if (isPast)
        {
            var data = HallRankModel.Instance.Data;
            var known = (Kind == RankType.TeamRank ? data.dicplayMaterGuild : data.dicplayMater) ?? [];
            // The key is the end of the month, so the newest comes first. Index 0 goes to the
            // podium, and card i shows seasons[i + 1].
            seasons = [.. known.OrderByDescending(static month => month.Key).Select(static month => (month.Key, month.Value))];
            count = seasons.Length;
            // The newest month is on the podium.
            months.Count = Math.Max(count - 1, 0);
            best.Show(count == 0 ? [] : LeaderBoardService.Instance.AsNow(seasons[0].Best));
            if (count > 0) newest.End = seasons[0].End;
            HallRankModel.Instance.ChangeTime(isBtn: true, isGuild: Kind == RankType.TeamRank);
        }
        else
        {
            rows = LeaderBoardService.Instance.GetRankDatas(Kind, Scope);
            own = LeaderBoardService.Instance.GetSelfRankData(Kind, Scope);
            best.Show([.. rows.Take(3)]);
            // With up to three rows, the list below the podium would be empty. It shows them again in that case.
            list.InHead = rows.Count > 3 ? 3 : 0;
            // Indexes 0 to 2 are on the podium already, so they are passed as -1, just like a
            // missing rank. From index 3, the fourth place, the player's own row is passed on.
            list.Show(count = rows.Count, own < 3 ? -1 : own);
        }
        // The spinner and the message both need an empty ranking and differ in whether an answer
        // has come, so they never show together. If a reload fails while rows are known, the rows
        // simply stay.
        waiting.Active = count == 0 && isAnswered is null;
        nothing.Active = count == 0 && isAnswered is not null;
        (left.Active, month.Active) = (!isPast || count == 0, isPast && count > 0);
        // Only a failed request offers another try; an empty ranking that was answered doesn't.
        // The button is inside nothing, so it also needs count to be 0.
        again.Active = isAnswered == false;
        // Hide the podium and the tabs until the service has answered, unless rows are known from before.
        board.Active = count > 0 || isAnswered == true || IsAnythingKnown;
        // The message goes below the tabs if they are visible; otherwise it is placed relative to
        // the height of the whole page.
        nothing.Offset = new(0, board.Active ? -ListAt - 300 : -Height * 0.42f);
        reason.SetKeyId(isAnswered != false ? "ID164"
            : GameController.Instance.netWorkState == NetWorkState.ConnectionLost ? "ID34800"
            : "ID718");
    }

    /// <summary>
    /// Looks through both kinds in all three scopes, so one filled ranking is enough to keep the
    /// tabs usable while another is empty or has failed.
    /// </summary>
    static bool IsAnythingKnown => new[] { RankType.PlayerRank, RankType.TeamRank }
        .Any(static kind => scopes.Any(scope => LeaderBoardService.Instance.GetRankDatas(kind, scope).Count > 0));

    /// <summary>
    /// Asks only about the chosen kind, so results for teams wait until the team tab is open.
    /// </summary>
    bool AreMastersDue => Kind == RankType.TeamRank ? HallRankModel.Instance.CheckShowMasterGuild() : HallRankModel.Instance.CheckShowMaster();

    /// <summary>Shows the best of a month that has ended, once to each player who has taken part in it.</summary>
    void ShowMasters()
    {
        var (ranking, isGuild) = (HallRankModel.Instance, Kind == RankType.TeamRank);
        // ChangeTime is reached only when the month's data is there. If it is still loading,
        // nothing is recorded and the next tick tries again.
        if (!AreMastersDue || ranking.LastMonth(isGuild) is not { } month) return;
        ranking.ChangeTime(isBtn: false, isGuild);
        UIMastersResultView.OnShow(month.Key, month.Value);
    }

    /// <summary>A past month with its three best.</summary>
    sealed class SeasonCard : RectNode
    {
        const float Head = 96, Gap = 12;

        /// <summary>
        /// Three rows have only two gaps between them, hence the subtraction: 96 + 3 rows + 2 × 12,
        /// or 120 more than the rows themselves.
        /// </summary>
        public const float High = Head + 3 * (PlayerRow.High + Gap) - Gap;

        readonly SeasonLabel month;
        readonly PlayerRow[] places;

        public SeasonCard() => Children =
        [
            month = new SeasonLabel(Lettering.OnScene with { Size = 56 })
            {
                Anchor = Anchor.Top, Size = new(900, 80), Offset = new(0, -42), Wrap = false, SmallestSize = 30,
            },
            .. places = [.. Enumerable.Range(0, 3).Select(static i => new PlayerRow("flag_green")
            {
                Anchor = Anchor.TopStretch, Offset = new(0, -Head - i * (PlayerRow.High + Gap) - PlayerRow.High / 2),
                Touched = static row => row.Open(),
            })],
        ];

        public void Show(long end, List<RankData> best)
        {
            month.End = end;
            var now = LeaderBoardService.Instance.AsNow(best);
            for (int i = 0; i < places.Length; i++)
            {
                // Set in both directions, so a card that showed three places can later show a
                // month with fewer, and the other way round.
                places[i].Active = i < now.Count;
                if (i < now.Count) places[i].Show(i + 1, now[i], points: now[i].Level);
            }
        }
    }
}
