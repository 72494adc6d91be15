/*
 * Builds a balloon for each row of the stage table whenever the page refreshes, and compares the
 * row's ID with the stage in the race's data to show it as done, current or locked. The time left
 * and the gift come from BalloonFestivalModel, which also decides whether an accepted race starts.
 * Accepting then leads to the race page, which receives the callback that continues the caller's
 * flow.
 */
namespace Tumbletray.Game;

/// <summary>The invitation to a balloon race. It shows the three stages, each one higher and with a larger prize.</summary>
public sealed partial class UIBFStartView : UIEventStart // alias UIBalloonRaceStartView
{
    readonly RectNode stages;

    static BalloonFestivalModel Race => BalloonFestivalModel.Instance;

    /// <param name="onClosed">Called when the player has left the event's views.</param>
    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIBalloonRaceStartView>(onClosed: onClosed);

    public UIBFStartView() : base(BalloonFestivalModel.BalloonRace, new("clouds", groundDistance: 980, hasShadow: false)) =>
        stages = Body.Add(new RectNode("stages") { Anchor = Anchor.Top, Offset = new(0, -450) });

    protected override long SecondsLeft => Race.RoundSecondsLeft;

    protected override ItemAmount? Gift => Race.Gift;

    protected override void Refresh()
    {
        base.Refresh();
        // The balloons read the current stage only when they are created, so they are all replaced
        // here to follow a change of stage.
        stages.Children = [.. BalloonFestivalController.Instance.GetBalloonFestivalConfigDBs().Select(static (stage, i) => new UIBFStartItem(stage, i))];
    }

    protected override void OnAccepted(Action next)
    {
        // If OnClickStart returns false, the flow goes on at once. Otherwise the race page gets
        // next as its onClosed callback, so the flow waits until the player has left the event's
        // views.
        if (!Race.OnClickStart(() => UIBalloonFestivalView.OnShow(next))) next();
    }

    /// <summary>A stage, shown as a balloon. Later stages are higher.</summary>
    sealed class UIBFStartItem : RectNode
    {
        static readonly string[] balloons = ["airbasket_blue", "airbasket_purple", "airbasket_red"];

        public UIBFStartItem(BalloonFestivalConfigDB stage, int index)
        {
            int currentStage = Race.Data.Stage;
            // With current stage 2, ID 1 is done and gets a tick, ID 2 glows and is larger, and ID
            // 3 is faded and gets a lock.
            bool isCurrent = stage.ID == currentStage, isDone = stage.ID < currentStage;
            // The position depends on the row's place in the table, not on its ID. Indexes 0, 1
            // and 2 give (-288, -130), (0, 0) and (288, 130), which is centred only for three
            // rows.
            Offset = new((index - 1) * 288, (index - 1) * 130);
            Children =
            [
                new Image(EffectSprites.Glow) { Size = new(560), Tint = new(1, 0.95f, 0.6f), Active = isCurrent }.Repeat(Reactions.Beat),
                new Image
                {
                    Sprite = Things.LargeSpriteOf(balloons[index % balloons.Length]), Size = new(isCurrent ? 330 : 260),
                    Offset = new(0, 70), Alpha = stage.ID > currentStage ? 0.75f : 1,
                },
                new Image(isCurrent ? Skins.GoldRow : Skins.Row)
                {
                    Offset = new(0, -176), Size = new(270, 200),
                    Children =
                    [
                        new Stack
                        {
                            Offset = new(0, 44), Gap = 4,
                            Children =
                            [
                                new Image { Sprite = Things.SpriteOf("coin"), Size = new(76) },
                                new Label(I18N.FormatNumber(stage.PropNum.FirstOrDefault()), TextStyles.OnScene with { Size = 52 }),
                            ],
                        },
                        new TextI18N(TextId.Wins, TextStyles.OnPanel with { Size = 42 }, stage.PassLv)
                        {
                            Offset = new(0, -36), Size = new(240, 60), Wrap = false,
                        },
                    ],
                },
                new Image { Sprite = Things.SpriteOf(isDone ? "tick" : "lock"), Size = new(110), Offset = new(90, 120), Active = !isCurrent },
            ];
        }
    }
}
