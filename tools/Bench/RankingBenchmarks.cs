/*
 * Times a board of 1000 players, when its rows arrive and while it scrolls. The answer is built
 * once in a static field; each round converts it to rows, stores them, dispatches the event and
 * runs the frame that shows them.
 */
using Tumbletray.Game;
using Tumbletray.Sdk;

namespace Tumbletray.Tools;

/// <summary>Measures the time from the service's answer until a board of 1000 players is on the screen.</summary>
class RankingAnswerBenchmark() : FrameBenchmark("ranks: show a board of 1000 players when the answer has come", "ranks", 30)
{
    /// <summary>
    /// Player i scores 1000 - i, so the list is already in order from 1000 down to 1. The icons go
    /// from 1 to 12 and start over.
    /// </summary>
    static readonly List<KXRankingInfo> answer = [.. Enumerable.Range(0, 1000).Select(i => new KXRankingInfo($"player{i}", [1000 - i],
        $$"""
        {
            "userName": "Anna{{i}}", "userIcon": "{{i % 12 + 1}}", "geo": "DE", "UsePassVip": 0, "UserBadge": 0, "HeadFrameIcon": 1,
            "FrontNameSolt": 1, "teamId": "1001", "teamName": "Maple Street Crew", "teamIcon": "ui_gh_gicon_7", "TeamLvkey": 3
        }
        """))];

    /// <summary>
    /// An untimed frame, so that work left over from the last round isn't counted.
    /// </summary>
    public override void Prepare() => RunFrame();

    public override void Run()
    {
        var rows = RankingClient.ToRows(answer, static (row, score) => row.Level = score);
        LeaderBoardService.Instance.SetRows(RankType.PlayerRank, RankScope.WorldRank, rows);
        EventGlobal.DispatchEvent(EventEnum.HallRankUpdate);
        RunFrame();
    }
}

class RankingScrollBenchmark() : FrameBenchmark("ranks: a frame while 1000 players scroll by", "ranks", 300)
{
    int frames;

    public override void Run()
    {
        // Scrolls 200 frames one way and 200 back, so the position doesn't drift however many
        // rounds the warm-up takes.
        Host.Input.ScrollWheel(default, new(0, frames++ % 400 < 200 ? -0.1f : 0.1f));
        RunFrame();
    }
}
