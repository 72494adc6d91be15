namespace Tumbletray.Game;

/// <summary>Invites to the star cup.</summary>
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
        OnShow();
    }
}

/// <summary>Who has the most stars. A chest beside a place says what it wins.</summary>
public sealed class UIStarCup : UIListPage
{
    readonly RankList<Row> rows;

    static StarCupModel Cup => StarCupModel.Instance;

    public static void OnShow(Action? closed = null) => UIManager.Instance.Show<UIStarCup>(closed: closed);

    public UIStarCup() : base("starcup", 0x6C84C0, "ID32672", headerHeight: 250, secondsLeft: static () => Cup.SecondsLeft, help: static () => UINoteView.OnShow("ID32672", "ID32673", "cup_silver"))
    {
        Header.Children = [new Image { Sprite = Things.LargePortrait("cup_silver"), Size = new(290), Offset = new(0, -10) }];
        List.Children = [rows = new RankList<Row>(static () => new(), static (row, i) => row.Show(i)) { Anchor = Anchor.Fill }];
    }

    protected override void Refresh() => rows.Show(Cup.Standing.Count, Cup.OwnRow);

    /// <summary>When the cup is over, leaving settles it.</summary>
    public override void OnCloseClick()
    {
        var next = HandOn();
        Close();
        UIRewardBoxView.OnShow(Cup.Settle(), next);
    }

    sealed class Row : RectNode
    {
        readonly PlayerRow row;
        readonly ButtonAnimation chest;
        int place;

        public Row()
        {
            Size = new(0, PlayerRow.High);
            Children =
            [
                row = new PlayerRow { Anchor = Anchor.Fill, Size = default },
                chest = new ButtonAnimation { Anchor = Anchor.Right, Size = new(120), Offset = new(-270, 4), Children = [new Image { Sprite = Things.Portrait("chest_silver"), Size = new(110) }] },
            ];
            chest.Clicked = () => RewardTipsShow.OnShow(chest, StarCupModel.Prize(place));
        }

        public void Show(int index)
        {
            var who = Cup.Standing[index];
            place = index + 1;
            row.Show(place, new() { Name = who.Name, Icon = who.Icon }, isOwn: index == Cup.OwnRow, who.Score);
            chest.Active = StarCupModel.Prize(place).Count > 0;
        }
    }

    [PictureScene("starcup")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        Cup.SetRankList(Enumerable.Range(0, 14).Select(static i => new ClosedRank($"{i}", $"Momo {i}", $"{i % 12 + 1}", 90 - i * 6)));
        OnShow();
    }
}
