/*
 * Stacks a closed and an open picture of a chest, of which just one is active at a time. The
 * constructor picks the sprites and calls Close, which sets the resting state. Open plays a
 * sequence that swaps the pictures midway, and the chest then stays open until Close is called.
 */
namespace Tumbletray.Game;

/// <summary>A chest that can be opened: <c>new TreasureChest("chest_blue") { Size = new(300) }</c>, then <see cref="Open"/>.</summary>
public sealed class TreasureChest : RectNode
{
    readonly Image closed, open, glow;
    readonly Particles sparks;

    public TreasureChest(string model = "chest")
    {
        Size = new(300);
        Children =
        [
            glow = new Image(EffectSprites.Glow) { Inset = new(-120), Tint = new(1, 0.9f, 0.55f, 0.9f) },
            open = new Image { Anchor = Anchor.Fill, KeepsAspectRatio = true, PreloadsWhileInactive = true },
            closed = new Image { Anchor = Anchor.Fill, KeepsAspectRatio = true },
        ];
        glow.Add(new Particles(ParticleEffects.Glitter));
        sparks = Add(new Particles(ParticleEffects.Merge) { PlaysOnStart = false });
        ModelName = model;
        Close();
    }

    /// <summary>The chest's model: "chest", "chest_gold" and so on.</summary>
    public string ModelName
    {
        set
        {
            closed.Sprite = Things.LargeSpriteOf(value);
            // Turns "chest_gold" into "chest_open_gold", and plain "chest" into "chest_open".
            open.Sprite = Things.LargeSpriteOf(value.Replace("chest", "chest_open"));
        }
    }

    /// <summary>
    /// Becomes true only at the swap inside the sequence, not as soon as Open is called.
    /// </summary>
    public bool IsOpen => open.Active;

    public void Close()
    {
        // Comes first, so that no running tween overwrites the scale and angles set below.
        this.StopTweens();
        closed.Active = true;
        open.Active = false;
        glow.Active = false;
        Scale = Vector3.One;
        Angles = Vector3.Zero;
    }

    /// <summary>Plays the opening: the chest ducks, trembles and springs open.</summary>
    /// <param name="onOpened">Called when the lid is open and things may fly out.</param>
    public void Open(Action? onOpened = null)
    {
        if (IsOpen) return;
        SoundManager.Instance.PlaySound("open_box.mp3");
        new Sequence()
            .Append(this.ScaleTo(new Vector3(1.1f, 0.84f, 1), 0.14f, Ease.OutQuad))
            .Join(this.ShakeAngles(new(0, 0, 4), 0.3f, swingsPerSecond: 22))
            .Append(this.ScaleTo(new Vector3(0.9f, 1.2f, 1), 0.1f, Ease.OutQuad))
            .Call(() =>
            {
                closed.Active = false;
                open.Active = true;
                glow.Active = true;
                // Runs beside the sequence, so the glow grows while the chest goes on bouncing.
                glow.ScaleTo(1, 0.3f, Ease.OutBack).From(0.2f);
                sparks.Play();
                // The chest still bounces for 0.1 + 0.25 = 0.35 seconds after this call.
                onOpened?.Invoke();
            })
            .Append(this.ScaleTo(new Vector3(1.08f, 0.93f, 1), 0.1f))
            .Append(this.ScaleTo(1, 0.25f, Ease.OutBack));
    }
}
