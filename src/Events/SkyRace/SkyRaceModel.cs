using Newtonsoft.Json;
using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>How a sky race was decided.</summary>
public enum ResultState
{
    /// <summary>The race hasn't been decided yet.</summary>
    ResultState_NONE,

    /// <summary>The player has reached the finish.</summary>
    ResultState_WIN,

    /// <summary>The player was away for so long that the game moved rivals to the finish.</summary>
    LostWhileAway,

    /// <summary>Three rivals were faster.</summary>
    ResultState_Other,

    [Obsolete("Use LostWhileAway")] ResultState_jiashuju = LostWhileAway,
}

/// <summary>A racer in the sky race.</summary>
public class PlayerSkyRace : RoomPlayer
{
    public int LastAcititySorce { get; set; }

    /// <summary>The score that the player saw last.</summary>
    [JsonIgnore] public int SeenScore { get => LastAcititySorce; set => LastAcititySorce = value; }
}

/// <summary>The saved state of the sky race, in which the players of a room race to win levels.</summary>
public class SkyRaceData : IRoomRecord
{
    /// <summary>The same as <see cref="IsUnFirst"/>. Saved games have two flags for it.</summary>
    public bool IsUnlock { get; set; }
    public int LastProcess { get; set; }
    /// <summary>The number of wins that the player saw last.</summary>
    [JsonIgnore] public int SeenWins { get => LastProcess; set => LastProcess = value; }
    public int Process { get; set; }
    /// <summary>The current number of wins.</summary>
    [JsonIgnore] public int Wins { get => Process; set => Process = value; }
    public ResultState RecivedStates { get; set; }
    /// <summary>All racers by their ids, with the player first.</summary>
    public Dictionary<string, PlayerSkyRace> PlayerSkyRaces { get; set; } = [];
    /// <summary>When the rivals were last checked, in seconds since 1970.</summary>
    public long CheckTime { get; set; }
    /// <summary>Whether the player takes part in a round that hasn't been settled yet.</summary>
    public bool IsUnFirst { get; set; }
    public string? RoomId { get; set; }
    /// <summary>When the round ends, in seconds since 1970.</summary>
    public long EndTime { get; set; }
    /// <summary>Whether the player is in a race and hasn't seen its result.</summary>
    public bool IsRaceing { get; set; }
    /// <summary>Whether the player has accepted the invitation to a race, even if no room has been found yet.</summary>
    public bool IsClickStart { get; set; }
}

/// <summary>
/// A race of five paper planes, which fly on with each won level. The first three at the finish win a prize. The race ends when the player
/// or three rivals have arrived, and a new one can start. The player is paid on arrival, and <see cref="TakeResult"/> closes each race
/// exactly once.
/// </summary>
public sealed partial class SkyRaceModel : LiveEvent<SkyRaceModel, SkyRaceData>, ILevelObserver
{
    /// <summary>The number of wins from the start to the finish.</summary>
    public const int WinsToFinish = SharedRules.SkyRaceGoal;

    /// <summary>The number of places that win a prize.</summary>
    public const int WinnerCount = 3;

    /// <summary>The seconds after which rivals move to the finish while the player is away.</summary>
    const int LongAbsenceSeconds = 3600;

    readonly Race race = new();

    public override ScheduleNode Node => ScheduleNode.ps_skyRush;

    protected override bool IsTakingPart { get => Data.IsUnFirst; set => Data.IsUnFirst = Data.IsUnlock = value; }

    protected override SkyRaceData NewRecord() => new() { RoomId = "" };

    static SkyRaceContoller Tables => SkyRaceContoller.Instance;

    // State

    protected override long RoundEnd => Data.EndTime;

    protected override long SecondsNeeded => WinsToFinish * SecondsToWinLevel;

    /// <summary>Whether the player is in a race and hasn't seen its result.</summary>
    bool IsRacing => Data.IsRaceing;

    /// <summary>Whether the player has accepted the invitation to a race, even if no room has been found yet.</summary>
    bool HasAcceptedInvitation => Data.IsClickStart;

    bool CanStartRace => IsOpen && !IsRacing && HasTimeToWin;

    public bool IsDecided => Data.RecivedStates != ResultState.ResultState_NONE;

    /// <summary>Whether the race has been decided and the player hasn't seen the result.</summary>
    bool HasResult => IsRacing && IsDecided;

    /// <summary>Whether the round has ended before the race was decided.</summary>
    internal bool HasEndedUndecided => IsOver && IsRacing && !IsDecided;

    bool IsCompeting => IsOpen && IsRacing && !IsDecided;

    /// <summary>The racers by lane: the player first, the others in the order in which they joined.</summary>
    public IReadOnlyList<PlayerSkyRace> Racers => [.. Data.PlayerSkyRaces.Values];

    /// <summary>All racers, the best first.</summary>
    public IReadOnlyList<PlayerSkyRace> Standings => race.Standings;

    public bool IsSelf(PlayerSkyRace racer) => race.IsSelf(racer);

    /// <summary>The player's place, from 1.</summary>
    public int Rank => Math.Max(race.Place, 1);

    /// <inheritdoc cref="RoomRace{T}.FollowChanges"/>
    internal void FollowChanges(Lifecycle owner, Action onChanged) => race.FollowChanges(owner, onChanged);

    public static IReadOnlyList<ItemAmount> Prize(int place) =>
        Tables.GetSkyRaceRewardConfigDB(place) is { } row ? ItemAmount.Pair(row.RewardsList, row.RewardsCount) : [];

    // Rounds and races

    /// <summary>Starts a new round.</summary>
    public void BeginRound()
    {
        this.MarkAsIntroduced();
        ClearRace();
    }

    void ClearRace()
    {
        Data.IsRaceing = false;
        Data.IsClickStart = false;
        Data.RecivedStates = ResultState.ResultState_NONE;
        Data.CheckTime = 0;
        Data.SeenWins = 0;
        // RoundSecondsLeft would still depend on the end of the last round.
        Data.EndTime = GameTime.Seconds + ScheduledSecondsLeft;
        race.Clear();
    }

    /// <summary>Prepares a new race, if the event is still running. Returns whether it is.</summary>
    public bool AcceptInvitation()
    {
        if (!IsShownInHall() || ScheduledSecondsLeft < 1) return false;
        if (!IsRacing && !HasAcceptedInvitation) ClearRace();
        Data.IsClickStart = true;
        SaveData();
        return true;
    }

    /// <summary>Brings the player into a race. If the player is already in one, gets the latest scores.</summary>
    /// <param name="onAnswered">Called with true if there are rivals to show.</param>
    public void Join(Action<bool> onAnswered)
    {
        bool canEnter = IsOpen && HasAcceptedInvitation;
        if (IsCompeting || canEnter) race.Join(_ => onAnswered(Data.PlayerSkyRaces.Count > 1));
        // After the end, the rivals stay until the player has seen the result.
        else onAnswered(IsRacing);
    }

    /// <summary>Saves that the player has seen the current scores.</summary>
    public void MarkScoresAsSeen()
    {
        Data.SeenWins = Data.Wins;
        foreach (var racer in Data.PlayerSkyRaces.Values) racer.SeenScore = racer.Score;
        SaveData();
    }

    /// <summary>
    /// Closes a decided race. Returns the player's place if the player has reached the finish, otherwise 0; null if there is no decided
    /// race.
    /// </summary>
    public int? TakeResult()
    {
        if (!HasResult) return null;
        int place = Data.RecivedStates == ResultState.ResultState_WIN ? Rank : 0;
        // After the end of the round, the round closes as well. The player has to be introduced to the next round before racing in it.
        if (IsOver) EndRound();
        else EndRace();
        return place;
    }

    void EndRace()
    {
        Data.IsRaceing = false;
        Data.IsClickStart = false;
        SaveData();
        Statistics.SkyActEnd(Data.Wins, Rank);
    }

    public override void EndRound()
    {
        if (IsRacing) EndRace();
        base.EndRound();
    }

    // Rivals

    sealed class Race() : RoomRace<PlayerSkyRace>(QZAcititySkyRaceMgr.Instance)
    {
        static SkyRaceModel Event => Instance;

        protected override Dictionary<string, PlayerSkyRace> Racers => Event.Data.PlayerSkyRaces;

        protected override int OwnScore { get => Event.Data.Wins; set => Event.Data.Wins = value; }

        protected override long EndTime => Event.Data.EndTime;

        protected override bool IsCompeting => Event.IsCompeting;

        protected override bool IsDecided => Event.IsDecided;

        protected override void Save() => Event.SaveData();

        protected override void OnEntered()
        {
            Event.Data.IsRaceing = true;
            Statistics.SkyActStart();
        }

        /// <summary>Checks which rivals have arrived. If the player has been away for an hour, three of them move to the finish.</summary>
        protected override bool MoveRivals()
        {
            var data = Event.Data;
            long lastCheck = data.CheckTime, now = GameTime.Seconds;
            data.CheckTime = now;
            if (!IsCompeting) return false;
            bool wasAway = lastCheck > 0 && now - lastCheck > LongAbsenceSeconds;
            var rivals = Racers.Values.Where(racer => !IsSelf(racer)).ToArray();
            if (rivals.Count(HasArrived) >= WinnerCount) data.RecivedStates = ResultState.ResultState_Other;
            else if (wasAway && rivals.Length >= WinnerCount)
            {
                // The times differ, so that the order of these rivals is final.
                for (int i = 0; i < WinnerCount; i++) RaiseScore(rivals[i], WinsToFinish, now - i);
                data.RecivedStates = ResultState.LostWhileAway;
            }
            // A decided race has to be saved and shown, even if no rival has moved.
            return Event.IsDecided;

            static bool HasArrived(PlayerSkyRace racer) => racer.Score >= WinsToFinish;
        }
    }

    // Levels

    IEnumerable<WinCard> ILevelObserver.LevelWon()
    {
        if (!IsCompeting) return [];
        CountWins(wins: 1);
        AddFlight(PlanePicture, count: 1, HallPlace.SkyRace);
        return [new(PlanePicture, $"{Data.Wins}/{WinsToFinish}")];
    }

    /// <summary>Counts won levels. The last one on the way to the finish decides the race and grants the prize.</summary>
    internal void CountWins(int wins)
    {
        race.CountWin(total: Math.Min(Data.Wins + wins, WinsToFinish));
        Statistics.SkyActPro(Data.Wins);
        if (Data.Wins < WinsToFinish) return;
        Data.RecivedStates = ResultState.ResultState_WIN;
        race.GrantPrize(Prize(Rank), ReasonOf(Rank));
        SaveData();
    }

    /// <inheritdoc cref="RoomRace{T}.TakePrize"/>
    internal IReadOnlyList<RewardFlight> TakePrize(int place) => race.TakePrize(Prize(place));

    static ChangeReason ReasonOf(int place) => ChangeReason.SkyRaceRank1 + Math.Clamp(place, 1, WinnerCount) - 1;

    [Obsolete("Use BeginRound")] public void RefreshData() => BeginRound();
    [Obsolete("Use AcceptInvitation")] public bool OnClickStart() => AcceptInvitation();
    [Obsolete("Use MarkScoresAsSeen")] public void OnOpenView() => MarkScoresAsSeen();
    [Obsolete("Use WinsToFinish")] public const int MaxPassLv = WinsToFinish;
}
