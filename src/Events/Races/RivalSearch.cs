namespace Tumbletray.Game;

static class RivalSearch
{
    const float RetryDelay = 5;

    /// <summary>
    /// For the page of a race: looks for a room until there are rivals to show. If the time runs out before that, the page closes.
    /// </summary>
    /// <param name="join">Joins a room and reports whether there are rivals.</param>
    public static void AwaitRivals(this UIPanel page, Action<Action<bool>> join, Func<long> secondsLeft, Action onFound) => join(hasRivals =>
    {
        // A page that was postponed, because the player was tapping something, opens later and needs the rivals as well.
        if (!page.IsOpenOrPostponed) return;
        if (hasRivals) onFound();
        else if (secondsLeft() < 1) page.Close();
        else page.After(RetryDelay, () => page.AwaitRivals(join, secondsLeft, onFound));
    });
}
