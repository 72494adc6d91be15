namespace Tumbletray.Game;

/// <summary>
/// Everything that the player can claim in the team: the daily prize for the team's place in the world, and gifts from teammates. One
/// button claims it all. If there is nothing left, it shows the team's place and the next better one with its prize.
/// </summary>
public sealed class UITeamDailyReward : Image
{
    public const float PanelHeight = 318;

    internal const string DailyPrize = "ID1089";

    /// <summary>The number of rewards that fit. A number after them says how many more there are.</summary>
    const int MaxCells = 4;

    /// <summary>The number of seconds between two rewards that fly off.</summary>
    const float FlightInterval = 0.2f;

    const float RewardsWidth = 600, CellSize = 150, GoalWidth = 200;

    readonly Image cup;
    readonly Label rankText;
    readonly TextI18N title;
    readonly Stack rewards;
    readonly TextButton claimButton;
    readonly Image claimedTick;
    readonly Countdown time;
    List<MessageInfo> gifts = [];

    /// <summary>The team's place in the world, counted from 0; -1 if it has none.</summary>
    int rankIndex = -1;

    /// <summary>Whether claimed rewards are still flying from here to the player's counters.</summary>
    bool areRewardsFlying;

    public UITeamDailyReward() : base(Skins.GoldRow)
    {
        Children =
        [
            new Button { Anchor = Anchor.Fill, Tapped = UITeamDailyRewardTipView.OnShow },
            cup = new Image { Anchor = Anchor.TopLeft, Size = new(124), Offset = new(84, -56) },
            rankText = new Label("", TextStyles.OnOrange with { Size = 84 })
            {
                IsCounter = true, Anchor = Anchor.TopLeft, Size = new(130, 100), Offset = new(84, -60),
            },
            new Button { Anchor = Anchor.TopLeft, Size = new(168, 120), Offset = new(84, -60), Tapped = RankRows.OpenBestTeams },
            new Stack
            {
                Anchor = Anchor.TopLeft, Pivot = new(0, 0.5f), Offset = new(160, -60), Gap = 24,
                Children =
                [
                    title = new TextI18N(DailyPrize, TextStyles.OnPanel with { Size = 46, Weight = TextWeight.Black }),
                    time = new Countdown(() => SecondsLeft, TextStyles.OnPanel with { Size = 38 }),
                ],
            },
            rewards = new Stack { Anchor = Anchor.BottomLeft, Pivot = new(0, 0.5f), Offset = new(36, 106) },
            claimButton = new TextButton(TextId.ClaimShort, ClaimAll)
            {
                Anchor = Anchor.BottomRight, Size = new(246, 140), Offset = new(-146, 106),
            },
            claimedTick = new Image { Sprite = Things.SpriteOf("tick"), Anchor = Anchor.Right, Size = new(110), Offset = new(-110, 4) },
        ];
        this.EachSecond(() =>
        {
            bool hasExpiredGift = gifts.Exists(static gift => !gift.IsClaimable);
            if (!areRewardsFlying && hasExpiredGift) Changed?.Invoke();
        });
    }

    bool IsRankShown => rankIndex is >= 0 and < TeamDailyReward.ShownRanks;

    bool CanClaim => IsRankShown && TeamDailyReward.Instance.CanClaim(rankIndex);

    /// <summary>
    /// The number of seconds until the first of these rewards expires; 0 if none does. Gifts from golden passes don't count, since they can be
    /// claimed as long as they are shown.
    /// </summary>
    long SecondsLeft
    {
        get
        {
            var expiringGifts = gifts.Where(static gift => gift.Subject != MessageInfo.TextType.Pass);
            var secondsLeft = expiringGifts.Select(static gift => gift.SecondsLeft).ToList();
            if (IsRankShown) secondsLeft.Add(TeamDailyReward.SecondsLeft);
            return secondsLeft.DefaultIfEmpty().Min();
        }
    }

    /// <param name="rankIndex">The team's place in the world, counted from 0; -1 if it has none.</param>
    public void Show(int rankIndex)
    {
        this.rankIndex = rankIndex;
        Refresh();
    }

    /// <param name="gifts">The gifts that the player can claim.</param>
    public void Show(List<MessageInfo> gifts)
    {
        if (areRewardsFlying || this.gifts.SequenceEqual(gifts)) return;
        this.gifts = gifts;
        Refresh();
    }

    void Refresh()
    {
        Active = IsRankShown || gifts.Count > 0;
        if (!Active) return;
        ShowTitle();
        ShowRewards();
        time.Active = SecondsLeft > 0;
        claimButton.Active = CanClaim || gifts.Count > 0;
        // The best team has no next place, so there is a tick on the prize that was claimed.
        claimedTick.Active = rankIndex == 0 && !claimButton.Active;
    }

    void ShowTitle()
    {
        // The first three places have a cup instead of a number.
        bool hasNumber = IsRankShown && rankIndex >= PlayerRow.Cups.Count;
        rankText.Text = hasNumber ? $"{rankIndex + 1}" : "";
        cup.Active = !hasNumber;
        if (cup.Active) cup.Sprite = Things.SpriteOf(IsRankShown ? PlayerRow.Cups[rankIndex] : "gift");
        if (gifts.Count > 0) title.SetText(TextId.TeamGifts);
        else if (CanClaim) title.SetText(DailyPrize);
        else title.SetText(hasNumber ? TextId.WorldRanking : PlaceNameId(rankIndex));
    }

    /// <summary>Returns the text ID of "1st place", "2nd place" or "3rd place".</summary>
    /// <param name="rankIndex">The place, counted from 0.</param>
    internal static string PlaceNameId(int rankIndex) => $"ID{1063 + rankIndex}";

    void ShowRewards()
    {
        IReadOnlyList<ItemAmount> prizes = [];
        RectNode? goal = null;
        if (CanClaim) prizes = TeamDailyReward.GetRankReward(rankIndex);
        else if (gifts.Count == 0)
        {
            // There is nothing to claim, so show the prize of the next better place that earns one.
            int nextIndex = Math.Clamp(rankIndex - 1, 0, PlayerRow.Cups.Count - 1);
            prizes = TeamDailyReward.GetRankReward(nextIndex);
            if (nextIndex != rankIndex) goal = CreateGoal(nextIndex);
        }
        int count = prizes.Count + gifts.Count;
        // A few rewards are centred with gaps between them, which leaves room for the faces at their corners.
        rewards.Gap = count < MaxCells ? 30 : 0;
        float width = count * (CellSize + rewards.Gap) - rewards.Gap;
        if (goal is not null) width += GoalWidth + rewards.Gap;
        rewards.Offset = new(36 + MathF.Max(0, RewardsWidth - width) / 2, 106);

        List<RectNode> cells = [];
        if (goal is not null) cells.Add(goal);
        cells.AddRange(prizes.Select(prize => new RewardCell(prize, CellSize)).Concat(gifts.Select(CreateGiftCell)).Take(MaxCells));
        if (count > MaxCells) cells.Add(new Label($"+{count - MaxCells}", TextStyles.OnPanel with { Size = 48, Weight = TextWeight.Black }));
        rewards.Children = [.. cells];
    }

    /// <summary>Creates the picture of the place that earns the prize beside it.</summary>
    static RectNode CreateGoal(int rankIndex) => new("goal")
    {
        Size = new(GoalWidth, CellSize),
        Children =
        [
            new Image { Sprite = Things.SpriteOf(PlayerRow.Cups[rankIndex]), Size = new(112), Offset = new(0, 20) },
            new TextI18N(PlaceNameId(rankIndex), TextStyles.OnPanel with { Size = 36, Weight = TextWeight.Black })
            {
                Anchor = Anchor.Bottom, Size = new(GoalWidth, 44), Offset = new(0, 14), SmallestSize = 28, Wrap = false,
            },
        ],
    };

    /// <summary>Creates a gift with the face of the teammate who gives it.</summary>
    static RewardCell CreateGiftCell(MessageInfo gift)
    {
        var cell = new RewardCell(TeamChat.GiftOf(gift), CellSize);
        var face = new PlayerPicture { Anchor = Anchor.TopRight, Size = new(62), Offset = new(-8, -20) };
        cell.Add(face);
        face.Show(gift.Look);
        return cell;
    }

    void ClaimAll()
    {
        var cells = rewards.Children.OfType<RewardCell>().ToList();
        areRewardsFlying = true;
        List<RewardFlight> won = [];
        if (CanClaim) won.AddRange(TeamDailyReward.Instance.ClaimPrize(rankIndex));
        won.AddRange(gifts.Select(TeamChat.Instance.Claim).OfType<RewardFlight>());
        // Rewards for which there was no room fly from the last picture.
        for (int i = 0; i < won.Count; i++) RewardAnimator.Instance.FlyFromPicture(won[i], cells[Math.Min(i, cells.Count - 1)].Icon, delay: i * FlightInterval);
        claimButton.Active = false;
        // The last reward has a second to fly off.
        After(1 + won.Count * FlightInterval, () =>
        {
            areRewardsFlying = false;
            gifts = [];
            Refresh();
            Changed?.Invoke();
        });
    }

    /// <summary>Raised when something was claimed or has expired.</summary>
    public event Action? Changed;
}

/// <summary>Explains the daily prizes for the best teams.</summary>
public sealed partial class UITeamDailyRewardTipView : UIPopUp
{
    public static void OnShow() => UIManager.Instance.Show<UITeamDailyRewardTipView>();

    public UITeamDailyRewardTipView() => Children =
    [
        DarkBackground(),
        PopUp = new PopUpPanel(UITeamDailyReward.DailyPrize, OnCloseClick)
        {
            Scene = new("camp", groundDistance: 360) { Figures = [PopUpScene.Figure("team", 330, -70), PopUpScene.Figure("cup_gold", 220, 190)] },
            Size = new(920, 1400),
            Content =
            [
                new Stack
                {
                    Anchor = Anchor.Bottom, Pivot = new(0.5f, 0), Vertical = true, Gap = 20,
                    Children =
                    [
                        .. TeamDailyReward.RankPropsClasses.Select(static (rewards, i) => new Image(i == 0 ? Skins.GoldRow : Skins.Row)
                        {
                            Size = new(820, 250),
                            Children =
                            [
                                new Image { Sprite = Things.SpriteOf(PlayerRow.Cups[i]), Anchor = Anchor.Left, Size = new(140), Offset = new(122, 26) },
                                new TextI18N(UITeamDailyReward.PlaceNameId(i), TextStyles.OnPanel with { Size = 38, Weight = TextWeight.Black })
                                {
                                    Anchor = Anchor.BottomLeft, Size = new(200, 50), Offset = new(122, 44), SmallestSize = 28, Wrap = false,
                                },
                                new Stack { Offset = new(90, 0), Gap = 4, Children = [.. rewards.Select(static reward => new RewardCell(reward, 170))] },
                            ],
                        }),
                    ],
                },
            ],
        },
    ];
}
