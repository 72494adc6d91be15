namespace Tumbletray.Game;

/// <summary>A reward of a dive, with its amount.</summary>
sealed class DiveReward : RectNode
{
    readonly Image icon;
    readonly Label amount;

    public DiveReward(float size)
    {
        Size = new(size * 1.08f, size);
        Children =
        [
            icon = new Image { Size = new(size), KeepsAspectRatio = true },
            amount = new Label("", TextStyles.OnBlue with { Size = MathF.Max(size * 0.36f, 34) }) { Offset = new(size * 0.1f, -size * 0.44f), Wrap = false },
        ];
    }

    public DiveReward(ItemAmount reward, float size) : this(size) => Show(reward);

    public void Show(ItemAmount reward)
    {
        if (!DiveModel.IsTreasure(reward.ItemId)) AssetLoader.Instance.LoadItemIcon(icon, reward.ItemId);
        else AssetLoader.Instance.LoadTreasureIcon(icon, AbyssalTreasureController.Instance.GetConfigItemDB(reward.ItemId)?.Icon ?? "");
        amount.Text = reward.Amount == 1 ? "" : RewardCell.FormatAmount(reward);
    }
}

/// <summary>One of the four boxes, with its shadow. Boxes further away are smaller. An open box shows its content.</summary>
sealed class DiveBox : GameButton
{
    readonly string ornament;
    readonly Image glow, box, octopus;
    readonly RectNode rays;
    readonly DiveReward reward;
    readonly float size;

    public DiveBox(int index, string ornament, float x, float z, Action<DiveBox> onTapped)
    {
        Index = index;
        this.ornament = ornament;
        var (position, unitSize) = Seabed.ToScreen(x, z);
        // The picture is 1.72 units of the reef wide.
        size = 1.72f * unitSize;
        Offset = position + new Vector2(0, size * 0.36f);
        Size = new(size);
        Tapped = () => onTapped(this);
        Children =
        [
            glow = new Image(EffectSprites.Glow) { Size = new(size * 1.7f) },
            new Image(Seabed.Shadow) { Size = new(size * 1.16f, size * 0.44f), Offset = new(size * 0.06f, -size * 0.3f) },
            box = new Image { Anchor = Anchor.Fill },
            rays = new Image(EffectSprites.Rays)
            {
                Size = new(size * 1.9f), Offset = new(0, size * 0.34f), Tint = new(1, 0.92f, 0.55f, 0.8f), Active = false,
            }.Repeat(Reactions.Turn),
            octopus = new Image { Size = new(size * 1.12f), Offset = new(0, size * 0.3f), Active = false },
            reward = new DiveReward(size * 0.62f) { Active = false },
        ];
    }

    public int Index { get; }

    /// <summary>Closes the box for the next level.</summary>
    /// <param name="material">The box's material: "silver", "gold" or "pearl".</param>
    public void Close(string material)
    {
        box.Sprite = Things.LargeSpriteOf($"abyss_{material}_{ornament}");
        glow.Tint = new(0.6f, 0.95f, 1, 0.4f);
        rays.Active = false;
        octopus.Active = false;
        reward.Active = false;
    }

    /// <summary>Opens the box and shows its content.</summary>
    /// <param name="content">The content, or null for the octopus.</param>
    /// <param name="isChosen">Whether the player has chosen this box. The others open afterwards to show what they contained.</param>
    /// <param name="isInstant">Whether to skip the animation, because the box has been open for a while.</param>
    public void Open(string material, PropInfo? content, bool isChosen, bool isInstant = false)
    {
        box.Sprite = Things.LargeSpriteOf($"abyss_{material}_open");
        // The content of the chosen box is in front of the other boxes.
        if (isChosen) MoveToFront();
        octopus.Active = content is null;
        reward.Active = content is not null;
        bool isPrecious = content is { HightStatus: 1 };
        rays.Active = isChosen && isPrecious;
        // The content of the other boxes is smaller, and their rewards are slightly transparent.
        if (content is null)
        {
            octopus.Sprite = Things.LargeSpriteOf("abyss_octopus");
            glow.Tint = new(0.3f, 0.1f, 0.6f, 0.7f);
            PopOut(octopus, height: 0.3f, scale: isChosen ? 0.92f : 0.66f, isInstant);
        }
        else
        {
            reward.Show(new(content.ItemId, content.Amount));
            reward.Alpha = isChosen ? 1 : 0.75f;
            glow.Tint = isChosen ? new(1, 0.88f, 0.45f, 0.9f) : new(0.6f, 0.95f, 1, 0.2f);
            PopOut(reward, height: isChosen ? 0.42f : 0.3f, scale: isChosen ? 1.15f : 0.8f, isInstant);
            if (!isInstant) reward.OffsetToY(reward.Offset.Y, 0.4f, Ease.OutBack).From(0);
        }
        if (!isInstant) this.Pulse();
    }

    /// <summary>Shows a node above the box.</summary>
    /// <param name="height">The height above the middle of the box, as a fraction of the box's size.</param>
    void PopOut(RectNode node, float height, float scale, bool isInstant)
    {
        node.Offset = new(0, size * height);
        node.ScaleTo(scale, isInstant ? 0 : 0.4f, Ease.OutBack).From(isInstant ? scale : 0);
    }

    /// <summary>Animates the reward flying into the bag.</summary>
    public void FlyTo(RectNode bag)
    {
        const float seconds = 0.42f;
        rays.Active = false;
        reward.ScaleTo(0.7f, seconds, Ease.InQuad);
        reward.MoveToWorld(bag.WorldPosition, seconds, Ease.InBack).Then(() => reward.Active = false);
    }
}

/// <summary>
/// The rope that the diver follows. At the top hang the rewards of the last two levels, then come the current level, the next ones and the
/// last one.
/// </summary>
sealed class DepthRope : RectNode
{
    const float RewardSpacing = 130, LevelSpacing = 108;

    const int ShownRewards = 2, ShownLevels = 4;

    /// <param name="level">The current level, from 1.</param>
    /// <param name="levelCount">The number of levels of the dive.</param>
    /// <param name="rewards">All rewards of the dive, the latest last.</param>
    public void Show(int level, int levelCount, IReadOnlyList<ItemAmount> rewards)
    {
        List<Node> parts = [new Image(Seabed.Rope) { Offset = new(0, 140) }];
        ItemAmount[] lastRewards = [.. rewards.TakeLast(ShownRewards)];
        for (int i = 0; i < lastRewards.Length; i++)
        {
            parts.Add(new RectNode
            {
                Offset = new(0, RewardSpacing * (lastRewards.Length - i) + 10),
                Children = [CreateBuoy(76, 0x4FD8E0), new DiveReward(lastRewards[i], 88) { Offset = new(52, 0) }],
            });
        }
        int next = level + 1;
        for (; next < levelCount && next <= level + ShownLevels; next++)
        {
            var mark = next % UIDiveView.SpecialInterval == 0 ? CreateBuoy(96, 0xB070FF) : CreateBuoy(76, 0x3A78B0);
            parts.Add(WithLevel(mark, next, fontSize: 38, y: YOf(next)));
        }
        if (level < levelCount)
        {
            // The last level always hangs right below the levels shown, however deep it is.
            var end = new Image { Sprite = Things.SpriteOf("chest_open_gold"), Size = new(136) };
            parts.Add(WithLevel(end, levelCount, fontSize: 40, y: YOf(next), labelY: -60));
        }
        parts.Add(new Image(EffectSprites.Glow) { Size = new(300), Tint = new(1, 0.85f, 0.4f, 0.8f) });
        parts.Add(WithLevel(CreateBuoy(136, 0xFFC62E), Math.Min(level, levelCount), fontSize: 72, y: 0));
        Children = parts;

        // The current level has a larger buoy, so the next levels start a little lower.
        float YOf(int lowerLevel) => (level - lowerLevel) * LevelSpacing - 24;
    }

    /// <summary>Places a mark on the rope and labels it with its level.</summary>
    static Image WithLevel(Image mark, int level, float fontSize, float y, float labelY = -4)
    {
        mark.Offset = new(0, y);
        mark.Add(new Label($"{level}", TextStyles.OnBlue with { Size = fontSize }) { Offset = new(0, labelY) });
        return mark;
    }

    static Image CreateBuoy(float size, Colour colour) => new() { Sprite = Things.SpriteOf("abyss_float"), Size = new(size), Tint = colour };
}
