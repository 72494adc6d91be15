namespace Tumbletray.Game;

/// <summary>
/// The page of the egg hunt: six painted eggs in nests on a meadow. The player chooses an egg and watches a video, then a hammer opens it.
/// The shell stays, with the reward in it.
/// </summary>
public sealed partial class UIEGGHunt : UIPage
{
    const string EggHunt = "ID30317", WatchToOpenAnEgg = "ID32633", OpenTheEgg = "ID33";

    static readonly string[] colours = ["red", "blue", "yellow", "green", "purple", "pink"];

    /// <summary>The angle of the waiting hammer, in degrees to the left.</summary>
    const float RaisedAngle = 30;

    readonly EggItem[] eggs;
    readonly Image hammer, waitPanel;
    readonly VideoButton openButton;

    /// <summary>Counts down to the next egg, or to midnight if all eggs are open.</summary>
    readonly Label timeText;

    /// <summary>The index of the egg that the hammer will open.</summary>
    int chosen;
    bool isAnimating;

    static EgghuntModel Hunt => EgghuntModel.Instance;

    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIEGGHunt>(onClosed: onClosed);

    public UIEGGHunt() : base("egghunt", 0x4FAE3C, EggHunt)
    {
        Content =
        [
            new FootShadow(210) { Offset = new(-400, -742) },
            new Image { Sprite = Things.LargeSpriteOf("rabbit"), Anchor = Anchor.Top, Size = new(270), Offset = new(-400, -622) }
                .Repeat(Reactions.SlowPulse),
            new SpeechBubble(WatchToOpenAnEgg) { Anchor = Anchor.Top, Size = new(600, 180), Offset = new(120, -530) },
            .. eggs = [.. Enumerable.Range(0, EgghuntModel.EggCount).Select(CreateEgg)],
            hammer = new Image { Sprite = Things.LargeSpriteOf("hammer"), Size = new(250), Pivot = new(0.28f, 0.12f), Active = false, LetsTouchesThrough = true },
            openButton = new VideoButton(OpenTheEgg, () => OpenEggForVideo(chosen)) { Anchor = Anchor.Bottom, Size = new(600, 190), Offset = new(0, 220) },
            waitPanel = new Image(Skins.Pill)
            {
                Anchor = Anchor.Bottom, Size = new(400, 120), Offset = new(0, 220),
                Children =
                [
                    new Image { Sprite = Things.SpriteOf("alarmfriend"), Anchor = Anchor.Left, Size = new(170), Offset = new(20, 8) },
                    timeText = new Label("", TextStyles.OnBlue with { Size = 68 }) { Offset = new(40, 4), Wrap = false },
                ],
            },
        ];
        this.EachSecond(Show);

        EggItem CreateEgg(int index) => new(colours[index], () => Choose(index)) { Offset = new((index % 3 - 1) * 344, 120 - index / 3 * 490) };
    }

    protected override void Refresh()
    {
        isAnimating = false;
        Show();
    }

    void Show()
    {
        if (isAnimating) return;
        bool isReady = Hunt.IsEggOpenCdTime(), areAllOpen = Hunt.CanOpenEggNum() == 0;
        if (!areAllOpen && !IsClosed(chosen)) chosen = Enumerable.Range(0, eggs.Length).First(IsClosed);
        for (int index = 0; index < eggs.Length; index++)
        {
            bool isChosen = !areAllOpen && index == chosen;
            eggs[index].Init(Hunt.Data.EgghuntDatas.GetValueOrDefault(index), isChosen);
        }
        openButton.Active = !areAllOpen && isReady;
        waitPanel.Active = areAllOpen || !isReady;
        hammer.Active = openButton.Active;
        RaiseHammer(eggs[chosen]);
        timeText.Text = Utility.TimeStr(areAllOpen ? Utility.SecondsUntilMidnight() : Math.Max(Hunt.GetCdTime(), 0));
    }

    /// <summary>Holds the hammer above an egg, as if by a hand on its right.</summary>
    void RaiseHammer(EggItem egg)
    {
        hammer.Offset = egg.Offset + new Vector2(150, 80);
        hammer.Angles = new(0, 0, RaisedAngle);
    }

    static bool IsClosed(int index) => Hunt.Data.EgghuntDatas.GetValueOrDefault(index) is { PropsClass: null };

    void Choose(int index)
    {
        if (isAnimating || index == chosen) return;
        chosen = index;
        Show();
    }

    /// <summary>Pays the reward before the animation, so that leaving the page doesn't lose it.</summary>
    void OpenEggForVideo(int index)
    {
        if (isAnimating || !Hunt.IsEggOpenCdTime()) return;
        ADManager.Instance.ShowRewardVideoAD("OpenEggAd", () =>
        {
            if (Hunt.OpenEgg(index) is not { } reward || !IsOpen) return;
            isAnimating = true;
            Run(Smash(eggs[index], reward));
        });
    }

    /// <summary>Lets the hammer knock and then open an egg, and shows the reward.</summary>
    IEnumerator<Wait> Smash(EggItem egg, RewardFlight reward)
    {
        hammer.Active = true;
        RaiseHammer(egg);
        // The hammer knocks twice, swings back and strikes. The blow lands after 0.9 seconds.
        float[] angles = [RaisedAngle + 10, RaisedAngle, RaisedAngle + 10, RaisedAngle - 15, RaisedAngle + 40];
        var knocks = new Sequence();
        foreach (float angle in angles) knocks.Append(hammer.TurnTo(angle, 0.2f, Ease.OutSine));
        yield return 0.9f;
        SoundManager.Instance.PlaySound("SmashEgg.mp3");
        egg.Add(new RectNode { Components = [new Particles(ParticleEffects.Merge)] }).Destroy(1);
        yield return 0.2f;
        hammer.Active = false;
        isAnimating = false;
        Show();
        UIRewardBoxView.OnShow([reward]);
    }

    sealed class EggItem : GameButton
    {
        readonly Image egg, shell, light;
        readonly RewardCell reward;

        public EggItem(string colour, Action onTapped)
        {
            Size = new(330, 460);
            Tapped = onTapped;
            Children =
            [
                light = new Image(EffectSprites.Glow)
                {
                    Size = new(640), Offset = new(0, 20), Tint = 0xFFF6A0,
                    Children = [new Image(EffectSprites.Rays) { Size = new(760), Tint = 0xFFFFC8 }.Repeat(Reactions.Turn)],
                },
                new Image { Sprite = Things.LargeSpriteOf("nest"), Size = new(340), Offset = new(0, -120) },
                shell = new Image { Sprite = Things.LargeSpriteOf($"shell_{colour}"), Size = new(270), Offset = new(0, -30) },
                egg = new Image { Sprite = Things.LargeSpriteOf($"egg_{colour}"), Size = new(290), Offset = new(0, 10) },
                reward = new RewardCell(width: 230) { Offset = new(0, 66) },
            ];
        }

        public void Init(EgghuntData? data, bool isChosen)
        {
            bool isOpen = data?.PropsClass is not null;
            egg.Active = !isOpen;
            shell.Active = isOpen;
            reward.Active = isOpen;
            Interactable = !isOpen;
            light.Active = isChosen;
            egg.Scale = new(isChosen ? 1.14f : 1);
            if (data?.PropsClass is { } content) reward.Init(content);
        }
    }
}
