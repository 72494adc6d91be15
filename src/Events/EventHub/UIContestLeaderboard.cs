namespace Tumbletray.Game;

/// <summary>
/// The leaderboard page, with a podium for the top three. It tells the player about a rise or a drop since the last visit.
/// </summary>
public sealed class UIContestLeaderboard<T> : UIListPage where T : Singleton<T>, IContest, new()
{
    readonly Podium podium;
    readonly RankList<PlayerRow> list;
    readonly Spinner spinner;
    readonly PlaceChangeMessage placeChange;
    int lastRequest;

    static IContest Contest => Singleton<T>.Instance;

    static EventHub Hub => Contest.Hub;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIContestLeaderboard<T>>(onClosed: onClosed);

    public UIContestLeaderboard() : base(
        "leaderboard", Hub.Theme.Colour, TextId.Ranks, headerHeight: Podium.PodiumHeight + 40,
        secondsLeft: static () => Contest.RoundSecondsLeft, openHelp: static () => UIPictureHelpView.OnShow(TextId.Ranks, Hub.Theme.LeaderboardHelp))
    {
        Header.Children =
        [
            new Image(EffectSprites.Glow) { Offset = new(0, 60), Size = new(900, 700), Tint = new(1, 0.9f, 0.6f, 0.6f) },
            podium = new Podium(formatScore: static row => Hub.Theme.ScoreText(row.Score)) { Offset = new(0, -44), IgnoresTapOnOwnPicture = true },
        ];
        // The podium shows the top ranks. The list can only leave them out if it has a head, so it gets an empty one.
        list = List.Add(new RankList<PlayerRow>(NewRow, Fill) { Inset = new(0, 0, 0, 28), Head = new RectNode(), HeadHeight = 1 });
        spinner = List.Add(new Spinner());
        Header.Add(new GameButton(Skins.OrangeButton, static () => UIContestPrizes.OnShow(Hub))
        {
            Anchor = Anchor.TopRight, Size = new(150, 154), Offset = new(-96, -30),
            Children = [new Image { Sprite = Things.SpriteOf("chest_gold"), Size = new(126), Offset = new(0, 10) }],
        });
        placeChange = Header.Add(new PlaceChangeMessage { Offset = new(0, -180) });
        this.Listen(EventEnum.TeamProfileChange, Refresh);
    }

    protected override void Refresh()
    {
        ShowRows();
        spinner.Active = Hub.Leaderboard.Rows.Count == 0;
        bool isFinal = Contest.IsOver;
        int request = ++lastRequest;
        Hub.Leaderboard.Refresh(isFinal, hasNewRows =>
        {
            if (IsDestroyed || request != lastRequest || !IsOpen) return;
            spinner.Active = false;
            ShowRows();
            if (!hasNewRows && Hub.Leaderboard.Rows.Count == 0) UIToast.OnShow(I18N.GetText(TextId.NoConnection));
            if (!hasNewRows) return;
            // Null means that the place is the same as on the last visit, or that the player has none.
            if (Hub.Leaderboard.TakePlaceChange() is not { } hasRisen) return;
            if (!isFinal) placeChange.Show(hasRisen);
            if (Hub.Leaderboard.Place <= 3) podium.PlayEntrance();
        });
    }

    void ShowRows()
    {
        var leaderboard = Hub.Leaderboard;
        RankData[] best = [.. leaderboard.Rows.Take(3).Where(static row => row.Score > 0)];
        podium.Show(best);
        // With up to three players, the list repeats those on the podium, so that it isn't empty. Players without a score are only in the
        // list.
        list.RanksInHead = leaderboard.Rows.Count > 3 ? best.Length : 0;
        int ownIndex = leaderboard.Rows.ToList().FindIndex(leaderboard.IsOwn);
        // The list pins the player's row to its edge while it is out of view. Players on the podium don't need that.
        list.Show(leaderboard.Rows.Count, ownIndex: ownIndex >= best.Length ? ownIndex : -1);
    }

    static PlayerRow NewRow() => new(Hub.Theme.ScorePicture)
    {
        // Opens the profile of the player.
        Tapped = static row => row.Open(ignoresOwnRow: true),
        FormatScore = static score => Hub.Theme.ScoreText((int)score),
    };

    static void Fill(PlayerRow row, int i)
    {
        var leaderboard = Hub.Leaderboard;
        var player = leaderboard.Rows[i];
        bool isOwn = leaderboard.IsOwn(player);
        // The player is listed even without a score, but has no place then.
        row.Show(isOwn ? leaderboard.Place : i + 1, player, isOwn);
    }
}

/// <summary>A message that the player has risen or dropped on the leaderboard. It pops up, floats upward and fades.</summary>
sealed class PlaceChangeMessage : Image
{
    const string YouMovedUp = "ID1461", SomebodyPassedYou = "ID1462";

    readonly Image arrow;
    readonly TextI18N text;

    public PlaceChangeMessage() : base(Skins.Tip)
    {
        Size = new(640, 120);
        Active = false;
        Children =
        [
            arrow = new Image { Sprite = Things.SpriteOf("arrow"), Anchor = Anchor.Left, Size = new(110), Offset = new(30, 4) },
            text = new TextI18N(YouMovedUp, TextStyles.OnScene with { Size = 50 }) { Inset = new(110, 10, 40, 14), SmallestSize = 28 },
        ];
    }

    public void Show(bool hasRisen)
    {
        this.StopTweens();
        text.SetText(hasRisen ? YouMovedUp : SomebodyPassedYou);
        Active = true;
        Alpha = 1;
        Scale = new(0.01f);
        arrow.Angles = new(0, 0, hasRisen ? -90 : 90);
        arrow.Tint = hasRisen ? Colour.White : 0xFF9A9A;
        float from = Offset.Y;
        new Sequence()
            .Append(this.ScaleTo(1, 0.16f, Ease.OutBack))
            .Append(this.OffsetToY(from + 120, 1.5f, Ease.Linear))
            .Append(this.FadeTo(0, 0.5f))
            .Finally(() =>
            {
                Active = false;
                Offset = Offset with { Y = from };
            });
    }
}

/// <summary>The prizes by place, with the player's own row highlighted.</summary>
public sealed class UIContestPrizes : UIPopUp
{
    const string Rewards = "ID30226";

    readonly PopUpPanel panel;
    readonly ListView<Row> rows;
    EventHub hub = null!;

    protected override bool ReplaysEntrance => true;

    public static void OnShow(EventHub hub) => UIManager.Instance.Show<UIContestPrizes>(view => view.hub = hub);

    public UIContestPrizes() => Children =
    [
        DarkBackground(),
        PopUp = panel = new PopUpPanel(Rewards, OnCloseClick)
        {
            Size = new(1000, 1760),
            Content = [rows = new ListView<Row>(static _ => new(), Fill) { Inset = new(-20, 0, -20, -30), RowHeight = 184, Gap = 14, Margin = 10 }],
        },
    ];

    protected override void Refresh()
    {
        panel.Accent = Accent.Of(hub.Theme.Colour);
        rows.Count = hub.RoundSettlement.Prizes.Count;
        rows.ScrollTo(0);
        if (OwnPrizeIndex >= 0 && !rows.IsFullyVisible(OwnPrizeIndex)) rows.ScrollTo(OwnPrizeIndex);
    }

    /// <summary>The index of the prize for the player's current place; -1 without a place.</summary>
    int OwnPrizeIndex
    {
        get
        {
            int place = hub.Leaderboard.Place;
            return place > 0 && hub.RoundSettlement.PrizeOf(place) is { } prize ? hub.RoundSettlement.Prizes.IndexOf(prize) : -1;
        }
    }

    void Fill(Row row, int i) => row.Show(hub.RoundSettlement.Prizes[i], i == OwnPrizeIndex);

    sealed class Row : Image
    {
        readonly Image cup;
        readonly Label places;
        readonly Stack rewards;

        public Row() => Children =
        [
            cup = new Image { Anchor = Anchor.Left, Size = new(130), Offset = new(132, 4) },
            places = new Label("", TextStyles.OnPanel with { Size = 48, Weight = TextWeight.Black })
            {
                IsPlainText = true, Anchor = Anchor.Left, Size = new(220, 70), Offset = new(148, 2), Wrap = false, SmallestSize = 30,
            },
            rewards = new Stack { Anchor = Anchor.Right, Pivot = new(1, 0.5f), Offset = new(-30, 2), Gap = 8 },
        ];

        public void Show(PlacePrize prize, bool isOwn)
        {
            Sprite = isOwn ? Skins.GoldRow : Skins.Row;
            bool hasCup = prize.First == prize.Last && prize.First <= PlayerRow.Cups.Count;
            cup.Active = hasCup;
            if (hasCup) cup.Sprite = Things.SpriteOf(PlayerRow.Cups[prize.First - 1]);
            places.Text = hasCup ? "" : FormatRange(prize.First, prize.Last);
            rewards.Children = [.. prize.Rewards.Select(static reward => new RewardCell(reward, 146))];
        }

        static string FormatRange(int first, int last)
        {
            // The last prize is for everyone below the top 1000, whose place is shown as "1000+".
            if (first > ContestLeaderboard.MaxPlace) return ContestLeaderboard.FormatPlace(first);
            return first == last ? $"{first}" : $"{first}–{last}";
        }
    }
}
