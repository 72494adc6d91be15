namespace Tumbletray.Game;

/// <summary>The progress that the player sees at the moment: the level, and the coins in the box.</summary>
readonly record struct ShownProgress(int Level, int BoxCoins);

/// <summary>A row of the season pass: a level with its gifts, or the box of coins.</summary>
abstract class PassRow : RectNode
{
    public abstract void Init(int level, ShownProgress shown);

    /// <summary>Plays the animation in which keys fill the way to the next level.</summary>
    public virtual void PlayFill(float seconds) { }

    /// <summary>Called when the player has completed this level, so that its gifts are ready.</summary>
    public virtual void ShowCompleted() { }

    /// <summary>Called when the player has bought the golden pass. Opens the locks.</summary>
    public abstract void PlayUnlock();

    protected override void OnLateUpdate() => Alpha = MathF.Min(RewardPath.OpacityAboveButton(this), RewardPath.OpacityBelowTitle(this, titleHeight: 390));
}

/// <summary>The box of coins at the end of the path. Further keys fill it, but only players with the golden pass get the coins.</summary>
sealed class PassBoxRow : PassRow
{
    public const float RowHeight = 860;

    readonly TextI18N boxHint;
    readonly ProgressBar boxBar;
    readonly Padlock @lock;

    public PassBoxRow() => Children =
    [
        new Image(EffectSprites.Rays) { Size = new(1100), Offset = new(0, 160), Tint = new(1, 0.96f, 0.7f, 0.7f) }.Repeat(Reactions.Turn),
        new Image { Sprite = Things.LargeSpriteOf("step_gold"), Size = new(640), Offset = new(0, -20) },
        new Image { Sprite = Things.LargeSpriteOf("chest_gold"), Size = new(440), Offset = new(0, 210) },
        @lock = new Padlock { Size = new(150), Offset = new(190, 80) },
        new Image(Skins.GoldRow)
        {
            Size = new(760, 210), Offset = new(0, -236),
            Children =
            [
                boxHint = new TextI18N("", TextStyles.OnPanel with { Size = 42 }) { Inset = new(40, 14, 40, 92), SmallestSize = 28 },
                boxBar = new ProgressBar { Anchor = Anchor.Bottom, Size = new(620, 64), Offset = new(0, 60) },
            ],
        },
    ];

    static PassModel Pass => PassModel.Instance;

    public override void Init(int level, ShownProgress shown)
    {
        const string keysAddCoins = "ID971", completePassFirst = "ID970";
        bool isPassComplete = shown.Level >= level;
        boxHint.SetText(isPassComplete ? keysAddCoins : completePassFirst);
        boxBar.Show(isPassComplete ? shown.BoxCoins : 0, Pass.MaxBoxCoins);
        @lock.Active = Pass.ShowsLocks;
    }

    public override void PlayFill(float seconds) => boxBar.Show(Pass.BoxCoins, Pass.MaxBoxCoins, seconds);

    public override void PlayUnlock() => @lock.SpringOpen(() => @lock.Active = false);
}

/// <summary>
/// A level of the pass, with everybody's gift on the left and the golden one on the right. The cat sits on the level that the player has
/// reached.
/// </summary>
sealed class UIGatePassItem : PassRow
{
    /// <summary>The height of the row with the level that the player has reached.</summary>
    const float CurrentRowHeight = 510;

    const float CurrentGiftX = 322, OtherGiftX = 284;

    static readonly Sprite line = new Skin
    {
        Top = 0xFFFFFF, Bottom = 0xFFFFFF, Rim = 0xFFFFFF, Radius = 14, RimWidth = 0, LipHeight = 0, Shadow = 0, Shine = 0,
    }.ToSprite("pass line");

    readonly Image filledLine, badge, startGift, currentStep;
    readonly Label levelNumber;
    readonly UIGatePassItemReward free = new(isFree: true), paid = new(isFree: false);

    public UIGatePassItem() => Children =
    [
        new Image(line) { Anchor = Anchor.VerticalStretch, Size = new(26, 4), Tint = new(1, 1, 1, 0.55f) },
        filledLine = new Image(line) { Anchor = Anchor.VerticalStretch, Size = new(26, 4), Tint = 0x6FD84E, FillFrom = FillFrom.Bottom },
        free,
        paid,
        currentStep = new Image
        {
            Sprite = Things.LargeSpriteOf(SeasonTheme.Current.StepModel), Size = new(250), Offset = new(0, -76),
            Children = [new Image { Sprite = Things.LargeSpriteOf("biscuit"), Size = new(290), Offset = new(8, 150) }],
        },
        badge = new Image
        {
            Size = new(132, 112),
            Children =
            [
                levelNumber = new Label("", TextStyles.OnBlue with { Size = 58 }) { Offset = new(0, 8) },
                startGift = new Image { Sprite = Things.SpriteOf("gift"), Size = new(96), Offset = new(0, 12) },
            ],
        },
    ];

    internal UIGatePassItemReward Free => free;

    internal UIGatePassItemReward Paid => paid;

    public static float HeightOf(int level, int currentLevel) => CurrentRowHeight * RewardPath.ScaleOf(level, currentLevel);

    public override void Init(int level, ShownProgress shown)
    {
        bool isCurrent = level == shown.Level;
        currentStep.Active = isCurrent;
        badge.Offset = isCurrent ? new(0, -122) : Vector2.Zero;
        badge.Scale = new(isCurrent ? 1.1f : 0.8f);
        if (isCurrent) ShowBadge(ButtonStyle.Orange);
        else if (level < shown.Level) ShowBadge(ButtonStyle.Green);
        else ShowBadge(ButtonStyle.Blue);
        // The first level is complete from the beginning, so it has no number.
        levelNumber.Text = level > 1 ? $"{level - 1}" : "";
        startGift.Active = level == 1;
        filledLine.StopTweens();
        filledLine.Fill = FilledPart(level, shown.Level);
        float giftX = isCurrent ? CurrentGiftX : OtherGiftX;
        InitGift(free, -giftX);
        InitGift(paid, giftX);

        void InitGift(UIGatePassItemReward gift, float x)
        {
            gift.Init(level, shown.Level);
            gift.NormalScale = RewardPath.ScaleOf(level, shown.Level);
            gift.Offset = new(x, 0);
        }
    }

    void ShowBadge(ButtonStyle style)
    {
        badge.Sprite = style.Skin;
        levelNumber.Style = style.TextStyle with { Size = 58 };
    }

    /// <summary>Returns how much of the line to the next level is filled, from 0 to 1.</summary>
    static float FilledPart(int level, int currentLevel)
    {
        if (level < currentLevel) return 1;
        // While the animation catches up with the player's real level, the line of the current row is still empty.
        if (level > currentLevel || level != PassModel.Instance.Data.Level) return 0;
        var (keys, neededKeys) = PassModel.Instance.Progress;
        return (float)keys / neededKeys;
    }

    public override void PlayFill(float seconds) => filledLine.TweenNumber(0, 1, seconds, fill => filledLine.Fill = fill);

    public override void ShowCompleted()
    {
        badge.Pulse();
        free.PlayReady();
        paid.PlayReady();
    }

    public override void PlayUnlock() => paid.PlayUnlock();
}

/// <summary>A gift of the pass, which can be ready, claimed, locked or out of reach. A tap claims it or says what is missing.</summary>
sealed class UIGatePassItemReward : PathReward
{
    /// <summary>The pictures of the chests for gifts with several rewards.</summary>
    static readonly string[] chestNames = ["chest", "chest_green", "chest_blue", "chest_purple", "chest_red", "chest_gold"];

    /// <summary>The texts that a tap on a gift shows if it can't be claimed.</summary>
    internal const string ReachLevelFirst = "ID907", AlreadyClaimed = "ID908", BuyPassFirst = "ID910", ReachLevelAndBuyPass = "ID911";

    readonly bool isFree;
    readonly PlayerPicture frame;
    readonly NameLabel styledName;
    readonly Image nameBubble;
    int level, currentLevel;

    static PassModel Pass => PassModel.Instance;

    public UIGatePassItemReward(bool isFree) : base(isFree ? SeasonTheme.Current.StepModel : "step_gold")
    {
        this.isFree = isFree;
        Tapped = OnRewardTapped;
        frame = Holder.Add(new PlayerPicture { Size = new(260), Offset = new(0, 6) });
        nameBubble = Holder.Add(new Image(Skins.Bubble)
        {
            Size = new(390, 150), Children = [styledName = new NameLabel { Inset = new(24, 10, 24, 18), LetterSize = 70 }],
        });
    }

    IReadOnlyList<ItemAmount> Rewards => PassModel.RewardsOf(level, isFree);

    /// <summary>Whether the gift is out of reach, ready or claimed. This doesn't consider whether the player has the golden pass.</summary>
    RewardState State => Pass.IsReward(level, isFree);

    /// <param name="currentLevel">The level that the player sees as reached.</param>
    public void Init(int level, int currentLevel)
    {
        this.level = level;
        this.currentLevel = currentLevel;
        // Two of the golden gifts aren't items: a picture frame, and a style for the player's name.
        bool isFrame = !isFree && level == 1;
        bool isNameStyle = !isFree && level == PassModel.SpecialFrontLevel;
        frame.Active = isFrame;
        nameBubble.Active = isNameStyle;
        Picture.Active = !isFrame && !isNameStyle;
        Picture.Alpha = 1;
        if (isFrame) frame.Show(PlayerLook.Own with { Frame = Wardrobe.PassFrame, Badge = 0 });
        if (isNameStyle) styledName.Show(UserModel.Instance.Name, Wardrobe.SpecialNameStyle);
        if (Picture.Active) ShowItems();
        else Amount = "";
        bool isOpen = isFree || !Pass.ShowsLocks;
        IsClaimable = isOpen && level < currentLevel && Pass.IsClaimable(level, isFree);
        // The frame comes with the golden pass and doesn't have to be claimed.
        IsClaimed = isFrame ? isOpen : State == RewardState.RewardState_Recived;
        // Gifts further up are out of reach, so they need no lock yet.
        Lock.Active = !isOpen && level <= currentLevel;
        Alpha = RewardPath.OpacityOf(level, currentLevel, hasReward: IsClaimable || Lock.Active);
    }

    /// <summary>Shows a single reward with its amount, or a chest that stands for several.</summary>
    void ShowItems()
    {
        if (Rewards is [var reward])
        {
            AssetLoader.Instance.LoadRewardIcon(Picture, reward.ItemId);
            Amount = RewardCell.FormatAmount(reward);
        }
        else
        {
            Picture.Sprite = Things.LargeSpriteOf(ChestName);
            Amount = "";
        }
    }

    public void PlayReady()
    {
        if (IsClaimable) Holder.ScaleTo(1, 0.4f, Ease.OutBack).From(0);
    }

    /// <summary>The chest of this level. After the first ten levels, it becomes more splendid every five levels.</summary>
    string ChestName => chestNames[Math.Clamp((level - 1) / 5 - 1, 0, chestNames.Length - 1)];

    public void PlayUnlock()
    {
        if (Lock.Active)
            Lock.SpringOpen(() =>
            {
                Init(level, currentLevel);
                PlayReady();
            });
        else Init(level, currentLevel);
    }

    internal void OnRewardTapped()
    {
        if (!Pass.IsClaimable(level, isFree))
        {
            ShowHint();
            return;
        }
        var rewards = Pass.GetReward(level, isFree);
        SoundManager.Instance.PlaySound("common_reward.mp3");
        if (rewards.Count > 1) UIRewardBoxView.OnShow(rewards, chest: UIRewardBoxView.ChestNumberOf(ChestName));
        else
        {
            foreach (var flight in rewards) RewardAnimator.Instance.FlyFromPicture(flight, Picture, onLanded: () => Init(level, currentLevel));
        }
        // While the reward flies, its picture stays hidden.
        float alpha = Picture.Alpha;
        Init(level, currentLevel);
        Picture.Alpha = alpha;
        EventGlobal.DispatchEvent(EventEnum.GatePassAward);
    }

    /// <summary>
    /// Says what is missing and shows the contents if there are several. For the first gift of the golden pass, it opens the offer to buy
    /// the pass instead.
    /// </summary>
    void ShowHint()
    {
        bool isLocked = !isFree && !Pass.Data.HasGoldenPass;
        if (isLocked && level == 1)
        {
            UIGoldenPassView.OnShow();
            return;
        }
        string textId = (State, isLocked) switch
        {
            (RewardState.RewardState_NoFinshed, true) => ReachLevelAndBuyPass,
            (RewardState.RewardState_NoFinshed, false) => ReachLevelFirst,
            (RewardState.RewardState_CanRecive, true) => BuyPassFirst,
            // This includes the frame, which comes with the purchase and is never marked as claimed.
            _ => AlreadyClaimed,
        };
        RewardTooltip.OnShow(this, Rewards.Count > 1 ? Rewards : [], I18N.GetText(textId));
    }
}
