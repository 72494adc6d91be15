using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>The record of an event that is played in a room.</summary>
public interface IRoomRecord
{
    /// <summary>Without one the player is in no room.</summary>
    string? RoomId { get; set; }
}

public enum RoomNews
{
    Fresh,

    NoAnswer,

    /// <summary>The service doesn't know the room any more.</summary>
    RoomGone,
}

/// <summary>What a race needs of its room, whichever it is.</summary>
public interface IRankRoom
{
    /// <summary>Which row is the player's.</summary>
    string UserId { get; }

    bool IsInRoom { get; }

    /// <param name="end_time">When the race ends, in seconds since 1970; players with the same end meet.</param>
    /// <param name="listCall">Whether the player is in a room. If not, try again a little later.</param>
    /// <param name="sorce">What the player has already.</param>
    void JoinActivity(long end_time, Action<bool> listCall, int stage = 0, int sorce = 0);

    /// <summary>Without a room it does nothing.</summary>
    /// <param name="process">The player's total.</param>
    /// <param name="call">It has arrived.</param>
    void CommitActivity(int process, long end_time, int stage = 0, Action? call = null);

    /// <summary>Everybody in the room, the player as he is now; nobody unless the news is fresh.</summary>
    void FetchActivityRoom(Action<RoomNews, IReadOnlyList<AcictyInfo>> listCall, int stage = 0);

    /// <summary>The player is in no room any more, and what is still asked for doesn't bring him into one.</summary>
    void Leave();
}

/// <summary>
/// The ranking service puts some players together, and each tells it how far he is. An event has its own room beside its model:
/// <code>
/// public sealed class QZAcititySkyRaceMgr() : RankRoom&lt;QZAcititySkyRaceMgr&gt;(_ => "all_skyRace", () => SkyRaceModel.Instance.Data, mostScore: 10);
/// </code>
/// Each answer comes exactly once, after ten seconds at the latest, and on a later frame or at once. What the service has of the player
/// may be out of date: a race of the events keeps that right (RoomRace) and is what they talk to. Testers meet only testers.
/// </summary>
/// <param name="activity">How the service calls it, by stage.</param>
/// <param name="record">Keeps in which room the player is. Whoever changes it saves it.</param>
/// <param name="mostScore">Nobody can have more.</param>
public abstract class RankRoom<T>(Func<int, string> activity, Func<IRoomRecord> record, int mostScore = int.MaxValue)
    : Singleton<T>, IRankRoom where T : RankRoom<T>, new()
{
    const float Patience = 10;

    int attempt;

    public bool IsInRoom => !string.IsNullOrEmpty(record().RoomId);

    public string UserId => QZRankManager.Instance.AdJustId;

    static Node? Runner => QZRankManager.Instance.Runner;

    string IdOf(int stage) => activity(stage) + (VanteoSdkManager.Instance.IsDebug() ? "_test" : "");

    public void JoinActivity(long end_time, Action<bool> listCall, int stage = 0, int sorce = 0)
    {
        if (Runner is null || IsInRoom)
        {
            listCall(IsInRoom);
            return;
        }
        int mine = ++attempt;
        var answer = Once(listCall, late: false);
        Send(stage, sorce, end_time, (isSucess, room) =>
        {
            // An answer that comes late still counts, unless the player has tried again meanwhile.
            if (isSucess && mine == attempt && !IsInRoom) record().RoomId = room;
            answer(isSucess && mine == attempt);
        });
    }

    public void CommitActivity(int process, long end_time, int stage = 0, Action? call = null)
    {
        if (Runner is not null && IsInRoom) Send(stage, process, end_time, (isSucess, _) =>
        {
            if (isSucess) call?.Invoke();
        });
    }

    void Send(int stage, int score, long end_time, Action<bool, string> answered)
    {
        string card = PlayerCard.InRoom(score, IsInRoom ? 0 : GameTime.Seconds);
        KXRaninSDK.Instance.JoinActivity(
            UserId, active: 1, IdOf(stage), weight: 1, end_time, card, score, record().RoomId, score, tag: "",
            (isSucess, _, _, room) => answered(isSucess && !string.IsNullOrEmpty(room), room ?? ""));
    }

    public void FetchActivityRoom(Action<RoomNews, IReadOnlyList<AcictyInfo>> listCall, int stage = 0)
    {
        if (Runner is null || !IsInRoom)
        {
            listCall(RoomNews.NoAnswer, []);
            return;
        }
        var answer = Once<(RoomNews News, IReadOnlyList<AcictyInfo> Players)>(
            told => listCall(told.News, told.Players), late: (RoomNews.NoAnswer, []));
        KXRaninSDK.Instance.FetchActivityRoom(IdOf(stage), record().RoomId, (isSucess, code, _, players) =>
        {
            if (!isSucess || players is null)
            {
                answer((isSucess || code == Reply.NotFound ? RoomNews.RoomGone : RoomNews.NoAnswer, []));
                return;
            }
            var members = players.Select(static player => PlayerCard.Member(player.user_id, player.extends_info)).OfType<AcictyInfo>();
            answer((RoomNews.Fresh, [.. members.Select(InBounds)]));
        });
    }

    public void Leave()
    {
        attempt++;
        record().RoomId = "";
    }

    AcictyInfo InBounds(AcictyInfo player)
    {
        player.AcititySorce = Math.Min(player.AcititySorce, mostScore);
        if (player.UserId == UserId) player.LookLikeThePlayer();
        return player;
    }

    /// <summary>Passes on the first answer only; if none comes in time, it is <paramref name="late"/>.</summary>
    static Action<TAnswer> Once<TAnswer>(Action<TAnswer> call, TAnswer late)
    {
        bool isAnswered = false;
        Runner!.After(Patience, () => Answer(late));
        return Answer;

        void Answer(TAnswer answer)
        {
            if (isAnswered) return;
            isAnswered = true;
            call(answer);
        }
    }
}
