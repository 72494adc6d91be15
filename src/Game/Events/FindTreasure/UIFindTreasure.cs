/*
 * Holds two popups of the treasure search, both fed by FindTreasureModel. UIFindTreasureStart
 * changes the start status on a press, closes, and goes on to the level entry if there is time
 * left to collect. UIFindTreasure rebuilds its rows from the model's ranking at each Refresh and
 * marks the player's own. Its closing is not a plain one: once the search is over, it goes through
 * OpenBox, which gets Close as its callback.
 */
namespace Tumbletray.Game;

/// <summary>Explains the search for treasure and lets the player join.</summary>
public sealed class UIFindTreasureStart : UIEffectPanel
{
    readonly TextButton start;

    static FindTreasureModel Search => FindTreasureModel.Instance;

    public static void OnShow(Action? hideFunc = null) => UIManager.Instance.Show<UIFindTreasureStart>(closed: hideFunc);

    /// <summary>
    /// The clock is given a function, not a number, so the time left follows the model's
    /// isClickStart instead of being fixed when the panel is built.
    /// </summary>
    public UIFindTreasureStart() => Children =
    [
        PopUpBk(),
        PopUp = new PopUpPanel("ID32630", OnCloseClick)
        {
            Size = new(920, 1120),
            Content =
            [
                new Image { Sprite = Things.LargePortrait("chest_gold"), Anchor = Anchor.Top, Offset = new(-60, -230), Size = new(400) },
                new Image { Sprite = Things.LargePortrait("magnifier"), Anchor = Anchor.Top, Offset = new(160, -280), Size = new(300) },
                new TextI18N("ID32631", Lettering.Reading with { Size = 46 }) { Anchor = Anchor.Bottom, Offset = new(0, 410), Size = new(780, 210) },
                new TimeFinshedAni(static () => Search.GetActivityTime(Search.Data.isClickStart)) { Anchor = Anchor.Bottom, Offset = new(0, 250) },
                start = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID32", OnStartBtnClick) { Anchor = Anchor.Bottom, Offset = new(0, 100), Size = new(520, 170) },
            ],
        },
    ];

    protected override void Refresh()
    {
        start.Interactable = !Search.IsWaitOver();
        // The caption depends on the time left under the present start status: ID32 while it is
        // above zero, ID157 at zero or below.
        start.Text.SetKeyId(Search.GetActivityTime(Search.Data.isClickStart) > 0 ? "ID32" : "ID157");
    }

    void OnStartBtnClick()
    {
        // The status has to change first, because the question about the remaining time on the
        // next line is asked as for a started search.
        Search.ChangeStartStatus();
        // Passes true outright instead of reading isClickStart. With no time left, the popup just
        // closes and no level entry follows.
        bool isCollecting = Search.GetActivityTime(true) > 0;
        Close();
        if (isCollecting) UILevelEnterPro.OnShow();
    }

    [PictureScene("treasure-search")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        OnShow();
    }
}

/// <summary>The five best searchers.</summary>
public sealed class UIFindTreasure : UIEffectPanel
{
    const int Most = 5;

    readonly RectNode rows, chest;
    readonly TextButton bottomBtn;

    static FindTreasureModel Search => FindTreasureModel.Instance;

    public static void OnShow(Action? closeFunc = null) => UIManager.Instance.Show<UIFindTreasure>(closed: closeFunc);

    /// <summary>
    /// The panel's own close action and the bottom button both call OnCloseClick, so either way out
    /// settles a finished search.
    /// </summary>
    public UIFindTreasure() => Children =
    [
        PopUpBk(),
        PopUp = new PopUpPanel("ID32630", OnCloseClick)
        {
            Size = new(980, 1330),
            Content =
            [
                rows = new Stack { Anchor = Anchor.Top, Pivot = new(0.5f, 1), Offset = new(0, -20), Vertical = true, Gap = 16 },
                chest = new ButtonAnimation(Things.LargePortrait("chest_gold"), ShowAwardTip) { Anchor = Anchor.BottomLeft, Offset = new(130, 100), Size = new(220) },
                bottomBtn = new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", OnCloseClick) { Anchor = Anchor.Bottom, Offset = new(120, 90), Size = new(520, 166) },
            ],
        },
    ];

    /// <summary>For the best.</summary>
    void ShowAwardTip() => RewardTipsShow.OnShow(chest, FindTreasureController.Instance.GetRewardById(0)?.PropsClass ?? []);

    protected override void Refresh()
    {
        bottomBtn.Text.SetKeyId(Search.GetSelfCanGetAward() ? "ID195" : "ID54");
        // The rows are made anew each time, so nothing is carried over from an earlier ranking.
        // Take gives fewer than five if fewer have searched.
        rows.Children = [.. Search.Ranking.Take(Most).Select(MakeRow)];
    }

    /// <summary>
    /// The index i starts at 0 while ranks start at 1: i = 0 is compared with rank 1. Indexes 0 to
    /// 2 get a badge, and i = 3 is the first to get a plain number, "4".
    /// </summary>
    static Image MakeRow(findItem row, int i)
    {
        bool isOwn = i + 1 == Search.GetSelfRank();
        FrameCom face;
        var line = new Image(isOwn ? Skins.OwnRow : Skins.Row)
        {
            Size = new(880, 170),
            Children =
            [
                i < 3 ? new Image { Sprite = Things.Portrait(FrameCom.Badges[i]), Anchor = Anchor.Left, Offset = new(80, 4), Size = new(120) }
                    : new Label($"{i + 1}", Lettering.OnScene with { Size = 64 }) { Anchor = Anchor.Left, Offset = new(80, 4) },
                face = new FrameCom { Anchor = Anchor.Left, Offset = new(214, 6), Size = new(124) },
                new Label(row.Name, Lettering.Reading with { Size = 48 }) { Offset = new(20, 4), Size = new(340, 70), Plain = true, SmallestSize = 26 },
                new Image { Sprite = Things.Portrait("magnifier"), Anchor = Anchor.Right, Offset = new(-170, 6), Size = new(104) },
                new Label($"{row.CupNum}", Lettering.OnScene with { Size = 56 }) { Anchor = Anchor.Right, Offset = new(-76, 4) },
            ],
        };
        // The face is created inside the initializer above, so it can be filled only after that.
        // Only the head comes from the row; the other three values are 0.
        face.Show(new(row.DisplayHead, 0, 0, 0));
        return line;
    }

    /// <summary>When the search is over, leaving settles it.</summary>
    public override void OnCloseClick()
    {
        // Close is handed over rather than called, so the panel stays open until OpenBox calls it
        // back.
        if (Search.IsOverEnterActivity()) Search.OpenBox(Close);
        else Close();
    }

    [PictureScene("treasure-ranks")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        // Four entries, listed from most to fewest found, are enough to show all three badges and
        // one numbered row.
        Search.SetRankList([new(1, "a", "Aiko", "3", 14), new(2, "b", "Momo", "4", 9), new(3, "c", "Jonas", "5", 4), new(4, "d", "Valentina", "6", 2)]);
        OnShow();
    }
}
