namespace Tumbletray.Game;

/// <summary>An item or find, with its amount.</summary>
sealed class DivePrize : RectNode
{
    readonly Image icon;
    readonly Label amount;

    public DivePrize(float size)
    {
        Size = new(size * 1.08f, size);
        Children =
        [
            icon = new Image { Size = new(size), KeepsShape = true },
            amount = new Label("", Lettering.OnBlue with { Size = MathF.Max(size * 0.36f, 34) }) { Offset = new(size * 0.1f, -size * 0.44f), Wrap = false },
        ];
    }

    public DivePrize(PropsClass won, float size) : this(size) => Show(won);

    public void Show(PropsClass won)
    {
        if (!AbyssaTreasureModel.IsFind(won.PropID)) ResLoadMgr.Instance.LoadPro(icon, won.PropID);
        else ResLoadMgr.Instance.LoadRunIconLoadAbyssalIcon(icon, AbyssalTreasureController.Instance.GetConfigItemDB(won.PropID)?.Icon ?? "");
        amount.Text = won.PropNum == 1 ? "" : UIAwardLay.AmountOf(won);
    }
}

/// <summary>One of the four boxes, with its shadow. Boxes further away are smaller. An open box shows its content.</summary>
sealed class DiveBox : ButtonAnimation
{
    readonly string charm;
    readonly Image light, box, octopus;
    readonly RectNode rays;
    readonly DivePrize prize;
    readonly float size;

    public DiveBox(int index, string charm, float x, float z, Action<DiveBox> touched)
    {
        (Index, this.charm) = (index, charm);
        var (spot, unit) = Seabed.SpotOf(x, z);
        size = 1.72f * unit;
        (Offset, Size, Clicked) = (spot + new Vector2(0, size * 0.36f), new(size), () => touched(this));
        Children =
        [
            light = new Image(Bits.Glow) { Size = new(size * 1.7f) },
            new Image(Seabed.Shadow) { Size = new(size * 1.16f, size * 0.44f), Offset = new(size * 0.06f, -size * 0.3f) },
            box = new Image { Anchor = Anchor.Fill },
            rays = new Image(Bits.Rays)
            {
                Size = new(size * 1.9f), Offset = new(0, size * 0.34f), Tint = new(1, 0.92f, 0.55f, 0.8f), Active = false,
            }.Repeat(Reactions.Turn),
            octopus = new Image { Size = new(size * 1.12f), Offset = new(0, size * 0.3f), Active = false },
            prize = new DivePrize(size * 0.62f) { Active = false },
        ];
    }

    public int Index { get; }

    /// <summary>Closes the box for the next level.</summary>
    /// <param name="kind">The box's material: "silver", "gold" or "pearl".</param>
    public void Shut(string kind)
    {
        box.Sprite = Things.LargePortrait($"abyss_{kind}_{charm}");
        light.Tint = new(0.6f, 0.95f, 1, 0.4f);
        rays.Active = octopus.Active = prize.Active = false;
    }

    /// <param name="held">The content, or null for the octopus.</param>
    /// <param name="isChosen">Whether the player has chosen this box. The others open afterwards to show what they contained.</param>
    /// <param name="isStill">Whether to skip the animation, because the box has been open for a while.</param>
    public void Open(string kind, PropInfo? held, bool isChosen, bool isStill = false)
    {
        box.Sprite = Things.LargePortrait($"abyss_{kind}_open");
        // The content of the chosen box is in front of the other boxes.
        if (isChosen) MoveToFront();
        bool isPrecious = isChosen && held is { HightStatus: 1 };
        (octopus.Active, prize.Active, rays.Active) = (held is null, held is not null, isPrecious);
        light.Tint = held is null ? new(0.3f, 0.1f, 0.6f, 0.7f)
            : isChosen ? new(1, 0.88f, 0.45f, 0.9f)
            : new(0.6f, 0.95f, 1, 0.2f);
        var inside = (RectNode)(held is null ? octopus : prize);
        if (held is null) octopus.Sprite = Things.LargePortrait("abyss_octopus");
        else prize.Show(new(held.PropID, held.PropNum));
        // The content of the other boxes is smaller, and their rewards are slightly transparent.
        float scale = held is null
            ? isChosen ? 0.92f : 0.66f
            : isChosen ? 1.15f : 0.8f;
        prize.Alpha = isChosen ? 1 : 0.75f;
        inside.Offset = new(0, size * (held is not null && isChosen ? 0.42f : 0.3f));
        inside.ScaleTo(scale, isStill ? 0 : 0.4f, Ease.OutBack).From(isStill ? scale : 0);
        if (isStill) return;
        if (held is not null) inside.OffsetToY(inside.Offset.Y, 0.4f, Ease.OutBack).From(0);
        this.Pulse();
    }

    /// <summary>Animates the reward flying into the bag.</summary>
    public void SendTo(RectNode bag)
    {
        const float time = 0.42f;
        rays.Active = false;
        prize.ScaleTo(0.7f, time, Ease.InQuad);
        prize.MoveToWorld(bag.WorldPosition, time, Ease.InBack).Then(() => prize.Active = false);
    }
}

/// <summary>
/// The rope that the diver follows. At the top hang the rewards of the last two levels, then come the current level, the next ones and the
/// last one.
/// </summary>
sealed class DiveLine : RectNode
{
    const float Above = 130, Below = 108;

    const int Remembered = 2, Foreseen = 4;

    public void Show(int level, int levels, IReadOnlyList<PropsClass> won)
    {
        List<Node> marks = [new Image(Seabed.Rope) { Offset = new(0, 140) }];
        PropsClass[] last = [.. won.TakeLast(Remembered)];
        for (int i = 0; i < last.Length; i++)
            marks.Add(new RectNode
            {
                Offset = new(0, Above * (last.Length - i) + 10),
                Children = [Float(76, 0x4FD8E0), new DivePrize(last[i], 88) { Offset = new(52, 0) }],
            });
        int next = level + 1;
        for (; next < levels && next <= level + Foreseen; next++)
        {
            var mark = next % UIAbyssalTreasureView.Special == 0 ? Float(96, 0xB070FF) : Float(76, 0x3A78B0);
            marks.Add(Mark(mark, next, 38, (level - next) * Below - 24));
        }
        if (level < levels)
        {
            var end = new Image { Sprite = Things.Portrait("chest_open_gold"), Size = new(136) };
            marks.Add(Mark(end, levels, 40, (level - next) * Below - 24, -60));
        }
        marks.Add(new Image(Bits.Glow) { Size = new(300), Tint = new(1, 0.85f, 0.4f, 0.8f) });
        marks.Add(Mark(Float(136, 0xFFC62E), Math.Min(level, levels), 72, 0));
        Children = marks;
    }

    static Image Mark(Image mark, int level, float letters, float y, float below = -4)
    {
        mark.Offset = new(0, y);
        mark.Add(new Label($"{level}", Lettering.OnBlue with { Size = letters }) { Offset = new(0, below) });
        return mark;
    }

    static Image Float(float size, Colour colour) => new() { Sprite = Things.Portrait("abyss_float"), Size = new(size), Tint = colour };
}
