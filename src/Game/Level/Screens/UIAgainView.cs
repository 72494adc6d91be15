namespace Tumbletray.Game;

/// <summary>
/// Shown when a level has ended without a win. The player can try again for another life, with boosters if wanted, or go to the hall.
/// </summary>
public sealed partial class UIAgainView : UIPopUp
{
    readonly PopUpPanel panel;
    readonly Image heart;
    readonly RectNode boosterRow;
    readonly Label cost;
    readonly TextI18N sentence;
    readonly BoosterChoice[] boosters;
    bool hasLeftDuringPlay;

    internal Button RetryButton { get; }

    internal Button AdButton { get; }

    internal Button CloseBtn => panel.CloseBtn!;

    /// <param name="hasLeftDuringPlay">Whether the player left in the middle of the level, instead of giving up after failing.</param>
    public static void OnShow(bool hasLeftDuringPlay = false) => UIManager.Instance.Show<UIAgainView>(view => view.hasLeftDuringPlay = hasLeftDuringPlay);

    /// <summary>
    /// Called after the player has given the level up. Shows the views that features have for a loss and perhaps a video, then this view.
    /// </summary>
    /// <param name="hasLeftDuringPlay">As in <see cref="OnShow"/>.</param>
    internal static void ShowAfterGivingUp(bool hasLeftDuringPlay = false) => UILevelWonView.PlayFeatureSteps(LevelMoment.GivenUp, () =>
    {
        const int minSecondsForVideo = 30;
        // A player who leaves a level at once gets no video.
        bool hasPlayed = !hasLeftDuringPlay || RunningLevel.Instance.PlayedSeconds > minSecondsForVideo;
        if (hasPlayed) ADManager.Instance.ShowInterstitial(ScheduleNode.n_lvFailed, () => OnShow(hasLeftDuringPlay));
        else OnShow(hasLeftDuringPlay);
    });

    public UIAgainView()
    {
        Children =
        [
            DarkBackground(),
            new TopBar { Anchor = Anchor.Top, Offset = TopBar.HallOffset },
            PopUp = panel = new PopUpPanel("", OnLeaveTapped)
            {
                Scene = new("table", groundDistance: 400) { Figures = [PopUpScene.Figure("biscuit", size: 330)] },
                Content =
                [
                    sentence = new TextI18N("", TextStyles.OnPanel with { Size = 52 })
                    {
                        Anchor = Anchor.Top, Offset = new(0, -452), Size = new(760, 80), Wrap = false, SmallestSize = 36,
                    },
                    boosterRow = new Stack
                    {
                        Anchor = Anchor.Top, Offset = new(0, -640), Gap = 48,
                        Children = boosters =
                        [
                            new BoosterChoice("LightItem", Booster.Lightning, "lightning"),
                            new BoosterChoice("ClockItem", Booster.Clock, "clock"),
                        ],
                    },
                    new Stack
                    {
                        Anchor = Anchor.Bottom, Offset = new(0, 120), Gap = 30,
                        Children =
                        [
                            AdButton = new GameButton(Skins.PurpleButton, OnAdTapped)
                            {
                                IgnoresEarlyTaps = true, Size = new(240, 200),
                                Children =
                                [
                                    new Image { Sprite = Things.SpriteOf("lightning"), Size = new(120), Offset = new(-40, 14) },
                                    new Image { Sprite = Things.SpriteOf("video"), Size = new(100), Offset = new(54, 14) },
                                ],
                            },
                            RetryButton = new GameButton(Skins.GreenButton, OnPlayTapped)
                            {
                                IgnoresEarlyTaps = true, Size = new(540, 200),
                                Children =
                                [
                                    new TextI18N(TextId.TryAgain, TextStyles.OnGreen with { Size = 66 }) { Inset = new(36, 10, 190, 30) },
                                    heart = new Image { Anchor = Anchor.Right, Size = new(140), Offset = new(-100, 10) }.Repeat(Reactions.Beat),
                                    cost = new Label("-1", TextStyles.OnRed with { Size = 64 }) { Anchor = Anchor.Right, Offset = new(-98, 14) },
                                ],
                            },
                        ],
                    },
                ],
            },
        ];
        this.KeepUpdated(ShowCost, EventEnum.LivesChanged);
    }

    protected override void Refresh()
    {
        if (!hasLeftDuringPlay) SoundManager.Instance.PlaySound("GameLose.mp3");
        int level = UserModel.Instance.CurLevel;
        // Say how close it was only to players who have lost with at least half of the targets collected.
        bool wasClose = !hasLeftDuringPlay && RunningLevel.Instance.CollectedPercent >= 50;
        const string soClose = "ID1093", newHeapIsWaiting = "ID30264";
        if (wasClose)
        {
            panel.Title.SetText(soClose);
            sentence.SetText(TextId.Level, level);
        }
        else
        {
            panel.Title.SetText(TextId.Level, level);
            sentence.SetText(newHeapIsWaiting);
        }
        // Choose the same boosters as last time.
        ChosenBoosters.Instance.RestoreChoice();
        foreach (var booster in boosters) booster.Init();
        AdButton.Active = LevelVideos.IsOffered(ScheduleNode.ps_v_lvTools) && BoosterModel.Instance.IsUnLock(Booster.Lightning);
        boosterRow.Active = ChosenBoosters.Offered.Any(BoosterModel.Instance.IsUnLock);
        panel.Size = new(900, boosterRow.Active ? 1210 : 930);
    }

    /// <summary>Shows whether another attempt costs a life. Unlimited lives can begin or end while this view is open.</summary>
    void ShowCost()
    {
        bool isUnlimited = UserModel.Instance.HasUnlimitedLives;
        heart.Sprite = Things.SpriteOf(isUnlimited ? "heart_infinite" : "heart");
        cost.Active = !isUnlimited;
    }

    void OnPlayTapped()
    {
        if (!RunningLevel.Enter(ChangeReason.AgainGame, OnCloseClick)) CurrencyShops.Open(ItemType.Life);
    }

    /// <summary>Starts the level again with an additional lightning booster, for a video.</summary>
    void OnAdTapped()
    {
        if (!UserModel.Instance.IsEnough(1, ItemType.Life)) CurrencyShops.Open(ItemType.Life);
        else
            LevelVideos.Show(ScheduleNode.ps_v_lvTools, () =>
            {
                ChosenBoosters.Instance.AddFromVideo(Booster.Lightning);
                OnPlayTapped();
            });
    }

    /// <summary>Returns to the hall. <see cref="UIPanel.OnCloseClick"/> only closes this view.</summary>
    void OnLeaveTapped() => UITransitionView.GoToHall(OnCloseClick);
}
