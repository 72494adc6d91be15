namespace Tumbletray.Game;

/// <summary>
/// The rivals in the balloon race. They are players of a room on the ranking service. When a race starts, the game decides at random
/// whether the player is meant to win; every lost race makes that more likely. Rivals that would prevent the planned result are simulated
/// from then on, at the player's own pace.
/// </summary>
public sealed partial class BalloonFestivalModel
{
    /// <summary>The maximum number of wins that are simulated at once, after the player has been away.</summary>
    const int MaxSimulatedWins = 30;

    /// <summary>The seconds until a simulated rival's next win if the tables have no pace for it.</summary>
    const int DefaultInterval = 600;

    /// <summary>
    /// For each stage: how much each of the last races counts for the odds, newest first. In the first two stages, older races count more.
    /// </summary>
    static readonly int[][] weightsByStage = [[10000, 20000, 30000, 40000, 50000], [100, 500, 10000, 20000, 30000], [150, 120, 90, 60, 30]];

    sealed class Race() : RoomRace<BalloonFestivalItemData>(QzAcitityBfRankMgr.Instance)
    {
        static BalloonFestivalModel Event => Instance;

        protected override Dictionary<string, BalloonFestivalItemData> Racers => Event.Data.BalloonFestivalList;

        protected override int OwnScore { get => Event.Data.Height; set => Event.Data.Height = value; }

        protected override long EndTime => Event.Data.EndTime;

        protected override bool IsCompeting => Event.IsCompeting;

        /// <summary>From 0, while the event counts its stages from 1.</summary>
        protected override int Stage => Event.Data.Stage - 1;

        protected override int MaxRacers => Event.Stage.PlayerCount;

        protected override bool CanScoreDrop => true;

        protected override bool IsDecided => Event.IsDecided;

        protected override bool IsSimulated(BalloonFestivalItemData racer) => BalloonFestivalModel.IsSimulated(racer);

        protected override void OnEntered() => Event.BeginRace();

        protected override bool MoveRivals() => Event.MoveSimulatedRivals();

        protected override void Save() => Event.SaveData();
    }

    /// <summary>Whether this machine decides when the racer wins a level.</summary>
    static bool IsSimulated(BalloonFestivalItemData racer) => racer.IsActived;

    bool IsPlayerMeantToWin => Data.IsResultStatus;

    /// <summary>Starts a race against these players, as if they came from the ranking service.</summary>
    internal void StartWith(IReadOnlyList<RoomPlayer> rivals) => race.StartWith(rivals);

    void BeginRace()
    {
        Data.AdjstID = PlayerData.Id;
        Data.AIListKey = [];
        Pace.Reset(Data);
        Data.IsStartRace = true;
        Data.IsEndAddProcess = false;
        Data.IsWin = false;
        Data.IsResultStatus = DecideWhetherPlayerWins();
    }

    /// <summary>Decides at random whether the player is meant to win the race.</summary>
    bool DecideWhetherPlayerWins()
    {
        var results = Data.WinList.Select(static result => result > 0);
        var (win, lose) = Pace.Odds(results, weightsByStage[Math.Clamp(Data.Stage, 1, StageCount) - 1]);
        return Host.Current.Random.Next(win + lose) < win;
    }

    /// <summary>Checks a rival that isn't simulated yet. If the rival would prevent the planned result, simulates it from now on.</summary>
    void KeepToPlannedResult(BalloonFestivalItemData racer)
    {
        const int maxLead = 3;
        int target = Stage.PassLv;
        if (IsSimulated(racer) || IsSelf(racer)) return;
        // After the race is decided, nobody else reaches the top.
        if (IsDecided) racer.Height = Math.Min(racer.Height, target - 1);
        else if (IsPlayerMeantToWin)
        {
            // No rival may reach the top before the player, or get too far ahead.
            if (racer.Height < target && racer.Height < Data.Height + maxLead) return;
            racer.Height = Math.Min(racer.Height, target - 1);
            StartSimulating(racer, Pace.Ahead);
        }
        else if (racer.Height >= target) WinRace(racer);
        // The first rival who falls behind is simulated from then on, and overtakes the player.
        else if (Data.AIListKey.Count == 0 && racer.Height < Data.Height) StartSimulating(racer, Pace.Behind);
    }

    /// <summary>Simulates this rival from now on.</summary>
    /// <param name="standing">The rival's standing compared with the player's, as in <see cref="Pace"/>. It determines the speed.</param>
    void StartSimulating(BalloonFestivalItemData racer, int standing)
    {
        racer.IsActived = true;
        Data.AIListKey.Add(racer.UserID!);
        racer.UpdateDataTime = SecondsToNextWin(standing);
        racer.UpdateStartTime = GameTime.Seconds + racer.UpdateDataTime;
    }

    /// <summary>Returns the seconds until the rival wins its next level.</summary>
    int SecondsToNextWin(int standing) => Tables.GetAIConfigData(Data.Stage, IsPlayerMeantToWin, standing) is { } row
        ? Pace.Interval(Data, row.FixedRefreshTime, row.RefreshTime)
        : DefaultInterval;

    /// <summary>Called when a rival is the first at the top. That ends the race, and all others stay below.</summary>
    void WinRace(BalloonFestivalItemData racer)
    {
        racer.Height = Stage.PassLv;
        Data.IsEndAddProcess = true;
        SaveData();
    }

    /// <summary>
    /// Lets the simulated rivals win the levels that are due. Returns whether any rival has moved or the race is decided.
    /// </summary>
    bool MoveSimulatedRivals()
    {
        if (!IsRacing || IsDecided) return false;
        // Rivals that would prevent the planned result are simulated from now on.
        foreach (var racer in Data.BalloonFestivalList.Values) KeepToPlannedResult(racer);
        long now = GameTime.Seconds;
        var due = Data.BalloonFestivalList.Values.Where(racer => IsSimulated(racer) && IsDue(racer, now)).ToArray();
        // If several rivals can reach the top now, chance decides who is first.
        Host.Current.Random.Shuffle(due);
        foreach (var racer in due) SimulateWins(racer, now);
        return due.Length > 0 || IsDecided;
    }

    /// <summary>Whether the rival's next win is due. Wins after the end of the round don't count.</summary>
    bool IsDue(BalloonFestivalItemData racer, long now) => now > racer.UpdateStartTime && racer.UpdateStartTime <= Data.MaxLocalTime;

    void SimulateWins(BalloonFestivalItemData racer, long now)
    {
        for (int i = 0; i < MaxSimulatedWins && IsDue(racer, now); i++)
        {
            if (racer.Height + 1 >= Stage.PassLv)
            {
                if (IsDecided) racer.Height = Stage.PassLv - 1;
                else WinRace(racer);
                return;
            }
            racer.Height++;
            racer.UpdateDataTime = SecondsToNextWin(Pace.Standing(racer.Height, Data.Height));
            racer.UpdateStartTime += racer.UpdateDataTime;
        }
    }
}
