using Tumbletray.Sdk;

namespace Tumbletray.Game;

/// <summary>What became of a question about a room.</summary>
public enum RoomNews
{
    Fresh,

    /// <summary>Nobody knows. Ask again a little later.</summary>
    NoAnswer,

    /// <summary>The service has no such room any more.</summary>
    RoomGone,
}

/// <inheritdoc cref="RankRoom{T}"/>
public interface IRankRoom
{
    bool IsInRoom { get; }

    string UserId { get; }

    void JoinActivity(long end_time, Action<bool> listCall, int stage = 0, int sorce = 0);

    void CommitActivity(int process, long end_time, int stage = 0, Action? call = null);

    void FetchActivityRoom(Action<RoomNews, List<AcictyInfo>> listCall, int stage = 0);
}

/// <summary>
/// A race in a room: the ranking service puts some players together, and each tells it how far he is.
/// <code>
/// var race = QZAcititySkyRaceMgr.Instance;
/// race.JoinActivity(endTime, isIn => …);      // once a race; the room's id is kept in the event's record until that is emptied
/// race.CommitActivity(score, endTime);         // each time that the player's total has changed
/// race.FetchActivityRoom((news, rows) => …);   // everybody in the room with the player, in no order, when the news are fresh
/// </code>
/// Each answer comes exactly once, after ten seconds at the latest, and on a later frame or at once. Keep the player's own row in the
/// event's record: what the service has of it may be older. Testers meet only testers. A new event is one more line like those below.
/// </summary>
/// <param name="activity">How the service calls it, by stage.</param>
/// <param name="roomId">Kept by the event, which empties it before the player may come into another one.</param>
/// <param name="setRoomId">Keeps it, and saves.</param>
/// <param name="mostScore">Nobody can have more.</param>
public abstract class RankRoom<T>(Func<int, string> activity, Func<string?> roomId, Action<string> setRoomId, int mostScore = int.MaxValue) : Singleton<T>, IRankRoom where T : RankRoom<T>, new()
{
    const float Patience = 10;

    /// <summary>The service's answer for what it doesn't know.</summary>
    const int NotFound = 404;

    int attempt;

    public bool IsInRoom => !string.IsNullOrEmpty(roomId());

    /// <summary>Which row is the player's.</summary>
    public string UserId => QZRankManager.Instance.AdJustId;

    static Node? Runner => QZRankManager.Instance.Runner;

    string IdOf(int stage) => activity(stage) + (VanteoSdkManager.Instance.IsDebug() ? "_test" : "");

    /// <param name="end_time">When the race ends, in seconds since 1970; players with the same end meet.</param>
    /// <param name="listCall">Whether the player is in a room. If not, try again a little later.</param>
    /// <param name="sorce">What the player has already.</param>
    public void JoinActivity(long end_time, Action<bool> listCall, int stage = 0, int sorce = 0)
    {
        if (Runner is null || IsInRoom)
        {
            listCall(IsInRoom);
            return;
        }
        int mine = ++attempt;
        var answer = Once<bool>(listCall, late: false);
        Send(stage, sorce, end_time, (isSucess, room) =>
        {
            // An answer that comes late still counts, unless the player has tried again meanwhile.
            if (isSucess && mine == attempt && !IsInRoom) setRoomId(room);
            answer(isSucess && mine == attempt);
        });
    }

    /// <summary>Without a room it does nothing.</summary>
    /// <param name="process">The player's total.</param>
    /// <param name="call">It has arrived.</param>
    public void CommitActivity(int process, long end_time, int stage = 0, Action? call = null)
    {
        if (Runner is not null && IsInRoom) Send(stage, process, end_time, (isSucess, _) =>
        {
            if (isSucess) call?.Invoke();
        });
    }

    void Send(int stage, int score, long end_time, Action<bool, string> answered) => KXRaninSDK.Instance.JoinActivity(
        UserId, active: 1, IdOf(stage), weight: 1, end_time, PlayerCard.InRoom(score, IsInRoom ? 0 : GameTime.Seconds), score, roomId(), score, tag: "",
        (isSucess, _, _, room) => answered(isSucess && !string.IsNullOrEmpty(room), room ?? ""));

    /// <summary>Everybody in the room, the player as he is now. Without fresh news there are no rows.</summary>
    public void FetchActivityRoom(Action<RoomNews, List<AcictyInfo>> listCall, int stage = 0)
    {
        if (Runner is null || !IsInRoom)
        {
            listCall(RoomNews.NoAnswer, []);
            return;
        }
        var answer = Once<(RoomNews News, List<AcictyInfo> Rows)>(told => listCall(told.News, told.Rows), late: (RoomNews.NoAnswer, []));
        KXRaninSDK.Instance.FetchActivityRoom(IdOf(stage), roomId(), (isSucess, code, _, players) => answer(
            isSucess && players is not null ? (RoomNews.Fresh, [.. players.Select(static player => PlayerCard.Member(player.user_id, player.extends_info)).OfType<AcictyInfo>().Select(InBounds)])
            : (isSucess || code == NotFound ? RoomNews.RoomGone : RoomNews.NoAnswer, [])));
    }

    AcictyInfo InBounds(AcictyInfo player)
    {
        player.AcititySorce = Math.Min(player.AcititySorce, mostScore);
        if (player.UserId != UserId) return player;
        var look = PlayerLook.Own;
        (player.UseName, player.Icon, player.HeadFram, player.Front, player.UserBadge) = (UserModel.Instance.username, look.Icon, look.Frame, look.Front, look.Badge);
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

/// <summary>The weekly league; a stage is a cup, 0 to 5.</summary>
public sealed class QZAcitityWeekRankMgr() : RankRoom<QZAcitityWeekRankMgr>(stage => $"all_weeklyRanking{stage + 1}", () => WeekRankModel.Instance.Data.RoomId, room =>
{
    WeekRankModel.Instance.Data.RoomId = room;
    WeekRankModel.Instance.SaveData();
});

/// <summary>Ten levels, first come, first served.</summary>
public sealed class QZAcititySkyRaceMgr() : RankRoom<QZAcititySkyRaceMgr>(_ => "all_skyRace", () => SkyRaceModel.Instance.Data.RoomId, room =>
{
    SkyRaceModel.Instance.Data.RoomId = room;
    SkyRaceModel.Instance.SaveData();
}, mostScore: 10);

/// <summary>The race car: stages 0 to 2, each with a room of its own.</summary>
public sealed class QZAcitityRaceCarRankMgr() : RankRoom<QZAcitityRaceCarRankMgr>(stage => $"all_frog{stage + 1}", () => RacingCarModel.Instance.Data.RoomId, room =>
{
    RacingCarModel.Instance.Data.RoomId = room;
    RacingCarModel.Instance.SaveData();
});

/// <summary>The balloon race: stages 0 to 2, each with a room of its own.</summary>
public sealed class QzAcitityBfRankMgr() : RankRoom<QzAcitityBfRankMgr>(stage => $"all_balloon{stage + 1}", () => BalloonFestivalModel.Instance.Data.RoomId, room =>
{
    BalloonFestivalModel.Instance.Data.RoomId = room;
    BalloonFestivalModel.Instance.SaveData();
});

/// <summary>The treasure hunt.</summary>
public sealed class QZTreasureManager() : RankRoom<QZTreasureManager>(_ => "all_treasure_hunt", () => TreasureHuntModel.Instance.Data.RoomId, room =>
{
    TreasureHuntModel.Instance.Data.RoomId = room;
    TreasureHuntModel.Instance.SaveData();
});
