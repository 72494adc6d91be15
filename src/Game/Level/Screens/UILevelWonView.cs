namespace Tumbletray.Game;

/// <summary>The earnings of a won level. They are already granted.</summary>
/// <param name="HasLife">Whether the player got back the life that the level had cost.</param>
/// <param name="Cards">What features, such as events, add to the win screen.</param>
public readonly record struct LevelPrize(bool HasLife, int Stars, IReadOnlyList<WinCard>? Cards = null);

/// <summary>The win screen: a star comes down, the earnings are shown, and a single tap leads on.</summary>
public sealed partial class UIPassLevel : UIPopUp // alias UILevelWonView
{
    const float StarY = 516, FallSeconds = 0.34f, CardsWidth = 830, CardGap = 28;

    /// <summary>The number of cards that fit in one row. More cards stand in two rows, and the panel grows downward.</summary>
    const int MaxPerRow = 4;

    LevelPrize prize;
    RectNode[] cards = [];
    readonly RectNode bursts, panelFrame, rows;
    readonly Image rays, star;
    readonly PopUpPanel panel;
    readonly Label coinText;

    /// <summary>The number of coins that the player gets for watching a video.</summary>
    int videoCoins;

    internal Button ContinueButton { get; }

    internal Button AdButton { get; }

    protected override bool ReplaysEntrance => true;

    internal static void OnShow(LevelPrize prize) => UIManager.Instance.Show<UILevelWonView>(view => view.prize = prize);

    public UIPassLevel() => Children =
    [
        SceneryBackground("party"),
        rays = new Image(EffectSprites.Rays) { Offset = new(0, StarY - 60), Size = new(1900), Tint = Festival.BeamColour }
            .Repeat(Reactions.Turn),
        panelFrame = new RectNode("panel")
        {
            Children =
            [
                panel = new PopUpPanel(TextId.WellDone)
                {
                    Content =
                    [
                        rows = new Stack { Anchor = Anchor.Top, Vertical = true, Gap = CardGap },
                        new Stack
                        {
                            Anchor = Anchor.Bottom, Offset = new(0, 130), Gap = 30,
                            Children =
                            [
                                AdButton = new GameButton(Skins.PurpleButton, OnAdTapped)
                                {
                                    Size = new(290, 190),
                                    Children =
                                    [
                                        new Image { Sprite = Things.SpriteOf("coin"), Size = new(116), Offset = new(-58, 26) },
                                        coinText = new Label("", TextStyles.OnPurple with { Size = 56 }) { Offset = new(-58, -30) },
                                        new Image { Sprite = Things.SpriteOf("video"), Size = new(112), Offset = new(64, 12) },
                                    ],
                                },
                                ContinueButton = new TextButton(TextId.Continue, OnContinueTapped) { Size = new(500, 190) },
                            ],
                        },
                    ],
                },
            ],
        },
        star = new Image { Sprite = Things.SpriteOf("star_front"), Size = new(460), Offset = new(0, StarY), ExtendsBeyondScreen = true },
        bursts = new RectNode("burst") { Offset = new(0, StarY - 120) },
    ];

    protected override void Refresh()
    {
        AdButton.Active = LevelVideos.IsOffered(ScheduleNode.ps_v_sucReward)
            && int.TryParse(ADManager.Instance.ValueOf(ScheduleNode.ps_v_sucReward, "coin"), out videoCoins);
        coinText.Text = $"+{I18N.FormatNumber(videoCoins)}";
        cards = [.. CreateCards()];
        bool isOneRow = cards.Length <= MaxPerRow;
        rows.Children = [.. cards.Chunk(isOneRow ? MaxPerRow : (cards.Length + 1) / 2).Select(static row => new Stack { Gap = CardGap, Children = [.. row] })];
        float extraHeight = isOneRow ? 0 : 140;
        rows.Scale = new(MathF.Min(isOneRow ? 1 : 0.87f, CardsWidth / rows.Area.Width));
        rows.Offset = new(0, -180 - extraHeight / 2);
        panel.Size = new(900, 810 + extraHeight);
        panel.Offset = new(0, -235 - extraHeight / 2);
        bursts.DestroyChildren();
        SetVisible(true);
        foreach (var part in (Node[])[rays, panel, star, AdButton, ContinueButton, .. cards]) part.Scale = Vector3.Zero;
        StopRoutines();
        Run(Celebrate());
    }

    IEnumerable<RectNode> CreateCards()
    {
        // A won level costs no life. The tick says that it was kept.
        if (prize.HasLife) yield return CreateCard(Skins.Card, "heart", new Image { Sprite = Things.SpriteOf("tick"), Size = new(84) });
        if (prize.Stars > 0) yield return CreateCard(Skins.Card, "star", CreateNumber($"+{prize.Stars}"));
        foreach (var (picture, text) in prize.Cards ?? []) yield return CreateCard(Skins.Card, picture, CreateNumber(text));
        // Leave the progress out if an earlier chest still waits in the hall.
        if (UserModel.Instance.CurLevel <= ReachedLevel.Instance.Data.NextChestLevel) yield return CreateCard(Skins.BlueCard, "chest", CreateChestProgress());

        static Label CreateNumber(string text) => new(text, TextStyles.OnScene with { Size = 76 }) { Size = new(208, 100), Wrap = false, SmallestSize = 34 };
    }

    IEnumerator<Wait> Celebrate()
    {
        SoundManager.Instance.PlaySound("SpecialPowerup26.mp3");
        Appear(rays, 0.6f);
        yield return 0.25f;
        // The view has faded in by now.
        CoversScreen = true;

        // The star falls down and lands with a bump.
        star.ScaleTo(1, FallSeconds, Ease.InQuad).From(3.2f);
        star.FadeTo(1, FallSeconds / 2).From(0);
        star.TurnTo(0, FallSeconds, Ease.InQuad).From(-50);
        yield return FallSeconds;
        Burst(ParticleEffects.Wave);
        Burst(ParticleEffects.Puff);
        Burst(ParticleEffects.Popper);
        SoundManager.Instance.PlaySound("win.mp3");
        new Sequence()
            .Append(star.ScaleTo(new Vector3(1.25f, 0.78f, 1), 0.07f))
            .Append(star.ScaleTo(new Vector3(0.92f, 1.1f, 1), 0.11f, Ease.InOutSine))
            .Append(star.ScaleTo(1, 0.16f, Ease.OutBack));
        new Sequence().Append(panelFrame.OffsetToY(-34, 0.07f)).Append(panelFrame.OffsetToY(0, 0.3f, Ease.OutElastic));
        Appear(panel, 0.3f);
        yield return 0.15f;

        foreach (var card in cards)
        {
            Appear(card, 0.28f);
            SoundManager.Instance.PlaySound("pop.mp3");
            yield return 0.12f;
        }
        Appear(ContinueButton, 0.3f);
        Appear(AdButton, 0.3f, delay: 0.1f);
        Burst(ParticleEffects.Confetti, height: 1300 - StarY);
    }

    static void Appear(Node part, float seconds, float delay = 0) => part.ScaleTo(1, seconds, Ease.OutBack).Delay(delay);

    /// <param name="height">The height above the star.</param>
    void Burst(ParticleSettings settings, float height = 0) => bursts.Add(new RectNode { Offset = new(0, height), Components = [new Particles(settings)] });

    /// <summary>Opens the chest if this win has filled it, and goes on: in the first levels to the next level, later to the hall.</summary>
    void OnContinueTapped()
    {
        bool hasFilledChest = UserModel.Instance.CurLevel == ReachedLevel.Instance.Data.NextChestLevel;
        if (!hasFilledChest)
        {
            Continue();
            return;
        }
        LevelChest.Claim(() =>
        {
            // The chest was opened in front of the same scenery. Keep the win screen from showing up again.
            SetVisible(false);
            Continue();
        });
    }

    void SetVisible(bool isVisible)
    {
        foreach (var part in (Node[])[rays, panelFrame, star, bursts]) part.Active = isVisible;
    }

    void Continue()
    {
        if (UserModel.Instance.CurLevel <= Consts.FirstStarLevel && RunningLevel.Enter(ChangeReason.PlayGameCost, OnCloseClick)) return;
        PlayFeatureSteps(LevelMoment.AdBreak, Leave);
    }

    /// <summary>Adds coins to the earnings, for a video.</summary>
    void OnAdTapped() => LevelVideos.Show(ScheduleNode.ps_v_sucReward, () =>
    {
        UIFlyRewardView.AddReward(RewardFlight.Grant(ItemType.Coin, videoCoins, ChangeReason.PassLevel));
        Leave();
    });

    void Leave() => PlayFeatureSteps(LevelMoment.Leaving, GoToHall);

    /// <summary>Shows the views that features have for a moment of a level, then goes on.</summary>
    internal static void PlayFeatureSteps(LevelMoment moment, Action next)
    {
        var queue = new AsyncQueue { complete = next };
        foreach (var feature in Participants.All<ILevelSteps>()) Guarded.Run("level", () => feature.AddSteps(moment, queue));
        queue.Start();
    }

    void GoToHall()
    {
        // This has to happen before the hall appears, so that its counter waits for the stars.
        if (prize.Stars > 0) UIFlyRewardView.AddReward(RewardFlight.Launch(ItemType.Star, prize.Stars));
        UITransitionView.GoToHall(OnCloseClick);
    }

    static Image CreateCard(Sprite skin, string picture, RectNode below)
    {
        below.Offset = new(0, -80);
        return new(skin)
        {
            Size = new(240, 272), Children = [new Image { Sprite = Things.SpriteOf(picture), Size = new(172), Offset = new(0, 34) }, below],
        };
    }

    /// <summary>Creates a bar with the progress toward the next chest. It grows by this level once the card has appeared.</summary>
    static ProgressBar CreateChestProgress()
    {
        const int levels = ReachedLevel.LevelsForAChest;
        int reached = ReachedLevel.Instance.LevelsTowardChest;
        var bar = new ProgressBar { Size = new(196, 52) };
        bar.Show(reached - 1, levels);
        bar.After(1.6f, () => bar.Show(reached, levels, seconds: 0.5f));
        return bar;
    }
}
