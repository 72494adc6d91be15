namespace Tumbletray.Game;

/// <summary>The testers' commands for the weekly cup, and sample progress for pictures and tests.</summary>
public sealed partial class WeekRankModel : ITesterCommands
{
    /// <summary>Starts a week against the given players, without a room.</summary>
    internal void StartWith(IReadOnlyList<RoomPlayer> players) => race.StartWith(players);

    public override void FillWithSampleProgress()
    {
        BeginRound();
        Data.RoomId = "picture";
        Data.Score = 20;
        Data.WinSteekTimes = 3;
        StartWith([.. Enumerable.Range(0, 40).Select(static i => SampleRivals.Create(i, 45 - i))]);
    }

    string ITesterCommands.TesterGroup => "Weekly Cup";

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Begin the week anew", BeginRound) { Picture = "cup_gold" },
        new("Win a level after so many in a row", 4, wins =>
        {
            Data.WinSteekTimes = Math.Clamp(wins, 0, MaxStreak);
            streak.Start();
            ((ILevelObserver)this).LevelWon();
            UITesterPanel.ShowChangesInHall();
        }),
        // A started level counts as lost until it is won.
        new("Lose a level", () => ((ILevelObserver)this).LevelStarted()),
        new("Climb from place", 27, from => UIPassLvWeekRank.OnShow(Math.Max(from, Place + 1), to: Place, next: static () => { })),
        new("Play for cup", 3, cup =>
        {
            Data.Stage = Math.Clamp(cup - 1, 0, Trophies.Cups.Count - 1);
            SaveData();
        }),
        new("End the week", () =>
        {
            Data.EndTime = GameTime.Seconds;
            SaveData();
            OnHallButton();
        }),
    ];
}
