namespace Tumbletray.Game;

/// <summary>The testers' commands for makeovers, and a quick start for pictures and tests.</summary>
public sealed partial class HomeClothModel : ITesterCommands // alias MakeoverModel
{
    /// <summary>For tests and pictures of the hall: starts a makeover that the player has already seen.</summary>
    internal void StartWithoutIntroduction()
    {
        BeginNextMakeover();
        SetStart(true);
    }

    /// <summary>Goes back to the previous home, with nothing built in it.</summary>
    void ReturnToPreviousHome()
    {
        if (Data.CurHomeClothLv < 2) return;
        EnterHome(Data.CurHomeClothLv - 1);
        Data.BuiltSteps = 0;
        Data.LastHomeProcess -= HomeConfig!.StepCount;
        Data.CurProcess = Data.LastHomeProcess;
        // Rewards for parts that aren't built any more can be earned again.
        foreach (var reward in Data.AcitityRewardStateList) reward.IsRecived &= reward.Step <= Data.CurProcess;
        SaveAndNotify();
    }

    IEnumerable<TesterCommand> ITesterCommands.TesterCommands =>
    [
        new("Next makeover", () =>
        {
            if (HasMakeover) EndMakeover();
            BeginNextMakeover();
        }),
        new("100 stars", () => AddStars(100)),
        new("The testers' own makeover", () =>
        {
            if (HasMakeover) EndMakeover();
            const string testMakeover = "Text_001";
            Begin(testMakeover);
            Data.ResultTime = GameTime.Seconds + TimeSpan.SecondsPerDay;
            SetStart(true);
        }),
        new("Back to the home before", ReturnToPreviousHome),
        new("Complete the home", () =>
        {
            while (HasMakeover && Choices.Any())
            {
                Data.CurStars += PriceOf(Choices.First());
                TryBuild(Choices.First());
            }
        }),
    ];
}
