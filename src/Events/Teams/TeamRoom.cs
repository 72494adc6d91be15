using Com.Calvaro.Guild.P;

namespace Tumbletray.Game;

/// <summary>
/// The room in which a team plays an event together: joining, the player's total on its way there, lists of mates and teams, leaving.
/// The whole total is sent each time, and again until it has arrived. Whose points they are says the record, never the team of today.
/// </summary>
/// <param name="leastSeconds">With less time left nobody joins any more.</param>
public sealed partial class TeamRoom(KXCOPSNode node, string activity, int leastSeconds, Func<ITeamRecord> record, Action save)
{
    const float AskAgain = 2;

    /// <summary>So many seconds after the end the service still takes a total.</summary>
    const int Late = 60;

    /// <summary>The last total that the service has confirmed, for the room in which it was sent.</summary>
    (string? Room, int Score) arrived;

    bool isSending;

    static QZGuildAgentMgr Guild => QZGuildAgentMgr.Instance;

    ITeamRecord Data => record();

    long SecondsLeft => VanteoSdkManager.Instance.GetSeverEndTime(node);

    /// <summary>Testers meet only testers.</summary>
    public string Activity => activity + (VanteoSdkManager.Instance.IsDebug() ? ".test" : "");

    /// <summary>By grade: 1, 3 or 5 for a won level.</summary>
    public static int PointsOf(int grade) => grade switch { 2 => 3, 3 => 5, _ => 1 };

    /// <summary>The service has answered: the player is in a team, or surely in none.</summary>
    public static bool IsTeamKnown => Guild.IsInit;

    /// <summary>The player's team; empty when there is none or nobody knows.</summary>
    public static string OwnTeam => Guild.IsInit && Guild.IsGuildMember() ? Guild.GetMyGuild()?.Id ?? "" : "";

    public bool IsInRoom => !string.IsNullOrEmpty(Data.Room);

    /// <summary>The player has won something for the team, so the end brings a result.</summary>
    public bool HasPlayed => IsInRoom && Data is { Score: > 0, HasLeft: false };

    /// <summary>The round in which the player has won something is over. The next one may run already.</summary>
    public bool IsPast => SecondsLeft < 1 || IsInRoom && GameTime.Seconds >= Data.End;

    /// <summary>The player has left a team in this round.</summary>
    public bool HasLeft => Data.HasLeft;

    /// <summary>A point that is won now counts for the team.</summary>
    public bool Counts => Data.IsOpen && !Data.HasLeft && IsInRoom && Guild.HasTeam && !IsPast;

    /// <summary>Leaving the team now would cost what was won in this round.</summary>
    public bool IsAtStake => Data.IsOpen && !Data.HasLeft && !IsPast;

    /// <summary>The mates as they were told last, the best first; who has left stands at the end.</summary>
    public IReadOnlyList<PlayerActivity> Members { get; private set; } = [];

    /// <summary>The teams in the room, the best first.</summary>
    public IReadOnlyList<GuildActivity> Teams { get; private set; } = [];

    /// <summary>The lists, the total or the place have changed.</summary>
    public event Action? Changed;

    /// <summary>As long as the owner lives it hears each change.</summary>
    public void Follow(Lifecycle owner, Action heard) => owner.WhileLive(() => Changed += heard, () => Changed -= heard);

    /// <summary>A new round begins for the player, who is in no room yet.</summary>
    public void Start()
    {
        (Data.Room, Data.Team, Data.Score, Data.End, Data.Total, Data.Place) = ("", "", 0, 0, 0, -1);
        (Data.HasLeft, Data.IsOpen) = (false, true);
        (Members, Teams, arrived) = ([], [], default);
        save();
    }

    /// <summary>Looks whether the player is in a room already. Joins none.</summary>
    /// <param name="told">Whether the service has answered.</param>
    public void Find(Action<bool> told) => Enter(Guild.CheckActivity, told);

    /// <param name="joined">Whether the player is in a room now.</param>
    public void Join(Action<bool> joined) => Enter(Guild.CallAddTeamActivity, isTold => joined(isTold && IsInRoom));

    /// <summary>For a page that shows the room: asks until the player is in, as long as it is open.</summary>
    public void Join(UIPanel page, Action joined) => Join(isIn =>
    {
        if (!page.IsAwaited) return;
        if (isIn) joined();
        else if (SecondsLeft >= leastSeconds) page.After(AskAgain, () => Join(page, joined));
    });

    /// <summary>
    /// For a page that shows a running round: who is there when it ends learns how it went, also without any points. No level counts there
    /// any more.
    /// </summary>
    /// <param name="ended">Called each second from then on; never while the page is just opening.</param>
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
            // Whoever has changed the team meanwhile asks anew.
            if (isTold && room != "" && team == OwnTeam && Data.IsOpen)
            {
                (Data.Room, Data.End, Data.Team) = (room, end, team);
                save();
                Changed?.Invoke();
            }
            told(isTold);
        });
    }

    /// <summary>Points for the team, if they count.</summary>
    /// <param name="hasJustJoined">They were won for a team that the player has brought into the event with them, whatever was before.</param>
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

    /// <summary>What hasn't arrived yet goes out once more. Call it at each visit to the hall and before the result is asked for.</summary>
    /// <param name="sent">Called once; whether the service has the whole total.</param>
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
            // A win that came meanwhile follows at once.
            if (isSucess && sending != (Data.Room, Data.Score)) SendAgain(sent);
            else sent?.Invoke(isSucess);
        });
    }

    /// <param name="told">Whether there are news. Without an answer the last list stays.</param>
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

    /// <summary>The player's place among the mates, from 1; 0 without a row or without points.</summary>
    public int PlaceInTeam => PlaceOf(Members, static player => TeamRows.IsOwn(player) && player.Score > 0);

    /// <summary>The place of the team for which the player plays, from 1; 0 while unknown.</summary>
    public int PlaceOfTeam => PlaceOf(Teams, team => team.Gid != "" && team.Gid == Data.Team);

    /// <summary>Remembers the place that decides, as soon as it is known.</summary>
    public void NotePlace(int place)
    {
        if (place < 1 || place == Data.Place) return;
        Data.Place = place;
        save();
    }

    /// <summary>A place, or while that is unknown the one that was noted; 0 without either.</summary>
    public int OrLastPlace(int place) => place > 0 ? place : Math.Max(Data.Place, 0);

    static int PlaceOf<TRow>(IReadOnlyList<TRow> rows, Func<TRow, bool> isOwn)
    {
        int before = rows.TakeWhile(row => !isOwn(row)).Count();
        return before < rows.Count ? before + 1 : 0;
    }

    /// <param name="told">Whether there are news. Without an answer the last list stays.</param>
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

    /// <summary>Notes for which team it is played. With a room that is settled.</summary>
    public void NoteTeam()
    {
        if (OwnTeam is not { Length: > 0 } team || !Data.IsOpen || Data.HasLeft || IsInRoom) return;
        Data.Team = team;
        save();
    }

    /// <summary>The player has left the team, or has come into another one: what was won stays with the old team.</summary>
    /// <returns>Whether anything was at stake.</returns>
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
