namespace Tumbletray.Game;

/// <summary>The week's gifts on a way that winds down the page. What is taken leaves, all others move up, and the next lock springs open.</summary>
public sealed class UIWeeklyGift : UIPage
{
    const int Places = 6;

    const float MoveTime = 0.4f;

    readonly WeeklyStep[] cells;
    readonly Image[] JianTouParent;
    bool isInAni;

    static WeeklyGiftModel Week => WeeklyGiftModel.Instance;

    internal WeeklyStep? StepAt(int step) => Array.Find(cells, cell => cell.Active && cell.Step == step);

    public static void OnShow() => OnShow(static () => { });

    public static void OnShow(Action call)
    {
        if (Week.CheckIsOpen()) UIManager.Instance.Show<UIWeeklyGift>(closed: call);
        else call();
    }

    public UIWeeklyGift() : base("shop", 0x3CB85A, "ID30320", secondsLeft: static () => WeeklyGiftModel.SecondsLeft) => Content =
    [
        new TopBar { Anchor = Anchor.Top, Offset = new(0, -384) },
        .. cells = [.. Enumerable.Range(0, Places).Select(_ => new WeeklyStep(OnClickBtnClick))],
        .. JianTouParent = [.. Enumerable.Range(0, Places - 1).Select(JianTou)],
    ];

    /// <summary>Two side by side; the way turns at each end.</summary>
    static Vector2 PlaceOf(int place) => new(place % 4 is 1 or 2 ? 268 : -268, 336 - place / 2 * 530);

    /// <summary>Light runs along the arrows.</summary>
    static Image JianTou(int from)
    {
        const float shift = 0.18f, lit = 0.3f;
        var way = PlaceOf(from + 1) - PlaceOf(from);
        var arrow = new Image { Sprite = Things.Portrait("arrow"), Size = new(104), Offset = PlaceOf(from) + way / 2, Angles = new(0, 0, way.Y < 0 ? 90 : way.X > 0 ? 180 : 0) };
        return arrow.Repeat(arrow => new Sequence().Wait(from * shift).Append(arrow.ScaleTo(1.25f, lit, Ease.OutQuad)).Append(arrow.ScaleTo(1, lit, Ease.InQuad)).Wait((Places - from) * shift));
    }

    protected override void Refresh()
    {
        VanteoSdkManager.Instance.OpenActivity(KXCOPSNode.ps_track);
        StopRoutines();
        isInAni = false;
        for (int place = 0; place < Places; place++) cells[place].Show(Week.GetShowId() + place, PlaceOf(place));
        ShowArrows();
    }

    /// <summary>Behind the last gift the way ends.</summary>
    void ShowArrows()
    {
        for (int from = 0; from < JianTouParent.Length; from++) JianTouParent[from].Active = Week.GetShowId() + from + 1 < WeeklyGiftModel.Steps.Count;
    }

    void OnClickBtnClick(WeeklyStep cell)
    {
        if (isInAni || cell.Step != Week.GetShowId()) return;
        Week.Take(cell.Step, flights =>
        {
            isInAni = true;
            SoundManager.Instance.PlaySound("appear_2.mp3");
            foreach (var flight in flights) UtilsTools.Instance.BringReward(flight);
            cell.Take();
            Run(GoOn(cell));
        });
    }

    IEnumerator<Wait> GoOn(WeeklyStep taken)
    {
        yield return 0.9f;
        taken.ScaleTo(0, 0.3f, Ease.InBack);
        yield return 0.25f;
        ShowArrows();
        foreach (var cell in cells)
            if (cell != taken) cell.OffsetTo(PlaceOf(cell.Step - taken.Step - 1), MoveTime, Ease.InOutSine).Delay((cell.Step - taken.Step) * 0.08f);
        yield return MoveTime + Places * 0.08f;
        taken.Show(taken.Step + Places, PlaceOf(Places - 1));
        taken.ScaleTo(1, 0.3f, Ease.OutBack).From(0);
        isInAni = false;
        if (StepAt(Week.GetShowId()) is { } next)
        {
            SoundManager.Instance.PlaySound("buyPassLock.mp3");
            next.Open();
            yield break;
        }
        // There is nothing more to see.
        yield return 0.6f;
        Close();
    }

    [PictureScene("weekly-gifts")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        UserModel.Instance.SetLevel(40);
        VanteoSdkManager.Instance.BackHomeAndInitData();
        Week.Take(0, static flights => { });
        new Driver(host).Frames(3);
        OnShow();
    }

    [PictureScene("weekly-gifts-taken")]
    static void Taken(Host host)
    {
        Picture(host);
        new Driver(host).Seconds(0.8f);
        UIManager.Instance.GetUIPanle<UIWeeklyGift>()?.StepAt(1)?.BuyBtn.Clicked();
    }
}

/// <summary>A gift on the way: due, locked or taken.</summary>
sealed class WeeklyStep : Image
{
    const int InALine = 2;

    readonly Image shine, @lock, tick;
    readonly Stack rewards;

    public WeeklyStep(Action<WeeklyStep> buy)
    {
        Size = new(470, 466);
        Children =
        [
            shine = new Image(Bits.Glow) { Size = new(620, 560), Offset = new(0, 60), Tint = new(1, 0.95f, 0.55f) }.Repeat(Reactions.Beat),
            rewards = new Stack { Offset = new(0, 76), Vertical = true },
            BuyBtn = new PriceButton(null, () => buy(this)) { Anchor = Anchor.Bottom, Size = new(350, 132), Offset = new(0, 90) },
            tick = new Image { Sprite = Things.Portrait("tick"), Anchor = Anchor.Bottom, Size = new(150), Offset = new(0, 90) },
            @lock = new Image { Sprite = Things.Portrait("lock"), Anchor = Anchor.TopRight, Size = new(110), Offset = new(-34, -30) },
        ];
    }

    public int Step { get; private set; }

    internal PriceButton BuyBtn { get; }

    /// <summary>Past the last gift there is nothing.</summary>
    public void Show(int step, Vector2 place)
    {
        // It may still be on the way to where it was to go before the player left.
        this.StopTweens();
        (Step, Offset, Scale) = (step, place, Vector3.One);
        Active = step < WeeklyGiftModel.Steps.Count;
        if (!Active) return;
        var offer = WeeklyGiftModel.Steps[step];
        var contents = offer.Rewards;
        float cell = contents.Count switch { 1 => 250, 2 => 200, _ => 126 };
        rewards.Children = [.. contents.Chunk(InALine).Select(line => new Stack { Gap = 8, Children = [.. line.Select(reward => new UIAwardLay(reward, cell))] })];
        BuyBtn.Money = offer.Price == "" ? null : offer.Price;
        (BuyBtn.Active, tick.Active) = (true, false);
        Unlock(step == WeeklyGiftModel.Instance.GetShowId());
    }

    void Unlock(bool isDue)
    {
        Sprite = isDue ? Skins.OwnRow : Skins.Row;
        (shine.Active, @lock.Active, BuyBtn.Interactable) = (isDue, !isDue, isDue);
    }

    public void Take()
    {
        (BuyBtn.Active, tick.Active, shine.Active) = (false, true, false);
        tick.ScaleTo(1, 0.35f, Ease.OutBack).From(0);
        this.Pulse();
    }

    public void Open()
    {
        this.Pulse();
        @lock.SpringOpen(() => Unlock(isDue: true));
    }
}
