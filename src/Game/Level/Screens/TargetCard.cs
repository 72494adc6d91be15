namespace Tumbletray.Game;

/// <summary>
/// A card with a target and the number that is still missing. It is turned over when the level starts, nods at each find and spins away
/// when the target is complete.
/// </summary>
sealed class UILevelTagetItem : RectNode // alias TargetCard
{
    public static readonly Vector2 CardSize = new(166, 190);

    /// <summary>Seconds until the last three objects have burst in the tray.</summary>
    const float MergeSeconds = 1.1f;

    readonly LevelTarget target;
    readonly RectNode card, back, front;
    readonly Image icon, tick;
    readonly Label missingCount;
    readonly Particles effect;
    Sequence? cardAnimation, nodAnimation;

    public UILevelTagetItem(LevelTarget target)
    {
        this.target = target;
        Size = CardSize;
        Children =
        [
            card = new RectNode("card")
            {
                Anchor = Anchor.Fill, PreloadsWhileInactive = true,
                Children =
                [
                    back = new Image(Skins.CardBack)
                    {
                        Anchor = Anchor.Fill, Children = [new Image(EffectSprites.Star) { Size = new(96), Tint = 0xFFE3A0, Offset = new(0, 4) }],
                    },
                    front = new Image(Skins.Card)
                    {
                        Anchor = Anchor.Fill, PreloadsWhileInactive = true,
                        Children =
                        [
                            icon = new Image { Size = new(136), Offset = new(0, 14), KeepsAspectRatio = true },
                            missingCount = new Label("", TextStyles.OnScene with { Size = 64 })
                            {
                                Anchor = Anchor.BottomRight, Size = new(90, 60), Offset = new(-40, 30), IsCounter = true,
                            },
                            tick = new Image { Sprite = Things.SpriteOf("tick"), Size = new(150), Offset = new(0, 4), PreloadsWhileInactive = true },
                        ],
                    },
                ],
            },
        ];
        effect = Add(new Particles(ParticleEffects.Landing) { PlaysOnStart = false });
        AssetLoader.Instance.LoadObjectIcon(icon, target.Name);
        ResetCard();
        card.Active = false;
    }

    /// <summary>Whether the target is complete and its card has gone.</summary>
    public bool IsGone { get; private set; }

    /// <summary>Raised when the card has come back or disappeared, so that its neighbours can make room or close up.</summary>
    public event Action? VisibilityChanged;

    /// <summary>After a delay in seconds, makes the card appear face down and turns it over.</summary>
    public void Deal(float delay)
    {
        card.Active = true;
        card.Scale = Vector3.Zero;
        cardAnimation = new Sequence()
            .Wait(delay)
            .Append(card.ScaleTo(1, 0.25f, Ease.OutBack))
            .Append(card.ScaleTo(new Vector3(0, 1.1f, 1), 0.12f, Ease.InQuad))
            .Call(() => ShowSide(isFront: true))
            .Append(card.ScaleTo(new Vector3(1.18f, 1.18f, 1), 0.12f))
            .Append(card.ScaleTo(1, 0.2f, Ease.OutBack))
            .Join(card.TurnTo(-10, 0.08f))
            .Append(card.TurnTo(0, 0.12f, Ease.OutBack));
    }

    public void UpdateNum()
    {
        ShowMissing();
        if (!target.IsComplete)
        {
            if (IsGone || tick.Active) ComeBack();
            else Nod();
        }
        else if (!tick.Active) Finish();
    }

    /// <summary>Brings the card back, because some of its objects lie on the board again.</summary>
    void ComeBack()
    {
        ResetCard();
        ShowSide(isFront: true);
        card.ScaleTo(1, 0.3f, Ease.OutBack).From(0);
        VisibilityChanged?.Invoke();
    }

    void ResetCard()
    {
        cardAnimation?.Stop();
        nodAnimation?.Stop();
        IsGone = tick.Active = false;
        card.Scale = Vector3.One;
        card.Angles = Vector3.Zero;
        icon.Scale = Vector3.One;
        icon.Alpha = 1;
        missingCount.Active = true;
        ShowMissing();
        ShowSide(isFront: false);
    }

    void ShowMissing() => missingCount.Text = $"{Math.Max(target.Required - target.Collected, 0)}";

    void ShowSide(bool isFront)
    {
        front.Active = isFront;
        back.Active = !isFront;
    }

    void Nod()
    {
        effect.Play();
        nodAnimation?.Stop();
        icon.Scale = Vector3.One;
        Scale = Vector3.One;
        nodAnimation = new Sequence()
            .Append(this.ScaleTo(1.2f, 0.1f))
            .Append(this.ScaleTo(0.94f, 0.12f, Ease.InOutSine))
            .Join(icon.ScaleTo(new Vector3(1.2f, 0.9f, 1), 0.12f))
            .Append(this.ScaleTo(1, 0.14f, Ease.OutBack))
            .Join(icon.ScaleTo(1, 0.2f, Ease.OutBack));
    }

    /// <summary>Stamps a tick on the card. The first time, a tutorial explains what this means before the card goes.</summary>
    void Finish()
    {
        ResetCard();
        ShowSide(isFront: true);
        missingCount.Active = false;
        tick.Active = true;
        tick.Scale = new(3.5f);
        tick.Alpha = 0;
        MoveToFront();
        cardAnimation = new Sequence()
            .Append(card.ScaleTo(1.4f, 0.18f, Ease.OutBack))
            .Join(card.TurnTo(-15, 0.18f))
            .Join(icon.FadeTo(0.25f, 0.18f))
            .Append(tick.ScaleTo(0.9f, 0.18f, Ease.InQuad))
            .Join(tick.FadeTo(1, 0.12f))
            .Call(effect.Play)
            .Append(card.TurnTo(0, 0.18f, Ease.OutBack))
            .Join(card.ScaleTo(1.2f, 0.18f, Ease.OutBack))
            .Join(tick.ScaleTo(1, 0.1f))
            .Wait(0.1f);
        if (TutorialModel.Instance.IsDone(TutorialModel.CardStep)) cardAnimation.Then(SpinAway);
        else Run(Explain());
    }

    void SpinAway()
    {
        const float halfTurnSeconds = 0.08f;
        SoundManager.Instance.PlaySound("rate.mp3");
        cardAnimation = new Sequence();
        for (int turn = 0; turn < 4; turn++)
        {
            bool isFront = turn % 2 == 1;
            cardAnimation.Append(card.ScaleTo(new Vector3(0, 1.2f, 1), halfTurnSeconds, Ease.InQuad))
                .Call(() => ShowSide(isFront))
                .Append(card.ScaleTo(1.2f - 0.1f * turn, halfTurnSeconds));
        }
        cardAnimation.Append(card.ScaleTo(0, 0.16f, Ease.InBack)).Then(() =>
        {
            IsGone = true;
            VisibilityChanged?.Invoke();
        });
    }

    IEnumerator<Wait> Explain()
    {
        yield return MergeSeconds;
        // Don't open the tutorial over the pause menu.
        yield return Wait.Until(static () => !LevelPauses.IsPaused);
        // The player may have won before the tutorial could begin.
        if (RunningLevel.Instance.IsWin) SpinAway();
        else TutorialModel.Instance.ShowStep(TutorialModel.CardStep, SpinAway);
    }
}
