using Com.Calvaro.Guild.P;

namespace Tumbletray.Game;

/// <summary>
/// The room in which a team plays an event: joining, sending the player's score, the lists of members and teams, and leaving. The player's
/// whole score is sent each time, and again until it has arrived. The points belong to the team in the record, which may not be the
/// player's current team.
/// </summary>
/// <param name="leastSeconds">The number of seconds that must be left to join.</param>
public sealed partial class TeamRoom(KXCOPSNode node, string activity, int leastSeconds, Func<ITeamRecord> record, Action save)
{
    const float AskAgain = 2;

    /// <summary>The number of seconds after the end in which the service still accepts a score.</summary>
    const int Late = 60;

    /// <summary>The last score that the service has confirmed, and the room for which it was sent.</summary>
    (string? Room, int Score) arrived;

    bool isSending;

    static QZGuildAgentMgr Guild => QZGuildAgentMgr.Instance;

    ITeamRecord Data => record();

    long SecondsLeft => VanteoSdkManager.Instance.GetSeverEndTime(node);

    /// <summary>The event's name in the service. Testers have another one, so that they only meet other testers.</summary>
    public string Activity => activity + (VanteoSdkManager.Instance.IsDebug() ? ".test" : "");

    /// <summary>Returns the points for a won level: 1, 3 or 5, depending on its difficulty.</summary>
    public static int PointsOf(int grade) => grade switch { 2 => 3, 3 => 5, _ => 1 };

    /// <summary>Whether the service has answered, so that it is certain whether the player is in a team.</summary>
    public static bool IsTeamKnown => Guild.IsInit;

    /// <summary>The ID of the player's team; empty if there is none or it isn't known.</summary>
    public static string OwnTeam => Guild.IsInit && Guild.IsGuildMember() ? Guild.GetMyGuild()?.Id ?? "" : "";

    public bool IsInRoom => !string.IsNullOrEmpty(Data.Room);

    /// <summary>Whether the player has scored for the team, so that the end brings a result.</summary>
    public bool HasPlayed => IsInRoom && Data is { Score: > 0, HasLeft: false };

    /// <summary>Whether the player's round is over. The next one may already be running.</summary>
    public bool IsPast => SecondsLeft < 1 || IsInRoom && GameTime.Seconds >= Data.End;

    /// <summary>Whether the player has left a team in this round.</summary>
    public bool HasLeft => Data.HasLeft;

    /// <summary>Whether points that are won now count for the team.</summary>
    public bool Counts => Data.IsOpen && !Data.HasLeft && IsInRoom && Guild.HasTeam && !IsPast;

    /// <summary>Whether leaving the team now would cost the player the points of this round.</summary>
    public bool IsAtStake => Data.IsOpen && !Data.HasLeft && !IsPast;

    /// <summary>The last list of members, the best first. A player who has left the team is at the end.</summary>
    public IReadOnlyList<PlayerActivity> Members { get; private set; } = [];

    /// <summary>The teams in the room, the best first.</summary>
    public IReadOnlyList<GuildActivity> Teams { get; private set; } = [];

    /// <summary>Raised when the room, the lists or the player's score have changed.</summary>
    public event Action? Changed;

    /// <summary>Calls <paramref name="heard"/> after each change, for as long as <paramref name="owner"/> lives.</summary>
    public void Follow(Lifecycle owner, Action heard) => owner.WhileLive(() => Changed += heard, () => Changed -= heard);

    /// <summary>Starts a new round, in which the player isn't in a room yet.</summary>
    public void Start()
    {
        (Data.Room, Data.Team, Data.Score, Data.End, Data.Total, Data.Place) = ("", "", 0, 0, 0, -1);
        (Data.HasLeft, Data.IsOpen) = (false, true);
        (Members, Teams, arrived) = ([], [], default);
        save();
    }

    /// <summary>Asks whether the team already has a room. If so, the player enters it; if not, the team doesn't get one.</summary>
    /// <param name="told">Called with true if the service has answered.</param>
    public void Find(Action<bool> told) => Enter(Guild.CheckActivity, told);

    /// <param name="joined">Called with true if the player is in a room now.</param>
    public void Join(Action<bool> joined) => Enter(Guild.CallAddTeamActivity, isTold => joined(isTold && IsInRoom));

    /// <summary>For a page that shows the room: tries to join until it succeeds, the page closes or too little time is left.</summary>
    public void Join(UIPanel page, Action joined) => Join(isIn =>
    {
        if (!page.IsAwaited) return;
        if (isIn) joined();
        else if (SecondsLeft >= leastSeconds) page.After(AskAgain, () => Join(page, joined));
    });

    /// <summary>
    /// For a page that shows a running round: reacts if the round ends while the page is open. This includes players without points,
    /// because no level counts any more.
    /// </summary>
    /// <param name="ended">Called each second from the end of the round, but never while the page is still opening.</param>
    public void Expect(UIPanel page, Action ended) => page.Listen(EventEnum.UpdateAcitityTime, () =>
    {
        if (page.IsAcitive() && IsPast) ended();
    });

    void Enter(Action<long, string, Action<bool, string>> ask, Action<bool> told)
    {
        long left = SecondsLeft, end = GameTime.Seconds + left;
        string team = OwnTeam;
        if (IsInRoom && (Data.Team == team || team == "")) told(true);
        else if (left < leastSeconds || team == "") told(false);
        else ask(end, Activity, (isTold, room) =>
        {
            // If the player has changed teams in the meantime, the answer is ignored.
            if (isTold && room != "" && team == OwnTeam && Data.IsOpen)
            {
                (Data.Room, Data.End, Data.Team) = (room, end, team);
                save();
                Changed?.Invoke();
            }
            told(isTold);
        });
    }

    /// <summary>Adds points for the team, if they count.</summary>
    /// <param name="hasJustJoined">Whether the team has joined the event with the level that won these points. They count, although the
    /// team wasn't in a room before.</param>
    public void Add(int points, bool hasJustJoined = false)
    {
        if (!(Counts || hasJustJoined && IsInRoom) || points < 1) return;
        Data.Score += points;
        Data.Total = (int)Math.Min((long)Data.Total + points, int.MaxValue);
        if (Own is { } own && !Data.HasLeft)
        {
            own.Score += points;
            Members = Sorted(Members);
        }
        save();
        SendAgain();
        Changed?.Invoke();
    }

    /// <summary>
    /// Sends the player's score, if the service hasn't confirmed it yet. Call this on each visit to the hall and before asking for the
    /// result.
    /// </summary>
    /// <param name="sent">Called once, with true if there is nothing left to send. This is also the case when it is too late.</param>
    public void SendAgain(Action<bool>? sent = null)
    {
        if (!IsInRoom || Data is not { IsOpen: true, Score: > 0 } || arrived == (Data.Room, Data.Score) || GameTime.Seconds > Data.End + Late)
        {
            sent?.Invoke(true);
            return;
        }
        if (isSending)
        {
            sent?.Invoke(false);
            return;
        }
        isSending = true;
        var sending = (Data.Room, Data.Score);
        Guild.UpdateTeamActivityScore(Data.Score, Activity, Data.Room!, isSucess =>
        {
            isSending = false;
            if (isSucess) arrived = sending;
            // If the player has won more in the meantime, the new score follows at once.
            if (isSucess && sending != (Data.Room, Data.Score)) SendAgain(sent);
            else sent?.Invoke(isSucess);
        });
    }

    /// <param name="told">Called with true if there is a new list. Without an answer, the last list stays.</param>
    public void AskMembers(Action<bool> told)
    {
        if (!IsInRoom)
        {
            told(false);
            return;
        }
        string? room = Data.Room;
        Guild.TeamActivityRank(room!, Activity, Data.Team ?? "", players =>
        {
            if (players is not { Count: > 0 } || room != Data.Room)
            {
                told(false);
                return;
            }
            Members = players;
            if (Own is { } own)
            {
                (own.Name, own.Icon) = (UserModel.Instance.username, PlayerLook.Own.Icon);
                own.Score = Data.HasLeft ? 0 : Math.Max(own.Score, Data.Score);
            }
            Members = Sorted(players);
            long total = Members.Sum(static player => player.Score);
            Data.Total = (int)Math.Min(Math.Max(total, Data.Total), int.MaxValue);
            save();
            Changed?.Invoke();
            told(true);
        });
    }

    PlayerActivity? Own => Members.FirstOrDefault(TeamRows.IsOwn);

    PlayerActivity[] Sorted(IEnumerable<PlayerActivity> players) =>
        [.. players.OrderBy(player => Data.HasLeft && TeamRows.IsOwn(player)).ThenByDescending(static player => player.Score)];

    /// <summary>The player's place within the team, from 1; 0 without points or while unknown.</summary>
    public int PlaceInTeam => PlaceOf(Members, static player => TeamRows.IsOwn(player) && player.Score > 0);

    /// <summary>The place of the team for which the player plays, from 1; 0 while unknown.</summary>
    public int PlaceOfTeam => PlaceOf(Teams, team => team.Gid != "" && team.Gid == Data.Team);

    /// <summary>Saves the place that the event shows, if it is known.</summary>
    public void NotePlace(int place)
    {
        if (place < 1 || place == Data.Place) return;
        Data.Place = place;
        save();
    }

    /// <summary>Returns the given place or, if that is unknown, the last saved one; 0 without either.</summary>
    public int OrLastPlace(int place) => place > 0 ? place : Math.Max(Data.Place, 0);

    static int PlaceOf<TRow>(IReadOnlyList<TRow> rows, Func<TRow, bool> isOwn)
    {
        int before = rows.TakeWhile(row => !isOwn(row)).Count();
        return before < rows.Count ? before + 1 : 0;
    }

    /// <param name="told">Called with true if there is a new list. Without an answer, the last list stays.</param>
    public void AskTeams(Action<bool> told)
    {
        if (!IsInRoom)
        {
            told(false);
            return;
        }
        string? room = Data.Room;
        Guild.TeamActivityTeamRank(room!, teams =>
        {
            bool isNews = teams is { Count: > 0 } && room == Data.Room;
            if (isNews)
            {
                Teams = [.. teams!.OrderByDescending(static team => team.Score)];
                Changed?.Invoke();
            }
            told(isNews);
        });
    }

    /// <summary>Saves the team for which the player plays. Once the player is in a room, the team doesn't change any more.</summary>
    public void NoteTeam()
    {
        if (OwnTeam is not { Length: > 0 } team || !Data.IsOpen || Data.HasLeft || IsInRoom) return;
        Data.Team = team;
        save();
    }

    /// <summary>Takes the player out of the room after leaving a team or joining another one. The points stay with the old team.</summary>
    /// <returns>Whether this has ended a running round for the player.</returns>
    public bool Leave(bool isLeave)
    {
        if (IsPast || !Data.IsOpen || !isLeave && string.IsNullOrEmpty(Data.Team)) return false;
        (Data.HasLeft, Data.Score, Data.Total, Data.Place, Data.Room) = (true, 0, 0, -1, "");
        (Members, Teams, arrived) = ([], [], default);
        save();
        Changed?.Invoke();
        return true;
    }
}
