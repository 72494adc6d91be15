namespace Tumbletray.Game;

/// <summary>The testers' commands for the car race, and sample progress for pictures and tests.</summary>
public sealed partial class RacingCarModel : ITesterCommands
{
    /// <summary>Starts a stage against the given players, without a room.</summary>
    internal void StartWith(IReadOnlyList<RoomPlayer> players) => race.StartWith(players);

    /// <summary>For pictures: ends the stage, as if the room had reported the final stars.</summary>
    internal void EndStage()
    {
        Data.CurStageEndTime = GameTime.Seconds;
        stageSettlement.PretendScoresAreFinal();
    }

    public override void FillWithSampleProgress()
    {
        BeginRound();
        StartWith([.. Enumerable.Range(0, 5).Select(static i => SampleRivals.Create(i, score: i))]);
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Win stars", defaultNumber: 1, stars =>
        {
            if (IsCompeting) race.WinStars(stars);
            SaveData();
            UITesterPanel.ShowChangesInHall();
        }) { Picture = CarPicture },
        new("End the stage", () =>
        {
            if (IsRacing) Data.CurStageEndTime = GameTime.Seconds;
            SaveData();
            Open();
        }),
        new("Go to stage", defaultNumber: 3, stage =>
        {
            BeginRound();
            Data.Stage = Math.Clamp(stage, 1, Stages);
            SaveData();
            UIRaceCarStartView.OnShow();
        }),
    ];
}
