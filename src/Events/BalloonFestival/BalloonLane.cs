namespace Tumbletray.Game;

/// <summary>
/// A racer's balloon above its mat on the meadow. It bobs in the air, rises after a won level, and falls when a heavy anchor drops on it.
/// </summary>
sealed class BalloonLane : RectNode
{
    static readonly string[] balloonPictures =
        ["airbasket_red", "airbasket_blue", "airbasket_green", "airbasket_yellow", "airbasket_purple", "airbasket_pink"];

    readonly RectNode balloon;
    readonly Image crown;
    readonly Label progressLabel;
    readonly int lane, target;
    int shownProgress;

    /// <param name="colourIndex">The index of the balloon's colour.</param>
    /// <param name="lane">The position relative to the player's lane in the middle. Negative values are further left.</param>
    public BalloonLane(int colourIndex, int lane, BalloonFestivalItemData racer, int target, bool isOwn)
    {
        this.lane = lane;
        this.target = target;
        Racer = racer;
        float size = isOwn ? 460 : 370;
        PlayerPicture face;
        NameLabel name;
        Children =
        [
            // The player's sign in the middle is wider, so the others move outwards.
            new Image(isOwn ? Skins.GoldRow : Skins.Row)
            {
                Size = new(isOwn ? 244 : 188, 126), Offset = BalloonMeadow.BasketPosition(lane, progress: 0) + new Vector2(16 * Math.Sign(lane), -110),
                Children =
                [
                    progressLabel = new Label("", TextStyles.OnScene with { Size = 54 }) { Offset = new(0, 26), Size = new(180, 60), Wrap = false },
                    name = new NameLabel { Offset = new(0, -30), Size = new(isOwn ? 206 : 168, 46), LetterSize = 36 },
                ],
            },
            balloon = new RectNode("balloon")
            {
                Children =
                [
                    // Each colour bobs at its own speed, for variety.
                    new RectNode("bobbing")
                    {
                        Children =
                        [
                            new Image
                            {
                                Sprite = Things.LargeSpriteOf(balloonPictures[colourIndex % balloonPictures.Length]),
                                Size = new(size), Offset = new(0, size * 0.4f),
                            },
                            face = new PlayerPicture { Size = new(isOwn ? 124 : 100), Offset = new(0, size * 0.12f) },
                            crown = new Image { Sprite = Things.SpriteOf("crown"), Size = new(130), Offset = new(0, size * 0.9f), Active = false },
                        ],
                    }.Repeat(bobbing => new Sequence()
                        .Append(bobbing.OffsetToY(14, 1.1f + 0.13f * colourIndex, Ease.InOutSine).From(-4).Loop(2, pingPong: true))),
                ],
            },
        ];
        var racerLook = BalloonFestivalModel.Instance.LookOf(racer);
        face.Show(racerLook);
        name.Show(isOwn ? UserModel.Instance.Name : racer.PlayerName ?? "", racerLook.NameStyle);
    }

    public BalloonFestivalItemData Racer { get; }

    /// <summary>Whether this racer leads and wears the crown.</summary>
    public bool IsLeading
    {
        set
        {
            if (value && !crown.Active) crown.ScaleTo(1, 0.4f, Ease.OutBack).From(0);
            crown.Active = value;
        }
    }

    Vector2 PositionAt(int progress) => BalloonMeadow.BasketPosition(lane, (float)progress / Math.Max(target, 1));

    public void SetProgress(int progress)
    {
        shownProgress = progress;
        balloon.Offset = PositionAt(progress);
        progressLabel.Text = $"{progress}/{target}";
    }

    /// <summary>Animates the balloon from the height that was last shown to the racer's current one.</summary>
    public void AnimateProgress()
    {
        int progress = Racer.Height;
        if (progress == shownProgress) return;
        bool rises = progress > shownProgress;
        shownProgress = progress;
        if (rises)
        {
            SoundManager.Instance.PlaySound("3stage_rise.mp3");
            balloon.OffsetToY(PositionAt(progress).Y, 0.9f, Ease.InOutQuad).Then(OnArrived);
        }
        else Run(Sink(progress));
    }

    IEnumerator<Wait> Sink(int progress)
    {
        SoundManager.Instance.PlaySound("race_bucket.mp3");
        var anchor = Add(new Image { Sprite = Things.SpriteOf("anchor"), Size = new(170), Offset = balloon.Offset + new Vector2(0, 1000) });
        anchor.OffsetToY(balloon.Offset.Y + 330, 0.8f, Ease.InSine);
        yield return 0.8f;
        anchor.FadeTo(0, 0.2f);
        anchor.Destroy(0.3f);
        balloon.ShakeAngles(new(0, 0, 16), 1, 9);
        balloon.OffsetToY(PositionAt(progress).Y, 1, Ease.InQuad).Then(OnArrived);
    }

    void OnArrived()
    {
        progressLabel.Text = $"{shownProgress}/{target}";
        if (shownProgress >= target) balloon.Add(new RectNode { Components = [new Particles(ParticleEffects.Popper)] }).Destroy(4);
    }
}
