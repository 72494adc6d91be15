namespace Tumbletray.Game;

static class ContestPages
{
    /// <summary>Opens a page of the event. If the event is over, shows a short message instead.</summary>
    public static void OpenIfRunning<T>(IContest contest, Action? onClosed) where T : UIPanel, new()
    {
        if (!contest.IsOver)
        {
            UIManager.Instance.Show<T>(onClosed: onClosed);
            return;
        }
        UITipView.OnShow(I18N.GetText(TextId.EventIsOver));
        onClosed?.Invoke();
    }

    /// <summary>
    /// Calls <paramref name="leave"/>, but asks first if the player would lose something: leaving after the end of the round forfeits
    /// unspent points and unopened album boxes.
    /// </summary>
    public static void ConfirmLeaving(IContest contest, Action leave)
    {
        var theme = contest.Hub.Theme;
        var exchange = contest.Hub.Exchange;
        bool hasSomethingToLose = exchange.HasAffordableOffer || contest.Hub.Album.ClaimableSets.Count > 0;
        if (!contest.IsOver || !hasSomethingToLose)
        {
            leave();
            return;
        }
        const string pointsWillBeLost = "ID36001", findsWillBeLost = "ID680";
        UIQuestionView.OnShow(
            theme.TitleId, exchange.HasAffordableOffer ? pointsWillBeLost : findsWillBeLost, leave, theme.PopUpSceneName, theme.CharacterPicture,
            yesId: TextId.Leave, noId: "ID36002", isWarning: true, args: I18N.FormatNumber(exchange.Points));
    }
}
