namespace Tumbletray.Game;

/// <summary>What the team's place in the world brings its members today; who has claimed it sees what the next better place would bring.</summary>
sealed class UITeamDailyReward : Image
{
    public const float High = 172;

    readonly Image cup;
    readonly Label rankText;
    readonly TextI18N topRank;
    readonly Stack rewards;
    readonly TextButton recive;
    readonly Image recived;
    int rank;

    public UITeamDailyReward() : base(Skins.OwnRow) => Children =
    [
        cup = new Image { Anchor = Anchor.Left, Size = new(122), Offset = new(84, 4) },
        rankText = new Label("", Lettering.OnOrange with { Size = 76 }) { Ticking = true, Anchor = Anchor.Left, Size = new(120, 90), Offset = new(84, 4) },
        topRank = new TextI18N("ID1089", Lettering.Reading with { Size = 38, Weight = TextWeight.Black }) { Anchor = Anchor.TopLeft, Pivot = new(0, 0.5f), Align = TextAlign.Start, Size = new(284, 88), Offset = new(164, -60) },
        new Countdown(static () => TeamDailyReward.SecondsLeft, Lettering.Reading with { Size = 34 }) { Anchor = Anchor.BottomLeft, Pivot = new(0, 0.5f), Align = TextAlign.Start, Size = new(284, 50), Offset = new(164, 42) },
        rewards = new Stack { Offset = new(106, 4), Gap = 8 },
        recive = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID195", OnRecivedBtn) { Anchor = Anchor.Right, Size = new(220, 112), Offset = new(-132, 4) },
        new Button { Anchor = Anchor.Left, Size = new(156, High), Offset = new(80, 0), Clicked = OnRankBtn },
        recived = new Image { Sprite = Things.Portrait("tick"), Anchor = Anchor.Right, Size = new(96), Offset = new(-190, 4) },
        new ButtonAnimation(Skins.BlueButton, UITeamDailyRewardTipView.OnShow) { Anchor = Anchor.TopRight, Size = new(70, 72), Offset = new(-20, -18), Children = [new Label("?", Lettering.OnBlue with { Size = 48 }) { Offset = new(0, 5) }] },
    ];

    public void Show(int rank)
    {
        this.rank = rank;
        var daily = TeamDailyReward.Instance;
        bool canClaim = daily.CanClaim(rank), isTaken = daily.IsRecived(rank);
        int place = isTaken ? Math.Max(rank - 1, 0) : Math.Min(rank, 2);
        cup.Active = rank < PlayerRow.Cups.Count;
        if (cup.Active) cup.Sprite = Things.Portrait(PlayerRow.Cups[rank]);
        rankText.Text = cup.Active ? "" : $"{rank + 1}";
        topRank.SetKeyId(canClaim ? "ID1089" : $"ID{1063 + place}");
        rewards.Children = [.. TeamDailyReward.GetRankReward(place).Select(static reward => new UIAwardLay(reward, 108))];
        (recive.Active, recived.Active) = (canClaim, isTaken && rank == 0);
    }

    static void OnRankBtn() => (UIHallView.Instance?.Jump(OpenType.Rank) as HallRank)?.RunToTeamWorld();

    void OnRecivedBtn()
    {
        var cells = rewards.Children.OfType<UIAwardLay>().ToList();
        var won = TeamDailyReward.Instance.Recived(rank);
        for (int i = 0; i < won.Count; i++) UtilsTools.Instance.LoadReward(won[i], cells[i].Icon, delay: i * 0.2f);
        recive.Active = false;
        After(1, () => Show(rank));
    }
}

/// <summary>What the best places bring each day.</summary>
public sealed class UITeamDailyRewardTipView : UIEffectPanel
{
    public static void OnShow() => UIManager.Instance.Show<UITeamDailyRewardTipView>();

    public UITeamDailyRewardTipView() => Children =
    [
        PopUpBk(),
        PopUp = new PopUpPanel("ID1089", OnCloseClick)
        {
            Size = new(920, 1010),
            Content =
            [
                new Stack
                {
                    Vertical = true, Gap = 20,
                    Children =
                    [
                        .. TeamDailyReward.RankPropsClasses.Select(static (rewards, i) => new Image(i == 0 ? Skins.OwnRow : Skins.Row)
                        {
                            Size = new(820, 250),
                            Children =
                            [
                                new Image { Sprite = Things.Portrait(PlayerRow.Cups[i]), Anchor = Anchor.Left, Size = new(140), Offset = new(96, 26) },
                                new TextI18N($"ID{1063 + i}", Lettering.Reading with { Size = 38, Weight = TextWeight.Black }) { Anchor = Anchor.BottomLeft, Size = new(180, 50), Offset = new(98, 44), Wrap = false },
                                new Stack { Offset = new(90, 0), Gap = 4, Children = [.. rewards.Select(static reward => new UIAwardLay(reward, 170))] },
                            ],
                        }),
                    ],
                },
            ],
        },
    ];

    [PictureScene("team-daily")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        OnShow();
    }
}
