using Com.Calvaro.Guild.P;
using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>
/// The room in which a team plays an event: joining, sending the player's score, the lists of members and teams, and leaving. The player's
/// whole score is sent each time, and again until it has arrived. The points belong to the team in the record, which may not be the
/// player's current team.
/// </summary>
/// <param name="minSeconds">The number of seconds that must be left to join.</param>
public sealed partial class TeamRoom(ScheduleNode node, string activity, int minSeconds, Func<ITeamRecord> record, Action save)
{
    const float RetryDelay = 2;

    /// <summary>The last score that the service has confirmed, and the room for which it was sent.</summary>
    (string? RoomId, int Score) confirmed;

    bool isSending;

    static GuildClient Guild => GuildClient.Instance;

    ITeamRecord Data => record();

    long SecondsLeft => Schedule.Instance.GetSecondsLeft(node);

    /// <summary>The event's name in the service. Testers have another one, so that they only meet other testers.</summary>
    public string Activity => activity + (Host.Current.IsTester ? ".test" : "");

    /// <summary>Returns the points for a won level.</summary>
    /// <param name="grade">The difficulty, from <see cref="ReachedLevel.NormalGrade"/> to <see cref="ReachedLevel.HardestGrade"/>.</param>
    public static int PointsOf(int grade) => grade switch
    {
        ReachedLevel.HardGrade => SharedRules.HardLevelPoints,
        ReachedLevel.HardestGrade => SharedRules.HardestLevelPoints,
        _ => 1,
    };

    /// <summary>Whether the service has answered, so that it is certain whether the player is in a team.</summary>
    public static bool IsTeamKnown => Guild.IsInit;

    /// <summary>The ID of the player's team; empty if there is none or it isn't known.</summary>
    public static string OwnTeamId => Guild.IsInit && Guild.IsGuildMember() ? Guild.GetMyGuild()?.Id ?? "" : "";

    public bool IsInRoom => !string.IsNullOrEmpty(Data.RoomId);

    /// <summary>Whether the player has scored for the team, so that the end brings a result.</summary>
    public bool HasScored => IsInRoom && Data is { Score: > 0, HasLeft: false };

    /// <summary>Whether the player's round is over. The next one may already be running.</summary>
    public bool IsRoundOver => SecondsLeft < 1 || IsInRoom && GameTime.Seconds >= Data.EndTime;

    /// <summary>Whether the player has left a team in this round.</summary>
    public bool HasLeft => Data.HasLeft;

    /// <summary>Whether points that are won now count for the team.</summary>
    public bool CountsPoints => Data.IsTakingPart && !Data.HasLeft && IsInRoom && Guild.HasTeam && !IsRoundOver;

    /// <summary>Whether leaving the team now would end this round for the player, who may not have any points yet.</summary>
    public bool LeavingEndsRound => Data.IsTakingPart && !Data.HasLeft && !IsRoundOver;

    /// <summary>The last list of members, the best first. A player who has left another team in this round is at the end.</summary>
    public IReadOnlyList<PlayerActivity> Members { get; private set; } = [];

    /// <summary>The teams in the room, the best first.</summary>
    public IReadOnlyList<GuildActivity> Teams { get; private set; } = [];

    /// <summary>Raised when the room, the lists or the player's score have changed.</summary>
    public event Action? Changed;

    /// <summary>Calls <paramref name="onChanged"/> after each change, for as long as <paramref name="owner"/> lives.</summary>
    public void FollowChanges(Lifecycle owner, Action onChanged) => owner.WhileLive(() => Changed += onChanged, () => Changed -= onChanged);

    /// <summary>Starts a new round, in which the player isn't in a room yet.</summary>
    public void BeginRound()
    {
        Data.RoomId = "";
        Data.TeamId = "";
        Data.Score = 0;
        Data.EndTime = 0;
        Data.TeamScore = 0;
        Data.Place = -1;
        Data.HasLeft = false;
        Members = [];
        Teams = [];
        confirmed = default;
        save();
    }

    /// <summary>Asks whether the team already has a room. If so, the player enters it; if not, the team doesn't get one.</summary>
    /// <param name="onAnswered">Called with true if the service has answered.</param>
    public void FindRoom(Action<bool> onAnswered) => EnterRoom(Guild.CheckActivity, onAnswered);

    /// <summary>Enters the team's room, which the service creates if the team doesn't have one yet.</summary>
    /// <param name="onJoined">Called with true if the player is in a room now.</param>
    public void Join(Action<bool> onJoined) => EnterRoom(Guild.CallAddTeamActivity, isAnswered => onJoined(isAnswered && IsInRoom));

    /// <summary>For a page that shows the room: tries to join until it succeeds, the page closes or too little time is left.</summary>
    public void Join(UIPanel page, Action onJoined) => Join(isInRoom =>
    {
        if (!page.IsOpenOrPostponed) return;
        if (isInRoom) onJoined();
        else if (SecondsLeft >= minSeconds) page.After(RetryDelay, () => Join(page, onJoined));
    });

    /// <summary>
    /// For a page that shows a running round: reacts if the round ends while the page is open. This includes players without points,
    /// because no level counts any more.
    /// </summary>
    /// <param name="onEnded">Called each second from the end of the round, but never while the page is still opening.</param>
    public void WatchForEnd(UIPanel page, Action onEnded) => page.Listen(EventGlobal.EverySecond, () =>
    {
        if (page.IsOpen && IsRoundOver) onEnded();
    });

    /// <summary>Asks the service for the team's room, unless the player is already in it, and saves the answer.</summary>
    /// <param name="request">Sends the request. Takes the end of the round, the event's name and a callback that gets the room's ID.</param>
    /// <param name="onAnswered">Called with true if the player is already in the room or the service has answered.</param>
    void EnterRoom(Action<long, string, Action<bool, string>> request, Action<bool> onAnswered)
    {
        long remaining = SecondsLeft;
        long endTime = GameTime.Seconds + remaining;
        string teamId = OwnTeamId;
        // While the player's current team is unknown, the room stays the right one.
        bool isInRightRoom = IsInRoom && (Data.TeamId == teamId || teamId == "");
        if (isInRightRoom) onAnswered(true);
        else if (remaining < minSeconds || teamId == "") onAnswered(false);
        else request(endTime, Activity, (isAnswered, roomId) =>
        {
            bool hasChangedTeam = teamId != OwnTeamId;
            if (isAnswered && roomId != "" && !hasChangedTeam && Data.IsTakingPart)
            {
                Data.RoomId = roomId;
                Data.EndTime = endTime;
                Data.TeamId = teamId;
                save();
                Changed?.Invoke();
            }
            onAnswered(isAnswered);
        });
    }

    /// <summary>Adds points for the team, if they count.</summary>
    /// <param name="hasJustJoined">Whether the team has joined the event with the level that won these points. They then count even if the
    /// round has ended before the service answered.</param>
    public void AddPoints(int points, bool hasJustJoined = false)
    {
        bool counts = CountsPoints || hasJustJoined && IsInRoom;
        if (!counts || points < 1) return;
        Data.Score += points;
        Data.TeamScore = (int)Math.Min((long)Data.TeamScore + points, int.MaxValue);
        if (OwnMember is { } ownMember && !Data.HasLeft)
        {
            ownMember.Score += points;
            Members = Sorted(Members);
        }
        save();
        SendScore();
        Changed?.Invoke();
    }

    /// <summary>
    /// Sends the player's score, if the service hasn't confirmed it yet. Call this on each visit to the hall and before asking for the
    /// result.
    /// </summary>
    /// <param name="onSent">Called once, with true if there is nothing left to send. This is also the case when it is too late.</param>
    public void SendScore(Action<bool>? onSent = null)
    {
        bool hasScore = IsInRoom && Data is { IsTakingPart: true, Score: > 0 };
        bool isConfirmed = confirmed == (Data.RoomId, Data.Score);
        bool isTooLate = GameTime.Seconds > Data.EndTime + SharedRules.ScoreGracePeriod;
        if (!hasScore || isConfirmed || isTooLate)
        {
            onSent?.Invoke(true);
            return;
        }
        if (isSending)
        {
            onSent?.Invoke(false);
            return;
        }
        isSending = true;
        var sending = (Data.RoomId, Data.Score);
        Guild.UpdateTeamActivityScore(Data.Score, Activity, Data.RoomId!, hasArrived =>
        {
            isSending = false;
            if (hasArrived) confirmed = sending;
            // If the player has won more in the meantime, the new score follows at once.
            if (hasArrived && sending != (Data.RoomId, Data.Score)) SendScore(onSent);
            else onSent?.Invoke(hasArrived);
        });
    }

    /// <summary>Loads the list of members with their scores.</summary>
    /// <param name="onAnswered">Called with true if there is a new list. Without an answer, the last list stays.</param>
    public void LoadMembers(Action<bool> onAnswered)
    {
        if (!IsInRoom)
        {
            onAnswered(false);
            return;
        }
        string? roomId = Data.RoomId;
        Guild.FetchMemberPoints(Activity, roomId!, Data.TeamId ?? "", players =>
        {
            if (players is not { Count: > 0 } || roomId != Data.RoomId)
            {
                onAnswered(false);
                return;
            }
            if (players.Find(TeamRows.IsOwn) is { } ownMember)
            {
                ownMember.Name = UserModel.Instance.Name;
                ownMember.Icon = PlayerLook.Own.Icon;
                ownMember.Score = Data.HasLeft ? 0 : Math.Max(ownMember.Score, Data.Score);
            }
            Members = Sorted(players);
            // An outdated answer must not lower the total.
            long sum = Members.Sum(static player => player.Score);
            Data.TeamScore = (int)Math.Min(Math.Max(sum, Data.TeamScore), int.MaxValue);
            save();
            Changed?.Invoke();
            onAnswered(true);
        });
    }

    PlayerActivity? OwnMember => Members.FirstOrDefault(TeamRows.IsOwn);

    PlayerActivity[] Sorted(IEnumerable<PlayerActivity> players) =>
        [.. players.OrderBy(player => Data.HasLeft && TeamRows.IsOwn(player)).ThenByDescending(static player => player.Score)];

    /// <summary>The player's place within the team, from 1; 0 without points or while unknown.</summary>
    public int PlaceInTeam => Members.ToList().FindIndex(static player => TeamRows.IsOwn(player) && player.Score > 0) + 1;

    /// <summary>The place of the team for which the player plays, from 1; 0 while unknown.</summary>
    public int PlaceOfTeam => Teams.ToList().FindIndex(team => team.Gid != "" && team.Gid == Data.TeamId) + 1;

    /// <summary>Saves the place that the event shows, if it is known.</summary>
    public void SavePlace(int place)
    {
        if (place < 1 || place == Data.Place) return;
        Data.Place = place;
        save();
    }

    /// <summary>Returns the given place or, if that is unknown, the last saved one; 0 without either.</summary>
    public int PlaceOrSaved(int place) => place > 0 ? place : Math.Max(Data.Place, 0);

    /// <summary>Loads the list of teams in the room with their scores.</summary>
    /// <param name="onAnswered">Called with true if there is a new list. Without an answer, the last list stays.</param>
    public void LoadTeams(Action<bool> onAnswered)
    {
        if (!IsInRoom)
        {
            onAnswered(false);
            return;
        }
        string? roomId = Data.RoomId;
        Guild.FetchTeamPoints(roomId!, teams =>
        {
            bool hasRows = teams is { Count: > 0 } && roomId == Data.RoomId;
            if (hasRows)
            {
                Teams = [.. teams!.OrderByDescending(static team => team.Score)];
                Changed?.Invoke();
            }
            onAnswered(hasRows);
        });
    }

    /// <summary>Saves the team for which the player plays. Once the player is in a room, the team doesn't change any more.</summary>
    public void SaveTeam()
    {
        string teamId = OwnTeamId;
        if (teamId == "" || !Data.IsTakingPart || Data.HasLeft || IsInRoom) return;
        Data.TeamId = teamId;
        save();
    }

    /// <summary>Takes a player who has left a team or joined another one out of the room. The points stay with the old team.</summary>
    /// <param name="hasLeft">Whether the player has left a team. If not, the player has joined one.</param>
    /// <returns>Whether this has ended a running round for the player.</returns>
    public bool OnTeamChanged(bool hasLeft)
    {
        bool hadTeam = hasLeft || !string.IsNullOrEmpty(Data.TeamId);
        if (IsRoundOver || !Data.IsTakingPart || !hadTeam) return false;
        Data.HasLeft = true;
        Data.Score = 0;
        Data.TeamScore = 0;
        Data.Place = -1;
        Data.RoomId = "";
        Members = [];
        Teams = [];
        confirmed = default;
        save();
        Changed?.Invoke();
        return true;
    }
}
