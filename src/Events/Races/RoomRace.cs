namespace Tumbletray.Game;

/// <summary>
/// A race against the players in a room. It brings the player into the room, sends the player's score to the service and keeps the rows of
/// all racers. News from the service may come late, twice or never. All data belongs to the event, usually to its saved record:
/// <code>
/// readonly Race race = new();
///
/// sealed class Race() : RoomRace&lt;PlayerSkyRace&gt;(QZAcititySkyRaceMgr.Instance)
/// {
///     static SkyRaceModel Event => Instance;
///
///     protected override Dictionary&lt;string, PlayerSkyRace&gt; Racers => Event.Data.PlayerSkyRaces;
///     protected override int OwnScore { get => Event.Data.Process; set => Event.Data.Process = value; }
///     protected override long EndTime => Event.Data.EndTime;
///     protected override bool Counts => Event.Data.IsRaceing &amp;&amp; Event.SecondsLeft > 0;
///     protected override void Save() => Event.SaveData();
/// }
/// </code>
/// Call <see cref="Clear"/> before each new race, <see cref="Join"/> when the player wants to see the rivals, and <see cref="Count"/> after
/// each win that counts. In the hall, the race asks for news by itself. Views learn of each change through <see cref="Follow"/>.
/// </summary>
public abstract class RoomRace<TRacer> where TRacer : class, IRacer, new()
{
    readonly IRankRoom room;

    /// <summary>The callbacks that wait for the room's answer.</summary>
    readonly List<Action<RoomNews>> waiting = [];

    /// <summary>The number of the race. Answers that belong to an earlier race are ignored.</summary>
    int number;

    /// <summary>When to ask the room for news again, in seconds since 1970.</summary>
    long nextNews;

    /// <summary>The rewards that the player has won in this race but hasn't seen yet.</summary>
    IReadOnlyList<RewardFlight>? prize;

    event Action? Changed;

    protected RoomRace(IRankRoom room)
    {
        this.room = room;
        // Rivals don't move while the player is in a level, because the player's own win has to count first.
        EventGlobal.AddEvent(EventEnum.UpdateAcitityTime, _ =>
        {
            if (Counts && GameController.Instance.GetGameState() == GameState.GameState_Hall) Tick();
        });
    }

    /// <summary>The rows of all racers, including the player's. Most events save them.</summary>
    protected abstract Dictionary<string, TRacer> Racers { get; }

    protected abstract int OwnScore { get; set; }

    /// <summary>
    /// The end of the race, in seconds since 1970. It must not change during the race, because the service matches players by it.
    /// </summary>
    protected abstract long EndTime { get; }

    /// <summary>Whether the player takes part in a running race, so that a win counts.</summary>
    protected abstract bool Counts { get; }

    /// <summary>The stage, from 0. Each stage has rooms of its own.</summary>
    protected virtual int Stage => 0;

    /// <summary>The maximum number of racers, including the player.</summary>
    protected virtual int Seats => int.MaxValue;

    /// <summary>
    /// Whether scores can drop, as in races where a lost level costs points. Otherwise a lower score from the service is ignored.
    /// </summary>
    protected virtual bool CanFall => false;

    /// <summary>Whether the race has been decided on this machine. News from the room no longer changes the scores then.</summary>
    protected virtual bool IsDecided => false;

    /// <summary>Seconds between two requests to the room.</summary>
    protected virtual int NewsEvery => 180;

    protected virtual int RetryAfter => 10;

    protected abstract void Save();

    /// <summary>Called when the player enters a room, but only once in each race.</summary>
    protected virtual void Entered()
    {
    }

    /// <summary>Returns whether a racer is simulated on this machine. Scores from the room are ignored then.</summary>
    protected virtual bool IsLed(TRacer racer) => false;

    /// <summary>Moves the simulated racers. Called after all news from the room and each second in the hall.</summary>
    /// <returns>Whether a racer has moved.</returns>
    protected virtual bool MoveRivals() => false;

    public bool IsIn => room.IsInRoom;

    public bool IsSelf(TRacer racer) => racer.Id == room.UserId;

    public TRacer? Own => Racers.GetValueOrDefault(room.UserId);

    /// <summary>All racers, the best first.</summary>
    public IReadOnlyList<TRacer> Standing =>
    [
        .. Racers.Values
            .OrderByDescending(static racer => racer.Score).ThenBy(static racer => racer.Since).ThenBy(racer => !IsSelf(racer)),
    ];

    /// <summary>The player's place, from 1; 0 if the player isn't in the race.</summary>
    public int Place => Standing.ToList().FindIndex(IsSelf) + 1;

    /// <summary>Calls <paramref name="heard"/> after each change of the scores, for as long as <paramref name="owner"/> lives.</summary>
    public void Follow(Lifecycle owner, Action heard) => owner.WhileLive(() => Changed += heard, () => Changed -= heard);

    /// <summary>Brings the player into a room. If the player is already in one, gets the latest scores.</summary>
    /// <param name="told">Called once. Only after <see cref="RoomNews.Fresh"/> are the rivals up to date; after any other result, try again
    /// a little later.</param>
    public void Join(Action<RoomNews> told)
    {
        if (IsIn) Refresh(told);
        else if (Wait(told))
        {
            int mine = number;
            room.JoinActivity(EndTime, isIn =>
            {
                if (mine != number) return;
                if (!isIn)
                {
                    Tell(RoomNews.NoAnswer);
                    return;
                }
                Enter();
                Fetch();
            }, Stage, OwnScore);
        }
    }

    /// <summary>Gets the latest scores from the room. If the last news is recent, it doesn't ask again.</summary>
    /// <param name="isUrgent">Whether to ask the room in any case, such as at the end of a race.</param>
    public void Refresh(Action<RoomNews> told, bool isUrgent = false)
    {
        if (!IsIn) told(RoomNews.NoAnswer);
        else if (!isUrgent && GameTime.Seconds < nextNews && Racers.Count > 1) told(RoomNews.Fresh);
        else if (Wait(told)) Fetch();
    }

    /// <summary>Records a win that counts. If the player isn't in a room yet, joins one.</summary>
    /// <param name="total">The player's new score.</param>
    public void Count(int total)
    {
        OwnScore = total;
        SeatPlayer().Since = GameTime.Seconds;
        nextNews = 0;
        Save();
        if (IsIn) Send();
        else Join(static _ => { });
        Changed?.Invoke();
    }

    /// <summary>Changes the player's score without a win.</summary>
    public void Set(int total)
    {
        OwnScore = total;
        if (Own is { } own) own.Score = total;
        Save();
        Changed?.Invoke();
    }

    /// <summary>
    /// Grants the rewards as soon as the player has reached the goal. The counters on screen change later, when the chest opens.
    /// </summary>
    public void Pay(IEnumerable<PropsClass> rewards, ResChangeType reason) => prize = RewardFlight.Grant(rewards, reason);

    /// <summary>
    /// Returns the rewards for the animation of that chest. If the game has been restarted since, the counters already include them.
    /// </summary>
    public IReadOnlyList<RewardFlight> TakePrize(IEnumerable<PropsClass> rewards)
    {
        var flights = prize ?? RewardFlight.Granted(rewards);
        prize = null;
        return flights;
    }

    /// <summary>Ends the race: leaves the room and removes all racers. The next race gets a new room.</summary>
    public void Clear()
    {
        number++;
        room.Leave();
        Racers.Clear();
        OwnScore = 0;
        nextNews = 0;
        Save();
        Tell(RoomNews.NoAnswer);
        Changed?.Invoke();
    }

    /// <summary>Raises the score of a simulated racer. Never lowers it.</summary>
    protected static bool Lift(TRacer racer, int score, long since)
    {
        if (score <= racer.Score) return false;
        (racer.Score, racer.Since) = (score, since);
        return true;
    }

    internal void Tick()
    {
        if (MoveRivals())
        {
            Save();
            Changed?.Invoke();
        }
        // A player who is in the race but not in a room joins a new one, because the service may have lost the old one.
        if (GameTime.Seconds >= nextNews && waiting.Count == 0 && (IsIn || Own is not null || OwnScore > 0)) Join(static _ => { });
    }

    /// <summary>Starts a race against the given players, as if a room had answered. For tests and pictures.</summary>
    internal void Play(IReadOnlyList<AcictyInfo> members)
    {
        Enter();
        Merge(members);
    }

    TRacer Enter()
    {
        bool isNew = Own is null;
        var own = SeatPlayer();
        if (isNew) Entered();
        Save();
        return own;
    }

    bool Wait(Action<RoomNews> told)
    {
        waiting.Add(told);
        return waiting.Count == 1;
    }

    void Tell(RoomNews news)
    {
        if (waiting.Count == 0) return;
        nextNews = GameTime.Seconds + (news == RoomNews.Fresh ? NewsEvery : RetryAfter);
        Action<RoomNews>[] all = [.. waiting];
        waiting.Clear();
        foreach (var told in all) told(news);
    }

    void Fetch()
    {
        int mine = number;
        room.FetchActivityRoom((news, members) =>
        {
            if (mine != number) return;
            if (news == RoomNews.Fresh && !IsDecided) Merge(members);
            else if (news == RoomNews.RoomGone && Counts) LeaveRoom();
            Tell(news);
        }, Stage);
    }

    /// <summary>Leaves a room that no longer exists and removes its other racers, who won't be in the next room.</summary>
    void LeaveRoom()
    {
        room.Leave();
        SeatPlayer();
        foreach (string other in Racers.Keys.Where(id => id != room.UserId).ToArray()) Racers.Remove(other);
        Save();
        Changed?.Invoke();
    }

    internal void Merge(IReadOnlyList<AcictyInfo> members)
    {
        // If the room answered too late, the player enters it only now, with its first news.
        var own = Enter();
        foreach (var member in members)
        {
            if (member.UserId == room.UserId) continue;
            if (!Racers.TryGetValue(member.UserId, out var racer))
            {
                if (Racers.Count >= Seats) continue;
                Racers[member.UserId] = racer = new();
            }
            racer.TakeLook(member);
            if (!IsLed(racer) && (CanFall || member.AcititySorce > racer.Score))
                (racer.Score, racer.Since) = (member.AcititySorce, member.SendTime);
        }
        // The service's score for the player can be older than the saved one. It can also be newer, if the saved game is an older copy.
        var reported = members.FirstOrDefault(member => member.UserId == room.UserId);
        int score = reported?.AcititySorce ?? 0;
        if (score > own.Score && !CanFall) (own.Score, own.Since, OwnScore) = (score, reported!.SendTime, score);
        else if (score < own.Score && Counts) Send();
        MoveRivals();
        Save();
        Changed?.Invoke();
    }

    void Send() => room.CommitActivity(OwnScore, EndTime, Stage);

    /// <summary>Adds or updates the player's row, which is always the first one.</summary>
    TRacer SeatPlayer()
    {
        AcictyInfo player = new();
        player.LookLikeThePlayer();
        if (Own is not { } own)
        {
            own = new();
            KeyValuePair<string, TRacer>[] others = [.. Racers];
            Racers.Clear();
            Racers[room.UserId] = own;
            foreach (var (id, other) in others) Racers[id] = other;
        }
        own.TakeLook(player);
        own.Score = OwnScore;
        return own;
    }
}
