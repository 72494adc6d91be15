namespace Tumbletray.Game;

/// <summary>
/// Shows the player's lives, coins and stars, always up to date. Gains count up; what is spent disappears at once. Flying rewards land on
/// the icons.
/// </summary>
public sealed class TopBar : RectNode
{
    const string NextLifeIn = "ID30019";

    /// <summary>
    /// Offsets from the middle of the screen's upper edge. Most views use the first one, which matches the hall's bar. The other one is for
    /// pages with a close button in the corner.
    /// </summary>
    public static readonly Vector2 HallOffset = new(0, -70), OffsetBesideCloseButton = new(-52, -90);

    static readonly TextStyle numberStyle = TextStyles.OnBlue with { Size = 44 };

    readonly Counter coins, stars;
    readonly RectNode lives, addIcon;
    readonly Image heart;
    readonly Label lifeCount;

    /// <summary>The time until the next life, or for which lives are still unlimited.</summary>
    readonly Label lifeTimeText;

    public TopBar()
    {
        Children =
        [
            lives = new GameButton(Skins.Pill, static () => CurrencyShops.Open(ItemType.Life, ShopOccasion.CounterTapped))
            {
                Size = new(224, 92),
                Children =
                [
                    lifeTimeText = new Label("", numberStyle with { Size = 40 }) { SmallestSize = 28, Wrap = false },
                    heart = CreateIcon("heart"),
                    lifeCount = new Label("", TextStyles.OnRed with { Size = 54 }) { Anchor = Anchor.Left, Offset = new(8, 8) },
                    addIcon = CreatePlusSign(),
                    // The number of lives that other members of the team have sent. It covers neither the player's lives nor the countdown.
                    new RectNode
                    {
                        Anchor = Anchor.TopLeft, Offset = new(50, -6), Scale = new(0.8f), Children = [new RedDot(RedDotType.LiveBank) { ShowsCount = true }],
                    },
                ],
            },
            coins = new Counter(ItemType.Coin, "coin", 264, OnCoinTapped),
            stars = new Counter(ItemType.Star, "star", 154) { Offset = new(329, 0) },
        ];
        this.Listen(EventEnum.UpdateCoinNum, coins.UpdateCount);
        this.Listen(EventEnum.UpdateStarNum, stars.UpdateCount);
        // Stars are flying out of the bar. The event carries the seconds that this takes.
        this.Listen(EventKeys.UpdateDisplayStar, stars.UpdateCount);
        this.KeepUpdated(ShowLives, EventEnum.LivesChanged);
        this.KeepUpdated(UpdateStarVisibility, EventEnum.UpdateStarNum, EventEnum.LevelChanged);
    }

    /// <summary>The visible bar, or the newest one if there are several. Null if none is visible.</summary>
    public static TopBar? Instance => Bars.LastOrDefault(static bar => bar.IsVisible);

    static BarList Bars => Host.Current.Service<BarList>();

    sealed class BarList : List<TopBar>;

    // Where flying rewards land

    public RectNode PowerIcon => heart;

    public RectNode GoldIcon => coins.Icon;

    public RectNode StarIcon => stars.Icon;

    /// <summary>Whether the visible bar is still counting up coins or stars.</summary>
    internal static bool IsCounting => Instance is { } bar && (bar.coins.IsCounting || bar.stars.IsCounting);

    /// <summary>Whether stars are visible even during the first levels, since the view has prices in stars.</summary>
    public bool AlwaysShowsStars { get; init; }

    /// <summary>Whether this bar is on the shop's page in the hall.</summary>
    public bool IsInShop { get; init; }

    /// <summary>The number of coins that the bar hasn't counted yet.</summary>
    public long GetCoinOffset() => UserModel.Instance.Coin - coins.ShownAmount;

    protected override void OnCreated()
    {
        coins.IsButton = !IsInShop && LeadsToShopFor(ItemType.Coin);
        lives.Touchable = LeadsToShopFor(ItemType.Life);
    }

    /// <summary>Whether a tap on a currency's counter opens its shop. On the shop's own view, it doesn't.</summary>
    bool LeadsToShopFor(RewardType currency) => CurrencyShops.Find(currency) is { } shop && (shop.OpenView is not { } view || view != AncestorOrSelf<UIPanel>());

    protected override void OnEnabled() => Bars.Add(this);

    protected override void OnDisabled() => Bars.Remove(this);

    /// <summary>Hides the stars during the first levels, up to the one that brings the first star. A zero would look like a loss.</summary>
    void UpdateStarVisibility()
    {
        stars.Active = AlwaysShowsStars || UserModel.Instance.CurLevel > Consts.FirstStarLevel || UserModel.Instance.AmountOf(ItemType.Star) > 0;
        // Without the stars, the other two move to the middle.
        float shift = stars.Active ? 0 : 87;
        lives.Offset = new(shift - 251, 0);
        coins.Offset = new(shift + 57, 0);
    }

    /// <summary>Called when lives change and, because of the countdown, once a second.</summary>
    void ShowLives()
    {
        var player = UserModel.Instance;
        long now = GameTime.Seconds;
        // Rewards that are still flying to the bar don't count yet.
        long shownLives = Math.Max(player.Lives - RewardFlight.AmountInFlight(ItemType.Life), 0);
        long unlimitedSeconds = 0;
        if (player.HasUnlimitedLives) unlimitedSeconds = player.UnlimitedLivesEnd - now - RewardFlight.AmountInFlight(ItemType.UnlimitedLives);
        heart.Sprite = Things.SpriteOf(unlimitedSeconds > 0 ? "heart_infinite" : "heart");
        lifeCount.Text = unlimitedSeconds > 0 ? "" : $"{shownLives}";
        addIcon.Active = lives.Touchable && !player.HasFullLives();
        lifeTimeText.Inset = new(64, 0, addIcon.Active ? 52 : 18, 6);
        if (unlimitedSeconds > 0) lifeTimeText.Text = Utility.TimeTopBarPowerStr(unlimitedSeconds);
        else if (shownLives >= player.MaxLives) lifeTimeText.Text = I18N.GetText(TextId.Full);
        // The countdown stops when no life is missing any more, even if the last one is still flying here. Until it lands, the text stays.
        else if (player.NextLifeTime > 0) lifeTimeText.Text = Utility.TimeTopBarPowerStr(Math.Max(player.NextLifeTime - now, 0));
    }

    /// <summary>Returns a sentence that says when the next life comes.</summary>
    internal static string NextLifeText() => I18N.Format(NextLifeIn, Utility.TimeStr(UserModel.Instance.NextLifeTime - GameTime.Seconds));

    /// <summary>Turns the hall to its shop page. From any other view, the shop opens as a page of its own.</summary>
    void OnCoinTapped()
    {
        if (AncestorOrSelf<UIHallView>() is { } hall) hall.ShowPage(HallTab.Shop, hasSound: false);
        else CurrencyShops.Open(ItemType.Coin, ShopOccasion.CounterTapped);
    }

    static Image CreateIcon(string picture) => new() { Sprite = Things.SpriteOf(picture), Anchor = Anchor.Left, Size = new(108), Offset = new(10, 4) };

    static Image CreatePlusSign() => new(Skins.GreenButton)
    {
        Anchor = Anchor.Right, Size = new(104, 108), Scale = new(0.5f), Offset = new(-19, 1),
        Children = [new Label("+", TextStyles.OnGreen with { Size = 92 }) { Offset = new(0, 9) }],
    };

    sealed class Counter : GameButton
    {
        /// <summary>
        /// The longest time, in seconds, in which a gain is counted. It is shorter if another gain arrives during the count, so that the
        /// number keeps up with coins that land one after another.
        /// </summary>
        const float MaxCountSeconds = 1, MaxCountSecondsInRow = 0.33f;

        readonly RewardType type;
        readonly Label number;
        readonly Image plusSign;
        Tween counting;

        public Counter(RewardType type, string picture, float width, Action? onTapped = null) : base(Skins.Pill, onTapped ?? (() => { }))
        {
            this.type = type;
            Size = new(width, 92);
            Children = [number = new Label("", numberStyle) { IsCounter = true }, Icon = TopBar.CreateIcon(picture), plusSign = CreatePlusSign()];
            IsButton = onTapped is not null;
            this.KeepUpdated(ShowNumber);
        }

        public RectNode Icon { get; }

        /// <summary>Whether a tap opens something, as the plus sign then tells.</summary>
        public bool IsButton
        {
            set
            {
                Touchable = plusSign.Active = value;
                number.Inset = new(64, 0, value ? 50 : 14, 6);
            }
        }

        public long ShownAmount { get; private set; }

        public bool IsCounting => counting.IsRunning;

        /// <summary>The amount that has landed. Never below zero, since the player may already have spent what is still flying.</summary>
        long LandedAmount => Math.Max(UserModel.Instance.AmountOf(type) - RewardFlight.AmountInFlight(type), 0);

        /// <summary>The amounts that the player saw last, in this bar or another one.</summary>
        static ShownAmounts LastShown => Host.Current.Service<ShownAmounts>();

        sealed class ShownAmounts : Dictionary<RewardType, long>;

        /// <summary>Counts up what was gained while no bar was visible.</summary>
        protected override void OnEnabled()
        {
            counting.Stop();
            long lastShown = LastShown.GetValueOrDefault(type, LandedAmount);
            // What was spent while no bar was visible disappears at once.
            Show(Math.Min(lastShown, LandedAmount));
            UpdateCount();
        }

        /// <summary>Shows the current amount. Larger gains count up, anything else appears at once.</summary>
        public void UpdateCount()
        {
            long gain = LandedAmount - ShownAmount;
            UpdateCount(seconds: gain > 1 ? MathF.Min(gain * 0.1f, IsCounting ? MaxCountSecondsInRow : MaxCountSeconds) : 0);
        }

        /// <summary>Counts up or down to the current amount, within the given time.</summary>
        public void UpdateCount(float seconds)
        {
            counting.Stop();
            long from = ShownAmount, to = LandedAmount;
            if (seconds <= 0 || from == to) Show(to);
            // Tweens a fraction, since a float can't hold every large amount exactly.
            else counting = this.TweenNumber(0, 1, seconds, part => Show(from + (long)((to - from) * part)), Ease.OutQuad);
        }

        void Show(long count)
        {
            LastShown[type] = ShownAmount = count;
            ShowNumber();
        }

        /// <summary>Writes large amounts smaller, such as 100,000 coins or 1,000 stars, so that they fit beside the icon.</summary>
        void ShowNumber()
        {
            const float characterWidth = 25;
            number.Text = I18N.FormatNumber(ShownAmount);
            number.Scale = new(MathF.Min(number.Width / (characterWidth * number.Text.Length), 1));
        }
    }
}
