namespace Tumbletray.Game;

/// <summary>A sign that shows which key a box needs and how many. It is drawn above the heap, so that it can always be read.</summary>
sealed class BoxSign : RectNode
{
    /// <summary>The drawing order: above the board, below everything around it.</summary>
    const int DrawOrder = 17;

    readonly Label missingCount;
    readonly Image tick, icon;

    public BoxSign(string keyModel, int count)
    {
        LetsTouchesThrough = true;
        Order = DrawOrder;
        // The sign grows once its box has landed.
        Scale = Vector3.Zero;
        Children =
        [
            new Image(Skins.Card)
            {
                Size = new(190, 112),
                Children =
                [
                    icon = new Image { Size = new(92), Offset = new(-38, 5), KeepsAspectRatio = true },
                    missingCount = new Label($"{count}", TextStyles.OnScene with { Size = 66 }) { Offset = new(46, 4), IsCounter = true },
                    tick = new Image { Sprite = Things.SpriteOf("tick"), Size = new(96), Offset = new(46, 6), Active = false, PreloadsWhileInactive = true },
                ],
            },
        ];
        AssetLoader.Instance.LoadObjectIcon(icon, keyModel);
        Host.Current.PendingViews.Add(this);
    }

    /// <summary>The icon that keys fly to.</summary>
    public RectNode Icon => icon;

    /// <summary>Shows how many keys are missing, or a tick when there are none.</summary>
    public void Show(int count)
    {
        missingCount.Active = count > 0;
        tick.Active = count <= 0;
        missingCount.Text = $"{count}";
        this.Pulse();
    }
}

/// <summary>Keys that have cleared and fly to their box, with a trail of light.</summary>
sealed class FlyingKeys : RectNode
{
    readonly Particles trail;
    readonly Image icon;

    public FlyingKeys(string keyModel)
    {
        trail = Add(new Particles(ParticleEffects.Trail) { PlaysOnStart = false });
        Children = [icon = new Image { Size = new(120), KeepsAspectRatio = true }];
        AssetLoader.Instance.LoadObjectIcon(icon, keyModel);
    }

    /// <summary>The key swings back first, as if it were thrown.</summary>
    public void FlyTo(BoxSign sign, Action onLanded)
    {
        Vector3 start = WorldPosition, end = sign.Icon.WorldPosition, back = (start - end) * 0.4f;
        float seconds = Math.Clamp((end - start).Length() / 8, 0.35f, 0.6f);
        new Sequence()
            .Append(icon.ScaleTo(1.3f, 0.16f, Ease.OutBack).From(0.3f))
            .Call(trail.Play)
            .Append(this.MoveOnCurve(start + back + new Vector3(start.X > end.X ? 1.2f : -1.2f, 0.6f, 0), end, seconds, Ease.InQuad))
            .Join(icon.ScaleTo(0.8f, seconds))
            .Then(() =>
            {
                trail.Stop();
                icon.Active = false;
                Destroy(delay: 0.6f);
                onLanded();
            });
    }
}
