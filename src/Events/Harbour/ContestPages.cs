namespace Tumbletray.Game;

static class ContestPages
{
    /// <summary>Opens a page of the event. If the event is over, shows a short message instead.</summary>
    public static void OpenWhileOn<T>(IContest contest, Action? closed) where T : UIPanel, new()
    {
        if (!contest.IsOver)
        {
            UIManager.Instance.Show<T>(closed: closed);
            return;
        }
        UITipView.OnShow(I18N.GetText("ID524"));
        closed?.Invoke();
    }

    /// <summary>
    /// Calls <paramref name="leave"/>, but asks first if the player would lose something: leaving after the end of the round forfeits
    /// unspent points and unopened album boxes.
    /// </summary>
    public static void AskToLeave(IContest contest, Action leave)
    {
        var (look, exchange) = (contest.Harbour.Look, contest.Harbour.Exchange);
        if (!contest.IsOver || !exchange.HasAffordable && contest.Harbour.Album.FullSets.Count == 0)
        {
            leave();
            return;
        }
        UIQuestionView.OnShow(
            look.TitleId, exchange.HasAffordable ? "ID36001" : "ID680", leave, look.Stage, look.Keeper,
            "ID30214", "ID36002", warns: true, args: I18N.Amount(exchange.Points));
    }
}
