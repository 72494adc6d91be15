namespace Tumbletray.Game;

/// <summary>
/// The season's gifts, step above step: everybody's on the left, the golden pass's on the right. Who comes back after a while sees the
/// keys that came meanwhile fill the bar.
/// </summary>
public sealed class UIGatePass : UIPage
{
    const float FillTime = 0.3f, RowHigh = 230, HeaderHigh = 470;

    /// <summary>More than that nobody wants to watch.</summary>
    const int MostFills = 8;

    readonly Label levelPass;
    readonly ProgressBar expProcess;
    readonly RectNode emblem;
    readonly ButtonAnimation active, claimAll;
    readonly ListView<PassRow> rows;
    readonly Image actived;

    static PassModel Pass => PassModel.Instance;

    internal Button BuyBtn => active;

    internal Button ClaimAllBtn => claimAll;

    internal UIGatePassItem? RowOf(int level)
    {
        rows.ScrollTo(level - 1);
        return rows.RowAt(level - 1) as UIGatePassItem;
    }

    /// <summary>It is built anew each time, in the clothes of the season.</summary>
    public override PlaneType PlaneType => PlaneType.Destory;

    public static void OnShow(Action? callBack = null) => UIManager.Instance.Show<UIGatePass>(closed: callBack);

    public UIGatePass() : base(PassLook.Now.Place, PassLook.Now.Colour, "ID1087", () => Pass.SecondsLeft, UIGatePassDetail.OnShow)
    {
        Content =
        [
            new TopBar { Anchor = Anchor.Top, Offset = new(0, -384) },
            new Image(Accent.Card)
            {
                Anchor = Anchor.Top, Offset = new(0, -530), Size = new(1000, 170),
                Children =
                [
                    emblem = new Image { Sprite = Things.Portrait(PassLook.Now.Charm), Anchor = Anchor.Left, Size = new(190), Offset = new(92, 8) },
                    levelPass = new Label("", Lettering.OnScene with { Size = 74 }) { Anchor = Anchor.Left, Offset = new(92, -4) },
                    expProcess = new ProgressBar { Anchor = Anchor.Left, Size = new(420, 64), Offset = new(434, 4) },
                    new Image { Sprite = Things.Portrait("key"), Anchor = Anchor.Left, Size = new(104), Offset = new(226, 6) },
                    active = new ButtonAnimation(Skins.OrangeButton, () => UIGatePassActive.OnShow())
                    {
                        Anchor = Anchor.Right, Size = new(310, 132), Offset = new(-174, 4),
                        Children = [new TextI18N("ID31802", Lettering.OnOrange with { Size = 46 }) { Inset = new(20, 8, 20, 26), SmallestSize = 26 }],
                    },
                    actived = new Image(Skins.OwnRow)
                    {
                        Anchor = Anchor.Right, Size = new(310, 124), Offset = new(-174, 4),
                        Children =
                        [
                            new TextI18N("ID31802", Lettering.OnOrange with { Size = 44 }) { Inset = new(24, 8, 74, 20), SmallestSize = 24 },
                            new Image { Sprite = Things.Portrait("tick"), Anchor = Anchor.Right, Size = new(84), Offset = new(-40, 4) },
                        ],
                    },
                ],
            },
            new RectNode("list")
            {
                Inset = new(0, HeaderHigh + 160, 0, 0), Clips = true,
                Children =
                [
                    // The last level has the box of coins in place of gifts.
                    rows = new ListView<PassRow>(static kind => kind == 0 ? new UIGatePassItem() : new PassBoxRow(), static (row, i) => row.Init(i + 1))
                    {
                        Anchor = Anchor.Fill, Margin = 40, KindOf = static i => i < PassModel.MaxLevelData - 1 ? 0 : 1,
                        HeightOf = static i => i < PassModel.MaxLevelData - 1 ? RowHigh : PassBoxRow.High, Count = PassModel.MaxLevelData,
                    },
                ],
            },
            claimAll = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID30206", OnFreeReciveBtn) { Anchor = Anchor.Bottom, Size = new(560, 170), Offset = new(0, 130) },
        ];
        this.Listen(EventEnum.UpdatePass, Show);
    }

    protected override void Refresh()
    {
        VanteoSdkManager.Instance.OpenActivity(KXCOPSNode.ps_battlePass);
        var (from, before) = (Pass.Data.LastLevel, Pass.Data.LastOpenKey);
        // Seen is seen, however soon the player leaves.
        Pass.OpenPassView();
        StopRoutines();
        Show();
        Run(Replay(from, before));
    }

    void Show()
    {
        (active.Active, actived.Active) = (!Pass.Data.IsUnLockPay, Pass.Data.IsUnLockPay);
        claimAll.Active = Pass.GetPassAwardNum() > 1;
        levelPass.Text = $"{Pass.Data.PassLve - 1}";
        ShowKeys(0);
        rows.Refresh();
        if (Pass.Data.IsPlayUnLockAni) After(0.6f, ShowLockAni);
    }

    void ShowKeys(float seconds)
    {
        var (done, of) = Pass.Progress;
        expProcess.Show(done, of, seconds);
    }

    /// <summary>Level after level fills up, then the rounds that went into the box; meanwhile the list climbs along.</summary>
    IEnumerator<Wait> Replay(int from, int before)
    {
        int now = Pass.Data.PassLve, rounds = now < PassModel.MaxLevelData ? 0 : Pass.Data.CurKey / PassModel.RoundKeys - before / PassModel.RoundKeys;
        rows.ScrollTo(Math.Min(from, now) - 1, place: 0.3f);
        int first = Math.Max(from, now - MostFills);
        if (now > from) levelPass.Text = $"{first - 1}";
        yield return 0.4f;
        if (now > from) rows.ScrollTo(now - 1, MathF.Min((now - first) * FillTime, 2), 0.3f);
        for (int level = first; level < now; level++)
        {
            int keys = PassModel.KeysOf(level);
            yield return Fill(keys);
            levelPass.Text = $"{level}";
        }
        for (int i = 0; i < Math.Min(rounds, MostFills); i++) yield return Fill(PassModel.RoundKeys);
        ShowKeys(FillTime);
    }

    float Fill(int keys)
    {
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

    /// <summary>The golden pass has just been bought: all its locks spring open.</summary>
    void ShowLockAni()
    {
        if (!Pass.Data.IsPlayUnLockAni) return;
        SoundManager.Instance.PlaySound("buyPassLock.mp3");
        Pass.ChangeUnLockPlayStatus(false);
        for (int i = 0; i < rows.Count; i++) rows.RowAt(i)?.Unlock();
    }

    void OnFreeReciveBtn()
    {
        List<PropsClass> free = Pass.GetAll(isFree: true), paid = Pass.GetAll(isFree: false);
        UserModel.Instance.OnReciveReward(free, ResChangeType.WendlePassFree);
        UserModel.Instance.OnReciveReward(paid, ResChangeType.WendlePassPay);
        Show();
        UIResultAwardView.OnShow(PropsClass.AddUp([.. free, .. paid]), ResChangeType.WendlePass, isShowAwardtitle: AwardType.GatePass, isAddReward: false);
    }

    [PictureScene("pass")]
    static void Picture(Host host) => Show(host, 70, isGolden: false);

    [PictureScene("pass-golden")]
    static void Golden(Host host) => Show(host, 130, isGolden: true);

    [PictureScene("pass-top")]
    static void Top(Host host) => Show(host, 1500, isGolden: true);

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
