/*
 * Plays through leaderboards, races and friendships with two players, and then through calls that
 * must fail. Enter signs a player in to a TestTown and points the ranking and friend SDKs at the
 * town or at another address. Do and Ask return the result of a call; Ok takes the value out where
 * success is expected, while the failure tests read the code instead. Steps within a test build on
 * each other, so their order matters.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using System.Threading.Tasks;
using Com.Calvaro.Friend.P;

namespace Tumbletray.Sdk.Tests;

/// <summary>Tests leaderboards, races and friends against the real services.</summary>
public class RankingScenes
{
    const string World = "world.player.ranking.New";

    static KXRaninSDK Ranking => KXRaninSDK.Instance;

    /// <summary>
    /// The address replaces that of the town for rankings and friends only; the player still enters
    /// through the town. Without one, both SDKs use the town itself.
    /// </summary>
    static TestPlayer Enter(TestTown town, string name, string? address = null)
    {
        var player = town.Enter(name);
        player.Run(() =>
        {
            KXRWebRequestMgr.Instance.KXRURLConfig = new(address ?? $"{town.Address}");
            Ranking.setMonBehaviour(Host.Current.World);
            Ranking.Init(TestTown.Key, name, "DE");
            QZFriendWebRequestMgr.Instance.FRIEND = address ?? $"{town.Address}";
            QZFriendAgent.init(Host.Current.World, TestTown.Key);
        });
        return player;
    }

    [Fact]
    public void ScoresAppearOnTheBoardAndRacesHaveARoom()
    {
        using var town = new TestTown();
        var (ann, ben) = (Enter(town, "ann"), Enter(town, "ben"));
        ann.Do(call => Ranking.CommitRankingScore(World, [90_000, -1], "{\"userName\":\"ANN\"}", call)).Ok();
        // The bounds lie outside the board on purpose: -5 and 1000 must be accepted, and the first
        // row must still be the best one.
        var best = ben.Ask<List<KXRankingInfo>>(call => Ranking.FetchRanking(World, -5, 1000, call)).Ok()[0];
        Assert.Equal(("ann", "{\"userName\":\"ANN\"}"), (best.user_id, best.extends_info));
        Assert.Equal([90_000, -1], best.scores);
        var places = ben.Ask<List<KXUserRankInfo>>(call => Ranking.FetchUserRank([World, "none"], "ann", call)).Ok();
        // Rank 1 is the top of the board, and 0 stands for a board on which Ann has no entry.
        Assert.Equal([1u, 0u], places.Select(place => place.rank));
        Assert.NotEmpty(ben.Ask<List<KXHistoryTopInfo>>(call => Ranking.FetchTopHistory(World, call)).Ok());
        ann.Do(call => Ranking.RemoveRankingUser(null, World, call)).Ok();
        // The range 0 to 0 holds one row. As Ann led the board before, another player must have
        // moved up after her removal.
        Assert.NotEqual("ann", ben.Ask<List<KXRankingInfo>>(call => Ranking.FetchRanking(World, 0, 0, call)).Ok().Single().user_id);

        long end = town.Clock.Seconds + 3600;
        // The empty room lets the service choose one. The next call passes that room back and must
        // get it again, even with another card.
        string room = ann.Ask<string>(call => Ranking.JoinActivity("all_skyRace", end, "first", 0, "", call)).Value!;
        Assert.Equal(room, ann.Ask<string>(call => Ranking.JoinActivity("all_skyRace", end, "second", 1, room, call)).Value);
        // Ann joined twice but must fill one place, with the card of her second call.
        Assert.Equal(new("ann", "second"), ben.Ask<List<KXActivtyRoomInfo>>(call => Ranking.FetchActivityRoom("all_skyRace", room, call)).Ok()[0]);
        Assert.Equal(new(1, 1), ben.Ask<KXFetchActivityResp>(call => Ranking.FetchActivity("all_skyRace", call)).Ok());
        // Ok accepts a null value: without a finished race, the call succeeds and has no list.
        Assert.Null(ben.Ask<List<KXHistoryRankingInfo>>(call => Ranking.FetchActivityHistoryTop("all_skyRace", call)).Ok());
    }

    [Fact]
    public void FriendsCanBeRequestedAcceptedAndRemoved()
    {
        using var town = new TestTown();
        var (ann, ben) = (Enter(town, "ann"), Enter(town, "ben"));
        ann.Do(call => QZFriendAgent.sendFriendApplyAdd("ann", "ben", call)).Ok();
        var asked = Assert.Single(ben.Ask<List<FdApplyInfo>>(call => QZFriendAgent.getFriendApplyList("ben", call)).Ok());
        // Ann's sent application must equal the one Ben received, so both lists show the same
        // entry with the same id.
        Assert.Equal(asked, Assert.Single(ann.Ask<List<FdApplyInfo>>(call => QZFriendAgent.getMeToFriendApplyList("ann", call)).Ok()));
        Assert.Equal(("ann", "ben"), (asked.Fid, asked.Tid));
        ben.Do(call => QZFriendAgent.FriendApplyHandle([asked.Id], 1, call)).Ok();
        // Ben's answer of 1 accepted the application, which makes him a friend without another
        // step by Ann.
        Assert.Equal(["ben"], ann.Ask<List<string>>(call => QZFriendAgent.getFriendList("ann", call)).Ok());
        var strangers = ann.Ask<List<UserListInfo>>(call => QZFriendAgent.getRecommondedFriends("ann", call)).Ok();
        Assert.DoesNotContain(strangers, other => other.Uid is "ann" or "ben");
        ben.Do(call => QZFriendAgent.FriendDelete("ben", "ann", call)).Ok();
        // Ben deleted the friendship, so Ann's empty list shows that it ends for both sides.
        Assert.Empty(ann.Ask<List<string>>(call => QZFriendAgent.getFriendList("ann", call)).Ok());
        ann.Do(call => QZFriendAgent.AddApplyIgnore("ann", "ben", call)).Ok();
        Assert.Equal(["ben"], ann.Ask<List<string>>(call => QZFriendAgent.ApplyIgnoreList("ann", call)).Ok());
    }

    /// <summary>An invalid or missing answer must be reported exactly once, and never as a success.</summary>
    [Theory]
    [InlineData("HTTP/1.1 200 OK\r\ncontent-length: 3\r\n\r\n\xFF\xFF\xFF", 204)]
    [InlineData("HTTP/1.1 500 No\r\ncontent-length: 0\r\n\r\n", 500)]
    [InlineData("", 4000)]
    public void InvalidAnswersAreReportedAsFailures(string reply, int code)
    {
        // The system picks a free port for 0, and the address given to Enter is built from the
        // real one.
        using var service = new TcpListener(IPAddress.Loopback, 0);
        service.Start();
        // Runs beside the test and serves one connection at a time. It waits for some of the
        // request before it answers, and leaving the round disposes the connection, so an empty
        // reply reaches the caller as a closed line.
        Task.Run(async () =>
        {
            while (true)
            {
                using var line = await service.AcceptTcpClientAsync();
                _ = await line.GetStream().ReadAsync(new byte[4096]);
                // One byte for each character is needed here: the body \xFF\xFF\xFF must be 3
                // bytes long, as its header says.
                await line.GetStream().WriteAsync(Encoding.Latin1.GetBytes(reply));
            }
        });
        using var town = new TestTown();
        var ann = Enter(town, "ann", $"http://{service.LocalEndpoint}/");
        Assert.Equal((false, code), Short(ann.Ask<List<KXRankingInfo>>(call => Ranking.FetchRanking(World, 0, 9, call))));
        Assert.Equal((false, code), Short(ann.Ask<List<string>>(call => QZFriendAgent.getFriendList("ann", call))));
    }

    /// <summary>
    /// Leaves out the value and the message, so that results of different types can be compared
    /// with one pair of success and code.
    /// </summary>
    static (bool, int) Short<T>(ServiceResult<T> answer) => (answer.IsSuccess, answer.Code);

    [Fact]
    public void MissingArgumentsAreReportedBeforeAnythingIsSent()
    {
        using var town = new TestTown();
        var ann = Enter(town, "ann");
        Assert.Equal(206, ann.Do(call => Ranking.CommitRankingScore(World, [], null, call)).Code);
        Assert.Equal(204, ann.Ask<List<KXUserRankInfo>>(call => Ranking.FetchUserRank([World], "", call)).Code);
        Assert.Equal(207, ann.Ask<List<KXActivtyRoomInfo>>(call => Ranking.FetchActivityRoom("all_skyRace", "", call)).Code);
        // From here on the ranking SDK has neither user nor country, which the next three calls
        // need to get their codes. The friend SDK keeps its own setup and isn't affected.
        ann.Run(() => Ranking.Init(TestTown.Key, "", ""));
        Assert.Equal(203, ann.Ask<List<KXRankingInfo>>(call => Ranking.FetchRanking("", 0, 9, call)).Code);
        Assert.Equal(202, ann.Ask<List<KXHistoryTopInfo>>(call => Ranking.FetchTopHistory("", call)).Code);
        Assert.Equal(205, ann.Ask<string>(call => Ranking.JoinActivity("all_skyRace", 1, null, 0, null, call)).Code);
        // Compares the whole result, so the text of the message counts as well as the code.
        Assert.Equal(new ServiceResult(false, 103, "Failed, applyIds is null!"), ann.Do(call => QZFriendAgent.FriendApplyHandle([], 1, call)));
        // Takes the owner away only after the other friend call. The -104 then shows that the
        // missing owner is noticed before the empty user id.
        ann.Run(() => QZFriendAgent.setMonBehaviour(null));
        Assert.Equal(-104, ann.Ask<List<string>>(call => QZFriendAgent.getFriendList("", call)).Code);
    }
}
