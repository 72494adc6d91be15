namespace Tumbletray.Game;

/// <summary>Tells the player that the service for teams doesn't answer. While visible, it requests the data again every few seconds.</summary>
sealed class OfflineHint : TextI18N
{
    const int SecondsBetweenRequests = 5;

    int secondsShown;

    /// <param name="request">Requests the data from the service.</param>
    public OfflineHint(Action request) : base(TextId.TeamsAreUnreachable, TextStyles.OnPanel with { Size = 46 }) =>
        this.Listen(EventGlobal.EverySecond, () =>
        {
            secondsShown++;
            if (secondsShown % SecondsBetweenRequests == 0) request();
        });
}
