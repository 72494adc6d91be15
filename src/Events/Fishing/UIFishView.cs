namespace Tumbletray.Game;

/// <summary>
/// The fishing page, at the end of a pier. The player starts a cast, throws when the rod points to the target, waits for a bite, and then
/// reels in and lets go in turn until the fish is landed. During a fight, all other controls slide away.
/// </summary>
public sealed partial class UIFishView : UIPage
{
    const float ResultDelay = 0.5f, BiteSeconds = 0.75f, SlideSeconds = 0.3f, SlideDistance = 1000;

    /// <summary>The text IDs of what the button tells the player to do.</summary>
    internal const string CastNow = "ID36012", ThrowNow = "ID36013", Hold = "ID36014", LetGo = "ID36015", WaitForIt = "ID36016";

    const string CalmMusic = "place_fishing", FightMusic = "bg_music_fishStart";

    /// <summary>
    /// The number of casts per round in which the hint to let go comes early, while a fierce fish pulls. Later casts show it only above 70%
    /// tension.
    /// </summary>
    const int CastsWithEarlyHint = 3;

    /// <summary>The speed of the music, by the fish's mood.</summary>
    static readonly float[] musicSpeeds = [0.9f, 1, 1.12f];

    /// <summary>The light, by the fish's mood. The scene gets dark when the fish is fierce.</summary>
    static readonly Colour[] lights = [Colour.White, 0xE0E8F8, 0xA8B4DC];

    readonly FishingScene scene;
    readonly CastPad castPad;
    readonly FishDistanceBar distanceBar;
    readonly FishingAreaSelector areaSelector;
    readonly RectNode topControls, leftControls, rightControls, preloader, resultPanel, prizePanel, prizeList;
    readonly TextI18N placeText;
    readonly Label bait;
    readonly HubButton lure, packs, album, tasks, exchange, leaderboard;

    UIActivityGuideView? guide;
    float targetAngle;
    int shownRod;

    /// <summary>Whether the event was already over when the page was last refreshed.</summary>
    bool wasOver;
    bool isReelingIn, isInTutorial;

    /// <summary>The fish's mood and the player's action for which a sound is playing.</summary>
    (int Mood, bool IsReelingIn) playedSound;

    static FishModel Fishing => FishModel.Instance;

    /// <summary>The current cast with its fight.</summary>
    static FishingCast Cast => Fishing.CurrentCast;

    /// <summary>Whether the player is in another window and can't react.</summary>
    static bool HasLostFocus => !Host.Current.Input.HasWindowFocus;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIFishView>(onClosed: onClosed);

    public UIFishView() : base("fishing", colour: 0x2FA4CF, titleId: TextId.FishingContest, secondsLeft: static () => Fishing.RoundSecondsLeft,
        openHelp: static () => UIPictureHelpView.OnShow(TextId.FishingContest,
            ("pond", "float", "ID36033"), // Cast when the rod swings over the gold.
            ("pond", "fish_goldfish", "ID36034"), // Hold to reel it in. Let go when it fights!
            ("pond", "epicrod", "ID36035"), // Catch more to open new fishing spots and better rods.
            ("pond", "bait", "ID36036"))) // Tasks and packs bring more bait.
    {
        Content =
        [
            preloader = new RectNode("preloader"),
            scene = new FishingScene(),
            topControls = new RectNode("top")
            {
                Anchor = Anchor.Fill,
                Children =
                [
                    areaSelector = new FishingAreaSelector(GoToArea) { Offset = new(0, 610) },
                    resultPanel = new Image(Skins.Row)
                    {
                        Size = new(800, 230), Offset = new(0, 634), Active = false,
                        Children =
                        [
                            new Stack
                            {
                                Offset = new(0, 26), Gap = 30,
                                Children =
                                [
                                    new Image(Things.SpriteOf("cup_gold")) { Size = new(180) },
                                    placeText = new TextI18N(TextId.Rank, TextStyles.OnPanel with { Size = 68, Weight = TextWeight.Black }),
                                ],
                            },
                            prizePanel = new Image(Skins.GoldRow)
                            {
                                Anchor = Anchor.Bottom, Pivot = new(0.5f, 1), Offset = new(0, 54), Size = new(720, 190),
                                Children = [prizeList = new Stack { Gap = 14, Offset = new(0, 6) }],
                            },
                        ],
                    },
                    new Image(Skins.Pill)
                    {
                        Size = new(220, 76), Anchor = Anchor.Top, Offset = new(-70, -86),
                        Children =
                        [
                            new Image(Things.SpriteOf("bait")) { Size = new(100), Anchor = Anchor.Left, Offset = new(16, 4) },
                            bait = new Label("", TextStyles.OnBlue with { Size = 44 }) { IsCounter = true, Offset = new(26, 3) },
                        ],
                    },
                ],
            },
            leftControls = new RectNode("left")
            {
                Children =
                [
                    packs = new HubButton("giftbox", -450, -784, () => UIContestPacks<FishModel>.OnShow(OnShopClosed)),
                    lure = new HubButton("bait", -450, -952, SwitchLure),
                ],
            },
            rightControls = new RectNode("right")
            {
                Children =
                [
                    album = new HubButton("album", 450, -448, () => UIContestAlbum<FishModel>.OnShow(Fishing.CurrentArea, UpdateControls)),
                    tasks = new HubButton("cork_note", 450, -616, () => UIContestTasks<FishModel>.OnShow(UpdateControls)),
                    exchange = new HubButton("fishpoint", 450, -784, () => UIContestExchange<FishModel>.OnShow(OnShopClosed)),
                    leaderboard = new HubButton("cup_gold", 450, -952, () => UIContestLeaderboard<FishModel>.OnShow(UpdateControls)),
                ],
            },
            distanceBar = new FishDistanceBar(Accent) { Offset = new(0, 726), Active = false },
            castPad = new CastPad(OnPressed, OnReleased) { Offset = new(0, -770) },
        ];
        this.EachSecond(() =>
        {
            if (Cast.HasStarted || !IsOpen) return;
            if (Fishing.IsOver && !wasOver) Refresh();
            else UpdateControls();
        });
        this.WhileLive(
            () => EventGlobal.AddEvent(GuideEvent.FishV_GShowRound, ThrowInTutorial),
            () => EventGlobal.RemoveEvent(GuideEvent.FishV_GShowRound, ThrowInTutorial));
    }

    // At rest

    protected override void Refresh()
    {
        wasOver = Fishing.IsOver;
        ResetCast();
        // The game may have been closed after a catch, before the page unlocked what its weight had reached.
        if (!Fishing.IsOver && Fishing.FindNextUnlock() is { } unlock && Fishing.Data.TotalWeight >= unlock.UnlockKG) UnlockAllReached();
        if (Fishing.IsOver) Fishing.Hub.RoundSettlement.Settle();
        if (!Fishing.NeedsTutorial || !Fishing.CheckIsCanFish()) return;
        // The tutorial needs bait.
        Fishing.GuideAddBit();
        Fishing.ChooseAffordableLure();
        isInTutorial = true;
        guide = Add(new UIActivityGuideView("FishViewModel", this, EndTutorial));
        UpdateControls();
    }

    /// <summary>Ends whatever is left of the last cast and gets the page ready for the next one.</summary>
    void ResetCast()
    {
        StopRoutines();
        guide?.Destroy();
        guide = null;
        isInTutorial = false;
        isReelingIn = false;
        playedSound = default;
        Cast.FishStatus = FishStatusType.None;
        Fishing.ChooseAffordableLure();
        preloader.Children = [new SpritePreloader([FishingScene.JudgePortrait(isAmazed: true)])];
        prizeList.DestroyChildren();
        scene.ShowIdle();
        ShowArea();
        distanceBar.Active = false;
        SlideControls(isVisible: true);
        SoundManager.Instance.PlayBgMusic(CalmMusic);
        UpdateControls();
        Fishing.Hub.Leaderboard.Refresh(isFinal: Fishing.IsOver, _ =>
        {
            if (IsOpen) ShowBoats();
        });
        ShowBoats();
    }

    void ShowArea()
    {
        shownRod = Fishing.Rod;
        Scenery.Landscape = FishingWater.LandscapeOf(Fishing.CurrentArea);
        var best = FishController.Instance.GetFishById(Fishing.Data.BestFishId);
        scene.ShowArea(Fishing.CurrentArea, Fishing.Rod, best is null ? null : (best.Icon, Fishing.Data.BestWeight));
        areaSelector.Show(Fishing);
    }

    void UpdateControls()
    {
        var hub = Fishing.Hub;
        bool isOver = Fishing.IsOver;
        bait.Text = $"{Fishing.Data.Bait}";
        lure.Show(hasDot: false, $"x{Fishing.BaitPerCast}");
        packs.Show(hub.Packs.HasFreeOrVideoPack);
        album.Show(hub.Album.SetsWithClaimableBox.Count > 0);
        tasks.Show(hub.Tasks.HasClaimableReward);
        exchange.Show(hub.Exchange.HasAffordableOffer, I18N.FormatNumber(Fishing.Data.PointScore));
        leaderboard.Show(hasDot: false, hub.Leaderboard.PlaceText);
        // After the end, the page shows the player's place. Only the album, the exchange and the leaderboard can still be opened.
        resultPanel.Active = isOver && hub.Leaderboard.Place > 0;
        areaSelector.Active = !isOver;
        leftControls.Active = !isOver;
        tasks.Active = !isOver;
        placeText.SetText(TextId.Rank, hub.Leaderboard.PlaceText);
        if (isOver)
        {
            ShowPrize();
            scene.HideGear();
        }
        if (Cast.HasStarted) return;
        if (!isOver) castPad.Show(CastNow);
        else castPad.Show(hub.Exchange.HasAffordableOffer ? TextId.Exchange : TextId.Continue);
    }

    /// <summary>Shows the reward for the player's place. It is sent by mail as soon as the place is certain.</summary>
    void ShowPrize()
    {
        prizePanel.Active = Fishing.Hub.RoundSettlement.IsSettled;
        if (!prizePanel.Active || prizeList.Children.Count > 0) return;
        var rewards = Fishing.Hub.RoundSettlement.PrizeOf(Fishing.Hub.Leaderboard.Place)?.Rewards ?? [];
        prizeList.Children = [new Image(Things.SpriteOf("mail")) { Size = new(130) }, .. rewards.Select(static reward => new RewardCell(reward, 140))];
    }

    /// <summary>Called when the player comes back from a shop. If the player has a better rod now, shows it.</summary>
    internal void OnShopClosed()
    {
        if (!IsOpen) return;
        UpdateControls();
        if (Fishing.Rod == shownRod) return;
        ShowArea();
        UIFishRewardView.OnShow(Fishing.Rod);
    }

    /// <summary>Shows the three best players in boats, the best one furthest out.</summary>
    void ShowBoats()
    {
        (float X, float Y, float Size)[] positions = [(-60, 238, 200), (300, 130, 280), (-190, 120, 230)];
        var best = Fishing.Hub.Leaderboard.Rows.Take(3).Where(static row => row.Score > 0);
        scene.Boats.Children = [.. best.Select((row, i) =>
        {
            var (x, y, size) = positions[i];
            var face = new PlayerPicture { Size = new(size * 0.42f), Offset = new(0, size * 0.24f) };
            face.Show(PlayerLook.Of(row));
            return new GameButton(Things.SpriteOf("rowingboat", size, new(24, 50, 0)), () => UIContestLeaderboard<FishModel>.OnShow(UpdateControls))
            {
                Offset = new(x, y),
                Children =
                [
                    face,
                    new Label(FishModel.FormatWeight(row.Score / 100f), TextStyles.OnScene with { Size = 32 }) { IsPlainText = true, Offset = new(0, -size * 0.3f) },
                ],
            }.Wander(x: 16, y: 6, seconds: 4 + i);
        })];
    }

    void GoToArea(int area)
    {
        if (Cast.HasStarted || area == Fishing.CurrentArea) return;
        if (!Fishing.IsAreaUnlocked(area))
        {
            const string spotIsClosed = "ID1415";
            UIToast.OnShow(I18N.GetText(spotIsClosed));
            return;
        }
        Fishing.ChangeAreaId(area);
        ShowArea();
    }

    void SwitchLure()
    {
        if (Cast.HasStarted) return;
        Fishing.ChangeLureUsed((Fishing.Lure + 1) % FishModel.LureUsed.Count);
        UpdateControls();
    }

    /// <summary>Slides the controls that aren't needed in a fight in or out.</summary>
    void SlideControls(bool isVisible)
    {
        topControls.OffsetToY(isVisible ? 0 : SlideDistance, SlideSeconds);
        SlideSides(isVisible);
        Title.Active = isVisible;
        var countdownAndButtons = Children.Where(static control => control is CountdownClock or GameButton);
        foreach (var control in countdownAndButtons) control.Active = isVisible;
    }

    void SlideSides(bool isVisible)
    {
        leftControls.OffsetToX(isVisible ? 0 : -SlideDistance, SlideSeconds);
        rightControls.OffsetToX(isVisible ? 0 : SlideDistance, SlideSeconds);
    }

    // A cast

    void OnPressed()
    {
        if (Cast.IsFighting) isReelingIn = true;
    }

    void OnReleased(bool isTap)
    {
        isReelingIn = false;
        // Losing the window's focus ends the press, but must not cast the line.
        if (HasLostFocus) return;
        if (Cast.IsAiming && !isInTutorial) Throw();
        else if (!Cast.HasStarted && isTap)
        {
            if (Fishing.IsOver) ExchangeOrLeave();
            else StartCast();
        }
    }

    /// <summary>Called when the player presses the button after the end of the event.</summary>
    void ExchangeOrLeave()
    {
        if (Fishing.Hub.Exchange.HasAffordableOffer) UIContestExchange<FishModel>.OnShow(OnShopClosed);
        else OnCloseClick();
    }

    void StartCast()
    {
        // This pays the bait and starts the cast.
        string? refusalTextId = Fishing.StartCast(isInTutorial);
        if (refusalTextId is not null)
        {
            UIToast.OnShow(I18N.GetText(refusalTextId));
            // The buttons for tasks and packs pulse, because they offer more bait.
            foreach (var source in (HubButton[])[tasks, packs]) source.Pulse();
            return;
        }
        SoundManager.Instance.PlaySound("click.mp3");
        const float maxTarget = FishModel.MaxAngle - FishModel.GreateAngle;
        targetAngle = isInTutorial ? 0 : float.Lerp(-1, 1, Host.Current.Random.NextSingle()) * maxTarget;
        scene.StartAiming(targetAngle, isStill: isInTutorial);
        castPad.Show(ThrowNow);
        SlideSides(isVisible: false);
        UpdateControls();
        if (isInTutorial) EventGlobal.DispatchEvent(GuideEvent.FishV_GStart);
    }

    /// <summary>Called when the tutorial has explained how to aim.</summary>
    void ThrowInTutorial(object[] _)
    {
        if (Cast.IsAiming) Throw();
    }

    void Throw()
    {
        int quality = FishModel.RateThrow(scene.Angle, targetAngle);
        if (quality > FishModel.OrdinaryThrow)
        {
            const string perfect = "ID1410", bigOnesLoveIt = "ID1411", great = "ID1412", fineCast = "ID1413";
            var (praise, explanation) = quality == FishModel.PerfectThrow ? (perfect, bigOnesLoveIt) : (great, fineCast);
            UIToast.OnShow($"{I18N.GetText(praise)}\n{I18N.GetText(explanation)}", ToWorld(new(0, 340, 0)));
        }
        // This chooses the fish. Its pictures are drawn now, to be ready when it bites.
        Fishing.EndThrow(quality);
        var fightPictures = FishingScene.PicturesOfFight(Cast);
        preloader.Children = [new SpritePreloader(fightPictures)];
        scene.Throw(quality);
        scene.ShowScore(quality switch { FishModel.PerfectThrow => 9, FishModel.GreatThrow => 6, _ => 3 });
        SlideControls(isVisible: false);
        castPad.Show(WaitForIt, isDisabled: true);
        // The fish touches the bait once or twice before it bites.
        const float flightSeconds = 0.8f;
        float wait = float.Lerp(1.5f, 3.5f, Host.Current.Random.NextSingle());
        After(flightSeconds + wait * 0.45f, scene.Nibble);
        if (wait > 2.4f) After(flightSeconds + wait * 0.75f, scene.Nibble);
        Run(WaitForBite());

        IEnumerator<Wait> WaitForBite()
        {
            yield return flightSeconds + wait;
            // On a slow machine, the fish bites a little later.
            yield return Host.Current.PendingViews.Draw(this, fightPictures.Select(static picture => new Image(picture)));
            Bite();
        }
    }

    void Bite()
    {
        SoundManager.Instance.PlayBgMusic(FightMusic);
        scene.Bite(Cast);
        After(BiteSeconds, StartFight);
    }

    void StartFight()
    {
        Fishing.StartFight();
        // If the finger is already down, the player has to press again.
        isReelingIn = false;
        distanceBar.Active = true;
        ShowFight();
        if (isInTutorial) EventGlobal.DispatchEvent(GuideEvent.FishV_GShowDis);
    }

    void EndTutorial()
    {
        isInTutorial = false;
        Fishing.ChangeGuideStatus();
    }

    // The fight

    protected override void OnFixedUpdate()
    {
        if (isInTutorial || HasLostFocus || !Cast.IsFighting) return;
        switch (Fishing.StepFight(isReelingIn, Clock.Step))
        {
            case FightEnd.Landed: LandFish(); break;
            case FightEnd.Escaped: LoseFish(isSnapped: false); break;
            case FightEnd.Snapped: LoseFish(isSnapped: true); break;
        }
    }

    protected override void OnUpdate()
    {
        if (Cast.IsFighting) ShowFight();
        FadeLight(Cast.IsFighting ? lights[Cast.MoodIndex] : Colour.White);
    }

    /// <summary>
    /// Fades the light to another colour. When the difference is no longer visible, sets the final colour, so that the fading ends.
    /// </summary>
    void FadeLight(Colour light)
    {
        const float visibleDifference = 0.01f;
        if (Scenery.LandscapeTint == light) return;
        var next = Colour.Mix(Scenery.LandscapeTint, light, 1 - MathF.Exp(-6 * Host.Current.Clock.Delta));
        float difference = MathF.Abs(next.R - light.R) + MathF.Abs(next.G - light.G) + MathF.Abs(next.B - light.B);
        Scenery.LandscapeTint = difference < visibleDifference ? light : next;
    }

    void ShowFight()
    {
        scene.UpdateFight(Cast, isReelingIn);
        distanceBar.Show(FishingScene.IconOf(Cast), Cast.Distance);
        bool hasEarlyHint = Fishing.CastsInRound <= CastsWithEarlyHint && Cast is { Mood: FishModel.Fierce, TensionPart: > 0.4f };
        bool isWarned = Cast.TensionPart > 0.7f || hasEarlyHint;
        castPad.Show(isWarned ? LetGo : Hold, isWarned);
        if (playedSound == (Cast.Mood, isReelingIn)) return;
        playedSound = (Cast.Mood, isReelingIn);
        SoundManager.Instance.StopAllSound();
        SoundManager.Instance.PlaySound($"FishPush{(isReelingIn ? "Down" : "Up")}{Cast.Mood}.mp3");
        Host.Current.Audio.MusicSpeed = musicSpeeds[Cast.MoodIndex];
    }

    void EndFight(string sound)
    {
        distanceBar.Active = false;
        playedSound = default;
        SoundManager.Instance.StopAllSound();
        SoundManager.Instance.PlaySound(sound);
        castPad.Show(WaitForIt, isDisabled: true);
    }

    void LandFish()
    {
        EndFight("fishPassOver.mp3");
        scene.ShowLanded();
        After(ResultDelay, () =>
        {
            SoundManager.Instance.PlayBgMusic(CalmMusic);
            UIFishPassView.OnShow(Cast, UnlockAllReached);
        });
    }

    /// <summary>
    /// Unlocks all rods and areas that the total weight has reached, one after another. Then gets ready for the next cast.
    /// </summary>
    void UnlockAllReached()
    {
        if (!IsOpen) return;
        if (Fishing.UnlockNext() is not { } unlock)
        {
            ResetCast();
            return;
        }
        if (FishModel.IsRod(unlock))
        {
            UIFishRewardView.OnShow(FishModel.RodOf(unlock), UnlockAllReached);
            return;
        }
        const string newSpotIsOpen = "ID1453";
        UIToast.OnShow(I18N.GetText(newSpotIsOpen));
        UnlockAllReached();
    }

    void LoseFish(bool isSnapped)
    {
        EndFight("fishBreak.mp3");
        scene.ShowLost(isSnapped);
        After(ResultDelay, () => UIFishReliveView.OnShow(isSnapped, isPaid =>
        {
            if (!IsOpen) return;
            if (isPaid)
            {
                ContinueFight();
                return;
            }
            SoundManager.Instance.PlayBgMusic(CalmMusic);
            UIFishFailedView.OnShow(isSnapped, points: Fishing.GiveUp(), ResetCast);
        }));
    }

    void ContinueFight()
    {
        scene.ThrowAgain();
        After(1, () =>
        {
            scene.Bite(Cast);
            StartFight();
        });
    }

    // Leaving

    public override void OnCloseClick() => ContestPages.ConfirmLeaving(Fishing, Close);

    protected override void OnExit()
    {
        SoundManager.Instance.StopAllSound();
        // The hall's music returns only if the page's own music is playing, not that of a fight.
        SoundManager.Instance.PlayBgMusic(CalmMusic);
        Cast.FishStatus = FishStatusType.None;
        Fishing.OnPageClosed();
    }
}
