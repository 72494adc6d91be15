namespace Tumbletray.Game;

/// <summary>The testers' commands for the arena, and sample progress for pictures and tests.</summary>
public sealed partial class ArenaModel : ITesterCommands
{
    public override void FillWithSampleProgress()
    {
        BeginRound();
        StartDuel();
        Data.SelfScore = 25;
        Data.OtherScore = 17;
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Begin a duel", () =>
        {
            if (!IsOpen) BeginRound();
            StartDuel();
            UIArenaView.OnShow();
        }) { Picture = Glove },
        new("Score points", 10, count =>
        {
            Data.SelfScore += count;
            SaveData();
            UITesterPanel.ShowChangesInHall();
        }),
        new("Let the opponent score", 10, count =>
        {
            Data.OtherScore += count;
            SaveData();
            OpponentScored?.Invoke();
            UITesterPanel.ShowChangesInHall();
        }),
        new("Sound the gong", () =>
        {
            // The duel then began a quarter of an hour ago.
            Data.StartTimeLeft = ScheduledSecondsLeft + TimeOneActivity;
            SaveData();
            UIArenaView.OnShow();
        }),
    ];
}
