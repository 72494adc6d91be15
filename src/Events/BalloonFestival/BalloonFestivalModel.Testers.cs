namespace Tumbletray.Game;

/// <summary>The testers' commands for the balloon race, and sample progress for pictures and tests.</summary>
public sealed partial class BalloonFestivalModel : ITesterCommands
{
    public override void FillWithSampleProgress()
    {
        BeginRound();
        StartWith(rivals: [SampleRivals.Create(number: 0, score: 0)]);
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Win a level", () =>
        {
            streak.Start();
            Win();
            UITesterPanel.ShowChangesInHall();
        }) { Picture = BalloonPicture },
        new("Lose a level", () =>
        {
            // The balloon drops when a level starts, and only a win lifts it again.
            ((ILevelObserver)this).LevelStarted();
            UITesterPanel.ShowChangesInHall();
        }),
        new("Let a rival win", () =>
        {
            if (IsRacing && Racers.LastOrDefault() is { } rival && !IsSelf(rival)) WinRace(rival);
            UITesterPanel.ShowChangesInHall();
        }),
        new("Begin anew", () =>
        {
            BeginRound();
            UIBalloonRaceStartView.OnShow();
        }),
        new("Go to stage", defaultNumber: 3, stage =>
        {
            BeginRound();
            Data.Stage = Math.Clamp(stage, 1, StageCount);
            SaveData();
            UIBalloonRaceStartView.OnShow();
        }),
    ];
}
