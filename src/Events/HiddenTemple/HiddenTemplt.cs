namespace Tumbletray.Game;

/// <summary>
/// The temple's gate. A round stone door closes it and rolls aside when the board is completed; behind it stands the board's chest. A stone
/// monkey watches and blinks.
/// </summary>
sealed class HiddenTemplt : RectNode
{
    const float GateSize = 520, DoorwayY = -0.1f * GateSize, DoorSize = 0.43f * GateSize, MonkeyX = -408;

    /// <summary>The pictures of each board's chest, and of the gem on the door.</summary>
    static readonly string[]
        chests = ["chest", "chest_green", "chest_blue", "chest_purple", "chest_gold"],
        gems = ["gem", "gem_green", "gem_blue", "gem_purple", "gem_gold"];

    readonly RectNode door;
    readonly Image gem, light, chest, blink;

    /// <param name="onTapped">Called when the player taps the gate.</param>
    public HiddenTemplt(Action onTapped)
    {
        Size = new(1000, GateSize);
        Children =
        [
            new Image(EffectSprites.Disc) { Size = new(DoorSize * 1.06f), Offset = new(0, DoorwayY), Tint = 0x0E2420 },
            light = new Image(EffectSprites.Glow) { Size = new(DoorSize * 1.5f), Offset = new(0, DoorwayY), Tint = new(1, 0.86f, 0.45f) },
            chest = new Image { Size = new(150), Offset = new(0, DoorwayY - 12), KeepsAspectRatio = true },
            // Clips the door, so that it disappears behind the wall when it rolls aside.
            new RectNode("track")
            {
                Size = new(GateSize * 0.92f, DoorSize * 1.1f), Offset = new(0, DoorwayY), ClipsContent = true,
                Children =
                [
                    door = new RectNode("door")
                    {
                        Size = new(DoorSize),
                        Children = [new Image { Sprite = Things.LargeSpriteOf("temple_door"), Anchor = Anchor.Fill }, gem = new Image { Size = new(92) }],
                    },
                ],
            },
            new Image { Sprite = Things.LargeSpriteOf("temple_gate"), Size = new(GateSize) },
            new Button { Size = new(GateSize * 0.8f), Tapped = onTapped },
            CreateTorch(side: -1), CreateTorch(side: 1),
            // The monkey and its pillar stand on the terrace, in front of the first step.
            new FootShadow(290) { Anchor = Anchor.Centre, Offset = new(MonkeyX, -306) },
            new Image { Sprite = FrontPortrait("stonepillar"), Offset = new(MonkeyX, -188), Size = new(250) },
            new Image { Sprite = FrontPortrait("stonemonkey"), Offset = new(MonkeyX, 10), Size = new(250) },
            blink = new Image { Sprite = FrontPortrait("stonemonkey_blink"), Offset = new(MonkeyX, 10), Size = new(250) },
        ];
        this.Repeat(_ => new Sequence()
            .Call(() => blink.Alpha = 0).Wait(2.7f).Call(() => blink.Alpha = 1).Wait(0.14f)
            .Call(() => blink.Alpha = 0).Wait(0.16f).Call(() => blink.Alpha = 1).Wait(0.12f));
    }

    /// <summary>Returns a picture seen from the front, to match the gate.</summary>
    static Sprite FrontPortrait(string picture) => Things.SpriteOf(picture, 250, Things.AnglesFrom(0, 10));

    /// <param name="side">-1 for the left torch, 1 for the right one.</param>
    static RectNode CreateTorch(int side) => new("torch")
    {
        Offset = new(side * 286, -10),
        Children =
        [
            new Image(EffectSprites.Glow) { Offset = new(0, 60), Size = new(330), Tint = new(1, 0.7f, 0.3f, 0.55f) }.Repeat(static light => new Sequence()
                .Append(light.ScaleTo(1.12f, 0.21f, Ease.InOutSine)).Append(light.ScaleTo(0.96f, 0.17f, Ease.InOutSine))
                .Append(light.ScaleTo(1.05f, 0.13f, Ease.InOutSine)).Append(light.ScaleTo(1, 0.23f, Ease.InOutSine))),
            new Image { Sprite = Things.SpriteOf("torch"), Size = new(170), Scale = new(-side, 1, 1) },
        ],
    };

    /// <summary>Shows the gate of a board.</summary>
    /// <param name="boardIndex">The board, from 0. After the last board the gate stays open.</param>
    public void InitView(int boardIndex)
    {
        bool isClosed = boardIndex < HiddenTempleModel.BoardCount;
        this.StopTweens();
        door.Active = isClosed;
        door.Offset = Vector2.Zero;
        door.Angles = Vector3.Zero;
        chest.Active = isClosed;
        light.Alpha = isClosed ? 0 : 1;
        if (!isClosed) return;
        gem.Sprite = Things.SpriteOf(gems[boardIndex]);
        chest.Sprite = Things.SpriteOf(chests[boardIndex]);
    }

    public static string ChestOf(int boardIndex) => chests[boardIndex];

    /// <summary>Animates the end of a board: the door shakes and rolls aside, and the chest flies to its place among the others.</summary>
    public IEnumerator<Wait> UpLevelPlay(RectNode goal, bool isQuick)
    {
        float durationScale = isQuick ? 0.5f : 1;
        SoundManager.Instance.PlaySound("DoorMove.mp3");
        door.ShakePosition(new(5, 5, 0), 0.6f * durationScale, 20);
        yield return 0.6f * durationScale;
        door.OffsetToX(DoorSize * 1.4f, 1.1f * durationScale, Ease.InOutQuad);
        door.TurnTo(-360, 1.1f * durationScale, Ease.InOutQuad);
        light.FadeTo(1, 0.8f * durationScale);
        yield return 0.9f * durationScale;
        var flyingChest = Add(new Image { Sprite = chest.Sprite, Size = chest.Size, Offset = chest.Offset });
        chest.Active = false;
        flyingChest.Add(new Particles(ParticleEffects.Trail));
        flyingChest.ScaleTo(1.5f, 0.3f, Ease.OutBack);
        yield return 0.35f;
        var bend = (flyingChest.WorldPosition + goal.WorldPosition) / 2 + new Vector3(1, 0.6f, 0);
        flyingChest.MoveOnCurve(bend, goal.WorldPosition, 0.5f, Ease.InQuad);
        flyingChest.ScaleTo(0.9f, 0.5f);
        yield return 0.5f;
        flyingChest.Destroy();
    }
}
