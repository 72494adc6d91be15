namespace Tumbletray.Game;

/// <summary>
/// Sells the steps of an area one by one. The last one built is on the left, the one for sale in the middle and the one after it on the
/// right. After a purchase, the hall builds the step and the shop moves on.
/// </summary>
public sealed partial class UIAreasShop : UIPopUp
{
    const float AnimationSeconds = 0.6f;

    /// <summary>The ID of the tutorial's step that explains the shop once.</summary>
    const int TutorialStep = 1000009;

    readonly PopUpPanel panel;
    readonly ProgressBar progress;
    readonly TextI18N stepName;
    readonly Image lastIcon, curIcon, nextIcon;
    readonly RectNode offer;
    readonly TopBar balance;
    bool isBusy;

    static AreaModel Model => AreaModel.Instance;

    internal PriceButton BuyButton { get; }

    /// <summary>Opens the shop, unless the area is complete.</summary>
    public static void OnShow()
    {
        if (Model.NextPrice is not null) UIManager.Instance.Show<UIAreasShop>();
    }

    public UIAreasShop() => Children =
    [
        DarkBackground(),
        PopUp = panel = new PopUpPanel(TextId.Home, Leave)
        {
            Size = new(940, 1390),
            Content =
            [
                progress = new ProgressBar { Anchor = Anchor.Bottom, Size = new(560, 62), Offset = new(0, 736) },
                new GameButton(Skins.BlueButton, OnHomesTapped)
                {
                    Anchor = Anchor.Bottom, Size = new(112, 116), Offset = new(360, 736),
                    Children = [new Image { Sprite = Things.SpriteOf("album"), Size = new(84), Offset = new(0, 8) }],
                },
                CreateSlot(x: -298, size: 196, lastIcon = new Image { Size = new(170) }),
                CreateSlot(x: 298, size: 196, nextIcon = new Image { Size = new(170) }),
                offer = CreateSlot(x: 0, size: 290, curIcon = new Image { Name = "Offer", Size = new(266) }),
                stepName = new TextI18N(TextId.Home, TextStyles.OnPanel with { Size = 56 })
                {
                    Anchor = Anchor.Bottom, Size = new(780, 84), Offset = new(0, 298), SmallestSize = 34, Wrap = false,
                },
                BuyButton = new PriceButton(TextId.Build, OnBuyTapped)
                {
                    Name = "BuyBtn", PaidWith = ItemType.Star, Anchor = Anchor.Bottom, Size = new(600, 180), Offset = new(0, 130),
                },
            ],
        },
        balance = new TopBar { Anchor = Anchor.Top, Offset = TopBar.HallOffset },
    ];

    static Image CreateSlot(float x, float size, Image picture) => new(Skins.Slot)
    {
        Anchor = Anchor.Bottom, Size = new(size), Offset = new(x, 512), Children = [picture],
    };

    protected override void Refresh()
    {
        isBusy = false;
        var area = Model.AreaConfig!;
        panel.Title.SetText(area.AreaName);
        // Area1Name is the area's picture.
        panel.Scene = new("garden", groundDistance: 420) { Figures = [PopUpScene.Figure(area.Area1Name, size: 360)] };
        int shownSteps = Model.displayProcess;
        int builtSteps = Model.Data.curProcess;
        progress.Show(shownSteps, area.UnlockNum);
        OfferStep(shownSteps);
        if (shownSteps == builtSteps) return;
        // A step was built since the shop was last open.
        BuyButton.Interactable = false;
        progress.Show(builtSteps, area.UnlockNum, AnimationSeconds);
        foreach (var icon in (Image[])[lastIcon, curIcon, nextIcon]) icon.ScaleTo(0, AnimationSeconds, Ease.InBack);
        After(AnimationSeconds, () =>
        {
            Model.MarkStepsAsShown();
            OfferStep(builtSteps);
            foreach (var icon in (Image[])[lastIcon, curIcon, nextIcon]) icon.ScaleTo(1, AnimationSeconds, Ease.OutBack);
        });
    }

    protected override void OnAniFinshed()
    {
        if (!TutorialModel.Instance.IsDone(TutorialStep)) TutorialModel.Instance.ShowStep(TutorialStep);
    }

    /// <summary>Offers the next step, where <paramref name="builtSteps"/> is the number of steps built so far.</summary>
    void OfferStep(int builtSteps)
    {
        var steps = Model.AreaSteps;
        var offeredStep = steps[builtSteps];
        Show(lastIcon, builtSteps - 1, "hammer");
        AssetLoader.Instance.LoadHomeStepIcon(curIcon, offeredStep.icon);
        Show(nextIcon, builtSteps + 1, "chest");
        stepName.SetText(offeredStep.Desc);
        BuyButton.Price = offeredStep.Cost;
        BuyButton.Interactable = true;

        // Before the first step there is a hammer in place of a picture, and after the last one the chest.
        void Show(Image icon, int step, string fallback)
        {
            if (step >= 0 && step < steps.Count) AssetLoader.Instance.LoadHomeStepIcon(icon, steps[step].icon);
            else icon.Sprite = Things.SpriteOf(fallback);
        }
    }

    void OnBuyTapped()
    {
        if (isBusy) return;
        // Keep the hall from showing the step before its animation.
        UIHallView.Instance!.Scenery.IsBuilding = true;
        int stars = (int)BuyButton.Price;
        if (!Model.TryBuild())
        {
            Close();
            UIBeforeLevel.OnShowForStars();
            return;
        }
        isBusy = true;
        // Many stars fly faster, so that the player doesn't wait too long.
        float gap = stars < 8 ? 0.2f : 0.12f;
        // The star counter goes down for as long as the stars fly.
        EventGlobal.DispatchEvent(EventKeys.UpdateDisplayStar, gap * stars);
        BuildSparkles.FlyStars(stars, gap, balance.StarIcon, offer, OnFlyFinish);
    }

    void OnFlyFinish()
    {
        // A tester may have left the areas meanwhile.
        if (!IsOpen) return;
        Close();
        // This builds the step in the hall and opens the shop again.
        AreaPrefab.OnShow();
    }

    /// <summary>Opens the page with the player's own homes. The older areas have no such page.</summary>
    void OnHomesTapped()
    {
        if (isBusy) return;
        Close();
        UIHomesView.OnShow();
    }

    /// <summary>Closes the shop, but not while stars fly.</summary>
    void Leave()
    {
        if (!isBusy) OnCloseClick();
    }

    protected override void OnExit() => UIHallView.Instance!.Scenery.IsBuilding = false;
}
