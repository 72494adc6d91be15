namespace Tumbletray.Game;

/// <summary>
/// Flies rewards from the screen to where they are counted: coins, lives and stars to the top bar, everything else to its button in the
/// hall. The rewards are already granted (<see cref="RewardFlight"/>) and keep flying if the view they came from closes.
/// </summary>
public sealed class UtilsTools : Singleton<UtilsTools>
{
    /// <summary>Seconds between icons that fly one after another.</summary>
    public const float ItemGapTime = 0.1667f;

    /// <summary>The longest time that a flight takes, in seconds.</summary>
    public const float LongestFlight = 2.2f;

    const int MostRunning = 8;

    RectNode pocket = null!;

    static RectNode Layer => UIManager.Instance.CanvasOf(UILayer.Effect);

    private protected override void Begin() => pocket = Layer.Add(new RectNode("pocket") { Anchor = Anchor.Bottom, Offset = new(0, 180) });

    /// <summary>
    /// Returns the node where a reward is counted. Rewards without a visible counter go to the hall's level button or, outside the hall, to
    /// the bottom of the screen.
    /// </summary>
    public RectNode GetObjByRewardId(int rewardId)
    {
        var bar = TopBar.Instance;
        var target = ItemContoller.Instance.GetRewardType(rewardId) switch
        {
            RewardType.RewardType_Coin => bar?.GoldIcon,
            RewardType.RewardType_Power or RewardType.RewardType_WxPower => bar?.PowerIcon,
            RewardType.RewardType_Star => bar?.StarIcon,
            RewardType.RewardType_PassKey => InHall(PosType.PassGate),
            RewardType.RewardType_DoubleCollect => InHall(PosType.doubleColl),
            RewardType.RewardType_ATNorTicket or RewardType.RewardType_ATHighTicket or RewardType.RewardType_ActivePoint => InHall(PosType.ATTicket),
            _ => null,
        };
        return target ?? InHall(PosType.level_obj) ?? pocket;
    }

    static RectNode? InHall(PosType type) => UIHallView.Instance?.GetPosGameObjet(type) is { IsSeen: true } place ? place : null;

    /// <summary>Flies a reward from its picture on the screen, which disappears. Coins fly one by one.</summary>
    /// <param name="to">The target; null chooses the place where the reward is counted.</param>
    /// <param name="landed">Called when the whole reward has landed and is counted.</param>
    public void LoadReward(RewardFlight flight, Image from, Action? landed = null, RectNode? to = null, float delay = 0)
    {
        to ??= GetObjByRewardId(flight.Reward.PropID);
        if (ItemContoller.Instance.GetRewardType(flight.Reward.PropID) == RewardType.RewardType_Coin)
        {
            FlyCoins(flight, from, to, landed, delay);
            return;
        }
        ResLoadMgr.Instance.LoadFlyAniEffect(thing =>
        {
            thing.WorldPosition = from.WorldPosition;
            (thing.Icon.Sprite, thing.Icon.Size) = (from.Sprite, from.Area.Size);
            from.Alpha = 0;
            thing.After(delay + 0.18f, () =>
            {
                bool isPutAway = to == pocket || to == InHall(PosType.level_obj);
                SoundManager.Instance.PlaySound(isPutAway ? "FlyIcon.mp3" : "Special_reward_fly.mp3");
            });
            thing.LeaveFor(to, delay, landed: () => Land(flight, landed));
        });
    }

    static void Land(RewardFlight flight, Action? landed)
    {
        SoundManager.Instance.PlaySound("common_collect.mp3");
        flight.Land();
        landed?.Invoke();
    }

    static void FlyCoins(RewardFlight flight, RectNode from, RectNode to, Action? landed, float delay) => ResLoadMgr.Instance.LoadCoinsAni(coins =>
    {
        int count = flight.Reward.PropNum;
        coins.WorldPosition = from.WorldPosition;
        coins.After(delay, () =>
        {
            if (from is Image) from.Alpha = 0;
            SoundManager.Instance.PlaySound(count < CoinShower.Coins ? "SignleCoinFly.mp3" : "coins_drop.mp3");
            FloatNumber(count, from);
            coins.FlyTo(to, left =>
            {
                SoundManager.Instance.PlaySound("coin_land.mp3");
                flight.Land(count / CoinShower.Coins);
                if (left > 0) return;
                flight.Land();
                landed?.Invoke();
            });
        });
    });

    /// <summary>Flies a reward that isn't on the screen yet: it first pops up in the middle.</summary>
    public void BringReward(RewardFlight flight, Action? landed = null)
    {
        var to = GetObjByRewardId(flight.Reward.PropID);
        if (ItemContoller.Instance.GetRewardType(flight.Reward.PropID) == RewardType.RewardType_Coin)
        {
            FlyCoins(flight, Layer, to, landed, 0);
            return;
        }
        ResLoadMgr.Instance.LoadFlyAniEffect(thing =>
        {
            ResLoadMgr.Instance.LoadPro(thing.Icon, flight.Reward.PropID, isGoldChange: true);
            SoundManager.Instance.PlaySound("Special_reward_fly.mp3");
            if (flight.Reward.PropNum > 1) FloatText($"+{UIAwardLay.AmountOf(flight.Reward).TrimStart('x')}", thing);
            thing.FlyTo(to, () => Land(flight, landed));
        });
    }

    /// <summary>Shows an amount such as "+50" that rises from a node and fades.</summary>
    /// <param name="isDoubled">Whether the number starts at half the amount and then doubles.</param>
    public static void FloatNumber(long count, RectNode at, bool isDoubled = false)
    {
        if (isDoubled) FloatText($"+{I18N.Amount(count / 2)}", at, $"+{I18N.Amount(count)}");
        else FloatText($"+{I18N.Amount(count)}", at);
    }

    static void FloatText(string text, RectNode at, string? becomes = null) => ResLoadMgr.Instance.LoadNumAni(number =>
    {
        number.WorldPosition = at.WorldPosition;
        // Near the top of the screen, the number stands below its node.
        bool isHigh = number.Offset.Y > Layer.Area.Max.Y - 480;
        number.Offset += new Vector2(0, isHigh ? -190 : 90);
        (number.Style, number.Text) = (Lettering.OnScene with { Size = 90 }, text);
        float stays = becomes is null ? 0.9f : 1.3f;
        var flight = new Sequence()
            .Append(number.ScaleTo(1, 0.25f, Ease.OutBack).From(0.3f))
            .Join(number.OffsetToY(isHigh ? 70 : 150, stays + 0.4f, Ease.OutQuad).Relative())
            .Insert(stays, number.FadeTo(0, 0.4f))
            .Finally(() => ResManager.Instance.PoolRecovery(number));
        if (becomes is not null) flight
            .Call(0.5f, () =>
            {
                number.Text = becomes;
                SoundManager.Instance.PlaySound("KeyDoubleFly.mp3");
            })
            .Insert(0.5f, number.ScaleTo(1.5f, 0.12f))
            .Insert(0.62f, number.ScaleTo(1, 0.25f, Ease.OutBack));
    });

    /// <summary>Flies what a level brought to an event: icons appear beside its button one after another and jump onto it.</summary>
    /// <param name="landed">Called for each icon that lands.</param>
    /// <param name="over">Called when the last icon has landed, or at once if the button isn't visible.</param>
    public void FlyIconRun(string thing, int count, PosType to, Action? landed = null, Action? over = null, bool isDoubled = false)
    {
        if (InHall(to) is { } button) FlyIconRun(thing, count, button, landed, over, isDoubled);
        else over?.Invoke();
    }

    public void FlyIconRun(string thing, int count, RectNode button, Action? landed = null, Action? over = null, bool isDoubled = false)
    {
        if (count < 1)
        {
            over?.Invoke();
            return;
        }
        int running = Math.Min(count, MostRunning);
        var lastLanded = AsyncQueue.excuteTimes(running, over);
        for (int i = 0; i < running; i++)
        {
            int place = i;
            Layer.After(i * ItemGapTime, () => ResLoadMgr.Instance.LoadFlyAniEffect(icon =>
            {
                icon.WorldPosition = button.WorldPosition;
                // Start beside the button, toward the middle of the screen.
                float side = icon.Offset.X > 0 ? -1 : 1;
                icon.Offset += new Vector2(side * (250 + 40 * Host.Current.LooksRandom.NextSingle()), 90 * Host.Current.LooksRandom.NextSingle() - 45);
                (icon.Icon.Sprite, icon.Icon.Size) = (Things.Portrait(thing), new(130));
                if (place == 0 && count > 1) FloatNumber(count, icon, isDoubled);
                SoundManager.Instance.PlaySound(thing == "key" && !isDoubled ? "keyNorFly.mp3" : "Booster_Throw2.mp3");
                icon.JumpOnto(button, () =>
                {
                    SoundManager.Instance.PlaySound("HitIn01.mp3");
                    landed?.Invoke();
                    lastLanded();
                });
            }));
        }
    }
}
