namespace Tumbletray.Game;

/// <summary>The part of the screen to press while fishing: the reel, and below it a button that says what to do.</summary>
sealed class CastPad : RectNode, IPressable
{
    readonly Action onPressed;
    readonly Action<bool> onReleased;
    readonly Image button;
    readonly TextI18N text;

    /// <param name="onReleased">Called when the finger is lifted. The argument is false if it has slipped off.</param>
    public CastPad(Action onPressed, Action<bool> onReleased)
    {
        this.onPressed = onPressed;
        this.onReleased = onReleased;
        // The tutorial finds this part by its name.
        Name = "RunClickCom";
        Size = new(470, 560);
        Touchable = true;
        Children =
        [
            button = new Image
            {
                Anchor = Anchor.Bottom, Size = new(460, 160), Offset = new(0, 80),
                Children = [text = new TextI18N(UIFishView.CastNow, TextStyles.OnGreen) { Inset = new(30, 10, 30, 30), Wrap = false, SmallestSize = 30 }],
            },
        ];
    }

    /// <param name="isWarning">Whether the text warns the player, such as to let go of the reel. The button is red then.</param>
    public void Show(string textId, bool isWarning = false, bool isDisabled = false)
    {
        var (skin, textStyle) = (isWarning, isDisabled) switch
        {
            (true, _) => ButtonStyle.Red,
            (_, true) => ButtonStyle.Grey,
            _ => ButtonStyle.Green,
        };
        if (text.KeyId == textId && button.Sprite == skin) return;
        button.Sprite = skin;
        text.Style = textStyle with { Size = 68 };
        text.SetText(textId);
        button.Pulse();
    }

    void IPressable.OnPress(Touch touch)
    {
        button.ScaleTo(1.05f, 0.1f);
        onPressed();
    }

    void IPressable.OnRelease(Touch touch, bool isTap)
    {
        button.ScaleTo(1, 0.1f);
        onReleased(isTap);
    }
}

/// <summary>A bar that shows how near the fish is. At the left end it escapes, at the right end it is landed.</summary>
sealed class FishDistanceBar : RectNode
{
    const float BarWidth = 640;

    const string Metres = "ID36039";

    readonly Slider bar;
    readonly Image fish;
    readonly Label metres;

    public FishDistanceBar(Accent accent) => Children =
    [
        // The tutorial finds the distance by its name.
        new Image(accent.Ribbon)
        {
            Name = "DisText", Size = new(330, 130), Offset = new(0, 118),
            Children = [metres = new Label("", accent.TextStyle with { Size = 72 }) { IsCounter = true, Offset = new(0, 9) }],
        },
        bar = new Slider(Skins.Track, Skins.Bar) { Size = new(BarWidth, 50) },
        new Image(Things.SpriteOf("float")) { Size = new(110), Offset = new(-330, 8) },
        new Image(Things.SpriteOf("catch")) { Size = new(160), Offset = new(345, 16) },
        fish = new Image { Size = new(130) },
    ];

    public void Show(string icon, float distance)
    {
        float progress = 1 - distance / FishModel.MaxDisNum;
        fish.Sprite = Things.SpriteOf(icon);
        fish.Offset = new(BarWidth * (progress - 0.5f), 8);
        bar.Value = progress;
        // Round so that the text doesn't show 0 before the fish is landed, or the maximum before it has escaped.
        metres.Text = I18N.Format(Metres, distance < FishModel.MaxDisNum / 2 ? MathF.Ceiling(distance) : MathF.Floor(distance));
    }
}

/// <summary>
/// The four areas, as portholes. The current one is the largest and shows its name. The fish of locked areas are only silhouettes.
/// </summary>
sealed class FishingAreaSelector(Action<int> onChosen) : RectNode
{
    const float Large = 280, Small = 164;

    /// <summary>The fish that stands for each area.</summary>
    static readonly string[] rarestFish = ["oldwhiskers", "riverpike", "ghoststurgeon", "goldenmarlin"];

    static readonly Colour[] colours = [0x6FE0B0, 0x6CC4FF, 0xB0A8F4, 0xFFB48C];

    public void Show(FishModel fishing)
    {
        const float screenWidth = 1080, widthOfOthers = (FishModel.AreaCount - 1) * Small;
        int current = fishing.CurrentArea;
        // There is a gap on both sides of each porthole.
        float gap = (screenWidth - Large - widthOfOthers) / (FishModel.AreaCount + 1), x = -screenWidth / 2;
        List<Node> controls = [];
        for (int area = 1; area <= FishModel.AreaCount; area++)
        {
            float size = area == current ? Large : Small;
            x += gap + size / 2;
            controls.Add(AreaButton(area, x, size, fishing));
            if (area == current) controls.Add(AreaNameBelow(area, x));
            x += size / 2;
        }
        if (fishing.FindNextUnlock() is { } unlock) controls.AddRange(UnlockProgress(unlock, fishing.Data.TotalWeight));
        Children = controls;
    }

    GameButton AreaButton(int area, float x, float size, FishModel fishing)
    {
        bool isOpen = fishing.IsAreaUnlocked(area), isComplete = fishing.Hub.Album.BoxStatusOf(area) != AwardStatus.UnderWay;
        string fish = rarestFish[area - 1];
        return new GameButton(FishingWater.Porthole, () => onChosen(area))
        {
            Size = new(size), Offset = new(x, 0), Tint = colours[area - 1],
            Children =
            [
                new Image(FishingWater.PortholeFrame) { Size = new(size), Tint = isComplete ? 0xFFD23A : Colour.White },
                isOpen
                    ? new Image(Things.SpriteOf($"fighter_{fish}_lively", 300, new(4, 34, 0))) { Size = new(size * 1.06f), Offset = new(0, size * 0.03f) }
                    : new Image(Things.SpriteOf($"fish_{fish}", 300, new(0, -12, 0))) { Size = new(size * 0.76f), Tint = Colour.Black, Alpha = 0.42f },
            ],
        };
    }

    static Image AreaNameBelow(int area, float x) => new(Skins.Pill)
    {
        // Below the outer portholes, the name is moved inward to stay on the screen.
        Offset = new(Math.Clamp(x, -350, 350), -142), Size = new(350, 76),
        Children =
        [
            new TextI18N(FishController.Instance.GetAreaConfigByID(area)?.AreaName ?? "", TextStyles.OnBlue with { Size = 46 })
            {
                Inset = new(20, 2, 20, 8), Wrap = false, SmallestSize = 28,
            },
        ],
    };

    /// <summary>The progress to the next rod or area.</summary>
    static Node[] UnlockProgress(FishUnlockConfigDB unlock, float weight)
    {
        var bar = new ProgressBar { Size = new(560, 60), Offset = new(0, -240) };
        bar.ShowFraction(weight / unlock.UnlockKG);
        // Replace the percentage on the bar with the weights.
        var text = bar.Descendants<Label>().First();
        text.IsPlainText = true;
        text.Text = I18N.Format(FishModel.Kilograms, $"{I18N.FormatNumber(weight, "0.#")}/{unlock.UnlockKG}");
        string icon = FishModel.IsRod(unlock) ? UIFishRewardView.RodPictures[FishModel.RodOf(unlock) - 1] : "lock_open";
        var unlockButton = new GameButton
        {
            Sprite = FishingWater.Porthole, Size = new(124), Offset = new(290, -240), Tint = 0xFFE28A,
            Children = [new Image(FishingWater.PortholeFrame) { Size = new(124) }, new Image { Sprite = Things.SpriteOf(icon), Size = new(100) }],
        };
        unlockButton.Tapped = () =>
            RewardTooltip.OnShow(unlockButton, [], $"{I18N.GetText(unlock.ItemName)}\n{I18N.GetText(unlock.ItemDesc)}");
        return [bar, unlockButton];
    }
}
