namespace Tumbletray.Game;

/// <summary>
/// The page of a makeover. It shows a home with all parts that can be built now, and the player chooses one and pays in stars. The chests
/// along the progress bar contain rewards, and a complete home is followed by the next.
/// </summary>
public sealed partial class UIHomeClothView : UIPanel // alias UIMakeoverView
{
    const float BarWidth = 860, SlideSeconds = 0.4f, SlideDistance = 620;

    /// <summary>The drawing order of the home and of everything in front of it, between this layer and the dialogs.</summary>
    const int HomeOrder = 31, FrontOrder = 33;

    /// <summary>The distance to the player's own home. Without it, each home's cameras would also show the other home.</summary>
    const float HomeDistance = 20_000;

    /// <summary>The radius of the ring around a part that can be built.</summary>
    const float RingRadius = 86;

    readonly RectNode background, homeFrame, front, top, offers, chests;
    readonly TextI18N name, loadingText;
    readonly Label stars;
    readonly Slider bar;
    readonly HomeReplay replay;
    Home? home;
    RectNode? sky;
    int homeId;
    bool isBusy;

    public override UILayer UILayer => UILayer.Start;

    static MakeoverModel Model => MakeoverModel.Instance;

    internal IEnumerable<GameButton> BuildButtons => offers.Descendants<GameButton>();

    internal bool IsBusy => isBusy || home is null;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIMakeoverView>(onClosed: onClosed);

    public UIHomeClothView()
    {
        SoundManager.PlaySceneryMusic(this, "makeover");
        Children =
        [
            background = new RectNode("background") { Anchor = Anchor.Fill, Touchable = true, Children = [new Sky()] },
            homeFrame = new RectNode("home") { Scale = new(UnitsPerWorld), Offset = new(0, -HomeDistance) },
            front = new RectNode("front")
            {
                Anchor = Anchor.Fill, Order = FrontOrder,
                Children =
                [
                    replay = new HomeReplay(),
                    loadingText = new TextI18N(TextId.Loading, TextStyles.OnScene with { Size = 56 }) { Size = new(900, 160) },
                    offers = new RectNode("offers"),
                    top = new RectNode("top")
                    {
                        Anchor = Anchor.Top,
                        Children =
                        [
                            new Image(Skins.Title)
                            {
                                Size = new(700, 130), Offset = new(0, -236),
                                Children = [name = new TextI18N(TextId.HomeMakeover, TextStyles.OnOrange with { Size = 60 }) { Inset = new(40, 8, 40, 26), Wrap = false }],
                            },
                            bar = new Slider(Skins.Track, Skins.Bar) { Size = new(BarWidth, 58), Offset = new(0, -382) },
                            chests = new RectNode("chests") { Size = new(BarWidth, 58), Offset = new(0, -382) },
                            new CountdownClock(static () => Model.SecondsLeft) { Offset = new(-366, -86) },
                            new Image(Skins.Pill)
                            {
                                Size = new(230, 76), Offset = new(0, -86),
                                Children =
                                [
                                    new Image { Sprite = Things.SpriteOf("buildstar"), Anchor = Anchor.Left, Size = new(116), Offset = new(6, 4) },
                                    stars = new Label("", TextStyles.OnBlue with { Size = 48 }) { Inset = new(60, 0, 10, 3) },
                                ],
                            },
                            new HelpButton(UIHonmeClothTipView.OnShow) { Anchor = Anchor.Centre, Offset = new(318, -86) },
                            new CrossButton(GoBack) { Anchor = Anchor.Centre, Offset = new(450, -86) },
                        ],
                    },
                ],
            },
        ];
        this.KeepUpdated(() => stars.Text = $"{Model.Data.CurStars}", EventEnum.UpdateHomeStar);
    }

    protected override void Refresh()
    {
        isBusy = false;
        top.Offset = Vector2.Zero;
        Model.GrantEarnedRewards();
        // If the current home is complete, the next one takes its place.
        bool isNew = Model.TryMoveToNextHome();
        ShowHeader();
        if (home is null || homeId != Model.Data.CurHomeId)
        {
            LoadHome(isNew);
            return;
        }
        CoversScreen = true;
        ShowHomeAndOffers();
    }

    void ShowHeader()
    {
        name.SetText(Model.HomeConfig?.HomeName ?? TextId.HomeMakeover);
        ShowProgress();
        chests.Children = [.. Model.RewardsIn(Model.Data.CurHomeId).Select(CreateChest)];
    }

    void ShowProgress(float seconds = 0)
    {
        float fraction = (float)Model.Data.BuiltSteps / Model.StepCount;
        if (seconds > 0) this.TweenNumber(bar.Value, fraction, seconds, value => bar.Value = value, Ease.OutQuad);
        else bar.Value = fraction;
    }

    /// <summary>Creates the chest of a reward at its position on the progress bar. A tap shows the contents.</summary>
    GameButton CreateChest(AcitityRewardState reward)
    {
        string closedChest = UIRewardBoxView.ChestModelOf(MakeoverModel.ChestNumberOf(reward));
        var chest = new GameButton { Size = new(140), Anchor = Anchor.At(Model.PositionOnBar(reward), 0.5f), Offset = new(0, 6) };
        // The picture of an open "chest_blue" is "chest_open_blue".
        chest.Add(new Image { Sprite = Things.SpriteOf(reward.IsRecived ? closedChest.Replace("chest", "chest_open") : closedChest), Size = new(136) });
        if (reward.IsRecived) chest.Add(new Image { Sprite = Things.SpriteOf("tick"), Size = new(64), Offset = new(34, -30) });
        chest.Tapped = () => RewardTooltip.OnShow(chest, MakeoverModel.RewardsOf(reward));
        return chest;
    }

    void LoadHome(bool isNew)
    {
        home?.Destroy();
        home = null;
        offers.DestroyChildren();
        loadingText.Active = true;
        int requestedId = Model.Data.CurHomeId;
        MakeoverLoader.Instance.Load(requestedId, loaded =>
        {
            if (IsDestroyed || home is not null || requestedId != Model.Data.CurHomeId) return;
            loadingText.Active = false;
            home = loaded;
            homeId = requestedId;
            // Loads the next home in advance.
            Model.Preload();
            sky?.Destroy();
            sky = loaded.Sky is { } newSky ? background.Add(newSky) : null;
            loaded.Order = HomeOrder;
            loaded.Shift = new(0, -130);
            homeFrame.Add(loaded);
            // The player may have left meanwhile. Then the home is shown on the next visit.
            if (!IsOpen) return;
            CoversScreen = true;
            if (isNew)
            {
                SoundManager.Instance.PlaySound("appear_2.mp3");
                Burst(ParticleEffects.Confetti, new(0, 300));
            }
            ShowHomeAndOffers();
        });
    }

    /// <summary>Shows the home as it is, tells its story the first time, and offers the next parts.</summary>
    void ShowHomeAndOffers()
    {
        ShowHome();
        if (Model.Data.IsShowDialog || Model.Data.BuiltSteps > 0)
        {
            OfferParts();
            return;
        }
        offers.DestroyChildren();
        UIStoryView.OnShow(Model.Makeover!.Story, SpeakerOf(isHappy: false), isHappy: false, () =>
        {
            Model.MarkStoryAsTold();
            OfferParts();
        });
    }

    static string SpeakerOf(bool isHappy)
    {
        // The only home that is repaired in stages is Captain Otto's boat.
        if (!Model.IsStaged) return "homeowner";
        return isHappy ? "otto_captain" : "otto";
    }

    void ShowHome()
    {
        var config = Model.HomeConfig!;
        int partCount = Model.Data.CurHomeALLClothPart.Count;
        for (int i = 0; i < partCount; i++) home!.ShowPart(i, Model.StageOf(i + 1));
        if (!Model.IsStaged) return;
        // The surroundings and the owner come after the parts in the home's list.
        home!.ShowPart(partCount, Model.Data.CurHomeStage >= config.BgStage ? 1 : 0);
        home.ShowPart(partCount + 1, Model.Data.CurHomeStage >= config.RoleStage ? 1 : 0);
    }

    /// <summary>
    /// Shows the prices of the available parts in a row below the home. A line of dots leads from each price to its part, and both can be
    /// tapped.
    /// </summary>
    void OfferParts()
    {
        const float priceDistance = 300;
        isBusy = false;
        offers.DestroyChildren();
        if (home is null || Model.IsComplete) return;
        float priceY = 270 - front.Height / 2;
        // The prices are in the same order as their parts, so that the lines don't cross.
        var choices = ChoicesFromLeft(home);
        for (int i = 0; i < choices.Length; i++)
        {
            var (part, position) = choices[i];
            if (!Model.IsStaged) home.ShowPreview(part - 1);
            var pricePosition = new Vector2((i - (choices.Length - 1) / 2f) * priceDistance, priceY);
            AddDots(pricePosition, position);
            offers.Add(new Button
            {
                Offset = position, Size = new(2 * RingRadius), Tapped = () => OnBuildTapped(part),
                Children = [new Image(EffectSprites.Ring) { Size = new(2 * RingRadius), LetsTouchesThrough = true }.Repeat(Reactions.Beat)],
            });
            offers.Add(CreatePrice(part, pricePosition)).ScaleTo(1, 0.35f, Ease.OutBack).From(0);
        }
    }

    /// <summary>
    /// Returns the parts that can be built now, with the positions of their rings. Rings that would overlap move apart, so that it is clear
    /// which part a tap means.
    /// </summary>
    (int Part, Vector2 Position)[] ChoicesFromLeft(Home home)
    {
        const float diameter = 2 * RingRadius;
        // The first variant of a part marks its place in all stages.
        var choices = Model.Choices.Select(part => (Part: part, Position: FromScreen(home.ScreenPositionOf(home.Parts[part - 1][0]))))
            .OrderBy(static choice => choice.Position.X).ToArray();
        for (int i = 1; i < choices.Length; i++)
        {
            Vector2 left = choices[i - 1].Position, right = choices[i].Position;
            if (Vector2.Distance(left, right) >= diameter) continue;
            float neededX = MathF.Sqrt(diameter * diameter - MathF.Pow(right.Y - left.Y, 2));
            float shift = (neededX - right.X + left.X) / 2;
            choices[i - 1].Position.X = left.X - shift;
            choices[i].Position.X = right.X + shift;
        }
        return choices;
    }

    /// <summary>Adds a line of dots from a price to the ring around its part.</summary>
    void AddDots(Vector2 from, Vector2 to)
    {
        const float size = 20, interval = 44, firstDistance = 110;
        var line = to - from;
        var dots = offers.Add(new RectNode("dots"));
        for (float distance = firstDistance; distance < line.Length() - RingRadius; distance += interval)
            dots.Add(new Image(EffectSprites.Disc) { Size = new(size), Offset = from + Vector2.Normalize(line) * distance, LetsTouchesThrough = true });
        dots.FadeTo(0.9f, 0.5f).From(0);
    }

    GameButton CreatePrice(int part, Vector2 position) => new(Skins.GreenButton, () => OnBuildTapped(part))
    {
        Offset = position, Size = new(270, 160),
        Children =
        [
            new Stack
            {
                Gap = 10, Offset = new(0, 9),
                Children =
                [
                    new Image { Sprite = Things.SpriteOf("buildstar"), Size = new(100) },
                    new Label($"{Model.PriceOf(part)}", TextStyles.OnGreen with { Size = 66 }),
                ],
            },
        ],
    };

    void OnBuildTapped(int part)
    {
        if (isBusy || home is null) return;
        int stage = Model.Data.CurHomeStage;
        if (!Model.TryBuild(part))
        {
            if (Model.SecondsLeft < 1)
            {
                UIToast.OnShow(I18N.GetText(TextId.EventIsOver));
                return;
            }
            // Pop-ups that the hall hasn't shown yet come on the next visit.
            HallHome.Instance?.ClearNews();
            Close();
            UIBeforeLevel.OnShowForStars();
            return;
        }
        isBusy = true;
        Run(Build(part, stage));
    }

    /// <param name="part">The position of the part that was paid for, from 1.</param>
    /// <param name="stage">The home's stage in which it was paid for. The next one may have begun since.</param>
    IEnumerator<Wait> Build(int part, int stage)
    {
        foreach (var offer in offers.Children.OfType<RectNode>()) offer.FadeTo(0, 0.2f);
        top.OffsetToY(SlideDistance, SlideSeconds, Ease.InBack);
        yield return 0.25f;
        var partConfig = MakeoverTables.Instance.FindPart(homeId, part)!;
        SoundManager.Instance.PlaySound(partConfig.Audio);
        home!.Build(part - 1, Model.StageOf(part));
        // Dust and confetti fly where the part is in its final look.
        var position = FromScreen(home.ScreenPositionOf(home.Parts[part - 1][^1]));
        yield return HomeStep.BuildSeconds * 0.8f;
        Burst(ParticleEffects.Puff, position);
        var burst = Burst(ParticleEffects.Popper, position);
        SoundManager.Instance.PlaySound("fangzhi.mp3");
        home.Cheer();
        if (Model.IsStaged && Model.Data.CurHomeStage > stage)
            foreach (int surrounding in SurroundingChangesOf(Model.Data.CurHomeStage)) home.Build(surrounding, variant: 1);
        top.OffsetToY(0, SlideSeconds, Ease.OutBack);
        yield return SlideSeconds;
        BuildSparkles.FlySparks(burst, bar, () => ShowProgress(seconds: 0.5f));
        yield return 1.5f;
        if (partConfig.DialogId != "" && partConfig.DialogStage == stage)
        {
            // Pifu is the speaker's look: 1 after the makeover, when the owner is happy.
            bool isDialogOver = false, isHappy = partConfig.Pifu == 1;
            UIStoryView.OnShow([partConfig.DialogId], SpeakerOf(isHappy), isHappy, () => isDialogOver = true);
            yield return Wait.Until(() => isDialogOver);
        }
        if (Model.TakeUnseenRewards(out int chest) is { Count: > 0 } rewards)
        {
            bool isChestViewClosed = false;
            UIRewardBoxView.OnShow(rewards, () => isChestViewClosed = true, chest);
            yield return Wait.Until(() => isChestViewClosed);
        }
        if (!Model.IsHomeBuilt())
        {
            ShowHeader();
            OfferParts();
            yield break;
        }
        yield return Wait.For(replay.Play(home, TasksWithSurroundings()));
        ShowHome();
        if (Model.IsLastHome) Close();
        else Refresh();
    }

    /// <summary>All work done in this home, including the changes around it.</summary>
    IEnumerable<BuildTask> TasksWithSurroundings()
    {
        int stage = 1;
        foreach (var task in Model.BuildTasks)
        {
            // In a staged home, each stage gives a part its next variant.
            if (Model.IsStaged && task.Variant > stage)
            {
                stage = task.Variant;
                foreach (int surrounding in SurroundingChangesOf(stage)) yield return new(surrounding, Variant: 1, Sound: "");
            }
            yield return task;
        }
    }

    /// <summary>
    /// Returns what else changes when a stage begins: the surroundings or the owner. Both come after the parts in the home's list.
    /// </summary>
    static IEnumerable<int> SurroundingChangesOf(int stage)
    {
        int partCount = Model.Data.CurHomeALLClothPart.Count;
        if (stage == Model.HomeConfig!.BgStage) yield return partCount;
        if (stage == Model.HomeConfig.RoleStage) yield return partCount + 1;
    }

    RectNode Burst(ParticleSettings settings, Vector2 position)
    {
        var burst = front.Add(new RectNode { Offset = position, Components = [new Particles(settings)] });
        burst.Destroy(delay: 5);
        return burst;
    }

    /// <summary>Closes the page, unless something is being built.</summary>
    void GoBack()
    {
        if (!isBusy) OnCloseClick();
    }
}
