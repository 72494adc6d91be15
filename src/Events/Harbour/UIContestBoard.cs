/*
 * Shows an event's ranking and its prizes by place. UIContestBoard<T> draws the rows that the
 * Harbour's Board already holds, asks the Board for newer ones and draws again when the answer
 * comes. Its Show splits the rows between podium and list, and Fill looks each list row up by
 * index in the same Board.Rows. RiseTip is started only from that answer. UIContestPrizes opens
 * from the chest button in the header and needs its harbour set before Refresh, Own or Fill run.
 */
namespace Tumbletray.Game;

/// <summary>
/// The leaderboard page, with a podium for the top three. It tells the player about a rise or a drop since the last visit.
/// </summary>
public sealed class UIContestBoard<T> : UIListPage where T : Singleton<T>, IContest, new()
{
    const float Buttons = 96;

    readonly Podium podium;
    readonly RankList<PlayerRow> list;
    readonly Spinner waiting;
    readonly RiseTip tip;
    /// <summary>
    /// Number of the latest request. Each answer compares its own number with this one, so an
    /// outdated answer is dropped.
    /// </summary>
    int asked;

    static IContest Contest => Singleton<T>.Instance;

    static Harbour Harbour => Contest.Harbour;

    public static void OnShow(Action? closed = null) => UIManager.Instance.Show<UIContestBoard<T>>(closed: closed);

    public UIContestBoard() : base(
        "leaderboard", Harbour.Look.Colour, "ID30015", headerHeight: Podium.High + 40,
        secondsLeft: static () => Contest.RoundLeft, help: static () => UIPictureHelpView.OnShow("ID30015", Harbour.Look.BoardHelp))
    {
        Header.Children =
        [
            new Image(Bits.Glow) { Offset = new(0, 60), Size = new(900, 700), Tint = new(1, 0.9f, 0.6f, 0.6f) },
            podium = new Podium(written: static row => Harbour.Look.ScoreText(row.Score)) { Offset = new(0, -44), StaysHere = true },
        ];
        list = List.Add(new RankList<PlayerRow>(NewRow, Fill) { Inset = new(0, 0, 0, 28), Head = new RectNode(), HeadHeight = 1 });
        waiting = List.Add(new Spinner());
        Header.Add(new ButtonAnimation(Skins.OrangeButton, static () => UIContestPrizes.OnShow(Harbour))
        {
            Anchor = Anchor.TopRight, Size = new(150, 154), Offset = new(-Buttons, -30),
            Children = [new Image { Sprite = Things.Portrait("chest_gold"), Size = new(126), Offset = new(0, 10) }],
        });
        tip = Header.Add(new RiseTip { Offset = new(0, -180) });
        // A profile change runs the whole Refresh, including a new request, which also makes an
        // answer still under way outdated.
        this.Listen(EventEnum.TeamProfileChange, Refresh);
    }

    /// <summary>
    /// Draws the known rows at once, so the player only sees the spinner when there are none yet.
    /// </summary>
    protected override void Refresh()
    {
        Show();
        waiting.Active = Harbour.Board.Rows.Count == 0;
        bool isFinal = Contest.IsOver;
        // The answer captures this copy. If a second Refresh starts before the first is answered,
        // the first holds 1 while asked is 2, and it returns without drawing.
        int now = ++asked;
        Harbour.Board.Refresh(isFinal, isThere =>
        {
            // The answer may come after the page is gone or hidden. Returning here also leaves
            // TakeRise uncalled.
            if (IsDestroyed || now != asked || !IsAcitive()) return;
            waiting.Active = false;
            Show();
            // A failed request is reported only when there is nothing to show. Otherwise the older
            // rows stay, without a message.
            if (!isThere && Harbour.Board.Rows.Count == 0) UITipView.OnShow(I18N.GetText("ID718"));
            if (!isThere) return;
            // Null means there is no change to report. After the end of the event the tip is held
            // back, but the podium still animates, and it does so for a drop as well as for a
            // rise.
            bool? rise = Harbour.Board.TakeRise();
            if (rise is { } isUp && !isFinal) tip.Show(isUp);
            if (rise is not null && Harbour.Board.Place <= 3) podium.Rise();
        });
    }

    void Show()
    {
        var board = Harbour.Board;
        // Relies on Rows being in order of place. Scores of 50, 20 and 0 give a podium of two.
        RankData[] best = [.. board.Rows.Take(3).Where(static row => row.Score > 0)];
        podium.Show(best);
        // With up to three players, the list repeats those on the podium, so that it isn't empty. Players without a score are only in the
        // list.
        list.InHead = board.Rows.Count > 3 ? best.Length : 0;
        // The fallback index is -1, for a player who isn't among the rows.
        int own = board.Rows.Index().FirstOrDefault(row => board.IsOwn(row.Item), (-1, new())).Index;
        // Passes -1 when the player is missing or on the podium. With three on the podium, index 1
        // becomes -1 and index 5 stays 5.
        list.Show(board.Rows.Count, own < best.Length ? -1 : own);
    }

    static PlayerRow NewRow() => new(Harbour.Look.ScoreThing)
    {
        Touched = static row => row.Open(staysHere: true),
        Written = static score => Harbour.Look.ScoreText((int)score),
    };

    /// <summary>
    /// The index counts from 0 in Board.Rows, so index 4 is shown as place 5. The player's own row
    /// takes its place from the Board instead.
    /// </summary>
    static void Fill(PlayerRow row, int i)
    {
        var board = Harbour.Board;
        var who = board.Rows[i];
        row.Show(board.IsOwn(who) ? board.Place : i + 1, who, board.IsOwn(who));
    }
}

/// <summary>A message that the player has risen or dropped on the leaderboard. It pops up, floats upward and fades.</summary>
sealed class RiseTip : Image
{
    readonly Image arrow;
    readonly TextI18N words;

    public RiseTip() : base(Skins.Tip)
    {
        (Size, Active) = (new(640, 120), false);
        Children =
        [
            arrow = new Image { Sprite = Things.Portrait("arrow"), Anchor = Anchor.Left, Size = new(110), Offset = new(30, 4) },
            words = new TextI18N("ID1461", Lettering.OnScene with { Size = 50 }) { Inset = new(110, 10, 40, 14), SmallestSize = 28 },
        ];
    }

    public void Show(bool isUp)
    {
        this.StopTweens();
        words.SetKeyId(isUp ? "ID1461" : "ID1462");
        (Active, Alpha, Scale, arrow.Angles, arrow.Tint) = (true, 1, new(0.01f), new(0, 0, isUp ? -90 : 90), isUp ? Colour.White : 0xFF9A9A);
        // Kept so that the last step can put the tip back. Without that, each message would start
        // 120 higher than the one before.
        float from = Offset.Y;
        // The steps run one after another: 0.16 seconds to pop up, 1.5 to float and 0.5 to fade,
        // about 2.2 in all.
        new Sequence()
            .Append(this.ScaleTo(1, 0.16f, Ease.OutBack))
            .Append(this.OffsetToY(from + 120, 1.5f, Ease.Linear))
            .Append(this.FadeTo(0, 0.5f))
            .Finally(() => (Active, Offset) = (false, Offset with { Y = from }));
    }
}

/// <summary>The prizes by place, with the player's own row highlighted.</summary>
public sealed class UIContestPrizes : UIEffectPanel
{
    readonly PopUpPanel panel;
    readonly ListView<Row> rows;
    /// <summary>
    /// Set by the delegate in OnShow. The methods use it without a null check.
    /// </summary>
    Harbour harbour = null!;

    protected override bool EntersAgain => true;

    public static void OnShow(Harbour harbour) => UIManager.Instance.Show<UIContestPrizes>(view => view.harbour = harbour);

    public UIContestPrizes() => Children =
    [
        PopUpBk(),
        PopUp = panel = new PopUpPanel("ID30226", OnCloseClick)
        {
            Size = new(1000, 1760),
            Content = [rows = new ListView<Row>(static _ => new(), Fill) { Inset = new(-20, 0, -20, -30), RowHeight = 184, Gap = 14, Margin = 10 }],
        },
    ];

    protected override void Refresh()
    {
        panel.Accent = Accent.Of(harbour.Look.Colour);
        rows.Count = harbour.End.Prizes.Count;
        rows.ScrollTo(0);
        // The list is at the top by now, so it moves only when the own row is out of sight from
        // there. An index of 0 or -1 needs no scrolling.
        if (Own > 0 && !rows.IsInSight(Own)) rows.ScrollTo(Own);
    }

    /// <summary>
    /// Index of the prize that covers the player's place, or -1 without a place or a prize. It is
    /// worked out on each read, so it follows the Board.
    /// </summary>
    int Own => harbour.Board.Place > 0 && harbour.End.PrizeOf(harbour.Board.Place) is { } own ? harbour.End.Prizes.IndexOf(own) : -1;

    void Fill(Row row, int i) => row.Show(harbour.End.Prizes[i], i == Own);

    sealed class Row : Image
    {
        readonly Image cup;
        readonly Label places;
        readonly Stack rewards;

        public Row() => Children =
        [
            cup = new Image { Anchor = Anchor.Left, Size = new(130), Offset = new(132, 4) },
            places = new Label("", Lettering.Reading with { Size = 48, Weight = TextWeight.Black })
            {
                Plain = true, Anchor = Anchor.Left, Size = new(220, 70), Offset = new(148, 2), Wrap = false, SmallestSize = 30,
            },
            rewards = new Stack { Anchor = Anchor.Right, Pivot = new(1, 0.5f), Offset = new(-30, 2), Gap = 8 },
        ];

        public void Show(PlacePrize prize, bool isOwn)
        {
            Sprite = isOwn ? Skins.OwnRow : Skins.Row;
            var (first, last, won) = prize;
            // A cup stands for a single place that has a portrait. A prize for place 2 alone uses
            // Cups[1] if there are that many cups, while one for 4 to 10 is written out.
            cup.Active = last <= PlayerRow.Cups.Count && first == last;
            if (cup.Active) cup.Sprite = Things.Portrait(PlayerRow.Cups[first - 1]);
            // The cases are tried in order. Places beyond ContestBoard.Most get their wording from
            // PlaceOf, even when the prize covers a range. The text is emptied beside a cup,
            // because the row may have shown another prize before.
            places.Text = cup.Active ? ""
                : first > ContestBoard.Most ? ContestBoard.PlaceOf(first)
                : first == last ? $"{first}"
                : $"{first}–{last}";
            rewards.Children = [.. won.Select(static reward => new UIAwardLay(reward, 146))];
        }
    }
}
