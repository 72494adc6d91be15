namespace Tumbletray.Game;

/// <summary>
/// The fishing page, at the end of a pier. The player starts a cast, throws when the rod points to the target, waits for a bite, and then
/// reels in and lets go in turn until the fish is landed. During a fight, all other controls slide away.
/// </summary>
public sealed class UIFishView : UIPage
{
    const float BeforeResult = 0.5f, BiteTime = 0.75f, SlideTime = 0.3f, Away = 1000;

    const string Calm = "place_fishing", Hunt = "bg_music_fishStart";

    /// <summary>
    /// The number of casts per round in which the hint to let go comes early, while a fierce fish pulls. Later casts show it only above 70%
    /// tension.
    /// </summary>
    const int Lessons = 3;

    /// <summary>The speed of the music, by the fish's mood.</summary>
    static readonly float[] paces = [0.9f, 1, 1.12f];

    /// <summary>The light, by the fish's mood. The scene gets dark when the fish is fierce.</summary>
    static readonly Colour[] lights = [Colour.White, 0xE0E8F8, 0xA8B4DC];

    readonly FishingScene scene;
    readonly CastPad pad;
    readonly FightWay way;
    readonly WaterRow waters;
    readonly RectNode above, left, right, ahead, result, prize, won;
    readonly TextI18N reached;
    readonly Label bait;
    readonly PierButton lure, packs, album, tasks, exchange, ranks;

    UIActivityGuideView? guide;
    float goal;
    int rod;
    bool isHeld, isGuiding, wasOver;
    (int Mood, bool IsHeld) heard;

    static FishModel Fishing => FishModel.Instance;

    static RodData Cast => Fishing.StartRodData;

    /// <summary>Whether the player is in another window and can't react.</summary>
    static bool IsAway => !Host.Current.Input.HasWindowFocus;

    public static void OnShow(Action? closed = null) => UIManager.Instance.Show<UIFishView>(closed: closed);

    public UIFishView() : base("fishing", 0x2FA4CF, "ID30313", static () => Fishing.RoundLeft,
        static () => UIPictureHelpView.OnShow("ID30313",
            ("pond", "float", "ID36033"), ("pond", "fish_goldfish", "ID36034"), ("pond", "epicrod", "ID36035"), ("pond", "bait", "ID36036")))
    {
        Content =
        [
            ahead = new RectNode("ahead"),
            scene = new FishingScene(),
            above = new RectNode("above")
            {
                Anchor = Anchor.Fill,
                Children =
                [
                    waters = new WaterRow(GoTo) { Offset = new(0, 610) },
                    result = new Image(Skins.Row)
                    {
                        Size = new(800, 230), Offset = new(0, 634), Active = false,
                        Children =
                        [
                            new Stack
                            {
                                Offset = new(0, 26), Gap = 30,
                                Children =
                                [
                                    new Image(Things.Portrait("cup_gold")) { Size = new(180) },
                                    reached = new TextI18N("ID1172", Lettering.Reading with { Size = 68, Weight = TextWeight.Black }),
                                ],
                            },
                            prize = new Image(Skins.OwnRow)
                            {
                                Anchor = Anchor.Bottom, Pivot = new(0.5f, 1), Offset = new(0, 54), Size = new(720, 190),
                                Children = [won = new Stack { Gap = 14, Offset = new(0, 6) }],
                            },
                        ],
                    },
                    new Image(Skins.Pill)
                    {
                        Size = new(220, 76), Anchor = Anchor.Top, Offset = new(-70, -86),
                        Children =
                        [
                            new Image(Things.Portrait("bait")) { Size = new(100), Anchor = Anchor.Left, Offset = new(16, 4) },
                            bait = new Label("", Lettering.OnBlue with { Size = 44 }) { Ticking = true, Offset = new(26, 3) },
                        ],
                    },
                ],
            },
            left = new RectNode("left")
            {
                Children =
                [
                    packs = new PierButton("giftbox", -450, -784, () => UIContestPacks<FishModel>.OnShow(ComeBack)),
                    lure = new PierButton("bait", -450, -952, NextLure),
                ],
            },
            right = new RectNode("right")
            {
                Children =
                [
                    album = new PierButton("album", 450, -448, () => UIContestAlbum<FishModel>.OnShow(Fishing.Water, ShowThings)),
                    tasks = new PierButton("cork_note", 450, -616, () => UIContestTasks<FishModel>.OnShow(ShowThings)),
                    exchange = new PierButton("fishpoint", 450, -784, () => UIContestExchange<FishModel>.OnShow(ComeBack)),
                    ranks = new PierButton("cup_gold", 450, -952, () => UIContestBoard<FishModel>.OnShow(ShowThings)),
                ],
            },
            way = new FightWay(Accent) { Offset = new(0, 726), Active = false },
            pad = new CastPad(OnClickDown, OnClickUp) { Offset = new(0, -770) },
        ];
        this.EachSecond(() =>
        {
            if (Cast.FishStatus != FishStatusType.None || !IsAcitive()) return;
            if (Fishing.IsOver && !wasOver) Refresh();
            else ShowThings();
        });
        this.WhileLive(
            () => EventGlobal.AddEvent(GuideEvent.FishV_GShowRound, ThrowInGuide),
            () => EventGlobal.RemoveEvent(GuideEvent.FishV_GShowRound, ThrowInGuide));
    }

    // At rest

    protected override void Refresh()
    {
        wasOver = Fishing.IsOver;
        Rest();
        // Unlock what the player had reached before the game was closed.
        if (!Fishing.IsOver && Fishing.Goal is { } reached && Fishing.Data.TotalWidgh >= reached.UnlockKG) TakeGoals();
        if (Fishing.IsOver) Fishing.Harbour.End.Settle();
        if (!Fishing.NeedsGuide || !Fishing.CheckIsCanFish()) return;
        Fishing.GuideAddBit();
        Fishing.FitLure();
        isGuiding = true;
        guide = Add(new UIActivityGuideView("FishViewModel", this, EndGuide));
        ShowThings();
    }

    /// <summary>Ends whatever is left of the last cast and gets the page ready for the next one.</summary>
    void Rest()
    {
        StopRoutines();
        guide?.Destroy();
        (guide, isGuiding, isHeld, heard) = (null, false, false, default);
        Cast.FishStatus = FishStatusType.None;
        Fishing.FitLure();
        ahead.Children = [new DrawnAhead([FishingScene.JudgeOf(isAmazed: true)])];
        won.DestroyChildren();
        scene.Rest();
        ShowWater();
        way.Active = false;
        Slide(isIn: true);
        SoundManager.Instance.PlayBgMusic(Calm);
        ShowThings();
        Fishing.Harbour.Board.Refresh(Fishing.IsOver, _ =>
        {
            if (IsAcitive()) ShowBoats();
        });
        ShowBoats();
    }

    void ShowWater()
    {
        rod = Fishing.Rod;
        Scenery.Landscape = FishingWater.LandscapeOf(Fishing.Water);
        var best = FishController.Instance.GetFishById(Fishing.Data.BestFishId);
        scene.Show(Fishing.Water, Fishing.Rod, best is null ? null : (best.Icon, Fishing.Data.BestWeight));
        waters.Show(Fishing);
    }

    void ShowThings()
    {
        var harbour = Fishing.Harbour;
        bool isOver = Fishing.IsOver;
        bait.Text = $"{Fishing.Data.BaitNum}";
        lure.Show(isWaiting: false, $"x{FishModel.LureUsed[Fishing.Lure]}");
        packs.Show(harbour.Packs.HasFree);
        album.Show(harbour.Album.FullSets.Count > 0);
        tasks.Show(harbour.Tasks.HasPrize);
        exchange.Show(harbour.Exchange.HasAffordable, I18N.Amount(Fishing.Data.PointScore));
        ranks.Show(isWaiting: false, harbour.Board.PlaceText);
        // After the end, the page shows the player's place. Only the album, the exchange and the leaderboard can still be opened.
        (result.Active, waters.Active, left.Active, tasks.Active) = (isOver && harbour.Board.Place > 0, !isOver, !isOver, !isOver);
        reached.SetKeyId("ID1172", harbour.Board.PlaceText);
        if (isOver) ShowPrize();
        if (isOver) scene.End();
        if (Cast.FishStatus != FishStatusType.None) return;
        pad.Show(!isOver ? "ID36012" : harbour.Exchange.HasAffordable ? "ID30216" : "ID54");
    }

    /// <summary>Shows the reward for the player's place. It is sent by mail as soon as the place is certain.</summary>
    void ShowPrize()
    {
        prize.Active = Fishing.Data.IsRankResult;
        if (!prize.Active || won.Children.Count > 0) return;
        var rewards = Fishing.Harbour.End.PrizeOf(Fishing.Harbour.Board.Place)?.Rewards ?? [];
        won.Children = [new Image(Things.Portrait("mail")) { Size = new(130) }, .. rewards.Select(static reward => new UIAwardLay(reward, 140))];
    }

    /// <summary>Called when the player comes back from a shop. If the player has a better rod now, shows it.</summary>
    internal void ComeBack()
    {
        if (!IsAcitive()) return;
        ShowThings();
        if (Fishing.Rod == rod) return;
        ShowWater();
        UIFishRewardView.OnShow(Fishing.Rod);
    }

    /// <summary>Shows the three best players in boats, the best one furthest out.</summary>
    void ShowBoats()
    {
        (float X, float Y, float Size)[] places = [(-60, 238, 200), (300, 130, 280), (-190, 120, 230)];
        var best = Fishing.Harbour.Board.Rows.Take(3).Where(static row => row.Score > 0);
        scene.Boats.Children = [.. best.Select((row, i) =>
        {
            var (x, y, size) = places[i];
            var face = new FrameCom { Size = new(size * 0.42f), Offset = new(0, size * 0.24f) };
            face.Show(PlayerLook.Of(row));
            return new ButtonAnimation(Things.Portrait("rowingboat", size, new(24, 50, 0)), () => UIContestBoard<FishModel>.OnShow(ShowThings))
            {
                Offset = new(x, y),
                Children =
                [
                    face,
                    new Label(FishModel.Kilograms(row.Score / 100f), Lettering.OnScene with { Size = 32 }) { Plain = true, Offset = new(0, -size * 0.3f) },
                ],
            }.Wander(16, 6, 4 + i);
        })];
    }

    void GoTo(int water)
    {
        if (Cast.FishStatus != FishStatusType.None || water == Fishing.Water) return;
        if (!Fishing.IsWaterOpen(water))
        {
            UITipView.OnShow(I18N.GetText("ID1415"));
            return;
        }
        Fishing.ChangeAreaId(water);
        ShowWater();
    }

    void NextLure()
    {
        if (Cast.FishStatus != FishStatusType.None) return;
        Fishing.ChangeLureUsed((Fishing.Lure + 1) % FishModel.LureUsed.Count);
        ShowThings();
    }

    /// <summary>Slides the controls that aren't needed in a fight in or out.</summary>
    void Slide(bool isIn)
    {
        above.OffsetToY(isIn ? 0 : Away, SlideTime);
        SlideSides(isIn);
        Title.Active = isIn;
        foreach (var part in Children.Where(static part => part is TimeFinshedAni or ButtonAnimation)) part.Active = isIn;
    }

    void SlideSides(bool isIn)
    {
        left.OffsetToX(isIn ? 0 : -Away, SlideTime);
        right.OffsetToX(isIn ? 0 : Away, SlideTime);
    }

    // A cast

    void OnClickDown()
    {
        if (Cast.FishStatus == FishStatusType.StarFish) isHeld = true;
    }

    void OnClickUp(bool isClick)
    {
        isHeld = false;
        // Losing the window's focus ends the press, but must not cast the line.
        if (IsAway) return;
        if (Cast.FishStatus == FishStatusType.WaitStart && !isGuiding) Throw();
        else if (Cast.FishStatus == FishStatusType.None && isClick) Begin();
    }

    void Begin()
    {
        if (Fishing.IsOver)
        {
            if (Fishing.Harbour.Exchange.HasAffordable) UIContestExchange<FishModel>.OnShow(ComeBack);
            else OnCloseClick();
            return;
        }
        if (Fishing.StartFinish(isGuiding) is { } reason)
        {
            UITipView.OnShow(I18N.GetText(reason));
            // The buttons for tasks and packs pulse, because they offer more bait.
            foreach (var source in (PierButton[])[tasks, packs]) source.Pulse();
            return;
        }
        SoundManager.Instance.PlaySound("click.mp3");
        goal = isGuiding ? 0 : float.Lerp(-1, 1, Host.Current.Random.NextSingle()) * (FishModel.MaxAngle - FishModel.GreateAngle);
        scene.Aim(goal, isStill: isGuiding);
        pad.Show("ID36013");
        SlideSides(isIn: false);
        ShowThings();
        if (isGuiding) EventGlobal.DispatchEvent(GuideEvent.FishV_GStart);
    }

    void ThrowInGuide(object[] _)
    {
        if (Cast.FishStatus == FishStatusType.WaitStart) Throw();
    }

    void Throw()
    {
        int quality = FishModel.Judge(scene.Angle, goal);
        if (quality > 1)
        {
            var (praise, why) = quality == 3 ? ("ID1410", "ID1411") : ("ID1412", "ID1413");
            UITipView.OnShow($"{I18N.GetText(praise)}\n{I18N.GetText(why)}", ToWorld(new(0, 340, 0)));
        }
        Fishing.ChangeRodStartType(quality);
        ahead.Children = [new DrawnAhead(FishingScene.PortraitsOf(FishingScene.IconOf(Cast)))];
        scene.Throw(quality);
        scene.Judge(quality switch { 3 => 9, 2 => 6, _ => 3 });
        Slide(isIn: false);
        pad.Show("ID36016", isResting: true);
        float wait = float.Lerp(1.5f, 3.5f, Host.Current.Random.NextSingle());
        After(0.8f + wait * 0.45f, scene.Nibble);
        if (wait > 2.4f) After(0.8f + wait * 0.75f, scene.Nibble);
        After(0.8f + wait, Bite);
    }

    void Bite()
    {
        SoundManager.Instance.PlayBgMusic(Hunt);
        scene.Bite(Cast);
        After(BiteTime, Hook);
    }

    void Hook()
    {
        Fishing.Hook();
        // If the finger is already down, the player has to press again.
        isHeld = false;
        way.Active = true;
        ShowFight();
        if (isGuiding) EventGlobal.DispatchEvent(GuideEvent.FishV_GShowDis);
    }

    void EndGuide()
    {
        isGuiding = false;
        Fishing.ChangeGuideStatus();
    }

    // The fight

    protected override void OnFixedUpdate()
    {
        if (isGuiding || IsAway || Cast.FishStatus != FishStatusType.StarFish) return;
        switch (Fishing.Fight(isHeld, Clock.Step))
        {
            case FightEnd.Landed: Land(); break;
            case FightEnd.Escaped: Lose(isSnapped: false); break;
            case FightEnd.Snapped: Lose(isSnapped: true); break;
        }
    }

    protected override void OnUpdate()
    {
        bool isFighting = Cast.FishStatus == FishStatusType.StarFish;
        if (isFighting) ShowFight();
        Shine(isFighting ? lights[Cast.MawStatus - 1] : Colour.White);
    }

    /// <summary>
    /// Fades the light to another colour. When the difference is no longer visible, sets the final colour, so that the fading ends.
    /// </summary>
    void Shine(Colour light)
    {
        const float seen = 0.01f;
        if (Scenery.Light == light) return;
        var next = Colour.Mix(Scenery.Light, light, 1 - MathF.Exp(-6 * Host.Current.Clock.Delta));
        Scenery.Light = MathF.Abs(next.R - light.R) + MathF.Abs(next.B - light.B) < seen ? light : next;
    }

    void ShowFight()
    {
        scene.Follow(Cast, isHeld);
        way.Show(FishingScene.IconOf(Cast), Cast.FishDis);
        bool isDangerous = Cast.Strain > 0.7f || Cast is { MawStatus: 3, Strain: > 0.4f };
        bool isWarned = isDangerous && (Fishing.Data.TotalStartTime <= Lessons || Cast.Strain > 0.7f);
        pad.Show(isWarned ? "ID36015" : "ID36014", isWarned);
        if (heard == (Cast.MawStatus, isHeld)) return;
        heard = (Cast.MawStatus, isHeld);
        SoundManager.Instance.StopAllSound();
        SoundManager.Instance.PlaySound($"FishPush{(isHeld ? "Down" : "Up")}{Cast.MawStatus}.mp3");
        Host.Current.Audio.MusicSpeed = paces[Cast.MawStatus - 1];
    }

    void End(string sound)
    {
        (way.Active, heard) = (false, default);
        SoundManager.Instance.StopAllSound();
        SoundManager.Instance.PlaySound(sound);
        pad.Show("ID36016", isResting: true);
    }

    void Land()
    {
        End("fishPassOver.mp3");
        scene.Land();
        After(BeforeResult, () =>
        {
            SoundManager.Instance.PlayBgMusic(Calm);
            UIFishPassView.OnShow(Cast, TakeGoals);
        });
    }

    /// <summary>
    /// Unlocks all rods and areas that the total weight has reached, one after another. Then gets ready for the next cast.
    /// </summary>
    void TakeGoals()
    {
        if (!IsAcitive()) return;
        if (Fishing.TakeGoal() is not { } goal)
        {
            Rest();
            return;
        }
        if (FishModel.IsRod(goal))
        {
            UIFishRewardView.OnShow(FishModel.RodOf(goal), TakeGoals);
            return;
        }
        UITipView.OnShow(I18N.GetText("ID1453"));
        TakeGoals();
    }

    void Lose(bool isSnapped)
    {
        End("fishBreak.mp3");
        scene.Lose(isSnapped);
        After(BeforeResult, () => UIFishReliveView.OnShow(isSnapped, isPaid =>
        {
            if (!IsAcitive()) return;
            if (isPaid)
            {
                Relive();
                return;
            }
            SoundManager.Instance.PlayBgMusic(Calm);
            UIFishFailedView.OnShow(isSnapped, Fishing.GiveUp(), Rest);
        }));
    }

    void Relive()
    {
        scene.Cast();
        After(1, () =>
        {
            scene.Bite(Cast);
            Hook();
        });
    }

    // Leaving

    public override void OnCloseClick() => ContestPages.AskToLeave(Fishing, Close);

    protected override void OnExit()
    {
        SoundManager.Instance.StopAllSound();
        SoundManager.Instance.PlayBgMusic(Calm);
        Cast.FishStatus = FishStatusType.None;
        Fishing.Leave();
    }

    // Pictures

    [PictureScene("fishing-cast")]
    static void Resting(Host host) => FishScenes.Begin(host, static () => OnShow());

    [PictureScene("fishing-aim")]
    static void Aiming(Host host) => At(host, 1, static view => view.Begin());

    /// <summary>The throw, the bite and the start of the fight, for a series of pictures.</summary>
    [PictureScene("fishing-throw")]
    static void Throwing(Host host) => At(host, 1, static view =>
    {
        view.Begin();
        view.After(0.5f, view.Throw);
    });

    [PictureScene("fishing")]
    static void Fierce(Host host) => Fight(host, water: 1, mood: 3, distance: 30, tension: 780);

    [PictureScene("fishing-river")]
    static void Lively(Host host) => Fight(host, water: 2, mood: 2, distance: 62, tension: 420);

    [PictureScene("fishing-lake")]
    static void Tired(Host host) => Fight(host, water: 3, mood: 1, distance: 18, tension: 200);

    [PictureScene("fishing-bay")]
    static void AtTheBay(Host host) => At(host, 4, static _ => { });

    [PictureScene("fishing-guide")]
    static void Guided(Host host) => FishScenes.Begin(host, static () =>
    {
        Fishing.Data.IsShowGuide = false;
        OnShow();
    });

    static void At(Host host, int water, Action<UIFishView> then) => FishScenes.Begin(host, () =>
    {
        (Fishing.Data.MaxAreaNum, Fishing.Data.RodType) = (water, Math.Min(water, FishModel.BestRod));
        Fishing.ChangeAreaId(water);
        OnShow();
        then(UIManager.Instance.GetUIPanle<UIFishView>()!);
    });

    static void Fight(Host host, int water, int mood, float distance, float tension) => At(host, water, view =>
    {
        view.Begin();
        view.Throw();
        view.StopRoutines();
        view.After(0.9f, () =>
        {
            view.Bite();
            view.StopRoutines();
            view.Hook();
            (Cast.MawStatus, Cast.FishDis, Cast.TensionData, Cast.ChangeStatusTime) = (mood, distance, tension, 100);
            // Freezes the fight for the picture.
            view.isGuiding = true;
        });
    });
}
