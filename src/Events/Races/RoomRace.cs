namespace Tumbletray.Game;

/// <summary>
/// A race against the players in a room. It brings the player into the room, sends the player's score to the service and keeps the data of
/// all racers. News from the service may come late, twice or never. All data belongs to the event, usually to its saved record:
/// <code>
/// readonly Race race = new();
///
/// sealed class Race() : RoomRace&lt;PlayerSkyRace&gt;(QZAcititySkyRaceMgr.Instance)
/// {
///     static SkyRaceModel Event => Instance;
///
///     protected override Dictionary&lt;string, PlayerSkyRace&gt; Racers => Event.Data.PlayerSkyRaces;
///     protected override int OwnScore { get => Event.Data.Wins; set => Event.Data.Wins = value; }
///     protected override long EndTime => Event.Data.EndTime;
///     protected override bool IsCompeting => Event.IsOpen &amp;&amp; Event.IsRacing;
///     protected override void Save() => Event.SaveData();
/// }
/// </code>
/// Call <see cref="Clear"/> before each new race, <see cref="Join"/> when the player wants to see the rivals, and <see cref="CountWin"/>
/// after each win that counts. In the hall, the race asks for news by itself. Views learn of each change through
/// <see cref="FollowChanges"/>.
/// </summary>
public abstract class RoomRace<TRacer> where TRacer : class, IRacer, new()
{
    readonly IRankRoom room;

    /// <summary>The callbacks for the room's next reply.</summary>
    readonly List<Action<RoomStatus>> pendingCallbacks = [];

    /// <summary>The number of the race. Replies that belong to an earlier race are ignored.</summary>
    int raceNumber;

    /// <summary>When to ask the room for news again, in seconds since 1970.</summary>
    long nextRequestTime;

    /// <summary>The rewards that the player has won in this race but hasn't seen yet.</summary>
    IReadOnlyList<RewardFlight>? unseenPrize;

    event Action? Changed;

    protected RoomRace(IRankRoom room)
    {
        this.room = room;
        // Rivals don't move while the player is in a level, because the player's own win has to count first.
        EventGlobal.AddEvent(EventGlobal.EverySecond, _ =>
        {
            if (IsCompeting && GameController.Instance.IsInHall) Update();
        });
    }

    /// <summary>All racers by ID, including the player. Most events save them.</summary>
    protected abstract Dictionary<string, TRacer> Racers { get; }

    protected abstract int OwnScore { get; set; }

    /// <summary>
    /// The end of the race, in seconds since 1970. It must not change during the race, because the service matches players by it.
    /// </summary>
    protected abstract long EndTime { get; }

    /// <summary>Whether the player takes part in a running race, so that a win counts.</summary>
    protected abstract bool IsCompeting { get; }

    /// <summary>The stage, from 0. Each stage has rooms of its own.</summary>
    protected virtual int Stage => 0;

    /// <summary>The maximum number of racers, including the player.</summary>
    protected virtual int MaxRacers => int.MaxValue;

    /// <summary>
    /// Whether scores can drop, as in races where a lost level costs points. Otherwise a lower score from the service is ignored.
    /// </summary>
    protected virtual bool CanScoreDrop => false;

    /// <summary>Whether the race has been decided on this machine. News from the room no longer changes the scores then.</summary>
    protected virtual bool IsDecided => false;

    /// <summary>Seconds between two requests to the room.</summary>
    protected virtual int RequestInterval => 180;

    /// <summary>Seconds until the next request if the room hasn't replied.</summary>
    protected virtual int RetryDelay => 10;

    protected abstract void Save();

    /// <summary>Called when the player enters a room, but only once in each race.</summary>
    protected virtual void OnEntered()
    {
    }

    /// <summary>Returns whether a racer is simulated on this machine. Scores from the room are ignored then.</summary>
    protected virtual bool IsSimulated(TRacer racer) => false;

    /// <summary>Moves the simulated racers. Called after all news from the room and each second in the hall.</summary>
    /// <returns>Whether a racer has moved.</returns>
    protected virtual bool MoveRivals() => false;

    public bool IsInRoom => room.IsInRoom;

    public bool IsSelf(TRacer racer) => racer.Id == room.UserId;

    /// <summary>The player as a racer; null if the player isn't in the race.</summary>
    public TRacer? OwnRacer => Racers.GetValueOrDefault(room.UserId);

    /// <summary>All racers, the best first.</summary>
    public IReadOnlyList<TRacer> Standings =>
    [
        .. Racers.Values
            .OrderByDescending(static racer => racer.Score).ThenBy(static racer => racer.ScoreTime).ThenBy(racer => !IsSelf(racer)),
    ];

    /// <summary>The player's place, from 1; 0 if the player isn't in the race.</summary>
    public int Place => Standings.ToList().FindIndex(IsSelf) + 1;

    /// <summary>Calls <paramref name="onChanged"/> after each change of the scores, for as long as <paramref name="owner"/> lives.</summary>
    public void FollowChanges(Lifecycle owner, Action onChanged) => owner.WhileLive(() => Changed += onChanged, () => Changed -= onChanged);

    /// <summary>Brings the player into a room. If the player is already in one, gets the latest scores.</summary>
    /// <param name="onAnswered">Called once. Only after <see cref="RoomStatus.Success"/> are the rivals up to date; after any other result, try
    /// again a little later.</param>
    public void Join(Action<RoomStatus> onAnswered)
    {
        if (IsInRoom) Refresh(onAnswered);
        else AwaitReply(onAnswered, RequestRoom);
    }

    /// <summary>Gets the latest scores from the room. If the last news is recent, it doesn't ask again.</summary>
    /// <param name="isUrgent">Whether to ask the room in any case, such as at the end of a race.</param>
    public void Refresh(Action<RoomStatus> onAnswered, bool isUrgent = false)
    {
        if (!IsInRoom) onAnswered(RoomStatus.NoAnswer);
        else if (!isUrgent && GameTime.Seconds < nextRequestTime && Racers.Count > 1) onAnswered(RoomStatus.Success);
        else AwaitReply(onAnswered, RequestPlayers);
    }

    /// <summary>Records a win that counts. If the player isn't in a room yet, joins one.</summary>
    /// <param name="total">The player's new score.</param>
    public void CountWin(int total)
    {
        OwnScore = total;
        UpdateOwnRacer().ScoreTime = GameTime.Seconds;
        // The hall then asks for the latest scores at once.
        nextRequestTime = 0;
        Save();
        if (IsInRoom) SendScore();
        else Join(static _ => { });
        Changed?.Invoke();
    }

    /// <summary>Changes the player's score without a win.</summary>
    public void SetScore(int total)
    {
        OwnScore = total;
        if (OwnRacer is { } own) own.Score = total;
        Save();
        Changed?.Invoke();
    }

    /// <summary>
    /// Grants the rewards as soon as the player has reached the goal. The counters on screen change later, when the chest opens.
    /// </summary>
    public void GrantPrize(IEnumerable<ItemAmount> rewards, ChangeReason reason) => unseenPrize = RewardFlight.Grant(rewards, reason);

    /// <summary>
    /// Returns the rewards from <see cref="GrantPrize"/> for the animation of the chest. If the game has been restarted since they were granted,
    /// the counters already include them.
    /// </summary>
    public IReadOnlyList<RewardFlight> TakePrize(IEnumerable<ItemAmount> rewards)
    {
        var flights = unseenPrize ?? RewardFlight.AnimationOnly(rewards);
        unseenPrize = null;
        return flights;
    }

    /// <summary>Ends the race: leaves the room and removes all racers. The next race gets a new room.</summary>
    public void Clear()
    {
        raceNumber++;
        room.Leave();
        Racers.Clear();
        OwnScore = 0;
        nextRequestTime = 0;
        Save();
        FinishRequest(RoomStatus.NoAnswer);
        Changed?.Invoke();
    }

    /// <summary>Raises the score of a simulated racer. Never lowers it.</summary>
    protected static bool RaiseScore(TRacer racer, int score, long time)
    {
        if (score <= racer.Score) return false;
        racer.Score = score;
        racer.ScoreTime = time;
        return true;
    }

    /// <summary>Moves the simulated racers and, if the last news is too old, asks the room for the latest scores.</summary>
    internal void Update()
    {
        if (MoveRivals())
        {
            Save();
            Changed?.Invoke();
        }
        bool isRequestDue = GameTime.Seconds >= nextRequestTime && pendingCallbacks.Count == 0;
        // A player who is in the race but not in a room joins a new one, because the service may have lost the old one.
        bool isInRace = IsInRoom || OwnRacer is not null || OwnScore > 0;
        if (isRequestDue && isInRace) Join(static _ => { });
    }

    /// <summary>Starts a race against the given players, as if a room had answered. For tests and pictures.</summary>
    internal void StartWith(IReadOnlyList<RoomPlayer> players)
    {
        EnterRoom();
        UpdateRacers(players);
    }

    TRacer EnterRoom()
    {
        bool isNew = OwnRacer is null;
        var own = UpdateOwnRacer();
        if (isNew) OnEntered();
        Save();
        return own;
    }

    /// <summary>Adds a callback for the next reply, and sends a request unless another one is pending.</summary>
    void AwaitReply(Action<RoomStatus> onAnswered, Action sendRequest)
    {
        pendingCallbacks.Add(onAnswered);
        if (pendingCallbacks.Count == 1) sendRequest();
    }

    /// <summary>Ends the pending request, if there is one: sets the time of the next request and calls the callbacks.</summary>
    void FinishRequest(RoomStatus status)
    {
        if (pendingCallbacks.Count == 0) return;
        nextRequestTime = GameTime.Seconds + (status == RoomStatus.Success ? RequestInterval : RetryDelay);
        // A callback may add another one.
        Action<RoomStatus>[] callbacks = [.. pendingCallbacks];
        pendingCallbacks.Clear();
        foreach (var callback in callbacks) callback(status);
    }

    void RequestRoom()
    {
        int thisRace = raceNumber;
        room.JoinActivity(EndTime, hasJoined =>
        {
            if (thisRace != raceNumber) return;
            if (!hasJoined)
            {
                FinishRequest(RoomStatus.NoAnswer);
                return;
            }
            EnterRoom();
            RequestPlayers();
        }, Stage, OwnScore);
    }

    void RequestPlayers()
    {
        int thisRace = raceNumber;
        room.FetchActivityRoom((status, players) =>
        {
            if (thisRace != raceNumber) return;
            if (status == RoomStatus.Success && !IsDecided) UpdateRacers(players);
            else if (status == RoomStatus.RoomGone && IsCompeting) LeaveRoom();
            FinishRequest(status);
        }, Stage);
    }

    /// <summary>Leaves a room that no longer exists and removes its other racers, who won't be in the next room.</summary>
    void LeaveRoom()
    {
        room.Leave();
        UpdateOwnRacer();
        foreach (string rivalId in Racers.Keys.Where(id => id != room.UserId).ToArray()) Racers.Remove(rivalId);
        Save();
        Changed?.Invoke();
    }

    internal void UpdateRacers(IReadOnlyList<RoomPlayer> players)
    {
        // If the room's reply came after the timeout of JoinActivity, the player enters only now.
        var own = EnterRoom();
        foreach (var player in players)
            if (player.UserId != room.UserId) UpdateRival(player);
        var ownPlayer = players.FirstOrDefault(player => player.UserId == room.UserId);
        SyncOwnScore(own, ownPlayer?.Score ?? 0, ownPlayer?.ScoreTime ?? 0);
        MoveRivals();
        Save();
        Changed?.Invoke();
    }

    void UpdateRival(RoomPlayer player)
    {
        if (!Racers.TryGetValue(player.UserId, out var racer))
        {
            if (Racers.Count >= MaxRacers) return;
            Racers[player.UserId] = racer = new();
        }
        racer.CopyProfile(player);
        int score = player.Score;
        if (IsSimulated(racer) || score <= racer.Score && !CanScoreDrop) return;
        racer.Score = score;
        racer.ScoreTime = player.ScoreTime;
    }

    /// <summary>
    /// Makes the saved score and the one that the service knows equal. Usually the service's score is older, and the saved one is sent again.
    /// If the saved game is an older copy, the service's score is newer and replaces the saved one.
    /// </summary>
    void SyncOwnScore(TRacer own, int serviceScore, long serviceTime)
    {
        if (serviceScore > own.Score && !CanScoreDrop)
        {
            own.Score = OwnScore = serviceScore;
            own.ScoreTime = serviceTime;
        }
        else if (serviceScore < own.Score && IsCompeting) SendScore();
    }

    void SendScore() => room.CommitActivity(OwnScore, EndTime, Stage);

    /// <summary>
    /// Adds the player as the first racer, or updates the player's name, look and score. Pages assign lanes and colours in the order of the
    /// racers, and the first ones are the player's.
    /// </summary>
    TRacer UpdateOwnRacer()
    {
        RoomPlayer player = new();
        player.UseOwnProfile();
        if (OwnRacer is not { } own)
        {
            own = new();
            KeyValuePair<string, TRacer>[] rivals = [.. Racers];
            Racers.Clear();
            Racers[room.UserId] = own;
            foreach (var (id, rival) in rivals) Racers[id] = rival;
        }
        own.CopyProfile(player);
        own.Score = OwnScore;
        return own;
    }
}
