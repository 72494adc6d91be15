/*
 * Draws the balloon race at three sizes: BalloonLane is one racer's full lane with its motion,
 * BalloonStrip a small picture of the race, and BFStart an invitation while no race runs. A lane
 * is first set with Put to the progress that was last seen, then Move brings it to the racer's
 * present PassLvCount, rising or sinking, and both end in Arrive. The strip and the invitation
 * read BalloonFestivalModel once, when they are built, and don't follow later changes.
 */
namespace Tumbletray.Game;

/// <summary>A racer's balloon over its place on the ground. It bobs, rises, and sinks when something heavy falls on it.</summary>
sealed class BalloonLane : RectNode
{
    const float Ground = 130, BalloonSize = 214;

    /// <summary>
    /// Lanes wrap round this list by place, but BalloonStrip indexes it directly for up to six
    /// racers, so it must keep at least six entries.
    /// </summary>
    internal static readonly string[] Balloons = ["airbasket_red", "airbasket_blue", "airbasket_green", "airbasket_yellow", "airbasket_purple", "airbasket_pink"];
    static readonly Sprite lane = new Skin { Top = Colour.White.Fade(0.5f), Bottom = Colour.White.Fade(0.22f), Rim = Colour.White.Fade(0.5f), Radius = 34, RimWidth = 4, LipHeight = 0, Shadow = 0, Shine = 0 }.ToSprite("lane");

    /// <summary>
    /// Moved by Put, Move and Sink. The bobbing runs on a child node, so the two motions don't
    /// overwrite each other's offset.
    /// </summary>
    readonly RectNode balloon;
    readonly FrameCom face;
    readonly Image crown;
    readonly NameCom nameText;
    readonly Label process;
    readonly int target;
    /// <summary>
    /// The progress that the balloon shows or is on its way to. It lags behind Racer.PassLvCount
    /// until Move is called.
    /// </summary>
    int shown;

    /// <summary>
    /// Put has to follow: until then the balloon has no height of its own and the progress label is
    /// empty.
    /// </summary>
    public BalloonLane(int place, BalloonFestivalItemData racer, int target, float height, bool isOwn)
    {
        this.target = target;
        Racer = racer;
        Size = new(isOwn ? 204 : 188, height);
        Children =
        [
            new Image(lane) { Anchor = Anchor.Fill, Size = Vector2.Zero, Tint = isOwn ? new(1, 0.9f, 0.4f) : Colour.White },
            balloon = new RectNode("balloon")
            {
                Anchor = Anchor.Bottom,
                Children =
                [
                    new RectNode("bobbing")
                    {
                        // Each place bobs a little slower than the one before, 1.1 seconds a
                        // stroke at place 0 and 1.49 at place 3, so the balloons don't move in
                        // step.
                        Children =
                        [
                            new Image { Sprite = Things.LargePortrait(Balloons[place % Balloons.Length]), Size = new(isOwn ? 250 : BalloonSize), Offset = new(0, 40) },
                            face = new FrameCom { Size = new(84), Offset = new(0, -44) },
                            crown = new Image { Sprite = Things.Portrait("crown"), Size = new(96), Offset = new(0, isOwn ? 176 : 158), Active = false },
                        ],
                    }.Repeat(bobbing => new Sequence().Append(bobbing.OffsetToY(14, 1.1f + 0.13f * place, Ease.InOutSine).From(-4).Loop(2, back: true))),
                ],
            },
            process = new Label("", Lettering.OnScene with { Size = 46 }) { Anchor = Anchor.Bottom, Offset = new(0, 78), Size = new(180, 56), Wrap = false },
            nameText = new NameCom { Anchor = Anchor.Bottom, Offset = new(0, 30), Size = new(176, 46), LetterSize = 34 },
        ];
        // The player's own look and name come from his profile, not from the racer's record, which
        // was filled when the race began. For others, a missing icon or name becomes an empty
        // text.
        var look = isOwn ? PlayerLook.Own : new(racer.Icon ?? "", racer.HeadFram, racer.FrontSolt, racer.BadgeNum);
        face.Show(look);
        nameText.Show(isOwn ? UserModel.Instance.username : racer.PlayerName ?? "", look.Front);
    }

    public BalloonFestivalItemData Racer { get; }

    /// <summary>Nobody is higher.</summary>
    public bool IsFirst
    {
        set
        {
            // The crown pops up only when it was hidden, so setting true again for the same leader
            // doesn't restart the animation.
            if (value && !crown.Active) crown.ScaleTo(1, 0.4f, Ease.OutBack).From(0);
            crown.Active = value;
        }
    }

    /// <summary>
    /// Spreads the progress evenly between 240 above the bottom and 190 below the top. In a lane
    /// 900 high with a target of 10, progress 0 gives 240, 5 gives 475 and 10 gives 710. A target
    /// of 0 counts as 1 to avoid a division by zero.
    /// </summary>
    float HeightAt(int progress) => Ground + 110 + (Height - Ground - 300) * progress / Math.Max(target, 1);

    public void Put(int progress)
    {
        // Without motion or sound; the next Move compares with this value.
        shown = progress;
        balloon.Offset = new(0, HeightAt(progress));
        process.Text = $"{progress}/{target}";
    }

    /// <summary>To where the racer is now, from where he was last seen.</summary>
    public void Move()
    {
        int progress = Racer.PassLvCount;
        if (progress == shown) return;
        bool rises = progress > shown;
        // Stored before the motion starts, so a second Move with the same progress does nothing,
        // and Arrive prints the value that was aimed at.
        shown = progress;
        if (rises)
        {
            SoundManager.Instance.PlaySound("3stage_rise.mp3");
            // At the target the balloon goes 40 higher than its regular place. The label keeps the
            // old number until the balloon has arrived.
            balloon.OffsetToY(HeightAt(progress) + (progress >= target ? 40 : 0), 0.9f, Ease.InOutQuad).Then(Arrive);
        }
        else Run(Sink(progress));
    }

    IEnumerator<Wait> Sink(int progress)
    {
        SoundManager.Instance.PlaySound("race_bucket.mp3");
        // A child of the lane, not of the balloon, and anchored at the bottom like it, so both
        // offsets count from the same point. It starts 700 above the balloon and stops 120 above
        // it.
        var weight = Add(new Image { Sprite = Things.Portrait("anchor"), Size = new(130), Anchor = Anchor.Bottom, Offset = balloon.Offset + new Vector2(0, 700) });
        weight.OffsetToY(balloon.Offset.Y + 120, 0.8f, Ease.InSine);
        // As long as the fall, so the balloon shakes and sinks only once the anchor has hit it.
        yield return 0.8f;
        weight.FadeTo(0, 0.2f);
        // Later than the fade of 0.2 seconds, so the anchor is gone from sight before it is
        // removed.
        weight.Destroy(0.3f);
        balloon.ShakeAngles(new(0, 0, 16), 1, 9);
        balloon.OffsetToY(HeightAt(progress), 1, Ease.InQuad).Then(Arrive);
    }

    void Arrive()
    {
        process.Text = $"{shown}/{target}";
        // Attached to the balloon so that the burst stays with it, and removed after 4 seconds.
        if (shown >= target) balloon.Add(new RectNode { Components = [new Particles(Bursts.Popper)] }).Destroy(4);
    }
}

/// <summary>The race in small, before a level.</summary>
sealed class BalloonStrip : Image
{
    public BalloonStrip() : base(Accent.Of(0x3FA0F0).Card)
    {
        var race = BalloonFestivalModel.Instance;
        // Guards the height formula below, where 3 wins of 5 lift a balloon by 84 of 140. Racers
        // puts the player first, so index 0 is the one with the glow and the larger balloon.
        int target = Math.Max(race.Stage.PassLv, 1);
        Anchor = Anchor.Fill;
        Children =
        [
            .. race.Racers.Take(6).Select((racer, i) => new RectNode("racer")
            {
                Anchor = Anchor.BottomLeft, Offset = new(96 + i * 132, 64),
                Children =
                [
                    new Image(Bits.Glow) { Size = new(190), Offset = new(0, 40 + 140f * racer.PassLvCount / target), Tint = new(1, 0.85f, 0.3f), Active = i == 0 },
                    new Image { Sprite = Things.Portrait(BalloonLane.Balloons[i]), Size = new(i == 0 ? 140 : 112), Offset = new(0, 40 + 140f * racer.PassLvCount / target) },
                    new Label($"{racer.PassLvCount}", Lettering.OnScene with { Size = 40 }) { Offset = new(0, -26) },
                ],
            }),
            new Image { Sprite = Things.Portrait("coins"), Anchor = Anchor.Right, Offset = new(-90, 30), Size = new(130) },
            new Label($"{race.Coins}", Lettering.OnScene with { Size = 46 }) { Anchor = Anchor.Right, Offset = new(-90, -60) },
        ];
    }
}

/// <summary>Before a level, while no race runs: what there is to win, and a button to start.</summary>
sealed class BFStart : Image
{
    public BFStart() : base(Accent.Of(0x3FA0F0).Card)
    {
        var race = BalloonFestivalModel.Instance;
        Anchor = Anchor.Fill;
        Children =
        [
            new Image { Sprite = Things.LargePortrait("airbasket_red"), Anchor = Anchor.Left, Offset = new(150, 6), Size = new(290) },
            new TextI18N("ID944", Lettering.Reading with { Size = 46 }, race.Data.LevelStage) { Offset = new(130, 90), Size = new(520, 70), Wrap = false },
            new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID32", OnStartClick) { Offset = new(40, -46), Size = new(330, 140) },
            new Image { Sprite = Things.Portrait("coins"), Anchor = Anchor.Right, Offset = new(-110, -26), Size = new(130) },
            new Label($"{race.Coins}", Lettering.OnScene with { Size = 50 }) { Anchor = Anchor.Right, Offset = new(-110, -104) },
        ];
    }

    void OnStartClick()
    {
        // Hidden first to make room for the race; its OnShow is passed on to the race view as the
        // next step.
        UIManager.Instance.Hide<UILevelEnterPro>();
        // On the first start in a round the model hands this callback to the gift's view; on later
        // starts it runs at once.
        BalloonFestivalModel.Instance.OnClickStart(static () => UIBalloonFestivalView.OnShow(UILevelEnterPro.OnShow));
    }
}
