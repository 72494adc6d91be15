namespace Tumbletray.Game;

/// <summary>The testers' commands for the sky race, and sample progress for pictures and tests.</summary>
public sealed partial class SkyRaceModel : ITesterCommands
{
    /// <summary>Starts a race against the given players, without a room.</summary>
    internal void StartWith(IReadOnlyList<RoomPlayer> players)
    {
        AcceptInvitation();
        race.StartWith(players);
    }

    public override void FillWithSampleProgress()
    {
        BeginRound();
        StartWith([.. Enumerable.Range(0, 4).Select(static i => SampleRivals.Create(i, score: i * 2))]);
        CountWins(5);
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Win levels", defaultNumber: 5, wins =>
        {
            if (IsCompeting) CountWins(wins);
            UITesterPanel.ShowChangesInHall();
        }) { Picture = PlanePicture },
        new("Let three others arrive", () =>
        {
            // As if the rivals had last been checked long ago.
            Data.CheckTime = 1;
            race.Update();
            UITesterPanel.ShowChangesInHall();
        }),
        new("Begin anew", () =>
        {
            BeginRound();
            UISkyRaceStartView.OnShow();
        }),
    ];
}
