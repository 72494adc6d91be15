namespace Tumbletray.Game;

/// <summary>The invitation to the star cup.</summary>
public sealed class UIStarCupStart : UIEventStart
{
    static StarCupModel Cup => StarCupModel.Instance;

    public static void OnShow(Action? closed = null) => UIManager.Instance.Show<UIStarCupStart>(closed: closed);

    public UIStarCupStart() : base("ID32672", new("stars", 540) { Crowd = [Stage.Standing("cup_silver", 430)] })
    {
        Room = 670;
        Sentence.SetKeyId("ID32673");
    }

    protected override long SecondsLeft => Cup.SecondsLeft;

    protected override void Begin(Action next)
    {
        Cup.ChangeStartStatus();
        UIStarCup.OnShow(next);
    }

    [PictureScene("starcup-start")]
    static void Picture(Host host)
    {
        HallScenes.Stand(host);
        Cup.BeginRound();
        OnShow();
    }
}

/// <summary>The page with the ranking by stars, below the cup. The chest beside a place shows its rewards.</summary>
public sealed class UIStarCup : ClosedPage
{
    readonly RankList<Row> rows;

    static StarCupModel Cup => StarCupModel.Instance;

    public static void OnShow(Action? closed = null) => UIManager.Instance.Show<UIStarCup>(closed: closed);

    public UIStarCup() : base(Cup, "starcup", 0x5C6CF2, "ID32672", "ID32673", "cup_silver") => Content =
    [
        new RectNode
        {
            Anchor = Anchor.Top, Offset = StarHall.Top + new Vector2(0, 190),
            Components = [new Particles(Drifts.Twinkle with { Around = new(300, 300), Rate = 5, Burst = 8 })],
        },
        new Image(Things.LargePortrait("cup_silver")) { Anchor = Anchor.Top, Pivot = new(0.5f, 0.07f), Size = new(450), Offset = StarHall.Top }
            .Repeat(UIResultAwardView.Breathe),
        rows = new RankList<Row>(static () => new(), static (row, i) => row.Show(i)),
    ];

    protected override void Refresh()
    {
        base.Refresh();
        rows.Inset = new(40, 1124, 40, FootHigh);
        rows.Show(Cup.Standing.Count, Cup.OwnRow);
    }

    sealed class Row : RectNode
    {
        static readonly string[] best = ["chest_gold", "chest_purple", "chest_red"];

        readonly PlayerRow row;
        readonly ButtonAnimation chest;
        readonly Image look;
        int place;

        public Row()
        {
            Size = new(0, PlayerRow.High);
            Children =
            [
                row = new PlayerRow { Anchor = Anchor.Fill, Size = default },
                chest = new ButtonAnimation { Anchor = Anchor.Right, Size = new(130), Offset = new(-290, 4), Children = [look = new Image()] },
            ];
            chest.Clicked = () => RewardTipsShow.OnShow(chest, StarCupModel.Prize(place));
        }

        public void Show(int index)
        {
            var who = Cup.Standing[index];
            place = index + 1;
            row.Show(place, new() { Name = who.Name, Icon = who.Icon }, isOwn: index == Cup.OwnRow, who.Score);
            chest.Active = StarCupModel.Prize(place).Count > 0;
            bool isBest = index < best.Length;
            (look.Sprite, look.Size) = (Things.Portrait(isBest ? best[index] : "chest_silver"), new(isBest ? 146 : 96));
        }
    }

    [PictureScene("starcup")]
    static void Picture(Host host) => Begin(host);

    [PictureScene("starcup-over")]
    static void Ended(Host host)
    {
        Begin(host);
        Cup.EndRound();
        OnShow();
    }

    static void Begin(Host host)
    {
        string[] names = ["Momo", "Aiko", "Jonas", "Valentina", "Felix", "Hanna", "Lily", "Zoé", "Ravi", "Sofia", "Noah", "Mina"];
        GameStart.Skip(host);
        Cup.BeginRound();
        Cup.ChangeStartStatus();
        Cup.SetRankList(names.Select(static (name, i) => new ClosedRank($"{i}", name, $"{i + 1}", 90 - i * 6)));
        Cup.AddStarNum(71);
        OnShow();
    }
}
