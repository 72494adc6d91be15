/*
 * Builds named pictures of the hall's team page without a real guild service. Scenes either raise
 * the level step by step from the locked page, or go through ShowTeamPage, which sets the level
 * and sample data before it opens the tab. Scenes share singletons such as UserModel and TeamChat,
 * so the order of calls decides what the page shows.
 */
using Com.Calvaro.Guild.P;
using Tumbletray.Sdk;

namespace Tumbletray.Game;

public sealed partial class HallTeam
{
    [PictureScene("team-locked")]
    static void LockedPicture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        UserModel.Instance.SetLevel(12);
        UIHallView.OnShow();
        UIHallView.Instance!.Jump(HallTab.Team);
    }

    [PictureScene("team-offline")]
    static void OfflinePicture(Host host)
    {
        LockedPicture(host);
        // Has to reach TeamModel.unlockLevel, or DuePage keeps returning the locked page and the
        // seconds aren't counted.
        UserModel.Instance.SetLevel(40);
        // With OfflineDelay at 3 the loop makes four calls, because secondsConnecting must exceed
        // 3 before the sign replaces the spinner.
        var page = (HallTeam)UIHallView.Instance!.Jump(HallTab.Team)!;
        // The page does this once a second.
        for (int second = 0; second <= OfflineDelay; second++) page.ShowDuePage();
    }

    [PictureScene("team-lost")]
    static void LostPicture(Host host)
    {
        // Set first, because ShowConnection reads it during the loop in OfflinePicture to choose
        // the sign's text.
        GameController.Instance.netWorkState = NetWorkState.ConnectionLost;
        OfflinePicture(host);
    }

    [PictureScene("team-browser")]
    static void BrowserPicture(Host host) => ShowTeamPage(host).Browser.Show(SampleTeams);

    [PictureScene("team-create")]
    static void CreatePicture(Host host) => ShowTeamPage(host).Browser.ShowCreation();

    [PictureScene("team-own")]
    static void OwnTeamPicture(Host host)
    {
        var ownTeamPage = ShowTeamPage(host, SampleTeams[0]).ownTeamPage;
        TeamChat.Instance.FillWithSamples();
        TeamDailyReward.Instance.SetRank(0);
        ownTeamPage.ShowRank(rankIndex: 0);
    }

    /// <summary>The chat when there is nothing left to claim.</summary>
    [PictureScene("team-talk")]
    static void TalkPicture(Host host)
    {
        var ownTeamPage = ShowTeamPage(host, SampleTeams[0]).ownTeamPage;
        TeamChat.Instance.FillWithSamples();
        // FindAll collects the matches in a new list, so claiming doesn't disturb the loop.
        foreach (var gift in TeamChat.Instance.GetVisibleMessages().FindAll(static info => info.IsClaimable)) TeamChat.Instance.Claim(gift);
        // The player has just asked for lives, so the button for this is grey.
        TeamModel.Instance.SethelpCdTime();
        ownTeamPage.Open();
    }

    /// <summary>A team that is close to the places with prizes.</summary>
    [PictureScene("team-ninth")]
    static void NinthPicture(Host host)
    {
        // TalkPicture returns nothing, so the second jump gets hold of the page. Ranks count from
        // 0, which makes 8 the ninth place.
        TalkPicture(host);
        ((HallTeam)UIHallView.Instance!.Jump(HallTab.Team)!).ownTeamPage.ShowRank(rankIndex: 8);
    }

    [PictureScene("team-chat-long")]
    static void LongPicture(Host host)
    {
        ShowTeamPage(host, SampleTeams[0]);
        TeamChat.Instance.FillWithSamples(extraCount: 1000);
    }

    /// <summary>For pictures: opens the page, with a team if there is one.</summary>
    internal static HallTeam ShowTeamPage(Host host, GuildInfo? team = null)
    {
        GameStart.StartWithoutLoadingScreen(host);
        // DuePage depends on the level and the service's state, so both are set before the jump.
        UserModel.Instance.SetLevel(120);
        GuildClient.Instance.FillWithSamples(team);
        UIHallView.OnShow();
        return (HallTeam)UIHallView.Instance!.Jump(HallTab.Team)!;
    }

    static readonly string[] teamNames = ["Night Owls", "Cosy Corner", "Maple Mates", "Biscuit Fans", "Moonlight Club", "The Jam Jars", "Happy Campers"];

    /// <summary>
    /// Builds a new list on each access. Over the 20 teams Count falls from 50 to 12, Help from
    /// 4100 to 870 and TeamLvkey from 5 to 1. With more than 25 teams Help would drop below zero,
    /// which uint can't hold.
    /// </summary>
    internal static List<GuildInfo> SampleTeams =>
    [
        .. Enumerable.Range(0, 20).Select(static i => new GuildInfo
        {
            Id = $"{i + 1}", Name = teamNames[i % teamNames.Length], Badge = $"ui_gh_gicon_{i * 5 + 3}",
            Description = i == 0 ? "We play every evening and share our lives. Join!" : "Lives for everybody!",
            Count = (uint)(50 - i * 2), MaxCount = 50, Help = (uint)(4100 - i * 170), Level = i % 3 == 0 ? 31u : 100, Type = (uint)GuildJoinModle.Public,
            ExtendedInfo = $$"""{"TeamLvkey": {{5 - i / 4}}}""",
        }),
    ];
}
