/*
 * Fills the sheet at once from a leaderboard row, then again with what the guild service knows
 * about that player. OnShow puts the row into shownPlayer; Refresh draws it and sends the request,
 * and the spinner turns until the answer comes.
 */
namespace Tumbletray.Game;

/// <summary>Another player's profile. <c>UIOtherProfileView.OnShow(row)</c> opens it for a row of a leaderboard.</summary>
public sealed class UIOtherProfileView : UIPage
{
    readonly ProfileSheet sheet;
    readonly Spinner spinner;
    RankData shownPlayer = new();

    public static void OnShow(RankData CurRnkData, Action? callBack = null) =>
        UIManager.Instance.Show<UIOtherProfileView>(view => view.shownPlayer = CurRnkData, callBack);

    public UIOtherProfileView() : base("profile", 0x4A83F5, "ID30244") =>
        Content =
        [
            sheet = new ProfileSheet { Anchor = Anchor.Top, Offset = new(0, -HeadHeight - 30) },
            spinner = new Spinner { Anchor = Anchor.Top, Offset = new(370, -HeadHeight - 260), Scale = new(0.5f) },
        ];

    protected override void Refresh()
    {
        var (requested, facts) = (shownPlayer, ProfileFacts.Of(shownPlayer));
        sheet.Show(facts);
        // A row without a UID can't be looked up, so its own facts are all that is shown.
        spinner.Active = !string.IsNullOrEmpty(shownPlayer.UID);
        if (!spinner.Active) return;
        QZGuildAgentMgr.Instance.GetPlayerInfo(shownPlayer.UID!, (_, player) =>
        {
            // Another row may be shown by now. Its own Refresh has set the spinner, so a late
            // answer must not touch it.
            if (requested != shownPlayer) return;
            spinner.Active = false;
            // Without a matching profile the facts from the row simply stay.
            if (player is not null && player.UserId == shownPlayer.UID) sheet.Show(facts.With(player));
        });
    }

    [PictureScene("profile-other")]
    static void Picture(Host host)
    {
        GameStart.StartWithoutLoadingScreen(host);
        OnShow(new()
        {
            UID = "7", Name = "安娜", Icon = "5", HeadFrame = 2, NameFront = 2, UserBadge = 2,
            TeamID = "9", TeamName = "Night Owls", Logo = "ui_gh_gicon_12", LogoFrameLv = 3,
        });
        // The data that the services would send.
        var view = UIManager.Instance.GetUIPanle<UIOtherProfileView>()!;
        // Refresh started the spinner because the row has a UID.
        view.spinner.Active = false;
        view.sheet.Show(ProfileFacts.Of(view.shownPlayer) with { Level = 212, PlayRank = 87, TeamRank = 12, WinStreak = 9, BestStreak = 41, WeekRank = 3, Stage = 4 });
    }
}
