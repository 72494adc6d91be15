namespace Tumbletray.Game;

/// <summary>
/// Shown after a won level, before the win screen. The fewer attempts the level took, the more hits the player lands. A touch skips the
/// animation.
/// </summary>
public sealed class UIArenaPassView : UIPage
{
    const float Begin = 0.55f, Every = 0.42f, Rest = 0.9f;

    readonly DuelRing ring;
    readonly TextI18N titleTip;
    readonly Label awardNum;
    ArenaRound round = new(0, 0, 0, 0);

    public static void OnShow(ArenaRound round, Action next) => UIManager.Instance.Show<UIArenaPassView>(view => view.round = round, next);

    public UIArenaPassView() : base("arena", 0xC7392F, "ID1091")
    {
        CloseBtn.Active = false;
        Content =
        [
            new Image { Sprite = Things.LargePortrait("gong"), Size = new(400), Offset = new(0, 546) },
            new Countdown(ArenaModel.Instance.GetLeftTime, Lettering.OnOrange with { Size = 74 }) { Size = new(240, 90), Offset = new(0, 526) },
            ring = new DuelRing(),
            new Stack
            {
                Anchor = Anchor.Bottom, Offset = new(0, 200), Vertical = true, Gap = 6,
                Children =
                [
                    titleTip = new TextI18N("ID1123", Lettering.OnScene with { Size = 60 }) { Size = new(980, 90), Wrap = false },
                    awardNum = new Label("", Lettering.Golden with { Size = 150 }) { Wrap = false },
                ],
            },
            new ButtonAnimation { Anchor = Anchor.Fill, IsWayOut = true, Clicked = OnCloseClick },
        ];
    }

    protected override void Refresh()
    {
        ring.Show(round.Self, round.Other, isThere: true);
        titleTip.SetKeyId($"ID{1123 + round.Attempt}");
        awardNum.Text = $"+{round.Points}";
        awardNum.ScaleTo(1, 0.35f, Ease.OutBack).From(0).Delay(0.2f);
        StopRoutines();
        Run(Fight());
    }

    IEnumerator<Wait> Fight()
    {
        yield return Begin;
        // First comes what the rival has scored during the level.
        if (ArenaModel.Instance.Data.OtherScore - round.Other is > 0 and var answered)
        {
            ring.Hit(isOwn: false, answered);
            yield return Every;
        }
        int blows = 3 - round.Attempt;
        for (int i = 0; i < blows; i++)
        {
            ring.Hit(isOwn: true, round.Points * (i + 1) / blows - round.Points * i / blows);
            yield return Every;
        }
        yield return Rest;
        Close();
    }

    [PictureScene("arena-hit")]
    static void Picture(Host host) => UIArenaView.Stand(host, 24, 27, static () => OnShow(new(24, 20, 10, 0), static () => { }));
}
