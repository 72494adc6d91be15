namespace Tumbletray.Game;

/// <summary>
/// A board of the temple: gems in the earth, stones on top of them, and above the board the row into which found gems fly. It only displays
/// what <see cref="HiddenTempleModel"/> has decided.
/// </summary>
sealed class HiddenItem : RectNode
{
    const float FrameWidth = 34, RowHeight = 116, HitSeconds = 0.13f;

    /// <summary>The scale of each board. Small boards are enlarged.</summary>
    static readonly float[] scales = [1.5f, 1.34f, 1.2f, 1.09f, 1];

    static readonly Sprite
        earth = new Skin { Top = 0x4A4238, Bottom = 0x5E5344, Rim = 0x38322C, Radius = 26, RimWidth = 5, Shadow = 0, IsSunken = true }.ToSprite("earth"),
        rock = new Skin { Top = 0xA9BDAA, Bottom = 0x7B9384, Rim = 0x4E655B, Radius = 40, RimWidth = 7, LipHeight = 16, Shine = 0.5f }.ToSprite("rock"),
        // A small diamond with soft edges
        crumb = Sprite.Painted("crumb", new(26), static p => Colour.White.Fade(Math.Clamp(11 - MathF.Abs(p.X) - MathF.Abs(p.Y) * 0.7f, 0, 1)));

    static readonly ParticleSettings rubble = new()
    {
        Sprites = [crumb], Colours = [0xB4C4B0, 0x8FA496, 0x6A7E78, 0x8CCB62], Burst = 20, Lifetime = (0.4f, 0.8f), EmitterSize = new(70, 70),
        Speed = (200, 620), Direction = 90, Spread = 200, Gravity = new(0, -1900),
        Size = (0.5f, 1.7f), SizeOverLifetime = [1, 1, 0.6f], Rotation = (0, 360), Spin = (-400, 400),
    };

    /// <summary>The width and height of the board in tiles.</summary>
    readonly int side;
    readonly float scale;
    readonly RectNode boardNode, effects;
    readonly HiddenGemItem gemRow;
    readonly Button[] stones;
    readonly Image[] shadows;

    /// <summary>The gems that are still in the earth, by their slots.</summary>
    readonly Dictionary<int, Image> gems = [];

    int flyingGems;

    /// <param name="boardIndex">The board, from 0.</param>
    /// <param name="allGems">All gems of the board, including those that have been found.</param>
    /// <param name="isDugUp">Whether the stone on a tile is gone, by the tile's number.</param>
    /// <param name="isFound">Whether a gem has been found, by its slot.</param>
    /// <param name="onTapped">Called with the tile's number when the player taps a stone.</param>
    public HiddenItem(
        int boardIndex, IReadOnlyList<BuriedGem> allGems, Func<int, bool> isDugUp, Func<int, bool> isFound, Action<int> onTapped)
    {
        side = HiddenTempleModel.ShowNum[boardIndex];
        scale = scales[boardIndex];
        float width = side * TempleTiles.TileSize;
        Size = new(width * scale + 2 * FrameWidth);
        Children =
        [
            new Image(rock)
            {
                // The tutorial finds the row by this name, and the stones by theirs.
                Name = "gems",
                Anchor = Anchor.Top, Offset = new(0, RowHeight / 2 + 6), Size = new(Math.Max(560, width * scale * 0.72f), RowHeight + 50),
                Children = [gemRow = new HiddenGemItem(RowHeight - 26) { Offset = new(0, 10) }],
            },
            new Image(rock) { Inset = new(0) },
            boardNode = new RectNode("board") { Size = new(width), Scale = new(scale), Children = [new Image(earth) { Inset = new(-7) }] },
            effects = new RectNode("effects") { LetsTouchesThrough = true },
        ];
        gemRow.Show(allGems, isFound);
        foreach (var gem in allGems.Where(gem => !isFound(gem.Slot)))
        {
            Vector2 size = new(gem.Shape.WidthNum, gem.Shape.HightNum);
            Vector2 middle = new(gem.Column + size.X / 2 - side / 2f, side / 2f - gem.Row - size.Y / 2);
            var image = gems[gem.Slot] = boardNode.Add(new Image { Size = size * TempleTiles.TileSize, Offset = middle * TempleTiles.TileSize });
            AssetLoader.Instance.LoadGemIcon(image, gem.Shape.StrName);
        }
        shadows = [.. Enumerable.Range(0, side * side).Select(tile => boardNode.Add(CreateShadow(tile)))];
        stones = [.. Enumerable.Range(0, side * side).Select(tile => boardNode.Add(CreateStone(tile)))];

        Image CreateShadow(int tile) => new(TempleTiles.Shadow) { Offset = PositionOf(tile), Active = !isDugUp(tile) };

        Button CreateStone(int tile) => new(TempleTiles.StoneSprite(tile % side, tile / side), () => onTapped(tile))
        {
            Offset = PositionOf(tile), Active = !isDugUp(tile), Name = $"stone{tile}",
        };
    }

    public bool HaveGemsArrived => flyingGems == 0;

    public Button StoneAt(int tile) => stones[tile];

    Vector2 PositionOf(int tile) => new Vector2(tile % side + 0.5f - side / 2f, side / 2f - tile / side - 0.5f) * TempleTiles.TileSize;

    /// <summary>Hits a stone with a pickaxe, which breaks it.</summary>
    public void HitStone(int tile)
    {
        var stone = stones[tile];
        stone.Touchable = false;
        var pickaxe = effects.Add(new Image { Sprite = Things.SpriteOf("pickaxe"), Size = new(210), Pivot = new(0.7f, 0.2f), Angles = new(0, 0, -50) });
        pickaxe.WorldPosition = stone.ToWorld(new(60, -10, 0));
        new Sequence()
            .Append(pickaxe.TurnTo(34, HitSeconds, Ease.InQuad))
            .Call(() => BreakStone(tile))
            .Append(pickaxe.TurnTo(10, 0.12f)).Join(pickaxe.FadeTo(0, 0.16f, Ease.InQuad))
            .Finally(() => pickaxe.Destroy());
    }

    public void BreakAllStones()
    {
        for (int tile = 0; tile < stones.Length; tile++)
        {
            if (stones[tile].Active) BreakStone(tile, hasSound: false);
        }
        SoundManager.Instance.PlaySound("StoneBreak.mp3");
    }

    void BreakStone(int tile, bool hasSound = true)
    {
        var stone = stones[tile];
        stone.Active = false;
        shadows[tile].Active = false;
        var burst = effects.Add(new RectNode("rubble") { Components = [new Particles(rubble)] });
        burst.WorldPosition = stone.WorldPosition;
        burst.Destroy(1);
        if (hasSound) SoundManager.Instance.PlaySound("StoneBreak.mp3");
    }

    /// <summary>Lets uncovered gems fly into the row above the board.</summary>
    public void FlyGems(IEnumerable<int> slots)
    {
        int startedFlights = 0;
        foreach (int slot in slots)
        {
            if (!gems.Remove(slot, out var gem) || gemRow.GetEndTrans(slot) is not { } goal) continue;
            flyingGems++;
            FlyGem(gem, goal, slot, delay: HitSeconds + 0.16f + 0.08f * startedFlights);
            startedFlights++;
        }
    }

    public void FlyAllGems() => FlyGems([.. gems.Keys]);

    /// <summary>Lets a gem fly from the board to its slot in the row.</summary>
    void FlyGem(Image gem, Image goal, int slot, float delay)
    {
        var start = gem.WorldPosition;
        var end = goal.WorldPosition;
        var bend = (start + end) / 2 + new Vector3(end.X > start.X ? -0.9f : 0.9f, 0.5f, 0);
        new Sequence()
            .Wait(delay)
            .Call(() =>
            {
                // The page may have been opened again meanwhile, with another board.
                if (gem.IsDestroyed) return;
                effects.Add(gem);
                gem.WorldPosition = start;
                gem.Scale = new(scale);
                gem.Add(new Particles(ParticleEffects.Glitter));
                SoundManager.Instance.PlaySound("gemFly.mp3");
            })
            .Append(gem.ScaleTo(scale * 1.22f, 0.28f, Ease.OutBack))
            .Wait(0.12f)
            .Append(gem.MoveOnCurve(bend, end, 0.5f, Ease.InQuad))
            .Join(gem.ScaleTo(goal.Size.X / gem.Size.X, 0.5f, Ease.InQuad)).Join(gem.TurnTo(goal.Angles.Z, 0.5f, Ease.InQuad))
            .Then(() => gemRow.ChangeGemShow(slot))
            .Finally(() =>
            {
                flyingGems--;
                gem.Destroy();
            });
    }
}
