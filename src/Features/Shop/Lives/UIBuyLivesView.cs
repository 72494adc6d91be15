using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>
/// Opened when the player runs short of lives. Offers a refill for coins, lives from the team, and unlimited lives for money.
/// </summary>
public sealed partial class UIBuyPowerView : UIPopUp // alias UIBuyLivesView
{
    /// <summary>The price in coins for all missing lives.</summary>
    const int RefillPrice = 1000;

    const float PanelHeight = 1364, LifeOfferY = -1022;

    /// <summary>The height that the panel loses while the offer of unlimited lives or the free button is hidden.</summary>
    const float LifeOfferHeight = 260, FreeButtonHeight = 184;

    const string OutOfLives = "ID30261", UseLifeFromTeam = "ID1155", Refill = "ID30262";

    readonly PopUpPanel panel;
    readonly Image heart, lifeOffer, teamLivesBadge;
    readonly Label livesText, teamLivesText, offeredTime;

    /// <summary>Shows the time until the next life or, with unlimited lives, until their end.</summary>
    readonly Label timeText;

    bool returnsToBoosterChoice, usesTeamLives;

    static UserModel Player => UserModel.Instance;

    /// <summary>The offer of unlimited lives. There is none on the player's first day.</summary>
    static ScheduleOccurrence? Offer =>
        PlayerHistory.Instance.DaysPlayed <= 1 ? null : Schedule.Instance.GetOccurrence(ScheduleNode.ps_life);

    /// <summary>The number of lives that team members have given and that the player can still use.</summary>
    static int LivesFromTeam => UserService.Instance.GetTeamLifeCount();

    internal PriceButton BuyButton { get; }

    internal TextButton FreeButton { get; }

    internal PriceButton OfferButton { get; }

    internal Button CloseBtn => panel.CloseBtn!;

    /// <param name="returnsToBoosterChoice">Whether the player was choosing boosters and returns there when this closes.</param>
    /// <param name="usesTeamLives">Whether the free button uses the team's lives right here. Otherwise it opens the page that lists
    /// them.</param>
    public static void OnShow(bool returnsToBoosterChoice = false, bool usesTeamLives = true) =>
        UIManager.Instance.Show<UIBuyLivesView>(view =>
        {
            view.returnsToBoosterChoice = returnsToBoosterChoice;
            view.usesTeamLives = usesTeamLives;
        });

    public UIBuyPowerView()
    {
        Children =
        [
            DarkBackground(),
            new TopBar { Anchor = Anchor.Top, Offset = TopBar.HallOffset },
            PopUp = panel = new PopUpPanel(TextId.MoreLives, CloseWithoutBuying)
            {
                Scene = new("garden", groundDistance: 404), Size = new(900, PanelHeight),
                Content =
                [
                    heart = new Image { Anchor = Anchor.Top, Offset = new(0, -148), Size = new(340) }.Repeat(Reactions.Beat),
                    livesText = new Label("", TextStyles.OnRed with { Size = 150 }) { Anchor = Anchor.Top, Offset = new(0, -134) },
                    timeText = new Label("", TextStyles.OnPanel with { Size = 52 })
                    {
                        Anchor = Anchor.Top, Offset = new(0, -460), Size = new(760, 80), SmallestSize = 30, Wrap = false,
                    },
                    BuyButton = new PriceButton(Refill, OnBuyTapped)
                    {
                        Anchor = Anchor.Top, Offset = new(0, -612), Size = new(640, 170), Price = RefillPrice,
                    },
                    FreeButton = new TextButton(TextId.AskTeamForLives, OnFreeTapped)
                    {
                        Style = ButtonStyle.Blue, Anchor = Anchor.Top, Offset = new(0, -796), Size = new(640, 150),
                    },
                    lifeOffer = new Image(Skins.Card)
                    {
                        Anchor = Anchor.Top, Offset = new(0, LifeOfferY), Size = new(760, 230),
                        Children =
                        [
                            new Image { Sprite = Things.SpriteOf("heart_infinite"), Anchor = Anchor.Left, Size = new(200), Offset = new(124, 8) }
                                .Repeat(Reactions.Beat),
                            offeredTime = new Label("", TextStyles.OnRed with { Size = 96 }) { Offset = new(-60, 4) },
                            OfferButton = new PriceButton(textId: null, OnOfferTapped)
                            {
                                Anchor = Anchor.Right, Offset = new(-170, 4), Size = new(280, 132),
                            },
                        ],
                    },
                ],
            },
        ];
        teamLivesBadge = FreeButton.Add(new Image(Skins.RedDot)
        {
            Anchor = Anchor.TopRight, Offset = new(-14, -14), Size = new(70),
            Children = [teamLivesText = new Label("", TextStyles.OnRed with { Size = 42 })],
        });
        this.KeepUpdated(ShowLives, EventEnum.LivesChanged, EventEnum.TeamLifeChange);
    }

    protected override void Refresh()
    {
        // The picture disappears when bought lives fly from it.
        heart.Alpha = 1;
        // Another offer may have started since this was last open.
        Schedule.Instance.Forget(ScheduleNode.ps_life);
        lifeOffer.Active = Offer is not null;
        // Don't send players to a team before teams are unlocked.
        FreeButton.Active = Player.CurLevel >= TeamModel.unlockLevel || LivesFromTeam > 0;
        float hiddenButtonHeight = FreeButton.Active ? 0 : FreeButtonHeight;
        float hiddenOfferHeight = lifeOffer.Active ? 0 : LifeOfferHeight;
        lifeOffer.Offset = new(0, LifeOfferY + hiddenButtonHeight);
        panel.Size = new(900, PanelHeight - hiddenOfferHeight - hiddenButtonHeight);
        if (Offer is not { } offer) return;
        offer.CountAsSeen();
        OfferButton.MoneyPrice = offer.Price;
        int offeredSeconds = offer.Rewards.Sum(static reward => reward.Amount);
        offeredTime.Text = Utility.TimePowerStr(offeredSeconds);
    }

    /// <summary>Called when the number of lives changes, and once a second.</summary>
    void ShowLives()
    {
        panel.Title.SetText(Player.IsEnough(1, ItemType.Life) ? TextId.MoreLives : OutOfLives);
        FreeButton.Text.SetText(usesTeamLives && LivesFromTeam > 0 ? UseLifeFromTeam : TextId.AskTeamForLives);
        teamLivesBadge.Active = LivesFromTeam > 0;
        teamLivesText.Text = $"{LivesFromTeam}";
        if (Player.HasUnlimitedLives)
        {
            heart.Sprite = Things.LargeSpriteOf("heart_infinite");
            livesText.Text = "";
            timeText.Text = Utility.TimeDayHourStr(Math.Max(Player.UnlimitedLivesEnd - GameTime.Seconds, 0));
        }
        else
        {
            heart.Sprite = Things.LargeSpriteOf("heart");
            livesText.Text = $"{Player.Lives}";
            timeText.Text = Player.HasFullLives() ? I18N.GetText(TextId.Full) : TopBar.NextLifeText();
        }
    }

    /// <summary>Refills all missing lives for one fixed price.</summary>
    void OnBuyTapped()
    {
        int missing = Player.MaxLives - Player.Lives;
        if (Player.HasFullLives()) UIToast.OnShow(I18N.GetText(TextId.LivesAreFull));
        else if (BuyButton.TryPay(ChangeReason.BuyStamina)) GrantLives(missing, ChangeReason.IncreaseStamina);
    }

    void GrantLives(int lives, ChangeReason reason)
    {
        RewardAnimator.Instance.FlyFromPicture(RewardFlight.Grant(ItemType.Life, lives, reason), heart);
        OnCloseClick();
    }

    void OnFreeTapped()
    {
        if (!usesTeamLives || LivesFromTeam == 0)
        {
            Close();
            UITeamLivesView.OnShow();
        }
        else if (Player.Lives >= Player.MaxLives) UIToast.OnShow(I18N.GetText(TextId.LivesAreFull));
        else UserService.Instance.LoadTeamLives(OnTeamLivesLoaded);
    }

    /// <summary>Called when the team's lives have been loaded, or when that has failed. Uses as many of them as the player is missing.</summary>
    void OnTeamLivesLoaded(bool areLoaded)
    {
        // The view may have closed meanwhile, or the button was tapped twice.
        if (!IsOpen) return;
        var teamLives = UserService.Instance.GetTeamLifeList().Take(Player.MaxLives - Player.Lives).ToList();
        if (!areLoaded || teamLives.Count == 0)
        {
            UIToast.OnShow(I18N.GetText(TextId.NoLivesFromTeam));
            return;
        }
        OnCloseClick();
        UseTeamLives(new(teamLives));
    }

    /// <summary>
    /// Uses the lives one after another, because the service removes only one at a time from its list. Each life counts once it is removed
    /// there.
    /// </summary>
    static void UseTeamLives(Queue<GiftsMsg> teamLives)
    {
        if (teamLives.Count == 0 || Player.Lives >= Player.MaxLives) return;
        UserService.Instance.ClaimTeamLife(teamLives.Dequeue(), life =>
        {
            RewardAnimator.Instance.FlyFromMiddle(life);
            UseTeamLives(teamLives);
        });
    }

    void OnOfferTapped()
    {
        if (Offer is { } offer)
            Checkout.Buy(offer, () =>
            {
                OnCloseClick();
                foreach (var flight in RewardFlight.Grant(offer.Rewards, ChangeReason.BuyLifeOffer)) RewardAnimator.Instance.FlyFromMiddle(flight);
            });
    }

    public override void OnCloseClick()
    {
        Close();
        ReturnToBoosterChoice();
    }

    /// <summary>
    /// Returns to the choice of boosters if the player came from there. It may still be open below, and the first levels don't have one.
    /// </summary>
    void ReturnToBoosterChoice()
    {
        bool hasBoosterChoice = Player.CurLevel >= Consts.FirstStarLevel;
        if (returnsToBoosterChoice && hasBoosterChoice && !UIManager.Instance.IsOpen<UIBeforeLevel>())
            UIBeforeLevel.OnShow();
    }

    /// <summary>Called when the player closes this without buying. Offers a life for a video to players who have hardly any left.</summary>
    void CloseWithoutBuying()
    {
        Close();
        if (!UIVideoFreeLiveView.TryOffer(ReturnToBoosterChoice)) ReturnToBoosterChoice();
    }
}
