namespace Tumbletray.Game;

static class ContestPages
{
    /// <summary>After the end points are lost with the last visit: who could still take something is asked before leaving.</summary>
    public static void AskToLeave(IContest contest, Action leave)
    {
        var harbour = contest.Harbour;
        if (!contest.IsOver || !harbour.Exchange.HasAffordable && harbour.Album.FullSets.Count == 0) leave();
        else UIQuestionView.OnShow(harbour.Look.TitleId, harbour.Exchange.HasAffordable ? "ID36001" : "ID680", leave, harbour.Look.Stage, harbour.Look.Keeper, "ID30214", "ID36002", warns: true, args: I18N.Amount(harbour.Exchange.Points));
    }
}
