using Tumbletray.Sdk;

namespace Tumbletray.Game;

public sealed partial class UILiveView // alias UITeamLivesView
{
    [PictureScene("lives")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow();
    }

    [PictureScene("lives-team")]
    static void TeamPicture(Host host)
    {
        Picture(host);
        // Only members of a team see the lives that teammates have sent. This adds one life from each of six teammates.
        QZGuildAgent.setMyGuildRole((uint)PlayerRole.GUILD_MEMBER);
        var view = UIManager.Instance.GetView<UITeamLivesView>()!;
        for (int i = 1; i <= 6; i++)
        {
            var gift = new GiftsMsg { Id = $"{i}" };
            gift.parseJSONContent($$$"""
                {
                    "type": {{{SharedRules.LivesHelpType}}}, "count": 1, "fname": "{{{EventScenes.PlayerName(i)}}}",
                    "extentinfo": "{\"FrontNameSolt\": {{{i % 3}}}, \"userIcon\": \"{{{i}}}\", \"HeadFrameIcon\": {{{i % 3}}}}"
                }
                """);
            UserService.Instance.AddLifePower(gift);
        }
    }
}
