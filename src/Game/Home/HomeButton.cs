namespace Tumbletray.Game;

/// <summary>The hall's button for the home. It opens the next step to build, the chest of a complete home, or the next home.</summary>
sealed class HomeButton : GameButton
{
    /// <summary>If players have enough stars for this many steps, a hand reminds them of the button.</summary>
    const int ReminderSteps = 3;

    readonly Image shine, picture, loadingArrow, strip;
    readonly TapHand hand;
    readonly TextI18N stripText;
    readonly ProgressBar progress;
    bool isLoading;

    public HomeButton() : base(Skins.OrangeButton, Open)
    {
        Size = new(176, 184);
        Children =
        [
            shine = new Image(EffectSprites.Glow) { Size = new(300), Offset = new(0, 16), Tint = new(1, 0.95f, 0.6f), Active = false }.Repeat(Reactions.Beat),
            picture = new Image { Size = new(136), Offset = new(0, 22), KeepsAspectRatio = true },
            loadingArrow = new Image { Sprite = Things.SpriteOf("arrow"), Size = new(92), Offset = new(0, 26), Angles = new(0, 0, 90), Active = false }
                .Repeat(Reactions.Beat),
            progress = new ProgressBar { Anchor = Anchor.Bottom, Size = new(150, 44), Offset = new(0, 46) },
            strip = new Image(Skins.BlueButton)
            {
                Anchor = Anchor.Bottom, Size = new(176, 60), Offset = new(0, 40), Active = false,
                Children =
                [
                    stripText = new TextI18N(TextId.New, TextStyles.OnBlue with { Size = 36 }) { Inset = new(4, 0, 4, 8), SmallestSize = 28, Wrap = false },
                ],
            },
            new RedDot(RedDotType.Area) { Anchor = Anchor.TopRight, Offset = new(-16, -16) },
            hand = new TapHand { Scale = new(0.8f), Active = false },
        ];
        this.Repeat(_ => new Sequence().Call(Hop).Wait(1.6f));
        this.KeepUpdated(Show, EventEnum.UpdateAreaLight);
        this.EachSecond(Show);
    }

    /// <summary>Shows in every frame how much of the home is loaded. <see cref="Show"/> only runs once a second.</summary>
    protected override void OnUpdate()
    {
        if (isLoading) progress.ShowFraction(HomeLoader.Instance.Progress);
    }

    void Show()
    {
        var homes = IHomes.Current;
        isLoading = homes.StepCount is null || UIHallView.Instance?.Scenery is { IsLoading: true };
        bool isDone = !isLoading && homes.IsHomeBuilt(), isLast = homes.IsLastHome;
        // An arrow shows that the percentage is about loading.
        loadingArrow.Active = isLoading;
        picture.Tint = isLoading ? new(0.6f, 0.62f, 0.7f) : Colour.White;
        picture.Sprite = Things.SpriteOf(homes.PictureOf(isDone && !isLast ? homes.CurrentNumber + 1 : homes.CurrentNumber));
        strip.Active = isDone;
        progress.Active = !isDone;
        if (isDone)
        {
            stripText.SetText(isLast ? TextId.Complete : TextId.New);
            strip.Sprite = isLast ? Skins.Pill : Skins.BlueButton;
        }
        else if (!isLoading) progress.Show(homes.BuiltSteps, homes.StepCount ?? 0);
        shine.Active = !isLoading && homes.CanBuild();
        // Stars that are still flying to their counter don't count yet.
        long landedStars = UserModel.Instance.Star - RewardFlight.AmountInFlight(ItemType.Star);
        hand.Active = shine.Active && !isDone && landedStars >= ReminderSteps * homes.NextPrice
            && !UIManager.Instance.HasOpenView(UILayer.Dialog) && TutorialModel.Instance.CurrentStep is null;
    }

    /// <summary>Lets the picture hop while there is something to build.</summary>
    void Hop()
    {
        if (!shine.Active) return;
        new Sequence()
            .Append(picture.OffsetToY(62, 0.2f, Ease.OutQuad)).Append(picture.OffsetToY(22, 0.18f, Ease.InQuad))
            .Append(picture.ScaleTo(new Vector3(1.1f, 0.88f, 1), 0.07f)).Append(picture.ScaleTo(1, 0.25f, Ease.OutBack));
    }

    internal static void Open()
    {
        var homes = IHomes.Current;
        if (homes.StepCount is null || UIHallView.Instance?.Scenery.Home is null)
        {
            UIToast.OnShow(I18N.GetText(TextId.Loading));
            return;
        }
        if (!homes.IsHomeBuilt()) homes.ShowNextStep();
        else if (homes.HasUnopenedChest) homes.OpenChest();
        else if (homes.TryMoveToNextHome()) SoundManager.Instance.PlaySound("appear_2.mp3");
        else UIHomesCompleteView.OnShow();
    }
}
