/*
 * Drives the ranking and friend SDKs as players would and compares what one player sends with what
 * another one sees. Each test starts its own TestBackend, and SignIn then points both SDKs at an
 * address and initializes them for the player. Calls go through the player: Request gives the
 * value of an answer, and TryRequest gives the whole result, so that failures can be compared by
 * code. Two tests cover failures: one puts a small TCP server in place of the services, the other
 * leaves out arguments.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Threading.Tasks;
using Com.Calvaro.Friend.P;

namespace Tumbletray.Sdk.Tests;

/// <summary>Tests leaderboards, races and friends against the real services.</summary>
public class RankingScenarios
{
    const string World = "world.player.ranking.New", Race = "all_skyRace";

    /// <summary>
    /// A property and not a field: the instance is looked up at each use, so inside a lambda this
    /// happens when the player runs it.
    /// </summary>
    static KXRaninSDK Ranking => KXRaninSDK.Instance;

    /// <param name="address">The address for rankings and friends; null for that of the real services.</param>
    static TestPlayer SignIn(TestBackend backend, string name, string? address = null)
    {
        address ??= $"{backend.Address}";
        var player = backend.SignIn(name);
        // Host.Current is read inside the lambda, so it is looked up when the player runs the
        // setup. Rankings and friends get the same address and key but are set up separately, and
        // a test can change one without the other.
        player.Run(() =>
        {
            KXRWebRequestMgr.Instance.KXRURLConfig = new(address);
            Ranking.setMonBehaviour(Host.Current.World);
            Ranking.Init(TestBackend.Key, name, "DE");
            QZFriendWebRequestMgr.Instance.FRIEND = address;
            QZFriendAgent.init(Host.Current.World, TestBackend.Key);
        });
        return player;
    }

    [Fact]
    public void ScoresAppearOnTheLeaderboard()
    {
        const string card = "{\"userName\":\"ANN\"}";
        using var backend = new TestBackend();
        var ann = SignIn(backend, "ann");
        var ben = SignIn(backend, "ben");
        ann.Request(done => Ranking.CommitRankingScore(World, [90_000, -1], card, done));
        // The range from -5 to 1000 goes past the start of the board and must still give rows,
        // beginning with the best. Ann's 90,000 has to beat the other entries for this to hold.
        var best = ben.Request<List<KXRankingInfo>>(done => Ranking.FetchRanking(World, -5, 1000, done))[0];
        var places = ben.Request<List<KXUserRankInfo>>(done => Ranking.FetchUserRank([World, "none"], "ann", done));
        var months = ben.Request<List<KXHistoryTopInfo>>(done => Ranking.FetchTopHistory(World, done));
        Assert.Equal("ann", best.user_id);
        Assert.Equal(card, best.extends_info);
        Assert.Equal([90_000, -1], best.scores);
        // Ranks start at 1, and a board without an entry of the player gives 0. The answers come
        // in the order of the requested boards.
        Assert.Equal([1u, 0u], places.Select(place => place.rank));
        Assert.NotEmpty(months);

        ann.Request(done => Ranking.RemoveRankingUser(null, World, done));
        // Both ends of the range are included, so 0 to 0 is exactly one row; Single fails on none
        // or several.
        var newBest = ben.Request<List<KXRankingInfo>>(done => Ranking.FetchRanking(World, 0, 0, done)).Single();
        Assert.NotEqual("ann", newBest.user_id);
    }

    [Fact]
    public void PlayerStaysInTheRoomOfARace()
    {
        using var backend = new TestBackend();
        var ann = SignIn(backend, "ann");
        var ben = SignIn(backend, "ben");
        long end = backend.Clock.Seconds + 3600;
        string room = ann.Request<string>(done => Ranking.JoinActivity(Race, end, "first card", 0, "", done));
        // Ann joins again with the room she got. She must stay there, and her second card must
        // replace the first, which the row read by Ben shows below.
        string sameRoom = ann.Request<string>(done => Ranking.JoinActivity(Race, end, "second card", 1, room, done));
        var players = ben.Request<List<KXActivtyRoomInfo>>(done => Ranking.FetchActivityRoom(Race, room, done));
        var race = ben.Request<KXFetchActivityResp>(done => Ranking.FetchActivity(Race, done));
        var history = ben.Request<List<KXHistoryRankingInfo>>(done => Ranking.FetchActivityHistoryTop(Race, done));
        Assert.Equal(room, sameRoom);
        // The expected object is created here, so the comparison works by content and not by
        // reference.
        Assert.Equal(new("ann", "second card"), players[0]);
        Assert.Equal(new(1, 1), race);
        // No race has ended yet. The request still succeeds, but its value is null and not an
        // empty list.
        Assert.Null(history);
    }

    [Fact]
    public void FriendsCanBeRequestedAcceptedAndRemoved()
    {
        using var backend = new TestBackend();
        var ann = SignIn(backend, "ann");
        var ben = SignIn(backend, "ben");
        ann.Request(done => QZFriendAgent.sendFriendApplyAdd("ann", "ben", done));
        var received = ben.Request<List<FdApplyInfo>>(done => QZFriendAgent.getFriendApplyList("ben", done));
        var sent = ann.Request<List<FdApplyInfo>>(done => QZFriendAgent.getMeToFriendApplyList("ann", done));
        var application = Assert.Single(received);
        // Both sides must see the same application, including its id, because Ben needs that id to
        // accept it.
        Assert.Equal(received, sent);
        Assert.Equal("ann", application.Fid);
        Assert.Equal("ben", application.Tid);

        // The 1 accepts the application: afterwards Ben is in Ann's list. From then on he must not
        // be recommended to her either.
        ben.Request(done => QZFriendAgent.FriendApplyHandle([application.Id], 1, done));
        var friends = ann.Request<List<string>>(done => QZFriendAgent.getFriendList("ann", done));
        var recommended = ann.Request<List<UserListInfo>>(done => QZFriendAgent.getRecommondedFriends("ann", done));
        Assert.Equal(["ben"], friends);
        Assert.DoesNotContain(recommended, other => other.Uid is "ann" or "ben");

        // Ben ends the friendship, and it must be gone from Ann's list too.
        ben.Request(done => QZFriendAgent.FriendDelete("ben", "ann", done));
        var remainingFriends = ann.Request<List<string>>(done => QZFriendAgent.getFriendList("ann", done));
        ann.Request(done => QZFriendAgent.AddApplyIgnore("ann", "ben", done));
        var ignored = ann.Request<List<string>>(done => QZFriendAgent.ApplyIgnoreList("ann", done));
        Assert.Empty(remainingFriends);
        Assert.Equal(["ben"], ignored);
    }

    /// <summary>An invalid or missing answer must be reported exactly once, and never as a success.</summary>
    [Theory]
    [InlineData("HTTP/1.1 200 OK\r\ncontent-length: 3\r\n\r\n\xFF\xFF\xFF", 204)]
    [InlineData("HTTP/1.1 500 No\r\ncontent-length: 0\r\n\r\n", 500)]
    [InlineData("", 4000)]
    public void InvalidAnswersAreReportedAsFailures(string answer, int code)
    {
        // Port 0 lets the system choose a free port; LocalEndpoint tells which one it became.
        using var service = new TcpListener(IPAddress.Loopback, 0);
        service.Start();
        // Answers one connection after the other, whichever SDK it comes from. Disposing the
        // client at the end of each round closes the connection, and for the empty answer this
        // closing is all the caller gets. The loop ends when the disposed listener makes the
        // waiting accept throw.
        Task.Run(async () =>
        {
            while (true)
            {
                using var client = await service.AcceptTcpClientAsync();
                _ = await client.GetStream().ReadAsync(new byte[4096]);
                // Latin-1 turns each \xFF into one byte, which matches the content-length of 3.
                // UTF-8 would write two bytes for each.
                await client.GetStream().WriteAsync(Encoding.Latin1.GetBytes(answer));
            }
        });
        using var backend = new TestBackend();
        // Only rankings and friends go to the fake server; signing in still uses the backend.
        var ann = SignIn(backend, "ann", $"http://{service.LocalEndpoint}/");
        var ranking = ann.TryRequest<List<KXRankingInfo>>(done => Ranking.FetchRanking(World, 0, 9, done));
        var friends = ann.TryRequest<List<string>>(done => QZFriendAgent.getFriendList("ann", done));
        Assert.False(ranking.IsSuccess);
        Assert.Equal(code, ranking.Code);
        Assert.False(friends.IsSuccess);
        Assert.Equal(code, friends.Code);
    }

    [Fact]
    public void MissingArgumentsAreReportedBeforeAnythingIsSent()
    {
        using var backend = new TestBackend();
        var ann = SignIn(backend, "ann");
        var noScores = ann.TryRequest(done => Ranking.CommitRankingScore(World, [], null, done));
        var noPlayer = ann.TryRequest<List<KXUserRankInfo>>(done => Ranking.FetchUserRank([World], "", done));
        var noRoom = ann.TryRequest<List<KXActivtyRoomInfo>>(done => Ranking.FetchActivityRoom(Race, "", done));
        Assert.Equal(206, noScores.Code);
        Assert.Equal(204, noPlayer.Code);
        Assert.Equal(207, noRoom.Code);

        // Clears the user and country for the three calls that follow. FetchRanking then lacks
        // both board and country and reports 203 for the country, while FetchTopHistory reports
        // 202 for the board though the country is missing too. JoinActivity reports the missing
        // user before it minds the null card and room.
        ann.Run(() => Ranking.Init(TestBackend.Key, "", ""));
        var noCountry = ann.TryRequest<List<KXRankingInfo>>(done => Ranking.FetchRanking("", 0, 9, done));
        var noBoard = ann.TryRequest<List<KXHistoryTopInfo>>(done => Ranking.FetchTopHistory("", done));
        var noUser = ann.TryRequest<string>(done => Ranking.JoinActivity(Race, 1, null, 0, null, done));
        Assert.Equal(203, noCountry.Code);
        Assert.Equal(202, noBoard.Code);
        Assert.Equal(205, noUser.Code);

        var noApplication = ann.TryRequest(done => QZFriendAgent.FriendApplyHandle([], 1, done));
        // Comes last because the friend SDK has no owner afterwards. The user id is empty as well,
        // yet the code is that of the missing owner, so the owner is checked first.
        ann.Run(() => QZFriendAgent.setMonBehaviour(null));
        var noOwner = ann.TryRequest<List<string>>(done => QZFriendAgent.getFriendList("", done));
        Assert.Equal(new ServiceResult(false, 103, "Failed, applyIds is null!"), noApplication);
        Assert.Equal(-104, noOwner.Code);
    }
}
