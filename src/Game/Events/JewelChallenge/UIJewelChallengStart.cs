/*
 * Shows the progress of the jewel challenge in a popup. The constructor lays out fixed parts and
 * leaves gem, text, bar and chests to be filled. Refresh does that on the basis of two sources:
 * the goal, the gem's picture and the number of chests come from JewelChallengeController, the
 * gems collected and the stage from the model's saved data.
 */
namespace Tumbletray.Game;

/// <summary>How many gems are still missing, and the three chests on the way.</summary>
public sealed class UIJewelChallengStart : UIEffectPanel
{
    /// <summary>
    /// In order of the stages. Each name has to contain "chest", since Refresh derives the open
    /// picture from it: "chest_blue" becomes "chest_open_blue".
    /// </summary>
    static readonly string[] chests = ["chest", "chest_blue", "chest_purple"];

    readonly TextI18N toGo;
    readonly ProgressBar bar;
    readonly Image gem;
    readonly RectNode boxes;

    static JewelChallengeModel Challenge => JewelChallengeModel.Instance;

    public static void OnShow(Action? action = null) => UIManager.Instance.Show<UIJewelChallengStart>(closed: action);

    /// <summary>
    /// EndTimes and GameTime.Seconds are both in seconds, and the function lets the clock work out
    /// the difference afresh.
    /// </summary>
    public UIJewelChallengStart() => Children =
    [
        PopUpBk(),
        PopUp = new PopUpPanel("ID32632", OnCloseClick)
        {
            Size = new(920, 1330),
            Content =
            [
                new Image(Bits.Glow) { Anchor = Anchor.Top, Offset = new(0, -190), Size = new(560), Tint = new(0.8f, 0.6f, 1) },
                gem = new Image { Anchor = Anchor.Top, Offset = new(0, -190), Size = new(330) }.Repeat(Reactions.Beat),
                toGo = new TextI18N("ID808", Lettering.Reading with { Size = 54 }, 0) { Anchor = Anchor.Top, Offset = new(0, -410), Size = new(760, 80) },
                bar = new ProgressBar { Anchor = Anchor.Top, Offset = new(0, -500), Size = new(660, 72) },
                boxes = new Stack { Anchor = Anchor.Top, Offset = new(0, -670), Gap = 40 },
                new TimeFinshedAni(static () => Challenge.Data.EndTimes - GameTime.Seconds) { Anchor = Anchor.Bottom, Offset = new(0, 232) },
                new TextButton(Skins.GreenButton, Lettering.OnGreen, "ID54", OnCloseClick) { Anchor = Anchor.Bottom, Offset = new(0, 94), Size = new(520, 166) },
            ],
        },
    ];

    protected override void Refresh()
    {
        var tables = JewelChallengeController.Instance;
        // Capped at the goal, so the number still missing can't fall below 0: with 14 collected
        // and 10 needed, done is 10 and 0 are to go.
        int need = tables.GetNeedCurLevelNum(), done = Math.Min(Challenge.Data.JewelCollectNum, need), stage = Challenge.Data.Rewardindex;
        toGo.Args = [need - done];
        bar.Show(done, need);
        gem.Sprite = Things.LargePortrait(tables.GetJewelChallengeModelName());
        // Chests before the current stage are open, and the current one is larger. At stage 1 the
        // first is open, the second is closed at 210, and the third is closed at 170.
        boxes.Children = [.. chests.Take(tables.GetJewelDBCount()).Select((chest, i) => new Image { Sprite = Things.Portrait(i < stage ? chest.Replace("chest", "chest_open") : chest), Size = new(i == stage ? 210 : 170) })];
    }

    [PictureScene("jewels")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        Challenge.RecoverData();
        // About 2.3 days from now. The values have to be in place before OnShow, because the panel
        // draws from them.
        Challenge.SetJewelEndTime(GameTime.Seconds + 200_000);
        (Challenge.Data.JewelCollectNum, Challenge.Data.Rewardindex) = (14, 1);
        OnShow();
    }
}
