/*
 * Decides what opens when the player wants lives. A tap on the counter may lead to the team's
 * lives, a toast or the purchase view; other occasions go straight to the purchase view, which
 * returns to the booster choice only before a level.
 */
namespace Tumbletray.Game;

/// <summary>Where players get lives: from other members of the team, for coins or for money.</summary>
sealed class LifeShop : Singleton<LifeShop>, IModel, ICurrencyShop
{
    void IModel.Init() { }

    RewardType ICurrencyShop.Currency => ItemType.Life;

    UIPanel? ICurrencyShop.OpenView => UIManager.Instance.GetOpenView<UIBuyLivesView>();

    void ICurrencyShop.Open(ShopOccasion occasion)
    {
        if (occasion == ShopOccasion.CounterTapped) OnCounterTapped();
        else UIBuyLivesView.OnShow(returnsToBoosterChoice: occasion == ShopOccasion.BeforeLevel);
    }

    static void OnCounterTapped()
    {
        var player = UserModel.Instance;
        bool areTeamLivesOpen = TopBar.Instance?.AncestorOrSelf<UITeamLivesView>() is not null;
        bool areLivesWaiting = UserService.Instance.GetTeamLifeCount() > 0;
        bool areTeamsUnlocked = player.CurLevel >= TeamModel.unlockLevel;
        // Waiting lives open the team page even before teams are unlocked; full lives open it only
        // after. If that page is already open, the tap falls through to the toast or the purchase
        // view.
        if (!areTeamLivesOpen && (areLivesWaiting || player.HasFullLives() && areTeamsUnlocked)) UITeamLivesView.OnShow();
        else if (player.HasFullLives()) UIToast.OnShow(I18N.GetText(TextId.LivesAreFull));
        else UIBuyLivesView.OnShow(usesTeamLives: false);
    }
}
