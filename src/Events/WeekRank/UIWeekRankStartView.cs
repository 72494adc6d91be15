/*
 * Fills in the frame that UIEventStart provides: the constructor builds the fixed parts once, and
 * Refresh takes the cup's picture and the first prize from the current state of WeekRankModel.
 * Accepting opens UIBeforeLevel rather than the level itself, and hands on the callback to run
 * when that page closes.
 */
namespace Tumbletray.Game;

/// <summary>The invitation before the first win of a week, with the first prize and a button to the next level.</summary>
public sealed partial class UIWeekRankStartView : UIEventStart
{
    const string WinLevelsToClimb = "ID20625";

    readonly Image cup;

    static WeekRankModel WeekRank => WeekRankModel.Instance;

    public static void OnShow() => UIManager.Instance.Show<UIWeekRankStartView>();

    public UIWeekRankStartView() : base(TextId.WeeklyCup, new("trophies", groundDistance: 560))
    {
        PictureHeight = 640;
        Sentence.SetText(WinLevelsToClimb);
        cup = Body.Add(new Image { Anchor = Anchor.Top, Size = new(440), Offset = new(0, -300) }.Hop(30, 0.3f, pause: 1.2f));
    }

    protected override string StartTextId => TextId.Play;

    protected override long SecondsLeft => WeekRank.RoundSecondsLeft;

    protected override void Refresh()
    {
        // Read here and not in the constructor, because the stage can change from week to week.
        cup.Sprite = Things.LargeSpriteOf(Trophies.CupCharacters[WeekRank.Data.Stage]);
        Rewards.Children = [.. ItemAmount.Pair(WeekRank.Cup.RewardIds_1, WeekRank.Cup.RewardNums_1).Select(static prize => new RewardCell(prize, 170))];
        base.Refresh();
    }

    protected override void OnAccepted(Action next) => UIManager.Instance.Show<UIBeforeLevel>(onClosed: next);
}
