namespace Tumbletray.Game;

/// <summary>The page of the seed's path up a beanstalk, seen from the leaf on which the seed stands.</summary>
public sealed partial class UISeedView : UIPage
{
    const string WinsLiftTheSeed = "ID35601", ArrivedAtTheTop = "ID35605", BlownDown = "ID35604";

    readonly StepPath path;
    readonly PlayButton nextButton;
    readonly RectNode speechLayer, summit;
    bool isIntroduction, isRoundOver, isOpenedByPlayer;

    static SeedModel Model => SeedModel.Instance;

    /// <summary>The last step, where the chest stands.</summary>
    static int TopStep => Model.TopStep;

    /// <param name="onClosed">Called when the page closes. Null if the player has opened the page, which then has a button to play on.</param>
    /// <param name="isIntroduction">Whether this is the introduction, which shows the whole path.</param>
    /// <param name="isRoundOver">Whether the round is over.</param>
    public static void OnShow(Action? onClosed = null, bool isIntroduction = false, bool isRoundOver = false) =>
        UIManager.Instance.Show<UISeedView>(view =>
        {
            view.isIntroduction = isIntroduction;
            view.isRoundOver = isRoundOver;
            view.isOpenedByPlayer = onClosed is null;
        }, onClosed);

    public UISeedView() : base("seedpath", 0x57B531, SeedModel.Beanstalk, secondsLeft: null, ShowHelp)
    {
        // The page has a countdown of its own, which stays at 0 after the end even if the next round has begun.
        Add(new CountdownClock(() => isRoundOver ? 0 : Model.RoundSecondsLeft) { Anchor = Anchor.TopLeft, Offset = new(172, -86) });
        Content =
        [
            new Button { Anchor = Anchor.Fill, Tapped = () => path!.SpeedUp() },
            path = new StepPath(BeanStalk.Plan, Scenery, BeanStalk.SeedlingSprite, height: 540, goal: summit = CreateSummit())
            {
                // The chest at the top is a node of its own.
                RewardsAt = static step => Model.IsRewarded(step) || step == TopStep ? [] : Model.RewardsAt(step),
                AreRewardsTaken = static step => step != TopStep && Model.IsRewarded(step),
            },
            speechLayer = new RectNode("speech") { Anchor = Anchor.Bottom, Offset = new(0, 390) },
            nextButton = new PlayButton(this, () => OffersLevel) { Anchor = Anchor.Bottom, Size = new(560, 180), Offset = new(0, 190) },
        ];
        this.EachSecond(() =>
        {
            bool isWaitingForPlayer = IsOpen && nextButton.Active && OffersLevel;
            if (isWaitingForPlayer && Model.RoundSecondsLeft < 1) Model.ShowEnd();
        });
    }

    static void ShowHelp() => UIPictureHelpView.OnShow(
        SeedModel.Beanstalk,
        ("garden", SeedModel.SeedPicture, "ID35601"), // Win levels in a row and the seed climbs from leaf to leaf!
        ("clouds", "chest_open_gold", "ID35602"), // The reward on a leaf is yours once the seed gets there.
        ("garden", "leaf", "ID35603")); // Lose a level, and it sails back down to the garden.

    /// <summary>Creates the chest on its cloud at the top.</summary>
    RectNode CreateSummit() => new("summit")
    {
        Children =
        [
            new Image(EffectSprites.Glow) { Size = new(760), Tint = new(1, 0.96f, 0.6f, 0.8f) },
            new Image { Sprite = Things.LargeSpriteOf("chest_open_gold"), Size = new(340), Offset = new(0, 30) },
            new Image { Sprite = Things.LargeSpriteOf("cloud"), Size = new(330), Offset = new(-160, -130) },
            new Image { Sprite = Things.LargeSpriteOf("cloud"), Size = new(350), Offset = new(150, -136), Scale = new(-1, 1, 1) },
            new Image { Sprite = Things.LargeSpriteOf("cloud"), Size = new(260), Offset = new(0, -176) },
            new RectNode { Components = [new Particles(AmbientParticles.Twinkle with { EmitterSize = new(420, 240), Rate = 5, Burst = 8 })] },
            new Button { Size = new(420, 380), Tapped = ShowChest },
        ],
    };

    void ShowChest() => RewardTooltip.OnShow(summit, Model.RewardsAt(TopStep));

    protected override void Refresh()
    {
        path.LastStep = TopStep;
        speechLayer.DestroyChildren();
        nextButton.Active = false;
        var news = Model.TakeNews();
        path.StandOn(news.From);
        // Levels won while the introduction waited for its turn already count. The seed then climbs at once, without the tour.
        if (isIntroduction && news.To == 0)
        {
            path.Tour(() => Arrive(news.Rewards));
            return;
        }
        if (news.From == news.To)
        {
            Arrive(news.Rewards);
            return;
        }
        path.PrepareWalk(news.From, news.To);
        if (news.To < news.From) After(0.4f, () => SoundManager.Instance.PlaySound("whoosh.mp3"));
        After(0.4f, () => path.Walk(news.From, news.To, () => Arrive(news.Rewards, hasFallen: news.To < news.From)));
    }

    /// <summary>Called when the seed has reached its step. Shows the rewards, then how to go on.</summary>
    void Arrive(IReadOnlyList<RewardFlight> rewards, bool hasFallen = false)
    {
        bool isTop = Model.Step > 0 && Model.Step >= path.LastStep;
        SoundManager.Instance.PlaySound(hasFallen ? "land.mp3" : "pop.mp3");
        if (isTop)
        {
            ShowSpeech(ArrivedAtTheTop);
            Add(new RectNode { Anchor = Anchor.Top, Components = [new Particles(ParticleEffects.Confetti)] }).Destroy(delay: 6);
        }
        else if (hasFallen)
        {
            // After the event, don't say that the seed will climb up again.
            if (!isRoundOver) ShowSpeech(BlownDown);
        }
        else if (isIntroduction) ShowSpeech(WinsLiftTheSeed);
        if (rewards.Count > 0) UIRewardBoxView.OnShow(rewards, ShowNextButton, UIRewardBoxView.ChestNumberOf(isTop ? "chest_gold" : "chest_green"));
        else ShowNextButton();
    }

    /// <summary>Whether the button starts the next level. At the top there is nothing more to win.</summary>
    bool OffersLevel => isOpenedByPlayer && !isRoundOver && Model.CanClimb;

    void ShowNextButton()
    {
        nextButton.Active = true;
        nextButton.ScaleTo(1, 0.25f, Ease.OutBack).From(0.4f);
    }

    void ShowSpeech(string textId)
    {
        var bubble = speechLayer.Add(new Image(Skins.Bubble)
        {
            Size = new(820, 150),
            Children = [new TextI18N(textId, TextStyles.OnPanel with { Size = 42 }) { Inset = new(36, 12, 36, 16) }],
        });
        bubble.ScaleTo(1, 0.25f, Ease.OutBack).From(0.3f);
    }

    /// <summary>Closes the page. While the seed is moving, only speeds it up instead.</summary>
    public override void OnCloseClick()
    {
        if (path.IsMoving) path.SpeedUp();
        else Close();
    }
}
