/*
 * Lets the player pay stars to build the home step by step, in the scenery that belongs to the
 * hall. Refresh moves the controls out of sight and brings the scenery near, then OfferStep shows
 * the next step and slides the controls in. Build takes the payment and lets stars fly, after
 * which BuildPaidStep plays the construction and either offers another step or ends the home with
 * chest, replay and a closing view. The isBusy flag blocks the buttons in between, and OnExit
 * gives the scenery back to the hall.
 */
namespace Tumbletray.Game;

/// <summary>
/// The view in which the player builds the home. The next step is already visible in the room, half transparent, with its price below.
/// Paying builds it. The last step opens the home's chest and replays the whole construction.
/// </summary>
public sealed partial class UIAreUpLvView : UIPanel // alias UIBuildHomeView
{
    const float SlideSeconds = 0.4f, SlideDistance = 700;

    /// <summary>The largest number of stars that fly, however much a step costs.</summary>
    const int MaxStars = 5;

    /// <summary>The step that explains stars, which is shown once, as soon as the player can pay for a step.</summary>
    const int TutorialId = 1100007;

    readonly RectNode top, bottom, marker, unlockNote;
    readonly TextI18N name;
    readonly ProgressBar progress;
    readonly Image chest;
    readonly TopBar balance;
    readonly HomeReplay replay;
    /// <summary>
    /// True from a successful payment until the next step is offered. Build, GoBack and ShowHomes
    /// do nothing meanwhile, so a step can't be paid twice or the view left by its button halfway
    /// through.
    /// </summary>
    bool isBusy;

    public override UILayer UILayer => UILayer.Dialog;

    static HomeModel Model => HomeModel.Instance;

    /// <summary>
    /// Owned by the hall view, so this view can only be used while the hall exists.
    /// </summary>
    static HomeScenery Scenery => UIHallView.Instance!.Scenery;

    static bool CanPayForStep => Model.CanBuild();

    internal PriceButton BuildButton { get; }

    public static void OnShow()
    {
        // The hall's buttons slide out, and back in when this view closes.
        HallHome.Instance?.SlideOut();
        UIManager.Instance.Show<UIBuildHomeView>(onClosed: static () => HallHome.Instance?.SlideIn());
    }

    public UIAreUpLvView() => Children =
    [
        // An invisible button over the whole screen keeps taps away from the hall.
        new Button { Anchor = Anchor.Fill, Tapped = static () => { } },
        replay = new HomeReplay(),
        marker = new Image(EffectSprites.Ring) { Size = new(300), Tint = new(1, 0.95f, 0.6f), LetsTouchesThrough = true }.Repeat(Reactions.Beat),
        top = new RectNode("top")
        {
            Anchor = Anchor.Top,
            Children =
            [
                balance = new TopBar { Offset = TopBar.HallOffset, AlwaysShowsStars = true },
                new Image(Skins.Title)
                {
                    Size = new(700, 130), Offset = new(0, -236),
                    Children = [name = new TextI18N("", TextStyles.OnOrange with { Size = 60 }) { Inset = new(40, 8, 40, 26), Wrap = false }],
                },
                progress = new ProgressBar { Size = new(520, 64), Offset = new(-20, -346) },
                new Button
                {
                    Size = new(150), Offset = new(270, -342), Tapped = ShowRewards,
                    Children = [chest = new Image { Sprite = Things.SpriteOf("chest"), Size = new(140) }],
                },
            ],
        },
        bottom = new RectNode("bottom")
        {
            Anchor = Anchor.Bottom,
            Children =
            [
                BuildButton = new PriceButton(TextId.Build, Build)
                {
                    Name = "BuildBtn", PaidWith = ItemType.Star, Size = new(600, 190), Offset = new(0, 250),
                },
                unlockNote = new Image(Skins.Pill)
                {
                    Size = new(560, 76), Offset = new(0, 96),
                    Children =
                    [
                        new TextI18N(TextId.UnlocksAtLevel, TextStyles.OnBlue with { Size = 42 }, Consts.FirstStarLevel)
                        {
                            Inset = new(30, 0, 30, 5), SmallestSize = 28, Wrap = false,
                        },
                    ],
                },
                new GameButton(Skins.BlueButton, GoBack)
                {
                    ReactsToEscape = true, Size = new(150, 156), Offset = new(-420, 250), Children = [CreatePicture("house")],
                },
                new GameButton(Skins.BlueButton, ShowHomes) { Size = new(150, 156), Offset = new(420, 250), Children = [CreatePicture("album")] },
            ],
        },
    ];

    static Image CreatePicture(string name) => new() { Sprite = Things.SpriteOf(name), Size = new(110), Offset = new(0, 8) };

    protected override void Refresh()
    {
        isBusy = false;
        name.SetText(Model.HomeConfig!.HomeName);
        progress.Show(Model.Data.BuiltSteps, Model.HomeConfig.StepCount);
        // Both groups start outside their places, top upwards and bottom downwards, and OfferStep
        // slides them to 0.
        top.Offset = new(0, SlideDistance);
        bottom.Offset = new(0, -SlideDistance);
        marker.Alpha = 0;
        // Takes 0.36 of the 0.4 seconds before OfferStep, so the scenery has come to rest when the
        // marker's place is measured on the screen.
        Scenery.SetNear(isNear: true, SlideSeconds * 0.9f);
        After(SlideSeconds, OfferStep);
        // The lesson waits 1.2 seconds: the step is offered after 0.4 and the controls arrive at
        // 0.8, so they are in place when it appears.
        if (!TutorialModel.Instance.IsDone(TutorialId) && CanPayForStep)
            After(3 * SlideSeconds, static () => TutorialModel.Instance.ShowStep(TutorialId));
    }

    /// <summary>Shows the next step and its price.</summary>
    void OfferStep()
    {
        isBusy = false;
        // Steps count from 0, so the number of built steps is also the index of the next one: with
        // 4 built, step 4 is the fifth.
        int step = Model.Data.BuiltSteps;
        Scenery.IsBuilding = true;
        Scenery.Home!.Show(built: step, showsNext: true);
        // Without a next step there is no price, and the button shows 0.
        BuildButton.Price = Model.NextPrice ?? 0;
        // The first levels bring no stars, so this says at which level they begin.
        unlockNote.Active = UserModel.Instance.CurLevel < Consts.FirstStarLevel && !CanPayForStep;
        // The step's place is known on the screen, while the marker is placed in this view's
        // coordinates, hence the conversion.
        marker.Offset = FromScreen(Scenery.Home.ScreenPositionOf(step));
        marker.FadeTo(1, 0.3f).From(0);
        top.OffsetToY(0, SlideSeconds, Ease.OutBack);
        bottom.OffsetToY(0, SlideSeconds, Ease.OutBack);
    }

    void Build()
    {
        if (isBusy) return;
        // Read before paying, because the sound, the construction and the progress bar all refer
        // to the step that is being bought.
        int step = Model.Data.BuiltSteps;
        string sound = HomeTables.Instance.GetSteps(Model.Data.CurHomeId)![step].Audio;
        // One star flies for each star of the price, up to the limit: a price of 3 sends 3, a
        // price of 8 sends 5.
        int stars = (int)Math.Min(BuildButton.Price, MaxStars);
        // When the payment fails nothing is built. The view gives way to the one that leads to a
        // level where stars can be won.
        if (!Model.TryBuild())
        {
            OnCloseClick();
            UIBeforeLevel.OnShowForStars();
            return;
        }
        isBusy = true;
        marker.FadeTo(0, 0.2f);
        bottom.OffsetToY(-SlideDistance, SlideSeconds, Ease.InBack);
        var position = marker.Offset;
        // The construction starts only when the stars have arrived. The marker serves as their
        // target, so it fades but stays in its place.
        BuildSparkles.FlyStars(stars, gap: 0.12f, balance.StarIcon, marker, () => Run(BuildPaidStep(step, sound, position)));
    }

    /// <summary>
    /// Plays everything that follows a payment, in order. The payment is already made, so this only
    /// shows its result and decides what comes next.
    /// </summary>
    IEnumerator<Wait> BuildPaidStep(int step, string sound, Vector2 position)
    {
        yield return Wait.For(Scenery.Build(step, sound, this, position));
        BuildSparkles.FlySparks(marker, progress, () =>
        {
            progress.Show(done: step + 1, Model.HomeConfig!.StepCount, seconds: 0.5f);
            chest.Pulse();
        });
        // Counted from the moment the sparks set off, so it must cover their flight and the 0.5
        // seconds in which the bar fills. A shorter wait could offer the next step while the bar
        // is still moving.
        const float progressSeconds = 1.4f;
        yield return progressSeconds;
        if (!Model.IsHomeBuilt())
        {
            // Also clears isBusy, so the buttons work again. After the last step it stays set
            // through chest and replay, until Refresh resets it at the next showing.
            OfferStep();
            yield break;
        }
        top.OffsetToY(SlideDistance, SlideSeconds, Ease.InBack);
        yield return SlideSeconds;
        // Carries the news from the reward view's callback to this routine, which waits for it so
        // that the replay doesn't run behind the rewards.
        bool isRewardViewClosed = false;
        Model.OpenChest(onClosed: () => isRewardViewClosed = true);
        yield return Wait.Until(() => isRewardViewClosed);
        yield return Wait.For(replay.Play(Scenery.Home!, Model.Data.CurHomeId));
        // Closed before the next view opens, so that the scenery and the hall's buttons are on
        // their way back behind it.
        OnCloseClick();
        if (Model.IsLastHome) UIHomesCompleteView.OnShow();
        else UINextHomeView.OnShow();
    }

    /// <summary>Closes the view, unless something is being built.</summary>
    void GoBack()
    {
        if (!isBusy) OnCloseClick();
    }

    void ShowHomes()
    {
        if (!isBusy) UIHomesView.OnShow();
    }

    /// <summary>
    /// The rewards and their amounts are two lists in the home's configuration, paired here for the
    /// tooltip.
    /// </summary>
    void ShowRewards() => RewardTooltip.OnShow(chest, ItemAmount.Pair(Model.HomeConfig!.RewardsList, Model.HomeConfig.RewardsCount));

    /// <summary>
    /// Undoes what Refresh and OfferStep did to the shared scenery: it moves away again, leaves
    /// building mode and shows the built steps without the offered one.
    /// </summary>
    protected override void OnExit()
    {
        Scenery.SetNear(isNear: false, SlideSeconds);
        Scenery.IsBuilding = false;
        Scenery.ShowBuiltSteps();
    }
}
