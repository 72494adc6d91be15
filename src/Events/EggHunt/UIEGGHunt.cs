namespace Tumbletray.Game;

/// <summary>
/// The page of the egg hunt: six painted eggs in nests on a meadow. The player chooses an egg and watches a video, then a hammer opens it.
/// The shell stays, with the reward in it.
/// </summary>
public sealed class UIEGGHunt : UIPage
{
    static readonly string[] looks = ["red", "blue", "yellow", "green", "purple", "pink"];

    /// <summary>The angle of the waiting hammer, in degrees to the left.</summary>
    const float Raised = 30;

    readonly EggItem[] eggs;
    readonly Image hammer, rest;
    readonly VideoButton open;
    readonly Label cdtimeT;
    int chosen;
    bool isBusy;

    static EgghuntModel Hunt => EgghuntModel.Instance;

    public static void OnShow(Action? notifyClose = null) => UIManager.Instance.Show<UIEGGHunt>(closed: notifyClose);

    public UIEGGHunt() : base("egghunt", 0x4FAE3C, "ID30317")
    {
        Content =
        [
            new FootShadow(210) { Offset = new(-400, -742) },
            new Image { Sprite = Things.LargePortrait("rabbit"), Anchor = Anchor.Top, Size = new(270), Offset = new(-400, -622) }
                .Repeat(UIResultAwardView.Breathe),
            new SpeechBubble("ID32633") { Anchor = Anchor.Top, Size = new(600, 180), Offset = new(120, -530) },
            .. eggs = [.. Enumerable.Range(0, EgghuntModel.Eggs).Select(Egg)],
            hammer = new Image { Sprite = Things.LargePortrait("hammer"), Size = new(250), Pivot = new(0.28f, 0.12f), Active = false, TouchThrough = true },
            open = new VideoButton("ID33", () => OnClickOpenAdEgg(chosen)) { Anchor = Anchor.Bottom, Size = new(600, 190), Offset = new(0, 220) },
            rest = new Image(Skins.Pill)
            {
                Anchor = Anchor.Bottom, Size = new(400, 120), Offset = new(0, 220),
                Children =
                [
                    new Image { Sprite = Things.Portrait("alarmfriend"), Anchor = Anchor.Left, Size = new(170), Offset = new(20, 8) },
                    cdtimeT = new Label("", Lettering.OnBlue with { Size = 68 }) { Offset = new(40, 4), Wrap = false },
                ],
            },
        ];
        this.EachSecond(Show);

        EggItem Egg(int place) => new(looks[place], () => Choose(place)) { Offset = new((place % 3 - 1) * 344, 120 - place / 3 * 490) };
    }

    protected override void Refresh()
    {
        isBusy = false;
        Show();
    }

    void Show()
    {
        if (isBusy) return;
        bool isReady = Hunt.IsEggOpenCdTime(), isDone = Hunt.CanOpenEggNum() == 0;
        if (!isDone && !IsClosed(chosen)) chosen = Enumerable.Range(0, eggs.Length).First(IsClosed);
        for (int place = 0; place < eggs.Length; place++) eggs[place].Init(Hunt.Data.EgghuntDatas.GetValueOrDefault(place), !isDone && place == chosen);
        (open.Active, rest.Active) = (!isDone && isReady, isDone || !isReady);
        hammer.Active = open.Active;
        Raise(eggs[chosen]);
        cdtimeT.Text = Utility.TimeStr(isDone ? Utility.To12DianTime() : Math.Max(Hunt.GetCdTime(), 0));
    }

    /// <summary>Holds the hammer above an egg, as if by a hand on its right.</summary>
    void Raise(EggItem egg) => (hammer.Offset, hammer.Angles) = (egg.Offset + new Vector2(150, 80), new(0, 0, Raised));

    static bool IsClosed(int place) => Hunt.Data.EgghuntDatas.GetValueOrDefault(place) is { PropsClass: null };

    void Choose(int place)
    {
        if (isBusy || place == chosen) return;
        chosen = place;
        Show();
    }

    /// <summary>Pays the reward before the animation, so that leaving the page doesn't lose it.</summary>
    void OnClickOpenAdEgg(int place)
    {
        if (isBusy || !Hunt.IsEggOpenCdTime()) return;
        ADManager.Instance.ShowRewardVideoAD("OpenEggAd", () =>
        {
            if (Hunt.OpenEgg(place) is not { } reward || !IsAcitive()) return;
            isBusy = true;
            Run(Smash(eggs[place], reward));
        });
    }

    IEnumerator<Wait> Smash(EggItem egg, PropsClass reward)
    {
        hammer.Active = true;
        Raise(egg);
        var knocks = new Sequence();
        foreach (float angle in (float[])[Raised + 10, Raised, Raised + 10, Raised - 15, Raised + 40]) knocks.Append(hammer.TurnTo(angle, 0.2f, Ease.OutSine));
        yield return 0.9f;
        SoundManager.Instance.PlaySound("SmashEgg.mp3");
        egg.Add(new RectNode { Components = [new Particles(Bursts.Merge)] }).Destroy(1);
        yield return 0.2f;
        (hammer.Active, isBusy) = (false, false);
        Show();
        UIRewardBoxView.OnShow([reward], ResChangeType.EggHuntGift, isGiveReward: false);
    }

    sealed class EggItem : ButtonAnimation
    {
        readonly Image egg, shell, light;
        readonly UIAwardLay reward;

        public EggItem(string look, Action clicked)
        {
            (Size, Clicked) = (new(330, 460), clicked);
            Children =
            [
                light = new Image(Bits.Glow)
                {
                    Size = new(640), Offset = new(0, 20), Tint = 0xFFF6A0,
                    Children = [new Image(Bits.Rays) { Size = new(760), Tint = 0xFFFFC8 }.Repeat(Reactions.Turn)],
                },
                new Image { Sprite = Things.LargePortrait("nest"), Size = new(340), Offset = new(0, -120) },
                shell = new Image { Sprite = Things.LargePortrait($"shell_{look}"), Size = new(270), Offset = new(0, -30) },
                egg = new Image { Sprite = Things.LargePortrait($"egg_{look}"), Size = new(290), Offset = new(0, 10) },
                reward = new UIAwardLay(width: 230) { Offset = new(0, 66) },
            ];
        }

        public void Init(EgghuntData? held, bool isChosen)
        {
            bool isOpen = held?.PropsClass is not null;
            (egg.Active, shell.Active, reward.Active, Interactable, light.Active) = (!isOpen, isOpen, isOpen, !isOpen, isChosen);
            egg.Scale = new(isChosen ? 1.14f : 1);
            if (held?.PropsClass is { } inside) reward.Init(inside);
        }
    }

    [PictureScene("eggs")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        Hunt.OpenEgg(1);
        Hunt.OpenEgg(3);
        Hunt.Data.EggCdTime -= 200;
        OnShow();
    }
}
