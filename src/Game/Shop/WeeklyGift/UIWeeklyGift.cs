namespace Tumbletray.Game;

/// <summary>
/// The weekly gifts on a market stall. The next one is large on the counter, and five more are on the shelves below it. When one is taken,
/// the others move up and the next one unlocks.
/// </summary>
public sealed class UIWeeklyGift : UIPage
{
    const int Places = 6;

    const float MoveTime = 0.4f;

    readonly WeeklyStep[] cells;
    bool isInAni;

    static WeeklyGiftModel Week => WeeklyGiftModel.Instance;

    internal WeeklyStep? StepAt(int step) => Array.Find(cells, cell => cell.Active && cell.Step == step);

    public static void OnShow() => OnShow(static () => { });

    public static void OnShow(Action call)
    {
        if (Week.CheckIsOpen()) UIManager.Instance.Show<UIWeeklyGift>(closed: call);
        else call();
    }

    public UIWeeklyGift() : base("giftstall", 0x3CB85A, "ID30320", secondsLeft: static () => WeeklyGiftModel.SecondsLeft, hasCounters: true)
    {
        Content =
        [
            new RectNode("behind the counter")
            {
                Size = new(440, 460), Pivot = new(0.5f, 0), Offset = new(-340, GiftStall.Behind), Clips = true,
                Children =
                [
                    new Image
                    {
                        Sprite = Things.LargePortrait("shopkeeper"), Anchor = Anchor.Bottom, Size = new(430), Pivot = new(0.5f, 0), Offset = new(0, -110),
                    }.Repeat(UIResultAwardView.Breathe),
                ],
            },
            .. cells = [.. Enumerable.Range(0, Places).Select(_ => new WeeklyStep(OnClickBtnClick))],
        ];
    }

    protected override void Refresh()
    {
        VanteoSdkManager.Instance.OpenActivity(KXCOPSNode.ps_track);
        StopRoutines();
        isInAni = false;
        for (int place = 0; place < Places; place++) cells[place].Show(Week.GetShowId() + place, place);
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
        foreach (var cell in cells)
            if (cell != taken) cell.GoTo(cell.Step - taken.Step - 1, MoveTime, (cell.Step - taken.Step) * 0.08f);
        yield return MoveTime + Places * 0.08f;
        taken.Show(taken.Step + Places, Places - 1);
        taken.ScaleTo(1, 0.3f, Ease.OutBack).From(0);
        isInAni = false;
        if (StepAt(Week.GetShowId()) is { } next)
        {
            SoundManager.Instance.PlaySound("buyPassLock.mp3");
            next.Open();
            yield break;
        }
        // All gifts have been taken.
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

/// <summary>A gift on the stall, which can be available, locked or taken.</summary>
sealed class WeeklyStep : RectNode
{
    /// <summary>The largest size of a reward on each shelf, so that a single reward isn't much larger than its neighbours.</summary>
    static readonly float[] largest = [400, 220, 180];

    /// <summary>For each shelf, its first place and its number of places.</summary>
    static readonly (int First, int Count)[] shelves = [(0, 1), (1, 2), (3, 3)];

    readonly Image rays, tick;
    readonly Stack rewards;
    readonly PriceTag tag;
    int place;

    public WeeklyStep(Action<WeeklyStep> buy) => Children =
    [
        rays = new Image(Bits.Rays) { Size = new(760), Offset = new(0, 170), Tint = new(1, 0.95f, 0.55f, 0.9f) }.Repeat(Reactions.Beat),
        rewards = new Stack { Pivot = new(0.5f, 0), Vertical = true },
        BuyBtn = new PriceButton(null, () => buy(this)) { Size = new(480, 156) },
        tag = new PriceTag(),
        tick = new Image { Sprite = Things.Portrait("tick"), Size = new(170) },
    ];

    public int Step { get; private set; }

    internal PriceButton BuyBtn { get; }

    /// <summary>Shows a gift in its place, or nothing if there are no more gifts.</summary>
    public void Show(int step, int place)
    {
        // An animation may still be running from before the page was closed.
        this.StopTweens();
        Step = step;
        Active = step < WeeklyGiftModel.Steps.Count;
        if (!Active) return;
        string money = WeeklyGiftModel.Steps[step].Price;
        BuyBtn.Money = money == "" ? null : money;
        tag.Price = money;
        Stand(place);
        Unlock(step == WeeklyGiftModel.Instance.GetShowId());
        tick.Active = false;
    }

    /// <summary>
    /// Returns the shelf of a place, its distance from the middle, and the width and height of the room for the gift. If the last gifts
    /// don't fill a shelf, they are centred on it.
    /// </summary>
    static (int Shelf, float X, float Wide, float High) PlaceOf(int place, int step)
    {
        int shelf = Array.FindLastIndex(shelves, it => it.First <= place);
        if (shelf == 0) return (0, 140, 760, 430);
        var (first, most) = shelves[shelf];
        int count = Math.Min(WeeklyGiftModel.Steps.Count - step + place - first, most);
        float apart = count == 3 ? 338 : 524;
        return (shelf, (place - first - (count - 1) / 2f) * apart, count == 3 ? 320 : 450, 300);
    }

    void Stand(int place)
    {
        this.place = place;
        var (shelf, x, wide, high) = PlaceOf(place, Step);
        var contents = WeeklyGiftModel.Steps[Step].Rewards;
        int inALine = shelf == 0 || contents.Count < 3 ? contents.Count : (contents.Count + 1) / 2;
        int lines = (contents.Count + inALine - 1) / inALine;
        float cell = MathF.Min(MathF.Min(high / lines / 1.13f, wide / inALine), largest[shelf]);
        rewards.Children = [.. UIAwardLay.Lines(contents, inALine, cell)];
        (Offset, Scale) = (GiftStall.On(shelf, x), Vector3.One);
        BuyBtn.Offset = tag.Offset = tick.Offset = GiftStall.EdgeOf(shelf, x) - Offset;
    }

    /// <summary>Moves the gift to a better place and scales it up on the way.</summary>
    public void GoTo(int next, float seconds, float delay)
    {
        if (!Active) return;
        var from = Offset;
        float grown = PlaceOf(next, Step).High / PlaceOf(place, Step).High;
        Stand(next);
        this.OffsetTo(Offset, seconds, Ease.InOutSine).Delay(delay);
        this.ScaleTo(1, seconds, Ease.InOutSine).Delay(delay);
        (Offset, Scale) = (from, new(1 / grown));
    }

    void Unlock(bool isDue) => (rays.Active, BuyBtn.Active, tag.Active) = (isDue, isDue, !isDue);

    public void Take()
    {
        (BuyBtn.Active, tick.Active, rays.Active) = (false, true, false);
        tick.ScaleTo(1, 0.35f, Ease.OutBack).From(0);
        this.Pulse();
    }

    public void Open()
    {
        this.Pulse();
        tag.Lock.SpringOpen(() => Unlock(isDue: true));
    }
}
