namespace Tumbletray.Game;

/// <summary>
/// A racer's balloon above its mat on the meadow. It bobs in the air, rises after a won level, and falls when a heavy anchor drops on it.
/// </summary>
sealed class BalloonLane : RectNode
{
    internal static readonly string[] Balloons =
        ["airbasket_red", "airbasket_blue", "airbasket_green", "airbasket_yellow", "airbasket_purple", "airbasket_pink"];

    readonly RectNode balloon;
    readonly Image crown;
    readonly Label process;
    readonly int place, target;
    int shown;

    /// <param name="look">The index of the balloon's colour.</param>
    /// <param name="place">The position relative to the player's lane in the middle. Negative values are further left.</param>
    public BalloonLane(int look, int place, BalloonFestivalItemData racer, int target, bool isOwn)
    {
        (this.place, this.target, Racer) = (place, target, racer);
        float size = isOwn ? 460 : 370;
        FrameCom face;
        NameCom name;
        Children =
        [
            new Image(isOwn ? Skins.OwnRow : Skins.Row)
            {
                Size = new(isOwn ? 244 : 188, 126), Offset = BalloonMeadow.At(place, 0) + new Vector2(16 * Math.Sign(place), -110),
                Children =
                [
                    process = new Label("", Lettering.OnScene with { Size = 54 }) { Offset = new(0, 26), Size = new(180, 60), Wrap = false },
                    name = new NameCom { Offset = new(0, -30), Size = new(isOwn ? 206 : 168, 46), LetterSize = 36 },
                ],
            },
            balloon = new RectNode("balloon")
            {
                Children =
                [
                    new RectNode("bobbing")
                    {
                        Children =
                        [
                            new Image { Sprite = Things.LargePortrait(Balloons[look % Balloons.Length]), Size = new(size), Offset = new(0, size * 0.4f) },
                            face = new FrameCom { Size = new(isOwn ? 124 : 100), Offset = new(0, size * 0.12f) },
                            crown = new Image { Sprite = Things.Portrait("crown"), Size = new(130), Offset = new(0, size * 0.9f), Active = false },
                        ],
                    }.Repeat(bobbing => new Sequence().Append(bobbing.OffsetToY(14, 1.1f + 0.13f * look, Ease.InOutSine).From(-4).Loop(2, back: true))),
                ],
            },
        ];
        var wears = BalloonFestivalModel.Instance.LookOf(racer);
        face.Show(wears);
        name.Show(isOwn ? UserModel.Instance.username : racer.PlayerName ?? "", wears.Front);
    }

    public BalloonFestivalItemData Racer { get; }

    /// <summary>Whether this racer leads and wears the crown.</summary>
    public bool IsFirst
    {
        set
        {
            if (value && !crown.Active) crown.ScaleTo(1, 0.4f, Ease.OutBack).From(0);
            crown.Active = value;
        }
    }

    Vector2 PlaceAt(int progress) => BalloonMeadow.At(place, (float)progress / Math.Max(target, 1));

    public void Put(int progress)
    {
        shown = progress;
        balloon.Offset = PlaceAt(progress);
        process.Text = $"{progress}/{target}";
    }

    /// <summary>Animates the balloon from the height that was last shown to the racer's current one.</summary>
    public void Move()
    {
        int progress = Racer.PassLvCount;
        if (progress == shown) return;
        bool rises = progress > shown;
        shown = progress;
        if (rises)
        {
            SoundManager.Instance.PlaySound("3stage_rise.mp3");
            balloon.OffsetToY(PlaceAt(progress).Y, 0.9f, Ease.InOutQuad).Then(Arrive);
        }
        else Run(Sink(progress));
    }

    IEnumerator<Wait> Sink(int progress)
    {
        SoundManager.Instance.PlaySound("race_bucket.mp3");
        var weight = Add(new Image { Sprite = Things.Portrait("anchor"), Size = new(170), Offset = balloon.Offset + new Vector2(0, 1000) });
        weight.OffsetToY(balloon.Offset.Y + 330, 0.8f, Ease.InSine);
        yield return 0.8f;
        weight.FadeTo(0, 0.2f);
        weight.Destroy(0.3f);
        balloon.ShakeAngles(new(0, 0, 16), 1, 9);
        balloon.OffsetToY(PlaceAt(progress).Y, 1, Ease.InQuad).Then(Arrive);
    }

    void Arrive()
    {
        process.Text = $"{shown}/{target}";
        if (shown >= target) balloon.Add(new RectNode { Components = [new Particles(Bursts.Popper)] }).Destroy(4);
    }
}
