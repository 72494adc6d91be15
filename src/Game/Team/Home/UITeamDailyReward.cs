namespace Tumbletray.Game;

/// <summary>
/// Everything that the player can claim in the team: the daily prize for the team's place in the world, and gifts from teammates. One
/// button claims it all. If there is nothing left, it shows the team's place and the next better one with its prize.
/// </summary>
public sealed class UITeamDailyReward : Image
{
    public const float High = 318;

    const int MostCells = 4;
    const float Room = 600, Cell = 150, GoalWide = 200;

    readonly Image cup;
    readonly Label rankText;
    readonly TextI18N title;
    readonly Stack rewards;
    readonly TextButton recive;
    readonly Image recived;
    readonly Countdown time;
    List<MessageInfo> gifts = [];
    int rank = -1;
    bool isFlying;

    public UITeamDailyReward() : base(Skins.OwnRow)
    {
        Children =
        [
            new Button { Anchor = Anchor.Fill, Clicked = UITeamDailyRewardTipView.OnShow },
            cup = new Image { Anchor = Anchor.TopLeft, Size = new(124), Offset = new(84, -56) },
            rankText = new Label("", Lettering.OnOrange with { Size = 84 })
            {
                Ticking = true, Anchor = Anchor.TopLeft, Size = new(130, 100), Offset = new(84, -60),
            },
            new Button { Anchor = Anchor.TopLeft, Size = new(168, 120), Offset = new(84, -60), Clicked = OnRankBtn },
            new Stack
            {
                Anchor = Anchor.TopLeft, Pivot = new(0, 0.5f), Offset = new(160, -60), Gap = 24,
                Children =
                [
                    title = new TextI18N("ID1089", Lettering.Reading with { Size = 46, Weight = TextWeight.Black }),
                    time = new Countdown(() => TimeLeft, Lettering.Reading with { Size = 38 }),
                ],
            },
            rewards = new Stack { Anchor = Anchor.BottomLeft, Pivot = new(0, 0.5f), Offset = new(36, 106) },
            recive = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID195", OnRecivedBtn)
            {
                Anchor = Anchor.BottomRight, Size = new(246, 140), Offset = new(-146, 106),
            },
            recived = new Image { Sprite = Things.Portrait("tick"), Anchor = Anchor.Right, Size = new(110), Offset = new(-110, 4) },
        ];
        this.EachSecond(() =>
        {
            if (!isFlying && gifts.Exists(static gift => !gift.IsPending)) Changed?.Invoke();
        });
    }

    bool HasPlace => rank is >= 0 and < TeamDailyReward.BestTeams;

    bool CanClaim => HasPlace && TeamDailyReward.Instance.CanClaim(rank);

    /// <summary>
    /// The number of seconds until the first of these rewards expires. Gifts from golden passes don't count; 0 if there is nothing else.
    /// </summary>
    long TimeLeft => gifts.Where(static gift => gift.Text != MessageInfo.TextType.Pass).Select(static gift => gift.SecondsLeft)
        .Concat(HasPlace ? [TeamDailyReward.SecondsLeft] : [])
        .DefaultIfEmpty().Min();

    /// <param name="rank">The team's place in the world, counted from 0; -1 if it has none.</param>
    public void Show(int rank)
    {
        this.rank = rank;
        Refresh();
    }

    /// <param name="gifts">The gifts that the player can claim.</param>
    public void Show(List<MessageInfo> gifts)
    {
        if (isFlying || this.gifts.SequenceEqual(gifts)) return;
        this.gifts = gifts;
        Refresh();
    }

    void Refresh()
    {
        Active = HasPlace || gifts.Count > 0;
        if (!Active) return;
        bool isTaken = HasPlace && TeamDailyReward.Instance.IsRecived(rank), isNextShown = HasPlace && !CanClaim && gifts.Count == 0;
        // Whose prize to show: the team's own place, the next better one if that prize is taken, or the third place for all teams below.
        int place = isTaken ? Math.Max(rank - 1, 0) : Math.Min(rank, 2);
        cup.Active = !HasPlace || rank < PlayerRow.Cups.Count;
        if (cup.Active) cup.Sprite = Things.Portrait(HasPlace ? PlayerRow.Cups[rank] : "gift");
        rankText.Text = cup.Active ? "" : $"{rank + 1}";
        title.SetKeyId(gifts.Count > 0 ? "ID31814" : CanClaim ? "ID1089" : rank < PlayerRow.Cups.Count ? $"ID{1063 + rank}" : "ID33003");
        IReadOnlyList<PropsClass> own = CanClaim || isNextShown ? TeamDailyReward.GetRankReward(place) : [];
        int count = own.Count + gifts.Count;
        bool hasGoal = isNextShown && place != rank;
        // A few rewards are centred with gaps between them, which leaves room for the faces at their corners.
        rewards.Gap = count < MostCells ? 30 : 0;
        float wide = count * (Cell + rewards.Gap) - rewards.Gap + (hasGoal ? GoalWide + rewards.Gap : 0);
        rewards.Offset = new(36 + MathF.Max(0, Room - wide) / 2, 106);
        time.Active = TimeLeft > 0;
        rewards.Children =
        [
            .. hasGoal ? [Goal(place)] : (RectNode[])[],
            .. own.Select(reward => new UIAwardLay(reward, Cell)).Concat(gifts.Select(CellOf)).Take(MostCells),
            .. count > MostCells ? [new Label($"+{count - MostCells}", Lettering.Reading with { Size = 48, Weight = TextWeight.Black })] : (RectNode[])[],
        ];
        (recive.Active, recived.Active) = (CanClaim || gifts.Count > 0, isTaken && rank == 0 && gifts.Count == 0);
    }

    /// <summary>Creates the picture of the place that earns the prize beside it.</summary>
    static RectNode Goal(int place) => new("goal")
    {
        Size = new(GoalWide, Cell),
        Children =
        [
            new Image { Sprite = Things.Portrait(PlayerRow.Cups[place]), Size = new(112), Offset = new(0, 20) },
            new TextI18N($"ID{1063 + place}", Lettering.Reading with { Size = 36, Weight = TextWeight.Black })
            {
                Anchor = Anchor.Bottom, Size = new(GoalWide, 44), Offset = new(0, 14), SmallestSize = 28, Wrap = false,
            },
        ],
    };

    /// <summary>Creates a gift with the face of the teammate who gives it.</summary>
    static UIAwardLay CellOf(MessageInfo gift)
    {
        var cell = new UIAwardLay(TeamChat.GiftOf(gift), Cell);
        var face = new FrameCom { Anchor = Anchor.TopRight, Size = new(62), Offset = new(-8, -20) };
        cell.Add(face);
        face.Show(gift.Look);
        return cell;
    }

    static void OnRankBtn() => (UIHallView.Instance?.Jump(OpenType.Rank) as HallRank)?.RunToTeamWorld();

    void OnRecivedBtn()
    {
        var cells = rewards.Children.OfType<UIAwardLay>().ToList();
        isFlying = true;
        List<RewardFlight> won =
        [
            .. CanClaim ? TeamDailyReward.Instance.Recived(rank) : [],
            .. gifts.Select(TeamChat.Instance.Claim).OfType<RewardFlight>(),
        ];
        for (int i = 0; i < won.Count; i++) UtilsTools.Instance.LoadReward(won[i], cells[Math.Min(i, cells.Count - 1)].Icon, delay: i * 0.2f);
        recive.Active = false;
        After(1 + won.Count * 0.2f, () =>
        {
            (isFlying, gifts) = (false, []);
            Refresh();
            Changed?.Invoke();
        });
    }

    /// <summary>Raised when something was claimed or has expired.</summary>
    public event Action? Changed;
}

/// <summary>Explains the daily prizes for the best teams.</summary>
public sealed class UITeamDailyRewardTipView : UIEffectPanel
{
    public static void OnShow() => UIManager.Instance.Show<UITeamDailyRewardTipView>();

    public UITeamDailyRewardTipView() => Children =
    [
        PopUpBk(),
        PopUp = new PopUpPanel("ID1089", OnCloseClick)
        {
            Stage = new("camp", 360) { Crowd = [Stage.Standing("team", 330, -70), Stage.Standing("cup_gold", 220, 190)] }, Size = new(920, 1400),
            Content =
            [
                new Stack
                {
                    Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Vertical = true, Gap = 20,
                    Children =
                    [
                        .. TeamDailyReward.RankPropsClasses.Select(static (rewards, i) => new Image(i == 0 ? Skins.OwnRow : Skins.Row)
                        {
                            Size = new(820, 250),
                            Children =
                            [
                                new Image { Sprite = Things.Portrait(PlayerRow.Cups[i]), Anchor = Anchor.Left, Size = new(140), Offset = new(122, 26) },
                                new TextI18N($"ID{1063 + i}", Lettering.Reading with { Size = 38, Weight = TextWeight.Black })
                                {
                                    Anchor = Anchor.BottomLeft, Size = new(200, 50), Offset = new(122, 44), SmallestSize = 28, Wrap = false,
                                },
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
