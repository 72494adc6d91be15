namespace Tumbletray.Game;

/// <summary>
/// A booster in the bar below the tray, with the number the player has. With none left, a tap offers more. In the level that unlocks it,
/// the first one is free.
/// </summary>
sealed class UIlevelItem : GameButton // alias BoosterButton
{
    /// <summary>The seconds after a tap in which the next one is ignored.</summary>
    const float Cooldown = 0.2f;

    readonly RectNode badge, plus, video, freeLabel, unlocked, locked;
    readonly Label count;
    readonly TextI18N unlockLevel;
    readonly Image icon, effect;

    /// <summary>Whether taps are ignored, because of the cooldown.</summary>
    bool isCoolingDown;

    /// <summary>Whether the player has got a booster of this type for a video in this level. Each level offers only one.</summary>
    bool hasWatchedVideo;

    public UIlevelItem(string name, BoosterType type, string picture)
    {
        Sprite = Skins.BlueButton;
        Name = name;
        Type = type;
        Tapped = OnTapped;
        Size = new(198, 196);
        Children =
        [
            effect = new Image(EffectSprites.Glow) { Size = new(330), Tint = new(1, 0.95f, 0.5f), Alpha = 0 },
            unlocked = new RectNode("unlocked")
            {
                Anchor = Anchor.Fill,
                Children =
                [
                    icon = new Image { Sprite = Things.SpriteOf(picture), Size = new(168), Offset = new(0, 14) },
                    badge = CreateBadge(Skins.RedButton, count = new Label("", TextStyles.OnRed with { Size = 48 }) { IsCounter = true }),
                    plus = CreateBadge(Skins.GreenButton, new Label("+", TextStyles.OnGreen with { Size = 60 }) { Offset = new(0, 3) }),
                    video = CreateBadge(Skins.PurpleButton, new Image { Sprite = Things.SpriteOf("video"), Size = new(58) }),
                    freeLabel = new Image(Skins.GreenButton)
                    {
                        Anchor = Anchor.Bottom, Size = new(192, 66), Offset = new(0, 6),
                        Children = [new TextI18N(TextId.Free, TextStyles.OnGreen with { Size = 40 }) { Inset = new(8, 2, 8, 10), SmallestSize = 28, Wrap = false }],
                    },
                ],
            },
            locked = new RectNode("locked")
            {
                Anchor = Anchor.Fill,
                Children =
                [
                    new Image { Sprite = Things.SpriteOf("lock"), Size = new(112), Offset = new(0, 30) },
                    unlockLevel = new TextI18N(TextId.Level, TextStyles.OnGrey with { Size = 38 })
                    {
                        Anchor = Anchor.Bottom, Size = new(170, 50), Offset = new(0, 48),
                    },
                ],
            },
        ];
        this.KeepUpdated(Show, EventEnum.UpdateLevelItemNum, EventEnum.UpdateCoinNum);
    }

    public BoosterType Type { get; }

    static RunningLevel Level => RunningLevel.Instance;

    static BoosterModel Stock => BoosterModel.Instance;

    bool IsUnlocked => Stock.IsUnLock(Type);

    public Sprite Icon => icon.Sprite!;

    /// <summary>Whether this level gives one away.</summary>
    public bool IsFree => Stock.IsFirstFree(Type);

    bool HasVideo => !hasWatchedVideo && Stock.CountOf(Type) == 0 && LevelVideos.IsOffered(ScheduleNode.ps_v_stageInItem);

    static Image CreateBadge(Sprite skin, RectNode content) => new(skin)
    {
        Anchor = Anchor.BottomRight, Size = new(78, 76), Offset = new(-20, 18),
        Children = [new RectNode { Inset = new(0, 0, 0, 9), Children = [content] }],
    };

    /// <summary>Resets the button for a new level.</summary>
    public void Init()
    {
        hasWatchedVideo = false;
        ShowEffect(false);
        Show();
    }

    void Show()
    {
        bool isUnlocked = IsUnlocked;
        Sprite = isUnlocked ? Skins.BlueButton : Skins.GreyButton;
        unlocked.Active = isUnlocked;
        locked.Active = !isUnlocked;
        var mark = ChooseStockMark();
        foreach (var part in (RectNode[])[freeLabel, badge, video, plus]) part.Active = part == mark;
        count.Text = $"{Stock.CountOf(Type)}";
        unlockLevel.Args = [BoosterTables.Instance.GetLevelItemConfigDB(Type)?.LvLimit ?? 0];
    }

    /// <summary>Returns the mark that shows how many of the boosters the player has, or how to get one.</summary>
    RectNode ChooseStockMark()
    {
        if (IsUnlocked && IsFree) return freeLabel;
        if (Stock.IsHaveItem(Type, count: 1)) return badge;
        return HasVideo ? video : plus;
    }

    /// <summary>Switches the highlight on or off. It is on while a hint recommends the booster.</summary>
    public void ShowEffect(bool isShown)
    {
        const int endless = -1;
        int times = isShown ? endless : 1;
        effect.StopTweens();
        effect.FadeTo(isShown ? 1 : 0, 0.3f, Ease.InOutSine).Loop(times, pingPong: isShown);
        icon.StopTweens();
        icon.ScaleTo(isShown ? 1.15f : 1, 0.3f, Ease.InOutSine).Loop(times, pingPong: isShown);
    }

    void OnTapped()
    {
        // Boosters can't be used while a tutorial points at an object on the board.
        if (isCoolingDown || !Level.AcceptsTouches || Level.Tutorials.GuidedObject is not null) return;
        isCoolingDown = true;
        After(Cooldown, () => isCoolingDown = false);
        if (!IsUnlocked)
        {
            UIToast.OnShow(I18N.Format(TextId.UnlocksAtLevel, BoosterTables.Instance.GetLevelItemConfigDB(Type)?.LvLimit ?? 0));
            return;
        }
        if (IsFree)
        {
            if (Level.UseBooster(Type, icon, pay: static () => true)) Stock.EndFreeUse(Type);
            Show();
        }
        else if (Stock.IsHaveItem(Type, count: 1)) UseOwned();
        // If the player gets new boosters here, one of them is used at once.
        else if (Level.CanUseBooster(Type))
        {
            if (HasVideo) WatchVideo();
            else UIBuyPro.OnShow(Type, () => Run(UseWhenPlayable()));
        }
    }

    IEnumerator<Wait> UseWhenPlayable()
    {
        yield return Wait.Until(static () => Level.AcceptsTouches || !Level.IsInProgress);
        // If the level has ended meanwhile, this does nothing.
        UseOwned();
    }

    void UseOwned()
    {
        if (Stock.IsHaveItem(Type, count: 1)) Level.UseBooster(Type, icon, pay: () => Stock.TryUseItem(Type, ChangeReason.LevelUseProps));
    }

    void WatchVideo() => LevelVideos.Show(ScheduleNode.ps_v_stageInItem, () =>
    {
        hasWatchedVideo = true;
        Stock.AddItem(Type, 1, ChangeReason.IevelAdItem);
        UseOwned();
    });
}
