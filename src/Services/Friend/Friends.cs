/*
 * Answers the requests of the friend service from three tables. AddRoutes connects each path to
 * its handler. A friend request enters "applications" in AddFriendRequest, is listed by
 * GetFriendRequests and leaves the table in AnswerFriendRequests, which stores a friendship if the
 * answer was yes. The class has no state besides the backend, and handlers with several statements
 * rely on running in one transaction, so that an exception undoes all their changes.
 */
using Com.Calvaro.Friend.P;

namespace Tumbletray.Services;

/// <summary>The friend service: friendships, friend requests and players who shouldn't be suggested again.</summary>
sealed class Friends(Backend backend)
{
    /// <summary>Each friendship has two rows, one for each player. An application is a friend request from fid to tid.</summary>
    public const string Table = """
        CREATE TABLE IF NOT EXISTS friends (uid TEXT, friend TEXT, PRIMARY KEY (uid, friend)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS ignored (uid TEXT, other TEXT, PRIMARY KEY (uid, other)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS applications (
            id INTEGER PRIMARY KEY AUTOINCREMENT, fid TEXT NOT NULL, tid TEXT NOT NULL, time INTEGER NOT NULL, UNIQUE (fid, tid));
        CREATE INDEX IF NOT EXISTS applications_tid ON applications (tid);
        """;

    /// <summary>
    /// The values of HandleType in an answer. AnswerFriendRequests refuses other values before it
    /// touches the database.
    /// </summary>
    const int Accept = 1, Refuse = 2;

    /// <summary>
    /// The three requests that only read by uid check the sender here, because FriendsOf,
    /// SuggestionsFor and IgnoredBy accept any uid without a check. The other handlers deal with
    /// the sender themselves.
    /// </summary>
    public static void AddRoutes(Routes routes, Backend backend)
    {
        var friends = backend.Friends;
        routes.Add<UserFriendReq>("/v1/user/friend", request =>
        {
            backend.Players.CheckSender(request.Uid);
            return new UserFriendResp { UidList = { friends.FriendsOf(request.Uid) } };
        });
        routes.Add<UserListReq>("/v1/user/list", request =>
        {
            backend.Players.CheckSender(request.Uid);
            return new UserListResp { List = { friends.SuggestionsFor(request.Uid) } };
        });
        routes.Add<FriendApplyAddReq>("/v1/friend/apply/add", friends.AddFriendRequest);
        routes.Add<FriendApplyListReq>("/v1/friend/apply/list", friends.GetFriendRequests);
        routes.Add<FriendApplyHandleReq>("/v1/friend/apply/handle", friends.AnswerFriendRequests);
        routes.Add<FriendDeleteReq>("/v1/friend/delete", request => friends.EndFriendship(request.FromId, request.ToId));
        routes.Add<ApplyIgnoreAddReq>("/v1/apply/ignore/add", friends.Ignore);
        routes.Add<ApplyIgnoreListReq>("/v1/apply/ignore/list", request =>
        {
            backend.Players.CheckSender(request.FromId);
            return new ApplyIgnoreListResp { UidList = { friends.IgnoredBy(request.FromId) } };
        });
    }

    List<string> FriendsOf(string uid) => backend.Database.QueryTexts("SELECT friend FROM friends WHERE uid = $1 ORDER BY friend", uid);

    List<string> IgnoredBy(string uid) => backend.Database.QueryTexts("SELECT other FROM ignored WHERE uid = $1 ORDER BY other", uid);

    /// <summary>Returns players to suggest as friends. Friends of friends come first.</summary>
    List<UserListInfo> SuggestionsFor(string uid) => backend.Database.Query("""
        SELECT p.uid, (SELECT count(*) FROM friends a JOIN friends b ON a.friend = b.friend WHERE a.uid = $1 AND b.uid = p.uid) AS common
        FROM players p WHERE p.uid <> $1
            AND p.uid NOT IN (SELECT friend FROM friends WHERE uid = $1) AND p.uid NOT IN (SELECT other FROM ignored WHERE uid = $1)
        ORDER BY common DESC, p.seen DESC, p.id LIMIT 50
        """, row => new UserListInfo { Uid = row.GetString(0), MutualFriend = row.GetInt32(1) }, uid);

    void AddFriendRequest(FriendApplyAddReq request)
    {
        string from = backend.Players.GetSender(request.FromId).UserId;
        string to = backend.Players.Get(request.ToId).UserId;
        // Looking in one direction is enough, because a friendship is stored for both players.
        if (from == to || FriendsOf(from).Contains(to)) throw new RefusalException(Refusal.Conflict);
        // The pair (fid, tid) is unique, so asking again changes nothing: the first request keeps
        // its id and time.
        backend.Database.Execute("INSERT INTO applications (fid, tid, time) VALUES ($1, $2, $3) ON CONFLICT DO NOTHING", from, to, backend.Clock.Milliseconds);
    }

    FriendApplyListResp GetFriendRequests(FriendApplyListReq request)
    {
        // Players may only see requests that they have sent or received. The unused id is empty.
        foreach (string uid in (string[])[request.FromId, request.ToId])
            if (uid != "") backend.Players.CheckSender(uid);
        // An empty id switches off its half of the condition. With FromId "1001" and ToId "", only
        // requests sent by 1001 are found; with both set, requests that match either one; with
        // both empty, none.
        return new()
        {
            List =
            {
                backend.Database.Query("SELECT id, fid, tid, time FROM applications WHERE ($1 <> '' AND fid = $1) OR ($2 <> '' AND tid = $2) ORDER BY id",
                    row => new ApplyInfo { Id = row.GetInt64(0), FromId = row.GetString(1), ToId = row.GetString(2), CreateTime = row.GetInt64(3) },
                    request.FromId, request.ToId),
            },
        };
    }

    /// <summary>
    /// Handles the ids one after the other. A single id that belongs to another recipient makes the
    /// whole call fail, including the answers to the ids before it.
    /// </summary>
    void AnswerFriendRequests(FriendApplyHandleReq request)
    {
        if (request.HandleType is not (Accept or Refuse)) throw new RefusalException(Refusal.BadRequest);
        foreach (long id in request.Ids)
        {
            // Deleting and reading in one statement means that an answer uses up the request: an
            // id that is repeated or unknown returns no row, and both texts are null.
            var (from, to) = backend.Database.QueryFirst("DELETE FROM applications WHERE id = $1 RETURNING fid, tid",
                row => (row.GetString(0), row.GetString(1)), id);
            // The friend request was handled before.
            if (from is null) continue;
            // Only the recipient may answer. For anybody else this throws, and the deletion is rolled back.
            backend.Players.CheckSender(to);
            // For a refusal, the deletion above is all there is to do, so the same player can ask
            // again later.
            if (request.HandleType != Accept) continue;
            // If "1001" asked "1002", this stores (1001, 1002) and (1002, 1001). Rows can exist
            // already when both players had asked each other and the other request was accepted
            // first.
            backend.Database.Execute("INSERT INTO friends VALUES ($1, $2), ($2, $1) ON CONFLICT DO NOTHING", from, to);
        }
    }

    /// <summary>
    /// This works in one direction: it hides the other player from the sender's suggestions, but
    /// not the sender from theirs. Existing friendships and friend requests stay.
    /// </summary>
    void Ignore(ApplyIgnoreAddReq request) =>
        backend.Database.Execute("INSERT INTO ignored VALUES ($1, $2) ON CONFLICT DO NOTHING",
            backend.Players.GetSender(request.FromId).UserId, backend.Players.Get(request.ToId).UserId);

    /// <summary>
    /// Removes both rows in one statement, so neither player keeps half a friendship. The friend's
    /// id isn't looked up first; if there is no such friendship, nothing is deleted and no error is
    /// raised.
    /// </summary>
    void EndFriendship(string uid, string friend) =>
        backend.Database.Execute("DELETE FROM friends WHERE (uid = $1 AND friend = $2) OR (uid = $2 AND friend = $1)",
            backend.Players.GetSender(uid).UserId, friend);
}
