/*
 * Shows the egg popup and plays the opening of an egg. Refresh and a tick each second both go
 * through Show, which copies the saved eggs and the cooldown from EgghuntModel into the EggItems
 * and the clock line. A click on an egg leads to a rewarded video, whose callback has the model
 * open the egg and then starts Smash; Smash ends with Show and the reward view. They share isBusy:
 * while it is set, Show changes nothing, so the prize stays hidden until the hammer has landed.
 */
namespace Tumbletray.Game;

/// <summary>Six painted eggs in the grass. A hammer opens one after a video.</summary>
public sealed class UIEGGHunt : UIEffectPanel
{
    /// <summary>
    /// Indexed by an egg's place, so it needs at least EgghuntModel.Eggs entries or the constructor
    /// throws.
    /// </summary>
    static readonly string[] looks = ["egg_red", "egg_blue", "egg_yellow", "egg_green", "egg_purple", "egg_pink"];

    readonly EggItem[] eggs;
    readonly Image hammer;
    readonly Label cdtimeT;
    /// <summary>
    /// True from the moment an egg has been opened in the model until its hammer animation is over.
    /// </summary>
    bool isBusy;

    static EgghuntModel Hunt => EgghuntModel.Instance;

    public static void OnShow(Action? notifyClose = null) => UIManager.Instance.Show<UIEGGHunt>(closed: notifyClose);

    /// <summary>
    /// Eggs lie three to a row: place 4 gets x = (4 % 3 - 1) * 290 = 0 and y = -260 - 4 / 3 * 460 =
    /// -720, the middle of the second row. The division is between integers, and the offsets rely
    /// on it.
    /// </summary>
    public UIEGGHunt()
    {
        Children =
        [
            PopUpBk(),
            PopUp = new PopUpPanel("ID30317", OnCloseClick)
            {
                Size = new(980, 1380),
                Content =
                [
                    new Image(Accent.Of(0x5FB84A).Card)
                    {
                        Inset = new(-34, -44, -34, 184), Children = [new Scenery(0x9FE0FF, 0xE8FFD0, Scenery.Clouds(0.6f), Scenery.Hills(0x9BE07A, 760), Scenery.Hills(0x7CC95E, 420)) { Inset = new(16, 16, 16, 24) }],
                    },
                    .. eggs = [.. Enumerable.Range(0, EgghuntModel.Eggs).Select(place => new EggItem(looks[place], () => OnClickOpenAdEgg(place))
                    {
                        Anchor = Anchor.Top, Offset = new((place % 3 - 1) * 290, -260 - place / 3 * 460),
                    })],
                    hammer = new Image { Sprite = Things.LargePortrait("hammer"), Anchor = Anchor.Top, Size = new(260), Pivot = new(0.7f, 0.2f), Active = false, TouchThrough = true },
                    cdtimeT = new Label("", Lettering.OnScene with { Size = 72 }) { Anchor = Anchor.Bottom, Offset = new(0, 104), Wrap = false },
                    new TextI18N("ID32633", Lettering.Reading with { Size = 42 }) { Anchor = Anchor.Bottom, Offset = new(0, 20), Size = new(840, 70) },
                ],
            },
        ];
        // The cooldown can run out while the panel is open, so the tick both counts the clock down
        // and brings the video buttons back.
        this.EachSecond(Show);
    }

    /// <summary>
    /// The flag has to be cleared before Show, which returns at once while it is set; one left over
    /// from an earlier showing would freeze the board.
    /// </summary>
    protected override void Refresh()
    {
        (isBusy, hammer.Active) = (false, false);
        Show();
    }

    void Show()
    {
        // The model already holds the opened egg at this point, so drawing now would swap it for
        // its prize in mid-swing.
        if (isBusy) return;
        bool isReady = Hunt.IsEggOpenCdTime(), isDone = Hunt.CanOpenEggNum() == 0;
        // A place without an entry yields null, which Init treats as a closed egg.
        for (int place = 0; place < eggs.Length; place++) eggs[place].Init(Hunt.Data.EgghuntDatas.GetValueOrDefault(place), isReady);
        // With no egg left to open, the clock runs to To12DianTime, whatever the cooldown says.
        // Otherwise it is blank when an egg may be opened, or shows the cooldown, where a value
        // such as -1 is shown as 0.
        cdtimeT.Text = isDone ? Utility.TimeStr(Utility.To12DianTime()) : isReady ? "" : Utility.TimeStr(Math.Max(Hunt.GetCdTime(), 0));
    }

    /// <summary>The reward is paid before the hammer falls, so nobody loses it by leaving.</summary>
    void OnClickOpenAdEgg(int place)
    {
        if (isBusy || !Hunt.IsEggOpenCdTime()) return;
        ADManager.Instance.ShowRewardVideoAD("OpenEggAd", () =>
        {
            // OpenEgg stands left of the ||, so it runs even if the panel went away during the
            // video; only the animation is dropped then. A null reward means there is nothing to
            // show.
            if (Hunt.OpenEgg(place) is not { } reward || !IsAcitive()) return;
            isBusy = true;
            Run(Smash(eggs[place], reward));
        });
    }

    IEnumerator<Wait> Smash(EggItem egg, PropsClass reward)
    {
        hammer.Active = true;
        // Egg and hammer are both anchored to the top of the same content, which is why the egg's
        // offset can be reused, moved 90 to the right.
        hammer.Offset = egg.Offset + new Vector2(90, 0);
        hammer.Angles = new(0, 0, -15);
        var knocks = new Sequence();
        // Five turns of 0.2 s last 1 s. The wait of 0.9 s below ends inside the last turn, from
        // -20 to 30, so sound and burst come with the blow; change these times together.
        foreach (float angle in (float[])[-7, -15, -7, -20, 30]) knocks.Append(hammer.TurnTo(angle, 0.2f, Ease.OutSine));
        yield return 0.9f;
        SoundManager.Instance.PlaySound("SmashEgg.mp3");
        egg.Add(new RectNode { Components = [new Particles(Bursts.Merge)] }).Destroy(1);
        // Brings the total to 1.1 s, so the last turn is finished before the hammer disappears.
        yield return 0.2f;
        (hammer.Active, isBusy) = (false, false);
        Show();
        // The model has paid already, so the view is told only to show the prize, not to give it
        // again.
        UIRewardBoxView.OnShow([reward], ResChangeType.EggHuntGift, isGiveReward: false);
    }

    /// <summary>
    /// One place in the grass, showing either the closed egg or the prize found in it.
    /// </summary>
    sealed class EggItem : ButtonAnimation
    {
        readonly Image egg, video;
        readonly UIAwardLay reward;

        public EggItem(string look, Action clicked)
        {
            (Size, Clicked) = (new(270, 400), clicked);
            Children =
            [
                new Image(Bits.Glow) { Offset = new(0, -120), Size = new(300, 90), Tint = new(0.15f, 0.4f, 0.1f, 0.5f) },
                egg = new Image { Sprite = Things.LargePortrait(look), Size = new(290), Offset = new(0, 20) },
                reward = new UIAwardLay(width: 220) { Offset = new(0, 10) },
                video = new Image(Skins.GreenButton)
                {
                    Offset = new(0, -160), Size = new(190, 110),
                    Children = [new Image { Sprite = Things.Portrait("video"), Offset = new(0, 8), Size = new(92) }],
                },
            ];
        }

        /// <summary>
        /// During the cooldown a closed egg loses its video button but stays clickable;
        /// OnClickOpenAdEgg turns such a click down.
        /// </summary>
        public void Init(EgghuntData? held, bool cooledDown)
        {
            // The prize decides, not the entry: a saved entry without a PropsClass still counts as
            // closed.
            bool isOpen = held?.PropsClass is not null;
            (egg.Active, reward.Active, video.Active, Interactable) = (!isOpen, isOpen, !isOpen && cooledDown, !isOpen);
            if (held?.PropsClass is { } inside) reward.Init(inside);
        }
    }

    [PictureScene("eggs")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        // Places count from 0, so these two are the middle of the first row and the left of the
        // second.
        Hunt.OpenEgg(1);
        Hunt.OpenEgg(3);
        Hunt.Data.EggCdTime -= 200;
        OnShow();
    }
}
