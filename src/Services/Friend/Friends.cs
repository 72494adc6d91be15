using Com.Calvaro.Friend.P;

namespace Tumbletray.Services;

/// <summary>The friend service: friendships, friend requests and players who shouldn't be suggested again.</summary>
sealed class Friends(Town town)
{
    public const string Table = """
        CREATE TABLE IF NOT EXISTS friends (uid TEXT, friend TEXT, PRIMARY KEY (uid, friend)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS ignored (uid TEXT, other TEXT, PRIMARY KEY (uid, other)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS applications (
            id INTEGER PRIMARY KEY AUTOINCREMENT, fid TEXT NOT NULL, tid TEXT NOT NULL, time INTEGER NOT NULL, UNIQUE (fid, tid));
        CREATE INDEX IF NOT EXISTS applications_tid ON applications (tid);
        """;

    const int Accept = 1, Refuse = 2;

    public static void Open(Routes routes, Town town)
    {
        var friends = town.Friends;
        routes.Add<UserFriendReq>("/v1/user/friend", wish =>
        {
            town.People.MakeSure(wish.Uid);
            return new UserFriendResp { UidList = { friends.Of(wish.Uid) } };
        });
        routes.Add<UserListReq>("/v1/user/list", wish =>
        {
            town.People.MakeSure(wish.Uid);
            return new UserListResp { List = { friends.Strangers(wish.Uid) } };
        });
        routes.Add<FriendApplyAddReq>("/v1/friend/apply/add", friends.Apply);
        routes.Add<FriendApplyListReq>("/v1/friend/apply/list", friends.Applications);
        routes.Add<FriendApplyHandleReq>("/v1/friend/apply/handle", friends.Handle);
        routes.Add<FriendDeleteReq>("/v1/friend/delete", wish => friends.Part(wish.FromId, wish.ToId));
        routes.Add<ApplyIgnoreAddReq>("/v1/apply/ignore/add", friends.Ignore);
        routes.Add<ApplyIgnoreListReq>("/v1/apply/ignore/list", wish =>
        {
            town.People.MakeSure(wish.FromId);
            return new ApplyIgnoreListResp { UidList = { friends.IgnoredBy(wish.FromId) } };
        });
    }

    List<string> Of(string uid) => town.Data.Texts("SELECT friend FROM friends WHERE uid = $1 ORDER BY friend", uid);

    List<string> IgnoredBy(string uid) => town.Data.Texts("SELECT other FROM ignored WHERE uid = $1 ORDER BY other", uid);

    /// <summary>Returns players to suggest as friends. Friends of friends come first.</summary>
    List<UserListInfo> Strangers(string uid) => town.Data.All("""
        SELECT p.uid, (SELECT count(*) FROM friends a JOIN friends b ON a.friend = b.friend WHERE a.uid = $1 AND b.uid = p.uid) AS common
        FROM players p WHERE p.uid <> $1
            AND p.uid NOT IN (SELECT friend FROM friends WHERE uid = $1) AND p.uid NOT IN (SELECT other FROM ignored WHERE uid = $1)
        ORDER BY common DESC, p.seen DESC, p.id LIMIT 50
        """, row => new UserListInfo { Uid = row.GetString(0), MutualFriend = row.GetInt32(1) }, uid);

    void Apply(FriendApplyAddReq wish)
    {
        string from = town.People.Acting(wish.FromId).UserId, to = town.People.Get(wish.ToId).UserId;
        if (from == to || Of(from).Contains(to)) throw new Refusal(Refusal.Conflict);
        town.Data.Run("INSERT INTO applications (fid, tid, time) VALUES ($1, $2, $3) ON CONFLICT DO NOTHING", from, to, town.Clock.Milliseconds);
    }

    FriendApplyListResp Applications(FriendApplyListReq wish)
    {
        foreach (string uid in (string[])[wish.FromId, wish.ToId])
            if (uid != "") town.People.MakeSure(uid);
        return new()
        {
            List =
            {
                town.Data.All("SELECT id, fid, tid, time FROM applications WHERE ($1 <> '' AND fid = $1) OR ($2 <> '' AND tid = $2) ORDER BY id",
                    row => new ApplyInfo { Id = row.GetInt64(0), FromId = row.GetString(1), ToId = row.GetString(2), CreateTime = row.GetInt64(3) },
                    wish.FromId, wish.ToId),
            },
        };
    }

    void Handle(FriendApplyHandleReq wish)
    {
        if (wish.HandleType is not (Accept or Refuse)) throw new Refusal(Refusal.BadRequest);
        foreach (long id in wish.Ids)
        {
            var (from, to) = town.Data.First("DELETE FROM applications WHERE id = $1 RETURNING fid, tid",
                row => (row.GetString(0), row.GetString(1)), id);
            if (from is null) continue;
            town.People.MakeSure(to);
            if (wish.HandleType != Accept) continue;
            town.Data.Run("INSERT INTO friends VALUES ($1, $2), ($2, $1) ON CONFLICT DO NOTHING", from, to);
        }
    }

    void Ignore(ApplyIgnoreAddReq wish) =>
        town.Data.Run("INSERT INTO ignored VALUES ($1, $2) ON CONFLICT DO NOTHING",
            town.People.Acting(wish.FromId).UserId, town.People.Get(wish.ToId).UserId);

    void Part(string one, string other) =>
        town.Data.Run("DELETE FROM friends WHERE (uid = $1 AND friend = $2) OR (uid = $2 AND friend = $1)", town.People.Acting(one).UserId, other);
}
