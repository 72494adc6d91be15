/*
 * Fills the sheet twice: at once with what the leaderboard row tells, then again when the guild
 * service answers with more. The spinner turns in between. OnShow hands the row over in who, and
 * Refresh reads it from there.
 */
namespace Tumbletray.Game;

/// <summary>Another player's profile. <c>UIOtherProfileView.OnShow(row)</c> opens it for a row of a leaderboard.</summary>
public sealed class UIOtherProfileView : UIPage
{
    readonly ProfileSheet sheet;
    readonly Spinner waiting;
    RankData who = new();

    public static void OnShow(RankData CurRnkData, Action? callBack = null) =>
        UIManager.Instance.Show<UIOtherProfileView>(view => view.who = CurRnkData, callBack);

    public UIOtherProfileView() : base("profile", 0x4A83F5, "ID30244") =>
        Content =
        [
            sheet = new ProfileSheet { Anchor = Anchor.Top, Offset = new(0, -HeadHeight - 30) },
            waiting = new Spinner { Anchor = Anchor.Top, Offset = new(370, -HeadHeight - 260), Scale = new(0.5f) },
        ];

    protected override void Refresh()
    {
        // The callback keeps both, so a late answer is matched with the row it was asked for.
        var (shown, facts) = (who, ProfileFacts.Of(who));
        sheet.Show(facts);
        // A row without a UID can't be looked up: the sheet keeps the row's facts.
        waiting.Active = !string.IsNullOrEmpty(who.UID);
        if (!waiting.Active) return;
        QZGuildAgentMgr.Instance.GetPlayerInfo(who.UID!, (_, player) =>
        {
            // An answer for an earlier row leaves the spinner to the newer request.
            if (shown != who) return;
            waiting.Active = false;
            if (player is not null && player.UserId == who.UID) sheet.Show(facts.With(player));
        });
    }

    [PictureScene("profile-other")]
    static void Picture(Host host)
    {
        GameStart.Skip(host);
        OnShow(new()
        {
            UID = "7", Name = "安娜", Icon = "5", HeadFrame = 2, NameFront = 2, UserBadge = 2,
            TeamID = "9", TeamName = "Night Owls", Logo = "ui_gh_gicon_12", LogoFrameLv = 3,
        });
        // The data that the services would send.
        var view = UIManager.Instance.GetUIPanle<UIOtherProfileView>()!;
        // Refresh turns the spinner on for UID 7, so it is put out by hand.
        view.waiting.Active = false;
        view.sheet.Show(ProfileFacts.Of(view.who) with { Level = 212, PlayRank = 87, TeamRank = 12, WinStreak = 9, BestStreak = 41, WeekRank = 3, Stage = 4 });
    }
}
