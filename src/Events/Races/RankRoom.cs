using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>The saved state of an event that is played in a room.</summary>
public interface IRoomRecord
{
    /// <summary>The room in which the player is; null or empty for none.</summary>
    string? RoomId { get; set; }
}

public enum RoomStatus
{
    Success,

    NoAnswer,

    /// <summary>The service doesn't know the room any more.</summary>
    RoomGone,
}

/// <summary>The room of a race, as far as the race depends on it.</summary>
public interface IRankRoom
{
    /// <summary>The ID of the player's own row.</summary>
    string UserId { get; }

    bool IsInRoom { get; }

    /// <param name="endTime">When the race ends, in seconds since 1970. Only players with the same end can meet.</param>
    /// <param name="onAnswered">Receives whether the player is in a room. If not, try again a little later.</param>
    /// <param name="stage">The stage of the race, starting at 0. Only players in the same stage can meet.</param>
    /// <param name="score">The score that the player already has.</param>
    void JoinActivity(long endTime, Action<bool> onAnswered, int stage = 0, int score = 0);

    /// <summary>Sends the player's score. Does nothing if the player isn't in a room.</summary>
    /// <param name="score">The player's total.</param>
    /// <param name="onSent">Called when the score has arrived.</param>
    void CommitActivity(int score, long endTime, int stage = 0, Action? onSent = null);

    /// <summary>
    /// Fetches everybody in the room. The player's own row has the current name and look. The list is empty unless the status is
    /// <see cref="RoomStatus.Success"/>.
    /// </summary>
    void FetchActivityRoom(Action<RoomStatus, IReadOnlyList<RoomPlayer>> onAnswered, int stage = 0);

    /// <summary>Takes the player out of the room. A request that is still under way can't bring the player into one any more.</summary>
    void Leave();
}

/// <summary>
/// A room in which the ranking service brings some players together. Each player's game sends its own score. An event declares its room
/// beside its model:
/// <code>
/// public sealed class QZAcititySkyRaceMgr() : RankRoom&lt;QZAcititySkyRaceMgr&gt;(_ => "all_skyRace", () => SkyRaceModel.Instance.Data, maxScore: 10);
/// </code>
/// Joining and fetching call back exactly once, either immediately or within ten seconds. Testers only meet other testers. Events don't call
/// their room directly but through a <see cref="RoomRace{TRacer}"/>, which corrects what the service says about the player, because that
/// may be out of date.
/// </summary>
/// <param name="activity">Returns the name of the event for the service, by stage.</param>
/// <param name="record">Returns the record that stores the player's room. The event has to save it after joining or leaving.</param>
/// <param name="maxScore">The highest possible score.</param>
public abstract class RankRoom<T>(Func<int, string> activity, Func<IRoomRecord> record, int maxScore = int.MaxValue)
    : Singleton<T>, IRankRoom where T : RankRoom<T>, new()
{
    const float TimeoutSeconds = 10;

    /// <summary>Goes up with each attempt to join a room, and on leaving. An answer to an earlier attempt is ignored.</summary>
    int attempt;

    public bool IsInRoom => !string.IsNullOrEmpty(record().RoomId);

    public string UserId => PlayerData.Id;

    /// <summary>The node that runs the requests; null until the client of the ranking service has started.</summary>
    static Node? Runner => RankingClient.Instance.Runner;

    string ActivityIdOf(int stage) => activity(stage) + (Host.Current.IsTester ? "_test" : "");

    public void JoinActivity(long endTime, Action<bool> onAnswered, int stage = 0, int score = 0)
    {
        if (Runner is null || IsInRoom)
        {
            onAnswered(IsInRoom);
            return;
        }
        int ownAttempt = ++attempt;
        var callback = OnceOrTimeout(onAnswered, timeoutAnswer: false);
        Send(stage, score, endTime, (isSuccess, roomId) =>
        {
            // A late answer still counts, unless there has been another attempt in the meantime.
            bool hasJoined = isSuccess && ownAttempt == attempt;
            if (hasJoined && !IsInRoom) record().RoomId = roomId;
            callback(hasJoined);
        });
    }

    public void CommitActivity(int score, long endTime, int stage = 0, Action? onSent = null)
    {
        if (Runner is null || !IsInRoom) return;
        Send(stage, score, endTime, (isSuccess, _) =>
        {
            if (isSuccess) onSent?.Invoke();
        });
    }

    /// <summary>Sends the player's score. If the player isn't in a room yet, the service answers with a new one.</summary>
    void Send(int stage, int score, long endTime, Action<bool, string> callback)
    {
        // Only the card with which the player joins a room has the time of joining.
        long joinTime = IsInRoom ? 0 : GameTime.Seconds;
        string card = PlayerCard.ForRoom(score, joinTime);
        // The service ignores "active", "weight", "score" and "tag".
        KXRaninSDK.Instance.JoinActivity(
            UserId, active: 1, ActivityIdOf(stage), weight: 1, endTime, card, progress: score, record().RoomId, score: score, tag: "",
            (isSuccess, _, _, roomId) => callback(isSuccess && !string.IsNullOrEmpty(roomId), roomId ?? ""));
    }

    public void FetchActivityRoom(Action<RoomStatus, IReadOnlyList<RoomPlayer>> onAnswered, int stage = 0)
    {
        if (Runner is null || !IsInRoom)
        {
            onAnswered(RoomStatus.NoAnswer, []);
            return;
        }
        var callback = OnceOrTimeout<(RoomStatus Status, IReadOnlyList<RoomPlayer> Players)>(
            answer => onAnswered(answer.Status, answer.Players), timeoutAnswer: (RoomStatus.NoAnswer, []));
        KXRaninSDK.Instance.FetchActivityRoom(ActivityIdOf(stage), record().RoomId, (isSuccess, code, _, players) =>
        {
            if (!isSuccess || players is null)
            {
                // An answer without players also means that the room is gone, because every room has at least one.
                bool isRoomGone = isSuccess || code == Reply.NotFound;
                callback((isRoomGone ? RoomStatus.RoomGone : RoomStatus.NoAnswer, []));
                return;
            }
            var roomPlayers = players
                .Select(static player => PlayerCard.ReadRoomPlayer(player.user_id, player.extends_info)).OfType<RoomPlayer>();
            callback((RoomStatus.Success, [.. roomPlayers.Select(Sanitize)]));
        });
    }

    public void Leave()
    {
        attempt++;
        record().RoomId = "";
    }

    RoomPlayer Sanitize(RoomPlayer player)
    {
        player.Score = Math.Min(player.Score, maxScore);
        if (player.UserId == UserId) player.UseOwnProfile();
        return player;
    }

    /// <summary>
    /// Returns a callback that passes on only the first answer. If none comes in time, it passes on <paramref name="timeoutAnswer"/>.
    /// </summary>
    static Action<TAnswer> OnceOrTimeout<TAnswer>(Action<TAnswer> callback, TAnswer timeoutAnswer)
    {
        bool isAnswered = false;
        Runner!.After(TimeoutSeconds, () => Answer(timeoutAnswer));
        return Answer;

        void Answer(TAnswer answer)
        {
            if (isAnswered) return;
            isAnswered = true;
            callback(answer);
        }
    }
}
