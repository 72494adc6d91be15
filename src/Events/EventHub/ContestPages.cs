namespace Tumbletray.Game;

/// <summary>Opens and leaves the pages of events in which all players compete.</summary>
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
        UIToast.OnShow(I18N.GetText(TextId.EventIsOver));
        onClosed?.Invoke();
    }

    /// <summary>
    /// Calls <paramref name="leave"/>. After the end of the round, this is the player's last visit, so the player is asked first if there are
    /// still points to spend or album boxes to open.
    /// </summary>
    public static void ConfirmLeaving(IContest contest, Action leave)
    {
        var theme = contest.Hub.Theme;
        var exchange = contest.Hub.Exchange;
        bool hasPointsToSpend = exchange.HasAffordableOffer, hasBoxesToOpen = contest.Hub.Album.SetsWithClaimableBox.Count > 0;
        if (!contest.IsOver || !hasPointsToSpend && !hasBoxesToOpen)
        {
            leave();
            return;
        }
        const string pointsWarning = "ID36001", boxesWarning = "ID680", stay = "ID36002";
        UIQuestionView.OnShow(
            theme.TitleId, hasPointsToSpend ? pointsWarning : boxesWarning, leave, theme.PopUpSceneName, theme.CharacterPicture,
            yesId: TextId.Leave, noId: stay, isWarning: true, args: I18N.FormatNumber(exchange.Points));
    }
}
