/*
 * Announces a season on one panel with two looks, and opens the picture help for the pass. OnShow
 * gives the panel a PassResult or null, and both the layout and the close button's path depend on
 * which it is. A tap takes the waiting callback, closes the panel and hands the callback to the
 * next view, so the caller goes on only when the last view in the chain is done. Nothing is
 * granted here; the reward views are told only to show.
 */
namespace Tumbletray.Game;

/// <summary>Introduces a new season, or shows the rewards that were left over from the last one.</summary>
public sealed class UIGatePassContinue : UIEffectPanel
{
    /// <summary>
    /// Limits only the row on this panel. The views that open on closing get the full list.
    /// </summary>
    const int MostPrizes = 4;

    readonly PopUpPanel panel;
    readonly TextI18N tipLabel;
    readonly Image charm, unClockPic;
    readonly Button go, claim;
    readonly Stack prizes;
    PassResult? result;

    /// <summary>
    /// Null alone marks a new season, so a finished season without any rewards still needs a result
    /// that isn't null.
    /// </summary>
    internal bool IsNew => result is null;

    /// <param name="result">The rewards from the last season, which are already granted; null for a new season.</param>
    public static void OnShow(PassResult? result, Action next) => UIManager.Instance.Show<UIGatePassContinue>(view => view.result = result, next);

    public UIGatePassContinue() => Children =
    [
        PopUpBk(),
        PopUp = panel = new PopUpPanel("ID1087", OnCloseClick)
        {
            Size = new(860, 1120),
            Content =
            [
                charm = new Image { Offset = new(0, 180), Size = new(420) }.Sway(6, 1.2f),
                unClockPic = new Image { Sprite = Things.Portrait("lock"), Offset = new(130, 60), Size = new(170) },
                new TimeFinshedAni(() => result is null ? PassModel.Instance.SecondsLeft : 0) { Anchor = Anchor.Top, Offset = new(0, -20) },
                tipLabel = new TextI18N("", Lettering.Reading with { Size = 50 }) { Anchor = Anchor.Bottom, Offset = new(0, 300), Size = new(720, 150) },
                prizes = new Stack { Anchor = Anchor.Bottom, Offset = new(0, 340), Gap = 16 },
                go = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", OnClickContinue)
                {
                    Anchor = Anchor.Bottom, Offset = new(0, 110), Size = new(560, 180),
                },
                claim = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID11", OnCloseClick)
                {
                    Anchor = Anchor.Bottom, Offset = new(0, 110), Size = new(560, 180),
                },
            ],
        },
    ];

    protected override void Refresh()
    {
        bool isOver = result is not null;
        panel.Stage = new(PassLook.Now.Place, 560);
        charm.Sprite = Things.LargePortrait(PassLook.Now.Charm);
        (unClockPic.Active, claim.Active, go.Active) = (isOver, isOver, !isOver);
        tipLabel.SetKeyId(isOver ? "ID885" : "ID888");
        // Show the rewards before the player taps the button.
        prizes.Children = [.. Earned().Take(MostPrizes).Select(static reward => new UIAwardLay(reward, 176, Skins.Row))];
        // The finished season needs room for the row of prizes, so the panel grows by 256, the
        // text moves up by 238, and the charm and its lock both by 133, which keeps the lock in
        // place on the charm.
        panel.Size = new(860, isOver ? 1376 : 1120);
        tipLabel.Offset = new(0, isOver ? 538 : 300);
        (charm.Offset, unClockPic.Offset) = (new(0, isOver ? 313 : 180), new(130, isOver ? 193 : 60));
    }

    List<PropsClass> Earned()
    {
        if (result is null) return [];
        // The box holds a plain number of coins, so it becomes a prop here. Coins can also be
        // among the rewards, as with 800 and a box of 400, hence the AddUp over both.
        PropsClass[] box = result.Box > 0 ? [new(Prop.Coins, result.Box)] : [];
        return PropsClass.AddUp([.. box, .. result.Rewards]);
    }

    void OnClickContinue()
    {
        var callBack = HandOn();
        Close();
        UIGatePass.OnShow(callBack);
    }

    /// <summary>Shows the coins from the box first, then all other rewards.</summary>
    public override void OnCloseClick()
    {
        // The result is kept in a local because ShowRest can run later, when the box view is done
        // and this panel has closed.
        var (callBack, left) = (HandOn(), result);
        Close();
        if (left is null) callBack();
        else if (left.Box > 0) UIRewardBoxView.OnShow([new(Prop.Coins, left.Box)], ResChangeType.WendlePassPay, ShowRest, isGiveReward: false);
        else ShowRest();

        // Runs only when there is a result. It leaves out the coins from the box, which had their
        // own view.
        void ShowRest() => UIResultAwardView.OnShow(left.Rewards, ResChangeType.WendlePass, callBack, AwardType.GatePass, isAddReward: false);
    }

    [PictureScene("pass-begins")]
    static void Picture(Host host)
    {
        UIGatePass.BeginAtHome(host);
        OnShow(null, () => { });
    }

    [PictureScene("pass-over")]
    static void Over(Host host)
    {
        UIGatePass.BeginAtHome(host);
        OnShow(new([new(Prop.Coins, 800), new(Prop.Magnet, 3)], 400), () => { });
    }
}

/// <summary>Explains how the season pass works.</summary>
public sealed class UIGatePassDetail : UIPictureHelpView
{
    public static void OnShow()
    {
        // Read on each call, so the pictures show the place of the season at that time.
        string season = PassLook.Now.Place;
        Explain<UIGatePassDetail>("ID30225",
            ("table", "star", "ID31803"), (season, "key", "ID31804"), (season, "chest_open_gold", "ID31805"), (season, "coins", "ID971"));
    }

    [PictureScene("pass-help")]
    static void Picture(Host host)
    {
        UIGatePass.BeginAtHome(host);
        OnShow();
    }
}
