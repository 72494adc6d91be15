namespace Tumbletray.Game;

/// <summary>The week's gifts, one step below the other. What is taken moves up and makes room for the next one.</summary>
public sealed class UIWeeklyGift : UIListPage
{
    readonly ListView<OfferRow> rows;
    bool isInAni;

    static WeeklyGiftModel Week => WeeklyGiftModel.Instance;

    internal OfferRow? RowAt(int step) => rows.RowAt(step);

    public static void OnShow() => OnShow(static () => { });

    public static void OnShow(Action call)
    {
        if (Week.CheckIsOpen()) UIManager.Instance.Show<UIWeeklyGift>(closed: call);
        else call();
    }

    public UIWeeklyGift() : base("shop", 0x3CB85A, "ID30320", headerHeight: 190, secondsLeft: static () => WeeklyGiftModel.SecondsLeft)
    {
        Header.Children = [new TopBar { Offset = new(0, 10) }];
        rows = List.Add(new ListView<OfferRow>(_ =>
        {
            OfferRow row = null!;
            return row = new OfferRow(() => OnClickBtnClick(row)) { IsStep = true };
        }, Fill) { Anchor = Anchor.Fill, RowHeight = OfferRow.High, Gap = 30, Margin = 24 });
    }

    protected override void Refresh()
    {
        VanteoSdkManager.Instance.OpenActivity(KXCOPSNode.ps_track);
        isInAni = false;
        rows.Count = WeeklyGiftModel.Steps.Count;
        rows.ScrollTo(Week.GetShowId(), place: 0.2f);
    }

    static void Fill(OfferRow row, int step)
    {
        var offer = WeeklyGiftModel.Steps[step];
        int next = Week.GetShowId();
        row.Show(offer.Rewards, offer.Price, step < next ? OfferState.Taken : step == next ? OfferState.ForSale : OfferState.Locked);
    }

    void OnClickBtnClick(OfferRow row)
    {
        int step = Week.GetShowId();
        if (isInAni || rows.RowAt(step) != row) return;
        Week.Take(step, flights =>
        {
            isInAni = true;
            SoundManager.Instance.PlaySound("appear_2.mp3");
            rows.Refresh(step);
            foreach (var flight in flights) UtilsTools.Instance.BringReward(flight);
            row.Pulse();
            After(0.9f, GoOn);
        });
    }

    /// <summary>The next lock springs open; after the last one there is nothing more to see.</summary>
    void GoOn()
    {
        isInAni = false;
        if (!Week.CheckIsOpen())
        {
            After(1, Close);
            return;
        }
        SoundManager.Instance.PlaySound("buyPassLock.mp3");
        rows.Refresh();
        rows.ScrollTo(Week.GetShowId(), 0.5f, 0.2f);
        rows.RowAt(Week.GetShowId())?.Pulse();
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
}
