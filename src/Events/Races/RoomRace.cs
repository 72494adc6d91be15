namespace Tumbletray.Game;

/// <summary>
/// A race against the players of a room. It brings the player into the room, tells the service what he wins and keeps the rows of all
/// who race: what the service knows may come late, or never, or twice. The event's record keeps everything; the event only says where:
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
/// <see cref="Clear"/> it before each new race, <see cref="Join"/> when the player wants to see the others, <see cref="Count"/> each win
/// that counts. In the hall it asks for news by itself, and views hear each change by <see cref="Follow"/>.
/// </summary>
public abstract class RoomRace<TRacer> where TRacer : class, IRacer, new()
{
    readonly IRankRoom room;

    /// <summary>Who waits for the room's answer.</summary>
    readonly List<Action<RoomNews>> waiting = [];

    /// <summary>Changes with each race, so that an old answer doesn't reach into the next one.</summary>
    int number;

    /// <summary>When the room is asked again.</summary>
    long nextNews;

    /// <summary>What the player has won here and hasn't been shown.</summary>
    IReadOnlyList<RewardFlight>? prize;

    event Action? Changed;

    protected RoomRace(IRankRoom room)
    {
        this.room = room;
        // During a level nobody overtakes: what the player is about to win counts first.
        EventGlobal.AddEvent(EventEnum.UpdateAcitityTime, _ =>
        {
            if (Counts && GameController.Instance.GetGameState() == GameState.GameState_Hall) Tick();
        });
    }

    /// <summary>The saved rows, the player's own among them.</summary>
    protected abstract Dictionary<string, TRacer> Racers { get; }

    protected abstract int OwnScore { get; set; }

    /// <summary>In seconds since 1970, and the same for the whole race: by it players meet.</summary>
    protected abstract long EndTime { get; }

    /// <summary>The race runs and the player takes part: a win counts now.</summary>
    protected abstract bool Counts { get; }

    /// <summary>Races with stages have rooms for each.</summary>
    protected virtual int Stage => 0;

    /// <summary>The player's own seat is one of them.</summary>
    protected virtual int Seats => int.MaxValue;

    /// <summary>A lost level takes from the score. Else no row ever falls, whatever the service has heard.</summary>
    protected virtual bool CanFall => false;

    /// <summary>The first to reach the goal has done so on this machine: no news changes that any more.</summary>
    protected virtual bool IsDecided => false;

    /// <summary>Seconds between two questions to the room.</summary>
    protected virtual int NewsEvery => 180;

    protected virtual int RetryAfter => 10;

    protected abstract void Save();

    /// <summary>The player has just come into a room. Not told again for another room in the same race.</summary>
    protected virtual void Entered()
    {
    }

    /// <summary>The racer goes on by himself on this machine: the room doesn't say any more how far he is.</summary>
    protected virtual bool IsLed(TRacer racer) => false;

    /// <summary>Lets those go on who do it by themselves. Called after all news and each second in the hall.</summary>
    /// <returns>Whether somebody has.</returns>
    protected virtual bool MoveRivals() => false;

    public bool IsIn => room.IsInRoom;

    public bool IsSelf(TRacer racer) => racer.Id == room.UserId;

    public TRacer? Own => Racers.GetValueOrDefault(room.UserId);

    /// <summary>All, the best first.</summary>
    public IReadOnlyList<TRacer> Standing =>
    [
        .. Racers.Values
            .OrderByDescending(static racer => racer.Score).ThenBy(static racer => racer.Since).ThenBy(racer => !IsSelf(racer)),
    ];

    /// <summary>The player's place, from 1; 0 when he isn't in the race.</summary>
    public int Place => Standing.ToList().FindIndex(IsSelf) + 1;

    /// <summary>As long as the owner lives it hears each change of the standing.</summary>
    public void Follow(Lifecycle owner, Action heard) => owner.WhileLive(() => Changed += heard, () => Changed -= heard);

    /// <summary>Brings the player into a room or, if he is in one, the news.</summary>
    /// <param name="told">Once. Only fresh news has the others in it; after anything else try again a little later.</param>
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

    /// <summary>How the others stand. Young news is answered at once.</summary>
    /// <param name="isUrgent">It must be as fresh as can be, such as at the end.</param>
    public void Refresh(Action<RoomNews> told, bool isUrgent = false)
    {
        if (!IsIn) told(RoomNews.NoAnswer);
        else if (!isUrgent && GameTime.Seconds < nextNews && Racers.Count > 1) told(RoomNews.Fresh);
        else if (Wait(told)) Fetch();
    }

    /// <summary>The player has won something that counts. Without a room he comes into one with it.</summary>
    /// <param name="total">All that he has now.</param>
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

    /// <summary>The player's score has changed without a win.</summary>
    public void Set(int total)
    {
        OwnScore = total;
        if (Own is { } own) own.Score = total;
        Save();
        Changed?.Invoke();
    }

    /// <summary>Who has arrived is paid at once. Counters wait for the chest that shows it.</summary>
    public void Pay(IEnumerable<PropsClass> rewards, ResChangeType reason) => prize = RewardFlight.Grant(rewards, reason);

    /// <summary>For that chest. Whoever has left the game since finds his prize counted, and it only flies once more.</summary>
    public IReadOnlyList<RewardFlight> TakePrize(IEnumerable<PropsClass> rewards)
    {
        var flights = prize ?? RewardFlight.Granted(rewards);
        prize = null;
        return flights;
    }

    /// <summary>Nobody races any more, and the next race finds a room of its own.</summary>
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

    /// <summary>Lifts a racer who goes on by himself. Nobody falls by it.</summary>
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
        // Whoever is in the race but in no room has lost it: the service may have been set up anew.
        if (GameTime.Seconds >= nextNews && waiting.Count == 0 && (IsIn || Own is not null || OwnScore > 0)) Join(static _ => { });
    }

    /// <summary>A race against these, as if a room had answered: for tests and pictures.</summary>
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

    /// <summary>Who was in it isn't in the next one.</summary>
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
        // Into a room that has answered too late the player comes with its first news.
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
        // What the service has of the player may be older than what he knows himself, and newer than a record that was set back.
        var reported = members.FirstOrDefault(member => member.UserId == room.UserId);
        int score = reported?.AcititySorce ?? 0;
        if (score > own.Score && !CanFall) (own.Score, own.Since, OwnScore) = (score, reported!.SendTime, score);
        else if (score < own.Score && Counts) Send();
        MoveRivals();
        Save();
        Changed?.Invoke();
    }

    void Send() => room.CommitActivity(OwnScore, EndTime, Stage);

    /// <summary>The player's row is always there, and the first.</summary>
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
