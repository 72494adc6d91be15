namespace Tumbletray.Game;

/// <summary>
/// The season pass as a path that leads up to a box of coins. Gifts for everybody are on the left, those of the golden pass on the right.
/// When the page opens, keys that were collected since the last visit fill the bar.
/// </summary>
public sealed class UIGatePass : UIPage
{
    const float FillTime = 0.3f, HeaderHigh = 530;

    /// <summary>
    /// Used in place of <see cref="Journey.Standing"/> while there are gifts to claim. It leaves room to see them above the "Claim" button.
    /// </summary>
    const float AboveGifts = 0.57f;

    /// <summary>The largest number of levels or rounds to show in the animation.</summary>
    const int MostFills = 8;

    static readonly Accent golden = Accent.Of(0xFFB01E);

    readonly Label levelPass;
    readonly ProgressBar expProcess;
    readonly RectNode emblem;
    readonly ButtonAnimation active;
    readonly TextButton claimAll;
    readonly ListView<PassRow> rows;
    /// <summary>The progress that the player sees. During the animation it is behind the real one.</summary>
    PassSight sight;

    static PassModel Pass => PassModel.Instance;

    internal Button BuyBtn => active;

    internal Button ClaimAllBtn => claimAll;

    internal UIGatePassItem? RowOf(int level)
    {
        rows.ScrollTo(PlaceOf(level));
        return rows.RowAt(PlaceOf(level)) as UIGatePassItem;
    }

    /// <summary>Returns the row of a level. The list starts with the last level.</summary>
    static int PlaceOf(int level) => PassModel.MaxLevelData - level;

    static float Standing => Pass.GetPassAwardNum() > 0 ? AboveGifts : Journey.Standing;

    float HighOf(int place) => place == 0 ? PassBoxRow.High : UIGatePassItem.HighOf(PassModel.MaxLevelData - place, sight.Level);

    /// <summary>Destroys the page when it closes, because its look depends on the season.</summary>
    public override PlaneType PlaneType => PlaneType.Destory;

    public static void OnShow(Action? callBack = null) => UIManager.Instance.Show<UIGatePass>(closed: callBack);

    public UIGatePass() : base(PassLook.Now.Place, PassLook.Now.Colour, "ID1087", () => Pass.SecondsLeft, UIGatePassDetail.OnShow)
    {
        Content =
        [
            // The last level has the box of coins instead of gifts.
            rows = new ListView<PassRow>(
                static kind => kind == 0 ? new UIGatePassItem() : new PassBoxRow(),
                (row, i) => row.Init(PassModel.MaxLevelData - i, sight))
            {
                Anchor = Anchor.Fill, Margin = HeaderHigh, KindOf = static i => i > 0 ? 0 : 1, HeightOf = HighOf, Count = PassModel.MaxLevelData,
            },
            new RectNode("keys")
            {
                Anchor = Anchor.Top, Offset = new(0, -406),
                Children =
                [
                    expProcess = new ProgressBar { Size = new(600, 72), Offset = new(70, 0) },
                    new Image { Sprite = Things.Portrait("key"), Size = new(128), Offset = new(-216, 4) },
                    emblem = new Image { Sprite = Things.Portrait(PassLook.Now.Charm), Size = new(184), Offset = new(-350, 8) },
                    new Image(Skins.OrangeButton)
                    {
                        Offset = new(-350, -84), Size = new(104, 88),
                        Children =
                        [
                            levelPass = new Label("", Lettering.OnOrange with { Size = 50 }) { Inset = new(8, 4, 8, 16), SmallestSize = 30, Wrap = false },
                        ],
                    },
                ],
            },
            new Stack
            {
                Anchor = Anchor.Bottom, Offset = new(0, 170), Gap = 36,
                Children =
                [
                    active = new TextButton(golden.Button, golden.Letters with { Size = 56 }, "ID31802", () => UIGatePassActive.OnShow())
                    {
                        Size = new(450, 172),
                    },
                    claimAll = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID30206", OnFreeReciveBtn) { Size = new(480, 172) },
                ],
            },
        ];
        this.Listen(EventEnum.UpdatePass, Show);
    }

    protected override void Refresh()
    {
        VanteoSdkManager.Instance.OpenActivity(KXCOPSNode.ps_battlePass);
        int now = Pass.Data.PassLve;
        sight = new(Math.Max(Math.Min(Pass.Data.LastLevel, now), now - MostFills), Pass.GetScoreData(isLast: true));
        // The progress counts as seen even if the player leaves before the animation ends.
        Pass.OpenPassView();
        StopRoutines();
        Show();
        Run(Rise());
        Run(Unlock());
    }

    void Show()
    {
        active.Active = Pass.IsPremiumOffered;
        int waiting = Pass.GetPassAwardNum();
        claimAll.Active = waiting > 0;
        claimAll.Text.SetKeyId(waiting > 1 ? "ID30206" : "ID11");
        levelPass.Text = $"{sight.Level - 1}";
        if (sight.Level == Pass.Data.PassLve) ShowKeys(0);
        else expProcess.Show(0, PassModel.KeysOf(sight.Level));
        rows.Refresh();
    }

    void ShowKeys(float seconds)
    {
        var (done, of) = Pass.Progress;
        expProcess.Full = Pass.FullText;
        expProcess.Show(done, of, seconds);
    }

    /// <summary>
    /// Plays the progress since the last visit. Level after level fills while the list scrolls up, then the box gets its coins.
    /// </summary>
    IEnumerator<Wait> Rise()
    {
        int now = Pass.Data.PassLve, rounds = (Pass.GetScoreData(isLast: false) - sight.Box) / PassModel.RoundCoins;
        rows.ScrollTo(PlaceOf(sight.Level), place: Standing);
        yield return 0.4f;
        while (sight.Level < now)
        {
            int level = sight.Level;
            rows.RowAt(PlaceOf(level))?.Fill(FillTime * 0.9f);
            yield return Fill(PassModel.KeysOf(level));
            sight = sight with { Level = level + 1 };
            levelPass.Text = $"{level}";
            rows.Refresh();
            rows.ScrollTo(PlaceOf(level + 1), FillTime * 0.8f, Standing);
            rows.RowAt(PlaceOf(level))?.Reach();
        }
        if (now == PassModel.MaxLevelData && rounds > 0)
        {
            for (int i = 0; i < Math.Min(rounds, MostFills); i++) yield return Fill(PassModel.RoundKeys);
            ShowKeys(FillTime);
            bool isFull = false;
            if (rows.RowAt(0) is { } box)
                UtilsTools.Instance.FlyIconRun("coin", rounds * PassModel.RoundCoins, box, over: () => isFull = true);
            else isFull = true;
            yield return Wait.Until(() => isFull);
            sight = sight with { Box = Pass.GetScoreData(isLast: false) };
            rows.RowAt(0)?.Fill(FillTime * 2);
        }
        else ShowKeys(FillTime);
    }

    float Fill(int keys)
    {
        expProcess.Full = null;
        expProcess.Show(0, keys);
        expProcess.Show(keys, keys, FillTime * 0.9f);
        After(FillTime * 0.9f, () =>
        {
            SoundManager.Instance.PlaySound("common_collect.mp3");
            emblem.Pulse();
            emblem.Add(new RectNode { Components = [new Particles(Bursts.Landing)] });
        });
        return FillTime;
    }

    /// <summary>After the purchase of the golden pass, opens all of its locks as soon as the player can see them.</summary>
    IEnumerator<Wait> Unlock()
    {
        yield return Wait.Until(() =>
            Pass.Data.IsPlayUnLockAni && sight.Level == Pass.Data.PassLve && !UIManager.Instance.GetActive<UIGatePassBuySuc>());
        yield return 0.5f;
        SoundManager.Instance.PlaySound("buyPassLock.mp3");
        Pass.ChangeUnLockPlayStatus(false);
        for (int i = 0; i < rows.Count; i++) rows.RowAt(i)?.Unlock();
    }

    void OnFreeReciveBtn()
    {
        var rewards = Pass.ClaimAll();
        Show();
        UIResultAwardView.OnShow(rewards, ResChangeType.WendlePass, isShowAwardtitle: AwardType.GatePass, isAddReward: false);
    }

    [PictureScene("pass")]
    static void Picture(Host host) => Show(host, 70, isGolden: false);

    [PictureScene("pass-golden")]
    static void Golden(Host host) => Show(host, 130, isGolden: true);

    [PictureScene("pass-top")]
    static void Top(Host host)
    {
        Show(host, 1500, isGolden: true);
        (Pass.Data.LastLevel, Pass.Data.LastOpenKey) = (PassModel.MaxLevelData - 1, 0);
        OnShow();
    }

    [PictureScene("pass-first")]
    static void First(Host host)
    {
        Begin(host);
        OnShow();
    }

    /// <summary>Keys from the last levels fly to the pass.</summary>
    [PictureScene("pass-home")]
    static void Home(Host host) => BeginAtHome(host, keys: 17);

    /// <summary>For pictures: starts a season and opens the hall.</summary>
    internal static void BeginAtHome(Host host, int keys = 0)
    {
        GameStart.Skip(host);
        KXOPSMgr.Instance.Use(
            [new() { Id = "season", Node = nameof(KXCOPSNode.ps_battlePass), From = $"{GameTime.UtcNow:yyyy-MM-dd}", Lasts = "30d" }]);
        UserModel.Instance.SetLevel(20);
        VanteoSdkManager.Instance.BackHomeAndInitData();
        Pass.StartPass();
        VanteoSdkManager.Instance.OpenActivity(KXCOPSNode.ps_battlePass);
        Pass.AddKey(keys);
        GuideModel.Instance.SkipGuide();
        UIHallView.OnShow();
    }

    static void Show(Host host, int keys, bool isGolden)
    {
        Begin(host);
        if (isGolden) Pass.UnLockPay();
        Pass.AddKey(keys);
        for (int level = 1; level < 4; level++) Pass.GetReward(level, isFree: true);
        OnShow();
    }

    internal static void Begin(Host host)
    {
        GameStart.Skip(host);
        UserModel.Instance.SetLevel(20);
        VanteoSdkManager.Instance.BackHomeAndInitData();
        Pass.StartPass();
    }
}
