namespace Tumbletray.Game;

/// <summary>The testers' commands for the treasure hunt, and sample progress for pictures and tests.</summary>
public sealed partial class TreasureHuntModel : ITesterCommands
{
    /// <summary>Starts a hunt against the given players, without a room.</summary>
    internal void StartWith(IReadOnlyList<RoomPlayer> players) => race.StartWith(players);

    /// <summary>Sets the player's score for pictures.</summary>
    internal void SetScore(int score) => race.SetScore(score);

    public override void FillWithSampleProgress()
    {
        BeginRound();
        HuntEnd = GameTime.Seconds + 25 * 3600;
        StartWith([.. Enumerable.Range(0, 40).Select(static i => SampleRivals.Create(i, 45 - i))]);
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Begin the hunt anew", BeginRound) { Picture = ParrotPicture },
        new("Join", () => UITreasureApplyView.OnShow(static () => { })),
        new("Win a level after so many in a row", defaultNumber: 4, wins =>
        {
            WinsInARow = Math.Clamp(wins, 0, LongestStreak);
            streak.Start();
            ((ILevelObserver)this).LevelWon();
            UITesterPanel.ShowChangesInHall();
        }),
        // Starting a level ends the streak, and only a win restores it.
        new("Lose a level", () => ((ILevelObserver)this).LevelStarted()),
        new("End the hunt", () =>
        {
            HuntEnd = GameTime.Seconds;
            SaveData();
            OnHallButton();
        }),
    ];
}
