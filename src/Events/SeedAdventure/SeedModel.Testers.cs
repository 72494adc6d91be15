namespace Tumbletray.Game;

/// <summary>The testers' commands for the seed's path, and sample progress for pictures and tests.</summary>
public sealed partial class SeedModel : ITesterCommands
{
    public override void FillWithSampleProgress()
    {
        BeginRound();
        Data.SeedCurLevel = 5;
        Data.SeedLastLevel = 5;
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Win levels", defaultNumber: 1, levels =>
        {
            for (int i = 0; i < levels && IsPlaying; i++) Climb(Step + 1);
            UISeedView.OnShow();
        }) { Picture = SeedPicture },
        new("Lose a level", () =>
        {
            // A level that has started counts as lost until it is won.
            streak.Start(isCounted: IsPlaying);
            UISeedView.OnShow();
        }),
        new("Begin anew", defaultNumber: 1, stage =>
        {
            this.MarkAsIntroduced();
            Stage = stage;
            // Without a last round, BeginRound keeps the stage.
            Data.StartTime = 0;
            BeginRound();
            UISeedView.OnShow(isIntroduction: true);
        }),
    ];
}
