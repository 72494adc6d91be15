namespace Tumbletray.Game;

/// <summary>The page of the seed's path up a beanstalk, seen from the leaf on which the seed stands.</summary>
public sealed class UISeedView : UIPage
{
    readonly StepPath path;
    readonly TextButton next;
    readonly RectNode words, summit;
    bool isFirst, isEnd, isVisit;

    static SeedModel Model => SeedModel.Instance;

    /// <param name="call">Called when the page closes. Null if the player has opened the page, which then has a button to play on.</param>
    public static void OnShow(Action? call = null, bool isFirst = false, bool isEnd = false) =>
        UIManager.Instance.Show<UISeedView>(view => (view.isFirst, view.isEnd, view.isVisit) = (isFirst, isEnd, call is null), call);

    public UISeedView() : base("seedpath", 0x57B531, SeedModel.Title, null, Explain)
    {
        Add(new TimeFinshedAni(() => isEnd ? 0 : Model.RoundLeft) { Anchor = Anchor.TopLeft, Offset = new(172, -86) });
        Content =
        [
            new Button { Anchor = Anchor.Fill, Clicked = () => path!.Hurry() },
            path = new StepPath(BeanStalk.Plan, Scenery, BeanStalk.Hero, 540, summit = Summit())
            {
                // The chest at the top is a node of its own.
                PrizeOf = static step => Model.IsRewarded(step) || step == Model.GetCurStageMaxLv() ? [] : Model.PrizeAt(step),
                IsTaken = static step => step != Model.GetCurStageMaxLv() && Model.IsRewarded(step),
            },
            words = new RectNode("words") { Anchor = Anchor.Bottom, Offset = new(0, 390) },
            next = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID769", OnNext) { Anchor = Anchor.Bottom, Size = new(560, 180), Offset = new(0, 190) },
        ];
        this.EachSecond(() =>
        {
            if (IsAcitive() && next.Active && CanPlay && Model.RoundLeft < 1) Model.TellEnd();
        });
    }

    static void Explain() => UIPictureHelpView.OnShow(
        SeedModel.Title, ("garden", SeedModel.Seed, "ID35601"), ("clouds", "chest_open_gold", "ID35602"), ("garden", "leaf", "ID35603"));

    /// <summary>Creates the chest on its cloud at the top.</summary>
    RectNode Summit() => new("summit")
    {
        Children =
        [
            new Image(Bits.Glow) { Size = new(760), Tint = new(1, 0.96f, 0.6f, 0.8f) },
            new Image { Sprite = Things.LargePortrait("chest_open_gold"), Size = new(340), Offset = new(0, 30) },
            new Image { Sprite = Things.LargePortrait("cloud"), Size = new(330), Offset = new(-160, -130) },
            new Image { Sprite = Things.LargePortrait("cloud"), Size = new(350), Offset = new(150, -136), Scale = new(-1, 1, 1) },
            new Image { Sprite = Things.LargePortrait("cloud"), Size = new(260), Offset = new(0, -176) },
            new RectNode { Components = [new Particles(Drifts.Twinkle with { Around = new(420, 240), Rate = 5, Burst = 8 })] },
            new Button { Size = new(420, 380), Clicked = ShowChest },
        ],
    };

    void ShowChest() => RewardTipsShow.OnShow(summit, Model.PrizeAt(Model.GetCurStageMaxLv()));

    protected override void Refresh()
    {
        path.Last = Model.GetCurStageMaxLv();
        words.DestroyChildren();
        next.Active = false;
        var news = Model.TakeNews();
        path.Stand(news.From);
        if (isFirst && news.To == 0)
        {
            path.Tour(() => Arrive(news.Found));
            return;
        }
        if (news.From == news.To)
        {
            Arrive(news.Found);
            return;
        }
        if (news.To < news.From) After(0.4f, () => SoundManager.Instance.PlaySound("whoosh.mp3"));
        After(0.4f, () => path.Walk(news.From, news.To, () => Arrive(news.Found, hasFallen: news.To < news.From)));
    }

    void Arrive(IReadOnlyList<RewardFlight> found, bool hasFallen = false)
    {
        bool isTop = Model.Data.SeedCurLevel > 0 && Model.Data.SeedCurLevel >= path.Last;
        SoundManager.Instance.PlaySound(hasFallen ? "land.mp3" : "pop.mp3");
        // After the event, don't say that the seed will climb up again.
        if (hasFallen && !isEnd || isTop || isFirst) Say(isTop ? "ID35605" : hasFallen ? "ID35604" : "ID35601");
        if (isTop) Add(new RectNode { Anchor = Anchor.Top, Components = [new Particles(Bursts.Confetti)] }).Destroy(6);
        if (found.Count > 0) UIRewardBoxView.OnShow(found, ShowNext, pifu: isTop ? 5 : 2);
        else ShowNext();
    }

    bool CanPlay => isVisit && !isEnd && Model.Data.IsStart;

    void ShowNext()
    {
        next.Text.SetKeyId(CanPlay ? "ID769" : "ID54");
        next.Active = true;
        next.ScaleTo(1, 0.25f, Ease.OutBack).From(0.4f);
    }

    void Say(string textId)
    {
        var bubble = words.Add(new Image(Skins.Bubble)
        {
            Size = new(820, 150),
            Children = [new TextI18N(textId, Lettering.Reading with { Size = 42 }) { Inset = new(36, 12, 36, 16) }],
        });
        bubble.ScaleTo(1, 0.25f, Ease.OutBack).From(0.3f);
    }

    void OnNext()
    {
        if (CanPlay) PlayOn();
        else Close();
    }

    /// <summary>Closes the page. While the seed is moving, only speeds it up instead.</summary>
    public override void OnCloseClick()
    {
        if (path.IsMoving) path.Hurry();
        else Close();
    }

    static void Show(Host host, int from, int to) => EventScenes.Begin(host, KXCOPSNode.ps_winStreak, () =>
    {
        Model.Meet();
        Model.RefreshData();
        Model.Data.SeedLastLevel = from;
        for (int step = 1; step <= Math.Max(from, to); step++) Model.Data.RewardSates[step] = true;
        Model.Data.SeedCurLevel = to;
        OnShow();
    });

    [PictureScene("seed-path")]
    static void Climbing(Host host) => Show(host, 6, 7);

    [PictureScene("seed-falls")]
    static void Falling(Host host) => Show(host, 7, 0);

    [PictureScene("seed-begins")]
    static void Beginning(Host host) => EventScenes.Begin(host, KXCOPSNode.ps_winStreak, static () =>
    {
        Model.Meet();
        Model.RefreshData();
        OnShow(isFirst: true);
    });

    [PictureScene("seed-help")]
    static void Helping(Host host) => EventScenes.Begin(host, KXCOPSNode.ps_winStreak, static () =>
    {
        Model.Meet();
        Model.RefreshData();
        OnShow();
        Host.Current.Screen.After(0.3f, Explain);
    });

    [PictureScene("seed-top")]
    static void Arriving(Host host) => Show(host, 13, 14);
}
