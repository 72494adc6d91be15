namespace Tumbletray.Game;

/// <summary>The testers' commands for these races, and sample progress for pictures and tests.</summary>
public abstract partial class HundredRace<TModel, TData> : ITesterCommands
{
    public override void FillWithSampleProgress()
    {
        BeginRound();
        Join();
        Data.Step = 3;
        Data.SeenStep = 3;
    }

    public virtual IEnumerable<TesterCommand> TesterCommands =>
    [
        new("Begin anew", () => BeginForTester(BeginRound)) { Picture = Theme.Emblem },
        new("Win a level", defaultNumber: 1, levels =>
        {
            if (CanJoin) Join();
            for (int i = 0; i < levels && IsRacing; i++) PlayLevel(isWon: true);
            ShowPathToTester();
        }),
        new("Lose a level", () =>
        {
            PlayLevel(isWon: false);
            ShowPathToTester();
        }),
        new("End the wait", EndWait),
    ];

    private protected void BeginForTester(Action beginRound)
    {
        // An open page still shows the old race.
        UIManager.Instance.CloseAll(UILayer.Dialog);
        beginRound();
        ShowInvitation();
    }

    /// <summary>Shows the path after a tester command, if the player has joined the race in this round.</summary>
    void ShowPathToTester()
    {
        if (Faces.Count > 0) ShowPath();
        else UIToast.OnShow("The player hasn't joined this race yet");
    }

    /// <summary>Starts a level and ends it at once, for testers, tests and pictures.</summary>
    internal void PlayLevel(bool isWon)
    {
        ILevelObserver level = this;
        level.LevelStarted();
        if (isWon) _ = level.LevelWon();
        else level.LevelGivenUp();
    }
}
