namespace Tumbletray.Game;

static class ContestPages
{
    /// <summary>Opens a page that is of no use any more when the event is over: then a word says so.</summary>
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

    /// <summary>After the end points are lost with the last visit: who could still take something is asked before leaving.</summary>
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
