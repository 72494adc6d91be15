namespace Tumbletray.Game;

/// <summary>The invitation to the next of three stages. Each stage takes longer than the last and has a larger chest.</summary>
public sealed partial class UIRaceCarStartView : UIEventStart
{
    const string EarnStarsInTime = "ID32660";

    readonly Image car;

    static RacingCarModel Race => RacingCarModel.Instance;

    /// <param name="onClosed">Called when the player has left the race's pages.</param>
    public static void OnShow(Action? onClosed = null) => UIManager.Instance.Show<UIRaceCarStartView>(onClosed: onClosed);

    public UIRaceCarStartView() : this(PopUpScene.Figure("toyracer_red", size: 460)) { }

    UIRaceCarStartView(RectNode racer) : base(RacingCarModel.CarRace, new("track", groundDistance: 540) { Figures = [racer] })
    {
        // The figure's first image is its shadow, the last one the car.
        car = racer.Descendants<Image>().Last();
        PictureHeight = 680;
        Sentence.SetText(EarnStarsInTime);
    }

    protected override long SecondsLeft => Race.RoundSecondsLeft;

    protected override ItemAmount? Gift => Race.Gift;

    protected override void Refresh()
    {
        Rewards.Children = [.. Enumerable.Range(1, RacingCarModel.Stages).Select(static stage => new UIRaceCarStartItem(stage))];
        car.Sprite = Racers.Car(colourIndex: 0, RacerFaces.Own, size: 560, turn: 24);
        base.Refresh();
    }

    protected override void OnAccepted(Action next)
    {
        if (!Race.TryStartStage(() => UIRaceCarView.OnShow(next))) next();
    }

    /// <summary>A stage with its chest and its duration. A tap shows the contents of the chest.</summary>
    sealed class UIRaceCarStartItem : GameButton
    {
        public UIRaceCarStartItem(int stage) : base(stage == Race.Data.Stage ? Skins.GoldRow : Skins.Row, () => { })
        {
            int currentStage = Race.Data.Stage;
            // An amount of unlimited lives is a duration, so this gives the right format.
            string duration = RewardCell.FormatAmount(new(ItemId.UnlimitedLives, RacingCarModel.StageAt(stage).Time));
            Size = new(240, 190);
            // The base constructor can't get this callback, because it needs the finished button.
            Tapped = () => RewardTooltip.OnShow(this, RacingCarModel.Prize(stage));
            Children =
            [
                new Image
                {
                    Sprite = Things.SpriteOf(RacingCarModel.ChestPictureOf(stage)),
                    Size = new(128), Offset = new(0, 24), Alpha = stage > currentStage ? 0.75f : 1,
                },
                new Label(duration, TextStyles.OnScene with { Size = 40 }) { Offset = new(0, -58), Size = new(210, 50), Wrap = false },
                new Image
                {
                    Sprite = Things.SpriteOf(stage < currentStage ? "tick" : "lock"), Active = stage != currentStage,
                    Anchor = Anchor.TopRight, Size = new(76), Offset = new(-24, -16),
                },
            ];
        }
    }
}
