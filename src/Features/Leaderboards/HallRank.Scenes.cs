/*
 * Fills the saved rankings with made-up players and teams and opens the hall at the rank page. The
 * other scenes run Picture first, then jump to the page again to get hold of it and choose another
 * leaderboard.
 */
namespace Tumbletray.Game;

public sealed partial class HallRank
{
    static readonly string[]
        names = ["Clara", "安娜", "Felix", "Momo", "Ingrid", "Valentina", "Otis", "Hugo", "Витя", "Ravi", "Lena"],
        teams = ["Night Owls", "Maple Mates", "Biscuit Fans", "Cosy Corner", "The Jam Jars", "Moonlight Club"];

    [PictureScene("ranks")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(40);
        var data = MonthlyRankingModel.Instance.Data;
        // GetBoard copies these rows when a leaderboard is first used, so they must be in place
        // before the page opens. They are already best first, with levels from 1400 down to 401,
        // which UpdateOwnPlayer relies on to find the player's place.
        data.playerCnList = [.. Enumerable.Range(0, 1000).Select(static i => new RankData
        {
            UID = $"{i}", Name = names[i % names.Length], Level = 1400 - i,
            Icon = $"{i % 12 + 1}", Frame = i % 3, NameStyle = i % 4, UserBadge = i is > 0 and < 4 ? i : 0,
            TeamName = i % 3 == 0 ? null : i == 2 ? "Crown Jewelers" : "Cosy Corner",
            TeamID = $"{i % 5}", TeamNew = $"{i % 5}", Logo = $"ui_gh_gicon_{i % 40 + 1}", League = i % 5 + 1,
        })];
        // Leagues fall by one every eight teams: 5 for teams 0 to 7, 1 for teams 32 to 39. A
        // forty-first team would get league 0.
        data.teamCnList = [.. Enumerable.Range(0, 40).Select(static i => new RankData
        {
            TeamID = $"{i}", Name = teams[i % teams.Length], Level = 4000 - i * 61, Capacity = 50 - i,
            Logo = $"ui_gh_gicon_{i + 1}", League = 5 - i / 8,
        })];
        // Last month, team 2 was the best and team 4 was third.
        data.resultGuildDataRank = new() { ["2"] = new() { Score = 1 }, ["4"] = new() { Score = 3 } };
        // The best of December 2025 and January 2026, by the time at which the month ended
        data.dicplayMater = new() { [1767225600] = [.. data.playerCnList.Take(3)], [1769904000] = [.. data.playerCnList.Skip(5).Take(3)] };
        UIHallView.OnShow();
        UIHallView.Instance!.Jump(HallTab.Rank);
    }

    /// <summary>The masters of past months.</summary>
    [PictureScene("ranks-masters")]
    static void MastersPicture(Host host)
    {
        Picture(host);
        ((HallRank)UIHallView.Instance!.Jump(HallTab.Rank)!).leaderboards.Choose(RankType.PlayerRank, RankScope.Masters);
    }

    [PictureScene("ranks-teams")]
    static void TeamsPicture(Host host)
    {
        Picture(host);
        ((HallRank)UIHallView.Instance!.Jump(HallTab.Rank)!).leaderboards.Choose(RankType.TeamRank, RankScope.WorldRank);
    }
}
