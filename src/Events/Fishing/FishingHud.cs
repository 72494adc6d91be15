namespace Tumbletray.Game;

/// <summary>The part of the screen to press while fishing: the reel, and below it a button that says what to do.</summary>
sealed class CastPad : RectNode, IPressable
{
    static readonly (Sprite Skin, TextStyle Letters)
        go = (Skins.GreenButton, Lettering.OnGreen),
        stop = (Skins.RedButton, Lettering.OnRed),
        rest = (Skins.GreyButton, Lettering.OnGrey);

    readonly Action pressed;
    readonly Action<bool> released;
    readonly Image face;
    readonly TextI18N text;

    /// <param name="released">Called when the finger is lifted. The argument is false if it has slipped off.</param>
    public CastPad(Action pressed, Action<bool> released)
    {
        (this.pressed, this.released, Name) = (pressed, released, "RunClickCom");
        (Size, Touchable) = (new(470, 560), true);
        Children =
        [
            face = new Image
            {
                Anchor = Anchor.Bottom, Size = new(460, 160), Offset = new(0, 80),
                Children = [text = new TextI18N("ID36012", Lettering.OnGreen) { Inset = new(30, 10, 30, 30), Wrap = false, SmallestSize = 30 }],
            },
        ];
    }

    /// <param name="isWarning">Whether the text warns the player, such as to let go of the reel. The button is red then.</param>
    public void Show(string textId, bool isWarning = false, bool isResting = false)
    {
        var (skin, letters) = isWarning ? stop : isResting ? rest : go;
        if (text.KeyId == textId && face.Sprite == skin) return;
        (face.Sprite, text.Style) = (skin, letters with { Size = 68 });
        text.SetKeyId(textId);
        face.Pulse();
    }

    void IPressable.OnPress(Touch touch)
    {
        face.ScaleTo(1.05f, 0.1f);
        pressed();
    }

    void IPressable.OnRelease(Touch touch, bool isClick)
    {
        face.ScaleTo(1, 0.1f);
        released(isClick);
    }
}

/// <summary>A bar that shows how near the fish is. At the float it escapes, at the bucket it is landed.</summary>
sealed class FightWay : RectNode
{
    const float Wide = 640;

    readonly Slider way;
    readonly Image fish;
    readonly Label metres;

    public FightWay(Accent accent) => Children =
    [
        new Image(accent.Ribbon)
        {
            Name = "DisText", Size = new(330, 130), Offset = new(0, 118),
            Children = [metres = new Label("", accent.Letters with { Size = 72 }) { Ticking = true, Offset = new(0, 9) }],
        },
        way = new Slider(Skins.Track, Skins.Bar) { Size = new(Wide, 50) },
        new Image(Things.Portrait("float")) { Size = new(110), Offset = new(-330, 8) },
        new Image(Things.Portrait("catch")) { Size = new(160), Offset = new(345, 16) },
        fish = new Image { Size = new(130) },
    ];

    public void Show(string icon, float distance)
    {
        float part = 1 - distance / FishModel.MaxDisNum;
        fish.Sprite = Things.Portrait(icon);
        (fish.Offset, way.Value) = (new(Wide * (part - 0.5f), 8), part);
        // Round so that the text doesn't show 0 before the fish is landed, or the maximum before it has escaped.
        metres.Text = I18N.Format("ID36039", distance < FishModel.MaxDisNum / 2 ? MathF.Ceiling(distance) : MathF.Floor(distance));
    }
}

/// <summary>
/// The four areas, as portholes. The current one is the largest and shows its name. The fish of locked areas are only silhouettes.
/// </summary>
sealed class WaterRow(Action<int> chosen) : RectNode
{
    const float Large = 280, Small = 164;

    static readonly string[] lords = ["oldwhiskers", "riverpike", "ghoststurgeon", "goldenmarlin"];

    static readonly Colour[] colours = [0x6FE0B0, 0x6CC4FF, 0xB0A8F4, 0xFFB48C];

    public void Show(FishModel fishing)
    {
        int now = fishing.Water;
        float gap = (1080 - Large - 3 * Small) / 5, x = -540;
        List<Node> row = [];
        for (int water = 1; water <= FishModel.Waters; water++)
        {
            float size = water == now ? Large : Small;
            x += gap + size / 2;
            row.Add(Water(water, x, size, fishing));
            if (water == now) row.Add(NameBelow(water, x));
            x += size / 2;
        }
        if (fishing.Goal is { } goal) row.AddRange(Goal(goal, fishing.Data.TotalWidgh));
        Children = row;
    }

    ButtonAnimation Water(int water, float x, float size, FishModel fishing)
    {
        bool isOpen = fishing.IsWaterOpen(water), isComplete = fishing.Harbour.Album.BoxOf(water) != AwardStatus.UnderWay;
        string fish = lords[water - 1];
        return new ButtonAnimation(FishingWater.Porthole, () => chosen(water))
        {
            Size = new(size), Offset = new(x, 0), Tint = colours[water - 1],
            Children =
            [
                new Image(FishingWater.Rim) { Size = new(size), Tint = isComplete ? 0xFFD23A : Colour.White },
                isOpen
                    ? new Image(Things.Portrait($"fighter_{fish}_lively", 300, new(4, 34, 0))) { Size = new(size * 1.06f), Offset = new(0, size * 0.03f) }
                    : new Image(Things.Portrait($"fish_{fish}", 300, new(0, -12, 0))) { Size = new(size * 0.76f), Tint = Colour.Black, Alpha = 0.42f },
            ],
        };
    }

    static Image NameBelow(int water, float x) => new(Skins.Pill)
    {
        Offset = new(Math.Clamp(x, -350, 350), -142), Size = new(350, 76),
        Children =
        [
            new TextI18N(FishController.Instance.GetAreaConfigByID(water)?.AreaName ?? "", Lettering.OnBlue with { Size = 46 })
            {
                Inset = new(20, 2, 20, 8), Wrap = false, SmallestSize = 28,
            },
        ],
    };

    /// <summary>The progress to the next rod or area.</summary>
    static Node[] Goal(FishUnlockConfigDB goal, float weight)
    {
        var bar = new ProgressBar { Size = new(560, 60), Offset = new(0, -240) };
        bar.ShowPart(weight / goal.UnlockKG);
        var words = bar.GetBelow<Label>().First();
        (words.Plain, words.Text) = (true, I18N.Format("ID36038", $"{I18N.Amount(weight, "0.#")}/{goal.UnlockKG}"));
        string thing = FishModel.IsRod(goal) ? UIFishRewardView.RodThings[FishModel.RodOf(goal) - 1] : "lock_open";
        var next = new ButtonAnimation
        {
            Sprite = FishingWater.Porthole, Size = new(124), Offset = new(290, -240), Tint = 0xFFE28A,
            Children = [new Image(FishingWater.Rim) { Size = new(124) }, new Image { Sprite = Things.Portrait(thing), Size = new(100) }],
        };
        next.Clicked = () => RewardTipsShow.OnShow(next, [], $"{I18N.GetText(goal.ItemName)}\n{I18N.GetText(goal.ItemDesc)}");
        return [bar, next];
    }
}
