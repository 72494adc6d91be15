using Newtonsoft.Json.Linq;

namespace Tumbletray.Game;

/// <summary>Opens the player's own profile, the page for choosing a look, and the pages to which rows of players and teams lead.</summary>
sealed class ProfileFeature : Singleton<ProfileFeature>, IModel, IHallPage, ILookEditor, IProfileWriter, IRankPages
{
    void IModel.Init() { }

    HallTab IHallPage.Tab => HallTab.Profile;

    HallPage IHallPage.CreateHallPage() => new ProfileView();

    void ILookEditor.Open(Action? onClosed) => UIUserIconView.OnShow(onClosed);

    void IProfileWriter.WriteTo(JObject extension) => ProfileFacts.Own.WriteTo(extension);

    /// <summary>
    /// Opens the profile of the player or the details of the team. That page may already be open behind others, if the player went from a team
    /// to a member and back to the team. It is closed first, so that it opens in front.
    /// </summary>
    void IRankPages.Open(RankData row, bool ignoresOwnRow)
    {
        var views = UIManager.Instance;
        if (row.IsTeam)
        {
            views.Hide<UITeamInfoView>();
            UITeamInfoView.OnShow(row.TeamID ?? "", row.Logo, row.League);
            return;
        }
        views.Hide<UIOtherProfileView>();
        if (row.UID != PlayerData.Id)
        {
            UIOtherProfileView.OnShow(row);
            return;
        }
        if (ignoresOwnRow) return;
        // Close the views that would cover the player's own page in the hall.
        views.Hide<UITeamInfoView>();
        views.Hide<UIRankView>();
        UIHallView.Instance?.Jump(HallTab.Profile);
    }

    void IRankPages.OpenMasters() => UIRankView.OnShow();

    void IRankPages.OpenBestTeams() => (UIHallView.Instance?.Jump(HallTab.Rank) as HallRank)?.RunToTeamWorld();
}
