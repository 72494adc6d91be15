namespace Tumbletray.Game;

/// <summary>
/// Flies rewards from the screen to where they are counted: coins, lives and stars to the top bar, everything else to its button in the
/// hall. The rewards are already granted (<see cref="RewardFlight"/>) and keep flying if the view they came from closes.
/// </summary>
public sealed class UtilsTools : Singleton<UtilsTools> // alias RewardAnimator
{
    /// <summary>Seconds between icons that fly one after another.</summary>
    public const float ItemGapTime = 0.1667f;

    /// <summary>The longest time that a flight takes, in seconds.</summary>
    public const float MaxFlightSeconds = 2.2f;

    const int MaxIcons = 8;

    RectNode fallbackTarget = null!;

    static RectNode Layer => UIManager.Instance.CanvasOf(UILayer.Effect);

    private protected override void OnFirstUse() => fallbackTarget = Layer.Add(new RectNode("pocket") { Anchor = Anchor.Bottom, Offset = new(0, 180) });

    /// <summary>
    /// Returns the node where a reward is counted. Rewards without a visible counter go to the hall's level button or, outside the hall, to
    /// the bottom of the screen.
    /// </summary>
    public RectNode GetCounter(int itemId)
    {
        var bar = TopBar.Instance;
        var target = ItemTable.Instance.GetRewardType(itemId) switch
        {
            ItemType.Coin => bar?.GoldIcon,
            ItemType.Life or ItemType.UnlimitedLives => bar?.PowerIcon,
            ItemType.Star => bar?.StarIcon,
            ItemType.PassKey => VisibleHallTarget(HallPlace.PassGate),
            ItemType.DoubleCrowns => VisibleHallTarget(HallPlace.doubleColl),
            ItemType.SilverTicket or ItemType.GoldTicket or ItemType.Pearl => VisibleHallTarget(HallPlace.ATTicket),
            _ => null,
        };
        return target ?? VisibleHallTarget(HallPlace.level_obj) ?? fallbackTarget;
    }

    static RectNode? VisibleHallTarget(HallPlace place) => UIHallView.Instance?.FlightTargetOf(place) is { IsVisible: true } target ? target : null;

    /// <summary>Flies a reward from its picture on the screen, which disappears. Coins fly one by one.</summary>
    /// <param name="target">The target; null chooses the place where the reward is counted.</param>
    /// <param name="onLanded">Called when the whole reward has landed and is counted.</param>
    public void FlyFromPicture(RewardFlight flight, Image source, Action? onLanded = null, RectNode? target = null, float delay = 0)
    {
        target ??= GetCounter(flight.Reward.ItemId);
        if (ItemTable.Instance.GetRewardType(flight.Reward.ItemId) == ItemType.Coin)
        {
            FlyCoins(flight, source, target, onLanded, delay);
            return;
        }
        AssetLoader.Instance.LoadFlyingReward(icon =>
        {
            icon.WorldPosition = source.WorldPosition;
            icon.Icon.Sprite = source.Sprite;
            icon.Icon.Size = source.Area.Size;
            source.Alpha = 0;
            // The picture ducks before it leaps off, which is when the sound starts.
            const float duckingSeconds = 0.18f;
            icon.After(delay + duckingSeconds, () =>
            {
                bool hasNoCounter = target == fallbackTarget || target == VisibleHallTarget(HallPlace.level_obj);
                SoundManager.Instance.PlaySound(hasNoCounter ? "FlyIcon.mp3" : "Special_reward_fly.mp3");
            });
            icon.LeaveFor(target, delay, onLanded: () => OnLanded(flight, onLanded));
        });
    }

    /// <summary>Called when a flying picture has reached its counter.</summary>
    static void OnLanded(RewardFlight flight, Action? onLanded)
    {
        SoundManager.Instance.PlaySound("common_collect.mp3");
        flight.ShowAllInCounter();
        onLanded?.Invoke();
    }

    static void FlyCoins(RewardFlight flight, RectNode source, RectNode target, Action? onLanded, float delay) => AssetLoader.Instance.LoadCoinsAni(coins =>
    {
        int count = flight.Reward.Amount;
        coins.WorldPosition = source.WorldPosition;
        coins.After(delay, () =>
        {
            // Coins that start in the middle of the screen have the whole layer as their source, which must stay visible.
            if (source is Image) source.Alpha = 0;
            SoundManager.Instance.PlaySound(count < CoinShower.CoinCount ? "SignleCoinFly.mp3" : "coins_drop.mp3");
            FloatNumber(count, source);
            coins.FlyTo(target, remainingCoins =>
            {
                SoundManager.Instance.PlaySound("coin_land.mp3");
                flight.ShowInCounter(count / CoinShower.CoinCount);
                if (remainingCoins > 0) return;
                flight.ShowAllInCounter();
                onLanded?.Invoke();
            });
        });
    });

    /// <summary>Flies a reward that isn't on the screen yet: it first pops up in the middle.</summary>
    public void FlyFromMiddle(RewardFlight flight, Action? onLanded = null)
    {
        var target = GetCounter(flight.Reward.ItemId);
        if (ItemTable.Instance.GetRewardType(flight.Reward.ItemId) == ItemType.Coin)
        {
            FlyCoins(flight, source: Layer, target, onLanded, delay: 0);
            return;
        }
        AssetLoader.Instance.LoadFlyingReward(icon =>
        {
            AssetLoader.Instance.LoadRewardIcon(icon.Icon, flight.Reward.ItemId);
            SoundManager.Instance.PlaySound("Special_reward_fly.mp3");
            // "+3", not "+x3"
            if (flight.Reward.Amount > 1) FloatText($"+{RewardCell.FormatAmount(flight.Reward).TrimStart('x')}", icon);
            icon.FlyTo(target, () => OnLanded(flight, onLanded));
        });
    }

    /// <summary>Shows an amount such as "+50" that rises from a node and fades.</summary>
    /// <param name="isDoubled">Whether the number starts at half the amount and then doubles.</param>
    public static void FloatNumber(long count, RectNode source, bool isDoubled = false)
    {
        if (isDoubled) FloatText($"+{I18N.FormatNumber(count / 2)}", source, $"+{I18N.FormatNumber(count)}");
        else FloatText($"+{I18N.FormatNumber(count)}", source);
    }

    static void FloatText(string text, RectNode source, string? laterText = null) => AssetLoader.Instance.LoadNumAni(number =>
    {
        number.WorldPosition = source.WorldPosition;
        // Near the top of the screen, the number stands below its node.
        bool isHigh = number.Offset.Y > Layer.Area.Max.Y - 480;
        number.Offset += new Vector2(0, isHigh ? -190 : 90);
        number.Style = TextStyles.OnScene with { Size = 90 };
        number.Text = text;
        float fadeStart = laterText is null ? 0.9f : 1.3f;
        var animation = new Sequence()
            .Append(number.ScaleTo(1, 0.25f, Ease.OutBack).From(0.3f))
            .Join(number.OffsetToY(isHigh ? 70 : 150, fadeStart + 0.4f, Ease.OutQuad).Relative())
            .Insert(fadeStart, number.FadeTo(0, 0.4f))
            .Finally(() => ResManager.Instance.ReturnToPool(number));
        if (laterText is null) return;
        animation
            .Call(0.5f, () =>
            {
                number.Text = laterText;
                SoundManager.Instance.PlaySound("KeyDoubleFly.mp3");
            })
            .Insert(0.5f, number.ScaleTo(1.5f, 0.12f))
            .Insert(0.62f, number.ScaleTo(1, 0.25f, Ease.OutBack));
    });

    /// <summary>
    /// Flies the finds that a level has brought for an event: icons appear beside the event's button one after another and jump onto it.
    /// </summary>
    /// <param name="onLanded">Called for each icon that lands.</param>
    /// <param name="onAllLanded">Called when the last icon has landed, or at once if the button isn't visible.</param>
    public void FlyIconRun(string picture, int count, HallPlace target, Action? onLanded = null, Action? onAllLanded = null, bool isDoubled = false)
    {
        if (VisibleHallTarget(target) is { } button) FlyIconRun(picture, count, button, onLanded, onAllLanded, isDoubled);
        else onAllLanded?.Invoke();
    }

    public void FlyIconRun(string picture, int count, RectNode button, Action? onLanded = null, Action? onAllLanded = null, bool isDoubled = false)
    {
        if (count < 1)
        {
            onAllLanded?.Invoke();
            return;
        }
        int icons = Math.Min(count, MaxIcons);
        var onIconLanded = AsyncQueue.CreateCallCounter(calls: icons, onLastCall: onAllLanded);
        for (int i = 0; i < icons; i++)
        {
            bool isFirst = i == 0;
            Layer.After(i * ItemGapTime, () => AssetLoader.Instance.LoadFlyingReward(icon =>
            {
                icon.WorldPosition = button.WorldPosition;
                // Start beside the button, toward the middle of the screen.
                float side = icon.Offset.X > 0 ? -1 : 1;
                icon.Offset += new Vector2(side * (250 + 40 * Host.Current.EffectsRandom.NextSingle()), 90 * Host.Current.EffectsRandom.NextSingle() - 45);
                icon.Icon.Sprite = Things.SpriteOf(picture);
                icon.Icon.Size = new(130);
                if (isFirst && count > 1) FloatNumber(count, icon, isDoubled);
                // Doubled keys have a sound of their own, which follows when the number doubles.
                SoundManager.Instance.PlaySound(picture == "key" && !isDoubled ? "keyNorFly.mp3" : "Booster_Throw2.mp3");
                icon.JumpOnto(button, () =>
                {
                    SoundManager.Instance.PlaySound("HitIn01.mp3");
                    onLanded?.Invoke();
                    onIconLanded();
                });
            }));
        }
    }

    [Obsolete("Use GetCounter")] public RectNode GetObjByRewardId(int rewardId) => GetCounter(rewardId);
    [Obsolete("Use FlyFromPicture")] public void LoadReward(RewardFlight flight, Image source, Action? onLanded = null, RectNode? target = null, float delay = 0) =>
        FlyFromPicture(flight, source, onLanded, target, delay);
}
