/*
 * Draws the rows of the season pass list: the box of coins at the last level and a pair of gifts
 * at each level below it. The page calls Init with a level and a PassSight, which can lag behind
 * PassModel while the progress is animated; the rows take from the sight what the player may
 * already see, and from the model what is bought, claimed or waiting. During the animation the
 * page calls Fill, then refreshes the list with the next level, then calls Reach. Unlock follows a
 * purchase, once the page has cleared the model's flag for that animation. A tap on a gift claims
 * it through PassModel, redraws it and sends GatePassAward.
 */
namespace Tumbletray.Game;

/// <summary>How far the pass is for the eye: the level, and the coins in the box.</summary>
readonly record struct PassSight(int Level, int Box);

abstract class PassRow : RectNode
{
    /// <summary>
    /// Must set all that depends on the level or the sight, because a row can be drawn again with
    /// other values. The level runs from 1 to PassModel.MaxLevelData.
    /// </summary>
    public abstract void Init(int lv, PassSight sight);

    /// <summary>The keys that lead further come in.</summary>
    public virtual void Fill(float seconds) { }

    /// <summary>Its gifts are there.</summary>
    public virtual void Reach() { }

    /// <summary>The golden pass has been bought.</summary>
    public abstract void Unlock();
}

/// <summary>At the top stands a box of coins, which keys go on filling for the golden pass.</summary>
sealed class PassBoxRow : PassRow
{
    /// <summary>With room for the button that lies over the list's end.</summary>
    public const float High = 560;

    readonly TextI18N boxTips;
    readonly ProgressBar boxBar;
    readonly Image @lock;

    public PassBoxRow() => Children =
    [
        new Image(Accent.Of(0xFFB01E).Card)
        {
            Anchor = Anchor.Top, Pivot = new(0.5f, 1), Size = new(1000, 320),
            Children =
            [
                new Image(Bits.Glow) { Anchor = Anchor.Left, Size = new(420), Offset = new(170, 0), Tint = new(1, 0.86f, 0.4f) },
                new Image { Sprite = Things.LargePortrait("chest_gold"), Anchor = Anchor.Left, Size = new(270), Offset = new(170, 8) },
                @lock = new Image { Sprite = Things.Portrait("lock"), Anchor = Anchor.Left, Size = new(120), Offset = new(270, -70) },
                boxTips = new TextI18N("ID970", Lettering.Reading with { Size = 46 }) { Inset = new(330, 30, 50, 130), SmallestSize = 30 },
                boxBar = new ProgressBar { Anchor = Anchor.Bottom, Size = new(560, 68), Offset = new(130, 84) },
            ],
        },
    ];

    static PassModel Pass => PassModel.Instance;

    public override void Init(int lv, PassSight sight)
    {
        boxTips.SetKeyId(sight.Level >= lv ? "ID971" : "ID970");
        // Until the seen level gets to this row, the bar stays at 0 even if the box holds coins
        // already, so the animation doesn't give away its end.
        boxBar.Show(sight.Level >= lv ? sight.Box : 0, Pass.FullBox);
        // The lock stays after the purchase until its opening has been played; IsPlayUnLockAni is
        // true while that is still to come.
        @lock.Active = !Pass.Data.IsUnLockPay || Pass.Data.IsPlayUnLockAni;
    }

    /// <summary>
    /// Moves to the model's present coins, not to those of the sight given to Init.
    /// </summary>
    public override void Fill(float seconds) => boxBar.Show(Pass.GetScoreData(isLast: false), Pass.FullBox, seconds);

    public override void Unlock() => @lock.SpringOpen(() => @lock.Active = false);
}

/// <summary>A step of the pass with its two gifts.</summary>
sealed class UIGatePassItem : PassRow
{
    const float Side = 316;

    /// <summary>
    /// White, so that Tint alone decides the colour: the dark track and the green progress share
    /// this sprite.
    /// </summary>
    static readonly Sprite line = new Skin { Top = 0xFFFFFF, Bottom = 0xFFFFFF, Rim = 0xFFFFFF, Radius = 14, RimWidth = 0, LipHeight = 0, Shadow = 0, Shine = 0 }.ToSprite("pass line");

    readonly Image processLv, selectObj, badge, welcome;
    readonly Label lvText;
    readonly UIGatePassItemReward free = new(isFree: true) { Offset = new(-Side, 0) }, paid = new(isFree: false) { Offset = new(Side, 0) };

    public UIGatePassItem() => Children =
    [
        selectObj = new Image(Skins.OwnRow) { Inset = new(14, 4, 14, 4), Tint = new(1, 1, 1, 0.85f) },
        new Image(line) { Anchor = Anchor.CentreStretch, Size = new(28, 4), Tint = new(0.16f, 0.2f, 0.45f, 0.45f) },
        processLv = new Image(line) { Anchor = Anchor.CentreStretch, Size = new(28, 4), Tint = 0x7BE05A, FillFrom = FillFrom.Top },
        badge = new Image
        {
            Size = new(122, 108),
            Children =
            [
                lvText = new Label("", Lettering.OnBlue with { Size = 54 }) { Offset = new(0, 8) },
                welcome = new Image { Sprite = Things.Portrait("gift"), Size = new(96), Offset = new(0, 12) },
            ],
        },
        free,
        paid,
    ];

    internal UIGatePassItemReward Free => free;

    internal UIGatePassItemReward Paid => paid;

    public override void Init(int lv, PassSight sight)
    {
        int now = sight.Level;
        var (done, of) = PassModel.Instance.Progress;
        // A Fill that is still running would overwrite the value set on the next line.
        processLv.StopTweens();
        // Levels below the seen one are full. The seen level shows its part only if it is also the
        // real one, as 3 of 10 keys give 0.3; while the animation lags behind, it starts empty for
        // Fill. The cast keeps the division from dropping the fraction.
        processLv.Fill = lv < now ? 1 : lv == PassModel.Instance.Data.PassLve && lv == now ? (float)done / of : 0;
        selectObj.Active = lv == now;
        badge.Sprite = lv < now ? Skins.GreenButton : lv == now ? Skins.OrangeButton : Skins.BlueButton;
        lvText.Style = (lv < now ? Lettering.OnGreen : lv == now ? Lettering.OnOrange : Lettering.OnBlue) with { Size = 54 };
        // The first one is there from the beginning.
        (lvText.Text, welcome.Active) = (lv > 1 ? $"{lv - 1}" : "", lv == 1);
        free.Init(lv, now);
        paid.Init(lv, now);
    }

    public override void Fill(float seconds) => processLv.Count(0, 1, seconds, fill => processLv.Fill = fill);

    public override void Reach()
    {
        badge.Pulse();
        free.Reach();
        paid.Reach();
    }

    /// <summary>
    /// Free gifts have no lock to open, since their Init always hides it.
    /// </summary>
    public override void Unlock() => paid.Unlock();
}

/// <summary>A gift: waiting, taken, locked or still far away. A tap takes it or says what is missing.</summary>
sealed class UIGatePassItemReward : ButtonAnimation
{
    /// <summary>For several things together; the later, the more splendid.</summary>
    static readonly string[] chests = ["chest", "chest_green", "chest_blue", "chest_purple", "chest_red", "chest_gold"];

    static readonly Accent golden = Accent.Of(0xFFB01E);

    readonly bool isFree;
    readonly Image icon, recived, @lock, waiting;
    readonly FrameCom frame;
    readonly NameCom name;
    readonly Label num;
    /// <summary>
    /// Kept from the last Init so that the gift can redraw itself after a tap, a flight or the
    /// opening of its lock.
    /// </summary>
    int lv, reached;

    static PassModel Pass => PassModel.Instance;

    /// <summary>
    /// The base gets an empty action because an instance method can't be used before the base
    /// constructor has run; the body sets the real one.
    /// </summary>
    public UIGatePassItemReward(bool isFree) : base(isFree ? Skins.BlueCard : golden.Card, () => { })
    {
        this.isFree = isFree;
        (Size, Clicked) = (new(372, 200), OnRewardBtn);
        Children =
        [
            waiting = new Image(Bits.Glow) { Size = new(330), Tint = new(1, 0.93f, 0.4f, 1) }.Repeat(Reactions.Beat),
            icon = new Image { Size = new(140), Offset = new(0, 14), KeepsShape = true },
            frame = new FrameCom { Size = new(140), Offset = new(0, 6) },
            name = new NameCom { Size = new(310, 80), LetterSize = 56 },
            num = new Label("", Lettering.OnScene with { Size = 54 }) { Offset = new(72, 12) },
            recived = new Image { Sprite = Things.Portrait("tick"), Anchor = Anchor.BottomRight, Size = new(104), Offset = new(-50, 44) },
            @lock = new Image { Sprite = Things.Portrait("lock"), Anchor = Anchor.TopRight, Size = new(92), Offset = new(-38, -34) },
            ClaimTip = new Image(Skins.GreenButton)
            {
                Anchor = Anchor.Bottom, Size = new(240, 82), Offset = new(0, 22), Children = [new TextI18N("ID11", Lettering.OnGreen with { Size = 40 }) { Inset = new(16, 2, 16, 16), Wrap = false }],
            },
        ];
    }

    Image ClaimTip { get; }

    IReadOnlyList<PropsClass> Rewards => PassModel.RewardsOf(lv, isFree);

    /// <param name="reached">The level that the player sees to have been reached.</param>
    public void Init(int lv, int reached)
    {
        (this.lv, this.reached) = (lv, reached);
        var rewards = Rewards;
        // Two golden gifts have a look of their own: a portrait frame at level 1 and a name style
        // at SpecialFrontLevel. All others show an icon.
        bool isFrame = !isFree && lv == 1, isName = !isFree && lv == PassModel.SpecialFrontLevel, isThing = !isFrame && !isName;
        (icon.Active, icon.Alpha, frame.Active, name.Active) = (isThing, 1, isFrame, isName);
        if (isFrame) frame.Show(PlayerLook.Own with { Frame = 1, Badge = 0 });
        if (isName) name.Show(UserModel.Instance.username, (int)FrontStatus.FrontPassAct);
        // A single reward shows its own picture and amount, and the icon moves 70 to the left to
        // make room for the number. Any other count shows a chest without a number.
        if (isThing && rewards.Count == 1) ResLoadMgr.Instance.LoadPro(icon, rewards[0].PropID, isGoldChange: true);
        else if (isThing) icon.Sprite = Things.Portrait(Chest);
        num.Text = isThing && rewards.Count == 1 ? UIAwardLay.AmountOf(rewards[0]) : "";
        icon.Offset = new(num.Text == "" ? 0 : -70, 16);
        // Free gifts are always open. Golden ones open only when the pass is bought and the lock's
        // animation is no longer pending.
        bool isOpen = isFree || Pass.Data.IsUnLockPay && !Pass.Data.IsPlayUnLockAni;
        // The level must lie below the one the player sees, so a gift that is ready in the model
        // doesn't offer itself before the animation has passed it.
        ClaimTip.Active = waiting.Active = isOpen && lv < reached && Pass.IsWaiting(lv, isFree);
        // The frame gets its tick as soon as the golden pass is open, whatever its reward state.
        recived.Active = isFrame ? isOpen : Pass.IsReward(lv, isFree) == RewardState.RewardState_Recived;
        @lock.Active = !isOpen;
        icon.Tint = recived.Active ? new(1, 1, 1, 0.5f) : Colour.White;
    }

    public void Reach()
    {
        // Relies on an Init with the new level just before, which decides whether the claim sign
        // is there at all.
        if (ClaimTip.Active) ClaimTip.ScaleTo(1, 0.4f, Ease.OutBack).From(0);
    }

    /// <summary>
    /// Whole division makes steps of five levels, and the clamp holds both ends: levels 1 to 10
    /// give "chest", 11 to 15 "chest_green", and from 31 on it stays "chest_gold".
    /// </summary>
    string Chest => chests[Math.Clamp((lv - 1) / 5 - 1, 0, chests.Length - 1)];

    public void Unlock()
    {
        if (@lock.Active)
            @lock.SpringOpen(() =>
            {
                // The model no longer reports a pending animation by now, so this Init hides the
                // lock and can show the claim sign that Reach then enlarges.
                Init(lv, reached);
                Reach();
            });
    }

    internal void OnRewardBtn()
    {
        if (!Pass.IsWaiting(lv, isFree))
        {
            Explain();
            return;
        }
        var reason = isFree ? ResChangeType.WendlePassFree : ResChangeType.WendlePassPay;
        var rewards = Pass.GetReward(lv, isFree);
        SoundManager.Instance.PlaySound("common_reward.mp3");
        // Several rewards open in a view with the same chest as on the card; a single one flies
        // from the icon, and Init runs again when it has landed.
        if (rewards.Count > 1) UIRewardBoxView.OnShow(rewards, reason, pifu: UIRewardBoxView.PifuOf(Chest));
        else foreach (var flight in RewardFlight.Grant(rewards, reason)) UtilsTools.Instance.LoadReward(flight, icon, () => Init(lv, reached));
        // Init sets the icon's alpha back to 1. The value from before is restored so that the
        // redraw doesn't disturb a flight that has just begun; the callback's Init resets it
        // later.
        float alpha = icon.Alpha;
        Init(lv, reached);
        icon.Alpha = alpha;
        EventGlobal.DispatchEvent(EventEnum.GatePassAward);
    }

    /// <summary>Who could have it by buying the golden pass is shown that; others learn what is missing and what is in it.</summary>
    void Explain()
    {
        var state = Pass.IsReward(lv, isFree);
        bool isLocked = !isFree && !Pass.Data.IsUnLockPay;
        // Only the frame at level 1 leads straight to the purchase. Other locked gifts get a tip.
        if (isLocked && lv == 1)
        {
            UIGatePassActive.OnShow();
            return;
        }
        // The first match wins, so the reward state comes before the lock: a gift that can be
        // received says "ID910" even while it is locked.
        string textId = (state, isLocked) switch
        {
            (RewardState.RewardState_Recived, _) => "ID908",
            (RewardState.RewardState_CanRecive, _) => "ID910",
            (_, true) => "ID911",
            _ => "ID907",
        };
        // The contents are listed only for several rewards, which the chest hides; a single one is
        // already visible on the card.
        RewardTipsShow.OnShow(this, Rewards.Count > 1 ? Rewards : [], I18N.GetText(textId));
    }
}
